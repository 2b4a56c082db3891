namespace Tarnwick.Game;

/// <summary>
/// A finger that begins in a zone of a player's screen and goes to the side. One that a menu has taken over meanwhile is no longer a swipe.
/// </summary>
internal sealed class sideSwipe
{
    private int finger;
    private float start;
    private long lastFrame;

    internal bool isUnderWay { get; private set; }

    /// <summary>At which end of the zone the finger began that has just left: -1 is the left one, 1 the right one; otherwise 0.</summary>
    internal int end { get; private set; }

    /// <summary>To be called in each frame. Tells how far to the right it went when it ends, in units of the canvas; otherwise 0.</summary>
    /// <param name="centre">The middle of the zone. Without it there is none.</param>
    /// <param name="size">In units of the canvas.</param>
    internal float follow(playerInputManager? player, Element? centre, Vector2 size)
    {
        end = 0;
        if (!centre.IsAlive() || !player.IsAlive() || !player.usingTouchControls)
        {
            return 0f;
        }

        long frame = player.Scene.Time.FrameCount;
        isUnderWay &= frame == lastFrame + 1;
        lastFrame = frame;
        Rectangle zone = fingerZone.around(centre, size);
        float way = 0f;
        foreach (Touch touch in fingers.of(player, player.Scene))
        {
            way += follow(touch, zone);
        }

        return way / fingerZone.scaleOf(centre);
    }

    private float follow(Touch touch, Rectangle zone)
    {
        if (!isUnderWay && touch.Phase == TouchPhase.Began && zone.Contains(touch.Position))
        {
            (isUnderWay, start, finger) = (true, touch.Position.X, touch.FingerId);
        }
        else if (isUnderWay && touch.FingerId == finger && touch.Phase == TouchPhase.Ended)
        {
            isUnderWay = false;
            end = Math.Sign((int)((start - zone.Centre.X) / (zone.Width / 6f)));
            return touch.Position.X - start;
        }

        return 0f;
    }
}
