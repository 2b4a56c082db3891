namespace Tarnwick.Engine;

/// <summary>A sheet that elements are drawn on.</summary>
[Outline("not built yet")]
public sealed class Canvas : Component;
