namespace Tarnwick.Game;

/// <summary>Tells a player whose eyes a device holds which key lets go of it.</summary>
public sealed class deviceWayOut : ComponentPart<usingDevicesSystem>
{
    public SceneObject? stopUsingHint;
    public Text? stopUsingKeyText;

    internal void show(bool state)
    {
        string key = state ? Owner.prompt.findKeyWords() : "";
        stopUsingKeyText.OrNull()?.Value = key;

        // Fingers see the button for it anyway.
        stopUsingHint.OrNull()?.SetActive(key.Length > 0);
    }
}
