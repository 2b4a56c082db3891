using System.Collections.Concurrent;
using System.Globalization;
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>
/// A loaded game is the game that was saved, whatever somebody had done. <c>SAVED=1000 ./test --filter SavedByChance</c> tries a thousand
/// games; with <c>SAVED_SEED=17 SAVED=1</c> only that one.
/// </summary>
public sealed class SavedByChanceTests(ITestOutputHelper output)
{
    private static readonly int Count = int.Parse(Environment.GetEnvironmentVariable("SAVED") ?? "40", CultureInfo.InvariantCulture);
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("SAVED_SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>What fails goes to this file at once, so that a run that was ended early still tells something.</summary>
    private static readonly string? Diary = Environment.GetEnvironmentVariable("TOLD_DIARY");

    [Fact, Trait("Kind", "Endurance")]
    public void ALoadedGameStandsWhereTheOtherOneStands()
    {
        ConcurrentQueue<string> failures = [];
        int played = 0;
        Parallel.ForEach(Partitioner.Create(Enumerable.Range(Seed, Count), EnumerablePartitionerOptions.NoBuffering), seed =>
        {
            ChanceGame game = ChanceGame.From(seed);
            if (Play(game) is not { } result)
            {
                return;
            }

            Interlocked.Increment(ref played);
            if (result.Found.Count > 0)
            {
                string failure = Tell(seed, game, result.Found[0]);
                failures.Enqueue(failure);
                if (Diary != null)
                {
                    lock (Diary)
                    {
                        File.AppendAllText(Diary, $"{failure}\n");
                    }
                }
            }
        });
        output.WriteLine($"{played} of {Count} could be saved");
        Assert.True(played > Count / 3 && failures.IsEmpty, string.Join("\n\n", failures));
    }

    /// <summary>With as few deeds as still end in this difference.</summary>
    private static string Tell(int seed, ChanceGame game, SceneReading.Difference difference)
    {
        string story = "";
        for (int i = game.Deeds.Length; i >= 0; i--)
        {
            ChanceGame shorter = i == game.Deeds.Length ? game : game with { Deeds = [.. game.Deeds[..i], .. game.Deeds[(i + 1)..]] };
            if (Play(shorter) is { } result
                && result.Found.Exists(one => (one.Path, one.Kind) == (difference.Path, difference.Kind)))
            {
                (game, story) = (shorter, $"{result.Story}, then {game.Pause} frames, saved: {string.Join("; ", result.Found.Take(4))}");
            }
        }

        return $"seed {seed}, {string.Join(" and ", game.Rooms)}: {story}";
    }

    /// <summary>Null where the game can't be saved. What complains without being saved is the matter of other tests.</summary>
    private static (List<SceneReading.Difference> Found, string Story)? Play(ChanceGame game)
    {
        try
        {
            return game.Play();
        }
        catch (Exception)
        {
            return null;
        }
    }
}
