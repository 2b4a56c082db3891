/*
 * Gives a player's camera the limits that are set here, and keeps in the save whose camera has
 * them. setCurrentPlayer turns a visitor into a character with his camera and remembers both;
 * setCameraLimitOnPlayer hands the limits to the remembered camera, so it has to come second. At
 * the start, begin takes both steps for the chosen players, but passes over whoever has an entry
 * in a loaded save: for him tellAgain decides.
 */
namespace Tarnwick.Game;

/// <summary>Tells the camera of whoever enters how far it may go in a flat world. The box is centred on this object.</summary>
[Order(91)]
public sealed class camera2_5dZoneLimitSystem : Component, ISavedProgress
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

    /// <summary>
    /// Null until a save has been read; begin looks here for a player's entry.
    /// </summary>
    private savedValues? loaded;

    [NotLevelData]
    public SceneObject? currentPlayer { get; private set; }

    [NotLevelData]
    public playerController? playerControlerManager { get; private set; }

    [NotLevelData]
    public playerCamera? playerCameraManager { get; private set; }

    /// <summary>
    /// Replaces all three values together. For a crate or an empty vehicle they become null, and
    /// setCameraLimitOnPlayer then does nothing.
    /// </summary>
    [ActsOnce]
    public void setCurrentPlayer(SceneObject? newPlayer)
    {
        playerControlerManager = zoneVisitor.find(newPlayer);
        currentPlayer = playerControlerManager.OrNull()?.Object;
        playerCameraManager = zoneVisitor.findCamera(playerControlerManager);
    }

    [ActsOnce]
    public void setCameraLimitOnPlayer()
    {
        if (!playerCameraManager.IsAlive())
        {
            return;
        }

        playerCameraManager.setCameraLimit(
            useCameraLimit, useWidthLimit, widthLimitRight, widthLimitLeft, useHeightLimit, heightLimitUpper, heightLimitLower,
            Transform.Position, useDepthLimit, depthLimitFront, depthLimitBackward);
        // By this mark write knows that the camera's limits come from this object and not from
        // another giver.
        playerCameraManager.limits.giver = this;
        if (setCameraForwardPosition)
        {
            playerCameraManager.setNewCameraForwardPosition(cameraForwardPosition);
        }
    }

    [ActsOnce]
    public void setConfigurationToPlayer() => setCameraLimitOnPlayer();

    /// <summary>Whose camera keeps within these limits, and whose doesn't.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            lockedLimits? limits = player.playerCameraManager?.limits;
            kept.put(entryOf(player), limits?.giver == this);
            kept.put(sideOf(player), limits?.giver == this ? limits.side : "");
        }
    }

    void ISavedProgress.read(savedValues kept) => loaded = kept;

    void ISavedProgress.tellAgain(savedValues kept)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (kept.isTrue(entryOf(player)))
            {
                // Has to come first: it also puts this player's camera into playerCameraManager,
                // where the next line sets the saved side.
                limit(player.Object);
                playerCameraManager.OrNull()?.limits.side = kept.text(sideOf(player));
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!startGameWithThisLimit)
        {
            return;
        }

        if (useMultiplePlayers)
        {
            playerForViewList.ForEach(begin);
            return;
        }

        // Whoever plays along begins as the first player does.
        if (playerForView.IsAlive())
        {
            foreach (playerController other in localPlayers.In(Scene))
            {
                begin(other.Object);
            }
        }

        // Comes last, so that in a new game the remembered player is this one and not somebody who
        // plays along.
        begin(playerForView);
    }

    /// <summary>
    /// A player with the ID 2 has the entries "limits 2" and "limits 2 from".
    /// </summary>
    private static string entryOf(playerController player) => $"limits {player.getPlayerSaveID()}";

    private static string sideOf(playerController player) => $"{entryOf(player)} from";

    /// <summary>In a game that goes on, each camera has the limits that it had, unless the save says nothing of them.</summary>
    private void begin(SceneObject? player)
    {
        // An entry counts even when it is false: whoever was outside these limits when the game
        // was saved isn't put back into them at the start.
        if (loaded == null || zoneVisitor.find(player) is not { } known || !loaded.has(entryOf(known)))
        {
            limit(player);
        }
    }

    private void limit(SceneObject? player)
    {
        setCurrentPlayer(player);
        setCameraLimitOnPlayer();
    }
}
