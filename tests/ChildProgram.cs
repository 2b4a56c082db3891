/*
 * Lets the test assembly double as a program. Start launches dotnet on the assembly's own file,
 * and in that new process Main matches the arguments against list patterns: the first names the
 * mode, the rest are its settings. Anything that fits no pattern ends with exit code 2.
 */
using System.Diagnostics;

namespace Tarnwick.Tests;

/// <summary>Runs this assembly as a program of its own, for tests that end one by force or need its memory for themselves.</summary>
internal static class ChildProgram
{
    /// <summary>
    /// Standard output is redirected, so the caller can read the results; standard error is not, so
    /// messages there stay out of them.
    /// </summary>
    public static Process Start(params string[] arguments) => Process.Start(
        new ProcessStartInfo("dotnet", ["exec", typeof(ChildProgram).Assembly.Location, .. arguments])
        {
            RedirectStandardOutput = true,
        })!;

    private static int Main(string[] arguments)
    {
        switch (arguments)
        {
            case [nameof(EndlessWriter), var path, var first]:
                EndlessWriter.Run(path, int.Parse(first));
                return 0;
            case [nameof(RandomPlayer), var seed, var level, .. var lengths]:
                using (var player = new RandomPlayer(int.Parse(seed), level))
                {
                    player.SeeAllLevels();
                    foreach (string seconds in lengths)
                    {
                        // One process measures after each length in turn, so a later line of
                        // output includes the play before it.
                        player.Play(double.Parse(seconds));
                        (long bytes, int levels) = player.MeasureMemory();
                        Console.WriteLine($"{bytes} {levels}");
                        Console.Error.WriteLine(player.Deeds);
                    }
                }

                return 0;
            case [nameof(EndlessSaver), var folder, var first]:
                EndlessSaver.Run(folder, int.Parse(first));
                return 0;
            default:
                Console.Error.WriteLine("Run ./test for the tests.");
                return 2;
        }
    }
}
