using System.Reflection;
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>
/// Begins with the classes marked <c>[Trait("Length", "Long")]</c>: a test that starts last would keep everybody waiting while the other
/// processors have nothing left to do.
/// </summary>
public sealed class LongestFirst : ITestCollectionOrderer
{
    /// <summary>
    /// So the library calls what belongs to a class; other names, even ones we give, don't reach the run for every kind of test.
    /// </summary>
    private const string OfClass = "Test collection for ";

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        testCollections.OrderByDescending(IsLong);

    private static bool IsLong(ITestCollection collection) => collection.DisplayName.StartsWith(OfClass, StringComparison.Ordinal)
        && typeof(LongestFirst).Assembly.GetType(collection.DisplayName[OfClass.Length..]) is { } type
        && type.GetCustomAttributesData().Any(
            static mark => mark.AttributeType == typeof(TraitAttribute) && mark.ConstructorArguments[0].Value is "Length");
}
