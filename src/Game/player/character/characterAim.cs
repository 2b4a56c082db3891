/*
 * Keeps the flags for aiming in either view and for shooting without aiming, and works out from
 * them whether the body should turn to the camera. The setters change the flags at once, whereas
 * playerIsAiming and lookInCameraDirectionOnFreeFireActive are copies that follow in update().
 * characterFacing reads both kinds, so its update() sees the present aim only when this one has
 * run before it.
 */
namespace Tarnwick.Game;

/// <summary>Is the character aiming, and does it turn its body to what it aims at?</summary>
[ActsOnce]
public sealed class characterAim : characterPart
{
    public bool lookInCameraDirectionOnFreeFire = true;

    /// <summary>
    /// Set when the check ends, so that aimsFreely stays true for 0.2 seconds more.
    /// </summary>
    private double lastTimeCheckToKeepWeapon;

    public bool aimingInFirstPerson { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool playerIsAiming { get; private set; }

    /// <summary>Shooting without aiming.</summary>
    public bool usingFreeFireMode { get; private set; }

    public bool checkToKeepWeaponAfterAimingWeaponFromShooting { get; private set; }

    public bool lookInCameraDirectionOnFreeFireActive { get; private set; } = true;

    /// <summary>A shot without aiming leaves the legs free, also for a moment after it.</summary>
    internal bool aimsFreely => usingFreeFireMode || checkToKeepWeaponAfterAimingWeaponFromShooting
        || Time.Now < lastTimeCheckToKeepWeapon + 0.2f;

    /// <summary>
    /// The view at the moment of the call decides which flag is set; the other is cleared. Ending
    /// the aim also lifts the hold on turning that characterFacing keeps.
    /// </summary>
    public void enableOrDisableAiminig(bool state)
    {
        bool first = Owner.perspective.firstPersonActive;
        aimingInFirstPerson = state && first;
        aimingInThirdPerson = state && !first;
        if (!state)
        {
            Owner.facing.turnOnTheSpotAgain();
        }
    }

    public void enableOrDisableAimingInFirstPerson(bool state) => aimingInFirstPerson = state;

    public void enableOrDisableAimingInThirdPerson(bool state) => aimingInThirdPerson = state;

    public bool isPlayerAiming() => aimingInFirstPerson || aimingInThirdPerson;

    public bool isPlayerAimingInFirstPerson() => aimingInFirstPerson;

    public bool isPlayerAimingInThirdPerson() => aimingInThirdPerson;

    public void setUsingFreeFireModeState(bool state) => usingFreeFireMode = state;

    public void setCheckToKeepWeaponAfterAimingWeaponFromShootingState(bool state)
    {
        checkToKeepWeaponAfterAimingWeaponFromShooting = state;
        if (!state)
        {
            lastTimeCheckToKeepWeapon = Time.Now;
        }
    }

    public bool isCheckToKeepWeaponAfterAimingWeaponFromShooting() => checkToKeepWeaponAfterAimingWeaponFromShooting;

    /// <summary>
    /// True while neither free fire nor the check after it is on. During either, only the setting
    /// or a locked camera with relative movement keeps it true.
    /// </summary>
    public bool hasToLookInCameraDirectionOnFreeFire() =>
        (!usingFreeFireMode && !checkToKeepWeaponAfterAimingWeaponFromShooting)
        || lookInCameraDirectionOnFreeFire || Owner.perspective.useRelativeMovementToLockedCamera;

    internal void update()
    {
        playerIsAiming = isPlayerAiming();
        lookInCameraDirectionOnFreeFireActive = hasToLookInCameraDirectionOnFreeFire();
    }
}
