using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The light and air of a frame, as the shaders take them. Scenes that say nothing get a mild afternoon.</summary>
internal sealed class Sunlight
{
    private const float SunStrength = 2.2f;

    /// <summary>Two thirds of a change are over after so many seconds: day turns to dusk as one watches, not from one frame to the next.</summary>
    private const float Twilight = 0.45f;

    /// <summary>A level has its own light from its first picture on, and a loaded one the light in which it was saved.</summary>
    private const float Beginning = 0.5f;

    /// <summary>Nobody looked for so long, and so saw nothing change.</summary>
    private const float Absence = 0.6f;

    private static readonly Atmosphere Mild = new();
    private static readonly Light Ordinary = new();
    private static readonly Vector3 MildDirection = Vector3.Transform(-Vector3.UnitZ, Rotation.Euler(48f, -38f, 0f));

    /// <summary>Of the level that was seen last.</summary>
    private Component? source;

    /// <summary>From anywhere towards the sun.</summary>
    public Vector3 Direction { get; private set; }

    public Vector3 Light { get; private set; }

    /// <summary>As the eye sees it; what it throws on things is <see cref="SkyLight"/>.</summary>
    public Vector3 Sky { get; private set; }

    public Vector3 Haze { get; private set; }

    public Vector3 Ground { get; private set; }

    public Vector3 SkyLight { get; private set; }

    public Vector3 GroundLight { get; private set; }

    public float Clouds { get; private set; }

    public float HazeDensity { get; private set; }

    public float Exposure { get; private set; }

    public bool CastsShadow { get; private set; }

    /// <summary>Game seconds, for wind and waves.</summary>
    public float Time { get; private set; } = float.PositiveInfinity;

    public void Refresh(RenderingWorld world, float time)
    {
        float passed = time - Time;
        bool isNew = time < Beginning || passed is < 0f or > Absence || (source != null && !source.IsAlive());
        float part = isNew ? 1f : 1f - MathF.Exp(-passed / Twilight);
        Time = time;
        Light? sun = FindSun(world);
        source = sun ?? (Component?)world.Atmosphere;
        FollowSun(sun, part);
        FollowAir(world.Atmosphere ?? Mild, part);
    }

    /// <summary>What holds for everything that is seen through the air.</summary>
    public void DescribeAir(ShaderProgram program, in View view)
    {
        program.Set("uEye", view.Eye);
        program.Set("uHazeColour", Haze);
        program.Set("uHazeDensity", view.HasAir ? HazeDensity : 0f);
        program.Set("uExposure", Exposure);
        program.Set("uSunDirection", Direction);
        program.Set("uSunLight", Light);
    }

    private static Light? FindSun(RenderingWorld world)
    {
        for (int i = 0; i < world.Lights.Count; i++)
        {
            if (world.Lights[i].Type == LightKind.Sun)
            {
                return world.Lights[i];
            }
        }

        return null;
    }

    private void FollowSun(Light? sun, float part)
    {
        Vector3 direction = sun == null ? MildDirection : -sun.Transform.Forward, between = Vector3.Lerp(Direction, direction, part);
        Direction = between.LengthSquared() > 0.01f ? Vector3.Normalize(between) : direction;
        Light = Vector3.Lerp(Light, Colour((sun ?? Ordinary).Colour) * (sun ?? Ordinary).Intensity * SunStrength, part);
        CastsShadow = (sun ?? Ordinary).CastsShadow;
    }

    private void FollowAir(Atmosphere air, float part)
    {
        Sky = Vector3.Lerp(Sky, BeforeTone(Colour(air.SkyColour)), part);
        Haze = Vector3.Lerp(Haze, BeforeTone(Colour(air.HazeColour)), part);
        Ground = Vector3.Lerp(Ground, BeforeTone(Colour(air.GroundColour)), part);
        SkyLight = Vector3.Lerp(SkyLight, Colour(Maths.Lerp(air.SkyColour, air.HazeColour, 0.6f)) * air.AmbientLight * 0.62f, part);
        GroundLight = Vector3.Lerp(GroundLight, Colour(air.GroundColour) * air.AmbientLight * 0.9f, part);
        Clouds = float.Lerp(Clouds, air.Clouds, part);
        HazeDensity = float.Lerp(HazeDensity, air.HazeDistance > 0f ? 1f / air.HazeDistance : 0f, part);
        Exposure = float.Lerp(Exposure, air.Exposure, part);
    }

    private static Vector3 Colour(Colour colour) => colour.ToLinear().AsVector3();

    /// <summary>Undoes the tone curve of the shaders, so that a sky shows the very colours it was given.</summary>
    private static Vector3 BeforeTone(Vector3 shown) => new(BeforeTone(shown.X), BeforeTone(shown.Y), BeforeTone(shown.Z));

    private static float BeforeTone(float shown)
    {
        const float rise = 0.12f, fall = 0.62f, knee = 0.75f, rest = 1f - knee;

        // The last step to full brightness takes many times as much light. A thin haze of that would dye all that it covers: a valley full
        // of orange haze was red on red.
        const float brightest = 0.7f;
        if (shown > knee)
        {
            float over = MathF.Min(shown - knee, rest * brightest);
            shown = knee + (rest * over / (rest - over));
        }

        float half = (1f - (fall * shown)) * 0.5f;
        return (MathF.Sqrt((half * half) + (rise * shown)) - half) / rise;
    }
}
