/*
 * Checks locked views that the player may turn, shift or zoom, and what ends such a change: time,
 * another view, an aim, an open menu or a dash. Most tests use the "look-around" level, where the
 * character's place chooses the view, feed in mouse or keys, and read the eye's yaw, position and
 * lens. The dash test loads another level, and the tilt test writes its own scene as text.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Standing cameras that give way to the player's hand.</summary>
public sealed class LookAroundTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("look-around");
    private readonly playerCamera rig;

    public LookAroundTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.3);
    }

    private Transform Eye => rig.mainCamera!.Transform;

    /// <summary>
    /// Signed, so a view to the left reads as -90 and not as 270.
    /// </summary>
    private float Yaw => Maths.AngleDifference(0f, Eye.EulerAngles.Y);

    public void Dispose() => game.Dispose();

    [Fact]
    public void TurnsAsFarAsItMayAndReturnsByItself()
    {
        Look(60);
        game.Run(1);
        // The 1200 units of mouse movement ask for far more than the view allows, so it stops at
        // 20 degrees. It still holds that a second later and has returned only after two more.
        Assert.Equal(20f, Yaw, 0.2f);
        Assert.Equal(0f, game["Player/Character"].Transform.EulerAngles.Y, 0.1f);
        game.Run(2);
        Assert.Equal(0f, Yaw, 1f);
        game.Hold(1, KeyCode.Period);
        Assert.Equal(90f, Yaw, 2f);
    }

    [Fact]
    public void MovesAsideAndZooms()
    {
        // This place belongs to a second view, which looks along -X.
        game["Player/Character"].Transform.Position = new Vector3(0f, 0f, 4f);
        game.Run(0.3);
        Assert.Equal(-90f, Yaw, 0.1f);
        game.Tap(KeyCode.Z);
        Look(60);
        game.Run(0.6);
        Assert.Equal(25f, rig.mainCamera!.FieldOfView);
        // In this view the mouse shifts the eye instead of turning it. Sideways is along Z here,
        // so Z moves away from 3 while X stays at 9.
        Assert.True(MathF.Abs(Eye.Position.Z - 3f) > 1.9f, $"the camera is at {Eye.Position}");
        Assert.Equal(9f, Eye.Position.X, 0.01f);
        game["Player/Character"].Transform.Position = Vector3.Zero;
        game.Run(0.3);
        Assert.Equal(60f, rig.mainCamera.FieldOfView);
        Assert.Equal(0f, Yaw, 0.1f);
    }

    [Fact]
    public void AfterAnAimTheNextPressDrawsNearAgain()
    {
        game["Player/Character"].Transform.Position = new Vector3(0f, 0f, 4f);
        game.Run(0.3);
        game.Tap(KeyCode.Z);
        game.Run(0.6);
        rig.activateAiming();
        game.Run(0.3);
        rig.deactivateAiming();
        game.Run(0.6);
        // The aim has ended the zoom. If the view still counted as zoomed, the next press would
        // widen it and the last check would find 60.
        Assert.Equal(60f, rig.mainCamera!.FieldOfView);
        game.Tap(KeyCode.Z);
        game.Run(0.6);
        Assert.Equal(25f, rig.mainCamera.FieldOfView);
    }

    [Fact]
    public void BehindTheOpenBagNothingDrawsNear()
    {
        game["Player/Character"].Transform.Position = new Vector3(0f, 0f, 4f);
        game.Run(0.3);
        game.Tap(KeyCode.Tab);
        game.Run(0.3);
        // Makes sure the menu is open, as otherwise a zoom that failed for another reason would
        // pass.
        Assert.True(game.Get<menuPause>("Player/HUD").playerMenuActive);
        game.Tap(KeyCode.Z);
        game.Run(0.6);
        Assert.Equal(60f, rig.mainCamera!.FieldOfView);
    }

    /// <summary>He came in a sprint, in which his own view is wider.</summary>
    [Fact]
    public void ADashLeavesTheViewAsWideAsItIs()
    {
        using TestGame other = TestGame.Load("fixed-views");
        playerCamera own = other.Scene.Find<playerCamera>()!;
        other.Run(0.5);
        playerController who = other.Get<playerController>("Player/Character");
        (who.airDashEnabled, who.changeCameraFovOnDash, who.cameraFovOnDash, who.cameraFovOnDashSpeed) = (true, true, 80f, 60f);
        // Widened before the view is entered, so there is a sprint width to which the dash could
        // wrongly return.
        own.changeCameraFov(true);
        other.Run(0.5);
        lockedCameraSystem views = other.Scene.Find<lockedCameraSystem>()!;
        views.getPlayerGameObject(own.playerControllerGameObject);
        views.setCameraTransform(views.lockedCameraList[0].cameraTransformList[0].cameraPosition!.Object);
        other.Run(1.5);
        // Measured inside the view, since this is the width that must come back.
        float width = own.mainCamera!.FieldOfView;
        // The jump comes first so that the dash happens in the air.
        other.Tap(KeyCode.Space);
        other.Run(0.2);
        who.doAirDash();
        other.Run(0.1);
        Assert.NotEqual(width, own.mainCamera.FieldOfView);
        other.Run(3);
        Assert.Equal(width, own.mainCamera.FieldOfView, 0.1f);
    }

    /// <summary>A level may tilt the eye, the axis or the whole view, and the player stands in the middle of the picture.</summary>
    [Theory]
    [InlineData(38, 0, 0)]
    [InlineData(0, 38, 0)]
    [InlineData(0, 0, 38)]
    public void ATiltedViewThatTurnsGoesOnLookingThere(int eyeTilt, int axisTilt, int viewTilt)
    {
        // Each tilt is tried with both ways of turning, in a game of its own. The locals game and
        // rig hide the fields of the same name, so the level from the constructor plays no part.
        foreach (string turns in (string[])["lookAtPlayerPosition", "cameraCanRotate"])
        {
            using TestGame game = TestGame.FromObjects($$"""
                { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
                {
                  "name": "Yard", "position": [0, 8, -9], "rotation": [{{viewTilt}}, 0, 0],
                  "children": [{ "name": "Axis", "rotation": [{{axisTilt}}, 0, 0], "children": [{ "name": "Eye", "rotation": [{{eyeTilt}}, 0, 0] }] }],
                },
                {
                  "name": "Views",
                  "lockedCameraSystem": { "lockedCameraList": [{ "name": "Yard", "cameraTransformList": [{
                    "axis": "Yard/Axis", "cameraPosition": "Yard/Axis/Eye", "startGameWithThisView": true,
                    "playerForView": "Game/Players/Player/Character", "{{turns}}": true, "lookAtPlayerPositionSpeed": 5,
                  }] }] },
                },
                """);
            game.Run(1.5);
            playerCamera rig = game.Scene.Find<playerCamera>()!;
            Transform eye = rig.mainCamera!.Transform;
            Vector3 chest = rig.playerControllerManager!.Transform.Position + Vector3.UnitY;
            // The eye hangs at height 8 and 9 back. For a player at the origin the chest is 7
            // lower, and atan(7/9) is about 38 degrees, the tilt in each row. Applying a tilt
            // twice or dropping it would miss by far more than 6.
            Assert.InRange(Maths.Angle(eye.Forward, chest - eye.Position), 0f, 6f);
        }
    }

    /// <summary>
    /// Spreads the movement over single frames, 20 units to the right in each, as a hand would,
    /// instead of one jump.
    /// </summary>
    private void Look(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(20f, 0f));
            game.Frames(1);
        }
    }
}
