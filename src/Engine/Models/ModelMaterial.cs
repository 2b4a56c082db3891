namespace Tarnwick.Engine;

/// <summary>How a surface of a model looks.</summary>
public sealed class ModelMaterial
{
    public string Name { get; init; } = "";

    public Colour Colour { get; init; } = Colour.White;

    /// <summary>Multiplied with the colour; null is white.</summary>
    public ModelTexture? Texture { get; init; }

    public Colour Glow { get; init; } = Colour.Black;

    /// <summary>0 is dull, 1 is bare metal.</summary>
    public float Metalness { get; init; }

    /// <summary>0 is a mirror, 1 is chalk.</summary>
    public float Roughness { get; init; } = 1f;

    /// <summary>Blends with what lies behind by its alpha.</summary>
    public bool IsTransparent { get; init; }

    /// <summary>Corners whose alpha lies below this aren't drawn; 0 draws all.</summary>
    public float AlphaCutoff { get; init; }

    /// <summary>Also seen from behind.</summary>
    public bool IsTwoSided { get; init; }
}
