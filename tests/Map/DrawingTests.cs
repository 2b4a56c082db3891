/*
 * Has drawMap describe levels as JSON text and measures what comes back: areas of outlines, kinds
 * of details and their order, and the number of separate pieces of land. Levels come either by
 * name, through Draw, or from object lists written in the tests, whose scene is handed to describe
 * under the name "page". Parts, Points and Area lead from a floor to its mapTileBuilder entries,
 * from there to corners, and from corners to an area. The tests that call draw instead work on
 * level files in a content folder of their own, because draw changes files.
 */
using System.Text.Json;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Maps that are drawn from a level's own ground and walls.</summary>
public sealed class DrawingTests
{
    /// <summary>
    /// JsonDocument refuses comments and a comma after the last item unless it is told otherwise,
    /// and a described map may hold both.
    /// </summary>
    private static readonly JsonDocumentOptions Relaxed = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    [Fact]
    public void AHouseHasItsRoomsFloorByFloorWithWhatStandsInThem()
    {
        JsonElement[] floors = Draw("map");
        Assert.Equal(2, floors.Length);

        // The hall, without its stairs, and the store: the door between them parts them. Walls are 0.4 and 0.3 m thick.
        JsonElement[] rooms = Parts(floors[0]);
        Assert.Equal(2, rooms.Length);
        // Sorted by size, so the checks don't depend on the order in which the rooms are written.
        float[] areas = [.. rooms.Select(room => Area(Points(room.GetProperty("outline")))).Order()];
        // The last number is a tolerance: 106 to 118 passes for the smaller room, and 112 to 124
        // for the larger.
        Assert.Equal(112f, areas[0], 6f);
        Assert.Equal(118f, areas[1], 6f);
        // A room with nothing in it may lack the "details" key, and GetProperty would throw there,
        // hence TryGetProperty. Single also proves that the other room has none.
        JsonElement chest = Assert.Single(rooms, room => room.TryGetProperty("details", out _)).GetProperty("details")[0];
        // This is the first corner of the chest's drawing, not its middle, so it has to lie a
        // little way off (5, 3) but not far.
        Assert.InRange(Vector2.Distance(Points(chest.GetProperty("points"))[0], new Vector2(5f, 3f)), 0.3f, 1.2f);

        // The loft with the last steps to it, not the tops of the walls around the house.
        JsonElement loft = Assert.Single(Parts(floors[1]));
        Assert.InRange(Area(Points(loft.GetProperty("outline"))), 85f, 110f);
    }

    [Fact]
    public void OpenCountryHasWatersWaysAndTreesWithinItsBorder()
    {
        // Two claims in one: the level has a single floor, and its land is a single piece.
        JsonElement country = Assert.Single(Parts(Assert.Single(Draw("training-ground"))));
        Vector2[] border = Points(country.GetProperty("outline"));
        // A corner's length is its distance from the origin, so the whole border has to run
        // between 40 and 52 m from there.
        Assert.All(border, corner => Assert.InRange(corner.Length(), 40f, 52f));
        string[] kinds = [.. country.GetProperty("details").EnumerateArray().Select(detail => detail.GetProperty("kind").GetString()!)];
        Assert.Single(kinds, "water");
        Assert.All(["way", "tree", "contour", "terrace", "wall"], kind => Assert.Contains(kind, kinds));
        // What comes later in the list is printed over what comes earlier, so the last way has to
        // precede the first wall. The line above has shown that both exist; otherwise an index of
        // -1 could let this pass without any way.
        Assert.True(Array.LastIndexOf(kinds, "way") < Array.IndexOf(kinds, "wall"), "ways would be printed over walls");
    }

    /// <summary>A lake reaches under the whole land and beyond it, and a wall round a yard isn't as wide as the yard.</summary>
    [Fact]
    public void NeitherWaterNorAYardIsAWall()
    {
        using var game = TestGame.FromObjects("""
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -20] } } },
            { "name": "Land", "Landscape": { "size": [80, 80], "waves": 0, "places": [{ "at": [0, 14], "size": [20, 10], "height": -2.5, "slope": 6 }] } },
            { "template": "lake", "position": [0, -0.8, 0] },
            { "name": "Wall", "stand": [0, 0, -15], "repeat": { "count": 2, "step": [0, 0, 10] }, "solid": { "size": [10.4, 3, 0.8] } },
            { "name": "Side", "stand": [-5, 0, -10], "repeat": { "count": 2, "step": [10, 0, 0] }, "solid": { "size": [0.8, 3, 10.4] } },
            """);
        string map = new drawMap(game.Scene).describe("page")!;
        JsonElement country = Parts(JsonDocument.Parse(map, Relaxed).RootElement.GetProperty("children")[0])[0];
        // Terraces count too, so a yard that was filled in under either kind would be noticed.
        JsonElement[] walls = [.. country.GetProperty("details").EnumerateArray().Where(
            static detail => detail.GetProperty("kind").GetString() is "wall" or "terrace")];
        // Four pieces of 10.4 by 0.8 m cover about 32 m² of ground, less than their sum of 33.3
        // because they overlap at the corners. The yard between them has some 85 m² more, so a
        // filled yard would go far beyond 60.
        Assert.InRange(walls.Sum(static wall => Area(Points(wall.GetProperty("points")))), 20f, 60f);
    }

