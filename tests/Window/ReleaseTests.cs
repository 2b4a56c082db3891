/*
 * Reads the desktop program's dependency list and checks that the name of each package, and of the
 * font, begins with the file name of some licence.
 */
using System.Text.Json;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class ReleaseTests
{
    /// <summary>Nobody may give away a library without it.</summary>
    [Fact]
    public void EachLibraryComesWithItsLicence()
    {
        using var built = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Tarnwick.Desktop.deps.json")));
        // Packages whose names begin with "System." share one licence, "dotnet"; the font is added
        // by hand.
        string[] libraries =
        [
            .. built.RootElement.GetProperty("libraries").EnumerateObject()
                .Where(static library => library.Value.GetProperty("type").GetString() == "package")
                .Select(static library => library.Name.StartsWith("System.", StringComparison.Ordinal) ? "dotnet" : library.Name),
            "inter-font",
        ];
        string[] licences = Directory.GetFiles(Path.Combine(ContentFiles.FindFolder(), "..", "licences"));
        // The font is always in the list, so this proves that at least four packages were read
        // too.
        Assert.True(libraries.Length > 4);
        Assert.All(libraries, library => Assert.Contains(licences, licence =>
            library.StartsWith(Path.GetFileNameWithoutExtension(licence), StringComparison.OrdinalIgnoreCase)));
    }
}
