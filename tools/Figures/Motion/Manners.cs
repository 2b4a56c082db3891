/*
 * Builds the clips a figure plays while it stands about: small habits, talking, waving and
 * cheering. Each act is a chain of keys, a time with a lambda that sets a stance, and All makes
 * the acts into clips for one skeleton. Standing gives both feet a span over the whole length of
 * an act; Cheer leaves the ground and so brings its own spans. The acts that play once start and
 * end in Stand with the hands let go, while the looping ones have no key at their full length.
 * Tell, Fists and Feet are the shorthands the keys share.
 */
namespace Tarnwick.Figures;

/// <summary>What tells people apart while they stand: a habit of each, how they talk, and how they greet and cheer.</summary>
internal static class Manners
{
    /// <summary>
    /// The acts are built at once, but Select is lazy: each clip is made only when the caller
    /// reaches it, and made again if the result is walked twice. An act reaches the caller only
    /// through this list, in this order.
    /// </summary>
    public static IEnumerable<Clip> All(Skeleton skeleton) => ((Act[])
    [
        TugCap(), WarmHands(), PlayAir(), Laugh(), LookOut(), Stretch(), Listen(),
        Talk(), TalkQuickly(), TalkCalmly(), TalkFinely(), TalkBroadly(), TalkGrandly(), Wave(), Cheer(),
    ]).Select(act => act.Make(skeleton));

    /// <param name="opening">Each one begins to talk with a gesture of his own.</param>
    private static Act Standing(string name, float length, bool loop = false, float opening = 0) =>
        new(name, length, loop) { Drag = 0.05f, Opening = opening, Left = [new(0, length)], Right = [new(0, length)] };

    /// <summary>A hand before the chest, its palm more or less up.</summary>
    private static Key Tell(this Key key, Side side, float x, float y, float z, float roll = 115, float pitch = 12) =>
        key.Hand(side, 1, x, y, z).Palm(side, pitch, -14, roll, 24).Grip(side, 16);

    /// <summary>
    /// The hand's hold is 0 at both ends, so the arm hangs by its own angles there and the hand
    /// position only tells where the move comes from and goes to. From 0.5 s on it is held fully:
    /// the two tugs at 0.72 and 1.16 s each take the hand down to 1.655, about 3 cm, and the head's
    /// first angle goes to 12 and 11 along with them. The hold falls to 0.4 before it reaches 0, so
    /// that the arm sinks back in two steps.
    /// </summary>
    private static Act TugCap() => Standing("tug-cap", 2.4f)
        .Key(0, k => k.Stand().Hand(Side.Right, 0, 0.22f, 1.25f, 0.26f).Palm(Side.Right, 60, -40, 40, 50))
        .Key(0.5f, k => k.Hand(Side.Right, 1, 0.13f, 1.685f, 0.235f).Palm(Side.Right, 58, -48, 40, 74).Grip(Side.Right, 30).Head(2, 2)
            .Shoulder(Side.Right, 8))
        .Key(0.72f, k => k.Hand(Side.Right, 1, 0.12f, 1.655f, 0.245f).Grip(Side.Right, 62).Head(12, 0))
        .Key(0.94f, k => k.Hand(Side.Right, 1, 0.13f, 1.690f, 0.235f).Head(1, -2))
        .Key(1.16f, k => k.Hand(Side.Right, 1, 0.12f, 1.655f, 0.245f).Grip(Side.Right, 62).Head(11, -2))
        .Key(1.5f, k => k.Hand(Side.Right, 1, 0.15f, 1.680f, 0.235f).Grip(Side.Right, 24).Head(-4, 4, -4))
        .Key(1.95f, k => k.Hand(Side.Right, 0.4f, 0.24f, 1.22f, 0.26f))
        .Key(2.4f, k => k.Stand().Hand(Side.Right, 0, 0.22f, 1.1f, 0.22f).Palm(Side.Right, 0, 0, 60, 30));

