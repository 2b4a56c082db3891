/*
 * Builds the clips of an armed stance and of fighting with fists and feet. Two stances carry it:
 * Ready sets the feet under a held weapon, and Guard joins GuardLegs, a crouched trunk and
 * GuardArms for the rest. Punches, kicks and staggers start and end in Guard, so one can follow
 * another without a jump; the two draws start there and end drawn back, ready for the blow. Acts
 * are keyed by hand, while Shuffle describes a Gait by speed, ground contact and curves over the
 * cycle. All runs Make on both kinds for the same skeleton.
 */
namespace Tarnwick.Figures;

/// <summary>Holding a weapon in two hands, and blows without one. Where a weapon is really held, its grips lead the hands.</summary>
internal static class Fighting
{
    /// <summary>
    /// Directions are given as x to the figure's own left and z ahead, so a negative x is a step to
    /// the right. For Shuffle they are a speed, for Stagger a direction of length 1. Name and
    /// direction, or name and leg, have to be kept in step by hand. The three punches share their
    /// timing: drawn back at 0.09 s and out in front at 0.21 s. Of the draws, draw-foot names
    /// ground time for the left foot alone, since the right one lifts to 0.05 m.
    /// </summary>
    public static IEnumerable<Clip> All(Skeleton skeleton) =>
    [
        Carry().Make(skeleton), Aim().Make(skeleton),
        OnGuard().Make(skeleton), FistsUp().Make(skeleton),
        Shuffle("shuffle-ahead", 0, 1.5f).Make(skeleton), Shuffle("shuffle-back", 0, -1.2f).Make(skeleton),
        Shuffle("shuffle-left", 1.2f, 0).Make(skeleton), Shuffle("shuffle-right", -1.2f, 0).Make(skeleton),
        Jab().Make(skeleton), Cross().Make(skeleton), Hook().Make(skeleton),
        Kick("kick-left", Side.Left).Make(skeleton), Kick("kick-right", Side.Right).Make(skeleton),
        DrawFist().Make(skeleton), DrawFoot().Make(skeleton),
        Stagger("stagger-back", 0, -1).Make(skeleton), Stagger("stagger-ahead", 0, 1).Make(skeleton),
        Stagger("stagger-left", 1, 0).Make(skeleton), Stagger("stagger-right", -1, 0).Make(skeleton),
    ];

    /// <summary>
    /// The feet of Carry and Aim, set again in each of their keys so that they stay put while hips
    /// and hands drift. The left foot is 0.19 m ahead (0.21 - 0.02) and the two are 0.27 m apart,
    /// as both x count outward. Both feet are named as bearing for the whole loop, so they must not
    /// differ between keys.
    /// </summary>
    private static Key Ready(this Key key) => key
        .Foot(Side.Left, 0.125f, 0, 0.21f, 0, 4).Foot(Side.Right, 0.145f, 0, 0.02f, 0, 26);

    /// <summary>Muzzle low, across the body.</summary>
    private static Act Carry() => new Act("carry-weapon", 4, true) { Drag = 0.08f, Left = [new(0, 4)], Right = [new(0, 4)] }
        .Key(0, k => k
            .Ready().Hips(0.004f, -0.022f, 0).HipsTurn(2, -12).Chest(3, 4).Head(2).Shoulders(2)
            .Hand(Side.Right, 1, 0.17f, 1.08f, 0.17f).Palm(Side.Right, -12, -22, 80, 52).Grip(Side.Right, 62)
            .Hand(Side.Left, 1, 0.06f, 1.06f, 0.36f).Palm(Side.Left, -10, -46, 140, 40).Grip(Side.Left, 48))
        .Key(2, k => k
            .Ready().Hips(-0.004f, -0.026f, 0).HipsTurn(2, -13).Chest(1, 5).Head(2).Shoulders(4)
            .Hand(Side.Right, 1, 0.17f, 1.087f, 0.175f).Hand(Side.Left, 1, 0.06f, 1.066f, 0.365f));

