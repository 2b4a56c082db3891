namespace Tarnwick.Game;

/// <summary>One row of the rebinding menu.</summary>
public sealed class editButtonInput : Component
{
    public Text? actionNameText;
    public Text? actionKeyText;
    public string keyboardActionKey = "";

    /// <summary>Empty when the action has no gamepad button.</summary>
    public string gamepadActionKey = "";

    /// <summary>Whatever button it gets, it is pressed with the shift button held.</summary>
    internal bool withShift { get; set; }
    public int multiAxesIndex;
    public int axesIndex;

    /// <summary>What the player chose here, until it is saved.</summary>
    internal string newKeyboardKey = "";
    internal string newGamepadKey = "";

    internal void show(bool forGamepad)
    {
        string chosen = forGamepad ? newGamepadKey : newKeyboardKey;
        string key = chosen.Length > 0 ? chosen : forGamepad ? gamepadActionKey : keyboardActionKey;
        string before = forGamepad && withShift && key.Length > 0 ? $"{gamepadPresses.Shift} + " : "";
        actionKeyText.OrNull()?.Value = key == "None" ? "" : keyWords.of(before + key);
    }

    internal void forgetChoice()
    {
        newKeyboardKey = "";
        newGamepadKey = "";
    }
}
