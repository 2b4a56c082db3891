using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Where the joints are in the T-pose. All rotations are identity there, so a joint's offset from its parent is
/// a plain difference. Space as in glTF: y up, the figure looks along +z and has its own left at +x.
/// </summary>
internal sealed class Skeleton
{
    public const int Count = BodyCount + 4;

    /// <summary>Without the bones of the face, which only those have whose face is seen.</summary>
    public const int BodyCount = 27;

    private static readonly Bone?[] Parents =
    [
        null, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck,
        Bone.Chest, Bone.LeftShoulder, Bone.LeftUpperArm, Bone.LeftLowerArm, Bone.LeftHand, Bone.LeftHand, Bone.LeftFingers,
        Bone.Chest, Bone.RightShoulder, Bone.RightUpperArm, Bone.RightLowerArm, Bone.RightHand, Bone.RightHand, Bone.RightFingers,
        Bone.Hips, Bone.LeftUpperLeg, Bone.LeftLowerLeg, Bone.LeftFoot,
        Bone.Hips, Bone.RightUpperLeg, Bone.RightLowerLeg, Bone.RightFoot,
        Bone.Head, Bone.Lids, Bone.Head, Bone.Head,
    ];

    private readonly Vector3[] positions = new Vector3[Count];

    /// <summary>Takes the joints of the middle and of the left side; the right side mirrors the left.</summary>
    public Skeleton(IReadOnlyDictionary<Bone, Vector3> joints)
    {
        foreach ((Bone bone, Vector3 position) in joints)
        {
            positions[(int)bone] = position;
            if (Mirror(bone) != bone)
            {
                positions[(int)Mirror(bone)] = position with { X = -position.X };
            }
        }
    }

    public Vector3 this[Bone bone] => positions[(int)bone];

    public Skeleton Scaled(float size) =>
        new(Enumerable.Range(0, Count).Select(i => (Bone)i)
            .Where(b => b < Bone.RightShoulder || (b >= Bone.LeftUpperLeg && b < Bone.RightUpperLeg) || b > Bone.RightToes)
            .ToDictionary(b => b, b => this[b] * size));

    public static Bone? Parent(Bone bone) => Parents[(int)bone];

    /// <summary>The same bone on the other side; a bone of the middle is its own mirror image.</summary>
    public static Bone Mirror(Bone bone) => bone switch
    {
        >= Bone.LeftShoulder and <= Bone.LeftFingerTips => bone + 7,
        >= Bone.RightShoulder and <= Bone.RightFingerTips => bone - 7,
        >= Bone.LeftUpperLeg and <= Bone.LeftToes => bone + 4,
        >= Bone.RightUpperLeg and <= Bone.RightToes => bone - 4,
        _ => bone,
    };

    public Vector3 Offset(Bone bone) => Parent(bone) is { } parent ? this[bone] - this[parent] : this[bone];

    /// <summary>The figure all clips are made on: 1.8 m tall.</summary>
    public static Skeleton Reference { get; } = new(new Dictionary<Bone, Vector3>
    {
        [Bone.Hips] = new(0, 0.965f, 0),
        [Bone.Spine] = new(0, 1.050f, -0.004f),
        [Bone.Chest] = new(0, 1.190f, -0.010f),
        [Bone.Neck] = new(0, 1.462f, -0.022f),
        [Bone.Head] = new(0, 1.545f, -0.004f),
        [Bone.LeftShoulder] = new(0.035f, 1.415f, -0.004f),
        [Bone.LeftUpperArm] = new(0.178f, 1.418f, -0.018f),
        [Bone.LeftLowerArm] = new(0.448f, 1.418f, -0.022f),
        [Bone.LeftHand] = new(0.694f, 1.418f, -0.014f),
        [Bone.LeftThumb] = new(0.722f, 1.408f, 0.020f),
        [Bone.LeftFingers] = new(0.784f, 1.416f, -0.010f),
        [Bone.LeftFingerTips] = new(0.828f, 1.412f, -0.010f),
        [Bone.LeftUpperLeg] = new(0.092f, 0.925f, 0.002f),
        [Bone.LeftLowerLeg] = new(0.096f, 0.508f, 0.008f),
        [Bone.LeftFoot] = new(0.098f, 0.090f, -0.022f),
        [Bone.LeftToes] = new(0.104f, 0.024f, 0.112f),
    });
}
