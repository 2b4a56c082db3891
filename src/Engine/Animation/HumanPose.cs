using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Turns of all bones and the hips' way from rest, as clips hold them. Several clips are mixed into one pose. Mixed legs would carry the
/// feet beside the mixed footprints, and through the ground: so the feet's own places are mixed too, and the legs follow them.
/// </summary>
internal sealed class HumanPose
{
    /// <summary>All bones, then how the left and the right foot stand, seen from the root.</summary>
    public const int TurnCount = HumanBones.Count + 2;

    /// <summary>The hips' way from rest, then that of the balls of the left and the right foot, all seen from the root.</summary>
    public const int PlaceCount = 3;

    private readonly Vector4[] turns = new Vector4[TurnCount];
    private readonly Vector3[] places = new Vector3[PlaceCount];
    private float weight;

    public Vector3 Hips
    {
        get => places[0];
        set => places[0] = value;
    }

    public Quaternion this[HumanBone bone]
    {
        get => turns[(int)bone].AsQuaternion();
        set => turns[(int)bone] = value.AsVector4();
    }

    /// <summary>The way of the ball of a foot from rest and the foot's turn, as they should be once the legs are bent for it.</summary>
    public (Vector3 Place, Quaternion Turn) Foot(IkGoal foot) =>
        (places[1 + (int)foot], turns[HumanBones.Count + (int)foot].AsQuaternion());

    /// <summary>Begins a new mix.</summary>
    public void Clear()
    {
        Array.Clear(turns);
        Array.Clear(places);
        weight = 0f;
    }

    /// <summary>Adds what lies between two moments, which follow each other in the rows.</summary>
    public void Add(ReadOnlySpan<Quaternion> clipTurns, ReadOnlySpan<Vector3> clipPlaces, float between, float part)
    {
        weight += part;
        for (int i = 0; i < PlaceCount; i++)
        {
            places[i] += Vector3.Lerp(clipPlaces[i], clipPlaces[PlaceCount + i], between) * part;
        }

        for (int i = 0; i < TurnCount; i++)
        {
            Vector4 start = clipTurns[i].AsVector4();
            Vector4 turn = start + ((clipTurns[TurnCount + i].AsVector4() - start) * between);

            // Opposite quaternions are the same rotation: add the one on this side.
            turns[i] += turn * (Vector4.Dot(turn, turns[i]) < 0f ? -part : part);
        }
    }

    /// <summary>Ends a mix: the weights need not add up to 1.</summary>
    public void Finish()
    {
        for (int i = 0; i < PlaceCount; i++)
        {
            places[i] = weight > 0f ? places[i] / weight : Vector3.Zero;
        }

        for (int i = 0; i < TurnCount; i++)
        {
            float length = turns[i].Length();
            turns[i] = length > 1e-6f ? turns[i] / length : Vector4.UnitW;
        }
    }

    /// <summary>Goes towards another finished pose, each bone as far as its mask says.</summary>
    public void BlendTo(HumanPose other, float factor, float[] mask)
    {
        BlendPlace(other, 0, factor * mask[(int)HumanBone.Hips]);
        BlendPlace(other, 1, factor * mask[(int)HumanBone.LeftFoot]);
        BlendPlace(other, 2, factor * mask[(int)HumanBone.RightFoot]);
        for (int i = 0; i < TurnCount; i++)
        {
            float part = factor * mask[i < HumanBones.Count ? i : (int)HumanBone.LeftFoot + i - HumanBones.Count];
            if (part > 0f)
            {
                turns[i] = Quaternion.Lerp(turns[i].AsQuaternion(), other.turns[i].AsQuaternion(), part).AsVector4();
            }
        }
    }

    private void BlendPlace(HumanPose other, int index, float part) =>
        places[index] = Vector3.Lerp(places[index], other.places[index], part);
}
