/*
 * Builds six clips of a figure leaving the ground, hanging in the air and coming down. Each
 * private method writes an Act, with a name, a length in seconds and keys at rising times, and All
 * has Make turn it into a Clip for one skeleton. The jumps end with the hips at 0 and both feet
 * off the ground, much as the fall begins; the landings start with the feet at height 0 and the
 * hips already a little low. Jumps and fall name no time in which a foot bears, while the landings
 * name their whole length for both feet.
 */
namespace Tarnwick.Figures;

/// <summary>
/// Jumps, falls and landings. The body's way through the air belongs to the game, so the root stays where it is:
/// these clips only move the body about it.
/// </summary>
internal static class Airborne
{
    /// <summary>
    /// The list is filled at once, so each call makes the clips anew. Name and side of JumpOff are
    /// given separately and nothing here compares them: "jump-left" has to go with Side.Left, the
    /// leg that pushes, not the one whose knee comes up.
    /// </summary>
    public static IEnumerable<Clip> All(Skeleton skeleton) =>
    [
        JumpOff("jump-left", Side.Left).Make(skeleton), JumpOff("jump-right", Side.Right).Make(skeleton),
        Jump().Make(skeleton), Fall().Make(skeleton), LandSoft().Make(skeleton), LandHard().Make(skeleton),
    ];

    /// <summary>Off one leg, out of a run: the free knee drives up, the other leg stays behind.</summary>
    private static Act JumpOff(string name, Side push)
    {
        // Limb numbers go unchanged to whichever side is named, since x counts outward on both.
        // Hips and chest have no sides, so their turn and tilt carry push.Sign() to swing over
        // with the leg, while their bend forward does not. The arm on the pushing side goes with
        // the free knee: at 0.16 its first number is 72, against -38 for the other.
        Side free = push.Other();
        // The clip begins as the pushing foot leaves the ground, so that foot starts 0.02 m up and
        // 0.28 m behind with its heel high. The free foot climbs from 0.30 to 0.44 m by 0.16 s,
        // and both come to 0.20 m at 0.8 s. The last key stands at the length given to Act, so the
        // two have to be changed together.
        return new Act(name, 0.8f) { Drag = 0.02f }
            .Key(0, k => k
                .Hips(0, -0.02f, 0.03f).HipsTurn(6, 8 * push.Sign(), -3 * push.Sign()).Chest(2, -14 * push.Sign()).Head(-4)
                .Foot(push, 0.07f, 0.02f, -0.28f, -58).Foot(free, 0.085f, 0.30f, 0.10f, -28)
                .Arm(push, 35, 14, 80, 20).Arm(free, -30, 18, 72).Shoulders(3).Grip(45))
            .Key(0.16f, k => k
                .Hips(0, 0.02f, 0.02f).HipsTurn(4, 11 * push.Sign(), -4 * push.Sign()).Chest(-4, -18 * push.Sign()).Head(-6)
                .Foot(push, 0.08f, 0.07f, -0.36f, -66).Foot(free, 0.09f, 0.44f, 0.30f, -14)
                .Arm(push, 72, 22, 70, 16).Arm(free, -38, 26, 58).Shoulders(10))
            .Key(0.42f, k => k
                .Hips(0, 0.015f, 0).HipsTurn(7, 8 * push.Sign(), -3 * push.Sign()).Chest(2, -12 * push.Sign()).Head(2)
                .Foot(push, 0.09f, 0.24f, -0.34f, -60).Foot(free, 0.10f, 0.38f, 0.28f, -16)
                .Arm(push, 52, 36, 56, 10).Arm(free, -18, 42, 48, 10).Shoulders(8).Grip(30))
            .Key(0.8f, k => k
                .Hips(0, 0, 0).HipsTurn(9, 4 * push.Sign(), -2 * push.Sign()).Chest(5, -6 * push.Sign()).Head(8)
                .Foot(push, 0.10f, 0.20f, -0.16f, -42).Foot(free, 0.11f, 0.20f, 0.22f, -16)
                .Arm(push, 26, 56, 56, -20).Arm(free, 0, 68, 50, -32).Shoulders(8).Grip(24));
    }

    /// <summary>Off both legs, from standing.</summary>
    private static Act Jump() => new Act("jump", 0.8f) { Drag = 0.02f }
        .Key(0, k => k
            .Hips(0, -0.01f, 0.02f).HipsTurn(8).Chest(4).Head(-4)
            .Foot(Side.Left, 0.10f, 0, 0.06f, -44).Foot(Side.Right, 0.10f, 0, 0.03f, -46)
            .Arms(24, 16, 44).Shoulders(4).Grip(35))
        .Key(0.12f, k => k
            .Hips(0, 0.074f, 0.02f).HipsTurn(0).Chest(-6).Head(-14)
            .Foot(Side.Left, 0.095f, 0.01f, -0.03f, -70).Foot(Side.Right, 0.095f, 0, -0.07f, -72)
            .Arms(112, 20, 44, 8).Shoulders(16))
        .Key(0.40f, k => k
            .Hips(0, 0.02f, 0).HipsTurn(9).Chest(5).Head(2)
            .Foot(Side.Left, 0.11f, 0.27f, 0.14f, -34).Foot(Side.Right, 0.11f, 0.16f, -0.10f, -50)
            .Arms(64, 42, 50, 8).Shoulders(10).Grip(28))
        .Key(0.8f, k => k
            .Hips(0, 0, 0).HipsTurn(8).Chest(5).Head(12)
            .Foot(Side.Left, 0.11f, 0.13f, 0.19f, -14).Foot(Side.Right, 0.11f, 0.16f, -0.16f, -42)
            .Arm(Side.Left, 6, 70, 50, -34).Arm(Side.Right, 20, 58, 56, -22).Shoulders(8).Grip(24));

