/*
 * Builds the clips for catching an edge, hanging from it and climbing up as keyed acts. Hands,
 * HangingFeet and Press bundle the holds that several keys share, so that the clips agree where
 * one follows another. Hips, hands and feet are measured from the starting ground even while the
 * root moves: the climb ends with the root at Height and the hips at Height - 0.012. A key sets
 * only the channels it names, so a hold has to be keyed again at the moment it should end.
 */
namespace Tarnwick.Figures;

/// <summary>
/// Hanging on an edge and climbing onto it. The root is where the feet would stand: the edge lies
/// <see cref="Height"/> above it and <see cref="Ahead"/> in front, and the climb ends standing on top.
/// </summary>
internal static class Ledge
{
    /// <summary>
    /// Hand, hip and foot keys are derived from these two, but some heights in the climb, such as
    /// the feet at 0.68 and 0.74, are plain numbers and need checking when the edge moves.
    /// </summary>
    public const float Height = 2.08f;
    public const float Ahead = 0.30f;

    /// <summary>
    /// Unlike the lists of gaits and idles, this one makes its clips at the call.
    /// </summary>
    public static IEnumerable<Clip> All(Skeleton skeleton) =>
        [Catch().Make(skeleton), Hang().Make(skeleton), Climb().Make(skeleton)];

    /// <summary>
    /// Called without coordinates, this is chosen over the method of the same name in Key, which
    /// needs four arguments. It puts the hands at 1.995 up and 0.245 ahead, just below and before
    /// the edge.
    /// </summary>
    private static Key Hands(this Key key, float hold = 1)
    {
        foreach (Side side in Sides.Both)
        {
            key.Hand(side, hold, 0.21f, Height - 0.085f, Ahead - 0.055f).Palm(side, 42, 4, 0, 38);
        }

        return key;
    }

    /// <summary>
    /// Ends the catch and starts both the hang and the climb, so a change here keeps the three
    /// joined. The feet differ slightly, and both have their heels raised.
    /// </summary>
    private static Key HangingFeet(this Key key) =>
        key.Foot(Side.Left, 0.09f, 0.06f, 0.12f, -46).Foot(Side.Right, 0.095f, 0.01f, 0.03f, -54);

    /// <summary>
    /// The body swings in and settles: the left foot goes from -0.16 to 0.30, back to 0 and comes
    /// to rest at 0.12. The hands are keyed alike at both ends and so stay on the edge.
    /// </summary>
    private static Act Catch() => new Act("hold-on-ledge", 0.8f) { Drag = 0.05f }
        .Key(0, k => k
            .Hips(0, 0.16f, -0.06f).HipsTurn(-4).Chest(-2).Head(-24).Hands().Grip(40).Shoulders(10)
            .Foot(Side.Left, 0.10f, 0.20f, -0.16f, -50).Foot(Side.Right, 0.10f, 0.13f, -0.26f, -60))
        .Key(0.14f, k => k
            .Hips(0, 0.055f, 0.05f).HipsTurn(-10).Chest(-8).Head(-10).Shoulders(27)
            .Foot(Side.Left, 0.10f, 0.08f, 0.30f, -28).Foot(Side.Right, 0.10f, 0.02f, 0.24f, -34))
        .Key(0.40f, k => k
            .Hips(0, 0.08f, -0.035f).HipsTurn(6).Chest(-4).Head(-22)
            .Foot(Side.Left, 0.09f, 0.08f, 0.0f, -54).Foot(Side.Right, 0.095f, 0.03f, -0.09f, -60))
        .Key(0.8f, k => k
            .Hips(0, 0.07f, 0).HipsTurn(1).Chest(-5).Head(-20).Hands().Grip(62).Shoulders(23).HangingFeet());

    /// <summary>
    /// Loops, so it needs no key at 3 seconds: the one at 1.5 is the far end of the sway, and the
    /// first is where it returns.
    /// </summary>
    private static Act Hang() => new Act("hang", 3, true) { Drag = 0.08f }
        .Key(0, k => k
            .Hips(0, 0.07f, 0).HipsTurn(1, 1.5f).Chest(-5, -1).Head(-20, 4).Hands().Grip(62).Shoulders(23).HangingFeet())
        .Key(1.5f, k => k
            .Hips(0.014f, 0.078f, 0.012f).HipsTurn(-2, -1.5f, 1.5f).Chest(-3, 1).Head(-18, -4).Shoulders(21)
            .Foot(Side.Left, 0.085f, 0.065f, 0.10f, -48).Foot(Side.Right, 0.10f, 0.018f, 0.06f, -52));

