using System.Numerics;

namespace Tarnwick.Desktop;

/// <summary>
/// The shaders for all kinds of surfaces, each compiled when first needed and told about a view when first used in it. Those that the first
/// shot would need come with the first picture: where no driver keeps them, that shot would stop the game for a third of a second.
/// </summary>
internal sealed class SurfacePrograms(Action<ShaderProgram> describeView) : IDisposable
{
    /// <summary>Fire at the muzzle, sparks and holes.</summary>
    private static readonly SurfaceFeatures[] Shots =
    [
        SurfaceFeatures.Textured, SurfaceFeatures.Additive, SurfaceFeatures.Additive | SurfaceFeatures.Textured,
        SurfaceFeatures.Lit | SurfaceFeatures.Decal, SurfaceFeatures.Lit | SurfaceFeatures.Decal | SurfaceFeatures.Textured,
    ];

    private readonly Dictionary<SurfaceFeatures, Entry> entries = [];
    private int view;

    /// <summary>Another camera, or another frame: each program learns anew what holds for all surfaces.</summary>
    public void BeginView() => view++;

    public ShaderProgram Use(SurfaceFeatures features)
    {
        if (!entries.TryGetValue(features, out Entry? entry))
        {
            Prepare(entries.Count == 0 ? Shots : []);
            Prepare(features);
            entry = entries[features];
        }

        entry.Program.Use();
        if (entry.View != view)
        {
            entry.View = view;
            describeView(entry.Program);
        }

        return entry.Program;
    }

    public void Dispose()
    {
        foreach (Entry entry in entries.Values)
        {
            entry.Program.Dispose();
        }
    }

    private void Prepare(params ReadOnlySpan<SurfaceFeatures> kinds)
    {
        foreach (SurfaceFeatures features in kinds)
        {
            Add(features);
            if ((features & SurfaceFeatures.Lit) != 0 && Lamps.DefinesFor(features).Length == 0)
            {
                // The muzzle's light will fall on it.
                Add(features | SurfaceFeatures.Lamps4);
            }
        }
    }

    private void Add(SurfaceFeatures features)
    {
        if (!entries.ContainsKey(features))
        {
            entries[features] = new Entry(Compile(features));
        }
    }

    private static ShaderProgram Compile(SurfaceFeatures features)
    {
        string defines = SunShadow.Defines + Rooms.Defines + Lamps.DefinesFor(features);
        foreach (SurfaceFeatures feature in Enum.GetValues<SurfaceFeatures>())
        {
            if (feature != SurfaceFeatures.None && features.HasFlag(feature))
            {
                defines += $"#define {feature.ToString().ToUpperInvariant()}\n";
            }
        }

        return new ShaderProgram(defines, "surface.vert", "air.glsl", "surface.frag");
    }

    private sealed class Entry(ShaderProgram program)
    {
        public ShaderProgram Program { get; } = program;

        public int View { get; set; } = -1;
    }
}
