namespace Tarnwick.Game;

/// <summary>A finger that rests in a small zone opens the wheel, and takes what it points at when it lifts.</summary>
public sealed class wheelTouch : ComponentPart<wheelMenu>
{
    /// <summary>The centre of the zone. Without it, no finger opens the wheel.</summary>
    public Element? centerScreen;

    /// <summary>Units of the canvas that the square zone is wide.</summary>
    public float touchZoneRadius = 100f;
    internal float secondsToOpen = 1f;

    private int finger = -1;
    private float restingSeconds;
    private Vector2 fingerPosition;

    /// <summary>Where the player points, in pixels.</summary>
    internal Vector2 pointer => finger >= 0 ? fingerPosition : hands.OrNull()?.pointer ?? Vector2.Zero;

    /// <summary>Nobody moves his mouse or stick. A cursor that shows up again jumps to its place all the same.</summary>
    internal bool isPointerAtRest => finger < 0 && hands.OrNull()?.isPointerMoved != true;

    /// <summary>Which way a gamepad's stick leans.</summary>
    internal Vector2 stick => finger >= 0 ? Vector2.Zero : hands.OrNull()?.getLookStick() ?? Vector2.Zero;

    private playerInputManager? hands => Owner.playerControllerManager?.playerInput;

    internal void watch()
    {
        // The open wheel hides the buttons for fingers, and the finger that opened it goes on.
        if (finger < 0 && !(hands.OrNull()?.usingTouchControls ?? false))
        {
            return;
        }

        foreach (Touch touch in fingers.of(hands, Scene))
        {
            follow(touch);
        }
    }

    private void follow(Touch touch)
    {
        if (finger < 0 && touch.Phase == TouchPhase.Began && centerScreen.IsAlive()
            && fingerZone.around(centerScreen, new Vector2(touchZoneRadius)).Contains(touch.Position))
        {
            finger = touch.FingerId;
            fingerPosition = touch.Position;
            restingSeconds = 0f;
        }
        else if (touch.FingerId == finger && touch.Phase is TouchPhase.Ended)
        {
            Owner.turn(false);
            finger = -1;
        }
        else if (touch.FingerId == finger)
        {
            fingerPosition = touch.Position;
            restingSeconds += Time.RealDelta;
            if (!Owner.isOpen && restingSeconds > secondsToOpen)
            {
                Owner.turn(true);
            }
        }
    }
}
