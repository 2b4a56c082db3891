using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>A material's values as the shaders take them. Made anew when the material changes.</summary>
internal sealed class MaterialLook
{
    private const float ShinyBelow = 0.6f;

    private int version = -1;

    public SurfaceFeatures Features { get; private set; }

    public bool IsTransparent { get; private set; }

    /// <summary>Nothing special: fit for merging with others.</summary>
    public bool IsPlain => !IsTransparent;

    public Texture? Texture { get; private set; }

    public Vector4 TextureArea { get; private set; }

    public bool IsWorldTextured { get; private set; }

    public float Roughness { get; private set; }

    public Vector3 Glow { get; private set; }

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

    private void Take(Material material)
    {
        Shader shader = material.Shader;
        Texture = material.Texture;
        Roughness = Maths.Clamp01(material.Roughness);
        bool isLit = shader != Shader.Unlit && shader != Shader.UnlitTransparent && shader != Shader.Beam;
        Features = (isLit ? SurfaceFeatures.Lit : 0) | (Texture != null ? SurfaceFeatures.Textured : 0)
            | (isLit && Roughness < ShinyBelow ? SurfaceFeatures.Shiny : 0);
        IsTransparent = shader.IsTransparent;
        TextureArea = new Vector4(material.TextureScale, material.TextureOffset.X, material.TextureOffset.Y);
        IsWorldTextured = material.IsWorldTextured;
        Vector4 glow = material.Glow.ToLinear();
        Glow = new Vector3(glow.X, glow.Y, glow.Z);
        Colour = material.Colour.ToLinear();
        Key = HashCode.Combine(shader, Texture, TextureArea, IsWorldTextured, Roughness, Glow);
    }
}
