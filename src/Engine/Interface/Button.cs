namespace Tarnwick.Engine;

/// <summary>Something to click. Its label is a <see cref="Text"/> on the same object or below.</summary>
public sealed class Button : Control
{
    /// <summary>The one that most people want, in the strong colour.</summary>
    public bool IsPrimary { get; set; }

    public SceneEvent Clicked { get; set; } = new();

    /// <summary>Clicks it as a person would, if it can be used.</summary>
    public void Click()
    {
        if (IsInteractable && IsRunning)
        {
            Clicked.Raise();
        }
    }
}