    /// <summary>A rock in the sea, and ground to which a plate throws players.</summary>
    [Theory]
    [InlineData("""
        { "name": "Land", "Landscape": { "size": [40, 40], "waves": 0 } },
        { "template": "lake", "position": [0, -0.5, 0] }, { "name": "Rock", "position": [34, -1, 0], "solid": { "size": [6, 3, 6] } },
        """)]
    [InlineData("""
        { "name": "Floor", "position": [0, -0.1, 0], "solid": { "size": [12, 0.2, 12] } },
        { "name": "Beyond", "position": [0, -0.1, 26], "solid": { "size": [8, 0.2, 8] } }, { "name": "There", "position": [0, 0.5, 26] },
        { "template": "jump-plate", "position": [0, 0, 4], "jumpPlatform": { "targetPosition": "There" } },
        """)]
    public void GroundThatLiesApartIsOnTheMap(string land)
    {
        using var game = TestGame.FromObjects($"{{ \"template\": \"game\" }}, {land}");
        string map = new drawMap(game.Scene).describe("page")!;
        // In the second level, for example, the floor ends at z = 6 and the ground beyond begins
        // at z = 22. The 16 m between them must neither join the two nor drop the farther one.
        Assert.Equal(2, Parts(JsonDocument.Parse(map, Relaxed).RootElement.GetProperty("children")[0]).Length);
    }

    /// <summary>One over the other: cut apart, the island would have a shore from its pond to the sea.</summary>
    [Fact]
    public void AnIslandIsWholeAndItsPondLiesOnIt()
    {
        using var game = TestGame.FromObjects("""
            { "template": "game", "inside": { "Players/Player": { "position": [0, 4, -12] } } },
            { "name": "Land", "Landscape": { "size": [90, 90], "waves": 0,
              "places": [{ "at": [0, 0], "size": [40, 40], "height": 4, "slope": 4 }, { "at": [0, 0], "size": [6, 6], "height": 0, "slope": 3 }] } },
            { "template": "lake", "position": [0, 2, 0] },
            """);
        string map = new drawMap(game.Scene).describe("page")!;
        JsonElement country = Assert.Single(Parts(JsonDocument.Parse(map, Relaxed).RootElement.GetProperty("children")[0]));
        JsonElement[] details = [.. country.GetProperty("details").EnumerateArray()];
        // The land measures 90 by 90 m, which is 8100 m²: the outline goes round all of it, sea
        // included, and the island is a detail within.
        Assert.InRange(Area(Points(country.GetProperty("outline"))), 7000f, 9000f);
        // The island's place of 40 by 40 m has 1600 m² and the pond's of 6 by 6 m has 36. The
        // ranges leave room for the slopes, on which the shores lie.
        Assert.InRange(AreaOf("land"), 1200f, 2600f);
        Assert.InRange(AreaOf("pond"), 20f, 200f);

        // Single fails if there is none of a kind or more than one, so an island drawn in two
        // pieces is caught before its area is measured.
        float AreaOf(string kind) =>
            Area(Points(Assert.Single(details, detail => detail.GetProperty("kind").GetString() == kind).GetProperty("points")));
    }

    /// <summary>A path as narrow as the top of a wall, land on which nobody stands, and an island no wider than its own shore.</summary>
    [Theory]
    [InlineData(false, """{ "template": "game" }, { "name": "Path", "stand": [0, -0.2, 0], "solid": { "size": [0.7, 0.2, 30] } },""")]
    [InlineData(false, """{ "name": "Land", "Landscape": { "size": [40, 40], "waves": 0 } },""")]
    [InlineData(true, """{ "template": "game" }, { "name": "Island", "Landscape": { "size": [14, 14], "waves": 0 } },""")]
    public void LittleLandHasAMapIfSomebodyCanWalkThere(bool isDrawn, string level)
    {
        using var game = TestGame.FromObjects(level);
        // Where there is nothing worth drawing, describe gives null and not an empty map. The path
        // 0.7 m wide and the land without the game template end so, while the island of 14 by 14 m
        // with it gets a map.
        Assert.Equal(isDrawn, new drawMap(game.Scene).describe("page") != null);
    }

