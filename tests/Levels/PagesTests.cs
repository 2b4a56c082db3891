using System.Reflection;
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

    /// <summary>A number that nobody explains is soon copied.</summary>
    [Fact]
    public void TheOrderOfComponentsIsListedWithReasons()
    {
        IEnumerable<string> ordered = new[] { typeof(Scene).Assembly, typeof(Game.gameManager).Assembly }
            .SelectMany(assembly => assembly.GetTypes())
            .Select(type => (type.Name, type.GetCustomAttribute<OrderAttribute>(inherit: false)?.Order))
            .Where(type => type.Order != null)
            .Select(type => $"| {type.Order} | `{type.Name}` |");
        string page = File.ReadAllText(Path.Combine(Docs, "order-of-components.md"));
        Assert.Equal(ordered.Order(), OrderRow().Matches(page).Select(row => row.Value).Order());
    }

    private static string WithoutIndent(string code) => Indent().Replace(code.Trim(), "");

    [GeneratedRegex(@"\]\((?<file>\.\./[^)]+)\)[^\n]*\n\n```\w*\n(?<code>.*?)```", RegexOptions.Singleline)]
    private static partial Regex Quote();

    [GeneratedRegex(@"^\| -?\d+ \| `\w+` \|", RegexOptions.Multiline)]
    private static partial Regex OrderRow();

    [GeneratedRegex("^ +", RegexOptions.Multiline)]
    private static partial Regex Indent();
}
