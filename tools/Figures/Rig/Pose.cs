using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>One moment of a clip: the root's place on the ground, the hips' offset from rest, and every local rotation.</summary>
internal sealed class Pose
{
    public Vector3 Root;
    public Quaternion RootTurn = Quaternion.Identity;
    public Vector3 Hips;
    public readonly Quaternion[] Local = new Quaternion[Skeleton.Count];

    public Pose() => Array.Fill(Local, Quaternion.Identity);

    public ref Quaternion this[Bone bone] => ref Local[(int)bone];

    /// <summary>Joint positions and rotations in the space of the root, or in the world when <paramref name="withRoot"/>.</summary>
    public void Place(Skeleton skeleton, Span<Vector3> positions, Span<Quaternion> rotations, bool withRoot = false)
    {
        Vector3 root = withRoot ? Root : Vector3.Zero;
        Quaternion turn = withRoot ? RootTurn : Quaternion.Identity;
        for (int i = 0; i < Skeleton.Count; i++)
        {
            var bone = (Bone)i;
            if (Skeleton.Parent(bone) is { } parent)
            {
                positions[i] = positions[(int)parent] + Vector3.Transform(skeleton.Offset(bone), rotations[(int)parent]);
                rotations[i] = Quaternion.Normalize(rotations[(int)parent] * Local[i]);
            }
            else
            {
                positions[i] = root + Vector3.Transform(skeleton[bone] + Hips, turn);
                rotations[i] = Quaternion.Normalize(turn * Local[i]);
            }
        }
    }
}
