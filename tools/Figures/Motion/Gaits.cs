/*
 * Bakes a table of gaits into looping clips. Each factory method only fills in a Gait; Gait.Make
 * then places the feet from Speed, TurnSpeed and Contact and leaves the rest of the body to its
 * Carriage. Mirrored pairs share one factory, which multiplies the sideways or turning values by
 * Left or Right. Lift is keyed over the swing alone but Pitch over the whole cycle from that
 * foot's landing, so a new Contact shifts Lift by itself while the Pitch keys around lift-off have
 * to be moved by hand.
 */
namespace Tarnwick.Figures;

/// <summary>Walking and running in all directions.</summary>
internal static class Gaits
{
    /// <summary>
    /// Positive x and positive yaw both point to the figure's own left, so one factor mirrors
    /// speed, turning, hips and look together. Passing 0 instead, as the straight walk and run do,
    /// makes the turning terms vanish.
    /// </summary>
    private const float Left = 1;
    private const float Right = -1;

    public static IEnumerable<Clip> All(Skeleton skeleton)
    {
        Gait[] gaits =
        [
            Walk("walk", 0), Walk("walk-turn-left", Left), Walk("walk-turn-right", Right),
            Run("run", 0), Run("run-turn-left", Left), Run("run-turn-right", Right),
            Sprint(), WalkBackward(), RunBackward(),
            WalkAside("walk-left", Left), WalkAside("walk-right", Right),
            RunAside("run-left", Left), RunAside("run-right", Right),
            Crouch("crouch-walk", 1), Crouch("crouch-walk-backward", -1),
            CrouchAside("crouch-walk-left", Left), CrouchAside("crouch-walk-right", Right),
            TurnAround("turn-left", Left), TurnAround("turn-right", Right),
            CrouchTurn("crouch-turn-left", Left), CrouchTurn("crouch-turn-right", Right),
        ];
        // Select is lazy: the gaits are set up at the call, but a clip is sampled, and a warning
        // about a stretched leg printed, only when the caller enumerates, and again if it
        // enumerates twice.
        return gaits.Select(g => g.Make(skeleton));
    }

    /// <summary>
    /// A foot bears for 18 of 30 frames, 0.6 of the cycle, and the other lands at 0.5, so both are
    /// down for 3 frames at each change; Contact must stay above half of Frames for that. The Pitch
    /// key of -56 at 0.6 falls on the moment the foot leaves, and the Lift key at 0.25 of the swing
    /// means 0.6 + 0.25 * 0.4 = 0.7 of the cycle. Turning, the root follows a circle of 1.5 /
    /// radians(75), about 1.15 m.
    /// </summary>
    private static Gait Walk(string name, float turn) => new()
    {
        Name = name,
        Frames = 30,
        Speed = new(0, 0, 1.5f),
        TurnSpeed = 75 * turn,
        Contact = 18,
        Under = new(0.07f, 0.015f),
        Leave = 0.9f,
        Land = 0.35f,
        Lift = new(false, (0, 0), (0.25f, 0.065f), (0.55f, 0.045f), (0.85f, 0.05f), (1, 0)),
        Pitch = new(true, (0, 20), (0.09f, 0), (0.3f, 0), (0.45f, -18), (0.6f, -56), (0.68f, -50), (0.82f, -8), (0.93f, 16)),
        Body = new(
            Sink: turn == 0 ? 0.042f : 0.060f, Bob: 0.021f, BobLow: 0.06f, Shift: 0.022f, HipsTurn: 7, HipsDrop: 4, Lean: 2, ChestLean: 1,
            LeanBob: 1, ChestTurn: 6, HeadPitch: 2, ArmSwing: 21, ArmForward: 1, ArmTwist: 5, Elbow: 18, ElbowSwing: 9, Bank: -3 * turn,
            Look: 14 * turn),
    };

