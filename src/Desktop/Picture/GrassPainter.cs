/*
 * Gathers the grass and stones of the meadows near the eye into one buffer of triangles in world
 * space, and paints them in one call. Draw picks the meadows that the view shows, Gather their
 * tiles within reach, Add fetches or grows each tile, and Write turns and scales a ready-made
 * model into the buffer. Tufts and stones are cut into entries of nine corners, which lets them
 * share one mesh. The count of new tiles starts anew with each frame and holds for all meadows
 * together.
 */
using System.Numerics;
using Tarnwick.Engine;
using Material = Tarnwick.Engine.Material;

namespace Tarnwick.Desktop;

/// <summary>
/// Draws the short grass around the eye in one call. Towards the edge of what is drawn it gets lower, so that none pops up.
/// </summary>
internal sealed class GrassPainter(Lamps lamps, Statistics statistics) : IDisposable
{
    private const int Blades = 3;
    /// <summary>
    /// Metres to the tip of the tallest blade at a size of 1; the other two blades get 0.8 and 0.6
    /// of it.
    /// </summary>
    private const float Height = 0.22f;

    /// <summary>Squares that may grow in one frame: each takes a quarter of a millisecond.</summary>
    private const int MostNewTiles = 2;

    /// <summary>Grass stands a little darker than the ground, whose texture is darker than its colour too.</summary>
    private const float Shade = 0.78f;

    private readonly MaterialLook look = MaterialLook.Of(new Material { Roughness = 1f });
    private readonly Vertex[] tuft = MakeTuft();
    /// <summary>
    /// Nine triangles, so 27 corners or three entries, where a tuft takes one. Add cuts models into
    /// whole entries, so their lengths must stay multiples of nine.
    /// </summary>
    private readonly Vertex[] stone = MakeStone();
    private readonly SmallPieces tufts = new(Blades * 3, [.. Enumerable.Range(0, Blades).SelectMany(static blade => TwoSides(blade * 3))]);
    private readonly DrawQueue queue = new(statistics);
    private int newTiles;

    /// <summary>How far grass is drawn, in metres.</summary>
    public float Reach { get; set; } = 16f;

    public void Draw(ReadOnlySpan<Renderer> renderers, in View view, DrawQueue.UseItem use)
    {
        if (!view.HasPerspective)
        {
            return;
        }

        tufts.Clear();
        newTiles = 0;
        foreach (Renderer renderer in renderers)
        {
            if (renderer is Meadow { Opacity: > 0f } meadow && view.Layers.Contains(meadow.Object.Layer))
            {
                Gather(meadow, view);
            }
        }

        if (tufts.Count > 0)
        {
            tufts.Send();
            queue.Clear();
            UInt128 reaching = lamps.Reaching(new Bounds(view.Eye - new Vector3(Reach), view.Eye + new Vector3(Reach)));
            // The corners stand in the world already, hence the origin. One call has one set of
            // lamps: those that reach the box around the eye.
            queue.Add(0, new DrawQueue.Item(tufts.Mesh, 0, tufts.EntryOf(tufts.Count), look, false, reaching, Instance.Origin));
            queue.Prepare();
            queue.Draw(use);
        }
    }

    public void Dispose()
    {
        queue.Dispose();
        tufts.Dispose();
    }

    /// <summary>
    /// Names a triangle again with the opposite winding, so that it shows from behind without more
    /// vertices: 3 gives 3, 4, 5, 3, 5, 4.
    /// </summary>
    private static int[] TwoSides(int first) => [first, first + 1, first + 2, first, first + 2, first + 1];

    /// <summary>
    /// Three bent blades, each a flat triangle with two sides. They are lit as the ground is, which lets them grow out of it.
    /// </summary>
    private static Vertex[] MakeTuft()
    {
        List<Vertex> vertices = [];
        for (int blade = 0; blade < Blades; blade++)
        {
            (float sin, float cos) = MathF.SinCos(blade * MathF.Tau / Blades);
            Vector3 side = new(cos, 0f, sin), ahead = new(-sin, 0f, cos);
            Vector3 foot = ahead * 0.12f, tip = (ahead * 0.5f) + (Vector3.UnitY * (1f - (blade * 0.2f)));
            foreach ((Vector3 position, float light) in ((Vector3, float)[])[(foot - (side * 0.11f), 0.72f),
                (tip, 1.3f), (foot + (side * 0.11f), 0.72f)])
            {
                vertices.Add(new Vertex(position, Vector3.UnitY, default, new Vector4(light, light, light, 1f)));
            }
        }

        return [.. vertices];
    }

