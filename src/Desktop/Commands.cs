/*
 * Carries out one command-line task and turns its outcome into an exit code: 0 for success, 1 for
 * failure. Run picks the first option that is set, and hands a new scene to those tasks that need
 * one. The tasks print their results to the console, and some also write files. With null from Run
 * the caller knows that no task was asked for and can go on.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Desktop;

/// <summary>What <c>./play</c> does for authors, without a window.</summary>
internal static class Commands
{
    /// <summary>Runs the command that was asked for and returns the program's exit code; null if there was none.</summary>
    public static int? Run(StartOptions options)
    {
        // A local function, so that a scene is only made in the arm that is chosen; help and the
        // component page do without.
        Scene scene() => new(new SceneOptions { ContentFolder = options.Content });
        return options switch
        {
            { Help: true } => Help(),
            { Check: true } => Check(scene()),
            { Components: true } => ListComponents(),
            { ModelToBuild: { } model } => BuildPlayer(scene(), model, options.Bones),
            { LevelToDraw: { } level } => DrawMap(scene(), level),
            _ => null,
        };
    }

    private static int Help()
    {
        Console.WriteLine(StartOptions.Usage);
        return 0;
    }

    private static int ListComponents()
    {
        // The page lands beside the folder that FindFolder returns, even if the options name
        // another content folder.
        string page = Path.GetFullPath(Path.Combine(ContentFiles.FindFolder(), "../docs/components.md"));
        File.WriteAllText(page, ComponentPage.Describe(typeof(gameManager).Assembly));
        Console.WriteLine($"{page} is written.");
        return 0;
    }

    private static int BuildPlayer(Scene scene, string model, string bones)
    {
        var builder = new buildPlayer(scene);
        string? template = builder.buildCharacter(model, out string problem, bones);
        Console.WriteLine(template == null ? problem
            : $"Built. In a level the template \"{template}\" stands in place of \"game\", "
                + $"\"{template.Replace("game-", "guard-", StringComparison.Ordinal)}\" in place of \"guard\", and so with \"ally\" and \"dummy\".");
        // Stands outside the success case, so substituted bones are also listed when the build
        // failed, where they may help to explain why.
        if (builder.otherNames.Length > 0)
        {
            Console.WriteLine($"These bones were taken for those: {builder.otherNames}.");
        }

        return template == null ? 1 : 0;
    }

    private static int DrawMap(Scene scene, string level)
    {
        string? done = new drawMap(scene).draw(level, out string problem);
        Console.WriteLine(done ?? problem);
        return done == null ? 1 : 0;
    }

    private static int Check(Scene scene)
    {
        LevelSchema.Write(scene);
        List<DataProblem> problems = [.. ContentCheck.Run(scene)];
        if (problems.Count == 0)
        {
            // Maps are only compared once the content has no other problems. The suggested command
            // repeats the content folder if it isn't the default one, so that it works when
            // pasted.
            string content = scene.Options.ContentFolder, where = content == ContentFiles.FindFolder() ? "" : $" --content {content}";
            problems.AddRange(new drawMap(scene).findOutdated().Select(level => new DataProblem(
                ContentFiles.Shown(content, $"templates/maps/map-of-{level}.json"), 1, "",
                $"{level} has changed since: ./play --draw-map {level}{where}")));
        }

        // What is missing in many places is one thing to mend, and comes first.
        foreach (IGrouping<string, DataProblem> cause in problems.GroupBy(static problem => problem.Text)
            .OrderByDescending(static cause => cause.Count()))
        {
            // The first case is printed whole, the rest as places only. With texts A, B, B the
            // output is B in full, one "also" line, then A, and the sum below says 3, since it
            // counts cases and not causes.
            Console.WriteLine(cause.First());
            foreach (DataProblem other in cause.Skip(1))
            {
                Console.WriteLine($"    also {other.File}:{other.Line}");
            }
        }

        Console.WriteLine(
            problems.Count == 0 ? $"All {ContentCheck.Levels(scene).Count()} levels are fine." : $"{problems.Count} to mend.");
        return problems.Count == 0 ? 0 : 1;
    }
}
