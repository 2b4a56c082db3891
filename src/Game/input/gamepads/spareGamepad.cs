namespace Tarnwick.Game;

/// <summary>
/// Of two players the first has the keyboard and the second a gamepad. Who has the keyboard may take up another gamepad instead: using it
/// is enough, and so is any key, or a hand on the mouse, for the way back.
/// </summary>
[Order(-65)]
public sealed class spareGamepad : Component
{
    /// <summary>Pixels. A knock against the table moves the mouse, too.</summary>
    private const float WayOfAHand = 60f;
    private const float PixelsForgottenASecond = 120f;

    private playerInputManager? hands;
    private localParty? party;
    private float mouseWay;

    protected override void OnStart()
    {
        hands = Get<playerInputManager>();
        party = Scene.Find<localParty>();
    }

    protected override void OnFrame()
    {
        if (!hands.IsAlive() || hands.input.OrNull() is not { } table)
        {
            return;
        }

        if (!hands.useOnlyKeyboard)
        {
            if (!hands.hasGamepad || isKeyPressed() || isMouseInHand())
            {
                hands.takeKeyboard();
            }
        }
        else if (table.gamepads.findFree(hands, onlyUsed: true) is > 0 and var used)
        {
            hands.takeGamepad(used);
        }

        // He begins the next level with it.
        party.OrNull()?.hostGamepad = hands.useOnlyKeyboard ? 0 : hands.playerID;
    }

    private bool isMouseInHand()
    {
        float forgotten = PixelsForgottenASecond * Scene.Interface.FrameSeconds;
        mouseWay = MathF.Max(0f, mouseWay + Scene.Input.MouseMovement.Length() - forgotten);
        bool isInHand = mouseWay > WayOfAHand;
        mouseWay = isInHand ? 0f : mouseWay;
        return isInHand;
    }

    private bool isKeyPressed()
    {
        IReadOnlyList<KeyCode> pressed = Scene.Input.PressedKeys;
        for (int i = 0; i < pressed.Count; i++)
        {
            if (pressed[i] < KeyCode.GamepadButton0)
            {
                return true;
            }
        }

        return false;
    }
}
