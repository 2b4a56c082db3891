using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Keys, mouse, gamepads and touches, sampled once a frame. Positions are pixels from the bottom left.</summary>
public sealed partial class InputState
{
    /// <summary>The finger id of the mouse where it stands in for a finger.</summary>
    public const int MouseFinger = 11;

    /// <summary>A pointer that a gamepad leads counts as a finger with this number and that of the gamepad.</summary>
    public const int GamepadFinger = 20;

    public const int GamepadSlots = 4;

    internal const float MouseAxisPerPixel = 0.05f;
    internal const float WheelAxisPerNotch = 0.1f;

    private readonly KeyStates keys = new();
    private readonly WrittenKeys written = new();
    private readonly TouchStates touches = new();
    private readonly GamepadState[] gamepads = [new(), new(), new(), new()];
    private readonly InputAxes axes;
    private int lastGamepad;

    internal InputState()
    {
        axes = new InputAxes(this);
        Cursor = new Cursor(this);
    }

    public Cursor Cursor { get; }

    public Vector2 MousePosition { get; private set; }

    /// <summary>Pixels in this frame; also while the cursor is locked.</summary>
    public Vector2 MouseMovement { get; private set; }

    /// <summary>Notches in this frame, positive away from the player.</summary>
    public float MouseWheel { get; private set; }

    /// <summary>How the device is held, in units of gravity; zero without a sensor.</summary>
    public Vector3 Acceleration { get; private set; }

    /// <summary>In order of arrival. The one that began or ended in this frame is among them.</summary>
    public IReadOnlyList<Touch> Touches => touches.Touches;

    /// <summary>The mouse as a finger, for code that follows touches. Reads as moved while no button changes.</summary>
    public Touch MouseTouch => new(MouseFinger, MousePosition, WentDown(KeyCode.Mouse0) ? TouchPhase.Began
        : WentUp(KeyCode.Mouse0) ? TouchPhase.Ended : TouchPhase.Moved);

    /// <summary>The player has turned to another window, so that nothing he does reaches the game.</summary>
    public bool IsAway { get; internal set; }

    /// <summary>
    /// Only keys for walking, sticks, the way of the mouse and its right button, which looks closer, count. Whatever else is pressed
    /// meanwhile does nothing until it is pressed again; of a finger that is the matter of what lies below it.
    /// </summary>
    public bool OnlySteers { get; set; }

    /// <summary>Any key, mouse or gamepad button is held, or a finger is on the screen.</summary>
    public bool IsAnythingHeld => keys.AnyHeld || Touches.Count > 0;

    /// <summary>
    /// One name for each slot, empty for an empty one; the list ends with the last gamepad. A new list whenever one comes or goes.
    /// </summary>
    public IReadOnlyList<string> GamepadNames { get; private set; } = [];

    /// <summary>A gamepad is connected in this slot, from 1 on.</summary>
    public bool HasGamepad(int slot) => slot >= 1 && slot <= GamepadNames.Count && GamepadNames[slot - 1].Length > 0;

    /// <summary>What went down in this frame, in the order in which it was pressed.</summary>
    public IReadOnlyList<KeyCode> PressedKeys => keys.Pressed;

    /// <summary>
    /// The same for code that reads words: "M" is the key that writes an M on this keyboard, and the digits of the number pad are digits.
    /// </summary>
    public IReadOnlyList<KeyCode> WrittenKeys => written.Keys;

    /// <summary>
    /// In this frame somebody presses a button of the gamepad in this slot, or holds a stick, a trigger or the pad aside.
    /// </summary>
    public bool IsGamepadUsed(int slot)
    {
        bool isUsed = HasGamepad(slot) && gamepads[slot - 1].IsPushed;
        for (int i = 0; i < PressedKeys.Count && !isUsed; i++)
        {
            isUsed = PressedKeys[i] >= GamepadButton(slot, 0) && PressedKeys[i] < GamepadButton(slot + 1, 0);
        }

        return isUsed;
    }

    /// <summary>The player used a gamepad last, or just plugged it in, and not keyboard or mouse buttons.</summary>
    public bool IsGamepadInHand { get; private set; }

