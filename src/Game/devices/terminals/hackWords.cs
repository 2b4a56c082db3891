namespace Tarnwick.Game;

/// <summary>What the panel says, letter by letter.</summary>
public sealed class hackWords : ComponentPart<hackTerminal>
{
    private const float CharacterChangeRate = 0.1f;

    /// <summary>For which the whole text stands there before anything takes it away.</summary>
    private const float SecondsToRead = 1f;

    private string finalText = "";
    private char randomCharacter = '_';
    private double characterTime;
    private double readAt;
    private float letters;
    private bool hackTextComplete = true;

    /// <summary>Carries the text.</summary>
    public SceneObject? hackText;

    /// <summary>Seconds for the whole text.</summary>
    public float typeTime;

    /// <summary>Seconds until somebody has read what it says.</summary>
    internal float secondsLeft => Time.Until(readAt);

    public void setHackText(string text)
    {
        (finalText, letters, hackTextComplete) = (text, 0f, false);
        readAt = Time.Now + typeTime + SecondsToRead;
        show("");
    }

    internal void type(bool isSeen)
    {
        if (hackTextComplete || !isSeen)
        {
            return;
        }

        if (Time.Now >= characterTime + CharacterChangeRate)
        {
            characterTime = Time.Now;
            randomCharacter = (char)Scene.Random.Range('*', '~');
        }

        letters = typeTime > 0f ? letters + (finalText.Length * Time.Delta / typeTime) : finalText.Length;
        int count = Math.Min((int)letters, finalText.Length);
        while (count + 1 < finalText.Length && finalText[count] == ' ')
        {
            // Nobody waits for a gap.
            letters = ++count;
        }

        hackTextComplete = count == finalText.Length;
        show(hackTextComplete ? finalText : finalText[..count] + randomCharacter);
    }

    private void show(string text) => hackText.OrNull()?.Get<Text>()?.Value = text;
}
