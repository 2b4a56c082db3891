namespace Tarnwick.Engine;

/// <summary>A coloured area with round corners, or a picture.</summary>
public sealed class Image : Graphic
{
    public Texture? Picture { get; set; }

    /// <summary>Radius of the corners in canvas units.</summary>
    public float Corner { get; set; }

    /// <summary>Width of the edge line; 0 is none.</summary>
    public float Border { get; set; }

    public Colour BorderColour { get; set; } = Colour.White;

    /// <summary>How much is shown, 0..1: for bars and dials.</summary>
    public float Fill { get; set; } = 1f;

    public FillDirection FillDirection { get; set; }
}
