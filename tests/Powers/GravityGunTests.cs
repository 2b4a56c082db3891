/*
 * Plays a level with a gravity gun through simulated input and checks what the gun takes up,
 * carries, throws and lets go. Every test but the last builds its own ArmedGame and calls draw to
 * get the gun into the player's hands. Where a test takes the crate by hand, it brings the crate
 * into aim first and then calls take, which clicks and insists that this very thing is carried.
 * Other tests skip aim and click and call grabCurrenObject with the thing they want held. The last
 * test uses two bare guns without anyone holding them.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A weapon that takes things out of the distance.</summary>
public sealed class GravityGunTests
{
    [Fact]
    public void ItTakesACrateChargesAndShootsItAtWhatThePlayerLooksAt()
    {
        using var armed = new ArmedGame("gravity-gun");
        TestGame game = armed.Game;
        gravityGun gun = draw(armed);
        SceneObject crate = game["Crate"];
        armed.AimAt("Crate", 0f);
        Assert.Equal(crate, gun.currentObjectToGrabFound);
        take(game, gun, crate);
        // Angle yields the turn between the two poses, so after one second of carrying the rotor
        // must stand 20° from where it was, give or take 2°.
        Quaternion before = gun.rotor!.LocalRotation;
        game.Run(1);
        Assert.Equal(20f, Rotation.Angle(before, gun.rotor.LocalRotation), 2f);

        health dummy = game.Get<health>("Dummy");
        // Read before the shot, because the end of the test asks for less health than this and not
        // for a definite amount of damage.
        float full = dummy.healthAmount;
        armed.AimAt("Dummy");
        game.Run(0.5);
        game.Hold(1.6, KeyCode.Mouse0);
        // One frame after the hold the crate must be out of the gun and faster than 12 units a
        // second, which tells a shot from a mere drop.
        game.Frames(1);
        Assert.False(gun.isGrabbedObject());
        Assert.True(crate.Get<Rigidbody>()!.Velocity.Length() > 12f);
        game.Run(1.5);
        Assert.True(dummy.healthAmount < full, "the crate missed");
    }

    /// <summary>
    /// The hero is turned 150° while he carries the crate, and within 1.5 s he must face it again
    /// to within 10°. OnPlane removes the vertical part of the direction, so a crate that hangs
    /// above his feet doesn't count as an error.
    /// </summary>
    [Fact]
    public void WhoStandsTurnsToWhatItHolds()
    {
        using var armed = new ArmedGame("gravity-gun");
        TestGame game = armed.Game;
        gravityGun gun = draw(armed);
        armed.AimAt("Crate", 0f);
        take(game, gun, game["Crate"]);
        Transform hero = gun.playerControllerManager!.Transform;
        hero.Turn(Vector3.UnitY, 150f);
        game.Run(1.5);
        Assert.InRange(Maths.Angle((game["Crate"].Transform.Position - hero.Position).OnPlane(Vector3.UnitY), hero.Forward), 0f, 10f);
    }

    /// <summary>
    /// Both results are checked: an empty gun alone could also come from a press that never reached
    /// it, and the words show that the gun tried and refused.
    /// </summary>
    [Fact]
    public void WhoPullsAtWhatStandsFirmReadsWhyItStays()
    {
        using var armed = new ArmedGame("gravity-gun");
        gravityGun gun = draw(armed);
        armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").setLookAngleValue(new Vector2(0f, -60f));
        armed.Game.Run(0.5);
        armed.Game.Hold(0.1, KeyCode.Mouse0);
        armed.Game.Run(0.5);
        Assert.False(gun.isGrabbedObject());
        Assert.Equal("Nothing loose there", armed.Game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);
    }

    /// <summary>Nobody turns the view away from the crate that he means, and he sees beforehand what that is.</summary>
    [Fact]
    public void AnEnemyNearbyDoesNotDrawTheAimOfAGamepadAwayFromTheCrate()
    {
        using var armed = new ArmedGame("gravity-gun");
        TestGame game = armed.Game;
        SceneObject mark = armed.Weapons.weaponCursorRegular!;
        Assert.False(mark.IsActive);
        gravityGun gun = draw(armed);
        Assert.True(mark.IsActive);
        armed.AimAt("Crate", 0f);
        game.Scene.Input.PlugGamepad(1, "Pad");
        // The trigger is an axis, so a tap is made by hand: fully pressed for 0.2 s, then back to
        // 0. Had the view swung to an enemy by then, objectHeld would not be the crate.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 1f);
        game.Run(0.2);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 0f);
        game.Run(0.5);
        Assert.Equal(game["Crate"], gun.objectHeld);
        armed.Weapons.drawOrKeepWeapon(false);
        game.Run(1);
        Assert.False(mark.IsActive);
    }

    /// <summary>Which otherwise changes the weapon.</summary>
    [Fact]
    public void TheWheelMovesWhatItHolds()
    {
        using var armed = new ArmedGame("gravity-gun");
        // With several weapons owned the wheel has something to change to, which the last
        // assertion of this test depends on.
        armed.Own("Gravity Gun", "Pistol", "Rifle");
        TestGame game = armed.Game;
        gravityGun gun = draw(armed);
        SceneObject crate = game["Crate"];
        armed.AimAt("Crate", 0f);
        take(game, gun, crate);
        game.Run(1);
        float usual = Distance();
        Turn(5f);
        Assert.True(Distance() > usual + 1f, $"from {usual} to {Distance()}");
        // Eight notches back after five forward are three too many, yet the crate must stop at its
        // usual distance: the wheel brings it no nearer than that.
        Turn(-8f);
        Assert.Equal(usual, Distance(), 0.1f);
        Assert.Equal(crate, gun.objectHeld);
        // With empty hands the same wheel must change the weapon again.
        gun.dropObject();
        game.Run(0.5);
        Turn(1f);
        Assert.NotEqual("Gravity Gun", armed.InHands);

        float Distance() => Vector3.Distance(crate.Transform.Position, gun.playerControllerManager!.Transform.Position);

        void Turn(float notches)
        {
            // The count comes from the size of notches and the direction from its sign: Turn(-8f)
            // sends eight single notches of -1, three frames apart.
            for (int i = 0; i < MathF.Abs(notches); i++)
            {
                game.Scene.Input.TurnWheel(MathF.Sign(notches));
                game.Frames(3);
            }

            game.Run(1);
        }
    }

    [Fact]
    public void PutAwayItDropsWhatItHoldsAndATapDropsItToo()
    {
        using var armed = new ArmedGame("gravity-gun");
        TestGame game = armed.Game;
        gravityGun gun = draw(armed);
        SceneObject crate = game["Crate"];
        armed.AimAt("Crate", 0f);
        take(game, gun, crate);
        game.Run(1.5);
        // The tap below has to meet a lowered gun, so this is checked before it.
        Assert.False(armed.Weapons.aimingInThirdPerson, "the gun isn't lowered yet");
        game.Tap(KeyCode.Mouse0);
        game.Run(1.5);
        Assert.False(gun.isGrabbedObject(), "one tap put it down and took it up again");
        // A crate that was shot would carry launchedObjects; without it, the tap has merely
        // dropped the crate.
        Assert.Null(crate.Get<launchedObjects>());

        gun.grabCurrenObject(crate);
        game.Run(1);
        Assert.True(gun.isCarryingObject());
        game.Tap(KeyCode.H);
        game.Run(1.5);
        Assert.False(gun.isGrabbedObject());
        // Letting go must leave nothing behind on the crate: its gravity is back and no heldThing
        // refers to it.
        Assert.True(crate.Get<Rigidbody>()!.UseGravity);
        Assert.Null(heldThing.Of(crate));
    }

    [Fact]
    public void WhoeverLivesHangsByTheHipsAndGetsUpAgain()
    {
        using var armed = new ArmedGame("gravity-gun");
        TestGame game = armed.Game;
        gravityGun gun = draw(armed);
        SceneObject dummy = game["Dummy"];
        gun.grabCurrenObject(dummy);
        game.Run(2);
        Assert.True(gun.isGrabbedObject());
        Assert.True(gun.objectHeld!.Transform.Position.Y > 1f, $"it lies at {gun.objectHeld.Transform.Position}");
        gun.dropObject();
        // Getting up takes its time, so the test waits up to 12 s and goes on as soon as the dummy
        // is no longer down.
        game.RunUntil(() => dummy.Get<playerController>()?.isDown != true, 12);
    }

    [Fact]
    public void AVehicleHangsAsMuchFurtherAwayAsItAsks()
    {
        using var armed = new ArmedGame("gravity-gun");
        gravityGun gun = draw(armed);
        Scene scene = armed.Game.Scene;
        SceneObject board = scene.Copy(
            scene.Templates.Find("hoverboard")!, armed.Game["Crate"].Transform.Position + Vector3.UnitY, Quaternion.Identity);
        // The usual distance has to be measured before extraGrabDistance is set. Both measurements
        // use the same board, and each ends with a drop, so the next begins with an empty gun.
        float usual = distance();
        board.Get<vehicleHUDManager>()!.extraGrabDistance = 2f;
        Assert.Equal(usual + 2f, distance(), 0.4f);

        float distance()
        {
            gun.grabCurrenObject(board);
            armed.Game.Run(2.5);
            Assert.Equal(board, gun.objectHeld);
            float away = Vector3.Distance(board.Transform.Position, armed.Weapons.playerCameraManager!.getCameraTransform()!.Position);
            gun.dropObject();
            return away;
        }
    }

    /// <summary>Also where a camera stands beside the way: what hangs before the gun waits for the finger.</summary>
    [Fact]
    public void InAFlatWorldItHoldsAsLongAsTheButtonIsHeld()
    {
        using var armed = new ArmedGame("gravity-gun");
        TestGame game = armed.Game;
        gravityGun gun = draw(armed);
        // Axis and aim count from the pivot: with the pivot at z = -4, the axis stands at (0, 2.2,
        // -13) and the aim at (0, 1.3, -4), in the same plane as the crate.
        Transform pivot = add("Pivot", null, new Vector3(0f, 0f, -4f)),
            axis = add("Axis", pivot, new Vector3(0f, 2.2f, -9f)), aim = add("Aim", pivot, new Vector3(0f, 1.3f, 0f));
        armed.Weapons.playerCameraManager!.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked, new lockedCameraSystem.cameraAxis
        {
            axis = axis,
            cameraPosition = add("Eye", axis, Vector3.Zero),
            lockedCameraPivot = pivot,
            use2_5dView = true,
            moveInXAxisOn2_5d = true,
            pivot2_5d = aim,
            lookDirection2_5d = add("Direction", aim, Vector3.Zero),
            originalLockedCameraPivotPosition = pivot.Position,
            followPlayerPosition = true,
        });
        // A quarter turn makes him face along x, where the crate is put. Without gravity it stays
        // at its height of 1.35 until the gun takes it.
        armed.Player.Transform.Rotation = Rotation.Euler(0f, 90f, 0f);
        SceneObject crate = game["Crate"];
        crate.Get<Rigidbody>()!.UseGravity = false;
        crate.Transform.Position = new Vector3(4f, 1.35f, -4f);
        game.Run(1.5);
        take(game, gun, crate);
        game.Scene.Input.Press(KeyCode.Mouse0);
        for (int i = 0; i < 250; i++)
        {
            game.Frames(1);
            Assert.True(gun.isGrabbedObject(), $"it fired after {i} frames");
        }

        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Frames(2);
        Assert.False(gun.isGrabbedObject());

        Transform add(string name, Transform? parent, Vector3 place)
        {
            Transform made = game.Scene.Create(name).Transform;
            made.SetParent(parent, keepPose: false);
            // Set after the parent, since the place is meant relative to it; with no parent it is
            // a place in the world.
            made.LocalPosition = place;
            return made;
        }
    }

    /// <summary>
    /// Stops a test right here if the weapon isn't active, before a later failure could be blamed
    /// on the aim or the grab.
    /// </summary>
    private static gravityGun draw(ArmedGame armed)
    {
        armed.TakeUp("Gravity Gun");
        gravityGun gun = armed.Game.Scene.Find<gravityGun>()!;
        Assert.True(gun.weaponActive);
        return gun;
    }

    /// <summary>
    /// The gun isn't told what to take: the thing must already be in its aim, and the parameter
    /// merely says what the click is expected to have caught.
    /// </summary>
    private static void take(TestGame game, gravityGun gun, SceneObject thing)
    {
        game.Tap(KeyCode.Mouse0);
        game.Run(1.5);
        Assert.Equal(thing, gun.getGrabbedObject());
        Assert.True(gun.isCarryingObject());
    }

    /// <summary>
    /// Two guns stand one unit to either side of the dummy's place and take him half a second
    /// apart. Six seconds later the first must have let go for good, while the second holds him and
    /// he is still down.
    /// </summary>
    [Fact]
    public void WhoIsTakenOutOfAFriendsHoldHangsThereToo()
    {
        using TestGame game = TestGame.Load("gravity-gun");
        game.Run(0.5);
        SceneObject dummy = game["Dummy"];
        gravityGun[] guns = [make(-1f), make(1f)];
        foreach (gravityGun gun in guns)
        {
            gun.grabCurrenObject(dummy);
            game.Run(0.5);
        }

        game.Run(6);
        Assert.Equal((false, true, true), (guns[0].isGrabbedObject(), guns[1].isGrabbedObject(), dummy.Get<playerController>()!.isDown));

        gravityGun make(float x) => game.Scene.Create("Gun", dummy.Transform.Position + new Vector3(x, 1.5f, -3f))
            .Add<gravityGun>(static made => made.ableToGrabTags.Add("enemy"));
    }
}
