namespace Tarnwick.Game;

/// <summary>The hub through which everything outside reaches a vehicle.</summary>
[Outline("health, fuel, seats and everything else of a vehicle")]
public sealed class vehicleHUDManager : Component
{
    public void destroyVehicle() { }

    public bool isVehicleBeingDriven() => false;

    public SceneObject? getCurrentDriver() => null;

    /// <summary>Takes a player's camera into the vehicle.</summary>
    public void setPlayerCameraParentAndPosition(Transform mainCamera, playerCamera rig) { }
}
