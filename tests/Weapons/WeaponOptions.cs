/*
 * Sets options of a player's weapons at random, so that tests can meet combinations nobody would
 * write down. The public method sets those of the manager first and then passes its coin toss on
 * to the private one for each weapon. Where an option needs an object or a pose to work with, that
 * is built or borrowed here too. The weapons must have their poses set up before this is called.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What levels may set, at random: no option may leave the hands, the camera or the body behind in a state of its own.</summary>
internal static class WeaponOptions
{
    /// <summary>
    /// Each toss takes the next number from the given random source, so a seed repeats a run only
    /// as long as the order of tosses stays the same. A toss added in the middle changes every
    /// option after it.
    /// </summary>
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
        weapons.changeToNextWeaponIfAmmoEmpty = IsSet();
        (weapons.keepWeaponAfterDelayThirdPerson, weapons.keepWeaponAfterDelayFirstPerson,
            weapons.keepWeaponDelay) = (IsSet(), IsSet(), 0.5f);
        weapons.weaponsList.ForEach(weapon => Choose(weapon, IsSet));

        bool IsSet() => random.Next(2) == 0;
    }

    private static void Choose(IKWeaponSystem weapon, Func<bool> isSet)
    {
        weapon.hideWeaponIfKeptInThirdPerson = isSet();
        // The mesh is brought into line with the option at once: only a weapon that is put away
        // and should be hidden then disappears.
        weapon.enableOrDisableWeaponMesh(!weapon.hideWeaponIfKeptInThirdPerson || weapon.carryingWeapon);
        weapon.useLowerRotationSpeedAimed = weapon.useLowerRotationSpeedAimedThirdPerson = isSet();
        weapon.verticalRotationSpeedAimedInFirstPerson = weapon.verticalRotationSpeedAimedInThirdPerson = 1f;

        // The toss comes last, so a weapon without ammo takes none. If chosen, at most one round
        // stays in the clip, with none or five in reserve, and the weapon soon runs dry.
        if (weapon.getWeaponSystemManager()?.weaponSettings is { weaponUsesAmmo: true } settings && isSet())
        {
            (settings.clipSize, settings.remainAmmo) = (Math.Min(settings.clipSize, 1), isSet() ? 0 : 5);
        }

        IKWeaponSystem.IKWeaponInfo third = weapon.thirdPersonWeaponInfo, first = weapon.firstPersonWeaponInfo;
        foreach (IKWeaponSystem.IKWeaponInfo view in new[] { third, first })
        {
            (view.hideCursorOnAming, view.hideCursorOnCollision, view.hideCursorOnRun) = (isSet(), isSet(), isSet());
            (view.weaponHasRecoil, view.useExtraRandomRecoil, view.extraRandomRecoilPosition) = (isSet(), isSet(), new Vector3(0.02f));
            (view.canRunWhileAiming, view.useNewAimSpeed, view.newAimSpeed) = (isSet(), isSet(), 0.5f);
        }

        first.useReloadMovement = isSet();
        if (isSet())
        {
            third.useWeaponRotationPoint = true;
            third.weaponRotationPoint = weapon.Scene.Create("Point", weapon.Transform).Transform;
            // The holder hangs below the point, and the point below the weapon, so turning the
            // point carries the holder along.
            third.weaponRotationPointHolder = weapon.Scene.Create("Holder", third.weaponRotationPoint).Transform;
        }

        if (isSet())
        {
            Transform hands = third.walkPosition!;
            third.spline = weapon.Scene.Create("Way", hands.Parent!).Add<BezierSpline>(curve =>
            {
                // The curve lies in the space of the hands' parent, so the keep position is
                // converted from world space, while the walk position is already local to it.
                Vector3 from = hands.Parent!.ToLocalPoint(third.keepPosition!.Position), to = hands.LocalPosition;
                // The inner points lie at 0.3 and 0.7 of the straight line between both ends, so
                // the way has no bend.
                curve.points = [from, Maths.Lerp(from, to, 0.3f), Maths.Lerp(from, to, 0.7f), to];
                curve.lookDirectionList = [hands];
            });
            third.useBezierCurve = true;
        }

        (first.useNewFovOnRun, first.newFovOnRun, first.changeFovSpeed) = (isSet(), 75f, 100f);
        third.deactivateIKIfNotAiming = isSet();
        third.useRunPosition = isSet();
        // Tossed once before the loop, so that the single pose and both dual poses agree.
        bool isDirect = isSet(), walksFirst = isSet();
        foreach (IKWeaponSystem.weaponPoses side in new IKWeaponSystem.weaponPoses[] { third,
            third.rightHandDualWeaopnInfo, third.leftHandDualWeaponInfo })
        {
            side.useQuickDrawKeepWeapon = isDirect;
            side.placeWeaponOnWalkPositionBeforeDeactivateIK = walksFirst;
            // The pose for surfaces is borrowed for running, so a run position is there whenever
            // its option is on.
            side.runPosition = side.surfaceCollisionPosition;
        }
    }
}