    /// <summary>
    /// Three stretches of time: the hands come up until 0.6 s, rub until 1.79 s, and stay before
    /// the face from 2.3 to 2.9 s. After that the hold goes over 0.4 to 0 at 4 s, which must stay
    /// equal to the length given to Standing.
    /// </summary>
    private static Act WarmHands()
    {
        // The act is kept in a variable because the loop below adds its keys to it and drops what
        // Key returns; this works only as long as Key changes the act itself.
        Act act = Standing("warm-hands", 4)
            .Key(0, k => k.Stand().Hands(0, 0.16f, 1.15f, 0.26f).Palms(30, -40, 90, 40));
        // Eight rubs, 0.17 s apart, run from 0.6 to 1.79 s. An eleventh would fall on 2.3 s, where
        // the breathing begins, so ten are the most that fit without moving the later keys.
        for (int i = 0; i < 8; i++)
        {
            // One hand gets this added and the other gets it taken away, so they slide past each
            // other: at even steps the left is at 1.30 and the right at 1.24, at odd steps the
            // reverse. It is declared inside the loop so that each lambda captures a value of its
            // own.
            float way = i % 2 == 0 ? 0.03f : -0.03f;
            // Sideways distances count outward from the middle on either side, so the same 0.052
            // for both hands puts the wrists about 10 cm apart.
            act.Key(0.6f + (i * 0.17f), k => k.Shoulders(7, 6).Grip(6).Chest(7).Head(14)
                .Hand(Side.Left, 1, 0.052f, 1.27f + way, 0.27f).Hand(Side.Right, 1, 0.052f, 1.27f - way, 0.27f)
                .Palms(46, -34, 90, 44));
        }

        // And breathes into them.
        return act
            .Key(2.3f, k => k.Head(18).Chest(10).Shoulders(11, 8).Grip(38).Hands(1, 0.060f, 1.40f, 0.25f))
            .Key(2.9f, k => k.Head(20).Chest(7).Hands(1, 0.060f, 1.40f, 0.25f))
            .Key(3.4f, k => k.Hold(Side.Left, 0.4f).Hold(Side.Right, 0.4f))
            .Key(4, k => k.Stand().Hands(0, 0.18f, 1.1f, 0.24f));
    }

    /// <summary>A piano that only she sees.</summary>
    private static Act PlayAir()
    {
        // The target already lies near the keys while the hold is 0, which keeps the way short
        // when the hands are taken up at 0.6 s.
        Act act = Standing("play-air", 4.6f)
            .Key(0, k => k.Stand().Hands(0, 0.2f, 1.05f, 0.25f).Palms(0, -8, 0, 40));
        // Twelve strokes, 0.25 s apart, the last at 3.35 s; the remaining 1.25 s take the hands
        // back to rest.
        for (int i = 0; i < 12; i++)
        {
            // The left hand strikes at every third step and the right at every second, so both
            // fall together at steps 0 and 6 and the pattern does not sound like a march. The sine
            // carries the hands along the keyboard: about 5 cm one way at step 3, nearly as far
            // the other way at step 9, and most of the way back by step 11.
            float left = i % 3 == 0 ? -0.035f : 0.012f, right = i % 2 == 0 ? -0.035f : 0.015f, run = 0.05f * MathF.Sin(i * 0.55f);
            // Run is taken from one hand and added to the other because each side counts outward;
            // in space both therefore move the same way. The strokes also drive the body: with
            // right at -0.035 the palm's first angle is -14.5 and the chest's 2.9, with 0.015 they
            // are 0.5 and 5.9.
            act.Key(0.6f + (i * 0.25f), k => k.Shoulders(3, 4).Grip(24).Chest(5 + (right * 60), run * 60)
                .Head(9 + (right * 90), run * 120, run * 160)
                .Hand(Side.Left, 1, 0.17f - run, 1.10f + left, 0.37f).Hand(Side.Right, 1, 0.17f + run, 1.10f + right, 0.37f)
                .Palm(Side.Left, -4 + (left * 300), -8, 0, 46).Palm(Side.Right, -4 + (right * 300), -8, 0, 46));
        }

        // Same hand target as in the first key, again with no hold, so the arms end hanging as
        // they began.
        return act.Key(4.6f, k => k.Stand().Hands(0, 0.2f, 1.05f, 0.25f));
    }

