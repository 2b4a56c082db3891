namespace Tarnwick.Engine;

/// <summary>
/// A kind of thing that components ask for by its name, such as levels, tags or actions. See <see cref="NameOfAttribute{T}"/>.
/// </summary>
public interface INames
{
    /// <summary>What the kind is called: "level".</summary>
    static abstract string Kind { get; }

    /// <summary>Every name that finds something, or null where nobody can tell.</summary>
    static abstract IEnumerable<string>? In(NameScope place);
}
