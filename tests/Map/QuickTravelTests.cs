/*
 * Drives the quick-travel scene from key taps, icon clicks and direct calls, then checks where the
 * player, his vehicle or his load ended up and which building the map shows. The field initializer
 * loads the scene and the constructor fetches the map and lets half a second pass; xUnit makes a
 * new instance for each test, so no test sees another's stations or positions. A journey over the
 * map has a fixed order: open it, turn to the other building, choose a station's icon, then
 * travel. Tests that need other surroundings load a second scene beside the shared one and dispose
 * of it themselves.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two closed houses, a station in each: the only way from one to the other is the map.</summary>
public sealed class QuickTravelTests : IDisposable
{
    /// <summary>
    /// Ends in a slash, since the tests append a station's object name to it: the map files each
    /// icon under the name of its station.
    /// </summary>
    private const string Window = "Game/Players/Player 1/HUD/Map View/Window/Icons/";

    private readonly TestGame game = TestGame.Load("quick-travel");
    private readonly mapSystem map;

    public QuickTravelTests()
    {
        map = game.Get<mapSystem>("Game/Players/Player 1/HUD");
        game.Run(0.5);
    }

    private Transform Player => game["Game/Players/Player 1/Character"].Transform;

    [Fact]
    public void AStationIsOnTheMapOnceSomebodyTouchedIt()
    {
        // Before the touch the icon doesn't exist at all, which is more than being switched off;
        // hence the search for null here and the check of IsActive afterwards.
        Assert.Null(game.Scene.FindPath(Window + "West station"));
        // Walking is enough: no key but W is pressed, so the contact itself must activate the
        // station.
        game.Hold(1.2, KeyCode.W);
        Assert.True(game.Get<quickTravelStationSystem>("West station").stationActivated);
        Assert.True(game[Window + "West station"].IsActive);
    }

    [Fact]
    public void AStationThatWasFoundIsOnTheMapOfASavedGame()
    {
        savedValues kept = new();
        // The two games are separate scenes, so the knowledge that the station was found can reach
        // the second one only through the saved values.
        game.Get<quickTravelStationSystem>("West station").activateStation();
        ((ISavedProgress)game.Get<quickTravelStationSystem>("West station")).write(kept);
        using var loaded = TestGame.Load("quick-travel");
        ((ISavedProgress)loaded.Get<quickTravelStationSystem>("West station")).GoOn(kept);
        loaded.Run(0.5);
        Assert.True(loaded[Window + "West station"].IsActive);
    }

    [Fact]
    public void AChosenStationInAnotherHouseBringsThePlayerThereWithItsMap()
    {
        game.Tap(KeyCode.M);
        game.Run(1);
        Assert.Equal("WEST HOUSE", map.currentMapZoneText!.Value);
        // With no station chosen yet there is nowhere to go, so the button must rest until the
        // icon is clicked.
        Assert.False(map.quickTravelButton!.IsRunning);
        // The map opens at the house the player is in. Its neighbour has to be shown first, and
        // has a second to appear, before the icon of its station is clicked.
        map.checkNextBuilding();
        game.Run(1);
        Hand.Click(game, Window + "East station");
        Assert.True(map.quickTravelButton.IsRunning);
        Hand.Click(game, "Game/Players/Player 1/HUD/Map View/Menu/Panel/Side/Chosen/Travel");
        Assert.False(map.mapOpened);
        // The houses lie along X, the west one around 0 and the east one around 40, so this
        // coordinate alone tells where the player is.
        Assert.Equal(40f, Player.Position.X, 0.1f);
        Assert.InRange(Player.Position.Y, -0.01f, 0.31f);
        game.Run(1);
        Assert.Equal(1, map.currentBuildingIndex);
        Assert.Equal("EAST HOUSE", map.currentMapZoneText.Value);
    }

    /// <summary>The cross of the map on the sign, and the button that presses buttons.</summary>
    [Fact]
    public void AGamepadAloneTravelsOverTheLake()
    {
        using var lake = TestGame.Load("the-lake");
        InputState input = lake.Scene.Input;
        input.PlugGamepad(1, "Pad");
        lake.Get<quickTravelStationSystem>("Pumps' station").activateStation();
        lake.Run(0.5);
        var atLake = lake.Get<mapSystem>("Game/Players/Player 1/HUD");
        atLake.openOrCloseMap(true);
        lake.Run(1);
        Element sign = lake.Get<Element>(Window + "Pumps' station");
        // Steers anew at each check, as the sign's offset shrinks while the map moves. An offset
        // of 20 pushes the stick halfway, one of 80 is clamped to a full push, so the movement
        // slows down near the sign instead of shooting past it.
        lake.RunUntil(() =>
        {
            Vector2 way = Vector2.Clamp(sign.Offset / 40f, -Vector2.One, Vector2.One);
            input.MoveGamepad(1, GamepadAxis.LeftX, way.X);
            input.MoveGamepad(1, GamepadAxis.LeftY, way.Y);
            // A running button alone could mean that some other station is chosen, so the name is
            // checked as well.
            return atLake.quickTravelButton!.IsRunning && atLake.currentQuickTravelStation!.Name == "Pumps' station";
        });
        // The stick is let go before the press, else the map would move on and could lose the
        // station again.
        input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        lake.Frames(3);
        lake.Hold(0.1, InputState.GamepadButton(1, 0));
        lake.Frames(3);
        Assert.False(atLake.mapOpened);
        Vector3 way = lake["Game/Players/Player 1/Character"].Transform.Position - lake["Pumps' station"].Transform.Position;
        Assert.InRange(way.Length(), 0f, 4f);
    }

    [Fact]
    public void WhoeverDrivesTakesTheVehicleAlongAndSteersOnlyTheMapMeanwhile()
    {
        // Puts the player beside the cart, within reach of E; the 2.5 seconds afterwards leave him
        // time to get in, and the test goes on only once he drives.
        Player.Position = new Vector3(-1.4f, 0f, 0.8f);
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(2.5);
        var driver = game.Get<playerController>("Game/Players/Player 1/Character");
        Assert.True(driver.driving);
        game.Tap(KeyCode.M);
        game.Run(0.5);
        Assert.True(map.mapOpened);
        // D stays pressed while the axis is read, so a zero means that the open map keeps the key
        // from the cart, not that nobody steers.
        game.Scene.Input.Press(KeyCode.D);
        game.Run(0.2);
        Assert.Equal(Vector2.Zero, game.Get<inputActionManager>("Cart").getPlayerMovementAxis("keys"));
        game.Scene.Input.Release(KeyCode.D);

        map.checkNextBuilding();
        game.Run(1);
        Hand.Click(game, Window + "East station");
        map.activateQuickTravel();
        game.Run(0.5);
        Assert.True(driver.driving);
        // The cart must stand within 1 metre of X = 40 and its driver within 2: both travelled,
        // and he still sits in it.
        Assert.InRange(game["Cart"].Transform.Position.X, 39f, 41f);
        Assert.InRange(Player.Position.X, 38f, 42f);
        Assert.Equal(1, map.currentBuildingIndex);
    }

    /// <summary>With the ground's gravity, and not the wall's, to which it would fall.</summary>
    [Fact]
    public void ACarFromAWallArrivesOnTheGround()
    {
        using TestGame hall = TestGame.Load("gravity-car");
        hall.Run(0.5);
        Transform car = hall["Car on the wall"].Transform;
        SceneObject station = hall.Scene.Create("Station");
        station.Transform.Position = new Vector3(-6f, 0.5f, 0f);
        // The station is used in the same breath as it is made, with no frame in between, so the
        // journey may not depend on anything that a first update would set up.
        station.Add<quickTravelStationSystem>(static made => made.layer = LayerMask.Of(0)).travelToThisStation(car);
        hall.Run(2);
        // An upward part above 0.9 allows a tilt of about 25 degrees. A car that kept the wall's
        // gravity would lie on its side or slide off, and fail here or at the distance.
        Assert.True(Vector3.Distance(station.Transform.Position, car.Position) < 1.5f && car.Up.Y > 0.9f,
            $"It is at {car.Position}, its top towards {car.Up}.");
    }

    [Fact]
    public void WhoeverTravelsOutOfAFallArrivesUnhurt()
    {
        var traveller = game.Get<playerController>("Game/Players/Player 1/Character");
        traveller.damageFallEnabled = true;
        traveller.maxTimeInAirDamage = 1f;
        traveller.fallindDamageMultiplier = 5f;
        var life = game.Get<health>("Game/Players/Player 1/Character");
        // Read before the fall, so that damage at any later moment, in the air or on arrival,
        // shows up in the last comparison.
        float before = life.healthAmount;
        Player.Position = new Vector3(-20f, 90f, -20f);
        game.Run(2.5);
        // Makes sure that the test tests something: he has fallen at least 10 metres from 90, and
        // hasn't landed yet.
        Assert.InRange(Player.Position.Y, 1f, 80f);
        game.Get<quickTravelStationSystem>("East station").travelToThisStation(Player);
        game.Run(1);
        Assert.InRange(Player.Position.X, 39f, 41f);
        Assert.Equal(before, life.healthAmount);
    }

    [Fact]
    public void WhoeverEntersABuildingSeesItsMap()
    {
        Assert.Equal(0, map.currentBuildingIndex);
        // He is set down in the east house without any station, so it is his position that turns
        // the map, and not the journey.
        Player.Position = new Vector3(40f, 0f, -2f);
        game.Run(0.2);
        Assert.Equal(1, map.currentBuildingIndex);
    }

    [Fact]
    public void AStationThatIsGoneTakesNobodyAnywhere()
    {
        game.Tap(KeyCode.M);
        game.Run(0.5);
        map.checkNextBuilding();
        game.Run(1);
        Hand.Click(game, Window + "East station");
        // Destroyed after it was chosen, so the map still has a choice whose object is gone. The
        // travel call must then leave the map open and the player where he is, near X = 0.
        game["East station"].Destroy();
        game.Run(0.1);
        map.activateQuickTravel();
        Assert.True(map.mapOpened);
        Assert.Equal(0f, Player.Position.X, 0.1f);
    }

    [Fact]
    public void WhatOneCarriesStaysWhereOneLeaves()
    {
        SceneObject crate = game.Scene.Copy(
            game.Scene.Templates.Find("carried-crate")!, Player.Position + (Player.Forward * 1.2f) + Vector3.UnitY, Quaternion.Identity);
        game.Run(0.5);
        grabObjects hands = Player.Object.Get<grabObjects>()!;
        hands.grabCurrenObject(crate);
        game.Run(1);
        Assert.True(hands.isCarryingPhysicalObject());
        // Measured while the crate is still in his hands. It may drop and roll a little
        // afterwards, hence 1.2 metres; had it come along, it would be some 40 away.
        Vector3 place = crate.Transform.Position;
        game.Get<quickTravelStationSystem>("East station").travelToThisStation(Player);
        game.Run(1);
        Assert.InRange(Vector3.Distance(place, crate.Transform.Position), 0f, 1.2f);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Nobody travels to where he never was because a mission leads there, and none takes away what he has found.</summary>
    [Fact]
    public void AMissionLendsAStationItsMarkOnly()
    {
        quickTravelStationSystem station = game.Get<quickTravelStationSystem>("West station");
        // The mission borrows the map information that belongs to the station, so its icon appears
        // although nobody has touched the station.
        game.Scene.Create("Mission").Add<objectiveEventSystem>(mission => mission.objectiveInfoList =
        [
            new() { Name = "Go", useMapObjectInformation = true, currentMapObjectInformation = station.Get<mapObjectInformation>() },
            new() { Name = "End" },
        ]);
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Mission");
        game.Run(0.1);
        mission.startObjective();
        game.Tap(KeyCode.M);
        game.Run(1);
        Hand.Click(game, Window + "West station");
        // The borrowed icon can be clicked, but the station isn't activated, so there is no
        // journey to it.
        Assert.False(map.quickTravelButton!.IsRunning);
        station.activateStation();
        // Ending the step takes the mission's mark away. As the station was activated just before,
        // its icon must outlive that and now allow the journey.
        mission.addSubObjectiveComplete("Go");
        game.Run(0.2);
        Hand.Click(game, Window + "West station");
        Assert.True(map.quickTravelButton.IsRunning);
    }
}
