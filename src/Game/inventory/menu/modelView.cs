/*
 * Films a copy of a thing with a camera of its own, into a texture that a menu picture shows. It
 * needs begin first, which remembers the camera's view and sets up the texture; show then puts in
 * a model and a wanted view, and advance turns the model by the input and moves the view by one
 * frame's step. Held zoom, wheel notches and the wanted view all change the same camera angle,
 * where smaller means closer.
 */
namespace Tarnwick.Game;

/// <summary>Shows a thing as a model that players turn and look at more closely, in a picture on a menu.</summary>
[ActsOnce]
public abstract class modelView<TOwner> : ComponentPart<TOwner>
    where TOwner : Component
{
    private const int PictureWidth = 640;
    private const int PictureHeight = 480;

    /// <summary>Metres from what one player looks at to what his friend does: no camera sees both.</summary>
    private const float Apart = 50f;

    /// <summary>Degrees of the view for each notch of a mouse wheel.</summary>
    private const float Notch = 5f;

    public Camera? inventoryCamera;
    public Transform? lookObjectsPosition;

    /// <summary>Degrees for each unit of a look axis.</summary>
    public float rotationSpeed;

    /// <summary>Degrees of the view in a second.</summary>
    public float zoomSpeed;

    /// <summary>The narrowest view, for things without a range of their own.</summary>
    public float maxZoomValue;

    /// <summary>The widest.</summary>
    public float minZoomValue;

    private inventoryObject? shown;
    private float? wantedFieldOfView;
    private bool zoomingIn;
    private bool zoomingOut;
    private readonly turningHand hand = new();

    public SceneObject? objectInCamera { get; private set; }

    public bool enableRotation { get; private set; }

    public float originalFov { get; private set; }

    /// <summary>The view that fits what is shown.</summary>
    internal float usualFieldOfView => shown.OrNull() is { useZoomRange: true } own ? own.initialZoom : originalFov;

    /// <summary>
    /// The names run against the angle: the max value is the smallest number of degrees, the
    /// closest view, and the min value the largest.
    /// </summary>
    private (float Closest, float Widest) zoomRange =>
        shown.OrNull() is { useZoomRange: true } own ? (own.maxZoom, own.minZoom) : (maxZoomValue, minZoomValue);

    protected abstract RawImage? picture { get; }

    protected abstract playerInputManager? input { get; }

    /// <summary>A pointer holds the model.</summary>
    public void enableObjectRotation() => enableRotation = objectInCamera.IsAlive();

    public void disableObjectRotation()
    {
        enableRotation = false;
        hand.letGo();
    }

    public void zoomInEnabled() => setZoomIn(true);

    public void zoomInDisabled() => setZoomIn(false);

    public void zoomOutEnabled() => setZoomOut(true);

    public void zoomOutDisabled() => setZoomOut(false);

    public void destroyObjectInCamera()
    {
        objectInCamera.OrNull()?.Destroy();
        objectInCamera = null;
        shown = null;
    }

    /// <param name="player">His number.</param>
    internal void begin(int player = 1)
    {
        if (inventoryCamera.IsAlive())
        {
            if (inventoryCamera.Transform.Parent is { } stage && stage == lookObjectsPosition.OrNull()?.Parent)
            {
                // Player 1 stays, player 2 moves 50 metres and player 3 moves 100. Only a parent
                // shared by the camera and the model's place is moved, so that both keep their
                // distance; a second call would move it again.
                stage.Position += Vector3.Right * (Apart * (player - 1));
            }

            // Has to be read before switchCamera below, which sets the view back to this value.
            originalFov = inventoryCamera.FieldOfView;
            inventoryCamera.Target ??= new Texture(PictureWidth, PictureHeight) { Name = "closer look" };
            picture.OrNull()?.Texture = inventoryCamera.Target;
        }

        switchCamera(false);
    }

    internal void switchCamera(bool state)
    {
        destroyObjectInCamera();
        disableObjectRotation();
        zoomingIn = zoomingOut = false;
        setFieldOfView(originalFov);
        inventoryCamera.OrNull()?.Object.SetActive(state);
    }

    internal void showPicture(bool state) => picture.OrNull()?.Object.SetActive(state);

    internal void show(SceneObject? kind, inventoryObject? record)
    {
        destroyObjectInCamera();
        shown = record;
        if (kind.IsAlive() && lookObjectsPosition.IsAlive())
        {
            // A holder stands at the place and the copy hangs below it; turning the holder turns
            // the model about that point, wherever its own pivot is.
            objectInCamera = Scene.Create(kind.Name, lookObjectsPosition);
            SceneObject model = Scene.Copy(kind, objectInCamera.Transform);
            model.Transform.Rotation = model.Transform.LocalRotation;
            fit(model, objectInCamera.Transform.Position);
        }

        wantedFieldOfView = usualFieldOfView;
    }

    internal void setFieldOfView(float degrees)
    {
        wantedFieldOfView = null;
        inventoryCamera.OrNull()?.FieldOfView = degrees;
    }

    internal void advance()
    {
        turn(hand.read(Scene, input, enableRotation));
        if (!inventoryCamera.IsAlive())
        {
            return;
        }

        float step = zoomSpeed * Scene.Interface.FrameSeconds, now = inventoryCamera.FieldOfView;
        (float closest, float widest) = zoomRange;
        // If both directions are held, in wins. On release the view stays where it is, because
        // setFieldOfView cleared the wanted one.
        if (zoomingIn)
        {
            setFieldOfView(MathF.Max(closest, now - step));
        }
        else if (zoomingOut)
        {
            setFieldOfView(MathF.Min(widest, now + step));
        }
        else if (wantedFieldOfView is { } wanted)
        {
            // Set directly, because setFieldOfView would drop the wanted view after the first
            // step.
            inventoryCamera.FieldOfView = Maths.MoveTowards(now, wanted, step);
        }
    }

    protected void setZoomIn(bool state) => zoomingIn = state;

    protected void setZoomOut(bool state) => zoomingOut = state;

    protected void nudgeZoom(bool closer)
    {
        if (inventoryCamera.IsAlive())
        {
            (float closest, float widest) = zoomRange;
            // Counts from the view still being approached, so quick notches add up: from 60
            // degrees, two notches closer want 50, even if the camera has only reached 58.
            wantedFieldOfView = Maths.Clamp(
                (wantedFieldOfView ?? inventoryCamera.FieldOfView) + (closer ? -Notch : Notch), closest, widest);
        }
    }

    /// <summary>For a stick or keys that are held.</summary>
    internal void turnSteadily(Vector2 axes) => turn(turningHand.steadily(Scene, axes));

    /// <summary>The model's middle stands still while it turns, and a key looks as large as a rifle.</summary>
    private static void fit(SceneObject model, Vector3 place)
    {
        List<Renderer> parts = [];
        model.GetInChildren(parts);
        if (parts.Count == 0)
        {
            return;
        }

        Bounds bounds = parts[0].Bounds;
        foreach (Renderer part in parts)
        {
            bounds = bounds.Including(part.Bounds);
        }

        // Scales the box's diagonal to 1: a size of 2, 1, 2 has a diagonal of 3 and so a factor of
        // a third. The lower limit keeps a box without size from dividing by zero.
        float factor = 1f / MathF.Max(bounds.Size.Length(), 0.001f);
        model.Transform.LocalScale *= factor;
        // Scaling works about the pivot, so its offset from the centre shrinks by the same factor.
        // On one axis, with pivot 0, centre 0.6, factor 0.5 and place 10, the pivot goes to 9.7
        // and the centre to 10.
        model.Transform.Position = place + ((model.Transform.Position - bounds.Centre) * factor);
    }

    private void turn(Vector2 axes)
    {
        if (axes != Vector2.Zero && objectInCamera.IsAlive() && inventoryCamera.IsAlive())
        {
            // These are the camera's axes, not the model's, so a movement turns it the same way in
            // the picture however it lies already.
            objectInCamera.Transform.Turn(inventoryCamera.Transform.Up, -rotationSpeed * axes.X);
            objectInCamera.Transform.Turn(inventoryCamera.Transform.Right, rotationSpeed * axes.Y);
        }
    }
}
