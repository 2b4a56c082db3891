namespace Tarnwick.Game;

/// <summary>
/// Lets a gamepad stand in for the mouse: the look stick moves the cursor, and a button is the left mouse button. Who shares the machine
/// with the owner of the mouse gets a pointer of their own, which touches things as a finger does.
/// </summary>
public sealed class mouseCursorController : Component
{
    /// <summary>The tangent of a 16th of a circle.</summary>
    private const float Aslant = 0.414f;

    /// <summary>The tangent of the angle by which a thumb misses an edge that it means to follow.</summary>
    private const float NearlyStraight = 0.24f;

    /// <summary>Heights of the picture from its middle, where a device has what one reads, to the right and down.</summary>
    private static readonly Vector2 BesideWhatIsRead = new(0.27f, 0.2f);

    /// <summary>Pixels a second while the game runs, in a picture that is 720 high: it crosses a larger one as quickly.</summary>
    public float cursorSpeedOnGame = 400f;

    /// <summary>Pixels in a 60th of a second while the game is paused.</summary>
    public float cursorSpeedOnPause = 10f;

    /// <summary>How quickly the cursor follows, in ways a second.</summary>
    public float cursorLerpSpeed = 10f;

    /// <summary>
    /// A light push moves the cursor slowly, and round where the thumb goes round. Otherwise it goes one of eight ways, at full speed.
    /// </summary>
    public bool followsPush;

    /// <summary>The gamepad's button that acts as the left mouse button.</summary>
    public int buttonIndex;
    public int joystickNumber = 1;
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public menuPause? menus { get => field.OrNull(); set; }
    public inputManager? input;
    public bool enableGamepadMouseOnPause;

    /// <summary>Shown at the pointer of who has no mouse.</summary>
    public Element? ownPointer;

    /// <summary>Its arrows are entered with the stick that walks.</summary>
    internal hackTerminal? hacked;

    private bool isWanted;

    /// <summary>Whoever still looks round as a window opens leads no pointer before he has let go once.</summary>
    private bool isStillLooking;

    /// <summary>The number of the own pointer while it presses; else 0. The player may take up another gamepad meanwhile.</summary>
    private int ownFinger;
    private bool isMouseDown;
    private Vector2 shownPosition;

    public bool cursorCanBeEnabled { get; private set; }

    /// <summary>In pixels from the top left: where the cursor is heading.</summary>
    [NotLevelData]
    public Vector2 cursorPosition { get; private set; }

    [NotLevelData]
    public Vector2 mouseLimits { get; private set; } = new(1520f, 840f);

    private MenuDevices devices => menus?.findDevices() ?? MenuDevices.All;

    private Rectangle ownPart => menus?.mainCanvas.OrNull()?.PixelArea ?? new Rectangle(0f, 0f, Scene.Screen.Width, Scene.Screen.Height);

    private bool readsHint => menus?.hud.mainPlayerTutorialSystem.OrNull()?.keys.areAllTaken == true;

    /// <summary>There is nothing to point at.</summary>
    private bool isNeedless => readsHint || hacked.OrNull() is { checkHackState: true };

    private bool hasMouse => devices.HasKeyboard;

    /// <summary>Whoever has only keyboard and mouse isn't helped by a friend's gamepad.</summary>
    private bool hasGamepad => devices.Gamepad >= 0;

    private int gamepad => playerInput is { playerID: > 1 } guest ? guest.playerID : joystickNumber;

    /// <summary>Without a gamepad in use it shows up as soon as there is one.</summary>
    public void showOrHideCursor(bool state)
    {
        isWanted = state;
        isStillLooking = true;
        if (state && input.OrNull()?.usingGamepad != true)
        {
            return;
        }

        cursorCanBeEnabled = state;
        if (state)
        {
            resetCursorPosition();
        }
        else
        {
            letGo();
        }
    }

    private bool isAtDevice => menus?.activity is { } doing && !doing.isFree(claims.atDevice) && doing.isFree(claims.driving);

    /// <summary>Into the middle of the player's part of the screen, or beside what he reads there.</summary>
    public void resetCursorPosition()
    {
        Rectangle part = ownPart;
        mouseLimits = Scene.Screen.Size;
        cursorPosition = new Vector2(MathF.Floor(part.Centre.X), Scene.Screen.Height - MathF.Ceiling(part.Centre.Y));
        if (isAtDevice)
        {
            cursorPosition += BesideWhatIsRead * part.Height;
        }

        shownPosition = cursorPosition;
        if (cursorCanBeEnabled && hasMouse)
        {
            Scene.Input.Cursor.Place(pixel);
        }
    }

    protected override void OnStart()
    {
        input = input.OrNull() ?? Scene.Find<inputManager>();
        resetCursorPosition();
    }

    protected override void OnDisable()
    {
        letGo();
        Scene.Input.Cursor.IsIdle = false;
    }

    protected override void OnFrame()
    {
        if (Scene.Input.Cursor.Lock != CursorLock.Locked && hasMouse)
        {
            // Wheels follow the stick itself, and where any button goes on there is nothing to point at.
            Scene.Input.Cursor.IsIdle = (!isWanted || isNeedless) && playerInput is { hasGamepadInHand: true };
        }

        if (cursorCanBeEnabled != isWanted)
        {
            showOrHideCursor(isWanted);
        }

        if (!cursorCanBeEnabled || !hasGamepad || input.OrNull() is not { usingGamepad: true } table
            || playerInput is { usingTouchControls: true })
        {
            return;
        }

        bool isShared = hasMouse;
        if (isShared && Scene.Input.MouseMovement != Vector2.Zero && Vector2.Distance(mouse, shownPosition) > 2f)
        {
            // A hand moved the mouse: go on from there.
            cursorPosition = shownPosition = mouse;
        }

        press(table, isShared);
        move(isShared);

        // It would hide what it lies on, and seem to press that. In a film there is nothing to press.
        bool isInFilm = menus?.activity.isTakenBeside(claims.hud, claims.cursor) == true;
        showOwnPointer(!isShared && !isInFilm && !isNeedless && !Scene.Interface.ShowsFocusOf(devices));
    }

