namespace Tarnwick.Engine;

/// <summary>A texture as it is, such as what a camera sees right now; nothing is shown without one.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>Radius of the corners in canvas units; half the height of a square makes a circle.</summary>
    public float Corner { get; set; }

    /// <summary>What of the texture is shown: left, bottom, width and height, each 0..1. As with <see cref="Camera.Viewport"/>.</summary>
    public Rectangle Part { get; set; } = new(0f, 0f, 1f, 1f);

    internal override void Paint(PaintList list, Rectangle area)
    {
        if (Texture != null)
        {
            list.PartOfPicture(area, Colour, Texture, Corner, Part);
        }
    }
}
