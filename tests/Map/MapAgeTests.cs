/*
 * Looks up the drawn maps by their file names and asks drawMap whether each level's land has
 * changed since; another test checks the height of a mark set on the map of "homeward".
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Maps that were drawn from a level show the level as it is now.</summary>
public sealed class MapAgeTests
{
    /// <summary>
    /// Cuts the prefix from the file's name: "map-of-yard.json" gives "yard".
    /// </summary>
    public static TheoryData<string> DrawnLevels =>
        [.. Directory.GetFiles(Path.Combine(new SceneOptions().ContentFolder, "templates/maps"), "map-of-*.json")
            .Select(file => Path.GetFileNameWithoutExtension(file)["map-of-".Length..])];

    [Fact]
    public void AMarkLiesOnTheGroundThatTheMapShowsNotOnAnUnseenCeiling()
    {
        using TestGame game = TestGame.Load("homeward");
        game.Run(0.5);
        mapSystem map = game.Scene.Find<mapSystem>()!;
        map.openOrCloseMap(true);
        game.Run(1);
        map.placeMark();
        Assert.InRange(game["Mark_1"].Transform.Position.Y, -5f, 60f);
    }

    [Theory]
    [MemberData(nameof(DrawnLevels))]
    public void NoMapIsOlderThanItsLand(string level)
    {
        using var folder = new TemporaryFolder();
        var drawing = new drawMap(new Scene(new SceneOptions { DataFolder = folder.Path, IsDeterministic = true }));
        // The message names the command that brings the map up to date.
        Assert.False(drawing.isOutdated(level), $"{level} has changed since its map was drawn: ./play --draw-map {level}");
    }
}
