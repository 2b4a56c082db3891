namespace Tarnwick.Engine;

/// <summary>What the game wants of the mouse cursor; the window obeys.</summary>
public sealed class Cursor
{
    public bool IsVisible { get; set; } = true;

    public CursorLock Lock { get; set; }
}
