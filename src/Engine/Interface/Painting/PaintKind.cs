namespace Tarnwick.Engine;

public enum PaintKind
{
    /// <summary>A filled area with round corners.</summary>
    Box,

    /// <summary>Only the edge of one.</summary>
    Outline,

    Picture,

    /// <summary>What lies behind the area, softened; the colour lies over it.</summary>
    Blur,

    /// <summary>One line of text; the area is exactly as wide as it and as high as its letters' line.</summary>
    Letters,
}
