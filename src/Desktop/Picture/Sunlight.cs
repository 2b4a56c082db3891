using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The light and air of a frame, as the shaders take them. Scenes that say nothing get a mild afternoon.</summary>
internal sealed class Sunlight
{
    private static readonly Atmosphere Mild = new();

    /// <summary>From anywhere towards the sun.</summary>
    public Vector3 Direction { get; private set; }

    public Vector3 Light { get; private set; }

    public Vector3 Sky { get; private set; }

    public Vector3 Haze { get; private set; }

    public Vector3 Ground { get; private set; }

    public float Ambient { get; private set; }

    public float HazeDensity { get; private set; }

    public float Exposure { get; private set; }

    public bool CastsShadow { get; private set; }

    public void Refresh(RenderingWorld world)
    {
        Direction = Vector3.Transform(-Vector3.UnitZ, Rotation.Euler(48f, -38f, 0f));
        Light = new Vector3(1.9f, 1.75f, 1.5f);
        CastsShadow = true;
        for (int i = 0; i < world.Lights.Count; i++)
        {
            Light light = world.Lights[i];
            if (light.Type == LightKind.Sun)
            {
                Direction = -light.Transform.Forward;
                Light = Colour(light.Colour) * light.Intensity * 2f;
                CastsShadow = light.CastsShadow;
                break;
            }
        }

        Atmosphere air = world.Atmosphere ?? Mild;
        Sky = Colour(air.SkyColour);
        Haze = Colour(air.HazeColour);
        Ground = Colour(air.GroundColour);
        Ambient = air.AmbientLight;
        HazeDensity = air.HazeDistance > 0f ? 1f / air.HazeDistance : 0f;
        Exposure = air.Exposure;
    }

    /// <summary>What holds for everything that is seen through the air.</summary>
    public void DescribeAir(ShaderProgram program, Vector3 eye)
    {
        program.Set("uEye", eye);
        program.Set("uHazeColour", Haze);
        program.Set("uHazeDensity", HazeDensity);
        program.Set("uExposure", Exposure);
        program.Set("uSunDirection", Direction);
        program.Set("uSunLight", Light);
    }

    private static Vector3 Colour(Colour colour)
    {
        Vector4 linear = colour.ToLinear();
        return new Vector3(linear.X, linear.Y, linear.Z);
    }
}
