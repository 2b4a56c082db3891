namespace Tarnwick.Game;

/// <summary>A camera that somebody turns and zooms from afar. Its picture is drawn only while it is on.</summary>
public sealed class securityCamera : Component, ISavedProgress
{
    private const float FramesASecond = 60f;
    private const float MotorVolume = 0.35f;
    private const float MotorEase = 3f;

    private Camera? cam;
    private overrideInputManager? overrideInput;
    private float originalFov;
    private Vector2 axisValues;
    private Vector2 lookAngle;
    private Vector2 currentLookAngle;
    private bool controlOverriden;

    /// <summary>Degrees in a 60th of a second.</summary>
    public float sensitivity;

    /// <summary>How far it looks down and up, in degrees: two numbers above 0.</summary>
    public Vector2 clampTiltX;

    /// <summary>How far it looks to the left and to the right.</summary>
    public Vector2 clampTiltY;

    /// <summary>The smallest and the largest field of view.</summary>
    public Vector2 zoomLimit;

    /// <summary>Degrees a second.</summary>
    public float zoomSpeed;

    /// <summary>Turns up and down.</summary>
    public SceneObject? baseX;

    /// <summary>Turns left and right.</summary>
    public SceneObject? baseY;

    /// <summary>For who takes control of it: degrees in a 60th of a second.</summary>
    public float inputRotationSpeed = 5f;
    public float overrideRotationSpeed = 10f;

    /// <summary>Goes on all the time, and is heard while it turns.</summary>
    public AudioSource? motor;

    public bool activated { get; private set; }

    public void changeCameraState(bool state)
    {
        activated = state;
        if (findCamera() is { } view)
        {
            view.Enabled = state;
            view.FieldOfView = state ? view.FieldOfView : originalFov;
        }
    }

    /// <param name="mult">-1 brings it nearer, 1 shows more.</param>
    [ActsOnce]
    public void setZoom(int mult)
    {
        if (findCamera() is { } view)
        {
            view.FieldOfView = Maths.Clamp(view.FieldOfView + (Time.Delta * mult * zoomSpeed), zoomLimit.X, zoomLimit.Y);
        }
    }

    /// <summary>Tells it where to turn from now on.</summary>
    public void getLookValue(float currentAxisValues_x, float currentAxisValues_y) =>
        axisValues = new Vector2(currentAxisValues_x, currentAxisValues_y);

    [ActsOnce]
    public void startOverride() => overrideControlState(true);

    [ActsOnce]
    public void stopOverride() => overrideControlState(false);

    public void overrideControlState(bool state)
    {
        controlOverriden = state;
        currentLookAngle = axisValues = Vector2.Zero;
    }

    /// <summary>It goes on looking where somebody turned it.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (lookAngle != Vector2.Zero)
        {
            kept.put("aside", lookAngle.X);
            kept.put("up", lookAngle.Y);
        }
    }

    void ISavedProgress.read(savedValues kept) => lookAngle = clamp(new Vector2(kept.number("aside"), kept.number("up")));

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (lookAngle != Vector2.Zero)
        {
            turnHead();
        }

        overrideInput = Get<overrideInputManager>();
        if (!activated)
        {
            changeCameraState(false);
        }
    }

    protected override void OnFrame()
    {
        Vector2 before = lookAngle + currentLookAngle;
        if (activated && !controlOverriden)
        {
            lookAngle = clamp(lookAngle + (axisValues * (sensitivity * Time.Delta * FramesASecond)));
            turnHead();
        }

        if (controlOverriden && overrideInput.IsAlive())
        {
            axisValues = overrideInput.getCustomMovementAxis("keys");
            currentLookAngle = clamp(currentLookAngle + (overrideInput.getTurn() * inputRotationSpeed));
            follow(baseX.OrNull()?.Transform, Rotation.Euler(-currentLookAngle.Y, 0f, 0f));
            follow(baseY.OrNull()?.Transform, Rotation.Euler(0f, currentLookAngle.X, 0f));
        }

        bool turns = Vector2.DistanceSquared(lookAngle + currentLookAngle, before) > 1e-6f;
        if (motor.OrNull() is { } voice)
        {
            voice.Volume = Maths.MoveTowards(voice.Volume, turns ? MotorVolume : 0f, Time.Delta * MotorEase);
        }
    }

    private void turnHead()
    {
        baseX.OrNull()?.Transform.LocalRotation = Rotation.Euler(-lookAngle.Y, 0f, 0f);
        baseY.OrNull()?.Transform.LocalRotation = Rotation.Euler(0f, lookAngle.X, 0f);
    }

    private void follow(Transform? part, Quaternion target) =>
        part?.LocalRotation = Rotation.Slerp(part.LocalRotation, target, Time.RealDelta * overrideRotationSpeed);

    private Vector2 clamp(Vector2 angle) =>
        new(Maths.Clamp(angle.X, -clampTiltY.X, clampTiltY.Y), Maths.Clamp(angle.Y, -clampTiltX.X, clampTiltX.Y));

    private Camera? findCamera()
    {
        if (cam == null)
        {
            List<Camera> found = [];
            Object.GetInChildren(found, includeInactive: true);
            cam = found.Count > 0 ? found[0] : null;
            originalFov = cam.OrNull()?.FieldOfView ?? 0f;
        }

        return cam.OrNull();
    }
}
