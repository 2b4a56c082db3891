namespace Tarnwick.Game;

/// <summary>
/// Lets a player steer by pointing: each press on the world sends the character there, or to the thing that was pressed. Views that
/// stand in the level switch it on.
/// </summary>
public sealed partial class playerNavMeshSystem : Component, IViewFollower, IGoesAlong
{
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public usingDevicesSystem? devicesManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public NavigationAgent? agent { get => field.OrNull(); set; }

    /// <summary>By default the main camera of the player's rig.</summary>
    public Camera? mainCamera;

    [Part] internal readonly pointedPlace place = new();
    [Part] internal readonly pointedThing thing = new();
    [Part] internal readonly pointedWalk walk = new();
    [Part] internal readonly pointedPause pause = new();
    [Part] internal readonly pointedWay way = new();
    [Part] internal readonly deviceButtons buttons = new();

    private bool isWanted;

    public bool playerNavMeshEnabled { get; private set; }

    /// <summary>Told by others, or seen at the character.</summary>
    [BeginsAnew("only asked while he is led")] public bool onGround { get; private set; }

    /// <summary>The next click sends him. Whoever aims clicks for his hands, and so does whoever sits or works somewhere.</summary>
    internal bool takesClicks => playerNavMeshEnabled && pauseManager is not ({ gamePaused: true } or { playerMenuActive: true })
        && playerControllerManager!.isFree(claims.driving | claims.atDevice | claims.dead) && !playerControllerManager.isPlayerAiming()
        && playerControllerManager.playerInput?.isAimHeld != true;

    void IViewFollower.steerByPointing(bool state) => setPlayerNavMeshEnabledState(state);

    /// <summary>Nobody runs back to where he was going.</summary>
    void IGoesAlong.goAlong(playerController? friend) => walk.removeTarget();

    public void setOnGroundState(bool state) => onGround = state;

    /// <summary>Switched off meanwhile, it steers as soon as it is on again.</summary>
    public void setPlayerNavMeshEnabledState(bool state)
    {
        isWanted = state;
        if (IsRunning)
        {
            steer(state);
        }
    }

    protected override void OnStart()
    {
        if (!agent.IsAlive() || !playerControllerManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: playerNavMeshSystem needs a NavigationAgent and a playerController; it is switched off");
            Enabled = false;
            return;
        }

        mainCamera = mainCamera.OrNull() ?? playerCameraManager?.mainCamera;
        agent.Enabled = playerNavMeshEnabled;
    }

    protected override void OnFrame()
    {
        if (!playerNavMeshEnabled || pauseManager is { gamePaused: true } or { playerMenuActive: true })
        {
            return;
        }

        onGround = playerControllerManager!.playerOnGround;
        buttons.followUse(playerControllerManager.usingDevice);
        place.answerPresses();
        walk.go();
    }

    protected override void OnEnable()
    {
        if (isWanted)
        {
            steer(true);
        }
    }

    protected override void OnDisable()
    {
        if (playerNavMeshEnabled)
        {
            steer(false);
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (place.layerForElements.Contains(other.Object.Layer))
        {
            other.Get<pointAndClickElement>()?.setCurrentPlayerNavMeshSystem(this);
        }
    }

    private void steer(bool state)
    {
        playerNavMeshEnabled = state;
        if (agent.IsAlive())
        {
            agent.Enabled = state;
        }

        playerControllerManager?.setPlayerNavMeshEnabledState(state);
        playerCameraManager?.setPlayerNavMeshEnabledState(state);
        pauseManager?.usingPointAndClickState(state);
        walk.showGoal(state);
        if (state)
        {
            pauseManager?.hold(this, claims.cursor | claims.gamepadCursor);
        }
        else
        {
            pauseManager?.letGo(this);
            walk.removeTarget();
            buttons.disablePanelInfo();
        }
    }
}
