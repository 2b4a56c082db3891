namespace Tarnwick.Engine;

/// <summary>A texture as it is, such as what a camera sees right now; nothing is shown without one.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>Radius of the corners in canvas units; half the height of a square makes a circle.</summary>
    public float Corner { get; set; }

    internal override void Paint(PaintList list, Rectangle area)
    {
        if (Texture != null)
        {
            list.Picture(area, Colour, Texture, Corner);
        }
    }
}
