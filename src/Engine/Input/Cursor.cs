using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What the game wants of the mouse cursor; the window obeys.</summary>
public sealed class Cursor(InputState input)
{
    private readonly List<(object Who, MenuDevices Devices)> holders = [];
    private Vector2? jump;

    public bool IsVisible { get; set; } = true;

    public CursorLock Lock { get; set; }

    /// <summary>Whoever has the mouse chooses by other means now, such as a gamepad's stick: the pointer would lie in the way.</summary>
    public bool IsIdle { get; set; }

    /// <summary>
    /// Whose keys and gamepad lead through the menus: those of the last who opened one. Null while nobody holds the cursor.
    /// </summary>
    public MenuDevices? Leader => holders.Count > 0 ? holders[^1].Devices : null;

    /// <summary>All who have a menu open, each once; the last to open one comes last.</summary>
    internal void ListLeaders(List<MenuDevices> found)
    {
        found.Clear();
        foreach ((object _, MenuDevices devices) in holders)
        {
            found.Remove(devices);
            found.Add(devices);
        }
    }

    /// <summary>Leads menus with these devices, and frees the cursor for a player who has the mouse, until <see cref="LetGo"/>.</summary>
    public void Hold(object who, MenuDevices devices)
    {
        holders.RemoveAll(holder => holder.Who == who);
        holders.Add((who, devices));
        Refresh();
    }

    /// <summary>Locks and hides the cursor, unless somebody else holds it.</summary>
    public void LetGo(object who)
    {
        holders.RemoveAll(holder => holder.Who == who);
        Refresh();
    }

    /// <summary>Puts the cursor on a pixel, such as for a gamepad that stands in for the mouse.</summary>
    public void MoveTo(Vector2 pixel)
    {
        jump = pixel;
        input.MoveMouse(pixel);
    }

    /// <summary>The same for a cursor that shows up there, without anybody having moved it.</summary>
    public void Place(Vector2 pixel)
    {
        jump = pixel;
        input.PlaceMouse(pixel);
    }

    /// <summary>For the window: where the real cursor has to go, told once.</summary>
    public Vector2? TakeJump()
    {
        Vector2? pixel = jump;
        jump = null;
        return pixel;
    }

    private void Refresh()
    {
        IsVisible = holders.Exists(static holder => holder.Devices.HasKeyboard);
        Lock = IsVisible ? CursorLock.None : CursorLock.Locked;
    }
}
