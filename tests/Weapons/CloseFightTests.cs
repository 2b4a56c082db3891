/*
 * Plays short fights in a simulated game and judges them by what is left: health, positions, the
 * direction of a weapon or of the view. A test builds its own game, mostly an ArmedGame with a
 * dummy copied in front of the player, feeds it keys, lets time run and only then asserts. Face
 * places the dummy under the name that AimAt is later given, and Strike plays the common course of
 * view, draw, aim and fire, so Face has to come first. Nothing is shared between tests.
 */
using System.Globalization;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What weapons owe to somebody who fights at arm's length, falls, and gets up again.</summary>
public sealed class CloseFightTests
{
    /// <summary>The blood, too, is his.</summary>
    [Theory]
    [InlineData("Pistol", 0.75f)]
    [InlineData("Rifle", 0.75f)]
    [InlineData("Pistol", 0.6f)]
    [InlineData("Rifle", 0.6f)]
    public void AGunFiresAtArmsLength(string name, float distance)
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        SceneObject enemy = Face(armed, distance);
        armed.TakeUp(name);
        // Nothing here lets go of this button, so he is still aiming when the shot falls. The
        // cross is set only after the 0.8 that the weapon gets to come up.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.8);
        armed.AimAt("Enemy");
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.1);
        Assert.True(enemy.Get<health>()!.healthAmount < 100f);
        List<ParticleSystem> clouds = [];
        game.Scene.FindAll(clouds);
        // Where no such cloud exists, Find gives null and the next use of it throws, so a shot
        // without blood fails as well.
        ParticleSystem blood = clouds.Find(static cloud => cloud.Object.Name.StartsWith("impact-red", StringComparison.Ordinal))!;
        // The blood has to lie nearer to the enemy than to the shooter. With 0.75 between them, a
        // cloud on the line from one to the other must be more than 0.375 away from the shooter.
        Assert.True(AsideOf(enemy.Transform, blood.Transform) < AsideOf(me, blood.Transform));

        // Height is dropped, so a hit on the head and one on the leg are measured alike.
        static float AsideOf(Transform body, Transform place) => (place.Position - body.Position).OnPlane(Vector3.UnitY).Length();
    }

    /// <summary>
    /// A dummy starts with 100 health, so any loss at all shows that the beam began early enough to
    /// touch him.
    /// </summary>
    [Theory]
    [InlineData(false, 0.7f)]
    [InlineData(false, 1f)]
    [InlineData(true, 0.7f)]
    public void ABeamBurnsWhoeverStandsAtArmsLength(bool isFirstPerson, float distance)
    {
        using var armed = new ArmedGame("beam-rifle");
        health enemy = Face(armed, distance).Get<health>()!;
        Strike(armed, "Beam Rifle", isFirstPerson, aims: true);
        Assert.True(enemy.healthAmount < 100f);
    }

    /// <summary>The barrel reaches through it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABeamEndsAtTheThinWallBeforeWhichItsBearerStands(bool isFirstPerson)
    {
        using var armed = new ArmedGame("beam-rifle");
        health enemy = Face(armed, 3f).Get<health>()!;
        Transform me = armed.Player.Transform;
        // For a player who looks along Z, the wall reaches from 0.47 to 0.53 ahead of him, and the
        // enemy stands far behind it at 3.
        armed.Game.Scene.Create("Wall", me.Position + (me.Forward * 0.5f))
            .Add<BoxCollider>(static wall => wall.Size = new Vector3(4f, 6f, 0.06f));
        Strike(armed, "Beam Rifle", isFirstPerson, aims: true);
        // The full 100 is asked for, since even a moment of burning through the wall would take
        // something away.
        Assert.Equal(100f, enemy.healthAmount);
    }

    /// <summary>The button that fires swings the blade: the cross is on him, though the body looks past him.</summary>
    [Theory]
    [InlineData(false, false, 0.75f)]
    [InlineData(false, true, 1f)]
    [InlineData(false, false, 1.3f)]
    [InlineData(true, true, 1f)]
    public void ABladeStrikesWhomThePlayerLooksAt(bool isFirstPerson, bool aims, float distance)
    {
        using var armed = new ArmedGame();
        health enemy = Face(armed, distance).Get<health>()!;
        armed.Own("Blade");
        Strike(armed, "Blade", isFirstPerson, aims);
        Assert.True(enemy.healthAmount < 100f);
    }

    /// <summary>The second comes while the blade is still on its way back.</summary>
    [Fact]
    public void TwoQuickClicksAreTwoBlows()
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        armed.Own("Blade");
        armed.TakeUp("Blade");
        Transform blade = armed["Blade"].weaponTransform;
        // This is the place of the blade at the height of a blow. It is compared as a local
        // position with that of the weapon, so the movement of the body does not count.
        Vector3 strike = armed["Blade"].poses.third.meleeAttackPosition!.LocalPosition;
        game.Tap(KeyCode.Mouse0);
        game.Run(0.2);
        game.Tap(KeyCode.Mouse0);
        int blows = 0;
        // Starts as true so that a blade still out from the first blow is not counted. Only an
        // arrival after a frame spent away adds one: out, out, away, away, out makes one blow, not
        // three.
        bool isOut = true;
        for (int frame = 0; frame < 120; frame++)
        {
            game.Frames(1);
            bool isNow = Vector3.Distance(blade.LocalPosition, strike) < 0.05f;
            blows += isNow && !isOut ? 1 : 0;
            isOut = isNow;
        }

        // The one arrival belongs to the second click. Had that click been lost on the way back,
        // the count would be 0.
        Assert.Equal(1, blows);
        // The blow must also come to an end, or the weapon would be stuck in its attack after
        // quick clicks.
        Assert.False(armed["Blade"].isMeleeAtacking());
    }

    /// <summary>On a slope it goes neither over his head nor between his feet.</summary>
    [Theory]
    [InlineData("Pistol", -0.7f)]
    [InlineData("Rifle", -0.7f)]
    [InlineData("Pistol", 0.6f)]
    [InlineData("", -0.6f)]
    [InlineData("", 0.5f)]
    public void ABlowMeetsWhoeverStandsLowerOrHigher(string weapon, float height)
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        // Whoever stands higher is raised and the other stays where he is: -0.7 lifts the player
        // by 0.7, and 0.6 lifts the enemy by 0.6. Both places are worked out before the player is
        // moved, or his own lift would be added to the enemy's place too.
        Vector3 mine = me.Position + new Vector3(0f, MathF.Max(-height, 0f), 0f), his = me.Position + (me.Forward * 0.95f);
        his.Y += MathF.Max(height, 0f);
        foreach (Vector3 place in new[] { mine, his })
        {
            // A pillar 4 high with its middle 2 below the feet ends level with them. At 0.7 wide
            // and 0.95 apart, the two pillars leave a gap of 0.25 between them.
            game.Scene.Wall(place - new Vector3(0f, 2f, 0f), new Vector3(0.7f, 4f, 0.7f));
        }

        me.Position = mine;
        SceneObject enemy = game.Scene.Copy(game.Scene.Templates.Find("dummy")!, his, me.Rotation * Rotation.Euler(0f, 180f, 0f));
        // An empty name takes nothing up, so the blow is struck without a weapon having been
        // chosen.
        if (weapon.Length > 0)
        {
            armed.TakeUp(weapon);
        }

        game.Run(0.5);
        // One hit out of three blows is enough, as only some loss of health is asked for at the
        // end.
        for (int i = 0; i < 3; i++)
        {
            game.Tap(KeyCode.F);
            game.Run(0.9);
        }

        Assert.True(enemy.Get<health>()!.healthAmount < 100f);
    }

    /// <summary>The slope leads down to the player, or up to him.</summary>
    [Theory]
    [InlineData(0f, true)]
    [InlineData(2f, true)]
    [InlineData(5f, true)]
    [InlineData(12f, true)]
    [InlineData(22f, true)]
    [InlineData(22f, false)]
    [InlineData(-22f, true)]
    [InlineData(-22f, false)]
    public void AGuardsBlowsReachWhoeverIsBeforeHim(float slope, bool isCrouching)
    {
        // The numbers are written in the invariant culture, because a decimal comma would split
        // one coordinate into two. The guard stands 3 away, so his height follows the slope there:
        // 22 degrees give tan 22° * 3 + 0.2, about 1.41, and -22 degrees give about -1.01.
        using var game = TestGame.FromObjects(string.Create(CultureInfo.InvariantCulture, $$"""
            { "template": "daylight" },
            { "name": "Hill", "rotation": [{{slope}}, 180, 0], "solid": { "size": [40, 0.2, 40] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0.2, 0] } } },
            { "template": "guard", "name": "Guard", "position": [0, {{MathF.Tan(slope * Maths.DegreesToRadians) * 3f + 0.2f}}, 3], "rotation": 180 }
            """));
        game.Run(0.1);
        if (isCrouching)
        {
            game.Tap(KeyCode.C);
        }

        health mine = game["Game/Players/Player 1/Character"].Get<health>()!;
        closeCombatSystem fists = game["Guard"].Get<closeCombatSystem>()!;
        for (int blow = 0; blow < 4; blow++)
        {
            // Health is filled up again before the blow, so that all four have to hurt by
            // themselves and their sum cannot kill the player halfway.
            mine.healthAmount = 100f;
            // Waits for the blow to begin and then for it to end, since health read in between
            // might be read before the fist arrives.
            game.RunUntil(() => fists.isStriking, 4);
            game.RunUntil(() => !fists.isStriking, 2);
            Assert.True(mine.healthAmount < 100f);
        }
    }

    /// <summary>However low it stands, and not the wall behind it.</summary>
    [Theory]
    [InlineData("Pistol", "breakable-crate", 0.9f)]
    [InlineData("Rifle", "breakable-crate", 0.8f)]
    [InlineData("Blade", "breakable-crate", 1f)]
    [InlineData("Rifle", "explosive-barrel", 0.9f)]
    [InlineData("Pistol", "crate", 0.9f)]
    [InlineData("Rifle", "crate", 1f)]
    public void ABlowMeetsTheThingThatOneLooksAt(string weapon, string thing, float distance)
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        // The wall's near face is 1.9 ahead, behind a thing that stands at 1 at the most, so a
        // blow that misses the thing still finds something to hit.
        game.Scene.Wall(me.Position + (me.Forward * 2f) + new Vector3(0f, 1f, 0f), new Vector3(4f, 4f, 0.2f));
        SceneObject target = game.Scene.Copy(game.Scene.Templates.Find(thing)!, me.Position + (me.Forward * distance), me.Rotation);
        target.Name = "Thing";
        armed.Own(weapon);
        armed.TakeUp(weapon);
        armed.AimAt("Thing", thing == "crate" ? 0.1f : 0.4f);
        // Kept from before the blow, because a thing without health can only show by its movement
        // that it was struck.
        Vector3 place = target.Transform.Position;
        game.Tap(KeyCode.F);
        game.Run(0.9);
        // Three outcomes pass: the thing is gone, its health says dead, or it has no health and
        // moved by more than 0.1. A thing that has health and lives on fails even if it was
        // pushed, because false is not null and the distance is then never looked at.
        Assert.True(!target.IsAlive() || (target.Get<health>()?.dead
            ?? Vector3.Distance(target.Transform.Position, place) > 0.1f), "it stands as it stood");
    }

    /// <summary>Whoever strikes from eye to eye breaks no neck.</summary>
    [Theory]
    [InlineData("Pistol")]
    [InlineData("Rifle")]
    public void ABlowTakesAboutAsMuchInBothViews(string weapon)
    {
        float[] left = new float[2];
        for (int view = 0; view < 2; view++)
        {
            // A new game for either view keeps the damage of the first blow out of the second
            // result.
            using var armed = new ArmedGame();
            health enemy = Face(armed, 1f).Get<health>()!;
            armed.TakeUp(weapon);
            // Index 0 is the view from behind, where the blow goes straight ahead without aiming.
            // Index 1 is the view from the eyes, where the cross is first set on the enemy.
            if (view == 1)
            {
                armed.Game.Tap(KeyCode.V);
                armed.Game.Run(1);
                armed.AimAt("Enemy", 1.6f);
            }

            armed.Game.Tap(KeyCode.F);
            armed.Game.Run(0.9);
            left[view] = enemy.healthAmount;
        }

        Assert.InRange(left[0], 30f, 80f);
        // With at least 30 left in the first view, the lower bound here is at least 5, so a blow
        // that kills from eye to eye and leaves 0 cannot pass. With 60 left, 35 to 85 is allowed.
        Assert.InRange(left[1], left[0] - 25f, left[0] + 25f);
    }

    /// <summary>
    /// Needs an object called "Enemy" in the scene. The view is changed before the weapon is drawn,
    /// and the cross is set last, when both have had time to settle. With aims, the aim button is
    /// still down on return.
    /// </summary>
    private static void Strike(ArmedGame armed, string weapon, bool isFirstPerson, bool aims)
    {
        if (isFirstPerson)
        {
            armed.Game.Tap(KeyCode.V);
        }

        armed.Draw(weapon);
        armed.Game.Run(1);
        if (aims)
        {
            armed.Game.Scene.Input.Press(KeyCode.Mouse1);
            armed.Game.Run(0.8);
        }

        armed.AimAt("Enemy");
        armed.Game.Hold(0.3, KeyCode.Mouse0);
        armed.Game.Run(0.8);
    }

    [Fact]
    public void ASpearTakesWhomItKillsAtArmsLengthAlong()
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        ragdollActivator enemy = Face(armed, 0.75f).Get<ragdollActivator>()!;
        Vector3 start = enemy.Transform.Position;
        armed.TakeUp("Pistol");
        // The pistol fires the spear in place of its own projectile from here on, so the swap has
        // to come before the shot.
        armed["Pistol"].getWeaponSystemManager()!.setNewWeaponProjectile(game.Scene.Templates.Find("spear")!);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.8);
        armed.AimAt("Enemy");
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.4);
        // Measured at the root of the ragdoll, not at the object itself, and without height, so
        // that sinking straight down counts for nothing.
        Assert.True((enemy.getRootMotion()!.Position - start).OnPlane(Vector3.UnitY).Length() > 0.9f);
    }

    /// <summary>The view from over the shoulder turns the gun to the wall beside him, though the cross is on his enemy.</summary>
    [Fact]
    public void WhoIsPressedAgainstAWallShootsWhoeverPressesHim()
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        SceneObject wall = game.Scene.Create("Wall");
        Quaternion along = me.Rotation * Rotation.Euler(0f, 30f, 0f);
        // The offset is turned along with the wall, so it is square to it: 0.5 to the middle, less
        // half of the 0.2 thickness, leaves 0.4 between the player and the near face.
        wall.Transform.SetPose(me.Position + Vector3.Transform(new Vector3(-0.5f, 1f, 0f), along), along);
        wall.Add<BoxCollider>().Size = new Vector3(0.2f, 4f, 12f);
        SceneObject enemy = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, me.Position + (me.Forward * 0.9f), me.Rotation * Rotation.Euler(0f, 180f, 0f));
        enemy.Name = "Enemy";
        armed.TakeUp("Pistol");
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.8);
        armed.AimAt("Enemy");
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.3);
        Assert.True(enemy.Get<health>()!.healthAmount < 100f);
    }

    /// <summary>Without a mouse nobody turns quickly enough to whoever beats him from beside the cross.</summary>
    [Theory]
    [InlineData(60f)]
    [InlineData(-60f)]
    public void WithAGamepadOneShootsWhoeverBeatsHimFromTheSide(float beside)
    {
        using var armed = new ArmedGame("guard");
        TestGame game = armed.Game;
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0.1f);
        armed.Own("Pistol");
        armed.TakeUp("Pistol");
        // The stick goes back to the middle, or the player would walk on and spoil the distance
        // that is waited for below.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
        Transform player = armed.Player.Transform, guard = game["Guard"].Transform;
        player.Position = new Vector3(0f, 0.05f, 3f);
        game.RunUntil(() => Vector3.Distance(guard.Position, player.Position) < 1.4f, 10);
        Transform rig = game["Game/Players/Player 1/Camera Rig"].Transform;
        // The view first looks straight at the guard and is then turned 60 degrees aside. At a
        // distance of 1.4 the line of sight passes about 1.2 beside him, so a shot along it would
        // miss.
        rig.Rotation = Rotation.Look((guard.Position - player.Position).OnPlane(Vector3.UnitY)) * Rotation.Euler(0f, beside, 0f);
        for (int shot = 0; shot < 3; shot++)
        {
            game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 1f);
            game.Run(0.1);
            // The trigger must come up again, so that the next round of the loop is a new pull and
            // not one long one.
            game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 0f);
            game.Run(0.4);
        }

        Assert.True(guard.Object.Get<health>()!.healthAmount < 100f);
    }

    /// <summary>Only a friend whom nothing hurts is shot past: others take what is meant for whoever stands behind them.</summary>
    [Theory]
    [InlineData("Pistol", "Friend", true, true)]
    [InlineData("Shotgun", "Friend", true, true)]
    [InlineData("Pistol", "Friend", false, false)]
    [InlineData("Pistol", "Neutral", true, false)]
    public void APartnerShieldsNoEnemy(string weapon, string faction, bool isInvincible, bool isEnemyHit)
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        // Both stand on one line, at 2.5 and 4, so a shot at the enemy has to get past the one
        // between.
        health between = stand("Between", 2.5f), enemy = stand("Enemy", 4f);
        between.invincible = isInvincible;
        between.Object.Add<characterFactionManager>(side => side.factionName = faction);
        armed.Own(weapon);
        armed.TakeUp(weapon);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.8);
        armed.AimAt("Enemy");
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.5);
        // The second value says whether the one between is hurt. An invincible friend gives (true,
        // false), a friend who can be hurt (false, true), and an invincible neutral (false,
        // false), as he stops the shot unharmed.
        Assert.Equal((isEnemyHit, !isEnemyHit && !isInvincible), (enemy.healthAmount < 100f, between.healthAmount < 100f));

        health stand(string name, float ahead)
        {
            SceneObject made = game.Scene.Copy(
                game.Scene.Templates.Find("dummy")!, me.Position + (me.Forward * ahead), me.Rotation * Rotation.Euler(0f, 180f, 0f));
            made.Name = name;
            return made.Get<health>()!;
        }
    }

    /// <summary>After a fall, after getting up from death, and after coming back elsewhere.</summary>
    [Theory]
    [InlineData("fall")]
    [InlineData("death")]
    [InlineData("respawn")]
    public void WhoGetsUpHasTheWeaponInHandsAgain(string how)
    {
        using var armed = new ArmedGame();
        armed.TakeUp("Pistol");
        ragdollActivator body = armed.Player.Get<ragdollActivator>()!;
        if (how == "fall")
        {
            body.damageToFall();
        }
        else
        {
            armed.Player.Get<health>()!.killByButton();
            armed.Game.Run(2);
            if (how == "death")
            {
                body.getUp();
            }
            else
            {
                body.quickGetUp();
            }
        }

        // Gives the fall or the getting up time to take hold. Otherwise the wait could end at once
        // on a canMove that is still true from before.
        armed.Game.Run(0.2);
        armed.Game.RunUntil(() => body.canMove, 12);
        armed.WaitForHands("Pistol");
        armed.Game.Hold(1.5, KeyCode.Mouse1);
        Transform view = armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        // A dot product above 0.99 allows about 8 degrees between the view and the barrel.
        Assert.True(Vector3.Dot(view.Forward, armed["Pistol"].weaponTransform.Forward) > 0.99f, "it points where he aims");
    }

    /// <summary>
    /// A tap while the weapon is still on its way up is one shot, or one short burn, and no finger that never leaves the trigger.
    /// </summary>
    [Fact]
    public void ATapOnTheWayUpLetsGoAgain()
    {
        using var armed = new ArmedGame("beam-rifle");
        TestGame game = armed.Game;
        game.Tap(KeyCode.V);
        game.Run(1);
        // No wait for the hands follows, so the taps begin while the weapon is still coming up,
        // and twelve of them 0.08 apart spread over about a second of that movement.
        armed.Weapons.selectWeaponByName("Beam Rifle", true);
        weaponLaser beam = armed["Beam Rifle"].Object.GetInChildren<weaponLaser>()!;
        for (int i = 0; i < 12; i++)
        {
            game.Tap(KeyCode.Mouse0);
            game.Run(0.08);
        }

        // Leaves time for a last short burn to end. A beam that is still on afterwards has taken a
        // tap for a held trigger.
        game.Run(1.5);
        Assert.False(beam.weaponLaserEnabled);
    }

    /// <summary>
    /// Puts the dummy straight ahead of where the player stands at the moment of the call, turned
    /// to face him. The name matters, as the tests aim at "Enemy".
    /// </summary>
    private static SceneObject Face(ArmedGame armed, float distance)
    {
        Transform me = armed.Player.Transform;
        SceneObject enemy = armed.Game.Scene.Copy(
            armed.Game.Scene.Templates.Find("dummy")!, me.Position + (me.Forward * distance), me.Rotation * Rotation.Euler(0f, 180f, 0f));
        enemy.Name = "Enemy";
        return enemy;
    }

    [Fact]
    public void AMagazineHeldDownStaysOnTheTarget()
    {
        using var armed = new ArmedGame();
        armed.TakeUp("Rifle");
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        Transform view = armed.Game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        float before = view.Forward.Y;
        armed.Game.Hold(2.9, KeyCode.Mouse0);
        // Forward.Y is the sine of the pitch. From a level view, the lower bound is about 0.3
        // degrees, which proves that there is recoil at all, and the upper one about 7 degrees,
        // beyond which the view has climbed away.
        Assert.InRange(MathF.Abs(view.Forward.Y - before), 0.005f, 0.12f);
    }
}
