namespace Tarnwick.Game;

/// <summary>
/// On the button that leaves everything as it is, in a window that asks. The way back of keys and gamepads clicks it, so that only the
/// window closes, and not what lies behind it.
/// </summary>
public sealed class questionRefusal : Component
{
    internal void answer() => Get<Button>()?.Click();
}
