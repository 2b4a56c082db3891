using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>A row of the rebinding menu waits for its new key.</summary>
[ActsOnce]
public sealed class keyCapture : ComponentPart<inputManager>
{
    /// <summary>
    /// Directions and triggers by their places in <see cref="connectedGamepads.AxisStrings"/>, with what they are called when pushed below
    /// and above 0. The first one counts.
    /// </summary>
    private static readonly (int Axis, joystickButtons Below, joystickButtons Above)[] CapturedAxes =
    [
        (1, joystickButtons.TopDPadY, joystickButtons.BottomDPadY),
        (0, joystickButtons.LeftDPadX, joystickButtons.RightDPadX),
        (3, joystickButtons.RightTrigger, joystickButtons.RightTrigger),
        (2, joystickButtons.LeftTrigger, joystickButtons.LeftTrigger),
    ];

    public bool showPressedKeyWhenEditingInput;

    /// <summary>Shown while a row waits: every key would be its new one, but not a click there.</summary>
    public SceneObject? cancelButton;

    private string currentEditButtonInputPreviouseValue = "";
    private Routine? captureStart;

    private KeyCode takenKey;
    private string takenAxis = "";

    public bool editingInput
    {
        get;
        private set
        {
            field = value;
            cancelButton.OrNull()?.SetActive(value);

            // It takes the place of these words.
            Owner.menu.hintText.OrNull()?.Object.SetActive(!value || !cancelButton.IsAlive());
        }
    }

    /// <summary>What was just taken: until it is let go, its press is used up.</summary>
    internal bool isTakenHeld { get; private set; }

    internal editButtonInput? currentEditButtonInput { get; private set; }

    /// <summary>The row of this button waits for a new key.</summary>
    public void startEditingInput(SceneObject button)
    {
        if (editingInput && currentEditButtonInput.OrNull()?.Object != button)
        {
            cancelEditingInput();
        }

        if (!editingInput && !isTakenHeld && captureStart is not { IsRunning: true } && button.Get<editButtonInput>() is { } row)
        {
            captureStart = StartRoutine(beginCapture(row));
        }
    }

    public void cancelEditingInput()
    {
        giveKeysBack();
        if (currentEditButtonInput.IsAlive())
        {
            Scene.Log.Detail(currentEditButtonInputPreviouseValue);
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
        Scene.Interface.ReadElsewhere = MenuDevices.All;
    }

    internal void forgetRow() => currentEditButtonInput = null;

    internal void giveKeysBack()
    {
        if (editingInput || isTakenHeld)
        {
            editingInput = false;
            isTakenHeld = false;
            Scene.Interface.ReadElsewhere = null;
        }
    }

    internal void refresh()
    {
        if (editingInput)
        {
            captureKey();
        }
        else if (isTakenHeld && !Scene.Input.IsHeld(takenKey) && Scene.Input.Axis(takenAxis) == 0f)
        {
            giveKeysBack();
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

        takenAxis = "";
        takenKey = Array.Find(pressedActions.ValidKeyCodes, isNewKey);
        string? button = findPushedAxis() ?? (takenKey >= KeyCode.GamepadButton0 ? nameGamepadButton(takenKey) : null);
        if (button == null && takenKey is KeyCode.None or >= KeyCode.GamepadButton0)
        {
            return;
        }

        if (button != null)
        {
            row.newGamepadKey = button;
        }
        else
        {
            row.newKeyboardKey = takenKey.ToString();
        }

        if (showPressedKeyWhenEditingInput)
        {
            Scene.Log.Detail(button ?? row.newKeyboardKey);
        }

        row.show(forGamepad: button != null);
        Owner.menu.tellShared();
        editingInput = false;
        isTakenHeld = true;
    }

    /// <summary>
    /// Neither a click on another button, such as "Save", nor what a friend presses is a key for this action. What opens and closes menus
    /// can't be the button that presses all that lies there.
    /// </summary>
    private bool isNewKey(KeyCode key) => Scene.Input.WentDown(key) && Owner.menu.findReader()?.devices.Has(key) != false
        && (key != KeyCode.Mouse0 || isClickForRow);

    private bool isClickForRow => currentEditButtonInput.OrNull() is { } row && !Owner.actions.multiAxesList[row.multiAxesIndex].isForMenus
        && (Scene.Interface.FrontMost(Scene.Input.MousePosition)?.GetInParents<Button>() is not { } button || button.Object == row.Object);

    /// <summary>On whichever of his gamepads: the one in hand needn't be the first.</summary>
    private string? findPushedAxis()
    {
        int own = Owner.menu.findReader()?.devices.Gamepad ?? 0;
        for (int i = 0; i < connectedGamepads.AxisStrings.Length; i++)
        {
            string[] gamepad = connectedGamepads.AxisStrings[i];
            if (own != 0 && own != i + 1)
            {
                continue;
            }

            foreach ((int axis, joystickButtons below, joystickButtons above) in CapturedAxes)
            {
                float push = Scene.Input.Axis(gamepad[axis]);
                if (push != 0f)
                {
                    takenAxis = gamepad[axis];
                    return (push < 0f ? below : above).ToString();
                }
            }
        }

        return null;
    }

    private static string? nameGamepadButton(KeyCode key)
    {
        string name = key.ToString();
        string digits = name[name.AsSpan().TrimEnd("0123456789").Length..];
        return Enum.GetName((joystickButtons)int.Parse(digits, System.Globalization.CultureInfo.InvariantCulture));
    }
}
