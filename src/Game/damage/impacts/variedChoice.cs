namespace Tarnwick.Game;

/// <summary>Chance that never gives the same thing twice in a row.</summary>
internal static class variedChoice
{
    /// <param name="last">The number chosen before, or -1.</param>
    public static int Next(RandomSource random, int count, int last) =>
        count < 2 || last < 0 ? random.Range(0, count) : (last + random.Range(1, count)) % count;
}
