using System.Text.RegularExpressions;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>
/// What the pages in docs quote is really there: a block of code below a line that links to a file must stand in that file.
/// </summary>
public sealed partial class PagesTests
{
    private static readonly string Docs = Path.Combine(new SceneOptions().ContentFolder, "../docs");

    public static TheoryData<string> Pages => [.. Directory.GetFiles(Docs, "*.md").Select(path => Path.GetFileName(path))];

    [Theory]
    [MemberData(nameof(Pages))]
    public void QuotedCodeIsThatOfTheFile(string page)
    {
        foreach (Match quote in Quote().Matches(File.ReadAllText(Path.Combine(Docs, page))))
        {
            string source = File.ReadAllText(Path.Combine(Docs, quote.Groups["file"].Value));
            Assert.Contains(WithoutIndent(quote.Groups["code"].Value), WithoutIndent(source));
        }
    }

    private static string WithoutIndent(string code) => Indent().Replace(code.Trim(), "");

    [GeneratedRegex(@"\]\((?<file>\.\./[^)]+)\)[^\n]*\n\n```\w*\n(?<code>.*?)```", RegexOptions.Singleline)]
    private static partial Regex Quote();

    [GeneratedRegex("^ +", RegexOptions.Multiline)]
    private static partial Regex Indent();
}
