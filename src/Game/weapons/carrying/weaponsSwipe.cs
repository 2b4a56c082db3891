namespace Tarnwick.Game;

/// <summary>On touch screens a swipe across a zone changes the weapon, or takes one half of a pair alone.</summary>
public sealed class weaponsSwipe : ComponentPart<playerWeaponsManager>
{
    /// <summary>To the side, in units of the canvas.</summary>
    public float minSwipeDist = 50f;
    public Vector2 touchZoneSize;

    /// <summary>The centre of the zone. Without it there is none.</summary>
    public Element? swipeCenterPosition;

    private int finger;

    public bool touching { get; private set; }

    public Vector2 swipeStartPos { get; private set; }

    public Rectangle touchZoneRect { get; private set; }

    public bool touchPlatform { get; private set; }

    internal void begin() => touchPlatform = touchJoystick.checkTouchPlatform();

    internal void watch()
    {
        if (!swipeCenterPosition.IsAlive() || Owner.playerInput is not { } player || !player.isUsingTouchControls())
        {
            return;
        }

        touchZoneRect = fingerZone.around(swipeCenterPosition, touchZoneSize);
        IReadOnlyList<Touch> touches = Scene.Input.Touches;
        for (int index = 0; index < touches.Count; index++)
        {
            follow(touches[index]);
        }

        if (!touchPlatform)
        {
            follow(touchJoystick.convertMouseIntoFinger());
        }
    }

    private void follow(Touch touch)
    {
        if (!touching && touch.Phase == TouchPhase.Began && touchZoneRect.Contains(touch.Position))
        {
            swipeStartPos = touch.Position;
            finger = touch.FingerId;
            touching = true;
        }
        else if (touching && touch.FingerId == finger && touch.Phase == TouchPhase.Ended)
        {
            touching = false;
            swipe((touch.Position.X - swipeStartPos.X) / fingerZone.scaleOf(swipeCenterPosition!));
        }
    }

    private void swipe(float distance)
    {
        if (Math.Abs(distance) <= minSwipeDist)
        {
            return;
        }

        if (Owner.usingDualWeapon)
        {
            Owner.keepDualWeaponAndDrawSingle(distance > 0f);
        }
        else if (distance > 0f)
        {
            Owner.choosePreviousWeapon(false, true);
        }
        else
        {
            Owner.chooseNextWeapon(false, true);
        }
    }
}
