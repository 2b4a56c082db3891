namespace Tarnwick.Game;

/// <summary>A sign that shows the key or button for an action, and what it does.</summary>
public sealed class keySign : Component
{
    /// <summary>As in the scene's input table, or "Walk" or "Look".</summary>
    public string action = "";
    public string words = "";
    public keyHint? keyLabel;
    public Text? wordsLabel;

    protected override void OnCreate()
    {
        keyLabel.OrNull()?.words = $"{{{action}}}";
        wordsLabel.OrNull()?.Value = words;
    }
}
