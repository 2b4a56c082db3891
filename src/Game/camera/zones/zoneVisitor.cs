namespace Tarnwick.Game;

/// <summary>Whose camera is meant when something enters a zone.</summary>
internal static class zoneVisitor
{
    /// <summary>The character that this is, or that sits at its wheel; null for crates and for what nobody sits in.</summary>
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

        SceneObject? driver = applyDamage.getVehicleHUDManager(visitor).OrNull()?.boarding.driver;
        return driver.OrNull()?.Get<playerController>() is { occupation.isInVehicle: true } sitting ? sitting : null;
    }

    public static playerCamera? findCamera(playerController? character) =>
        character.OrNull()?.playerCameraManager.OrNull() ?? character.OrNull()?.playerCameraGameObject.OrNull()?.Get<playerCamera>();
}
