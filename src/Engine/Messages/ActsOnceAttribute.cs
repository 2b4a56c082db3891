namespace Tarnwick.Engine;

/// <summary>
/// An operation that does something instead of setting how things stand: it moves, seats, pushes, gives, takes, pays, counts, speaks, makes
/// something or turns it into its opposite. Or it sets what its component writes down in saved games by itself. A loaded game that tells
/// again what had happened leaves it out.
/// </summary>
/// <remarks>
/// Events, messages and all other calls by name heed it; code that calls the operation itself has its own reasons. On a component or a part
/// it holds for all that they offer, and on a project for all operations whose names begin so.
/// </remarks>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property
    | AttributeTargets.Field | AttributeTargets.Class | AttributeTargets.Assembly)]
public sealed class ActsOnceAttribute(string beginning = "") : Attribute
{
    public string Beginning { get; } = beginning;
}
