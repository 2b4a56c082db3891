/*
 * Fires the weapons of a car through the same keys and mouse moves a player has, and reads clips,
 * health, sights and projectiles afterwards. The test framework makes a new instance for each
 * test, so the constructor boards the car in a new game and Dispose ends it. A test usually picks
 * its weapon with choose, brings the guard into the line of sight with aimAtGuard, fires and lets
 * time pass. The order matters: aimAtGuard moves the view, so shots must follow it without another
 * mouse move.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The guns on the roof of a car, fired with the keys of weapons.</summary>
public sealed class VehicleWeaponTests : IDisposable
{
    /// <summary>
    /// SaveAndLoad is called only on games opened with LoadToSave.
    /// </summary>
    private readonly TestGame game = TestGame.LoadToSave("vehicle-weapons");
    /// <summary>
    /// Not readonly, because a loaded game has new objects and the test that loads must look the
    /// guns up again.
    /// </summary>
    private vehicleWeaponSystem guns;

    public VehicleWeaponTests()
    {
        guns = game.Get<vehicleWeaponSystem>("Car/Guns");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The tests rest on a seated driver; if boarding failed, they stop here and not at some
        // later, misleading check.
        Assert.True(guns.weaponsActivate);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Two barrels, two rounds a shot; an empty clip fills itself from the reserve, and the screen tells.</summary>
    [Fact]
    public void ClipsEmptyAndFillThemselves()
    {
        vehicleWeaponSystem.vehicleWeapons twin = choose("Twin guns");
        // Ten rounds are five shots of two, few enough to be gone within the 0.7 s that the button
        // is held.
        twin.clipSize = 10;
        game.Hold(0.7, KeyCode.Mouse0);
        Assert.Equal(0, twin.clipSize);
        Assert.True(guns.reloading);

        // Another weapon is at hand when it is done: each is filled for itself.
        game.Tap(KeyCode.RightBracket);
        Assert.Equal("Cannon", guns.currentWeapon!.Name);
        game.Run(2);
        // The reload moved 80 rounds from a reserve of 240, although the cannon was at hand when
        // it ended.
        Assert.Equal((80, 160), (twin.clipSize, twin.remainAmmo));
        Assert.Equal(4, guns.currentWeapon.clipSize);
        Assert.Equal("Cannon", text("Name"));
        Assert.Equal("4/16", text("Ammo"));
        // Ammunition for the cannon goes to its reserve, 16 + 5 = 21, and the display follows
        // without a shot or a change of weapon.
        guns.hudManager!.getAmmo("Cannon", 5);
        Assert.Equal("4/21", text("Ammo"));
        game.Tap(KeyCode.Alpha1);
        Assert.Equal("80/160", text("Ammo"));
    }

    [Fact]
    public void WhoHasAMomentFillsTheClip()
    {
        vehicleWeaponSystem.vehicleWeapons twin = choose("Twin guns");
        twin.clipSize = 10;
        game.Tap(KeyCode.R);
        game.Run(2);
        // Only what is missing is taken: 10 rounds are still in the clip, so 70 leave the reserve
        // of 240.
        Assert.Equal((80, 170), (twin.clipSize, twin.remainAmmo));
    }

    /// <summary>A level may want peace for a while. Whoever takes the wheel next has them again.</summary>
    [Fact]
    public void AnEventTakesTheWeaponsOutOfTheDriversHands()
    {
        Image sight = game.Scene.Find<vehicleHUDInfo>()!.vehicleCursor!;
        // Ends with false on purpose: the game below is saved while the weapons are forbidden.
        foreach (bool isAllowed in (bool[])[false, true, false])
        {
            int rounds = guns.currentWeapon!.clipSize;
            guns.hudManager!.setWeaponState(isAllowed);
            game.Hold(0.3, KeyCode.Mouse0);
            // Both parts must follow the permission together: whether the clip shrank since the
            // round began, and whether the sight is shown.
            Assert.Equal((isAllowed, isAllowed), (guns.currentWeapon.clipSize < rounds, sight.Object.IsActive));
        }

        game.SaveAndLoad();
        game.Run(0.5);
        // Guns and sight are fetched again, since the old references belong to the game before
        // loading.
        guns = game.Get<vehicleWeaponSystem>("Car/Guns");
        sight = game.Scene.Find<vehicleHUDInfo>()!.vehicleCursor!;
        Assert.False(guns.weaponsActivate || sight.Object.IsActive);

        // The first tap leaves the car and the second boards it again, which is what gives the
        // weapons back.
        game.Tap(KeyCode.E);
        game.Run(1.5);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.True(guns.weaponsActivate && sight.Object.IsActive);
    }

    /// <summary>In the order of their numbers, wherever they stand in the list.</summary>
    [Fact]
    public void TheNextWeaponIsThatWithTheNextNumber()
    {
        // The list is numbered out of order, so going by list position would give 5 after 1. This
        // needs at least six weapons in the scene.
        int[] numbers = [3, 1, 5, 2, 4, 6];
        for (int i = 0; i < numbers.Length; i++)
        {
            guns.weapons[i].numberKey = numbers[i];
        }

        game.Tap(KeyCode.Alpha1);
        List<int> seen = [];
        foreach (KeyCode key in (KeyCode[])[KeyCode.RightBracket, KeyCode.RightBracket,
            KeyCode.LeftBracket, KeyCode.LeftBracket, KeyCode.LeftBracket])
        {
            game.Tap(key);
            game.Frames(1);
            seen.Add(guns.currentWeapon!.numberKey);
        }

        // From number 1: two steps forward give 2 and 3, three back give 2, 1 and, past the
        // beginning, 6.
        Assert.Equal([2, 3, 2, 1, 6], seen);
    }

    /// <summary>The driver doesn't have to choose what he has no choice about.</summary>
    [Fact]
    public void AVehiclesOnlyWeaponIsAtHandWhenItGetsIt()
    {
        using TestGame own = TestGame.Load("vehicle-weapons");
        // A game of its own, because the weapons must be disabled before the driver boards, and
        // the constructor has already seated him in the shared one.
        vehicleWeaponSystem turret = own.Get<vehicleWeaponSystem>("Car/Guns");
        turret.weapons.ForEach(static weapon => weapon.enabled = false);
        own.Run(0.3);
        own.Tap(KeyCode.E);
        own.Run(1);
        // With nothing enabled there is no current weapon, so code that reads currentWeapon has to
        // expect null.
        Assert.Null(turret.currentWeapon);
        turret.weapons[1].enabled = true;
        own.Frames(2);
        Assert.Equal(turret.weapons[1], turret.currentWeapon);
    }

    /// <summary>Friends may sit at the guns while somebody else begins a film.</summary>
    [Fact]
    public void NoSightLiesOverAFilm()
    {
        SceneObject sight = game["Game/Players/Player 1/HUD/Vehicle Aim"];
        Assert.True(sight.IsActive);
        // An enabled sharedMoment in the scene is all it takes to hide the sight; disabling it
        // brings the sight back, with no key pressed.
        sharedMoment film = game["Car"].Add<sharedMoment>();
        game.Run(0.2);
        Assert.False(sight.IsActive);
        film.Enabled = false;
        game.Run(0.2);
        Assert.True(sight.IsActive);
    }

    /// <summary>What the driver looks at is hit, also with his own roof in the line.</summary>
    [Fact]
    public void ShotsGoWhereTheDriverLooks()
    {
        choose("Cannon");
        health guard = aimAtGuard();
        Rigidbody car = guns.mainRigidbody!;
        game.Tap(KeyCode.Mouse0);
        // The strongest turn within ten frames is kept, because the rocking may have died down
        // again by the last of them.
        float recoil = 0f;
        for (int i = 0; i < 10; i++)
        {
            game.Frames(1);
            recoil = MathF.Max(recoil, car.AngularVelocity.Length());
        }

        Assert.True(recoil > 0.05f, $"The car doesn't rock: {recoil}.");
        Assert.Equal(3, guns.currentWeapon!.clipSize);
        game.Run(2);
        Assert.True(guard.healthAmount < guard.maxhealthAmount);
        // A shell that struck the own roof would have cost the car some of its 100 points.
        Assert.Equal(100f, guns.hudManager!.healthAmount);
    }

    /// <summary>Behind a guard's back: like any other shot.</summary>
    [Fact]
    public void ShotsAreHeard()
    {
        choose("Twin guns");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        guard.Transform.SetPose(new Vector3(-30f, 0f, 0f), Rotation.Euler(0f, -90f, 0f));
        guard.Enabled = true;
        game.Run(1);
        // After a second he still has no target, so the one he gets below comes from the shots and
        // not from his eyes.
        Assert.False(guard.AINavMeshManager!.currentTarget.IsAlive());
        game.Hold(0.5, KeyCode.Mouse0);
        Assert.True(guard.AINavMeshManager.currentTarget.IsAlive());
    }

    /// <summary>Also when whoever fired has left.</summary>
    [Fact]
    public void TheFlashOfAShotGoesOut()
    {
        vehicleWeaponSystem.vehicleWeapons cannon = choose("Cannon");
        // The scene's cannon gets a light made for this test, dark at first, so that only a shot
        // can have lit it.
        Light light = game.Scene.Create("Flash").Add<Light>();
        light.Object.SetActive(false);
        (cannon.useMuzzleFlash, cannon.muzzleFlahsLight, cannon.muzzleFlahsDuration) = (true, light, 0.1f);
        game.Tap(KeyCode.Mouse0);
        game.Frames(1);
        Assert.True(light.Object.IsActive);
        // The driver leaves in the middle of the flash: switching the light off must not depend on
        // the weapons still being active. The 0.3 s that follow are three times its duration.
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.False(guns.weaponsActivate || light.Object.IsActive);
    }

    /// <summary>A level may draw the sight of all weapons that have none of their own.</summary>
    [Fact]
    public void TheUsualSightIsThatOfThePlayersDisplay()
    {
        Image sight = game.Get<Image>("Game/Players/Player 1/HUD/Vehicle Aim");
        vehicleHUDInfo display = guns.hudManager!.getCurrentVehicleHUDInfo()!;
        (display.defaultVehicleCursorSize, display.defaultVehicleCursorColor) = (new Vector2(44f, 44f), Colour.Black);
        choose("Cannon").useCustomReticleSize = false;
        // Choose does nothing if the weapon is already at hand, so the test goes to another and
        // back to have the sight set up anew with the changed defaults.
        choose("Twin guns");
        choose("Cannon");
        Assert.Equal((new Vector2(44f, 44f), Colour.Black), (sight.Element.Size, sight.BorderColour));
    }

    [Fact]
    public void TheTurretStopsAtItsLimit()
    {
        Transform cradle = game["Car/Guns/Ring/Cradle"].Transform;
        game.Scene.Input.MoveMouseBy(new Vector2(0f, -400f));
        game.Run(1);
        // The signed difference from zero is compared, because an Euler angle may come back as 350
        // where -10 is meant. Down is positive here, and the limit holds although the mouse moved
        // much farther.
        Assert.InRange(Maths.AngleDifference(0f, cradle.LocalEulerAngles.X), 5f, 12.5f);
        game.Scene.Input.MoveMouseBy(new Vector2(0f, 900f));
        game.Run(1);
        Assert.True(Maths.AngleDifference(0f, cradle.LocalEulerAngles.X) < 0f);
    }

    /// <summary>About 18 hit points and 60 rounds a second; it goes out with the trigger.</summary>
    [Fact]
    public void TheBeamBurnsWhatItTouches()
    {
        choose("Beam");
        health guard = aimAtGuard();
        int before = guns.currentWeapon!.clipSize;
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.Frames(1);
        // Measured after the first frame, so that the second that follows holds nothing but steady
        // burning.
        float whole = guard.healthAmount;
        game.Run(1);
        Assert.InRange(whole - guard.healthAmount, 14f, 45f);
        Assert.InRange(before - guns.currentWeapon.clipSize, 50, 64);
        LineRenderer beam = game.Get<LineRenderer>("Car/Guns/Ring/Cradle/Beam");
        Assert.True(beam.Enabled);
        Assert.True(guns.weaponsEffectsSource!.IsPlaying);
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Frames(2);
        Assert.False(beam.Enabled);
        Assert.False(guns.weaponsEffectsSource.IsPlaying);
    }

    /// <summary>Those that seek by themselves, too: they don't turn to somebody nearer.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void MissilesLockOnWhileFireIsHeldAndFlyWhenItIsLetGo(bool alsoSeek)
    {
        // The rockets on the mount show what is loaded: hidden before missiles are chosen, visible
        // while they wait, hidden once they have flown.
        SceneObject loaded = game["Car/Guns/Ring/Cradle/Rockets"];
        Assert.False(loaded.IsActive);
        choose("Missiles").isSeeker = alsoSeek;
        health guard = aimAtGuard();
        // The second guard gets 60 percent of the first one's position plus 4 m sideways: nearer,
        // but out of the line of sight. With the first at (0, 0, 20) he stands at (4, 0, 12).
        game["Second guard"].Transform.Position = (guard.Transform.Position * 0.6f) + new Vector3(4f, 0f, 0f);
        Assert.True(loaded.IsActive);
        game.Hold(0.3, KeyCode.Mouse0);
        // Exactly one is located, so the nearer guard wasn't picked up while the button was held.
        Assert.Single(guns.locatedEnemies);
        game.Frames(2);
        Assert.False(loaded.IsActive);
        game.Run(3);
        Assert.Empty(guns.locatedEnemies);
        Assert.InRange(guard.healthAmount, 0f, 40f);
    }

    /// <summary>Else they pass for broken.</summary>
    [Fact]
    public void MissilesWithoutATargetSayWhatTheyWant()
    {
        choose("Missiles");
        // A tap is too short to lock on to anybody, which is what calls up the message.
        game.Tap(KeyCode.Mouse0);
        game.Run(0.2);
        Assert.StartsWith("Hold it", game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);
    }

    /// <summary>However the car turns below them, in both views.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheGunsFollowATargetThatIsLockedOn(bool firstPerson)
    {
        vehicleCameraController views = game.Get<vehicleCameraController>("Car/Views");
        // The view is checked again only after 0.6 s, so a change still under way isn't answered
        // with another tap.
        for (; views.isFirstPerson != firstPerson; game.Run(0.6))
        {
            game.Tap(KeyCode.V);
        }

        Transform car = game["Car"].Transform, guard = game["Guard"].Transform;
        guard.Position = car.Position + (car.Forward * 12f) + (car.Right * 5f);
        game.Run(0.6);
        game.Tap(KeyCode.T);
        game.Run(1.5);
        // The aimed point lies about a metre above his feet, hence the added unit of height.
        Assert.InRange(Vector3.Distance(guard.Position + Vector3.UnitY, guns.pointTargetPosition), 0f, 1.2f);
        // The car is turned under the guns while the guard stays put, so the same point can be
        // held only if the turret turns back against it.
        car.Rotation *= Rotation.Euler(0f, 50f, 0f);
        game.Run(1.5);
        Assert.InRange(Vector3.Distance(guard.Position + Vector3.UnitY, guns.pointTargetPosition), 0f, 1.2f);
    }

    /// <summary>His hand rests meanwhile. Once he has done, he sees again where he drives.</summary>
    [Fact]
    public void TheViewStaysWhereTheDriverFires()
    {
        Transform eye = game.Get<vehicleCameraController>("Car/Views").getCurrentCameraTransform()!;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        Vector3 ahead = eye.Forward with { Y = 0f };
        // The mouse moves in small steps until the angle is reached, so the test doesn't depend on
        // how fast the view turns.
        while (Maths.Angle(eye.Forward with { Y = 0f }, ahead) < 80f)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(8f, 0f));
            game.Frames(1);
        }

        // No mouse moves in these 2.5 s, longer than a view left alone would need to start
        // swinging back. Angles are taken without height, so the pitch doesn't count.
        game.Hold(2.5, KeyCode.Mouse0);
        Assert.InRange(Maths.Angle(eye.Forward with { Y = 0f }, ahead), 70f, 120f);
        game.Run(3.5);
        Assert.InRange(Maths.Angle(eye.Forward with { Y = 0f }, ahead), 0f, 20f);
    }

    /// <summary>One target, two barrels: the second missile stays behind instead of hitting him once more.</summary>
    [Fact]
    public void EachMissileHasATargetOfItsOwn()
    {
        choose("Missiles");
        aimAtGuard();
        game.Hold(0.3, KeyCode.Mouse0);
        game.Frames(2);
        // Counted two frames after the button is released, while the missile is still on its way.
        Assert.Single(flying());
    }

    /// <summary>Neither their own vehicle nor its driver, though they are the nearest and named.</summary>
    [Fact]
    public void SeekingMissilesSpareWhoFiresThem()
    {
        vehicleWeaponSystem.vehicleWeapons missiles = choose("Missiles");
        (missiles.isHommingProjectile, missiles.isSeeker, missiles.waitTimeToSearchTarget) = (false, true, 0f);
        // Their own car and driver are named as targets on purpose, so only the rule that spares
        // the shooter can keep the missiles off them.
        missiles.tagToLocate.AddRange([guns.hudManager!.Object.Tag, game["Game/Players/Player 1/Character"].Tag]);
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(6f, 0.1f, 16f), Quaternion.Identity);
        game.Run(0.5);
        game.Tap(KeyCode.Mouse0);
        game.Frames(1);
        // The target may be the other car itself or a part below it.
        Assert.All(flying(), shot => Assert.True(shot.currentProjectileInfo.target!.Transform.IsAtOrBelow(other.Transform)));
        // Needed beside the check above, which passes on an empty list.
        Assert.Equal(2, flying().Count);
    }

    /// <summary>
    /// Searches the whole scene and returns a new list each time, so a count is only good for the
    /// frame in which it was taken.
    /// </summary>
    private List<projectileSystem> flying()
    {
        List<projectileSystem> shots = [];
        game.Scene.FindAll(shots);
        return shots;
    }

    [Fact]
    public void AShotThatHitsAtOnceDrawsItsWay()
    {
        vehicleWeaponSystem.vehicleWeapons twin = choose("Twin guns");
        (twin.useRayCastShoot, twin.useFakeProjectileTrails) = (true, true);
        twin.projectileToShoot = game.Scene.Templates.Find("traced-bullet");
        health guard = aimAtGuard();
        game.Tap(KeyCode.Mouse0);
        // One frame leaves no time for a flight, so the damage can only come from the ray.
        game.Frames(1);
        Assert.True(guard.healthAmount < guard.maxhealthAmount);
        // The trail stands free in the scene. As a child of the barrel it would turn along with
        // it.
        Assert.Null(game.Scene.Find<fakeProjectileTrailSystem>()!.Transform.Parent);
    }

    /// <summary>As a mortar does, wherever the driver looks.</summary>
    [Fact]
    public void SomeThrowAWayThatTheLevelSays()
    {
        vehicleWeaponSystem.vehicleWeapons mortar = choose("Grenades");
        (mortar.useParableSpeed, mortar.projectileSpeed) = (false, 20f);
        mortar.parableDirectionTransform = game.Scene.Create("Up").Transform;
        // Turned towards the sky, while the driver's view stays level, so the two directions can't
        // be confused.
        mortar.parableDirectionTransform.LookAt(Vector3.UnitY);
        game.Tap(KeyCode.Mouse0);
        game.Frames(1);
        Transform shot = Assert.Single(flying()).Transform;
        Vector3 start = shot.Position;
        game.Run(0.2);
        // The direction comes from two positions 0.2 s apart; gravity shortens this way but
        // doesn't tilt it.
        Assert.InRange(Maths.Angle(shot.Position - start, Vector3.UnitY), 0f, 5f);
    }

    /// <summary>A grenade arrives at the aimed place after a while, also at one near by.</summary>
    [Theory]
    [InlineData(25f, 12f, 60f)]
    [InlineData(70f, 5f, 8f)]
    public void GrenadesArriveWhereTheyAreAimed(float down, float least, float most)
    {
        choose("Grenades");
        health guard = aimAtGuard(down);
        // Checks the premise of the case: the farther the view goes down, the nearer the guard
        // stands, 12 to 60 m away for 25 and 5 to 8 m for 70.
        Assert.InRange(Vector3.Distance(guard.Transform.Position, guns.Transform.Position), least, most);
        game.Tap(KeyCode.Mouse0);
        game.Run(0.1);
        // Still unhurt after 0.1 s, so the grenade really has to fly there.
        Assert.Equal(guard.maxhealthAmount, guard.healthAmount);
        game.Run(2);
        Assert.True(guard.healthAmount < guard.maxhealthAmount);
    }

    /// <summary>At 126 km/h it would else drive into what it fires.</summary>
    [Theory]
    [InlineData("Cannon")]
    [InlineData("Missiles")]
    [InlineData("Grenades")]
    public void AFastCarDoesntOvertakeItsShots(string weapon)
    {
        // Without homing a missile needs no lock, so the short press below is enough to launch it.
        choose(weapon).isHommingProjectile = false;
        Rigidbody car = game.Get<Rigidbody>("Car");
        // High above the ground nothing stands in the way of car or shots.
        car.Transform.Position += new Vector3(0f, 60f, 0f);
        Vector3 ahead = car.Transform.Forward;
        for (int i = 0; i < 40; i++)
        {
            // Set anew each frame, so that neither gravity nor recoil changes the speed of 35 m/s
            // or the heading. The button is down for a single frame, and some 35 frames remain in
            // which the car could catch up.
            car.Velocity = ahead * 35f;
            car.AngularVelocity = Vector3.Zero;
            if (i == 4)
            {
                game.Scene.Input.Press(KeyCode.Mouse0);
            }
            else if (i == 5)
            {
                game.Scene.Input.Release(KeyCode.Mouse0);
            }

            game.Frames(1);
        }

        Assert.All(flying(), shot => Assert.True(Vector3.Dot(shot.Transform.Position - car.Transform.Position, ahead) > 3f));
        // The check above passes when nothing flies at all, so this one must stand beside it.
        Assert.NotEmpty(flying());
    }

    /// <summary>The arm swings first, and what it throws bursts where it strikes, not on the own roof.</summary>
    [Fact]
    public void AnArmThrowsABarrelAtTheEndOfItsSwing()
    {
        vehicleWeaponSystem.vehicleWeapons catapult = choose("Grenades");
        catapult.weapon = game["Car/Guns/Ring/Cradle"];
        // The inner assignment gives the weapon the name of its animation and passes the same name
        // to the search, so the clip that is added and the one that is played agree.
        catapult.weapon.Add<ClipPlayer>().Clips.Add(MoveClip.Find(game.Scene, catapult.animation = "cannonRecoil")!);
        catapult.projectileToShoot = game.Scene.Templates.Find("explosive-barrel");
        health guard = aimAtGuard();
        game.Tap(KeyCode.Mouse0);
        game.Run(0.2);
        Assert.Null(game.Scene.Find<explosiveBarrel>());
        // A second tap while the arm is still swinging and no barrel exists yet; the clip below is
        // counted after both.
        game.Tap(KeyCode.Mouse0);
        game.Run(0.4);
        // The barrel knows the car as its owner, and the car's full health at the end shows that
        // the burst didn't reach it.
        Assert.Equal(guns.hudManager!.Object, game.Scene.Find<explosiveBarrel>()!.barrelOwner);
        Assert.Equal(2, catapult.clipSize);
        game.Run(2.5);
        Assert.True(guard.healthAmount < guard.maxhealthAmount);
        Assert.Equal(100f, guns.hudManager.healthAmount);
    }

    /// <summary>From above the hand moves the mark instead of the view, and the guns follow it.</summary>
    [Fact]
    public void TheCursorAimsWhereTheViewDoesntTurn()
    {
        // Changes views until one looks down by about 37 degrees or more, as the sine of that
        // angle is 0.6.
        while (game.Get<vehicleCameraController>("Car/Views").getCurrentCameraTransform()!.Forward.Y > -0.6f)
        {
            game.Tap(KeyCode.V);
            game.Run(0.6);
        }

        Vector3 before = guns.pointTargetPosition;
        game.Scene.Input.MoveMouseBy(new Vector2(150f, 0f));
        game.Run(1);
        Assert.True(guns.pointTargetPosition.X > before.X + 2f);
        Assert.InRange(guns.pointTargetPosition.Y, -0.1f, 4f);
        Vector3 way = guns.pointTargetPosition - game["Car/Guns/Ring"].Transform.Position;
        // Compared without height: this is about the ring, which turns sideways.
        Assert.InRange(Maths.Angle(way with { Y = 0f }, game["Car/Guns/Ring"].Transform.Forward with { Y = 0f }), 0f, 3f);
    }

    /// <summary>A beam burns as long as somebody is before it for whom it is meant.</summary>
    [Fact]
    public void SomeWeaponsFireByThemselves()
    {
        vehicleWeaponSystem.vehicleWeapons weapon = choose("Beam");
        (weapon.autoShootOnTag, weapon.autoShootTagList) = (true, ["enemy"]);
        game.Run(0.3);
        // Nobody with the tag is before the beam yet, so it must be off although it may fire by
        // itself.
        Assert.False(guns.usingLaser);
        health guard = aimAtGuard();
        Assert.True(guns.usingLaser);
        // Twenty metres aside takes him out of the line, and 0.1 s must be enough for the beam to
        // notice.
        guard.Transform.Position += new Vector3(20f, 0f, 0f);
        game.Run(0.1);
        Assert.False(guns.usingLaser);
    }

    /// <summary>It begins within reach, though its middle is farther away.</summary>
    [Fact]
    public void AWeaponFiresByItselfAtTheNearEndOfALongTarget()
    {
        vehicleWeaponSystem.vehicleWeapons weapon = choose("Beam");
        (weapon.autoShootOnTag, weapon.autoShootTagList, weapon.maxDistanceToRaycast) = (true, ["enemy"], 20f);
        Transform eye = game.Get<vehicleCameraController>("Car/Views").getCurrentCameraTransform()!;
        SceneObject train = game.Scene.Create("Train", eye.Position + (eye.Forward * 45f));
        (train.Tag, train.Transform.Rotation) = ("enemy", eye.Rotation);
        // The box is 60 m long along the view with its middle 45 m away, so it begins at 15 m,
        // within the reach of 20. Moved on by 30 m it begins at 45 m, out of reach.
        train.Add<BoxCollider>(static box => box.Size = new Vector3(4f, 4f, 60f));
        game.Run(0.3);
        Assert.True(guns.usingLaser);
        train.Transform.Position += eye.Forward * 30f;
        game.Run(0.3);
        Assert.False(guns.usingLaser);
    }

    /// <summary>A level may want one for which glass is none.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABeamPassesWhatItIsNotMeantFor(bool isMeantForIt)
    {
        choose("Beam");
        health guard = aimAtGuard();
        guard.Object.Layer = game.Scene.Project.FindLayer("Glass")!.Value;
        vehicleLaser beam = game.Scene.Find<vehicleLaser>()!;
        // The mask holds either the guard's own layer or only layer 0, so in the second case the
        // beam has him in its line and must still spare him.
        beam.layer = LayerMask.Of(isMeantForIt ? guard.Object.Layer : 0);
        float before = guard.healthAmount;
        game.Hold(0.5, KeyCode.Mouse0);
        Assert.Equal(isMeantForIt, guard.healthAmount < before);
    }

    /// <summary>Where no turret turns the barrel, the beam itself goes where one looks.</summary>
    [Fact]
    public void TheBeamOfAFixedBarrelGoesWhereOneLooks()
    {
        choose("Beam");
        guns.hasBaseRotation = false;
        // Looks to the side first, so a beam that simply left the fixed barrel straight ahead
        // would miss the guard.
        game.Scene.Input.MoveMouseBy(new Vector2(300f, 0f));
        game.Run(0.3);
        health guard = aimAtGuard();
        float before = guard.healthAmount;
        game.Hold(0.5, KeyCode.Mouse0);
        Assert.True(guard.healthAmount < before);
    }

    /// <summary>One that no hand turns goes along with a vehicle that turns on the spot.</summary>
    [Fact]
    public void AFixedViewTurnsWithTheVehicle()
    {
        vehicleCameraController views = game.Get<vehicleCameraController>("Car/Views");
        views.setCameraState("From Above");
        Transform car = game["Car"].Transform;
        // Turned in one go and without driving, so the view can't take its direction from the
        // car's movement.
        car.Rotation = Rotation.Euler(0f, 90f, 0f);
        game.Run(3);
        Assert.InRange(Maths.Angle(views.getCurrentCameraTransform()!.Forward with { Y = 0f }, car.Forward), 0f, 10f);
    }

    /// <summary>
    /// Steps through the weapons as a player would, and needs one of that name that is enabled. It
    /// returns the weapon object itself, so what a test sets on it counts in the running game.
    /// </summary>
    private vehicleWeaponSystem.vehicleWeapons choose(string name)
    {
        while (guns.currentWeapon!.Name != name)
        {
            game.Tap(KeyCode.RightBracket);
            game.Frames(1);
        }

        return guns.currentWeapon;
    }

    /// <summary>Puts the guard into the line of the driver's eyes.</summary>
    private health aimAtGuard(float down = 25f)
    {
        // The view must go down first: the distance below is divided by the downward part of its
        // direction, which has to be negative.
        game.Scene.Input.MoveMouseBy(new Vector2(0f, -down));
        game.Run(0.3);
        Transform eye = game.Get<vehicleCameraController>("Car/Views").getCurrentCameraTransform()!;
        SceneObject guard = game["Guard"];
        // Follows the line of sight to a height of 1 m and puts his feet on the ground below, so
        // the line meets his body. From an eye at 3 m with Forward.Y at -0.1 that is (3 - 1) / 0.1
        // = 20 m along the view.
        guard.Transform.Position = (eye.Position + (eye.Forward * ((eye.Position.Y - 1f) / -eye.Forward.Y))) with { Y = 0f };
        // Gives the turret time to settle on him before anybody fires.
        game.Run(0.3);
        return guard.Get<health>()!;
    }

    private string text(string name) => game.Get<Text>($"Game/Players/Player 1/HUD/Vehicle/Weapon/Words/{name}").Value;

    /// <summary>On a wall, too, where the barrel falls to that.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(-90f)]
    public void ABarrelArrivesWhereItIsAimed(float roll)
    {
        // The car is taken to a slab far from the rest of the scene, level or standing upright as
        // a wall, and gets gravity of its own that pulls towards that surface.
        Rigidbody car = game.Get<Rigidbody>("Car");
        choose("Catapult");
        var turn = Rotation.Euler(0f, 0f, roll);
        Vector3 up = turn.Rotate(Vector3.UnitY);
        SceneObject ground = game.Scene.Create("Ground", new Vector3(-200f, 100f, 0f));
        ground.Transform.Rotation = turn;
        ground.Add<BoxCollider>(static box => box.Size = new Vector3(160f, 1f, 160f));
        // The slab is 1 m thick, so 0.6 m from its middle is 0.1 m above its surface.
        car.Transform.SetPose(ground.Transform.Position + (up * 0.6f), turn);
        car.OwnGravity = up * -9.81f;
        car.Velocity = Vector3.Zero;
        game.Run(2);
        // Read before the shot and kept, as the aim may move on while the barrel flies.
        Vector3 target = guns.pointTargetPosition;
        // Rules out a target so near that any barrel would pass it by chance.
        Assert.True(Vector3.Distance(target, car.Transform.Position) > 20f);
        game.Hold(0.1, KeyCode.Mouse0);
        game.RunUntil(() => game.Scene.Find<explosiveBarrel>() is { } barrel && Vector3.Distance(barrel.Transform.Position, target) < 1.5f,
            5);
    }

    /// <summary>What stands between a fixed camera and the car can be aimed at.</summary>
    [Fact]
    public void BelowAFixedCameraTheCursorAimsAtWhatItShows()
    {
        playerCamera rig = game.Get<playerController>("Game/Players/Player 1/Character").getPlayerCameraManager()!;
        Transform car = game["Car"].Transform, eye = game.Scene.Create("Eye").Transform;
        // The camera stands 9 m above and 22 m behind the car and looks down at it; the crate, 9 m
        // behind the car, comes between the two.
        eye.SetPose(car.Position + new Vector3(0f, 9f, -22f), Rotation.Euler(22f, 0f, 0f));
        rig.setCameraToFreeOrLocked(playerCamera.typeOfCamera.locked,
            new lockedCameraSystem.cameraAxis { axis = eye, cameraPosition = eye, lockedCameraPivot = eye });
        game.Run(1);
        SceneObject crate = game.Scene.Create("Near", car.Position + new Vector3(0f, 1f, -9f));
        crate.Add<BoxCollider>(static box => box.Size = new Vector3(2f, 2f, 2f));
        Camera picture = rig.getMainCamera()!;
        // Closes in step by step: the mouse moves by 60 times the gap between aim and crate in the
        // picture, so a gap of 0.1 gives 6, and two frames pass before it is measured again. It
        // ends once the crate is detected, or after 80 tries, when the check below fails.
        for (int i = 0; i < 80 && guns.currentDetectedSurface?.Object != crate; i++)
        {
            Vector3 aim = picture.ToViewport(guns.pointTargetPosition), goal = picture.ToViewport(crate.Transform.Position);
            game.Scene.Input.MoveMouseBy(new Vector2(goal.X - aim.X, goal.Y - aim.Y) * 60f);
            game.Frames(2);
        }

        Assert.Equal(crate, guns.currentDetectedSurface?.Object);
    }
}
