namespace Tarnwick.Engine;

/// <summary>
/// The text is the name of something, or each text of a list is. Left empty, it names nothing. A check knows by this which names nobody
/// has, also of those that events hand to an operation, and editors complete them.
/// </summary>
/// <typeparam name="T">What is named. Whoever plays finds it among the same names.</typeparam>
public sealed class NameOfAttribute<T> : NameOfAttribute
    where T : INames
{
    internal override string Kind => T.Kind;

    internal override IEnumerable<string>? In(NameScope place) => T.In(place);
}

/// <inheritdoc cref="NameOfAttribute{T}"/>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Parameter)]
public abstract class NameOfAttribute : Attribute
{
    /// <summary>Only what stands in braces is a name, as in "Press {Jump}".</summary>
    public bool InBraces { get; init; }

    internal abstract string Kind { get; }

    internal abstract IEnumerable<string>? In(NameScope place);

    /// <summary>The names in a value of the field.</summary>
    internal IEnumerable<string> Read(object? value)
    {
        IEnumerable<string> texts = value switch
        {
            string text => [text],
            IEnumerable<string> list => list,
            int number => [$"{number}"],
            _ => [],
        };
        return InBraces ? texts.SelectMany(Inner) : texts.Where(static text => text.Length > 0);
    }

    private static IEnumerable<string> Inner(string text) =>
        text.Split('{').Skip(1).Select(static part => part.IndexOf('}') is >= 0 and var end ? part[..end] : part);
}
