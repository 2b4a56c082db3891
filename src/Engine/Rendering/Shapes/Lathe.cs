using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Turns a profile about the upright axis into a round solid.</summary>
/// <param name="corners">How many make it round; 0 chooses by its size.</param>
/// <param name="isCoarse">With half as many.</param>
internal sealed class Lathe(float width, float depth, int corners, bool isCoarse)
{
    private readonly MeshBuilder builder = new();
    private readonly int sides = Math.Max(
        3, (corners > 2 ? corners : Math.Clamp((int)(MathF.Sqrt(MathF.Max(width, depth)) * 20f) / 4 * 4, 12, 40)) / (isCoarse ? 2 : 1));
    private int ring = -1;
    private float along;
    private Vector2 last;

    /// <summary>Begins a part that shares no vertices with the one before: a hard edge.</summary>
    public void Break() => ring = -1;

    /// <summary>Adds the next ring of the profile.</summary>
    /// <param name="radius">As a part of half the width.</param>
    /// <param name="normal">Outwards and up.</param>
    public void Ring(float radius, float height, Vector2 normal)
    {
        var position = new Vector2(radius * width * 0.5f, height);
        along = ring < 0 ? 0f : along + Vector2.Distance(position, last);
        last = position;
        int first = -1;
        for (int i = 0; i <= sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / sides);
            var direction = new Vector3(sin / width, 0f, cos / depth);
            direction = direction.Normalized() * normal.X;
            int added = builder.Add(
                new Vector3(sin * radius * width * 0.5f, height, cos * radius * depth * 0.5f),
                direction with { Y = normal.Y },
                new Vector2(MathF.PI * width * i / sides, -along));
            first = first < 0 ? added : first;
        }

        for (int i = 0; i < sides && ring >= 0; i++)
        {
            builder.Quad(ring + i, ring + i + 1, first + i + 1, first + i);
        }

        ring = first;
    }

    /// <summary>A part of a rounded end, from one angle above the horizon to another.</summary>
    public void Curve(float height, float rise, float fromAngle, float toAngle, int steps)
    {
        for (int i = 0; i <= steps; i++)
        {
            (float sin, float cos) = MathF.SinCos(Maths.DegreesToRadians * (fromAngle + ((toAngle - fromAngle) * i / steps)));
            Ring(cos, height + (sin * rise), new Vector2(cos, sin));
        }
    }

    public Mesh ToMesh(string name) => builder.ToMesh(name);
}
