using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Where the element stands. Every change counts at once, so that code reads back what it wrote.</summary>
public sealed partial class Element
{
    private Vector2 offset;
    private Vector2 shift;
    private Vector2 placedAt = new(float.NaN, float.NaN);
    private Transform? placedBelow;
    private (int Round, float MaxWidth, Vector2 Size) measured;

    /// <summary>From the anchor to the pivot: [20, -20] at the top left leaves 20 units free on both sides.</summary>
    [BeginsAnew("laid out anew")]
    public Vector2 Offset
    {
        get
        {
            TakeOverMoves();
            return offset;
        }

        set
        {
            TakeOverMoves();
            offset = value;
            Place();
        }
    }

    /// <summary>How far it stands from there for now, since something else takes its place.</summary>
    [NotLevelData, BeginsAnew("laid out anew")]
    public Vector2 Shift
    {
        get => shift;
        set
        {
            if (value != shift)
            {
                TakeOverMoves();
                shift = value;
                Place();
            }
        }
    }

    /// <summary>The real width and height.</summary>
    [BeginsAnew("laid out anew")] public Vector2 ActualSize { get; private set; }

    /// <summary>A list or scroll view above decides where this element stands.</summary>
    private bool IsListed => Transform.Parent?.Object.Arranger?.Places(this) == true;

    protected internal override void OnEnable() => Place();

    /// <summary>
    /// Puts it where it belongs below the element above; a new size moves everything below it too. This happens in each frame, but hidden
    /// elements wait until they are shown, unless somebody asks.
    /// </summary>
    public void Place()
    {
        if (Object.Canvas is { } canvas)
        {
            Resize(canvas.Size);
            return;
        }

        if (IsListed)
        {
            return;
        }

        TakeOverMoves();
        (Vector2 frame, Vector2 framePivot) = FindFrame();
        AnchorSpan span = AnchorSpan.Of(anchor);
        Vector2 wanted = span.StretchesX
            ? WantedSize(MathF.Max(0f, frame.X - (margin.X * 2f)), fillsWidth: true)
            : WantedSize(RoomFor(frame.X, span));
        if (span.StretchesY)
        {
            wanted.Y = MathF.Max(0f, frame.Y - (margin.Y * 2f));
        }

        Vector2 position = ((span.From - framePivot) * frame) + offset + shift;
        position.X += span.StretchesX ? margin.X + (ActualPivot.X * wanted.X) : 0f;
        position.Y += span.StretchesY ? margin.Y + (ActualPivot.Y * wanted.Y) : 0f;
        Write(position, wanted);
    }

    /// <summary>For a list: stands with its lower left corner at a point that counts from the list's pivot.</summary>
    internal void PlaceAt(Vector2 corner, Vector2 newSize) => Write(corner + (ActualPivot * newSize), newSize);

    /// <summary>
    /// The size it would take by itself. With <paramref name="fillsWidth"/> the width is given, and only the height is free.
    /// </summary>
    internal Vector2 WantedSize(float maxWidth, bool fillsWidth = false)
    {
        Vector2 wanted = fillsWidth ? size with { X = maxWidth } : size;
        if (wanted.X >= 0f && wanted.Y >= 0f)
        {
            return wanted;
        }

        Vector2 needed = MeasureContent(wanted.X >= 0f ? wanted.X : maxWidth);
        return new Vector2(wanted.X >= 0f ? wanted.X : needed.X, wanted.Y >= 0f ? wanted.Y : needed.Y);
    }

    /// <summary>How wide the element can grow without leaving the one above.</summary>
    private float RoomFor(float frameWidth, AnchorSpan span)
    {
        float taken = (MathF.Abs(offset.X) * (span.Middle.X == 0.5f ? 2f : 1f)) + (margin.X * 2f);
        return frameWidth > taken ? frameWidth - taken : float.PositiveInfinity;
    }

    /// <summary>While everything is arranged, lists and views ask for the same size again and again.</summary>
    private Vector2 MeasureContent(float maxWidth)
    {
        int round = Scene.Interface.ArrangingRound;
        if (round == 0 || measured.Round != round || measured.MaxWidth != maxWidth)
        {
            measured = (round, maxWidth, MeasureContentAnew(maxWidth));
        }

        return measured.Size;
    }

    private Vector2 MeasureContentAnew(float maxWidth)
    {
        IReadOnlyList<Component> components = Object.Components;
        Control? control = Object.Control;
        Vector2 padding = control?.Padding ?? Vector2.Zero;
        Vector2 needed = control?.LeastSize ?? Vector2.Zero;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is IContent content)
            {
                needed = Vector2.Max(needed, content.Measure(maxWidth - (padding.X * 2f)) + (padding * 2f));
            }
        }

        return needed;
    }

    /// <summary>Code that moved the transform since, or hung it elsewhere, moved the element.</summary>
    private void TakeOverMoves()
    {
        Vector2 now = new(Transform.LocalPosition.X, Transform.LocalPosition.Y);
        if (now == placedAt || float.IsNaN(placedAt.X))
        {
            return;
        }

        if (placedBelow == Transform.Parent)
        {
            offset += now - placedAt;
        }
        else
        {
            AnchorSpan span = AnchorSpan.Of(anchor);
            (Vector2 frame, Vector2 framePivot) = FindFrame();
            offset = now - shift - ((span.Middle - framePivot) * frame);
        }

        placedAt = now;
        placedBelow = Transform.Parent;
    }

    private void Write(Vector2 position, Vector2 newSize)
    {
        // Looks at the transform itself, which code may have moved since.
        if (position != new Vector2(Transform.LocalPosition.X, Transform.LocalPosition.Y) || placedBelow != Transform.Parent)
        {
            placedAt = position;
            placedBelow = Transform.Parent;
            Transform.LocalPosition = new Vector3(position, Transform.LocalPosition.Z);
        }

        Resize(newSize);
    }

    private void Resize(Vector2 newSize)
    {
        if (newSize != ActualSize)
        {
            ActualSize = newSize;
            PlaceBelow(Transform);
        }
    }

    /// <summary>Places the nearest elements below, shown or hidden.</summary>
    internal static void PlaceBelow(Transform transform)
    {
        List<Transform> children = transform.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].Object.Element is { } element)
            {
                element.Place();
            }
            else
            {
                PlaceBelow(children[i]);
            }
        }

        transform.Object.Arranger?.Arrange();
    }

    /// <summary>Size and pivot of what this element hangs in; objects without an element in between don't count.</summary>
    private (Vector2 Size, Vector2 Pivot) FindFrame()
    {
        for (Transform? transform = Transform.Parent; transform != null; transform = transform.Parent)
        {
            if (transform.Object.Canvas is { } canvas)
            {
                return (canvas.Size, new Vector2(0.5f, 0.5f));
            }

            if (transform.Object.Element is { } above)
            {
                return (above.ActualSize, above.ActualPivot);
            }
        }

        return default;
    }
}
