/*
 * Plays a level with a gamepad plugged into one slot, by translating the keys a test presses.
 * Press and Release both go through Move, which sets the left stick, a trigger or a numbered
 * button. Menus are worked by moving the focus with the left stick, and drags by steering the
 * pointer with the right one. An axis keeps its value until it is set again, so whatever pushes
 * one must also bring it back to zero, or leave that to LetGo.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

internal sealed class PlayedGamepad : PlayedDevice
{
    private const int Slot = 1;
    private const int TakingButton = 0;
    private const KeyCode ShiftKey = KeyCode.GamepadButton6;

    /// <summary>Degrees from which on the stick lies at its end.</summary>
    private const float FullTurn = 30f;

    /// <summary>Sticks that are pushed less count as resting.</summary>
    private const float LeastPush = 0.15f;

    /// <summary>Pixels to where the pointer shall be, from which on the stick lies at its end.</summary>
    private const float FullPush = 80f;

    /// <summary>
    /// The way keys now down; the left stick is worked out anew from them at each change.
    /// </summary>
    private readonly HashSet<KeyCode> ways = [];

    public PlayedGamepad(TestGame game, string player = "Player 1")
        : base(game, player) => game.Scene.Input.PlugGamepad(Slot, "Gamepad");

    private InputState Input => Game.Scene.Input;

    public override void Press(KeyCode key) => Move(key, isDown: true);

    public override void Release(KeyCode key) => Move(key, isDown: false);

    public override void LetGo()
    {
        // The base releases the buttons pressed through it. Sticks and triggers are axes it knows
        // nothing of, so they go back to zero below.
        base.LetGo();
        ways.Clear();
        foreach (GamepadAxis axis in Enum.GetValues<GamepadAxis>())
        {
            Input.MoveGamepad(Slot, axis, 0f);
        }
    }

    /// <summary>
    /// Leaves the stick pushed, so the view may go on turning until the next call or LetGo. The
    /// result is what was missing before this push.
    /// </summary>
    public override float Turn(Transform view, Vector3 place)
    {
        Vector2 turn = Gaze.Missing(view, place);
        Input.MoveGamepad(Slot, GamepadAxis.RightX, Push(turn.X));
        Input.MoveGamepad(Slot, GamepadAxis.RightY, Push(-turn.Y));
        return turn.Length();
    }

    public override void Click(string button) => Choose(Game[button]);

    /// <summary>From button to button with the stick; the first push shows where one is.</summary>
    public override void Choose(SceneObject button)
    {
        // Without a focus there is no place to steer from, so one push downwards has to bring it
        // up.
        if (Game.Scene.Interface.Focused == null)
        {
            Nudge(GamepadAxis.LeftY, -1f);
        }

        Game.RunUntil(
            () =>
            {
                SceneObject? focused = Game.Scene.Interface.Focused?.Object;
                // While nothing has the focus this only waits; it ends once the wanted button has
                // it.
                if (focused == null || focused == button)
                {
                    return focused != null;
                }

                Vector2 way = Seen(button) - Seen(focused);
                // Steers along the longer distance first: 120 pixels aside and 40 down push LeftX,
                // equal distances push LeftY. The way is measured again after each push.
                bool isAside = MathF.Abs(way.X) > MathF.Abs(way.Y);
                Nudge(isAside ? GamepadAxis.LeftX : GamepadAxis.LeftY, MathF.Sign(isAside ? way.X : way.Y));
                return false;
            },
            what: $"{button.Name} has the focus");
        Game.Tap(InputState.GamepadButton(Slot, TakingButton));
        Game.Frames(3);
    }

    /// <summary>With the pointer that the stick moves.</summary>
    public override void Draw(params ReadOnlySpan<Vector2> way)
    {
        // The pointer has to arrive before the button goes down, or something else would be taken.
        PointAt(way[0]);
        // Pressed past the base, so LetGo doesn't release it; Drop has to follow.
        Input.Press(InputState.GamepadButton(Slot, TakingButton));
        Game.Frames(3);
        for (int i = 1; i < way.Length; i++)
        {
            PointAt(way[i]);
        }
    }

    public override void Drop()
    {
        Input.Release(InputState.GamepadButton(Slot, TakingButton));
        Game.Frames(3);
    }

    /// <summary>
    /// Below half a degree the stick rests. Above, LeastPush is added so that small turns still
    /// count: 3 degrees give 0.25, -3 give -0.25, and from 25.5 on it is 1.
    /// </summary>
    private static float Push(float degrees) =>
        MathF.Abs(degrees) < 0.5f ? 0f : MathF.CopySign(MathF.Min(LeastPush + (MathF.Abs(degrees) / FullTurn), 1f), degrees);

    private void Nudge(GamepadAxis axis, float push)
    {
        Input.MoveGamepad(Slot, axis, push);
        Game.Frames(2);
        // Back to rest for two frames, so that the next push stands apart from this one.
        Input.MoveGamepad(Slot, axis, 0f);
        Game.Frames(2);
    }

    private void PointAt(Vector2 pixel)
    {
        mouseCursorController pointer = Owner.GetInChildren<mouseCursorController>()!;
        // The pointer's height is counted from the other edge: on a screen 720 high, 100 becomes
        // 620.
        Vector2 goal = pixel with { Y = Game.Scene.Screen.Height - pixel.Y };
        Game.RunUntil(
            () =>
            {
                // The nearer, the lighter he pushes.
                Vector2 way = goal - pointer.cursorPosition, push = way.Normalized() * Math.Clamp(way.Length() / FullPush, 0.35f, 1f);
                // At 40 pixels the push is 0.5; below 28 it stays at 0.35, so that the pointer
                // doesn't stall short of the goal.
                Input.MoveGamepad(Slot, GamepadAxis.RightX, push.X);
                Input.MoveGamepad(Slot, GamepadAxis.RightY, -push.Y);

                // Whoever has solved a puzzle on the way has no pointer any more.
                return way.Length() < 5f || !pointer.cursorCanBeEnabled;
            },
            5,
            $"the pointer comes to {goal}");
        Input.MoveGamepad(Slot, GamepadAxis.RightX, 0f);
        Input.MoveGamepad(Slot, GamepadAxis.RightY, 0f);
        Game.Run(0.2);
    }

    private void Move(KeyCode key, bool isDown)
    {
        if (key is KeyCode.W or KeyCode.A or KeyCode.S or KeyCode.D)
        {
            // The set has to change before the axes are worked out from it; opposite keys cancel
            // out.
            _ = isDown ? ways.Add(key) : ways.Remove(key);
            Input.MoveGamepad(Slot, GamepadAxis.LeftX, Share(KeyCode.D) - Share(KeyCode.A));
            Input.MoveGamepad(Slot, GamepadAxis.LeftY, Share(KeyCode.W) - Share(KeyCode.S));
            return;
        }

        if (key == KeyCode.Mouse0)
        {
            Input.MoveGamepad(Slot, GamepadAxis.RightTrigger, isDown ? 1f : 0f);
            return;
        }

        if (key == KeyCode.Mouse2)
        {
            // The leap is the other meaning of that trigger.
            Input.MoveGamepad(Slot, GamepadAxis.LeftTrigger, isDown ? 1f : 0f);
            // Goes on to the switch instead of returning, so this key moves the trigger and button
            // 6 together, down and up.
            key = ShiftKey;
        }

        int button = key switch
        {
            ShiftKey => 6,
            KeyCode.Space => 0,
            KeyCode.C => 1,
            KeyCode.R => 2,
            KeyCode.E => 3,
            KeyCode.Comma => 4,
            KeyCode.Period => 5,
            _ => throw new ArgumentOutOfRangeException(nameof(key)),
        };
        if (isDown)
        {
            // Through the base, which notes the gamepad's button rather than the key, so that
            // LetGo can release it.
            base.Press(InputState.GamepadButton(Slot, button));
        }
        else
        {
            base.Release(InputState.GamepadButton(Slot, button));
        }
    }

    private float Share(KeyCode way) => ways.Contains(way) ? 1f : 0f;
}
