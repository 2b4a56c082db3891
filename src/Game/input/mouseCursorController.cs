namespace Tarnwick.Game;

/// <summary>Moves the mouse cursor with a gamepad.</summary>
[Outline("moving the desktop cursor with a gamepad")]
public sealed class mouseCursorController : Component
{
    public void showOrHideCursor(bool state) { }
}
