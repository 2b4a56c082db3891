namespace Tarnwick.Game;

/// <summary>A button that sends one message to one object.</summary>
[Outline("not built yet")]
public sealed class simpleActionButton : Component
{
    public SceneObject? objectToActive;
    public string functionName = "";

    public void activateDevice() { }
}
