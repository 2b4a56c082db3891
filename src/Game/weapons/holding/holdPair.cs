namespace Tarnwick.Game;

/// <summary>Whether the weapon is one of a pair: in the hands, or by what its character has joined.</summary>
public sealed class holdPair : ComponentPart<IKWeaponSystem>
{
    /// <summary>
    /// Another weapon is in the other hand, or this one is held in one hand alone. It takes the places of that side then.
    /// </summary>
    public bool usingDualWeapon => Owner.wield.usingWeaponAsOneHandWield
        || (Owner.weaponsManager.OrNull()?.hands.held is { isPair: true } held && held.has(Owner));

    public bool usingRightHandDualWeapon { get; private set; }

    public bool weaponConfiguredAsDualWepaon { get; private set; }

    public string linkedDualWeaponName { get; private set; } = "";

    /// <summary>The weapon belongs into the right hand.</summary>
    internal bool isRightOne { get; private set; }

    public bool isUsingDualWeapon() => usingDualWeapon;

    public void setUsingRightHandDualWeaponState(bool state)
    {
        usingRightHandDualWeapon = state;
        Owner.firing.OrNull()?.place.tellSide(state);
    }

    public bool isQuickDrawKeepDualWeaponActive() => sideOf(Owner.thirdPersonWeaponInfo).useQuickDrawKeepWeapon;

    public void setWeaponConfiguredAsDualWepaonState(bool state, string newWeaponName)
    {
        weaponConfiguredAsDualWepaon = state;
        linkedDualWeaponName = newWeaponName;
    }

    public bool isWeaponConfiguredAsDualWepaon() => weaponConfiguredAsDualWepaon;

    public string getLinkedDualWeaponName() => linkedDualWeaponName;

    internal void join(IKWeaponSystem mate, bool isRight)
    {
        setWeaponConfiguredAsDualWepaonState(true, mate.getWeaponSystemName());
        isRightOne = isRight;
    }

    internal IKWeaponSystem.dualWeaponInfo sideOf(IKWeaponSystem.IKWeaponInfo view) =>
        usingRightHandDualWeapon ? view.rightHandDualWeaopnInfo : view.leftHandDualWeaponInfo;
}