    private Vector2 mouse => new(Scene.Input.MousePosition.X, Scene.Screen.Height - Scene.Input.MousePosition.Y);

    /// <summary>From the bottom left, as the mouse's place is told.</summary>
    internal Vector2 pixel => new(shownPosition.X, Scene.Screen.Height - shownPosition.Y);

    private void press(inputManager table, bool isShared)
    {
        // Who walks through a menu from button to button presses the one that is lit; who reads a page, goes on with it.
        if (!isNeedless && !Scene.Interface.ShowsFocusOf(devices)
            && table.checkJoystickButton(gamepad, buttonIndex, inputManager.buttonType.getKeyDown))
        {
            if (isShared)
            {
                isMouseDown = true;
                MouseOperations.MouseEvent(MouseOperations.MouseEventFlags.LeftDown);
            }
            else
            {
                ownFinger = InputState.GamepadFinger + gamepad;
                Scene.Input.TouchDown(ownFinger, pixel);
            }
        }

        if (table.checkJoystickButton(gamepad, buttonIndex, inputManager.buttonType.getKeyUp))
        {
            letGo();
        }
    }

    private void move(bool isShared)
    {
        bool isPaused = Time.Scale <= 0f;
        Vector2 axis = (followsPush ? playerInput?.getLookStick() : playerInput?.getHeldLook()) ?? Vector2.Zero;
        isStillLooking &= axis != Vector2.Zero;
        axis = isStillLooking ? Vector2.Zero : axis;
        if (axis == Vector2.Zero && Vector2.Distance(shownPosition, cursorPosition) < 1f)
        {
            return;
        }

        if (isPaused && !enableGamepadMouseOnPause)
        {
            return;
        }

        if (axis != Vector2.Zero)
        {
            Scene.Interface.HideFocusOf(devices);
        }

        float seconds = Scene.Interface.FrameSeconds;
        float step = (isPaused ? cursorSpeedOnPause * 60f : cursorSpeedOnGame)
            * seconds * (Scene.Screen.Height / pictureCentre.UsualHeight);
        Vector2 way = followsPush ? asPushed(axis) : nearestWay(axis);
        mouseLimits = Scene.Screen.Size;
        cursorPosition = Vector2.Clamp(cursorPosition + (way * step), Vector2.Zero, mouseLimits);
        if (!isShared)
        {
            stayInOwnPart();
        }

        shownPosition = isPaused ? cursorPosition : Vector2.Lerp(shownPosition, cursorPosition, Maths.Clamp01(seconds * cursorLerpSpeed));
        if (isShared)
        {
            MouseOperations.SetCursorPosition((int)shownPosition.X, (int)shownPosition.Y);
        }
        else if (ownFinger > 0)
        {
            Scene.Input.TouchMove(ownFinger, pixel);
        }
    }

    /// <summary>One of eight ways on the screen, each an eighth of the stick's circle: no thumb pushes quite straight.</summary>
    private static Vector2 nearestWay(Vector2 axis)
    {
        float side = MathF.Abs(axis.X), up = MathF.Abs(axis.Y);
        return new Vector2(side > up * Aslant ? MathF.Sign(axis.X) : 0f, up > side * Aslant ? -MathF.Sign(axis.Y) : 0f);
    }

    /// <summary>Along the picture's edges, where the thumb means them; else wherever it points.</summary>
    private static Vector2 asPushed(Vector2 axis)
    {
        float side = MathF.Abs(axis.X), up = MathF.Abs(axis.Y), push = MathF.Min(axis.Length(), 1f);
        var way = new Vector2(MathF.Max(side - (up * NearlyStraight), 0f), MathF.Max(up - (side * NearlyStraight), 0f));
        return way.Normalized() * new Vector2(MathF.Sign(axis.X), -MathF.Sign(axis.Y)) * (push * push);
    }

    /// <summary>Beyond it are a friend's menus.</summary>
    private void stayInOwnPart()
    {
        Rectangle part = ownPart;
        float height = Scene.Screen.Height;
        cursorPosition = Vector2.Clamp(
            cursorPosition, new Vector2(part.X, height - part.Y - part.Height),
            new Vector2(part.X + part.Width - 1f, height - part.Y - 1f));
    }

    private void letGo()
    {
        if (ownFinger > 0)
        {
            Scene.Input.TouchUp(ownFinger);
            ownFinger = 0;
        }
        else if (isMouseDown)
        {
            // Also after the pointer is gone: what was pressed with it would stay pressed for ever.
            isMouseDown = false;
            MouseOperations.MouseEvent(MouseOperations.MouseEventFlags.LeftUp);
        }

        showOwnPointer(false);
    }

    private void showOwnPointer(bool state)
    {
        if (!ownPointer.IsAlive())
        {
            return;
        }

        ownPointer.Object.SetActive(state && cursorCanBeEnabled);
        if (state && ownPointer.Canvas is { } canvas)
        {
            ownPointer.Offset = (pixel - canvas.PixelArea.Centre) / canvas.Scale;
        }
    }
}
