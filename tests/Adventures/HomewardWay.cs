using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The way through the chapter "homeward", in the parts that friends can share.</summary>
internal static class HomewardWay
{
    /// <summary>All of it, for one alone.</summary>
    public static void Play(TestGame game, Adventurer player)
    {
        Fly(game, player, "Flyer", new(14f, 23f, 266.8f), new(-72f, 27f, 152f));
        LightGorgeFire(game, player);

        // The hunters come; whoever is quick gets away.
        Fly(game, player, "Flyer", null, new(-26.5f, 36f, 8f));
        LightNeedleFire(game, player);
        Fly(game, player, "Flyer", null, new(10f, 27f, -190f));
        Assert.True(game["First hunters"].IsActive);
        LightHillFire(game, player);
        Fly(game, player, "Flyer", null, new(54f, 75f, -257f), rise: 7);
        TurnMoth(game, player);
        DriveHome(game, player);
        LightBeacon(game, player);
    }

    /// <summary>Gets in, rises, flies there and lands.</summary>
    /// <param name="from">Where it gets in; null for wherever the machine landed last.</param>
    /// <param name="rise">Seconds of climbing before it flies off.</param>
    public static void Fly(TestGame game, Adventurer player, string machine, Vector3? from, Vector3 to, double rise = 3)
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
        game.Run(rise);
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

    /// <summary>The last fire wakes the Moth, which drinks it and the others.</summary>
    public static void LightHillFire(TestGame game, Adventurer player, bool isLast = true)
    {
        Assert.False(game["Heart/Lever/Use"].IsActive, "it gives nothing in its sleep");
        player.StandAt(new(17f, 27f, -198f));
        player.Tap(KeyCode.E);
        Assert.True(game["Hill fire/Fire"].IsActive);
        if (isLast)
        {
            SeeMothWake(game);
        }
    }

    public static void SeeMothWake(TestGame game) =>
        game.RunUntil(() => game["Moth/Hungry"].IsActive && !game["Hill fire/Fire"].IsActive && !game["Awakening"].IsActive, atMost: 14);

    /// <summary>From its back round to its belly, between two veins with their keepers, and down with what it gives.</summary>
    public static void TurnMoth(TestGame game, Adventurer player)
    {
        Transform moth = game["Moth"].Transform, flyer = game["Flyer"].Transform;
        player.GoStraightTo(flyer.Position + (3.5f * flyer.Forward), near: 1f);
        foreach (float way in (float[])[30f, 60f, 90f, 120f, 147f])
        {
            player.GoStraightTo(moth.ToWorldPoint(Rotation.Euler(way, 324f, 0f).Rotate(15f * Vector3.UnitY)), near: 1.2f);
        }

        // The gap in the wall around its heart is full of wood.
        Vector3 heart = game["Heart"].Transform.Position;
        for (int push = 0; push < 3; push++)
        {
            player.Shoot(game["Gap/Place"].Transform.ToWorldPoint(new(0f, 15.6f, 0f)));
            player.Pass(1.5);
        }

        player.GoStraightTo(heart, near: 1.4f);
        Assert.Equal(-1f, player.Body.currentNormal.Y, 0.1f);
        player.Tap(KeyCode.E);
        Assert.True(game["Moth/Kind"].IsActive);
        game.RunUntil(() => player.Place.Y < 23f && player.Body.playerOnGround, atMost: 16);
        Assert.Equal(1f, player.Body.currentNormal.Y, 0.1f);
    }

    /// <summary>By the old road, whose lamps answer.</summary>
    public static void DriveHome(TestGame game, Adventurer player)
    {
        var buggy = new Chauffeur(game, player.Device, "Buggy");
        player.GoTo(buggy.Place, near: 2f);
        buggy.GetIn();
        buggy.DriveAlong(12f, new(50f, 0f, -262f), new(34f, 0f, -282f), new(10f, 0f, -304f), new(2f, 0f, -330f), new(1f, 0f, -342f));
        buggy.GetOut();
        Assert.True(game["Lamp e/Road Lamp/Lamp"].IsActive);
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
