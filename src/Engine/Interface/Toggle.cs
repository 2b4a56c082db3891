namespace Tarnwick.Engine;

/// <summary>On or off. Its label is a <see cref="Text"/> on the same object or below.</summary>
public sealed class Toggle : Control
{
    /// <summary>Setting it raises no event.</summary>
    public bool IsOn { get; set; }

    /// <summary>A person switched it.</summary>
    public SceneEvent<bool> Changed { get; set; } = new();
}
