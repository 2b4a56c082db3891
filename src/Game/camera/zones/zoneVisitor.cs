namespace Tarnwick.Game;

/// <summary>Whose camera is meant when something enters a zone.</summary>
internal static class zoneVisitor
{
    /// <summary>The character that this is, or that drives this; null for crates and empty vehicles.</summary>
    public static playerController? find(SceneObject? visitor)
    {
        if (!visitor.IsAlive())
        {
            return null;
        }

        if (visitor.Get<playerController>() is { } character)
        {
            return character;
        }

        vehicleHUDManager? vehicle = applyDamage.getVehicleHUDManager(visitor);
        return vehicle.IsAlive() && vehicle.isVehicleBeingDriven() ? vehicle.boarding.driver.OrNull()?.Get<playerController>() : null;
    }

    public static playerCamera? findCamera(playerController? character) =>
        character.OrNull()?.playerCameraManager.OrNull() ?? character.OrNull()?.playerCameraGameObject.OrNull()?.Get<playerCamera>();
}
