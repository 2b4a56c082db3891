namespace Tarnwick.Engine;

/// <summary>
/// The place of a component type in every callback round: lower comes first, 0 is the default.
/// Between equal numbers no order may be relied on.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
