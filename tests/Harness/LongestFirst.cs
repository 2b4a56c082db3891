using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>
/// Begins with the tests marked <c>[Trait("Length", "Long")]</c>: one that starts last would keep everybody waiting while the other
/// processors have nothing left to do.
/// </summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    private const string Mark = "Long: ";

    public static string NameOf(ITestCase test) =>
        (test.Traits.TryGetValue("Length", out List<string>? length) && length.Contains("Long") ? Mark : "") + test.DisplayName;

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        testCollections.OrderByDescending(static collection => collection.DisplayName.StartsWith(Mark, StringComparison.Ordinal));
}
