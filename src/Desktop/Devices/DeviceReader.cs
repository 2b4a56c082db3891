using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Tells the scene what the player does with keyboard, mouse, gamepads and fingers. Call <see cref="Read"/> before each frame.</summary>
public sealed class DeviceReader
{
    private readonly Scene scene;
    private readonly GamepadReader gamepads;
    private readonly CursorKeeper cursor;
    private bool isTouching;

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
        if (!Raylib.IsWindowFocused())
        {
            cursor.Free();
            scene.Input.ReleaseAll();
            return;
        }

        ReadKeys();
        cursor.Read();
        if (scene.Options.IsTouchPlatform)
        {
            ReadTouch();
        }
        else
        {
            ReadMouseButtons();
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

        foreach ((KeyboardKey key, KeyCode code) in KeyMap.Keys)
        {
            Report(code, Raylib.IsKeyDown(key));
        }
    }

    private void ReadMouseButtons()
    {
        for (int button = 0; button <= KeyCode.Mouse4 - KeyCode.Mouse0; button++)
        {
            Report(KeyCode.Mouse0 + button, Raylib.IsMouseButtonDown((MouseButton)button));
        }

        scene.Input.TurnWheel(Raylib.GetMouseWheelMove());
    }

    /// <summary>Desktop systems show fingers as the mouse; it becomes a finger again.</summary>
    private void ReadTouch()
    {
        bool down = Raylib.IsMouseButtonDown(MouseButton.Left);
        Vector2 position = cursor.Position;
        if (down && !isTouching)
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
