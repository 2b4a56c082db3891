namespace Tarnwick.Game;

/// <summary>
/// Hit points of a character or of a thing that breaks. Decides whether a hit counts, which weak spot it struck and how much it takes,
/// and tells the rest of the game.
/// </summary>
public sealed partial class health : Component, IDamageable, IHurtsItself, IHealthPickupTarget
{
    [Part] internal readonly supply life = new(100f);
    [Part] internal readonly hitPoints points = new();
    [Part] internal readonly hitFilter filter = new();
    [Part] internal readonly hitReactions reactions = new();
    [Part] internal readonly weakSpotSearch spots = new();
    [Part] internal readonly bodyParts body = new();
    [Part] internal readonly aimPoint aim = new();
    [Part] internal readonly healthBar bar = new();
    [Part] internal readonly dying death = new();
    [Part] internal readonly sedation sleep = new();
    [Part] internal readonly damageOverTime lasting = new();

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public ragdollActivator? ragdollManager { get => field.OrNull(); set; }

    /// <summary>Shows numbers of what is lost and healed.</summary>
    [Partner] public damageInScreen? damageInScreenManager { get => field.OrNull(); set; }

    /// <summary>The kind of surface that shots find here.</summary>
    public int impactDecalIndex = -1;

    public enemySettings settings = new();
    public advancedSettingsClass advancedSettings = new();

    IDamageable? IHurtsItself.shell => vehicle;

    /// <summary>Takes the hits of those who sit in it.</summary>
    private vehicleHUDManager? vehicle =>
        playerControllerManager is { driving: true, drivingRemotely: false } character && character.IsAlive()
            ? character.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() : null;

    public int getDecalImpactIndex() => impactDecalIndex;

    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant,
        bool searchClosestWeakSpot)
    {
        // What it does to itself, as poison in its veins, the vehicle doesn't feel.
        if (attacker != Object && vehicle is { } shell)
        {
            shell.setDamage(amount, fromDirection, damagePos, attacker, projectile, damageConstant, searchClosestWeakSpot: false);
            return;
        }

        if (!filter.accept(amount, projectile, damageConstant))
        {
            if (filter.invincible && !death.dead && playerControllerManager is { usedByAI: true })
            {
                // Who can't be lost to the story still isn't made of wood.
                reactions.flinch(amount, findSource(fromDirection, damagePos), damagePos, attacker);
            }

            return;
        }

        fromDirection = findSource(fromDirection, damagePos);
        bool isAfterDeath = death.dead;
        weakSpot? struck = searchClosestWeakSpot ? spots.findStruck(damagePos, fromDirection) : null;
        float taken = life.use(friendlyFire.soften(spots.weigh(struck, amount), points.healthAmount, attacker, Object));
        if (!isAfterDeath)
        {
            // What the last hit sets off may hit again, before death has come.
            if (taken <= 0f && points.maxhealthAmount > 0f)
            {
                if (points.healthAmount > 0f)
                {
                    spots.tell(struck);
                }

                return;
            }

            reactions.tell(taken, fromDirection, damagePos, attacker);
            if (points.healthAmount <= 0f)
            {
                death.die(fromDirection, damagePos, attacker);
            }
            else
            {
                reactions.answer(taken);
            }
        }

        spots.tell(struck);
        if (!isAfterDeath)
        {
            sleep.wakeByHit();
        }
    }

    /// <summary>Takes all that is left, also of somebody who sits in a vehicle, and whatever hit him a moment ago.</summary>
    public void killCharacter(Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant)
    {
        leaveSeat();
        setDamage(points.healthAmount, fromDirection, damagePos, attacker, projectile, damageConstant: true, searchClosestWeakSpot: false);
    }

    public void killCharacter()
    {
        leaveSeat();
        takeConstantDamage(points.healthAmount);
    }

    public void killByButton() => killCharacter();

    /// <summary>Hurts itself. Two of these in a short time count as one hit.</summary>
    [ActsOnce]
    public void takeHealth(float damageAmount) => hurtItself(damageAmount, damageConstant: false);

    /// <summary>Hurts itself, however often.</summary>
    [ActsOnce]
    public void takeConstantDamage(float damageAmount) => hurtItself(damageAmount, damageConstant: true);

    void IDamageable.heal(float amount) => points.getHealth(amount);

    void IDamageable.endDamageOverTime() => lasting.stopDamageOverTime();

    protected override (string Field, string Text)? FindOversight() => death.findOversight();

    protected override string? FindGap(NameScope level) => base.FindGap(level) ?? death.findMiscount(level);

    protected override void OnStart()
    {
        reactions.prepare();
        death.prepare();
        bar.prepare();
        spots.prepare();
        body.bind();
        aim.prepare();
    }

    protected override void OnFrame()
    {
        points.recover();
    }

    private void leaveSeat()
    {
        if (vehicle != null)
        {
            playerControllerManager!.interrupt(claims.body);
        }
    }

    /// <summary>
    /// Towards where the hit came from. Some callers say where it goes instead; then the side on which it landed tells.
    /// </summary>
    private Vector3 findSource(Vector3 direction, Vector3 place)
    {
        Vector3 side = (place - Transform.Position).OnPlane(Transform.Up);
        return side.LengthSquared() > 0.01f && Vector3.Dot(side, direction) < 0f ? -direction : direction;
    }

    private void hurtItself(float amount, bool damageConstant) => setDamage(
        amount, Transform.Forward, Transform.Position + (Transform.Up * 1.5f),
        Object, Object, damageConstant, searchClosestWeakSpot: false);
}
