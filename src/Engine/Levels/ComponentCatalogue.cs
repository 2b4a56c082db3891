using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>Every component class by name: those of the engine and of each part of the program that lies beside it.</summary>
internal static class ComponentCatalogue
{
    private static readonly Lazy<ILookup<string, Type>> Types = new(Collect);

    public static IEnumerable<string> Names => Types.Value.Select(static group => group.Key);

    public static IEnumerable<Type> All => Types.Value.SelectMany(static group => group);

    /// <summary>More than one when several classes share the name.</summary>
    public static IEnumerable<Type> Find(string name) => Types.Value[name];

    private static ILookup<string, Type> Collect()
    {
        // The compiler drops references that no code uses, so the parts are found by their files; a program in one file has them loaded.
        Assembly engine = typeof(ComponentCatalogue).Assembly;
        string family = engine.GetName().Name!.Split('.')[0];
        IEnumerable<Assembly> beside = Directory.EnumerateFiles(AppContext.BaseDirectory, $"{family}.*.dll").Select(Assembly.LoadFrom);
        IEnumerable<Assembly> loaded = AppDomain.CurrentDomain.GetAssemblies()
            .Where(part => part.GetName().Name!.StartsWith($"{family}.", StringComparison.Ordinal));
        return beside.Concat(loaded).Append(engine).Distinct()
            .SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.IsGenericTypeDefinition
                && type != typeof(Transform) && type.GetConstructor(Type.EmptyTypes) != null)
            .ToLookup(static type => type.Name, StringComparer.Ordinal);
    }
}
