namespace Tarnwick.Engine;

/// <summary>Finds the name that somebody probably meant.</summary>
internal static class Nearest
{
    /// <summary>Letters of a word that says what is meant; shorter ones are part of too many names.</summary>
    private const int Telling = 4;

    /// <summary>Names that are read at a glance.</summary>
    private const int Few = 6;

    /// <summary>"; did you mean `openSpeed`?", or nothing when no name is near.</summary>
    public static string Hint(string written, IEnumerable<string> names) => Ask(Name(written, names));

    /// <summary>
    /// The same for a field, of which somebody may know only a part: `correctCode` for `code`. Where none is near, a few are all named.
    /// </summary>
    public static string HintOfField(string written, string[] names)
    {
        string? meant = Name(written, names)
            ?? names.Where(name => Math.Min(name.Length, written.Length) >= Telling && (Holds(name, written) || Holds(written, name)))
                .MinBy(name => Math.Abs(name.Length - written.Length));
        return meant == null && names.Length is > 0 and <= Few
            ? $", only {string.Join(", ", names.Select(static name => $"`{name}`"))}" : Ask(meant);
    }

    /// <summary>So many of the names, the most similar first.</summary>
    public static IEnumerable<string> Names(string written, IEnumerable<string> names, int count) =>
        names.OrderBy(name => Distance(written, name)).Take(count);

    public static string? Name(string written, IEnumerable<string> names)
    {
        string? best = null;
        int bestDistance = (written.Length / 3) + 2;
        foreach (string name in names)
        {
            int distance = Distance(written.ToLowerInvariant(), name.ToLowerInvariant());
            if (distance < bestDistance)
            {
                bestDistance = distance;
                best = name;
            }
        }

        return best;
    }

    private static string Ask(string? meant) => meant == null ? "" : $"; did you mean `{meant}`?";

    private static bool Holds(string longer, string shorter) => longer.Contains(shorter, StringComparison.OrdinalIgnoreCase);

    /// <summary>How many letters must be added, dropped, changed or swapped with their neighbour.</summary>
    public static int Distance(string a, string b)
    {
        int[,] costs = new int[a.Length + 1, b.Length + 1];
        for (int i = 0; i <= a.Length; i++)
        {
            for (int j = 0; j <= b.Length; j++)
            {
                if (i == 0 || j == 0)
                {
                    costs[i, j] = i + j;
                    continue;
                }

                int change = costs[i - 1, j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1);
                costs[i, j] = Math.Min(change, 1 + Math.Min(costs[i - 1, j], costs[i, j - 1]));
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                {
                    costs[i, j] = Math.Min(costs[i, j], costs[i - 2, j - 2] + 1);
                }
            }
        }

        return costs[a.Length, b.Length];
    }
}
