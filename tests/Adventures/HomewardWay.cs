using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The way through the chapter "homeward", in the parts that friends can share.</summary>
internal static class HomewardWay
{
    /// <summary>Gets in, rises, flies there and lands.</summary>
    /// <param name="from">Where it gets in; null for wherever the machine landed last.</param>
    public static void Fly(TestGame game, Adventurer player, string machine, Vector3? from, Vector3 to)
    {
        var flyer = new Chauffeur(game, player.Device, machine) { Turns = (KeyCode.Comma, KeyCode.Period) };
        if (from is { } place)
        {
            player.GoStraightTo(place, near: 0.5f, atMost: 20);
        }
        else
        {
            player.GoTo(flyer.Place, near: 2f);
        }

        flyer.GetIn();
        player.Device.Press(KeyCode.Space);
        game.Run(3);
        player.Device.Release(KeyCode.Space);
        flyer.DriveTo(to, 14f, near: 14f, atMost: 90);
        flyer.DriveTo(to, 4f, near: 2.5f);
        flyer.Stop();
        player.Device.Press(KeyCode.C);
        game.Run(6);
        player.Device.Release(KeyCode.C);
        flyer.GetOut();
    }

    public static void LightGorgeFire(TestGame game, Adventurer player)
    {
        player.StandAt(new(-62.4f, 27f, 154f));
        player.Tap(KeyCode.E);
        Assert.True(game["Gorge fire/Fire"].IsActive);
    }

    public static void LightNeedleFire(TestGame game, Adventurer player)
    {
        player.StandAt(new(-34.4f, 36f, 8f));
        player.Tap(KeyCode.E);
        Assert.True(game["Needle/Fire tower/Fire"].IsActive);
    }

    public static void LightHillFire(TestGame game, Adventurer player)
    {
        player.StandAt(new(17f, 27f, -198f));
        player.Tap(KeyCode.E);
        Assert.True(game["Hill fire/Fire"].IsActive);
    }

    /// <summary>Puts the star into its beacon, which ends the chapter.</summary>
    public static void LightBeacon(TestGame game, Adventurer player)
    {
        player.GoTo(new(-12f, 23f, -370f), near: 0.6f);
        player.Tap(KeyCode.E);
        Assert.True(game["Star"].IsActive);
        game.RunUntil(() => game["End/Last Page"].IsActive, atMost: 24);
    }
}
