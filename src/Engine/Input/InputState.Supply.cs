using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The side of the devices: a window or a test reports here what happens, at any time; the next frame shows it.</summary>
public sealed partial class InputState
{
    private Vector2 reportedMouse;
    private Vector2 reportedMovement;
    private Vector3 reportedAcceleration;
    private float reportedWheel;

    /// <summary>The key is down from the next frame on. A press that is shorter than a frame still shows in one.</summary>
    public void Press(KeyCode key) => Report(key, down: true);

    public void Release(KeyCode key) => Report(key, down: false);

    /// <summary>Down in the next frame, up in the one after.</summary>
    public void Tap(KeyCode key)
    {
        Press(key);
        Release(key);
    }

    /// <summary>
    /// What the keyboard writes with the key that was pressed. Whoever reports none has the letters that stand on American keys.
    /// </summary>
    public void Write(char letter) => written.Report(letter);

    /// <summary>For a window that loses the focus: no key, button, stick or finger stays where it was.</summary>
    public void ReleaseAll()
    {
        keys.ReleaseAll();
        touches.ReleaseAll();
        foreach (GamepadState gamepad in gamepads)
        {
            gamepad.Rest();
        }
    }

    /// <summary>Moves the mouse to a point of the picture.</summary>
    public void MoveMouse(Vector2 position)
    {
        reportedMovement += position - reportedMouse;
        reportedMouse = position;
    }

    /// <summary>The mouse turns up at a point without having moved there.</summary>
    public void PlaceMouse(Vector2 position) => reportedMouse = position;

    /// <summary>Reports movement without a place, as a locked cursor does.</summary>
    public void MoveMouseBy(Vector2 movement) => reportedMovement += movement;

    public void TurnWheel(float notches) => reportedWheel += notches;

    public void TouchDown(int fingerId, Vector2 position) => touches.Down(fingerId, position);

    public void TouchMove(int fingerId, Vector2 position) => touches.Move(fingerId, position);

    /// <summary>The finger left, or the system took the touch away.</summary>
    public void TouchUp(int fingerId) => touches.Up(fingerId);

    public void Tilt(Vector3 acceleration) => reportedAcceleration = acceleration;

    /// <summary>A gamepad arrived in a slot, 1 to 4.</summary>
    public void PlugGamepad(int slot, string name)
    {
        gamepads[slot - 1].Name = name;
        ListGamepads(hasNew: true);
    }

    /// <summary>The gamepad is gone; what was held on it is let go.</summary>
    public void UnplugGamepad(int slot)
    {
        GamepadState gamepad = gamepads[slot - 1];
        gamepad.Name = "";
        gamepad.Rest();
        for (int button = 0; button < GamepadState.ButtonCount; button++)
        {
            Release(GamepadButton(slot, button));
        }

        ListGamepads(hasNew: false);
    }

    public void MoveGamepad(int slot, GamepadAxis axis, float value) => gamepads[slot - 1].Report(axis, value);

    /// <summary>The key code of a button (0 to 9) on the gamepad in a slot (1 to 4).</summary>
    public static KeyCode GamepadButton(int slot, int button) =>
        KeyCode.Gamepad1Button0 + ((slot - 1) * GamepadState.CodesApart) + button;

    private void Report(KeyCode key, bool down)
    {
        keys.Report(key, down);
        if (key < KeyCode.Gamepad1Button0)
        {
            return;
        }

        int button = (key - KeyCode.Gamepad1Button0) % GamepadState.CodesApart;
        bool anyDown = false;
        for (int slot = 1; slot <= GamepadSlots; slot++)
        {
            anyDown |= keys.IsReportedHeld(GamepadButton(slot, button));
        }

        keys.Report(KeyCode.GamepadButton0 + button, anyDown);
    }

    /// <summary>What the mouse did since the last frame counts for one frame.</summary>
    private (Vector2 Movement, float Wheel) TakeMovement()
    {
        (Vector2, float) taken = (reportedMovement, reportedWheel);
        reportedMovement = Vector2.Zero;
        reportedWheel = 0f;
        return taken;
    }
}
