/*
 * Turns the player's view by mouse, by manual input values or by calls to the camera rig, and
 * reads the result from the main camera's own rotation. xUnit makes a new instance for each test
 * case, so the constructor loads a game for that case alone and runs it for 0.2 seconds before a
 * test sets its input. Each test then advances the game by frames or seconds and compares Yaw,
 * Pitch or a field of the rig.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Turning the view by stick and mouse.</summary>
public sealed class LookTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("camera-views");
    private readonly playerInputManager input;
    private readonly Transform view;

    public LookTests()
    {
        input = game.Get<playerInputManager>("Game/Players/Player 1/Character");
        view = game.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera").Transform;
        game.Run(0.2);
    }

    /// <summary>
    /// Signed degrees from 0, so a view slightly to the other side reads -10 instead of 350. The
    /// value jumps where a half turn is passed, which is why some tests take the AngleDifference of
    /// two readings.
    /// </summary>
    private float Yaw => Maths.AngleDifference(0f, view.EulerAngles.Y);

    private float Pitch => Maths.AngleDifference(0f, view.EulerAngles.X);

    public void Dispose() => game.Dispose();

    /// <summary>He looks round for who did it. The dead see nothing any more.</summary>
    [Theory]
    [InlineData(false, 20f, 180f)]
    [InlineData(true, 0f, 1f)]
    public void WhoeverIsKnockedOverLooksRound(bool dies, float least, float most)
    {
        input.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.Run(0.5);
        // playerIsDead is already true for somebody merely knocked over, so this holds in both
        // cases. Only killCharacter makes the difference for the view.
        Assert.True(input.playerIsDead);
        if (dies)
        {
            input.Get<health>()!.killCharacter();
            game.Run(0.2);
        }

        float before = Yaw;
        for (int i = 0; i < 10; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(10f, 0f));
            game.Frames(1);
        }

        Assert.InRange(MathF.Abs(Maths.AngleDifference(before, Yaw)), least, most);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void AStickTurnsTheViewAtTheSameEvenSpeedAtAnyFrameRate(int framesPerSecond)
    {
        game.FrameLength = 1.0 / framesPerSecond;
        input.manualControlActive = true;
        input.manualMouseHorizontalInput = 1f;
        input.manualMouseVerticalInput = -0.1f;
        float pitch = Pitch;
        for (int i = 0; i < framesPerSecond; i++)
        {
            // Measured frame by frame, because a whole second at 250 degrees would pass the half
            // turn and read as -110. At 30 frames each step is 8.33 degrees, at 144 it is 1.74.
            float before = Yaw;
            game.Frames(1);
            Assert.Equal(250f / framesPerSecond, Maths.AngleDifference(before, Yaw), 0.05f);
        }

        // A tenth of the full push gives 30 degrees in a second, thus 300 for a full one. That is
        // more than the way to either limit, so the next two readings are the limits themselves.
        Assert.Equal(pitch + 30f, Pitch, 0.1f);
        input.manualMouseVerticalInput = -1f;
        game.Run(1);
        Assert.Equal(75f, Pitch, 0.1f);
        input.manualMouseVerticalInput = 1f;
        game.Run(1);
        Assert.Equal(-65f, Pitch, 0.1f);
    }

    /// <summary>
    /// In the air one may look farther than on the ground. After the landing the view comes back, whichever way the hand pushes on.
    /// </summary>
    [Theory]
    [InlineData(-1f, 75f)]
    [InlineData(1f, -65f)]
    public void AfterAJumpNoHandTurnsTheViewOverHeadOrHeels(float push, float limit)
    {
        input.manualControlActive = true;
        input.manualMouseVerticalInput = push;
        game.Run(1);
        Assert.Equal(limit, Pitch, 0.1f);
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        game.Tap(KeyCode.Space);
        // Right after the tap he still stands, so waiting only for the ground would end at once.
        // The jump has to be seen first.
        game.RunUntil(() => !rig.onGround);
        game.RunUntil(() => rig.onGround);
        float outside = MathF.Abs(rig.lookAngle.Y);
        for (int i = 0; i < 50; i++)
        {
            game.Frames(1);
            Assert.InRange(MathF.Abs(rig.lookAngle.Y), 0f, outside + 0.1f);
        }

        Assert.Equal(limit, Pitch, 0.1f);
        // At 300 degrees a second this short push back is worth about 30. Had the rig gone on
        // counting the push beyond the limit, the view would not move yet.
        input.manualMouseVerticalInput = -push;
        game.Run(0.1);
        Assert.True(MathF.Abs(Pitch) < MathF.Abs(limit) - 10f, "the view is stuck");
    }

    /// <summary>Frames may have no physics step, or several: the way of the hand still counts once.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void AHandOnTheMouseTurnsTheViewEquallyFarAtAnyFrameRateAndAtOnce(int framesPerSecond)
    {
        game.FrameLength = 1.0 / framesPerSecond;
        const int pixels = 480;
        for (int i = 0; i < framesPerSecond / 2; i++)
        {
            float before = Yaw;
            // Half a second of frames shares the 480 pixels: 15 frames of 32 at 30 a second, 72 of
            // 6.67 at 144. Together they make 100 degrees, so even the smallest step turns about
            // 1.4.
            game.Scene.Input.MoveMouseBy(new Vector2(pixels * 2f / framesPerSecond, 0f));
            game.Frames(1);
            Assert.True(Maths.AngleDifference(before, Yaw) > 0.5f, "the picture doesn't show the hand's last move");
        }

        float turned = Yaw;
        Assert.Equal(100f, turned, 0.5f);
        game.Frames(5);
        Assert.Equal(turned, Yaw, 0.01f);
    }

    [Fact]
    public void SlowMotionDoesNotSlowTheView()
    {
        game.Scene.Time.Scale = 0.2f;
        game.Scene.Time.StepLength = 0.004f;
        input.manualControlActive = true;
        input.manualMouseHorizontalInput = 0.5f;
        // Half a push is worth 125 degrees a second. Were the view tied to the scaled time, it
        // would reach only 25.
        game.Run(1);
        Assert.Equal(125f, Yaw, 0.5f);
    }

    [Fact]
    public void WhatSlowedTheViewForAWhileGivesItsSpeedBack()
    {
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        float usual = rig.thirdPersonHorizontalRotationSpeed;
        rig.changeRotationSpeedValue(1f, usual * 0.5f);
        rig.setOriginalRotationSpeed();
        Assert.Equal(usual, rig.thirdPersonHorizontalRotationSpeed);
    }

    /// <summary>Whoever lets the key go after gravity has come back doesn't roll on the next time he floats.</summary>
    [Fact]
    public void ARollEndsWithItsKeyWhereverOneIs()
    {
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        rig.setZeroGravityModeOnState(true);
        rig.inputMoveSetRotateToLeftState(true);
        Assert.Equal(1f, rig.targetForwardRotationAngle);
        // The mode ends while the key is down, so the release arrives when floating is already
        // over and must still clear the angle.
        rig.setZeroGravityModeOnState(false);
        rig.inputMoveSetRotateToLeftState(false);
        Assert.Equal(0f, rig.targetForwardRotationAngle);
    }

    [Fact]
    public void ReturnsBehindTheCharacterWhenAsked()
    {
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        game.Scene.Input.MoveMouseBy(new Vector2(400f, 120f));
        game.Frames(2);
        Assert.InRange(Yaw, 60f, 100f);
        rig.inputResetCameraRotation();
        game.Run(1);
        Assert.InRange(Yaw, -1f, 1f);
        Assert.InRange(Pitch, -1f, 1f);

        // And is the player's again.
        game.Scene.Input.MoveMouseBy(new Vector2(200f, 0f));
        game.Frames(2);
        Assert.True(Yaw > 30f);
    }
}
