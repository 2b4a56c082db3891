namespace Tarnwick.Engine;

/// <summary>
/// An operation that does something instead of setting how things stand: it moves, seats, pushes, gives, takes, pays, counts, speaks or makes
/// something. A loaded game that tells again what had happened leaves it out, since it was done before the game was saved.
/// </summary>
/// <remarks>Events, messages and all other calls by name heed it; code that calls the operation itself has its own reasons.</remarks>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ActsOnceAttribute : Attribute;
