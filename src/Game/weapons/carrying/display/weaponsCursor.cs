namespace Tarnwick.Game;

/// <summary>The mark that tells where shots go, and the mouse cursor that can take its place.</summary>
public sealed class weaponsCursor : ComponentPart<playerWeaponsManager>
{
    /// <summary>Holds all the others.</summary>
    public SceneObject? weaponCursor;
    public Element? cursorRectTransform;
    public SceneObject? weaponCursorRegular;
    public SceneObject? weaponCursorAimingInFirstPerson;

    /// <summary>Something is in the weapon's way.</summary>
    public SceneObject? weaponCursorUnableToShoot;

    /// <summary>For weapons with a mark of their own.</summary>
    public SceneObject? weaponCustomReticle;

    private bool isWayBlocked;

    /// <summary>The mouse steers the view, not a cursor.</summary>
    public bool cursorLocked { get; private set; } = true;

    /// <summary>Nobody fires or takes anything blindly: he sees beforehand where, and for a tool whether something is in the way.</summary>
    private bool isNeededBeforehand => Owner.drawing.isUsingWeapons() && (Owner.hands.holdTool || !isWayBlocked)
        && Owner.playerCameraManager?.isCameraTypeFree() == true;

    public bool isCursorLocked() => cursorLocked;

    public void enableOrDisableWeaponCursor(bool value)
    {
        bool aimsInFirstPerson = Owner.drawing.carryingWeaponInFirstPerson && Owner.aim.aimingInFirstPerson;
        bool hasSight = Owner.hands.currentWeaponSystem.OrNull()?.usingSight == true;
        bool hidesMark = Owner.hands.held.leading.OrNull()?.isHideCursorOnAimingEnabled() == true;
        bool showsAim = aimsInFirstPerson && value && !hasSight && !hidesMark;
        bool showsRegular = !aimsInFirstPerson && (value || Owner.drawing.carryingWeaponInFirstPerson || isNeededBeforehand);
        weaponCursorAimingInFirstPerson.OrNull()?.SetActive(false);
        weaponCursorRegular.OrNull()?.SetActive(false);
        checkRegularCustomWeaponReticle(
            aimsInFirstPerson ? weaponCursorAimingInFirstPerson : weaponCursorRegular, showsAim || showsRegular);
        if (!showsAim && !showsRegular)
        {
            isWayBlocked = false;
        }

        showBlockedWay();
    }

    /// <summary>Shows that cursor, or the mark of the weapon in its place.</summary>
    public void checkRegularCustomWeaponReticle(SceneObject? cursorToCheck, bool state)
    {
        playerWeaponSystem.weaponInfo? settings = Owner.hands.held.leading.OrNull()?.getWeaponSystemManager()?.weaponSettings;
        bool showsOwn = state && settings is { useCustomReticle: true };
        weaponCustomReticle.OrNull()?.SetActive(showsOwn);
        cursorToCheck.OrNull()?.SetActive(state && !showsOwn);
        if (showsOwn && weaponCustomReticle.OrNull()?.Get<RawImage>() is { } picture)
        {
            picture.Texture = settings!.useAimCustomReticle && Owner.aim.isAimingWeapons()
                ? settings.aimCustomReticle : settings.regularCustomReticle;
        }
    }

    /// <summary>Of a pair, both must be blocked.</summary>
    public void enableOrDisableWeaponCursorUnableToShoot(bool state)
    {
        isWayBlocked = state && Owner.hands.held.all(static weapon => weapon.isWeaponSurfaceDetected());
        showAnew();
    }

    /// <summary>Whoever had the same mark doesn't need it any more.</summary>
    internal void showAnew() =>
        enableOrDisableWeaponCursor(Owner.aim.isAimingWeapons() || Owner.drawing.carryingWeaponInFirstPerson);

    public void enableOrDisableGeneralWeaponCursor(bool state) => weaponCursor.OrNull()?.SetActive(state);

    /// <summary>A free cursor counts as an open menu: the view stands still and nobody fires.</summary>
    public void lockOrUnlockCursor(bool state)
    {
        if (cursorLocked == state)
        {
            return;
        }

        cursorLocked = state;
        if (state)
        {
            Owner.pauseManager?.letGo(Owner);
        }
        else
        {
            Owner.trigger.letGo();
            Owner.pauseManager?.hold(
                Owner, claims.cursor | claims.view | claims.headBob | claims.smallMenu | claims.overlays,
                close: lockCursorAgain);
        }

        Owner.clock.beginAnew();
        enableOrDisableGeneralWeaponCursor(state);
        Owner.grabObjectsManager?.enableOrDisableGeneralCursor(state);
    }

    public void lockCursorAgain() => lockOrUnlockCursor(true);

    private void showBlockedWay()
    {
        weaponCursorUnableToShoot.OrNull()?.SetActive(isWayBlocked);
        if (isWayBlocked)
        {
            weaponCursorRegular.OrNull()?.SetActive(false);
            weaponCursorAimingInFirstPerson.OrNull()?.SetActive(false);
            weaponCustomReticle.OrNull()?.SetActive(false);
        }
    }
}