    /// <summary>Hands flat on top, pushing down.</summary>
    private static Key Press(this Key key, float hold = 1)
    {
        foreach (Side side in Sides.Both)
        {
            // Lies 0.115 higher and 0.065 further in than the hanging grip. The climb keys that
            // grip once more at 0.76 and this one at 0.92, which confines the change of hands to
            // 0.16 seconds; at 1.34 it passes hold 0 to let the arms go.
            key.Hand(side, hold, 0.23f, Height + 0.03f, Ahead + 0.01f).Palm(side, 4, -14, 0, 70);
        }

        return key;
    }

    /// <summary>Pull, chest over the edge, push down on the hands, swing a leg up past the wall, stand.</summary>
    private static Act Climb() => new Act("climb-ledge", 2) { Drag = 0.03f, Right = [new(1.4f, 1.6f), new(1.9f, 2)], Left = [new(1.6f, 2)] }
        .Key(0, k => k
            .Root(0, 0, 0).Hips(0, 0.07f, 0).HipsTurn(1).Chest(-5).Head(-20).Hands().Grip(62).Shoulders(23).HangingFeet())
        .Key(0.2f, k => k
            .Root(0, 0, 0).Hips(0, 0.05f, -0.07f).HipsTurn(6).Head(-24).Shoulders(24).Knee(Side.Left, 50).Knee(Side.Right, 20)
            .Foot(Side.Left, 0.15f, 0.34f, 0.16f, -22, 24).Foot(Side.Right, 0.10f, 0.07f, 0.06f, -46))
        .Key(0.62f, k => k
            .Hips(0, Height - 1.40f, -0.13f).HipsTurn(10).Chest(4).Head(0).Hands().Shoulders(8).Knee(Side.Left, 20).Knee(Side.Right, 40)
            .Foot(Side.Left, 0.10f, 0.68f, 0.06f, -50).Foot(Side.Right, 0.14f, 0.74f, 0.04f, -46))
        .Key(0.76f, k => k.Hands())
        .Key(0.92f, k => k
            .Hips(0, Height - 0.97f, -0.10f).HipsTurn(40).Chest(26).Head(14).Press().Grip(14).Shoulders(12).Knee(Side.Left, 10)
            .Knee(Side.Right, 85)
            .Foot(Side.Left, 0.10f, Height - 0.95f, -0.02f, -62).Foot(Side.Right, 0.26f, Height - 0.46f, -0.02f, -34, 40))
        .Key(1.06f, k => k.Press().Knee(Side.Right, 80).Foot(Side.Right, 0.27f, Height + 0.03f, 0.14f, -14, 40))
        .Key(1.24f, k => k
            .Hips(0, Height - 0.54f, 0.18f).HipsTurn(48, -8).Chest(26).Head(16).Shoulders(6).Knee(Side.Right, 30).Knee(Side.Left, 0)
            .Foot(Side.Left, 0.10f, Height - 0.35f, 0.02f, -66).Foot(Side.Right, 0.17f, Height + 0.01f, 0.46f, -8, 20))
        .Key(1.34f, k => k.Press(0).Foot(Side.Right, 0.15f, Height, 0.47f, 0, 14))
        .Key(1.44f, k => k.Foot(Side.Left, 0.12f, Height + 0.09f, 0.26f, -50))
        .Key(1.6f, k => k
            .Hips(0, Height - 0.28f, 0.48f).HipsTurn(28).Chest(14).Head(6).Arms(16, 14, 34).Shoulders(2).Knee(Side.Right, 0)
            .Foot(Side.Left, 0.11f, Height, 0.69f))
        .Key(1.64f, k => k.Foot(Side.Right, 0.15f, Height, 0.47f, 0, 14))
        .Key(1.76f, k => k.Foot(Side.Right, 0.135f, Height + 0.05f, 0.56f, -24))
        .Key(1.9f, k => k.Foot(Side.Right, 0.12f, Height, 0.65f))
        .Key(2, k => k
            .Root(0, Height, Ahead + 0.26f).Hips(0, Height - 0.012f, Ahead + 0.26f).HipsTurn(0).Chest(0).Head(1)
            .Arms(2, 10, 17).Shoulders(1.2f).Grip(22)
            .Foot(Side.Right, 0.12f, Height, 0.65f).Foot(Side.Left, 0.11f, Height, 0.69f));
}
