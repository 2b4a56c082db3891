namespace Tarnwick.Engine;

/// <summary>The levels and rooms by their names, and those that the project lists by their places in it, too.</summary>
public sealed class LevelName : INames
{
    private LevelName() { }

    public static string Kind => "level";

    public static IEnumerable<string> In(NameScope place) =>
        ContentFiles.Names(place.Scene.Options.ContentFolder, "levels")
            .Concat(Enumerable.Range(0, place.Scene.Project.Levels.Count).Select(static i => $"{i}"));
}
