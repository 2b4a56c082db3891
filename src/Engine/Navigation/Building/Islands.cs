namespace Tarnwick.Engine;

/// <summary>Finds which patches hang together.</summary>
internal static class Islands
{
    /// <summary>For each patch the number of its island. Links count in both directions.</summary>
    public static int[] Find(int patches, Portal[] portals, int[] firstPortal)
    {
        int[] islands = new int[patches];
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

        for (int i = 0; i < patches; i++)
        {
            islands[i] = Root(i);
        }

        return islands;

        int Root(int patch)
        {
            while (islands[patch] != patch)
            {
                patch = islands[patch] = islands[islands[patch]];
            }

            return patch;
        }
    }
}
