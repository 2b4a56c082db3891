/*
 * Turns the description of a simple shape into triangles. Build first makes size and bevel usable,
 * then picks a way: flat forms go straight into a MeshBuilder, forms with one cross-section become
 * an outline for Extrusion, and round ones a profile of rings on a Lathe. ShapeMeshes uses the
 * form as its key; IsCoarse counts in that equality, so coarse and fine meshes are kept apart.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>All that decides the triangles of a simple shape. Equal forms share one mesh.</summary>
/// <param name="Bevel">Width of the softened edges, in metres.</param>
/// <param name="Steps">Number of stairs, or of corners around a round shape; 0 chooses by its size.</param>
public readonly record struct ShapeForm(Shape Shape, Vector3 Size, float Bevel = 0f, int Steps = 0)
{
    /// <summary>With half the corners on curves, unless their number was chosen: for views from afar.</summary>
    internal bool IsCoarse { get; init; }

    /// <summary>Round and without any hollow.</summary>
    internal bool IsRound => Shape is Shape.Sphere or Shape.Cylinder or Shape.Capsule or Shape.Cone;

    /// <summary>
    /// Segments in a quarter turn, as at each end of a capsule; arches, and spheres without a
    /// chosen number, take twice as many for half a turn.
    /// </summary>
    private int CurveSteps => IsCoarse ? 4 : 8;

    /// <summary>A mistyped size must not fill the memory with stairs.</summary>
    private const int MostSteps = 500;

    private int LimitedSteps => Math.Min(Steps, MostSteps);

    internal Mesh? Build()
    {
        // Positive and at least a millimetre, as later steps divide by it: (-2, 0, 3) becomes (2,
        // 0.001, 3).
        Vector3 size = Vector3.Max(Vector3.Abs(Size), new Vector3(0.001f));
        Vector3 half = size * 0.5f;
        // Below the smallest half, so that opposite bevels of a box cannot meet: 2 by 1 by 4
        // allows 0.49.
        float bevel = Math.Clamp(Bevel, 0f, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.98f);
        string name = Shape.ToString();
        // The last arm takes Sphere, Cylinder, Capsule, Cone and Pipe. A new shape without an arm
        // of its own would come out as a cylinder.
        return Shape switch
        {
            Shape.Box => Extrusion.Build(
                name, [new(-half.X, -half.Y), new(half.X, -half.Y), new(half.X, half.Y), new(-half.X, half.Y)],
                size.Z, bevel, alongX: false),
            Shape.Ramp => Extrusion.Build(
                name, [new(-half.Z, -half.Y), new(half.Z, -half.Y), new(half.Z, half.Y)], size.X, bevel, alongX: true),
            Shape.Wedge => Extrusion.Build(
                name, [new(-half.X, -half.Y), new(half.X, -half.Y), new(0f, half.Y)], size.Z, bevel, alongX: false),
            Shape.Stairs => Extrusion.Build(name, StairOutline(half), size.X, bevel, alongX: true),
            Shape.Arch => Extrusion.Build(name, ArchOutline(half), size.Z, bevel, alongX: false),
            Shape.Plane => Plane(half),
            Shape.Panel => Panel(half),
            Shape.None => null,
            _ => Round(name, size, bevel),
        };
    }

    /// <summary>
    /// Texture coordinates are metres from the middle, so a larger plane does not stretch its
    /// texture.
    /// </summary>
    private static Mesh Plane(Vector3 half)
    {
        var builder = new MeshBuilder();
        builder.Quad(
            builder.Add(new Vector3(-half.X, 0f, -half.Z), Vector3.UnitY, new Vector2(-half.X, -half.Z)),
            builder.Add(new Vector3(-half.X, 0f, half.Z), Vector3.UnitY, new Vector2(-half.X, half.Z)),
            builder.Add(new Vector3(half.X, 0f, half.Z), Vector3.UnitY, new Vector2(half.X, half.Z)),
            builder.Add(new Vector3(half.X, 0f, -half.Z), Vector3.UnitY, new Vector2(half.X, -half.Z)));
        return builder.ToMesh(nameof(Shape.Plane));
    }

    /// <summary>
    /// Texture coordinates run from 0 to 1 at any size, so the picture stretches with the panel.
    /// </summary>
    private static Mesh Panel(Vector3 half)
    {
        var builder = new MeshBuilder();
        builder.Quad(
            builder.Add(new Vector3(-half.X, -half.Y, 0f), -Vector3.UnitZ, new Vector2(0f, 1f)),
            builder.Add(new Vector3(-half.X, half.Y, 0f), -Vector3.UnitZ, new Vector2(0f, 0f)),
            builder.Add(new Vector3(half.X, half.Y, 0f), -Vector3.UnitZ, new Vector2(1f, 0f)),
            builder.Add(new Vector3(half.X, -half.Y, 0f), -Vector3.UnitZ, new Vector2(1f, 1f)));
        return builder.ToMesh(nameof(Shape.Panel));
    }

    private Vector2[] ArchOutline(Vector3 half)
    {
        // A passage two thirds as wide as the wall, its round top leaving a fifth of a metre or more above.
        float radius = half.X * 0.66f;
        // Low walls have less of both, so that the passage always begins at the ground.
        float above = MathF.Min(MathF.Max(0.2f, half.Y * 0.15f), half.Y);
        // Round if the wall is tall enough, else flattened. At 4 wide and 3 high, radius and rise
        // are 1.32 and above is 0.225, so the curve springs at -0.045; at 1 high the rise is held
        // to 0.6.
        float rise = MathF.Min(radius, MathF.Min(half.Y * 1.2f, ((half.Y * 2f) - above) * 0.9f));
        float spring = half.Y - above - rise;
        // Counter-clockwise from the top left. The passage is a notch open to the ground, as
        // Extrusion takes a single outline without holes.
        var outline = new List<Vector2> { new(-half.X, half.Y), new(-half.X, -half.Y), new(-radius, -half.Y) };
        for (int i = 0; i <= CurveSteps * 2; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / (CurveSteps * 2));
            outline.Add(new Vector2(-radius * cos, spring + (rise * sin)));
        }

        outline.AddRange([new(radius, -half.Y), new(half.X, -half.Y), new(half.X, half.Y)]);
        return [.. outline];
    }

    private Vector2[] StairOutline(Vector3 half)
    {
        // With no number given, stairs are about 0.2 high: 3 metres give 15. Very low ones still
        // get one stair.
        int steps = Steps > 0 ? LimitedSteps : (int)Math.Clamp(MathF.Round(half.Y * 2f / 0.2f), 1f, MostSteps);
        var outline = new List<Vector2> { new(-half.Z, -half.Y), new(half.Z, -half.Y) };
        for (int i = steps; i > 0; i--)
        {
            // Parts of the half size, from -1 to 1. Of 4 stairs the highest lies at 1 and reaches
            // from z 1 back to 0.5; the next lies at 0.5. Going downwards keeps the outline
            // counter-clockwise.
            float top = ((float)i / steps * 2f) - 1f, back = ((i - 1f) / steps * 2f) - 1f;
            outline.Add(new Vector2(i == steps ? half.Z : half.Z * top, half.Y * top));
            outline.Add(new Vector2(half.Z * back, half.Y * top));
        }

        return [.. outline];
    }

    private Mesh Round(string name, Vector3 size, float bevel)
    {
        var lathe = new Lathe(size.X, size.Z, LimitedSteps, IsCoarse && Steps == 0);
        // Ring takes radii as parts of half the width: a bevel of 0.1 on a width of 2 pulls the
        // ring in to 0.9.
        float top = size.Y * 0.5f, edge = bevel / (size.X * 0.5f);
        Vector2 up = Vector2.UnitY, down = -Vector2.UnitY, outwards = Vector2.UnitX;
        switch (Shape)
        {
            case Shape.Sphere:
                // Half as many as the corners around, rounded up: 5 give 3. Below 3 the number
                // counts as not chosen, as in Lathe.
                int rings = Steps > 2 ? (LimitedSteps + 1) / 2 : CurveSteps * 2;
                for (int i = 0; i <= rings; i++)
                {
                    (float sin, float cos) = MathF.SinCos(MathF.PI * (((float)i / rings) - 0.5f));
                    // Dividing by the size gives the normal of a stretched sphere: 4 wide and 1
                    // high, it is (0.24, 0.97) at 45 degrees.
                    lathe.Ring(cos, sin * top, Vector2.Normalize(new Vector2(cos / size.X, sin / size.Y)));
                }

                break;
            case Shape.Capsule:
                float rise = MathF.Min(top, size.X * 0.5f);
                lathe.Curve(rise - top, rise, -90f, 0f, CurveSteps);
                // Without a Break before it, its first ring joins the lower end and so makes the
                // straight wall: width 1 and height 3 leave 2 metres between the curves.
                lathe.Curve(top - rise, rise, 0f, 90f, CurveSteps);
                break;
            case Shape.Cone:
                Vector2 slope = Vector2.Normalize(new Vector2(size.Y, size.X * 0.5f));
                lathe.Ring(0f, -top, down);
                lathe.Ring(1f, -top, down);
                // The rim is laid twice, because floor and side need different normals there.
                lathe.Break();
                lathe.Ring(1f, -top, slope);
                lathe.Ring(0f, top, slope);
                break;
            case Shape.Pipe:
                float hole = 0.8f;
                lathe.Ring(hole, -top, down);
                lathe.Ring(1f - edge, -top, down);
                lathe.Ring(1f, bevel - top, outwards);
                lathe.Ring(1f, top - bevel, outwards);
                lathe.Ring(1f - edge, top, up);
                lathe.Ring(hole, top, up);
                lathe.Break();
                lathe.Ring(hole, top, -outwards);
                lathe.Ring(hole, -top, -outwards);
                break;
            // Rings of radius 0 close the ends. Without a bevel the two rings at a rim coincide
            // but keep their own normals, which makes a hard edge without Break.
            default:
                lathe.Ring(0f, -top, down);
                lathe.Ring(1f - edge, -top, down);
                lathe.Ring(1f, bevel - top, outwards);
                lathe.Ring(1f, top - bevel, outwards);
                lathe.Ring(1f - edge, top, up);
                lathe.Ring(0f, top, up);
                break;
        }

        return lathe.ToMesh(name);
    }
}
