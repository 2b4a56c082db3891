namespace Tarnwick.Game;

/// <summary>
/// Turns to the mouse or finger, or the way a stick leans, tilts the wheel a little towards it, and finds the slot that it points at.
/// </summary>
public sealed class wheelArrow : ComponentPart<wheelMenu>
{
    public Transform? slotArrow;

    /// <summary>The tip of the arrow.</summary>
    public Transform? slotArrowIcon;

    /// <summary>Degrees that the wheel tilts at most: to the sides, and up and down.</summary>
    public Vector2 range = new(5f, 3f);
    public float rotationHUDSpeed = 20f;

    /// <summary>Pixels that the pointer has to move before it counts.</summary>
    internal float deadZone = 10f;

    /// <summary>A stick that leans less is on its way back.</summary>
    private const float LeastLean = 0.5f;

    private Vector2 initialTouchPosition;
    private Vector2 tilt;
    private bool hasPointed;

    internal void begin(Vector2 pointer)
    {
        initialTouchPosition = pointer;
        hasPointed = false;
        tilt = Vector2.Zero;
        turnWheel();
        slotArrow.OrNull()?.Object.SetActive(false);
    }

    internal void follow(Vector2 pointer)
    {
        if (Owner.wheel is not { } wheel || !wheel.IsAlive())
        {
            return;
        }

        Vector2 stick = Owner.touch.stick;
        if (stick.Length() >= LeastLean)
        {
            // What it chose stays until the mouse is moved.
            initialTouchPosition = pointer;
            hasPointed = false;
            pointAlong(stick, stick);
            return;
        }

        if (!hasPointed && Owner.touch.isPointerAtRest)
        {
            initialTouchPosition = pointer;
        }

        Vector3 centre = wheel.Transform.Position;
        Vector2 way = pointer - new Vector2(centre.X, centre.Y);
        if (Vector2.Distance(pointer, initialTouchPosition) > deadZone)
        {
            hasPointed = true;
            pointAlong(way, way / (Scene.Screen.Size / 2f));
        }
        else if (hasPointed)
        {
            turnArrow(way);
        }
    }

    private void turnArrow(Vector2 way)
    {
        if (slotArrow.IsAlive())
        {
            slotArrow.LocalEulerAngles = new Vector3(0f, 0f, (MathF.Atan2(way.Y, way.X) * 180f / MathF.PI) - 90f);
        }
    }

    /// <param name="way">Of the arrow.</param>
    /// <param name="lean">Of the wheel: 1 is as far as it tilts.</param>
    private void pointAlong(Vector2 way, Vector2 lean)
    {
        slotArrow.OrNull()?.Object.SetActive();
        turnArrow(way);
        tilt = Maths.Lerp(tilt, Vector2.Clamp(lean, -Vector2.One, Vector2.One), Scene.Interface.FrameSeconds * rotationHUDSpeed);
        turnWheel();
        if (findClosest() is { } slot && slot != Owner.ring.closestSlot)
        {
            Owner.pointAt(slot);
        }
    }

    private void turnWheel()
    {
        if (Owner.wheel is { } wheel && wheel.IsAlive())
        {
            wheel.Transform.LocalEulerAngles = new Vector3(tilt.Y * range.Y, -tilt.X * range.X, 0f);
        }
    }

    private wheelSlot? findClosest()
    {
        wheelSlot? closest = null;
        float shortest = float.PositiveInfinity;
        IReadOnlyList<wheelSlot> slots = Owner.places;
        for (int index = 0; index < slots.Count && slotArrowIcon.IsAlive(); index++)
        {
            if (slots[index].slotActive && slots[index].picture is { } picture && picture.IsAlive())
            {
                float distance = Vector3.Distance(picture.Transform.Position, slotArrowIcon.Position);
                (closest, shortest) = distance < shortest ? (slots[index], distance) : (closest, shortest);
            }
        }

        return closest;
    }
}
