/*
 * Checks how the camera rig follows the character and what may turn it or bring it nearer. The
 * constructor loads one level and keeps its rig and character, which the tests drive through keys,
 * the mouse or the rig's own methods. Time is passed in frames where a single step matters and in
 * seconds where only the outcome does. The last test loads a level of its own, since it needs a
 * character with pistols.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whom the rig follows, and who turns it.</summary>
public sealed class FollowTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("camera-views");
    private readonly playerCamera rig;
    private readonly Transform player;

    public FollowTests()
    {
        rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        player = game["Game/Players/Player 1/Character"].Transform;
        game.Run(0.2);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void LooksAtTheDeadWhereTheyLieAndCatchesUpWithTheRevivedWhoRunOff()
    {
        // With followHips the rig goes to the body's hips rather than to the character's own
        // position, which need not be where the body lies.
        rig.death(true, followHips: true);
        game.Run(2);
        Vector3 hips = player.Get<Animator>()!.Bone(HumanBone.Hips)!.Position;
        // The rig settles two thirds of a metre below the hips, not at them.
        Assert.True(Vector3.Distance(hips - new Vector3(0f, 2f / 3f, 0f), rig.Transform.Position) < 0.1f,
            $"the rig is at {rig.Transform.Position}");
        // Moved some 20 m away before reviving, to leave a gap that the rig has to close.
        player.Position = new Vector3(0f, 0f, -20f);
        rig.death(false, followHips: true);
        game.Frames(1);
        // After one frame most of the way must still be left. A rig that was simply set to the
        // character would already be at 0.
        Assert.True(Vector3.Distance(player.Position, rig.Transform.Position) > 5f, "the camera jumps to the revived");
        game.Hold(4, KeyCode.W);
        Assert.True(Vector3.Distance(player.Position, rig.Transform.Position) < 0.05f,
            $"{player.Position} is away from {rig.Transform.Position}");
    }

    /// <summary>Whoever rides on something that turns sees what it turns to, and stands upright again afterwards.</summary>
    [Fact]
    public void RidesAlong()
    {
        Transform ride = game.Scene.Create("Ride").Transform;
        // From here the rig takes its turning from the ride. The null below lets go of it, and the
        // tilt of 10° must then be gone.
        rig.setPlayerAndCameraParent(ride);
        ride.Rotation = Rotation.Euler(10f, 40f, 0f);
        game.Frames(2);
        Assert.Equal(40f, rig.Transform.EulerAngles.Y, 1f);
        rig.setPlayerAndCameraParent(null);
        Assert.Equal(0f, rig.Transform.EulerAngles.X, 0.01f);
    }

    [Fact]
    public void TurnsWhereAnAILooksAndNotWithTheMouse()
    {
        // Between stopOverride and startOverride the direction given to Rotate decides. The mouse
        // moves 400 to the left meanwhile and must not count.
        rig.stopOverride();
        rig.Rotate(Vector3.Normalize(new Vector3(1f, 0f, -0.2f)));
        game.Scene.Input.MoveMouseBy(new Vector2(-400f, 0f));
        game.Run(1.5);
        Assert.True(Maths.Angle(rig.Transform.Forward, rig.navMeshCurrentLookPos) < 1.5f, $"it looks to {rig.Transform.Forward}");
        rig.startOverride();
        float before = rig.Transform.EulerAngles.Y;
        game.Scene.Input.MoveMouseBy(new Vector2(-200f, 0f));
        game.Frames(2);
        // Shows that the mouse works again: 200 to the left turns the rig by more than 20° to the
        // left within two frames.
        Assert.True(Maths.AngleDifference(before, rig.Transform.EulerAngles.Y) < -20f);
    }

    [Fact]
    public void TheWheelGoesFromAfarIntoTheHeadAndOutAgain()
    {
        rig.moveCameraPositionWithMouseWheelActive = true;
        // True leads away from the player. Ten steps end at an offset of -3.9 behind him, the
        // known start for counting the way back.
        for (int i = 0; i < 10; i++)
        {
            rig.inputMoveCameraCloserOrFartherFromPlayer(true);
        }

        Assert.Equal(-3.9f, rig.lerpState.camPositionOffset.Z, 0.001f);
        // The check comes before each step, so the first ten may not reach the head and the
        // eleventh has to.
        for (int i = 0; i < 11; i++)
        {
            Assert.False(rig.isFirstPersonActive());
            rig.inputMoveCameraCloserOrFartherFromPlayer(false);
        }

        Assert.True(rig.isFirstPersonActive());
        rig.inputMoveCameraCloserOrFartherFromPlayer(true);
        Assert.False(rig.isFirstPersonActive());
    }

    /// <summary>A level can forbid another view, and over the shoulder one aims from there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void KeysThatBringTheViewNearerRespectWhatForbidsAnotherView(bool isAiming)
    {
        // Two things keep the view out of the head: aiming over the shoulder, or a level that
        // forbids the change. One is set up per case.
        if (isAiming)
        {
            rig.activateAiming();
        }
        else
        {
            rig.enableOrDisableChangeCameraView(false);
        }

        // Fourteen presses is also the limit within which the free view has to reach the head in
        // the test with keys further down, so a view that could get there would have.
        for (int press = 0; press < 14; press++)
        {
            game.Tap(KeyCode.Equals);
            game.Frames(1);
        }

        Assert.False(rig.isFirstPersonActive());
        Assert.True(rig.lerpState.camPositionOffset.Z < -0.1f, "the camera is in the head");
    }

    /// <summary>In the air one may look anywhere; after landing the view walks back instead of jumping.</summary>
    [Fact]
    public void ThePitchWalksBackIntoItsLimitsAfterALanding()
    {
        // Lifts the limit for the air before leaving the ground, or 115° would not be allowed to
        // stand.
        rig.sethorizontalCameraLimitActiveOnAirState(false);
        rig.onGroundOrOnAir(false);
        rig.setLookAngleValue(new Vector2(0f, 115f));
        game.Frames(1);
        Assert.Equal(115f, rig.lookAngle.Y);
        rig.onGroundOrOnAir(true);
        // Four frames take 20° off, from 115 to 95. Five more would lead to 70, but the walk stops
        // at 75, which is the limit on the ground.
        game.Frames(4);
        Assert.Equal(95f, rig.lookAngle.Y, 0.1f);
        game.Frames(5);
        Assert.Equal(75f, rig.lookAngle.Y, 0.1f);
    }

    [Fact]
    public void KeysBringTheViewUpToThePlayersOwnEyesAndAwayAgain()
    {
        float usual = rig.lerpState.camPositionOffset.Z;
        game.Tap(KeyCode.Minus);
        Assert.True(rig.lerpState.camPositionOffset.Z < usual - 0.2f);
        // Stops as soon as the head is reached, as further presses would say nothing more; the
        // count keeps a view that never arrives from looping for ever.
        for (int press = 0; press < 14 && !rig.isFirstPersonActive(); press++)
        {
            game.Tap(KeyCode.Equals);
            game.Frames(1);
        }

        Assert.True(rig.isFirstPersonActive());
        game.Run(0.5);
        game.Tap(KeyCode.Minus);
        game.Run(1);
        Assert.False(rig.isFirstPersonActive());
        // The view returns to about where it was, not exactly: the distance goes in steps, so 0.35
        // of difference is allowed.
        Assert.Equal(usual, rig.lerpState.camPositionOffset.Z, 0.35f);
    }

    /// <summary>
    /// Returning behind the character is for those who do nothing, not for those who wait with an aimed weapon or look closer.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Mouse1)]
    [InlineData(KeyCode.Z)]
    public void WhoeverAimsKeepsHisView(KeyCode key)
    {
        using TestGame game = TestGame.Load("pair-of-pistols");
        // This game and rig hide the fields of the same names, which belong to the other level.
        game.Run(0.5);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        // Turns on the return behind the character, after 1 s without input and at a speed that
        // would be plain to see.
        rig.useSmoothCameraRotation = rig.useSmoothCameraRotationThirdPerson = rig.resetCameraRotationAfterTime = true;
        (rig.timeToResetCameraRotation, rig.resetCameraRotationSpeed) = (1f, 10f);
        game.Scene.Input.Press(key);
        game.Run(1);
        // Raises the view in twenty small moves, so that it is clearly off the level to which a
        // return would bring it.
        for (int i = 0; i < 20; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(0f, 10f));
            game.Frames(1);
        }

        game.Run(0.5);
        float height = rig.pivotCameraTransform!.Forward.Y;
        Assert.True(height > 0.1f, $"he looks at {height}");
        // Waits twice the time set for the return. A view that did go back would have lost its
        // height by then.
        game.Run(2);
        Assert.Equal(height, rig.pivotCameraTransform.Forward.Y, 0.02f);
    }
}
