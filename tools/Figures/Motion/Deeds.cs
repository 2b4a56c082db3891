/*
 * Builds five clips from hand-set keys: pressing a button, pulling a lever, taking a blow, dying
 * and sitting in a car. All takes each Act through Make for the given skeleton. The button, the
 * lever and the blow start and end in Stand, so they join on to a body at rest; death starts there
 * and ends lying down, and sitting loops in a pose of its own. For button and lever the number
 * after the side in Hand, from 0 to 1, leads the right hand to a point: it is 1 during the touch
 * and back at 0 at the end.
 */
namespace Tarnwick.Figures;

/// <summary>What a body does or suffers once: working a device, being hit, dying.</summary>
internal static class Deeds
{
    /// <summary>
    /// Each call makes all five anew, as the list is filled at once. The order of keys inside an
    /// act matters: in pull-lever the right hand's grip closes from 18 at 0.38 to 74 at 0.6 while
    /// its height stays near 1.27, and then the hand comes down to 0.98 at 0.95. With the pull
    /// ahead of the grip, an open hand would drag the lever. Sit has keys at 0 and 2 of its 4 s and
    /// none at 4, because a loop runs back to its first key.
    /// </summary>
    public static IEnumerable<Clip> All(Skeleton skeleton) =>
    [
        PressButton().Make(skeleton), PullLever().Make(skeleton), Hit().Make(skeleton), Death().Make(skeleton),
        Sit().Make(skeleton),
    ];

    /// <summary>
    /// One span over the whole clip, for feet that stay down throughout. The length has to be the
    /// one given to the Act: Always(1.1f) yields 0 to 1.1 for an act of 1.1 s. The acts that use it
    /// set the feet through Stand alone, at the first and the last key, so the feet do not travel.
    /// Death does without it, as its feet slide back and lift once the knees give way.
    /// </summary>
    private static Span[] Always(float length) => [new(0, length)];

    /// <summary>
    /// Writes an upright stance into the key and hands the key back, so that a hand or a palm can
    /// be added after it. The x of a foot counts outward, so 0.118 on both sides puts them 0.236 m
    /// apart; the left is 0.034 m ahead (0.132 - 0.098), and the right turns out by 15. A change
    /// here moves the start of four acts and the end of three together, but not the end of
    /// Airborne.LandSoft, which has its own copy of the numbers.
    /// </summary>
    internal static Key Stand(this Key key) => key
        .Hips(0, -0.003f, 0.004f).HipsTurn(1).Chest(-1).Head(1).Arms(2, 10, 20, 20).Shoulders(1).Grip(28)
        .Foot(Side.Left, 0.118f, 0, 0.132f).Foot(Side.Right, 0.118f, 0, 0.098f, 0, 15);

    /// <summary>The right hand presses something at chest height, 0.55 m ahead.</summary>
    private static Act PressButton() => new Act("press-button", 1.1f) { Left = Always(1.1f), Right = Always(1.1f) }
        .Key(0, k => k.Stand().Hand(Side.Right, 0, 0.16f, 1.18f, 0.26f).Palm(Side.Right, 20, -6, 30, 40))
        .Key(0.28f, k => k
            .Hips(0.012f, -0.02f, -0.012f).HipsTurn(1, -3).Chest(-1, -4).Head(8, -4).Hand(Side.Right, 1, 0.15f, 1.20f, 0.28f)
            .Palm(Side.Right, 26, -6, 20, 46).Grip(Side.Right, 50).Shoulder(Side.Right, 5, 4))
        .Key(0.48f, k => k
            .Hips(-0.014f, -0.03f, 0.05f).HipsTurn(6, 7).Chest(4, 9).Head(12, -5).Hand(Side.Right, 1, 0.12f, 1.21f, 0.50f)
            .Palm(Side.Right, 6, -4, 10, 52).Shoulder(Side.Right, 4, 14))
        .Key(0.60f, k => k
            .Hips(-0.014f, -0.03f, 0.05f).HipsTurn(6, 7).Chest(4, 9).Hand(Side.Right, 1, 0.12f, 1.205f, 0.51f)
            .Shoulder(Side.Right, 3, 15))
        .Key(0.84f, k => k.Hand(Side.Right, 0.35f, 0.18f, 1.06f, 0.24f).Shoulder(Side.Right, 2, 2))
        .Key(1.1f, k => k.Stand().Hand(Side.Right, 0, 0.2f, 1, 0.2f).Palm(Side.Right, 0, 0, 60, 30));

