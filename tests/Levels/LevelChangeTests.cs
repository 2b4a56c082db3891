/*
 * Checks what a change of level ends, what outlives it and when it happens. Each test gets a fresh
 * game that starts in the level `test`, with `Old` to be removed and `Box/Kept` to survive.
 * Outside a frame LoadLevel replaces the level at once; called from a callback, it waits until the
 * frame is over. The clock starts again at 0 in the new level, so several tests let time pass
 * first, to show that waits and fading of survivors don't depend on the old clock.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class LevelChangeTests : IDisposable
{
    /// <summary>
    /// `passage` is missing from the project's list on purpose or not, it can still be loaded by
    /// name; `test` and `next` have the indices 0 and 1. `Kept` lies inside `Box`, which does not
    /// survive, so it has to become a root of its own.
    /// </summary>
    private readonly TestGame game = TestGame.FromText(
        """{ "objects": [ { "name": "Old", "Recorder": {} }, { "name": "Box", "children": [ { "name": "Kept", "keepBetweenLevels": true, "Recorder": {} } ] } ] }""",
        ("levels/next.json", """{ "objects": [ { "name": "New", "Recorder": {} } ] }"""),
        ("levels/passage.json", """{ "objects": [ { "name": "Door", "LevelDoor": {} } ] }"""),
        ("project.json", """{ "levels": ["test", "next"] }"""));

    private Scene Scene => game.Scene;

    public void Dispose() => game.Dispose();

    [Fact, FrameByFrame]
    public void ALevelIsReplacedAfterTheFrame()
    {
        game.Run(1);
        Scene.Time.Scale = 0.5f;
        // Looked up before the change, as the path `Box/Kept` leads nowhere once `Box` is gone.
        SceneObject old = game["Old"], kept = game["Box/Kept"];
        Recorder recorder = old.Get<Recorder>()!;
        recorder.Reactions["frame"] = () =>
        {
            Scene.LoadLevel(1);
            // Still alive right after the call: the running frame must not lose the objects it is
            // working on.
            Assert.True(old.IsAlive());
        };
        game.Frames(1);

        Assert.Equal((false, true), (old.IsAlive(), kept.IsAlive()));
        Assert.Equal(["Kept", "New"], Scene.Roots.Select(root => root.Name));
        Assert.Equal(("next", 1), (Scene.ActiveLevel, Scene.ActiveLevelIndex));
        // The clock begins anew while the chosen scale stays, unlike the step length and the audio
        // speed, which go back to their usual values.
        Assert.Equal((0f, 0.5f), (Scene.Time.Now, Scene.Time.Scale));
    }

    /// <summary>Its layers and tags are missing then, and everything that names one would be blamed.</summary>
    [Fact]
    public void AMistakeInTheProjectIsToldByItselfUntilItIsMended()
    {
        string content = Scene.Options.ContentFolder, file = Path.Combine(content, "project.json");
        // The comma between the two level names is missing, so the list of layers can't be read
        // either, and `Mud` in the level would look like a second mistake.
        File.WriteAllText(file, """{ "levels": ["test" "next"], "layers": ["Default", "Ignore Rays", "Mud"] }""");
        File.WriteAllText(Path.Combine(content, "levels/next.json"), """{ "objects": [{ "name": "Pit", "layer": "Mud" }] }""");
        game.ExpectError("level `next` was not loaded:\ncontent/project.json:1: this is not valid JSON", () => Scene.LoadLevel("next"));
        Assert.Equal(["content/project.json"], ContentCheck.Run(Scene).Select(problem => problem.File));

        File.WriteAllText(file, """{ "levels": ["test", "next"], "layers": ["Default", "Ignore Rays", "Mud"] }""");
        Scene.LoadLevel("next");
        // The mended project is read by the next load, without a new scene. `Mud` is the third
        // layer, hence number 2.
        Assert.Equal(("next", 1, 2), (Scene.ActiveLevel, Scene.ActiveLevelIndex, game["Pit"].Layer));
    }

    /// <summary>Slow motion and a turned world end with the level that had them.</summary>
    [Fact]
    public void EachLevelBeginsWithTheUsualGravityAndPace()
    {
        Scene.Physics.Gravity = new Vector3(0f, 3f, 0f);
        Scene.Time.StepLength = 0.002f;
        Scene.Audio.Speed = 0.1f;
        Scene.LoadLevel("next");
        Assert.Equal((new Vector3(0f, -9.81f, 0f), 0.02f, 1f), (Scene.Physics.Gravity, Scene.Time.StepLength, Scene.Audio.Speed));

        // A level that lies on its side, in which somebody had turned the world upright.
        Scene.Physics.Gravity = new Vector3(5f, 0f, 0f);
        Scene.Physics.Turn(new Vector3(0f, -9.81f, 0f));
        Scene.LoadLevel("test");
        // The world had been turned upright before this load, so the test looks at UsualUp, where
        // the sideways gravity could still linger.
        Assert.Equal(Vector3.UnitY, Scene.Physics.UsualUp);
    }

    /// <summary>Searches remember whom they found, and a level has a hundred megabytes.</summary>
    [Fact]
    public void WhoWasFoundInALevelGoesWithIt()
    {
        // The search runs in a method of its own that may not be inlined. Otherwise a local or
        // temporary of this test could keep the wolf alive through the collection.
        WeakReference old = Search();
        Scene.LoadLevel("next");
        game.Frames(3);
        GC.Collect();
        Assert.False(old.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Search()
        {
            SceneObject wolf = Scene.Create("Wolf");
            wolf.Tag = "wolf";
            List<SceneObject> found = [];
            Scene.FindAllWithTag("wolf", found);
            return new(Assert.Single(found));
        }
    }

    /// <summary>An author tidies up while the game runs.</summary>
    [Fact]
    public void ATemplateThatWasMovedAndChangedCountsFromTheNextLevelOn()
    {
        using TestGame own = TestGame.FromText(
            """{ "objects": [ { "template": "thing" } ] }""", ("templates/thing.json", """{ "name": "Before" }"""));
        Assert.Equal("Before", own.Scene.Roots[0].Name);
        WeakReference old = FindTemplate();
        // The file moves into a subfolder and is still found as `thing`, so the folder is no part
        // of a template's name.
        string templates = Path.Combine(own.Scene.Options.ContentFolder, "templates"),
            moved = Path.Combine(templates, "things", "thing.json");
        Directory.CreateDirectory(Path.GetDirectoryName(moved)!);
        File.Delete(Path.Combine(templates, "thing.json"));
        File.WriteAllText(moved, """{ "name": "After!" }""");
        // Both texts have the same length, and the write may follow the first one closely. A time
        // one second ahead makes sure that the file looks newer.
        File.SetLastWriteTimeUtc(moved, DateTime.UtcNow.AddSeconds(1));
        own.Scene.ReloadLevel();
        Assert.Equal("After!", own.Scene.Roots[0].Name);

        // He does so for a whole afternoon.
        GC.Collect();
        // The replaced template must be let go, or each reload would add another one to memory.
        Assert.False(old.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference FindTemplate() => new(own.Scene.Templates.Find("thing"));
    }

    [Fact]
    public void WaitsOfSurvivorsKeepTheTimeTheyHadLeft()
    {
        bool ended = false;
        // The clock stands at 1 when the wait begins, so it is due at 2. The change comes at 1.5
        // and sets the clock to 0 with half a second left: not over after 0.4, over after 0.6. A
        // due time kept as 2 would end it far too late.
        game.Run(1);
        game.Get<Recorder>("Box/Kept").StartRoutine(Wait1());
        game.Run(0.5);
        Scene.LoadLevel("next");
        game.Run(0.4);
        Assert.False(ended);
        game.Run(0.2);
        Assert.True(ended);

        IEnumerator<Wait> Wait1()
        {
            yield return Wait.Seconds(1);
            ended = true;
        }
    }

    [Fact]
    public void SoDoDelayedDestructions()
    {
        SceneObject kept = game["Box/Kept"];
        game.Run(1);
        // The same sum as for waits: due after 1 second, of which 0.5 pass before the change and
        // the rest after it.
        kept.Destroy(1f);
        game.Run(0.5);
        Scene.LoadLevel("next");
        game.Run(0.4);
        Assert.True(kept.IsAlive());
        game.Run(0.2);
        Assert.False(kept.IsAlive());
    }

    [Fact]
    public void TheTrailOfASurvivorFadesAsEver()
    {
        TrailRenderer trail = game["Box/Kept"].Add<TrailRenderer>();
        game.Run(2);
        trail.Transform.Position = new Vector3(5f, 0f, 0f);
        game.Run(0.1);
        Scene.LoadLevel("next");
        // Points that kept their times from the old clock would lie about 2 seconds ahead of the
        // new one, and the trail would still be 5 wide after 1.2 seconds.
        game.Run(1.2);
        Assert.InRange(trail.Bounds.Size.X, 0f, 1f);
    }

    [Fact]
    public void AnUnknownLevelChangesNothing()
    {
        SceneObject old = game["Old"];
        game.ExpectError("no level `nxt`; did you mean `next`?", () => Scene.LoadLevel("nxt"));
        // Two levels are listed, so 2 is the first index past the end.
        game.ExpectError("there is no level 2", () => Scene.LoadLevel(2));
        // A frame passes to show that neither failed call left a change waiting.
        game.Frames(1);
        Assert.True(old.IsAlive());
    }

    [Fact]
    public void ACreationCallbackMayAskForTheNextLevel()
    {
        Scene.LoadLevel("passage");
        // The door asks for `next` while `passage` is still being loaded. That load is finished
        // first, and the request is met with the next frame.
        Assert.Equal("passage", Scene.ActiveLevel);
        game.Frames(1);
        Assert.Equal("next", Scene.ActiveLevel);
    }

    [Fact]
    public void StaticHelpersMeanTheSceneThatLoads()
    {
        // Created after the fixture's game, so there are two scenes, and loading must make the one
        // that loads current.
        using var other = new TestGame();
        Scene.LoadLevel("next");
        Assert.Same(Scene, Engine.Scene.Current);
    }

    [Fact]
    public void WhatTheDyingLeaveBehindGoesWithTheirLevel()
    {
        Recorder old = game.Get<Recorder>("Old");
        // Two generations: `Old` leaves debris when destroyed, and the debris leaves dust when
        // disabled. Clearing the level just once would let the dust into the next one.
        old.Reactions["destroy"] = () => Scene.Create("debris").Add<Recorder>().Reactions["disable"] = () => Scene.Create("dust");
        Scene.LoadLevel("next");
        Assert.Equal(["Kept", "New"], Scene.Roots.Select(root => root.Name));
    }

    /// <summary>Whoever goes home while he stands in the way to the next level leaves that way, and still wants to go home.</summary>
    [Fact]
    public void WhatEndsWithItsLevelLeadsNowhereElse()
    {
        game.Get<Recorder>("Old").Reactions["disable"] = () => Scene.LoadLevel("test");
        Scene.LoadLevel("next");
        game.Frames(2);
        // The 1 counts notes and is no level index: `Old` was created once, with the first load,
        // so `test` was not loaded again.
        Assert.Equal(("next", 1), (Scene.ActiveLevel, Scene.Single<List<string>>().Count(static note => note == "Old.create")));
    }

    private sealed class LevelDoor : Component
    {
        protected internal override void OnCreate() => Scene.LoadLevel("next");
    }
}
