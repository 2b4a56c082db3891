using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>What a camera sees in this frame. OpenGL's picture space suits the world's left-handed axes as they are.</summary>
internal readonly struct View
{
    /// <summary>A picture this many pixels high, or higher, shows everything in full.</summary>
    private const float FullHeight = 720f;

    /// <summary>Nobody misses what takes fewer pixels than this.</summary>
    private const float FewPixels = 2f;

    private readonly float zoom;

    /// <param name="pixels">Height of the picture.</param>
    public View(Camera camera, float pixels = FullHeight)
    {
        Transform place = camera.Transform;
        Camera = camera;
        Eye = place.Position;
        Forward = place.Forward;
        Matrix4x4 projection = camera.Projection;
        FromEye = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(place.Rotation)) * projection;
        Frustum = new Frustum(camera.WorldToPicture);
        IsMirrored = projection.M11 * projection.M22 < 0f;
        Layers = camera.Layers;

        SideUnit = place.Right;
        UpUnit = place.Up;

        // Without perspective all of the picture looks the same way.
        HasPerspective = projection.M34 != 0f;
        HasAir = HasPerspective && camera.Background != CameraBackground.Colour;
        zoom = MathF.Abs(projection.M22) * MathF.Min(pixels / FullHeight, 1f);
        Right = HasPerspective ? place.Right / projection.M11 : Vector3.Zero;
        Up = HasPerspective ? place.Up / projection.M22 : Vector3.Zero;
    }

    public Camera Camera { get; }

    public Vector3 Eye { get; }

    public Vector3 Forward { get; }

    /// <summary>The picture's x axis, of length 1.</summary>
    public Vector3 SideUnit { get; }

    /// <summary>The picture's y axis, of length 1.</summary>
    public Vector3 UpUnit { get; }

    /// <summary>From <see cref="Forward"/> to the picture's right edge.</summary>
    public Vector3 Right { get; }

    public Vector3 Up { get; }

    /// <summary>
    /// Into the picture, for places counted from the eye. Counted from the world's middle, those that lie far from it are too long for exact
    /// depths: what lies behind a board would flicker through it.
    /// </summary>
    public Matrix4x4 FromEye { get; }

    public Frustum Frustum { get; }

    /// <summary>Fronts look like backs, as in a picture that is drawn upside down.</summary>
    public bool IsMirrored { get; }

    public LayerMask Layers { get; }

    public bool HasPerspective { get; }

    /// <summary>What is far away pales; not on a map or a picture of things.</summary>
    public bool HasAir { get; }

    /// <summary>False for what it surely doesn't show, by its layer or its place.</summary>
    public bool MaySee(int layer, in Bounds box) => Layers.Contains(layer) && Frustum.MaySee(box);

    /// <summary>By which a sign turns to face whoever looks at this picture.</summary>
    public Quaternion TurnOf(Transform sign) => Rotation.Look(sign.Position - Eye, UpUnit) * Quaternion.Inverse(sign.Rotation);

    /// <summary>What is smaller than this from so far away isn't worth drawing.</summary>
    public float SmallestFrom(float distance) => HasPerspective ? distance * FewPixels * 2f / (FullHeight * zoom) : 0f;

    /// <summary>
    /// How much of the picture's height a thing takes, seen from its longest side; less in a low picture, which shows less of it.
    /// </summary>
    public float ShareOf(in Bounds box)
    {
        float longest = MathF.Max(box.Size.X, MathF.Max(box.Size.Y, box.Size.Z));
        return longest * 0.5f * zoom / (HasPerspective ? MathF.Max(Vector3.Distance(box.Centre, Eye), 0.1f) : 1f);
    }
}
