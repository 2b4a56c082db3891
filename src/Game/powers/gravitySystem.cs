namespace Tarnwick.Game;

/// <summary>Which way is down for a character.</summary>
[Outline("changing gravity and walking on walls")]
public sealed class gravitySystem : Component
{
    [Partner] public playerCamera? playerCameraManager;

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

    /// <summary>Switches between first and third person, whatever speaks against it.</summary>
    public void changeCameraView() => playerCameraManager.OrNull()?.changeCameraView();

    public void death(bool state) { }
}
