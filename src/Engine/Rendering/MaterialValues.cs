using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a material looks like. Copies of a material share it until one of them is written to.</summary>
internal sealed class MaterialValues
{
    public MaterialValues()
    {
    }

    private MaterialValues(MaterialValues other)
    {
        Shader = other.Shader;
        TextureScale = other.TextureScale;
        TextureOffset = other.TextureOffset;
        IsWorldTextured = other.IsWorldTextured;
        Numbers = new Dictionary<string, Vector4>(other.Numbers);
        Textures = new Dictionary<string, Texture?>(other.Textures);
    }

    public Shader Shader { get; set; } = Shader.Lit;

    public Vector2 TextureScale { get; set; } = Vector2.One;

    public Vector2 TextureOffset { get; set; }

    public bool IsWorldTextured { get; set; }

    /// <summary>Floats, vectors and colours by name.</summary>
    public Dictionary<string, Vector4> Numbers { get; } = [];

    public Dictionary<string, Texture?> Textures { get; } = [];

    /// <summary>More than one material shows these values.</summary>
    public bool IsShared { get; set; }

    /// <summary>Counts up with each change.</summary>
    public int Version { get; set; }

    /// <summary>What the window worked out from these values.</summary>
    public object? Drawn { get; set; }

    public MaterialValues Copy() => new(this);
}
