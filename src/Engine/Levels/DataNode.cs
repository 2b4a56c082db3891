namespace Tarnwick.Engine;

internal enum DataKind
{
    Nothing,
    Flag,
    Number,
    Text,
    List,
    Record,
}

/// <summary>One value of a data file, with the line it stands in.</summary>
internal sealed class DataNode(DataKind kind, int line)
{
    private static readonly List<DataNode> NoItems = [];
    private static readonly List<DataMember> NoMembers = [];

    public DataKind Kind { get; } = kind;

    public int Line { get; } = line;

    public bool Flag { get; init; }

    public double Number { get; init; }

    public string Text { get; init; } = "";

    /// <summary>The values of a list.</summary>
    public List<DataNode> Items { get; } = kind == DataKind.List ? [] : NoItems;

    /// <summary>The named values of a record, in their order.</summary>
    public List<DataMember> Members { get; } = kind == DataKind.Record ? [] : NoMembers;

    /// <summary>The first place in it that says exactly this, or null.</summary>
    public DataNode? FindText(string text) => Kind == DataKind.Text && Text == text
        ? this
        : Items.Concat(Members.Select(static member => member.Value)).Select(part => part.FindText(text))
            .FirstOrDefault(static found => found != null);

    public DataNode? Find(string name)
    {
        foreach (DataMember member in Members)
        {
            if (member.Name == name)
            {
                return member.Value;
            }
        }

        return null;
    }

    /// <summary>How a message names what stands here: "a list", "the text `left`".</summary>
    public string Describe() => Kind switch
    {
        DataKind.Nothing => "null",
        DataKind.Flag => Flag ? "true" : "false",
        DataKind.Number => Number.ToString(System.Globalization.CultureInfo.InvariantCulture),
        DataKind.Text => $"the text \"{Text}\"",
        DataKind.List => $"a list of {Items.Count}",
        _ => "a record in braces",
    };
}

internal readonly record struct DataMember(string Name, int Line, DataNode Value);
