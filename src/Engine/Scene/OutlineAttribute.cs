namespace Tarnwick.Engine;

/// <summary>
/// Marks a component, or a single operation of one, that others already call though its own work is not built yet: it answers neutrally.
/// <c>./play --outlines</c> lists them. Whoever builds it removes the mark.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field)]
public sealed class OutlineAttribute(string missing) : Attribute
{
    /// <summary>What it will do once it is built.</summary>
    public string Missing { get; } = missing;
}
