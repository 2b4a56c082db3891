namespace Tarnwick.Engine;

/// <summary>
/// Marks the field in which a component holds one of its parts, <c>[Part] internal readonly footing footing = new();</c>.
/// The build writes the members by which the component shows the part as its own.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PartAttribute : Attribute;
