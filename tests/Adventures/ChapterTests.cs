using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The chapters after "The stolen light", each played from its first step to its last page.</summary>
[Trait("Length", "Long")]
public sealed class ChapterTests : IDisposable
{
    private TestGame game = null!;
    private PlayedDevice device = null!;
    private Adventurer player = null!;
    private Skills skills = null!;

    public void Dispose() => game.Dispose();

    /// <summary>By car over the broken bridge and through the gate, by motorbike past the slide.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheLongRoadLeadsToTheLake(string with)
    {
        Begin("long-road", with);
        player.GoTo(new(-1.8f, 24f, -340f), near: 0.6f);
        var car = new Chauffeur(game, device, "Buggy");
        car.GetIn();
        car.DriveAlong(15f, new(10f, 23f, -304f), new(42f, 22f, -274f), new(66f, 20f, -240f), new(68f, 18f, -204f), new(50f, 16f, -168f), new(12f, 15f, -148f), new(-32f, 14f, -138f),
            new(-62f, 13f, -112f), new(-66f, 15f, -80f), new(-46f, 17f, -54f), new(-14f, 17f, -38f), new(16f, 14f, -22f), new(34f, 11f, 2f));
        car.DriveTo(new(38f, 9f, 20f), 14f);
        car.DriveTo(new(38f, 8f, 80f), 30f);
        Assert.True(car.Place.Y > 6f, $"The jump ended at {car.Place}.");
        car.DriveAlong(12f, new(30f, 8f, 104f), new(10f, 6f, 128f), new(4f, 6f, 139f));
        car.GetOut();
        player.StandAt(new(7f, 6f, 146f));
        player.Enter("Gate terminal", "4719");

        // Through the barrier, and past whoever stands there.
        player.GoTo(new(0.6f, 6f, 146f));
        player.GoTo(car.Place with { X = car.Place.X - 2.2f }, near: 1f);
        car.GetIn();
        car.DriveAlong(16f, new(2f, 6f, 152f), new(-4f, 6f, 172f), new(-20f, 6f, 196f), new(-31f, 6f, 214f), new(-36f, 6f, 233f));
        car.GetOut();
        player.StandAt(new(-43.6f, 6f, 230.4f));
        var bike = new Chauffeur(game, device, "Motorbike");
        bike.GetIn();
        bike.DriveAlong(9f, new(-54f, 8f, 236f), new(-76f, 13f, 250f), new(-89f, 17f, 270f), new(-76f, 18f, 293f), new(-46f, 12f, 308f), new(-16f, 5f, 314f), new(8f, 2f, 324f), new(12f, 2f, 350f));
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
        device.Click("End/Last Page/Panel/On");
        game.Frames(2);
        Assert.Equal("the-lake", game.Scene.ActiveLevel);
    }

    /// <summary>The wreck has the battery, the pumps open the sluice, and the way on lies where the water was.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheLakeHidesTheStation(string with)
    {
        Begin("the-lake", with);
        var craft = new Chauffeur(game, device, "Hovercraft");
        player.GoTo(craft.Place, near: 2f);
        craft.GetIn();
        craft.DriveAlong(12f, new(-34f, 0f, -112f), new(-70f, 0f, -62f), new(-80f, 0f, -56f));
        craft.GetOut();
        player.GoTo(game["Ship battery"].Transform.Position, near: 0.6f);
        player.Tap(KeyCode.E);
        Assert.Null(game.Scene.FindPath("Ship battery"));
        player.GoTo(craft.Place, near: 1.8f);
        craft.GetIn();
        craft.DriveAlong(12f, new(-20f, 0f, -44f), new(66f, 0f, -38f), new(86f, 0f, -12f));
        craft.GetOut();
        player.StandAt(new(91.6f, 1.4f, 6f));
        player.Tap(KeyCode.E);

        // The lift, and the platform over the shaft.
        player.StandAt(new(88f, 1.9f, 10.4f));
        player.StandAt(new(84.7f, 1.9f, 11.4f));
        player.Tap(KeyCode.E);
        player.Pass(3);
        player.StandAt(new(83f, 1.9f, 11.8f));
        player.GoStraightTo(new(83f, 1.9f, 14.2f), near: 0.2f);
        skills.TakeLift("floor - 2");
        player.GoStraightTo(new(83f, 6.9f, 11f));
        player.GoStraightTo(new(91.4f, 6.9f, 11f));
        SceneObject platform = game["Pump Station/Platform"];
        game.RunUntil(() => platform.Transform.Position.Z < 13.87f, atMost: 12);
        player.GoStraightTo(new(91.4f, 6.9f, 13.85f));
        game.RunUntil(() => platform.Transform.Position.Z > 18.64f, atMost: 8);
        player.GoStraightTo(new(91.4f, 6.9f, 21.6f));
        player.GoStraightTo(new(85f, 6.9f, 21.7f), near: 0.3f);
        skills.Repair("Sluice");
        player.Pass(11);
        Assert.True(game["Country/Lake/Surface"].Transform.Position.Y < -1.6f, "the water sinks");


        // Back down, and over the dry ground.
        player.GoStraightTo(new(88f, 6.9f, 18.6f), near: 1f);
        player.GoTo(new(-7f, -1.3f, 70f), near: 0.6f, atMost: 120);
        player.Tap(KeyCode.E);
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
    }

