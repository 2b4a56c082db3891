namespace Tarnwick.Engine;

/// <summary>Which patches hang together: those of one island can be reached from each other, links in one direction left aside.</summary>
internal sealed class Islands
{
    public const int None = -1;

    /// <summary>For each patch the number of its island, which is that of one of its patches.</summary>
    private readonly int[] islands;
    private readonly int[] firstOf;
    private readonly int[] next;

    public Islands(int patches, Portal[] portals, int[] firstPortal)
    {
        islands = new int[patches];
        for (int i = 0; i < patches; i++)
        {
            islands[i] = i;
        }

        for (int i = 0; i < patches; i++)
        {
            for (int portal = firstPortal[i]; portal < firstPortal[i + 1]; portal++)
            {
                islands[Root(i)] = Root(portals[portal].To);
            }
        }

        (firstOf, next) = (new int[patches], new int[patches]);
        Array.Fill(firstOf, None);
        for (int i = patches - 1; i >= 0; i--)
        {
            islands[i] = Root(i);
            (next[i], firstOf[islands[i]]) = (firstOf[islands[i]], i);
        }
    }

    public int Of(int patch) => islands[patch];

    /// <summary>The first patch of the island to which this one belongs.</summary>
    public int FirstBeside(int patch) => firstOf[islands[patch]];

    /// <summary>The next patch of the same island, or none.</summary>
    public int After(int patch) => next[patch];

    private int Root(int patch)
    {
        while (islands[patch] != patch)
        {
            patch = islands[patch] = islands[islands[patch]];
        }

        return patch;
    }
}
