namespace Tarnwick.Game;

/// <summary>Tells the camera of whoever enters how far it may go in a flat world. The box is centred on this object.</summary>
[Order(91)]
public sealed class camera2_5dZoneLimitSystem : Component
{
    public bool useCameraLimit = true;

    /// <summary>Along the flat world.</summary>
    public bool useWidthLimit = true;
    public float widthLimitRight;
    public float widthLimitLeft;
    public bool useHeightLimit = true;
    public float heightLimitUpper;
    public float heightLimitLower;

    /// <summary>To and from the camera.</summary>
    public bool useDepthLimit;
    public float depthLimitFront;
    public float depthLimitBackward;

    /// <summary>Also brings the camera to another distance.</summary>
    public bool setCameraForwardPosition;
    public float cameraForwardPosition;
    public bool startGameWithThisLimit;
    public SceneObject? playerForView;
    public bool useMultiplePlayers;
    public List<SceneObject> playerForViewList = [];

    [NotLevelData]
    public SceneObject? currentPlayer { get; private set; }

    [NotLevelData]
    public playerController? playerControlerManager { get; private set; }

    [NotLevelData]
    public playerCamera? playerCameraManager { get; private set; }

    public void setCurrentPlayer(SceneObject? newPlayer)
    {
        playerControlerManager = zoneVisitor.find(newPlayer);
        currentPlayer = playerControlerManager.OrNull()?.Object;
        playerCameraManager = zoneVisitor.findCamera(playerControlerManager);
    }

    public void setCameraLimitOnPlayer()
    {
        if (!playerCameraManager.IsAlive())
        {
            return;
        }

        playerCameraManager.setCameraLimit(
            useCameraLimit, useWidthLimit, widthLimitRight, widthLimitLeft, useHeightLimit, heightLimitUpper, heightLimitLower,
            Transform.Position, useDepthLimit, depthLimitFront, depthLimitBackward);
        if (setCameraForwardPosition)
        {
            playerCameraManager.setNewCameraForwardPosition(cameraForwardPosition);
        }
    }

    public void setConfigurationToPlayer() => setCameraLimitOnPlayer();

    protected override void OnStart()
    {
        if (!startGameWithThisLimit)
        {
            return;
        }

        if (!useMultiplePlayers)
        {
            setCurrentPlayer(playerForView);
            setCameraLimitOnPlayer();
            return;
        }

        foreach (SceneObject player in playerForViewList)
        {
            setCurrentPlayer(player);
            setCameraLimitOnPlayer();
        }
    }
}
