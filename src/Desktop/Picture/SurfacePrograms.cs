using System.Numerics;

namespace Tarnwick.Desktop;

/// <summary>The shaders for all kinds of surfaces, each compiled when first needed and told about a view when first used in it.</summary>
internal sealed class SurfacePrograms(Action<ShaderProgram> describeView) : IDisposable
{
    private readonly Dictionary<SurfaceFeatures, Entry> entries = [];
    private int view;

    /// <summary>Another camera, or another frame: each program learns anew what holds for all surfaces.</summary>
    public void BeginView() => view++;

    public ShaderProgram Use(SurfaceFeatures features)
    {
        if (!entries.TryGetValue(features, out Entry? entry))
        {
            entries[features] = entry = new Entry(Compile(features));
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
