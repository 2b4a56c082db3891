using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Rectangle = Tarnwick.Engine.Rectangle;

namespace Tarnwick.Desktop;

/// <summary>
/// Hands textured rectangles to the graphics library: clipped, turned, and from y up to y down, or onto a board in the world.
/// </summary>
internal sealed class QuadWriter(Screen screen)
{
    private uint texture;
    private Matrix3x2 turn;
    private bool isTurned;
    private Rectangle clip;
    private byte red;
    private byte green;
    private byte blue;
    private byte alpha;

    /// <summary>What stands in the world and is drawn on, or null for the screen.</summary>
    public Board? Board { get; set; }

    /// <summary>Takes colour, clip and turn for what follows.</summary>
    public void Begin(in PaintItem item)
    {
        turn = item.Turn;
        isTurned = !turn.IsIdentity;
        clip = item.Clip;
        red = Byte(item.Colour.R);
        green = Byte(item.Colour.G);
        blue = Byte(item.Colour.B);
        alpha = Byte(item.Colour.A);
    }

    public void Finish()
    {
        if (texture != 0)
        {
            Rlgl.End();
            Rlgl.SetTexture(0);
            texture = 0;
        }
    }

    public void Add(uint source, Rectangle area, MaskPlace part)
    {
        if (!isTurned && !Cut(ref area, ref part))
        {
            return;
        }

        Use(source);
        float right = area.X + area.Width, top = area.Y + area.Height;
        Write(new Vector2(area.X, top), part.From);
        Write(new Vector2(area.X, area.Y), new Vector2(part.From.X, part.To.Y));
        Write(new Vector2(right, area.Y), part.To);
        Write(new Vector2(right, top), new Vector2(part.To.X, part.From.Y));
    }

    /// <summary>
    /// Only the part that a clock's hand has passed, from the top on. A texture made for the top left quarter serves the others mirrored.
    /// </summary>
    public void AddSwept(uint source, Rectangle area, MaskPlace part, float sweep, bool isQuarter)
    {
        Use(source);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            float passed = MathF.Min((sweep * 4f) - quarter, 1f);
            if (passed <= 0f)
            {
                return;
            }

            Vector2 first = OnEdge(quarter), last = OnEdge(quarter + passed);
            Vector2 corner = new(quarter < 2 ? 1f : -1f, quarter is 0 or 3 ? 1f : -1f);
            Span<Vector2> points = [Vector2.Zero, last, passed > 0.5f ? corner : last, first];
            foreach (Vector2 point in points)
            {
                Vector2 share = isQuarter ? Vector2.One - Vector2.Abs(point) : new Vector2(point.X + 1f, 1f - point.Y) * 0.5f;
                Write(area.Centre + (point * new Vector2(area.Width, area.Height) * 0.5f), part.From + ((part.To - part.From) * share));
            }
        }
    }

    /// <summary>Where the hand meets the edge of a square from -1 to 1.</summary>
    private static Vector2 OnEdge(float quarters)
    {
        float angle = quarters * MathF.PI * 0.5f;
        Vector2 hand = new(MathF.Sin(angle), MathF.Cos(angle));
        return hand / MathF.Max(MathF.Abs(hand.X), MathF.Abs(hand.Y));
    }

    private static byte Byte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0f, 1f) * byte.MaxValue);

    /// <summary>Cuts at the clip and takes the same share off the texture. False when nothing is left.</summary>
    private bool Cut(ref Rectangle area, ref MaskPlace part)
    {
        Rectangle seen = area.Intersect(clip);
        if (seen.Width <= 0f || seen.Height <= 0f)
        {
            return false;
        }

        if (seen != area)
        {
            Vector2 size = part.To - part.From;
            Vector2 from = new((seen.X - area.X) / area.Width, (area.Y + area.Height - seen.Y - seen.Height) / area.Height);
            Vector2 share = new(seen.Width / area.Width, seen.Height / area.Height);
            part = new MaskPlace(part.From + (size * from), part.From + (size * (from + share)));
            area = seen;
        }

        return true;
    }

    private void Use(uint source)
    {
        if (source != texture)
        {
            Finish();
            texture = source;
            Rlgl.SetTexture(source);
            Rlgl.Begin(DrawMode.Quads);
        }
        else if (Rlgl.CheckRenderBatchLimit(4))
        {
            // The library drew what it had and forgot the texture.
            Rlgl.SetTexture(source);
            Rlgl.Begin(DrawMode.Quads);
        }
    }

    private void Write(Vector2 point, Vector2 place)
    {
        point = isTurned ? Vector2.Transform(point, turn) : point;
        Rlgl.Color4ub(red, green, blue, alpha);
        Rlgl.TexCoord2f(place.X, place.Y);
        if (Board is { } board)
        {
            Vector3 corner = board.FindPlace(point);
            Rlgl.Vertex3f(corner.X, corner.Y, corner.Z);
        }
        else
        {
            Rlgl.Vertex2f(point.X, screen.Height - point.Y);
        }
    }
}
