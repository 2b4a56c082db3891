namespace Tarnwick.Game;

/// <summary>
/// The camera behind something that a player controls from afar. It follows its target, turns as the player looks, and stays before walls.
/// The rig turns to the sides, the pivot in it up and down, and the camera stands behind the pivot.
/// </summary>
[Order(95)]
public sealed class overrideCameraController : Component
{
    private const float StandingSpeed = 8f;

    public bool cameraControllerEnabled = true;
    public Transform? targetToFollow;
    public Transform? pivotTransform;
    public Transform? cameraTransform;
    [Partner] public overrideInputManager? overrideInput { get => field.OrNull(); set; }

    /// <summary>The lowest and the highest tilt, in degrees.</summary>
    public Vector2 xLimits;

    /// <summary>Degrees for each unit of the look axis.</summary>
    public float rotationSpeed = 10f;

    /// <summary>How quickly the picture follows the player's hand.</summary>
    public float cameraRotationSpeedVertical = 5f;
    public float cameraRotationSpeedHorizontal = 5f;
    public LayerMask layer;
    public float clipCastRadius;

    /// <summary>Seconds until the camera is back where something stood in its way.</summary>
    public float backClipSpeed;

    /// <summary>How far above its target the player appears again.</summary>
    public float controllerRadius = 2f;
    public bool reapearInCertainPosition;
    public Transform? positionToReapear;

    private Vector2 lookAngle;
    private float yaw;

    /// <summary>Stands as its target does, also on a wall.</summary>
    private Quaternion ground = Quaternion.Identity;
    private float originalCameraDistance;
    private float currentCameraDistance;
    private float cameraSpeed;

    [NotLevelData]
    public bool cameraActive { get; private set; }

    public void setCameraActiveState(bool state)
    {
        if (!cameraControllerEnabled)
        {
            return;
        }

        cameraActive = state;
        lookAngle = new Vector2(yaw, 0f);
        pivotTransform.OrNull()?.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Looks where somebody else looked, but level.</summary>
    public void resetRotation(Quaternion newRotation)
    {
        standUp(1f);
        yaw = (ground.Inverse() * newRotation).ToEuler().Y;
        lookAngle = new Vector2(yaw, 0f);
        Transform.Rotation = ground * Rotation.Euler(0f, yaw, 0f);
    }

    public Transform? getCameraTransform() => cameraTransform.OrNull();

    public bool isCameraControllerEnabled() => cameraControllerEnabled;

    public float getControllerRadius() => controllerRadius;

    public bool reapearInCertainPositionActive() => reapearInCertainPosition;

    public Vector3 getPositionToReapear() => positionToReapear.OrNull()?.Position ?? Vector3.Zero;

    /// <summary>How far behind the pivot there is room now.</summary>
    public float checkCameraCollision()
    {
        float room = originalCameraDistance;
        if (pivotTransform.OrNull() is { } pivot
            && Physics.LookWide(
                pivot.Position, clipCastRadius, -pivot.Forward, out RayHit hit, clipCastRadius + originalCameraDistance, layer))
        {
            room = Maths.Clamp(hit.Distance, 0f, originalCameraDistance);
        }

        if (room <= currentCameraDistance)
        {
            cameraSpeed = 0f;
            return room;
        }

        return backClipSpeed > 0f ? Maths.SmoothDamp(currentCameraDistance, room, ref cameraSpeed, backClipSpeed, Time.Delta) : room;
    }

    protected override void OnStart()
    {
        originalCameraDistance = cameraTransform.OrNull()?.LocalPosition.Length() ?? 0f;
        currentCameraDistance = originalCameraDistance;
    }

    protected override void OnAfterFrame()
    {
        if (!cameraControllerEnabled || !cameraActive || Time.Scale <= 0f)
        {
            return;
        }

        if (targetToFollow.IsAlive())
        {
            Transform.Position = targetToFollow.Position;
        }

        // Hands and eyes are as quick in slow motion.
        float seconds = Time.RealDelta;
        Vector2 look = (overrideInput?.getLook() ?? Vector2.Zero) * rotationSpeed;
        lookAngle = new Vector2(lookAngle.X + look.X, Maths.Clamp(lookAngle.Y - look.Y, xLimits.X, xLimits.Y));
        yaw = Maths.Lerp(yaw, lookAngle.X, cameraRotationSpeedHorizontal * seconds);
        standUp(1f - MathF.Exp(-StandingSpeed * Time.Delta));
        Transform.Rotation = ground * Rotation.Euler(0f, yaw, 0f);
        if (pivotTransform.OrNull() is { } pivot)
        {
            pivot.LocalRotation = Rotation.Slerp(
                pivot.LocalRotation, Rotation.Euler(lookAngle.Y, 0f, 0f), cameraRotationSpeedVertical * seconds);
        }

        currentCameraDistance = Maths.Clamp(checkCameraCollision(), 0f, originalCameraDistance);
        cameraTransform.OrNull()?.LocalPosition = new Vector3(0f, 0f, -currentCameraDistance);
    }

    private void standUp(float part)
    {
        if (targetToFollow.IsAlive())
        {
            Vector3 up = ground.Rotate(Vector3.UnitY), wanted = Physics.UpOf(targetToFollow.Object);
            ground = Rotation.Normalize(
                Rotation.Slerp(Quaternion.Identity, upright.findTurn(up, wanted, Transform.Forward), part) * ground);
        }
    }
}
