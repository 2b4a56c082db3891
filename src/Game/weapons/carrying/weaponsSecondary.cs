/*
 * Passes presses of the secondary, melee and grip inputs on to the weapons in Owner.hands.held.
 * The input methods first ask Owner.actions whether carried weapons may be used, then call a
 * counterpart that does the work without asking again, so code calling the counterpart directly
 * skips that check. Secondary actions and blows go to each held weapon, while a change of grip
 * concerns only the leading one. A press of the plain secondary action is also stamped with its
 * frame, which tookPress compares with the current one.
 */
namespace Tarnwick.Game;

/// <summary>What weapons can do besides firing: a second function, a blow, another grip.</summary>
[ActsOnce]
public sealed class weaponsSecondary : ComponentPart<playerWeaponsManager>
{
    /// <summary>
    /// Frame of the last press that found a weapon with a secondary action, or -1. A press in frame
    /// 120 makes tookPress true for the rest of frame 120 and false from 121 on, with no reset
    /// needed.
    /// </summary>
    private long lastAnswer = -1;

    /// <summary>The press of this very frame served a weapon. Other actions on the same button let it pass then.</summary>
    internal bool tookPress => lastAnswer == Time.FrameCount;

    internal bool hasAction => Owner.hands.held.any(static weapon => hasTrigger(weapon.getWeaponSystemManager()));

    /// <summary>What the last press switched on, such as a lamp, waits for the next one.</summary>
    internal bool isOn => Owner.hands.held.any(static weapon =>
        weapon.getWeaponSystemManager().OrNull()?.weaponSettings is { useSecondaryActionOnDownPress: true } settings
        && IAnswersKeys.isAnyOn(settings.secondaryActionOnDownPress));

    public void inputActivateSecondaryAction()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
        {
            // Stamped before the weapons act, so tookPress already holds while they do. The down,
            // up and hold inputs leave the stamp alone.
            lastAnswer = hasAction ? Time.FrameCount : -1;
            activateSecondaryAction();
        }
    }

    public void inputActivateSecondaryActionOnPressDown()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
        {
            activateSecondaryActionOnDownPress();
        }
    }

    public void inputActivateSecondaryActionOnPressUp()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
        {
            activateSecondaryActionOnUpPress();
        }
    }

    public void inputActivateSecondaryActionOnPressHold()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
        {
            activateSecondaryActionOnUpHold();
        }
    }

    public void inputWeaponMeleeAttack()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
        {
            useMeleeAttack();
        }
    }

    /// <summary>Third person: a weapon for two hands is held by one, or by both again.</summary>
    public void inputSetCurrentWeaponAsOneOrTwoHandsWield()
    {
        bool mayChangeGrip = Owner.view.isThirdPersonView && !Owner.pairing.usingDualWeapon && Owner.actions.canUseCarriedWeaponsInput();
        // Empty hands end here too, since there is then no leading weapon to turn.
        if (!mayChangeGrip || Owner.hands.held.leading is not { } weapon || isBusy(weapon))
        {
            return;
        }

        if (Owner.hands.held.leading.usingWeaponAsOneHandWield)
        {
            setCurrentWeaponAsTwoHandsWield();
        }
        else
        {
            setCurrentWeaponAsOneHandWield();
        }
    }

    public void activateSecondaryAction()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.activateSecondaryAction();
        }
    }

    public void activateSecondaryActionOnDownPress()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.activateSecondaryActionOnDownPress();
        }
    }

    public void activateSecondaryActionOnUpPress()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.activateSecondaryActionOnUpPress();
        }
    }

    public void activateSecondaryActionOnUpHold()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.activateSecondaryActionOnUpHold();
        }
    }

    /// <summary>Strikes with the weapon itself, unless it fires.</summary>
    public void useMeleeAttack()
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            // Checked for each weapon on its own: if one half of a pair fires, the other still
            // strikes. While something mounted fires, isFiring holds for them all and nobody
            // strikes.
            if (!Owner.trigger.isFiring(weapon))
            {
                weapon.walkOrMeleeAttackWeaponPosition();
            }
        }
    }

    public void setCurrentWeaponAsOneHandWield()
    {
        if (Owner.hands.held.leading is { } weapon)
        {
            weapon.setCurrentWeaponAsOneHandWield();
            // Comes after the change of grip, so that the aimed body works with the weapon as it
            // is now held.
            Owner.aimedBody.getCurrentWeaponRotation(weapon);
        }
    }

    public void setCurrentWeaponAsTwoHandsWield()
    {
        if (Owner.hands.held.leading is { } weapon)
        {
            weapon.setCurrentWeaponAsTwoHandsWield();
            Owner.aimedBody.getCurrentWeaponRotation(weapon);
        }
    }

    /// <summary>The weapon is aimed, loaded, or on its way.</summary>
    private bool isBusy(IKWeaponSystem weapon) =>
        Owner.aim.isAimingWeapons() || weapon.moving || (Owner.hands.currentWeaponSystem.OrNull()?.reloading ?? false);

    /// <summary>
    /// A plain secondary action is enough by itself. The press variants also need triggers on the
    /// attachment system, but a weapon without such a system passes, because null != false is true.
    /// A destroyed or missing weapon has none.
    /// </summary>
    private static bool hasTrigger(playerWeaponSystem? weapon)
    {
        if (!weapon.IsAlive())
        {
            return false;
        }

        playerWeaponSystem.weaponInfo settings = weapon.weaponSettings;
        bool isForAttachment = settings.useSecondaryActionOnDownPress
            || settings.useSecondaryActionOnUpPress || settings.useSecondaryActionOnHoldPress;
        return settings.useSecondaryAction || (isForAttachment && weapon.Get<weaponAttachmentSystem>()?.triggers.isThere != false);
    }
}
