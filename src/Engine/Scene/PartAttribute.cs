namespace Tarnwick.Engine;

/// <summary>
/// Marks the field in which a component holds one of its parts, <c>[Part] internal readonly footing footing = new();</c>.
/// The build writes the members by which the component shows the part as its own. A record of many values consists of smaller ones
/// likewise.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class PartAttribute : Attribute;
