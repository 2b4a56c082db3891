namespace Tarnwick.Game;

/// <summary>One row of the rebinding menu.</summary>
public sealed class editButtonInput : Component
{
    public Text? actionNameText;
    public Text? actionKeyText;
    public string keyboardActionKey = "";

    /// <summary>Empty when the action has no gamepad button.</summary>
    public string gamepadActionKey = "";
    public int multiAxesIndex;
    public int axesIndex;
}
