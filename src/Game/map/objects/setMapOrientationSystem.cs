namespace Tarnwick.Game;

/// <summary>Lets a player's map look along another axis, where the level begins to be played from the side.</summary>
public sealed class setMapOrientationSystem : Component
{
    private playerController? currentPlayer;

    public mapSystem.mapCameraMovement mapCameraMovementType;

    /// <summary>A trigger tells who came, or whose car.</summary>
    [ActsOnce]
    public void setCurrentPlayer(SceneObject player) => currentPlayer = zoneVisitor.find(player);

    /// <summary>His map keeps it in saved games.</summary>
    [ActsOnce]
    public void setMapOrientation() =>
        currentPlayer.OrNull()?.playerInput?.pauseManager.OrNull()?.mapManager.OrNull()?.setMapOrientation(mapCameraMovementType);
}
