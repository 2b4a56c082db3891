namespace Tarnwick.Engine;

/// <summary>How far a component's <see cref="BeginsAnewAttribute"/> goes.</summary>
public enum AnewReach
{
    /// <summary>The component's own values.</summary>
    Values,

    /// <summary>Also where its object is, and how it stands.</summary>
    Place,

    /// <summary>Also where everything below it is.</summary>
    PlacesBelow,

    /// <summary>The component's object, and everything below.</summary>
    All,
}
