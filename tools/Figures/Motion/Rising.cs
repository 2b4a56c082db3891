/*
 * Builds the two clips in which a lying figure gets to its feet. Each is a chain of keys that
 * lifts the hips from about 0.8 below their standing height, first with the hands on the ground
 * and then with the feet taking the weight. Both finish in StandAt, which moves root, hips and
 * feet together to the place where the figure ends up. The Left and Right spans begin when each
 * foot is set down for good, so a change to those keys needs the same change in the spans.
 */
namespace Tarnwick.Figures;

/// <summary>Getting up: from the front, where a death ends, and from the back.</summary>
internal static class Rising
{
    /// <summary>
    /// Both clips are made at once, when this is called. FromBack ends where it began, at 0, while
    /// FromBelly ends 0.30 farther forward.
    /// </summary>
    public static IEnumerable<Clip> All(Skeleton skeleton) => [FromBelly().Make(skeleton), FromBack().Make(skeleton)];

    /// <summary>Standing at ease, a little way from where the clip began.</summary>
    private static Key StandAt(this Key key, float z) => key
        .Root(0, 0, z).Hips(0, -0.003f, z + 0.004f).HipsTurn(1).Chest(-1).Head(1).Arms(2, 10, 20, 20).Shoulders(1).Grip(28)
        .Hold(Side.Left, 0).Hold(Side.Right, 0)
        .Foot(Side.Left, 0.118f, 0, z + 0.132f).Foot(Side.Right, 0.118f, 0, z + 0.098f, 0, 15);

    /// <summary>
    /// The hands bear the body until 0.95 s. The right foot steps forward to 0.40 at 1.2 s and the
    /// left swings through at 1.66 s, landing at 0.432 at 1.8 s; these are the starts of the two
    /// spans. StandAt(0.30) puts the left foot at 0.30 + 0.132, just where it landed, but would put
    /// the right one at 0.398 with another turn. The Foot call after it therefore sets the planted
    /// place again, and has to stay last so that the foot does not slide.
    /// </summary>
    private static Act FromBelly() => new Act("get-up-belly", 2.2f)
    {
        Drag = 0.03f,
        Knees = 0.052f,
        Left = [new(1.8f, 2.2f)],
        Right = [new(1.2f, 2.2f)],
    }
        .Key(0, k => k
            .Root(0, 0, 0).Hips(0, -0.832f, 0.465f).HipsTurn(87, 8).Chest(-2).Head(38, 52, 48).Shoulders(4).Grip(34)
            .Hand(Side.Left, 1, 0.365f, 0.045f, 1.12f).Hand(Side.Right, 1, 0.41f, 0.045f, 0.68f)
            .Palm(Side.Left, 0, 8, 0, 90).Palm(Side.Right, 0, 130, 0, 90)
            .Foot(Side.Left, 0.20f, 0.04f, -0.37f, -104, 28).Foot(Side.Right, 0.155f, 0.02f, -0.38f, -106, 22))
        .Key(0.4f, k => k
            .Root(0, 0, 0).Hips(0, -0.825f, 0.45f).HipsTurn(84, 2).Chest(-10).Head(52, 4).Shoulders(10)
            .Hand(Side.Left, 1, 0.27f, 0.05f, 0.92f).Hand(Side.Right, 1, 0.28f, 0.05f, 0.88f)
            .Palms(0, -6, 0, 70).Grip(6))
        .Key(0.95f, k => k
            .Hips(0, -0.50f, 0.20f).HipsTurn(62, 0).Chest(4).Head(34)
            .Hand(Side.Left, 1, 0.27f, 0.05f, 0.86f).Hand(Side.Right, 1, 0.28f, 0.05f, 0.84f)
            .Foot(Side.Left, 0.12f, 0.005f, -0.24f, -66, 6).Foot(Side.Right, 0.12f, 0.005f, -0.20f, -66, 6))
        .Key(1.2f, k => k
            .Hips(-0.02f, -0.42f, 0.20f).HipsTurn(40, -8).Chest(16).Head(18).Hold(Side.Left, 1)
            .Hand(Side.Right, 0.4f, 0.24f, 0.28f, 0.66f).Arm(Side.Right, 44, 18, 50).Foot(Side.Right, 0.13f, 0, 0.40f, 0, 12))
        .Key(1.5f, k => k
            .Hips(0, -0.30f, 0.30f).HipsTurn(32, -4).Chest(16).Head(10).Hold(Side.Left, 0).Hold(Side.Right, 0).Shoulders(2)
            .Arm(Side.Left, 34, 18, 40).Arm(Side.Right, 40, 14, 60).Foot(Side.Left, 0.12f, 0, -0.20f, -62, 6))
        .Key(1.66f, k => k.Foot(Side.Left, 0.12f, 0.07f, 0.14f, -40, 7))
        .Key(1.8f, k => k.Hips(0, -0.13f, 0.32f).HipsTurn(18).Chest(8).Head(4).Foot(Side.Left, 0.118f, 0, 0.432f)
            .Foot(Side.Right, 0.13f, 0, 0.40f, 0, 12))
        .Key(2.2f, k => k.StandAt(0.30f).Foot(Side.Right, 0.13f, 0, 0.40f, 0, 12));

    /// <summary>Up on the hands, feet in under the body, and forward over them.</summary>
    private static Act FromBack() => new Act("get-up-back", 2)
    {
        Drag = 0.03f,
        Left = [new(0.5f, 2)],
        Right = [new(0.6f, 2)],
    }
        .Key(0, k => k
            .Root(0, 0, 0).Hips(0, -0.82f, -0.30f).HipsTurn(-62).Chest(-4).Head(-50, 10).Shoulders(4).Grip(24)
            .Hand(Side.Left, 1, 0.40f, 0.045f, -0.50f).Hand(Side.Right, 1, 0.42f, 0.045f, -0.40f)
            .Palm(Side.Left, 0, 30, 0, 100).Palm(Side.Right, 0, 40, 0, 100)
            .Foot(Side.Left, 0.16f, 0.07f, 0.50f, 44, 20).Foot(Side.Right, 0.14f, 0.07f, 0.46f, 40, 20))
        .Key(0.3f, k => k
            .Hips(0, -0.82f, -0.29f).HipsTurn(-44).Chest(18).Head(-4, 0)
            .Foot(Side.Left, 0.15f, 0.06f, 0.30f, 6, 14).Foot(Side.Right, 0.14f, 0.07f, 0.32f, 10, 14))
        .Key(0.5f, k => k.Foot(Side.Left, 0.13f, 0, 0.14f, 0, 10))
        .Key(0.6f, k => k
            .Root(0, 0, 0).Hips(0, -0.79f, -0.26f).HipsTurn(-14).Chest(34).Head(12).Foot(Side.Right, 0.13f, 0, 0.10f, 0, 12)
            .Hand(Side.Left, 1, 0.34f, 0.05f, -0.46f).Hand(Side.Right, 1, 0.34f, 0.05f, -0.44f))
        .Key(0.95f, k => k
            .Hips(0, -0.55f, -0.08f).HipsTurn(26).Chest(32).Head(18).Hold(Side.Left, 0).Hold(Side.Right, 0).Arms(74, 16, 30).Shoulders(-2))
        .Key(1.4f, k => k.Hips(0, -0.22f, -0.02f).HipsTurn(24).Chest(16).Head(6).Arms(26, 13, 34))
        .Key(2, k => k.StandAt(0).Foot(Side.Left, 0.13f, 0, 0.14f, 0, 10).Foot(Side.Right, 0.13f, 0, 0.10f, 0, 12));
}
