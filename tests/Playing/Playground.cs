/*
 * Holds the levels in which RandomPlayer plays, with what it needs to play and to judge each. The
 * player looks up its level once with Of, moves to a station drawn at random from time to time,
 * and fails when it ends up outside the half sizes, which count both ways from the origin. At each
 * rest it goes through the needs: one whose step isn't complete yet must still have something in
 * AnyOf that exists.
 */
namespace Tarnwick.Tests;

/// <summary>A level for random play.</summary>
/// <param name="Stations">Places that one would need luck to reach: the game goes on there now and then.</param>
/// <param name="HalfWidth">Metres from the middle to the end of the world.</param>
/// <param name="Needs">What it can't be won without.</param>
internal sealed record Playground(string Level, float HalfWidth, float HalfLength, Vector3[] Stations, Playground.Need[] Needs)
{
    /// <summary>
    /// Names within one need are alternatives, while several needs with the same step must all
    /// hold. So "Bridge" can be done as long as one of its three cars is left, but "Beacon" is lost
    /// as soon as either the bulb or the battery is gone.
    /// </summary>
    private static readonly Playground[] All =
    [
        new("training-ground", 66f, 66f,
        [
            new(0f, 1.6f, -38f), new(-27f, 6.1f, 12f), new(-21f, 6.1f, 20.4f),
            new(-6.9f, 7f, 23.6f), new(-0.6f, 7.8f, 27.6f), new(9f, 9.1f, 30f),
            new(24f, 9.2f, 32f), new(31f, 1.2f, 8f), new(28f, 1f, -14f), new(7f, 1f, -8f),
        ],
        []),
        new("stolen-light", 66f, 92f,
        [
            new(2f, 1.3f, -64.8f), new(-4f, 2.5f, -38f), new(-13.8f, 6.6f, -9f),
            new(8f, 0.7f, -5f), new(3.6f, 0.7f, 0.8f), new(19f, 0.8f, -15f),
            new(14f, 5.2f, 25f), new(8f, 6.4f, 38f), new(0.6f, 1.7f, 33.7f), new(10f, 9.1f, 58f), new(17.2f, 9.1f, 66f),
        ],
        [new("Beacon", "Lamp bulb"), new("Beacon", "Battery")]),
        new("long-road", 129f, 392f,
        [
            new(-1.8f, 24.1f, -340f), new(-5f, 24.1f, -343f), new(30f, 13f, -4f),
            new(36f, 8.2f, 88f), new(58f, 7.7f, 111f), new(6f, 6.2f, 145f),
            new(-30f, 6.2f, 212f), new(-43.6f, 6.2f, 230.4f), new(12f, 2.2f, 338f),
        ],
        [new("Bridge", "Buggy", "Second buggy", "Guards' car"), new("Lake", "Motorbike", "Second motorbike")]),
        new("the-lake", 192f, 198f,
        [
            new(4f, 1.3f, -168f), new(-2f, 1.3f, -172.4f), new(-84f, 0.8f, -50f),
            new(-96f, 1.5f, -50f), new(91.6f, 1.6f, 5f), new(83f, 2.1f, 11f), new(85f, 7.1f, 21.6f),
            new(-10f, 0.4f, 62f),
        ],
        [new("Power", "Hovercraft", "Second hovercraft"), new("Power", "Battery")]),
        new("old-station", 60f, 170f,
        [
            new(2.9f, 0.1f, 13.4f), new(-3f, 0.1f, 9.6f), new(0f, 0.1f, 18f), new(0f, 0.1f, 55.4f),
            new(0f, 0.1f, 63.4f), new(0f, 0.1f, 73f), new(0f, 14.1f, 84f), new(0f, 14.1f, 88.9f),
            new(0f, 12.4f, 104f), new(6.4f, 9.6f, 105f), new(0f, 12.5f, 118.6f),
        ],
        []),
        new("homeward", 129f, 396f,
        [
            new(14f, 23.1f, 266.8f), new(-62.4f, 27.1f, 154f), new(-76f, 27.1f, 157f), new(-34.4f, 36.1f, 8f),
            new(17f, 27.1f, -198f), new(2f, 27.1f, -197f), new(54f, 75.2f, -259f), new(57f, 75f, -255f), new(56f, 21.5f, -252f),
            new(-12f, 23.2f, -370f), new(2f, 24f, -359f),
        ],
        [new("Back", "Flyer", "Second flyer", "Spare flyer")]),
    ];

    /// <summary>
    /// An unknown level gives null in spite of the return type, so a level must have its entry in
    /// All before it can be asked for.
    /// </summary>
    public static Playground Of(string level) => Array.Find(All, ground => ground.Level == level)!;

    /// <summary>One of these vehicles or carried things, until a step of the mission is done.</summary>
    internal sealed record Need(string Step, params string[] AnyOf);
}