    /// <summary>The right hand grips a lever at 1.25 m and pulls it down to 0.95 m, with the weight behind it.</summary>
    private static Act PullLever() => new Act("pull-lever", 1.6f) { Left = Always(1.6f), Right = Always(1.6f) }
        .Key(0, k => k.Stand().Hand(Side.Right, 0, 0.17f, 1.15f, 0.28f).Palm(Side.Right, 10, 0, 60, 40))
        .Key(0.38f, k => k
            .Hips(-0.012f, -0.015f, 0.04f).HipsTurn(4, 7).Chest(2, 8).Head(4, -4).Hand(Side.Right, 1, 0.14f, 1.27f, 0.46f)
            .Palm(Side.Right, 14, -4, 40, 40).Grip(Side.Right, 18).Shoulder(Side.Right, 9, 12))
        .Key(0.6f, k => k
            .Hips(-0.012f, -0.02f, 0.035f).Hand(Side.Right, 1, 0.14f, 1.265f, 0.46f).Grip(Side.Right, 74))
        .Key(0.95f, k => k
            .Hips(0.01f, -0.10f, -0.02f).HipsTurn(14, 3).Chest(12, 4).Head(14, -4).Hand(Side.Right, 1, 0.14f, 0.98f, 0.42f)
            .Palm(Side.Right, -24, -4, 40, 40).Shoulder(Side.Right, -6, 9).Arm(Side.Left, -10, 14, 30))
        .Key(1.1f, k => k
            .Hips(0.01f, -0.095f, -0.02f).Hand(Side.Right, 1, 0.14f, 0.98f, 0.42f).Grip(Side.Right, 70))
        .Key(1.35f, k => k.Hand(Side.Right, 0.3f, 0.2f, 0.98f, 0.24f))
        .Key(1.6f, k => k.Stand().Hand(Side.Right, 0, 0.2f, 1, 0.2f).Palm(Side.Right, 0, 0, 60, 30));

    /// <summary>
    /// In the seat of a car. The root is where the body rests on the cushion; feet and hands are led to pedals and wheel.
    /// </summary>
    private static Act Sit() => new Act("sit", 4, loop: true)
        .Key(0, k => k
            .Hips(0, -0.85f, 0.02f).HipsTurn(-16).Chest(0).Head(2).Shoulders(1, 4).Grip(58).Hands(1, 0.17f, 0.40f, 0.46f)
            .Palms(20, -8, 62, 34)
            .Foot(Side.Left, 0.13f, -0.17f, 0.80f, 38, 6).Foot(Side.Right, 0.13f, -0.17f, 0.80f, 38, 6))
        .Key(2, k => k.Hips(0, -0.848f, 0.02f).HipsTurn(-16).Chest(-1).Head(2.5f).Shoulders(2.2f, 4));

    /// <summary>A blow from the front on the left shoulder.</summary>
    private static Act Hit() => new Act("hit", 0.6f) { Drag = 0.035f, Left = Always(0.6f), Right = Always(0.6f) }
        .Key(0, k => k.Stand())
        .Key(0.09f, k => k
            .Hips(-0.02f, -0.04f, -0.055f).HipsTurn(-7, 12, -3).Chest(-10, 18, -5).Head(10, 16, -8)
            .Arm(Side.Left, 6, 26, 84, 34).Arm(Side.Right, 12, 24, 66, 26).Shoulders(9).Grip(56))
        .Key(0.26f, k => k
            .Hips(-0.008f, -0.05f, -0.02f).HipsTurn(6, 3).Chest(10, 4).Head(8, 3)
            .Arm(Side.Left, 10, 16, 44).Arm(Side.Right, 14, 15, 40).Shoulders(3))
        .Key(0.6f, k => k.Stand());

