namespace Tarnwick.Engine;

/// <summary>
/// An event that calls nobody while this field is false, or a value without effect, so that <see cref="ContentCheck"/> finds who sets one
/// and forgets the other.
/// An event `eventOnTaken` and its switch `useEventOnTaken` find each other by their names.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SwitchedByAttribute(string field) : Attribute
{
    public string Field { get; } = field;
}
