/*
 * Turns touches, drags and the value of pointers.stick into look and zoom orders for a security
 * camera, and moves a model stick and two buttons to match. Enabling, disabling and the public
 * start and stop calls all go through setSecurityCameraControlState, which sets controlEnabled and
 * tells the camera. While the control is on, touch and drag leave the wanted direction in
 * currentAxisValue, and OnFrame hands it to the camera. lookAngle is only the lean of the model
 * stick in degrees; it springs back to zero once no input comes.
 */
namespace Tarnwick.Game;

/// <summary>
/// A stick and two buttons that steer a <see cref="securityCamera"/>. Switching this object on, or <see cref="activateSecurityControl"/>,
/// begins it.
/// </summary>
[ActsOnce]
public sealed class securityCameraControl : touchedDevice, ISavedProgress
{
    private const float FramesASecond = 60f;
    private const float SecondsToMove = 1f / 3f;
    private const float ButtonDepth = 0.03f;
    private const float SpringSpeed = 9f;

    private securityCamera? securityCameraManager;
    private Vector2 beginTouchPosition;
    private Vector2 currentAxisValue;
    private Vector2 lookAngle;
    private Routine? inCoroutine;
    private Routine? outCoroutine;
    /// <summary>
    /// Local position of each button at rest, noted by press the first time that it moves the
    /// button.
    /// </summary>
    private readonly Dictionary<SceneObject, Vector3> buttonPlaces = [];

    public SceneObject? securityCameraGameObject;

    /// <summary>Knows who uses it; left out, the one on this object.</summary>
    public electronicDevice? deviceManager;

    /// <summary>The collider of the stick.</summary>
    public SceneObject? joystick;

    /// <summary>Leans to the left and to the right.</summary>
    public Transform? joystickAxisX;

    /// <summary>Leans forward and back.</summary>
    public Transform? joystickAxisZ;
    public SceneObject? zoomInButton;
    public SceneObject? zoomOutButton;

    /// <summary>How far the stick leans back and forward, in degrees.</summary>
    public Vector2 clampTiltX;

    /// <summary>How far it leans to the left and to the right.</summary>
    public Vector2 clampTiltZ;
    public LayerMask layer;

    /// <summary>A drag of more pixels counts as full.</summary>
    public float dragDistance = 1f;
    public bool controlEnabled;

    private protected override bool isTouchable => controlEnabled;

    private electronicDevice? device => deviceManager.OrNull() ?? adapter.OrNull();

    public void activateSecurityControl() => setSecurityCameraControlState(true);

    public void deactivateSecurityCameraControl() => setSecurityCameraControlState(false);

    /// <summary>For a device that only says that its use changed.</summary>
    public void startOrStopSecurityControl() => setSecurityCameraControlState(device.OrNull()?.usingDevice ?? !controlEnabled);

    public void setSecurityCameraControlState(bool state)
    {
        controlEnabled = state;
        if (state)
        {
            pointers.serve(device.OrNull()?.getCurrentPlayer());
        }
        else
        {
            dropAll();
        }

        securityCameraManager = securityCameraManager.OrNull() ?? securityCameraGameObject.OrNull()?.Get<securityCamera>();
        // OnFrame passes no look while the control is off, so without this zero the last direction
        // given would stay the last one that the camera heard.
        securityCameraManager.OrNull()?.getLookValue(0f, 0f);
        securityCameraManager.OrNull()?.changeCameraState(state);
    }

    /// <summary>Leans the stick.</summary>
    public void rotateCamera(float values_x, float values_y)
    {
        // Sensitivity counts in degrees per frame at 60 frames a second: at 30 frames the factor
        // is 2, so the lean per second stays the same. Without a camera the step is 0 and input
        // adds no lean.
        float step = (securityCameraManager.OrNull()?.sensitivity ?? 0f) * Time.Delta * FramesASecond;
        // The X of each clamp is the size of the negative limit, not a signed bound: clampTiltZ of
        // (20, 30) lets the stick lean from -20 to 30 degrees.
        lookAngle = new Vector2(
            Maths.Clamp(lookAngle.X + (step * values_x), -clampTiltZ.X, clampTiltZ.Y),
            Maths.Clamp(lookAngle.Y + (step * values_y), -clampTiltX.X, clampTiltX.Y));
        joystickAxisX.OrNull()?.LocalRotation = Rotation.Euler(0f, 0f, -lookAngle.X);
        joystickAxisZ.OrNull()?.LocalRotation = Rotation.Euler(lookAngle.Y, 0f, 0f);
    }

    /// <param name="state">The button that brings the picture nearer; false for the other one.</param>
    /// <param name="value">Down.</param>
    public void checkButtonTranslation(bool state, SceneObject button, bool value)
    {
        // Each button has a routine of its own, so both can move at once. The old one has to stop
        // first, or a press and a release would pull the same button two ways.
        StopRoutine(state ? inCoroutine : outCoroutine);
        Routine? moving = StartRoutine(press(button.Transform, value));
        (inCoroutine, outCoroutine) = state ? (moving, outCoroutine) : (inCoroutine, moving);
    }

