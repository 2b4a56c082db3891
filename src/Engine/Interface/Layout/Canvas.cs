using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The ground that widgets stand on. It always shows at least <see cref="ReferenceSize"/> units in both directions:
/// what fits there fits on every screen.
/// </summary>
[Order(-1000)]
public sealed class Canvas : Component
{
    /// <summary>How finely a board in the world is drawn.</summary>
    private const float WorldPixelsPerUnit = 2f;

    private readonly List<RayHit> between = [];

    public CanvasMode Mode { get; set; }

    /// <summary>For <see cref="CanvasMode.Camera"/>.</summary>
    public Camera? Camera { get; set; }

    /// <summary>
    /// The units that every screen has room for. In the world, the size of the board; its object's scale makes metres of them.
    /// </summary>
    public Vector2 ReferenceSize { get; set; } = new(1280f, 720f);

    /// <summary>
    /// Instead of <see cref="ReferenceSize"/> where the picture is taller than wide, as on a phone held upright or in half of a
    /// screen: fewer units make all larger. Zero for the same.
    /// </summary>
    public Vector2 UprightReferenceSize { get; set; }

    /// <summary>Higher lies in front; between equals the later one.</summary>
    public int DrawOrder { get; set; }

    /// <summary>As <see cref="Renderer.Turntable"/>, for boards in the world.</summary>
    [NotLevelData]
    public Transform? Turntable { get; set; }

    /// <summary>Pixels of one unit.</summary>
    public float Scale => Mode == CanvasMode.World ? WorldPixelsPerUnit
        : MathF.Max(0.01f, MathF.Min(PixelArea.Width / Room.X, PixelArea.Height / Room.Y));

    /// <summary>Width and height in units.</summary>
    public Vector2 Size => Mode == CanvasMode.World ? ReferenceSize : new Vector2(PixelArea.Width, PixelArea.Height) / Scale;

    /// <summary>The part of the picture it covers.</summary>
    public Rectangle PixelArea
    {
        get
        {
            Vector2 screen = Scene.Screen.Size;
            Rectangle part = Mode == CanvasMode.Camera && Camera.IsAlive() ? Camera.Viewport : new Rectangle(0f, 0f, 1f, 1f);
            return new Rectangle(part.X * screen.X, part.Y * screen.Y, part.Width * screen.X, part.Height * screen.Y);
        }
    }

    private Vector2 Room =>
        UprightReferenceSize != Vector2.Zero && PixelArea.Height > PixelArea.Width ? UprightReferenceSize : ReferenceSize;

    /// <summary>The box around a board in the world, however it is turned.</summary>
    internal Bounds Bounds
    {
        get
        {
            var reach = new Vector3((ReferenceSize * new Vector2(Transform.Scale.X, Transform.Scale.Y)).Length() * 0.5f);
            return new Bounds(Transform.Position - reach, Transform.Position + reach);
        }
    }

    /// <summary>
    /// The point of the world that a pixel of the screen shows on this canvas, or null beside or behind a board in the world.
    /// </summary>
    internal Vector3? Project(Vector2 pixel)
    {
        if (Mode != CanvasMode.World)
        {
            return PixelArea.Contains(pixel) ? new Vector3(pixel, 0f) : null;
        }

        if (EyeAt(pixel) is not { } eye)
        {
            return null;
        }

        Ray ray = eye.RayThrough(pixel);
        Vector3 forward = Transform.Forward;
        float distance = Vector3.Dot(Transform.Position - ray.Origin, forward) / Vector3.Dot(ray.Direction, forward);
        return distance > 0f && float.IsFinite(distance) ? ray.Origin + (ray.Direction * distance) : null;
    }

