/*
 * Builds or loads a small level, sets a device going, then saves and loads the game and looks at
 * the scene again. Each test first makes sure that the device did its work, since an unchanged
 * scene would also be the same after loading. After the load, most of them let the game run on, so
 * that an effect that starts late or a second time shows as well. Ground gives the levels written
 * here their floor, light and player, while Describe, CountCoins and Hack turn a scene into
 * something that can be compared or bring a panel to its solved state.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What devices opened, moved and gave is as it was in the first picture of a loaded game, and doesn't happen once more.</summary>
public sealed class SavedDevicesTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// The text ends with a comma, so a test can put its own objects straight after it. The player
    /// starts at z -6, which the positions of terminals, mats and doors below rely on. The lamp
    /// starts inactive, so that an event that lights it can be seen.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        { "name": "Lamp", "active": false, "Light": {} },
        """;

    /// <summary>A lever that was pulled, and what it does.</summary>
    [Theory]
    [InlineData("[\"Bridge\", \"moveObjectSmoothlySystem.moveObjectToPosition\", \"Down\"]", "Bridge")]
    [InlineData("[\"Gate\", \"simpleAnimationSystem.playForwardAnimation\"]", "Gate/Doors")]
    [InlineData("[\"Wall\", \"openStructure.changeStructureState\"]", "Wall")]
    [InlineData("[\"Piano\", \"pianoSystem.autoPlaySong\"]", "Lamp")]
    public void WhatALeverMovedIsAtItsEnd(string effect, string moved)
    {
        // With two dollar signs, single braces belong to the level's text and only double ones are
        // filled in. The effect is one bracketed call, placed inside the lever's list, so every
        // row uses the same level and differs only in what the lever calls.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": [{{effect}}] } },
            {
              "name": "Bridge", "position": [0, 6, 20], "solid": { "size": [3, 0.3, 8] },
              "moveObjectSmoothlySystem": { "objectPositionStateInfoList": [{ "name": "Down", "targetPosition": [0, 0, 20], "movementSpeed": 4 }] },
            },
            { "template": "gate", "position": [20, 0, 0], "simpleAnimationSystem": { "animationName": "open-gate" } },
            { "name": "Wall", "position": [-20, 1, 0], "solid": { "size": [3, 2, 0.3] }, "openStructure": { "objectsToFade": ["Wall"] } },
            { "name": "Piano", "pianoSystem": { "songToPlay": "c d e", "useEventWhenAutoPlaySongEnds": true, "eventWhenAutoPlaySongEnds": ["Lamp", "setActive", true] } },
            """);
        game.Run(0.3);
        string before = Describe(game[moved]);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(6);
        string after = Describe(game[moved]);
        // A lever that called nothing would leave the two texts equal, and all the comparisons
        // below would then pass without proving anything.
        Assert.NotEqual(before, after);
        for (int round = 0; round < 2; round++)
        {
            // Round 0 makes an ordinary save and round 1 one at a checkpoint, from the game that
            // round 0 loaded. The first comparison finds a thing that is put back at its start,
            // the second, 3 seconds later, one that sets off again from its end.
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(after, Describe(game[moved]));
            game.Run(3);
            Assert.Equal(after, Describe(game[moved]));
        }
    }

    [Fact]
    public void ACameraThatSomebodyTurnedLooksTheSameWay()
    {
        using TestGame game = TestGame.LoadToSave("security-cameras");
        securityCamera watcher = game.Get<securityCamera>("Watcher");
        watcher.changeCameraState(true);
        watcher.getLookValue(1f, 1f);
        game.Run(0.5);
        // The camera is switched off before its direction is read, so what has to last is where it
        // was left, not where somebody is still steering it.
        watcher.changeCameraState(false);
        Vector3 way = game["Watcher/Post/Neck/Head"].Transform.Forward;
        // The head must be more than 5 away from straight ahead. After loading it may differ by
        // less than 1, so a head that fell back to straight ahead can't pass.
        Assert.True(Maths.Angle(way, Vector3.UnitZ) > 5f);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            Assert.True(Maths.Angle(way, game["Watcher/Post/Neck/Head"].Transform.Forward) < 1f);
        }
    }

    [Fact]
    public void AnOpenedTerminalIsOfNoMoreUse()
    {
        using var game = TestGame.FromObjects(
            $$"""{{Ground}} { "template": "access-terminal", "name": "Terminal", "position": [0, 0, -4.6], "accessTerminal": { "code": "12" } }""");
        game.Run(0.5);
        Assert.True(IsOffered(game));
        // He stands at z -6 and the terminal at z -4.6, near enough for it to be in his list, so
        // the key reaches it without moving him.
        game.Tap(KeyCode.E);
        game.Run(0.8);
        game.Get<accessTerminal>("Terminal").unlockAccessTerminal();
        game.Run(2);
        Assert.False(IsOffered(game));

        // From elsewhere he comes back to it.
        game[Character].Transform.Position = new Vector3(0f, 0f, -14f);
        // The game is saved while he is 9.4 away from the terminal. When he comes back in the
        // loaded game, the terminal has to be kept off his list by its own saved state, not by a
        // list that was saved without it.
        game.Run(0.5);
        game.SaveAndLoad();
        game.Run(0.5);
        game[Character].Transform.Position = new Vector3(0f, 0f, -6f);
        game.Run(0.5);
        Assert.True(game.Get<accessTerminal>("Terminal").unlocked);
        Assert.False(IsOffered(game));

        static bool IsOffered(TestGame game) => game.Get<usingDevicesSystem>(Character).existInDeviceList(game["Terminal"]);
    }

    /// <summary>Who finds something in a drawer, finds it once. So does who comes to a door for the first time.</summary>
    [Fact]
    public void WhatHappensOnceHappensOnce()
    {
        // Three things call the same machine: the mat he starts on, the locked door one step
        // before him, and the drawer that the test presses. Each may do so once, which makes three
        // heaps of coins. The drawer and the door also light a lamp each, so that a loaded game
        // must keep what they switched on as well.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Second lamp", "active": false, "Light": {} },
            {
              "name": "Box", "position": [0, 1, 9],
              "examineObjectSystem": { "examinePlaceList": [{ "examinePlaceTransform": "Box/Drawer", "disableElementPlaceAfterPress": true, "useEventOnPress": true, "eventOnPress": [["Machine", "getObject"], ["Lamp", "setActive", true]] }] },
              "children": [{ "name": "Drawer" }],
            },
            { "name": "Mat", "position": [0, 1, -6], "BoxCollider": { "isTrigger": true, "size": [2, 2, 2] }, "electronicDevice": { "functionToUseDevice": ["Machine", "getObject"] } },
            {
              "template": "sliding-door", "name": "Door", "position": [0, 0, -5],
              "doorSystem": { "locked": true, "useEventOnDoorFound": true, "eventOnLockedDoorFound": [["Machine", "getObject"], ["Second lamp", "setActive", true]] },
            },
            """);
        game.Run(0.5);
        game.Get<examineObjectSystem>("Box").checkExaminePlaceInfo(game["Box/Drawer"].Transform);
        game.Run(1);
        // The count stands at the head of the round, so rounds 1 and 2 judge the load and the
        // repeated press on the drawer that ended the round before. A drawer that forgot its press
        // would make four heaps in round 1.
        for (int round = 0; round < 3; round++)
        {
            Assert.Equal(3, CountCoins(game));
            Assert.True(game["Lamp"].IsActive && game["Second lamp"].IsActive);
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(0.5);
            game.Get<examineObjectSystem>("Box").checkExaminePlaceInfo(game["Box/Drawer"].Transform);
            game.Run(1);
        }
    }

    [Fact]
    public void NothingIsPushedOrBlownUpOrTakenAwayOnceMore()
    {
        // One pull of the lever pushes the crate, starts the car's destruction and sends the
        // player to the station. None of these is a state that could simply be set again: done
        // twice, they would move or destroy something anew.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "template": "lever", "position": [8, 0, 0],
              "simpleEventSystem": { "eventToCallOnActivate": [["Pusher", "setRigidbodyStateSystem.addForce", "Way"], ["Car", "vehicleHUDManager.activateSelfDestruction"], ["Station", "quickTravelStationSystem.travelToThisStation", "Game/Players/Player/Character"]] },
            },
            { "name": "Way", "position": [0, 1, 0], "rotation": [90, 0, 0] },
            { "name": "Pusher", "setRigidbodyStateSystem": { "rigidbodyList": ["Crate"], "forceAmount": 6, "forceMode": "velocityChange" } },
            { "template": "crate", "name": "Crate", "position": [0, 0.5, 6] },
            { "template": "travel-station", "name": "Station", "position": [0, 0, -16] },
            { "template": "car", "name": "Car", "position": [-20, 0.1, 0], "vehicleHUDManager": { "selfDestructDelay": 1 } },
            """);
        game.Run(0.5);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(4);
        Vector3 place = game["Crate"].Transform.Position;
        // The crate starts at z 6 and must have gone more than half a unit, and the car's delay of
        // 1 second is well within the 4 that have passed. So all three effects are known to have
        // happened before the game is saved.
        Assert.True(place.Z > 6.5f && game.Get<vehicleHUDManager>("Car").destroyed);
        Assert.InRange(game[Character].Transform.Position.Z, -17f, -12f);
        // He is taken from the station near z -16 to the middle of the level before saving. If the
        // journey were made again after loading, he would be far more than 1 away from here.
        game[Character].Transform.Position = Vector3.Zero;
        game.Run(0.5);
        game.SaveAndLoad();
        game.Run(3);
        Assert.InRange(game[Character].Transform.Position.Length(), 0f, 1f);
        Assert.True(Vector3.Distance(place, game["Crate"].Transform.Position) < 0.2f,
            $"{place} and then {game["Crate"].Transform.Position}");
        Assert.Null(game.Scene.FindPath("Car"));
    }

    /// <summary>Whoever went through the gate that the beam holds open isn't shut in there.</summary>
    [Fact]
    public void ABeamThatWasSentOnGoesOn()
    {
        using var game = TestGame.LoadToSave("laser-puzzle");
        game[Character].Transform.Position = new Vector3(-2f, 0f, 0f);
        game.Run(0.3);
        // He looks at the receiver's eye through the main camera, since the beam goes where the
        // view goes. The receiver must be connected before he walks off, or there would be nothing
        // to keep.
        Gaze.Rest(game, game.Get<playerController>(Character).getPlayerCameraManager()!.getMainCamera()!.Transform,
            game["Receiver/Eye"].Transform.Position);
        Assert.True(game.Get<laserReceiver>("Receiver/Eye").connected);
        game[Character].Transform.Position = new Vector3(1f, 0f, 12f);
        game.Run(3);
        // He now stands at z 12 and no longer aims at the eye. Both kinds of save must still give
        // a connected receiver and a gate whose doors are below their zero height, which is how an
        // open gate shows here.
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(1);
            Assert.True(game.Get<laserReceiver>("Receiver/Eye").connected);
            Assert.True(game["Gate/Doors"].Transform.LocalPosition.Y < 0f);
        }

        // Standing here breaks the connection, so a loaded receiver isn't merely fixed as
        // connected but still answers to what happens around it.
        game[Character].Transform.Position = new Vector3(-2.5f, 0f, 3.2f);
        game.Run(0.3);
        Assert.False(game.Get<laserReceiver>("Receiver/Eye").connected);
    }

    [Fact]
    public void AHackedPanelOpensItsGateAgain()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "gate", "position": [20, 0, 0] },
            { "template": "hack-panel", "name": "Panel", "position": [0, 1, 0], "hackTerminal": { "correctHackedlyFunction": ["Gate", "playForward"] } },
            """);
        game.Run(0.3);
        Hack(game);
        game.Run(3);
        float open = game["Gate/Doors"].Transform.LocalPosition.Y;
        game.SaveAndLoad();
        // The height is compared straight after loading, without running the game in between, so
        // doors that only begin to open again at that point are too late.
        Assert.Equal(open, game["Gate/Doors"].Transform.LocalPosition.Y, 0.01f);
        Assert.True(game.Get<hackTerminal>("Panel").hacked);
    }

    /// <summary>Whoever came in by another way sees what the computer kept.</summary>
    [Fact]
    public void AComputerShowsWhatItKept()
    {
        using var game = TestGame.FromObjects($$"""{{Ground}} { "template": "computer", "position": [0, 0, 4] }""");
        game.Run(0.3);
        game.Get<computerDevice>("Computer").unlockComputerWithUsb();
        game.Run(2);
        Assert.True(game["Computer/Screen/Open"].IsActive);
        game.SaveAndLoad();
        game.Run(1);
        Assert.True(game["Computer/Screen/Open"].IsActive);
    }

    /// <summary>
    /// Solves the panel as a player would: it reads the icons shown in the window, finds the place
    /// of each one in the panel's own list, and presses those numbers in the order shown. If the
    /// window showed the icons at places 2, 0 and 3, the buttons pressed would be 2, 0 and 3. The
    /// panel has to be activated first, because the answer is read from what it shows.
    /// </summary>
    private static void Hack(TestGame game)
    {
        hackTerminal panel = game.Get<hackTerminal>("Panel");
        panel.activeHack();
        List<RawImage> shown = [];
        game["Panel/Content/Screen/Window"].GetInChildren(shown, includeInactive: true);
        int[] asked = [.. shown.Select(image => panel.icons.IndexOf(image.Texture!))];
        Array.ForEach(asked, panel.checkButton);
        Assert.True(panel.hacked);
    }

    /// <summary>
    /// Rounding to one decimal keeps tiny differences of movement out of the comparison. The
    /// collider's state is included for things that change without moving, and stays empty for a
    /// thing without a collider.
    /// </summary>
    private static string Describe(SceneObject thing) =>
        $"{thing.IsActive} {thing.Transform.Position.X:F1} {thing.Transform.Position.Y:F1} {thing.Transform.Position.Z:F1} {thing.Get<Collider>()?.Enabled}";

    /// <summary>
    /// A pick-up counts only if an inventory object named "Coins" is found in it; one without any
    /// inventory object compares as null and is left out, so other things lying about don't disturb
    /// the number.
    /// </summary>
    private static int CountCoins(TestGame game)
    {
        List<pickUpObject> all = [];
        game.Scene.FindAll(all);
        return all.Count(static pickup => pickup.Object.GetInChildren<inventoryObject>()?.inventoryObjectInfo.Name == "Coins");
    }
}