    /// <summary>With his fists on his hips, until his belly shakes.</summary>
    private static Act Laugh()
    {
        // Fists(0) sets the place on the hips without holding the hands there; the first shake at
        // 0.6 s holds them fully.
        Act act = Standing("laugh", 3.8f).Key(0, k => k.Stand().Fists(0));
        // Nine keys, 0.2 s apart, end at 2.2 s. The odd count makes the row both begin and end on
        // a shake.
        for (int i = 0; i < 9; i++)
        {
            // A switch between two poses: with 1 the chest goes to -13, the head to -16 and the
            // shoulders to 9, with 0 they are at -9, -9 and 3.
            float shake = i % 2 == 0 ? 1 : 0;
            // The fists are held again at each shake, so the hands stay on the hips while the
            // chest and shoulders move under them.
            act.Key(0.6f + (i * 0.2f), k => k.Fists(1).Chest(-9 - (4 * shake)).Head(-9 - (7 * shake), 0, 3 * shake)
                .Shoulders(3 + (6 * shake)).Grip(84));
        }

        // The trunk straightens first, with the fists still held, and only then do the arms drop.
        return act.Key(2.9f, k => k.Fists(1).Chest(-2).Head(4)).Key(3.8f, k => k.Stand().Fists(0));
    }

    /// <summary>
    /// Places both hands 24.5 cm out from the middle at hip height. The hold is the weight Poser
    /// blends with: 0 leaves the arms hanging, 1 puts the hands exactly there.
    /// </summary>
    private static Key Fists(this Key key, float hold) => key.Hands(hold, 0.245f, 1.035f, 0.02f).Palms(-24, -72, 40, 96);

    /// <summary>One hand over the eyes.</summary>
    private static Act LookOut() => Standing("look-out", 4.8f)
        .Key(0, k => k.Stand().Hand(Side.Right, 0, 0.24f, 1.25f, 0.26f).Palm(Side.Right, 20, -60, 10, 70))
        .Key(0.7f, k => k.Hand(Side.Right, 1, 0.165f, 1.655f, 0.165f).Palm(Side.Right, 14, -66, 6, 84).Grip(Side.Right, 6)
            .Shoulder(Side.Right, 9)
            .Chest(-3, -6).Head(-3, -14))
        .Key(1.6f, k => k.Chest(-3, -14).Head(-4, -34))
        .Key(2.1f, k => k.Chest(-3, -14).Head(-4, -34))
        .Key(3.2f, k => k.Hand(Side.Right, 1, 0.165f, 1.655f, 0.165f).Chest(-3, 12).Head(-4, 30))
        .Key(3.8f, k => k.Hand(Side.Right, 1, 0.165f, 1.655f, 0.165f).Chest(-3, 12).Head(-3, 30))
        .Key(4.3f, k => k.Hand(Side.Right, 0.4f, 0.25f, 1.25f, 0.26f))
        .Key(4.8f, k => k.Stand().Hand(Side.Right, 0, 0.22f, 1.1f, 0.22f));

    /// <summary>Both arms over the head, until his back is long again.</summary>
    private static Act Stretch() => Standing("stretch", 3.6f)
        .Key(0, k => k.Stand())
        .Key(0.6f, k => k.Chest(4).Head(6).Arms(60, 40, 80).Shoulders(4).Grip(60))
        .Key(1.3f, k => k.Chest(-12, 0, -4).Head(-18, 0, 4).Arms(158, 24, 42).Shoulders(14).Grip(84))
        .Key(2.1f, k => k.Chest(-14, 0, 6).Head(-20, 0, -6).Arms(166, 22, 18).Shoulders(16).Grip(84))
        .Key(2.8f, k => k.Chest(2).Head(4).Arms(50, 44, 40).Shoulders(3).Grip(40))
        .Key(3.6f, k => k.Stand());

    /// <summary>He nods, shifts, and takes his chin in his hand to think about it.</summary>
    private static Act Listen() => Standing("listen", 8, loop: true)
        .Key(0, k => k.Stand().Hand(Side.Left, 0, 0.10f, 1.10f, 0.24f).Hand(Side.Right, 0, 0.16f, 1.20f, 0.26f)
            .Palm(Side.Left, 0, -60, 60, 40).Palm(Side.Right, 50, -50, 60, 30))
        .Key(0.35f, k => k.Head(14, 0, 2))
        .Key(0.65f, k => k.Head(-1))
        .Key(0.95f, k => k.Head(11, 0, 2).Chest(3, 4, 3))
        .Key(1.4f, k => k.Head(0, 0, 3).Hold(Side.Left, 0).Hold(Side.Right, 0))
        .Key(2.3f, k => k.Chest(4, 3, 3).Head(5, 2, 4).Grip(Side.Right, 50)
            .Hand(Side.Left, 1, -0.02f, 1.13f, 0.23f).Palm(Side.Left, 0, -78, 60, 40)
            .Hand(Side.Right, 1, 0.045f, 1.475f, 0.215f).Palm(Side.Right, 62, -40, 60, 20))
        .Key(3.4f, k => k.Head(2, -2, 4).Chest(2, -2, -2))
        .Key(3.8f, k => k.Head(10, -2, 2))
        .Key(4.2f, k => k.Head(2, -2, 2).Hand(Side.Left, 1, -0.02f, 1.13f, 0.23f).Hand(Side.Right, 1, 0.045f, 1.475f, 0.215f))
        .Key(5.3f, k => k.Chest(-1, -3, -3).Head(0, 0, -3).Hold(Side.Left, 0).Hold(Side.Right, 0))
        .Key(6.5f, k => k.Head(9, 0, -3).Chest(0, 0, -3))
        .Key(6.9f, k => k.Head(0, 0, -2));

