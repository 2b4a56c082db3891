using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The pages in the folder "docs", whose examples must work as they stand.</summary>
internal static class DocsPage
{
    /// <summary>The first block of level data on a page.</summary>
    public static string Example(string page)
    {
        string text = File.ReadAllText(Path.Combine(ContentFiles.FindFolder(), "..", "docs", page));
        int start = text.IndexOf("```jsonc\n", StringComparison.Ordinal) + 9;
        return text[start..text.IndexOf("```", start, StringComparison.Ordinal)];
    }
}
