namespace Tarnwick.Tests;

/// <summary>The levels of the game, in the order in which they are played.</summary>
public static class Chapters
{
    public static readonly string[] Names = ["training-ground", "stolen-light", "long-road", "the-lake", "old-station", "homeward"];

    public static TheoryData<string> All => [.. Names];
}
