namespace Tarnwick.Engine;

/// <summary>
/// An operation that turns how something stands into the opposite: called twice isn't as called once. A loaded game calls it as often as
/// the events of the level did, each time in its turn.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TogglesAttribute : Attribute;
