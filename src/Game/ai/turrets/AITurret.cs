namespace Tarnwick.Game;

/// <summary>
/// The body of a turret: it turns to what its senses (<see cref="manageAITarget"/>) have spotted and fires one of three weapons. It can be
/// carried, steered by a player, and shot to pieces.
/// </summary>
public sealed partial class AITurret : Component, IUsedUp, ISavedProgress
{
    [Partner] public manageAITarget? targetManager { get => field.OrNull(); set; }
    [Partner] public overrideInputManager? overrideInput { get => field.OrNull(); set; }
    [Partner] public AudioSource? mainAudioSource { get => field.OrNull(); set; }

    [Part] internal readonly turretAim aim = new();
    [Part] internal readonly turretWeapons weapons = new();
    [Part] internal readonly turretFire fire = new();
    [Part] internal readonly turretControl control = new();
    [Part] internal readonly turretCarriage carriage = new();
    [Part] internal readonly turretWreck wreck = new();

    private const string FliesNowhere = "has no `projectileSpeed` in a `currentProjectileInfo` of its own: it doesn't fly";

    /// <summary>Its senses are put out for a while, or for good.</summary>
    private bool isHeldBack;

    bool IUsedUp.isUsedUp => wreck.dead;

    void ISavedProgress.write(savedValues kept)
    {
        carriage.write(kept);
        weapons.write(kept);
        aim.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        carriage.read(kept);
        weapons.read(kept);
        aim.read(kept);
    }

    /// <summary>From the senses: somebody is spotted, or nobody any more.</summary>
    [ActsOnce]
    public void setOnSpottedState(bool state)
    {
        if (state)
        {
            weapons.activateWeapon();
        }
        else
        {
            aim.rest();
            weapons.deactivateWeapon();
        }
    }

    [ActsOnce]
    public void cancelCheckSuspectTurret() => setOnSpottedState(false);

    /// <summary>A weapon says how its shots fly; a turret leaves that to them.</summary>
    protected override (string Field, string Text)? FindOversight() =>
        staysAtMuzzle(fire.regularProjectile) ? (nameof(fire.regularProjectile), FliesNowhere)
        : staysAtMuzzle(fire.hommingMissile) ? (nameof(fire.hommingMissile), FliesNowhere)
        : null;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!targetManager.IsAlive() || !aim.rotatingBase.IsAlive() || !aim.head.IsAlive() || !aim.rayCastPosition.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: AITurret needs a manageAITarget, a base, a head and an eye");
            Enabled = false;
            return;
        }

        weapons.prepare();
    }

    protected override void OnFrame()
    {
        if (wreck.dead)
        {
            wreck.fade();
        }
        else
        {
            holdBack(targetManager!);
            if (targetManager!.isAwake)
            {
                watch(targetManager);
            }
        }

        fire.clearShells();
        carriage.carry();
        control.steer();
    }

    private static bool staysAtMuzzle(SceneObject? shot) =>
        shot.OrNull()?.Get<projectileSystem>() is { currentProjectileInfo.projectileSpeed: <= 0f };

    /// <summary>What it has out it puts away, or its beam would burn on.</summary>
    private void holdBack(manageAITarget senses)
    {
        bool isNowHeldBack = !senses.isAwake && !control.controlOverriden;
        if (isNowHeldBack != isHeldBack)
        {
            isHeldBack = isNowHeldBack;
            if (senses.onSpotted)
            {
                setOnSpottedState(!isHeldBack);
            }
        }
    }

    private void watch(manageAITarget senses)
    {
        if (senses.onSpotted)
        {
            weapons.refresh();
            aim.lootAtTurretTarget(senses.placeToShoot);
            fire.shootWeapon(senses.enemyToShoot, senses.placeToShoot, checkTargetOnRaycast: true);
        }
        else
        {
            weapons.hideWhenIdle();
            if (!senses.checkingThreat && !senses.waitsForFallen)
            {
                aim.sweep();
            }
        }
    }
}
