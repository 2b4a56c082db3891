/*
 * Collects a mesh in two growing lists: corners with normal and paint, and indices into them. Box
 * is a Cut of a rectangle. Cut, Ring and the ends of Rod go through Face, which works out a flat
 * normal and drops triangles without area, while Rod adds its sides itself with round normals. The
 * shaping methods append and return the same solid, so calls chain; shapes may overlap, and
 * nothing is joined or cut away.
 */
using System.Numerics;

namespace Tarnwick.Things;

/// <summary>Painted triangles with hard edges, in metres: x right, y up, z ahead.</summary>
internal sealed class Solid
{
    /// <summary>
    /// Face adds three corners of its own for a triangle, so neighbouring faces keep separate
    /// normals and the edge between them looks hard. Triangles holds positions in this list, so
    /// entries must not be removed or reordered.
    /// </summary>
    public List<(Vector3 Point, Vector3 Normal, Paint Paint)> Corners { get; } = [];

    /// <summary>Three corners a triangle, clockwise when seen from outside.</summary>
    public List<int> Triangles { get; } = [];

    /// <summary>A block with softened edges.</summary>
    public Solid Box(Paint paint, Vector3 centre, Vector3 size, float edge = 0.004f)
    {
        // The rectangle runs bottom back, bottom front, top front, top back: the anticlockwise
        // order that Cut needs. The edge must stay below half the height and half the depth, or
        // Shrink pushes opposite corners past each other; very thin boxes therefore pass 0.
        float y = size.Y / 2f, z = size.Z / 2f;
        return Cut(paint, centre.X, size.X, edge,
            [new(centre.Z - z, centre.Y - y), new(centre.Z + z, centre.Y - y),
                new(centre.Z + z, centre.Y + y), new(centre.Z - z, centre.Y + y)]);
    }

    /// <summary>
    /// A plate cut along an outline as seen from the side, (ahead, up), counted from the bottom forward and back over the top.
    /// </summary>
    public Solid Cut(Paint paint, float x, float wide, float edge, params Vector2[] outline)
    {
        Vector2[] inner = Shrink(outline, edge);
        // The full outline reaches out to rim and the shrunken one lies at side, which leaves a
        // slope between them. With wide 0.012 and edge 0.002, side is 0.006 and rim 0.004. However
        // large the edge, a tenth of side remains for the straight wall.
        float side = wide / 2f, rim = side - MathF.Min(edge, side * 0.9f);
        foreach ((int a, int b, int c) in Ears.Of(inner))
        {
            // The right side swaps b and c, because the order that faces left would turn this one
            // inward.
            Face(paint, At(inner[a], x + side), At(inner[c], x + side), At(inner[b], x + side));
            Face(paint, At(inner[a], x - side), At(inner[b], x - side), At(inner[c], x - side));
        }

        for (int i = 0; i < outline.Length; i++)
        {
            int next = (i + 1) % outline.Length;
            Quad(paint, At(outline[i], x - rim), At(outline[next], x - rim), At(outline[next], x + rim), At(outline[i], x + rim));
            // With edge 0 the slopes on both sides have no area, and Face leaves them out.
            Quad(paint, At(outline[i], x + rim), At(outline[next], x + rim), At(inner[next], x + side), At(inner[i], x + side));
            Quad(paint, At(inner[i], x - side), At(inner[next], x - side), At(outline[next], x - rim), At(outline[i], x - rim));
        }

        return this;

        static Vector3 At(Vector2 place, float across) => new(across, place.Y, place.X);
    }

