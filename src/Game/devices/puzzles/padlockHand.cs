namespace Tarnwick.Game;

/// <summary>How players turn the wheels of a padlock: holding, swiping, the mouse wheel, or keys.</summary>
[ActsOnce]
public sealed class padlockHand : ComponentPart<padlockSystem>
{
    private const float LeastAlignment = 0.906f;

    private padlockSystem.wheelInfo? currentWheelInfo;
    private Vector2 swipeStartPos;
    private int pressedSide;
    private readonly List<int> digits = [];

    public bool useMouseWheelToRotateActive = true;

    /// <summary>Swipes up and down turn a wheel; holding it no longer does.</summary>
    public bool useSwipeToRotateWheels;

    /// <summary>Pixels.</summary>
    public float minSwipeDist;

    /// <summary>With swipes: a tap turns it on by one too.</summary>
    public bool useSwipeAndClickForWheels;

    /// <summary>Lies on the wheel that keys turn.</summary>
    public Transform? currentWheelMark;
    public Vector3 currentWheelMarkOffset;

    internal int currentWheelRotationDirection { get; private set; } = 1;

    /// <summary>For the mouse wheel.</summary>
    public void inputRotateWheel(bool directionUp)
    {
        if (useMouseWheelToRotateActive && Owner.usingDevice && Owner.chosenWheel is { } wheel)
        {
            turn(wheel, directionUp ? -1 : 1);
        }
    }

    /// <summary>Of the wheel that a pointer holds, or else of the marked one.</summary>
    public void setNextNumber() => turn(currentWheelInfo ?? Owner.chosenWheel, -1);

    /// <inheritdoc cref="setNextNumber"/>
    public void setPreviousNumber() => turn(currentWheelInfo ?? Owner.chosenWheel, 1);

    internal void mark(padlockSystem.wheelInfo wheel)
    {
        if (currentWheelMark.IsAlive() && wheel.wheelTransform.IsAlive())
        {
            currentWheelMark.LocalPosition = wheel.wheelTransform.LocalPosition + currentWheelMarkOffset;
        }
    }

    internal void take(padlockSystem.wheelInfo wheel, Touch pointer)
    {
        currentWheelInfo = wheel;
        swipeStartPos = pointer.Position;
    }

    /// <summary>One number after the other, as long as it is held.</summary>
    internal void hold(Touch pointer)
    {
        if (!useSwipeToRotateWheels)
        {
            turn(currentWheelInfo, 1);
        }
    }

    internal void letGo(Touch? pointer)
    {
        if (pointer is { } finger && useSwipeToRotateWheels)
        {
            Vector2 way = finger.Position - swipeStartPos;
            float upward = way.Length() > minSwipeDist ? way.Normalized().Y : 0f;
            if (MathF.Abs(upward) > LeastAlignment)
            {
                turn(currentWheelInfo, upward > 0f ? -1 : 1);
            }
            else if (useSwipeAndClickForWheels)
            {
                turn(currentWheelInfo, 1);
            }
        }

        currentWheelInfo = null;
    }

    internal void readKeys()
    {
        Owner.pointers.findDigits(digits);
        for (int i = 0; i < digits.Count && Owner.allowToUseKeyboard; i++)
        {
            Owner.checkNumberByKeyboard(digits[i]);
        }

        if (!Owner.allowKeyboardControls)
        {
            return;
        }

        Vector2 axis = Owner.pointers.stick;
        if (axis.Y != 0f && MathF.Abs(axis.Y) > MathF.Abs(axis.X))
        {
            turn(Owner.chosenWheel, axis.Y < 0f ? -1 : 1);
        }

        int side = MathF.Abs(axis.X) > MathF.Abs(axis.Y) ? MathF.Sign(axis.X) : 0;
        if (side != 0 && side != pressedSide)
        {
            Owner.setCurrentWheelIndex(side);
        }

        pressedSide = side;
    }

    private void turn(padlockSystem.wheelInfo? wheel, int direction)
    {
        if (wheel != null)
        {
            currentWheelRotationDirection = direction;
            Owner.checkNumber(wheel, -1);
        }
    }
}
