namespace Tarnwick.Game;

/// <summary>A number that is the same in each game, so that a loaded one shows the same person.</summary>
internal static class nameSeed
{
    public static int of(string name)
    {
        uint seed = 2166136261;
        foreach (char letter in name)
        {
            seed = (seed ^ letter) * 16777619;
        }

        return (int)(seed ^ (seed >> 15));
    }
}