    /// <summary>
    /// The right hand leads and the left joins in only at 2.3 s. Tell always holds fully, so the
    /// hands never drop to the sides within the loop. The last key is at 3.2 s of 4; the first key
    /// is where the next round begins.
    /// </summary>
    private static Act Talk() => Standing("talk", 4, loop: true, 2.0f)
        .Key(0, k => k.Stand().Head(2, 0).Tell(Side.Right, 0.20f, 1.08f, 0.30f).Tell(Side.Left, 0.20f, 1.00f, 0.22f))
        .Key(0.8f, k => k.Head(5, 2, 2).Chest(2, 3).Tell(Side.Right, 0.24f, 1.15f, 0.33f, 130))
        .Key(1.5f, k => k.Head(0, -2).Tell(Side.Right, 0.18f, 1.06f, 0.31f, 100))
        .Key(2.3f, k => k.Head(4, -2, -3).Chest(1, -3).Tell(Side.Left, 0.24f, 1.10f, 0.30f, 130).Tell(Side.Right, 0.24f, 1.08f, 0.30f, 125))
        .Key(3.2f, k => k.Head(1, 1).Tell(Side.Left, 0.19f, 1.00f, 0.23f));

    /// <summary>Both hands at once, and all of her with them.</summary>
    private static Act TalkQuickly() => Standing("talk-quickly", 3, loop: true, 1.7f)
        .Key(0, k => k.Stand().Head(0, 2).Shoulders(4).Tell(Side.Right, 0.18f, 1.16f, 0.32f).Tell(Side.Left, 0.18f, 1.16f, 0.32f))
        .Key(0.35f, k => k.Head(6, 0, 4).Chest(4, 5).Tell(Side.Right, 0.28f, 1.24f, 0.34f, 140, 30).Tell(Side.Left, 0.20f, 1.13f, 0.30f))
        .Key(0.75f, k => k.Head(-2, -3, -4).Chest(0, -5).Tell(Side.Right, 0.19f, 1.14f, 0.31f)
            .Tell(Side.Left, 0.28f, 1.24f, 0.34f, 140, 30))
        .Key(1.2f, k => k.Head(5, 0).Chest(5).Shoulders(9).Tell(Side.Right, 0.30f, 1.20f, 0.30f, 150, 20)
            .Tell(Side.Left, 0.30f, 1.20f, 0.30f, 150, 20))
        .Key(1.7f, k => k.Head(0, 3, 5).Shoulders(3).Tell(Side.Right, 0.12f, 1.18f, 0.33f, 90).Tell(Side.Left, 0.12f, 1.18f, 0.33f, 90))
        .Key(2.1f, k => k.Head(6, 2, 2).Tell(Side.Right, 0.16f, 1.32f, 0.34f, 80, 50).Tell(Side.Left, 0.20f, 1.10f, 0.28f))
        .Key(2.5f, k => k.Head(1, 0, -3).Tell(Side.Right, 0.16f, 1.24f, 0.36f, 80, 20));

