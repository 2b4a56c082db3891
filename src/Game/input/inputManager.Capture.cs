namespace Tarnwick.Game;

/// <summary>A row of the rebinding menu waits for its new key.</summary>
public sealed partial class inputManager
{
    public bool showPressedKeyWhenEditingInput;

    private editButtonInput? currentEditButtonInput;
    private string currentEditButtonInputPreviouseValue = "";
    private Routine? captureStart;

    /// <summary>The key that was just taken, until it is let go: its press is used up.</summary>
    private KeyCode takenKey;

    public bool editingInput { get; private set; }

    /// <summary>The row of this button waits for a new key.</summary>
    public void startEditingInput(SceneObject button)
    {
        if (!editingInput && takenKey == KeyCode.None && captureStart is not { IsRunning: true } && button.Get<editButtonInput>() is { } row)
        {
            captureStart = StartRoutine(beginCapture(row));
        }
    }

    public void cancelEditingInput()
    {
        endCapture(KeyCode.None);
        if (currentEditButtonInput.IsAlive())
        {
            Print(currentEditButtonInputPreviouseValue);
            currentEditButtonInput.actionKeyText.OrNull()?.Value = currentEditButtonInputPreviouseValue;
        }

        currentEditButtonInput = null;
    }

    private IEnumerator<Wait> beginCapture(editButtonInput row)
    {
        yield return Wait.NextFrame;
        currentEditButtonInput = row;
        currentEditButtonInputPreviouseValue = row.actionKeyText.OrNull()?.Value ?? "";
        row.actionKeyText.OrNull()?.Value = "...";
        editingInput = true;

        // Else Return or a gamepad's A would press the row again instead of becoming its new key.
        Scene.Interface.TakesKeys = false;
    }

    private void endCapture(KeyCode taken)
    {
        takenKey = taken;
        if (editingInput)
        {
            editingInput = false;
            Scene.Interface.TakesKeys = true;
        }
    }

    private void captureKey()
    {
        if (currentEditButtonInput is not { Object.IsActive: true } row)
        {
            // The menu was closed.
            cancelEditingInput();
            return;
        }

        KeyCode pressed = usingGamepad ? findLastPressed() : Array.Find(ValidKeyCodes, isNewKey);
        string? label = usingGamepad ? nameGamepadControl(Scene.Input, pressed) : pressed == KeyCode.None ? null : pressed.ToString();
        if (label == null)
        {
            return;
        }

        if (showPressedKeyWhenEditingInput)
        {
            Print(label);
        }

        row.actionKeyText.OrNull()?.Value = label;
        endCapture(pressed);
    }

    /// <summary>A click on another button of the menu, such as "Save", is no key for this action.</summary>
    private bool isNewKey(KeyCode key) => Scene.Input.WentDown(key) && (key != KeyCode.Mouse0
        || Scene.Interface.FrontMost(Scene.Input.MousePosition)?.GetInParents<Button>() is not { } button
        || button.Object == currentEditButtonInput.OrNull()?.Object);

    private KeyCode findLastPressed()
    {
        KeyCode last = KeyCode.None;
        foreach (KeyCode key in ValidKeyCodes)
        {
            last = isNewKey(key) ? key : last;
        }

        return last;
    }

    /// <summary>Directions and triggers of the first gamepad go before buttons. Null while nothing fit is pressed.</summary>
    private static string? nameGamepadControl(InputState input, KeyCode pressed)
    {
        float up = input.Axis(AxisStrings[0][1]), right = input.Axis(AxisStrings[0][0]);
        int number = up != 0f ? (int)(up < 0f ? joystickButtons.TopDPadY : joystickButtons.BottomDPadY)
            : right != 0f ? (int)(right < 0f ? joystickButtons.LeftDPadX : joystickButtons.RightDPadX)
            : input.Axis(AxisStrings[0][3]) != 0f ? (int)joystickButtons.RightTrigger
            : input.Axis(AxisStrings[0][2]) != 0f ? (int)joystickButtons.LeftTrigger
            : lastNumber(pressed);
        return number < 0 ? null : Enum.GetName((joystickButtons)number) ?? "";
    }

    /// <summary>The number that ends a key's name, as with the buttons of gamepads. Digits above the letters and the mouse don't count.</summary>
    private static int lastNumber(KeyCode key)
    {
        string name = key is (>= KeyCode.Alpha0 and <= KeyCode.Alpha9) or (>= KeyCode.Mouse0 and <= KeyCode.Mouse4) ? "" : key.ToString();
        string digits = name[name.AsSpan().TrimEnd("0123456789").Length..];
        return digits.Length == 0 ? -1 : int.Parse(digits, System.Globalization.CultureInfo.InvariantCulture);
    }
}