    /// <summary>Stock at the right shoulder, eye behind the sights, weight forward.</summary>
    private static Act Aim() => new Act("aim-weapon", 3, true) { Drag = 0.06f, Left = [new(0, 3)], Right = [new(0, 3)] }
        .Key(0, k => k
            .Ready().Hips(0.006f, -0.045f, 0.03f).HipsTurn(5, -22).Chest(7, 4).Head(5, -2, 9).Shoulders(5, 8)
            .Hand(Side.Right, 1, 0.115f, 1.315f, 0.26f).Palm(Side.Right, 4, -4, 82, 62).Grip(Side.Right, 62)
            .Hand(Side.Left, 1, -0.035f, 1.325f, 0.50f).Palm(Side.Left, 6, -24, 150, 28).Grip(Side.Left, 48))
        .Key(1.5f, k => k
            .Ready().Hips(0.003f, -0.047f, 0.03f).HipsTurn(5, -22).Chest(6, 4).Head(5, -2, 9).Shoulders(6, 8)
            .Hand(Side.Right, 1, 0.115f, 1.319f, 0.26f).Hand(Side.Left, 1, -0.035f, 1.330f, 0.50f));

    /// <summary>Fists before the chin, knees bent, weight on the balls of the feet; the left side leads.</summary>
    private static Key Guard(this Key key) => key
        .GuardLegs().Hips(0, -0.085f, 0.02f).HipsTurn(6, -24).Chest(10, 4).Head(6, 0, 3).GuardArms();

    /// <summary>
    /// Kept apart from Guard so that FistsUp can have the same feet under another trunk. The left
    /// foot leads by 0.33 m (0.25 + 0.08), and the negative pitch lifts both heels, the right one
    /// more. The places 0.12, 0.25 and 0.15, -0.08 are written out again in OnGuard, the punches,
    /// Kick, DrawFoot and Step; a change made here alone would make feet slide there that are named
    /// as bearing.
    /// </summary>
    private static Key GuardLegs(this Key key) => key
        .Foot(Side.Left, 0.12f, 0, 0.25f, -6, 2).Foot(Side.Right, 0.15f, 0, -0.08f, -16, 34);

    /// <summary>
    /// Both hands are held fully, with a 1 after the side, so the fists follow points in space and
    /// not the angles of the arms. They therefore stay before the chin whether the chest turns by 4
    /// as in Guard or by -10 as in FistsUp. The left fist is 0.12 m further ahead than the right.
    /// The last key of Stagger repeats these points with its way added.
    /// </summary>
    private static Key GuardArms(this Key key) => key
        .Shoulders(6, 6).Grip(88)
        .Hand(Side.Left, 1, 0.11f, 1.405f, 0.37f).Palm(Side.Left, 48, -18, 62, 24)
        .Hand(Side.Right, 1, 0.085f, 1.385f, 0.25f).Palm(Side.Right, 56, -24, 62, 20);

    /// <summary>On the toes, never quite at rest.</summary>
    private static Act OnGuard() => new Act("on-guard", 1.3f, true) { Drag = 0.05f, Left = [new(0, 1.3f)], Right = [new(0, 1.3f)] }
        .Key(0, k => k.Guard())
        .Key(0.3f, k => k
            .Hips(0.012f, -0.062f, 0.035f).Chest(9, 7).Foot(Side.Left, 0.12f, 0, 0.25f, -3, 2).Foot(Side.Right, 0.15f, 0, -0.08f, -24, 34)
            .Hand(Side.Left, 1, 0.10f, 1.43f, 0.39f).Hand(Side.Right, 1, 0.085f, 1.405f, 0.26f))
        .Key(0.62f, k => k.Hips(0, -0.092f, 0.015f).Chest(11, 2).Hand(Side.Left, 1, 0.12f, 1.395f, 0.355f).Hand(Side.Right, 1, 0.09f, 1.38f, 0.245f))
        .Key(0.96f, k => k
            .Hips(-0.014f, -0.066f, -0.005f).Chest(9, 1).Foot(Side.Left, 0.12f, 0, 0.25f, -14, 2).Foot(Side.Right, 0.15f, 0, -0.08f, -10, 34)
            .Hand(Side.Left, 1, 0.115f, 1.425f, 0.36f).Hand(Side.Right, 1, 0.08f, 1.405f, 0.24f));

