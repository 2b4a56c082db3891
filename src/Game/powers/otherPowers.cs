namespace Tarnwick.Game;

/// <summary>A character's powers and their energy.</summary>
[Outline("shield, teleport and the other powers, and their energy")]
public sealed partial class otherPowers : Component, IEnergyPickupTarget
{
    [Partner] public playerController? playerControllerManager;
    [Partner] public gravitySystem? gravityManager;
    [Partner] public playerWeaponsManager? weaponsManager;
    public aimSettings aimsettings = new();

    public enum aimSideType
    {
        Left = 0,
        Right = 1,
    }

    /// <summary>A power is aimed in third person.</summary>
    public bool aimingInThirdPerson { get; private set; }

    /// <summary>The player's key for <see cref="changeCameraToThirdOrFirstView"/>. A level or a camera that stands in it can forbid it.</summary>
    public void inputChangeCameraView()
    {
        if (playerControllerManager is { } character && character.IsAlive() && character.isFree(claims.camera)
            && character.getPlayerCameraManager().OrNull() is { } camera && camera.isCameraTypeFree()
            && camera.isChangeCameraViewEnabled() && !(weaponsManager.OrNull()?.isEditinWeaponAttachments() ?? false))
        {
            changeCameraToThirdOrFirstView();
        }
    }

    /// <summary>Switches between first and third person. Whoever lies on the ground keeps his view: the body is needed as it is.</summary>
    public void changeCameraToThirdOrFirstView()
    {
        if (!(playerControllerManager.OrNull()?.isPlayerDead() ?? false))
        {
            gravityManager.OrNull()?.changeCameraView();
        }
    }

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
