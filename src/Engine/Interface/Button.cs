namespace Tarnwick.Engine;

/// <summary>Calls its listeners when clicked.</summary>
[Outline("not built yet")]
public sealed class Button : Component;
