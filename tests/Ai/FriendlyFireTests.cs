/*
 * Stages small fights and reads afterwards who lost health, who fired and who still stands. The
 * guard tests set factions by hand and then let the guard pick his own shot, call his punch, or
 * send a bullet in his name. The tests for two players place host and guest with Party.OfTwo and
 * drive them by keys or pad buttons. The table Harms feeds one theory: Try builds a new game for
 * an entry, picks a friend or a foe as victim, runs the deed and returns the health left. The
 * deeds share Face, which puts player and victim on the same free lane from Start.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What friends do to each other, and say to it.</summary>
public sealed class FriendlyFireTests
{
    /// <summary>Nothing stands in the way from here on.</summary>
    private static readonly Vector3 Start = new(4.2f, 0f, -4f);

    /// <summary>What players can do to somebody, each as long or as hard as it takes to kill: the room, and the deed.</summary>
    private static readonly Dictionary<string, (string Room, Action<ArmedGame, SceneObject> Do)> Harms = new()
    {
        ["fists"] = ("on-foot", static (armed, victim) => StrikeAt(armed, victim, KeyCode.Mouse0)),
        ["feet"] = ("on-foot", static (armed, victim) => StrikeAt(armed, victim, KeyCode.F)),
        ["a blade"] = ("weapons", Cut),
        ["bullets"] = ("weapons", static (armed, victim) => Shoot(armed, victim, "Rifle")),
        ["a grenade"] = ("weapons", Bomb),
        ["a spear"] = ("weapons", Spear),
        ["a power"] = ("powers", Cast),
        ["a thrown barrel"] = ("on-foot", static (armed, victim) => Blast(armed, victim, isThrown: true)),
        ["a barrel that bursts"] = ("on-foot", static (armed, victim) => Blast(armed, victim, isThrown: false)),
        ["a thrown crate"] = ("on-foot", ThrowCrate),
        ["a car"] = ("on-foot", RunOver),
        ["the guns of a car"] = ("on-foot", ShootFromCar),
    };

    /// <summary>
    /// Taken from the keys of Harms, so a new entry there is at once tried on a friend and on a
    /// foe. Its deed must be strong enough to kill a dummy.
    /// </summary>
    public static TheoryData<string> Ways => [.. Harms.Keys];

    /// <summary>
    /// The eyes look past him, but a shot might not: it strays, the farther the more. He goes on until the way is free.
    /// </summary>
    [Theory]
    [InlineData("Enemy", 0.38f, 5f, false)]
    [InlineData("Enemy", 0.7f, 6f, false)]
    [InlineData("Neutral", 0.38f, 5f, true)]
    public void AGuardHoldsHisFireWhileAFriendIsInTheLine(string faction, float x, float z, bool isShotPast)
    {
        using TestGame game = TestGame.Load("armed-guard");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        game.Frames(1);
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = new Vector3(0f, 0f, 9f);
        SceneObject other = game.Scene.Copy(game.Scene.Templates.Find("dummy")!, new Vector3(x, 0f, z), Quaternion.Identity);
        other.Add<characterFactionManager>(side => side.factionName = faction);
        playerWeaponSystem gun = guard.weaponsManager!.weaponsList[0].getWeaponSystemManager()!;
        // The first shot is the moment to measure: lastShoot rises above zero with it. Until then
        // the guard may walk, so the places are read only afterwards.
        game.RunUntil(() => gun.lastShoot > 0.0, atMost: 12);
        Vector3 from = guard.Transform.Position, way = (player.Position - from).Normalized(), there = other.Transform.Position - from;
        // As way has length 1, this is how far along the line of fire the other stands. A negative
        // value means he is behind the guard.
        float along = Vector3.Dot(there, way);
        // The length of the cross product is his distance sideways from the line. The lane allowed
        // for it widens with the way: 0.45 + 5 * 0.07 = 0.8 at 5 units, and 1.15 at 10.
        bool isInLine = along > 0f && Vector3.Cross(there, way).Length() < 0.45f + (along * 0.07f);
        // In the Enemy rows the guard must have found a free line before he fired. In the Neutral
        // row the other must still be in the lane, which shows that the guard didn't wait for him.
        Assert.Equal(isShotPast, isInLine);
    }

    /// <summary>What strays in a fight with somebody else kills no comrade.</summary>
    [Theory]
    [InlineData("Enemy", "Enemy", false, false)]
    [InlineData("Enemy", "Enemy", true, true)]
    [InlineData("Enemy", "Neutral", false, true)]
    [InlineData("Friend", "Friend", false, false)]
    [InlineData("Friend", "Player", false, false)]
    public void AGuardsBulletHurtsNoComrade(string own, string other, bool isMeant, bool isHurt)
    {
        using TestGame game = TestGame.Load("armed-guard");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        SceneObject comrade = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(0f, 0f, 4f), Quaternion.Identity);
        // Both sides are overwritten before the next frames run, so the rows don't depend on the
        // factions the templates bring along.
        guard.factionManager!.factionName = own;
        comrade.Get<characterFactionManager>()!.factionName = other;
        game.Frames(2);
        // The first two rows differ in this alone: the same faction, but a comrade whom the guard
        // counts as his enemy is hurt after all.
        if (isMeant)
        {
            guard.addEnemy(comrade);
        }

        projectileInfo shot = ShotLane.Shot(damage: 30f);
        shot.owner = guard.Object;
        // The bullet starts 2 units before the comrade at z = 4 and flies along +Z, which is
        // forward for the identity rotation. The guard is only named as its owner, so neither his
        // aim nor his decision to fire plays a part.
        projectileSystem.create(game.Scene.Templates.Find("bullet")!, new Vector3(0f, 1.1f, 2f), Quaternion.Identity)!
            .setProjectileInfo(shot);
        game.Run(0.3);
        Assert.Equal(isHurt, comrade.Get<health>()!.healthAmount < 100f);
    }

    /// <summary>What a turret fires, or a friend who drives an armed car, is a shot like any other.</summary>
    [Theory]
    [InlineData("turret", "Enemy", false)]
    [InlineData("turret", "Player", true)]
    [InlineData("armed-car", "Friend", false)]
    [InlineData("armed-car", "Enemy", true)]
    public void WhateverFiresItAShotSparesComrades(string source, string other, bool isHurt)
    {
        using TestGame game = TestGame.Load("armed-guard");
        // Gun and driver stand at x = 14 and 16, well aside from the lane at x = 0 in which the
        // bullet flies.
        SceneObject gun = game.Scene.Copy(game.Scene.Templates.Find(source)!, new Vector3(14f, 0f, 0f), Quaternion.Identity);
        SceneObject friend = game.Scene.Copy(game.Scene.Templates.Find("ally")!, new Vector3(16f, 0f, 0f), Quaternion.Identity);
        SceneObject comrade = game.Scene.Copy(game.Scene.Templates.Find("dummy")!, new Vector3(0f, 0f, 4f), Quaternion.Identity);
        comrade.Add<characterFactionManager>(side => side.factionName = other);
        game.Frames(2);
        // A source without a vehicleHUDManager gets no driver, and the call is skipped. For the
        // others the half second that follows lets the friend take his seat before the shot.
        gun.Get<vehicleHUDManager>()?.getIKDrivingSystem()!.setDriverExternally(friend);
        game.Run(0.5);
        projectileInfo shot = ShotLane.Shot(damage: 30f);
        // The owner is the car or the turret itself, not the friend at the wheel. Whom the shot
        // spares must therefore be found out from the gun.
        shot.owner = gun;
        projectileSystem.create(game.Scene.Templates.Find("bullet")!, new Vector3(0f, 1.1f, 2f), Quaternion.Identity)!
            .setProjectileInfo(shot);
        game.Run(0.3);
        Assert.Equal(isHurt, comrade.Get<health>()!.healthAmount < 100f);
    }

    /// <summary>He neither waits behind him for ever, nor presses up to his enemy.</summary>
    [Theory]
    [InlineData(0.4f)]
    [InlineData(0.7f)]
    public void AGuardGoesRoundAFriendWhoStepsIntoTheLine(float partOfTheWay)
    {
        using TestGame game = TestGame.Load("armed-guard");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = new Vector3(0f, 0f, 9f);
        // He is under fire for up to 20 seconds in all and has to last until the second shot.
        player.Get<health>()!.setInvincibleState(true);
        playerWeaponSystem gun = guard.weaponsManager!.weaponsList[0].getWeaponSystemManager()!;
        game.RunUntil(() => gun.lastShoot > 0.0, atMost: 12);
        // The friend appears on the straight line between the two. Were they 8 units apart, 0.4
        // would put him 3.2 from the guard, and 0.7 would put him 5.6 away.
        game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, Vector3.Lerp(guard.Transform.Position, player.Position, partOfTheWay), Quaternion.Identity)
            .Add<characterFactionManager>(static side => side.factionName = "Enemy");
        game.Run(0.3);
        // Read only after 0.3 seconds, so that a shot let off just as the friend appeared isn't
        // taken for the one fired after going round him.
        double last = gun.lastShoot;
        game.RunUntil(() => gun.lastShoot > last, atMost: 8);
        Assert.True(Vector3.Distance(guard.Transform.Position, player.Position) > 5f);
    }

    /// <summary>Also those past whom a shot flies on.</summary>
    [Theory]
    [InlineData("person", "Neutral", true)]
    [InlineData("ally", "Friend", true)]
    [InlineData("ally", "Friend", false)]
    public void AFriendWhomAPlayerShootsSaysSo(string template, string faction, bool isInvincible)
    {
        using var armed = new ArmedGame();
        TestGame game = armed.Game;
        Transform me = armed.Player.Transform;
        SceneObject friend = game.Scene.Copy(
            game.Scene.Templates.Find(template)!, me.Position + (me.Forward * 3f), me.Rotation * Rotation.Euler(0f, 180f, 0f));
        // The name counts twice: AimAt finds him by it, and the message on the screen has to begin
        // with it.
        friend.Name = "Bo";
        friend.Get<health>()!.invincible = isInvincible;
        friend.Get<characterFactionManager>()!.factionName = faction;
        armed.TakeUp("Pistol");
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(0.8);
        armed.AimAt("Bo");
        game.Hold(0.1, KeyCode.Mouse0);
        game.Run(0.3);
        // Only the speaker is checked, so the words themselves may change.
        Assert.StartsWith("Bo: ", game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value, StringComparison.Ordinal);
    }

    /// <summary>As bullets do.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.1f)]
    [InlineData(1.5f)]
    public void AFistHitsTheOtherPlayerToo(float distance)
    {
        using TestGame game = Party.OfTwo("on-foot", new(0f, 0f, 0f), new(0f, 0f, distance));
        // Player 1 stands at the origin and looks along +Z, so the distance of the row lies
        // straight before his fist.
        health friend = game.Get<health>("Game/Players/Player 2/Character");
        game.Tap(KeyCode.Mouse0);
        game.Run(1);
        Assert.True(friend.healthAmount < 100f);
    }

    /// <summary>With whichever limb the bumper moves.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.1f)]
    public void TheGuestsBlowHitsHisFriend(float distance)
    {
        const int RightBumper = 5;
        using TestGame game = Party.OfTwo("on-foot", new(0f, 0f, distance), new(0f, 0f, 0f));
        health friend = game.Get<health>("Game/Players/Player 1/Character");
        // The places are swapped against the test above: here the guest stands at the origin and
        // the host before him. The button belongs to pad 1, so it is Player 2 who strikes.
        game.Tap(InputState.GamepadButton(1, RightBumper));
        game.Run(1.2);
        Assert.True(friend.healthAmount < 100f);
    }

    /// <summary>Nobody shoots the seat from below his friend. What nobody sits in bursts.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFriendsCarHoldsOut(bool isDriven)
    {
        using TestGame game = Party.OfTwo("car", new(-6f, 0f, -6f), new(-5f, 0f, -6f));
        SceneObject car = game["Car"], host = game["Game/Players/Player 1/Character"], guest = game["Game/Players/Player 2/Character"];
        if (isDriven)
        {
            game.Get<IKDrivingSystem>("Car/Seats").setDriverExternally(guest);
            game.Run(1);
        }

        // With a driver the 20 blows fall by turns on the guest and on the car, ten each. Without
        // one the car takes them all, 2000 points in sum.
        for (int i = 0; i < 20; i++)
        {
            applyDamage.checkHealth(
                null, isDriven && i % 2 == 0 ? guest : car, 100f, Vector3.UnitY, car.Transform.Position, host,
                damageConstant: true, searchClosestWeakSpot: false);
        }

        // A killing blow comes on top of the plain damage, as it takes another way in and must be
        // held off as well.
        applyDamage.killCharacter(null, car, Vector3.UnitY, car.Transform.Position, host, damageConstant: true);
        vehicleHUDManager hub = car.Get<vehicleHUDManager>()!;
        // The first half is a single bool: the car is whole and yet below 50. With a driver it
        // must be true, so the blows did reach the car. The guest must keep his full 100 in both
        // rows.
        Assert.Equal((isDriven, 100f), (!hub.vehicleIsDestroyed() && hub.healthAmount < 50f, guest.Get<health>()!.healthAmount));
    }

    /// <summary>Whoever strikes at nobody strikes where he looks.</summary>
    [Theory]
    [InlineData(1f, 0f)]
    [InlineData(-0.9f, 0.5f)]
    [InlineData(0f, -0.9f)]
    public void NobodyTurnsToHisFriendByHimself(float aside, float ahead)
    {
        using TestGame game = Party.OfTwo("on-foot", new(0f, 0f, -6f), new(aside, 0f, ahead - 6f));
        // Four blows in a row, so that a turn towards the friend which only comes with a later
        // blow shows too.
        for (int i = 0; i < 4; i++)
        {
            game.Tap(KeyCode.Mouse0);
            game.Run(0.35);
        }

        Assert.Equal(100f, game.Get<health>("Game/Players/Player 2/Character").healthAmount);
        // A Z of 0.8 allows a turn of about 37 degrees from straight ahead. The friend stands at
        // 90 degrees or behind, or well to the left, so a turn right round to him falls out of the
        // range.
        Assert.InRange(game["Game/Players/Player 1/Character"].Transform.Forward.Z, 0.8f, 1f);
    }

    /// <summary>
    /// The friend is 0.75 ahead of the player and 0.1 aside, nearer than the foe. A blow that took
    /// the nearest body would cost him health.
    /// </summary>
    [Fact]
    public void ABlowForAFoeGoesPastTheFriendBetween()
    {
        using TestGame game = Party.OfTwo("fists", new(0f, 0f, -1.5f), new(0.1f, 0f, -0.75f));
        game.Tap(KeyCode.V);
        game.Run(0.7);
        game.Tap(KeyCode.Mouse0);
        game.Run(0.6);
        health friend = game.Get<health>("Game/Players/Player 2/Character"), foe = game.Get<health>("dummy");
        Assert.Equal((100f, true), (friend.healthAmount, foe.healthAmount < 100f));
    }

    /// <summary>They beat at a car beside one another.</summary>
    [Theory]
    [InlineData("Enemy", false)]
    [InlineData("Player", true)]
    public void AGuardsFistSparesHisFriends(string faction, bool isHurt)
    {
        using TestGame game = TestGame.Load("armed-guard");
        // Far away, the player is out of reach of the fist and leaves the dummy as the one before
        // it.
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -30f);
        game.Frames(2);
        Transform guard = game["Guard"].Transform;
        health other = game.Scene.Copy(
            game.Scene.Templates.Find("dummy")!, guard.Position + (guard.Forward * 0.7f), Quaternion.Identity).Get<health>()!;
        other.Object.Add<characterFactionManager>(side => side.factionName = faction);
        game.Frames(2);
        // Called directly, so the result doesn't hang on whether the guard would choose to strike
        // this dummy.
        guard.Object.Get<closeCombatSystem>()!.punch();
        game.Run(1);
        Assert.Equal(isHurt, other.healthAmount < 100f);
    }

    /// <summary>A friend feels it, and lives. Whoever is no friend dies of the same.</summary>
    [Theory]
    [MemberData(nameof(Ways))]
    public void WhatKillsAFoeOnlyHurtsAFriend(string how)
    {
        Assert.Equal(0f, Try(how, isFriend: false));
        // Both ends count: above 99 he would have felt nothing, and below 1 he would be dead or
        // nearly so. Each call of Try plays its own game, so the foe's death leaves no trace here.
        Assert.InRange(Try(how, isFriend: true), 1f, 99f);
    }

    /// <summary>It takes foes off their feet, and not the friend beside them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABlackHoleLeavesAFriendStanding(bool isFriends)
    {
        using TestGame game = Party.OfTwo("shooting-range", new(0f, 0f, -4f), new(0f, 0f, 0f));
        ragdollActivator foe = game.Get<ragdollActivator>("Sturdy 1");
        ragdollActivator friend = game.Get<ragdollActivator>("Game/Players/Player 2/Character");
        Vector3 place = foe.Transform.Position;
        // Close beside the foe, so that a hole which reaches the one is near enough for the other.
        friend.Transform.Position = place + new Vector3(1.5f, 0f, -1f);
        projectileSystem hole =
            projectileSystem.create(game.Scene.Templates.Find("black-hole")!, place + new Vector3(0f, 2f, -9f), Quaternion.Identity)!;
        projectileInfo shot = ShotLane.Shot(speed: 8f);
        // Without an owner there is no friendship to honour, and the same hole must take the
        // friend down as well. That row proves that he stood within its reach.
        shot.owner = isFriends ? game["Game/Players/Player 1/Character"] : null;
        hole.setProjectileInfo(shot);
        game.RunUntil(() => foe.playerState == ragdollActivator.healthState.fallen, 4);
        Assert.Equal(isFriends, friend.playerState == ragdollActivator.healthState.alive);
    }

    /// <summary>
    /// Returns what is left of the victim's health after one deed. The second player joins in
    /// either case, so both runs have the same people in the room.
    /// </summary>
    private static float Try(string how, bool isFriend)
    {
        using var armed = new ArmedGame(Harms[how].Room);
        Party.Invite(armed.Game);
        armed.Game.Scene.Input.PlugGamepad(1, "Pad");
        armed.Game.Run(0.5);
        SceneObject friend = armed.Game["Game/Players/Player 2/Character"];
        SceneObject victim = isFriend ? friend : armed.Game.Scene.Copy(armed.Game.Scene.Templates.Find("dummy")!);
        // Out of the way in the corner while a dummy is the victim. If he is the victim himself,
        // Face fetches him back to the lane.
        friend.Transform.Position = new Vector3(-9f, 0f, -9f);
        armed.Game.Run(0.2);
        health life = victim.Get<health>()!;
        Harms[how].Do(armed, victim);
        return life.healthAmount;
    }

    /// <summary>Puts the victim before the player, who looks at it.</summary>
    private static void Face(ArmedGame armed, SceneObject victim, float distance)
    {
        // Both poses are set anew. With a distance of 3 the player stands at z = -4 and the victim
        // at z = -1, turned round to him.
        armed.Player.Transform.SetPose(Start, Quaternion.Identity);
        victim.Transform.SetPose(Start + new Vector3(0f, 0f, distance), Rotation.Euler(0f, 180f, 0f));
    }

    /// <summary>
    /// Blows push and turn people, so both are put back before each one. A foe ends the loop by
    /// dying; a friend who survives takes all 40.
    /// </summary>
    private static void StrikeAt(ArmedGame armed, SceneObject victim, KeyCode key)
    {
        for (int i = 0; i < 40 && !applyDamage.checkIfDead(victim); i++)
        {
            Face(armed, victim, 0.8f);
            armed.Game.Tap(key);
            armed.Game.Run(0.4);
        }
    }

    private static void Cut(ArmedGame armed, SceneObject victim)
    {
        armed.Own("Blade");
        armed.TakeUp("Blade");
        StrikeAt(armed, victim, KeyCode.Mouse0);
    }

    /// <summary>
    /// 200 is twice the full health of 100, so one good hit is enough for a foe. It is set before
    /// Shoot, which fires the launcher.
    /// </summary>
    private static void Bomb(ArmedGame armed, SceneObject victim)
    {
        armed["Launcher"].getWeaponSystemManager()!.weaponSettings.explosionDamage = 200f;
        Shoot(armed, victim, "Launcher");
    }

    /// <summary>
    /// Turns the pistol into a spear gun: other projectile, and a flag to kill with one hit. A
    /// friend has to live through that flag too.
    /// </summary>
    private static void Spear(ArmedGame armed, SceneObject victim)
    {
        playerWeaponSystem gun = armed["Pistol"].getWeaponSystemManager()!;
        gun.setNewWeaponProjectile(armed.Game.Scene.Templates.Find("spear")!);
        gun.weaponSettings.killInOneShot = true;
        Shoot(armed, victim, "Pistol");
    }

    /// <summary>
    /// The lever has to be pulled first, and currentPower is read only after it has had 0.2 seconds
    /// to work. At 60 points a cast two hits kill a foe, and five casts leave room for misses.
    /// </summary>
    private static void Cast(ArmedGame armed, SceneObject victim)
    {
        armed.Game.Get<simpleEventSystem>("Lever").activateDevice();
        armed.Game.Run(0.2);
        armed.Player.Get<otherPowers>()!.currentPower!.projectileDamage = 60f;
        Face(armed, victim, 3f);
        for (int i = 0; i < 5; i++)
        {
            armed.AimAt(victim.Path);
            armed.Game.Hold(0.1, KeyCode.Mouse0);
            armed.Game.Run(0.6);
        }
    }

    private static void ThrowCrate(ArmedGame armed, SceneObject victim)
    {
        Face(armed, victim, 6f);
        SceneObject crate = armed.Game.Scene.Copy(
            armed.Game.Scene.Templates.Find("crate")!, victim.Transform.Position + new Vector3(0f, 1f, -1.2f), Quaternion.Identity);
        // Nobody really throws it. Naming the player here makes the crate his, and at a speed of
        // 60 it crosses the 1.2 units to the victim in about 0.02 seconds.
        crate.Add<launchedObjects>().setCurrentPlayer(armed.Player.Object);
        crate.Get<Rigidbody>()!.Velocity = new Vector3(0f, 1f, 60f);
        armed.Game.Run(1);
    }

    /// <summary>From so near that nobody leaps aside.</summary>
    private static void RunOver(ArmedGame armed, SceneObject victim)
    {
        // At a speed of 25 the car covers 3.6 units in about 0.15 seconds. The speed is given only
        // once Seat has the player at the wheel.
        Rigidbody car = Seat(armed, victim, "car", distance: 3.6f);
        car.Get<vehicleHUDManager>()!.damageMultiplierOnCollision = 10f;
        car.Velocity = new Vector3(0f, 0f, 25f);
        armed.Game.Run(1.5);
    }

    /// <summary>
    /// The victim stands 12 units off, so it is the guns that reach him and not the bumper.
    /// </summary>
    private static void ShootFromCar(ArmedGame armed, SceneObject victim)
    {
        Seat(armed, victim, "armed-car", distance: 12f);
        armed.AimAt(victim.Path);
        armed.Game.Hold(3, KeyCode.Mouse0);
    }

    /// <summary>
    /// The weapon must be owned before it can be taken up. Mouse1 stays pressed from before the
    /// aiming on, and the 0.8 seconds let the stance settle. Six bursts of 0.4 seconds follow, with
    /// the aim set once.
    /// </summary>
    private static void Shoot(ArmedGame armed, SceneObject victim, string weapon)
    {
        armed.Own(weapon);
        armed.TakeUp(weapon);
        Face(armed, victim, 7f);
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(0.8);
        armed.AimAt(victim.Path);
        for (int i = 0; i < 6; i++)
        {
            armed.Game.Hold(0.4, KeyCode.Mouse0);
            armed.Game.Run(0.8);
        }
    }

    /// <summary>
    /// The two ways differ in how the blast comes to be the player's. A thrown barrel has him set
    /// as owner and is set off directly; the other bursts from damage he deals, so he must be
    /// traced through that blow.
    /// </summary>
    private static void Blast(ArmedGame armed, SceneObject victim, bool isThrown)
    {
        Face(armed, victim, 9f);
        SceneObject barrel = armed.Game.Scene.Copy(
            armed.Game.Scene.Templates.Find("explosive-barrel")!, victim.Transform.Position + Vector3.UnitX, Quaternion.Identity);
        explosiveBarrel charge = barrel.Get<explosiveBarrel>()!;
        charge.explosionDamage = 1000f;
        armed.Game.Run(0.2);
        if (isThrown)
        {
            charge.setExplosiveBarrelOwner(armed.Player.Object);
            charge.explodeBarrel();
        }
        else
        {
            applyDamage.checkHealth(
                null, barrel, 1000f, Vector3.UnitY, barrel.Transform.Position, armed.Player.Object, damageConstant: true,
                searchClosestWeakSpot: false);
        }

        armed.Game.Run(3);
    }

    /// <summary>
    /// Face puts the player at Start first and the car is then set down on the same spot, looking
    /// at the victim. The second after boarding must pass before the car is driven or fired;
    /// callers get its body to push.
    /// </summary>
    private static Rigidbody Seat(ArmedGame armed, SceneObject victim, string template, float distance)
    {
        Face(armed, victim, distance);
        SceneObject car = armed.Game.Scene.Copy(
            armed.Game.Scene.Templates.Find(template)!, Start + new Vector3(0f, 0.1f, 0f), Quaternion.Identity);
        car.Get<vehicleHUDManager>()!.manualStartOrStopVehicle(true, armed.Player.Object);
        armed.Game.Run(1);
        return car.Get<Rigidbody>()!;
    }
}
