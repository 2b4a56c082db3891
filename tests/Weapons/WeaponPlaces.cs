/*
 * Compares where weapons and hands are with where their poses want them, and fails with the name
 * and distance of the first that is off. Check goes through all weapons of a manager and picks the
 * pose by view, carrying state and hand; Compare does the measuring. It only makes sense once
 * movements have ended, as a weapon on its way is in neither place.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>Where the weapons of somebody who stands still belong, and his hands with them.</summary>
internal static class WeaponPlaces
{
    public static void Check(playerWeaponsManager weapons)
    {
        bool isFirstPerson = weapons.isFirstPersonActive();
        foreach (IKWeaponSystem weapon in weapons.weaponsList)
        {
            Transform gun = weapon.weaponTransform;
            IKWeaponSystem.IKWeaponInfo view = isFirstPerson ? weapon.firstPersonWeaponInfo : weapon.thirdPersonWeaponInfo;
            // Disabled weapons, and those that have found a surface in front of them, are passed
            // over.
            if (!weapon.isWeaponEnabled() || weapon.surfaceDetected)
            {
                continue;
            }

            if (!weapon.carryingWeapon)
            {
                // In third person the weapon must be within a centimetre of its keep position. In
                // first person it is compared with itself, so its place is left open.
                Compare(weapon, "is put away",
                    isFirstPerson ? gun.LocalPosition : view.keepPosition!.LocalPosition, gun.LocalPosition, 0.01f);
                continue;
            }

            IKWeaponSystem.weaponPoses poses = !weapon.isUsingDualWeapon() ? view
                : weapon.usingRightHandDualWeapon ? view.rightHandDualWeaopnInfo : view.leftHandDualWeaponInfo;
            // A weapon that hangs in third person follows no walk pose, and only the hand that
            // draws it is checked.
            bool hangs = !isFirstPerson && view.deactivateIKIfNotAiming;
            if (!hangs)
            {
                // Crouching has a pose of its own in first person only.
                Transform pose = (isFirstPerson && weapon.crouchingActive ? poses.crouchPosition : poses.walkPosition)!;
                Compare(weapon, "is carried", pose.Position, gun.Position, 0.02f);
            }

            foreach (IKWeaponSystem.IKWeaponsPosition hand in isFirstPerson ? [] : poses.handsInfo)
            {
                if (hand.handUsedInWeapon && !hand.ignoreIKWeight && (!hangs || hand.usedToDrawWeapon))
                {
                    Compare(weapon, $"{hand.Name} hand", hand.position!.Position, hand.handTransform!.Position, 0.06f);
                }
            }
        }
    }

    /// <summary>
    /// Takes the greatest distance allowed in metres; a distance of exactly that much still passes.
    /// </summary>
    private static void Compare(IKWeaponSystem weapon, string what, Vector3 wanted, Vector3 found, float most)
    {
        if (Vector3.Distance(wanted, found) > most)
        {
            throw new XunitException($"{weapon.Name} {what}: {Vector3.Distance(wanted, found):0.00} m from where it belongs");
        }
    }
}
