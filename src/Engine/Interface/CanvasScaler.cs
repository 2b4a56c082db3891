namespace Tarnwick.Engine;

/// <summary>Makes a canvas look the same on every screen.</summary>
[Outline("not built yet")]
public sealed class CanvasScaler : Component;
