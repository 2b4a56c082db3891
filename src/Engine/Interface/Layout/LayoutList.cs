using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Places its active children one after the other, in their order: a column, a row or a grid.</summary>
public sealed class LayoutList : Widget, IContent, IArranger
{
    private RowsInSight sight;

    /// <summary>One row, as long as it takes.</summary>
    public bool IsHorizontal { get; set; }

    /// <summary>From 2 on, children fill rows of so many.</summary>
    public int Columns { get; set; } = 1;

    public float Spacing { get; set; } = 8f;

    /// <summary>Free space along its own edges.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Children without a size of their own become as wide as their column, or as high as the row.</summary>
    public bool Stretches { get; set; } = true;

    /// <summary>Where children stand that don't fill the list.</summary>
    public Alignment Alignment { get; set; } = Alignment.TopLeft;

    private bool IsGrid => !IsHorizontal && Columns > 1;

    /// <summary>Places the children now; otherwise it happens in each frame, after the frame code.</summary>
    public void Arrange()
    {
        if (!Enabled)
        {
            return;
        }

        sight.Refresh(Transform);
        Rectangle area = Element.Area;
        Rectangle inner = new(area.X + Padding.X, area.Y + Padding.Y, area.Width - (Padding.X * 2f), area.Height - (Padding.Y * 2f));
        Vector2 needed = MeasureRows(inner.Width);
        if (Stretches)
        {
            needed = IsHorizontal ? needed with { Y = inner.Height } : needed with { X = inner.Width };
        }

        Vector2 corner = AnchorSpan.Align(Alignment, needed, inner);
        float top = corner.Y + needed.Y;
        for (int start = 0; start < Transform.ChildCount;)
        {
            Row row = MeasureRow(start, inner.Width);
            float height = IsHorizontal && Stretches ? needed.Y : row.Size.Y;
            PlaceRow(row with { Size = row.Size with { Y = height } }, new Vector2(corner.X, top - height), needed.X, inner.Width);
            top -= height + Spacing;
            start = row.End;
        }
    }

    /// <summary>False for rows that are scrolled out of sight, with all that is in them.</summary>
    internal static bool Shows(LayoutList? list, Transform row) => list is not { Enabled: true } || list.sight.Contain(row);

    bool IArranger.Places(Element child) => true;

    Vector2 IContent.Measure(float maxWidth) => MeasureRows(maxWidth - (Padding.X * 2f)) + (Padding * 2f);

    private Element? ChildAt(int index)
    {
        SceneObject child = Transform.Child(index).Object;
        return child.IsActiveSelf && !child.IsLeaving ? child.Element : null;
    }

    private float CellWidth(float width) => IsGrid ? (width - (Spacing * (Columns - 1))) / Columns : width;

    private Vector2 MeasureRows(float width)
    {
        Vector2 needed = Vector2.Zero;
        for (int start = 0; start < Transform.ChildCount;)
        {
            Row row = MeasureRow(start, width);
            if (row.Count > 0)
            {
                needed = new Vector2(MathF.Max(needed.X, row.Size.X), needed.Y + row.Size.Y + (needed.Y > 0f ? Spacing : 0f));
            }

            start = row.End;
        }

        return needed;
    }

    private Row MeasureRow(int start, float maxWidth)
    {
        float cell = CellWidth(maxWidth);
        int capacity = IsHorizontal ? int.MaxValue : Math.Max(Columns, 1);
        Row row = new(start, start, 0, Vector2.Zero);
        while (row.End < Transform.ChildCount && row.Count < capacity)
        {
            if (ChildAt(row.End) is { } child)
            {
                Vector2 size = child.WantedSize(cell);
                float gap = row.Count > 0 ? Spacing : 0f;
                float width = IsGrid ? MathF.Max(row.Size.X, (size.X * Columns) + (Spacing * (Columns - 1))) : row.Size.X + size.X + gap;
                row = row with { Count = row.Count + 1, Size = new Vector2(width, MathF.Max(row.Size.Y, size.Y)) };
            }

            row = row with { End = row.End + 1 };
        }

        return row;
    }

    private void PlaceRow(Row row, Vector2 corner, float width, float maxWidth)
    {
        float cell = CellWidth(Stretches && !IsHorizontal ? width : maxWidth);
        for (int i = row.Start; i < row.End; i++)
        {
            if (ChildAt(i) is not { } child)
            {
                continue;
            }

            Vector2 size = child.WantedSize(cell, fillsWidth: Stretches && !IsHorizontal && child.Size.X < 0f);
            if (Stretches && IsHorizontal && child.Size.Y < 0f)
            {
                size.Y = row.Size.Y;
            }

            float room = IsHorizontal ? size.X : IsGrid ? cell : width;
            Vector2 place = AnchorSpan.Align(Alignment, size, new Rectangle(corner.X, corner.Y, room, row.Size.Y));
            child.PlaceAt(place, size);
            corner.X += room + Spacing;
        }
    }

    private readonly record struct Row(int Start, int End, int Count, Vector2 Size);
}
