/*
 * Searches the engine's and the game's assemblies by reflection for types and members that carry
 * an OutlineAttribute, prints what each lacks beside the name of its type, and ends with both
 * totals.
 */
using System.Reflection;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Lists the components and operations that others already call though they aren't built yet.</summary>
internal static class Outlines
{
    public static int List()
    {
        Assembly[] assemblies = [typeof(Scene).Assembly, Assembly.Load("Tarnwick.Game")];
        Type[] types = [.. assemblies.SelectMany(static assembly => assembly.GetTypes()).OrderBy(static type => type.Name, StringComparer.Ordinal)];
        int components = 0, operations = 0;
        foreach (Type type in types)
        {
            if (MissingIn(type) is { } missing)
            {
                Console.WriteLine($"{type.Name}: {missing}");
                components++;
            }

            // Without DeclaredOnly an inherited member would be counted again under each derived
            // type. Nested types are left out below because GetTypes already lists them by
            // themselves.
            const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            // Members with the same text share one printed line but count singly: three of them
            // add 3. Those without the attribute gather under the null key.
            foreach (IGrouping<string?, MemberInfo> group in type.GetMembers(Own).Where(static member => member is not Type).GroupBy(MissingIn))
            {
                if (group.Key != null)
                {
                    Console.WriteLine($"{type.Name}: {group.Key} ({string.Join(", ", group.Select(static member => member.Name))})");
                    operations += group.Count();
                }
            }
        }

        Console.WriteLine($"{components} components and {operations} single operations are outlines.");
        return 0;
    }

    private static string? MissingIn(MemberInfo member) => member.GetCustomAttribute<OutlineAttribute>(inherit: false)?.Missing;
}
