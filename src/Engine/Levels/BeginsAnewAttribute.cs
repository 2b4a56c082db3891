namespace Tarnwick.Engine;

/// <summary>
/// A loaded game is the game that was saved, in everything that can be seen of it. This value may differ, for the reason given; on a class,
/// all values of the component may.
/// </summary>
/// <remarks>People read the reason. The tests read the mark: they compare whole levels before saving and after loading. An operation
/// that says so sets what begins anew, and a loaded game doesn't call it again.</remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method | AttributeTargets.Class)]
public sealed class BeginsAnewAttribute(string reason) : Attribute
{
    public string Reason { get; } = reason;

    /// <summary>For a component that decides over more than its own values.</summary>
    public AnewReach Reach { get; init; }

    /// <summary>A game that somebody saved himself goes on with this, too. Only one that spares its player begins it anew.</summary>
    public bool OnlyIfSpared { get; init; }
}
