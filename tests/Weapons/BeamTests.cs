/*
 * Plays short scenes frame by frame and checks what beams, healing beams, lamps and laser sights
 * do to lines, lights, health, rounds and fuel. A test builds a game of its own and disposes it,
 * usually takes a weapon up, presses keys or calls the weapon directly, lets game time run and
 * then asserts. That order matters: the weapon comes first, and the game needs frames between an
 * input and its effect. Beam finds the weaponLaser below a named weapon, and View makes a
 * transform that takes the camera's place where a beam has to start at an exact spot.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class BeamTests
{
    [Fact]
    public void ABeamRepeatsItsTextureEachTenMetresAndPulses()
    {
        using var armed = new ArmedGame("beam-rifle");
        LineRenderer line = armed.Game.Get<LineRenderer>("Long Beam");
        // Both bounds start beyond the expected widths, at 1 and 0, so the first frame replaces
        // them. The offset is kept from before the loop, for the comparison at the end.
        float thinnest = 1f, widest = 0f, offset = line.Material.TextureOffset.X;
        for (int i = 0; i < 400; i++)
        {
            armed.Game.Frames(1);
            (thinnest, widest) = (MathF.Min(thinnest, line.StartWidth), MathF.Max(widest, line.StartWidth));
        }

        // At one repeat each ten metres, a scale of 2 belongs to a beam of 20 metres.
        Assert.Equal(2f, line.Material.TextureScale.X, 0.01f);
        // The width is read once a frame, so the thinnest moment of the pulse can fall between two
        // readings; hence a range.
        Assert.InRange(thinnest, 0.015f, 0.04f);
        Assert.Equal(0.1f, widest, 0.002f);
        Assert.True(line.Material.TextureOffset.X > offset);
    }

    /// <summary>The hands need a moment to raise it, and the finger is off the trigger before that.</summary>
    [Fact]
    public void AClickShowsTheBeamForAMoment()
    {
        using var armed = new ArmedGame("beam-rifle");
        armed.TakeUp("Beam Rifle");
        weaponLaser beam = Beam(armed, "Beam Rifle");
        armed.Game.Run(2);
        armed.Game.Hold(0.06, KeyCode.Mouse0);
        // The trigger is up again after 0.06 s, so the beam that appears within this half second
        // comes from the click alone.
        armed.Game.RunUntil(() => beam.weaponLaserEnabled, 0.5, "a beam");
        armed.Game.Run(0.1);
        Assert.True(beam.weaponLaserEnabled);
        // Counted from when the beam was first seen, it still burns after 0.1 s and is dark after
        // 0.4 s.
        armed.Game.Run(0.3);
        Assert.False(beam.weaponLaserEnabled);
    }

    [Fact]
    public void ABeamHurtsUntilTheMagazineIsEmptyAndGoesOnAfterAReload()
    {
        using var armed = new ArmedGame("beam-rifle");
        armed.TakeUp("Beam Rifle");
        weaponLaser beam = Beam(armed, "Beam Rifle");
        // The trigger stays down for the rest of the test, so it is the magazine that has to end
        // the beam.
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.Game.RunUntil(() => beam.weaponLaserEnabled);
        armed.AimAt("Guard");
        Assert.True(armed.Game.Get<health>("Guard").healthAmount < 100f);
        // A straight beam has two points, its start and its end; one that is off has none, as
        // checked further down.
        Assert.Equal(2, beam.lRenderer!.PointCount);

        armed.Game.Run(3);
        Assert.True(beam.weaponLaserEnabled);
        // With the finger still on the trigger, the beam lasts 3 s after the aim but not 4.5 s.
        armed.Game.Run(1.5);
        Assert.False(beam.weaponLaserEnabled);
        Assert.Equal(0, beam.lRenderer.PointCount);
        // Asked for directly, without the trigger, the beam has to refuse as well once the rounds
        // are gone.
        beam.enableWeaponLaser();
        Assert.False(beam.weaponLaserEnabled);

        armed.Game.RunUntil(() => !beam.reloading, 3);
        beam.enableWeaponLaser();
        armed.Game.Frames(2);
        Assert.True(beam.weaponLaserEnabled);
    }

    /// <summary>The camera looks past whoever holds the beam, and over whoever stands behind him.</summary>
    [Theory]
    [InlineData("beam-rifle", "Beam Rifle", "Other Guard")]
    [InlineData("healing", "Healer", "Friend")]
    public void WhoStandsBehindTheBearerIsSpared(string room, string weapon, string bystander)
    {
        using var armed = new ArmedGame(room);
        armed.TakeUp(weapon);
        // Where there is no healerWeapon this does nothing. The healer has to be turned from
        // healing to harming, or the guard could not end below 100.
        armed[weapon].getWeaponSystemManager()!.Get<healerWeapon>()?.changeMode();
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        armed.AimAt("Guard");
        Transform eye = armed[weapon].getWeaponSystemManager()!.getMainCameraTransform()!;
        // Done after the aim, because only then is the camera where it will be. The bystander
        // comes 0.9 in front of it and 1.2 below the line of sight, so that a level look passes
        // through him at that height.
        armed.Game[bystander].Transform.Position = eye.Position + (eye.Forward * 0.9f) - (Vector3.UnitY * 1.2f);
        health behind = armed.Game.Get<health>(bystander), ahead = armed.Game.Get<health>("Guard");
        float before = behind.healthAmount;
        armed.Game.Hold(1, KeyCode.Mouse0);
        // Compared without tolerance: the smallest harm or healing to the bystander fails the
        // test.
        Assert.Equal(before, behind.healthAmount);
        Assert.True(ahead.healthAmount < 100f);
    }

    /// <summary>The finger is on the cursor now, even if the last round has just been used.</summary>
    [Theory]
    [InlineData(10, KeyCode.N)]
    [InlineData(0, KeyCode.N)]
    [InlineData(10, KeyCode.I)]
    public void WhoFreesTheCursorLetsGoOfTheBeam(int rounds, KeyCode key)
    {
        using var armed = new ArmedGame("beam-rifle");
        armed.TakeUp("Beam Rifle");
        armed.Game.Tap(KeyCode.V);
        armed.Game.Run(1.5);
        weaponLaser beam = Beam(armed, "Beam Rifle");
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.Game.RunUntil(() => beam.weaponLaserEnabled, 2);
        // Set while the beam burns. With 0 the magazine is empty at the moment the key comes, so a
        // reload must not bring the beam back either.
        armed["Beam Rifle"].getWeaponSystemManager()!.weaponSettings.clipSize = rounds;
        armed.Game.Frames(3);
        armed.Game.Tap(key);
        armed.Game.Frames(2);
        Assert.True(armed.Game.Scene.Input.Cursor.IsVisible);
        Assert.False(beam.weaponLaserEnabled);
        // The mouse button is still down all this time, and the beam has to stay off nonetheless.
        armed.Game.Run(4);
        Assert.False(beam.weaponLaserEnabled);
    }

    /// <summary>Whoever stands in the beam of a puzzle sends it on with the rifle, which then burns as before.</summary>
    [Fact]
    public void ARiflesBeamTakesAPuzzlesBeamToItsReceiver()
    {
        using var armed = new ArmedGame("beam-rifle");
        TestGame game = armed.Game;
        game["Guard"].Destroy();
        // The emitter stands at x -5, z -4, a quarter turn round, and the receiver at x 0, z 4, so
        // the light needs somebody in its way to send it on.
        game.Scene.Copy(game.Scene.Templates.Find("laser-emitter")!, new Vector3(-5f, 0f, -4f), Rotation.Euler(0f, 90f, 0f));
        SceneObject eye = game.Scene.Copy(game.Scene.Templates.Find("laser-receiver")!, new Vector3(0f, 0f, 4f), Quaternion.Identity)
            .GetInChildren<laserReceiver>()!.Object;
        armed.TakeUp("Beam Rifle");
        weaponLaser beam = Beam(armed, "Beam Rifle");
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.RunUntil(() => beam.weaponLaserEnabled);
        armed.AimAt("Laser Receiver/Eye", 0f);
        Assert.True(eye.Get<laserReceiver>()!.connected);
        // A fresh press has to light the rifle again within 2 s, which shows that carrying the
        // puzzle's beam has not left it stuck.
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.Mouse0);
        game.RunUntil(() => beam.weaponLaserEnabled, 2);
    }

    /// <summary>Twice a second.</summary>
    [Fact]
    public void ABeamWithARateHurtsInSteps()
    {
        using var armed = new ArmedGame("beam-rifle");
        armed.TakeUp("Beam Rifle");
        weaponLaser beam = Beam(armed, "Beam Rifle");
        (beam.useMinTimeToUseLaserDamageRate, beam.laserDamageRate, beam.laserDamage) = (true, 0.5f, 10f);
        health guard = armed.Game.Get<health>("Guard");
        // Three metres before the guard and 1.2 up, looking straight at him, so the hit doesn't
        // depend on how the player stands.
        beam.mainCameraTransform = View(armed.Game, guard.Transform.Position + new Vector3(0f, 1.2f, -3f), Vector3.UnitZ);
        beam.enableWeaponLaser();
        // A set keeps each value of health once. Three values mean two drops between the readings,
        // while harm in every frame would leave far more.
        HashSet<float> steps = [];
        for (int frame = 0; frame < 65; frame++)
        {
            armed.Game.Frames(1);
            steps.Add(guard.healthAmount);
        }

        Assert.Equal(3, steps.Count);
    }

    [Fact]
    public void ABeamThatMeetsNothingGoesOnFromTheWeapon()
    {
        using var armed = new ArmedGame("beam-rifle");
        armed.TakeUp("Beam Rifle");
        weaponLaser beam = Beam(armed, "Beam Rifle");
        // A look straight up from beside the scene, so that the ray finds nothing to end on.
        beam.mainCameraTransform = View(armed.Game, new Vector3(30f, 2f, 0f), Vector3.UnitY);
        beam.enableWeaponLaser();
        armed.Game.Frames(3);
        // With nothing hit, the line gets a fixed length of 1000, measured from the weapon and not
        // from the view.
        Assert.Equal(1000f, Vector3.Distance(beam.lRenderer!.GetPoint(0), beam.lRenderer.GetPoint(1)), 0.1f);
        Assert.Equal(beam.Transform.Position, beam.lRenderer.GetPoint(0));
    }

    [Fact]
    public void AReflectingBeamShowsItsBouncesAndHurtsAlongItsWay()
    {
        using var armed = new ArmedGame("beam-rifle");
        armed.TakeUp("Mirror Rifle");
        weaponLaser beam = Beam(armed, "Mirror Rifle");
        // Slightly off the z axis, so that a bounce doesn't simply run back along the way it came.
        beam.mainCameraTransform = View(armed.Game, new Vector3(8.5f, 1.2f, 4f), Vector3.Normalize(new Vector3(0.1f, 0f, 1f)));
        beam.enableWeaponLaser();
        armed.Game.Frames(3);
        LineRenderer line = beam.lRenderer!;
        // Two points would be a straight beam; the third proves at least one bounce.
        Assert.InRange(line.PointCount, 3, 6);
        for (int i = 1; i < line.PointCount; i++)
        {
            // The lower bound rules out two points in one place, the upper one a leg that runs off
            // into the distance.
            Assert.InRange(Vector3.Distance(line.GetPoint(i - 1), line.GetPoint(i)), 0.1f, 60f);
        }
    }

    [Fact]
    public void AHealerFillsAFriendFromItsMagazineAndTurnedRoundTakesFromAGuard()
    {
        using var armed = new ArmedGame("healing");
        armed.TakeUp("Healer");
        health friend = armed.Game.Get<health>("Friend"), guard = armed.Game.Get<health>("Guard");
        playerWeaponSystem.weaponInfo rounds = armed["Healer"].getWeaponSystemManager()!.weaponSettings;
        Assert.Equal(50f, friend.healthAmount);
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.AimAt("Friend");
        armed.Game.Run(2.6);
        Assert.Equal(100f, friend.healthAmount);
        // The friend is full by now. If the beam went on taking rounds from the magazine, fewer
        // than 50 would be left after these two seconds.
        armed.Game.Run(2);
        Assert.Equal(50, rounds.clipSize);
        armed.Game.Scene.Input.Release(KeyCode.Mouse0);

        armed.Game.Frames(2);
        armed.Game.Tap(KeyCode.K);
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.AimAt("Guard");
        // The guard reports his harm to a method found by its name, so nameof keeps the text in
        // step with culprit.remember.
        culprit found = guard.Object.Add<culprit>();
        guard.damageFunction = nameof(culprit.remember);
        armed.Game.Run(0.8);
        // He has lost at least 10 and is still alive, so the report came from harm and not from a
        // death.
        Assert.InRange(guard.healthAmount, 1f, 90f);
        Assert.InRange(rounds.remainAmmo, 110, 130);
        // The one reported is the player himself, not the weapon or its beam.
        Assert.Same(armed.Player.Object, found.who);
    }

    /// <summary>A healer that points at them keeps its rounds.</summary>
    [Fact]
    public void NobodyPaysForTheDead()
    {
        using var armed = new ArmedGame("healing");
        armed.TakeUp("Healer");
        armed.Game.Get<health>("Friend").killByButton();
        armed.Game.Run(3);
        // Read after the death and before the trigger, so that only what the beam spends on the
        // body would count.
        int before = armed["Healer"].getWeaponSystemManager()!.getWeaponClipSize();
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.AimAt("Figure/Root/Hips", 0f);
        armed.Game.Run(2);
        Assert.Equal(before, armed["Healer"].getWeaponSystemManager()!.getWeaponClipSize());
    }

    /// <summary>
    /// Notes whom the damage names as its source. It is null until remember is called, and a later
    /// call replaces an earlier one.
    /// </summary>
    public sealed class culprit : Component
    {
        [NotLevelData] public SceneObject? who { get; private set; }

        public void remember(SceneObject? attacker) => who = attacker;
    }

    /// <summary>Though it has no scratch.</summary>
    [Fact]
    public void AHealerFillsTheTankOfACar()
    {
        using var armed = new ArmedGame("healing");
        SceneObject car = armed.Game.Scene.Copy(
            armed.Game.Scene.Templates.Find("car")!, new Vector3(-6f, 0.3f, 3f), Rotation.Euler(new Vector3(0f, 90f, 0f)));
        vehicleHUDManager hub = car.Get<vehicleHUDManager>()!;
        hub.vehicleUseFuel = true;
        // Emptied by 60, which the healer has to put back.
        hub.removeFuel(60f);
        armed.TakeUp("Healer");
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.AimAt("Car", 0.6f);
        armed.Game.Run(4);
        // The 60 of fuel leave 40 rounds, as the friend's 50 of health left 50: both fit one round
        // a point out of 100.
        Assert.Equal((100f, 40), (hub.fuelAmount, armed["Healer"].getWeaponSystemManager()!.getWeaponClipSize()));

        // Its energy, too: whatever part of the car he aims at.
        healerWeapon healer = armed["Healer"].getWeaponSystemManager()!.Object.GetInChildren<healerWeapon>()!;
        (healer.canRefillFuel, healer.canRefillEnergy, healer.energyAmount, healer.energyRate) = (false, true, 5f, 0.1f);
        applyDamage.removeEnergy(30f, car);
        // Read right after the loss, so the rise is measured from the lowered level. The trigger
        // is still down, and the beam now gives energy instead of fuel.
        float left = applyDamage.getCurrentEnergyAmount(car);
        armed.Game.Run(2);
        Assert.True(applyDamage.getCurrentEnergyAmount(car) > left + 10f);
    }

    /// <summary>No green light falls on the walls that he comes near.</summary>
    [Fact]
    public void AHealerThatHeHasYetToFindDoesNotShine()
    {
        using var game = TestGame.FromObjects("""
            {
              "template": "game",
              "inside": { "Players/Player/Character/Weapons": { "children": [{ "template": "weapon-healer" }] } },
            },
            """);
        game.Run(0.2);
        List<healerWeapon> healers = [];
        // Inactive objects are searched too, since a weapon that he doesn't own may be switched
        // off and would be missed. Single also makes sure that there is just one.
        game["Game/Players/Player 1"].GetInChildren(healers, includeInactive: true);
        Assert.False(Assert.Single(healers).sign!.Object.IsActive);
    }

    [Fact]
    public void ALampThatIsTurnedOffIsDark()
    {
        using var armed = new ArmedGame("torch");
        armed.TakeUp("Pistol");
        flashlight lamp = armed["Pistol"].getWeaponSystemManager()!.Object.GetInChildren<flashlight>()!;
        lamp.turnOn();
        // The light is looked at after two frames of the game, so an update that undid the call
        // would show.
        armed.Game.Frames(2);
        Assert.True(lamp.mainLight!.IsActive);
        lamp.turnOff();
        armed.Game.Frames(2);
        Assert.False(lamp.mainLight.IsActive);
    }

    [Fact]
    public void ALampFollowsTheAimGoesOutWithTheLastRoundAndComesBack()
    {
        using var armed = new ArmedGame("torch");
        TestGame game = armed.Game;
        armed.TakeUp("Pistol");
        flashlight lamp = armed["Pistol"].getWeaponSystemManager()!.Object.GetInChildren<flashlight>()!;
        game.Tap(KeyCode.K);
        Assert.True(lamp.mainLight!.IsActive);
        game.Scene.Input.Press(KeyCode.Mouse1);
        armed.AimAt("Guard");
        Vector3 aimed = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!.Forward;
        // The light starts at the weapon and not at the camera, so the two directions may differ a
        // little.
        Assert.InRange(Maths.Angle(lamp.mainLight.Transform.Forward, aimed), 0f, 3f);

        // Nobody fires here: the lamp itself has to use up the rounds within 5 s.
        game.RunUntil(() => !lamp.isActivated, 5);
        Assert.False(lamp.mainLight.IsActive);
        // No key is pressed again. The lamp has to come back by itself once the magazine is
        // refilled from the reserve.
        game.RunUntil(() => lamp.mainLight.IsActive, 3);
        Assert.Equal(43, armed["Pistol"].getWeaponSystemManager()!.weaponSettings.remainAmmo);
    }

    [Fact]
    public void TheDotOfALaserSightLiesAtTheCrossUnlessOnlyTheSightLooksIntoAPost()
    {
        using var armed = new ArmedGame("laser-sight");
        TestGame game = armed.Game;
        armed.TakeUp("Rifle");
        laserAttachment sight = armed["Rifle"].getWeaponSystemManager()!.Object.GetInChildren<laserAttachment>()!;
        Transform view = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        game.Scene.Input.Press(KeyCode.Mouse1);
        armed.AimAt("Guard");
        game.Run(1);
        // The ray goes through the middle of the view with the sight's own layers, so it finds the
        // point on which the dot should lie.
        Assert.True(game.Scene.Physics.RayCast(view.Position, view.Forward, out RayHit hit, 100f, sight.layer));
        Assert.True(hit.Transform.IsAtOrBelow(game["Guard"].Transform), $"{hit.Object}");
        Assert.InRange(Vector3.Distance(hit.Point, sight.lRenderer!.GetPoint(1)), 0f, 0.15f);

        // A small bar half a metre before the sight, turned like it: it stops the sight's ray but
        // leaves the camera's view free.
        game["Post"].Transform.Position = sight.Transform.Position + (sight.Transform.Forward * 0.5f);
        game["Post"].Transform.Rotation = sight.Transform.Rotation;
        game["Post"].Transform.LocalScale = new Vector3(0.4f, 0.1f, 0.1f);
        game.Run(1);
        // With the post in its way the sight no longer turns towards the cross but looks straight
        // along the weapon.
        Assert.InRange(Rotation.Angle(sight.Transform.LocalRotation, Quaternion.Identity), 0f, 0.5f);
    }

    /// <summary>
    /// A weapon without a weaponLaser gives null here, which shows only when the caller first uses
    /// it.
    /// </summary>
    private static weaponLaser Beam(ArmedGame armed, string weapon) =>
        armed[weapon].getWeaponSystemManager()!.Object.GetInChildren<weaponLaser>()!;

    /// <summary>
    /// The view belongs to the scene and not to the player, so it stays put while he moves or aims.
    /// </summary>
    private static Transform View(TestGame game, Vector3 position, Vector3 forward)
    {
        SceneObject view = game.Scene.Create("View");
        view.Transform.SetPose(position, Rotation.Look(forward));
        return view.Transform;
    }
}