    /// <summary>The same fists for whoever walks meanwhile.</summary>
    private static Act FistsUp() => new Act("fists-up", 1.3f, true) { Drag = 0.05f, Left = [new(0, 1.3f)], Right = [new(0, 1.3f)] }
        .Key(0, k => k.GuardLegs().Hips(0, -0.05f, 0).Chest(10, -10).Head(6).GuardArms())
        .Key(0.65f, k => k.Hand(Side.Left, 1, 0.12f, 1.425f, 0.36f).Hand(Side.Right, 1, 0.09f, 1.37f, 0.26f));

    /// <summary>Short quick steps on bent knees, the eyes on whom one fights. As fast as one walks.</summary>
    private static Gait Shuffle(string name, float x, float z) => new()
    {
        Name = name,
        Frames = 18,
        Speed = new(x, 0, z),
        Contact = 11,
        Under = new(0.15f, 0.05f),
        Leave = 0.8f,
        Land = 0.4f,
        ToesOut = 14,
        Lift = new(false, (0, 0), (0.4f, 0.05f), (0.7f, 0.04f), (1, 0)),
        Pitch = new(true, (0, -14), (0.15f, -8), (0.5f, -12), (0.7f, -26), (0.88f, -16)),
        Body = new(Sink: 0.10f, Bob: 0.014f, BobLow: 0.1f, Shift: 0.012f, HipsYaw: -12, Lean: 6, ChestLean: 8, HeadPitch: 4, Fingers: 86),
    };

    /// <summary>From the floor: foot, hips, chest, then the fist, and back to guard.</summary>
    private static Act Jab() => new Act("punch-left", 0.6f) { Drag = 0.012f, Left = [new(0, 0.6f)], Right = [new(0, 0.6f)] }
        .Key(0, k => k.Guard())
        .Key(0.09f, k => k
            .Hips(0, -0.10f, -0.015f).HipsTurn(3, -8).Chest(7, 12).Shoulder(Side.Left, 10, -8)
            .Hand(Side.Left, 1, 0.16f, 1.36f, 0.24f).Palm(Side.Left, 20, -6, 50, 50))
        .Key(0.21f, k => k
            .Hips(0.01f, -0.10f, 0.13f).HipsTurn(10, -42).Chest(9, -26).Head(8, 0, 6).Shoulder(Side.Left, 11, 24)
            .Foot(Side.Left, 0.12f, 0, 0.25f, 0, 2).Foot(Side.Right, 0.15f, 0, -0.08f, -38, 30)
            .Hand(Side.Left, 1, 0.015f, 1.44f, 0.78f).Palm(Side.Left, 0, 0, 0, 75))
        .Key(0.27f, k => k.Hand(Side.Left, 1, 0.015f, 1.435f, 0.78f).Hips(0.01f, -0.10f, 0.13f))
        .Key(0.6f, k => k.Guard());

    /// <summary>The whole right side comes round behind it.</summary>
    private static Act Cross() => new Act("punch-right", 0.6f) { Drag = 0.012f, Left = [new(0, 0.6f)], Right = [new(0, 0.6f)] }
        .Key(0, k => k.Guard())
        .Key(0.09f, k => k
            .Hips(0, -0.11f, -0.02f).HipsTurn(4, -36).Chest(8, -16).Shoulder(Side.Right, 8, -12)
            .Hand(Side.Right, 1, 0.20f, 1.33f, 0.08f).Palm(Side.Right, 24, 0, 50, 55))
        .Key(0.21f, k => k
            .Hips(0.03f, -0.12f, 0.14f).HipsTurn(12, 24).Chest(12, 30).Head(8, 0, -6).Shoulder(Side.Right, 9, 26)
            .Foot(Side.Left, 0.12f, 0, 0.25f, 0, 2).Foot(Side.Right, 0.15f, 0, -0.08f, -52, 4)
            .Hand(Side.Right, 1, 0.015f, 1.40f, 0.78f).Palm(Side.Right, 0, 0, 0, 75))
        .Key(0.28f, k => k.Hand(Side.Right, 1, 0.015f, 1.39f, 0.78f).Hips(0.03f, -0.12f, 0.145f).HipsTurn(13, 28))
        .Key(0.6f, k => k.Guard());

