namespace Tarnwick.Engine;

/// <summary>A value between two ends, set by dragging.</summary>
[Outline("not built yet")]
public sealed class Slider : Component;
