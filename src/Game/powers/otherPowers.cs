namespace Tarnwick.Game;

/// <summary>A character's powers and their energy.</summary>
[Outline("shield, teleport and the other powers, and their energy")]
public sealed partial class otherPowers : Component, IEnergyPickupTarget
{
    [Partner] public playerController? playerControllerManager;
    [Partner] public gravitySystem? gravityManager;
    [Partner] public playerWeaponsManager? weaponsManager;
    public aimSettings aimsettings = new();

    [Part] internal readonly laserForceField forceField = new();

    public enum aimSideType
    {
        Left = 0,
        Right = 1,
    }

    /// <summary>A power is aimed in third person.</summary>
    public bool aimingInThirdPerson { get; private set; }

    /// <summary>Running belongs to the character: levels and events may ask here, too.</summary>
    public bool running => playerControllerManager.OrNull()?.running ?? false;

    public void inputStartToRun() => playerControllerManager.OrNull()?.inputStartToRun();

    public void inputStopToRun() => playerControllerManager.OrNull()?.inputStopToRun();

    public void checkIfCanRun() => playerControllerManager.OrNull()?.checkIfCanRun();

    public void checkIfStopRun() => playerControllerManager.OrNull()?.checkIfStopRun();

    public void run() => playerControllerManager.OrNull()?.run();

    public void stopRun() => playerControllerManager.OrNull()?.stopRun();

    /// <summary>The view belongs to the camera.</summary>
    public void inputChangeCameraView() => playerControllerManager.OrNull()?.getPlayerCameraManager().OrNull()?.inputChangeCameraView();

    public void changeCameraToThirdOrFirstView() =>
        playerControllerManager.OrNull()?.getPlayerCameraManager().OrNull()?.changeCameraToThirdOrFirstView();

    /// <summary>Lets go of that object if a power holds it.</summary>
    [Outline("holding objects")]
    public void checkIfDropObject(SceneObject objectToCheck) { }

    [Outline("letting go of everything at death")]
    public void death(bool state) { }

    [Outline("firing powers")]
    public void setLastTimeFired() { }

    [Outline("firing powers")]
    public float getLastTimeFired() => 0f;

    [Outline("firing powers")]
    public bool isAimingPower() => false;

    [Outline("firing powers")]
    public bool isAimingPowerInThirdPerson() => false;

    [Outline("firing powers")]
    public void deactivateAimMode() { }

    [Outline("holding objects")]
    public bool carryingObjects => false;

    [Outline("holding objects")]
    public void dropObjects() { }

    [Outline("shield")]
    public bool activatedShield => false;

    /// <summary>Raises the shield, or lowers it.</summary>
    [Outline("shield")]
    public void activateShield() { }

    [Outline("energy")]
    public void getEnergy(float amount) { }

    [Outline("energy")]
    public void removeEnergy(float amount) { }

    [Outline("energy")]
    public float getCurrentEnergyAmount() => 100f;

    [Outline("energy")]
    public float getMaxEnergyAmount() => 100f;

    [Outline("energy")]
    public float getAuxEnergyAmount() => 100f;

    [Outline("energy")]
    public void addAuxEnergyAmount(float amount) { }

    [Outline("energy")]
    public float getEnergyAmountToLimit() => 0f;

    [Outline("teleporting")]
    public bool getteleportCanBeExecutedState() => false;

    public sealed class aimSettings
    {
        public aimSideType aimSide = aimSideType.Right;
    }
}
