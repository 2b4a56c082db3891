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

    /// <summary>Whose fields an example may show.</summary>
    private static readonly string[] Owners = ["game", "vehicle", "mission", "weapon-rifle"];

    public static TheoryData<string> Pages => [.. Names];

    private static IEnumerable<string> Names => Directory.GetFiles(Docs, "*.md").Select(path => Path.GetFileName(path));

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

    /// <summary>Whoever copies an example into a level has something that works. Quoted ones are checked with their files.</summary>
    [Fact]
    public void ExamplesHaveNoMistakes()
    {
        using var game = new TestGame();
        game.Scene.IsCheckingContent = true;
        Assert.Empty(Names.SelectMany(Examples).SelectMany(example => Check(game.Scene, example)));
    }

    /// <summary>What no page names, no designer finds.</summary>
    [Fact]
    public void EveryRoomStandsOnAPage()
    {
        string pages = string.Concat(Directory.GetFiles(Docs, "*.md").Select(File.ReadAllText));
        string[] forgotten = [.. Directory.GetFiles(Path.Combine(Docs, "../content/levels/rooms"), "*.json")
            .Select(path => Path.GetFileNameWithoutExtension(path))
            .Where(room => !pages.Contains($"`{room}`", StringComparison.Ordinal)
                && !pages.Contains($"/{room}.json)", StringComparison.Ordinal))];
        Assert.True(forgotten.Length == 0, $"No page in docs names these rooms, so no designer finds them: {string.Join(", ", forgotten)}");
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

    /// <summary>The level data of a page, each at its own line.</summary>
    private static IEnumerable<(string Page, string Lines, string Text)> Examples(string page)
    {
        string text = File.ReadAllText(Path.Combine(Docs, page));
        HashSet<int> quoted = [.. Quote().Matches(text).Select(quote => quote.Groups["code"].Index)];
        return Example().Matches(text).Select(example => example.Groups["code"])
            .Where(code => !quoted.Contains(code.Index) && !code.Value.Contains('…') && !OtherData().IsMatch(code.Value))
            .Select(code => ($"docs/{page}", new string('\n', text.AsSpan(0, code.Index).Count('\n')), code.Value));
    }

    /// <summary>An example is a level, objects for one, or fields of an object that is made from one of the owners.</summary>
    private static List<DataProblem> Check(Scene scene, (string Page, string Lines, string Text) example)
    {
        string data = Comments().Replace(example.Text, "").TrimStart();
        return WholeLevel().IsMatch(data) ? Read(example.Text)
            : data[0] == '{' ? Read($$"""{ "objects": [ {{example.Text}} ] }""")
            : Owners.Select(
                owner => Read($$"""{ "objects": [ { "template": "daylight" }, { "template": "{{owner}}", {{example.Text}} } ] }"""))
                    .MinBy(problems => problems.Count)!;

        List<DataProblem> Read(string level) => scene.CheckLevel(DataFile.FromText(example.Page, example.Lines + level, []));
    }

    private static string WithoutIndent(string code) => Indent().Replace(code.Trim(), "");

    [GeneratedRegex(@"\]\((?<file>\.\./[^)]+)\)[^\n]*\n\n```\w*\n(?<code>.*?)```", RegexOptions.Singleline)]
    private static partial Regex Quote();

    [GeneratedRegex(@"```jsonc\n(?<code>.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example();

    /// <summary>Animators and clips, which have files of their own.</summary>
    [GeneratedRegex("^  \"(layers|parts)\": ", RegexOptions.Multiline)]
    private static partial Regex OtherData();

    [GeneratedRegex(@"^\{\s*""(objects|templates)""")]
    private static partial Regex WholeLevel();

    [GeneratedRegex(@"//[^\n]*")]
    private static partial Regex Comments();

    [GeneratedRegex(@"^\| -?\d+ \| `\w+` \|", RegexOptions.Multiline)]
    private static partial Regex OrderRow();

    [GeneratedRegex("^ +", RegexOptions.Multiline)]
    private static partial Regex Indent();
}
