using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The chapters after "The stolen light", each played from its first step to its last page.</summary>
[Trait("Length", "Long")]
[Trait("Pace", "Any")]
public sealed class ChapterTests : IDisposable
{
    private TestGame game = null!;
    private PlayedDevice device = null!;
    private Adventurer player = null!;

    public void Dispose() => game.Dispose();

    /// <summary>By car over the broken bridge and through the gate, by motorbike past the slide.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheLongRoadLeadsToTheLake(string with)
    {
        Begin("long-road", with);
        LongRoadWay.Play(game, player);
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
        device.Click("End/Last Page/Panel/On");
        game.Frames(2);
        Assert.Equal("the-lake", game.Scene.ActiveLevel);
    }

    /// <summary>The picture behind a chapter's last page glides on while somebody reads it, and through no wall.</summary>
    [Theory]
    [InlineData("stolen-light")]
    [InlineData("long-road")]
    [InlineData("the-lake")]
    [InlineData("homeward")]
    public void TheLastPictureGlidesThroughTheOpen(string level)
    {
        game = TestGame.Load(level);
        game.Run(0.1);
        Shuttle flight = game.Get<Shuttle>("Last look");
        List<RayHit> hits = [];
        game.Scene.Physics.SphereCastAll(flight.Transform.Position, 0.5f, flight.Way, hits, flight.Way.Length());
        Assert.DoesNotContain(hits, hit => !hit.Collider.IsTrigger);
    }

    /// <summary>Whoever sits in a vehicle that guards beat to pieces is thrown out, and lives on.</summary>
    [Theory]
    [InlineData("Second buggy")]
    [InlineData("Guards' car")]
    [InlineData("Motorbike")]
    public void NobodyDiesWithHisVehicleOnTheLongRoad(string vehicle)
    {
        Begin("long-road", PlayedDevice.Keys);
        vehicleHUDManager hub = game.Get<vehicleHUDManager>(vehicle);
        player.Body.Transform.Position = hub.Transform.ToWorldPoint(new(-1.7f, 0.3f, 0f));
        new Chauffeur(game, device, vehicle).GetIn();
        hub.destroyVehicle();
        game.Run(4);
        Assert.False(player.Body.driving);
        Assert.True(player.Body.Get<health>()!.healthAmount > 0f, $"died with the {vehicle}");
    }

    /// <summary>Each house beside the road has a letter, Ada has them, and the last one is for whoever brought her.</summary>
    [Fact]
    public void WhoBringsAllLettersGetsOne()
    {
        Begin("long-road", PlayedDevice.Keys);
        foreach (string box in (string[])["at the road", "on the meadow", "at the mill", "at the orchard", "at the watch"])
        {
            Assert.False(game["The last letter"].IsActive);
            Vector3 place = game[$"Box {box}"].Transform.Position + (Vector3.UnitY * 0.4f);
            player.Body.Transform.Position = place + new Vector3(3f, 0f, 0f);
            game["Ada"].Transform.Position = place - new Vector3(3f, 0f, 0f);
            player.Pass(1);
            Assert.False(game[$"Box {box}/Flag"].IsActive, $"the letter for the box {box} was forgotten");
        }

        SaveAndLoad();
        Assert.False(game["Box on the meadow/Flag"].IsActive);
        player.Body.Transform.Position = new(6f, 6.4f, 134f);
        player.Pass(2.5);
        Assert.True(game.Get<interactionObjectMessage>("The last letter").usingDevice);
    }

    /// <summary>The wreck has the battery, the pumps open the sluice, and the way on lies where the water was.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheLakeHidesTheStation(string with)
    {
        Begin("the-lake", with);
        LakeWay.Play(game, player);
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
    }

    /// <summary>The battery that he brought counts, and nobody sends him back for it.</summary>
    [Fact]
    public void WhoGavePowerToThePumpsGoesOnWithIt()
    {
        game = TestGame.Load("the-lake");
        game.Run(1);
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(91.6f, 1.6f, 4.6f);
        game.Run(2);
        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Battery");
        game.Get<useInventoryObject>("Fuse box").unlockFunctionCall.Raise(null);
        game.Run(1);
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        game.Run(1);
        Assert.True(game.Get<BoxCollider>("Sluice").Enabled);
        Assert.Contains("Sluice goal", Marks());
    }

