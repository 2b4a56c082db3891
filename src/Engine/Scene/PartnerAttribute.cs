namespace Tarnwick.Engine;

/// <summary>
/// Marks a property that leads to a neighbour on the same player, vehicle or character. Where a level names none, the nearest component of
/// that type is taken before the creation callbacks: on the object itself, below it, then around it up to its <see cref="Family"/>.
/// Outside a family only the object, what lies below it and what carries it are searched.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PartnerAttribute : Attribute;
