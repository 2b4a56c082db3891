namespace Tarnwick.Game;

/// <summary>Whether the hands have the weapon yet, and what they say when they reach it.</summary>
public sealed class weaponsHands : ComponentPart<playerWeaponsManager>
{
    /// <summary>The weapon has arrived in the hands.</summary>
    public bool isPlayerCarringWeapon() => Owner.usingDualWeapon ? Owner.pair.isInHands : isInHands(Owner.currentIKWeapon);

    public bool currentWeaponIsMoving() => Owner.usingDualWeapon ? Owner.pair.isMoving : Owner.currentIKWeapon.OrNull()?.isWeaponMoving() ?? false;

    public bool currentWeaponWithHandsInPosition() => Owner.currentIKWeapon.OrNull()?.thirdPersonWeaponInfo.handsInPosition ?? false;

    /// <summary>Weapons are in use, and one has arrived in the hands.</summary>
    internal bool holdWeapon => Owner.weaponsModeActive && Owner.anyWeaponAvailable && Owner.selection.isAnythingSelected && isPlayerCarringWeapon();

    /// <summary>Nothing is on its way between hands and body.</summary>
    internal bool areStill => !Owner.weaponsAreMoving() && !currentWeaponIsMoving();

    /// <summary>The hand that draws has reached the weapon, or has let go of it.</summary>
    public void weaponReadyToMove()
    {
        if (Owner.currentIKWeapon.IsAlive() && !Owner.usingDualWeapon)
        {
            Owner.currentIKWeapon.drawOrKeepWeaponThirdPerson(Owner.carryingWeaponInThirdPerson);
        }
    }

    public void weaponReadyToMoveDirectlyOnDrawHand()
    {
        if (Owner.currentIKWeapon.IsAlive() && !Owner.usingDualWeapon)
        {
            Owner.currentIKWeapon.placeWeaponDirectlyOnDrawHand(Owner.carryingWeaponInThirdPerson);
        }
    }

    /// <summary>The other hand follows.</summary>
    public void grabWeaponWithNoDrawHand()
    {
        if (Owner.currentIKWeapon.IsAlive())
        {
            Owner.IKManager.OrNull()?.setIKWeaponState(Owner.carryingWeaponInThirdPerson, Owner.currentIKWeapon.thirdPersonWeaponInfo, false);
        }
    }

    internal static bool isInHands(IKWeaponSystem? weapon) => weapon.IsAlive() && weapon.isPlayerCarringWeapon();
}
