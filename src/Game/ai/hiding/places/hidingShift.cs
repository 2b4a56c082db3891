namespace Tarnwick.Game;

/// <summary>Moving the eyes to another gap of a hiding place.</summary>
public sealed class hidingShift : ComponentPart<hideCharacterFixedPlaceSystem>
{
    public bool cameraCanMove = true;

    /// <summary>Metres for each 50th of a second with the stick at its end.</summary>
    public float moveCameraSpeed = 10f;

    /// <summary>Metres a second by which the view follows.</summary>
    public float smoothMoveCameraSpeed = 5f;

    /// <summary>The farthest to the left and to the right.</summary>
    public Vector2 moveCameraLimitsX = new(-2f, 2f);

    /// <summary>The lowest and the highest.</summary>
    public Vector2 moveCameraLimitsY = new(-2f, 2f);

    /// <summary>Nobody moves it for a while: the view goes back to the middle.</summary>
    public bool useSpringMovement;
    public float springMovementDelay = 1f;

    internal readonly hidingRest rest = new();
    private Vector3 originalCameraLocalPosition;
    private Vector2 currentMoveCameraPosition;

    public bool canResetCameraPosition
    {
        get => rest.isArmed;
        set => rest.isArmed = value;
    }

    internal void prepare() => originalCameraLocalPosition = Owner.pivotTransform!.LocalPosition;

    internal void reset()
    {
        currentMoveCameraPosition = Vector2.Zero;
        Owner.pivotTransform.OrNull()?.LocalPosition = Vector3.Zero;
    }

    internal void move(Vector2 push)
    {
        if (cameraCanMove)
        {
            Vector2 place = currentMoveCameraPosition + (push * (moveCameraSpeed * Time.Delta / pace.UsualStep));
            currentMoveCameraPosition = new Vector2(
                Maths.Clamp(place.X, moveCameraLimitsX.X, moveCameraLimitsX.Y),
                Maths.Clamp(place.Y, moveCameraLimitsY.X, moveCameraLimitsY.Y));
        }

        if (useSpringMovement && rest.isDue(push, Time.Now, springMovementDelay))
        {
            currentMoveCameraPosition = Vector2.Zero;
        }

        Transform pivot = Owner.pivotTransform!;
        Vector3 goal = originalCameraLocalPosition + new Vector3(currentMoveCameraPosition, 0f);
        pivot.LocalPosition = Maths.MoveTowards(pivot.LocalPosition, goal, Time.Delta * smoothMoveCameraSpeed);
    }
}
