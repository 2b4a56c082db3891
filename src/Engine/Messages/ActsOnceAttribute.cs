namespace Tarnwick.Engine;

/// <summary>
/// An operation that does something instead of setting how things stand: it moves, seats, pushes, gives, takes, pays, counts, speaks or
/// makes something. A loaded game that tells again what had happened leaves it out, since it was done before the game was saved.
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
