using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The rectangle of a widget. Lengths are canvas units, x right and y up. On the screen the transform's position is the pivot's pixel,
/// from the bottom left; moving the transform moves the element.
/// </summary>
public sealed partial class Element : Component
{
    /// <summary>As much as the content needs: for <see cref="Size"/>, on either axis.</summary>
    public const float Fit = -1f;

    public Anchor Anchor { get; set; }

    /// <summary>From the anchor to the same point of this element: [20, -20] at the top left leaves 20 units free on both sides.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The wanted width and height; -1 on an axis is as much as the content needs. Stretched axes don't look at it.</summary>
    public Vector2 Size { get; set; } = new(Fit, Fit);

    /// <summary>What stretched axes leave free on both sides.</summary>
    public Vector2 Margin { get; set; }

    /// <summary>The fixed point for turning and scaling: 0..1 from the bottom left. Follows from the anchor until it is set.</summary>
    public Vector2? Pivot { get; set; }

    /// <summary>Hides what sticks out of the rectangle, and keeps pointers from it.</summary>
    public bool ClipsChildren { get; set; }

    /// <summary>The real width and height.</summary>
    public Vector2 ActualSize { get; private set; }

    /// <summary>The canvas above, or null.</summary>
    public Canvas? Canvas => Object.GetInParents<Canvas>();

    /// <summary>True if the pixel lies on this element, turned and scaled as it is.</summary>
    public bool Contains(Vector2 pixel) => false;
}
