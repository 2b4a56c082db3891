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

        Assert.True(IsSeen(game));
        game.Tap(KeyCode.E);
        game.Run(2.5);
        Assert.True(game.Get<playerController>(Character).driving);
        Assert.False(IsSeen(game));
        game.Tap(KeyCode.E);
        game.Run(2);
        Assert.True(IsSeen(game));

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
        foreach (vehicleCameraController.vehicleCameraStateInfo view in views.vehicleCameraStates)
        {
            (view.smoothTransition, view.useNewCameraFov, view.newCameraFov) = (false, true, 100f);
        }

        views.changeCameraPosition();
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
        game.RunUntil(() =>
        {
            guns.chooseNextWeapon();
            return guns.currentWeapon!.Name == "Catapult";
        });
        int loads = guns.currentWeapon!.clipSize;
        game.Tap(KeyCode.Mouse0);
        game.Frames(3);
        guns.Object.SetActive(false);
        game.Frames(3);
        guns.Object.SetActive(true);
        game.Run(2);
        game.Tap(KeyCode.Mouse0);
        game.RunUntil(() => guns.currentWeapon.clipSize < loads);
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
        KeyCode key = game.Scene.Find<inputManager>()!.multiAxesList.SelectMany(static group => group.axes)
            .First(static action => action.Name == "Self-Destruct").key;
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
        game.Run(1.5);
        Assert.False(car.destroyed);
        car.activateSelfDestruction();
        game.Run(1.3);
        Assert.True(car.destroyed);
    }

    /// <summary>Only an empty one: whoever sits in it would die each time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACountdownGoesOnInALoadedGame(bool isDriven)
    {
        using var game = TestGame.LoadToSave("vehicle-damage");
        if (isDriven)
        {
            game["Cart"].GetInChildren<IKDrivingSystem>()!.setDriverExternally(game["Game/Players/Player 1/Character"]);
            game.Run(0.5);
        }

        game.Get<vehicleHUDManager>("Cart").activateSelfDestruction();
        game.Run(0.2);
        game.SaveAndLoad();
        game.Run(0.3);
        vehicleHUDManager cart = game.Get<vehicleHUDManager>("Cart");
        Assert.Equal((!isDriven, false), (cart.selfDestructionActivated, cart.destroyed));
    }
}
