using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One thing to draw. Lengths are pixels, y up.</summary>
public readonly record struct PaintItem(PaintKind Kind, Rectangle Area, Colour Colour)
{
    /// <summary>
    /// Leads from the area's space to the picture, for turned elements. The identity for upright ones, whose areas lie on whole pixels.
    /// </summary>
    public Matrix3x2 Turn { get; init; } = Matrix3x2.Identity;

    /// <summary>Nothing shows outside of it.</summary>
    public Rectangle Clip { get; init; }

    /// <summary>Radius of the corners.</summary>
    public float Corner { get; init; }

    /// <summary>Width of an outline, inwards.</summary>
    public float Line { get; init; }

    /// <summary>How soft a blur is; 4 leaves only large shapes.</summary>
    public float Softness { get; init; }

    public Texture? Texture { get; init; }

    /// <summary>What of the texture fills the area: left, bottom, width and height, each 0..1.</summary>
    public Rectangle Part { get; init; } = new(0f, 0f, 1f, 1f);

    /// <summary>How much of a box or picture shows, 0..1, clockwise from the top; 1 is all.</summary>
    public float Sweep { get; init; } = 1f;

    /// <summary>The whole text; only the letters from <see cref="Start"/> on, so many as <see cref="Length"/>, are drawn here.</summary>
    public string Text { get; init; } = "";

    public int Start { get; init; }

    public int Length { get; init; }

    public FontFace? Face { get; init; }

    /// <summary>Whose look it is.</summary>
    public SceneObject? Source { get; init; }
}
