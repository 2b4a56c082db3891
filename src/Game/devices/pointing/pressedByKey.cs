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
        if (Time.Scale > 0f && (device.OrNull()?.getCurrentPlayer()?.Get<playerInputManager>()?.wentDown(key) ?? Scene.Input.WentDown(key)))
        {
            listener.OrNull()?.Down.Raise();
        }
    }
}
