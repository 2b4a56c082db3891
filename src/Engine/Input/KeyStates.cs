namespace Tarnwick.Engine;

/// <summary>
/// Which keys are held and which changed in this frame. Each key changes at most once a frame; what came faster follows in the next ones,
/// so that no press is lost, however short.
/// </summary>
internal sealed class KeyStates
{
    /// <summary>Two quick presses; what a key does beyond that within one frame is noise.</summary>
    private const int MostWaiting = 4;

    private readonly Key[] keys = new Key[(int)KeyCode.Gamepad4Button9 + 1];
    private readonly List<KeyCode> pressed = [];
    private readonly Comparison<KeyCode> byArrival;
    private long presses;

    public KeyStates() => byArrival = (one, other) => keys[(int)one].Arrival.CompareTo(keys[(int)other].Arrival);

    /// <summary>What went down in this frame, in the order in which it was pressed.</summary>
    public IReadOnlyList<KeyCode> Pressed => pressed;

    /// <summary>Also one that is ignored.</summary>
    public bool AnyHeld { get; private set; }

    public bool IsHeld(KeyCode key) => IsKnown(key) && keys[(int)key] is { IsHeld: true, IsIgnored: false };

    public bool WentDown(KeyCode key) => IsKnown(key) && keys[(int)key] is { IsHeld: true, Changed: true };

    public bool WentUp(KeyCode key) => IsKnown(key) && keys[(int)key] is { IsHeld: false, Changed: true };

    /// <summary>What the device says now; repeating it changes nothing.</summary>
    public void Report(KeyCode code, bool down)
    {
        if (!IsKnown(code))
        {
            return;
        }

        ref Key key = ref keys[(int)code];
        if (key.IsReportedHeld != down)
        {
            // Of two presses before the next frame, it shows the first one.
            key.Arrival = down && key.Waiting <= 1 ? ++presses : key.Arrival;
            key.Waiting = (byte)(key.Waiting == MostWaiting ? MostWaiting - 1 : key.Waiting + 1);
        }
    }

    /// <summary>What the device said last, though the frame may not show it yet.</summary>
    public bool IsReportedHeld(KeyCode key) => IsKnown(key) && keys[(int)key].IsReportedHeld;

    public void ReleaseAll()
    {
        for (int i = 0; i < keys.Length; i++)
        {
            Report((KeyCode)i, down: false);
        }
    }

    /// <param name="onlySteers">Every other key that is down now does nothing until it is pressed again.</param>
    public void Sample(bool onlySteers)
    {
        AnyHeld = false;
        pressed.Clear();
        for (int i = 0; i < keys.Length; i++)
        {
            ref Key key = ref keys[i];
            key.Changed = key.Waiting > 0;
            if (key.Changed)
            {
                key.Waiting--;
                key.IsHeld = !key.IsHeld;
            }

            // Nobody hears of its end, either.
            key.Changed &= !key.IsIgnored;
            key.IsIgnored = key.IsHeld && (key.IsIgnored || (onlySteers && !InputState.IsForSteering((KeyCode)i)));
            key.Changed &= !key.IsIgnored;
            if (key is { Changed: true, IsHeld: true })
            {
                pressed.Add((KeyCode)i);
            }

            AnyHeld |= key.IsHeld;
        }

        if (pressed.Count > 1)
        {
            pressed.Sort(byArrival);
        }
    }

    private bool IsKnown(KeyCode key) => key > KeyCode.None && (int)key < keys.Length;

    private struct Key
    {
        public bool IsHeld;
        public bool Changed;
        public bool IsIgnored;

        /// <summary>Changes that are still to be shown.</summary>
        public byte Waiting;
        public long Arrival;

        public readonly bool IsReportedHeld => IsHeld ^ ((Waiting & 1) == 1);
    }
}
