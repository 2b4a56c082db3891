namespace Tarnwick.Engine;

/// <summary>A place between 0 and 1; 1 is the top of a list.</summary>
[Outline("not built yet")]
public sealed class ScrollBar : Component;
