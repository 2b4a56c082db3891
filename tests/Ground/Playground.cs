namespace Tarnwick.Tests;

/// <summary>A level for random play.</summary>
/// <param name="Stations">Places that one would need luck to reach: the game goes on there now and then.</param>
/// <param name="HalfWidth">Metres from the middle to the end of the world.</param>
internal sealed record Playground(string Level, float HalfWidth, float HalfLength, Vector3[] Stations)
{
    private static readonly Playground[] All =
    [
        new("training-ground", 66f, 66f,
        [
            new(0f, 1.6f, -38f), new(-27f, 6.1f, 12f), new(-21f, 6.1f, 20.4f), new(-6.9f, 7f, 23.6f), new(-0.6f, 7.8f, 27.6f), new(9f, 9.1f, 30f),
            new(24f, 9.2f, 32f), new(31f, 1.2f, 8f), new(28f, 1f, -14f), new(7f, 1f, -8f),
        ]),
        new("stolen-light", 66f, 92f,
        [
            new(2f, 1.3f, -64.8f), new(-4f, 2.5f, -38f), new(-13.8f, 6.6f, -9f), new(8f, 0.7f, -5f), new(3.6f, 0.7f, 0.8f), new(19f, 0.8f, -15f),
            new(14f, 5.2f, 25f), new(8f, 6.4f, 38f), new(0.6f, 1.7f, 33.7f), new(10f, 9.1f, 58f), new(17.2f, 9.1f, 66f),
        ]),
    ];

    public static Playground Of(string level) => Array.Find(All, ground => ground.Level == level)!;
}
