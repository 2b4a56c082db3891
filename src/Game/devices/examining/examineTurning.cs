namespace Tarnwick.Game;

/// <summary>The player turns what is before the eyes: by dragging, or with the stick that looks around.</summary>
public sealed class examineTurning : ComponentPart<examineObjectSystem>
{
    private const float TriggerReach = 20f;

    /// <summary>Whoever lets go so few pixels from where he pressed didn't mean to turn it.</summary>
    private const float TapPixels = 10f;

    private readonly turningHand hand = new();
    private int finger;
    private Vector2 pressedAt;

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

    public bool touching { get; private set; }

    internal void follow()
    {
        int count = touchJoystick.countTouches(Scene.Input, Scene.Options.IsTouchPlatform);
        for (int i = 0; i < count; i++)
        {
            Touch touch = touchJoystick.touchAt(Scene.Input, i);
            if (touch.Phase == TouchPhase.Began && !touching && !meansCanvas(touch.Position))
            {
                touching = true;
                (finger, pressedAt) = (touch.FingerId, touch.Position);
            }
            else if (touch.Phase == TouchPhase.Ended && touching && touch.FingerId == finger)
            {
                letGo();
                if (Vector2.Distance(pressedAt, touch.Position) < TapPixels && find(touch.Position) is { } place)
                {
                    Owner.places.checkExaminePlaceInfo(place.Transform);
                }
            }
        }

        turn(hand.read(Scene, Owner.input, touching));
    }

    internal void letGo()
    {
        touching = false;
        hand.letGo();
    }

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
