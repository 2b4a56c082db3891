using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Desktop;

/// <summary>What <c>./play</c> does for authors, without a window.</summary>
internal static class Commands
{
    /// <summary>Runs the command that the arguments name and returns the program's exit code; null if they name none.</summary>
    public static int? Run(string[] arguments) => arguments switch
    {
        ["--check", ..] => Check(),
        ["--build-player", var model, ..] => BuildPlayer(model),
        ["--draw-map", var level, ..] => DrawMap(level),
        ["--help", ..] => Help(),
        _ => null,
    };

    private static int Help()
    {
        Console.WriteLine(StartOptions.Usage);
        return 0;
    }

    private static int BuildPlayer(string model)
    {
        var builder = new buildPlayer(new Scene());
        string? template = builder.buildCharacter(model, out string problem);
        Console.WriteLine(template == null ? problem
            : $"Built. Use \"template\": \"{template}\" in a level in place of \"game\", and \"{template.Replace("game-", "guard-", StringComparison.Ordinal)}\" in place of \"guard\".");
        if (builder.otherNames.Length > 0)
        {
            Console.WriteLine($"These bones were taken for those: {builder.otherNames}.");
        }

        return template == null ? 1 : 0;
    }

    private static int DrawMap(string level)
    {
        string? done = new drawMap(new Scene()).draw(level, out string problem);
        Console.WriteLine(done ?? problem);
        return done == null ? 1 : 0;
    }

    private static int Check()
    {
        var scene = new Scene();
        LevelSchema.Write(scene);
        IReadOnlyList<DataProblem> problems = ContentCheck.Run(scene);

        // What is missing in many places is one thing to mend, and comes first.
        foreach (IGrouping<string, DataProblem> cause in problems.GroupBy(static problem => problem.Text).OrderByDescending(static cause => cause.Count()))
        {
            Console.WriteLine(cause.First());
            foreach (DataProblem other in cause.Skip(1))
            {
                Console.WriteLine($"    also {other.File}:{other.Line}");
            }
        }

        Console.WriteLine(problems.Count == 0 ? $"All {ContentCheck.Levels(scene).Count()} levels are fine." : $"{problems.Count} to mend.");
        return problems.Count == 0 ? 0 : 1;
    }
}
