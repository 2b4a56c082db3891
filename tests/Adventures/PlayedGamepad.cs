using Tarnwick.Engine;

namespace Tarnwick.Tests;

internal sealed class PlayedGamepad : PlayedDevice
{
    private const int Slot = 1;

    /// <summary>Degrees from which on the stick lies at its end.</summary>
    private const float FullTurn = 30f;

    /// <summary>Sticks that are pushed less count as resting.</summary>
    private const float LeastPush = 0.15f;

    public PlayedGamepad(TestGame game)
        : base(game) => game.Scene.Input.PlugGamepad(Slot, "Gamepad");

    public override void Press(KeyCode key) => Move(key, 1f);

    public override void Release(KeyCode key) => Move(key, 0f);

    public override void LetGo()
    {
        base.LetGo();
        foreach (GamepadAxis axis in Enum.GetValues<GamepadAxis>())
        {
            Game.Scene.Input.MoveGamepad(Slot, axis, 0f);
        }
    }

    public override float Turn(Transform view, Vector3 place)
    {
        Vector2 turn = Gaze.Missing(view, place);
        Game.Scene.Input.MoveGamepad(Slot, GamepadAxis.RightX, Push(turn.X));
        Game.Scene.Input.MoveGamepad(Slot, GamepadAxis.RightY, Push(-turn.Y));
        return turn.Length();
    }

    private static float Push(float degrees) =>
        MathF.Abs(degrees) < 0.5f ? 0f : MathF.CopySign(MathF.Min(LeastPush + (MathF.Abs(degrees) / FullTurn), 1f), degrees);

    private void Move(KeyCode key, float push)
    {
        InputState input = Game.Scene.Input;
        switch (key)
        {
            case KeyCode.W:
                input.MoveGamepad(Slot, GamepadAxis.LeftY, push);
                break;
            case KeyCode.S:
                input.MoveGamepad(Slot, GamepadAxis.LeftY, -push);
                break;
            case KeyCode.Mouse0:
                input.MoveGamepad(Slot, GamepadAxis.RightTrigger, push);
                break;
            default:
                int button = key switch { KeyCode.Space => 0, KeyCode.C => 1, KeyCode.R => 2, KeyCode.E => 3, _ => throw new ArgumentOutOfRangeException(nameof(key)) };
                if (push > 0f)
                {
                    input.Press(InputState.GamepadButton(Slot, button));
                }
                else
                {
                    input.Release(InputState.GamepadButton(Slot, button));
                }

                break;
        }
    }
}
