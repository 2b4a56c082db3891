namespace Tarnwick.Game;

/// <summary>The player turns what is before the eyes, and presses places on it.</summary>
public sealed class examineTurning : ComponentPart<examineObjectSystem>
{
    private const float TriggerReach = 20f;

    /// <summary>Whoever lets go so few pixels from where he pressed didn't mean to turn it.</summary>
    private const float TapPixels = 10f;

    /// <summary>A pointer that moves so far turns it by one unit of a look axis.</summary>
    private const float PixelsPerUnit = 20f;

    /// <summary>Keys and the stick that walks are held: at a whole unit a frame, a tap would turn it past the side one looks for.</summary>
    private const float HeldUnits = 0.3f;

    private int finger;
    private Vector2 pressedAt;
    private Vector2 heldAt;
    private float? spread;

    /// <summary>What turns; left out, it is this object.</summary>
    public Transform? objectTransform;

    /// <summary>Degrees for each unit of a look axis.</summary>
    public float rotationSpeed;

    /// <summary>About its own upright axis.</summary>
    public bool horizontalRotationEnabled = true;

    /// <summary>About its own axis to the right.</summary>
    public bool verticalRotationEnabled = true;

    /// <summary>Whoever presses here means the buttons on the canvas.</summary>
    public bool useTriggerOnTopOfCanvas;
    public SceneObject? triggerOnTopOfCanvas;

    private readonly List<Touch> touches = [];

    public bool touching { get; private set; }

    /// <summary>Whoever holds it drags it round. The stick that walks turns it too: the other one moves the pointer.</summary>
    internal void follow()
    {
        bool turnsByKeys = Owner.Get<padlockSystem>() is not { takesWalkingKeys: true };
        Vector2 axes = turnsByKeys && Owner.input is { } hands
            ? turningHand.steadily(Scene, hands.getPlayerMovementAxis("keys")) * HeldUnits : Vector2.Zero;
        IReadOnlyList<Touch> pointers = Scene.Interface.PointerTouches;
        pinch();
        for (int i = 0; i < pointers.Count; i++)
        {
            Touch touch = pointers[i];
            if (touch.Phase == TouchPhase.Began && !touching && isMine(touch.Position) && !meansCanvas(touch.Position)
                && Owner.input.OrNull()?.input.OrNull()?.buttons.isAt(touch.Position) != true)
            {
                touching = true;
                finger = touch.FingerId;
                pressedAt = heldAt = touch.Position;
            }
            else if (touching && touch.FingerId == finger)
            {
                axes += (touch.Position - heldAt) / PixelsPerUnit;
                heldAt = touch.Position;
                if (touch.Phase == TouchPhase.Ended)
                {
                    letGo();
                    press(touch.Position);
                }
            }
        }

        if (Owner.takesInput)
        {
            turn(axes);
        }
    }

    internal void letGo() => touching = false;

    private void press(Vector2 pixel)
    {
        if (Vector2.Distance(pressedAt, pixel) >= TapPixels)
        {
            return;
        }

        if (find(pixel) is { } place && Owner.places.isPlace(place.Transform))
        {
            Owner.places.checkExaminePlaceInfo(place.Transform);
        }
        else if (Owner.input.OrNull()?.usingTouchControls == true)
        {
            // Fingers have no key for the description.
            Owner.messages.inputCheckIfMessage();
        }
    }

    /// <summary>Two fingers bring it closer and move it away.</summary>
    private void pinch()
    {
        touches.Clear();
        foreach (Touch touch in fingers.of(Owner.input, Scene))
        {
            if (touch.FingerId != InputState.MouseFinger && isMine(touch.Position))
            {
                touches.Add(touch);
            }
        }

        if (touches.Count != 2)
        {
            spread = null;
            return;
        }

        letGo();
        float now = Vector2.Distance(touches[0].Position, touches[1].Position);
        if (MathF.Abs(now - (spread ?? now)) > 0.5f)
        {
            Owner.inputSetZoomValue(zoomIn: now < spread);
        }

        spread = now;
    }

    /// <summary>Two players at one screen don't turn each other's things.</summary>
    private bool isMine(Vector2 pixel) => Owner.deviceCamera is not { } eye || eye.Viewport.Contains(pixel / Scene.Screen.Size);

    private void turn(Vector2 axes)
    {
        Transform turned = objectTransform.OrNull() ?? Transform;
        if (horizontalRotationEnabled && axes.X != 0f)
        {
            turned.LocalRotation *= Rotation.Euler(new Vector3(0f, -rotationSpeed * axes.X, 0f));
        }

        if (verticalRotationEnabled && axes.Y != 0f)
        {
            turned.LocalRotation *= Rotation.Euler(new Vector3(rotationSpeed * axes.Y, 0f, 0f));
        }
    }

    private bool meansCanvas(Vector2 pixel) =>
        Owner.objectUsesCanvas && useTriggerOnTopOfCanvas && triggerOnTopOfCanvas.IsAlive() && find(pixel) == triggerOnTopOfCanvas;

    /// <summary>What of the object lies under this pixel.</summary>
    private SceneObject? find(Vector2 pixel)
    {
        if (Owner.deviceCamera is not { } eye)
        {
            return null;
        }

        Ray ray = eye.RayThrough(pixel);
        return Physics.RayCast(ray.Origin, ray.Direction, out RayHit hit, TriggerReach, eye.Layers) ? hit.Object : null;
    }
}