    /// <summary>Looks down for the ground, arms out for balance, feet treading a little.</summary>
    private static Act Fall() => new Act("fall", 1.2f, true) { Drag = 0.04f }
        .Key(0, k => k
            .Hips(0, 0, 0).HipsTurn(7, 4, 2).Chest(7, -6, -3).Head(16, 0)
            .Foot(Side.Left, 0.12f, 0.07f, 0.22f, -16).Foot(Side.Right, 0.13f, 0.15f, -0.20f, -44)
            .Arm(Side.Left, -6, 86, 46, -46).Arm(Side.Right, 26, 52, 62, -18).Shoulders(10).Grip(18))
        .Key(0.6f, k => k
            .Hips(0, 0.01f, 0).HipsTurn(9, -2, -2).Chest(6, 4, 3).Head(16, 0)
            .Foot(Side.Left, 0.13f, 0.15f, 0.12f, -24).Foot(Side.Right, 0.12f, 0.07f, -0.08f, -38)
            .Arm(Side.Left, 24, 58, 60, -22).Arm(Side.Right, 0, 80, 48, -42).Shoulders(7).Grip(26));

    /// <summary>
    /// Both feet bear for the whole 0.6 s, so every key that sets them repeats the same x, height
    /// and z; a Curve holds still between equal keys. Just the pitch changes: the toes touch first,
    /// at -12 and -18, and the heels are down by 0.05. The hips sink from -0.05 to -0.17 at 0.13
    /// and are nearly up at 0.36. The last key has the numbers of Deeds.Stand but for the right
    /// foot's turn of 15, written out here, so a change of that stance does not reach this clip.
    /// </summary>
    private static Act LandSoft() => new Act("land-soft", 0.6f) { Drag = 0.03f, Left = [new(0, 0.6f)], Right = [new(0, 0.6f)] }
        .Key(0, k => k
            .Hips(0, -0.05f, 0.01f).HipsTurn(9).Chest(4).Head(8)
            .Foot(Side.Left, 0.118f, 0, 0.132f, -12).Foot(Side.Right, 0.118f, 0, 0.098f, -18)
            .Arms(14, 50, 50, -12).Shoulders(6).Grip(24))
        .Key(0.05f, k => k.Foot(Side.Left, 0.118f, 0, 0.132f).Foot(Side.Right, 0.118f, 0, 0.098f))
        .Key(0.13f, k => k.Hips(0, -0.17f, 0).HipsTurn(20).Chest(12).Head(12).Arms(18, 26, 48).Shoulders(-2))
        .Key(0.36f, k => k.Hips(0, -0.035f, 0).HipsTurn(3).Chest(1).Head(3).Arms(6, 12, 26).Shoulders(2))
        .Key(0.6f, k => k
            .Hips(0, -0.003f, 0.004f).HipsTurn(1).Chest(-1).Head(1).Arms(2, 10, 20, 20).Shoulders(1).Grip(28)
            .Foot(Side.Left, 0.118f, 0, 0.132f).Foot(Side.Right, 0.118f, 0, 0.098f));

    /// <summary>From high up: down to one hand on the ground, a beat, and up with effort.</summary>
    private static Act LandHard() => new Act("land-hard", 1.4f) { Drag = 0.03f, Left = [new(0, 1.4f)], Right = [new(0, 1.4f)] }
        .Key(0, k => k
            .Hips(0, -0.06f, 0.01f).HipsTurn(10).Chest(4).Head(10)
            .Foot(Side.Left, 0.13f, 0, 0.24f, -10).Foot(Side.Right, 0.14f, 0, 0.0f, -24)
            .Arms(20, 60, 36, 6).Shoulders(8).Grip(20)
            .Hand(Side.Right, 0, 0.24f, 0.10f, 0.34f).Palm(Side.Right, 8, -10, 0, 50))
        .Key(0.05f, k => k.Foot(Side.Left, 0.13f, 0, 0.24f).Foot(Side.Right, 0.14f, 0, 0.0f, -30).Hold(Side.Right, 0))
        .Key(0.18f, k => k
            .Hips(0, -0.50f, -0.02f).HipsTurn(42, -6).Chest(30, -8).Head(26)
            .Foot(Side.Right, 0.14f, 0, 0.0f, -52).Arm(Side.Left, -10, 48, 40).Shoulders(-4)
            .Hold(Side.Right, 1).Grip(Side.Right, 8))
        .Key(0.42f, k => k
            .Hips(0, -0.46f, -0.02f).HipsTurn(38, -5).Chest(26, -6).Head(14).Arm(Side.Left, -4, 40, 46)
            .Foot(Side.Right, 0.14f, 0, 0.0f, -48).Hold(Side.Right, 1))
        .Key(0.78f, k => k
            .Hips(0, -0.20f, 0.01f).HipsTurn(24, -2).Chest(14, -2).Head(4).Arm(Side.Left, 14, 18, 40).Arm(Side.Right, 20, 16, 40)
            .Foot(Side.Right, 0.14f, 0, 0.0f, -16).Hold(Side.Right, 0))
        .Key(1.1f, k => k.Foot(Side.Right, 0.14f, 0, 0.0f))
        .Key(1.4f, k => k
            .Hips(0, -0.022f, 0.05f).HipsTurn(0).Chest(0).Head(1).Arms(2, 10, 17).Shoulders(1.2f).Grip(22)
            .Foot(Side.Left, 0.13f, 0, 0.24f).Foot(Side.Right, 0.14f, 0, 0.0f));
}
