/*
 * Plays levels in a TestGame and checks what a mapSystem shows: floors, rooms, icons, marks, the
 * compass and the view in depth, moved by mouse, keys, gamepad or fingers. For each test the
 * constructor loads "map" afresh and runs it for half a second; tests about other levels load
 * their own. A test moves the player or calls the mapSystem, runs the game so that updates and
 * animations take place, and then reads offsets, texts and active states. Icons, PlayerIcon,
 * IsShown and Names do the reading, and Drag moves the map.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The map of the house in the room "map": a hall, an undiscovered store with a chest, and a loft above.</summary>
public sealed class MapTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("map");
    private readonly mapSystem map;

    public MapTests()
    {
        map = game.Get<mapSystem>("Game/Players/Player 1/HUD");
        game.Run(0.5);
    }

    private Transform Player => game["Game/Players/Player 1/Character"].Transform;

    private SceneObject Icons => game["Game/Players/Player 1/HUD/Map View/Window/Icons"];

    [Fact]
    public void WalkingIntoARoomShowsItsPlanAndWhatIsInIt()
    {
        var store = game.Get<mapTileBuilder>("House map/Ground floor/Store");
        // Checked before he goes there, since a store that was known from the start would let the
        // test pass without any discovery.
        Assert.False(store.mapPartEnabled);
        Assert.False(IsShown("Chest"));

        // This place lies in the store. Other tests here use it too when they need the chest to be
        // known.
        Player.Position = new Vector3(4f, 0f, 0f);
        game.Run(0.1);
        Assert.True(store.mapPartEnabled);
        Assert.True(IsShown("Chest"));
    }

    /// <summary>An event takes it away.</summary>
    [Fact]
    public void WhoeverLooksAtAMapThatIsTakenAwayPlaysOn()
    {
        game.Tap(KeyCode.M);
        game.Run(0.5);
        Assert.True(map.mapOpened);
        // Nobody closes the map by key here: the mapSystem has to notice by itself that it was
        // switched off while open.
        map.mapEnabled = false;
        game.Run(0.2);
        Assert.False(map.mapOpened);
        // Closing must also give the controls back. A claim that stayed on the playerController
        // would hold a player who has no map left to close.
        Assert.Equal(claims.none, Player.Get<playerController>()!.claimed);
    }

    /// <summary>Both stand on the same ground plan.</summary>
    [Theory]
    [InlineData(0f, "Lower house")]
    [InlineData(10f, "Upper house")]
    public void OfTwoHousesOneAboveTheOtherItShowsTheRightOne(float height, string house)
    {
        mapCreator level = game.Scene.Find<mapCreator>()!;
        mapCreator.buildingInfo own = level.buildingList[0];
        own.Name = "Lower house";
        // Same ground plan, 10 m higher: only the height tells the two houses apart.
        Transform floor = game.Scene.Copy(game["House map/Ground floor"], new Vector3(0f, 10f, 0f), Quaternion.Identity).Transform;
        var above = new mapCreator.floorInfo { Name = "Upper floor", floor = floor.Object };
        floor.Object.GetInChildren(above.mapTileBuilderList);
        level.buildingList.Add(new mapCreator.buildingInfo { Name = "Upper house", buildingFloorsList = [above] });
        // The copied parts have to be told their new place. The house is entered in the list
        // first, because build is given its index there, which is 1.
        above.mapTileBuilderList.ForEach(part => part.build(level, building: 1, floor: 0, part: 0));
        Assert.Equal(house, level.buildingList[level.findBuilding(new Vector3(4f, height, 0f))].Name);
    }

    /// <summary>What it hid is the way on.</summary>
    [Fact]
    public void ALakeThatHasRunOutIsGoneFromTheMap()
    {
        using TestGame lake = TestGame.LoadToSave("the-lake", seconds: 1.5);
        Renderer print = lake.Get<Renderer>("Map Sheets/Waters");
        Assert.True(print.Enabled);
        // Completing this part of the objective lets the water run out. That takes time, so the
        // print is looked at only 15 s later.
        lake.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Sluice");
        lake.Run(15);
        Assert.False(print.Enabled);

        lake.SaveAndLoad();
        // Looked up again, because print was found before the game was loaded. This shows that the
        // saved game remembers the change.
        Assert.False(lake.Get<Renderer>("Map Sheets/Waters").Enabled);
    }

    [Fact]
    public void AFoundMapShowsItsWholeFloor()
    {
        Player.Position = game["Found map"].Transform.Position;
        game.Run(1);
        // He stands at the map's place and not in the store, so it is the find that uncovers the
        // room.
        Assert.True(game.Get<mapTileBuilder>("House map/Ground floor/Store").mapPartEnabled);
        Assert.True(IsShown("Chest"));
    }

    [Fact]
    public void AnUnlockedThingHasItsOtherIconAtOnce()
    {
        Player.Position = new Vector3(4f, 0f, 0f);
        game.Run(0.1);
        var chest = game.Get<mapObjectInformation>("Chest");
        Texture? open = Picture();
        chest.addMapObject("Locked Chest");
        // The game doesn't run between the calls, so the picture has to change within addMapObject
        // itself.
        Assert.NotEqual(open, Picture());
        chest.addMapObject("Chest");
        Assert.Equal(open, Picture());

        // Takes the last icon of that name, which is the newest should an earlier one still be in
        // the list.
        Texture? Picture() => Icons.Transform.ChildList.Last(icon => icon.Object.Name == "Chest").Object.Get<Image>()!.Picture;
    }

    [Fact]
    public void WhoeverTakesTheStairsSeesTheOtherFloor()
    {
        Player.Position = new Vector3(4f, 0f, 0f);
        game.Run(0.1);
        Assert.Equal(0, map.currentFloorIndex);
        Assert.True(IsShown("Chest"));
        Player.Position = new Vector3(4f, 3.3f, 0f);
        // The height of 3.3 puts him on the loft. The chest stays discovered, but its icon goes
        // with the floor that is no longer shown.
        game.Run(0.1);
        Assert.Equal(1, map.currentFloorIndex);
        Assert.False(IsShown("Chest"));
        Assert.Equal("HOUSE MAP - LOFT", map.currentMapZoneText!.Value);
    }

    /// <summary>Where heights say nothing, as on a ramp, the level's triggers name the floor. A driver enters them in his car.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TriggersTellTheFloorWhereTheLevelWantsIt(bool drives)
    {
        SceneObject who = Player.Object;
        // Otherwise the player's height would choose the floor, and the trigger's choice couldn't
        // be told from it.
        map.getClosestFloorToPlayerByDistance = false;
        if (drives)
        {
            // From here on "who" is the car, as a trigger would meet it. The level then has to
            // find the player who sits in it.
            who = game.Scene.Copy(game.Scene.Templates.Find("car")!, Player.Position + new Vector3(0f, 0.5f, 0f), Quaternion.Identity);
            game.Run(0.5);
            who.GetInChildren<IKDrivingSystem>()!.setDriverExternally(Player.Object);
            // Gives him time to get in before the triggers are called.
            game.Run(1.5);
        }

        mapCreator level = game.Scene.Find<mapCreator>()!;
        // The order counts: the first call says whose map is meant, the second which floor it
        // shows.
        level.getPlayerGameObject(who);
        level.changeCurrentFloor(game["House map/Loft"]);
        Assert.Equal(1, map.currentFloorIndex);
        turnToSide(who);
        Assert.Equal(mapSystem.mapCameraMovement.XY, map.mapCameraMovementType);

        // On the open map he looks at another floor, and finds his own again.
        game.Tap(KeyCode.M);
        game.Run(0.5);
        // Only looks at the floor below. Closing the map must bring back floor 1, which the
        // trigger named, although his height hasn't changed.
        map.checkPrevoiusFloor();
        Assert.Equal(("0", "HOUSE MAP - GROUND FLOOR"), (map.currentFloorNumberText!.Value, map.currentMapZoneText!.Value));
        game.Tap(KeyCode.M);
        game.Run(0.5);
        Assert.Equal(1, map.currentFloorIndex);
    }

    [Fact]
    public void TheMapOpensWithinASecondMovesAndReturnsToThePlayersFloor()
    {
        Element window = map.mapWindowElement!;
        Vector2 small = window.ActualSize;
        game.Tap(KeyCode.M);
        game.Run(1);
        Assert.True(map.mapOpened);
        // The limit compares widths alone: the open window has to be more than four times as wide
        // as the small one.
        Assert.True(window.ActualSize.X > small.X * 4f);

        // The map follows the mouse exactly, however large it is shown.
        Vector2 before = PlayerIcon;
        Drag(new Vector2(60f, -40f));
        game.Run(0.1);
        // A drag by (60, -40) has to move the player's icon by just that much, within 1.5,
        // whatever the scale of the large map.
        Assert.True(Vector2.Distance(before + new Vector2(60f, -40f), PlayerIcon) < 1.5f, $"{before} -> {PlayerIcon}");

        float zoom = map.currentOrthographicSize;
        game.Hold(0.5, KeyCode.R);
        // A smaller orthographic size shows less land, so the key has zoomed in.
        Assert.True(map.currentOrthographicSize < zoom * 0.8f);

        map.checkNextFloor();
        Assert.Equal("HOUSE MAP - LOFT", map.currentMapZoneText!.Value);
        // There is nothing above the loft: another step up leaves the index at 1 and doesn't begin
        // again at 0.
        map.checkNextFloor();
        Assert.Equal(1, map.currentFloorIndex);

        game.Tap(KeyCode.M);
        game.Run(1);
        Assert.False(map.mapOpened);
        Assert.Equal(small, window.ActualSize);
        // The floor that he looked at is forgotten on closing, and the map shows the one he stands
        // on.
        Assert.Equal(0, map.currentFloorIndex);
    }

    [Fact]
    public void WhatTheMouseIsOnStaysThereWhileTheMapGrows()
    {
        game.Tap(KeyCode.M);
        game.Run(1);
        // Moves the player's icon away from the middle first. There it would stay in place under
        // any zoom, and the test would prove nothing.
        Drag(new Vector2(90f, -60f));
        game.Run(0.3);
        Vector2 before = PlayerIcon;
        // The icon's offset counts from the middle of the picture, so their sum is the icon's
        // place on the screen, and the mouse goes right onto it.
        Hand.Move(game, Hand.Middle(game, "Game/Players/Player 1/HUD/Map View/Window/Picture") + before);
        game.Scene.Input.TurnWheel(2f);
        game.Run(1);
        Assert.True(Vector2.Distance(before, PlayerIcon) < 5f, $"{before} -> {PlayerIcon}");
    }

    [Fact]
    public void MarksAreSetNumberedAndErased()
    {
        map.openOrCloseMap(true);
        game.Run(1);
        for (int i = 1; i <= 3; i++)
        {
            map.placeMark();
            // Moves the map on after each mark, so that the three don't lie on one another and the
            // click below meets only the second.
            Drag(new Vector2(-50f, 0f));
            game.Run(0.2);
            Assert.True(IsShown($"Mark_{i}"));
        }

        // A click on a mark's icon chooses it. The name field and removeMark then refer to this
        // mark.
        Hand.Click(game, "Game/Players/Player 1/HUD/Map View/Window/Icons/Mark_2");
        game.Run(0.1);
        Assert.Equal("Mark 2", map.mapObjectNameField!.Value);
        game.Get<mapObjectInformation>("Mark_2").name = "Meet here";
        game.Run(0.1);
        // The field follows a name that changes while the mark is chosen, not only at the click.
        Assert.Equal("Meet here", map.mapObjectNameField.Value);
        map.removeMark();
        game.Run(0.1);
        Assert.Null(game.Scene.FindObject("Mark_2"));
        // The marks that are left keep their numbers; the third doesn't move up to 2.
        Assert.True(IsShown("Mark_3"));
    }

    [Fact]
    public void ThingsFarAwayStayAtTheBorderOfTheRoundMapAndAreSmaller()
    {
        game["Game"].Get<screenObjectivesSystem>();
        SceneObject far = game.Scene.Create("Far", new Vector3(90f, 0f, -4f));
        far.Add<mapObjectInformation>(information => information.typeName = "Objective");
        game.Run(0.1);
        Element icon = Icons.Find("Far")!.Get<Element>()!;
        Assert.True(icon.Object.IsActive);
        // Half the window's width is the radius of the round map. The icon stops short of it by
        // borderOffScreen, in whichever direction the thing lies.
        Assert.Equal((map.mapWindowElement!.ActualSize.X * 0.5f) - map.borderOffScreen, icon.Offset.Length(), 0.1f);
        Assert.True(icon.ActualSize.X < 20f);
    }

    [Fact]
    public void TheKeyHidesKindsOfIcons()
    {
        Player.Position = new Vector3(4f, 0f, 0f);
        map.openOrCloseMap(true);
        game.Run(1);
        Assert.True(IsShown("Chest"));
        // Each call turns the key from closed to open or back. It is opened here, closed after the
        // click and opened again at the end, so that its switch has to be read anew.
        map.changeMapIndexWindowState();
        game.Run(0.1);
        const string Switch = "Game/Players/Player 1/HUD/Map View/Window/Key/Chest/Switch";
        Hand.Click(game, Switch);
        game.Run(0.1);
        Assert.False(IsShown("Chest"));

        // Something in the level shows them again, and the key knows.
        map.changeMapIndexWindowState();
        map.enableOrDisableMapIconTypeByName(true, "Chest");
        map.changeMapIndexWindowState();
        game.Run(0.1);
        // Both halves matter: the icon is back, and the switch says so, though nobody clicked on
        // it.
        Assert.Equal((true, true), (IsShown("Chest"), game.Get<Toggle>(Switch).IsOn));
    }

    /// <summary>Whoever has no mouse goes through the key's rows, while the map stays where it is.</summary>
    [Fact]
    public void KeysAloneSwitchSignsAndKeepNorthUp()
    {
        map.openOrCloseMap(true);
        game.Run(1);
        Assert.True(map.rotateMap);
        Vector2 before = PlayerIcon;
        game.Tap(KeyCode.K);
        game.Frames(2);
        // The row chosen when the key opens is the one for turning the map, so Return alone
        // switches rotateMap off.
        game.Tap(KeyCode.Return);
        game.Frames(1);
        Assert.False(map.rotateMap);
        game.Hold(0.2, KeyCode.S);
        // While the key is open, S goes through its rows. The same key moves the map once the key
        // is closed, as checked below.
        Assert.True(Vector2.Distance(before, PlayerIcon) < 1f);
        game.Tap(KeyCode.K);
        game.Frames(2);
        game.Hold(0.2, KeyCode.S);
        Assert.True(Vector2.Distance(before, PlayerIcon) > 30f);

        game.Scene.ReloadLevel();
        game.Run(0.2);
        // The choice outlives a new start of the level. The mapSystem is searched for again,
        // because the field still holds the one from before.
        Assert.False(game.Scene.Find<mapSystem>()!.rotateMap);
    }

    /// <summary>On the loft, too, the arrow stands where the block of the floor is.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void InThreeDimensionsThePlayerStandsOnHisFloor(bool hasFigure)
    {
        Player.Position = new Vector3(4f, 3.2f, 2f);
        game.Run(0.3);
        SceneObject figure = game.Scene.Create("Figure");
        (map.use3dMeshForPlayer, map.player3dMesh) = (hasFigure, figure);
        map.openOrCloseMap(true);
        game.Run(1);
        Vector2 flat = PlayerIcon;
        map.change2dOr3dMapView();
        game.Run(2);
        Camera camera = game["Map Sheets"].GetInChildren<Camera>()!;
        float foot = game["Map Sheets/Loft - 3d Mesh"].Transform.Position.Y;
        // ToViewport gives parts of the picture from 0 to 1. Less a half and times the window's
        // size, that is an offset from the middle: 0.75 across a window 400 wide gives 100.
        Vector3 expected = camera.ToViewport(new Vector3(4f, foot, 2f));
        if (hasFigure)
        {
            // The figure stands on the loft's block in the scene of the sheets, so its height is
            // compared with the block's. The arrow would show him a second time and must be off.
            Assert.Equal(foot, figure.Transform.Position.Y, 0.1f);
            Assert.False(map.playerMapIcon!.Object.IsActive);
            return;
        }

        Vector2 size = map.mapWindowElement!.ActualSize;
        Assert.True(Vector2.Distance(PlayerIcon, (new Vector2(expected.X, expected.Y) - new Vector2(0.5f)) * size) < 4f,
            $"{PlayerIcon}, flat {flat}");
        map.showIconsOn3dView = false;
        game.Run(0.1);
        Assert.DoesNotContain(Icons.Transform.ChildList, static icon => icon.Object.IsActive);
    }

    /// <summary>Not what lies above him on the floor that he looks at.</summary>
    [Fact]
    public void InThreeDimensionsThePlayersRoomStandsOut()
    {
        Player.Position = new Vector3(4f, 0f, 2f);
        game.Run(0.3);
        map.openOrCloseMap(true);
        game.Run(1);
        // He looks at the loft while he stands in the store below. The colour has to go by where
        // he is.
        map.checkNextFloor();
        map.change2dOr3dMapView();
        Assert.Equal(map.colorOnCurrent3dMapPart, ColourOf("Store"));
        Assert.Equal(Colour.White, ColourOf("Loft"));

        Colour ColourOf(string part) => game.Get<MeshRenderer>($"Map Sheets/{part} - 3d Mesh").Colour;
    }

    [Fact]
    public void ARoomThatAnEventShowsOrHidesHasItsNameWithIt()
    {
        map.openOrCloseMap(true);
        game.Run(1);
        var store = game.Get<mapTileBuilder>("House map/Ground floor/Store");
        store.setMapPartEnabledState(true);
        game.Run(0.1);
        // The expected names are in the order of their objects, so the hall comes before the
        // store.
        Assert.Equal(["Hall", "Store"], Names());
        store.disableMapPart();
        game.Run(0.1);
        Assert.Equal(["Hall"], Names());
    }

    /// <summary>So there is no floor to choose, and the names of all are written.</summary>
    [Fact]
    public void InThreeDimensionsOneSeesAllFloors()
    {
        map.openOrCloseMap(true);
        game.Run(1);
        // The loft is known from the start, but flat the map writes the names of one floor only.
        Assert.Equal(["Hall"], Names());
        map.change2dOr3dMapView();
        game.Run(2);
        Assert.Equal(["Hall", "Loft"], Names());
        map.checkNextFloor();
        // In depth all floors are seen at once, so a step to the next one does nothing. After the
        // return to the flat map the same call works.
        Assert.Equal(0, map.currentFloorIndex);
        map.change2dOr3dMapView();
        game.Run(2);
        Assert.Equal(["Hall"], Names());
        map.checkNextFloor();
        Assert.Equal(1, map.currentFloorIndex);
    }

    /// <summary>Each floor of each house has a sheet of paper of its own.</summary>
    [Fact]
    public void TenHousesOfThreeFloorsLieApart()
    {
        // Each floor is a square of 4 by 4 m, and all of them have the same outline, so nothing
        // but their order can set the sheets apart.
        const string Ground = """ "mapTileBuilder": { "outline": [[0, 0], [4, 0], [4, 4], [0, 4]] } """;
        string houses = Of(
            10,
            static house => $$"""{ "name": "House {{house}}", "children": [{{Of(3, static floor => $$"""{ "name": "{{floor}}", "children": [{ {{Ground}} }] }""")}}] }""");
        // Floors are named by path, as "Map/House 3/1", and must match the objects written above,
        // which lie below "Map".
        string buildings = Of(
            10,
            static house => $$"""{ "name": "{{house}}", "buildingFloorsList": [{{Of(3, floor => $$"""{ "floor": "Map/House {{house}}/{{floor}}" }""")}}] }""");
        using TestGame town = TestGame.FromText(
            $$"""{ "objects": [{ "name": "Map", "mapCreator": { "buildingList": [{{buildings}}] }, "children": [{{houses}}] }] }""");
        town.Run(0.1);
        // Ten times three floors make 30 sheets. Two at the same height would be counted once and
        // bring the number below 30.
        Assert.Equal(30,
            town["Map Sheets"].Transform.ChildList.Where(static print => print.Name == "Grid").Select(static print => print.Position.Y)
                .Distinct().Count());

        static string Of(int count, Func<int, string> write) => string.Join(", ", Enumerable.Range(0, count).Select(write));
    }

    /// <summary>Who comes while the level runs is a copy of somebody who sees signs already.</summary>
    [Fact]
    public void APlayerWhoComesLaterHasEachSignOnce()
    {
        using TestGame game = Party.Open("map");
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(4f, 0f, 0f);
        game.Run(0.3);
        // The first player already has signs on his map by now, so a copy of him could bring them
        // along and then get them again.
        Party.Become(game, 2);
        game.Run(0.3);
        Assert.Equal(Count("Player 1"), Count("Player 2"));

        // One line for each part of the display, with its name and the number of objects in it. As
        // text, a failure shows which part differs.
        string Count(string player) =>
            string.Join("\n", game[$"Game/Players/{player}/HUD"].Transform.ChildList.Select(part => $"{part.Name} {CountBelow(part)}"));

        // Counts the part itself and all below it: a part with two children that have none gives
        // 3.
        static int CountBelow(Transform part) => 1 + part.ChildList.Sum(CountBelow);
    }

    [Fact]
    public void AThingThatIsCarriedUpTakesItsIconAlong()
    {
        Assert.True(IsShown("Parcel"));
        game["Parcel"].Transform.Position = new Vector3(4f, 4f, 0f);
        // The thing moves while the player stays, so its icon has to find the new floor without
        // any change of his.
        game.Run(0.5);
        Assert.False(IsShown("Parcel"));
        Player.Position = new Vector3(4f, 3.2f, 3f);
        game.Run(0.3);
        Assert.True(IsShown("Parcel"));
        // The bell has no icon until it is activated. It then has one at once, without a frame in
        // between.
        Assert.Null(Icons.Find("Bell"));
        game.Get<addMapObjectInformation>("Bell").activateMapObject();
        Assert.NotNull(Icons.Find("Bell"));
    }

    /// <summary>Both when the player changes the floor and when the thing does.</summary>
    [Fact]
    public void AThingHearsWhenAMapShowsItsFloorAndWhenItNoLongerDoes()
    {
        List<string> heard = [];
        var parcel = game.Get<mapObjectInformation>("Parcel");
        // One switch for changes of floor in general and one for each direction; all three are on
        // here.
        parcel.useEventsOnChangeFloor = parcel.useEventOnEnabledFloor = parcel.useEventOnDisabledFloor = true;
        parcel.evenOnEnabledFloor.Add(() => heard.Add("here"));
        parcel.evenOnDisabledFloor.Add(() => heard.Add("gone"));
        game["Parcel"].Transform.Position = new Vector3(4f, 4f, 0f);
        game.Run(0.5);
        // One entry and not more: the event comes with the change, not in each frame in which the
        // floor isn't shown.
        Assert.Equal(["gone"], heard);
        Player.Position = new Vector3(4f, 3.2f, 3f);
        game.Run(0.3);
        Assert.Equal(["gone", "here"], heard);
    }

    [Fact]
    public void WhatIsSwitchedOffHasNoSignOnMapAndCompass()
    {
        SceneObject goal = game.Scene.Create("Goal", Player.Position + new Vector3(0f, 0f, 5f));
        goal.Add<mapObjectInformation>(static information => information.typeName = "Objective");
        SceneObject things = map.compassElementsParent!.Object;
        // Back to true at the end, because a sign that was merely removed would pass the first two
        // steps.
        foreach (bool state in new[] { true, false, true })
        {
            goal.SetActive(state);
            game.Run(0.1);
            Assert.Equal((state, state), (IsShown("Goal"), things.Find("Goal")!.IsActive));
        }
    }

    [Fact]
    public void AnEventSwitchesMapAndCompassOn()
    {
        using var later = TestGame.Load("map");
        mapSystem handedOut = later.Scene.Find<mapSystem>()!;
        // Switched off before the first frame, so that nothing of map or compass can have been set
        // up by the time they are switched on.
        handedOut.mapEnabled = handedOut.compassEnabled = false;
        later.Run(0.3);
        handedOut.mapEnabled = handedOut.compassEnabled = true;
        later.Run(0.3);
        Assert.NotEmpty(handedOut.mapIconsParent!.Transform.ChildList);
        Assert.Contains(handedOut.compassIconList, static icon => icon.iconGameObject!.IsActive);
        handedOut.openOrCloseMap(true);
        later.Run(1);
        Assert.True(handedOut.mapOpened);
    }

    /// <summary>On a floor, on a wall and on a ceiling the letter of a direction stands over what lies there.</summary>
    [Theory]
    [InlineData(0f, 1f, "N", 0f, 1f)]
    [InlineData(0f, 1f, "E", 1f, 0f)]
    [InlineData(1f, 0f, "N", 0f, 1f)]
    [InlineData(-1f, 0f, "N", 0f, 1f)]
    [InlineData(0f, -1f, "N", 0f, 1f)]
    [InlineData(0f, -1f, "E", 1f, 0f)]
    public void ALetterStandsOverWhatLiesInItsDirection(float upX, float upY, string letter, float goalX, float goalZ)
    {
        var up = new Vector3(upX, upY, 0f);
        SceneObject goal = game.Scene.Create("Goal", Player.Position + (new Vector3(goalX, 0f, goalZ) * 200f));
        goal.Add<mapObjectInformation>(static information => information.typeName = "Objective");
        Player.Object.Get<gravitySystem>()!.setNormal(up);
        playerCamera rig = Player.Object.Get<playerController>()!.getPlayerCameraManager()!;
        // Looks at the goal and then turns by 35 degrees about his own up. With the goal straight
        // ahead its offset would be near 0, and a compass with its sides exchanged would look
        // right.
        rig.Transform.Rotation = Rotation.AngleAxis(35f, up) * Rotation.Look(new Vector3(goalX, 0f, goalZ), up);
        game.Frames(2);
        float shown = map.compassElementsParent!.Object.Find("Goal")!.Get<Element>()!.Offset.X;
        // Makes sure that the goal does stand to one side before the letter is compared with it.
        Assert.InRange(MathF.Abs(shown), 60f, 130f);
        Assert.Equal(shown, game.Get<Element>($"Game/Players/Player 1/HUD/Map View/Compass/{letter}").Offset.X, 6f);
    }

    /// <summary>Where a level begins to be played from the side, so does the map.</summary>
    [Fact]
    public void ATriggerTurnsTheMapToTheSide()
    {
        // Without a player the trigger has no map to turn, so the map stays as seen from above.
        turnToSide(null);
        Assert.Equal(mapSystem.mapCameraMovement.XZ, map.mapCameraMovementType);
        turnToSide(Player.Object);
        Assert.Equal(mapSystem.mapCameraMovement.XY, map.mapCameraMovementType);
    }

    /// <summary>
    /// Stands in for a trigger in a level. The player has to be set before setMapOrientation is
    /// called, because the call turns the map of the one who is set.
    /// </summary>
    private void turnToSide(SceneObject? who)
    {
        setMapOrientationSystem turn = game.Scene.Create("Turn")
            .Add<setMapOrientationSystem>(static turn => turn.mapCameraMovementType = mapSystem.mapCameraMovement.XY);
        if (who != null)
        {
            turn.setCurrentPlayer(who);
        }

        turn.setMapOrientation();
    }

    [Fact]
    public void ALevelWithoutAMapHasACompass()
    {
        using TestGame bare = TestGame.Load("on-foot");
        bare.Run(0.2);
        // Having no mapCreator is what makes it a level without a map; only the window is hidden,
        // not the compass.
        Assert.Null(bare.Scene.Find<mapCreator>());
        Assert.True(bare["Game/Players/Player 1/HUD/Map View/Compass"].IsActive);
        Assert.False(bare["Game/Players/Player 1/HUD/Map View/Window"].IsActive);
    }

    [Fact]
    public void InThreeDimensionsThePictureGetsDepthThenTiltsAndTurnsAndClosesFlat()
    {
        Camera camera = game["Map Sheets"].GetInChildren<Camera>()!;
        map.openOrCloseMap(true);
        game.Run(1);
        map.change2dOr3dMapView();
        game.Run(0.9);
        // After 0.9 s the camera still looks straight down, since depth comes first. It has tilted
        // to its angle by 1.7 s.
        Assert.Equal(90f, camera.Transform.EulerAngles.X, 0.1f);
        game.Run(0.8);
        Assert.Equal(map.inital3dCameraRotation.X, camera.Transform.EulerAngles.X, 0.1f);

        float heading = camera.Transform.EulerAngles.Y;
        Drag(new Vector2(100f, 0f));
        // In depth the same drag turns the camera instead of moving the map.
        Assert.True(MathF.Abs(Maths.AngleDifference(heading, camera.Transform.EulerAngles.Y)) > 5f);

        map.openOrCloseMap(false);
        // A single frame: the small map must not be seen in depth, so the camera is flat again at
        // once and not after an animation.
        game.Frames(1);
        Assert.True(camera.IsOrthographic);
    }

    /// <summary>As while a player controls something from afar that asks for it.</summary>
    [Fact]
    public void TheCompassStepsAsideWithTheSmallMap()
    {
        // Off and on again, so that neither window can stay hidden.
        foreach (bool state in new[] { false, true })
        {
            map.enableOrDisableMiniMap(state);
            game.Run(0.1);
            Assert.Equal((state, state), (map.mapWindowElement!.Object.IsActive, map.compassWindow!.Object.IsActive));
        }
    }

    [Fact]
    public void WhatLiesAheadStandsInTheMiddleOfTheCompass()
    {
        Element north = map.north!;
        Assert.Equal(0f, north.Offset.X, 0.5f);
        game["Game/Players/Player 1/Camera Rig"].Transform.EulerAngles = new Vector3(0f, -60f, 0f);
        game.Run(0.5);
        // He turns 60 degrees to the left, so north moves to the right, by compassScale for each
        // degree.
        Assert.Equal(60f * map.compassScale, north.Offset.X, 1f);
    }

    [Theory]
    [InlineData(20f)]
    [InlineData(-20f)]
    public void WhatLiesToOneSideStandsThereOnTheCompass(float side)
    {
        game.Scene.Create("Goal", Player.Position + new Vector3(side, 0f, 20f))
            .Add<mapObjectInformation>(static information => information.typeName = "Objective");
        game.Run(0.2);
        Element icon = map.compassElementsParent!.Object.Find("Goal")!.Get<Element>()!;
        // 20 m to the side and 20 m ahead make 45 degrees, and the sign of the offset says on
        // which side.
        Assert.Equal(MathF.Sign(side) * 45f * map.compassScale, icon.Offset.X, 3f);
    }

    /// <summary>On the far side of a small planet, what lies at his right hand stands at the right.</summary>
    [Fact]
    public void CompassAndSmallMapTurnWithAHeadThatHangsDown()
    {
        game.Scene.Create("Goal", Player.Position + new Vector3(-20f, 0f, 20f))
            .Add<mapObjectInformation>(static information => information.typeName = "Objective");
        // The goal lies ahead and to the left of somebody upright. With his head down the same
        // place is at his right, so the offsets below are positive and north-east is at the left.
        game.Get<playerController>("Game/Players/Player 1/Character").setCurrentNormalCharacter(-Vector3.UnitY);
        game.Frames(2);
        Assert.InRange(map.compassElementsParent!.Object.Find("Goal")!.Get<Element>()!.Offset.X,
            30f * map.compassScale, 60f * map.compassScale);
        Assert.True(map.northEast!.Offset.X < 0f && map.northEast.Object.IsActive);
        Assert.True(Icons.Find("Goal")!.Get<Element>()!.Offset.X > 30f);
        // A negative width mirrors the picture, as the ground is seen from its other side.
        Assert.True(map.mapRender!.Part.Width < 0f);

        // The large one is read by somebody, not stood on.
        map.openOrCloseMap(true);
        game.Run(0.5);
        // The large map has to drop the mirroring while his head still hangs down.
        Assert.True(map.mapRender.Part.Width > 0f);
    }

    [Fact]
    public void APauseClosesTheMapAndAnOpenInventoryKeepsItClosed()
    {
        game.Tap(KeyCode.M);
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Run(0.5);
        Assert.False(map.mapOpened);
        game.Tap(KeyCode.I);
        game.Run(0.3);
        // The same key opened the map above; now the open inventory has to keep it from doing so.
        game.Tap(KeyCode.M);
        game.Run(0.3);
        Assert.False(map.mapOpened);
    }

    [Fact]
    public void AGamepadOpensMovesAndClosesTheMap()
    {
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        Press(6);
        Press(5);
        game.Run(0.8);
        Assert.True(map.mapOpened);

        Vector2 before = PlayerIcon;
        float zoom = map.currentOrthographicSize;
        input.MoveGamepad(1, GamepadAxis.RightTrigger, 1f);
        game.Run(0.4);
        // A trigger or stick keeps its value until it is moved again, so it is put back, or the
        // zoom would run on through the steps below.
        input.MoveGamepad(1, GamepadAxis.RightTrigger, 0f);
        Assert.True(map.currentOrthographicSize < zoom * 0.9f);
        input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        game.Run(0.4);
        input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        // Pushing the stick to the right looks farther right, so the map and the player's icon on
        // it go left.
        Assert.True(PlayerIcon.X < before.X - 50f, $"{before} -> {PlayerIcon}");
        Press(1);
        game.Run(0.5);
        Assert.False(map.mapOpened);

        void Press(int button)
        {
            // Held for 0.1 s and then given 0.2 s, so that two presses in a row count as two.
            game.Hold(0.1, InputState.GamepadButton(1, button));
            game.Run(0.2);
        }
    }

    /// <summary>Without a mouse: over to the buttons, through them while the map stands still, and back to the map.</summary>
    [Fact]
    public void AGamepadReachesTheButtonsBesideTheMap()
    {
        InputState input = game.Scene.Input;
        input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        map.openOrCloseMap(true);
        game.Run(1);
        Push(GamepadAxis.LeftX, 1f);
        Vector2 aside = PlayerIcon;
        Assert.True(aside.X < -20f);

        Push(GamepadAxis.DPadX, 1f);
        Press();
        // This button brings the map back to the player: his icon had been pushed aside and is in
        // the middle again.
        Assert.True(PlayerIcon.Length() < 5f, $"found at {PlayerIcon}");
        Vector2 before = PlayerIcon;
        Push(GamepadAxis.LeftY, -1f);
        // Equal to the last digit: with a button chosen, the stick goes on to the next button and
        // leaves the map alone.
        Assert.Equal(before, PlayerIcon);
        Press();
        // The press now meets the button for depth, which shows that the stick did move the
        // choice. The next press goes back to the flat map.
        Assert.False(map.mapViewIn2dActive);
        Press();

        // Past a narrower button on the way.
        Push(GamepadAxis.DPadX, -1f);
        Push(GamepadAxis.DPadX, -1f);
        Push(GamepadAxis.LeftX, 1f);
        // The stick moves the map again, so the choice has left the buttons.
        Assert.True(PlayerIcon.X < before.X - 20f);

        void Push(GamepadAxis axis, float value)
        {
            // The pause after letting go separates one push from the next.
            input.MoveGamepad(1, axis, value);
            game.Run(0.3);
            input.MoveGamepad(1, axis, 0f);
            game.Run(0.2);
        }

        void Press()
        {
            game.Hold(0.1, InputState.GamepadButton(1, 0));
            // Runs for a whole second, so that the change of view or place is over before anything
            // is measured.
            game.Run(1);
        }
    }

    [Fact]
    public void FingersDragTheMapAndSpreadItWider()
    {
        using var phone = TestGame.LoadOnPhone("map");
        phone.Run(0.5);
        var own = phone.Get<mapSystem>("Game/Players/Player 1/HUD");
        own.openOrCloseMap(true);
        phone.Run(1);
        Vector2 middle = Hand.Middle(phone, "Game/Players/Player 1/HUD/Map View/Window/Picture");
        float zoom = own.currentOrthographicSize;
        Vector2 before = own.playerMapIcon!.Offset;
        // The fingers go down 30 to each side of the player's icon, which is therefore right
        // between them.
        Vector2 place = middle + before;
        phone.Scene.Input.TouchDown(1, place + new Vector2(-30f, 0f));
        phone.Scene.Input.TouchDown(2, place + new Vector2(30f, 0f));
        // The fingers end 60 to the left and 160 to the right: from 60 apart they get 220 apart,
        // and their middle moves 50 to the right. So the map has to grow and to move along at the
        // same time.
        for (int i = 0; i <= 10; i++)
        {
            phone.Scene.Input.TouchMove(1, place + new Vector2(-30f - (i * 3f), 0f));
            phone.Scene.Input.TouchMove(2, place + new Vector2(30f + (i * 13f), 0f));
            phone.Frames(1);
        }

        phone.Scene.Input.TouchUp(1);
        phone.Scene.Input.TouchUp(2);
        phone.Run(0.6);
        Assert.True(own.currentOrthographicSize < zoom * 0.6f, $"{zoom} -> {own.currentOrthographicSize}");

        // What lay between the fingers still does.
        Assert.True(
            Vector2.Distance(before + new Vector2(50f, 0f), own.playerMapIcon.Offset) < 25f, $"{before} -> {own.playerMapIcon.Offset}");
    }

    [Fact]
    public void AMapFromTheSideShowsHeights()
    {
        using var side = TestGame.Load("side-map");
        side.Run(0.3);
        var own = side.Get<mapSystem>("Game/Players/Player 1/HUD");
        own.openOrCloseMap(true);
        side.Run(1);
        Vector2 below = own.playerMapIcon!.Offset;
        side["Game/Players/Player 1/Character"].Transform.Position = new Vector3(12f, 2f, 0f);
        side.Run(0.2);
        Vector2 above = own.playerMapIcon.Offset;
        // If he started at the origin, he went 12 m along and 2 m up, which is six to one. The
        // picture has to keep that proportion, with height as its vertical.
        Assert.Equal((above.X - below.X) / 6f, above.Y - below.Y, 1f);
        own.placeMark();
        Assert.Equal(4f, side["Mark_1"].Transform.Position.Y, 0.1f);
    }

    /// <summary>
    /// Here the level begins to be played from the side: its map stays the one from the side, however high one climbs, and in a loaded
    /// game.
    /// </summary>
    [Fact]
    public void ASideOfTheLevelKeepsItsMap()
    {
        const string outline = """ "mapTileBuilder": { "outline": [[-20, -20], [20, -20], [20, 20], [-20, 20]] } """;
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "name": "Step", "position": [9, 3, 0], "solid": { "size": [4, 0.2, 4] } },
            {
              "template": "level-map", "name": "Land",
              "mapCreator": { "buildingList": [
                { "name": "From above", "buildingFloorsList": [{ "name": "Ground", "floor": "Land/Ground" }, { "name": "Top", "floor": "Land/Top" }] },
                { "name": "From the side", "mapCameraMovementType": "XY", "buildingFloorsList": [{ "name": "Section", "floor": "Land/Section" }] },
              ] },
              "children": [
                { "name": "Ground", "children": [{ "name": "A", {{outline}} }] }, { "name": "Top", "position": [0, 3, 0], "children": [{ "name": "B", {{outline}} }] },
                { "name": "Section", "children": [{ "name": "C", {{outline}} }] },
              ],
            }
            """);
        game.Run(0.5);
        // Looks the mapSystem up at each call, so it also reads the right one after the game was
        // loaded.
        string Shown() => game.Get<mapSystem>("Game/Players/Player 1/HUD").currentMapZoneText!.Value;
        Assert.Equal("FROM ABOVE - GROUND", Shown());
        game.Get<mapSystem>("Game/Players/Player 1/HUD").setMapOrientation(mapSystem.mapCameraMovement.XY);
        // Up on the step, as high as the floor "Top" of the other building. A choice by height
        // alone would leave the side's map here.
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(9f, 3.2f, 0f);
        game.Run(0.5);
        // This building has a single floor, and the text gives the building's name alone.
        Assert.Equal("FROM THE SIDE", Shown());
        game.SaveAndLoad(frames: 20);
        Assert.Equal("FROM THE SIDE", Shown());
        game.Get<mapSystem>("Game/Players/Player 1/HUD").setMapOrientation(mapSystem.mapCameraMovement.XZ);
        game.Run(0.5);
        // Only with the view from above do the floors count again, and his height of 3.2 then
        // gives the upper one.
        Assert.Equal("FROM ABOVE - TOP", Shown());
    }

    /// <summary>Clockwise from up: who walks to the right of the picture looks to the right.</summary>
    [Theory]
    [InlineData(mapSystem.mapCameraMovement.XY, 90f)]
    [InlineData(mapSystem.mapCameraMovement.YZ, 0f)]
    public void OnAMapFromTheSideTheArrowPointsWhereItsPlayerGoes(mapSystem.mapCameraMovement plane, float turn)
    {
        using var side = TestGame.Load("side-map");
        side.Run(0.3);
        var own = side.Get<mapSystem>("Game/Players/Player 1/HUD");
        own.setMapOrientation(plane);
        Transform hero = side["Game/Players/Player 1/Character"].Transform;
        hero.EulerAngles = new Vector3(0f, turn, 0f);
        side.Frames(1);
        // Angles about z count against the clock, so -90 points to the right. Both cases look
        // along the picture's horizontal: 90 degrees along x in the XY plane, 0 along z in the YZ
        // plane.
        Assert.Equal(0f, Maths.AngleDifference(-90f, own.playerMapIcon!.Transform.LocalEulerAngles.Z), 2f);
    }

    [Fact]
    public void TwoPlayersHaveMapsOfTheirOwnFloorsAndShareTheirMarks()
    {
        using var shared = TestGame.Load("shared-map");
        shared.Run(0.5);
        mapSystem[] maps = [shared.Get<mapSystem>("Game/Players/Player 1/HUD"), shared.Get<mapSystem>("Game/Players/Player 2/HUD")];
        // Sorted, because it doesn't matter which of the two stands on which floor.
        Assert.Equal([0, 1], maps.Select(one => one.currentFloorIndex).Order());
        // Children of the sheets that have no camera give null, and OfType drops those.
        Camera[] cameras = [.. shared["Map Sheets"].Transform.ChildList.Select(child => child.Object.Get<Camera>()).OfType<Camera>()];
        Assert.Equal(2, cameras.Length);
        // Each camera looks at the sheet of its own player's floor, and the sheets lie at
        // different heights.
        Assert.NotEqual(cameras[0].Transform.Position.Y, cameras[1].Transform.Position.Y);

        // Without a gamepad the keyboard is still that of the first player alone.
        Vector3[] places = [.. maps.Select(one => one.playerControllerManager!.Transform.Position)];
        shared.Hold(0.5, KeyCode.W);
        // More than 0.3 m counts as walking; less could come from standing still.
        Assert.Equal([true, false],
            maps.Select((one, i) => Vector3.Distance(one.playerControllerManager!.Transform.Position, places[i]) > 0.3f));
        shared.Tap(KeyCode.M);
        shared.Run(0.1);
        Assert.Equal([true, false], maps.Select(static one => one.mapOpened));
        // Closes the first player's map again, so that it is closed for either of them before the
        // next part.
        shared.Tap(KeyCode.M);
        shared.Run(1.2);

        mapSystem below = maps.First(one => one.currentFloorIndex == 0);
        below.openOrCloseMap(true);
        shared.Run(0.5);
        below.placeMark();
        shared.Run(0.1);
        // The mark is set on one map and has to be on both; destroyed in the level, it has to
        // leave both.
        Assert.All(maps, one => Assert.NotNull(one.mapIconsParent!.Object.Find("Mark_1")));
        shared["Mark_1"].Destroy();
        shared.Run(0.1);
        Assert.All(maps, one => Assert.Null(one.mapIconsParent!.Object.Find("Mark_1")));
    }

    [Fact]
    public void ALongMapOpensOnThePlayerInsteadOfAsANarrowStrip()
    {
        using var adventure = TestGame.Load("stolen-light");
        adventure.Run(0.5);
        mapSystem own = adventure.Get<mapSystem>("Game/Players/Player 1/HUD");
        own.openOrCloseMap(true);
        adventure.Run(2);
        Vector2 half = own.mapWindowElement!.Size * 0.5f, me = Vector2.Abs(own.playerMapIcon!.Offset);
        // Offsets count from the middle, so within half the window's size on both axes he is in
        // sight.
        Assert.True(me.X < half.X && me.Y < half.Y);
        Assert.Contains(own.mapIconsParent!.Transform.ChildList, static icon => icon.Object.IsActive);

        // The level is 60 metres wide and 100 long: not all of them are needed.
        Assert.InRange(own.currentOrthographicSize, 15f, 48f);
    }

    /// <summary>Most of the station is still to be found: an empty sheet with a hall in its corner helps nobody.</summary>
    [Fact]
    public void AMapOfWhichLittleIsKnownOpensOnThat()
    {
        using var adventure = TestGame.Load("old-station");
        adventure.Run(0.5);
        mapSystem own = adventure.Get<mapSystem>("Game/Players/Player 1/HUD");
        own.openOrCloseMap(true);
        adventure.Run(2);
        // Opens close to the few rooms that are known. The view out to more than 22 below shows
        // that this is where it begins and not a limit.
        Assert.InRange(own.currentOrthographicSize, 8f, 16f);
        own.zoomOutEnabled();
        adventure.Run(3);
        Assert.True(own.currentOrthographicSize > 22f, $"{own.currentOrthographicSize} m");
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Counted from the middle of the map's picture, so it tells how far the map is moved away from
    /// him.
    /// </summary>
    private Vector2 PlayerIcon => map.playerMapIcon!.Offset;

    /// <summary>As many programs draw it: the last corner is the first one again.</summary>
    [Fact]
    public void AClosedOutlineHasItsGround()
    {
        using TestGame closed = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            {
              "template": "level-map", "name": "Yard map",
              "children": [{ "name": "Floor", "children": [{ "name": "Yard", "mapTileBuilder": { "outline": [[-20, -20], [20, -20], [20, 20], [-20, 20], [-20, -20]] } }] }],
            }
            """);
        closed.Run(0.3);
        // Three corners for each triangle, so the square is two triangles. The repeated corner,
        // counted as a fifth, would make it three, or 9.
        Assert.Equal(6, closed.Get<MeshRenderer>("Map Sheets/Map Tile Renderer").Mesh!.Triangles.Length);
    }

    private string[] Names() => [.. map.mapNamesParent!.Transform.ChildList.Select(static name => name.Object.Get<Text>()!.Value)];

    private void Drag(Vector2 way)
    {
        // Begins beside the middle, where the player's icon stands as long as the map is centred
        // on him. "way" is the distance from press to release, made in two moves.
        Vector2 from = Hand.Middle(game, "Game/Players/Player 1/HUD/Map View/Window/Picture") + new Vector2(5f, 90f);
        Hand.Press(game, from);
        Hand.Move(game, from + (way * 0.5f));
        Hand.Move(game, from + way);
        Hand.Release(game);
    }

    /// <summary>
    /// False both for an icon that is missing and for one that is switched off; where the
    /// difference matters, the tests use Icons.Find.
    /// </summary>
    private bool IsShown(string name) => Icons.Find(name) is { IsActive: true };
}
