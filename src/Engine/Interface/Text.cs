namespace Tarnwick.Engine;

/// <summary>A line or a paragraph.</summary>
[Outline("not built yet")]
public sealed class Text : Component;