    /// <summary>
    /// The last of a combo, with all the weight: it swings through where it lands, and takes its time to come back.
    /// </summary>
    private static Act Hook() => new Act("punch-hook", 1) { Drag = 0.012f, Left = [new(0, 1)], Right = [new(0, 1)] }
        .Key(0, k => k.Guard())
        .Key(0.09f, k => k
            .Hips(0.04f, -0.15f, -0.01f).HipsTurn(6, 14).Chest(12, 18, 6).Shoulder(Side.Left, 6, -14)
            .Hand(Side.Left, 1, 0.38f, 1.22f, 0.12f).Palm(Side.Left, 10, -10, 60, 70))
        .Key(0.21f, k => k
            .Hips(0.02f, -0.10f, 0.14f).HipsTurn(10, -44).Chest(8, -30, -4).Head(6, -4, 8).Shoulder(Side.Left, 14, 22)
            .Foot(Side.Left, 0.12f, 0, 0.25f, -30, -24).Foot(Side.Right, 0.15f, 0, -0.08f, -12, 40)
            .Hand(Side.Left, 1, 0.04f, 1.46f, 0.74f).Palm(Side.Left, 4, -30, 20, 88))
        .Key(0.36f, k => k
            .Hips(-0.02f, -0.13f, 0.14f).HipsTurn(14, -70).Chest(14, -40, -6).Head(8, -10, 4)
            .Hand(Side.Left, 1, -0.24f, 1.38f, 0.52f).Palm(Side.Left, 0, -70, 20, 80).Foot(Side.Left, 0.12f, 0, 0.25f, -44, -40))
        .Key(0.58f, k => k.Hips(-0.02f, -0.13f, 0.10f).HipsTurn(13, -62).Chest(14, -24).Hand(Side.Left, 1, -0.14f, 1.32f, 0.44f))
        .Key(1, k => k.Guard());

    /// <summary>A straight kick at belly height: knee first, then the sole.</summary>
    private static Act Kick(string name, Side leg)
    {
        // Used for the sideways shift, turn and tilt of the hips, which have no left and right of
        // their own and must change over with the leg. The foot's numbers go without it, because x
        // counts outward on either side. At 0.31 the hips' turn is -4 - (12 * way): -16 for a way
        // of 1, 8 for -1.
        float way = leg.Sign();
        // In Guard the left foot leads, so a left kick comes from the front foot and a right one
        // from the hind foot. That decides where the foot starts and how low the hips are at full
        // reach: -0.08 or -0.04.
        bool front = leg == Side.Left;
        // Where GuardLegs has the kicking foot: 0.12, 0.25 and turned 2 for the left, 0.15, -0.08
        // and turned 34 for the right. The foot leaves this spot at 0.07 and is set down on it at
        // 0.68, so the values have to match that stance or the foot skids while it bears.
        float x = front ? 0.12f : 0.15f, z = front ? 0.25f : -0.08f, yaw = front ? 2 : 34;
        // The standing foot bears all the time; the kicking one until 0.06, just before the key at
        // 0.07 that raises its heel, and again from 0.68, where its height is back at 0. In
        // between it is at 0.66 m at 0.205 and at 0.98 m at 0.31. When those keys move, these
        // spans have to move too.
        Span[] stands = [new(0, 0.8f)], kicks = [new(0, 0.06f), new(0.68f, 0.8f)];
        // For "kick-right" front is false, so Left gets the unbroken span and Right the broken
        // one. The knee comes up first, with the foot 0.34 m ahead at 0.205; then the leg
        // stretches to 0.915 m at 0.31 and stays out until 0.39, so that the kick can be seen to
        // land. The arm on the kicking side swings back meanwhile, and the other keeps its fist
        // up.
        return new Act(name, 0.8f) { Drag = 0.015f, Left = front ? kicks : stands, Right = front ? stands : kicks }
            .Key(0, k => k.Guard())
            .Key(0.07f, k => k.Foot(leg, x, 0, z, -26, yaw).Hips(-0.03f * way, -0.10f, 0.03f).HipsTurn(10, -24))
            .Key(0.205f, k => k
                .Hips(-0.06f * way, -0.035f, 0.03f).HipsTurn(-10, -8, 4 * way).Chest(14, 4).Head(6)
                .Foot(leg, 0.10f, 0.66f, 0.34f, 10, 4))
            .Key(0.31f, k => k
                .Hips(-0.06f * way, front ? -0.08f : -0.04f, 0.18f).HipsTurn(-30, -4 - (12 * way), 4 * way).Chest(16, 4).Head(4)
                .Foot(leg, 0.05f, 0.98f, 0.915f, 62, 2)
                .Hand(leg, 1, 0.30f, 1.10f, -0.06f).Hand(leg.Other(), 1, 0.10f, 1.36f, 0.22f))
            .Key(0.39f, k => k.Foot(leg, 0.05f, 0.97f, 0.92f, 62, 2))
            .Key(0.52f, k => k.Hips(-0.05f * way, -0.045f, 0.03f).HipsTurn(-8, -12, 2 * way).Foot(leg, 0.10f, 0.46f, 0.32f, 0, 6))
            .Key(0.68f, k => k.Hips(-0.015f * way, -0.10f, 0.03f).Foot(leg, x, 0, z, -8, yaw))
            .Key(0.8f, k => k.Guard());
    }