    /// <summary>
    /// What was opened stays open in a saved game, and one mark at a time shows the way; also for whoever opens the sluice without power.
    /// </summary>
    [Theory]
    [InlineData("Battery", "Power", "Sluice")]
    [InlineData("Sluice")]
    public void ASavedGameFindsTheLakeDry(params string[] steps)
    {
        game = TestGame.Load("the-lake");
        game.Run(1);
        Assert.Equal(["Ship battery"], Marks());
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Below the water");
        foreach (string step in steps)
        {
            mission.addSubObjectiveComplete(step);
        }

        game.Run(0.2);
        Assert.Equal("Climb down where the light is.", game.Get<Text>("Game/Players/Player 1/HUD/Story/Mission/Words").Value);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 7, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(11);
        Assert.True(game["Country/Lake/Surface"].Transform.Position.Y < -1.6f);
        Assert.True(game["Way down"].IsActive);
        Transform mines = game["Mines"].Transform;
        Assert.All(mines.Children, static mine =>
            Assert.True(mine.Position.Y < 0f && !mine.Object.Find("Touch")!.IsActive, $"one waits at {mine.Position}"));
        Assert.DoesNotContain(mines.Children, static mine => mine.Object.Get<explosiveBarrel>()!.exploded);
        Assert.All((string[])["Sluice", "Pump computer"],
            device => Assert.False(game.Get<BoxCollider>(device).Enabled, $"{device} opens it once more"));
        Assert.Equal(["Hatch goal"], Marks());
    }

    /// <summary>Each time a loaded game goes on where the last one ended, with all that was done and taken, and none of it twice.</summary>
    [Fact]
    public void WhoeverSavesAndLoadsOnHisWayGetsThereToo()
    {
        Begin("the-lake", PlayedDevice.Keys);
        LakeWay.BringBattery(game, player);
        SaveAndLoad();
        Assert.Null(game.Scene.FindPath("Ship battery"));
        LakeWay.EnterLift(player, new(83f, 1.9f, 14.2f));
        new Skills(game, player).TakeLift("floor - 2");
        SaveAndLoad();
        LakeWay.CrossShaft(game, player);
        LakeWay.OpenSluice(game, player);
        SaveAndLoad();
        player.Pass(11);
        LakeWay.WalkOverTheGround(player, new(-7f, -1.3f, 70f));
        player.Tap(KeyCode.E);
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
    }

    /// <summary>Lift, platform and bench lie behind him, far from the beach where the game was saved before.</summary>
    [Fact]
    public void WhoeverHasEmptiedTheLakeNeedNotDoItAgain()
    {
        game = TestGame.Load("the-lake");
        Transform character = game["Game/Players/Player 1/Character"].Transform;
        character.Position = new(88f, 1.5f, 2f);
        game.Run(2);
        Vector3 bench = new(85f, 6.95f, 21.7f);
        character.Position = bench;
        game.Get<eventTriggerSystem>("Sluice opens").activateEvent();
        game.Run(14);
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        game.Run(0.5);
        Assert.Equal("Climb down where the light is.", game.Get<Text>("Game/Players/Player 1/HUD/Story/Mission/Words").Value);
        Assert.InRange(Vector3.Distance(bench, game["Game/Players/Player 1/Character"].Transform.Position), 0f, 1f);
    }

    /// <summary>The sign says "Walk on", and nobody steers while down becomes left, up and right.</summary>
    [Fact]
    public void WhoeverOnlyWalksOnGetsThroughTheTurningCorridor()
    {
        game = TestGame.Load("old-station");
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = new Vector3(0f, 0f, 17f);
        game.Run(0.5);
        game.Hold(14, KeyCode.W);
        Assert.InRange(player.Position.Z, 54f, 58f);
        Assert.Equal(0f, player.Position.Y, 0.1f);
    }

    /// <summary>Along the wall, through the shaft, and to the far side of the planet.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheOldStationGivesItsStar(string with)
    {
        Begin("old-station", with);
        StationWay.Play(game, player);
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
    }

    /// <summary>From fire to fire, round the Moth to its heart, and home by the road where it all began.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void TheFlyerBringsTheStarHome(string with)
    {
        Begin("homeward", with);
        HomewardWay.Play(game, player);
        Assert.Equal(0, player.Deaths);
    }

    /// <summary>What the players' screens lead to.</summary>
    private IEnumerable<string> Marks() =>
        markRegister.Of(game.Scene).all.Where(static mark => mark.onScreen != null).Select(static mark => mark.target.Name);

    private void SaveAndLoad()
    {
        Vector3 place = player.Place;
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);
        menu.continueGame();
        game.Run(0.5);
        player = new Adventurer(game, device);
        Assert.InRange(Vector3.Distance(place, player.Place), 0f, 1f);
    }

    private void Begin(string level, string with)
    {
        (game, device) = PlayedDevice.Begin(level, with);
        player = new Adventurer(game, device);
    }
}
