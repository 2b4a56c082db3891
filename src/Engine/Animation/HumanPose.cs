using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Rotations of all bones and the hips' offset from rest, as clips hold them. Several clips are mixed into one pose.</summary>
internal sealed class HumanPose
{
    private readonly Vector4[] rotations = new Vector4[HumanBones.Count];
    private float weight;

    public Vector3 Hips { get; set; }

    public Quaternion this[HumanBone bone]
    {
        get => rotations[(int)bone].AsQuaternion();
        set => rotations[(int)bone] = value.AsVector4();
    }

    /// <summary>Begins a new mix.</summary>
    public void Clear()
    {
        Array.Clear(rotations);
        Hips = Vector3.Zero;
        weight = 0f;
    }

    public void Add(ReadOnlySpan<Quaternion> from, ReadOnlySpan<Quaternion> to, Vector3 hips, float between, float part)
    {
        weight += part;
        Hips += hips * part;
        for (int i = 0; i < HumanBones.Count; i++)
        {
            Vector4 start = from[i].AsVector4();
            Vector4 turn = start + ((to[i].AsVector4() - start) * between);
            // Opposite quaternions are the same rotation: add the one on this side.
            rotations[i] += turn * (Vector4.Dot(turn, rotations[i]) < 0f ? -part : part);
        }
    }

    /// <summary>Ends a mix: the weights need not add up to 1.</summary>
    public void Finish()
    {
        Hips = weight > 0f ? Hips / weight : Vector3.Zero;
        for (int i = 0; i < HumanBones.Count; i++)
        {
            float length = rotations[i].Length();
            rotations[i] = length > 1e-6f ? rotations[i] / length : Vector4.UnitW;
        }
    }

    /// <summary>Goes towards another finished pose, each bone as far as its mask says.</summary>
    public void BlendTo(HumanPose other, float factor, float[] mask)
    {
        Hips = Vector3.Lerp(Hips, other.Hips, factor * mask[(int)HumanBone.Hips]);
        for (int i = 0; i < HumanBones.Count; i++)
        {
            float part = factor * mask[i];
            if (part > 0f)
            {
                rotations[i] = Quaternion.Lerp(rotations[i].AsQuaternion(), other.rotations[i].AsQuaternion(), part).AsVector4();
            }
        }
    }
}
