/*
 * Paints a Thing into a small PNG on the processor alone, without a window or graphics card. Draw
 * turns the corners into the axes of the view, fits them into a square finer than the result, and
 * fills the triangles one by one against a table of depths. Shrink then averages the fine picture
 * down to the wanted size, and Outline lays the rim around it. The rim must come last, because its
 * width counts in finished pixels.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Things;

/// <summary>A small picture of a thing without background, for menus: seen from its left side, a little from above and ahead.</summary>
internal static class Icon
{
    /// <summary>
    /// Fine pixels along each side of a finished one, so sixteen are averaged into one, which
    /// smooths the edges.
    /// </summary>
    private const int Fine = 4;
    /// <summary>
    /// Share of the picture left free on each side. The rim needs its two pixels there, which holds
    /// from a size of 40 upwards.
    /// </summary>
    private const float Margin = 0.05f;
    private const int Rim = 2;
    private const float RimLight = 225f;
    /// <summary>
    /// Points from the thing to the eye, so a greater depth along it means nearer.
    /// </summary>
    private static readonly Vector3 Toward = Vector3.Normalize(new(-1f, 0.45f, 0.35f));
    private static readonly Vector3 Sun = Vector3.Normalize(new(-0.5f, 0.9f, 0.35f));

    /// <summary>
    /// The thing needs at least one triangle, as Min and Max throw on an empty list.
    /// </summary>
    public static byte[] Draw(Thing thing, int size)
    {
        int fine = size * Fine;
        // Right comes out near (-0.33, 0, -0.94), so greater z lies further left in the picture.
        // Up needs no normalizing, being the product of two unit vectors at right angles.
        Vector3 right = Vector3.Normalize(Vector3.Cross(Toward, Vector3.UnitY)), up = Vector3.Cross(right, Toward);
        List<(Vector3 Place, Vector3 Normal, Paint Paint)> corners = [];
        for (int i = 0; i < thing.Parts.Count; i++)
        {
            if (thing.Parts[i].Solid is { } solid)
            {
                Vector3 offset = thing.PositionOf(i);
                // The corners are laid out in full, three to a triangle, so that the loop below
                // can take them in threes without indices.
                corners.AddRange(solid.Triangles.Select(corner => solid.Corners[corner])
                    .Select(corner => (Project(corner.Point + offset), corner.Normal, corner.Paint)));
            }
        }

        float left = corners.Min(static c => c.Place.X), low = corners.Min(static c => c.Place.Y);
        float wide = corners.Max(static c => c.Place.X) - left, high = corners.Max(static c => c.Place.Y) - low;
        // One scale for both directions keeps the proportions; the longer side fills nine tenths.
        // At size 64 a thing 2 wide and 1 high gets 256 × 0.9 / 2 = 115.2, and the shifts 12.8 and
        // 70.4 put it in the middle.
        float scale = fine * (1f - (2f * Margin)) / MathF.Max(wide, high);
        Vector3 shift = new((fine - (wide * scale)) / 2f, (fine - (high * scale)) / 2f, 0f);
        var colours = new Vector4[fine * fine];
        float[] depths = new float[fine * fine];
        // Lower than any real depth, so the first face on a pixel always wins.
        Array.Fill(depths, float.MinValue);
        for (int i = 0; i < corners.Count; i += 3)
        {
            // One colour for the whole triangle, from its first corner.
            Vector4 colour = new(Shade(corners[i].Paint, corners[i].Normal), 1f);
            Fill(OnPicture(corners[i].Place), OnPicture(corners[i + 1].Place), OnPicture(corners[i + 2].Place), colour);
        }

        return new Picture(size, size, Outline(Shrink(colours, size), size)).ToPng();

        Vector3 Project(Vector3 point) => new(Vector3.Dot(point, right), Vector3.Dot(point, up), Vector3.Dot(point, Toward));

        // Rows count from the top while up counts from the bottom, so the height is turned over
        // here.
        Vector3 OnPicture(Vector3 place) => new(((place.X - left) * scale) + shift.X, fine - ((place.Y - low) * scale) - shift.Y, place.Z);

        void Fill(Vector3 a, Vector3 b, Vector3 c, Vector4 colour)
        {
            // Twice the area, with a sign that depends on which way round the corners run. The
            // weights are divided by it, so both directions fill alike; a triangle seen edge-on is
            // skipped before it can divide by nearly zero.
            float area = ((b.X - a.X) * (c.Y - a.Y)) - ((b.Y - a.Y) * (c.X - a.X));
            if (MathF.Abs(area) < 1e-6f)
            {
                return;
            }

            int top = (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y)), bottom = (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) + 1;
            int first = (int)MathF.Min(a.X, MathF.Min(b.X, c.X)), last = (int)MathF.Max(a.X, MathF.Max(b.X, c.X)) + 1;
            for (int y = Math.Max(top, 0); y < Math.Min(bottom, fine); y++)
            {
                for (int x = Math.Max(first, 0); x < Math.Min(last, fine); x++)
                {
                    // The weights of a and b; c has the rest. A pixel is inside when none of the
                    // three is negative, and the same weights blend the depth.
                    float u = (((b.X - x) * (c.Y - y)) - ((b.Y - y) * (c.X - x))) / area;
                    float v = (((c.X - x) * (a.Y - y)) - ((c.Y - y) * (a.X - x))) / area;
                    float depth = (a.Z * u) + (b.Z * v) + (c.Z * (1f - u - v));
                    if (u >= 0f && v >= 0f && u + v <= 1f && depth > depths[(y * fine) + x])
                    {
                        depths[(y * fine) + x] = depth;
                        colours[(y * fine) + x] = colour;
                    }
                }
            }
        }
    }

    /// <summary>A light rim, so that dark things can be told from dark menus.</summary>
    private static byte[] Outline(byte[] pixels, int size)
    {
        // A copy, since the loop still reads the neighbours' old alpha. Writing into the source
        // would let the rim grow out of itself.
        byte[] outlined = [.. pixels];
        for (int i = 0; i < size * size; i++)
        {
            int nearest = 0;
            for (int y = Math.Max((i / size) - Rim, 0); y <= Math.Min((i / size) + Rim, size - 1); y++)
            {
                for (int x = Math.Max((i % size) - Rim, 0); x <= Math.Min((i % size) + Rim, size - 1); x++)
                {
                    nearest = Math.Max(nearest, pixels[(((y * size) + x) * 4) + 3]);
                }
            }

            float own = pixels[(i * 4) + 3] / 255f;
            for (int channel = 0; channel < 3; channel++)
            {
                // The thing laid over the rim's grey by its own alpha: a full pixel keeps its
                // colour, an empty one becomes 225.
                outlined[(i * 4) + channel] = (byte)((pixels[(i * 4) + channel] * own) + (RimLight * (1f - own)));
            }

            // An empty pixel within two of a full one gets 255 × 0.85, so 216. Further out the
            // alpha stays 0 and the grey is not seen.
            outlined[(i * 4) + 3] = (byte)Math.Max(pixels[(i * 4) + 3], nearest * 0.85f);
        }

        return outlined;
    }

    /// <summary>The darker a thing is, the lighter it is shown: on the dark boxes of menus it would be a hole.</summary>
    private static Vector3 Shade(Paint paint, Vector3 normal)
    {
        // From 0.55 on faces turned away from the sun up to 1.2 on those facing it; the line below
        // cuts each channel off at 1.
        float light = paint.IsGlowing() ? 1f : 0.55f + (0.65f * MathF.Max(0f, Vector3.Dot(normal, Sun)));
        Vector3 colour = Vector3.Min(Vector3.One, paint.Colour() * light);
        // Black is lifted to 0.3 and a grey of 0.5 to 0.575, while a colour with one channel at 1
        // stays as it is.
        return colour + ((Vector3.One - colour) * (0.3f * (1f - MathF.Max(colour.X, MathF.Max(colour.Y, colour.Z)))));
    }

    private static byte[] Shrink(Vector4[] colours, int size)
    {
        byte[] pixels = new byte[size * size * 4];
        for (int i = 0; i < size * size; i++)
        {
            Vector4 sum = Vector4.Zero;
            for (int s = 0; s < Fine * Fine; s++)
            {
                // The fine row times the fine row length, plus the fine column. At size 64, pixel
                // 65 is row 1, column 1, and starts at 4 × 256 + 4 = 1028.
                sum += colours[((((i / size) * Fine) + (s / Fine)) * size * Fine) + ((i % size) * Fine) + (s % Fine)];
            }

            // Divided by the covered part and not by sixteen, so that edges do not darken. With 4
            // of 16 covered, the colour stays full and the alpha becomes 63.
            Vector3 colour = sum.W > 0f ? new Vector3(sum.X, sum.Y, sum.Z) / sum.W * 255f : Vector3.Zero;
            (pixels[i * 4], pixels[(i * 4) + 1], pixels[(i * 4) + 2]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
            pixels[(i * 4) + 3] = (byte)(sum.W / (Fine * Fine) * 255f);
        }

        return pixels;
    }
}