    /// <summary>
    /// The pixel of the screen at which a point of this canvas is seen, or null for a board in the world that lies behind the camera.
    /// </summary>
    /// <param name="point">In the world.</param>
    /// <param name="own">Of the player who looks; null for everybody. A board in the world that only others see is nowhere for him.</param>
    internal Vector2? ToScreen(Vector3 point, Canvas? own)
    {
        if (Mode != CanvasMode.World)
        {
            return new Vector2(point.X, point.Y);
        }

        // Of several players at one screen, the one who looks at it.
        for (int i = 0; i < Scene.Rendering.Cameras.Count; i++)
        {
            Camera camera = Scene.Rendering.Cameras[i];
            if (camera.ToScreen(point) is { Z: > 0f } seen && new Vector2(seen.X, seen.Y) is var pixel
                && EyeAt(pixel) == camera && own?.PixelArea.Contains(pixel) != false)
            {
                return pixel;
            }
        }

        return null;
    }

    /// <summary>A wall or a closed door stands between a board in the world and who looks at this point of it.</summary>
    internal bool IsHidden(Vector2 pixel, Vector3 point)
    {
        const float Gap = 0.02f;
        if (Mode != CanvasMode.World || EyeAt(pixel) is not { } eye)
        {
            return false;
        }

        Vector3 way = point - eye.Transform.Position;
        float distance = way.Length() - Gap;
        if (distance <= 0f)
        {
            return false;
        }

        Scene.Physics.RayCastAll(eye.Transform.Position, way.Normalized(), between, distance, eye.Layers);
        foreach (RayHit hit in between)
        {
            if (hit.Collider.IsFirm)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// The pixel of this canvas at a point of the world: of the screen, or for a board in the world counted from its middle.
    /// </summary>
    internal Vector2 ToPixel(Vector3 point)
    {
        Vector3 position = Mode == CanvasMode.World ? Transform.ToLocalPoint(point) * WorldPixelsPerUnit : point;
        return new Vector2(position.X, position.Y);
    }

    /// <summary>
    /// How far a step in the world leads over the picture. Taken between two points it would be rough far from the world's middle, where
    /// upright words on small boards then seem to lean.
    /// </summary>
    internal Vector2 ToPixels(Vector3 step)
    {
        if (Mode == CanvasMode.World)
        {
            Vector3 scale = Transform.Scale;
            step = Transform.ToLocalDirection(step) * WorldPixelsPerUnit;
            return new Vector2(scale.X == 0f ? 0f : step.X / scale.X, scale.Y == 0f ? 0f : step.Y / scale.Y);
        }

        return new Vector2(step.X, step.Y);
    }

    internal override void OnAttaching() => Object.GetOrAdd<Element>();

    protected internal override void OnCreate() => Arrange();

    protected internal override void OnEnable() => Scene.Interface.Add(this);

    protected internal override void OnDisable() => Scene.Interface.Remove(this);

    /// <summary>Places everything on it. Hidden elements follow only when the canvas itself changed.</summary>
    internal void Arrange()
    {
        Transform.IsFree = Mode != CanvasMode.World;
        if (Mode != CanvasMode.World)
        {
            Transform.LocalPosition = new Vector3(PixelArea.Centre, 0f);
            Transform.LocalRotation = Quaternion.Identity;
            Transform.LocalScale = new Vector3(Scale);
        }

        Object.Element?.Place();

        ArrangeBelow(Transform);
    }

    /// <summary>Who looks at a board in the world.</summary>
    private Camera? EyeAt(Vector2 pixel) =>
        Camera.OrNull() ?? Scene.Rendering.CameraAt(pixel, Scene.Screen.Size) ?? Scene.Rendering.MainCamera;

    private static void ArrangeBelow(Transform transform)
    {
        List<Transform> children = transform.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].IsActive)
            {
                children[i].Object.Element?.Place();
            }
        }

        var arranger = transform.Object.Arranger;
        arranger?.Arrange();
        var list = arranger as LayoutList;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].IsActive && LayoutList.Shows(list, children[i]) && children[i].Object.Canvas == null)
            {
                ArrangeBelow(children[i]);
            }
        }
    }
}
