namespace Tarnwick.Game;

/// <summary>What weapons can do besides firing: a second function, a blow, another grip.</summary>
public sealed class weaponsSecondary : ComponentPart<playerWeaponsManager>
{
    private long lastAnswer = -1;

    /// <summary>The press of this very frame served a weapon. Other actions on the same button let it pass then.</summary>
    internal bool tookPress => lastAnswer == Time.FrameCount;

    private playerWeaponSystem? first => Owner.usingDualWeapon ? Owner.currentRightWeaponSystem : Owner.currentWeaponSystem;

    private playerWeaponSystem? second => Owner.usingDualWeapon ? Owner.currentLeftWeaponSystem : null;

    public void inputActivateSecondaryAction()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            lastAnswer = hasTrigger(first) || hasTrigger(second) ? Time.FrameCount : -1;
            Owner.activateSecondaryAction();
        }
    }

    public void inputActivateSecondaryActionOnPressDown()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            Owner.activateSecondaryActionOnDownPress();
        }
    }

    public void inputActivateSecondaryActionOnPressUp()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            Owner.activateSecondaryActionOnUpPress();
        }
    }

    public void inputActivateSecondaryActionOnPressHold()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            Owner.activateSecondaryActionOnUpHold();
        }
    }

    public void inputWeaponMeleeAttack()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            Owner.Get<closeCombatSystem>()?.turnToView();
            Owner.useMeleeAttack();
        }
    }

    /// <summary>Third person: a weapon for two hands is held by one, or by both again.</summary>
    public void inputSetCurrentWeaponAsOneOrTwoHandsWield()
    {
        if (!Owner.canUseCarriedWeaponsInput() || Owner.usingDualWeapon || !Owner.isThirdPersonView || Owner.currentIKWeapon is not { } weapon || isBusy(weapon))
        {
            return;
        }

        if (Owner.currentIKWeapon.getUsingWeaponAsOneHandWieldState())
        {
            Owner.setCurrentWeaponAsTwoHandsWield();
        }
        else
        {
            Owner.setCurrentWeaponAsOneHandWield();
        }
    }

    public void activateSecondaryAction()
    {
        first.OrNull()?.activateSecondaryAction();
        second.OrNull()?.activateSecondaryAction();
    }

    public void activateSecondaryActionOnDownPress()
    {
        first.OrNull()?.activateSecondaryActionOnDownPress();
        second.OrNull()?.activateSecondaryActionOnDownPress();
    }

    public void activateSecondaryActionOnUpPress()
    {
        first.OrNull()?.activateSecondaryActionOnUpPress();
        second.OrNull()?.activateSecondaryActionOnUpPress();
    }

    public void activateSecondaryActionOnUpHold()
    {
        first.OrNull()?.activateSecondaryActionOnUpHold();
        second.OrNull()?.activateSecondaryActionOnUpHold();
    }

    /// <summary>Strikes with the weapon itself, unless it fires.</summary>
    public void useMeleeAttack()
    {
        if (!Owner.usingDualWeapon)
        {
            strike(Owner.currentIKWeapon, Owner.shootingSingleWeapon);
        }
        else
        {
            strike(Owner.currentRightIKWeapon, Owner.shootingRightWeapon);
            strike(Owner.currentLeftIkWeapon, Owner.shootingLeftWeapon);
        }
    }

    public void setCurrentWeaponAsOneHandWield()
    {
        if (Owner.currentIKWeapon is { } weapon)
        {
            weapon.setUsingDualWeaponState(true);
            weapon.setCurrentWeaponAsOneHandWield();
            Owner.getCurrentWeaponRotation(weapon);
        }
    }

    public void setCurrentWeaponAsTwoHandsWield()
    {
        if (Owner.currentIKWeapon is { } weapon)
        {
            weapon.setUsingDualWeaponState(false);
            weapon.setCurrentWeaponAsTwoHandsWield();
            Owner.getCurrentWeaponRotation(weapon);
        }
    }

    /// <summary>The weapon is aimed, loaded, or on its way.</summary>
    private bool isBusy(IKWeaponSystem weapon) =>
        Owner.isAimingWeapons() || weapon.isWeaponMoving() || (Owner.currentWeaponSystem.OrNull()?.reloading ?? false);

    private static bool hasTrigger(playerWeaponSystem? weapon) => weapon.IsAlive() && weapon.weaponSettings is var settings
        && (settings.useSecondaryAction || settings.useSecondaryActionOnHoldPress
            || (settings.useSecondaryActionOnDownPress && weapon.Get<weaponAttachmentSystem>()?.triggers.isThere != false));

    private static void strike(IKWeaponSystem? weapon, bool isShooting)
    {
        if (!isShooting)
        {
            weapon.OrNull()?.walkOrMeleeAttackWeaponPosition();
        }
    }
}
