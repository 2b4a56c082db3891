namespace Tarnwick.Game;

/// <summary>A usable thing with two states: each use raises the other event.</summary>
[Outline("not built yet")]
public sealed class simpleEventSystem : Component
{
    public SceneEvent eventToCallOnActivate = new();
    public SceneEvent eventToCallOnDisable = new();
    public bool activated;

    public void activateDevice() { }
}
