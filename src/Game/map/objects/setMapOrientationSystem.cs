namespace Tarnwick.Game;

/// <summary>Lets a player's map look along another axis, where the level begins to be played from the side.</summary>
public sealed class setMapOrientationSystem : Component
{
    private SceneObject? currentPlayer;

    public mapSystem.mapCameraMovement mapCameraMovementType;

    /// <summary>A trigger tells who came.</summary>
    [ActsOnce]
    public void setCurrentPlayer(SceneObject player) => currentPlayer = player;

    /// <summary>His map keeps it in saved games.</summary>
    [ActsOnce]
    public void setMapOrientation()
    {
        playerController? character = currentPlayer.OrNull()?.Get<playerController>();
        character?.playerInput.OrNull()?.pauseManager.OrNull()?.mapManager.OrNull()?.setMapOrientation(mapCameraMovementType);
    }
}