    /// <summary>
    /// Contact below half of Frames is what gives a run its flight: 6 frames on the ground, then 11
    /// - 6 = 5 with both feet in the air. The foot leaves at 6 / 22 = 0.27, where Pitch has its key
    /// of -58. The turning runs follow a circle of 4 / radians(110), about 2.1 m.
    /// </summary>
    private static Gait Run(string name, float turn) => new()
    {
        Name = name,
        Frames = 22,
        Speed = new(0, 0, 4),
        TurnSpeed = 110 * turn,
        Contact = 6,
        Under = new(0.055f, -0.045f),
        Leave = 0.55f,
        Land = 0.2f,
        Lift = new(false, (0, 0), (0.3f, 0.36f), (0.5f, 0.34f), (0.8f, 0.13f), (1, 0)),
        Pitch = new(true, (0, 6), (0.04f, 0), (0.10f, 0), (0.27f, -58), (0.45f, -85), (0.66f, -30), (0.85f, 0), (0.95f, 8)),
        Body = new(
            Sink: turn == 0 ? 0.084f : 0.104f, Bob: 0.030f, BobLow: 0.14f, Shift: 0.012f, HipsTurn: 9, HipsDrop: 4, Lean: 9, ChestLean: 5,
            LeanBob: 2, ChestTurn: 11, HeadPitch: 2, ArmSwing: 38, ArmForward: -4, ArmOut: 15, ArmTwist: 12, Elbow: 80,
            ElbowSwing: 16, Fingers: 55, Bank: -9 * turn, Look: 16 * turn),
    };

    /// <summary>
    /// Each step has 4 frames on the ground and 4 in the air. Pitch is keyed below 0 from landing
    /// to lift-off at 0.25, so the foot comes down on its ball and Gait.PlaceFoot doesn't set it on
    /// the heel as it does when a walk lands at 20 degrees.
    /// </summary>
    private static Gait Sprint() => new()
    {
        Name = "sprint",
        Frames = 16,
        Speed = new(0, 0, 6.5f),
        Contact = 4,
        Under = new(0.045f, -0.07f),
        Leave = 0.4f,
        Land = 0.2f,
        Lift = new(false, (0, 0), (0.28f, 0.5f), (0.5f, 0.46f), (0.8f, 0.2f), (1, 0)),
        Pitch = new(true, (0, -4), (0.04f, -6), (0.12f, -12), (0.26f, -62), (0.42f, -100), (0.62f, -40), (0.82f, -5), (0.94f, 4)),
        Body = new(
            Sink: 0.118f, Bob: 0.030f, BobLow: 0.12f, Shift: 0.008f, HipsTurn: 12, HipsDrop: 4, Lean: 12, ChestLean: 8,
            LeanBob: 2, ChestTurn: 15, HeadPitch: 4, ArmSwing: 52, ArmForward: -8, ArmOut: 19, ArmTwist: -6, Elbow: 92,
            ElbowSwing: 14, ElbowLag: 0.04f, Fingers: 30),
    };

    /// <summary>
    /// With Speed.Z negative a planted foot moves forward under the body, so Pitch runs the other
    /// way round: the foot lands on its ball at -34, has its heel down by 0.13 and leaves at 19 /
    /// 30 = 0.63 with raised toes, where Gait.PlaceFoot lifts the ball to keep it on the heel.
    /// HipsTurn, ChestTurn and ArmSwing take the opposite sign to Walk.
    /// </summary>
    private static Gait WalkBackward() => new()
    {
        Name = "walk-backward",
        Frames = 30,
        Speed = new(0, 0, -1.2f),
        Contact = 19,
        Under = new(0.085f, 0.09f),
        Leave = 0.8f,
        Land = 0.35f,
        Lift = new(false, (0, 0), (0.3f, 0.05f), (0.6f, 0.07f), (0.85f, 0.04f), (1, 0)),
        Pitch = new(true, (0, -34), (0.13f, 0), (0.45f, 0), (0.62f, 14), (0.72f, 4), (0.86f, -26)),
        Body = new(
            Sink: 0.055f, Bob: 0.016f, BobLow: 0.08f, Shift: 0.026f, HipsTurn: -5, HipsDrop: 3, Lean: 3, ChestLean: 4,
            LeanBob: 1, ChestTurn: -3, HeadPitch: 3, ArmSwing: -13, ArmForward: 6, ArmOut: 12, Elbow: 28, ElbowSwing: 5),
    };

    /// <summary>
    /// Of the 11 frames in a step 9 are on the ground and 2 in the air. Under centres the contact
    /// ahead of the root, where the forward run has it behind.
    /// </summary>
    private static Gait RunBackward() => new()
    {
        Name = "run-backward",
        Frames = 22,
        Speed = new(0, 0, -2.8f),
        Contact = 9,
        Under = new(0.085f, 0.08f),
        Leave = 0.5f,
        Land = 0.3f,
        Lift = new(false, (0, 0), (0.35f, 0.13f), (0.65f, 0.16f), (0.88f, 0.07f), (1, 0)),
        Pitch = new(true, (0, -40), (0.1f, -8), (0.25f, 0), (0.42f, 6), (0.6f, -16), (0.84f, -45)),
        Body = new(
            Sink: 0.113f, Bob: 0.024f, BobLow: 0.13f, Shift: 0.018f, HipsTurn: -6, HipsDrop: 3, Lean: 8, ChestLean: 9,
            LeanBob: 2, ChestTurn: -6, HeadPitch: 4, ArmSwing: -20, ArmForward: 4, ArmOut: 20, ArmTwist: 26, Elbow: 76, ElbowSwing: 8,
            Fingers: 45),
    };

