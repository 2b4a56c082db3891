namespace Tarnwick.Game;

/// <summary>How a player's menus change the speed of the world. Without a word of the level only a pause does.</summary>
public sealed class menuTime : ComponentPart<menuPause>
{
    /// <summary>Nobody is beaten or drives into a wall while he reads in a window that hides the world.</summary>
    public bool waitForReader;

    /// <summary>For a friend who plays on, the world goes on, whatever window or wheel this player has open.</summary>
    public bool slowDownOnlyAlone;

    /// <summary>The world stands still until he has read.</summary>
    internal bool isWaitedFor { get; private set; }

    internal bool canSlowDown => !slowDownOnlyAlone || Owner.options.playerInput?.isAlone != false;

    private float speed = 1f;

    internal void follow()
    {
        isWaitedFor = waitForReader && canSlowDown && !Owner.pausing.gamePaused && Owner.activity.anyoneTakesAll(claims.reading);
        float wanted = Owner.pausing.gamePaused ? 0f : isWaitedFor ? worldSpeed.StandStill : 1f;
        if (speed == wanted)
        {
            return;
        }

        speed = wanted;
        if (isWaitedFor)
        {
            Owner.playerControllerManager?.hands.finishPuttingAway();
        }

        if (speed < 1f)
        {
            worldSpeed.wait(Owner, speed);
        }
        else
        {
            worldSpeed.letGo(Owner);
        }
    }
}
