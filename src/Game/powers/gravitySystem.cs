namespace Tarnwick.Game;

/// <summary>Which way is down for a character.</summary>
[Outline("changing gravity and walking on walls")]
public sealed class gravitySystem : Component
{
    [Partner] public playerCamera? playerCameraManager;
    [Partner] public playerWeaponsManager? weaponsManager;

    /// <summary>Up for this character.</summary>
    public Vector3 getCurrentNormal() => Vector3.Up;

    public bool isGravityPowerActive() => false;

    public void stopGravityPower() { }

    public void setGravityPowerEnabledState(bool state) { }

    public bool isCharacterRotatingToSurface() => false;

    public bool isPlayerSearchingGravitySurface() => false;

    public bool isSearchingSurface() => false;

    /// <summary>The character landed or left the ground.</summary>
    public void onGroundOrOnAir(bool state) => playerCameraManager.OrNull()?.onGroundOrOnAir(state);

    /// <summary>Switches between first and third person.</summary>
    public void changeCameraView()
    {
        if (!playerCameraManager.IsAlive())
        {
            return;
        }

        if (playerCameraManager.isFirstPersonActive())
        {
            playerCameraManager.deactivateFirstPersonCamera();
        }
        else
        {
            playerCameraManager.activateFirstPersonCamera();
        }

        playerCameraManager.setFirstOrThirdHeadBobView(playerCameraManager.isFirstPersonActive());
        weaponsManager.OrNull()?.setCurrentWeaponsParent(playerCameraManager.isFirstPersonActive());
    }

    public void death(bool state) { }
}
