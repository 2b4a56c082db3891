namespace Tarnwick.Game;

/// <summary>Keys, pointer and fingers of this player alone: what a friend at the same machine presses is none of his.</summary>
public sealed partial class playerInputManager
{
    private const string Aim = "Aim";

    [Partner] public mouseCursorController? cursor { get => field.OrNull(); set; }
    [Partner] public playerNavMeshSystem? steering { get => field.OrNull(); set; }

    /// <summary>With what he plays. Who plays alone may take any device.</summary>
    internal MenuDevices devices
    {
        get
        {
            if (isAlone)
            {
                return input.OrNull() is { ignoreGamepad: true } ? MenuDevices.KeyboardAndMouse : MenuDevices.All;
            }

            bool hasKeys = useOnlyKeyboard
                || (!isKeyboardTaken && input.OrNull() is not { usingKeyBoard: false, allowKeyboardAndGamepad: false });
            return new MenuDevices(hasKeys, useOnlyKeyboard ? -1 : playerID, null);
        }
    }

    /// <summary>Where he points, in pixels: with the mouse, or with the pointer that his stick moves.</summary>
    public Vector2 pointer => devices.HasKeyboard || cursor is null ? Scene.Input.MousePosition : cursor.pixel;

    /// <summary>By a hand: a cursor that shows up again jumps to its place all the same.</summary>
    internal bool isPointerMoved => (devices.HasKeyboard && Scene.Input.MouseMovement != Vector2.Zero) || getHeldLook() != Vector2.Zero;

    internal bool isAimHeld => input.OrNull()?.actions.find(Aim) is { } aim && isHeld(aim.key);

    /// <summary>Where clicks lead him, the button that clicks does nothing else.</summary>
    internal bool isClick(inputManager.Axes action) => isButtonThatClicks(action) && steering?.takesClicks == true;

    /// <summary>For his hands he then clicks while he holds the key to aim.</summary>
    internal bool clicksWithAim(inputManager.Axes action) =>
        steering is { playerNavMeshEnabled: true } && !hasGamepadInHand && isButtonThatClicks(action);

    private bool isButtonThatClicks(inputManager.Axes action) => !usingTouchControls && (hasGamepadInHand
        ? cursor is { cursorCanBeEnabled: true } && (int)action.joystickButton == cursor.buttonIndex : action.key == KeyCode.Mouse0);

    internal string anyKeyGoesOn =>
        usingTouchControls ? "Tap to go on" : hasGamepadInHand ? "Any button goes on" : "Any key goes on";

    public bool isHeld(KeyCode key) => Scene.Input.IsHeld(key) && devices.Has(key);

    public bool wentDown(KeyCode key) => Scene.Input.WentDown(key) && devices.Has(key);

    public bool wentUp(KeyCode key) => Scene.Input.WentUp(key) && devices.Has(key);

    /// <summary>The digit, on either side of the keyboard.</summary>
    public bool wasTyped(int digit) => Scene.Input.WasTyped(digit) && devices.HasKeyboard;

    /// <summary>Adds the digits that he typed in this frame, in their order: a slow frame may have several.</summary>
    internal void findDigits(List<int> found)
    {
        for (int i = 0; i < Scene.Input.PressedKeys.Count; i++)
        {
            KeyCode key = Scene.Input.PressedKeys[i];
            int digit = key - (key >= KeyCode.Keypad0 ? KeyCode.Keypad0 : KeyCode.Alpha0);
            if (wasTyped(digit))
            {
                found.Add(digit);
            }
        }
    }

    /// <summary>Whatever keys and buttons he pressed in this frame.</summary>
    internal void findPressed(List<KeyCode> found)
    {
        found.Clear();
        for (int i = 0; i < Scene.Input.PressedKeys.Count; i++)
        {
            if (devices.Has(Scene.Input.PressedKeys[i]))
            {
                found.Add(Scene.Input.PressedKeys[i]);
            }
        }
    }

    /// <summary>The mouse, the pointer of a gamepad, or a finger on the screen is his.</summary>
    internal bool hasFinger(int finger) => devices.HasFinger(finger);
}