    /// <summary>However it is written, and whatever its comments say.</summary>
    [Theory]
    [InlineData("""{"objects":[ITEMS]}""")]
    [InlineData("""
        // Begins with "objects": [ and goes on.
        {
          "templates": { "hut": { "name": "objects", "children": [ { "name": "\"objects\": [" } ] } },
          /* "template": "map-of-elsewhere" */
          "objects": [
            ITEMS
          ],
        }
        """)]
    public void ALevelUsesItsNewMap(string level)
    {
        // Put in place of ITEMS in both layouts. The second one has the word "objects" in a
        // comment, in a name and in a nested string, and a map's name in a comment; none of these
        // may be taken for the real list or the real map.
        const string Items = """{ "template": "game" }, { "name": "Land", "Landscape": { "size": [40, 40], "waves": 0 } }""";
        using var game = new TestGame(("levels/yard.json", level.Replace("ITEMS", Items, StringComparison.Ordinal)));
        string own = game.Scene.Options.ContentFolder, shared = ContentFiles.FindFolder();
        foreach (string part in Directory.EnumerateFileSystemEntries(shared).Select(Path.GetFileName)
            .Where(static part => part is not ("levels" or "templates"))!)
        {
            // Links spare copying the content. Levels and templates are left out, because what is
            // written through a link would land in the shared folder.
            File.CreateSymbolicLink(Path.Combine(own, part), Path.Combine(shared, part));
        }

        // The map is written among them.
        foreach (string template in Directory.EnumerateFiles(Path.Combine(shared, "templates"), "*", SearchOption.AllDirectories))
        {
            // The path relative to the shared folder keeps subfolders as they are, so templates
            // are found under the same names.
            string copy = Path.Combine(own, Path.GetRelativePath(shared, template));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(template, copy);
        }

        // The first drawing also enters the map in the level's file, and the message says so. The
        // second one below finds it entered, and its message ends with the map's file name.
        Assert.EndsWith("The level uses it from now on.", new drawMap(game.Scene).draw("yard", out _));
        // Loaded only after drawing, so that the scene reads the level's changed text.
        game.Scene.LoadLevel("yard");
        Assert.NotNull(game.Scene.FindPath("map-of-yard"));
        Assert.EndsWith("map-of-yard.json.", new drawMap(game.Scene).draw("yard", out _));

        // A copy is told to draw the original's as long as it has the same land, and then gets a map of its own.
        string written = File.ReadAllText(Path.Combine(own, "levels/yard.json"));
        File.WriteAllText(Path.Combine(own, "levels/court.json"), written);
        Assert.Null(new drawMap(game.Scene).draw("court", out string problem));
        Assert.Equal("court shows the map of yard: draw that one.", problem);
        // The copied text still names yard's map, but its land is now 60 by 30 m instead of 40 by
        // 40. That difference alone turns the refusal above into a map of its own.
        File.WriteAllText(Path.Combine(own, "levels/court.json"), written.Replace("[40, 40]", "[60, 30]", StringComparison.Ordinal));
        Assert.EndsWith("The level uses it from now on.", new drawMap(game.Scene).draw("court", out _));
        game.Scene.LoadLevel("court");
        Assert.NotNull(game.Scene.FindPath("map-of-court"));
    }

    [Fact]
    public void ALevelWithAMistakeIsNotDrawnAndSaysWhy()
    {
        using var game = new TestGame(("levels/yard.json", """{ "objects": [ { "template": "no-such-thing" } ] }"""));
        // Needs a value here: the compiler doesn't count an assignment inside a lambda, so problem
        // couldn't be read after ExpectError without it.
        string problem = "";
        game.ExpectError("no-such-thing", () => Assert.Null(new drawMap(game.Scene).draw("yard", out problem)));
        Assert.Contains("content/levels/yard.json:1", problem);
    }

    private static JsonElement[] Draw(string level)
    {
        using var folder = new TemporaryFolder();
        string map = new drawMap(new Scene(new SceneOptions { DataFolder = folder.Path, IsDeterministic = true })).describe(level)!;
        // The elements go on reading from their JsonDocument, so it isn't disposed here; after
        // that they would throw.
        return [.. JsonDocument.Parse(map, Relaxed).RootElement.GetProperty("children").EnumerateArray()];
    }

    private static JsonElement[] Parts(JsonElement floor) =>
        [.. floor.GetProperty("children").EnumerateArray().Select(part => part.GetProperty("mapTileBuilder"))];

    private static Vector2[] Points(JsonElement list) =>
        [.. list.EnumerateArray().Select(point => new Vector2(point[0].GetSingle(), point[1].GetSingle()))];

    /// <summary>
    /// The sign of the area depends on which way round the corners run, so it is dropped.
    /// </summary>
    private static float Area(Vector2[] outline) => MathF.Abs(new Triangulator(outline).Area());
}
