/*
 * Checks homing shots from launch to hit: which target a seeker picks, how much a seeking hit on a
 * body may hurt, and how a weapon gathers targets while fire is held. The first test fires a
 * posted gun, the second launches a bare projectile in a lane, and the third plays through the
 * input of a loaded game. Each builds its scene and settings first, then fires and lets the game
 * run, because damage shows only after simulated time has passed.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SeekingTests
{
    /// <summary>The nearest one fires, the next one is behind a wall, another one dead, and the last one no enemy.</summary>
    [Fact]
    public void ASeekerGoesForTheNearestLivingEnemyInSight()
    {
        using var gun = new PostedGun(static settings =>
        {
            (settings.isSeeker, settings.projectileSpeed, settings.useRaycastCheckingOnRigidbody,
                settings.noImpactDisableTimer) = (true, 20f, true, 5f);
            settings.tagToLocate.Add("enemy");
        });
        gun.Weapon.weaponProjectile = gun.Lane.Scene.Templates.Find("rocket");
        // The gun bears the enemy tag too, so a search that took its own bearer for a target would
        // fail here.
        gun.Weapon.Object.Tag = "enemy";
        // The box covers x 3.5 to 4.5 at z 3. The line from the origin to the hidden enemy at x
        // 6.5, z 5 crosses z 3 at x 3.9, so it is blocked.
        gun.Lane.Box(3f, 0.2f, x: 4f);
        // Measured from the origin, the sought enemy is the farthest at about 16.5, behind 8.2 for
        // the hidden one, 9.2 for the friend and 12.4 for the dead one. It is hit only if the
        // three nearer ones are turned down.
        health hidden = enemy(5f, 6.5f), dead = enemy(12f, -3f), sought = enemy(16f, 4f), friend = gun.Lane.Target(9f, x: -2f);
        dead.takeHealth(100f);
        gun.Press();
        gun.Game.RunUntil(() => sought.healthAmount < 100f, 3);
        Assert.Equal((100f, 100f), (hidden.healthAmount, friend.healthAmount));

        health enemy(float z, float x)
        {
            health made = gun.Lane.Target(z, x: x);
            made.Object.Tag = "enemy";
            return made;
        }
    }

    /// <summary>What finds its way by itself is no well-aimed shot at a head.</summary>
    [Theory]
    [InlineData(0.4f)]
    [InlineData(1.6f)]
    [InlineData(2.6f)]
    public void ASeekerBreaksNoNeck(float from)
    {
        using var lane = new ShotLane();
        SceneObject dummy = lane.Scene.Copy(
            lane.Scene.Templates.Find("dummy")!, new Vector3(0f, 0f, 7f), Rotation.Euler(0f, 180f, 0f));
        lane.Scene.Wall(new Vector3(0f, -0.5f, 7f), new Vector3(4f, 1f, 4f));
        health life = dummy.Get<health>()!;
        life.healthAmount = 1000f;
        lane.Game.Frames(2);
        projectileInfo shot = ShotLane.Shot(speed: 20f);
        (shot.isSeeker, shot.target) = (true, applyDamage.getPlaceToShootGameObject(dummy));
        projectileSystem fired = lane.Fire(shot);
        // Fire starts the shot at height 1, so it is moved before the first frame to come in from
        // low, middle or high.
        fired.Transform.Position = new Vector3(0f, from, 0f);
        lane.Game.Run(1);
        // The shot carries 10 damage, so a loss of 1 to 30 is allowed. The 1000 points leave room
        // for a much larger loss to show.
        Assert.InRange(life.healthAmount, 970f, 999f);
    }

    /// <summary>Holding fire locks whoever is looked at, one for each barrel; letting go sends a rocket to each.</summary>
    [Fact]
    public void AHomingWeaponFiresAtWhomItLockedWhenFireIsLetGo()
    {
        using var armed = new ArmedGame("shooting-range");
        armed.TakeUp("Rockets");
        playerWeaponSystem weapon = armed["Rockets"].getWeaponSystemManager()!;
        weapon.weaponSettings.isHommingProjectile = true;
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        armed.Game.Tap(KeyCode.Mouse0);
        armed.Game.Frames(2);
        Assert.Equal("Hold it on somebody, then let go", armed.Game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value);
        armed.AimAt("Dummy 3");
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.Game.Frames(3);
        // Fire stays down while the aim moves on, so the second lock must join the first instead
        // of replacing it.
        armed.AimAt("Rider");
        armed.Game.Frames(2);
        Assert.Equal(6, weapon.weaponSettings.clipSize);
        Assert.Equal(2, weapon.locatedEnemies.Count);
        armed.Game.Scene.Input.Release(KeyCode.Mouse0);
        armed.Game.Frames(2);
        // Locking cost nothing, as the clip still held 6; letting go spends one round for each of
        // the two locks.
        Assert.Equal(4, weapon.weaponSettings.clipSize);
        Assert.Empty(weapon.locatedEnemies);
        armed.Game.RunUntil(() => Hurt("Dummy 3") && Hurt("Rider"), 4);

        bool Hurt(string name) => armed.Game.Get<health>(name).healthAmount < 100f;
    }
}
