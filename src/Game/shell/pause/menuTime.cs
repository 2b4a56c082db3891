namespace Tarnwick.Game;

/// <summary>How a player's menus change the speed of the world. Without a word of the level they leave it alone.</summary>
public sealed class menuTime : ComponentPart<menuPause>
{
    /// <summary>Nobody is beaten or drives into a wall while he reads in a window that hides the world.</summary>
    public bool waitForReader;

    /// <summary>For a friend who plays on, the world goes on, whatever window or wheel this player has open.</summary>
    public bool slowDownOnlyAlone;

    /// <summary>The world stands still until he has read.</summary>
    internal bool isWaitedFor { get; private set; }

    internal bool canSlowDown => !slowDownOnlyAlone || Owner.options.playerInput?.isAlone != false;

    internal void follow()
    {
        bool state = waitForReader && canSlowDown && !Owner.pausing.gamePaused && Owner.activity.anyoneTakesAll(claims.reading);
        if (isWaitedFor == state)
        {
            return;
        }

        isWaitedFor = state;
        readersTime time = Scene.SingleOfLevel<readersTime>();
        if (state)
        {
            Owner.playerControllerManager?.hands.finishPuttingAway();
            time.take(Owner, readersTime.StandStill);
        }
        else
        {
            time.letGo(Owner);
        }
    }
}
