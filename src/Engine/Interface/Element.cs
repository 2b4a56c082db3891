namespace Tarnwick.Engine;

/// <summary>The rectangle that an element of the interface fills.</summary>
[Outline("not built yet")]
public sealed class Element : Component;
