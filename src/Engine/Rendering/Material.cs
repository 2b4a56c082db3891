using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The look of a surface: a shader and the values it reads by name. Those it does not know are kept for the next shader.
/// </summary>
public sealed partial class Material
{
    private const string ColourName = "_Color";
    private const string TextureName = "_MainTex";
    private const string RoughnessName = "_Roughness";
    private const string GlowName = "_EmissionColor";
    private const string WayColourName = "_WayColor";

    private MaterialValues values;

    public Material()
        : this(Shader.Lit)
    {
    }

    public Material(Shader shader)
    {
        values = new MaterialValues { Shader = shader };
        Colour = Colour.White;
    }

    private Material(Material other)
    {
        Name = other.Name;
        Surface = other.Surface;
        values = other.values;
        values.IsShared = true;
    }

    public string Name { get; set; } = "";

    /// <summary>
    /// What a thing of this look is made of, by a name that the game understands: how it sounds and what hits leave on it.
    /// </summary>
    public string Surface { get; set; } = "";

    public Shader Shader
    {
        get => values.Shader;
        set => Writable().Shader = value;
    }

    /// <summary>"_Color"; its alpha counts with transparent shaders.</summary>
    public Colour Colour
    {
        get => GetColour(ColourName);
        set => SetColour(ColourName, value);
    }

    /// <summary>0 shines like polished metal, 1 is chalk.</summary>
    public float Roughness
    {
        get => Has(RoughnessName) ? GetFloat(RoughnessName) : 0.8f;
        set => SetFloat(RoughnessName, value);
    }

    /// <summary>Light of its own, added whatever falls on it.</summary>
    public Colour Glow
    {
        get => GetColour(GlowName);
        set => SetColour(GlowName, value);
    }

    /// <summary>"_MainTex", multiplied with the colour.</summary>
    public Texture? Texture
    {
        get => GetTexture(TextureName);
        set => SetTexture(TextureName, value);
    }

    /// <summary>"_Outline": the width in metres of the line that the outline shader draws.</summary>
    public float OutlineWidth
    {
        get => GetFloat("_Outline");
        set => SetFloat("_Outline", value);
    }

    /// <summary>"_OutlineColor".</summary>
    public Colour OutlineColour
    {
        get => GetColour("_OutlineColor");
        set => SetColour("_OutlineColor", value);
    }

    /// <summary>"_TintColor": the light that the beam shader adds.</summary>
    public Colour BeamColour
    {
        get => GetColour("_TintColor");
        set => SetColour("_TintColor", value);
    }

    /// <summary>"_Amount": how much the dissolve shader has eaten, 0..1.</summary>
    public float Dissolved
    {
        get => GetFloat("_Amount");
        set => SetFloat("_Amount", value);
    }

    /// <summary>How often the texture repeats.</summary>
    public Vector2 TextureScale
    {
        get => values.TextureScale;
        set => Writable().TextureScale = value;
    }

    public Vector2 TextureOffset
    {
        get => values.TextureOffset;
        set => Writable().TextureOffset = value;
    }

    /// <summary>The texture lies in the world, so that neighbours continue each other's pattern. Not for what moves.</summary>
    public bool IsWorldTextured
    {
        get => values.IsWorldTextured;
        set => Writable().IsWorldTextured = value;
    }

    /// <summary>For ground with roads, whose corners tell where they run.</summary>
    internal Colour? WayColour
    {
        get => Has(WayColourName) ? GetColour(WayColourName) : null;
        set => SetColour(WayColourName, value ?? default);
    }

    internal MaterialValues Values => values;

    /// <summary>The renderer that has this material for itself.</summary>
    internal Renderer? Owner { get; init; }

    public bool Has(string name) => values.Numbers.ContainsKey(name) || values.Textures.ContainsKey(name);

    /// <summary>0 if the material has no such value.</summary>
    public float GetFloat(string name) => GetVector(name).X;

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0f, 0f, 0f));

    public Colour GetColour(string name) => new(GetVector(name));

    public void SetColour(string name, Colour value) => SetVector(name, value.Channels);

    public Vector4 GetVector(string name) => values.Numbers.GetValueOrDefault(name);

    public void SetVector(string name, Vector4 value) => Writable().Numbers[name] = value;

    public Texture? GetTexture(string name) => values.Textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? value) => Writable().Textures[name] = value;

    /// <summary>The same look in a material of its own.</summary>
    public Material Copy() => new(this);

    internal Material CopyFor(Renderer owner) => new(this) { Owner = owner };

    private MaterialValues Writable()
    {
        if (values.IsShared)
        {
            values = values.Copy();
        }

        values.Version++;
        return values;
    }
}