    /// <summary>
    /// HipsYaw does more than turn the hips: Gait.PlaceFoot turns the place and direction of both
    /// feet by it. In walk-left the left foot points 38 + 4 = 42 degrees to the left and the right
    /// one 38 - 4 = 34. TurnSpeed stays 0, so the root keeps its heading while it moves sideways.
    /// </summary>
    private static Gait WalkAside(string name, float side) => new()
    {
        Name = name,
        Frames = 28,
        Speed = new(1.2f * side, 0, 0),
        Contact = 17,
        Under = new(0.105f, 0.06f),
        Leave = 0.8f,
        Land = 0.4f,
        ToesOut = 4,
        Lift = new(false, (0, 0), (0.35f, 0.075f), (0.7f, 0.06f), (1, 0)),
        Pitch = new(true, (0, 4), (0.08f, 0), (0.4f, 0), (0.6f, -30), (0.7f, -26), (0.88f, 0)),
        Body = new(
            Sink: 0.055f, Bob: 0.016f, BobLow: 0.08f, Shift: 0.012f, HipsTurn: 3, HipsDrop: 3, HipsYaw: 38 * side, Lean: 3, ChestLean: 2,
            LeanBob: 1, ChestTurn: 2, HeadPitch: 2, ArmSwing: 10, ArmForward: 4, ArmOut: 13, Elbow: 28, ElbowSwing: 5),
    };

    /// <summary>
    /// With 8 of 22 frames on the ground, 3 of each step's 11 are in the air. Bank has the opposite
    /// sign to side, just as it has to turn in Run.
    /// </summary>
    private static Gait RunAside(string name, float side) => new()
    {
        Name = name,
        Frames = 22,
        Speed = new(3.3f * side, 0, 0),
        Contact = 8,
        Under = new(0.085f, 0.04f),
        Leave = 0.5f,
        Land = 0.25f,
        ToesOut = 4,
        Lift = new(false, (0, 0), (0.3f, 0.26f), (0.55f, 0.24f), (0.82f, 0.1f), (1, 0)),
        Pitch = new(true, (0, 2), (0.06f, 0), (0.16f, 0), (0.38f, -48), (0.52f, -70), (0.7f, -22), (0.9f, 2)),
        Body = new(
            Sink: 0.110f, Bob: 0.028f, BobLow: 0.14f, Shift: 0.008f, HipsTurn: 6, HipsDrop: 3, HipsYaw: 55 * side, Lean: 6, ChestLean: 5,
            LeanBob: 2, ChestTurn: 5, HeadPitch: 3, ArmSwing: 24, ArmForward: 2, ArmOut: 18, ArmTwist: 26, Elbow: 80, ElbowSwing: 10,
            Fingers: 45, Bank: -4 * side),
    };

    /// <summary>
    /// Expects way to be 1 or -1: its sign picks the speed and the Pitch keys, but its size would
    /// scale HipsTurn, ChestTurn and ArmSwing. Forward the foot lands on the heel at 8 degrees,
    /// backward on the ball at -30. Sink, Lean and ChestLean recur in the other crouching gaits and
    /// lie close to the hips and chest of Idles.Crouch; change them together, or the posture shifts
    /// between resting and moving.
    /// </summary>
    private static Gait Crouch(string name, float way) => new()
    {
        Name = name,
        Frames = 32,
        Speed = new(0, 0, way > 0 ? 1.1f : -0.9f),
        Contact = 20,
        Under = new(0.105f, 0.10f),
        Leave = 0.8f,
        Land = 0.4f,
        ToesOut = 12,
        Lift = new(false, (0, 0), (0.35f, 0.09f), (0.7f, 0.07f), (1, 0)),
        Pitch = way > 0
            ? new(true, (0, 8), (0.08f, 0), (0.35f, 0), (0.62f, -42), (0.72f, -34), (0.88f, 4))
            : new(true, (0, -30), (0.14f, 0), (0.5f, 0), (0.64f, 6), (0.76f, -4), (0.88f, -24)),
        Body = new(
            Sink: 0.34f, Bob: 0.012f, BobLow: 0.1f, Shift: 0.024f, HipsTurn: 6 * way, HipsDrop: 3, Lean: 42, ChestLean: 28,
            LeanBob: 1.5f, ChestTurn: 5 * way, HeadPitch: 4, ArmSwing: 14 * way, ArmForward: 6, ArmOut: 17, ArmTwist: 18, Elbow: 54,
            ElbowSwing: 8, Fingers: 35),
    };

