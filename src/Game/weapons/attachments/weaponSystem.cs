namespace Tarnwick.Game;

/// <summary>
/// A weapon that is mounted on another one, such as a launcher under the barrel. It has rounds and a trigger of its own, which a level
/// binds, and shares the hands and the aim. A firing component of its own does the work.
/// </summary>
public sealed partial class weaponSystem : Component, ISavedProgress
{
    public weaponInfo weaponSettings = new();
    public SceneObject? playerControllerGameObject;
    public SceneObject? playerCameraGameObject;
    public SceneObject? weaponProjectile;

    /// <summary>Rounds that are found for the weapon of this name fit, too.</summary>
    public string sharesAmmoWith = "";

    /// <summary>What can be aimed at.</summary>
    public LayerMask layer;
    public AudioClip? outOfAmmo;
    public int impactDecalIndex;
    public float weaponSpeed = 1f;

    /// <summary>That of the weapon which carries it.</summary>
    [Partner] public IKWeaponSystem? IKWeaponManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }

    [Part] internal readonly secondTrigger trigger = new();
    [Part] internal readonly secondMagazine magazine = new();
    [Part] internal readonly secondPanel panel = new();

    /// <summary>Fires, reloads and is heard. It exists once the attachment has been shown.</summary>
    internal playerWeaponSystem? gun { get; private set; }

    public string getWeaponSystemName() => weaponSettings.Name;

    void ISavedProgress.write(savedValues kept)
    {
        if (gun.IsAlive() || magazine.waitsWithRounds)
        {
            kept.put("clip", weaponSettings.ammunition.inClip);
            kept.put("spare", weaponSettings.remainAmmo);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        magazine.waitsWithRounds = true;
        if (kept.has("found"))
        {
            // As it was written once, for a launcher that had never been mounted.
            weaponSettings.remainAmmo = kept.whole("found");
        }
        else
        {
            weaponSettings.ammunition.goOnWith(kept.whole("clip"), kept.whole("spare"));
        }
    }

    protected override void OnCreate()
    {
        weaponSettings.reloadTimeThirdPerson = weaponSettings.reloadTimeFirstPerson = weaponSettings.reloadTime;
        gun = Object.Add<playerWeaponSystem>(made =>
        {
            made.weaponSettings = weaponSettings;
            made.weaponProjectile = weaponProjectile;
            made.layer = layer;
            made.outOfAmmo = outOfAmmo;
            made.impactDecalIndex = impactDecalIndex;
            made.weaponSpeed = weaponSpeed;
            made.playerControllerGameObject = playerControllerGameObject.OrNull() ?? weaponsManager?.Object;
            made.playerCameraGameObject = playerCameraGameObject.OrNull() ?? weaponsManager?.playerCameraManager?.Object;
        });
        savedProgress.restore(this);
    }

    protected override void OnFrame()
    {
        trigger.checkCarryAndAimStates();
        panel.show();
    }

    protected override void OnDisable() => trigger.letGo();
}
