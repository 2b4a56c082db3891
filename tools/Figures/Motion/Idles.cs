/*
 * Samples looping clips from functions that pose the body for a phase from 0 to 1. All pairs each
 * function with a name and a length, and Make runs it once per sample and hands the filled Stance
 * to a Poser. The feet get constant places while waves and two looping curves move the body above
 * them. StandArmed adjusts what Stand has set; Crouch is a pose of its own.
 */
namespace Tarnwick.Figures;

/// <summary>Standing and waiting: both feet stay, the body breathes and shifts its weight.</summary>
internal static class Idles
{
    public static IEnumerable<Clip> All(Skeleton skeleton)
    {
        yield return Make(skeleton, "idle", 8, Stand);
        yield return Make(skeleton, "stand-armed", 8, StandArmed);
        yield return Make(skeleton, "crouch-idle", 4, Crouch);
    }

    private static Clip Make(Skeleton skeleton, string name, float length, Action<Stance, float> pose)
    {
        var poser = new Poser(skeleton);
        // One span over the whole clip serves both feet, as neither leaves the ground.
        Span[] always = [new(0, length)];
        return Clip.Sample(name, true, length, time =>
        {
            // A new stance for each sample keeps values of the last one out of channels that the
            // pose doesn't set.
            var stance = new Stance();
            pose(stance, time / length);
            return poser.Apply(stance);
        }, always, always);
    }

    // 1 stands on the left leg, -1 on the right: long rests, short changes.
    private static readonly Curve Weight = new(true, (0, 0.8f), (0.34f, 1), (0.49f, -0.6f), (0.84f, -0.8f));

    /// <summary>
    /// The look crosses from -4 to 6 between 0.36 and 0.46, while the weight changes legs.
    /// </summary>
    private static readonly Curve Glance = new(true, (0, 0), (0.16f, -5), (0.36f, -4), (0.46f, 6), (0.70f, 9), (0.86f, 8));

    private static void Stand(Stance s, float phase)
    {
        float breath = Carriage.Wave((3 * phase) - 0.25f);
        // Trails the breath by 0.08 of its length: three breaths in 8 seconds make that about 0.2
        // seconds.
        float late = Carriage.Wave((3 * phase) - 0.33f);
        float weight = Weight.At(phase);
        // The weight 0.025 of the clip ago, 0.2 seconds, so that chest and arms follow the hips.
        // Adding 0.975 near the start keeps the phase within 0 to 1: 0.01 reads 0.985.
        float after = Weight.At(phase < 0.025f ? phase + 0.975f : phase - 0.025f);
        s[Channel.HipsX] = 0.021f * weight;
        s[Channel.HipsY] = -0.002f - (0.004f * MathF.Abs(weight)) - (0.001f * breath);
        s[Channel.HipsZ] = 0.004f;
        s[Channel.HipsRoll] = 3.2f * weight;
        s[Channel.HipsYaw] = -2.5f * weight;
        s[Channel.HipsPitch] = 1;
        s[Channel.ChestPitch] = -1 - (1.5f * breath);
        // Opposes the roll of the hips: with the weight at 1 they roll 3.2 and the chest -4.6.
        s[Channel.ChestRoll] = -4.6f * after;
        s[Channel.ChestYaw] = 3.5f * after;
        s[Channel.HeadPitch] = 1 + (0.7f * late);
        s[Channel.HeadYaw] = Glance.At(phase);
        s[Channel.HeadRoll] = 1.2f * after;
        foreach (Side side in Sides.Both)
        {
            // Positive on the side that carries the weight. At 1 that arm is held out 12.5 degrees
            // and the free one 7.5, before the breath is added.
            float bears = after * side.Sign();
            s[side, Limb.FootX] = 0.118f;
            s[side, Limb.FootZ] = side == Side.Left ? 0.132f : 0.098f;
            s[side, Limb.FootYaw] = side == Side.Left ? 8 : 15;
            s[side, Limb.ShoulderUp] = 1 + (1.4f * breath);
            s[side, Limb.ArmForward] = 2 + (1.3f * late) - (1.5f * bears);
            s[side, Limb.ArmOut] = 10 + breath + (2.5f * bears);
            s[side, Limb.ArmTwist] = 20;
            s[side, Limb.Elbow] = 20 + (1.5f * late) - (3 * bears);
            s[side, Limb.Wrist] = 7 + late;
            s[side, Limb.Fingers] = 28 + (2 * late);
        }
    }

    /// <summary>One foot ahead and the knees soft: whoever has a weapon in his hands can go any way at once.</summary>
    private static void StandArmed(Stance s, float phase)
    {
        // Has to come first, because Stand assigns its channels and would wipe the changes below.
        // Adding to hips, chest and head keeps their sway and breath; the feet are replaced
        // outright.
        Stand(s, phase);
        s[Channel.HipsY] -= 0.034f;
        s[Channel.HipsZ] -= 0.01f;
        s[Channel.HipsYaw] -= 16;
        s[Channel.HipsPitch] += 5;
        s[Channel.ChestYaw] += 12;
        s[Channel.ChestPitch] += 3;
        s[Channel.HeadPitch] -= 3;
        s[Side.Left, Limb.FootX] = 0.135f;
        s[Side.Left, Limb.FootZ] = 0.24f;
        s[Side.Left, Limb.FootYaw] = 4;
        s[Side.Right, Limb.FootX] = 0.165f;
        s[Side.Right, Limb.FootZ] = 0f;
        s[Side.Right, Limb.FootYaw] = 34;
    }

    private static void Crouch(Stance s, float phase)
    {
        // Two breaths in 4 seconds, quicker than the three in 8 of Stand.
        float breath = Carriage.Wave((2 * phase) - 0.25f);
        float weight = Carriage.Wave(phase);
        s[Channel.HipsX] = 0.008f * weight;
        s[Channel.HipsY] = -0.35f - (0.005f * breath);
        s[Channel.HipsPitch] = 42 + (0.8f * breath);
        s[Channel.HipsRoll] = weight;
        s[Channel.ChestPitch] = 28 - (1.8f * breath);
        s[Channel.ChestYaw] = -2 * Carriage.Wave(phase - 0.1f);
        s[Channel.HeadPitch] = 3 + (0.6f * breath);
        s[Channel.HeadYaw] = 6 * Carriage.Wave(phase - 0.3f);
        foreach (Side side in Sides.Both)
        {
            // The left foot stands flat in front, the right one behind on its ball with the heel
            // raised.
            bool ahead = side == Side.Left;
            s[side, Limb.FootX] = 0.14f;
            s[side, Limb.FootZ] = ahead ? 0.27f : -0.05f;
            s[side, Limb.FootPitch] = ahead ? 0 : -38;
            s[side, Limb.FootYaw] = 12;
            s[side, Limb.ShoulderUp] = 1 + breath;
            s[side, Limb.ArmForward] = 46 + (1.5f * breath);
            s[side, Limb.ArmOut] = 16;
            s[side, Limb.ArmTwist] = 18;
            s[side, Limb.Elbow] = 54 + breath;
            s[side, Limb.Fingers] = 35;
        }
    }
}
