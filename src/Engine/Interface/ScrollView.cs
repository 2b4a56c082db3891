namespace Tarnwick.Engine;

/// <summary>Shows a part of something larger.</summary>
[Outline("not built yet")]
public sealed class ScrollView : Component;
