using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The light and air of a frame, as the shaders take them. Scenes that say nothing get a mild afternoon.</summary>
internal sealed class Sunlight
{
    private const float SunStrength = 2.2f;

    private static readonly Atmosphere Mild = new();
    private static readonly Light Ordinary = new();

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
    public float Time { get; private set; }

    public void Refresh(RenderingWorld world, float time)
    {
        Time = time;
        Direction = Vector3.Transform(-Vector3.UnitZ, Rotation.Euler(48f, -38f, 0f));
        Light = Colour(Ordinary.Colour) * SunStrength;
        CastsShadow = true;
        for (int i = 0; i < world.Lights.Count; i++)
        {
            Light light = world.Lights[i];
            if (light.Type == LightKind.Sun)
            {
                Direction = -light.Transform.Forward;
                Light = Colour(light.Colour) * light.Intensity * SunStrength;
                CastsShadow = light.CastsShadow;
                break;
            }
        }

        Atmosphere air = world.Atmosphere ?? Mild;
        Sky = BeforeTone(Colour(air.SkyColour));
        Haze = BeforeTone(Colour(air.HazeColour));
        Ground = BeforeTone(Colour(air.GroundColour));
        SkyLight = Colour(Maths.Lerp(air.SkyColour, air.HazeColour, 0.6f)) * air.AmbientLight * 0.62f;
        GroundLight = Colour(air.GroundColour) * air.AmbientLight * 0.9f;
        Clouds = air.Clouds;
        HazeDensity = air.HazeDistance > 0f ? 1f / air.HazeDistance : 0f;
        Exposure = air.Exposure;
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
