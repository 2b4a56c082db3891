/*
 * Compares the written page of components with the one that reflection gives, and looks for
 * members that nothing uses. The first test fails as soon as the two texts differ at all. The
 * second counts every word in the project's C# files and reports members whose name occurs once
 * and is not on the page. Both read the project's folders at run time, found from the content
 * folder.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Levels use names that no code does. The page of components tells them from what is dead.</summary>
public sealed partial class ComponentPageTests
{
    /// <summary>
    /// DeclaredOnly keeps an inherited member from being reported again for each derived type.
    /// </summary>
    private const BindingFlags All =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>For other people's code, such as a service that brings adverts. They belong to no component.</summary>
    private static readonly string[] Outside =
        ["numberOfPlayersFound", "GetCursorPosition", "childrenMass", "TestDevices", "interstitialShowOnLoad"];

    private static readonly string Root = Path.Combine(new SceneOptions().ContentFolder, "..");

    [Fact]
    public void ThePageIsThatOfTheDeclarations() =>
        Assert.True(ComponentPage.Describe(typeof(gameManager).Assembly) == File.ReadAllText(Path.Combine(Root, "docs/components.md")),
            "docs/components.md is older than the components: ./play --components");

    /// <summary>A name that stands in the whole project once is only declared.</summary>
    [Fact]
    public void WhatIsNeitherOnThePageNorUsedIsDead()
    {
        Dictionary<string, int> mentions = new(StringComparer.Ordinal);
        foreach (string file in new[] { "src", "tests", "tools", "bench" }.SelectMany(
            static folder => Directory.EnumerateFiles(Path.Combine(Root, folder), "*.cs", SearchOption.AllDirectories)))
        {
            // Generated code under obj would add mentions and so hide names that are only
            // declared.
            if (!file.Contains("/obj/", StringComparison.Ordinal))
            {
                foreach (Match word in Word().Matches(File.ReadAllText(file)))
                {
                    // Comments and strings count too, and so does each overload, so a name that
                    // stands anywhere a second time is not reported.
                    mentions[word.Value] = mentions.GetValueOrDefault(word.Value) + 1;
                }
            }
        }

        string page = ComponentPage.Describe(typeof(gameManager).Assembly);
        HashSet<string> offered = [.. Word().Matches(page).Select(static word => word.Value)];
        // Accessors and overrides are passed over, since they are reached through their property
        // or base method. A name that the sources don't contain counts 0 and is not reported
        // either.
        string[] dead = [.. new[] { typeof(Scene), typeof(gameManager) }.SelectMany(static one => one.Assembly.GetTypes())
            .Where(static type => !type.IsEnum && !type.IsSubclassOf(typeof(Attribute))
                && !type.IsDefined(typeof(CompilerGeneratedAttribute)))
            .SelectMany(static type => type.GetMembers(All))
            .Where(member => mentions.GetValueOrDefault(member.Name) == 1 && !offered.Contains(member.Name)
                && !offered.Contains(NameOf(member)) && !Outside.Contains(member.Name) && !member.IsDefined(typeof(PartAttribute))
                && (member is PropertyInfo or FieldInfo
                    || (member is MethodInfo { IsSpecialName: false } method && method.GetBaseDefinition() == method)))
            .Select(static member => $"{member.DeclaringType!.Name}.{member.Name}")];
        Assert.True(dead.Length == 0, $"Neither a level nor code uses these: {string.Join(", ", dead)}");
    }

    /// <summary>
    /// The page may give a name with a small first letter, so HealthAmount is also looked for as
    /// healthAmount.
    /// </summary>
    private static string NameOf(MemberInfo member) => char.ToLowerInvariant(member.Name[0]) + member.Name[1..];

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();
}
