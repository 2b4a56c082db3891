/*
 * Checks the named views of the camera rig: aiming, zoom, first person, crouching and stepping
 * back. Some tests move the character onto a carpet that changes the view and off again, others
 * call the rig directly. Both then run the game and compare the camera's place, its field of view
 * or the name of the current state. The camera glides between views, so the time that runs before
 * a check is part of what is tested.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Each carpet of the room has its view.</summary>
public sealed class ViewTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("camera-views");
    private readonly playerCamera rig;
    private readonly Camera camera;
    private readonly Transform pivot;

    public ViewTests()
    {
        rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        camera = game.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera");
        pivot = game["Game/Players/Player 1/Camera Rig/Pivot"].Transform;
        game.Frames(1);
    }

    /// <summary>
    /// In the pivot's own space, so it doesn't matter where the character stands or looks. Negative
    /// Z is behind him.
    /// </summary>
    private Vector3 Place => pivot.ToLocalPoint(camera.Transform.Position);

    public void Dispose() => game.Dispose();

    [Fact]
    public void AimsOverTheShoulder()
    {
        // The first picture already stands where it shall.
        Assert.True(Vector3.Distance(new Vector3(0.35f, 0f, -2.9f), Place) < 0.01f, $"the camera is at {Place}");
        Assert.Equal(60f, camera.FieldOfView);
        StepOnto("Aim");
        game.Run(1);
        // Halfway from 60 to 40 after one second: the field of view has to glide and not jump.
        // After the second one it has arrived exactly.
        Assert.Equal(50f, camera.FieldOfView, 1f);
        game.Run(1);
        Assert.Equal(40f, camera.FieldOfView);
        Assert.True(Vector3.Distance(new Vector3(0.5f, 0f, -1.3f), Place) < 0.01f, $"the camera is at {Place}");
        StepOff();
        // The way back is quicker: the same 20 degrees in one second.
        game.Run(1);
        Assert.Equal(60f, camera.FieldOfView);
    }

    [Fact]
    public void ZoomsInAndOutAndTurnsMoreSlowlyMeanwhile()
    {
        StepOnto("Zoom");
        // The exact value has to be reached within 0.37 seconds, so a glide that only comes closer
        // and closer would fail.
        game.RunUntil(() => camera.FieldOfView == 17f, atMost: 0.37);
        game.Scene.Input.MoveMouseBy(new Vector2(200f, 0f));
        game.Frames(2);
        Assert.Equal(20.8f, rig.Transform.EulerAngles.Y, 0.5f);
        StepOff();
        game.RunUntil(() => camera.FieldOfView == 60f, atMost: 0.37);
        Assert.False(rig.usingZoomOn);
    }

    [Fact]
    public void GoesIntoTheHeadAndOutAgain()
    {
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        StepOnto("First person");
        // His body is hidden for him as soon as he steps on the carpet, before the camera has
        // arrived in the head.
        Assert.False(player.SeesHimself());
        game.Run(1.5);
        Assert.True(rig.isCameraPlacedInFirstPerson());
        rig.crouch(true);
        Assert.Equal("First Person Crouch", rig.currentStateName);
        rig.crouch(false);
        StepOff();
        game.Run(1);
        Assert.True(player.SeesHimself());
        Assert.InRange(Place.Z, -3f, -2.8f);
    }

    [Fact]
    public void WhoeverAimsCrouchingSeesAsBeforeAfterwards()
    {
        rig.crouch(true);
        string before = rig.currentStateName;
        rig.activateAiming();
        // Aiming has to change the state, or finding the old one afterwards would prove nothing.
        Assert.NotEqual(before, rig.currentStateName);
        rig.deactivateAiming();
        Assert.Equal(before, rig.currentStateName);
    }

    /// <summary>A zone may change the view of whoever aims; the weapon is lowered a moment later.</summary>
    [Fact]
    public void WhoeverGoesIntoTheHeadWhileAimingSeesFromThere()
    {
        rig.activateAiming();
        game.Run(0.5);
        rig.changeCameraToThirdOrFirstView(true);
        // Ending the aim usually brings back the view from before it. Here a newer choice was made
        // meanwhile, and that one has to win.
        rig.deactivateAiming();
        game.Run(1);
        Assert.True(rig.isCameraPlacedInFirstPerson());
    }

    /// <summary>A view chosen while zoomed in ends the zoom, and brings its own field of view.</summary>
    [Fact]
    public void AimingEndsTheZoom()
    {
        rig.setZoom(true);
        game.Run(0.5);
        rig.activateAiming(otherPowers.sideToAim.Left);
        game.Run(0.5);
        Assert.False(rig.usingZoomOn);
        // The field of view of aiming to the left, neither that of the zoom nor the usual 60.
        Assert.Equal(45f, camera.FieldOfView);
    }

    /// <summary>
    /// As near to nothing as a view can go: it arrives there, whatever the length of a frame, and still tells what is in its middle.
    /// </summary>
    [Fact]
    public void AViewAngleOfNothingIsReached()
    {
        rig.playerCameraStates.ForEach(static state => state.initialFovValue = 0f);
        // Short frames make the steps small, which is where a glide might never quite arrive.
        game.FrameLength = 1 / 200.0;
        rig.activateAiming(otherPowers.sideToAim.Left);
        game.Run(2);
        // A point one metre straight ahead has to appear in the middle at depth 1, which shows
        // that the projection still works with so narrow a view.
        Vector3 ahead = camera.ToViewport(camera.Transform.Position + camera.Transform.Forward);
        Assert.True(Vector3.Distance(new Vector3(0.5f, 0.5f, 1f), ahead) < 0.01f, $"what is straight ahead stands at {ahead}");
        Assert.False(rig.fieldOfViewChanging);
        // Zero was asked for, but the camera stops at 1.
        Assert.Equal(1f, camera.FieldOfView);
        // A NaN or an infinity in any component carries through the squares and the sum, so one
        // check covers both values.
        Assert.True(float.IsFinite(rig.Transform.Rotation.LengthSquared() + camera.Transform.Position.LengthSquared()));
    }

    [Fact]
    public void StepsBackToSeeMoreButNotWhileAiming()
    {
        StepOnto("Far");
        game.Run(1);
        Assert.Equal(-6f, Place.Z, 0.01f);
        StepOff();
        Assert.Equal("Third Person", rig.currentStateName);
        rig.activateAiming(otherPowers.sideToAim.Right);
        // Asking for the far view has no effect while he aims, and the state keeps its name.
        rig.moveAwayCamera();
        Assert.Equal("Aim Right", rig.currentStateName);
    }

    [Fact]
    public void SaysWhatIsMissingAndSwitchesItselfOff()
    {
        using var broken = new TestGame();
        // The rig is added to a bare object, so it has no camera to work with and has to name what
        // is missing.
        broken.ExpectError("playerCamera needs mainCamera", () => broken.Scene.Create("Rig").Add<playerCamera>());
    }

    [Fact]
    public void SaysWhichViewOrShakeIsUnknown()
    {
        game.ExpectError("no state called \"Third Persn\"", () => rig.setCameraState("Third Persn"));
        // An unknown name is reported and leaves the current view as it was.
        Assert.Equal("Third Person", rig.currentStateName);
        game.ExpectError("no state called \"Shaky\"", () => rig.setShakeCameraState(true, "Shaky"));
    }

    [Fact]
    public void ACarpetChangesTheViewOfWhoeverStepsOnIt()
    {
        using TestGame two = Party.OfTwo("camera-views", new Vector3(0f, 0f, -6f), new Vector3(-2f, 0f, 0f));
        // Only the second player was put on the carpet for zooming, so the first one's view must
        // not change.
        Assert.True(two.Get<playerCamera>("Game/Players/Player 2/Camera Rig").usingZoomOn);
        Assert.False(two.Get<playerCamera>("Game/Players/Player 1/Camera Rig").usingZoomOn);
    }

    /// <summary>
    /// Puts the character on the carpet without walking. Two frames let the carpet notice him, but
    /// the camera's glide has only begun, so callers run on before they measure it.
    /// </summary>
    private void StepOnto(string carpet)
    {
        game["Game/Players/Player 1/Character"].Transform.Position = game[carpet].Transform.Position;
        game.Frames(2);
    }

    /// <summary>
    /// Goes back to a spot without a carpet, which is also where the first of two players is placed
    /// above.
    /// </summary>
    private void StepOff()
    {
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -6f);
        game.Frames(2);
    }
}
