namespace Tarnwick.Game;

/// <summary>
/// Fires a weapon: its shots, rounds and reloads, and all that is seen and heard of them. The character's weapons manager calls
/// <see cref="weaponShot.shootWeapon"/>; without a character, as on a post, it fires along itself.
/// </summary>
public sealed partial class playerWeaponSystem : Component
{
    [Part] internal readonly weaponCompanions companions = new();
    [Part] internal readonly weaponShot shot = new();
    [Part] internal readonly weaponAimLine aimLine = new();
    [Part] internal readonly weaponMuzzles muzzles = new();
    [Part] internal readonly weaponThrow thrower = new();
    [Part] internal readonly weaponSpread spread = new();
    [Part] internal readonly weaponLocking locking = new();
    [Part] internal readonly weaponBurst burst = new();
    [Part] internal readonly weaponSlide slide = new();
    [Part] internal readonly weaponMagazine magazine = new();
    [Part] internal readonly weaponReload reload = new();
    [Part] internal readonly weaponSounds sounds = new();
    [Part] internal readonly weaponFlash flash = new();
    [Part] internal readonly weaponCasings casings = new();
    [Part] internal readonly weaponKick kick = new();
    [Part] internal readonly weaponPanel panel = new();
    [Part] internal readonly weaponSwitches switches = new();
    [Part] internal readonly weaponCarryState carryState = new();
    [Part] internal readonly weaponActions actions = new();
    [Part] internal readonly weaponPlace place = new();
    [Part] internal readonly weaponFaults faults = new();
    [Part] internal readonly weaponTargetMarks targetMarks = new();

    public weaponInfo weaponSettings = new();

    /// <summary>The character that carries the weapon: it is never hit by it.</summary>
    public SceneObject? playerControllerGameObject;

    public SceneObject? playerCameraGameObject;

    /// <summary>The template of what it fires.</summary>
    public SceneObject? weaponProjectile;

    /// <summary>What can be aimed at.</summary>
    public LayerMask layer;

    /// <summary>The kind of surface that its shots are handed on with.</summary>
    public int impactDecalIndex;

    public string getWeaponSystemName() => weaponSettings.Name;

    public Texture? getWeaponIcon() => weaponSettings.weaponIcon;

    public Texture? getWeaponInventorySlotIcon() => weaponSettings.weaponInventorySlotIcon;

    protected override (string Field, string Text)? FindOversight()
    {
        if (weaponSettings is { isSeeker: true } or { isHommingProjectile: true } && weaponSettings.tagToLocate.Count == 0)
        {
            return ("weaponSettings", "has no `tagToLocate`: its shots seek nobody");
        }

        return weaponSettings is { useBurst: true, automatic: false }
            ? ("weaponSettings", "has `useBurst` without `automatic`: only automatic weapons fire bursts")
            : null;
    }

    protected override void OnStart()
    {
        if (!companions.areKnown)
        {
            companions.getWeaponComponents();
        }

        magazine.begin();
        place.begin();
        panel.enableHUD(false);
        slide.begin();
        sounds.begin();
        switches.remember();
    }

    protected override void OnFrame()
    {
        casings.advance();
        flash.advance();
        slide.goBack();
        reload.bringHandBack();
        if (!carryState.aimingInThirdPerson && !carryState.carryingWeaponInFirstPerson)
        {
            return;
        }

        magazine.reloadWhenEmpty();
        shot.makeUp();
        locking.look();
        burst.advance();
    }

    /// <summary>Whoever hides it, with its bearer or alone, ends what it was about to do: it begins anew when it is back.</summary>
    protected override void OnDisable()
    {
        reload.stopReloadCoroutine();
        burst.end();
        locking.end();
    }

    protected override void OnDestroy() => casings.leave();
}