    /// <summary>Which one it is; 0 for keyboard and mouse, and until somebody uses it.</summary>
    public int GamepadInHand => IsGamepadInHand ? lastGamepad : 0;

    public bool IsHeld(KeyCode key) => keys.IsHeld(key);

    public bool WentDown(KeyCode key) => keys.WentDown(key);

    public bool WentUp(KeyCode key) => keys.WentUp(key);

    /// <summary>On the row of digits or on the number pad.</summary>
    /// <param name="digit">Nothing types what isn't 0 to 9.</param>
    public bool WasTyped(int digit) => digit is >= 0 and <= 9 && (WentDown(KeyCode.Alpha0 + digit) || WentDown(KeyCode.Keypad0 + digit));

    /// <summary>By short name: "a", "1", "up", "space", "joystick 1 button 3"; an unknown name is not pressed.</summary>
    public bool IsHeld(string key) => keys.IsHeld(KeyNames.Find(key));

    /// <inheritdoc cref="IsHeld(string)"/>
    public bool WentDown(string key) => keys.WentDown(KeyNames.Find(key));

    /// <inheritdoc cref="IsHeld(string)"/>
    public bool WentUp(string key) => keys.WentUp(KeyNames.Find(key));

    /// <summary>The key moves one of the axes "Horizontal" and "Vertical".</summary>
    public static bool IsForWalking(KeyCode key) => key is KeyCode.W or KeyCode.A or KeyCode.S or KeyCode.D
        or KeyCode.UpArrow or KeyCode.DownArrow or KeyCode.LeftArrow or KeyCode.RightArrow;

    internal static bool IsForSteering(KeyCode key) => key == KeyCode.Mouse1 || IsForWalking(key);

    /// <summary>
    /// "Horizontal", "Vertical", "Mouse X", "Mouse Y", "Mouse ScrollWheel", and for gamepad 1 "Horizontal X1", "Vertical Y1", "Mouse X1",
    /// "Mouse Y1", "DPad X1", "DPad Y1", "Left Trigger 1", "Right Trigger 1". Keys build up smoothly; an unknown axis reads 0.
    /// </summary>
    public float Axis(string name) => axes.Smooth(name);

    /// <summary>As <see cref="Axis"/>, but keys read at once as -1, 0 or 1.</summary>
    public float RawAxis(string name) => axes.Raw(name);

    internal float GamepadValue(int slot, GamepadAxis axis) => gamepads[slot - 1][axis];

    /// <summary>Takes what the devices reported since the last frame; it stays the same for the whole frame.</summary>
    internal void Sample(double realSeconds)
    {
        keys.Sample(OnlySteers);
        written.Sample(keys.Pressed);
        touches.Sample();
        MousePosition = reportedMouse;
        (MouseMovement, MouseWheel) = TakeMovement();
        MouseWheel = OnlySteers ? 0f : MouseWheel;
        Acceleration = reportedAcceleration;
        foreach (GamepadState gamepad in gamepads)
        {
            gamepad.Sample(OnlySteers);
        }

        FindDeviceInHand();
        FindLastGamepad();

        axes.Sample((float)realSeconds);
    }

    private void FindDeviceInHand()
    {
        IsGamepadInHand &= GamepadNames.Count > 0;
        foreach (GamepadState gamepad in gamepads)
        {
            IsGamepadInHand |= gamepad.IsPushed;
        }

        for (int i = 0; i < PressedKeys.Count; i++)
        {
            // A gamepad that stands in for the mouse presses the mouse's button, too.
            KeyCode key = PressedKeys[i];
            IsGamepadInHand = key >= KeyCode.GamepadButton0 || (IsGamepadInHand && key == KeyCode.Mouse0 && IsHeld(KeyCode.GamepadButton0));
        }
    }

    private void FindLastGamepad()
    {
        for (int slot = 1; slot <= GamepadNames.Count; slot++)
        {
            lastGamepad = IsGamepadUsed(slot) ? slot : lastGamepad;
        }
    }

    private void ListGamepads(bool hasNew)
    {
        IsGamepadInHand |= hasNew;
        int last = Array.FindLastIndex(gamepads, static gamepad => gamepad.Name.Length > 0);
        GamepadNames = [.. gamepads.Take(last + 1).Select(static gamepad => gamepad.Name)];
    }
}
