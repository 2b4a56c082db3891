/*
 * Tests a turret that a player steers by hand: its rate of fire, its aim, its turning, and what
 * happens when he lets go or it is destroyed. The constructor loads the level, puts the player at
 * the grips and taps E, so a test body begins with him in control and a further E releases him.
 * xUnit builds a new instance for every test case, so each gets its own game, which Dispose ends.
 * Most checks read the turret's state or scene objects such as the laser and the key hints after
 * letting game time run.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A player at the grips of a turret.</summary>
public sealed class SteeredTurretTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("steered-turret");
    private readonly AITurret turret;

    /// <summary>
    /// The short runs matter for the order: the level settles, the player is moved to 0.9 behind
    /// the turret, and the game notices him there before E is tapped. The last second lets the
    /// takeover finish.
    /// </summary>
    public SteeredTurretTests()
    {
        turret = game.Get<AITurret>("Turret");
        game.Run(0.1);
        game["Game/Players/Player 1/Character"].Transform.Position = turret.Transform.Position + new Vector3(0f, 0f, -0.9f);
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.Run(1);
    }

    /// <summary>A missile every 0.7 seconds, a bullet every 0.1, and nothing from the beam.</summary>
    [Theory]
    [InlineData(turretWeapons.weaponType.machineGun, 20)]
    [InlineData(turretWeapons.weaponType.cannon, 3)]
    [InlineData(turretWeapons.weaponType.laser, 0)]
    public void EachWeaponHasItsPace(turretWeapons.weaponType weapon, int shots)
    {
        // The bracket key steps through the weapons one at a time, so the loop taps until the
        // wanted one comes up, whichever the turret started with.
        while (turret.typeWeaponChoosed != weapon)
        {
            game.Tap(KeyCode.RightBracket);
            game.Run(0.1);
        }

        game.Run(1);
        int fired = 0;
        HashSet<projectileSystem> seen = [];
        List<projectileSystem> flying = [];
        game.Scene.Input.Press(KeyCode.Mouse0);
        // Projectiles are counted as they appear. One that flies for several frames is found again
        // and again, but Add returns true only the first time, so it counts once.
        for (int i = 0; i < 105; i++)
        {
            game.Frames(1);
            flying.Clear();
            game.Scene.FindAll(flying);
            fired += flying.Count(seen.Add);
        }

        // One shot more or less is allowed, because the window may open or close just beside a
        // shot: 20 accepts 19 to 21, and 3 accepts 2 to 4.
        Assert.InRange(fired, shots - 1, shots + 1);
        Assert.Equal(weapon == turretWeapons.weaponType.laser, game["Turret/Model/Base/Head/Laser"].IsActive);
    }

    /// <summary>Also a missile, and far from the middle of what it hits.</summary>
    [Theory]
    [InlineData(turretWeapons.weaponType.machineGun, 6f)]
    [InlineData(turretWeapons.weaponType.machineGun, 14f)]
    [InlineData(turretWeapons.weaponType.cannon, 6f)]
    [InlineData(turretWeapons.weaponType.cannon, 14f)]
    public void ItHitsWhatItsRingCovers(turretWeapons.weaponType weapon, float distance)
    {
        turret.setWeapon((int)weapon);
        turret.activateWeapon();
        SceneObject wall = game.Scene.Create("Wide Wall");
        // The wall is 30 wide and its middle lies 6 to the side, so it reaches from -9 to 21
        // beside the turret. The point that is hit is therefore well away from the wall's centre,
        // and a shot drawn to the centre would fail.
        wall.Transform.Position = turret.Transform.Position + new Vector3(6f, 0f, distance);
        wall.Add<BoxCollider>().Size = new Vector3(30f, 12f, 0.4f);
        game.Run(2);
        Transform picture = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!.Transform;
        // The expected point comes from a ray out of the middle of the player's camera, not out of
        // the barrel. It is taken before firing, so recoil or a turning head can't shift it.
        Assert.True(game.Scene.Physics.LookPast(turret.Transform, picture.Position, picture.Forward, out RayHit ring));
        Assert.Equal(wall, ring.Object);
        game.Scene.Input.Press(KeyCode.Mouse0);
        List<projectileSystem> flying = [];
        game.RunUntil(() =>
        {
            game.Scene.FindAll(flying);
            return flying.Count > 0;
        }, atMost: 2);
        projectileSystem shot = flying[0];
        Vector3 end = shot.Transform.Position;
        game.RunUntil(() =>
        {
            // The position is kept only while the shot lives, so a shot that vanishes on impact is
            // still measured where it was last seen.
            end = shot.IsAlive() ? shot.Transform.Position : end;
            return !shot.IsAlive() || Vector3.Distance(end, ring.Point) < 0.3f;
        }, atMost: 2);
        Assert.Equal(0f, Vector3.Distance(end, ring.Point), 0.3f);
    }

    /// <summary>It turns with the stick and rests when nobody holds it; the player stands where he stood.</summary>
    [Fact]
    public void ThePlayerTurnsItAndLetsGo()
    {
        Vector3 before = turret.head!.Transform.Forward;
        game.Hold(0.6, KeyCode.D);
        game.Run(0.5);
        // Angle has no sign, so this checks how far the head turned and not which way;
        // TheMouseTurnsItToo checks the direction.
        Assert.InRange(Maths.Angle(before, turret.head.Transform.Forward), 25f, 60f);
        Assert.True(game["Game/Players/Player 1/HUD/Turret Keys"].IsActive);

        game.Tap(KeyCode.E);
        game.Run(1);
        // Both flags have to be down: the player's control has ended, and the turret's own search
        // for targets is no longer paused.
        Assert.False(turret.controlOverriden || turret.targetManager!.paused);
        Assert.False(game["Game/Players/Player 1/HUD/Turret Keys"].IsActive);
        Assert.True(game.Get<playerController>("Game/Players/Player 1/Character").canMove);
    }

    [Fact]
    public void OnAWallItTurnsAlongTheWall()
    {
        // The player already holds the grips here, and only then is the turret rolled by 90
        // degrees, as if mounted on a wall.
        turret.Transform.Rotation = Rotation.Euler(0f, 0f, 90f);
        game.Run(1);
        Vector3 before = turret.rayCastPosition!.Transform.Forward;
        game.Hold(0.6, KeyCode.D);
        game.Run(0.5);
        Vector3 after = turret.rayCastPosition.Transform.Forward;
        Assert.InRange(Maths.Angle(before, after), 25f, 60f);
        // A right angle to the turret's own up means that the aim stayed in the plane of the wall.
        // A turn about the world's vertical would tilt it out.
        Assert.Equal(90f, Maths.Angle(after, turret.Transform.Up), 2f);
    }

    [Fact]
    public void TheMouseTurnsItToo()
    {
        Vector3 before = turret.head!.Transform.Forward;
        for (int i = 0; i < 20; i++)
        {
            // Twenty frames of 20 make 400 units of mouse travel, spread out as a hand would move
            // it.
            game.Scene.Input.MoveMouseBy(new Vector2(20f, 0f));
            game.Frames(1);
        }

        game.Run(0.5);
        Assert.True(Maths.SignedAngle(before, turret.head.Transform.Forward, Vector3.UnitY) > 10f);
    }

    /// <summary>It fights on with whomever it was after before he came.</summary>
    [Fact]
    public void LeftAloneItDrawsItsOwnWeaponAgain()
    {
        SceneObject enemy = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, turret.Transform.Position + (turret.Transform.Forward * 6f), Quaternion.Identity);
        enemy.Get<health>()!.invincible = true;
        // The dummy is made a target by layer and faction, and it is invincible so that the turret
        // can't finish it before the last check.
        enemy.Layer = turret.Object.Layer;
        enemy.GetOrAdd<characterFactionManager>().factionName = "Enemy";
        // The first E lets go of the grips that the constructor took, so that the turret finds the
        // enemy by itself. The second takes them again, and the third leaves the turret to resume
        // that fight.
        game.Tap(KeyCode.E);
        game.RunUntil(() => turret.targetManager!.onSpotted);
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(turret.controlOverriden);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal((false, true, true), (turret.controlOverriden, turret.targetManager!.onSpotted, turret.machineGunDeployed));
    }

    [Fact]
    public void ItsBeamGoesOutWhenNobodySteersIt()
    {
        while (turret.typeWeaponChoosed != turretWeapons.weaponType.laser)
        {
            turret.chooseNextWeapon();
        }

        // Control is ended by a direct call with the beam chosen, so the check doesn't depend on
        // the release key.
        turret.stopOverride();
        Assert.False(game["Turret/Model/Base/Head/Laser"].IsActive);
    }

    [Fact]
    public void WhoStoodAtItsGripsWalksAwayFromItsPieces()
    {
        applyDamage.killCharacter(
            turret.Object, turret.Object, Vector3.UnitZ, turret.Transform.Position, turret.Object, damageConstant: true);
        // No key is tapped to let go. The turret's death alone has to free the player and hide his
        // key hints.
        game.Run(1);
        Assert.True(turret.dead);
        Assert.True(game.Get<playerController>("Game/Players/Player 1/Character").canMove);
        Assert.False(game["Game/Players/Player 1/HUD/Turret Keys"].IsActive);
    }

    public void Dispose() => game.Dispose();
}
