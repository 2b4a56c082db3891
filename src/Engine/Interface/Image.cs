namespace Tarnwick.Engine;

/// <summary>A picture or a plain rectangle.</summary>
[Outline("not built yet")]
public sealed class Image : Component;
