using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A window on content that is larger than it.</summary>
public sealed class ScrollView : Control
{
    /// <summary>What moves inside; the first child unless set.</summary>
    public Element? Content { get; set; }

    public bool ScrollsHorizontally { get; set; }

    public bool ScrollsVertically { get; set; } = true;

    /// <summary>Only bars, wheel and keys move it: for content that is dragged itself.</summary>
    public bool IgnoresDrags { get; set; }

    public ScrollBar? HorizontalBar { get; set; }

    public ScrollBar? VerticalBar { get; set; }

    /// <summary>0..1 on both axes; y 1 is the top, x 0 the left.</summary>
    public Vector2 ScrollPosition { get; set; } = new(0f, 1f);
}
