namespace Tarnwick.Game;

/// <summary>Whether the weapon is one of a pair, in use or only chosen as such.</summary>
public sealed class holdPair : ComponentPart<IKWeaponSystem>
{
    public bool usingDualWeapon { get; private set; }

    /// <summary>It leaves the pair, and still goes the way of its side.</summary>
    public bool disablingDualWeapon { get; private set; }

    public bool usingRightHandDualWeapon { get; private set; }

    public bool weaponConfiguredAsDualWepaon { get; private set; }

    /// <summary>It was before the last change. The next way back then ends where the pair has its place.</summary>
    public bool weaponConfiguredAsDualWeaponPreviously { get; private set; }

    public string linkedDualWeaponName { get; private set; } = "";

    /// <summary>It belongs into the right hand, even while it still comes back from the left.</summary>
    internal bool isRightOne { get; private set; }

    public bool isUsingDualWeapon() => usingDualWeapon || disablingDualWeapon;

    public void setUsingDualWeaponState(bool state)
    {
        usingDualWeapon = state;
        if (!state)
        {
            Owner.firing.OrNull()?.place.tellSingle();
        }
    }

    public void disableUsingDualWeaponState() => disablingDualWeapon = true;

    public void setDisablingDualWeaponState(bool state) => disablingDualWeapon = state;

    public void setUsingRightHandDualWeaponState(bool state)
    {
        usingRightHandDualWeapon = state;
        Owner.firing.OrNull()?.place.tellSide(state);
    }

    public bool isQuickDrawKeepDualWeaponActive() => sideOf(Owner.thirdPersonWeaponInfo).useQuickDrawKeepWeapon;

    public void setWeaponConfiguredAsDualWepaonState(bool state, string newWeaponName)
    {
        weaponConfiguredAsDualWeaponPreviously = weaponConfiguredAsDualWepaon;
        weaponConfiguredAsDualWepaon = state;
        linkedDualWeaponName = newWeaponName;
    }

    internal void join(IKWeaponSystem mate, bool isRight)
    {
        setWeaponConfiguredAsDualWepaonState(true, mate.getWeaponSystemName());
        isRightOne = isRight;
        if (!Owner.carry.moving)
        {
            // What is still on its way back goes there from the side that it had.
            setUsingRightHandDualWeaponState(isRight);
        }
    }

    public bool isWeaponConfiguredAsDualWepaon() => weaponConfiguredAsDualWepaon;

    public string getLinkedDualWeaponName() => linkedDualWeaponName;

    internal IKWeaponSystem.dualWeaponInfo sideOf(IKWeaponSystem.IKWeaponInfo view) =>
        usingRightHandDualWeapon ? view.rightHandDualWeaopnInfo : view.leftHandDualWeaponInfo;

    internal void forgetPrevious() => weaponConfiguredAsDualWeaponPreviously = false;

    internal void finishParting()
    {
        if (disablingDualWeapon && !Owner.carry.moving)
        {
            disablingDualWeapon = false;
        }
    }
}
