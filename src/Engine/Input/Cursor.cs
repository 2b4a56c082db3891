using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What the game wants of the mouse cursor; the window obeys.</summary>
public sealed class Cursor(InputState input)
{
    private Vector2? jump;

    public bool IsVisible { get; set; } = true;

    public CursorLock Lock { get; set; }

    /// <summary>Puts the cursor on a pixel, such as for a gamepad that stands in for the mouse.</summary>
    public void MoveTo(Vector2 pixel)
    {
        jump = pixel;
        input.MoveMouse(pixel);
    }

    /// <summary>For the window: where the real cursor has to go, told once.</summary>
    public Vector2? TakeJump()
    {
        Vector2? target = jump;
        jump = null;
        return target;
    }
}
