namespace Tarnwick.Engine;

/// <summary>
/// The keys of a frame as somebody reads them who types words: each stands for the letter or digit that this keyboard writes with it,
/// wherever it lies. Keys that write nothing, such as Return, stand for themselves.
/// </summary>
internal sealed class WrittenKeys
{
    /// <summary>More can't have been typed since the last frame.</summary>
    private const int MostWaiting = 32;

    private readonly Queue<char> letters = new(MostWaiting);
    private readonly List<KeyCode> written = [];

    public IReadOnlyList<KeyCode> Keys => written;

    public void Report(char letter)
    {
        if (letters.Count < MostWaiting)
        {
            letters.Enqueue(letter);
        }
    }

    /// <summary>A key that is held repeats its letter, but it went down only once.</summary>
    public void Sample(IReadOnlyList<KeyCode> pressed)
    {
        written.Clear();
        for (int i = 0; i < pressed.Count; i++)
        {
            KeyCode key = pressed[i];
            written.Add(IsWriting(key) && letters.TryDequeue(out char letter) ? KeyOf(letter) : KeyOf(key));
        }

        letters.Clear();
    }

    private static bool IsWriting(KeyCode key) =>
        key is (>= KeyCode.Space and < KeyCode.Delete) or (>= KeyCode.Keypad0 and < KeyCode.KeypadEnter);

    /// <summary>Codes of keys are those of their small letters.</summary>
    private static KeyCode KeyOf(char letter) =>
        letter is >= ' ' and <= '~' ? (KeyCode)char.ToLowerInvariant(letter) : KeyCode.None;

    /// <summary>Where nobody says what was written, as without a window.</summary>
    private static KeyCode KeyOf(KeyCode key) => key switch
    {
        >= KeyCode.Keypad0 and <= KeyCode.Keypad9 => KeyCode.Alpha0 + (key - KeyCode.Keypad0),
        KeyCode.KeypadEnter => KeyCode.Return,
        _ => key,
    };
}
