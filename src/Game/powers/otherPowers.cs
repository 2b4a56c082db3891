namespace Tarnwick.Game;

/// <summary>A character's powers and their energy.</summary>
[Outline("shield, teleport and the other powers, and their energy")]
public sealed partial class otherPowers : Component, IEnergyPickupTarget
{
    [Partner] public playerController? playerControllerManager;
    [Partner] public gravitySystem? gravityManager;
    public aimSettings aimsettings = new();

    public enum aimSideType
    {
        Left = 0,
        Right = 1,
    }

    /// <summary>Switches between first and third person.</summary>
    public void changeCameraToThirdOrFirstView() => gravityManager.OrNull()?.changeCameraView();

    /// <summary>Lets go of that object if a power holds it.</summary>
    public void checkIfDropObject(SceneObject objectToCheck) { }

    public float getLastTimeFired() => 0f;

    public bool isAimingPower() => false;

    public void getEnergy(float amount) { }

    public void removeEnergy(float amount) { }

    public float getCurrentEnergyAmount() => 100f;

    public float getMaxEnergyAmount() => 100f;

    public float getAuxEnergyAmount() => 100f;

    public void addAuxEnergyAmount(float amount) { }

    public float getEnergyAmountToLimit() => 0f;

    public bool getteleportCanBeExecutedState() => false;

    public sealed class aimSettings
    {
        public aimSideType aimSide = aimSideType.Right;
    }
}
