/*
 * Plays short scenes and looks at the voices of the audio engine, by the names of their clips and
 * sometimes by volume. A typical test loads a level, lets it settle, does one thing and then looks
 * at the voices of that very moment, or runs until the right one turns up. A short sound may begin
 * and end between two looks, so some tests put the component ears into the scene, which gathers
 * names frame by frame. The tests that need a place in the tarn get it from findFooting.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What one hears in the chapters themselves.</summary>
public sealed class HeardTests
{
    [Fact]
    public void WhoWadesInTheTarnHearsWaterAndNotSand()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        SceneObject character = game["Game/Players/Player 1/Character"];

        // Below the surface, near the shore.
        Vector3 shore = findFooting(game, waterHeight: -0.6f);
        // The ground found for -0.6 lies below -0.8, and he is set just above it, so that he
        // stands in water at once.
        character.Transform.Position = shore + (Vector3.UnitY * 0.1f);
        game.Run(0.5);
        HashSet<string> steps = [];
        game.Scene.Input.Press(KeyCode.W);
        // Waits until a step is heard, because Assert.All is content with an empty set and would
        // prove nothing.
        game.RunUntil(() =>
        {
            steps.UnionWith(game.Scene.Audio.Voices.Select(static voice => voice.Clip.Name).Where(static name => name.StartsWith("step-")));
            return steps.Count > 0;
        });

        Assert.All(steps, static name => Assert.StartsWith("step-water", name));
    }

    [Fact]
    public void WhatFallsIntoTheTarnSplashesAndWhoWadesLeavesRings()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        // Three metres above the bed, so that he drops through the surface.
        player.Transform.Position = findFooting(game, waterHeight: -0.6f) + (Vector3.UnitY * 3f);
        game.RunUntil(() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "splash" && voice.Volume > 0.2f));
        game.Run(2);
        // After two seconds without a key there may be two rings at most; one second of walking
        // must then bring the count to between 3 and 20.
        Assert.InRange(countRings(), 0, 2);
        game.Hold(1, KeyCode.W);
        Assert.InRange(countRings(), 3, 20);

        // Adds up the marks of those renderers that lie on water; marks on dry ground would spoil
        // the count.
        int countRings() => game.Scene.Rendering.RendererSpan.ToArray().OfType<Marks>().Where(static marks => marks.LiesOnWater)
            .Sum(static marks => marks.Count);
    }

    /// <summary>However flat the bank is.</summary>
    [Fact]
    public void WhatDrivesIntoTheTarnSplashes()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        Rigidbody car = game.Get<Rigidbody>("Buggy");
        car.Transform.SetPose(findFooting(game, waterHeight: 0.2f) + (Vector3.UnitY * 0.6f), Quaternion.Identity);
        game.RunUntil(() =>
        {
            // Set anew at each look: 6 forward whatever the ground does to the car, and downwards
            // no faster than 1. A fall of 5 becomes 1, a rise of 0.5 stays. So the splash has to
            // come from driving in and not from a hard drop.
            car.Velocity = new Vector3(0f, MathF.Max(car.Velocity.Y, -1f), 6f);
            return game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "splash" && voice.Volume > 0.2f);
        });
    }

    [Fact]
    public void ASignLiesDownAloudUnderACarButNotAgainInALoadedGame()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" },
            { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60] } },
            { "template": "notice", "name": "Sign" },
            { "template": "car", "name": "Car", "position": [12, 0.1, 0] },
            { "template": "game", "inside": { "Players/Player": { "position": [-4, 0, -4] } } }
            """);
        // The car waits 12 metres away for this second, so that the sign is hit only when the car
        // is set upon it.
        game.Run(1);
        game["Car"].Transform.Position = new Vector3(0f, 0.1f, 0f);
        game.RunUntil(isHeard);
        game.Run(3);
        // No frames are run as part of the loading, so the loop below looks at the first one too.
        game.SaveAndLoad(frames: 0);
        // Looked at after each single frame, as a short sound could slip through a longer run.
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            Assert.False(isHeard());
        }

        // The car still stands at the middle, so the silence isn't owed to a car that is gone.
        Assert.True(Vector3.Distance(game["Car"].Transform.Position, Vector3.Zero) < 1f);

        bool isHeard() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "hit-wood-2");
    }

    [Fact]
    public void AShotIntoWaterHitsWater()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -24f);
        game.Get<playerWeaponsManager>("Game/Players/Player 1/Character").pickWeapon("Pistol");
        game.Run(2);
        Transform view = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").getCameraTransform()!;
        // The view is turned again at each look until less than 1 is left, and only then comes the
        // shot; fired earlier, it could miss the water.
        game.RunUntil(() => Gaze.Turn(game, view, new Vector3(12f, -0.6f, -14f)) < 1f);
        game.Tap(KeyCode.Mouse0);
        game.RunUntil(() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name.StartsWith("hit-water")), atMost: 1);
    }

    [Fact]
    public void ThePressThatDrawsAWeaponIsNoBlow()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game.Get<playerWeaponsManager>("Game/Players/Player 1/Character").pickWeapon("Pistol");
        game.Run(2);
        game.Tap(KeyCode.H);
        game.Run(2);
        // One click could both draw the weapon and strike. The voices straight after it must have
        // the draw and no swing.
        game.Tap(KeyCode.Mouse0);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "weapon-draw");
        Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "blade-swing");
    }

    [Fact]
    public void EachChapterHasMusicAndAirOfItsOwn()
    {
        HashSet<string> heard = [];
        foreach (string chapter in Chapters.Names)
        {
            using var game = TestGame.Load(chapter);
            game.Run(0.2);
            // Voices at no volume are left out: what is loaded but silent isn't heard.
            heard.UnionWith(game.Scene.Audio.Voices.Where(static voice => voice.Volume > 0f).Select(static voice => voice.Clip.Name)
                .Where(static name => name.StartsWith("music-") || name.StartsWith("ambience-")));
        }

        // Two names for each chapter. A set keeps a shared name only once: if two of three
        // chapters had the same music, there would be 5 names and not 6.
        Assert.Equal(2 * Chapters.Names.Length, heard.Count);
    }

    /// <summary>Nobody celebrates that he has lost.</summary>
    [Theory]
    [InlineData(false, "music-done")]
    [InlineData(true, "music-over")]
    public void TheEndOfAChapterIsHeard(bool isLost, string music)
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        levelEnd end = game.Scene.Find<levelEnd>()!;
        // Set before the end comes, since the music has to follow from it.
        end.isLost = isLost;
        end.finish();
        game.Run(0.1);
        // Both names belong to one pattern, so the volume is asked of either. Comparing the whole
        // list also proves that the other music is silent and that this one plays only once.
        Assert.Equal([music], game.Scene.Audio.Voices
            .Where(static voice => voice.Clip.Name is "music-done" or "music-over" && voice.Volume > 0f)
            .Select(static voice => voice.Clip.Name));
    }

    [Theory]
    [InlineData(KeyCode.M)]
    [InlineData(KeyCode.O)]
    [InlineData(KeyCode.I)]
    [InlineData(KeyCode.F3)]
    public void AMenuIsHeardWhenItOpensAndCloses(KeyCode key)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game.Tap(key);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-open");
        game.Run(0.5);
        // The same key closes what it opened, so each key is tried in both directions.
        game.Tap(key);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-close");
    }

    /// <summary>Whoever bends over it, and comes back from it.</summary>
    [Theory]
    [InlineData("access-terminal")]
    [InlineData("security-cameras")]
    [InlineData("rail-and-gear")]
    [InlineData("padlock")]
    [InlineData("examining")]
    public void ADeviceIsHeardWhenTheEyesGoToItAndComeBack(string room)
    {
        using var game = TestGame.Load(room);
        game.Run(1.5);
        game.Tap(KeyCode.E);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-open");
        // A second for the eyes to reach the device before the same key calls them back.
        game.Run(1);
        game.Tap(KeyCode.E);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-close");
    }

    [Fact]
    public void TheSaveStationIsHeardWhenItOpensAndCloses()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        // He is set 1.4 before the station, towards negative Z, because the key works on what is
        // near him.
        game["Game/Players/Player 1/Character"].Transform.Position = game["Save Station"].Transform.Position + new Vector3(0f, 0.1f, -1.4f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-open");
        game.Run(0.5);
        // Unlike the devices above, this one is opened with E and left with Escape.
        game.Tap(KeyCode.Escape);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-close");
    }

    [Fact]
    public void AChestIsHeardWhenItOpensButNotWhenALoadedGameOpensItAgain()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -3] } } },
            { "template": "loot-chest", "chestSystem": { "chestPickUpList": [{ "typeIndex": 0, "chestPickUpTypeList": [{ "name": "Bolts", "nameIndex": 2, "amount": 1, "quantity": 3 }] }] } },
            """);
        game.Run(0.5);
        // Opened by a direct call, so neither his place nor a key matters.
        game.Get<chestSystem>("Chest").activateDevice();
        game.Frames(2);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "door-open");
        // The sound gets time to end before the game is saved, so that the last check can't meet
        // the old one.
        game.Run(2);
        game.SaveAndLoad();
        // Proves that the chest came back open; without this the silence below would mean nothing.
        Assert.True(game.Get<chestSystem>("Chest").opened);
        Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "door-open");
    }

    /// <summary>Weapons on counters, cans and crates settle in silence; what falls later is heard.</summary>
    [Fact]
    public void NoChapterBeginsWithAClatter()
    {
        foreach (string chapter in Chapters.Names)
        {
            using var game = TestGame.Load(chapter);
            // Added before the test runs its first frame, so that the settling is heard from its
            // beginning. A single look after the second would miss what was short.
            HashSet<string> heard = game.Scene.Create("Ears").Add<ears>().Heard;
            game.Run(1);
            Assert.DoesNotContain(heard, static name => name.StartsWith("hit-") || name.StartsWith("menu-"));
        }
    }

    /// <summary>What somebody does and what is done to him, by its name in <see cref="Moments"/>.</summary>
    [Theory]
    [InlineData("is dead", "death")]
    [InlineData("runs", "step-")]
    [InlineData("runs up a wall", "gravity-turn")]
    [InlineData("slows time down", "gravity-off")]
    [InlineData("sits in the car", "engine-start")]
    [InlineData("holds the shield up", "shield-up")]
    [InlineData("fires the pistol", "shot-pistol")]
    [InlineData("fires the rifle", "shot-rifle")]
    [InlineData("reloads", "weapon-reload")]
    [InlineData("casts \"Push\"", "power-push")]
    public void WhatHappensIsHeard(string moment, string sound)
    {
        Moment what = Moments.Find(moment);
        using var game = TestGame.Load(what.Room);
        game.Run(0.5);
        // The ears come after the settling and before the moment begins, so a sound that has ended
        // by then can't pass for the one awaited.
        HashSet<string> heard = game.Scene.Create("Ears").Add<ears>().Heard;
        what.Begin(game);
        game.Run(1);
        // The beginning of the name is enough: "step-" fits a step on any ground.
        Assert.Contains(heard, name => name.StartsWith(sound));
    }

    /// <summary>On foot by the finder, driving by his vehicle.</summary>
    [Fact]
    public void WhatIsTakenIsHeard()
    {
        using var game = TestGame.Load("cockpit");
        game.Run(0.3);
        SceneObject player = game["Game/Players/Player 1/Character"], car = game["Car"];
        // Hurt first, so that the pickup has something to give; the car is damaged below for the
        // same reason.
        player.Get<health>()!.takeHealth(20f);
        HearTaking(player);
        game.Tap(KeyCode.E);
        game.Run(1);
        car.Get<vehicleHUDManager>()!.damageVehicle(20f);
        HearTaking(car);

        void HearTaking(SceneObject finder)
        {
            // Laid at the finder's own place, so that nobody has to walk or drive to it.
            game.Scene.Copy(game.Scene.Templates.Find("health-pickup")!, finder.Transform.Position, Quaternion.Identity);
            game.RunUntil(() => game.Scene.Audio.Voices.Any(voice => voice.Clip.Name == "pickup" && voice.Volume > 0.2f), atMost: 2);
            // The first sound needs time to die away, or the wait for the car could end at once
            // with the voice of the player's pickup.
            game.Run(1);
        }
    }

    /// <summary>Not guards alone make the music restless.</summary>
    [Fact]
    public void WhomATurretSeesIsInDangerUntilItLosesHim()
    {
        using var game = TestGame.Load("turret");
        fightWatch watch = fightWatch.Of(game.Scene);
        // There has to be calm at first, or the wait for danger below would prove nothing.
        Assert.False(watch.isAnybodyInDanger());
        manageAITarget turret = game.Scene.Find<manageAITarget>()!;
        SceneObject player = game["Game/Players/Player 1/Character"];
        // Six metres along the way the turret faces, so that he stands before it.
        player.Transform.Position = turret.Transform.Position + (turret.Transform.Forward * 6f);
        game.RunUntil(watch.isAnybodyInDanger);
        // With the turret gone nobody is left who sees him, and the danger must be over within a
        // second.
        turret.Object.Destroy();
        game.RunUntil(() => !watch.isAnybodyInDanger(), atMost: 1);
    }

    [Fact]
    public void GoingOnAfterAPauseIsHeard()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        // Shows that the first press did pause the sounds, so that the second one is what ends the
        // pause.
        Assert.True(game.Scene.Audio.IsPaused);
        game.Tap(KeyCode.Escape);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-close");
    }

    private static Vector3 findFooting(TestGame game, float waterHeight)
    {
        // Goes along x = 3 from z = -30 towards 0 in half metres and takes the first place where a
        // ray from height 10, reaching down to -20, meets layer 0 more than 0.2 below the given
        // height. For -0.6 that is ground below -0.8, for 0.2 ground below 0. As the search starts
        // at the far end, the place is the first that is deep enough and not the deepest.
        for (float z = -30f; z < 0f; z += 0.5f)
        {
            if (game.Scene.Physics.RayCast(new Vector3(3f, 10f, z), -Vector3.UnitY, out RayHit hit, 30f, LayerMask.Of(0))
                && hit.Point.Y < waterHeight - 0.2f)
            {
                return hit.Point;
            }
        }

        // Fails here with a plain reason, and not later in a test that waits for a splash on dry
        // land.
        throw new InvalidOperationException("The tarn has no bed.");
    }
}

/// <summary>Hears all that sounds, however short.</summary>
public sealed class ears : Component
{
    /// <summary>
    /// Holds each name once and is not emptied, so it tells that something was heard, but not when
    /// or how often.
    /// </summary>
    public HashSet<string> Heard { get; } = [];

    /// <summary>
    /// Runs with each frame, so a sound has to last for only one of them to be noted.
    /// </summary>
    protected internal override void OnAfterFrame() =>
        Heard.UnionWith(Scene.Audio.Voices.Where(static voice => voice.Volume > 0f).Select(static voice => voice.Clip.Name));
}
