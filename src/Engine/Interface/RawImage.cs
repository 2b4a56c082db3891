namespace Tarnwick.Engine;

/// <summary>Shows a texture.</summary>
[Outline("not built yet")]
public sealed class RawImage : Component;
