/*
 * Lets code move the cursor and press or release mouse buttons through the current scene's input.
 * The scene counts height from the bottom and callers count from the top, so both directions of
 * the conversion subtract y from the screen height: at a height of 1080, y 100 becomes 980.
 */
namespace Tarnwick.Game;

/// <summary>The mouse as something that the game itself moves and presses. Positions are pixels of the picture from its top left.</summary>
public static class MouseOperations
{
    [Flags]
    public enum MouseEventFlags
    {
        Move = 1,
        LeftDown = 2,
        LeftUp = 4,
        RightDown = 8,
        RightUp = 16,
        MiddleDown = 32,
        MiddleUp = 64,

        /// <summary>Changes nothing: presses happen where the cursor is.</summary>
        Absolute = 32768,
    }

    private static readonly KeyCode[] Buttons = [KeyCode.Mouse0, KeyCode.Mouse1, KeyCode.Mouse2];

    public static void SetCursorPosition(int x, int y) =>
        Scene.Current.Input.Cursor.MoveTo(new Vector2(x, Scene.Current.Screen.Height - y));

    public static void SetCursorPosition(MousePoint point) => SetCursorPosition(point.X, point.Y);

    public static MousePoint GetCursorPosition()
    {
        Vector2 place = Scene.Current.Input.MousePosition;
        return new MousePoint((int)place.X, (int)(Scene.Current.Screen.Height - place.Y));
    }

    public static void MouseEvent(MouseEventFlags value)
    {
        for (int i = 0; i < Buttons.Length; i++)
        {
            // Each button's pair of flags lies two bits above the last, so LeftDown (2) shifted by
            // 2 is RightDown (8) and by 4 MiddleDown (32). Down is tested before up, so both flags
            // in one call press and then release.
            if (value.HasFlag((MouseEventFlags)((int)MouseEventFlags.LeftDown << (i * 2))))
            {
                Scene.Current.Input.Press(Buttons[i]);
            }

            if (value.HasFlag((MouseEventFlags)((int)MouseEventFlags.LeftUp << (i * 2))))
            {
                Scene.Current.Input.Release(Buttons[i]);
            }
        }
    }

    public readonly record struct MousePoint(int X, int Y);
}
