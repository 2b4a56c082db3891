namespace Tarnwick.Game;

/// <summary>Strikes and shoots by sending the character what a player's keys would.</summary>
[ActsOnce]
public sealed class aiAttack : ComponentPart<findObjectivesSystem>
{
    /// <summary>Seconds without sight after which it comes nearer.</summary>
    private const float PatienceAtWalls = 0.6f;

    /// <summary>Seconds of walking after which it tries again to shoot, when it stood too close to a wall.</summary>
    private const float SecondsToGetClear = 0.7f;

    /// <summary>Metres to whom fists are raised.</summary>
    private const float StanceDistance = 4f;

    private static readonly object Yes = true;
    private static readonly object No = false;

    /// <summary>Within these distances the character draws, aims, shoots and strikes.</summary>
    public float minDistanceToDraw;
    public float minDistanceToAim;
    public float minDistanceToShoot;
    public float minDistanceToMelee;

    /// <summary>The names of the messages, each answered by the character's weapons or fists.</summary>
    public string functionToDrawWeapon = "";
    public string functionToKeepWeapon = "";
    public string functionToAimWeapon = "";
    public string functionToStartToShoot = "";
    public string functionToMelee = "";

    private float extraDistance;
    private double lastSight;
    private double clearFrom;

    /// <summary>When he last could do something about his enemy.</summary>
    internal double lastAttack { get; private set; } = double.NegativeInfinity;

    public bool weaponEquiped { get; private set; }

    public bool aimingWeapon { get; private set; }

    /// <summary>Large targets are shot at from farther away.</summary>
    public void setExtraMinDistanceState(bool state, float extraDistance) => this.extraDistance = state ? extraDistance : 0f;

    public void drawWeapon()
    {
        send(functionToDrawWeapon, Yes);
        weaponEquiped = true;
    }

    public void keepWeapon()
    {
        send(functionToKeepWeapon, No);
        resetAttackState();
    }

    public void aimWeapon()
    {
        send(functionToAimWeapon, Yes);
        aimingWeapon = true;
    }

    public void shootTarget()
    {
        lastAttack = Time.Now;
        send(functionToStartToShoot, Yes);
    }

    public void meleeAttack()
    {
        lastAttack = Time.Now;
        send(functionToMelee, null);
    }

    public void resetAttackState() => weaponEquiped = aimingWeapon = false;

    /// <summary>Whoever beats at a car beside his friends means the car.</summary>
    internal bool spares(SceneObject who) => who != Owner.target.enemyToShoot
        && who.Get<characterFactionManager>() is { } side && Owner.faction.isCharacterFriendly(side.factionName);

    /// <summary>One decision about the target that is in sight.</summary>
    public void setAttackMode()
    {
        bool strikes = Owner.attackType is AIAttackType.melee or AIAttackType.both && isWithin(minDistanceToMelee);
        if (strikes && Owner.weaponsManager?.isUsingWeapons() == true)
        {
            // Fists need empty hands.
            keepWeapon();
        }
        else if (strikes)
        {
            meleeAttack();
        }
        else if (Owner.attackType is AIAttackType.weapons or AIAttackType.both && Owner.search.isArmed())
        {
            useWeapon();
        }
    }

    /// <summary>Keeps the eyes on the target and attacks while nothing stands between.</summary>
    internal void act()
    {
        if (Owner.target.enemyToShoot is not { } enemy || !enemy.IsAlive())
        {
            return;
        }

        Owner.eyes.watch(enemy);
        raiseFists(enemy);
        lookRoundCorners(enemy);
        if (Time.Now >= clearFrom && Owner.eyes.see(enemy) && (Owner.eyes.isInCone(enemy) || Owner.eyes.ignoreVisionRangeActive))
        {
            setAttackMode();
        }
    }

    /// <summary>Both stand ready, he and whom he comes for.</summary>
    private void raiseFists(SceneObject enemy)
    {
        if (Owner.attackType is AIAttackType.melee or AIAttackType.both && isWithin(StanceDistance)
            && Owner.weaponsManager?.isUsingWeapons() != true)
        {
            Owner.Get<closeCombatSystem>()?.stance.keepUp();
            enemy.Get<closeCombatSystem>()?.stance.keepUp();
        }
    }

    internal void lower() => aimingWeapon = false;

    internal void putAway()
    {
        if (Owner.attackType is AIAttackType.weapons or AIAttackType.both)
        {
            keepWeapon();
        }
    }

    /// <summary>
    /// Whoever shoots from afar comes nearer while a wall is between, or right before his weapon. Round a friend he goes aside.
    /// </summary>
    private void lookRoundCorners(SceneObject enemy)
    {
        bool isWeaponLifted = aimingWeapon && Owner.weaponsManager?.hands.held.all(static weapon => weapon.surfaceDetected) == true;
        Owner.navigation.plan.isLineTaken = aimingWeapon && isFriendInLine();
        if (!isWeaponLifted && Owner.eyes.checkIfTargetIsPhysicallyVisible(enemy, checkingSuspect: false))
        {
            lastSight = Time.Now;
        }

        bool comesCloser = Time.Now > lastSight + PatienceAtWalls || Time.Now < clearFrom;
        clearFrom = comesCloser && isWeaponLifted ? Time.Now + SecondsToGetClear : clearFrom;
        Owner.navigation.comeCloser(comesCloser);
        if (comesCloser && aimingWeapon)
        {
            // Who aims can only walk straight ahead.
            send(functionToAimWeapon, No);
            lower();
        }
    }

    private bool isWithin(float distance) => Owner.target.distanceToTarget <= distance + extraDistance;

    private void useWeapon()
    {
        playerWeaponsManager weapons = Owner.weaponsManager!;

        // Something else may have had his hands, or an empty weapon made way for the next one.
        aimingWeapon &= weapons.isAimingWeapons();
        weaponEquiped &= weapons.isUsingWeapons() || !weapons.hands.areStill || !weapons.bearer.isReady;
        if (!aimingWeapon && isWithin(minDistanceToAim) && weapons.hands.areReady)
        {
            aimWeapon();
        }

        if (!weaponEquiped)
        {
            if (!isWithin(minDistanceToDraw))
            {
                return;
            }

            drawWeapon();
        }

        if (aimingWeapon && isWithin(minDistanceToShoot) && !weapons.currentWeaponIsMoving() && !isFriendInLine())
        {
            shootTarget();
        }
    }

    private bool isFriendInLine() => Owner.target.enemyToShoot is { } enemy
        && Owner.faction.hasFriendInLine(
            Owner.eyes.rayCastPosition!.Position, Owner.target.aimPointOf(enemy), extraDistance,
            Owner.weaponsManager?.currentWeaponSystem.OrNull()?.spread.widest ?? 0f);

    private void send(string message, object? value)
    {
        if (message.Length > 0)
        {
            Object.Send(message, value);
        }
    }
}
