namespace Tarnwick.Figures;

/// <summary>Holding a weapon in two hands, and blows without one. Where a weapon is really held, its grips lead the hands.</summary>
internal static class Fighting
{
    public static IEnumerable<Clip> All(Skeleton skeleton) =>
    [
        Carry().Make(skeleton), Aim().Make(skeleton),
        Punch("punch-left", Side.Left).Make(skeleton), Punch("punch-right", Side.Right).Make(skeleton),
        Kick("kick-left", Side.Left).Make(skeleton), Kick("kick-right", Side.Right).Make(skeleton),
    ];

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

    private static Key Guard(this Key key, float turn) => key
        .Ready().Hips(0, -0.05f, 0.01f).HipsTurn(4, -18 + turn).Chest(8, 2).Head(4).Shoulders(4, 4)
        .Arm(Side.Left, 44, 16, 112, 14).Arm(Side.Right, 34, 18, 122, 16).Grip(86);

    /// <summary>From the floor: foot, hips, chest, then the fist, and back to guard.</summary>
    private static Act Punch(string name, Side fist)
    {
        float way = fist.Sign();
        Side other = fist.Other();
        return new Act(name, 0.6f) { Drag = 0.012f, Left = [new(0, 0.6f)], Right = [new(0, 0.6f)] }
            .Key(0, k => k.Guard(0).Hand(fist, 0, 0.12f, 1.30f, 0.30f).Palm(fist, 0, 0, 60, 50))
            .Key(0.10f, k => k
                .Hips(0, -0.06f, -0.015f).HipsTurn(3, -18 + (10 * way)).Chest(7, 12 * way).Arm(fist, 14, 22, 128, 14).Hold(fist, 0))
            .Key(0.21f, k => k
                .Hips(0, -0.065f, 0.07f).HipsTurn(9, -18 - (18 * way)).Chest(8, -26 * way).Head(6).Shoulder(fist, 8, 24)
                .Shoulder(other, 3, -4)
                .Hand(fist, 1, 0.015f, 1.42f, 0.72f).Palm(fist, 0, 0, 0, 75))
            .Key(0.27f, k => k.Hand(fist, 1, 0.015f, 1.415f, 0.72f))
            .Key(0.42f, k => k.Hips(0, -0.055f, 0.02f).Hold(fist, 0).Arm(fist, 34, 18, 112, 16))
            .Key(0.6f, k => k.Guard(0).Hold(fist, 0));
    }

    /// <summary>A straight kick at belly height: knee first, then the sole.</summary>
    private static Act Kick(string name, Side leg)
    {
        float way = leg.Sign();
        bool front = leg == Side.Left;
        float x = front ? 0.125f : 0.145f, z = front ? 0.21f : 0.02f, yaw = front ? 4 : 26;
        Span[] stands = [new(0, 0.8f)], kicks = [new(0, 0.06f), new(0.68f, 0.8f)];
        return new Act(name, 0.8f) { Drag = 0.015f, Left = front ? kicks : stands, Right = front ? stands : kicks }
            .Key(0, k => k.Guard(0))
            .Key(0.07f, k => k.Foot(leg, x, 0, z, -14, yaw).Hips(-0.03f * way, -0.06f, 0.02f))
            .Key(0.22f, k => k
                .Hips(-0.06f * way, -0.035f, 0.03f).HipsTurn(-10, -8, 4 * way).Chest(12, 4).Head(6)
                .Foot(leg, 0.10f, 0.66f, 0.34f, 10, 4).Arm(leg, 10, 26, 90).Arm(leg.Other(), 50, 18, 110))
            .Key(0.33f, k => k
                .Hips(-0.06f * way, -0.03f, 0.09f).HipsTurn(-24, -4 - (10 * way), 4 * way).Chest(16, 4).Head(4)
                .Foot(leg, 0.05f, 0.98f, 0.84f, 62, 2).Arm(leg, -14, 34, 64))
            .Key(0.38f, k => k.Foot(leg, 0.05f, 0.97f, 0.84f, 62, 2))
            .Key(0.52f, k => k.Hips(-0.05f * way, -0.045f, 0.03f).HipsTurn(-8, -12, 2 * way).Foot(leg, 0.10f, 0.46f, 0.32f, 0, 6))
            .Key(0.68f, k => k.Hips(-0.015f * way, -0.065f, 0.01f).Foot(leg, x, 0, z, 0, yaw))
            .Key(0.8f, k => k.Guard(0));
    }
}
