/*
 * Checks which way a character walks under free, locked and flat-world cameras, and when others
 * steer it. xUnit builds the class anew for each test, so each one starts with a fresh level and
 * the player at (0, 0, -25), from where the distances are measured. A test sets the camera, holds
 * keys for some simulated time and compares position or input state.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Forward is where the camera looks, whatever kind of camera it is.</summary>
public sealed class DirectionTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("on-foot");
    private readonly playerController player;

    public DirectionTests()
    {
        player = game.Scene.Find<playerController>()!;
        player.Transform.Position = new Vector3(0f, 0f, -25f);
        // Lets the new place take effect before a test turns the camera or presses a key.
        game.Run(0.1);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void WalksWhereTheCameraLooks()
    {
        player.getPlayerCameraGameObject()!.Transform.EulerAngles = new Vector3(0f, 90f, 0f);
        game.Hold(1, KeyCode.W);
        Vector3 way = player.Transform.Position - new Vector3(0f, 0f, -25f);
        // A yaw of 90 degrees looks along +X, so W has to lead there and hardly along Z.
        Assert.True(way.X > 2f && MathF.Abs(way.Z) < 0.5f, $"went {way}");
    }

    [Fact]
    public void StaysOnTheLineOfAFlatWorld()
    {
        // With this yaw W alone would lead along -X, off the line, and D leads along +Z, on it. W
        // stays down to the end, so each step tries to push him off.
        player.getPlayerCameraGameObject()!.Transform.EulerAngles = new Vector3(0f, -90f, 0f);
        player.set3dOr2_5dWorldType(movingOn3dWorld: false);
        player.setLockedCameraState(true, useTankControlsValue: false, useRelativeMovementToLockedCameraValue: false);
        game.Scene.Input.Press(KeyCode.W);
        game.Hold(1, KeyCode.D);
        Assert.True(player.Transform.Position.Z > -23f);
        for (int i = 0; i < 100; i++)
        {
            // Fifteen steps of 0.02 make 0.3 seconds one way, then 0.3 back. X is looked at after
            // each step, so a slip while turning shows too.
            game.Hold(0.02, i % 30 < 15 ? KeyCode.A : KeyCode.D);
            Assert.InRange(player.Transform.Position.X, -0.01f, 0.01f);
        }
    }

    [Fact]
    public void GlidesToRestFromASprintWithTankControls()
    {
        player.setLockedCameraState(true, useTankControlsValue: true, useRelativeMovementToLockedCameraValue: false);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.5);
        player.setRunnningState(true);
        game.Run(0.2);
        // W is still down when control is taken away, yet the input has to fade to exactly 0.
        player.smoothChangeScriptState(false);
        game.Run(0.6);
        Assert.Equal(0f, player.verticalInput);
    }

    [Fact]
    public void KeepsItsWayWhenALockedCameraLetsGoUntilTheStickIsReleased()
    {
        player.setLockedCameraState(true, false, false);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        player.setLockedCameraState(false, false, false);
        // The flag is set because W is held during the switch, and it has to go once W is let go.
        Assert.True(player.checkCameraDirectionFromLockedToFree);
        game.Run(0.5);
        Assert.Equal(0f, player.Transform.Position.X, 0.05f);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.5);
        Assert.False(player.checkCameraDirectionFromLockedToFree);
    }

    /// <summary>Vehicles, AI and scripted walks steer the character; what the player does meanwhile is still told.</summary>
    [Fact]
    public void GoesWhereOthersSteerIt()
    {
        playerInputManager input = player.Get<playerInputManager>()!;
        input.overrideInputValues(new Vector2(1f, 0f), true);
        game.Hold(1, KeyCode.W);
        Assert.Equal(new Vector2(0f, 1f), input.getAuxRawMovementAxis());
        Vector3 way = player.Transform.Position - new Vector3(0f, 0f, -25f);
        Assert.True(way.X > 2f && MathF.Abs(way.Z) < 0.5f, $"went {way}");

        input.overrideInputValues(Vector2.Zero, false);
        game.Hold(1, KeyCode.W);
        // The steered walk ended below -24.5, so this proves at least a metre along Z by the key.
        Assert.True(player.Transform.Position.Z > -23.5f);
    }
}