    /// <summary>One slow hand; the other rests on his belt.</summary>
    private static Act TalkCalmly() => Standing("talk-calmly", 6, loop: true)
        .Key(0, k => k.Stand().Head(3, 0).Hand(Side.Left, 1, 0.15f, 1.02f, 0.16f).Palm(Side.Left, -20, -50, 70, 60).Grip(Side.Left, 60)
            .Tell(Side.Right, 0.24f, 0.98f, 0.22f, 100, 0))
        .Key(1.6f, k => k.Head(7, 3, 2).Chest(3, 3).Tell(Side.Right, 0.24f, 1.14f, 0.34f, 125))
        .Key(2.4f, k => k.Head(4, 2, 2).Tell(Side.Right, 0.26f, 1.11f, 0.35f, 135))
        .Key(3.6f, k => k.Head(1, -3, -2).Chest(0, -2).Tell(Side.Right, 0.20f, 1.02f, 0.26f, 95))
        .Key(4.6f, k => k.Head(6, 0).Tell(Side.Right, 0.26f, 1.06f, 0.28f, 115));

    /// <summary>As if she conducted.</summary>
    private static Act TalkFinely() => Standing("talk-finely", 4.8f, loop: true, 0.3f)
        .Key(0, k => k.Stand().Chest(5).Head(0, 0).Hand(Side.Left, 1, 0.05f, 1.12f, 0.24f).Palm(Side.Left, 10, -60, 60, 46)
            .Grip(Side.Left, 40)
            .Tell(Side.Right, 0.10f, 1.18f, 0.30f, 40, 30))
        .Key(0.9f, k => k.Head(4, 4, 5).Tell(Side.Right, 0.28f, 1.36f, 0.30f, 30, 46))
        .Key(1.5f, k => k.Head(8, 2, 2).Tell(Side.Right, 0.22f, 1.20f, 0.36f, 40, 4))
        .Key(2.4f, k => k.Head(0, -4, -6).Chest(3, -4).Tell(Side.Right, 0.08f, 1.32f, 0.34f, 30, 50))
        .Key(3.1f, k => k.Head(7, 0, -2).Tell(Side.Right, 0.14f, 1.18f, 0.34f, 40, 4))
        .Key(4, k => k.Head(2, 2, 3).Chest(6, 3).Tell(Side.Right, 0.20f, 1.26f, 0.30f, 60, 30));

    /// <summary>So big it was.</summary>
    private static Act TalkBroadly() => Standing("talk-broadly", 4.2f, loop: true, 0.3f)
        .Key(0, k => k.Stand().Head(2, 0).Chest(-3).Tell(Side.Right, 0.22f, 1.14f, 0.32f, 90).Tell(Side.Left, 0.22f, 1.14f, 0.32f, 90))
        .Key(0.8f, k => k.Head(-5, 2, 3).Chest(-7).Shoulders(8).Tell(Side.Right, 0.46f, 1.24f, 0.26f, 100, 20)
            .Tell(Side.Left, 0.46f, 1.24f, 0.26f, 100, 20))
        .Key(1.4f, k => k.Head(-3, -2, -3).Tell(Side.Right, 0.44f, 1.20f, 0.28f, 95, 16).Tell(Side.Left, 0.44f, 1.20f, 0.28f, 95, 16))
        .Key(2.2f, k => k.Head(6, 0).Chest(2).Shoulders(2).Tell(Side.Right, 0.17f, 1.02f, 0.30f, 60, -10)
            .Tell(Side.Left, 0.17f, 1.02f, 0.30f, 60, -10))
        .Key(3.1f, k => k.Head(0, 5, 4).Chest(-3, 7).Tell(Side.Right, 0.30f, 1.24f, 0.32f, 130, 24)
            .Tell(Side.Left, 0.20f, 1.04f, 0.28f, 90));

    /// <summary>From the star on her chest to those above.</summary>
    private static Act TalkGrandly() => Standing("talk-grandly", 6.6f, loop: true, 1.6f)
        .Key(0, k => k.Stand().Chest(-4).Head(-2, 0).Hand(Side.Right, 1, 0.07f, 1.26f, 0.22f).Palm(Side.Right, 20, -74, 70, 54)
            .Grip(Side.Right, 14)
            .Hand(Side.Left, 1, 0.09f, 1.04f, 0.20f).Palm(Side.Left, -6, -60, 70, 50).Grip(Side.Left, 40))
        .Key(1.4f, k => k.Head(3, 2).Hand(Side.Right, 1, 0.07f, 1.26f, 0.22f).Palm(Side.Right, 20, -74, 70, 54))
        .Key(2.7f, k => k.Head(-13, -12, -2).Chest(-6, -6).Shoulder(Side.Right, 9).Hand(Side.Right, 1, 0.34f, 1.62f, 0.30f)
            .Palm(Side.Right, 52, 10, 100, 40))
        .Key(3.7f, k => k.Head(-11, -16, -2).Hand(Side.Right, 1, 0.40f, 1.64f, 0.26f).Palm(Side.Right, 54, 18, 110, 40))
        .Key(5, k => k.Head(2, 0, 2).Chest(-2, 2).Shoulder(Side.Right, 2).Hand(Side.Right, 1, 0.24f, 1.16f, 0.34f)
            .Palm(Side.Right, 14, -10, 125, 26));

