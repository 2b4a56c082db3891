using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A window on content that is larger than it. Dragging, the wheel, keys and bars move the content.</summary>
public sealed class ScrollView : Control, IArranger
{
    private const float WheelStep = 70f;
    private const float BarWidth = 6f;

    private Vector2 placedAt = new(float.NaN);
    private Vector2 shownBars = new(float.NaN);
    private Vector2 range;

    /// <summary>What moves inside; the first child unless set.</summary>
    public Element? Content { get; set; }

    public bool ScrollsHorizontally { get; set; }

    public bool ScrollsVertically { get; set; } = true;

    /// <summary>Only bars, wheel and keys move it: for content that is dragged itself.</summary>
    public bool IgnoresDrags { get; set; }

    /// <summary>What lies in it is dragged out of it sideways. So only fingers that go along it move it; the mouse has its wheel.</summary>
    public bool GivesThingsAway { get; set; }

    public ScrollBar? HorizontalBar { get; set; }

    public ScrollBar? VerticalBar { get; set; }

    /// <summary>0..1 on both axes; y 1 is the top, x 0 the left.</summary>
    public Vector2 ScrollPosition
    {
        get;
        set => field = new Vector2(Maths.Clamp01(value.X), Maths.Clamp01(value.Y));
    } = new(0f, 1f);

    private Element? Moved => Content.OrNull() ?? (Transform.ChildCount > 0 ? Transform.Child(0).Object.Element : null);

    bool IArranger.Places(Element child) => child == Moved;

    /// <summary>Places the content as the bars, the position or code that moved it say.</summary>
    public void Arrange()
    {
        if (Moved is not { } content)
        {
            return;
        }

        Element.ClipsChildren = true;
        Rectangle view = Element.Area;
        Vector2 size = content.WantedSize(view.Width, fillsWidth: !ScrollsHorizontally);
        if (size.Y > view.Height && !ScrollsHorizontally && !VerticalBar.IsAlive())
        {
            size = content.WantedSize(view.Width - (BarWidth * 2f), fillsWidth: true);
        }

        range = Vector2.Max(Vector2.Zero, size - new Vector2(view.Width, view.Height));
        FollowMoves(content);
        FollowBar(HorizontalBar.OrNull(), view.Width / MathF.Max(size.X, 1f), isHorizontal: true);
        FollowBar(VerticalBar.OrNull(), view.Height / MathF.Max(size.Y, 1f), isHorizontal: false);

        // Content that is lower than the view stays at its top.
        Vector2 corner = new(view.X - (range.X * ScrollPosition.X), view.Y + view.Height - size.Y + (range.Y * (1f - ScrollPosition.Y)));
        content.PlaceAt(corner, size);
        placedAt = new Vector2(content.Transform.LocalPosition.X, content.Transform.LocalPosition.Y);
    }

    /// <summary>Moves the content by so many units; true if it could.</summary>
    internal bool ScrollBy(Vector2 units)
    {
        Vector2 before = ScrollPosition;
        float x = ScrollsHorizontally && range.X > 0f ? units.X / range.X : 0f;
        float y = ScrollsVertically && range.Y > 0f ? units.Y / range.Y : 0f;
        ScrollPosition = before - new Vector2(x, y);
        return ScrollPosition != before;
    }

    /// <summary>Whether a drag that begins this way moves the content, rather than something that lies in it.</summary>
    internal bool IsMovedBy(int pointer, Vector2 way) =>
        !GivesThingsAway || (pointer != InputState.MouseFinger
            && (ScrollsVertically ? MathF.Abs(way.Y) > MathF.Abs(way.X) : MathF.Abs(way.X) > MathF.Abs(way.Y)));

    internal bool TurnWheel(float notches) =>
        ScrollBy(ScrollsVertically ? new Vector2(0f, -notches * WheelStep) : new Vector2(notches * WheelStep, 0f));

    /// <summary>Scrolls just so far that the element is seen.</summary>
    public void Reveal(Element inner) => ScrollBy(WayInto(inner));

    /// <summary>All of it is in view now.</summary>
    public bool Shows(Element inner) => WayInto(inner) == Vector2.Zero;

    private Vector2 WayInto(Element inner)
    {
        Rectangle view = Element.Area;
        Vector3 low = Transform.ToLocalPoint(inner.Transform.ToWorldPoint(new Vector3(inner.Area.X, inner.Area.Y, 0f)));
        return new Vector2(
            WayInto(low.X, inner.ActualSize.X, view.X, view.Width), WayInto(low.Y, inner.ActualSize.Y, view.Y, view.Height));
    }

    private static float WayInto(float start, float length, float viewStart, float viewLength)
    {
        float beyond = start + length - (viewStart + viewLength);
        return beyond > 0f ? -beyond : MathF.Max(0f, viewStart - start);
    }

    /// <summary>A thin mark where no bar was given.</summary>
    internal override void PaintAbove(PaintList list, Rectangle area)
    {
        if (VerticalBar.IsAlive() || range.Y <= 0f || !ScrollsVertically)
        {
            return;
        }

        float length = MathF.Max(BarWidth * 4f, area.Height * area.Height / (area.Height + range.Y));
        float start = area.Y + ((area.Height - length) * ScrollPosition.Y);
        list.Box(new Rectangle(area.X + area.Width - BarWidth, start, BarWidth, length), Theme.FaintInk.WithAlpha(0.6f), BarWidth * 0.5f);
    }

    /// <summary>Code may move the content itself.</summary>
    private void FollowMoves(Element content)
    {
        Vector2 moved = new Vector2(content.Transform.LocalPosition.X, content.Transform.LocalPosition.Y) - placedAt;
        if (!float.IsNaN(placedAt.X) && moved != Vector2.Zero)
        {
            ScrollPosition -= new Vector2(range.X > 0f ? moved.X / range.X : 0f, range.Y > 0f ? moved.Y / range.Y : 0f);
        }
    }

    private void FollowBar(ScrollBar? bar, float handle, bool isHorizontal)
    {
        if (bar == null)
        {
            return;
        }

        float shown = isHorizontal ? shownBars.X : shownBars.Y;
        if (!float.IsNaN(shown) && bar.Value != shown)
        {
            ScrollPosition = isHorizontal ? ScrollPosition with { X = bar.Value } : ScrollPosition with { Y = bar.Value };
        }

        // Where everything is seen, there is nothing to move.
        bar.Element.Opacity = handle < 1f ? 1f : 0f;
        bar.HandleSize = handle;
        bar.Value = isHorizontal ? ScrollPosition.X : ScrollPosition.Y;
        shownBars = isHorizontal ? shownBars with { X = bar.Value } : shownBars with { Y = bar.Value };
    }
}