    /// <summary>
    /// Seen coming: the fist goes back behind the ribs, and the shoulder with it. The game lays it over the guard, so the hips stay as there.
    /// </summary>
    private static Act DrawFist() => new Act("draw-fist", 0.4f) { Drag = 0.02f, Left = [new(0, 0.4f)], Right = [new(0, 0.4f)] }
        .Key(0, k => k.Guard())
        .Key(0.26f, k => k
            .Chest(4, 52, 4).Head(4, 0, -4).Shoulder(Side.Left, 4, -18)
            .Hand(Side.Left, 1, 0.25f, 1.17f, 0.02f).Palm(Side.Left, 0, 0, 70, 35)
            .Hand(Side.Right, 1, 0.03f, 1.40f, 0.36f))
        .Key(0.4f, k => k.Chest(3, 56, 4).Hand(Side.Left, 1, 0.25f, 1.17f, -0.02f));

    /// <summary>Seen coming: he sinks onto the front leg and spreads his arms.</summary>
    private static Act DrawFoot() => new Act("draw-foot", 0.4f) { Drag = 0.02f, Left = [new(0, 0.4f)] }
        .Key(0, k => k.Guard())
        .Key(0.26f, k => k
            .Hips(0.06f, -0.20f, 0.08f).HipsTurn(20, -34).Chest(18, -14).Head(4)
            .Foot(Side.Left, 0.12f, 0, 0.25f, 0, 2).Foot(Side.Right, 0.17f, 0.02f, -0.26f, -58, 30)
            .Hand(Side.Left, 1, 0.30f, 1.24f, 0.42f).Palm(Side.Left, 20, 10, 40, 60)
            .Hand(Side.Right, 1, 0.42f, 1.10f, -0.08f).Palm(Side.Right, -10, 20, 40, 60))
        .Key(0.4f, k => k
            .Hips(0.06f, -0.21f, 0.09f).Foot(Side.Right, 0.17f, 0.05f, -0.30f, -64, 30)
            .Hand(Side.Left, 1, 0.32f, 1.22f, 0.42f).Hand(Side.Right, 1, 0.44f, 1.08f, -0.10f));

