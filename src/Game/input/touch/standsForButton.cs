namespace Tarnwick.Game;

/// <summary>Fingers press this element as if it were a touch button: a prompt does what it says.</summary>
public sealed class standsForButton : Component
{
    /// <summary>The name of that button.</summary>
    public string touchButtonName = "";
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    private touchButtonListener? pressed;
    private int finger;

    /// <summary>A mouse means what lies behind.</summary>
    protected override void OnFrame() => Get<Image>()?.IsHitTarget = playerInput is { usingTouchControls: true };

    protected override void OnPointerDown(PointerEvent pointer)
    {
        letGo();
        (pressed, finger) = (playerInput?.input.OrNull()?.buttons.find(touchButtonName), pointer.FingerId);
        pressed.OrNull()?.press(finger);
    }

    protected override void OnPointerUp(PointerEvent pointer) => letGo();

    /// <summary>Most prompts are gone before the finger is.</summary>
    protected override void OnDisable() => letGo();

    private void letGo()
    {
        pressed.OrNull()?.release(finger);
        pressed = null;
    }
}
