namespace Tarnwick.Game;

/// <summary>
/// Murmurs what somebody says, one syllable for each vowel that is read: questions rise to their end, exclamations begin high and loud.
/// The lips move by it.
/// </summary>
public sealed class speech : Component
{
    private const string Vowels = "aeiou", Ends = ".!?";

    /// <summary>As fast as one reads it, and seconds of rest after each part of a sentence.</summary>
    private const float LettersASecond = 18f;
    private const float Breath = 0.22f;

    /// <summary>Seconds before the first word, and from one syllable to the next at least.</summary>
    private const float Onset = 0.15f;
    private const float Syllable = 0.15f;

    /// <summary>One of them is his by his name: the sounds "voice-NAME-a" and so on. Without any he only moves his lips.</summary>
    [NameOf<voiceName>] public List<string> voices = [];

    /// <summary>Where it comes from.</summary>
    public AudioSource? mouth;

    [Partner] public playerController? character { get => field.OrNull(); set; }

    private readonly AudioClip?[] sounds = new AudioClip?[Vowels.Length];
    private string words = "";
    private int next;
    private int sentence;
    private double nextAt;
    private double saidAt = double.NegativeInfinity;

    internal bool isSpeaking => next < words.Length || Time.Now < saidAt + Syllable;

    /// <summary>Of the lips, from 0 to 1.</summary>
    internal float openness => MathF.Sin(MathF.PI * Maths.Clamp01(Time.Since(saidAt) / (Syllable * 1.4f)));

    internal string speaker => Object.GetInChildren<dialogContentSystem>()?.speakerName ?? Object.Name;

    /// <summary>"Ada: Over here!" comes from the Ada who is nearest. If none is there, one only reads it.</summary>
    internal static void callOut(Component place, string line)
    {
        if (line.IndexOf(": ", StringComparison.Ordinal) is > 0 and var colon)
        {
            List<speech> people = [];
            place.Scene.FindAll(people);
            people.Where(one => line.AsSpan(0, colon).SequenceEqual(one.speaker))
                .MinBy(one => Vector3.Distance(one.Transform.Position, place.Transform.Position))?.say(line[(colon + 2)..]);
        }
    }

    internal void say(string line)
    {
        (words, next, sentence, nextAt) = (line, 0, 0, Time.Now + Onset);
        for (int i = 0; i < Vowels.Length && voices.Count > 0; i++)
        {
            string voice = voices[(int)((uint)nameSeed.of(Object.Name) % (uint)voices.Count)];
            sounds[i] ??= AudioClip.Find(Scene, $"voice-{voice}-{Vowels[i]}");
        }
    }

    internal void hush() => next = words.Length;

    protected override void OnFrame()
    {
        for (; next < words.Length && Time.Now >= nextAt; next++)
        {
            char letter = words[next];
            nextAt += 1f / LettersASecond;
            if (vowelOf(letter) is >= 0 and var vowel && Time.Now > saidAt + Syllable)
            {
                saidAt = Time.Now;
                utter(sounds[vowel]);
            }
            else if (char.IsPunctuation(letter) && next + 1 < words.Length && words[next + 1] == ' ')
            {
                nextAt += Breath;
                sentence = Ends.Contains(letter) ? next + 1 : sentence;
            }
        }
    }

    protected override void OnDisable() => hush();

    private void utter(AudioClip? sound)
    {
        int end = words.AsSpan(next).IndexOfAny(Ends) is >= 0 and var rest ? next + rest : words.Length;
        float part = (next - sentence) / (float)(end - sentence);
        (float height, float loudness) = (end < words.Length ? words[end] : '.') switch
        {
            '?' => (1f + (0.9f * MathF.Max(0f, part - 0.65f)), 0.8f),
            '!' => (1.24f - (0.2f * part), 1f),
            _ => (1.1f - (0.2f * part), 0.8f),
        };

        // No two words in a row are sung on one note. Who is tall speaks low.
        float size = character?.characterMeshGameObject.OrNull()?.Transform.Parent?.LocalScale.Y ?? 1f;
        mouth.OrNull()?.Pitch = height * (1f + (0.05f * MathF.Sin(next * 2.4f))) / (size * size);
        mouth.OrNull()?.PlayOnce(sound, loudness);
    }

    /// <summary>Other alphabets have theirs, too.</summary>
    private static int vowelOf(char letter) =>
        !char.IsLetter(letter) ? -1 : char.IsAscii(letter) ? Vowels.IndexOf(char.ToLowerInvariant(letter), StringComparison.Ordinal)
            : letter % Vowels.Length;
}
