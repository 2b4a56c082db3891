namespace Tarnwick.Game;

/// <summary>Fires a weapon: its shots, rounds, reloads, and all that is seen and heard of them.</summary>
[Outline("firing, ammunition and reloads")]
public sealed partial class playerWeaponSystem : Component
{
    public weaponInfo weaponSettings = new();

    /// <summary>The character that carries the weapon.</summary>
    public SceneObject? playerControllerGameObject;

    public SceneObject? playerCameraGameObject;

    /// <summary>The template of what it fires.</summary>
    public SceneObject? weaponProjectile;

    public bool carryingWeaponInThirdPerson { get; private set; }

    public bool carryingWeaponInFirstPerson { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    public bool aimingInFirstPerson { get; private set; }

    public bool reloading { get; private set; }

    public bool shootingBurst { get; private set; }

    /// <summary>The next change of the carry state is silent.</summary>
    [NotLevelData] public bool pauseDrawKeepWeaponSounds { get; set; }

    public string getWeaponSystemName() => weaponSettings.Name;

    public int getWeaponNumberKey() => weaponSettings.numberKey;

    public void setNumberKey(int newNumberKey) => weaponSettings.numberKey = newNumberKey;

    /// <param name="shootAtKeyDown">True when fire is pressed, false when it is let go.</param>
    public void shootWeapon(bool isThirdPersonView, bool shootAtKeyDown) => useAbility(shootAtKeyDown);

    public void setWeaponCarryState(bool thirdPersonCarry, bool firstPersonCarry)
    {
        carryingWeaponInThirdPerson = thirdPersonCarry;
        carryingWeaponInFirstPerson = firstPersonCarry;
        useAbility(isPressed: false);
        pauseDrawKeepWeaponSounds = false;
    }

    public void setWeaponAimState(bool thirdPersonAim, bool firstPersonAim)
    {
        aimingInThirdPerson = thirdPersonAim;
        aimingInFirstPerson = firstPersonAim;
    }

    public void manualReload() { }

    public void getAmmo(int amount) => weaponSettings.remainAmmo += amount;

    public bool hasAnyAmmo() =>
        weaponSettings.remainAmmo > 0 || weaponSettings.clipSize > 0 || weaponSettings.infiniteAmmo || !weaponSettings.weaponUsesAmmo;

    public bool canIncreaseRemainAmmo() => false;

    public int ammoAmountToMaximumLimit() => 0;

    public bool hasMaximumAmmoAmount() => false;

    public string getCurrentAmmoText() =>
        weaponSettings.infiniteAmmo ? $"{weaponSettings.clipSize}/Inf" : $"{weaponSettings.clipSize}/{weaponSettings.remainAmmo}";

    public Texture? getWeaponIcon() => weaponSettings.weaponIcon;

    public void getWeaponComponents() { }

    public void setWeaponParent(Transform? parent, Animator? animator) { }

    public void enableHUD(bool state) { }

    public void enableHUDTemporarily(bool state) { }

    public void changeHUDPosition(bool thirdPerson) { }

    public void checkWeaponAbilityHoldButton() { }

    public void activateSecondaryAction() => raise(weaponSettings.useSecondaryAction, weaponSettings.secondaryAction);

    public void activateSecondaryActionOnDownPress() =>
        raise(weaponSettings.useSecondaryActionOnDownPress, weaponSettings.secondaryActionOnDownPress);

    public void activateSecondaryActionOnUpPress() =>
        raise(weaponSettings.useSecondaryActionOnUpPress, weaponSettings.secondaryActionOnUpPress);

    public void activateSecondaryActionOnUpHold() =>
        raise(weaponSettings.useSecondaryActionOnHoldPress, weaponSettings.secondaryActionOnHoldPress);

    public void playSound(AudioClip? clip) { }

    /// <summary>Counts ammunition as promised to a pickup on its way.</summary>
    public void addAuxRemainAmmo(int amount) { }
}
