using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The point lights that matter in a view, and which of them reach a thing: only that thing pays for them.</summary>
internal sealed class Lamps
{
    /// <summary>As many as one surface takes.</summary>
    public const int MostOnSurface = 8;

    private const int Most = 64;
    private const float Strength = 3f;

    private readonly Vector4[] places = new Vector4[Most];
    private readonly Vector4[] colours = new Vector4[Most];
    private readonly float[] ranges = new float[Most];
    private int count;

    public void Refresh(RenderingWorld world, in Frustum frustum)
    {
        count = 0;
        for (int i = 0; i < world.Lights.Count && count < Most; i++)
        {
            Light light = world.Lights[i];
            Vector3 place = light.Transform.Position;
            if (light.Type == LightKind.Point && light.Range > 0f && light.Intensity > 0f
                && frustum.MaySee(new Bounds(place - new Vector3(light.Range), place + new Vector3(light.Range))))
            {
                places[count] = new Vector4(place, 1f / (light.Range * light.Range));
                colours[count] = light.Colour.ToLinear() * light.Intensity * Strength;
                ranges[count] = light.Range;
                count++;
            }
        }
    }

    /// <summary>One bit for each lamp that reaches the box.</summary>
    public ulong Reaching(in Bounds box)
    {
        ulong reaching = 0;
        for (int i = 0; i < count; i++)
        {
            if (box.DistanceSquared(new Vector3(places[i].X, places[i].Y, places[i].Z)) < ranges[i] * ranges[i])
            {
                reaching |= 1UL << i;
            }
        }

        return reaching;
    }

    public void Send(ulong reaching, ShaderProgram program)
    {
        Span<Vector4> sentPlaces = stackalloc Vector4[MostOnSurface], sentColours = stackalloc Vector4[MostOnSurface];
        int sent = 0;
        for (int i = 0; i < count && sent < MostOnSurface; i++)
        {
            if ((reaching & (1UL << i)) != 0)
            {
                sentPlaces[sent] = places[i];
                sentColours[sent] = colours[i];
                sent++;
            }
        }

        program.Set("uLampPlaces", sentPlaces[..sent]);
        program.Set("uLampColours", sentColours[..sent]);
        program.SetWhole("uLampCount", sent);
    }
}
