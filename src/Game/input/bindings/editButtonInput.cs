namespace Tarnwick.Game;

/// <summary>One row of the rebinding menu.</summary>
public sealed class editButtonInput : Component
{
    public Text? actionNameText;
    public Text? actionKeyText;
    public string keyboardActionKey = "";

    /// <summary>What players call the action.</summary>
    internal string words { get; set; } = "";

    /// <summary>Empty when the action has no gamepad button.</summary>
    public string gamepadActionKey = "";

    /// <summary>Whatever button it gets, it is pressed with the shift button held.</summary>
    internal bool withShift { get; set; }
    public int multiAxesIndex;
    public int axesIndex;

    /// <summary>The button stands there, not the key.</summary>
    internal bool showsGamepad { get; private set; }

    /// <summary>What the player chose here, until it is saved.</summary>
    internal string newKeyboardKey = "";
    internal string newGamepadKey = "";

    /// <summary>What it will have once the player saves.</summary>
    internal string keyboardKey => newKeyboardKey.Length > 0 ? newKeyboardKey : keyboardActionKey;

    internal string gamepadKey => newGamepadKey.Length > 0 ? newGamepadKey : gamepadActionKey;

    /// <summary>The player chose something else than the action has.</summary>
    internal bool isChanged => areOthers(newKeyboardKey, keyboardActionKey) || areOthers(newGamepadKey, gamepadActionKey);

    /// <param name="other">The action that has the same key; null for none.</param>
    internal void tellShared(string? other) => actionNameText.OrNull()?.Value = other == null ? words : $"{words}  (same key as {other})";

    internal void show(bool forGamepad)
    {
        showsGamepad = forGamepad;
        string key = forGamepad ? gamepadKey : keyboardKey;
        string before = forGamepad && withShift && key.Length > 0 ? $"{gamepadPresses.Shift} + " : "";
        actionKeyText.OrNull()?.Value = key is "None" or "" ? "No key" : keyWords.of(before + key);
    }

    private static bool areOthers(string chosen, string present) =>
        chosen.Length > 0 && chosen != (present.Length > 0 ? present : "None");

    internal void forgetChoice()
    {
        newKeyboardKey = "";
        newGamepadKey = "";
    }
}
