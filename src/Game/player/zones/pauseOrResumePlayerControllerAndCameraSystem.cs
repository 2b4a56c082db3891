namespace Tarnwick.Game;

/// <summary>
/// Lets a player stand still while something else happens, such as a scripted shot, and glides the camera back before the player goes on.
/// Tell it first which player, by <see cref="getCurrentPlayer"/>.
/// </summary>
public sealed partial class pauseOrResumePlayerControllerAndCameraSystem : Component
{
    private const claims Taken = claims.control | claims.gently | claims.use | claims.view | claims.headBob | claims.hud | claims.overlays;

    public bool assignPlayerManually;
    [BeginsAnew("who was there last")] public SceneObject? currentPlayer;

    /// <summary>The cursor is free meanwhile, as at a device.</summary>
    public bool unlockCursor;
    public bool useEventOnPause;
    public SceneEvent eventOnPause = new();
    public eventParameters.eventToCallWithGameObject eventToSendCamera = new();
    public bool useEventOnResume;
    [Ends(nameof(eventOnPause))] public SceneEvent eventOnResume = new();

    [Part] internal readonly cameraReturn cameraWay = new();

    public bool playerComponentsPaused { get; private set; }

    internal playerController? character { get; private set; }

    internal playerCamera? findRig() => character.OrNull()?.playerCameraManager.OrNull();

    public void setCurrentUser(SceneObject player) => getCurrentPlayer(player);

    /// <summary>Whom it still holds it lets go for the other one.</summary>
    public void getCurrentPlayer(SceneObject player)
    {
        if (playerComponentsPaused && character.IsAlive() && player != currentPlayer)
        {
            resume();
        }

        currentPlayer = player;
        character = player.Get<playerController>();
    }

    /// <summary>True pauses the player.</summary>
    [ActsOnce]
    public void pauseOrPlayPlayerComponents(bool state)
    {
        if (!character.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: nobody told which player to pause; call getCurrentPlayer first");
            return;
        }

        playerComponentsPaused = state;
        if (state)
        {
            character.occupy(this, unlockCursor ? Taken | claims.cursor : Taken, interrupt: resume);
        }
        else
        {
            character.release(this);
        }

        // Whatever the player was about to aim or carry is put down, also at the end.
        character.Get<playerStatesManager>()?.checkPlayerStates(false, true, true, true, false, false, true, true);
        if (character.firstPersonActive)
        {
            character.presence.hideFromOwnEyes(!state);
        }

        if (state)
        {
            // Whoever gets the camera may move it at once.
            cameraWay.detach();
            raisePause();
        }
        else if (useEventOnResume)
        {
            eventOnResume.Raise();
        }
    }

    protected override void OnStart()
    {
        if (assignPlayerManually && currentPlayer.IsAlive())
        {
            getCurrentPlayer(currentPlayer);
        }
    }

    /// <summary>Nobody stays paused by something that is gone.</summary>
    protected override void OnDisable()
    {
        if (playerComponentsPaused && character.IsAlive())
        {
            resume();
        }
    }

    private void resume()
    {
        cameraWay.attachAtOnce();
        pauseOrPlayPlayerComponents(false);
    }

    private void raisePause()
    {
        if (useEventOnPause)
        {
            eventToSendCamera.Raise(findRig()?.mainCamera.OrNull()?.Object);
            eventOnPause.Raise();
        }
    }
}
