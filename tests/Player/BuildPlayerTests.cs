/*
 * Tests how buildPlayer turns a .glb figure into templates for a player, a guard, a dummy and an
 * ally, and when it refuses to. Each test gets a temporary content folder made of links, mostly
 * puts a ranger.glb beside it, in some cases altered by change, and calls buildCharacter, which
 * returns the name of the game template, or null and a problem text. Tests that look at the result
 * in a scene write a small level, load it and run some frames first. The build must come before
 * the loading, because the level names what was built.
 */
using System.Text;
using System.Text.Json.Nodes;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Making a player of another model.</summary>
public sealed class BuildPlayerTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("figures").FullName;
    private readonly string content;

    public BuildPlayerTests()
    {
        content = Path.Combine(folder, "content");
        foreach (string file in Directory.EnumerateFiles(new SceneOptions().ContentFolder, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(content, Path.GetRelativePath(new SceneOptions().ContentFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            // Links spare the copying, and new files land only in the temporary tree. Writing to a
            // linked name would go through to the shared content, so tests must write under names
            // that are new.
            File.CreateSymbolicLink(target, file);
        }
    }

    /// <summary>
    /// Deleting the tree removes the links and not the files they point to.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void ANewModelWalksAsThePlayer()
    {
        string file = Path.Combine(folder, "ranger.glb");
        File.Copy(Path.Combine(content, "models", "guard.glb"), file);
        Scene scene = Start();
        // The name comes from the file: ranger.glb gives game-ranger, and with it the
        // guard-ranger, dummy-ranger and ally-ranger that the levels here use.
        Assert.Equal("game-ranger", new buildPlayer(scene).buildCharacter(file, out string problem));
        Assert.Equal("", problem);
        File.WriteAllText(Path.Combine(content, "levels", "test.json"), """
            { "objects": [{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } }, { "template": "game-ranger" },
              { "template": "guard-ranger", "name": "Guard", "position": [12, 0, -12] }] }
            """);
        scene.LoadLevel("test");
        Run(scene, 50);
        playerController player = scene.FindPath("Game")!.GetInChildren<playerController>()!;
        Assert.NotNull(scene.FindPath("Guard")!.Get<playerController>()!.getCharacterHumanBone((int)HumanBone.RightHand));
        Assert.NotNull(player.getCharacterHumanBone((int)HumanBone.RightHand));
        Assert.True(player.characterMeshGameObject!.Get<SkinnedRenderer>() != null);
        scene.Input.Press(KeyCode.W);
        Run(scene, 100);
        // The 100 frames of 0.02 s are two seconds of walking.
        Assert.True(player.Transform.Position.Z > 4f, $"only at {player.Transform.Position}");

        // The build has put ranger.glb among the models, so its name is taken and a second build
        // is refused.
        Assert.Null(new buildPlayer(scene).buildCharacter(Path.Combine(content, "models", "ranger.glb"), out problem));
        Assert.Contains("in use already", problem);
    }

    /// <summary>Events of a level name the player, and its people wear what it says.</summary>
    [Fact]
    public void ALevelFindsInTheNewFiguresWhatItFoundInTheUsualOnes()
    {
        Scene scene = StartWithRanger();
        // No assertion reads the switch called Sleep. A wrong path or function in it shows only if
        // it is logged as an error, which StartWithRanger turns into a failure. Ada loses the Body
        // of her template and gets one with the model courier instead.
        File.WriteAllText(Path.Combine(content, "levels", "test.json"), """
            { "objects": [{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } }, { "template": "game-ranger" },
              { "name": "Sleep", "simpleSwitch": { "objectToCallFunctions": ["Game/Players/Player/Character", "health.killCharacter"] } },
              {
                "template": "ally-ranger", "name": "Ada", "position": [12, 0, 12], "inside": { "Body": null },
                "playerController": { "characterMeshGameObject": "Body/courier" }, "children": [{ "name": "Body", "model": "courier" }],
              }] }
            """);
        scene.LoadLevel("test");
        Run(scene, 10);
        List<SkinnedRenderer> figures = [];
        scene.FindPath("Ada")!.GetInChildren(figures);
        // Had the body of the template stayed beside the new one, its name would be in this list
        // too.
        Assert.Equal(["courier"], figures.Select(static figure => figure.Object.Name).Distinct());
    }

    /// <summary>They sleep, and are carried, as others are.</summary>
    [Fact]
    public void OthersHaveTheFigureTooAndAFriendWearsOnlyHisOwn()
    {
        Scene scene = StartWithRanger();
        File.WriteAllText(Path.Combine(content, "levels", "test.json"), """
            { "objects": [{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } }, { "template": "game-ranger" },
              { "template": "guard-ranger", "position": [12, 0, -12] }, { "template": "dummy-ranger", "position": [12, 0, 0] },
              { "template": "ally-ranger", "position": [12, 0, 12] }] }
            """);
        scene.Create("Party").Add<localParty>().count = 2;
        // Loading a level clears away what is not kept, and without the party there would be no
        // second player to look at.
        scene.FindPath("Party")!.KeepBetweenLevels = true;
        scene.LoadLevel("test");
        Run(scene, 10);
        // A guard can be carried and put to sleep, a dummy only carried, an ally only put to
        // sleep. What makes somebody sleep hangs on the head bone, so it is looked for there.
        foreach ((string who, bool isCarried, bool sleeps) in ((string, bool, bool)[])
            [("guard", true, true), ("dummy", true, false), ("ally", false, true)])
        {
            Transform head = scene.FindPath($"{who}-ranger")!.Get<Animator>()!.Bone(HumanBone.Head)!;
            Assert.Equal(sleeps, head.Object.Find("Sleep") != null);
            Assert.Equal(isCarried, scene.FindPath($"{who}-ranger")!.GetInChildren<grabPhysicalObjectSystem>() != null);
        }

        List<SkinnedRenderer> figures = [];
        scene.FindPath("Game/Players/Player 2/Character")!.GetInChildren(figures);
        Assert.Equal(["companion"], figures.Select(static figure => figure.Object.Name).Distinct());
    }

    [Fact]
    public void AGuardThatSomebodyHasWrittenStaysAsHeIs()
    {
        string file = Path.Combine(folder, "ranger.glb"), guard = Path.Combine(content, "templates", "guard-ranger.json");
        File.Copy(Path.Combine(content, "models", "guard.glb"), file);
        // This guard is there before the build. Being refused is not enough: the content is read
        // again at the end, because the build could have written over it before it gave up.
        File.WriteAllText(guard, "{}");
        Assert.Null(new buildPlayer(Start()).buildCharacter(file, out string problem));
        Assert.Contains("guard-ranger.json exists", problem);
        Assert.Equal("{}", File.ReadAllText(guard));
    }

    /// <summary>Some tools let a bone's x lead along it, others its y.</summary>
    [Fact]
    public void AFigureBendsAboutItsOwnSpine()
    {
        string file = Path.Combine(folder, "ranger.glb");
        File.WriteAllBytes(file, turnChest(File.ReadAllBytes(Path.Combine(content, "models", "guard.glb"))));
        Assert.NotNull(new buildPlayer(Start()).buildCharacter(file, out _));
        foreach (string template in new[] { "game-ranger", "guard-ranger" })
        {
            // The turned chest has its x pointing up, so both templates must name x as its up
            // direction. One of them alone would leave either the player or the guards bending
            // about a wrong axis.
            Assert.Contains("\"chestUpVector\": [1, 0, 0]",
                File.ReadAllText(Path.Combine(content, "templates", template + ".json")), StringComparison.Ordinal);
        }
    }

    /// <summary>Body and clothes are two meshes: neither hangs before his own eyes. Some tools count the spine from 01.</summary>
    [Fact]
    public void NobodySeesHisOwnClothesFromInside()
    {
        string file = Path.Combine(folder, "ranger.glb");
        byte[] model = File.ReadAllBytes(Path.Combine(content, "models", "guard.glb"));
        // Only names change here and the tree of bones stays as it is, so the builder has to
        // recognise spine and chest by spine_01 and spine_02.
        model = change(change(model, "Spine", static bone => bone["name"] = "spine_01"), "Chest", static bone => bone["name"] = "spine_02");
        // The node guard is left alone. It is named only because change needs a node that exists;
        // the work is done on the whole document.
        File.WriteAllBytes(file, change(model, "guard", static _ => { }, static document =>
        {
            JsonArray nodes = document["nodes"]!.AsArray();
            // A JsonNode can have only one parent, so the coat has to be a clone. It refers to the
            // same mesh as guard and so becomes a second object of the same shape.
            JsonNode coat = nodes.First(static node => (string?)node!["name"] == "guard")!.DeepClone();
            coat["name"] = "coat";
            nodes.Add(coat);
            // A glTF scene lists its root nodes by index, and the coat has just been added as the
            // last node. Without this entry it would belong to no scene.
            document["scenes"]![0]!["nodes"]!.AsArray().Add(nodes.Count - 1);
        }));
        Scene scene = Start();
        Assert.Equal("game-ranger", new buildPlayer(scene).buildCharacter(file, out string problem));
        Assert.Equal("", problem);
        File.WriteAllText(Path.Combine(content, "levels", "test.json"), """
            { "objects": [{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } }, { "template": "game-ranger" }] }
            """);
        scene.LoadLevel("test");
        Run(scene, 50);
        playerController player = scene.FindPath("Game")!.GetInChildren<playerController>()!;
        Assert.Equal(["Pack", "coat"], player.extraCharacterMeshGameObject.Select(static part => part.Name));
    }

    /// <summary>Its head sits on its chest.</summary>
    [Fact]
    public void AFigureWithoutANeckIsAPlayerToo()
    {
        string file = Path.Combine(folder, "ranger.glb");
        File.WriteAllBytes(
            file, change(File.ReadAllBytes(Path.Combine(content, "models", "guard.glb")), "Neck", static bone => bone["name"] = "Ruff"));
        // A missing neck alone is no reason to refuse a figure, although the neck is listed among
        // what the pistol lacks.
        Assert.NotNull(new buildPlayer(Start()).buildCharacter(file, out string problem));
        Assert.Equal("", problem);
    }

    /// <summary>Nothing about its nodes says what they are, and one has a wrong name.</summary>
    [Fact]
    public void BonesCanBeNamedByHand()
    {
        string file = Path.Combine(folder, "ranger.glb");
        byte[] model = File.ReadAllBytes(Path.Combine(content, "models", "guard.glb"));
        // Head must become Skull before LeftToes takes the name Head, because change alters the
        // first node that bears the name it is given.
        model = change(change(model, "Head", static bone => bone["name"] = "Skull"), "LeftHand", static bone => bone["name"] = "Claw");
        File.WriteAllBytes(file, change(model, "LeftToes", static bone => bone["name"] = "Head"));
        Scene scene = Start();
        // Paw is the name of no node, Skull alone doesn't say which bone it is, and with only the
        // head named, nothing tells where the left hand and the left toes are.
        foreach ((string bones, string words) in new[]
        {
            ("Head=Skull, LeftHand=Paw, LeftToes=Head", "no node called Paw"), ("Skull", "`Skull` doesn't say"),
            ("Head=Skull", "missing: LeftHand, LeftToes"),
        })
        {
            Assert.Null(new buildPlayer(scene).buildCharacter(file, out string problem, bones));
            Assert.Contains(words, problem);
            // A refused build must leave no model behind, or the name would be taken when the next
            // attempt uses the same file.
            Assert.False(File.Exists(Path.Combine(content, "models", "ranger.glb")));
        }

        Assert.NotNull(new buildPlayer(scene).buildCharacter(file, out _, "Head=Skull, LeftHand=Claw, LeftToes=Head"));
        File.WriteAllText(Path.Combine(content, "levels", "test.json"), """{ "objects": [{ "name": "Figure", "model": "ranger" }] }""");
        scene.LoadLevel("test");
        Run(scene, 2);
        SceneObject made = scene.FindPath("Figure")!, usual = scene.Create("Usual", Vector3.Zero);
        Model.Find(scene, "guard")!.Build(usual);
        foreach (HumanBone bone in new[] { HumanBone.Head, HumanBone.LeftHand, HumanBone.LeftToes })
        {
            Vector3 place = HumanSkeleton.Find(made.Transform)!.Bone(bone)!.Position;
            // Both figures stand at the same place, so equal bones must lie within 1 cm of each
            // other. A head taken from the node called Head would be found down at the toes.
            Assert.InRange(Vector3.Distance(place, HumanSkeleton.Find(usual.Transform)!.Bone(bone)!.Position), 0f, 0.01f);
        }
    }

    /// <summary>A quarter turn about z, which brings its x up.</summary>
    private static byte[] turnChest(byte[] model) =>
        change(model, "Chest", static bone => bone["rotation"] = new JsonArray(0, 0, -0.70710678, 0.70710678));

    /// <summary>
    /// Rewrites the JSON of a .glb. First how gets the node named bone, which must exist, then
    /// more, if given, gets the whole document. A .glb starts with a header of 12 bytes that ends
    /// in the total length; chunks follow, each with its length, its type and its data. The JSON
    /// chunk comes first, so its length stands at byte 12, its type at 16 and its text at 20.
    /// </summary>
    private static byte[] change(byte[] model, string bone, Action<JsonNode> how, Action<JsonNode>? more = null)
    {
        int length = BitConverter.ToInt32(model, 12);
        JsonNode scene = JsonNode.Parse(model.AsSpan(20, length))!;
        how(scene["nodes"]!.AsArray().First(node => (string?)node!["name"] == bone)!);
        more?.Invoke(scene);
        byte[] text = Encoding.UTF8.GetBytes(scene.ToJsonString());
        // A chunk must end on a multiple of four bytes, and JSON is filled up with spaces. A text
        // of 1001 bytes gets 3 of them, one of 1000 gets none.
        byte[] padded = [.. text, .. Enumerable.Repeat((byte)' ', (4 - (text.Length % 4)) % 4)];
        // The binary data is kept byte for byte. Offsets in the JSON count from the start of that
        // data, so a longer or shorter text before it doesn't upset them.
        byte[] rest = model[(20 + length)..];
        // Two lengths have to follow the new text, that of the whole file and that of the JSON
        // chunk; a reader would otherwise look for the binary data at the wrong place.
        return [.. model[..8], .. BitConverter.GetBytes(20 + padded.Length + rest.Length),
            .. BitConverter.GetBytes(padded.Length), .. model[16..20], .. padded, .. rest];
    }

    [Theory]
    [InlineData("pistol.glb", "These are missing: Head, Neck")]
    [InlineData("pistol.glb", "WARNING: no spine found, assign it manually to make sure all of them are configured correctly")]
    [InlineData("nothing.glb", "There is no file")]
    [InlineData("notes.txt", "is no .glb file")]
    public void AModelThatDoesNotFitIsRefusedAndNothingIsWritten(string name, string words)
    {
        // The pistol gets a new name because pistol.glb is a model of the content already, and
        // here it is to be refused for its bones.
        string file = Path.Combine(folder, name == "pistol.glb" ? "gun.glb" : name);
        if (name == "pistol.glb")
        {
            File.Copy(Path.Combine(content, "models", name), file);
        }
        else if (name == "notes.txt")
        {
            // The file has to exist, or it could be refused for its absence and not for its kind.
            // Nothing.glb is left uncreated for the opposite reason.
            File.WriteAllText(file, "");
        }

        // Counted before the build. The input lies beside the content folder, so it doesn't enter
        // into either count.
        int files = Directory.GetFiles(content, "*", SearchOption.AllDirectories).Length;
        Assert.Null(new buildPlayer(Start()).buildCharacter(file, out string problem));
        Assert.Contains(words, problem);
        Assert.Equal(files, Directory.GetFiles(content, "*", SearchOption.AllDirectories).Length);
    }

    private static void Run(Scene scene, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            scene.Frame(0.02);
        }
    }

    private Scene StartWithRanger()
    {
        string file = Path.Combine(folder, "ranger.glb");
        File.Copy(Path.Combine(content, "models", "guard.glb"), file);
        Scene scene = Start();
        // Attached before the build, so that errors logged during it count as well as those of a
        // level loaded later.
        scene.Log.Written += static entry => Assert.False(entry.IsError, entry.Text);
        Assert.NotNull(new buildPlayer(scene).buildCharacter(file, out _));
        return scene;
    }

    /// <summary>
    /// Data is kept in the temporary folder too, so a test finds nothing there that another one has
    /// left.
    /// </summary>
    private Scene Start() => new(new SceneOptions { ContentFolder = content, DataFolder = Path.Combine(folder, "data") });
}
