namespace Tarnwick.Engine;

/// <summary>
/// The numbers that make sense for a field. Level data that goes beyond is a slip, which is named when the level loads, before a loop of a
/// thousand million rounds finds out. Code may set what it likes.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class WithinAttribute(double least, double most) : Attribute
{
    public double Least { get; } = least;

    public double Most { get; } = most;
}
