namespace Tarnwick.Engine;

/// <summary>With what one player uses menus, and where: two at one machine don't press each other's buttons.</summary>
/// <param name="HasKeyboard">Keyboard and mouse.</param>
/// <param name="Gamepad">The number of the gamepad; 0 for every one, below 0 for none.</param>
/// <param name="Canvas">The player's own. Among canvases that cover a part of the screen, only those of his part answer.</param>
public readonly record struct MenuDevices(bool HasKeyboard, int Gamepad, Canvas? Canvas)
{
    private const int ButtonsOfAGamepad = 20;

    /// <summary>Whoever is there.</summary>
    public static MenuDevices All => new(true, 0, null);

    /// <summary>Of whoever has them.</summary>
    public static MenuDevices KeyboardAndMouse => new(true, -1, null);

    /// <summary>The key, mouse button or gamepad button is this player's.</summary>
    public bool Has(KeyCode key) => key < KeyCode.GamepadButton0 ? HasKeyboard
        : Gamepad == 0 ? key < KeyCode.Gamepad1Button0
        : Gamepad > 0 && (key - KeyCode.GamepadButton0) / ButtonsOfAGamepad == Gamepad;

    /// <summary>The mouse, the pointer of a gamepad, or a finger on the screen is this player's.</summary>
    public bool HasFinger(int finger) => finger == InputState.MouseFinger ? HasKeyboard
        : finger <= InputState.GamepadFinger || Has(finger - InputState.GamepadFinger);

    internal bool Has(int slot) => Gamepad == 0 || Gamepad == slot;

    internal bool Shares(in MenuDevices other) => (HasKeyboard && other.HasKeyboard)
        || (Gamepad >= 0 && other.Gamepad >= 0 && (Has(other.Gamepad) || other.Gamepad == 0));

    internal bool Reaches(Canvas? canvas) =>
        Canvas == null || canvas == Canvas || canvas is not { Mode: CanvasMode.Camera } || canvas.Camera == Canvas.Camera;
}
