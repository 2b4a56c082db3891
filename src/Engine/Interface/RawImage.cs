namespace Tarnwick.Engine;

/// <summary>A texture as it is, such as what a camera sees right now; nothing is shown without one.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }
}
