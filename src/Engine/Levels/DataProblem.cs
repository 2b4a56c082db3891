namespace Tarnwick.Engine;

/// <summary>One mistake in a data file, told so that its author can mend it.</summary>
/// <param name="File">With its folder: "content/levels/yard.json".</param>
/// <param name="Line">Counted from 1; 0 means the file as a whole.</param>
/// <param name="Place">The path of the object, or nothing.</param>
/// <param name="Text">What is wrong, and what was expected.</param>
public readonly record struct DataProblem(string File, int Line, string Place, string Text)
{
    /// <summary>
    /// One line for each, in the order of the files. What repeats an object repeats its mistakes, and they are told once.
    /// </summary>
    internal static string Join(IEnumerable<DataProblem> problems) =>
        string.Join('\n',
            problems.Distinct().OrderBy(static problem => problem.File, StringComparer.Ordinal).ThenBy(static problem => problem.Line));

    public override string ToString() => $"{File}{(Line > 0 ? $":{Line}" : "")}: {(Place.Length > 0 ? $"{Place}: " : "")}{Text}";
}