    /// <summary>The knees give way, the body drops onto them, tips over and comes to rest on its front.</summary>
    private static Act Death() => new Act("death", 2) { Drag = 0.05f, Knees = 0.052f }
        .Key(0, k => k.Stand())
        .Key(0.12f, k => k
            .Hips(0, -0.05f, -0.05f).HipsTurn(-5, 6).Chest(-12, 8).Head(-14, 4).Arms(20, 26, 50).Shoulders(8)
            .Foot(Side.Left, 0.118f, 0, 0.132f).Foot(Side.Right, 0.118f, 0, 0.098f, 0, 15))
        .Key(0.42f, k => k
            .Hips(0.01f, -0.24f, 0.06f).HipsTurn(4, 4, 2).Chest(16, 4, -4).Head(20, 8).Arms(0, 12, 20).Shoulders(-5).Grip(26)
            .Foot(Side.Left, 0.12f, 0, 0.135f, -28).Foot(Side.Right, 0.12f, 0, 0.095f, -36))
        .Key(0.72f, k => k
            .Hips(0.01f, -0.425f, 0.26f).HipsTurn(2, 6, 3).Chest(30, 6, -4).Head(44, 14).Arms(4, 10, 18)
            .Hand(Side.Left, 0, 0.22f, 0.25f, 0.60f).Hand(Side.Right, 0, 0.24f, 0.25f, 0.50f).Palm(Side.Left, -10, 0, 0, 80)
            .Palm(Side.Right, -10, 10, 0, 80)
            .Foot(Side.Left, 0.13f, 0, 0.115f, -62).Foot(Side.Right, 0.12f, 0, 0.07f, -66))
        .Key(0.88f, k => k.Hips(0, -0.448f, 0.33f).Foot(Side.Left, 0.13f, 0.01f, -0.10f, -78).Foot(Side.Right, 0.12f, 0.01f, -0.15f, -82))
        .Key(1.08f, k => k
            .Hips(0, -0.65f, 0.42f).HipsTurn(62, 8, 2).Chest(14, 2).Head(66, 16)
            .Hand(Side.Left, 1, 0.30f, 0.055f, 1.00f).Hand(Side.Right, 1, 0.33f, 0.055f, 0.84f)
            .Foot(Side.Left, 0.14f, 0.03f, -0.25f, -92).Foot(Side.Right, 0.13f, 0.03f, -0.29f, -94))
        .Key(1.22f, k => k
            .Hips(0, -0.83f, 0.46f).HipsTurn(86, 8, 0).Chest(-2, 0).Head(50, 40, 34)
            .Hand(Side.Left, 1, 0.36f, 0.045f, 1.12f).Hand(Side.Right, 1, 0.40f, 0.045f, 0.70f).Shoulders(6)
            .Palm(Side.Left, 0, 8, 0, 90).Palm(Side.Right, 0, 130, 0, 90)
            .Foot(Side.Left, 0.17f, 0.05f, -0.30f, -98, 16).Foot(Side.Right, 0.14f, 0.03f, -0.34f, -102, 14))
        .Key(1.36f, k => k
            .Hips(0, -0.822f, 0.46f).Chest(-4)
            .Foot(Side.Left, 0.19f, 0.05f, -0.36f, -102, 24).Foot(Side.Right, 0.15f, 0.025f, -0.37f, -104, 20))
        .Key(2, k => k
            .Hips(0, -0.832f, 0.465f).HipsTurn(87, 8, 0).Chest(-2, 0).Head(38, 52, 48)
            .Hand(Side.Left, 1, 0.365f, 0.045f, 1.12f).Hand(Side.Right, 1, 0.41f, 0.045f, 0.68f).Shoulders(4).Grip(34)
            .Foot(Side.Left, 0.20f, 0.04f, -0.37f, -104, 28).Foot(Side.Right, 0.155f, 0.02f, -0.38f, -106, 22));
}
