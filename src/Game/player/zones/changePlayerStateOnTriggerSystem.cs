namespace Tarnwick.Game;

/// <summary>
/// Changes how a player is set up: each pair of a switch and a value below is one change. A trigger's event hands over who came, by
/// <see cref="setCurrentPlayer"/>, and then calls <see cref="changePlayerState"/>.
/// </summary>
public sealed partial class changePlayerStateOnTriggerSystem : Component
{
    public bool setPlayerManually;
    public SceneObject? playerToConfigure;
    public bool sendPlayerOnEvent;
    public eventParameters.eventToCallWithGameObject playerSendEvent = new();
    public bool useEventOnTrigger;
    public SceneEvent eventOnTrigger = new();

    /// <summary>Works once.</summary>
    public bool disableTriggerAfterEnter;

    [Part] internal readonly bodyChanges body = new();
    [Part] internal readonly weaponChanges weapons = new();
    [Part] internal readonly gravityChanges gravity = new();
    [Part] internal readonly viewChanges view = new();

    private SceneObject? currentPlayer;

    protected override string? FindGap(NameScope level) => base.FindGap(level) ?? body.findUnknownAction(level);

    [ActsOnce]
    [BeginsAnew("whoever stands in its zone still does")]
    public void setCurrentPlayer(SceneObject player) => currentPlayer = player;

    [ActsOnce]
    [BeginsAnew("whoever stands in its zone walks as it says")]
    public void changePlayerState()
    {
        if (!currentPlayer.IsAlive() || currentPlayer.Get<playerController>() is not { } player)
        {
            return;
        }

        if (Scene.IsBack)
        {
            // The rest he has kept.
            body.prepare(player);
            body.changeJumps(player);
            body.changeWalk(player);
            return;
        }

        if (disableTriggerAfterEnter || body.isLasting || view.isLasting)
        {
            player.habits.rememberZone(Object);
        }

        body.prepare(player);
        body.changeJumps(player);
        view.changeView(player);
        weapons.change(player);
        gravity.change(player);
        view.changeTarget(player);
        body.changeWalk(player);
        if (sendPlayerOnEvent)
        {
            playerSendEvent.Raise(currentPlayer);
        }

        if (useEventOnTrigger)
        {
            eventOnTrigger.Raise();
        }

        if (disableTriggerAfterEnter)
        {
            Object.SetActive(false);
        }
    }

    /// <summary>What it changed in a loaded game's player stays changed, and what works once has worked.</summary>
    internal void tellAgain(playerController player)
    {
        body.changeKeys(player);
        body.changeStairs(player);
        view.changeFreedom(player);
        if (disableTriggerAfterEnter)
        {
            Object.SetActive(false);
        }
    }

    protected override void OnStart()
    {
        if (setPlayerManually)
        {
            currentPlayer = playerToConfigure;
        }
    }
}
