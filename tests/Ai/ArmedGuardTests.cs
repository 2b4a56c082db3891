/*
 * Checks how a guard with a pistol picks his target, when he fires or holds his fire, and how he
 * loses a weapon and gets hold of one. xUnit makes a new instance for each case, so each has its
 * own room, from which the constructor takes the guard, the player and the player's health. Most
 * tests set the player down with Place and let the game run until a condition holds or the time is
 * used up. LastShot tells whether the guard fired, and the player's health whether he hit. Two
 * tests build a scene of their own from JSON instead.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard with a pistol at the origin who looks north, in the room "armed-guard".</summary>
public sealed class ArmedGuardTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("armed-guard");
    private readonly findObjectivesSystem guard;
    private readonly SceneObject player;
    private readonly health body;

    public ArmedGuardTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        game.Frames(1);
        player = game["Game/Players/Player 1/Character"];
        body = player.Get<health>()!;
    }

    /// <summary>
    /// Looks only at the first weapon in his list. It is read anew at each use, so a test copies it
    /// into a local first and compares later; a higher value means that he has fired since.
    /// </summary>
    private double LastShot => guard.weaponsManager!.weaponsList[0].getWeaponSystemManager()!.lastShoot;

    /// <summary>Straight ahead, to the side, and on a crate above him.</summary>
    [Theory]
    [InlineData(0f, 0f, 9f)]
    [InlineData(-6f, 0f, 6.5f)]
    [InlineData(0f, 2f, 8f)]
    public void HeShootsWhomHeSees(float x, float y, float z)
    {
        if (y > 0f)
        {
            // The box is y high and its centre lies at y / 2, so its top is at y, where the player
            // is set down: for y = 2 the centre is at 1 and the top at 2.
            SceneObject crate = game.Scene.Create("Crate", new Vector3(x, y / 2f, z));
            crate.Add<BoxCollider>(box => box.Size = new Vector3(1.5f, y, 1.5f));
        }

        Place(x, y, z);
        game.Run(9);
        Assert.True(guard.weaponsManager!.isAimingWeapons());
        // Out of 100 he has to lose at least 10, so some shots hit, but no more than 50, so the
        // guard is no perfect marksman.
        Assert.InRange(body.healthAmount, 50f, 90f);
    }

    /// <summary>With his back to it, and though he came when the fight had long begun.</summary>
    [Theory]
    [InlineData("Enemy", true)]
    [InlineData("Neutral", false)]
    public void WhoeverStandsBesideAFightJoinsHisComrade(string faction, bool joins)
    {
        // The player must live through the shots, or the fight could be over before the comrade
        // has made up his mind.
        body.setInvincibleState(true);
        Place(0f, 0f, 9f);
        game.RunUntil(() => LastShot > 0.0, atMost: 10);
        Vector3 place = guard.Transform.Position;
        // The newcomer is turned by 180 degrees, away from the player, so he can't join just
        // because he sees him. His faction is set before any time runs.
        findObjectivesSystem other = game.Scene.Copy(
            game.Scene.Templates.Find("guard")!, place + new Vector3(1.2f, 0f, 0.6f), Rotation.Euler(0f, 180f, 0f))
            .Get<findObjectivesSystem>()!;
        other.factionManager!.factionName = faction;
        game.Run(3);
        Assert.Equal(joins, other.onSpotted);
    }

    /// <summary>He has neither a camera nor a finger that lifts.</summary>
    [Fact]
    public void AShotThatSeeksGoesOffAsSoonAsHeHasSomebody()
    {
        playerWeaponSystem gun = guard.weaponsManager!.weaponsList[0].getWeaponSystemManager()!;
        gun.weaponSettings.isHommingProjectile = true;
        gun.weaponSettings.tagToLocate = ["Player"];
        gun.Object.Add<weaponLaser>(beam => beam.weaponManager = gun);
        Place(0f, 0f, 9f);
        // The wait is the whole check: with the seeking shot and the laser set up, a first shot
        // must still come.
        game.RunUntil(() => LastShot > 0.0, atMost: 10);
    }

    /// <summary>Whoever comes to help her would stand there like air else.</summary>
    [Fact]
    public void ACompanionWhomNothingHurtsDoesNotKeepHimFromThePlayer()
    {
        SceneObject companion = game.Scene.Copy(game.Scene.Templates.Find("ally")!, new Vector3(1f, 0f, 4f), Quaternion.Identity);
        companion.Get<health>()!.invincible = true;
        // The guard must have chosen the companion first, or the wait below could be met without
        // any change of mind.
        game.RunUntil(() => guard.enemyToShoot == companion);
        // Measured from the origin the player is the farther one, about 5.1 against the
        // companion's 4.1, so nearness alone would not make the guard turn to him.
        Place(-1f, 0f, 5f);
        game.RunUntil(() => guard.enemyToShoot == player, atMost: 3);
    }

    [Fact]
    public void WhoIsHitAgainAndAgainGetsNoShotOff()
    {
        Place(0f, 0f, 9f);
        game.RunUntil(() => body.healthAmount < 100f, atMost: 10);
        double lastShot = LastShot;
        // The blows come 0.3 apart, 2.4 in all, and no pause between them may be long enough for a
        // shot. Counted from 100, eight times 6 leaves him 52, so he lives to shoot again
        // afterwards.
        for (int i = 0; i < 8; i++)
        {
            guard.Get<health>()!.takeConstantDamage(6f);
            game.Run(0.3);
        }

        Assert.Equal(lastShot, LastShot);
        game.Run(2);
        Assert.True(LastShot > lastShot);
    }

    /// <summary>Else he would shoot from the hip for the rest of the fight, and never load.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoseHandsWereBusyAimsAgain(bool isWithoutAWord)
    {
        Place(0f, 0f, 9f);
        playerWeaponsManager weapons = guard.weaponsManager!;
        game.RunUntil(() => weapons.isAimingWeapons(), atMost: 10);
        if (isWithoutAWord)
        {
            weapons.checkIfDisableCurrentWeapon();
        }
        else
        {
            // The player's health serves here only as the holder of the claim; release is given
            // the same object to end it.
            guard.Get<playerController>()!.occupy(body, claims.bothHands);
            game.Run(1);
            guard.Get<playerController>()!.release(body);
        }

        // Both ways must really have stopped him aiming, or the wait that follows would be met at
        // once.
        Assert.False(weapons.isAimingWeapons());
        game.RunUntil(() => weapons.isAimingWeapons(), atMost: 4);
    }

    /// <summary>It lies at his feet.</summary>
    [Fact]
    public void WhoComesBackFetchesThePistolThatHeDroppedWhenHeDied()
    {
        Place(0f, 0f, 9f);
        game.RunUntil(() => guard.weaponsManager!.isAimingWeapons(), atMost: 10);
        guard.Get<health>()!.killByButton();
        game.Run(3);
        // TheDeadLeaveTheirPistol shows a dead guard with no weapon available, so aiming again
        // means that he has picked one up.
        guard.Get<ragdollActivator>()!.getUp();
        game.RunUntil(() => guard.weaponsManager!.isAimingWeapons(), atMost: 15);
    }

    [Fact]
    public void HeHoldsHisFireWhileAWallIsBetween()
    {
        double lastShot = LastShot;
        Place(0f, 0f, 9f);
        game.RunUntil(() => LastShot > lastShot, atMost: 10);
        lastShot = LastShot;
        Place(6f, 0f, 7f);
        // The time is kept short on purpose: given longer he walks round the wall and shoots, as
        // HeComesRoundTheWall expects.
        game.Run(1.5);
        Assert.Equal(lastShot, LastShot);
    }

    /// <summary>With his fists, whatever he had in his hands; and he draws again for whoever keeps away.</summary>
    [Fact]
    public void WhoMayDoBothStrikesWhoeverIsNear()
    {
        guard.attackType = AIAttackType.both;
        Place(0f, 0f, 6f);
        game.RunUntil(() => body.healthAmount < 100f, atMost: 10);
        player.Transform.Position = guard.Transform.Position + (guard.Transform.Forward * 1.2f);
        game.RunUntil(() => !guard.weaponsManager!.isUsingWeapons(), 2);
        // Health and last shot are noted only once the weapon is away. More than 10 health lost
        // while LastShot stays the same can then only be put down to his fists.
        float health = body.healthAmount;
        double lastShot = LastShot;
        game.RunUntil(() => body.healthAmount < health - 10f, atMost: 6);
        Assert.Equal(lastShot, LastShot);
        Place(0f, 0f, 6f);
        game.RunUntil(() => LastShot > lastShot, atMost: 6);
    }

    /// <summary>He doesn't wait at the wall for ever, though his prey is near enough to be shot.</summary>
    [Fact]
    public void HeComesRoundTheWall()
    {
        Place(0f, 0f, 5f);
        game.RunUntil(() => body.healthAmount < 100f, atMost: 10);
        Place(5f, 0f, 6f);
        // What he fired before the wall came between them is not to count, so the values are noted
        // a little later. The wait then asks for a shot and a hit, as a shot into the wall would
        // not do.
        game.Run(0.5);
        double lastShot = LastShot;
        float health = body.healthAmount;
        game.RunUntil(() => LastShot > lastShot && body.healthAmount < health, atMost: 8);
        Assert.True(guard.checkIfTargetIsPhysicallyVisible(player, checkingSuspect: false));
    }

    /// <summary>Right at the wall's end his eyes are past it, and his weapon isn't.</summary>
    [Theory]
    [InlineData(2.7f, 5.15f)]
    [InlineData(2.7f, 5.3f)]
    [InlineData(2.9f, 5.5f)]
    public void HeStepsAwayFromAWallToShoot(float x, float z)
    {
        Place(5f, 0f, 6f);
        // From (2.7, 5.15) to the player at (5, 6) it is 2.3 across and 0.85 ahead, about 70
        // degrees, so he starts out facing him and only has to find a clear line for the weapon.
        guard.Object.Transform.SetPose(new Vector3(x, 0f, z), Rotation.Euler(0f, 70f, 0f));
        game.RunUntil(() => body.healthAmount < 100f, atMost: 6);
    }

    /// <summary>Of two enemies he looks at the one whom he is after, though the other still lives.</summary>
    [Fact]
    public void HeTurnsToWhoeverComesNearer()
    {
        Place(0f, 0f, 8f);
        game.RunUntil(() => guard.weaponsManager!.isAimingWeapons(), atMost: 10);
        SceneObject ally = game.Scene.Copy(game.Scene.Templates.Find("ally")!, new Vector3(-3f, 0f, 0f), Quaternion.Identity);
        game.RunUntil(() => guard.enemyToShoot == ally);
        game.Run(1);
        Vector3 way = ally.Transform.Position - guard.Transform.Position;
        // Both directions are laid flat on the ground first, so a difference in height adds
        // nothing to the angle. It is measured at rayCastPosition, from which he looks, and not at
        // his body.
        Assert.InRange(Maths.Angle(guard.rayCastPosition!.Forward.OnPlane(Vector3.UnitY), way.OnPlane(Vector3.UnitY)), 0f, 5f);
    }

    /// <summary>Also from a table or a crate, and where a player would press a key. What isn't meant for him he leaves alone.</summary>
    [Theory]
    [InlineData(0f, false)]
    [InlineData(0f, true)]
    [InlineData(0.8f, false)]
    [InlineData(0f, false, true)]
    public void HeFetchesThePistolThatLiesThere(float height, bool isForKey, bool isOtherNearer = false)
    {
        if (height > 0f)
        {
            SceneObject crate = game.Scene.Create("Crate", new Vector3(-5f, height / 2f, 0f));
            crate.Add<BoxCollider>().Size = new Vector3(0.8f, height, 0.8f);
            crate.Add<Rigidbody>().Mass = 40f;
        }

        SceneObject pistol =
            game.Scene.Copy(game.Scene.Templates.Find("dropped-pistol")!, new Vector3(-5f, height + 0.1f, 0f), Quaternion.Identity);
        pistol.Get<pickUpObject>()!.pickUpOption = isForKey ? pickUpObject.pickUpMode.button : pickUpObject.pickUpMode.trigger;
        if (isOtherNearer)
        {
            // This one lies 3 away and the other 5, so a guard who overlooked usableByCharacters
            // would go for the wrong one.
            game.Scene.Copy(game.Scene.Templates.Find("dropped-pistol")!, new Vector3(-3f, 0.1f, 0f), Quaternion.Identity)
                .Get<pickUpObject>()!.usableByCharacters = false;
        }

        // Without this he would have a weapon already and no reason to fetch one.
        guard.weaponsManager!.weaponsList[0].setWeaponEnabledState(false);
        Place(0f, 0f, 8f);
        // The pistol's object is gone once it is taken. The second wait shows that he also shoots
        // with it.
        game.RunUntil(() => !pistol.IsAlive(), atMost: 10);
        game.RunUntil(() => body.healthAmount < 100f, atMost: 10);
    }

    [Fact]
    public void HeTakesItFromATable()
    {
        using TestGame other = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 8] } } },
            { "template": "armed-guard", "name": "Guard" },
            { "name": "Table", "stand": [-5, 0, 0], "solid": { "size": [1.4, 0.8, 0.8], "material": "plaster" } },
            { "template": "dropped-pistol", "name": "Lying", "position": [-5, 0.85, 0] }
            """);
        findObjectivesSystem who = other.Get<findObjectivesSystem>("Guard");
        other.Frames(1);
        who.weaponsManager!.weaponsList[0].setWeaponEnabledState(false);
        // A pistol that is gone proves little by itself, so he must also count as armed.
        other.RunUntil(() => other.Scene.FindPath("Lying") == null && who.characterHasWeapons, atMost: 12);
    }

    /// <summary>Somebody else took it: empty-handed he still turns to whoever slips past him.</summary>
    [Fact]
    public void WhoFindsNoPistolMindsHisEnemyAgain()
    {
        SceneObject pistol = game.Scene.Copy(game.Scene.Templates.Find("dropped-pistol")!, new Vector3(-5f, 0.5f, 0f), Quaternion.Identity);
        guard.weaponsManager!.weaponsList[0].setWeaponEnabledState(false);
        Place(0f, 0f, 5f);
        // The pistol may vanish only when he is already after it, or the test would not cover a
        // search that comes to nothing.
        game.RunUntil(guard.isSearchingWeapon, atMost: 10);
        pistol.DestroyNow();
        game.Run(3);
        // The player is put 4 behind his back, at 180 degrees, so an angle below 30 means that he
        // has turned round.
        player.Transform.Position = guard.Transform.Position - (guard.Transform.Forward * 4f);
        game.Run(2);
        Assert.InRange(Maths.Angle(guard.Transform.Forward, player.Transform.Position - guard.Transform.Position), 0f, 30f);
    }

    [Fact]
    public void TheDeadLeaveTheirPistol()
    {
        Place(0f, 0f, 9f);
        game.RunUntil(() => body.healthAmount < 100f, atMost: 10);
        guard.Get<health>()!.killCharacter();
        double lastShot = LastShot;
        game.Run(4);
        Assert.Equal(lastShot, LastShot);
        Assert.False(guard.weaponsManager!.checkIfWeaponsAvailable());
        // Find takes whatever pick-up it comes upon, so the room itself must hold no other for
        // this to be the dropped one.
        pickUpObject pistol = game.Scene.Find<pickUpObject>()!;
        Assert.Equal("Pistol", pistol.secondaryString);
        Assert.InRange(Vector3.Distance(pistol.Transform.Position, guard.Transform.Position), 0f, 3f);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The local game hides the field of the same name, so the room from the constructor plays no
    /// part here. The second pistol is put among the guard's weapons, and the pair is chosen by the
    /// names in their settings.
    /// </summary>
    [Fact]
    public void AGuardWithAPairOfWeaponsFiresIt()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "armed-guard", "name": "Guard", "position": [0, 0, 9], "rotation": 180, "inside": { "Weapons": { "children": [
              { "template": "weapon-pistol", "name": "Twin", "IKWeaponSystem": { "weaponEnabled": true },
                "inside": { "Gun": { "playerWeaponSystem": { "weaponSettings": { "name": "Twin pistol", "weaponUsesAmmo": false } } } } }] } } }
            """);
        game.Run(0.3);
        game.Get<playerWeaponsManager>("Guard").changeDualWeapons("Pistol", "Twin pistol");
        health victim = game.Get<health>("Game/Players/Player 1/Character");
        game.RunUntil(() => victim.healthAmount < victim.maxhealthAmount, atMost: 8);
    }

    /// <summary>
    /// Sets him down at once, without a walk and without turning him; y is the height of the ground
    /// under him, 0 for the floor.
    /// </summary>
    private void Place(float x, float y, float z) => player.Transform.Position = new Vector3(x, y, z);
}
