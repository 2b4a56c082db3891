namespace Tarnwick.Game;

/// <summary>Whether the hands have the weapon yet, and what they say when they reach it.</summary>
public sealed class weaponsHands : ComponentPart<playerWeaponsManager>
{
    internal heldWeapons held => Owner.pair.usingDualWeapon
        ? new(Owner.pair.currentRightIKWeapon, Owner.pair.currentLeftIkWeapon)
        : new(Owner.selection.currentIKWeapon, null);

    /// <summary>The weapon has arrived in the hands.</summary>
    public bool isPlayerCarringWeapon() => held.all(static weapon => weapon.isPlayerCarringWeapon());

    public bool currentWeaponIsMoving() => held.any(static weapon => weapon.isWeaponMoving());

    public bool currentWeaponWithHandsInPosition() => Owner.selection.currentIKWeapon.OrNull()?.thirdPersonWeaponInfo.handsInPosition ?? false;

    /// <summary>Weapons are in use, and one has arrived in the hands.</summary>
    internal bool holdWeapon => Owner.mode.weaponsModeActive && Owner.rack.anyWeaponAvailable && Owner.selection.isAnythingSelected && isPlayerCarringWeapon();

    /// <summary>Nothing is on its way between hands and body.</summary>
    internal bool areStill => !Owner.change.weaponsAreMoving() && !currentWeaponIsMoving();

    /// <summary>The hand that draws has reached the weapon, or has let go of it.</summary>
    public void weaponReadyToMove()
    {
        if (Owner.selection.currentIKWeapon.IsAlive() && !Owner.pair.usingDualWeapon)
        {
            Owner.selection.currentIKWeapon.drawOrKeepWeaponThirdPerson(Owner.drawing.carryingWeaponInThirdPerson);
        }
    }

    public void weaponReadyToMoveDirectlyOnDrawHand()
    {
        if (Owner.selection.currentIKWeapon.IsAlive() && !Owner.pair.usingDualWeapon)
        {
            Owner.selection.currentIKWeapon.placeWeaponDirectlyOnDrawHand(Owner.drawing.carryingWeaponInThirdPerson);
        }
    }

    /// <summary>The other hand follows.</summary>
    public void grabWeaponWithNoDrawHand()
    {
        if (Owner.selection.currentIKWeapon.IsAlive())
        {
            Owner.IKManager?.setIKWeaponState(Owner.drawing.carryingWeaponInThirdPerson, Owner.selection.currentIKWeapon.thirdPersonWeaponInfo, false);
        }
    }
}
