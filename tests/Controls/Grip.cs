/*
 * Plays one player's hands on a keyboard with mouse, a gamepad or a touch screen. Begin loads the
 * room, brings in the second player and the gamepad where needed, and returns the game, which the
 * caller disposes, with a Grip for it. Press, Release and Tap take an action by name, Find looks
 * it up in the game's table, and Move turns it into a key, a stick, a trigger or a touch. Actions
 * that are down are kept in held, so that LetGo can release them all. Point, Push, Lean and the
 * finger's methods work on places and directions, and Describe sums up the state for comparison.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// A device in somebody's hands. It does a player's actions with the keys, buttons and touch buttons that the game's own table gives them.
/// </summary>
internal sealed class Grip
{
    /// <summary>
    /// One touch serves actions and resting alike, so releasing an action also lifts a finger that
    /// Rest has put down.
    /// </summary>
    private const int Finger = 7;

    private readonly TestGame game;
    private readonly int slot;
    /// <summary>
    /// Actions pressed and not yet released. Press adds to it, and Release acts only on what is in
    /// it.
    /// </summary>
    private readonly HashSet<string> held = [];

    /// <summary>
    /// The player's character and HUD must be in the scene already, so a second player has to be
    /// invited first. Player is set before Hud is read, because Hud is built from it.
    /// </summary>
    private Grip(TestGame game, string device, string player, int slot)
    {
        (this.game, Device, Player, this.slot) = (game, device, $"Game/Players/{player}", slot);
        Character = game.Get<playerController>($"{Player}/Character");
        Menus = game.Get<menuPause>(Hud);
    }

    public TestGame Game => game;

    public string Device { get; }

    public string Player { get; }

    public string Hud => $"{Player}/HUD";

    public playerController Character { get; }

    public menuPause Menus { get; }

    public bool IsGamepad => Device == PlayedDevice.Gamepad;

    public bool IsFingers => Device == PlayedDevice.Fingers;

    private InputState Input => game.Scene.Input;

    /// <summary>
    /// Looked up at each use and not kept, as is the input.
    /// </summary>
    private inputManager Table => game.Scene.Find<inputManager>()!;

    /// <summary>Starts a room for one player, or for the second of two, who has a gamepad beside his friend's keyboard or tablet.</summary>
    public static (TestGame Game, Grip Grip) Begin(
        string room, string device, string player, bool isBesideTablet = false, bool hasGuest = false)
    {
        // A guest beside a tablet needs the phone's version of the room, though he himself holds a
        // gamepad.
        TestGame game = device == PlayedDevice.Fingers || isBesideTablet ? TestGame.LoadOnPhone(room) : TestGame.Load(room);
        if (player != "Player 1" || hasGuest)
        {
            Party.Invite(game);
        }

        // A guest needs the gamepad even when this grip is the keyboard or the fingers of the
        // first player.
        if (device == PlayedDevice.Gamepad || hasGuest)
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
        }

        game.Run(0.5);
        var grip = new Grip(game, device, player, slot: 1);
        if (grip.IsGamepad)
        {
            // Taken up, and nothing pressed: the pause key of a game that isn't paused would open a menu.
            grip.Push(GamepadAxis.LeftX, 0.6f, 0.06);
        }

        return (game, grip);
    }

    /// <summary>Whether there is something to press for it now.</summary>
    public bool Has(string action) => Find(action) is { } binding && Device switch
    {
        PlayedDevice.Gamepad => binding.joystickButton != inputManager.joystickButtons.None,
        PlayedDevice.Fingers => ButtonOf(binding) is { Object.IsActive: true },
        _ => binding.key != KeyCode.None,
    };

    /// <summary>
    /// Fails the test if the device has nothing to press for the action now. The action stays down
    /// until Release or LetGo.
    /// </summary>
    public void Press(string action)
    {
        Assert.True(Has(action), $"no {Device} for \"{action}\"");
        held.Add(action);
        Move(Find(action)!, isDown: true);
        game.Frames(2);
    }

    public void Release(string action)
    {
        if (held.Remove(action))
        {
            // Doesn't ask Has again, since a touch button may have vanished under the finger.
            // Lifting the finger needs no button.
            Move(Find(action)!, isDown: false);
            game.Frames(2);
        }
    }

    /// <summary>
    /// Six frames in all: two down, two after the release and two more. A gamepad action with shift
    /// takes four more, two on each side.
    /// </summary>
    public void Tap(string action)
    {
        Press(action);
        Release(action);
        game.Frames(2);
    }

    /// <summary>A page of the player's menus: by its own key where there is one, else from page to page.</summary>
    public void OpenPage(string menu, string key)
    {
        if (Has(key))
        {
            Tap(key);
            return;
        }

        Tap("Player Menu");
        // Goes through eight pages at most, so a menu that never opens can't keep the test in a
        // loop.
        for (int page = 0; page < 8 && !IsOpen(menu); page++)
        {
            if (IsFingers)
            {
                Point($"{Hud}/Menu Pages/Next");
            }
            else
            {
                Tap("Next Menu");
            }
        }
    }

    public bool IsOpen(string menu) => Menus.ingameMenuInfoList.Exists(one => one.Name == menu && one.menuOpened);

    /// <summary>A finger that rests, until <see cref="Lift"/>.</summary>
    public void Rest(string place, double seconds)
    {
        // The finger stays down after the time is over, so that Slide can move it.
        Input.TouchDown(Finger, Hand.Middle(game, place));
        game.Run(seconds);
    }

    public void Slide(Vector2 place)
    {
        Input.TouchMove(Finger, place);
        game.Run(0.2);
    }

    public void Lift()
    {
        Input.TouchUp(Finger);
        game.Frames(3);
    }

    /// <summary>Presses a button of a window.</summary>
    public void Point(string path) => Point(Hand.Middle(game, path));

    /// <summary>
    /// A finger or the mouse goes straight to the pixel. A gamepad has to push its pointer there
    /// frame by frame and then press.
    /// </summary>
    public void Point(Vector2 pixel)
    {
        if (IsFingers)
        {
            Hand.Touch(game, pixel);
        }
        else if (IsGamepad)
        {
            mouseCursorController pointer = Character.Get<mouseCursorController>()!;
            // The pointer counts its height from the opposite edge: on a screen 1080 high, a pixel
            // at 100 becomes 980.
            Vector2 goal = pixel with { Y = game.Scene.Screen.Height - pixel.Y };
            // Ends within 8 pixels of the goal, after 400 frames, or as soon as the pointer may
            // not be shown.
            for (int frame = 0; frame < 400 && Vector2.Distance(pointer.cursorPosition, goal) > 8f && pointer.cursorCanBeEnabled; frame++)
            {
                Vector2 way = goal - pointer.cursorPosition;
                // Nearer than 60 pixels the stick is pushed in one frame out of six, so that the
                // pointer doesn't shoot past the goal.
                bool pushes = way.Length() > 60f || frame % 6 == 0;
                // An axis that is within 5 pixels rests. With both at 5 the distance is about 7.1,
                // under the limit of 8, so resting on both axes always ends the loop.
                Input.MoveGamepad(slot, GamepadAxis.RightX, pushes && MathF.Abs(way.X) > 5f ? MathF.Sign(way.X) : 0f);
                // The sign is turned round because the stick's vertical axis runs against that of
                // the pointer.
                Input.MoveGamepad(slot, GamepadAxis.RightY, pushes && MathF.Abs(way.Y) > 5f ? -MathF.Sign(way.Y) : 0f);
                game.Frames(1);
            }

            // The stick must be at rest before the press, or the pointer would move on while the
            // button goes down.
            Input.MoveGamepad(slot, GamepadAxis.RightX, 0f);
            Input.MoveGamepad(slot, GamepadAxis.RightY, 0f);
            game.Frames(3);
            game.Tap(InputState.GamepadButton(slot, 0));
            game.Frames(3);
        }
        else
        {
            Hand.Press(game, pixel);
            Hand.Release(game);
            game.Frames(2);
        }
    }

    /// <summary>The way back that the device has for everything.</summary>
    public void GoBack()
    {
        if (IsFingers)
        {
            // A Resume button in sight comes first, then the button to leave a device, and Pause
            // only when there is neither.
            if (FindButton("Resume") is { } resume)
            {
                Point(Hand.Middle(resume.Element));
                return;
            }

            Tap(Has("Leave Device") ? "Leave Device" : "Pause");
        }
        else
        {
            // On the keyboard the Pause key is also the way back, while the gamepad has an action
            // of its own for it.
            Tap(IsGamepad ? "Go Back" : "Pause");
        }
    }

    /// <summary>
    /// Lets the stick go again at the end, so no push outlasts the call.
    /// </summary>
    public void Push(GamepadAxis stick, float way, double seconds)
    {
        Input.MoveGamepad(slot, stick, way);
        game.Run(seconds);
        Input.MoveGamepad(slot, stick, 0f);
        game.Frames(2);
    }

    /// <summary>The stick that points, all the way in this direction.</summary>
    public void Lean(Vector2 way)
    {
        Input.MoveGamepad(slot, GamepadAxis.RightX, way.X);
        Input.MoveGamepad(slot, GamepadAxis.RightY, way.Y);
        game.Run(0.4);
        Input.MoveGamepad(slot, GamepadAxis.RightX, 0f);
        Input.MoveGamepad(slot, GamepadAxis.RightY, 0f);
        game.Frames(2);
    }

    /// <summary>The middle of this player's part of the screen, across.</summary>
    public float Middle
    {
        get
        {
            // Without a camera the canvas counts as the whole screen. On a screen 1920 wide that
            // gives 960, and a player with the left half gets 480.
            Rectangle part = Menus.mainCanvas!.Camera.OrNull()?.Viewport ?? new Rectangle(0f, 0f, 1f, 1f);
            return part.Centre.X * game.Scene.Screen.Width;
        }
    }

    /// <summary>A button of this name in sight.</summary>
    public Button? FindButton(params string[] names)
    {
        List<Button> buttons = [];
        game.Scene.FindAll(buttons);
        // The order of the buttons in the scene decides, not that of the names: the first usable
        // one that bears any of them is returned, or null.
        return buttons.Find(button => names.Contains(button.Name) && button.IsUsable && IsMine(button));
    }

    /// <summary>On his own screen, or on something that stands in the world.</summary>
    private bool IsMine(Button button) =>
        button.Element.Canvas is not { Mode: CanvasMode.Camera } canvas || canvas.Camera == Menus.mainCanvas!.Camera;

    /// <summary>What a player sees and can do apart from the world itself: it must be the same before and after.</summary>
    public string Describe()
    {
        // Only hints that are in sight count, so one that a window leaves behind shows up as a
        // difference.
        List<string> hints = [.. Character.playerInput!.screenActionInfoList.Where(
            static hint => hint.screenActionsGameObject.OrNull()?.IsActive == true).Select(static hint => hint.screenActionName)];
        // Only fingers have touch buttons to lose, so their number is left out for the other
        // devices.
        string buttons = IsFingers ? $", {Table.touchButtonList.Count(static button => button.Object.IsActive)} touch buttons" : "";
        return $"{Character.claimed}, cursor {game.Scene.Input.Cursor.IsVisible}, speed {game.Scene.Time.Scale}, hints [{string.Join(' ', hints)}]{buttons}";
    }

    public void LetGo()
    {
        // Comes first and without a condition, because a finger put down by Rest isn't in held.
        Input.TouchUp(Finger);
        // Goes through a copy, since Release takes each action out of held.
        foreach (string action in held.ToArray())
        {
            Release(action);
        }
    }

    private inputManager.Axes? Find(string action) =>
        Table.multiAxesList.SelectMany(static group => group.axes).FirstOrDefault(one => one.Name == action);

    /// <summary>
    /// The table counts from 1: an index of 3 gives the third button, at place 2 in the list. An
    /// index of 0 asks for place -1, which gives null, and Has then says no.
    /// </summary>
    private touchButtonListener? ButtonOf(inputManager.Axes binding) =>
        Table.touchButtonList.ElementAtOrDefault(binding.touchButtonIndex - 1);

    private void Move(inputManager.Axes binding, bool isDown)
    {
        if (IsFingers)
        {
            if (isDown)
            {
                Input.TouchDown(Finger, Hand.Middle(ButtonOf(binding)!.Get<Element>()!));
            }
            else
            {
                Input.TouchUp(Finger);
            }

            return;
        }

        if (!IsGamepad)
        {
            Set(binding.key, isDown);
            return;
        }

        KeyCode shift = InputState.GamepadButton(slot, (int)inputManager.joystickButtons.Back);
        // Shift goes down two frames before the button and comes up two frames after it. In the
        // wrong order the game would see the button alone and do what it does without shift.
        if (binding.withShift && isDown)
        {
            Set(shift, true);
            game.Frames(2);
        }

        switch (binding.joystickButton)
        {
            // The directional pad is an axis and not a set of buttons: right is 1, left is -1, and
            // letting go puts it back to 0.
            case inputManager.joystickButtons.LeftDPadX or inputManager.joystickButtons.RightDPadX:
                Input.MoveGamepad(
                    slot, GamepadAxis.DPadX, !isDown ? 0f : binding.joystickButton == inputManager.joystickButtons.RightDPadX ? 1f : -1f);
                break;
            case inputManager.joystickButtons.TopDPadY or inputManager.joystickButtons.BottomDPadY:
                // Down is 1 and up is -1 on this axis.
                Input.MoveGamepad(
                    slot, GamepadAxis.DPadY, !isDown ? 0f : binding.joystickButton == inputManager.joystickButtons.BottomDPadY ? 1f : -1f);
                break;
            case inputManager.joystickButtons.LeftTrigger or inputManager.joystickButtons.RightTrigger:
                // Triggers are axes as well, but run from 0 at rest to 1 when pulled.
                Input.MoveGamepad(slot, binding.joystickButton == inputManager.joystickButtons.LeftTrigger
                    ? GamepadAxis.LeftTrigger : GamepadAxis.RightTrigger, isDown ? 1f : 0f);
                break;
            default:
                // For all the others, the value of the enum is used as the number of the gamepad's
                // button.
                Set(InputState.GamepadButton(slot, (int)binding.joystickButton), isDown);
                break;
        }

        if (binding.withShift && !isDown)
        {
            game.Frames(2);
            Set(shift, false);
        }
    }

    private void Set(KeyCode key, bool isDown)
    {
        if (isDown)
        {
            Input.Press(key);
        }
        else
        {
            Input.Release(key);
        }
    }
}
