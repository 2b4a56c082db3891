using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A coloured area with round corners, or a picture.</summary>
public sealed class Image : Graphic, IContent
{
    private const string Softness = "_Size";
    private const float UsualSoftness = 4f;

    public Texture? Picture { get; set; }

    /// <summary>
    /// With the shader "Blur", the image softens what lies behind it as much as "_Size" says, under its own colour.
    /// Images share their material: a change shows on all.
    /// </summary>
    public Material? Material { get; set; }

    /// <summary>Radius of the corners in canvas units; half the height makes a pill or a circle.</summary>
    public float Corner { get; set; }

    /// <summary>Width of a line along the edge; 0 is none.</summary>
    public float Border { get; set; }

    public Colour BorderColour { get; set; } = Colour.White;

    /// <summary>How much is shown, 0..1: for bars and dials.</summary>
    public float Fill { get; set => field = Maths.Clamp01(value); } = 1f;

    public FillDirection FillDirection { get; set; }

    Vector2 IContent.Measure(float maxWidth) => Picture == null ? Vector2.Zero : new Vector2(Picture.Width, Picture.Height);

    internal override void Paint(PaintList list, Rectangle area)
    {
        if (Material?.Shader == Shader.Blur)
        {
            list.Blur(area, Material.Has(Softness) ? Material.GetFloat(Softness) : UsualSoftness);
        }

        Rectangle clip = list.Clip;
        float sweep = 1f;
        if (FillDirection == FillDirection.Clockwise)
        {
            sweep = Fill;
        }
        else if (Fill < 1f)
        {
            list.ClipTo(Part(area));
        }

        if (Picture != null)
        {
            list.Picture(area, Colour, Picture, Corner, sweep);
        }
        else
        {
            list.Box(area, Colour, Corner, sweep);
        }

        list.Clip = clip;
        if (Border > 0f)
        {
            list.Outline(area, BorderColour, Corner, Border);
        }
    }

    private Rectangle Part(Rectangle area) => FillDirection switch
    {
        FillDirection.FromRight => area with { X = area.X + (area.Width * (1f - Fill)), Width = area.Width * Fill },
        FillDirection.FromTop => area with { Y = area.Y + (area.Height * (1f - Fill)), Height = area.Height * Fill },
        FillDirection.FromBottom => area with { Height = area.Height * Fill },
        _ => area with { Width = area.Width * Fill },
    };
}
