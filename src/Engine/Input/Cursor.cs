using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What the game wants of the mouse cursor; the window obeys.</summary>
public sealed class Cursor(InputState input)
{
    private readonly List<object> holders = [];
    private Vector2? jump;

    public bool IsVisible { get; set; } = true;

    public CursorLock Lock { get; set; }

    /// <summary>Frees and shows the cursor until everybody who holds it lets go.</summary>
    public void Hold(object who)
    {
        if (!holders.Contains(who))
        {
            holders.Add(who);
        }

        IsVisible = true;
        Lock = CursorLock.None;
    }

    /// <summary>Locks and hides the cursor, unless somebody else holds it.</summary>
    public void LetGo(object who)
    {
        holders.Remove(who);
        if (holders.Count == 0)
        {
            IsVisible = false;
            Lock = CursorLock.Locked;
        }
    }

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
