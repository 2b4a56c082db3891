using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The pages in the folder "docs", whose examples must work as they stand.</summary>
internal static class DocsPage
{
    /// <summary>The first block of level data on a page, or below one of its headings.</summary>
    public static string Example(string page, string heading = "")
    {
        string text = File.ReadAllText(Path.Combine(ContentFiles.FindFolder(), "..", "docs", page));
        int start = text.IndexOf("```jsonc\n", text.IndexOf(heading, StringComparison.Ordinal), StringComparison.Ordinal) + 9;
        return text[start..text.IndexOf("```", start, StringComparison.Ordinal)];
    }
}
