using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>An anchor as parts of the element above, 0..1 from its bottom left. The ends differ on axes that stretch.</summary>
internal readonly record struct AnchorSpan(Vector2 From, Vector2 To)
{
    /// <summary>In the order of the anchors. Each element asks in each frame.</summary>
    private static readonly AnchorSpan[] Spans = [.. Enum.GetValues<Anchor>().Select(Find)];

    public bool StretchesX => From.X != To.X;

    public bool StretchesY => From.Y != To.Y;

    public Vector2 Middle => (From + To) * 0.5f;

    public static AnchorSpan Of(Anchor anchor) => (uint)anchor < (uint)Spans.Length ? Spans[(int)anchor] : Spans[0];

    /// <summary>Where something of a size stands in a larger area: its lower left corner.</summary>
    public static Vector2 Align(Alignment alignment, Vector2 size, Rectangle area)
    {
        // The first nine anchors are the alignments.
        Vector2 part = Of((Anchor)alignment).From;
        return new Vector2(area.X, area.Y) + (part * (new Vector2(area.Width, area.Height) - size));
    }

    /// <summary>As far from the left as from the right.</summary>
    public static bool IsCentred(Alignment alignment) => Of((Anchor)alignment).From.X == 0.5f;

    private static AnchorSpan Find(Anchor anchor) => anchor switch
    {
        Anchor.TopLeft => Point(0f, 1f),
        Anchor.Top => Point(0.5f, 1f),
        Anchor.TopRight => Point(1f, 1f),
        Anchor.Left => Point(0f, 0.5f),
        Anchor.Right => Point(1f, 0.5f),
        Anchor.BottomLeft => Point(0f, 0f),
        Anchor.Bottom => Point(0.5f, 0f),
        Anchor.BottomRight => Point(1f, 0f),
        Anchor.Stretch => new AnchorSpan(Vector2.Zero, Vector2.One),
        Anchor.StretchTop => new AnchorSpan(new Vector2(0f, 1f), Vector2.One),
        Anchor.StretchBottom => new AnchorSpan(Vector2.Zero, new Vector2(1f, 0f)),
        Anchor.StretchLeft => new AnchorSpan(Vector2.Zero, new Vector2(0f, 1f)),
        Anchor.StretchRight => new AnchorSpan(new Vector2(1f, 0f), Vector2.One),
        _ => Point(0.5f, 0.5f),
    };

    private static AnchorSpan Point(float x, float y) => new(new Vector2(x, y), new Vector2(x, y));
}
