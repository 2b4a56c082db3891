using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The ground that widgets stand on. It always shows at least <see cref="ReferenceSize"/> units in both directions:
/// what fits there fits on every screen.
/// </summary>
public sealed class Canvas : Component
{
    public CanvasMode Mode { get; set; }

    /// <summary>For <see cref="CanvasMode.Camera"/>.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The units that every screen has room for. In the world, the size of the board.</summary>
    public Vector2 ReferenceSize { get; set; } = new(1280f, 720f);

    /// <summary>Higher lies in front; between equals the later one.</summary>
    public int DrawOrder { get; set; }

    /// <summary>Pixels of one unit.</summary>
    public float Scale => MathF.Min(PixelArea.Width / ReferenceSize.X, PixelArea.Height / ReferenceSize.Y);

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
}
