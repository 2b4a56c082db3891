/*
 * Lets two happenings befall a player, one shortly after the other, while he is busy, and fails
 * when that throws. A theory names a few such pairs. The endurance test draws many from a seed,
 * groups them by the room of their moment and plays each group on a crossing of its own, several
 * groups at once. Pairs hold names, which are looked up only in Play, so a reported pair can be
 * copied into the theory.
 */
using System.Collections.Concurrent;

namespace Tarnwick.Tests;

/// <summary>While one thing happens to a player, another does, whatever he is doing. Afterwards he goes on as ever.</summary>
public sealed class TwoAtOnceTests
{
    /// <summary>Tried in a run. The same seed tries the same ones.</summary>
    private static readonly int Count = int.Parse(Environment.GetEnvironmentVariable("PAIRS") ?? "1000");
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("PAIRS_SEED") ?? "1");

    /// <param name="after">Frames from the beginning of the first to the second.</param>
    [Theory]
    [InlineData("hides", "is in a film of another camera", "finds things", 13)]
    [InlineData("watches cameras", "is put into a car", "is saved", 30)]
    [InlineData("plays the piano", "is put into a car", "finds things", 21)]
    [InlineData("fires the launcher", "opens his bag", "lets go and takes again", 14)]
    [InlineData("fires the rifle", "has another gravity", "is saved and loaded", 47)]
    public void HeGoesOn(string doing, string first, string second, int after)
    {
        using var crossing = new Crossing(Moments.Find(doing).Room, canSave: true);
        Play(crossing, (doing, first, second, after));
    }

    [Fact, Trait("Kind", "Endurance")]
    public void HeGoesOnWhateverItWas()
    {
        var random = new Random(Seed);
        List<(string Doing, string First, string Second, int After)> pairs = [];
        for (int i = 0; i < Count; i++)
        {
            // Drawn on one thread before the parallel part, since Random isn't thread-safe and the
            // seed fixes only the order of draws. After runs from 1 to 59.
            pairs.Add((Pick(Moments.All).Name, Pick(Happenings.Meanwhile).Name, Pick(Happenings.Meanwhile).Name, random.Next(1, 60)));
        }

        ConcurrentQueue<string> failures = [];
        // NoBuffering gives a free worker one room at a time, not a chunk of them.
        Parallel.ForEach(Partitioner.Create(
            pairs.GroupBy(static pair => Moments.Find(pair.Doing).Room), EnumerablePartitionerOptions.NoBuffering), group =>
        {
            using var crossing = new Crossing(group.Key, canSave: true);
            foreach ((string, string, string, int) pair in group)
            {
                if (Record.Exception(() => Play(crossing, pair)) is { } failure)
                {
                    failures.Enqueue($"{pair}: {failure}");
                }

                // Also reached after a failure, because Record.Exception has caught it: the next
                // pair uses the same crossing.
                crossing.Renew();
            }
        });
        Assert.True(failures.IsEmpty, string.Join("\n\n", failures));

        T Pick<T>(T[] all) => all[random.Next(all.Length)];
    }

    private static void Play(Crossing crossing, (string Doing, string First, string Second, int After) pair) =>
        crossing.Play(Moments.Find(pair.Doing), Find(pair.First), Find(pair.Second), pair.After);

    private static Happening Find(string name) => Array.Find(Happenings.Meanwhile, one => one.Name == name)!;
}
