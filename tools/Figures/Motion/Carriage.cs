namespace Tarnwick.Figures;

/// <summary>
/// How the body rides on its steps: everything above the legs, as swings over the cycle. Angles in degrees,
/// lengths in metres; each swing is the half of its full width.
/// </summary>
/// <param name="Sink">Hips below standing height.</param>
/// <param name="Bob">Hips up and down, twice a cycle.</param>
/// <param name="BobLow">When the hips are lowest, from the strike of a heel.</param>
/// <param name="Shift">Hips toward the bearing foot.</param>
/// <param name="HipsTurn">Turn of the hips with the leg that leads.</param>
/// <param name="HipsDrop">Drop of the hips on the side that swings.</param>
/// <param name="HipsYaw">Constant turn of the hips away from the way the chest faces.</param>
/// <param name="ChestTurn">Turn of the shoulders against the hips, as seen from outside.</param>
/// <param name="ElbowLag">How far the elbow trails the shoulder, in cycles.</param>
/// <param name="Bank">Lean into a curve.</param>
/// <param name="Look">The head looks where the way will lead.</param>
internal sealed record Carriage(
    float Sink, float Bob, float BobLow = 0.08f, float Shift = 0.02f, float HipsTurn = 0, float HipsDrop = 0, float HipsYaw = 0,
    float Lean = 0, float ChestLean = 0, float LeanBob = 0, float ChestTurn = 0, float HeadPitch = 0,
    float ArmSwing = 0, float ArmForward = 0, float ArmOut = 9, float ArmTwist = 16,
    float Elbow = 16, float ElbowSwing = 8, float ElbowLag = 0.07f,
    float Fingers = 24, float ShoulderUp = 0, float Bank = 0, float Look = 0)
{
    public void Apply(Stance s, float phase)
    {
        s[Channel.HipsY] = -Sink - (Bob * Wave(2 * (phase - BobLow)));
        s[Channel.HipsX] = (Shift * Wave(phase - 0.27f)) - (Bank * 0.004f);
        s[Channel.HipsPitch] = Lean + (LeanBob * Wave(2 * (phase - BobLow - 0.04f)));
        s[Channel.HipsYaw] = HipsYaw - (HipsTurn * Wave(phase));
        s[Channel.HipsRoll] = (HipsDrop * Wave(phase - 0.17f)) + Bank;
        s[Channel.ChestPitch] = ChestLean - (LeanBob * 0.6f * Wave(2 * (phase - BobLow - 0.08f)));
        s[Channel.ChestYaw] = (Look * 0.3f) - HipsYaw + ((HipsTurn + ChestTurn) * Wave(phase - 0.03f));
        s[Channel.ChestRoll] = (-HipsDrop * 1.25f * Wave(phase - 0.2f)) - (Bank * 0.3f);
        s[Channel.HeadPitch] = HeadPitch + (LeanBob * 0.5f * Wave(2 * (phase - BobLow - 0.14f)));
        s[Channel.HeadYaw] = Look + (ChestTurn * 0.15f * Wave(phase - 0.06f));
        s[Channel.HeadRoll] = Bank * 0.4f;
        foreach (Side side in Sides.Both)
        {
            // An arm swings with the leg of the other side.
            float p = phase + (side == Side.Left ? 0.5f : 0);
            float swing = Wave(p - 0.02f);
            s[side, Limb.ArmForward] = ArmForward + (ArmSwing * swing) + Lean + ChestLean;
            s[side, Limb.ArmOut] = ArmOut + (ArmSwing * 0.08f * -swing);
            s[side, Limb.ArmTwist] = ArmTwist + (ArmSwing * 0.12f * swing);
            s[side, Limb.Elbow] = Elbow + (ElbowSwing * Wave(p - 0.02f - ElbowLag));
            s[side, Limb.Wrist] = 6 - (ArmSwing * 0.25f * Wave(p - 0.02f - (2 * ElbowLag)));
            s[side, Limb.Fingers] = Fingers;
            s[side, Limb.Thumb] = Fingers * 0.5f;
            s[side, Limb.ShoulderForward] = ArmSwing * 0.15f * swing;
            s[side, Limb.ShoulderUp] = ShoulderUp + (Bob * 60 * Wave(2 * (phase - BobLow - 0.1f)));
        }
    }

    /// <summary>A swing that is highest at 0 and at every whole number.</summary>
    public static float Wave(float cycles) => MathF.Cos(cycles * 2 * MathF.PI);
}
