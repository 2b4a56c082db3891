namespace Tarnwick.Figures;

/// <summary>Walking and running in all directions.</summary>
static class Gaits
{
    public static IEnumerable<Clip> All(Skeleton skeleton)
    {
        yield return Walk().Make(skeleton);
        yield return Run().Make(skeleton);
    }

    static Gait Walk() => new()
    {
        Name = "walk",
        Cycle = 1,
        Speed = new(0, 0, 1.5f),
        Duty = 0.61f,
        Under = new(0.07f, 0.045f),
        Leave = 0.9f,
        Land = 0.35f,
        Lift = new(false, (0, 0), (0.25f, 0.065f), (0.55f, 0.045f), (0.85f, 0.05f), (1, 0)),
        Pitch = new(true, (0, 20), (0.09f, 0), (0.3f, 0), (0.45f, -18), (0.6f, -56), (0.68f, -50), (0.82f, -8), (0.93f, 16)),
        Body = new Carriage(
            Sink: 0.048f, Bob: 0.020f, BobLow: 0.06f, Shift: 0.022f, HipsTurn: 7, HipsDrop: 4, Lean: 2, ChestLean: 1,
            LeanBob: 1, ChestTurn: 6, HeadPitch: 2, ArmSwing: 21, ArmForward: 2, Elbow: 20, ElbowSwing: 9).Apply,
    };

    static Gait Run() => new()
    {
        Name = "run",
        Cycle = 0.7f,
        Speed = new(0, 0, 4),
        Duty = 0.34f,
        Under = new(0.055f, 0.02f),
        Leave = 0.55f,
        Land = 0.2f,
        Lift = new(false, (0, 0), (0.3f, 0.36f), (0.5f, 0.34f), (0.8f, 0.13f), (1, 0)),
        Pitch = new(true, (0, 6), (0.05f, 0), (0.14f, 0), (0.34f, -55), (0.5f, -85), (0.68f, -30), (0.85f, 0), (0.95f, 8)),
        Body = new Carriage(
            Sink: 0.085f, Bob: 0.030f, BobLow: 0.14f, Shift: 0.012f, HipsTurn: 9, HipsDrop: 4, Lean: 7, ChestLean: 5,
            LeanBob: 2, ChestTurn: 11, HeadPitch: 2, ArmSwing: 38, ArmForward: 0, ArmOut: 14, ArmTwist: 24, Elbow: 82,
            ElbowSwing: 16, Fingers: 55).Apply,
    };
}
