using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>A solid as a distance: negative inside, 0 on its surface.</summary>
internal delegate float Field(Vector3 point);

/// <summary>The solids that bodies and clothes are modelled from.</summary>
internal static class Form
{
    public static Field Ball(Vector3 centre, float radius) => p => (p - centre).Length() - radius;

    public static Field Egg(Vector3 centre, Vector3 radii) => p =>
    {
        Vector3 q = (p - centre) / radii;
        float length = q.Length();
        return length < 1e-4f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z))
            : length * (length - 1) / (q / radii).Length();
    };

    /// <summary>A rod whose radius changes from one end to the other.</summary>
    public static Field Rod(Vector3 a, Vector3 b, float radiusA, float radiusB) => p =>
    {
        Vector3 way = b - a;
        float t = Math.Clamp(Vector3.Dot(p - a, way) / way.LengthSquared(), 0, 1);
        return (p - a - (way * t)).Length() - (radiusA + ((radiusB - radiusA) * t));
    };

    public static Field Block(Vector3 centre, Vector3 half, float rounding) => p =>
    {
        Vector3 q = Vector3.Abs(p - centre) - half + new Vector3(rounding);
        return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - rounding;
    };

    /// <summary>A ring lying level around the y axis.</summary>
    public static Field Hoop(Vector3 centre, float radiusX, float radiusZ, float thickX, float thickY) => p =>
    {
        Vector3 q = p - centre;
        float across = new Vector2(q.X / radiusX, q.Z / radiusZ).Length();
        float flat = new Vector2(q.X, q.Z).Length();
        float outward = across < 1e-3f ? -MathF.Min(radiusX, radiusZ) : flat * (1 - (1 / across));
        float r = new Vector2(outward / thickX, q.Y / thickY).Length();
        return (r - 1) * MathF.Min(thickX, thickY);
    };

    /// <summary>Everything behind a plane.</summary>
    public static Field Behind(Vector3 point, Vector3 normal)
    {
        var n = Vector3.Normalize(normal);
        return p => Vector3.Dot(p - point, n);
    }

    /// <summary>Joins solids; edges between them are filled over the given width.</summary>
    public static Field Join(float width, params Field[] parts) => p =>
    {
        float distance = parts[0](p);
        for (int i = 1; i < parts.Length; i++)
        {
            distance = SoftMin(distance, parts[i](p), width);
        }

        return distance;
    };

    public static Field Cut(Field from, Field what, float width = 0.004f) => p => -SoftMin(-from(p), what(p), width);

    public static Field Common(Field a, Field b, float width = 0.004f) => p => -SoftMin(-a(p), -b(p), width);

    public static Field Grow(Field what, float by) => p => what(p) - by;

    /// <summary>A skin of cloth around a solid.</summary>
    public static Field Shell(Field what, float inner, float outer) => p =>
    {
        float distance = what(p);
        return MathF.Max(distance - outer, inner - distance);
    };

    /// <summary>What lies above a level, with a crisp lower edge.</summary>
    public static Field Above(this Field what, float level) => Common(what, Behind(new(0, level, 0), -Vector3.UnitY), 0.006f);

    /// <summary>A layer on top of a solid.</summary>
    public static Field Raised(this Field what, float by) => Grow(what, by);

    /// <summary>The part of a layer within a block: a band, a strap, a seam.</summary>
    public static Field Within(this Field layer, Vector3 centre, Vector3 half) => Common(layer, Block(centre, half, 0.003f), 0.003f);

    /// <summary>
    /// An oval drawn on the front of a solid, this thick: eyes and mouths follow the face they are drawn on.
    /// </summary>
    /// <param name="turn">Degrees; positive raises its left end.</param>
    public static Field Drawn(Field on, float thick, Vector2 centre, Vector2 radii, float turn = 0)
    {
        (float sin, float cos) = MathF.SinCos(Turn.Radians(turn));
        return p =>
        {
            float x = p.X - centre.X, y = p.Y - centre.Y;
            var q = new Vector2((x * cos) + (y * sin), (y * cos) - (x * sin));
            float length = (q / radii).Length();
            float oval = length < 1e-4f ? -MathF.Min(radii.X, radii.Y) : length * (length - 1) / (q / (radii * radii)).Length();
            float skin = on(p);
            return MathF.Max(MathF.Max(skin - thick, -skin - 0.006f), MathF.Max(oval, 0.02f - p.Z));
        };
    }

    /// <summary>The foremost point of a solid at a place across.</summary>
    public static Vector3 Front(Field what, float x, float y)
    {
        var point = new Vector3(x, y, 0.4f);
        while (point.Z > -0.4f && what(point) > 0.0002f)
        {
            point.Z -= MathF.Max(0.0002f, what(point) * 0.5f);
        }

        return point;
    }

    public static Field Scaled(Field what, Vector3 about, float by) => p => what(about + ((p - about) / by)) * by;

    /// <summary>Both sides from the left one.</summary>
    public static Field Both(Field left) => p => left(p with { X = MathF.Abs(p.X) });

    public static Field Turned(Field what, Vector3 about, Quaternion turn)
    {
        var back = Quaternion.Conjugate(turn);
        return p => what(about + Vector3.Transform(p - about, back));
    }

    private static float SoftMin(float a, float b, float width)
    {
        if (width <= 0)
        {
            return MathF.Min(a, b);
        }

        float h = MathF.Max(width - MathF.Abs(a - b), 0) / width;
        return MathF.Min(a, b) - (h * h * width / 4);
    }
}