    /// <summary>
    /// The feet turn with HipsYaw as in WalkAside: in crouch-walk-left they point 32 + 10 = 42 and
    /// 32 - 10 = 22 degrees to the left.
    /// </summary>
    private static Gait CrouchAside(string name, float side) => new()
    {
        Name = name,
        Frames = 30,
        Speed = new(0.9f * side, 0, 0),
        Contact = 19,
        Under = new(0.11f, 0.10f),
        Leave = 0.8f,
        Land = 0.4f,
        ToesOut = 10,
        Lift = new(false, (0, 0), (0.35f, 0.09f), (0.7f, 0.07f), (1, 0)),
        Pitch = new(true, (0, 2), (0.08f, 0), (0.4f, 0), (0.62f, -28), (0.72f, -22), (0.88f, 0)),
        Body = new(
            Sink: 0.34f, Bob: 0.010f, BobLow: 0.1f, Shift: 0.012f, HipsTurn: 3, HipsDrop: 3, HipsYaw: 32 * side, Lean: 42, ChestLean: 28,
            LeanBob: 1, ChestTurn: 2, HeadPitch: 4, ArmSwing: 7, ArmForward: 6, ArmOut: 17, ArmTwist: 18, Elbow: 54, Fingers: 35),
    };

    /// <summary>
    /// Without Speed the root turns on the spot, by TurnSpeed * Frames / Clip.Rate degrees a cycle,
    /// and planted feet run on arcs around it. Gait.PlaceFoot then takes straight ahead as the way,
    /// so a SwingAhead added here would push both feet forward.
    /// </summary>
    private static Gait TurnAround(string name, float side) => new()
    {
        Name = name,
        Frames = 30,
        TurnSpeed = 100 * side,
        Contact = 20,
        Under = new(0.105f, 0.10f),
        Leave = 0.3f,
        Land = 0.3f,
        Lift = new(false, (0, 0), (0.4f, 0.06f), (0.7f, 0.045f), (1, 0)),
        Pitch = new(true, (0, 2), (0.1f, 0), (0.5f, 0), (0.66f, -26), (0.78f, -20), (0.92f, 0)),
        Body = new(
            Sink: 0.03f, Bob: 0.010f, BobLow: 0.1f, Shift: 0.03f, HipsDrop: 3, Lean: 1.5f, ChestLean: 1, LeanBob: 0.8f,
            HeadPitch: 2, ArmSwing: 5, ArmForward: 4, ArmOut: 12, Elbow: 24, ElbowSwing: 4, Bank: -1.5f * side, Look: 22 * side),
    };

    /// <summary>
    /// Under sets the radius of the arc as well as the stance: the ball lies about 0.163 m from the
    /// root, so at 90 degrees a second a planted foot slides past it at roughly 0.26 m a second.
    /// </summary>
    private static Gait CrouchTurn(string name, float side) => new()
    {
        Name = name,
        Frames = 30,
        TurnSpeed = 90 * side,
        Contact = 20,
        Under = new(0.12f, 0.11f),
        Leave = 0.3f,
        Land = 0.3f,
        ToesOut = 12,
        Lift = new(false, (0, 0), (0.4f, 0.07f), (0.7f, 0.05f), (1, 0)),
        Pitch = new(true, (0, 0), (0.1f, 0), (0.5f, 0), (0.68f, -24), (0.8f, -18), (0.92f, 0)),
        Body = new(
            Sink: 0.34f, Bob: 0.010f, BobLow: 0.1f, Shift: 0.03f, HipsDrop: 2, Lean: 42, ChestLean: 28, LeanBob: 1,
            HeadPitch: 4, ArmSwing: 4, ArmForward: 6, ArmOut: 17, ArmTwist: 18, Elbow: 54, Fingers: 35, Look: 20 * side),
    };
}
