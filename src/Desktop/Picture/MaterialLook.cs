/*
 * Translates a material into the flags, colours and numbers used for drawing, and keeps the result
 * with the material's own values. Of finds or makes the look there and calls Take only if the
 * version differs, so callers share one object that is rewritten in place; Keep gives a copy that
 * later changes don't reach. Take fills in the effects before it computes the key, as the key is
 * built from them.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>A material's values as the shaders take them. Made anew when the material changes.</summary>
internal sealed class MaterialLook
{
    private const float ShinyBelow = 0.6f;
    private const string BeamColour = "_TintColor";

    /// <summary>
    /// Differs from any version counted from 0 upwards, so that a new look is filled at its first
    /// use.
    /// </summary>
    private int version = -1;

    public SurfaceFeatures Features { get; private set; }

    public bool IsTransparent { get; private set; }

    /// <summary>Also seen from behind.</summary>
    public bool IsTwoSided { get; private set; }

    /// <summary>Nothing special: fit for merging with others.</summary>
    public bool IsPlain => !IsTransparent && OutlineWidth <= 0f && (Features & SurfaceFeatures.Dissolve) == 0;

    /// <summary>In metres; 0 has no line.</summary>
    public float OutlineWidth { get; private set; }

    public Vector3 OutlineColour { get; private set; }

    /// <summary>0 is whole, 1 is gone.</summary>
    public float DissolveAmount { get; private set; }

    /// <summary>Of the glowing edge; alpha is its strength.</summary>
    public Vector4 DissolveColour { get; private set; }

    public Texture? DissolveTexture { get; private set; }

    public Texture? Texture { get; private set; }

    public Vector4 TextureArea { get; private set; }

    public float Roughness { get; private set; }

    public Vector3 Glow { get; private set; }

    /// <summary>What roads on this ground are made of.</summary>
    public Vector3 WayColour { get; private set; }

    /// <summary>Linear.</summary>
    public Vector4 Colour { get; private set; }

    /// <summary>Equal for looks that differ in nothing but the colour, which travels with each instance.</summary>
    public int Key { get; private set; }

    public static MaterialLook Of(Material material)
    {
        MaterialValues values = material.Values;
        MaterialLook look = values.Drawn as MaterialLook ?? new MaterialLook();
        values.Drawn = look;
        if (look.version != values.Version)
        {
            look.version = values.Version;
            look.Take(material);
        }

        return look;
    }

    /// <summary>As it is now, whatever becomes of the material.</summary>
    public MaterialLook Keep() => (MaterialLook)MemberwiseClone();

    private void Take(Material material)
    {
        Shader shader = material.Shader;
        Texture = material.Texture;
        Roughness = Maths.Clamp01(material.Roughness);
        bool isLit = shader != Shader.Unlit && shader != Shader.UnlitTransparent && shader != Shader.Beam;
        // Roughness has to be clamped by now: a lit material at 0.5 is shiny, one at 0.6 is not,
        // and an unlit one never is. World texturing counts only where there is a texture.
        Features = (isLit ? SurfaceFeatures.Lit : 0) | (Texture != null ? SurfaceFeatures.Textured : 0)
            | (Texture != null && material.IsWorldTextured ? SurfaceFeatures.WorldTextured : 0)
            | (shader == Shader.Beam ? SurfaceFeatures.Additive : 0) | (shader == Shader.Dissolve ? SurfaceFeatures.Dissolve : 0)
            | (shader == Shader.Water ? SurfaceFeatures.Water : 0) | (shader == Shader.SkidMarks ? SurfaceFeatures.Decal : 0)
            | (isLit && Roughness < ShinyBelow ? SurfaceFeatures.Shiny : 0) | (material.WayColour != null ? SurfaceFeatures.Ways : 0);
        WayColour = Light((material.WayColour ?? default).Times(material.Colour));
        IsTransparent = shader.IsTransparent;
        IsTwoSided = shader == Shader.Dissolve || (IsTransparent && !isLit);
        TextureArea = new Vector4(material.TextureScale, material.TextureOffset.X, material.TextureOffset.Y);
        Glow = Light(material.Glow);
        TakeEffects(material);
        // A beam takes its colour from its own tint if the material has one; for other shaders
        // that value is ignored.
        Colour = (shader == Shader.Beam && material.Has(BeamColour) ? material.GetColour(BeamColour) : material.Colour).ToLinear();
        // Combine takes eight values at most, hence the second call inside. Colour is left out, so
        // that looks in different colours share a key. Transparency and two-sidedness need no
        // place of their own, as they follow from the shader.
        Key = HashCode.Combine(
            shader, Texture, TextureArea, Features, Roughness, Glow, DissolveAmount,
            HashCode.Combine(DissolveColour, DissolveTexture, OutlineWidth, OutlineColour, WayColour));
    }

    private static Vector3 Light(Colour colour) => colour.ToLinear().AsVector3();

    private void TakeEffects(Material material)
    {
        // Only the outline shader gets a line, even if another material carries a width; IsPlain
        // relies on the 0.
        OutlineWidth = material.Shader == Shader.Outline ? material.GetFloat("_Outline") : 0f;
        OutlineColour = Light(material.GetColour("_OutlineColor"));
        DissolveAmount = material.GetFloat("_Amount");
        float strength = material.Has("_DissolveColorAlpha") ? material.GetFloat("_DissolveColorAlpha") : 1f;
        Colour edge = material.Has("_DissolveColor") ? material.GetColour("_DissolveColor") : new Colour(1f, 0.55f, 0.15f);
        // The edge colour's own alpha is dropped. W is the strength times 4, so 0.5 gives 2, and a
        // material without a strength counts as 1 and gets 4.
        DissolveColour = edge.ToLinear() with { W = strength * 4f };
        DissolveTexture = material.GetTexture("_DissolveTexture");
    }
}
