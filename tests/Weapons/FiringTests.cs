/*
 * Fires weapons in a running scene and follows the shot: where it flies, what it hits, and what
 * view, display, sound and moving parts do meanwhile. Most tests own and draw a weapon, hold the
 * aim button until the weapon is up, fire, and let time pass before they look. The helper
 * aimAtTarget puts a wide wall with health before the player, so that lost health proves a hit.
 * Settings of a weapon are changed on its weaponSettings after the scene is loaded, and last only
 * for that test, since each case has its own game.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FiringTests : IDisposable
{
    private readonly ArmedGame armed = new();

    [Theory]
    [InlineData("Pistol")]
    [InlineData("Rifle")]
    [InlineData("Shotgun")]
    [InlineData("Launcher")]
    public void AnAimedWeaponHitsWhatTheCameraShows(string name)
    {
        armed.Own(name);
        armed.Draw(name);
        health target = aimAtTarget();
        playerWeaponSystem weapon = armed[name].getWeaponSystemManager()!;
        int rounds = weapon.weaponSettings.clipSize;
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        // Raising takes time, and a shot before its end would not be an aimed one.
        armed.Game.Run(1.2);
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.Game.Frames(2);
        armed.Game.Scene.Input.Release(KeyCode.Mouse0);
        // Long enough for a grenade to cover the ten metres; the bullets need far less.
        armed.Game.Run(1.5);
        Assert.Equal(rounds - 1, weapon.weaponSettings.clipSize);
        // The display is compared with the weapon itself, so it must have been brought up to date
        // after the shot, and the name along with it.
        Assert.Equal((name, $"{rounds - 1}/{weapon.weaponSettings.remainAmmo}"), (Shown("Name"), Shown("Rounds")));
        Assert.Equal(rounds - 1, armed.Game.Get<Slider>("Game/Players/Player 1/HUD/Weapon/Single/Words/Magazine").Value);
        Assert.True(target.healthAmount < 100f, $"{target.healthAmount}");

        string Shown(string line) => armed.Game.Get<Text>($"Game/Players/Player 1/HUD/Weapon/Single/Words/{line}").Value;
    }

    [Fact]
    public void AHeavyShotThrowsTheViewUp()
    {
        armed.Own("Shotgun");
        armed.Draw("Shotgun");
        aimAtTarget();
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        playerCamera rig = armed.Player.playerCameraManager!;
        float pitch = rig.lookAngle.Y;
        armed.Game.Tap(KeyCode.Mouse0);
        // A smaller Y looks higher, so the view has to rise by more than half a degree within a
        // second.
        armed.Game.RunUntil(() => rig.lookAngle.Y < pitch - 0.5f, atMost: 1);
    }

    [Fact]
    public void AnEmptyWeaponClicks()
    {
        armed.Own("Pistol");
        armed.Draw("Pistol");
        playerWeaponSystem weapon = armed["Pistol"].getWeaponSystemManager()!;
        (weapon.weaponSettings.clipSize, weapon.weaponSettings.remainAmmo) = (0, 0);
        // Both the magazine and the reserve are at 0, so that neither a shot nor a reload can take
        // the place of the click.
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        armed.Game.Tap(KeyCode.Mouse0);
        armed.Game.RunUntil(() => armed.Game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "weapon-empty"), atMost: 1);
    }

    [Fact]
    public void AGrenadeFliesAlongTheArc()
    {
        armed.Own("Launcher");
        armed.Draw("Launcher");
        armed.Game.Run(1);
        aimAtTarget();
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        // Read before the shot: this is the promise that the flight is measured against.
        Vector3[] arc = armed["Launcher"].getWeaponSystemManager()!.parable!.Get<LineRenderer>()!.Points;
        armed.Game.Tap(KeyCode.Mouse0);
        List<projectileSystem> flying = [];
        float farthest = 0f;
        for (int frame = 0; frame < 100; frame++)
        {
            flying.Clear();
            armed.Game.Scene.FindAll(flying);
            // A grenade that has already hit something is left out, since what it does then is no
            // longer flight.
            if (flying.Find(static one => !one.projectileUsed) is { } grenade)
            {
                // For each frame the distance to the nearest point of the arc is taken, and the
                // largest of these is kept: the worst moment of the flight decides.
                farthest = MathF.Max(farthest, arc.Min(point => Vector3.Distance(point, grenade.Transform.Position)));
            }

            armed.Game.Frames(1);
        }

        // The lower bound is there on purpose. Without any grenade the value would stay 0, and the
        // test would pass for nothing.
        Assert.InRange(farthest, 0.001f, 0.5f);
    }

    /// <summary>Eye and muzzle see different things there.</summary>
    [Fact]
    public void AGrenadeFliesAlsoToASeamBetweenTwoThings()
    {
        armed.Own("Launcher");
        armed.TakeUp("Launcher");
        armed.Game.Tap(KeyCode.V);
        armed.Game.Run(1);
        Transform eye = armed["Launcher"].getWeaponSystemManager()!.getMainCameraTransform()!;
        // Each half is 4 metres wide, so the left one ends at -1.95 + 2 = 0.05 and the right one
        // begins at 2.05 - 2 = 0.05. The seam lies five centimetres beside the middle of the view.
        foreach (float side in (ReadOnlySpan<float>)[-1.95f, 2.05f])
        {
            SceneObject half = armed.Game.Scene.Create("Half", eye.ToWorldPoint(new Vector3(side, 0f, 9f)));
            half.Transform.Rotation = eye.Rotation;
            half.Add<BoxCollider>(static box => box.Size = new Vector3(4f, 8f, 0.5f));
        }

        armed.Game.Tap(KeyCode.Mouse0);
        armed.Game.Run(0.25);
        projectileSystem grenade = armed.Game.Scene.Find<projectileSystem>()!;
        // A quarter of a second after the tap it must still be flying, and not have burst right at
        // the muzzle.
        Assert.False(grenade.projectileUsed);
        armed.Game.RunUntil(() => grenade.projectileUsed, 1);
        // The near faces stand 9 - 0.25 = 8.75 metres from the eye, so it has to burst about
        // there, neither before the halves nor behind them.
        Assert.InRange(Vector3.Distance(eye.Position, grenade.Transform.Position), 8f, 9.5f);
    }

    /// <summary>Onto a roof, over a wall, far off and down from a tower.</summary>
    [Theory]
    [InlineData(12f, 0f)]
    [InlineData(12f, 9f)]
    [InlineData(40f, 12f)]
    [InlineData(50f, -1f)]
    public void AGrenadeLandsWhereTheArcEnds(float distance, float height)
    {
        armed.Own("Launcher");
        armed.TakeUp("Launcher");
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        // Forward is positive Z here. The goal is a panel 6 metres wide and high, so that even the
        // far throw of 50 metres has something to land on.
        SceneObject goal = armed.Game.Scene.Create("Goal", armed.Player.Transform.Position + new Vector3(0f, height, distance));
        goal.Add<BoxCollider>(static box => box.Size = new Vector3(6f, 6f, 0.5f));
        armed.AimAt("Goal", 1f);
        // The last point is where the arc claims that the grenade will land. It is read before the
        // shot, while the aim still rests.
        Vector3 end = armed["Launcher"].getWeaponSystemManager()!.parable!.Get<LineRenderer>()!.Points[^1];
        armed.Game.Tap(KeyCode.Mouse0);
        armed.Game.Frames(2);
        projectileSystem grenade = armed.Game.Scene.Find<projectileSystem>()!;
        armed.Game.RunUntil(() => grenade.projectileUsed, 4);
        Assert.InRange(Vector3.Distance(end, grenade.Transform.Position), 0f, 0.6f);
    }

    /// <summary>A level binds a lamp to them: it goes on and off in each view.</summary>
    [Fact]
    public void WhatADrawBeginsInOneViewEndsWithThatView()
    {
        // Each counter is set to 1 by its start action and to 0 by its stop action, so it shows
        // which of the two came last in that view.
        int inThirdPerson = 0, inFirstPerson = 0;
        playerWeaponSystem.weaponInfo settings = armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
        (settings.useStartDrawActionThirdPerson, settings.useStopDrawActionThirdPerson) = (true, true);
        (settings.useStartDrawActionFirstPerson, settings.useStopDrawActionFirstPerson) = (true, true);
        settings.startDrawActionThirdPerson.Add(() => inThirdPerson = 1);
        settings.stopDrawActionThirdPerson.Add(() => inThirdPerson = 0);
        settings.startDrawActionFirstPerson.Add(() => inFirstPerson = 1);
        settings.stopDrawActionFirstPerson.Add(() => inFirstPerson = 0);
        armed.Own("Rifle");
        armed.TakeUp("Rifle");
        Assert.Equal((1, 0), (inThirdPerson, inFirstPerson));
        // Two presses of the view key lead into first person and back. Each time the view that is
        // left must stop and the new one must start.
        foreach ((int, int) awaited in (ReadOnlySpan<(int, int)>)[(0, 1), (1, 0)])
        {
            armed.Game.Tap(KeyCode.V);
            armed.Game.Run(1.5);
            Assert.Equal(awaited, (inThirdPerson, inFirstPerson));
        }

        // Putting the weapon away ends what the current view began and must not start anything in
        // the other.
        armed.Game.Tap(KeyCode.H);
        armed.Game.Run(1.5);
        Assert.Equal((0, 0), (inThirdPerson, inFirstPerson));
    }

    [Fact]
    public void TheArcOfAThrowShowsOnlyWhileAiming()
    {
        armed.Own("Launcher");
        armed.Draw("Launcher");
        armed.Game.Run(1);
        aimAtTarget();
        LineRenderer arc = armed["Launcher"].getWeaponSystemManager()!.parable!.Get<LineRenderer>()!;
        Assert.False(arc.Enabled);
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        Vector3[] points = arc.Points;
        Assert.True(arc.Enabled);
        // The middle of the arc must lie 0.1 to 2 metres above the mean height of its ends. A
        // straight line would give about 0.
        Assert.InRange(points[points.Length / 2].Y - ((points[0].Y + points[^1].Y) / 2f), 0.1f, 2f);
        playerCamera rig = armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        // Looking steeply upwards hides the arc although the aim goes on, and looking ahead again
        // brings it back within three frames.
        rig.setLookAngleValue(new Vector2(0f, -60f));
        armed.Game.Frames(3);
        Assert.False(arc.Enabled);
        rig.setLookAngleValue(Vector2.Zero);
        armed.Game.Frames(3);
        Assert.True(arc.Enabled);
        armed.Game.Scene.Input.Release(KeyCode.Mouse1);
        armed.Game.Run(1);
        Assert.False(arc.Enabled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABladeStrikesWhoeverStandsBeforeItEachTimeFireIsPressed(bool inFirstPerson)
    {
        armed.Own("Blade");
        armed.TakeUp("Blade");
        if (inFirstPerson)
        {
            armed.Game.Tap(KeyCode.V);
            armed.Game.Run(1);
        }

        // Near enough for the blade, with the wall's surface little more than a metre ahead.
        health target = aimAtTarget(distance: 1.3f);
        for (int strike = 1; strike <= 2; strike++)
        {
            // Taken anew for each strike, so the second press has to do damage of its own.
            float before = target.healthAmount;
            armed.Game.Hold(0.1, KeyCode.Mouse0);
            armed.Game.RunUntil(() => target.healthAmount < before, 2);
            armed.Game.Run(1);
        }
    }

    [Fact]
    public void AShotShowsWhoFiredItAndThrowsHimBack()
    {
        armed.Own("Shotgun");
        armed.TakeUp("Shotgun");
        // Backwards from the bearer. The player looks along positive Z, so the throw has to lower
        // his Z.
        playerWeaponSystem.weaponInfo settings = armed["Shotgun"].getWeaponSystemManager()!.weaponSettings;
        (settings.applyForceAtShoot, settings.forceDirection, settings.forceAmount) = (true, -Vector3.UnitZ, 8f);
        // He is hidden first, so only the shot can have made him visible.
        armed.Player.setVisibleToAIState(false);
        Vector3 place = armed.Player.Transform.Position;
        armed.Game.Hold(1, KeyCode.Mouse0);
        Assert.True(armed.Player.isCharacterVisibleToAI());
        Assert.InRange(armed.Player.Transform.Position.Z - place.Z, -8f, -0.2f);
    }

    [Fact]
    public void ABladeThatPullsItsBearerAlongPullsHimTheWayHeLooks()
    {
        armed.Own("Blade");
        armed.TakeUp("Blade");
        playerWeaponSystem blade = armed["Blade"].getWeaponSystemManager()!;
        (blade.weaponSettings.applyForceAtShoot, blade.weaponSettings.forceDirection,
            blade.weaponSettings.forceAmount) = (true, Vector3.UnitZ, 8f);
        // The camera turns a quarter, and the body need not have followed yet. The force has to go
        // by the view.
        armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Turn(Vector3.UnitY, 90f);
        armed.Game.Run(0.5);
        armed.Game.Hold(0.1, KeyCode.Mouse0);
        armed.Game.RunUntil(() => blade.forceDirection != Vector3.Zero, 1);
        // Forward (0, 0, 1) turned by 90 degrees about Y is (1, 0, 0); times 8 that gives 8 along
        // X, with 1 allowed either way.
        Assert.Equal(8f, blade.forceDirection.X, 1f);
    }

    /// <summary>In first person a long barrel can stick through a thin wall: shots then start from the eye.</summary>
    [Fact]
    public void NobodyShootsThroughAWallByHoldingTheBarrelThroughIt()
    {
        armed.Own("Rifle");
        armed.TakeUp("Rifle");
        armed.Game.Tap(KeyCode.V);
        armed.Game.Run(1);
        // The far wall stands at 6 metres and the near one at 0.75, close enough for the barrel to
        // reach through it.
        health behind = aimAtTarget(distance: 6f), wall = aimAtTarget(distance: 0.75f);
        // Fired by a call and not by the button, so the shot leaves at once from where the barrel
        // is now.
        armed["Rifle"].getWeaponSystemManager()!.shootWeapon(isThirdPersonView: false, shootAtKeyDown: true);
        armed.Game.Run(0.3);
        Assert.Equal(100f, behind.healthAmount);
        Assert.True(wall.healthAmount < 100f);
    }

    /// <summary>The camera looks past a post that stands before the muzzle.</summary>
    [Fact]
    public void AMarkTellsWhatStopsTheShotsOnTheirWay()
    {
        armed.Own("Rifle");
        armed.TakeUp("Rifle");
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        SceneObject mark = armed.Game["Game/Players/Player 1/HUD/Sights/Obstacle"];
        health target = aimAtTarget();
        armed.Game.Frames(2);
        Assert.False(mark.IsActive);

        Vector3 muzzle = armed["Rifle"].getWeaponSystemManager()!.weaponSettings.projectilePosition[0].Position;
        Transform view = armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        // Eye and muzzle are apart, so the point that the eye aims at has to be found first in
        // order to know the line of the shots.
        Assert.True(armed.Game.Scene.Physics.Look(view.Position, view.Forward, out RayHit aimed));
        // A fifth of the way from the muzzle to that point: there the two lines are still apart,
        // so the thin post blocks the shot but not the view.
        SceneObject post = armed.Game.Scene.Create("Post", Vector3.Lerp(muzzle, aimed.Point, 0.2f));
        post.Add<BoxCollider>(static box => box.Size = new Vector3(0.15f, 2f, 0.15f));
        armed.Game.Frames(2);
        Assert.True(mark.IsActive);
        armed.Game.Hold(0.3, KeyCode.Mouse0);
        // The mark told the truth: the rounds ended at the post, and the wall behind it is unhurt.
        Assert.Equal(100f, target.healthAmount);
        post.Destroy();
        armed.Game.Frames(2);
        Assert.False(mark.IsActive);
    }

    /// <summary>Though another camera draws the weapon.</summary>
    [Fact]
    public void TheFireOfAShotIsSeenAtTheMuzzleInFirstPersonToo()
    {
        armed.Own("Pistol");
        armed.TakeUp("Pistol");
        armed.Game.Tap(KeyCode.V);
        armed.Game.Run(1.5);
        playerWeaponSystem weapon = armed["Pistol"].getWeaponSystemManager()!;
        armed.Game.Hold(0.02, KeyCode.Mouse0);
        SceneObject flash = armed.Game.Scene.FindObject("muzzle-flash")!;
        Camera world = armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getMainCamera()!;
        // The weapon is drawn by its own camera, so this is where the player sees the muzzle on
        // the screen.
        Vector3 muzzle = armed.Weapons.weaponsCamera!.ToViewport(weapon.weaponSettings.projectilePosition[0].Position);
        // The world camera draws the flash, and it has to appear within 0.03 of the screen from
        // the muzzle that is seen.
        Assert.Equal(0f, Vector2.Distance(muzzle.AsVector2(), world.ToViewport(flash.Transform.Position).AsVector2()), 0.03f);
        // Through the world camera the muzzle would appear elsewhere. This proves that the flash
        // has to be moved, and that the check above can fail.
        Assert.True(Vector2.Distance(
            muzzle.AsVector2(), world.ToViewport(weapon.weaponSettings.projectilePosition[0].Position).AsVector2()) > 0.03f);
    }

    /// <summary>Each with one sound.</summary>
    [Fact]
    public void ALampGoesOnWithTheDrawAndOffWithTheKeep()
    {
        armed.Own("Pistol");
        playerWeaponSystem.weaponInfo settings = armed["Pistol"].getWeaponSystemManager()!.weaponSettings;
        bool shines = false;
        settings.startDrawAction.Add(() => shines = true);
        settings.stopDrawAction.Add(() => shines = false);
        // Kept by the number of the voice, so a sound that lasts many frames is counted once,
        // while a second start of the same clip would add an entry.
        Dictionary<long, string> heard = [];
        foreach (bool isDrawn in (bool[])[true, false])
        {
            // The same key draws the weapon in the first round and puts it away in the second.
            armed.Game.Tap(KeyCode.H);
            for (int frame = 0; frame < 100; frame++)
            {
                armed.Game.Frames(1);
                foreach (AudioVoice voice in armed.Game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name.StartsWith("weapon-")))
                {
                    heard[voice.Number] = voice.Clip.Name;
                }
            }

            Assert.Equal(isDrawn, shines);
        }

        Assert.Equal(["weapon-draw", "weapon-keep"], heard.Values);
    }

    /// <summary>Its slide, bolt, pump or drum.</summary>
    [Theory]
    [InlineData("Pistol", "Model/Body/Slide", 10)]
    [InlineData("Rifle", "Model/Body/Bolt", 19)]
    [InlineData("Shotgun", "Model/Body/Pump", 3)]
    [InlineData("Launcher", "Model/Body/Drum", 3)]
    public void WhatMovesInAWeaponIsBackInTimeForTheNextShot(string name, string part, int shotsInTwoSeconds)
    {
        armed.Own(name);
        armed.TakeUp(name);
        playerWeaponSystem weapon = armed[name].getWeaponSystemManager()!;
        Transform moving = weapon.Object.Find(part)!.Transform;
        (Vector3, Quaternion) rest = (moving.LocalPosition, moving.LocalRotation);
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        bool hasMoved = false;
        int rounds = weapon.weaponSettings.clipSize;
        for (int frame = 0; frame < 100; frame++)
        {
            // An automatic weapon keeps its trigger down. The others get a new press each frame,
            // so only their own readiness limits how often they fire.
            armed.Game.Scene.Input.Press(KeyCode.Mouse0);
            armed.Game.Frames(1);
            if (!weapon.weaponSettings.automatic)
            {
                armed.Game.Scene.Input.Release(KeyCode.Mouse0);
            }

            hasMoved |= rest != (moving.LocalPosition, moving.LocalRotation);
        }

        Assert.True(hasMoved);
        // A hundred frames are two seconds. A part that came back too late would hold up the next
        // shot and push the count below the lower bound.
        Assert.InRange(rounds - weapon.weaponSettings.clipSize, shotsInTwoSeconds, shotsInTwoSeconds + 2);
    }

    /// <summary>Thirty metres away, half a degree is as wide as the plate.</summary>
    [Theory]
    [InlineData("Pistol", false)]
    [InlineData("Pistol", true)]
    [InlineData("Rifle", false)]
    [InlineData("Rifle", true)]
    public void AShotHitsWhatTheCrosshairCovers(string name, bool isFirstPerson)
    {
        using var range = new ArmedGame("shooting-range");
        TestGame game = range.Game;
        playerCamera rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig");
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        range.Draw(name);
        // Spread would scatter the shots around the crosshair, and the hit would be left to
        // chance.
        range[name].getWeaponSystemManager()!.weaponSettings.useProjectileSpread = false;
        rig.setLookAngleValue(new Vector2(0f, -15f));
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1.5);
        Transform eye = rig.getMainCamera()!.Transform;
        SceneObject plate = game.Scene.Create("Plate");
        // The plate is centred on the view and turned towards it. It reaches 0.25 metres to each
        // side, so at 30 metres a shot that strays by about 0.48 degrees misses.
        plate.Transform.SetPose(eye.Position + (eye.Forward * 30f), eye.Rotation);
        plate.Add<BoxCollider>(static box => box.Size = new Vector3(0.5f, 0.5f, 0.1f));
        health struck = plate.Add<health>();
        game.Tap(KeyCode.Mouse0);
        game.Run(0.5);
        Assert.True(struck.healthAmount < struck.maxhealthAmount);
    }

    public void Dispose() => armed.Dispose();

    /// <summary>A wall of health ahead.</summary>
    private health aimAtTarget(float distance = 10f)
    {
        // It stands across the player's forward direction, 8 metres wide and high, so small errors
        // of aim still hit. Each call adds another wall, which lets a test put one behind the
        // other.
        SceneObject wall = armed.Game.Scene.Create(
            "Wall of health", armed.Player.Transform.Position + (armed.Player.Transform.Forward * distance));
        wall.Add<BoxCollider>(static box => box.Size = new Vector3(8f, 8f, 0.05f));
        return wall.Add<health>();
    }
}
