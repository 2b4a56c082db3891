namespace Tarnwick.Engine;

/// <summary>A place in the scene that sounds come from.</summary>
[Outline("not built yet")]
public sealed class AudioSource : Component;
