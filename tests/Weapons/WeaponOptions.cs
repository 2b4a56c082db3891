using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What levels may set, at random: no option may leave the hands, the camera or the body behind in a state of its own.</summary>
internal static class WeaponOptions
{
    public static void Choose(playerWeaponsManager weapons, Random random)
    {
        weapons.canJumpWhileAimingThirdPerson = IsSet();
        weapons.canAimOnAirThirdPerson = IsSet();
        weapons.stopAimingOnAirThirdPerson = IsSet();
        weapons.runWhenAimingWeaponInThirdPerson = weapons.stopRunIfPreviouslyNotRunning = IsSet();
        weapons.useAimCameraOnFreeFireMode = IsSet();
        weapons.canFireWeaponsWithoutAiming = IsSet();
        weapons.drawWeaponIfFireButtonPressed = IsSet();
        weapons.drawAndAimWeaponIfFireButtonPressed = IsSet();
        weapons.drawWeaponAtFirstPress = IsSet();
        weapons.setWeaponWhenPicked = IsSet();
        weapons.changeToNextWeaponWhenDrop = IsSet();
        weapons.holdDropButtonToIncreaseForce = IsSet();
        weapons.dropAllWeaponsWhenDie = IsSet();
        weapons.drawWeaponWhenResurrect = IsSet();
        weapons.drawKeepWeaponWhenModeChanged = IsSet();
        weapons.canGrabObjectsCarryingWeapons = IsSet();
        weapons.pivotPointRotationActive = IsSet();
        weapons.weaponsList.ForEach(weapon => Choose(weapon, IsSet));

        bool IsSet() => random.Next(2) == 0;
    }

    private static void Choose(IKWeaponSystem weapon, Func<bool> isSet)
    {
        weapon.hideWeaponIfKeptInThirdPerson = isSet();
        weapon.enableOrDisableWeaponMesh(!weapon.hideWeaponIfKeptInThirdPerson || weapon.carryingWeapon);
        weapon.useLowerRotationSpeedAimed = weapon.useLowerRotationSpeedAimedThirdPerson = isSet();
        weapon.verticalRotationSpeedAimedInFirstPerson = weapon.verticalRotationSpeedAimedInThirdPerson = 1f;

        IKWeaponSystem.IKWeaponInfo third = weapon.thirdPersonWeaponInfo, first = weapon.firstPersonWeaponInfo;
        foreach (IKWeaponSystem.IKWeaponInfo view in new[] { third, first })
        {
            (view.hideCursorOnAming, view.hideCursorOnCollision, view.hideCursorOnRun) = (isSet(), isSet(), isSet());
            (view.canRunWhileAiming, view.useNewAimSpeed, view.newAimSpeed) = (isSet(), isSet(), 0.5f);
        }

        (first.useNewFovOnRun, first.newFovOnRun, first.changeFovSpeed) = (isSet(), 75f, 100f);
        third.deactivateIKIfNotAiming = isSet();
        third.useRunPosition = isSet();
        bool isDirect = isSet(), walksFirst = isSet();
        foreach (IKWeaponSystem.weaponPoses side in new IKWeaponSystem.weaponPoses[] { third, third.rightHandDualWeaopnInfo, third.leftHandDualWeaponInfo })
        {
            side.useQuickDrawKeepWeapon = isDirect;
            side.placeWeaponOnWalkPositionBeforeDeactivateIK = walksFirst;
            side.runPosition = side.surfaceCollisionPosition;
        }
    }
}
