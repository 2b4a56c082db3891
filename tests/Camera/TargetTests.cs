/*
 * Checks how the player's camera chooses, holds, changes and lets go of somebody to look at,
 * whether by the key T, by a pull of the mouse or as help for a gamepad that aims or shoots. Tests
 * act through simulated input or by moving and destroying objects, let the game run so that the
 * camera can follow, and then read the rig's state or where something stands in the picture. In
 * viewport coordinates the middle is 0.5 on both axes, so most checks of the view compare with
 * that. Game and rig are set up anew for each test case, and the scene has settled for half a
 * second before the test begins.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two dummies in sight and one behind a wall.</summary>
public sealed class TargetTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("look-at-targets");
    private readonly playerCamera rig;

    public TargetTests()
    {
        rig = game.Scene.Find<playerCamera>()!;
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TurnsToTheNearestInSightAndToTheNextWithAPull()
    {
        game.Tap(KeyCode.T);
        game.Run(1.5);
        AssertLooksAt("Near");
        // With a target held, a sideways pull moves on to the next one on that side instead of
        // turning the view freely.
        game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
        game.Run(1.5);
        AssertLooksAt("Far");
        // The same key lets go again, and the outline and the mark on the HUD have to vanish
        // together with the target.
        game.Tap(KeyCode.T);
        Assert.False(rig.lookingAtTarget);
        Assert.False(game.Get<outlineObjectSystem>("Far").isOutlineActive());
        Assert.False(game["Player/HUD/Target Mark"].IsActive);
    }

    [Fact]
    public void APullLeadsToNobodyWhoStaysInViewWhenHeIsDead()
    {
        game.Tap(KeyCode.T);
        game.Run(1.5);
        game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
        game.Run(1.5);
        AssertLooksAt("Far");
        // Near is still alive, so this also shows that the view doesn't pass on to somebody else
        // by itself when its target dies.
        game.Get<health>("Far").killCharacter();
        game.Run(0.5);
        Assert.False(rig.lookingAtTarget);
    }

    /// <summary>It doesn't stay in the air above him, where shots would go over him.</summary>
    [Fact]
    public void TheAimGoesDownWithWhomItThrowsDownAndUpAgainWithHim()
    {
        using TestGame fight = TestGame.Load("guard");
        playerCamera view = fight.Scene.Find<playerCamera>()!;
        // Without his patrol the guard stays where the test puts him, five metres straight ahead
        // of the player.
        fight.Get<AIPatrolSystem>("Guard").Enabled = false;
        fight["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -3f);
        fight["Guard"].Transform.Position = new Vector3(0f, 0f, 2f);
        fight.Run(0.5);
        view.setLookAtTargetStateManual(true, null);
        Assert.True(view.lookingAtTarget);
        Transform aim = view.targetToLook!;
        // Kept in the local space of its parent, so that it can be compared after the guard has
        // been moved about.
        Vector3 standing = aim.LocalPosition;
        ragdollActivator body = fight.Get<ragdollActivator>("Guard");
        // The push goes along +Z, away from the player, so he falls without leaving the line of
        // sight.
        body.pushCharacter(new Vector3(0f, 0f, 1f));
        fight.Run(2);
        Assert.Equal(ragdollActivator.healthState.fallen, body.playerState);
        Assert.True(view.lookingAtTarget);
        // World height this time: the aim has to be near the ground, where the body lies.
        Assert.InRange(aim.Position.Y, 0f, 0.5f);
        // A ray from the camera along its view stands in for a shot. It has to meet a collider
        // that belongs to the guard, not the ground or the air behind him.
        Assert.True(fight.Scene.Physics.Look(view.mainCameraTransform!.Position, view.mainCameraTransform.Forward, out RayHit hit));
        Assert.Equal(fight["Guard"], applyDamage.getCharacterOrVehicle(hit.Collider.Object));

        // Getting up takes a while, so the test waits for canMove and gives the aim two more
        // frames to return. The comparison is exact: close to the old place is not enough.
        fight.RunUntil(() => body.canMove, 15);
        fight.Frames(2);
        Assert.Equal(standing, aim.LocalPosition);
    }

    /// <summary>Also from one who stood above the player, on a slope.</summary>
    [Fact]
    public void TheViewComesDownFromSomebodyNearWhoIsDead()
    {
        game["Near"].Layer = rig.playerControllerGameObject!.Layer;
        // As far above the player as before him, so the view has to tilt well upwards to look at
        // him.
        game["Near"].Transform.Position = rig.playerControllerGameObject.Transform.Position + new Vector3(0f, 1.2f, 1.2f);
        game.Frames(2);
        game.Tap(KeyCode.T);
        game.Run(1.5);
        // Forward has length one, so its Y is the sine of the pitch: 0.25 is a view about 14
        // degrees upwards. Without this check the test could pass although the view had never been
        // raised.
        Assert.True(rig.mainCameraTransform!.Forward.Y > 0.25f);
        game.Get<health>("Near").killCharacter();
        game.Run(1.5);
        // Between level and about 9 degrees upwards, as the sine of 9.2 degrees is 0.16.
        Assert.InRange(rig.mainCameraTransform.Forward.Y, 0f, 0.16f);
    }

    /// <summary>There the view stands aside, to show who would be hidden behind the player's back.</summary>
    [Fact]
    public void WhoStandsAtArmsLengthIsInTheMiddleOfThePictureToo()
    {
        game["Near"].Layer = rig.playerControllerGameObject!.Layer;
        game["Near"].Transform.Position = new Vector3(0f, 0f, -6.8f);
        game.Frames(2);
        game.Tap(KeyCode.T);
        game.Run(2);
        // Makes sure that the camera really stands aside; otherwise the checks of the middle would
        // say nothing about this case.
        Assert.True(rig.mainCameraTransform!.LocalPosition.X > 0.6f);
        Vector3 seen = rig.mainCamera!.ToViewport(game["Near/Chest"].Transform.Position);
        Assert.Equal(0.5f, seen.X, 0.02f);
        Assert.Equal(0.5f, seen.Y, 0.02f);
    }

    /// <summary>In a brawl somebody stands nearer than the camera stands aside.</summary>
    [Fact]
    public void TheViewStaysCalmWhereSomebodyTouchesThePlayer()
    {
        game["Near"].Layer = rig.playerControllerGameObject!.Layer;
        // 0.6 metres ahead is less than the sideways step of the camera, which the test for arm's
        // length expects to be more than 0.6.
        game["Near"].Transform.Position = rig.playerControllerGameObject.Transform.Position + new Vector3(0f, 0f, 0.6f);
        game.Frames(2);
        game.Tap(KeyCode.T);
        game.Run(2);
        // Ten samples over one second, after two seconds to settle. Between two samples the view
        // may turn by 3 degrees at most, which a view that swings to and fro would exceed, and its
        // pitch has to stay between about 49 degrees down and 30 up.
        for (int i = 0; i < 10; i++)
        {
            Vector3 before = rig.mainCameraTransform!.Forward;
            game.Run(0.1);
            Assert.InRange(Maths.Angle(before, rig.mainCameraTransform.Forward), 0f, 3f);
            Assert.InRange(rig.mainCameraTransform.Forward.Y, -0.75f, 0.5f);
        }

        // Shots go there.
        Assert.Equal(0.5f, rig.mainCamera!.ToViewport(game["Near/Chest"].Transform.Position).X, 0.02f);
    }

    [Fact]
    public void LooksAtWhateverALevelMarks()
    {
        // Half a turn, because the bell is behind the view that the room starts with.
        rig.Transform.EulerAngles = new Vector3(0f, 180f, 0f);
        game.Frames(2);
        game.Tap(KeyCode.T);
        game.Run(1.5);
        Vector3 seen = rig.mainCamera!.ToViewport(game["Bell"].Transform.Position);
        Assert.Equal(0.5f, seen.X, 0.05f);
        Assert.Equal(0.5f, seen.Y, 0.05f);
    }

    /// <summary>Nor does it need a trigger.</summary>
    [Fact]
    public void LooksAtAPlaceThatALevelMarks()
    {
        rig.Transform.EulerAngles = new Vector3(0f, 180f, 0f);
        // With the bell gone, the new place is what remains to be found in this direction.
        game["Bell"].Destroy();
        // Eight metres along -Z, where the rig looks after its half turn, and a little aside and
        // above.
        SceneObject place = game.Scene.Create("Place", rig.playerControllerManager!.Transform.Position + new Vector3(1f, 2f, -8f));
        place.Add<pointToLook>();
        game.Frames(2);
        game.Tap(KeyCode.T);
        Assert.Equal(place.Transform, rig.targetToLook);
    }

    /// <summary>A zone that holds his view for a while gives him only what he had.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(1f)]
    public void WhoHasSwitchedHelpOffKeepsItOff(float choice)
    {
        // The choice goes through the handler of the menu, as if the player had moved the slider:
        // 0 switches the help off, 1 leaves it on.
        game.Get<menuPause>("Player/HUD").getAimAssistScrollerValue(new ScrollBar { Value = choice });
        // The zone takes the help away for half a second. The run of one second outlasts that, so
        // what is read afterwards is what the zone has given back.
        rig.setLookAtTargetEnabledStateDuration(false, 0.5f, true);
        game.Run(1);
        // With a choice of 1 the help is on again; with 0 it has to stay off, although the zone's
        // time is over.
        Assert.Equal(choice > 0f, rig.lookAtTargetEnabled);
    }

    [Fact]
    public void FindsNobodyBehindAWallOrOutsideThePicture()
    {
        // Near is gone, Far goes to the side of the player that the view is turned away from, and
        // the third dummy is still behind the wall, so the key finds nobody.
        game["Near"].Destroy();
        game["Far"].Transform.Position = new Vector3(0f, 0f, -14f);
        game.Frames(1);
        game.Tap(KeyCode.T);
        Assert.False(rig.lookingAtTarget);
        // Only the wall has changed between the two taps, so it was the wall that kept the third
        // dummy from being found.
        game["Wall"].Destroy();
        game.Frames(2);
        game.Tap(KeyCode.T);
        Assert.True(rig.lookingAtTarget);
    }

    /// <summary>The key, and so the button for fingers, is there as long as he shoots.</summary>
    [Fact]
    public void WhoIsShotAtFromBeyondThePictureTurnsToTheShooter()
    {
        using var room = TestGame.Load("armed-guard");
        playerCamera eyes = room.Scene.Find<playerCamera>()!;
        SceneObject player = eyes.playerControllerGameObject!, guard = room["Guard"];
        room.Run(0.5);
        // Flattening the camera's right onto the ground and normalizing it puts the guard exactly
        // eight metres beside the player, on the same level and outside the picture.
        Vector3 beside = player.Transform.Position + (8f * eyes.mainCameraTransform!.Right.OnPlane(Vector3.UnitY).Normalized());
        guard.Transform.SetPose(beside, Rotation.Look(player.Transform.Position - beside));
        room.Run(0.1);
        // Nobody is in view and nobody shoots yet, so the key has nothing to do. This is the state
        // that the later check is compared with.
        Assert.False(((IAnswersKeys)eyes).answers(nameof(playerCamera.inputLookAtTarget)));
        // Points the guard to the player directly, so the test doesn't depend on when he would
        // notice him by himself.
        guard.Get<findObjectivesSystem>()!.checkObject(player);
        room.RunUntil(() => guard.Get<findObjectivesSystem>()!.onSpotted);
        // Time for the spotted player to come under fire, which is what makes the key answer.
        room.Run(0.6);
        Assert.True(((IAnswersKeys)eyes).answers(nameof(playerCamera.inputLookAtTarget)));
        room.Tap(KeyCode.T);
        room.Run(1.5);
        // One metre above the guard's place, so that the check is about his body and not the
        // ground at his feet.
        Assert.True(eyes.mainCamera!.Sees(guard.Transform.Position + Vector3.UnitY));
    }

    [Fact]
    public void LetsTheDeadRest()
    {
        // The nearest is dead before the key is pressed, so the choice has to fall on Far. The
        // outline tells which of the two was chosen.
        game.Get<health>("Near").killCharacter();
        game.Tap(KeyCode.T);
        Assert.True(game.Get<outlineObjectSystem>("Far").isOutlineActive());
    }

    [Fact]
    public void EndsWhenTheTargetIsGone()
    {
        game.Tap(KeyCode.T);
        game["Near"].Destroy();
        game.Frames(2);
        Assert.False(rig.lookingAtTarget);
    }

    /// <summary>Nobody stares at a corpse, or after somebody who has left.</summary>
    [Fact]
    public void LetsGoOfTheDeadAndTheDistant()
    {
        game.Tap(KeyCode.T);
        game.Get<health>("Near").killCharacter();
        game.Frames(2);
        Assert.False(rig.lookingAtTarget);
        // Near is dead by now, so this tap takes Far, who is then moved out of reach while he is
        // being looked at.
        game.Tap(KeyCode.T);
        Assert.True(rig.lookingAtTarget);
        game["Far"].Transform.Position = new Vector3(0f, 0f, 60f);
        game.Frames(2);
        Assert.False(rig.lookingAtTarget);
    }

    [Fact]
    public void TheViewIsFreeAsSoonAsHelpIsSwitchedOff()
    {
        game.Tap(KeyCode.T);
        game.Run(0.5);
        // 0 on the slider means no help. It is switched off while a target is held, which is the
        // case that could leave the view stuck.
        var choice = new ScrollBar { Value = 0f };
        game.Get<menuPause>("Player/HUD").getAimAssistScrollerValue(choice);
        Quaternion before = rig.Transform.Rotation;
        // With a target held this pull would choose another one; with the help off it has to turn
        // the view, here by more than 10 degrees.
        game.Scene.Input.MoveMouseBy(new Vector2(200f, 0f));
        game.Run(0.3);
        Assert.True(Maths.Angle(before.Rotate(Vector3.UnitZ), rig.Transform.Forward) > 10f);
    }

    /// <summary>
    /// For a moment, and only to somebody near the middle. Whoever has a mouse aims himself. On a slow machine, too, the view stops at the
    /// target, and doesn't swing past it to the sky and to the ground.
    /// </summary>
    [Theory]
    [InlineData(true, true, 0.02, true)]
    [InlineData(true, true, 0.1, true)]
    [InlineData(true, false, 0.02, false)]
    [InlineData(false, true, 0.02, false)]
    [InlineData(true, true, 0.02, true, 3)]
    public void AGamepadIsHelpedToAim(bool hasGamepad, bool wantsHelp, double frameLength, bool isHelped, int screenSize = 1)
    {
        // Both sides grow by the same factor, so the shape of the picture stays and only the
        // number of pixels changes. The help must not depend on that.
        game.Scene.Screen.Width *= screenSize;
        game.Scene.Screen.Height *= screenSize;
        game.FrameLength = frameLength;
        rig.lookAtTargetEnabled = wantsHelp;
        // A little to the side of the middle: near enough to be helped to, but too far off to be
        // in the middle without help.
        game["Near"].Transform.Position = new Vector3(-1.8f, 0f, 0f);
        if (hasGamepad)
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
            // A light push of the stick, so that the pad is not only plugged in but also in use.
            game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0.1f);
        }

        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        weapons.pickWeapon("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        // Aiming has to wait until the pistol is in the hand and has stopped moving.
        game.RunUntil(() => weapons.carryingWeaponInThirdPerson && !weapons.weaponsAreMoving());
        // A pad aims with its left trigger. Without one the right mouse button does it, and the
        // help must stay away.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftTrigger, hasGamepad ? 1f : 0f);
        if (!hasGamepad)
        {
            game.Scene.Input.Press(KeyCode.Mouse1);
        }

        game.Run(1.2);
        // The help lets go by itself after a moment. The view is measured only then, so it has to
        // have stayed on the target.
        game.RunUntil(() => !rig.lookingAtTarget);
        // In the camera's own space X and Y tell how many metres the chest is off the line of
        // sight, however far away it is.
        Vector3 chest = rig.getCameraTransform()!.ToLocalPoint(game["Near/Chest"].Transform.Position);
        // The comparison with 0.4 is evaluated before the equality, so this asks whether being
        // near the line of sight agrees with isHelped. It fails as well when help is given to
        // somebody who shouldn't get it.
        Assert.True(isHelped == new Vector2(chest.X, chest.Y).Length() < 0.4f, $"the chest is at {chest}");
        // The help that comes and goes must leave the player's own setting as it was.
        Assert.Equal(wantsHelp, rig.lookAtTargetEnabled);
    }

    /// <summary>
    /// Whoever only presses fire, without a mouse, hits an enemy before him with each shot, also nose to nose or while that one walks on.
    /// But who stands beside him doesn't turn his view.
    /// </summary>
    [Theory]
    [InlineData(0.8f, -20f, 0f, 4)]
    [InlineData(1.2f, 0f, 0f, 4)]
    [InlineData(2f, 0f, 25f, 4)]
    [InlineData(1.2f, -45f, 0f, 0)]
    public void EachShotOfAGamepadHitsWhoStandsBeforeIt(float distance, float bearing, float walk, int hits)
    {
        playerWeaponsManager weapons = TakePistolWithAGamepad();
        Vector3 middle = weapons.Transform.Position;
        game["Near"].Layer = weapons.Object.Layer;
        health enemy = game.Get<health>("Near");
        Place(bearing);
        game.Run(0.5);
        Vector3 before = rig.Transform.Forward;
        // Four shots with 25 placed frames each make 100 frames, so walk is the number of degrees
        // that the enemy moves round the player in the whole test.
        for (int i = 0; i < 4; i++)
        {
            float full = enemy.healthAmount;
            PullTrigger();
            for (int frame = 0; frame < 25; frame++)
            {
                bearing += walk / 100f;
                Place(bearing);
                game.Frames(1);
            }

            // Counts down from the expected number, at most one for each shot. Zero at the end
            // means exactly as many as expected; where none is expected, a single hit leaves -1
            // and fails.
            hits -= enemy.healthAmount < full ? 1 : 0;
        }

        Assert.Equal(0, hits);
        // The view may follow the enemy, but must not be thrown about.
        Assert.InRange(Maths.Angle(before, rig.Transform.Forward), 0f, 50f);

        // Turns +Z about the vertical axis and scales it: a distance of 1.2 and a bearing of -45
        // give about -0.85 on X and 0.85 on Z from the player.
        void Place(float degrees) => game["Near"].Transform.Position =
            middle + (Rotation.Euler(new Vector3(0f, degrees, 0f)).Rotate(Vector3.UnitZ) * distance);
    }

    [Fact]
    public void TheStickLeadsAwayFromWhoOneShootsAt()
    {
        TakePistolWithAGamepad();
        game["Near"].Transform.Position = new Vector3(0f, 0f, -3f);
        game.Run(0.2);
        PullTrigger();
        game.Run(0.4);
        // The key was never pressed: firing alone has made the view turn to him.
        Assert.True(rig.lookingAtTarget);
        Vector3 before = rig.Transform.Forward;
        // The stick stays pushed while another shot is fired, so the help has a reason to hold on
        // and still has to give way.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        PullTrigger();
        game.Run(0.5);
        Assert.True(Maths.Angle(before, rig.Transform.Forward) > 30f);
    }

    [Fact]
    public void WhoAimsAWeaponChangesTheShoulderWithTheKeyOfTheView()
    {
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        weapons.pickWeapon("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        game.RunUntil(() => weapons.carryingWeaponInThirdPerson && !weapons.weaponsAreMoving());
        // Pressed and not released, so he goes on aiming until the end of the test.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        Assert.True(rig.getCameraTransform()!.LocalPosition.X > 0.3f);
        // The key that otherwise changes between first and third person moves the camera from the
        // right shoulder (positive X) to the left, and the aiming goes on.
        game.Tap(KeyCode.V);
        game.Run(1);
        Assert.True(weapons.aimingInThirdPerson);
        Assert.True(rig.getCameraTransform()!.LocalPosition.X < -0.3f);
    }

    /// <summary>Whoever changes places with a guard doesn't end up staring into the sky.</summary>
    [Theory]
    [InlineData(12f)]
    [InlineData(-12f)]
    public void TurnsOnTheLevelToWhoIsSuddenlyBehind(float pitch)
    {
        rig.setLookAngleValue(new Vector2(0f, pitch));
        game.Tap(KeyCode.T);
        // Moved behind the player right after the tap, so the view has to make about half a turn
        // to find him.
        game["Near"].Transform.Position = new Vector3(0f, 0f, -14f);
        float steepest = 0f;
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            // The steepest moment of the whole turn counts, not the end. The start of 12 degrees
            // gives 0.21 and the limit of 0.35 is about 20 degrees, while a turn over the top
            // would reach 1.
            steepest = MathF.Max(steepest, MathF.Abs(rig.mainCameraTransform!.Forward.Y));
        }

        Assert.True(steepest < 0.35f, $"looked up or down by {steepest}");
        AssertLooksAt("Near");
    }

    [Fact]
    public void WhoIsPushedOverAnEdgeDoesNotDragTheViewAlong()
    {
        game.Tap(KeyCode.T);
        game.Run(1);
        float speed = 0f;
        for (int i = 0; i < 75; i++)
        {
            // A fall in steps of 0.02 seconds: after 75 of them the speed is 14.7 and he is about
            // 11 metres lower.
            speed += 9.8f * 0.02f;
            game["Near"].Transform.Position -= Vector3.UnitY * speed * 0.02f;
            game.Frames(1);
        }

        Assert.False(rig.lookingAtTarget);
        // The view has let go before it looked down by more than 30 degrees, whose sine is 0.5.
        Assert.InRange(rig.mainCameraTransform!.Forward.Y, -0.5f, 0.2f);
    }

    /// <summary>The listed part nearest to the middle of the picture; without any, the chest.</summary>
    [Fact]
    public void LooksAtABodyPart()
    {
        health dummy = game.Get<health>("Near");
        Transform head = game.Scene.Create("Head", dummy.Transform).Transform;
        head.LocalPosition = new Vector3(0f, 1.7f, 0f);
        dummy.advancedSettings.weakSpots.Add(new health.weakSpot { name = "head", spotTransform = head });
        game.Tap(KeyCode.T);
        // The head is listed as a weak spot, but looking at body parts isn't switched on yet, so
        // the chest is chosen.
        Assert.Equal("Chest", rig.targetToLook!.Object.Name);
        // Letting go and starting again makes the camera choose anew, now with the changed
        // settings.
        rig.setLookAtTargetState(false, null);
        rig.lookAtBodyPartsOnCharacters = true;
        rig.bodyPartsToLook = ["head"];
        rig.setLookAtTargetState(true, null);
        Assert.Equal(head, rig.targetToLook);
    }

    /// <summary>Pull by pull, from one side to the other.</summary>
    [Fact]
    public void OfThreeEachIsReached()
    {
        // The copy stands between the other two and needs a name of its own, because the checks
        // look it up by name.
        game.Scene.Copy(game["Near"], new Vector3(0.4f, 0f, 6f), Rotation.AngleAxis(180f, Vector3.UnitY)).Name = "Middle";
        game["Wall"].DestroyNow();
        game["Hidden"].DestroyNow();
        game.Run(0.3);
        game.Tap(KeyCode.T);
        game.Run(1.5);
        AssertLooksAt("Near");
        // The order matters, as each pull starts from the target that the one before has reached:
        // right to Middle and Far, then left to Middle and Near.
        foreach ((float pull, string name) in new[] { (60f, "Middle"), (60f, "Far"), (-60f, "Middle"), (-60f, "Near") })
        {
            game.Scene.Input.MoveMouseBy(new Vector2(pull, 0f));
            game.Run(1.5);
            AssertLooksAt(name);
        }
    }

    /// <summary>
    /// Leaves Near as the only dummy and returns once the pistol is in the hand and at rest. The
    /// stick is pushed lightly to bring the pad into use and let go at the end, so that the player
    /// stands still when the test goes on.
    /// </summary>
    private playerWeaponsManager TakePistolWithAGamepad()
    {
        game["Wall"].Destroy();
        game["Far"].Destroy();
        game["Hidden"].Destroy();
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0.1f);
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>("Player/Character");
        weapons.pickWeapon("Pistol");
        weapons.selectWeaponByName("Pistol", true);
        game.RunUntil(() => weapons.carryingWeaponInThirdPerson && !weapons.weaponsAreMoving());
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        game.Run(0.5);
        return weapons;
    }

    /// <summary>
    /// Holds the trigger for a tenth of a second. No frame runs after the release, so the caller
    /// has to let the game run before the next pull, or the two would be one long press.
    /// </summary>
    private void PullTrigger()
    {
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 1f);
        game.Run(0.1);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 0f);
    }

    /// <summary>
    /// Expects that the view has had time to arrive. Only X is compared, because the dummy's own
    /// position is not at the height of the chest that the camera looks at.
    /// </summary>
    private void AssertLooksAt(string dummy)
    {
        Assert.True(rig.lookingAtTarget);
        Assert.True(game.Get<outlineObjectSystem>(dummy).isOutlineActive());
        Assert.Equal(Shader.Outline, game[dummy].GetInChildren<Renderer>()!.Material.Shader);
        Vector3 seen = rig.mainCamera!.ToViewport(game[dummy].Transform.Position);
        Assert.Equal(0.5f, seen.X, 0.03f);
        Assert.True(game["Player/HUD/Target Mark"].IsActive);
    }
}
