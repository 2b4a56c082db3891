/*
 * Walks, teleports and steers a character through a loaded level and checks how the player's
 * camera passes between its free state and views that stand in the level. The constructor loads
 * the level, looks up camera and character and lets half a second run, and xUnit builds the class
 * anew for each test case, so changes to the scene do not leak. A view is entered by walking with
 * a key held, by StandAt, or by calling the camera or the view system directly. Along Z, the tests
 * count on -4 and 7.5 lying in locked views and on 2 lying in the free stretch between them.
 * Camera moves take time, so game time runs between a change and the check of its result.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Cameras that stand in the level, and the way there and back.</summary>
public sealed class LockedViewTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("fixed-views");
    private readonly playerCamera rig;
    private readonly Transform character;

    public LockedViewTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        character = game["Player/Character"].Transform;
        game.Run(0.5);
    }

    /// <summary>
    /// Read afresh at each use, so a test that wants to measure a movement must first keep the
    /// position or direction in a local.
    /// </summary>
    private Transform Eye => rig.mainCamera!.Transform;

    public void Dispose() => game.Dispose();

    /// <summary>To the sides the character turns on the spot, and forward is where it looks.</summary>
    [Fact]
    public void WithTankControlsTheKeysTurnAndDriveTheCharacter()
    {
        // Set on all views before the walk begins, so it does not matter which one the character
        // enters first.
        foreach (lockedCameraSystem.cameraElement list in game.Get<lockedCameraSystem>("Views").lockedCameraList)
        {
            list.cameraTransformList.ForEach(static view => view.useTankControls = true);
        }

        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => !rig.isCameraTypeFree());
        // Letting go and waiting a second separates the walk into the view from the turn measured
        // below.
        game.Scene.Input.Release(KeyCode.W);
        game.Run(1);
        Vector3 start = character.Position;
        game.Hold(0.6, KeyCode.D);
        float turned = character.EulerAngles.Y;
        // The heading is absolute, so the range counts on him having walked in along +Z, near 0
        // degrees. A turn to the left by 50 would read as -50 or 310 and fail either way.
        Assert.InRange(turned, 30f, 200f);
        Assert.InRange(Vector3.Distance(start, character.Position), 0f, 0.6f);
        Vector3 ahead = character.Forward;
        game.Hold(0.7, KeyCode.W);
        // A dot product of 0.8 allows about 37 degrees of deviation. That leaves room for the
        // drift during the turn, because the way is measured from where the turn began.
        Assert.True(Vector3.Dot((character.Position - start).Normalized(), ahead) > 0.8f);
    }

    /// <summary>Where the target stands leads nowhere in a picture from elsewhere.</summary>
    [Fact]
    public void WhoeverHeldATargetGoesWhereThePictureLeads()
    {
        game.Scene.Copy(game.Scene.Templates.Find("dummy")!, new Vector3(1f, 0f, 9f), Quaternion.Identity);
        game.Run(0.1);
        game.Tap(KeyCode.T);
        // Without a held target the rest would pass for the wrong reason, so this is checked
        // before he walks in.
        Assert.True(rig.lookingAtTarget);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => !rig.isCameraTypeFree());
        game.Scene.Input.Release(KeyCode.W);
        game.Run(1.5);
        Vector3 start = character.Position;
        game.Hold(0.6, KeyCode.W);
        Vector3 way = (character.Position - start).Normalized();
        // The eye's direction is flattened to the ground before it is normalized, since a camera
        // that looks down would otherwise never match a walking direction. Above 0.95 means within
        // about 18 degrees.
        Assert.True(Vector3.Dot(way, Eye.Forward.OnPlane(Vector3.UnitY).Normalized()) > 0.95f, $"he goes {way}");
    }

    /// <summary>Whoever walks on with the key held goes straight on through three views.</summary>
    [Fact]
    public void NoViewTurnsAHeldStick()
    {
        // The key stays down to the end of the test. Letting go would make the walk follow the new
        // picture, as FollowsTheNewViewAfterAPause shows.
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => !rig.isCameraTypeFree());
        Vector3 start = Eye.Position;
        game.Run(0.5);
        // Two distances prove a slide: after half a second the eye is more than 2 units from where
        // it began and still more than 1 from its goal. A jump would fail the second check.
        Assert.True(Vector3.Distance(start, Eye.Position) > 2f, "the camera slides");
        Assert.True(Vector3.Distance(game["Side/Axis/Eye"].Transform.Position, Eye.Position) > 1f, "and takes its time");
        Assert.True(game.Get<Light>("Lamp entered/Lamp").Enabled);
        Assert.False(game.Get<Light>("Lamp left/Lamp").Enabled);
        game.RunUntil(() => character.Position.Z > -1f);
        // By now the slide is over, so the eye must stand exactly on its place, without tolerance.
        Assert.Equal(game["Side/Axis/Eye"].Transform.Position, Eye.Position);
        Assert.Equal(0f, character.Position.X, 0.05f);
        game.RunUntil(() => rig.isCameraTypeFree());
        Assert.True(game.Get<Light>("Lamp left/Lamp").Enabled);
        Assert.InRange(Vector3.Distance(Eye.Position, character.Position), 2f, 4f);
        game.RunUntil(() => character.Position.Z > 10f);
        Assert.Equal(0f, character.Position.X, 0.05f);
        // Beyond the free stretch the next locked view has taken over, and 40 is the width of its
        // lens.
        Assert.Equal(40f, rig.mainCamera!.FieldOfView);
    }

    /// <summary>He comes back below the level's camera, and is to be seen there.</summary>
    [Fact]
    public void WhoLayThereInFirstPersonSeesHimselfAfterwards()
    {
        playerController player = character.Object.Get<playerController>()!;
        rig.changeCameraToThirdOrFirstView(true);
        game.Run(0.5);
        // He lies on the ground while the view changes, so first person has to be put aside during
        // the fall and not during normal play.
        player.healthManager!.killByButton();
        game.Run(1);
        lockedCameraSystem views = game.Get<lockedCameraSystem>("Views");
        // Names the player for whom the views are set. One call serves both setCameraTransform
        // calls in this test.
        views.getPlayerGameObject(player.Object);
        views.setCameraTransform(game["Side/Axis/Eye"]);
        game.Run(5);
        player.Get<ragdollActivator>()!.getUp();
        // Stops at the moment he can move again, when the body must already be visible to the
        // locked camera.
        game.RunUntil(() => player.canMove);
        Assert.True(!rig.firstPersonActive && player.SeesHimself());
        views.setCameraTransform(game["Home/Axis/Eye"]);
        game.Run(2);
        // Nobody asked for first person a second time, so the choice made at the start must have
        // outlasted the locked view.
        Assert.True(rig.firstPersonActive, "and plays on as before");
    }

    /// <summary>Once the key was let go, up on the screen is where the character goes.</summary>
    [Fact]
    public void FollowsTheNewViewAfterAPause()
    {
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => character.Position.Z > -3.5f);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(1);
        Vector3 before = character.Position;
        game.Hold(1, KeyCode.W);
        Vector3 way = character.Position - before;
        // The camera looks from the side, so up on the screen is -X here. The same key that led
        // him in along +Z now moves him more than 1 unit that way and hardly along Z.
        Assert.True(way.X < -1f && MathF.Abs(way.Z) < 0.3f, $"goes {way}");
    }

    /// <summary>
    /// Whoever walks in and out with the weapon raised aims with the mark inside, and with the middle of the picture outside.
    /// </summary>
    [Fact]
    public void TheAimGoesAlong()
    {
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        Element mark = game.Get<Element>("Player/HUD/Sights");
        game.Tap(KeyCode.H);
        game.RunUntil(() => weapons.carryingWeaponInThirdPerson);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.RunUntil(() => weapons.isAimingWeapons());
        // The mouse button is still held, so the raised weapon is carried into the view and,
        // further down, out of it again.
        StandAt(-4f);
        // Thirty frames of 30 units make 900 to the right, ample for the mark to pass the 100
        // demanded below.
        for (int i = 0; i < 30; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(30f, 0f));
            game.Frames(1);
        }

        game.Run(1);
        Assert.True(mark.Offset.X > 100f, $"the mark is at {mark.Offset}");
        Vector3 way = rig.pointTargetPosition - character.Position;
        // Height is taken out of the way to the aimed point, because the character turns only
        // about the upright axis in this comparison.
        Assert.InRange(Maths.Angle(way with { Y = 0f }, character.Forward), 0f, 15f);
        StandAt(2f);
        Assert.Equal(Vector2.Zero, mark.Offset);
    }

    /// <summary>Raised before the way out, or on it: over the shoulder is over the shoulder, not at the feet.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoAimsOnTheWayOutLooksOverHisShoulder(bool waits)
    {
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        game.Tap(KeyCode.H);
        game.RunUntil(() => weapons.carryingWeaponInThirdPerson);
        StandAt(-4f);
        // With waits, he is put outside for just four frames, so the button goes down while the
        // camera is still sliding back. Without it, he raises the weapon inside the view and takes
        // the aim out with him.
        if (waits)
        {
            character.Position = new Vector3(0f, 0f, 2f);
            game.Frames(4);
            Assert.True(rig.lockedCameraMoving);
        }

        game.Scene.Input.Press(KeyCode.Mouse1);
        game.RunUntil(weapons.isAimingWeapons);
        StandAt(2f);
        Assert.StartsWith("Aim", rig.currentStateName, StringComparison.Ordinal);
        // Shoulder height above ground at 0. An eye left at the feet would fall below 1.2.
        Assert.InRange(Eye.Position.Y, 1.2f, 2.2f);
        Assert.True(game.Get<playerController>("Player/Character").characterMeshGameObject!.IsActive);
        Vector3 ahead = Eye.Forward;
        game.Scene.Input.MoveMouseBy(new Vector2(200f, 0f));
        game.Run(0.5);
        Assert.True(Maths.Angle(ahead, Eye.Forward) > 20f, "the view is stuck");
        game.Scene.Input.Release(KeyCode.Mouse1);
        game.Run(1);
        Assert.Equal(rig.defaultThirdPersonStateName, rig.currentStateName);
    }

    /// <summary>Only a place in the level leads to a locked view.</summary>
    [Fact]
    public void ACameraThatBeginsLockedSaysSoAndIsFree()
    {
        rig.cameraType = playerCamera.typeOfCamera.locked;
        SceneObject? copy = null;
        // The copy is made while the field says locked, so it begins with that value and has to
        // report it. Its own state is checked below, after the first camera was set back.
        game.ExpectError("cameraType", () => copy = game.Scene.Copy(rig.Object, Vector3.Zero, Quaternion.Identity));
        rig.cameraType = playerCamera.typeOfCamera.free;
        Assert.True(copy!.Get<playerCamera>()!.isCameraTypeFree());
    }

    [Fact]
    public void FirstPersonStepsOutAndInAgain()
    {
        rig.changeCameraToThirdOrFirstView(true);
        StandAt(-4f);
        Assert.False(rig.isFirstPersonActive());
        Assert.True(game.Get<playerController>("Player/Character").characterMeshGameObject!.IsActive);
        StandAt(2f);
        Assert.True(rig.isFirstPersonActive());
        // First person counts as active before the eye has arrived, so the placement gets more
        // time than the flag.
        game.Run(1.5);
        Assert.True(rig.isCameraPlacedInFirstPerson());
        Assert.Equal(0f, Eye.LocalPosition.Length(), 0.03f);
    }

    /// <summary>
    /// A view that goes along rides on what carries the player; the next one stands where the level has it, wherever the ride goes.
    /// </summary>
    [Fact]
    public void ARideLeavesTheNextViewWhereItStands()
    {
        playerController rider = character.Get<playerController>()!;
        lockedCameraSystem.cameraAxis still = game.Get<lockedCameraSystem>("Views").lockedCameraList[0].cameraTransformList[0];
        // Shares axis and eye with the other view and differs in following the player, so a
        // different outcome can only come from that.
        var following = new lockedCameraSystem.cameraAxis
        {
            axis = still.axis,
            cameraPosition = still.cameraPosition,
            followPlayerPosition = true
        };
        Transform ride = game.Scene.Create("Ride").Transform;
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, following);
        rider.setPlayerAndCameraParent(ride);
        game.Run(0.2);
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, still);
        game.Run(1.2);
        rider.setPlayerAndCameraParent(null);
        // The ride leaves only after the player got off. A camera still attached to it would be
        // carried some 50 units away, far beyond the 0.01 allowed below.
        ride.Position = new Vector3(0f, 0f, 50f);
        game.Run(0.2);
        Assert.True(Vector3.Distance(still.cameraPosition!.Position, Eye.Position) < 0.01f, $"the camera is at {Eye.Position}");
    }

    [Fact]
    public void WhatAViewChangesAboutWalkingEndsWithIt()
    {
        playerController walker = character.Get<playerController>()!;
        lockedCameraSystem.cameraElement court = game.Get<lockedCameraSystem>("Views").lockedCameraList[0];
        (court.cameraTransformList[0].changeRootMotionActive, court.cameraTransformList[0].useRootMotionActive) = (true, false);
        StandAt(-4f);
        Assert.False(walker.useRootMotionActive);
        // Goes from one view straight to the other without a stop in the free stretch, so the
        // setting must come back at this change too.
        StandAt(7.5f);
        Assert.True(walker.useRootMotionActive);
    }

    /// <summary>Neither a weapon in the hand nor the distance that he chose before keeps anybody from stepping back afterwards.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OneKeyStepsBackAfterAViewAsBefore(bool wasFarAway)
    {
        game.Tap(KeyCode.H);
        game.RunUntil(() => game.Get<playerWeaponsManager>("Player/Character").carryingWeaponInThirdPerson);
        if (wasFarAway)
        {
            rig.moveAwayCamera();
        }

        StandAt(-4f);
        StandAt(2f);
        rig.moveAwayCamera();
        game.Run(1);
        // One call has to give 6 units behind him in both cases. A distance remembered from before
        // the view would make it act as the second press.
        Assert.Equal(-6f, rig.currentState.camPositionOffset.Z, 0.1f);
    }

    /// <summary>
    /// In a vehicle its own camera shows the picture; whoever gets out looks out of his own eyes, as he did when he got in.
    /// </summary>
    [Fact]
    public void WhoDrivesThroughAViewStaysInFirstPerson()
    {
        using TestGame drive = TestGame.Load("car");
        playerCamera driver = drive.Scene.Find<playerCamera>()!;
        driver.changeCameraToThirdOrFirstView(true);
        drive.GetIn<vehicleKind>(drive.Scene.Find<vehicleKind>()!.Object.Path);
        Transform axis = drive.Scene.Create("Axis").Transform;
        var view = new lockedCameraSystem.cameraAxis { axis = axis, cameraPosition = drive.Scene.Create("Eye", axis).Transform };
        // Locked and freed again while he drives, so both changes happen when the picture belongs
        // to the vehicle.
        driver.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, view);
        drive.Run(0.5);
        driver.setCameraToFreeOrLocked(playerCamera.typeOfCamera.free, view);
        drive.Run(0.5);
        drive.Tap(KeyCode.E);
        drive.RunUntil(() => !driver.driving, atMost: 3);
        drive.Run(1);
        Assert.True(driver.isCameraPlacedInFirstPerson());
    }

    [Fact]
    public void AZoneInsideChoosesTheViewForAfterwards()
    {
        StandAt(-4f);
        rig.changeCameraToThirdOrFirstView(true);
        // The wish is kept but not shown while the view lasts; it takes effect on the way out.
        Assert.False(rig.isFirstPersonActive());
        StandAt(2f);
        Assert.True(rig.isFirstPersonActive());
    }

    /// <summary>Running, aiming and the key for the view change nothing about a camera that stands somewhere.</summary>
    [Fact]
    public void AViewKeepsItsLensAndItsCharacter()
    {
        StandAt(7.5f);
        rig.changeCameraToThirdOrFirstView();
        rig.changeCameraFov(true);
        rig.activateAiming(otherPowers.sideToAim.Left);
        game.Run(1);
        Assert.Equal(40f, rig.mainCamera!.FieldOfView);
        Assert.True(game.Get<playerController>("Player/Character").characterMeshGameObject!.IsActive);
        rig.deactivateAiming();
        StandAt(2f);
        game.Run(0.5);
        // Neither the view's 40 nor a width from the run begun inside may remain.
        Assert.Equal(60f, rig.mainCamera.FieldOfView);
    }

    [Fact]
    public void CratesChangeNobodysView()
    {
        StandAt(2f);
        // The same depth at which the player would enter a view, while he himself stays at 2.
        game["Crate"].Transform.Position = new Vector3(3f, 0.5f, -4f);
        game.Run(0.2);
        Assert.True(rig.isCameraTypeFree());
    }

    /// <summary>
    /// Puts the character there without walking, on the middle line at height 0, and waits 1.2
    /// seconds so that a slide of the camera can end before the caller checks.
    /// </summary>
    private void StandAt(float z)
    {
        character.Position = new Vector3(0f, 0f, z);
        game.Run(1.2);
    }
}
