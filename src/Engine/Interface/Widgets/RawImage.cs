namespace Tarnwick.Engine;

/// <summary>A texture as it is, such as what a camera sees right now; nothing is shown without one.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    internal override void Paint(PaintList list, Rectangle area)
    {
        if (Texture != null)
        {
            list.Picture(area, Colour, Texture, corner: 0f);
        }
    }
}
