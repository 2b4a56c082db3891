namespace Tarnwick.Engine;

/// <summary>On or off.</summary>
[Outline("not built yet")]
public sealed class Toggle : Component;
