using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Shows, hides and holds the mouse cursor as the game wants it, and reports where it goes.</summary>
internal sealed class CursorKeeper(Scene scene)
{
    /// <summary>Frames in which the library may still report the cursor where it was before it showed up or was held.</summary>
    private const int SettlingFrames = 3;

    private bool isLocked;
    private bool isHidden;

    /// <summary>Where it shows up after it was held.</summary>
    private Vector2? returnPlace;
    private int settling = SettlingFrames;
    private Vector2 windowSize;

    /// <summary>In pixels of the picture, from the bottom left.</summary>
    public Vector2 Position
    {
        get
        {
            Vector2 place = Raylib.GetMousePosition() * PixelsPerPoint;
            return new Vector2(place.X, scene.Screen.Height - place.Y);
        }
    }

    /// <summary>On some displays the window counts in larger points than the picture.</summary>
    private Vector2 PixelsPerPoint => scene.Screen.Size / WindowSize;

    private static Vector2 WindowSize => new(Math.Max(1, Raylib.GetScreenWidth()), Math.Max(1, Raylib.GetScreenHeight()));

    public void Read()
    {
        Cursor wanted = scene.Input.Cursor;
        if (wanted.Lock == CursorLock.Locked)
        {
            Lock();
            if (WindowSize is var size && size != windowSize)
            {
                // It is held in the middle, which is elsewhere now.
                windowSize = size;
                settling = SettlingFrames;
            }

            if (settling > 0)
            {
                // The cursor's way to where it is held isn't the player's.
                settling--;
                return;
            }

            Vector2 movement = Raylib.GetMouseDelta() * PixelsPerPoint;
            scene.Input.MoveMouseBy(new Vector2(movement.X, -movement.Y));
            return;
        }

        Free();
        if (scene.Interface.ShowsPointer == isHidden)
        {
            isHidden = !isHidden;
            if (isHidden)
            {
                Raylib.HideCursor();
            }
            else
            {
                Raylib.ShowCursor();
            }
        }

        if (wanted.TakeJump() is { } target)
        {
            returnPlace = target;
            Jump(target);
        }
        else if (settling > 0)
        {
            if (--settling == 1 && returnPlace is { } place)
            {
                Jump(place);
            }

            scene.Input.PlaceMouse(Position);
        }
        else
        {
            scene.Input.MoveMouse(wanted.Lock == CursorLock.Confined ? Confine(Position) : Position);
        }
    }

    /// <summary>Gives the cursor back to the player's desktop.</summary>
    private void Free()
    {
        if (isLocked)
        {
            isLocked = false;
            isHidden = false;
            returnPlace = scene.Screen.Size * 0.5f;
            settling = SettlingFrames;
            Raylib.EnableCursor();
        }
    }

    /// <summary>He takes it along to another window, and brings it back from there.</summary>
    public void Leave()
    {
        Free();
        returnPlace = null;
    }

    private void Lock()
    {
        if (!isLocked)
        {
            isLocked = true;
            settling = SettlingFrames;
            Raylib.DisableCursor();
        }
    }

    private Vector2 Confine(Vector2 position)
    {
        Vector2 inside = Vector2.Clamp(position, Vector2.One, scene.Screen.Size - Vector2.One);
        if (inside != position || !Raylib.IsCursorOnScreen())
        {
            Jump(inside);
        }

        return inside;
    }

    private void Jump(Vector2 target)
    {
        Vector2 point = new Vector2(target.X, scene.Screen.Height - target.Y) / PixelsPerPoint;
        Raylib.SetMousePosition((int)point.X, (int)point.Y);
    }
}
