using System.Reflection;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Lists the components that others already call though they aren't built yet.</summary>
internal static class Outlines
{
    public static int List()
    {
        Assembly[] assemblies = [typeof(Scene).Assembly, Assembly.Load("Tarnwick.Game")];
        List<(string Name, string Missing)> outlines = [.. assemblies
            .SelectMany(static assembly => assembly.GetTypes())
            .Select(static type => (type.Name, Missing: type.GetCustomAttribute<OutlineAttribute>()?.Missing ?? ""))
            .Where(static outline => outline.Missing.Length > 0)
            .OrderBy(static outline => outline.Name, StringComparer.Ordinal)];
        foreach ((string name, string missing) in outlines)
        {
            Console.WriteLine($"{name}: {missing}");
        }

        Console.WriteLine($"{outlines.Count} components are outlines.");
        return 0;
    }
}