    /// <summary>A flat foot with five corners below a top with three.</summary>
    private static Vertex[] MakeStone()
    {
        List<Vertex> vertices = [];
        for (int foot = 0, top = 0; foot < 5 || top < 3;)
        {
            // Walks around both rings at once and advances the one whose next edge has its middle
            // earlier in the circle: first 0.1 at the foot against 0.3 at the top, so the foot.
            // Five and three edges give the eight triangles of the side.
            bool isFootNext = (foot + 0.5f) / 5f < (top + 0.9f) / 3f;
            Add(Foot(foot), Top(top), isFootNext ? Foot(++foot) : Top(++top));
        }

        Add(Top(0), Top(2), Top(1));
        return [.. vertices];

        static Vector3 Foot(int corner) => Around(corner / 5f, 1f, -0.2f);

        // The remainder gives corner 3 the height of corner 0, so that the ring closes.
        static Vector3 Top(int corner) => Around((corner + 0.4f) / 3f, 0.6f, 0.6f + (corner % 3 * 0.12f));

        static Vector3 Around(float part, float radius, float height) =>
            new(MathF.Cos(part * MathF.Tau) * radius, height, MathF.Sin(part * MathF.Tau) * radius * 0.75f);

        void Add(Vector3 a, Vector3 b, Vector3 c)
        {
            Vector3 normal = Vector3.Cross(b - a, c - a).Normalized();
            foreach (Vector3 corner in (ReadOnlySpan<Vector3>)[a, b, c])
            {
                vertices.Add(new Vertex(corner, normal, default, Vector4.One));
            }
        }
    }

    private void Gather(Meadow meadow, in View view)
    {
        const float side = Meadow.TileSize;
        // Asked before any tile grows, so that an empty meadow may grow all its tiles in sight at
        // once.
        bool isFirst = meadow.IsEmpty;
        // A bare cast would round -0.5 to 0 and miss the tile there.
        int left = (int)MathF.Floor((view.Eye.X - Reach) / side), right = (int)MathF.Floor((view.Eye.X + Reach) / side);
        int near = (int)MathF.Floor((view.Eye.Z - Reach) / side), far = (int)MathF.Floor((view.Eye.Z + Reach) / side);
        for (int column = left; column <= right; column++)
        {
            for (int row = near; row <= far; row++)
            {
                var corner = new Vector3(column * side, view.Eye.Y, row * side);
                var box = new Bounds(corner - new Vector3(0f, Reach, 0f), corner + new Vector3(side, Reach, side));
                // The box spans the eye's height, so just the distance along the ground counts.
                if (box.DistanceSquared(view.Eye) < Reach * Reach && view.Frustum.MaySee(box))
                {
                    Add(meadow, column, row, isFirst, view.Eye);
                }
            }
        }
    }

    private void Add(Meadow meadow, int column, int row, bool isFirst, Vector3 eye)
    {
        GrassTuft[]? grown = meadow.TileAt(column, row, mayGrow: false);
        // Counts only missing tiles of meadows that weren't empty: 0 and 1 pass, the others wait
        // for a later frame. A tile that is still null makes an empty span below.
        if (grown == null && (isFirst || newTiles++ < MostNewTiles))
        {
            grown = meadow.TileAt(column, row, mayGrow: true);
        }

        foreach (ref readonly GrassTuft piece in grown.AsSpan())
        {
            // With a reach of 16 metres, grass has its full height up to 10.7, half of it at 13.3,
            // and is left out from about 15.7.
            float share = Maths.Clamp01((1f - (Vector3.Distance(piece.Position, eye) / Reach)) * 3f);
            ReadOnlySpan<Vertex> left = piece.IsStone ? stone : tuft;
            while (share > 0.05f && !left.IsEmpty && !tufts.IsFull)
            {
                Span<Vertex> corners = tufts.Add();
                Write(piece, share, left, corners);
                left = left[corners.Length..];
            }
        }
    }

    private static void Write(in GrassTuft piece, float share, ReadOnlySpan<Vertex> model, Span<Vertex> corners)
    {
        (float sin, float cos) = MathF.SinCos(piece.Turn);
        float size = Height * piece.Size;
        Vector4 colour = piece.Colour.ToLinear() * Shade;
        for (int i = 0; i < corners.Length; i++)
        {
            // The share lowers just the height, so far tufts sink without getting thinner. Alpha
            // is set back to 1, as Shade has scaled it too.
            Vector3 position = Turn(model[i].Position * size) * new Vector3(1f, share, 1f);
            corners[i] = new Vertex(piece.Position + position, Turn(model[i].Normal), default, (model[i].Colour * colour) with { W = 1f });
        }

        Vector3 Turn(Vector3 own) => new((own.X * cos) + (own.Z * sin), own.Y, (own.Z * cos) - (own.X * sin));
    }
}
