namespace Tarnwick.Game;

/// <summary>A sign that shows the key or button for an action, and what it does. Its board grows with its words.</summary>
public sealed class keySign : Component
{
    /// <summary>On each side of the words, in units of the board.</summary>
    private const float Margin = 24f;

    /// <summary>As in the scene's input table, or "Walk" or "Look".</summary>
    [NameOf<keyHint>] public string action = "";
    public string words = "";
    public keyHint? keyLabel;
    public Text? wordsLabel;

    /// <summary>Holds both.</summary>
    public Element? row;
    public Canvas? board;

    /// <summary>What is seen from behind.</summary>
    public Transform? back;

    private float leastWidth;

    protected override void OnCreate()
    {
        keyLabel.OrNull()?.words = $"{{{action}}}";
        wordsLabel.OrNull()?.Value = words;
        leastWidth = board.OrNull()?.ReferenceSize.X ?? 0f;
    }

    /// <summary>Another device, or another key, has longer or shorter words, or the same as the sign.</summary>
    protected override void OnFrame()
    {
        wordsLabel.OrNull()?.Object.SetActive(keyLabel.OrNull()?.isNameOfButton(words) != true);
        if (!row.IsAlive() || !board.IsAlive())
        {
            return;
        }

        float width = MathF.Max(leastWidth, row.ActualSize.X + (Margin * 2f));
        if (board.ReferenceSize.X != width)
        {
            board.ReferenceSize = board.ReferenceSize with { X = width };
            back.OrNull()?.LocalScale = new Vector3(width / leastWidth, 1f, 1f);
        }
    }
}
