using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The way through the chapter "the-lake", in the parts that friends can share.</summary>
internal static class LakeWay
{
    /// <summary>All of it, for one alone.</summary>
    public static void Play(TestGame game, Adventurer player)
    {
        BringBattery(game, player);
        EnterLift(player, new(83f, 1.9f, 14.2f));
        new Skills(game, player).TakeLift("floor - 2");
        CrossShaft(game, player);
        OpenSluice(game, player);
        WalkOverTheGround(player, new(-7f, -1.3f, 70f));
        player.Tap(KeyCode.E);
    }

    /// <summary>Over the water to the wreck for its battery, and with it to the pump station, up to its lift.</summary>
    public static void BringBattery(TestGame game, Adventurer player)
    {
        var craft = new Chauffeur(game, player.Device, "Hovercraft");
        player.GoTo(craft.Place, near: 2f);
        craft.GetIn();
        craft.DriveAlong(12f, new(-34f, 0f, -112f), new(-70f, 0f, -62f), new(-80f, 0f, -56f));
        craft.GetOut();
        player.GoTo(game["Ship battery"].Transform.Position, near: 0.6f);
        player.Tap(KeyCode.E);
        Assert.Null(game.Scene.FindPath("Ship battery"));
        player.GoTo(craft.Place, near: 1.8f);
        craft.GetIn();
        craft.DriveAlong(12f, new(-66f, 0f, -52f), new(-20f, 0f, -41f), new(22f, 0f, -35f), new(62f, 0f, -37f));
        craft.Stop();

        // The guard of the pumps walks his round, and isn't before the door for long.
        SceneObject guard = game["Pump guard"];
        game.RunUntil(() => guard.Transform.Position is { X: > 90f, Z: < 5f } && guard.Transform.Forward.X > 0.5f, atMost: 90);
        craft.DriveAlong(12f, new Vector3(86f, 0f, -12f));
        craft.GetOut();
        player.StandAt(new(91.6f, 1.4f, 6f));
        player.Tap(KeyCode.E);
        player.StandAt(new(88f, 1.9f, 10.4f));
    }

    /// <summary>Opens the lift and goes to a place in it.</summary>
    public static void EnterLift(Adventurer player, Vector3 place)
    {
        player.StandAt(new(84.7f, 1.9f, 11.4f));
        player.Tap(KeyCode.E);
        player.Pass(3);
        player.StandAt(new(83f, 1.9f, 11.8f));
        player.GoStraightTo(place, near: 0.2f);
    }

    /// <summary>From the lift with the platform over the shaft.</summary>
    public static void CrossShaft(TestGame game, Adventurer player)
    {
        Transform platform = game["Pump Station/Platform"].Transform;
        player.GoStraightTo(new(83f, 6.9f, 11f));
        player.GoStraightTo(new(91.4f, 6.9f, 11f));

        // It may be about to leave.
        game.RunUntil(() => platform.Position.Z > 15.3f, atMost: 12);
        game.RunUntil(() => platform.Position.Z < 15.07f, atMost: 12);
        player.GoStraightTo(new(91.4f, 6.9f, 14.4f));
        game.RunUntil(() => platform.Position.Z > 17.44f, atMost: 8);
        player.GoStraightTo(new(91.4f, 6.9f, 21.6f));
    }

    public static void OpenSluice(TestGame game, Adventurer player)
    {
        player.GoStraightTo(new(85f, 6.9f, 21.7f), near: 0.3f);
        new Skills(game, player).Repair("Sluice");
        player.Pass(11);
        Assert.True(game["Country/Lake/Surface"].Transform.Position.Y < -1.6f, "the water sinks");
    }

    /// <summary>Down from the station and over the dry ground.</summary>
    public static void WalkOverTheGround(Adventurer player, Vector3 place)
    {
        player.GoStraightTo(new(88f, 6.9f, 18.6f), near: 1f);
        player.GoTo(place, near: 0.6f, atMost: 120);
    }
}
