namespace Tarnwick.Game;

/// <summary>The weapons that a character owns, carries and aims.</summary>
[Order(-10)]
[Outline("carrying, drawing and aiming weapons")]
public sealed class playerWeaponsManager : Component, IHudPart
{
    public SceneObject? weaponsHUD;
    public bool saveCurrentPlayerWeaponsToSaveFile;
    public List<IKWeaponSystem> weaponsList = [];

    public bool carryingWeaponInFirstPerson { get; private set; }

    public bool carryingWeaponInThirdPerson { get; private set; }

    public bool aimingInFirstPerson { get; private set; }

    public bool aimingInThirdPerson { get; private set; }

    /// <summary>Puts the weapon away by itself when the player changes its mode.</summary>
    public bool drawKeepWeaponWhenModeChanged;

    /// <summary>Puts away the weapon, or both, that the character carries.</summary>
    public void checkIfDisableCurrentWeapon() { }

    public void checkIfDrawSingleOrDualWeapon() { }

    public void checkIfKeepSingleOrDualWeapon() { }

    public void selectWeaponByName(string weaponName, bool drawSelectedWeapon) { }

    public bool isWeaponsHUDActive() => false;

    public bool isUsingWeapons() => false;

    public bool checkIfWeaponsAvailable() => false;

    public bool checkIfWeaponCanBePicked(string weaponName) => false;

    public bool isPlayerCarringWeapon() => false;

    public bool currentWeaponWithHandsInPosition() => false;

    public bool currentWeaponIsMoving() => false;

    public bool isAimingWeapons() => false;

    public float getLastTimeFired() => 0f;

    public void setGamePausedState(bool state) { }

    public persistanceWeaponListByPlayerInfo getPersistanceWeaponInfoList() => new();

    /// <summary>The carried weapon changes its pose for a jump or fall.</summary>
    public void setWeaponsJumpStartPositionState(bool state) { }

    public void setWeaponsJumpEndPositionState(bool state) { }

    /// <summary>The run has a field of view of its own, which nobody else may change.</summary>
    public bool isPlayerRunningWithNewFov() => false;

    public void changeWeaponsCameraFov(bool increaseFov, float targetFov, float speed) { }

    public bool isOverlay => false;

    public void showHudPart(bool state)
    {
        if (isWeaponsHUDActive())
        {
            weaponsHUD.OrNull()?.SetActive(state);
        }
    }

    /// <summary>The character died, or got up again. The dead may drop their weapons.</summary>
    public void setDeadState(bool state) { }

    public bool isDrawWeaponWhenResurrectActive() => false;

    public void setWeaponsModeActive(bool state) { }

    public void setLastTimeFired() { }
}
