/*
 * Renders skinned meshes in software into one shared picture, of which each Draw fills a
 * rectangle. Draw poses the meshes, marks their shadows, paints the ground and then the figure
 * over it, all at a finer resolution that is averaged down at the end. Triangles serves both the
 * shadow and the figure, with a different action for each sample it covers. The rectangle must lie
 * inside the picture, as nothing clips it there. ToPng encodes whatever has been drawn so far.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Where a picture is taken from: 0 sees the front, 90 the figure's own left side. Parallel projection.</summary>
internal readonly record struct View(float Yaw, float Height, Vector3 Centre, float MetresHigh)
{
    /// <summary>
    /// Unit vector from the figure to the viewer: at Height 0, Yaw 0 gives +z and Yaw 90 gives +x.
    /// </summary>
    public Vector3 Toward
    {
        get
        {
            float yaw = Turn.Radians(Yaw), height = Turn.Radians(Height);
            return new(MathF.Sin(yaw) * MathF.Cos(height), MathF.Sin(height), MathF.Cos(yaw) * MathF.Cos(height));
        }
    }
}

/// <summary>Draws shaded triangles on a ground with a half-metre grid, without a graphics card.</summary>
internal sealed class Canvas(int width, int height)
{
    /// <summary>
    /// Samples along each axis of a pixel: 2 makes four a pixel, which smooths the edges.
    /// </summary>
    private const int Fine = 2;
    /// <summary>
    /// Points to the sun. Its Y must stay above zero, because the shadows divide by it.
    /// </summary>
    private static readonly Vector3 Sun = Vector3.Normalize(new(0.35f, 0.85f, 0.45f));

    /// <summary>A wall to climb, seen from the side only: how far ahead it begins and how high it is.</summary>
    public Vector2 Wall { get; init; }

    private readonly byte[] picture = new byte[width * height * 3];

    /// <summary>Draws one figure into a part of the picture.</summary>
    /// <param name="simpler">One of its forms for views from afar, instead of itself.</param>
    public void Draw(Figure figure, Pose pose, View view, int left, int top, int wide, int high, Mesh? simpler = null)
    {
        int w = wide * Fine, h = high * Fine;
        var colour = new Vector3[w * h];
        float[] depth = new float[w * h];
        // A larger depth is nearer to the viewer, so empty samples start at the lowest value.
        Array.Fill(depth, float.MinValue);
        Vector3 toward = view.Toward;
        // The view must not be vertical: the cross product would vanish and leave no direction to
        // normalize.
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, toward));
        var up = Vector3.Cross(toward, right);
        // Samples per metre: 300 pixels for 2.15 m give 600 / 2.15, about 279.
        float scale = h / view.MetresHigh;
        var joints = new Vector3[Skeleton.Count];
        var turns = new Quaternion[Skeleton.Count];
        pose.Place(figure.Skeleton, joints, turns, true);

        bool[] shadow = new bool[w * h];
        (Mesh Mesh, (Vector3 Point, Vector3 Normal)[] Skin)[] meshes =
            (simpler == null ? [figure.Cloth, figure.Glass] : new[] { simpler }).Select(m => (Mesh: m, Skin: Skin(figure, m, joints, turns))).ToArray();
        foreach ((Mesh mesh, (Vector3 Point, Vector3 Normal)[] skin) in meshes)
        {
            // Slides each point along the sunlight to y = 0: one at height 0.85 moves by -0.35 in
            // x and -0.45 in z.
            Vector3[] flat = skin.Select(p => Project(p.Point - (Sun * (p.Point.Y / Sun.Y)))).ToArray();
            Triangles(mesh, flat, (at, _, _, _, _, _) => shadow[at] = true);
        }

        // Needs the finished shadows and fills every sample, so it runs between the two passes. It
        // leaves depth alone, so neither ground nor wall hides any part of the figure.
        Ground();
        foreach ((Mesh mesh, (Vector3 Point, Vector3 Normal)[] skin) in meshes)
        {
            Vector3[] flat = skin.Select(p => Project(p.Point)).ToArray();
            bool glass = mesh == figure.Glass;
            Triangles(mesh, flat, (at, triangle, a, b, c, z) =>
            {
                // At equal depth the first one drawn stays, so cloth wins over glass.
                if (z <= depth[at])
                {
                    return;
                }

                int i = mesh.Indices[triangle], j = mesh.Indices[triangle + 1], k = mesh.Indices[triangle + 2];
                // Blending shortens normals that differ, so the result is brought back to length
                // 1.
                var normal = Vector3.Normalize((skin[i].Normal * a) + (skin[j].Normal * b) + (skin[k].Normal * c));
                Vector3 paint = (mesh.Colours[i] * a) + (mesh.Colours[j] * b) + (mesh.Colours[k] * c);
                depth[at] = z;
                colour[at] = Shade(paint, normal, toward, glass);
            });
        }

        for (int y = 0; y < high; y++)
        {
            for (int x = 0; x < wide; x++)
            {
                Vector3 sum = Vector3.Zero;
                for (int s = 0; s < Fine * Fine; s++)
                {
                    // s counts through the pixel's block by rows: s = 2 is the second row, first
                    // column.
                    sum += colour[(((y * Fine) + (s / Fine)) * w) + (x * Fine) + (s % Fine)];
                }

                // Clamping waits until after the average, so one very bright sample can outweigh
                // its darker neighbours.
                sum = Vector3.Clamp(sum / (Fine * Fine), Vector3.Zero, Vector3.One) * 255;
                int at = (((top + y) * width) + left + x) * 3;
                (picture[at], picture[at + 1], picture[at + 2]) = ((byte)sum.X, (byte)sum.Y, (byte)sum.Z);
            }
        }

        // Gives x and y in samples, with y running down, and as z the metres from the view's
        // centre toward the viewer.
        Vector3 Project(Vector3 p)
        {
            p -= view.Centre;
            return new((w / 2f) + (Vector3.Dot(p, right) * scale), (h / 2f) - (Vector3.Dot(p, up) * scale), Vector3.Dot(p, toward));
        }

        void Ground()
        {
            for (int y = 0; y < h; y++)
            {
                for (int x = 0; x < w; x++)
                {
                    // The reverse of Project: the sample's place on the plane through the view's
                    // centre.
                    Vector3 p = view.Centre + (right * ((x - (w / 2f)) / scale)) - (up * ((y - (h / 2f)) / scale));
                    Vector3 sky = new Vector3(0.80f, 0.84f, 0.88f) - (new Vector3(0.10f) * y / h);
                    // A level view would divide by almost zero below, so it shows a cross-section
                    // instead: solid under y = 0 and, from Yaw 90 only, inside the wall. A Wall
                    // left at zero adds nothing, as p.Y < 0 is solid already.
                    if (toward.Y < 0.01f)
                    {
                        bool solid = p.Y < 0 || (view.Yaw == 90 && p.Y < Wall.Y && p.Z > Wall.X);
                        colour[(y * w) + x] = solid ? new(0.42f, 0.43f, 0.45f) : sky;
                        continue;
                    }

                    // Follows the line of sight to the ground. Shadows were projected from points
                    // on that same plane, so the sample's own shadow flag fits.
                    p -= toward * (p.Y / toward.Y);
                    // Lines are 16 mm wide: 0.505 is 0.005 from the nearest half metre and so lies
                    // on one.
                    bool line = MathF.Min(Near(p.X), Near(p.Z)) < 0.008f;
                    var ground = new Vector3(line ? 0.50f : 0.62f);
                    colour[(y * w) + x] = shadow[(y * w) + x] ? ground * 0.62f : ground;
                }
            }

            static float Near(float v) => MathF.Abs(v - (MathF.Round(v * 2) / 2));
        }

        // Hands pixel the sample's index, the position of the triangle's first corner in Indices,
        // the weights of the three corners and the blended depth.
        void Triangles(Mesh mesh, Vector3[] flat, Action<int, int, float, float, float, float> pixel)
        {
            for (int t = 0; t < mesh.Indices.Count; t += 3)
            {
                Vector3 a = flat[mesh.Indices[t]], b = flat[mesh.Indices[t + 1]], c = flat[mesh.Indices[t + 2]];
                // Twice the signed area. Skipping zero as well keeps the divisions below valid.
                float area = ((b.X - a.X) * (c.Y - a.Y)) - ((b.Y - a.Y) * (c.X - a.X));
                // The picture's y runs down, so outward faces run clockwise.
                if (area >= 0)
                {
                    continue;
                }

                // The box is cut to the drawing; a triangle wholly outside leaves an empty range,
                // so the loops do nothing.
                int x0 = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))),
                    x1 = Math.Min(w - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)) + 1);
                int y0 = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))),
                    y1 = Math.Min(h - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) + 1);
                for (int y = y0; y <= y1; y++)
                {
                    for (int x = x0; x <= x1; x++)
                    {
                        // Weight of corner a: 1 at a itself, 0 on the edge from b to c. Edges
                        // count as inside, so neighbouring triangles leave no gap.
                        float u = (((b.X - x) * (c.Y - y)) - ((b.Y - y) * (c.X - x))) / area;
                        float v = (((c.X - x) * (a.Y - y)) - ((c.Y - y) * (a.X - x))) / area;
                        if (u >= 0 && v >= 0 && u + v <= 1)
                        {
                            pixel((y * w) + x, t, u, v, 1 - u - v, (a.Z * u) + (b.Z * v) + (c.Z * (1 - u - v)));
                        }
                    }
                }
            }
        }
    }

    public byte[] ToPng() => Engine.PngFile.ToPng(new(width, height, picture));

    /// <summary>
    /// Adds up sunlight, a soft light from sky and ground, a pale rim where the surface turns away,
    /// and a highlight. The sum may exceed 1; Draw clamps it.
    /// </summary>
    private static Vector3 Shade(Vector3 paint, Vector3 normal, Vector3 toward, bool glass)
    {
        float sun = MathF.Max(0, Vector3.Dot(normal, Sun));
        // Maps a normal pointing down to 0, the warm ground light, and one pointing up to 1, the
        // cool sky light.
        float sky = (0.5f * normal.Y) + 0.5f;
        float rim = MathF.Pow(1 - MathF.Max(0, Vector3.Dot(normal, toward)), 3);
        Vector3 light = (new Vector3(1.0f, 0.95f, 0.86f) * 0.72f * sun)
            + Vector3.Lerp(new(0.34f, 0.31f, 0.30f), new(0.50f, 0.56f, 0.64f), sky) + new Vector3(0.12f * rim);
        // Brightest where the normal lies halfway between sun and viewer; the higher power makes
        // the glint on glass smaller and sharper.
        float shine = MathF.Pow(MathF.Max(0, Vector3.Dot(normal, Vector3.Normalize(Sun + toward))), glass ? 60 : 12);
        return (paint * light) + new Vector3(shine * (glass ? 0.7f : 0.05f)) + (glass ? paint * 0.25f : Vector3.Zero);
    }

    /// <summary>
    /// Moves each point with up to four bones and blends the results by weight. The weights of a
    /// point should sum to 1, or it shifts toward the origin; normals are rescaled afterwards.
    /// </summary>
    private static (Vector3 Point, Vector3 Normal)[] Skin(Figure figure, Mesh mesh, Vector3[] joints, Quaternion[] turns)
    {
        var skin = new (Vector3, Vector3)[mesh.Points.Count];
        for (int i = 0; i < skin.Length; i++)
        {
            Vector3 point = default, normal = default;
            for (int k = 0; k < 4; k++)
            {
                float weight = mesh.Weights[i][k];
                if (weight > 0)
                {
                    int bone = (int)mesh.Bones[i][k];
                    // Rest rotations are identity, so the offset from the bone's rest joint needs
                    // only the bone's present turn before the present joint is added.
                    point += weight * (joints[bone] + Vector3.Transform(mesh.Points[i] - figure.Skeleton[(Bone)bone], turns[bone]));
                    normal += weight * Vector3.Transform(mesh.Normals[i], turns[bone]);
                }
            }

            skin[i] = (point, Vector3.Normalize(normal));
        }

        return skin;
    }
}
