using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A view of the scene along the object's z axis, on the screen or into a texture.</summary>
public sealed partial class Camera : Component
{
    /// <summary>From the bottom to the top of the picture, in degrees: 1 to 179.</summary>
    public float FieldOfView { get; set => field = Maths.Clamp(value, 1f, 179f); } = 60f;

    /// <summary>
    /// A picture that is narrower than this, such as half a screen, shows more above and below instead of less at its sides. 0 for never.
    /// </summary>
    public float LeastAspect { get; set; }

    /// <summary>The part of the picture it fills: left, bottom, width and height, each 0..1.</summary>
    public Rectangle Viewport { get; set; } = new(0f, 0f, 1f, 1f);

    /// <summary>Objects on other layers are not drawn.</summary>
    public LayerMask Layers { get; set; } = LayerMask.Everything;

    /// <summary>Without perspective; <see cref="HalfHeight"/> then tells how much it shows.</summary>
    public bool IsOrthographic { get; set; }

    /// <summary>Metres from the centre of the picture to its top, when orthographic.</summary>
    public float HalfHeight { get; set; } = 5f;

    public float Near { get; set; } = 0.1f;

    public float Far { get; set; } = 1000f;

    /// <summary>Lower draws first; between equals the older one does.</summary>
    public int DrawOrder { get; set; }

    public CameraBackground Background { get; set; }

    public Colour BackgroundColour { get; set; } = Colour.Black;

    /// <summary>
    /// Whom the picture is about, and how many metres round him belong to it: what fades before him opens there, and stays a thing at its
    /// edges. Null: all of a thing fades alike.
    /// </summary>
    [NotLevelData]
    [BeginsAnew("follows whoever is looked at")] public (Vector3 Middle, float Reach)? Subject { get; set; }

    /// <summary>
    /// Somebody plays by this picture: what hides him fades, see <see cref="Renderer.OpacityInTheWay"/>. Films, photos and maps show
    /// everything as it is.
    /// </summary>
    [NotLevelData]
    public bool LooksPastThings { get; set; }

    /// <summary>Draws into this texture instead of the screen.</summary>
    public Texture? Target { get; set; }

    /// <summary>Width divided by height of what it draws.</summary>
    public float Aspect
    {
        get
        {
            Vector2 size = PictureSize * new Vector2(Viewport.Width, Viewport.Height);
            return size.X > 0f && size.Y > 0f ? size.X / size.Y : 1f;
        }
    }

    /// <summary>
    /// See <see cref="Engine.Projection"/>. Follows from the other values until it is written.
    /// </summary>
    public Matrix4x4 Projection
    {
        get => OwnProjection ?? MakeProjection();
        set => OwnProjection = value;
    }

    /// <summary>The written projection, if any.</summary>
    internal Matrix4x4? OwnProjection { get; set; }

    private Vector2 PictureSize => Target is { } target ? new Vector2(target.Width, target.Height) : Scene.Screen.Size;

    /// <summary>
    /// Draws what this camera sees once, at the given size, whether it is enabled or not. Without a window the picture is black.
    /// </summary>
    public Picture TakePicture(int width, int height) =>
        Scene.Rendering.TakePicture?.Invoke(this, width, height) ?? new Picture(width, height, new byte[width * height * 3]);

    /// <summary>
    /// Takes the field of view so many degrees nearer to a wanted one, or as near as it goes. True once it is there.
    /// </summary>
    public bool Approach(float wanted, float change)
    {
        float before = FieldOfView;
        FieldOfView = wanted;
        float end = FieldOfView;
        FieldOfView = Maths.MoveTowards(before, end, change);
        return FieldOfView == end;
    }

    protected internal override (string Field, string Text)? FindMistake() =>
        Near >= Far ? ("near", $"is {Near}, but `far` only {Far}: it would see nothing") : null;

    protected internal override void OnEnable() => Scene.Rendering.Add(this);

    protected internal override void OnDisable() => Scene.Rendering.Remove(this);

    private Matrix4x4 MakeProjection()
    {
        float aspect = Aspect;
        return IsOrthographic
            ? Engine.Projection.Orthographic(-HalfHeight * aspect, HalfHeight * aspect, -HalfHeight, HalfHeight, Near, Far)
            : Engine.Projection.Perspective(Widen(aspect), aspect, Near, Far);
    }

    private float Widen(float aspect) => aspect >= LeastAspect ? FieldOfView
        : 2f * Maths.RadiansToDegrees * MathF.Atan(MathF.Tan(FieldOfView * 0.5f * Maths.DegreesToRadians) * LeastAspect / aspect);
}
