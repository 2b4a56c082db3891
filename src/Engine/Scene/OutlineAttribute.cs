namespace Tarnwick.Engine;

/// <summary>
/// Marks a component that others already call though its own work is not built yet: its operations answer neutrally.
/// <c>./play --outlines</c> lists them. Whoever builds the component removes the mark.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OutlineAttribute(string missing) : Attribute
{
    /// <summary>What the component will do once it is built.</summary>
    public string Missing { get; } = missing;
}
