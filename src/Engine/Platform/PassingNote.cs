namespace Tarnwick.Engine;

/// <summary>
/// Removes its object after so many real seconds, or as soon as somebody does more than walk: then other texts want the place.
/// </summary>
internal sealed class PassingNote : Component
{
    public float Seconds { get; set; }

    protected internal override void OnFrame()
    {
        Seconds -= Scene.Interface.FrameSeconds;
        IReadOnlyList<KeyCode> pressed = Scene.Input.PressedKeys;
        for (int i = 0; i < pressed.Count; i++)
        {
            Seconds = pressed[i] is KeyCode.W or KeyCode.A or KeyCode.S or KeyCode.D or KeyCode.LeftShift ? Seconds : 0f;
        }

        if (Seconds <= 0f)
        {
            Object.Destroy();
        }
    }
}
