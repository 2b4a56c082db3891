namespace Tarnwick.Game;

/// <summary>Fingers for all code that follows them. Where there are none, the mouse is one.</summary>
public sealed partial class touchJoystick
{
    /// <summary>True where fingers play; elsewhere the mouse stands in for one.</summary>
    public static bool checkTouchPlatform() => Scene.Current.Options.IsTouchPlatform;

    /// <summary>The mouse as a touch with the finger id 11.</summary>
    public static Touch convertMouseIntoFinger() => Scene.Current.Input.MouseTouch;

    public Touch? getTouch(int fingerId)
    {
        for (int i = 0; i < countTouches(Scene.Input, touchPlatform); i++)
        {
            if (touchAt(Scene.Input, i) is var touch && touch.FingerId == fingerId)
            {
                return touch;
            }
        }

        return null;
    }

    internal static int countTouches(InputState input, bool touchPlatform) => input.Touches.Count + (touchPlatform ? 0 : 1);

    /// <summary>The mouse comes after all fingers.</summary>
    internal static Touch touchAt(InputState input, int index) => index < input.Touches.Count ? input.Touches[index] : input.MouseTouch;
}
