/*
 * Plays the room "surfaces" and watches which clips sound and how many marks lie about while
 * somebody walks, or while the room's own guns fire. Sounds are gathered by looking at the playing
 * voices frame by frame, with the voice's number or the kind of ground telling them apart. Marks
 * are counted in the Marks components below "Decal Parent" and "Foot Prints Parent". One test
 * leaves the room aside and shoots rays at a vehicle instead.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room "surfaces": grounds to walk over, walls that are shot at.</summary>
public sealed class SurfaceTests
{
    private const string Player = "Game/Players/Player 1";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void StepsSoundLikeTheGroundAndNoTwoInARowAlike(bool isFirstPerson)
    {
        using var game = TestGame.Load("surfaces");
        game.Run(0.5);
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        List<string> heard = [];
        // A voice is seen again in each frame while it sounds. Its number is kept here, so that
        // one step is heard once.
        HashSet<long> known = [];
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.1);
        Assert.True(isFirstPerson || !game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name.StartsWith("step-")),
            "no foot has come down yet");
        game.RunUntil(() =>
        {
            foreach (AudioVoice voice in game.Scene.Audio.Voices)
            {
                if (known.Add(voice.Number) && voice.Clip.Name.StartsWith("step-"))
                {
                    heard.Add(voice.Clip.Name);
                }
            }

            return game[$"{Player}/Character"].Transform.Position.Z > 6.5f;
        });

        // The second piece of a clip's name is its ground: a name that begins with "step-wood"
        // gives "wood".
        string[] grounds = [.. heard.Select(static name => name.Split('-')[1])];
        // Only neighbours that are equal fall together, so stone, stone, wood becomes stone, wood.
        // The stone at the end stays, as it follows water.
        Assert.Equal(["stone", "wood", "metal", "grass", "sand", "water", "stone"],
            grounds.Where((ground, i) => i == 0 || grounds[i - 1] != ground));
        Assert.InRange(heard.Count, 9, 32);
        // Each step is paired with the one before it. Whole clip names are compared, so two steps
        // on the same ground must differ as well.
        Assert.All(heard.Skip(1).Zip(heard), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.InRange(game.Get<Marks>("Foot Prints Parent/footprint").Count, 1, 8);
    }

    /// <summary>Where he doesn't get on, no steps are heard.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyHearsHimselfWalkAgainstAWall(bool isFirstPerson)
    {
        using var game = TestGame.Load("surfaces");
        game.Run(0.5);
        if (isFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        Transform walker = game[$"{Player}/Character"].Transform;
        // The wall's centre is 2.5 ahead and it is 0.4 thick, so he has about 2.3 to walk before
        // he meets it.
        game.Scene.Wall(walker.Position + (walker.Forward * 2.5f) + Vector3.UnitY, new Vector3(6f, 3f, 0.4f));
        HashSet<long> way = [], wall = [];
        game.Scene.Input.Press(KeyCode.W);
        // The first 100 frames are the way to the wall, the other 150 are spent pushing against
        // it.
        for (int i = 0; i < 250; i++)
        {
            game.Frames(1);
            (i < 100 ? way : wall).UnionWith(game.Scene.Audio.Voices
                .Where(static voice => voice.Clip.Name.StartsWith("step-", StringComparison.Ordinal)).Select(static voice => voice.Number));
        }

        // A step from the way may still sound when the second part begins. Without its number,
        // only voices that started at the wall are left.
        wall.ExceptWith(way);
        // Without this, a walker who makes no sound at all would pass.
        Assert.True(way.Count > 0);
        Assert.Empty(wall);
    }

    [Fact]
    public void ShotsLeaveMarksAndShootingOnMakesNoNewObjects()
    {
        using var game = TestGame.Load("surfaces");
        game.Run(2.5);
        SceneObject effects = game["Decal Parent"];
        List<Marks> holes = [];
        effects.GetInChildren(holes);
        // The test itself presses no trigger: these holes come from what the room does by itself
        // in 2.5 seconds.
        Assert.InRange(holes.Sum(static kind => kind.Count), 5, 10);
        game.Run(30);
        // The count is taken after a long time of shooting, when each kind of mark has its object.
        // From then on new holes must go into the objects that are there.
        int objects = effects.Transform.ChildCount;
        game.Run(30);
        Assert.Equal(objects, effects.Transform.ChildCount);

        // What is gone takes its marks with it.
        int before = holes.Sum(static kind => kind.Count);
        game["Wooden Wall"].DestroyNow();
        Assert.True(holes.Sum(static kind => kind.Count) < before);
    }

    /// <summary>
    /// A shot sounds like what it meets, also where a landscape's ground changes; doors lose their marks with themselves.
    /// </summary>
    [Fact]
    public void DoorsAndMeadowsAnswerShotsToo()
    {
        using var game = TestGame.Load("surfaces");
        HashSet<string> heard = [];
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            heard.UnionWith(game.Scene.Audio.Voices.Where(static voice => voice.Clip.Name.StartsWith("hit-"))
                .Select(static voice => voice.Clip.Name.Split('-')[1]));
        }

        // The first set must be contained in the second, so other sounds may be heard besides
        // these five.
        Assert.Superset(new HashSet<string> { "wood", "stone", "metal", "grass", "sand" }, heard);
        Marks holes = game["Decal Parent"].GetInChildren<Marks>()!;
        int before = holes.Count;
        game["Door"].DestroyNow();
        Assert.True(holes.Count < before);
    }

    /// <summary>What shots meet of a vehicle is coarser than what one sees: no hole hangs in the air beside it.</summary>
    [Theory]
    [InlineData("the cabin's side", 3f, 0.6f, 0.4f, -1f, 0f, 0f, 1)]
    [InlineData("between the skids", 0f, 0.1f, 3f, 0f, 0f, -1f, 0)]
    [InlineData("beside the thin arm", 1f, 3f, -0.42f, 0f, -1f, 0f, 0)]
    public void AVehicleHasHolesWhereOneSeesIt(string where, float x, float y, float z, float wayX, float wayY, float wayZ, int count)
    {
        using var game = TestGame.FromObjects(
            """{ "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "flyer" }""");
        game.Run(1);
        Transform flyer = game["Flyer"].Transform;
        // Point and direction are given in the flyer's own space and turned into the world's, so
        // the cases hold wherever the template puts it.
        Vector3 way = flyer.ToWorldDirection(new(wayX, wayY, wayZ));
        Assert.True(game.Scene.Physics.Look(flyer.ToWorldPoint(new(x, y, z)), way, out RayHit hit, 5f), where);
        // The ray has to meet the vehicle even in the cases that expect no hole. Otherwise a plain
        // miss would pass for a hole left out.
        Assert.Equal(flyer, hit.Transform);
        decalManager.setScorch(Rotation.Look(way, Vector3.One), game.Scene.Templates.Find("scorch-mark")!, hit, hit.Object);
        // Where no mark was ever made there may be no "Decal Parent" to find, and that counts as
        // 0.
        Assert.Equal(count, game.Scene.FindPath("Decal Parent")?.GetInChildren<Marks>()?.Count ?? 0);
    }

    [Fact]
    public void AsManyFootprintsStayAsTheLevelSays()
    {
        using var game = TestGame.Load("surfaces");
        // Removal by time and fading are switched off below, so the maximum of 10 is the only
        // thing left that limits the prints.
        footStepManager steps = game.Scene.Find<footStepManager>()!;
        (steps.useFootPrintMaxAmount, steps.footPrintMaxAmount) = (true, 10);
        (steps.removeFootPrintsInTime, steps.vanishFootPrints) = (false, false);
        game.Run(0.5);
        // Each round starts from the same place and walks for 1.2 seconds, to leave more prints in
        // all than the 10 that may stay.
        for (int way = 0; way < 5; way++)
        {
            // Along the sand.
            game[$"{Player}/Character"].Transform.Position = new Vector3(-2.5f, 0.05f, 1f);
            game.Hold(1.2, KeyCode.D);
        }

        Assert.Equal(10, game.Get<Marks>("Foot Prints Parent/footprint").Count);
    }
}