    /// <summary>Thrown off balance: the hips go first, the feet hurry after them, the arms fly.</summary>
    /// <param name="x">To his left, as part of the way.</param>
    /// <param name="z">Ahead.</param>
    private static Act Stagger(string name, float x, float z)
    {
        // Metres the figure is thrown, for a direction of length 1; x and z both at 1 would carry
        // it further, about 0.57 m. Every place in the keys is a share of it, and the hips run
        // ahead of the root: for x = 1 they are at 0.30 against 0.18 at 0.12 s, at 0.38 against
        // 0.30 at 0.22, and both at 0.40 from 0.42 on. The right hand and foot subtract x, because
        // theirs counts outward.
        const float Way = 0.4f;

        // The foot on that side goes first, or the hind one.
        Side first = x > 0 || (x == 0 && z > 0) ? Side.Left : Side.Right;
        // The first foot is in the air from the start and comes down at 0.22; the other stays
        // until then, is 0.05 m up at 0.32 and lands at 0.42. The spans follow these keys with a
        // small margin, so between 0.2 and 0.23 neither foot is named as bearing. For
        // "stagger-ahead", x = 0 and z = 1 make the left foot first: Left gets 0.23 to 0.7 and
        // Right the two spans. In the last key the shifted hips, hands and feet must come after
        // Guard, which sets the same things without the way.
        return new Act(name, 0.7f)
        {
            Drag = 0.03f,
            Left = first == Side.Left ? [new(0.23f, 0.7f)] : [new(0, 0.2f), new(0.43f, 0.7f)],
            Right = first == Side.Right ? [new(0.23f, 0.7f)] : [new(0, 0.2f), new(0.43f, 0.7f)],
        }
            .Key(0, k => k.Root(0, 0, 0).Guard())
            .Key(0.12f, k => k
                .Root(0.45f * Way * x, 0, 0.45f * Way * z).Hips(0.75f * Way * x, -0.10f, 0.75f * Way * z).HipsTurn(12 * z, -16, -12 * x)
                .Chest(10 - (8 * z), 0, 8 * x).Head(6)
                .Hand(Side.Left, 1, 0.44f + (0.4f * Way * x), 1.26f, 0.40f + (0.4f * Way * z)).Palm(Side.Left, 10, 20, 30, 60)
                .Hand(Side.Right, 1, 0.42f - (0.4f * Way * x), 1.30f, 0.26f + (0.4f * Way * z)).Palm(Side.Right, 10, 20, 30, 60).Grip(40)
                .Step(first, x, z, 0.6f * Way, 0.07f))
            .Key(0.22f, k => k
                .Root(0.75f * Way * x, 0, 0.75f * Way * z).Hips(0.95f * Way * x, -0.16f, 0.95f * Way * z).Step(first, x, z, Way, 0)
                .Step(first.Other(), x, z, 0, 0))
            .Key(0.32f, k => k.Root(0.92f * Way * x, 0, 0.92f * Way * z).Step(first.Other(), x, z, 0.6f * Way, 0.05f))
            .Key(0.42f, k => k
                .Root(Way * x, 0, Way * z).Hips(Way * x, -0.13f, (Way * z) + 0.02f).HipsTurn(8, -22).Chest(12, 2)
                .Hand(Side.Left, 1, 0.22f + (Way * x), 1.34f, 0.38f + (Way * z)).Hand(Side.Right, 1, 0.20f - (Way * x), 1.33f, 0.26f + (Way * z))
                .Step(first.Other(), x, z, Way, 0).Step(first, x, z, Way, 0))
            .Key(0.7f, k => k
                .Root(Way * x, 0, Way * z).Guard().Hips(Way * x, -0.085f, 0.02f + (Way * z))
                .Hand(Side.Left, 1, 0.11f + (Way * x), 1.405f, 0.37f + (Way * z))
                .Hand(Side.Right, 1, 0.085f - (Way * x), 1.385f, 0.25f + (Way * z))
                .Step(first, x, z, Way, 0).Step(first.Other(), x, z, Way, 0));
    }

    /// <summary>A foot of the guard, so far along the way.</summary>
    private static Key Step(this Key key, Side side, float x, float z, float metres, float height) => side == Side.Left
        ? key.Foot(side, 0.12f + (metres * x), height, 0.25f + (metres * z), height > 0 ? -24 : -6, 2)
        : key.Foot(side, 0.15f - (metres * x), height, -0.08f + (metres * z), height > 0 ? -30 : -16, 34);
}
