using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One gamepad slot: its name and its sticks, triggers and pad, exactly 0 at rest.</summary>
internal sealed class GamepadState
{
    /// <summary>Key codes of the same button on neighbouring gamepads are this far apart.</summary>
    public const int CodesApart = KeyCode.Gamepad2Button0 - KeyCode.Gamepad1Button0;

    public const int ButtonCount = 10;

    private const float StickRest = 0.15f;
    private const float TriggerRest = 0.05f;

    private readonly float[] reported = new float[8];
    private readonly float[] values = new float[8];
    private readonly bool[] isIgnored = new bool[8];

    /// <summary>Empty while no gamepad is in the slot.</summary>
    public string Name { get; set; } = "";

    public float this[GamepadAxis axis] => isIgnored[(int)axis] ? 0f : values[(int)axis];

    /// <summary>A stick, a trigger or the pad is pushed, further than a worn stick drifts.</summary>
    public bool IsPushed => Array.Exists(values, static value => MathF.Abs(value) >= 0.5f);

    public void Report(GamepadAxis axis, float value) => reported[(int)axis] = float.IsFinite(value) ? Math.Clamp(value, -1f, 1f) : 0f;

    public void Rest() => Array.Clear(reported);

    /// <param name="onlySteers">Triggers and pad do nothing until they are pressed again.</param>
    public void Sample(bool onlySteers)
    {
        reported.CopyTo(values, 0);
        SampleStick(GamepadAxis.LeftX, GamepadAxis.LeftY);
        SampleStick(GamepadAxis.RightX, GamepadAxis.RightY);
        SampleTrigger(GamepadAxis.LeftTrigger);
        SampleTrigger(GamepadAxis.RightTrigger);
        for (GamepadAxis axis = GamepadAxis.DPadX; axis <= GamepadAxis.RightTrigger; axis++)
        {
            isIgnored[(int)axis] = values[(int)axis] != 0f && (onlySteers || isIgnored[(int)axis]);
        }
    }

    /// <summary>The rest zone is round, and movement starts at 0 from its edge.</summary>
    private void SampleStick(GamepadAxis x, GamepadAxis y)
    {
        Vector2 stick = new(reported[(int)x], reported[(int)y]);
        float length = stick.Length();
        stick *= length > StickRest ? MathF.Min((length - StickRest) / (1f - StickRest), 1f) / length : 0f;
        values[(int)x] = stick.X;
        values[(int)y] = stick.Y;
    }

    private void SampleTrigger(GamepadAxis trigger) =>
        values[(int)trigger] = MathF.Max(0f, reported[(int)trigger] - TriggerRest) / (1f - TriggerRest);
}
