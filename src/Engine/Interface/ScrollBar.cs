namespace Tarnwick.Engine;

/// <summary>Tells and sets which part of something long is seen; 0..1, where 1 is the top of a list.</summary>
public sealed class ScrollBar : Control
{
    /// <summary>Setting it raises no event; a scroll view that it belongs to follows all the same.</summary>
    public float Value { get; set => field = Maths.Clamp01(value); }

    /// <summary>Length of the handle as a part of the bar.</summary>
    public float HandleSize { get; set => field = Maths.Clamp01(value); } = 0.2f;

    public bool IsHorizontal { get; set; }

    /// <summary>Places that the handle snaps to; 2 makes a switch, 0 is free.</summary>
    public int Steps { get; set; }

    /// <summary>A person moved the handle.</summary>
    public SceneEvent<float> Changed { get; set; } = new();
}
