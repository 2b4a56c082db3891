/*
 * Checks in a running game that hands, weapon and body fit together while weapons are drawn,
 * aimed, fired, reloaded, struck with and put away. Each test case gets an ArmedGame of its own,
 * which Dispose ends. A test gives its order by key or by a direct call, lets game time pass and
 * then measures distances, often in the space of the chest, body or weapon, so that movement of
 * the whole figure doesn't count. LookAtGrips is the common measure for both hands: it runs the
 * game itself and asks DistanceToGrip after each frame. Flags on a weapon are set before the step
 * that they are meant to affect.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class HoldingTests : IDisposable
{
    private const float Centimetre = 0.01f;
    private readonly ArmedGame armed = new();

    private TestGame Game => armed.Game;

    private Animator Body => armed.Player.Get<Animator>()!;

    [Theory]
    [InlineData("Rifle")]
    [InlineData("Pistol")]
    [InlineData("Launcher")]
    public void BothHandsStayOnTheirGripsWhateverTheBodyDoes(string name)
    {
        armed.Draw(name);
        Game.Run(1);
        LookAtGrips(name, "standing", 0.3);
        Game.Scene.Input.Press(KeyCode.W);
        LookAtGrips(name, "walking", 1);
        // Keys add up: W stays down under Shift, and Shift stays down when A takes the place of W,
        // so he turns at a run.
        Game.Scene.Input.Press(KeyCode.LeftShift);
        LookAtGrips(name, "running", 1.5);
        Game.Scene.Input.Release(KeyCode.W);
        Game.Scene.Input.Press(KeyCode.A);
        LookAtGrips(name, "turning", 1);
        Game.Scene.Input.ReleaseAll();

        // Low down he holds none.
        Game.Tap(KeyCode.C);
        Game.Run(1.5);
        Game.Tap(KeyCode.C);
        // The weapon left his hands while he crouched. It must be back before grips can be
        // measured, and the second after that lets the hands arrive.
        armed.WaitForHands(name);
        Game.Run(1);
        LookAtGrips(name, "standing again", 0.3);
        armed.Weapons.aimCurrentWeapon(true);
        LookAtGrips(name, "aiming", 1);
    }

    /// <summary>Weapons can hang in one hand until they are aimed. They lie in it by their grip, however they came there.</summary>
    [Theory]
    [InlineData("Launcher", false)]
    [InlineData("Rifle", true)]
    public void AWeaponThatHangsInOneHandLiesInIt(string name, bool isDrawnAtOnce)
    {
        armed[name].thirdPersonWeaponInfo.deactivateIKIfNotAiming = true;
        armed.Weapons.useQuickDrawWeapon = isDrawnAtOnce;
        armed.Draw(name);
        Game.Run(1);
        // Looked at twice, as it comes into the hand by two ways: first from being drawn, then
        // from being lowered after an aim.
        WeaponPlaces.Check(armed.Weapons);
        Game.Hold(1, KeyCode.Mouse1);
        Game.Run(1);
        WeaponPlaces.Check(armed.Weapons);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHandIsAtTheGripBeforeTheWeaponMoves(bool isBeforeAWall)
    {
        IKWeaponSystem rifle = armed["Rifle"];
        if (isBeforeAWall)
        {
            Transform me = armed.Player.Transform;
            // The middle of the wall is 0.7 m ahead and it is 0.2 m thick, so its near face is 0.6
            // m from him.
            Game.Scene.Wall(me.Position + (me.Forward * 0.7f) + Vector3.UnitY, new Vector3(4f, 4f, 0.2f));
            Game.Run(0.5);
        }

        Transform chest = Body.Bone(HumanBone.Chest)!;
        // Taken before the order to draw, and in the space of the chest, so that breathing or
        // swaying of the body doesn't pass for a movement of the rifle.
        Vector3 rest = chest.ToLocalPoint(rifle.weaponTransform.Position);
        armed.Weapons.selectWeaponByName("Rifle", true);
        Game.RunUntil(() => Vector3.Distance(rest, chest.ToLocalPoint(rifle.weaponTransform.Position)) > Centimetre, 3, "the rifle moves");
        // Judged at the moment when the rifle has moved 1 cm: a right hand more than 4 cm away
        // would mean that the rifle sets out without it.
        Assert.InRange(DistanceToGrip(rifle, 0), 0, 4 * Centimetre);
    }

    /// <summary>A shot on its way to the eye doesn't stop it.</summary>
    [Fact]
    public void AWeaponThatDoesntKickGetsWhereItWasGoing()
    {
        IKWeaponSystem pistol = armed["Pistol"];
        // With no recoil pose there is nowhere for the shot to push the weapon, which is the case
        // in question.
        pistol.firstPersonWeaponInfo.aimRecoilPosition = null;
        armed.TakeUp("Pistol");
        Game.Tap(KeyCode.V);
        Game.Run(1);
        Game.Scene.Input.Press(KeyCode.Mouse1);
        // Two frames after the button went down the weapon is still on its way to the eye, and
        // there the shot falls. Mouse1 stays down, so it must still arrive within 1 cm.
        Game.Frames(2);
        Game.Tap(KeyCode.Mouse0);
        Game.Run(1.5);
        Assert.InRange(
            Vector3.Distance(pistol.weaponTransform.LocalPosition, pistol.firstPersonWeaponInfo.aimPosition!.LocalPosition),
            0f, Centimetre);
    }

    /// <summary>The shot doesn't come, and the body doesn't go on as if it fired.</summary>
    [Fact]
    public void AClickWhileItIsDrawnEndsWithTheHandsThatAreNeededElsewhere()
    {
        armed.Weapons.selectWeaponByName("Rifle", true);
        Game.RunUntil(armed.Weapons.isUsingWeapons, 2);
        // A tenth of a second after the weapons come into use the rifle is still being drawn, so
        // the click comes too early for a shot.
        Game.Run(0.1);
        Game.Tap(KeyCode.Mouse0);
        Game.Frames(2);
        armed.Player.occupy(armed.Player, claims.hands | claims.emptyHands);
        Game.Run(1);
        armed.Player.release(armed.Player);
        // No frame passes between the release and this check, so the mode can't be cleared by a
        // later update and must already have ended.
        Assert.False(armed.Weapons.usingFreeFireMode);
    }

    [Fact]
    public void NothingJumpsWhileWeaponsAreDrawnAimedAndPutAway()
    {
        Vector3 last = Vector3.Zero;
        double fastest = 0, fastestElbow = 0;
        Vector3 lastElbow = Vector3.Zero;
        // Steps the game and keeps the longest way that hand and elbow go between two frames, in
        // the space of the body. The last positions outlive a call, so a jump at the seam between
        // two phases, as at the order to aim, counts too.
        void Watch(double seconds)
        {
            for (double passed = 0; passed < seconds; passed += 1 / 60.0)
            {
                Game.Frames(1);
                Vector3 hand = Body.Transform.ToLocalPoint(Body.Bone(HumanBone.RightHand)!.Position);
                // Zero marks that there is no earlier sample: the first frame only sets the
                // starting point and counts as no movement.
                fastest = last == Vector3.Zero ? 0 : Math.Max(fastest, Vector3.Distance(hand, last));
                last = hand;
                Vector3 elbow = Body.Transform.ToLocalPoint(Body.Bone(HumanBone.RightLowerArm)!.Position);
                fastestElbow = lastElbow == Vector3.Zero ? 0 : Math.Max(fastestElbow, Vector3.Distance(elbow, lastElbow));
                lastElbow = elbow;
            }
        }

        armed.Weapons.selectWeaponByName("Rifle", true);
        Watch(3);
        armed.Weapons.aimCurrentWeapon(true);
        Watch(1);
        armed.Weapons.aimCurrentWeapon(false);
        Watch(1);
        armed.Weapons.drawOrKeepWeapon(false);
        Watch(3);
        // At the 1/60 s that the loop counts for a frame, 0.12 m is a speed of 7.2 m/s for the
        // hand and 0.15 m is 9 m/s for the elbow.
        Assert.InRange(fastest, 0, 0.12);
        Assert.InRange(fastestElbow, 0, 0.15);
    }

    [Fact]
    public void TheSightMeetsTheMiddleOfThePicture()
    {
        armed.Own("Rifle", "Pistol", "Shotgun", "Launcher");
        // Toggles the view, so it stands before the loop: inside it every second weapon would be
        // seen in third person.
        armed.Player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        Game.Run(1);
        foreach (string name in new[] { "Rifle", "Pistol", "Shotgun", "Launcher" })
        {
            armed.Draw(name);
            armed.Weapons.aimCurrentWeapon(true);
            Game.Run(1.5);
            Transform sight = armed[name].weaponTransform.Object.GetInChildren<ModelInstance>()!.Places.First(
                static place => place.Name == "Sight");
            // In the camera's space the middle of the picture is the line where X and Y are zero.
            // Z must exceed 0.1 m, so that a sight behind or inside the eye doesn't pass.
            Vector3 seen = armed.Weapons.playerCameraManager!.getMainCamera()!.Transform.ToLocalPoint(sight.Position);
            Assert.True(MathF.Abs(seen.X) < Centimetre && MathF.Abs(seen.Y) < Centimetre && seen.Z > 0.1f,
                $"{name}: its sight is at {seen}");
            // Lowered before the next one is drawn, so that each weapon starts from the same
            // state.
            armed.Weapons.aimCurrentWeapon(false);
        }
    }

    /// <summary>Far or near, up or down: the barrel points at what the shots will hit, and the hands stay on it.</summary>
    [Theory]
    [InlineData("Rifle", -30f)]
    [InlineData("Rifle", 25f)]
    [InlineData("Pistol", 0f)]
    public void TheBarrelPointsAtWhatThePlayerLooksAt(string name, float pitch)
    {
        armed.TakeUp(name);
        armed.Weapons.aimCurrentWeapon(true);
        armed.Weapons.playerCameraManager!.setLookAngleValue(new Vector2(0f, pitch));
        Game.Run(2);
        Transform view = armed.Weapons.playerCameraManager.getCameraTransform()!;
        // Where the ray meets nothing, a point 100 m ahead stands for the target.
        Vector3 target = Game.Scene.Physics.Look(view.Position, view.Forward, out RayHit hit, 100f)
            ? hit.Point : view.Position + (view.Forward * 100f);
        Transform barrel = armed[name].weaponTransform;
        // Measured from the barrel to the target, not against the line of sight: a barrel 0.2 m
        // beside the eye and parallel to it would be almost 6 degrees off a target 2 m away, but
        // only 0.1 degrees off at 100 m.
        Assert.InRange(Maths.Angle(barrel.Forward, target - barrel.Position), 0f, 2f);
        LookAtGrips(name, $"aiming at {pitch} degrees", 0.1);

        armed.Weapons.drawOrKeepWeapon(false);
        Game.Run(2);
        // Compared exactly: once put away, the weapon's own transform must keep nothing of the
        // tilt that the aim gave it.
        Assert.Equal((Vector3.Zero, Quaternion.Identity), (armed[name].Transform.LocalPosition, armed[name].Transform.LocalRotation));
    }

    [Fact]
    public void AWallLiftsTheAimedWeaponAndKeepsItFromFiring()
    {
        armed.Draw("Rifle");
        Game.Run(1);
        armed.Weapons.aimCurrentWeapon(true);
        Game.Run(1);
        // Makes sure that it could fire without the wall, so that the refusal below is due to the
        // wall alone.
        Assert.True(armed["Rifle"].weaponCanFire());
        Transform body = armed.Player.Transform;
        SceneObject wall = Game.Scene.Create("Wall");
        wall.Transform.Position = body.Position + (body.Forward * 0.8f) + Vector3.UnitY;
        wall.Add<BoxCollider>().Size = new Vector3(4f, 4f, 0.1f);
        Game.Run(0.5);
        Assert.False(armed["Rifle"].weaponCanFire());
        // Forward is a unit vector, so a Y above 0.5 means a barrel raised by more than 30
        // degrees.
        Assert.True(armed["Rifle"].weaponTransform.Forward.Y > 0.5f);
        wall.Destroy();
        Game.Run(0.8);
        Assert.True(armed["Rifle"].weaponCanFire());
    }

    [Theory]
    [InlineData("Rifle")]
    [InlineData("Shotgun")]
    [InlineData("Pistol")]
    public void WhoWalksUpToAWallKeepsTheBarrelOnThisSide(string name)
    {
        armed.Own(name);
        armed.TakeUp(name);
        Transform body = armed.Player.Transform;
        SceneObject wall = Game.Scene.Create("Wall");
        // Turned like the body, so the wall's own Z axis runs in his direction and negative Z is
        // his side of it.
        wall.Transform.SetPose(body.Position + (body.Forward * 1.5f) + Vector3.UnitY, body.Rotation);
        wall.Add<BoxCollider>().Size = new Vector3(6f, 4f, 0.1f);
        Game.Hold(1.5, KeyCode.W);
        Game.Run(0.7);
        Transform muzzle = armed[name].getWeaponSystemManager()!.weaponSettings.projectilePosition[0];
        // The collider is 0.1 m thick and its near face lies at -0.05. The muzzle may come up to
        // that face but not into it, and must end at most 0.35 m before it, which proves that he
        // did walk there.
        Assert.InRange(wall.Transform.ToLocalPoint(muzzle.Position).Z, -0.4f, -0.05f);
    }

    /// <summary>He doesn't stand as straight as a post with it, and leaps from there like from anywhere.</summary>
    [Fact]
    public void WhoHoldsAWeaponStandsWithOneFootAhead()
    {
        Animator body = armed.Player.Get<Animator>()!;
        Game.Run(0.5);
        // Without a weapon the feet are nearly level; the same measure must grow to at least 0.15
        // m once the rifle is held.
        Assert.InRange(Stride(), 0f, 0.1f);
        armed.Draw("Rifle");
        Game.Run(1.5);
        Assert.InRange(Stride(), 0.15f, 0.4f);
        Game.Tap(KeyCode.Space);
        Game.Run(0.3);
        Assert.True(armed.Player.Transform.Position.Y > 0.4f);

        // The part of the way from right foot to left that points forward: positive if the left
        // foot is ahead. A wide stance alone gives zero.
        float Stride() => Vector3.Dot(
            body.Bone(HumanBone.LeftFoot)!.Position - body.Bone(HumanBone.RightFoot)!.Position, body.Transform.Forward);
    }

    [Fact]
    public void AShotKicksTheWeaponAndItReturnsToTheSamePose()
    {
        armed.Draw("Rifle");
        Game.Run(1);
        armed.Weapons.aimCurrentWeapon(true);
        Game.Run(1);
        IKWeaponSystem rifle = armed["Rifle"];
        // Taken after the aim has settled, as the weapon must return to exactly this pose.
        Vector3 rest = rifle.weaponTransform.LocalPosition;
        // Called directly, so only the kick is tested, without a shot.
        rifle.startRecoil(true);
        Game.Frames(2);
        // Two frames in, the kick must show as 2 to 6 cm. The 0.2 s after that must end it and
        // bring the rifle back within 1 mm.
        Assert.InRange(Vector3.Distance(rest, rifle.weaponTransform.LocalPosition), 2 * Centimetre, 6 * Centimetre);
        Game.Run(0.2);
        Assert.False(rifle.weaponOnRecoil);
        Assert.Equal(0f, Vector3.Distance(rest, rifle.weaponTransform.LocalPosition), 0.001f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheLeftHandFetchesAMagazineAndComesBack(bool firstPerson)
    {
        if (firstPerson)
        {
            armed.Player.Get<otherPowers>()!.changeCameraToThirdOrFirstView();
        }

        armed.Draw("Rifle");
        Game.Run(1);
        IKWeaponSystem rifle = armed["Rifle"];
        // Three rounds leave room in the magazine, so that R has something to fill. At the end it
        // must hold 30.
        rifle.getWeaponSystemManager()!.weaponSettings.clipSize = 3;
        Vector3 rest = rifle.weaponTransform.LocalPosition, grip = Grip();
        Game.Tap(KeyCode.R);
        Game.Run(0.6);
        // At 0.6 s the hand is away for the magazine, 30 to 60 cm from where it holds the rifle.
        Assert.InRange(Vector3.Distance(grip, Grip()), 0.3f, 0.6f);
        // Halfway through, the flag is expected in first person only; in third person the hand
        // moves without it.
        Assert.Equal(firstPerson, rifle.reloadingWeapon);
        Game.Run(1.4);
        Assert.Equal(0f, Vector3.Distance(grip, Grip()), 0.001f);
        Assert.Equal(0f, Vector3.Distance(rest, rifle.weaponTransform.LocalPosition), 0.001f);
        Assert.Equal(30, rifle.getWeaponSystemManager()!.weaponSettings.clipSize);

        // The place that the left hand is led to, in the rifle's own space, so that a rifle that
        // moves along doesn't count. The third-person data serve for both views.
        Vector3 Grip() => rifle.weaponTransform.ToLocalPoint(rifle.thirdPersonWeaponInfo.handsInfo[1].position!.Position);
    }

    [Fact]
    public void AStrikeHurtsOnceAtTheEndOfTheThrust()
    {
        armed.Draw("Rifle");
        Game.Run(1);
        Transform body = armed.Player.Transform;
        SceneObject target = Game.Scene.Create("Target", body.Position + body.Forward + Vector3.UnitY);
        target.Add<BoxCollider>().Size = new Vector3(0.6f, 2f, 0.2f);
        health points = target.Add<health>();
        // A frame passes before the health is read, so that the new target is part of the running
        // game.
        Game.Frames(1);
        float before = points.healthAmount;
        armed["Rifle"].walkOrMeleeAttackWeaponPosition();
        Game.Run(0.1);
        // A tenth of a second in, the thrust is still under way and must not have hurt yet.
        Assert.Equal(before, points.healthAmount);
        Game.Run(1);
        // Exact equality catches a second hit: it would take the damage twice.
        Assert.Equal(before - armed["Rifle"].thirdPersonWeaponInfo.meleeAttackDamageAmount, points.healthAmount);
        Assert.False(armed["Rifle"].meleeAtacking);
    }

    /// <summary>A locker or a film may hide him in the middle of it.</summary>
    [Fact]
    public void AStrikeEndsWithTheSightOfTheStriker()
    {
        armed["Rifle"].thirdPersonWeaponInfo.deactivateIKIfNotAiming = true;
        armed.Draw("Rifle");
        Game.Run(1);
        armed["Rifle"].walkOrMeleeAttackWeaponPosition();
        Game.Run(0.1);
        // Hides him 0.1 s into the strike. He is shown again half a second later, and the strike
        // must be over after that instead of hanging unfinished.
        armed.Player.setCharacterMeshGameObjectState(false);
        Game.Run(0.5);
        armed.Player.setCharacterMeshGameObjectState(true);
        Game.Run(1.5);
        Assert.False(armed["Rifle"].meleeAtacking);
    }

    /// <summary>One that hangs in the hand while nobody aims.</summary>
    [Fact]
    public void AfterAStrikeFromTheAimBothHandsStillAimIt()
    {
        armed["Rifle"].thirdPersonWeaponInfo.deactivateIKIfNotAiming = true;
        armed.Draw("Rifle");
        Game.Run(1);
        armed.Weapons.aimCurrentWeapon(true);
        Game.Run(1);
        LookAtGrips("Rifle", "aiming", 0.1);
        Transform rifle = armed["Rifle"].weaponTransform, chest = Body.Bone(HumanBone.Chest)!;
        // Kept in the space of the chest, so that the pose after the strike can be compared even
        // if the body has shifted.
        Vector3 aimed = chest.ToLocalPoint(rifle.Position);
        armed["Rifle"].walkOrMeleeAttackWeaponPosition();
        // Without a strike under way the wait below would end at once, and the test would prove
        // nothing.
        Assert.True(armed["Rifle"].meleeAtacking);
        Game.RunUntil(() => !armed["Rifle"].meleeAtacking, 3);
        Game.Run(0.5);
        LookAtGrips("Rifle", "aiming after a strike", 0.3);
        Assert.InRange(Vector3.Distance(aimed, chest.ToLocalPoint(rifle.Position)), 0f, 3 * Centimetre);

        // Now the same from the lowered weapon: after the strike it must hang on the right hand
        // again and not stay where both hands held it.
        armed.Weapons.aimCurrentWeapon(false);
        Game.Run(1);
        armed["Rifle"].walkOrMeleeAttackWeaponPosition();
        Game.RunUntil(() => !armed["Rifle"].meleeAtacking, 3);
        Game.Run(0.5);
        Assert.True(rifle.IsAtOrBelow(Body.Bone(HumanBone.RightHand)!), $"the rifle hangs on {rifle.Parent?.Object.Path}");
    }

    [Fact]
    public void TheMarkThatARunHidesIsThereForTheAim()
    {
        IKWeaponSystem.IKWeaponInfo info = armed["Rifle"].thirdPersonWeaponInfo;
        info.useRunPosition = info.hideCursorOnRun = true;
        armed.Draw("Rifle");
        Game.Run(1);
        Game.Scene.Input.Press(KeyCode.W);
        Game.Run(0.5);
        Assert.False(armed.Weapons.weaponCursor!.IsActive);
        // W is still down, so the aim has to bring the mark back against the run that hid it.
        armed.Weapons.aimCurrentWeapon(true);
        Game.Run(0.5);
        // Checked first, so that the visible mark belongs to an aim that really took place.
        Assert.True(armed.Weapons.aimingInThirdPerson);
        Assert.True(armed.Weapons.weaponCursor.IsActive);
    }

    [Fact]
    public void InOneHandTheOtherLetsGoAndTakesHoldAgain()
    {
        Transform other = armed.Player.animator!.Bone(HumanBone.LeftHand)!;
        // Height of the empty hand before anything is drawn: a hand that has let go must hang
        // there again, within 5 cm.
        float hanging = other.Position.Y;
        armed.Draw("Rifle");
        Game.Run(1);
        armed.Weapons.inputSetCurrentWeaponAsOneOrTwoHandsWield();
        Game.Run(1);
        Assert.Equal(hanging, other.Position.Y, 0.05f);
        Assert.True(DistanceToGrip(armed["Rifle"], 1) > 0.1f);
        Assert.InRange(DistanceToGrip(armed["Rifle"], 0), 0, 2 * Centimetre);
        // The same order toggles, so the second one brings the left hand back to its grip.
        armed.Weapons.inputSetCurrentWeaponAsOneOrTwoHandsWield();
        Game.Run(1);
        LookAtGrips("Rifle", "holding again", 0.1);
    }

    /// <summary>As its shells do.</summary>
    [Fact]
    public void AnEmptyMagazineFallsAsItsOwnerDoes()
    {
        armed.Draw("Rifle");
        Game.Run(1);
        // The pattern for the dropped magazine, put 5 m below the ground level so that it stays
        // out of the way.
        SceneObject magazine = Game.Scene.Create("Magazine", new Vector3(0f, -5f, 0f));
        magazine.Add<Rigidbody>();
        playerWeaponSystem.weaponInfo gun = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (gun.clipSize, gun.dropClipWhenReload, gun.clipModel, gun.positionToDropClip) = (3, true, magazine, armed.Player.Transform);
        // Sideways, so that it can't be confused with ordinary gravity, which has no part along X.
        armed.Player.Get<Rigidbody>()!.OwnGravity = new Vector3(9f, 0f, 0f);
        Game.Tap(KeyCode.R);
        List<Rigidbody> bodies = [];
        // The wait is itself the test. The pattern is left out by identity, and the name is
        // compared only by its beginning, as that of a copy may go on after it.
        Game.RunUntil(() =>
        {
            Game.Scene.FindAll(bodies);
            return bodies.Exists(body => body.Object.Name.StartsWith("Magazine", StringComparison.Ordinal)
                && body.Object != magazine && body.Gravity.X > 8f);
        }, 3);
    }

    public void Dispose() => armed.Dispose();

    /// <summary>
    /// Checks after each frame and not only at the end, so a hand that slips for a moment fails
    /// too, and the message tells when and which.
    /// </summary>
    private void LookAtGrips(string name, string doing, double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 1 / 60.0)
        {
            Game.Frames(1);
            for (int hand = 0; hand < 2; hand++)
            {
                float distance = DistanceToGrip(armed[name], hand);
                Assert.True(distance < 2 * Centimetre,
                    $"{doing} for {passed:0.00} s with the {name}: hand {hand} is {distance:0.000} m off its grip");
            }
        }
    }

    /// <summary>
    /// Index 0 is the right hand and 1 the left, in the weapon's list of hands as in the choice of
    /// the bone. Both positions are taken in the world and must exist.
    /// </summary>
    private float DistanceToGrip(IKWeaponSystem weapon, int hand)
    {
        IKWeaponSystem.IKWeaponsPosition grip = weapon.thirdPersonWeaponInfo.handsInfo[hand];
        return Vector3.Distance(grip.position!.Position, Body.Bone(hand == 0 ? HumanBone.RightHand : HumanBone.LeftHand)!.Position);
    }
}
