namespace Tarnwick.Game;

/// <summary>Looking about from a hiding place, as far as it allows.</summary>
public sealed class hidingLook : ComponentPart<hideCharacterFixedPlaceSystem>
{
    public bool cameraCanRotate = true;

    /// <summary>Degrees for each 50th of a second with the stick at its end, or for each unit of the mouse.</summary>
    public float rotationSpeed = 10f;

    /// <summary>The highest and the lowest look.</summary>
    public Vector2 rangeAngleX = new(-90f, 90f);

    /// <summary>The farthest to the left and to the right.</summary>
    public Vector2 rangeAngleY = new(-90f, 90f);

    /// <summary>Nobody looks about for a while: the view goes back to straight ahead.</summary>
    public bool useSpringRotation;
    public float springRotationDelay = 1f;

    /// <summary>The share of what is left that it turns in a second.</summary>
    public float smoothCameraRotationSpeed = 5f;

    internal readonly hidingRest rest = new();
    private float originalCameraRotationX;
    private float originalPivotRotationY;
    private Vector2 currentLookAngle;

    public bool canResetCameraRotation
    {
        get => rest.isArmed;
        set => rest.isArmed = value;
    }

    internal void prepare()
    {
        originalCameraRotationX = Owner.cameraTransform!.LocalEulerAngles.X;
        originalPivotRotationY = Owner.pivotTransform!.LocalEulerAngles.Y;
    }

    internal void reset()
    {
        currentLookAngle = Vector2.Zero;
        Owner.cameraTransform.OrNull()?.LocalRotation = Quaternion.Identity;
        Owner.pivotTransform.OrNull()?.LocalRotation = Quaternion.Identity;
    }

    internal void turn(playerInputManager input)
    {
        float seconds = Time.RealDelta;
        Vector2 push = input.getMouseMovement() + (input.getHeldLook() * (seconds / pace.UsualStep));
        if (cameraCanRotate)
        {
            currentLookAngle = new Vector2(
                Maths.Clamp(currentLookAngle.X + (rotationSpeed * push.X), rangeAngleY.X, rangeAngleY.Y),
                Maths.Clamp(currentLookAngle.Y - (rotationSpeed * push.Y), rangeAngleX.X, rangeAngleX.Y));
        }

        if (useSpringRotation && rest.isDue(push, Time.Now, springRotationDelay))
        {
            currentLookAngle = Vector2.Zero;
        }

        float share = seconds * smoothCameraRotationSpeed;
        turn(Owner.cameraTransform!, Rotation.Euler(originalCameraRotationX + currentLookAngle.Y, 0f, 0f), share);
        turn(Owner.pivotTransform!, Rotation.Euler(0f, originalPivotRotationY + currentLookAngle.X, 0f), share);
    }

    private static void turn(Transform turned, Quaternion goal, float share) =>
        turned.LocalRotation = Rotation.Lerp(turned.LocalRotation, goal, share);
}
