using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Shares each point of a body out among its bones. Around every joint the share passes smoothly from one bone to
/// the next, over a width that fits the thickness of the limb there.
/// </summary>
internal sealed class Skinning(Skeleton skeleton)
{
    private readonly float[] shares = new float[Skeleton.Count];

    /// <summary>The four strongest bones of a point and their weights, which add up to 1.</summary>
    /// <param name="hangs">
    /// How much legs carry of hanging cloth: it ends before the feet, and passes softly from one leg to the other.
    /// </param>
    public (Vector4 Bones, Vector4 Weights) At(Vector3 point, float hangs = 0)
    {
        Array.Clear(shares);
        bool left = point.X >= 0;
        Vector3 p = point with { X = MathF.Abs(point.X) };
        float arm = Arm(p);
        float leg = Leg(p);
        Trunk(p, (1 - arm) * (1 - leg), left);
        Limb(Side(Bone.LeftUpperArm), arm, Passed(p.X, Bone.LeftLowerArm, 0.05f), Passed(p.X, Bone.LeftHand, 0.028f),
            Passed(p.X, Bone.LeftFingers, 0.014f), Passed(p.X, Bone.LeftFingerTips, 0.01f));
        float thumb = arm * Thumb(p);
        Move(Side(Bone.LeftHand), Side(Bone.LeftThumb), thumb);
        Move(Side(Bone.LeftFingers), Side(Bone.LeftThumb), thumb);

        // The inner sides of the thighs meet in the middle, where both pull.
        float other = 0.5f * (1 - Smooth(p.X / (hangs > 0 ? 0.10f : 0.03f)));
        float down = skeleton[Bone.LeftLowerLeg].Y - p.Y;
        Vector3 ankle = skeleton[Bone.LeftFoot];
        float foot = Smooth(0.5f + ((ankle.Y + 0.035f - p.Y) / 0.07f));
        foot = MathF.Max(foot, Smooth((p.Z - ankle.Z - 0.06f) / 0.05f) * Smooth((0.16f - p.Y) / 0.05f));
        foot = hangs > 0 ? 0 : foot;
        float toes = Smooth(0.5f + ((p.Z - skeleton[Bone.LeftToes].Z) / 0.05f)) * foot;
        Limb(Side(Bone.LeftUpperLeg), leg, Smooth(0.5f + (down / 0.13f)), foot, toes);
        Move(Side(Bone.LeftUpperLeg), Skeleton.Mirror(Side(Bone.LeftUpperLeg)), other);
        if (hangs > 0)
        {
            Move(Side(Bone.LeftUpperLeg), Bone.Hips, 1 - hangs);
            Move(Skeleton.Mirror(Side(Bone.LeftUpperLeg)), Bone.Hips, 1 - hangs);
            Move(Side(Bone.LeftLowerLeg), Skeleton.Mirror(Side(Bone.LeftLowerLeg)), other);
        }

        return Strongest();

        Bone Side(Bone bone) => left ? bone : Skeleton.Mirror(bone);
    }

    public static (Vector4 Bones, Vector4 Weights) Rigid(Bone bone) => (new((int)bone, 0, 0, 0), Vector4.UnitX);

    private void Trunk(Vector3 p, float share, bool left)
    {
        float spine = Smooth(0.5f + ((p.Y - 1.035f) / 0.16f));
        float chest = Smooth(0.5f + ((p.Y - 1.185f) / 0.17f));
        float neck = Smooth(0.5f + ((p.Y - skeleton[Bone.Neck].Y) / 0.07f)) * MathF.Max(Ears(p), Smooth((0.13f - p.X) / 0.05f));
        float head = Smooth(0.5f + ((p.Y - skeleton[Bone.Head].Y - 0.005f) / 0.07f)) * neck;
        shares[(int)Bone.Hips] += share * (1 - spine);
        shares[(int)Bone.Spine] += share * spine * (1 - chest);
        float upper = share * chest;
        shares[(int)Bone.Neck] += upper * neck * (1 - head);
        shares[(int)Bone.Head] += upper * neck * head;
        float shoulder = Smooth((p.X - 0.05f) / (skeleton[Bone.LeftUpperArm].X - 0.048f)) * Smooth((p.Y - 1.25f) / 0.14f) * 0.9f;
        shares[(int)Bone.Chest] += upper * (1 - neck) * (1 - shoulder);
        shares[(int)(left ? Bone.LeftShoulder : Bone.RightShoulder)] += upper * (1 - neck) * shoulder;
    }

    private float Arm(Vector3 p)
    {
        Vector3 joint = skeleton[Bone.LeftUpperArm];
        // Slanted, so that the armpit stays with the chest while the top of the shoulder goes with the arm.
        float along = (p.X - joint.X - 0.012f) + (Math.Clamp(p.Y - joint.Y, -0.2f, 0.05f) * 0.35f);
        return Smooth(0.5f + (along / 0.115f)) * Smooth((p.Y - 1.2f) / 0.06f) * (1 - Ears(p));
    }

    /// <summary>They lie over the shoulders, but belong to the head.</summary>
    private float Ears(Vector3 p) => Smooth((p.Y - skeleton[Bone.Head].Y) / 0.05f) * Smooth((0.17f - p.X) / 0.03f);

    private float Leg(Vector3 p)
    {
        Vector3 joint = skeleton[Bone.LeftUpperLeg];
        float along = joint.Y - 0.025f - p.Y + ((p.X - joint.X) * 0.25f);
        return Smooth(0.5f + (along / 0.17f));
    }

    private float Thumb(Vector3 p)
    {
        Vector3 joint = skeleton[Bone.LeftThumb];
        return p.X > joint.X - 0.03f ? Smooth((p.Z - joint.Z - 0.004f - (MathF.Max(0, p.X - joint.X - 0.03f) * 0.2f)) / 0.014f) : 0;
    }

    /// <summary>Hands a share down a chain of bones, each taking over from the one before.</summary>
    private void Limb(Bone first, float share, params ReadOnlySpan<float> passed)
    {
        for (int i = 0; i < passed.Length; i++)
        {
            // The thumb lies between the hand and the fingers in the list of bones.
            Bone bone = first + i + (first < Bone.LeftUpperLeg && i >= 3 ? 1 : 0);
            shares[(int)bone] += share * (1 - passed[i]);
            share *= passed[i];
        }

        shares[(int)(first + passed.Length + (first < Bone.LeftUpperLeg ? 1 : 0))] += share;
    }

    private void Move(Bone from, Bone to, float part)
    {
        float moved = shares[(int)from] * part;
        shares[(int)from] -= moved;
        shares[(int)to] += moved;
    }

    private float Passed(float x, Bone joint, float half) => Smooth(0.5f + ((x - skeleton[joint].X) / (2 * half)));

    private (Vector4 Bones, Vector4 Weights) Strongest()
    {
        Vector4 bones = default, weights = default;
        for (int k = 0; k < 4; k++)
        {
            int best = 0;
            for (int i = 1; i < shares.Length; i++)
            {
                best = shares[i] > shares[best] ? i : best;
            }

            if (shares[best] < 0.004f)
            {
                break;
            }

            bones[k] = best;
            weights[k] = shares[best];
            shares[best] = 0;
        }

        return (bones, weights / (weights.X + weights.Y + weights.Z + weights.W));
    }

    private static float Smooth(float x)
    {
        x = Math.Clamp(x, 0, 1);
        return x * x * (3 - (2 * x));
    }
}
