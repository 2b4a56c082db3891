namespace Tarnwick.Game;

/// <summary>Fingers for all code that follows them. Where there are none, the mouse is one.</summary>
public sealed partial class touchJoystick
{
    /// <summary>True where fingers play; elsewhere the mouse stands in for one.</summary>
    public static bool checkTouchPlatform() => Scene.Current.Options.IsTouchPlatform;

    /// <summary>The mouse as a touch with the finger id 11.</summary>
    public static Touch convertMouseIntoFinger() => Scene.Current.Input.MouseTouch;

    public Touch? getTouch(int fingerId) => fingers.find(Scene, fingerId);
}
