namespace Tarnwick.Engine;

/// <summary>A widget that people operate: with mouse, fingers, keys or gamepad. It draws itself in the style of the theme.</summary>
public abstract class Control : Component
{
    /// <summary>Off shows it pale and lets nobody use it.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Off leaves the look to images on this object and below.</summary>
    public bool DrawsItself { get; set; } = true;

    /// <summary>The rectangle it fills; added when the object has none.</summary>
    public Element Element => Object.GetOrAdd<Element>();

    /// <summary>A pointer is over it.</summary>
    public bool IsHovered { get; internal set; }

    /// <summary>A pointer or key holds it.</summary>
    public bool IsPressed { get; internal set; }

    /// <summary>Keys and gamepads act on it.</summary>
    public bool IsFocused { get; internal set; }
}
