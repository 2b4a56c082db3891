namespace Tarnwick.Figures;

/// <summary>Standing and waiting: both feet stay, the body breathes and shifts its weight.</summary>
static class Idles
{
    public static IEnumerable<Clip> All(Skeleton skeleton)
    {
        yield return Make(skeleton, "idle", 6, Stand);
        yield return Make(skeleton, "crouch-idle", 4, Crouch);
    }

    static Clip Make(Skeleton skeleton, string name, float length, Action<Stance, float> pose)
    {
        var poser = new Poser(skeleton);
        Span[] always = [new(0, length)];
        return Clip.Sample(name, true, length, time =>
        {
            var stance = new Stance();
            pose(stance, time / length);
            return poser.Apply(stance);
        }, always, always);
    }

    static void Stand(Stance s, float phase)
    {
        // Two breaths to one slow shift of weight from foot to foot.
        var breath = Carriage.Wave((2 * phase) - 0.25f);
        var late = Carriage.Wave((2 * phase) - 0.32f);
        var weight = Carriage.Wave(phase);
        s[Channel.HipsX] = 0.012f * weight;
        s[Channel.HipsY] = -0.012f - (0.003f * breath);
        s[Channel.HipsZ] = 0.004f * Carriage.Wave(phase - 0.2f);
        s[Channel.HipsRoll] = 1.6f * weight;
        s[Channel.HipsYaw] = 1.5f * Carriage.Wave(phase - 0.1f);
        s[Channel.ChestPitch] = -0.8f - (1.4f * breath);
        s[Channel.ChestRoll] = -2 * Carriage.Wave(phase - 0.03f);
        s[Channel.ChestYaw] = -2 * Carriage.Wave(phase - 0.15f);
        s[Channel.HeadPitch] = 1 + (0.6f * late);
        s[Channel.HeadYaw] = 2.5f * Carriage.Wave(phase - 0.3f);
        foreach (var side in Sides.Both)
        {
            s[side, Limb.FootX] = 0.12f;
            s[side, Limb.FootZ] = 0.112f + (0.015f * side.Sign());
            s[side, Limb.FootYaw] = 9;
            s[side, Limb.ShoulderUp] = 1.2f + (1.3f * breath);
            s[side, Limb.ArmForward] = 2 + (1.2f * late);
            s[side, Limb.ArmOut] = 10 + (1.2f * breath) - (1.5f * weight * side.Sign());
            s[side, Limb.Elbow] = 17 + (1.5f * late);
            s[side, Limb.Wrist] = 6 + late;
        }
    }

    static void Crouch(Stance s, float phase)
    {
        var breath = Carriage.Wave((2 * phase) - 0.25f);
        var weight = Carriage.Wave(phase);
        s[Channel.HipsX] = 0.008f * weight;
        s[Channel.HipsY] = -0.34f - (0.005f * breath);
        s[Channel.HipsPitch] = 24 + (0.8f * breath);
        s[Channel.HipsRoll] = weight;
        s[Channel.ChestPitch] = 16 - (1.8f * breath);
        s[Channel.ChestYaw] = -2 * Carriage.Wave(phase - 0.1f);
        s[Channel.HeadPitch] = 3 + (0.6f * breath);
        s[Channel.HeadYaw] = 6 * Carriage.Wave(phase - 0.3f);
        foreach (var side in Sides.Both)
        {
            var ahead = side == Side.Left;
            s[side, Limb.FootX] = 0.14f;
            s[side, Limb.FootZ] = ahead ? 0.27f : -0.05f;
            s[side, Limb.FootPitch] = ahead ? 0 : -38;
            s[side, Limb.FootYaw] = 12;
            s[side, Limb.ShoulderUp] = 1 + breath;
            s[side, Limb.ArmForward] = 62 + (1.5f * breath);
            s[side, Limb.ArmOut] = 16;
            s[side, Limb.ArmTwist] = 26;
            s[side, Limb.Elbow] = 62 + breath;
            s[side, Limb.Fingers] = 35;
        }
    }
}
