namespace Tarnwick.Game;

/// <summary>
/// Whoever has a keyboard may press the thing with this key, too: the `down` of its `PointerListener` happens then. What belongs to a device
/// should take presses only from whoever uses it.
/// </summary>
public sealed class pressedByKey : Component
{
    [MainValue]
    public KeyCode key;

    private PointerListener? listener;

    protected override void OnStart() => listener = Get<PointerListener>();

    protected override void OnFrame()
    {
        if (Time.Scale > 0f && Scene.Input.WentDown(key))
        {
            listener.OrNull()?.Down.Raise();
        }
    }
}
