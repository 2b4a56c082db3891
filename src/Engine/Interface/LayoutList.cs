using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Places its active children one after the other, in their order: a column, a row or a grid.</summary>
public sealed class LayoutList : Component
{
    public bool IsHorizontal { get; set; }

    /// <summary>From 2 on, children fill rows of so many.</summary>
    public int Columns { get; set; } = 1;

    public float Spacing { get; set; } = 8f;

    /// <summary>Free space along its own edges.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Children become as wide as a column, or as high as a row.</summary>
    public bool Stretches { get; set; } = true;

    /// <summary>Where children stand that don't fill the list.</summary>
    public Alignment Alignment { get; set; } = Alignment.TopLeft;

    /// <summary>Places the children now instead of at the end of the frame.</summary>
    public void Arrange() { }
}
