using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Tells the scene what the player does with keyboard, mouse, gamepads and fingers. Call <see cref="Read"/> before each frame.
/// </summary>
public sealed class DeviceReader
{
    /// <summary>A window that begins or ceases to fill the screen may be without focus for a moment.</summary>
    private const int FramesOfChange = 10;

    private readonly Scene scene;
    private readonly GamepadReader gamepads;
    private readonly CursorKeeper cursor;
    private readonly QuickClicks quickClicks = new();

    /// <summary>The mouse buttons held in this frame, and in this or the last one; one bit each.</summary>
    private int held;
    private int heldLately;
    private bool isTouching;
    private bool hadFocus;
    private int framesWithoutFocus;

    public DeviceReader(Scene scene)
    {
        this.scene = scene;
        gamepads = new GamepadReader(scene.Input);
        cursor = new CursorKeeper(scene);

        // Otherwise the library closes the window on Escape.
        Raylib.SetExitKey(KeyboardKey.Null);
    }

    public void Read()
    {
        // Filling the screen, it may keep the focus while it is hidden.
        bool isHidden = Raylib.IsWindowMinimized(), hasFocus = Raylib.IsWindowFocused() && !isHidden;
        hadFocus |= hasFocus;
        framesWithoutFocus = hasFocus ? 0 : framesWithoutFocus + 1;

        // Some displays never give it to anybody.
        scene.Input.IsAway = hadFocus && (isHidden || framesWithoutFocus > FramesOfChange);
        if (!hasFocus)
        {
            cursor.Leave();
            scene.Input.ReleaseAll();
            held = 0;
            _ = quickClicks.TakeReleases();
            return;
        }

        ReadKeys();
        cursor.Read();
        int before = held;
        int missed = FindMissedClicks();
        if (scene.Options.IsTouchPlatform)
        {
            ReadTouch(missed);
        }
        else
        {
            ReadMouseButtons(missed, held ^ before);
        }

        gamepads.Read();
    }

    private void ReadKeys()
    {
        // The list of presses also holds keys that were let go again, or pressed twice, since the last frame.
        for (int pressed = Raylib.GetKeyPressed(); pressed != 0; pressed = Raylib.GetKeyPressed())
        {
            foreach ((KeyboardKey key, KeyCode code) in KeyMap.Keys)
            {
                if ((int)key == pressed)
                {
                    scene.Input.Release(code);
                    scene.Input.Press(code);
                }
            }
        }

        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            scene.Input.Write((char)letter);
        }

        foreach ((KeyboardKey key, KeyCode code) in KeyMap.Keys)
        {
            Report(code, Raylib.IsKeyDown(key));
        }
    }

    /// <summary>Buttons that were let go without ever having been seen held.</summary>
    private int FindMissedClicks()
    {
        int before = held;
        held = 0;
        for (int button = 0; button <= KeyCode.Mouse4 - KeyCode.Mouse0; button++)
        {
            held |= Raylib.IsMouseButtonDown((MouseButton)button) ? 1 << button : 0;
        }

        int missed = quickClicks.TakeReleases() & ~(held | before | heldLately);
        heldLately = held | before;
        return Raylib.IsCursorOnScreen() ? missed : 0;
    }

    /// <summary>Only what changed is told: a gamepad may be holding a button of the mouse for the player.</summary>
    private void ReadMouseButtons(int missed, int changed)
    {
        for (int button = 0; button <= KeyCode.Mouse4 - KeyCode.Mouse0; button++)
        {
            KeyCode code = KeyCode.Mouse0 + button;
            if ((missed & 1 << button) != 0)
            {
                scene.Input.Tap(code);
            }
            else if ((changed & 1 << button) != 0)
            {
                Report(code, (held & 1 << button) != 0);
            }
        }

        scene.Input.TurnWheel(Raylib.GetMouseWheelMove());
    }

    /// <summary>Desktop systems show fingers as the mouse; it becomes a finger again.</summary>
    private void ReadTouch(int missed)
    {
        bool down = (held & 1) != 0;
        Vector2 position = cursor.Position;
        if ((missed & 1) != 0)
        {
            scene.Input.TouchDown(0, position);
            scene.Input.TouchUp(0);
        }
        else if (down && !isTouching)
        {
            scene.Input.TouchDown(0, position);
        }
        else if (down)
        {
            scene.Input.TouchMove(0, position);
        }
        else if (isTouching)
        {
            scene.Input.TouchUp(0);
        }

        isTouching = down;
    }

    private void Report(KeyCode code, bool down)
    {
        if (down)
        {
            scene.Input.Press(code);
        }
        else
        {
            scene.Input.Release(code);
        }
    }
}
