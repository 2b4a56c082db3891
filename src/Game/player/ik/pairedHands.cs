namespace Tarnwick.Game;

/// <summary>One hand on each weapon of a pair.</summary>
public sealed class pairedHands : ComponentPart<IKSystem>
{
    private IKWeaponSystem.IKWeaponInfo? rightSettings;
    private IKWeaponSystem.IKWeaponInfo? leftSettings;

    public bool usingDualWeapon { get; private set; }

    /// <summary>Both hands are letting go, which ends the use as a pair.</summary>
    internal bool isParting { get; private set; }

    private IKWeaponSystem.IKWeaponsPosition? right => rightSettings?.rightHandDualWeaopnInfo.handsInfo is [{ } hand, ..] ? hand : null;

    private IKWeaponSystem.IKWeaponsPosition? left => leftSettings?.leftHandDualWeaponInfo.handsInfo is [{ } hand, ..] ? hand : null;

    /// <summary>The use as a pair ends when both hands have let go.</summary>
    public void setUsingDualWeaponState(bool state)
    {
        usingDualWeapon |= state;
        isParting = !state;
    }

    public void disableUsingDualWeaponState() => usingDualWeapon = isParting = false;

    public void setIKWeaponsRightHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions)
    {
        if (rightSettings != IKPositions && rightSettings != leftSettings)
        {
            rightSettings?.dropHands();
        }

        rightSettings = IKPositions;
    }

    public void setIKWeaponsLeftHandSettings(IKWeaponSystem.IKWeaponInfo IKPositions)
    {
        if (leftSettings != IKPositions && leftSettings != rightSettings)
        {
            leftSettings?.dropHands();
        }

        leftSettings = IKPositions;
    }

    /// <summary>The hand that holds a weapon on its side.</summary>
    internal static IKWeaponSystem.IKWeaponsPosition? handOf(IKWeaponSystem.IKWeaponInfo info) =>
        (info.usedOnRightHand ? info.rightHandDualWeaopnInfo : info.leftHandDualWeaponInfo).handsInfo is [{ } hand, ..] ? hand : null;

    internal void setParting(bool state) => isParting = state;

    internal bool holds(IKWeaponSystem.IKWeaponInfo? info) => usingDualWeapon && (info == rightSettings || info == leftSettings);

    /// <summary>Hands that take a single weapon have nothing to do with a pair any more.</summary>
    internal void dropOthers(IKWeaponSystem.IKWeaponInfo taken)
    {
        if (usingDualWeapon)
        {
            return;
        }

        if (rightSettings != taken)
        {
            rightSettings?.dropHands();
        }

        if (leftSettings != taken)
        {
            leftSettings?.dropHands();
        }
    }

    /// <summary>True once both hands are free.</summary>
    internal bool advance(float most) =>
        (right?.advance(most, onlyLetsGo: false) ?? true) & (left?.advance(most, onlyLetsGo: false) ?? true);

    internal void lead()
    {
        Owner.limbs.lead(right);
        Owner.limbs.lead(left);
    }

    internal void check(bool drawingWeapon)
    {
        check(rightSettings?.rightHandDualWeaopnInfo, drawingWeapon);
        check(leftSettings?.leftHandDualWeaponInfo, drawingWeapon);
    }

    internal void stopPaths()
    {
        StopRoutine(right?.handMovementCoroutine);
        StopRoutine(left?.handMovementCoroutine);
    }

    private static void check(IKWeaponSystem.dualWeaponInfo? side, bool drawingWeapon)
    {
        if (side is { handsInfo: [{ } hand, ..] } && hand.handInPositionToAim == drawingWeapon)
        {
            side.handsInPosition = drawingWeapon;
        }
    }
}