    /// <summary>
    /// Two poses take turns about every 0.325 s, a quarter of the length, which makes two waves in
    /// a round: the hand swings between 0.27 and 0.47 outward while the head tips from side to
    /// side. A key at 1.3 s would only repeat the first one. The hand is up from the start, so the
    /// clip itself neither raises nor lowers it.
    /// </summary>
    private static Act Wave() => Standing("wave", 1.3f, loop: true)
        .Key(0, k => k.Stand().Grip(Side.Right, 4).Shoulder(Side.Right, 12).Head(-3, -3, -4).Chest(-2, 0, -4)
            .Hand(Side.Right, 1, 0.27f, 1.80f, 0.14f).Palm(Side.Right, 84, -16, 0, 80))
        .Key(0.32f, k => k.Hand(Side.Right, 1, 0.47f, 1.74f, 0.14f).Palm(Side.Right, 74, 24, 0, 80).Head(-3, -3, 4))
        .Key(0.65f, k => k.Hand(Side.Right, 1, 0.27f, 1.80f, 0.14f).Palm(Side.Right, 84, -16, 0, 80).Head(-3, -3, -4))
        .Key(0.97f, k => k.Hand(Side.Right, 1, 0.47f, 1.74f, 0.14f).Palm(Side.Right, 74, 24, 0, 80).Head(-3, -3, 4));

    /// <summary>Off the ground, with both arms up.</summary>
    private static Act Cheer()
    {
        // The gap from 0.46 to 0.84 s is the time in the air. It must agree with the keys below,
        // where the feet are at height 0 at both of these times and at 0.15 between them.
        Span[] stands = [new(0, 0.46f), new(0.84f, 1.5f)];
        // Made without Standing, which would mark the feet as down throughout. The hips tell the
        // jump: down to -0.15 to gather, up to 0.14 at the top, and down to -0.11 to soften the
        // landing.
        return new Act("cheer", 1.5f, true) { Drag = 0.02f, Left = stands, Right = stands }
            .Key(0, k => k.Hips(0, -0.03f, 0).HipsTurn(2).Chest(-3).Head(-6).Arms(128, 20, 50).Shoulders(10).Grip(70).Feet(0, 0))
            .Key(0.28f, k => k.Hips(0, -0.15f, -0.02f).HipsTurn(16).Chest(8).Head(-6).Arms(60, 26, 96).Shoulders(3).Feet(0, 0))
            .Key(0.46f, k => k.Hips(0, 0.01f, 0.01f).HipsTurn(2).Chest(-5).Arms(150, 18, 26).Shoulders(14).Feet(0, -24))
            .Key(0.65f, k => k.Hips(0, 0.14f, 0.01f).HipsTurn(-3).Chest(-9).Head(-14).Arms(168, 22, 10).Feet(0.15f, -36))
            .Key(0.84f, k => k.Hips(0, 0.005f, 0).HipsTurn(3).Chest(-4).Arms(160, 24, 20).Feet(0, -16))
            .Key(0.98f, k => k.Hips(0, -0.11f, 0).HipsTurn(12).Chest(3).Head(-4).Arms(140, 26, 44).Shoulders(8).Feet(0, 0))
            .Key(1.22f, k => k.Hips(0, -0.02f, 0).HipsTurn(1).Chest(-5).Head(-9, 0, 4).Arms(158, 24, 20).Shoulders(12).Feet(0, 0));
    }

    /// <summary>
    /// Both feet get the same height and pitch, but the right one stands 3 cm farther back and is
    /// turned by 14, so that the stance is not a mirror image. A negative pitch lifts the heel; as
    /// Poser places the ball of the foot, -24 at height 0 still touches the ground.
    /// </summary>
    private static Key Feet(this Key key, float height, float pitch) =>
        key.Foot(Side.Left, 0.125f, height, 0.125f, pitch).Foot(Side.Right, 0.125f, height, 0.095f, pitch, 14);
}