    /// <summary>
    /// A control that is on because somebody is using its device is saved as off; only one that
    /// runs without a user comes back switched on.
    /// </summary>
    void ISavedProgress.write(savedValues kept) => kept.put("is on", controlEnabled && device is not { usingDevice: true });

    void ISavedProgress.read(savedValues kept) => controlEnabled = kept.isTrue("is on");

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    /// <summary>What stands in the level from its start waits for somebody.</summary>
    protected override void OnEnable() => setSecurityCameraControlState(controlEnabled || Time.Now > 0.0);

    protected override void OnDisable()
    {
        base.OnDisable();
        setSecurityCameraControlState(false);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!controlEnabled)
        {
            currentAxisValue = Vector2.Zero;
            // Switched off, the stick still swings home over the next frames, and rests once the
            // lean is exactly zero.
            if (lookAngle != Vector2.Zero)
            {
                springBack();
            }

            return;
        }

        // A finger on the stick wins: drag has then already set the axis and leaned the stick.
        // Otherwise pointers.stick steers, and a zero from it lets the stick spring back.
        if (!joystick.IsAlive() || !isHeld(joystick))
        {
            currentAxisValue = pointers.stick;
            if (currentAxisValue == Vector2.Zero)
            {
                springBack();
            }

            rotateCamera(currentAxisValue.X, currentAxisValue.Y);
        }

        securityCameraManager.OrNull()?.getLookValue(currentAxisValue.X, currentAxisValue.Y);
        zoom(zoomInButton, -1);
        zoom(zoomOutButton, 1);
    }

    private protected override SceneObject? touch(Touch pointer)
    {
        if (!pointers.find(pointer.Position, layer, float.PositiveInfinity, out RayHit hit))
        {
            return null;
        }

        // Whatever is returned from here is the object that drag, letGo and isHeld are later asked
        // about; null takes no hold of anything.
        if (hit.Object == joystick)
        {
            beginTouchPosition = pointer.Position;
            return joystick;
        }

        if (hit.Object != zoomInButton && hit.Object != zoomOutButton)
        {
            return null;
        }

        checkButtonTranslation(hit.Object == zoomInButton, hit.Object, true);
        return hit.Object;
    }

    private protected override void drag(SceneObject thing, Touch pointer)
    {
        if (thing != joystick)
        {
            return;
        }

        Vector2 way = pointer.Position - beginTouchPosition;
        // With a dragDistance of 50, a drag of 25 pixels gives 0.5 and one of 80 gives 1. The
        // lower bound of 1 on the divisor keeps a distance of 0 from dividing by zero.
        currentAxisValue = way.Length() > dragDistance ? Vector2.Normalize(way) : way / MathF.Max(dragDistance, 1f);
        rotateCamera(currentAxisValue.X, currentAxisValue.Y);
    }

    private protected override void letGo(SceneObject thing, Touch? pointer)
    {
        if (thing == joystick)
        {
            // The stick isn't turned here; OnFrame sees the zero axis and brings it back.
            currentAxisValue = Vector2.Zero;
        }
        else if (thing.IsAlive())
        {
            checkButtonTranslation(thing == zoomInButton, thing, false);
        }
    }

    /// <summary>Nobody leans on the stick.</summary>
    private void springBack()
    {
        // Lerp alone only comes nearer to zero, while OnFrame compares with exact zero, so the
        // fixed 0.01 finishes the way. At 60 frames a second a lean of 10 becomes 8.5, then 8.49.
        lookAngle = Maths.MoveTowards(Vector2.Lerp(lookAngle, Vector2.Zero, Maths.Clamp01(Time.Delta * SpringSpeed)), Vector2.Zero, 0.01f);
        rotateCamera(0f, 0f);
    }

    private void zoom(SceneObject? button, int way)
    {
        if (button.IsAlive() && isHeld(button))
        {
            securityCameraManager.OrNull()?.setZoom(way);
        }
    }

    /// <summary>
    /// Moves a button down or back up, a bit each frame. The rest position is stored once, so a
    /// press that interrupts a release doesn't take a half lowered button for one at rest.
    /// </summary>
    private IEnumerator<Wait> press(Transform button, bool down)
    {
        // From wherever an interrupted press left it.
        Vector3 rest = buttonPlaces.TryGetValue(button.Object, out Vector3 known)
            ? known : buttonPlaces[button.Object] = button.LocalPosition;
        Vector3 target = down ? rest - new Vector3(0f, ButtonDepth, 0f) : rest;
        while (button.IsAlive() && button.LocalPosition != target)
        {
            // The full depth of 0.03 takes a third of a second, and a button that is halfway takes
            // half of that. MoveTowards lands on the target itself, which lets the exact
            // comparison end the loop.
            button.LocalPosition = Maths.MoveTowards(button.LocalPosition, target, ButtonDepth * Time.Delta / SecondsToMove);
            yield return Wait.NextFrame;
        }
    }
}
