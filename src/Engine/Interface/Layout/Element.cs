using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The rectangle of a widget. Lengths are canvas units, x right and y up. On the screen the transform's position is the pivot's pixel,
/// from the bottom left; moving the transform moves the element. The element of a canvas is as large as it.
/// </summary>
[Order(-900)]
public sealed partial class Element : Component
{
    /// <summary>As much as the content needs: for <see cref="Size"/>, on either axis.</summary>
    public const float Fit = -1f;

    private Anchor anchor;
    private Vector2 size = new(Fit, Fit);
    private Vector2 margin;
    private Vector2? pivot;
    private (int Round, float PixelsPerUnit) known;

    public Anchor Anchor
    {
        get => anchor;
        set
        {
            anchor = value;
            Place();
        }
    }

    /// <summary>The wanted width and height; -1 on an axis is as much as the content needs. Stretched axes don't look at it.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            Place();
        }
    }

    /// <summary>What stretched axes leave free on both sides, and what as wide as its content never grows into.</summary>
    public Vector2 Margin
    {
        get => margin;
        set
        {
            margin = value;
            Place();
        }
    }

    /// <summary>The fixed point for moving, turning and scaling, 0..1 from the bottom left. Lies at the anchor until it is set.</summary>
    public Vector2? Pivot
    {
        get => pivot;
        set
        {
            pivot = value;
            Place();
        }
    }

    /// <summary>Hides what sticks out of the rectangle, and keeps pointers from it.</summary>
    public bool ClipsChildren { get; set; }

    /// <summary>0 hides this element and everything below it, 1 shows them fully.</summary>
    public float Opacity { get; set; } = 1f;

    /// <summary>The rectangle as seen from the pivot.</summary>
    [BeginsAnew("laid out anew")]
    public Rectangle Area
    {
        get
        {
            Vector2 corner = -ActualPivot * ActualSize;
            return new Rectangle(corner.X, corner.Y, ActualSize.X, ActualSize.Y);
        }
    }

    /// <summary>It is shown, and nothing above makes it clear.</summary>
    [BeginsAnew("laid out anew")]
    public bool IsSeen
    {
        get
        {
            bool isSeen = Object.IsActive;
            for (Transform? above = Transform; isSeen && above != null && above.Object.Canvas == null; above = above.Parent)
            {
                isSeen = above.Object.Element is not { Opacity: <= 0.01f };
            }

            return isSeen;
        }
    }

    /// <summary>The canvas above, or null.</summary>
    public Canvas? Canvas => Object.GetInParents<Canvas>();

    /// <summary>Pixels of one unit, without the element's own scale.</summary>
    internal float PixelsPerUnit
    {
        get
        {
            int round = Scene.Interface.ArrangingRound;
            if (round == 0 || known.Round != round)
            {
                known = (round, FindPixelsPerUnit());
            }

            return known.PixelsPerUnit;
        }
    }

    /// <summary>True if the pixel lies on this element, turned and scaled as it is.</summary>
    public bool Contains(Vector2 pixel) => Canvas?.Project(pixel) is { } point && Covers(point);

    /// <summary>The same for a point that the canvas has projected already.</summary>
    internal bool Covers(Vector3 point)
    {
        Vector3 own = Transform.ToLocalPoint(point);
        return Area.Contains(new Vector2(own.X, own.Y));
    }

    internal Vector2 ActualPivot => pivot ?? AnchorSpan.Of(anchor).Middle;

    /// <summary>Each text of a long list asks, and the row above has asked already.</summary>
    private float FindPixelsPerUnit()
    {
        for (Transform? transform = Transform; transform != null; transform = transform.Parent)
        {
            if (transform.Object.Canvas is { } canvas)
            {
                return canvas.Scale;
            }

            if (transform != Transform && transform.Object.Element is { } above)
            {
                return above.PixelsPerUnit;
            }
        }

        return 1f;
    }
}