    /// <summary>A round rod; a second radius makes it pointed.</summary>
    public Solid Rod(Paint paint, Vector3 from, Vector3 to, float radius, float? endRadius = null, int sides = 12)
    {
        float end = endRadius ?? radius;
        var along = Vector3.Normalize(to - from);
        // A cross product with a nearly parallel axis is close to zero and has no usable
        // direction, so a steep rod takes X as its helper instead of Y. The two ends of the rod
        // must differ, or along itself has no direction.
        var across = Vector3.Normalize(Vector3.Cross(MathF.Abs(along.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, along));
        var up = Vector3.Cross(along, across);
        for (int i = 0; i < sides; i++)
        {
            Vector3 a = Around(i), b = Around(i + 1);
            int first = Corners.Count;
            // The normals point straight out from the axis and neighbouring strips use the same
            // ones, so the rod is shaded round. They do not lean when the end radius differs.
            Corners.AddRange(
                [(from + (a * radius), a, paint), (from + (b * radius), b, paint), (to + (b * end), b, paint), (to + (a * end), a, paint)]);
            Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            Face(paint, from, from + (b * radius), from + (a * radius));
            Face(paint, to, to + (a * end), to + (b * end));
        }

        return this;

        Vector3 Around(int step)
        {
            float angle = step * MathF.Tau / sides;
            return (across * MathF.Cos(angle)) + (up * MathF.Sin(angle));
        }
    }

    /// <summary>A ring that stands across the way ahead, such as a trigger guard's or a sight's.</summary>
    public Solid Ring(Paint paint, Vector3 centre, float radius, float thick, float deep, int sides = 14)
    {
        for (int i = 0; i < sides; i++)
        {
            // A step makes four walls: outside, the one facing the hole, back and front. The
            // middle stays open, so thick must be less than radius.
            Vector3 a = Around(i), b = Around(i + 1), ahead = Vector3.UnitZ * (deep / 2f);
            float inside = radius - thick;
            Quad(paint, centre + (a * radius) - ahead, centre + (a * radius) + ahead,
                centre + (b * radius) + ahead, centre + (b * radius) - ahead);
            Quad(paint, centre + (b * inside) - ahead, centre + (b * inside) + ahead,
                centre + (a * inside) + ahead, centre + (a * inside) - ahead);
            Quad(paint, centre + (a * inside) - ahead, centre + (a * radius) - ahead,
                centre + (b * radius) - ahead, centre + (b * inside) - ahead);
            Quad(paint, centre + (a * radius) + ahead, centre + (a * inside) + ahead,
                centre + (b * inside) + ahead, centre + (b * radius) + ahead);
        }

        return this;

        Vector3 Around(int step)
        {
            float angle = step * MathF.Tau / sides;
            return new(MathF.Cos(angle), MathF.Sin(angle), 0f);
        }
    }

    /// <summary>Corners run against the clock for whoever stands outside.</summary>
    private void Quad(Paint paint, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        // The quad is split along a-c, and the swapped order turns its anticlockwise corners into
        // the clockwise triangles that Face expects.
        Face(paint, a, c, b);
        Face(paint, a, d, c);
    }

    private void Face(Paint paint, Vector3 a, Vector3 b, Vector3 c)
    {
        // Left-handed space: corners run clockwise for whoever stands outside.
        Vector3 normal = Vector3.Cross(b - a, c - a);
        // The length of the cross product is twice the area, so triangles below about 5e-9 square
        // metres are dropped before a near-zero normal is normalised.
        if (normal.LengthSquared() < 1e-16f)
        {
            return;
        }

        normal = Vector3.Normalize(normal);
        int first = Corners.Count;
        Corners.AddRange([(a, normal, paint), (b, normal, paint), (c, normal, paint)]);
        Triangles.AddRange([first, first + 1, first + 2]);
    }

    private static Vector2[] Shrink(Vector2[] outline, float by)
    {
        var inner = new Vector2[outline.Length];
        for (int i = 0; i < outline.Length; i++)
        {
            // Neighbouring points must differ, the last and the first too, or the edge between
            // them has no direction.
            Vector2 before = Vector2.Normalize(outline[i] - outline[(i + outline.Length - 1) % outline.Length]);
            Vector2 after = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[i]);
            Vector2 a = new(-before.Y, before.X), b = new(-after.Y, after.X);
            Vector2 middle = Vector2.Normalize(a + b);
            // Dividing by the dot product moves both edges inward by exactly the wanted distance:
            // at a right angle it is 0.707, so 0.004 becomes 0.0057 along the diagonal. The floor
            // of 0.4 limits sharp corners to 2.5 times the distance.
            inner[i] = outline[i] + (middle * by / MathF.Max(Vector2.Dot(middle, a), 0.4f));
        }

        return inner;
    }
}
