using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// The point and spot lights that matter in a view, those that shine brightest there first, and which of them reach a thing: only that
/// thing pays for them.
/// </summary>
internal sealed class Lamps
{
    /// <summary>As many as one surface takes.</summary>
    public const int MostOnSurface = 8;

    private const int Most = 64;
    private const float Strength = 3f;

    /// <summary>How much of a spot's width its soft edge takes.</summary>
    private const float SoftEdge = 0.15f;

    private readonly List<Lamp> lamps = [];

    public void Refresh(RenderingWorld world, in View view)
    {
        lamps.Clear();
        for (int i = 0; i < world.Lights.Count; i++)
        {
            Light light = world.Lights[i];
            Vector3 place = light.Transform.Position;
            if (light.Type != LightKind.Sun && light.Range > 0f && light.Intensity > 0f
                && view.Frustum.MaySee(new Bounds(place - new Vector3(light.Range), place + new Vector3(light.Range))))
            {
                lamps.Add(Lamp.Of(light, place, view.Eye));
            }
        }

        lamps.Sort(static (one, other) => other.Weight.CompareTo(one.Weight));
        if (lamps.Count > Most)
        {
            lamps.RemoveRange(Most, lamps.Count - Most);
        }
    }

    /// <summary>One bit for each lamp that reaches the box, the brightest ones up to what a surface takes.</summary>
    public ulong Reaching(in Bounds box)
    {
        ulong reaching = 0;
        int count = 0;
        for (int i = 0; i < lamps.Count && count < MostOnSurface; i++)
        {
            if (box.DistanceSquared(lamps[i].Place.AsVector3()) < lamps[i].Range * lamps[i].Range)
            {
                reaching |= 1UL << i;
                count++;
            }
        }

        return reaching;
    }

    public void Send(ulong reaching, ShaderProgram program)
    {
        Span<Vector4> places = stackalloc Vector4[MostOnSurface], colours = stackalloc Vector4[MostOnSurface], cones = stackalloc Vector4[MostOnSurface];
        int sent = 0;
        for (; reaching != 0; reaching &= reaching - 1, sent++)
        {
            Lamp lamp = lamps[BitOperations.TrailingZeroCount(reaching)];
            (places[sent], colours[sent], cones[sent]) = (lamp.Place, lamp.Colour, lamp.Cone);
        }

        program.Set("uLampPlaces", places[..sent]);
        program.Set("uLampColours", colours[..sent]);
        program.Set("uLampCones", cones[..sent]);
        program.SetWhole("uLampCount", sent);
    }

    /// <param name="Place">In w what turns a squared distance into the part of the range.</param>
    /// <param name="Cone">The spot's direction, the longer the harder its edge; in w where the edge is. Without direction all is inside.</param>
    private readonly record struct Lamp(Vector4 Place, Vector4 Colour, Vector4 Cone, float Range, float Weight)
    {
        public static Lamp Of(Light light, Vector3 place, Vector3 eye)
        {
            Vector4 cone = new(0f, 0f, 0f, 1f);
            if (light.Type == LightKind.Spot)
            {
                float half = Math.Clamp(light.Angle, 1f, 179f) * 0.5f * Maths.DegreesToRadians;
                float edge = MathF.Cos(half), inner = MathF.Cos(half * (1f - SoftEdge));
                cone = new Vector4(light.Transform.Forward, -edge) / MathF.Max(inner - edge, 1e-4f);
            }

            // What it lights near the eye counts, so it is as near as the rim of its light.
            float away = MathF.Max(Vector3.Distance(place, eye) - (light.Range * 0.5f), 1f);
            return new Lamp(
                new Vector4(place, 1f / (light.Range * light.Range)), light.Colour.ToLinear() * light.Intensity * Strength, cone, light.Range,
                light.Intensity * light.Range * light.Range / (away * away));
        }
    }
}
