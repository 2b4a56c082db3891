/*
 * Builds small scenes in which a device is set up differently from usual, and checks what the
 * player gets to see of it. The options are a console that hides the weapon's camera, a lift that
 * begins at an upper floor, a swinging raft that is switched on late, and a dispenser that is out
 * of order. Options are set in the scene's text or before the first frame runs, except where
 * switching one on later is the point.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a level may choose for a device, where it does something other than usual.</summary>
public sealed class DeviceOptionTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>Also when it is put away in the same moment: no picture of it stays over the device.</summary>
    [Fact]
    public void ADeviceCanHideTheWeaponBeforeTheEyes()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player/Character/Weapons/Rifle": { "IKWeaponSystem": { "weaponEnabled": true } } } },
            { "template": "console-desk", "name": "Console", "position": [0, 0, 1.6], "moveCameraToDevice": { "disableWeaponsCamera": true } },
            """);
        game.Run(1);
        game.Tap(KeyCode.V);
        game.Tap(KeyCode.H);
        game.Run(2);
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Character);
        // The weapon's camera has to be on before the console is used, or finding it off
        // afterwards would prove nothing.
        Assert.True(weapons.weaponsCamera!.Enabled);
        game.Tap(KeyCode.E);
        // Two frames are enough: the camera must go off as the use begins, and not when the view
        // has arrived at the console.
        game.Frames(2);
        Assert.True(game.Get<playerController>(Character).usingDevice);
        Assert.False(weapons.weaponsCamera.Enabled);
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(2);
        Assert.True(weapons.weaponsCamera.Enabled && weapons.isUsingWeapons());
    }

    /// <summary>Its doors open where the cabin is, and not before an empty shaft.</summary>
    [Fact]
    public void ALiftMayWaitUpstairs()
    {
        using var game = TestGame.Load("lifts");
        elevatorSystem lift = game.Scene.Find<elevatorSystem>()!;
        // This is set before the first frame, so that the lift takes it for its starting floor and
        // stands exactly at that floor's position half a second later.
        lift.currentFloor = 1;
        game.Run(0.5);
        Assert.Equal(lift.floors[1].floorPosition!.Position, lift.Transform.Position);
        lift.callElevator(lift.floors[0].floorButton!);
        // The wait ends at the first opening of the cabin door. Had it opened upstairs before
        // leaving, the height checked next would be that of floor 1.
        game.RunUntil(() => lift.insideElevatorDoor!.Get<doorSystem>()!.isDoorOpened());
        Assert.Equal(lift.floors[0].floorPosition!.Position.Y, lift.Transform.Position.Y, 0.01f);
    }

    /// <summary>It doesn't leap to the end of its way, and throws nobody off who has pulled the lever.</summary>
    [Fact]
    public void WhatIsSetSwingingBeginsWhereItStands()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Raft", "position": [5, 1, 0], "solid": { "size": [2, 0.3, 2] }, "moveObject": { "speed": 2, "moveAmount": 2, "movementEnabled": false } },
            """);
        Transform raft = game["Raft"].Transform;
        game.Run(1);
        // While it is switched off, the raft keeps the height of 1 m that the scene gave it.
        Assert.Equal(1f, raft.Position.Y, 0.001f);
        game.Get<moveObject>("Raft").enableMovement();
        float last = raft.Position.Y, least = last, most = last;
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            // A leap to either end would be a step of 1 m, and 5 cm is the most that one frame may
            // make.
            Assert.Equal(last, raft.Position.Y, 0.05f);
            last = raft.Position.Y;
            (least, most) = (MathF.Min(least, last), MathF.Max(most, last));
        }

        // A moveAmount of 2 is the whole breadth of the swing: from its start at 1 m the raft goes
        // down to 0 m and up to 2 m. The two errors are added up and must stay below 0.02 m
        // together.
        Assert.Equal((0f, 2f), (least, most), static (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.02f);
    }

    /// <summary>
    /// Using a dispenser that is switched off must be answered with words on the player's display,
    /// not with silence.
    /// </summary>
    [Fact]
    public void ADispenserThatIsOffSaysSo()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "dispenser", "position": [0, 0, 1.8], "objectDistributorSystem": { "distributorEnabled": false } },
            """);
        game.Run(0.6);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.Equal("Dispenser is out of order", game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);
    }
}
