/*
 * Plays vehicle options in whole scenes: a test loads a scene or builds one from JSON text, sends
 * keys or calls vehicle methods, lets game time pass and reads what the components then hold. A
 * test owns and disposes its game, so nothing carries over to the next. Where the player boards by
 * key, the order is wait, tap E, wait again, because state is read only once the game has had time
 * to act. Tests that use OnALongRoad have the driver seated by code and begin with a running
 * vehicle.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a level may choose for a vehicle, and what is left of it when something comes between.</summary>
public sealed class VehicleOptionTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>In hand or on the back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WeaponsCanBeHiddenInASeat(bool isDrawn)
    {
        // The player starts 1.8 m beside the car so that E reaches a seat, and the rifle is
        // enabled in the scene text because the test needs a weapon to hide.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [-1.8, 0, 0] }, "Players/Player/Character/Weapons/Rifle": { "IKWeaponSystem": { "weaponEnabled": true } } } },
            { "template": "car", "name": "Car", "position": [0, 0.1, 0], "inside": { "Seats": { "IKDrivingSystem": { "hidePlayerWeaponsWhileDriving": true } } } },
            """);
        game.Run(1);
        if (isDrawn)
        {
            game.Tap(KeyCode.H);
            game.Run(1.5);
        }

        // Seen before boarding and again after leaving: without both, a rifle that was never drawn
        // at all would pass the middle check.
        Assert.True(IsSeen(game));
        game.Tap(KeyCode.E);
        game.Run(2.5);
        Assert.True(game.Get<playerController>(Character).driving);
        Assert.False(IsSeen(game));
        game.Tap(KeyCode.E);
        game.Run(2);
        Assert.True(IsSeen(game));

        // One enabled renderer on an active object is enough to count as seen, so the weapon may
        // be hidden by switching off either its renderers or their objects.
        static bool IsSeen(TestGame game)
        {
            List<Renderer> meshes = [];
            game.Get<playerWeaponsManager>(Character).weaponsList.Find(
                static weapon => weapon.Object.Name == "Rifle")!.weaponGameObject!.GetInChildren(meshes);
            return meshes.Exists(static mesh => mesh.Enabled && mesh.Object.IsActive);
        }
    }

    /// <summary>Without a soft transition the new view is there at once, as wide as it is meant to be.</summary>
    [Fact]
    public void AHardCutIsAsWideAsTheNewView()
    {
        using var game = TestGame.Load("car");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        vehicleCameraController views = game["Car"].GetInChildren<vehicleCameraController>()!;
        // Each view gets the same settings, so it doesn't matter which one changeCameraPosition
        // picks next.
        foreach (vehicleCameraController.vehicleCameraStateInfo view in views.vehicleCameraStates)
        {
            (view.smoothTransition, view.useNewCameraFov, view.newCameraFov) = (false, true, 100f);
        }

        views.changeCameraPosition();
        // Only one frame passes: a width that glides towards 100 would still be short of it here.
        game.Frames(1);
        Assert.Equal(100f, game.Get<playerController>(Character).getPlayerCameraManager()!.getMainCamera()!.FieldOfView, 0.5f);
    }

    /// <summary>An event switched it off for a moment.</summary>
    [Fact]
    public void AnArmThatWasStoppedInItsSwingThrowsAgain()
    {
        using var game = TestGame.Load("vehicle-weapons");
        vehicleWeaponSystem guns = game.Get<vehicleWeaponSystem>("Car/Guns");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The condition does the work itself: each time it is asked it moves on by one weapon,
        // until the catapult is at hand.
        game.RunUntil(() =>
        {
            guns.chooseNextWeapon();
            return guns.currentWeapon!.Name == "Catapult";
        });
        int loads = guns.currentWeapon!.clipSize;
        game.Tap(KeyCode.Mouse0);
        // Three frames after the tap the guns are switched off, and the two seconds after they
        // return leave time for whatever remains of the first swing.
        game.Frames(3);
        guns.Object.SetActive(false);
        game.Frames(3);
        guns.Object.SetActive(true);
        game.Run(2);
        game.Tap(KeyCode.Mouse0);
        game.RunUntil(() => guns.currentWeapon.clipSize < loads);
    }

    /// <summary>Nobody presses in vain what this vehicle can't do.</summary>
    [Fact]
    public void TheListOfKeysLeavesOutWhatIsSwitchedOff()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "car", "name": "Car", "position": [4, 0.1, 0], "carController": { "settings": { "canJump": false, "canUseBoost": false } } }
            """);
        game.Run(0.5);
        // Starts the vehicle for the character without seating him; the car stands 4 m away and no
        // key is pressed.
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        string[] offered = [.. game.Get<inputActionManager>("Car").multiAxesList.SelectMany(static group => group.axes)
            .Where(static action => action.isAwake).Select(static action => action.Name)];
        // Proves that the list is filled. On an empty one the two checks below would pass without
        // meaning anything.
        Assert.Contains("Brake", offered);
        Assert.DoesNotContain("Boost", offered);
        Assert.DoesNotContain("Jump In Vehicle", offered);
    }

    /// <summary>An event allows it on the way, and forbids it again.</summary>
    [Fact]
    public void WhatADriverMayDoCountsAtOnce()
    {
        using var game = TestGame.Load("car");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
        // The key is looked up by the name of its action, so another binding doesn't break the
        // test.
        KeyCode key = game.Scene.Find<inputManager>()!.multiAxesList.SelectMany(static group => group.axes)
            .First(static action => action.Name == "Self-Destruct").key;
        // The key toggles, so a permitted press is known by a change, not by a value: round two
        // turns the countdown on, round three leaves it on, round four turns it off. The delay of
        // 60 s keeps the car whole meanwhile.
        foreach (bool mayDoIt in (bool[])[false, true, false, true])
        {
            (car.canUseSelfDestruct, car.selfDestructDelay) = (mayDoIt, 60f);
            game.Frames(2);
            bool before = car.selfDestructionActivated;
            game.Tap(key);
            game.Frames(2);
            Assert.Equal(mayDoIt, car.selfDestructionActivated != before);
        }
    }

    [Fact]
    public void ACountdownThatWasStoppedCanBeginAgain()
    {
        using var game = TestGame.Load("car");
        game.Run(0.3);
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
        car.selfDestructDelay = 1f;
        car.activateSelfDestruction();
        game.Frames(2);
        car.Object.SetActive(false);
        game.Frames(2);
        car.Object.SetActive(true);
        // Longer than the delay of 1 s, so a countdown that had survived the switching off would
        // have destroyed the car by now.
        game.Run(1.5);
        Assert.False(car.destroyed);
        car.activateSelfDestruction();
        game.Run(1.3);
        Assert.True(car.destroyed);
    }

    /// <summary>
    /// With the time that was left. Where a game saved itself, others have as long to get away as they had, and whoever sits in it would
    /// die each time.
    /// </summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)]
    [InlineData(false, true, true)]
    [InlineData(true, true, false)]
    public void ACountdownGoesOnInALoadedGame(bool isDriven, bool atCheckpoint, bool isLeft)
    {
        // The cases: a countdown is dropped only when the vehicle is driven and the save is a
        // checkpoint. In an ordinary save it keeps its remaining time, and at a checkpoint without
        // a driver it is still active but has more time left.
        using var game = TestGame.LoadToSave("vehicle-damage");
        if (isDriven)
        {
            game["Cart"].GetInChildren<IKDrivingSystem>()!.setDriverExternally(game["Game/Players/Player 1/Character"]);
            game.Run(0.5);
        }

        game.Get<vehicleHUDManager>("Cart").activateSelfDestruction();
        game.Run(0.8);
        game.SaveAndLoad(atCheckpoint);
        game.Run(0.3);
        vehicleHUDManager cart = game.Get<vehicleHUDManager>("Cart");
        Assert.Equal((isLeft, false), (cart.selfDestructionActivated, cart.destroyed));
        // The run before saving (0.8 s), the one after loading (0.3 s) and this one add up to the
        // delay plus 0.1 s, so a countdown that went on is over. One begun anew at loading has
        // used only the delay less 0.7 s and is still running.
        game.Run(cart.selfDestructDelay - 1);
        Assert.Equal(isLeft && !atCheckpoint, cart.destroyed);
    }

    /// <summary>With the throttle held, after a boost and in a zone that slows it down.</summary>
    [Theory]
    [InlineData("car")]
    [InlineData("motorbike")]
    public void WhatIsFasterThanItCanDriveComesBackToItsTopSpeed(string template)
    {
        using TestGame game = OnALongRoad(template, "");
        // The two classes keep maxForwardSpeed in different units: 90 means 30 m/s for a
        // carController and 25 m/s for a motorBikeController. Anything that is no carController is
        // cast to the latter, so a template of a third kind would throw here.
        Rigidbody body = game.Get<Rigidbody>("It");
        (wheeledSettings settings, float unit) = game.Get<wheeledVehicle>("It") switch
        {
            carController car => ((wheeledSettings)car.settings, 3f),
            var bike => (((motorBikeController)bike).settings, 3.6f),
        };
        float top = settings.maxForwardSpeed / unit;
        game.Scene.Input.Press(KeyCode.W);
        body.Velocity = new Vector3(0f, 0f, top + 8f);
        game.Run(9);
        Assert.Equal(top, body.Velocity.Length(), 1f);
        // The limit drops while W is still held, so the vehicle has to slow down against its own
        // throttle.
        settings.maxForwardSpeed *= 0.6f;
        game.Run(14);
        Assert.Equal(top * 0.6f, body.Velocity.Length(), 1f);
    }

    [Theory]
    [InlineData("car")]
    [InlineData("motorbike")]
    [InlineData("hovercraft")]
    [InlineData("hoverboard")]
    [InlineData("flyer")]
    public void ItsCockpitIsLitWhileSomebodyDrives(string template)
    {
        using TestGame game = OnALongRoad(template, """, "children": [{ "template": "cockpit", "position": [0, 1, 1] }]""");
        Assert.True(game["It/Cockpit/Glass"].IsActive);
        // The vehicle is stopped by a direct call, with no key and no walk out of the seat, so the
        // light has to follow the vehicle's own state.
        game.Get<vehicleHUDManager>("It").manualStartOrStopVehicle(false, game[Character]);
        game.Run(0.2);
        Assert.False(game["It/Cockpit/Glass"].IsActive);
    }

    /// <summary>Also one that floats over it.</summary>
    [Theory]
    [InlineData("motorbike")]
    [InlineData("hovercraft")]
    [InlineData("hoverboard")]
    public void APlateThrowsIt(string template)
    {
        using TestGame game = OnALongRoad(template, """
             }, { "name": "There", "position": [0, 0, 60] }, { "template": "jump-plate", "position": [0, 0, 15],
            "jumpPlatform": { "useWithVehicles": true, "targetPosition": "There" }
            """);
        // The text handed over closes the vehicle's object itself and opens two more; its last
        // brace is left out because OnALongRoad adds it. The vehicle starts at a height of 0.2 m,
        // so 4 m is out of reach without a throw.
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => game["It"].Transform.Position.Y > 4f, atMost: 6);
    }

    /// <summary>He stands in its way, and is thrown down as anybody would be; the car rolls out.</summary>
    [Fact]
    public void WhoDrivesFromAfarAndRunsHimselfOverIsNotShovedAlong()
    {
        using TestGame game = OnALongRoad("car", "", isRemote: true);
        Transform driver = game[Character].Transform;
        // He is moved 18 m ahead into the lane of the car he steers, which started at zero.
        driver.Position = new Vector3(0f, 0f, 18f);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => driver.Object.Get<playerController>() is { playerOnGround: false, driving: false }, atMost: 8);
        game.Run(2);
        // W is still held during the two seconds, so a driver pushed along by the bumper would end
        // well beyond 24 m.
        Assert.InRange(driver.Position.Z, 16f, 24f);
    }

    /// <summary>
    /// Gives a running vehicle named "It" on a road that reaches from z = -100 to 1900 with its
    /// surface at zero height. The text in "more" goes in right after the position, so it must
    /// begin with a comma or close the object. The caller disposes the game.
    /// </summary>
    private static TestGame OnALongRoad(string template, string more, bool isRemote = false)
    {
        TestGame game = TestGame.FromObjects($$"""
            { "name": "Road", "position": [0, -0.5, 900], "solid": { "size": [60, 1, 2000], "material": "concrete" } },
            { "template": "{{template}}", "name": "It", "position": [0, 0.2, 0]{{more}} },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        game.Run(0.5);
        IKDrivingSystem seats = game.Get<IKDrivingSystem>("It/Seats");
        // Set before the driver is handed over, so that seating him already goes by it.
        seats.setCanBeDrivenRemotelyState(isRemote);
        seats.setDriverExternally(game[Character]);
        game.Run(0.5);
        return game;
    }
}