    /// <summary>What was opened stays open in a saved game, and one mark at a time shows the way.</summary>
    [Fact]
    public void ASavedGameFindsTheLakeDry()
    {
        game = TestGame.Load("the-lake");
        game.Run(1);
        Assert.Equal(["Ship battery"], Marks());
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Below the water");
        foreach (string step in (string[])["Battery", "Power", "Sluice"])
        {
            mission.addSubObjectiveComplete(step);
        }

        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 7, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(11);
        Assert.True(game["Country/Lake/Surface"].Transform.Position.Y < -1.6f);
        Assert.True(game["Way down"].IsActive);
        Assert.Equal(["Hatch goal"], Marks());
    }

    /// <summary>Along the wall, through the shaft, and to the far side of the planet.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheOldStationGivesItsStar(string with)
    {
        Begin("old-station", with);
        player.StandAt(new(2.9f, 0f, 13.6f));
        player.Enter("Hall terminal", "2051");
        player.GoStraightTo(new(0f, 0f, 13f));
        player.GoStraightTo(new(0f, 0f, 18f));

        // Once round: the left wall, the ceiling, the right wall, and down again.
        foreach (Vector3 up in (Vector3[])[Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitX, Vector3.UnitY])
        {
            player.WalkOnUntil(() => player.Body.currentNormal == up, atMost: 8);
        }

        player.Stand();
        player.Pass(2);
        Assert.Equal(0f, player.Place.Y, 0.1f);

        // The first power clears the door.
        player.GoStraightTo(new(0f, 0f, 55.4f));
        player.Pass(4);
        player.Shoot(new(0f, 1f, 58.4f));
        player.Pass(2);

        // In the beam, with a look at the eye.
        player.GoStraightTo(new(0f, 0f, 60f), near: 0.8f);

        player.GoStraightTo(new(0f, 0f, 63.4f), near: 0.2f);
        player.LookAt(new(3.1f, 1.45f, 69.2f));
        Assert.True(game.Get<laserReceiver>("Receiver/Eye").connected, $"{player.Place} {game[PuzzleGame.Player + "/Laser Shield"].IsActive}");

        // Without weight, up to the door.
        player.GoStraightTo(new(0f, 0f, 68f), near: 0.6f);
        player.GoStraightTo(new(0f, 0f, 71f), near: 0.6f);
        skills.Float(new(0f, 60f, 100f), static place => place.Y > 15f);
        skills.Float(new(0f, 16f, 120f), static place => place.Z > 83f);
        player.Pass(2);
        Assert.Equal(14f, player.Place.Y, 0.1f);

        // Past the guard, and over the gap.
        skills.PushAway("Station guard");
        player.GoStraightTo(new(0f, 14f, 90.2f));
        player.Pass(4);
        skills.PushAway("Station guard");
        player.GoStraightTo(new(0f, 14f, 90.2f));
        device.Press(KeyCode.Mouse2);
        player.LookAt(new(0f, 14f, 101f));
        device.Release(KeyCode.Mouse2);
        player.Pass(3);
        Assert.True(player.Place.Z > 98f, $"The leap ended at {player.Place}.");

        // Down at the far side of the planet.
        player.WalkOnUntil(() => player.Place.Y < -7.6f);
        player.Stand();
        player.Tap(KeyCode.E);
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
    }

    /// <summary>Up, over the ridge and the valley, and down beside the beacon.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheFlyerBringsTheStarHome(string with)
    {
        Begin("homeward", with);
        player.GoStraightTo(new(14f, 23f, 266.8f), near: 0.5f);
        var flyer = new Chauffeur(game, device, "Flyer") { Turns = (KeyCode.Comma, KeyCode.Period) };
        flyer.GetIn();
        Land(new(-72f, 27f, 152f));
        player.StandAt(new(-62.4f, 27f, 154f));
        player.Tap(KeyCode.E);
        Assert.True(game["Gorge fire/Fire"].IsActive);

        // The hunters come; whoever is quick gets away.
        player.GoTo(flyer.Place, near: 2f);
        flyer.GetIn();
        Land(new(10f, 27f, -190f));
        Assert.True(game["First hunters"].IsActive);
        player.StandAt(new(17f, 27f, -198f));
        player.Tap(KeyCode.E);
        Assert.True(game["Hill fire/Fire"].IsActive);
        player.GoTo(flyer.Place, near: 2f);
        flyer.GetIn();
        Land(new(0f, 24f, -352f));
        player.GoTo(new(-12f, 23f, -370f), near: 0.6f);
        player.Tap(KeyCode.E);
        Assert.True(game["Star"].IsActive);
        game.RunUntil(() => game["End/Last Page"].IsActive, atMost: 15);
        Assert.Equal(0, player.Deaths);

        void Land(Vector3 place)
        {
            device.Press(KeyCode.Space);
            game.Run(3);
            device.Release(KeyCode.Space);
            flyer.DriveTo(place, 14f, near: 14f, atMost: 90);
            flyer.DriveTo(place, 4f, near: 2.5f);
            flyer.Stop();
            device.Press(KeyCode.C);
            game.Run(6);
            device.Release(KeyCode.C);
            flyer.GetOut();
        }
    }

    /// <summary>What the players' screens lead to.</summary>
    private IEnumerable<string> Marks() =>
        markRegister.Of(game.Scene).all.Where(static mark => mark.onScreen != null).Select(static mark => mark.target.Name);

    private void Begin(string level, string with)
    {
        (game, device) = PlayedDevice.Begin(level, with);
        player = new Adventurer(game, device);
        skills = new Skills(game, player);
    }
}
