namespace Tarnwick.Game;

/// <summary>
/// Whoever has a keyboard may press the thing with this key, too: the `down` of its `PointerListener` happens then. Of a device, only
/// whoever uses it may.
/// </summary>
public sealed class pressedByKey : Component
{
    [MainValue]
    public KeyCode key;

    private PointerListener? listener;
    private electronicDevice? device;

    protected override void OnStart()
    {
        listener = Get<PointerListener>();
        device = Object.GetInParents<electronicDevice>();
    }

    protected override void OnFrame()
    {
        bool isPressed = device.OrNull() is { } used
            ? used.usingDevice && used.getCurrentPlayer()?.Get<playerInputManager>()?.wentDown(key) == true : Scene.Input.WentDown(key);
        if (Time.Scale > 0f && isPressed)
        {
            listener.OrNull()?.Down.Raise();
        }
    }
}
