/*
 * Compares an armed character who has come to rest with what he was when the object was created,
 * and throws an XunitException that describes the first difference. The constructor stores the
 * freedom he has then as text; Check may be called any time later, once he stands still. It looks
 * at the hands first, because the look at the body ends with a real aim, which needs hands that
 * work and takes game time.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// What holds whenever an armed character has come to rest, whatever happened before: he is as free as he was at the start.
/// </summary>
public sealed class ArmsAtRest
{
    private readonly ArmedGame armed;
    private readonly string free;

    public ArmsAtRest(ArmedGame armed)
    {
        this.armed = armed;
        // This is the measure for each later Check, so the object has to be created while the
        // character is at rest and nothing holds him back yet.
        free = MeasureFreedom();
    }

    private TestGame Game => armed.Game;

    private playerWeaponsManager Weapons => armed.Weapons;

    /// <summary>Fails if anything is in a state that has no end.</summary>
    public void Check()
    {
        LookAtHands();
        LookAtBody();
    }

    private void LookAtHands()
    {
        string inHands = armed.InHands;
        // What the manager believes to be drawn: nothing, a pair or a single weapon. The names of
        // a pair are joined in the order of weaponsList, as InHands does it, so that `Pistol and
        // Twin pistol` compares equal whichever hand holds which.
        string drawn = !Weapons.isUsingWeapons() ? ""
            : Weapons.usingDualWeapon
                ? string.Join(" and ",
                    Weapons.weaponsList.Where(weapon => weapon == Weapons.currentRightIKWeapon || weapon == Weapons.currentLeftIkWeapon)
                        .Select(static weapon => weapon.getWeaponSystemName()))
            : Weapons.currentWeaponName;
        if (inHands != drawn)
        {
            throw new XunitException(
                $"In the hands: `{inHands}`, drawn: `{drawn}`, out of their places: {string.Join(", ", armed.Out.Select(static weapon => $"{weapon.Name} (moving {weapon.moving})"))}");
        }

        if (Weapons.weaponsAreMoving() || Weapons.weaponsList.Exists(static weapon => weapon.moving))
        {
            throw new XunitException(
                $"The hands never come to rest: changing {Weapons.changingWeapon}, to a pair {Weapons.changingDualWeapon}, "
                + $"hands busy {Game.Get<IKSystem>("Game/Players/Player 1/Character").usingWeapons}, "
                + $"moving {Weapons.weaponsList.Find(static weapon => weapon.moving)?.Name}");
        }

        if (Weapons.weaponsList.Exists(weapon => weapon.carryingWeapon && !weapon.isWeaponEnabled()))
        {
            throw new XunitException($"{inHands} in the hands, but not owned");
        }

        // A pair counts as two current weapons, anything else as one, even with empty hands. Only
        // a character without any available weapon is let off.
        int wanted = Weapons.currentRightIKWeapon != null ? 2 : 1;
        if (Weapons.anyWeaponAvailable && Weapons.weaponsList.Count(static weapon => weapon.isCurrentWeapon()) != wanted)
        {
            throw new XunitException(
                $"Selected: {string.Join(", ", Weapons.weaponsList.Where(static weapon => weapon.isCurrentWeapon()).Select(static weapon => weapon.getWeaponSystemName()))}");
        }
    }

    /// <summary>Whoever has come to rest can do all that he could at the start, and aim.</summary>
    private void LookAtBody()
    {
        string now = MeasureFreedom();
        if (now != free)
        {
            throw new XunitException($"Left behind: {now}\ninstead of: {free}");
        }

        foreach (IKWeaponSystem weapon in Weapons.weaponsList)
        {
            // A weapon that isn't owned must not be seen, and one in the hands must be. An owned
            // one that is put away is seen only in third person, and there only if it isn't set to
            // hide: a kept rifle shows from outside and vanishes in first person.
            bool isShown = weapon.getWeaponSystemManager()!.weaponSettings.weaponMesh!.IsActive;
            if (isShown != (weapon.isWeaponEnabled()
                && (weapon.carryingWeapon || (!Weapons.isFirstPersonActive() && !weapon.hideWeaponIfKeptInThirdPerson))))
            {
                throw new XunitException($"{weapon.Name} is {(isShown ? "seen" : "not to be seen")}");
            }
        }

        WeaponPlaces.Check(Weapons);
        // With a pair, the button that aims fires the left one.
        bool canAim = Weapons.isFirstPersonActive() ? !Weapons.usingDualWeapon && Weapons.currentIKWeapon is { canAimInFirstPerson: true }
            : !Weapons.usingDualWeapon || Weapons.canFireWeaponsWithoutAiming;
        if (armed.InHands != "" && Weapons.canUseWeapons() && canAim)
        {
            // The aim comes last because it changes what was measured above. The button is
            // released and a second passes, so that the character is at rest again for whatever
            // the caller does next.
            Game.Scene.Input.Press(KeyCode.Mouse1);
            Game.RunUntil(Weapons.isAimingWeapons, 3, $"{armed.InHands} aimed");
            Game.Scene.Input.Release(KeyCode.Mouse1);
            Game.Run(1);
        }
    }

    /// <summary>
    /// Puts all that a weapon may change into one text, so that a single comparison finds any
    /// difference and the message can show both sides. Speeds are written in full and have to match
    /// exactly, while the widening of the view is rounded to whole degrees, so that 0.3 degrees
    /// more counts as none.
    /// </summary>
    private string MeasureFreedom()
    {
        playerController body = armed.Player;
        playerCamera camera = Weapons.playerCameraManager!;
        return $"aims {Weapons.isAimingWeapons() || body.isPlayerAiming() || camera.aimingInThirdPerson}, runs {body.running}, "
            + $"fires from the hip {body.usingFreeFireMode || body.checkToKeepWeaponAfterAimingWeaponFromShooting}, "
            + $"may jump {body.canJumpActive}, may run {body.canRunThirdPersonActive && body.noAnimatorCanRun}, "
            + $"pace {body.walkSpeed} or {body.noAnimatorWalkMovementSpeed}, "
            + $"turns by {camera.firstPersonVerticalRotationSpeed} or {camera.thirdPersonVerticalRotationSpeed}, "
            + $"sees {camera.getMainCameraCurrentFov() - camera.getOriginalCameraFov():0} degrees more, "
            + $"view of a run {Weapons.playerRunningWithNewFov}, mark {Weapons.weaponCursor!.IsActive}";
    }
}
