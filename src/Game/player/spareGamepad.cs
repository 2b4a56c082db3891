namespace Tarnwick.Game;

/// <summary>
/// Of two players the first has the keyboard and the second a gamepad. Who has the keyboard may take up another gamepad instead: using it is
/// enough, and so is any key for the way back.
/// </summary>
[Order(-65)]
public sealed class spareGamepad : Component
{
    private const int Number = 2;
    private const float LeastPush = 0.5f;

    private playerInputManager? hands;

    protected override void OnStart() => hands = Get<playerInputManager>();

    protected override void OnFrame()
    {
        if (hands is not { useOnlyKeyboard: var hasKeyboard } || !hands.IsAlive())
        {
            return;
        }

        bool isThere = Scene.Input.HasGamepad(Number);
        if (hasKeyboard && isThere && isUsed())
        {
            hands.takeGamepad(Number);
        }
        else if (!hasKeyboard && (!isThere || wasPressed(KeyCode.None, KeyCode.GamepadButton0)))
        {
            hands.takeKeyboard();
        }
    }

    private bool isUsed() => wasPressed(InputState.GamepadButton(Number, 0), InputState.GamepadButton(Number + 1, 0))
        || MathF.Abs(Scene.Input.Axis("Horizontal X2")) > LeastPush || MathF.Abs(Scene.Input.Axis("Vertical Y2")) > LeastPush;

    private bool wasPressed(KeyCode from, KeyCode upTo)
    {
        IReadOnlyList<KeyCode> pressed = Scene.Input.PressedKeys;
        for (int i = 0; i < pressed.Count; i++)
        {
            if (pressed[i] >= from && pressed[i] < upTo)
            {
                return true;
            }
        }

        return false;
    }
}
