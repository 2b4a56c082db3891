using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// A loaded game is the game that was saved. Somebody uses whatever a level has, saves and loads: whatever differs is a fault, unless its
/// component says by <see cref="BeginsAnewAttribute"/> why it does.
/// </summary>
public sealed class SavedSceneTests
{
    private const int LaterLooks = 10;

    /// <summary>So many halves of a second all is at rest, and what a race said at its end has been read.</summary>
    private const int CalmMoments = 10;
    private const int MostMoments = 40;

    /// <summary>Of "cargo": how a figure without life lies isn't kept yet, and the lift comes down on it.</summary>
    private const string Figure = "Lift figure";

    /// <summary>The sightseer takes to the keyboard there.</summary>
    private const string FingersOnly = "touch";

    /// <summary>Things of all kinds, for every day.</summary>
    private static readonly string[] Rooms =
    [
        "simple-devices", "doors", "lifts", "pickups", "inventory", "hacking", "padlock",
        "gate-plate", "missions", "tutorials", "map", "car", "platforms", "moving-things", "guard",
    ];

    public static TheoryData<string> Some => [.. Rooms];

    public static TheoryData<string> All => [.. Levels];

    internal static IEnumerable<string> Levels =>
    [
        .. Chapters.Names,
        .. Directory.EnumerateFiles(Path.Combine(ContentFiles.FindFolder(), "levels", "rooms"), "*.json")
            .Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(static room => room != FingersOnly).Order(),
    ];

    public static TheoryData<string, bool> InTheMiddle
    {
        get
        {
            TheoryData<string, bool> all = [];
            // Who sits in a vehicle or hides in a locker is there in the loaded game, too.
            foreach (Moment moment in Moments.Common.Where(static moment =>
                moment.Name != "hides" && !moment.Name.StartsWith("sits in", StringComparison.Ordinal)))
            {
                all.Add(moment.Name, false);
                all.Add(moment.Name, true);
            }

            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Some))]
    public void ARoomIsAsItWasSaved(string room) => Compare(room, atCheckpoint: false);

    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(All))]
    public void EveryLevelIsAsItWasSaved(string level)
    {
        Compare(level, atCheckpoint: false);
        Compare(level, atCheckpoint: true);
    }

    /// <summary>
    /// Whoever was in the middle of something lets go of it, see <see cref="SavedMomentsTests"/>: then everything around him is as it was
    /// before he began.
    /// </summary>
    [Theory, Trait("Kind", "Endurance")]
    [MemberData(nameof(InTheMiddle))]
    public void TheWorldIsAsItWasSavedWhateverSomebodyDid(string doing, bool isOfTwo)
    {
        Moment moment = Moments.Find(doing);
        using var game = TestGame.LoadToSave(moment.Room);
        if (isOfTwo)
        {
            Party.Invite(game);
            game.Scene.Input.PlugGamepad(1, "Pad");
            game.Run(0.5);
        }

        SceneReading before = SceneReading.Of(game);
        moment.Begin(game);
        game.Frames(5);
        game.SaveAndLoad(atCheckpoint: isOfTwo);
        game.Scene.Input.ReleaseAll();
        game.Run(0.5);

        // What he held is in his hands again, his talk began anew, and he is still at his device.
        if (game.Scene.FindPath("Game/Players/Player 1/Character")?.Get<playerController>() is { usingDevice: true })
        {
            game.Tap(KeyCode.Escape);
            game.Run(0.5);
        }

        List<dialogSystem> talks = [];
        game.Scene.FindAll(talks);
        talks.ForEach(static one => one.closeDialog());
        List<grabObjects> hands = [];
        game.Scene.FindAll(hands);
        hands.ForEach(static one => one.dropObject());
        game.Scene.Find<dragObjectSystem>()?.dropObject();
        game.Run(2);
        Check(doing, before, game, one =>

            // He himself, what he moved, the switch that he pressed to begin, and what now stands before a camera.
            one.Path.StartsWith("Game/Players/", StringComparison.Ordinal) || one.Kind.StartsWith("place: ", StringComparison.Ordinal)
            || one.Kind == "simpleEventSystem.activated"
            || (one.Kind.StartsWith("MeshRenderer.", StringComparison.Ordinal) && game[one.Path].Get<MeshRenderer>()?.FadedFor != null));
    }

    private static void Compare(string level, bool atCheckpoint)
    {
        using TestGame? game = Sightseer.SeeAll(level);
        if (game != null)
        {
            for (int i = 0, calm = 0; i < MostMoments && calm < CalmMoments; i++)
            {
                game.Run(0.5);
                calm = IsAtRest(game) ? calm + 1 : 0;
            }

            SceneReading saved = SceneReading.Of(game, isSameMoment: !atCheckpoint);
            game.SaveAndLoad(atCheckpoint);
            game.Run(2);
            Check($"{level}{(atCheckpoint ? ", at a checkpoint" : "")}", saved, game, static _ => false, isSameMoment: !atCheckpoint);
        }
    }

    /// <summary>Whoever fell is up again, lifts that were called are there, and clockworks have run down.</summary>
    private static bool IsAtRest(TestGame game)
    {
        List<elevatorSystem> lifts = [];
        List<doorSystem> doors = [];
        List<ragdollActivator> bodies = [];
        List<waypointPlayerPathSystem> races = [];
        List<eventTriggerSystem> clockworks = [];
        game.Scene.FindAll(clockworks);
        game.Scene.FindAll(races);
        game.Scene.FindAll(lifts);
        game.Scene.FindAll(doors);
        game.Scene.FindAll(bodies);
        return lifts.TrueForAll(static lift => !lift.moving) && doors.TrueForAll(static door => !door.moving)
            && races.TrueForAll(static race => !race.pathActive) && clockworks.TrueForAll(static one => !one.coroutineActive)
            && bodies.TrueForAll(
                static body => body.playerState == ragdollActivator.healthState.dead
                    || (body is
                    {
                        playerState: ragdollActivator.healthState.alive,
                        currentState: ragdollActivator.ragdollState.animated, enableBehaviour: false
                    }));
    }

    private static void Check(
        string what, SceneReading saved, TestGame game, Predicate<SceneReading.Difference> isRight, bool isSameMoment = false)
    {
        List<SceneReading.Difference> found = Find();
        for (int i = 0; i < LaterLooks && found.Count > 0; i++)
        {
            // What fell once more comes to lie where it lay, and what goes round by itself comes by again.
            game.Run(i == 0 ? 6 : 2.3);
            List<SceneReading.Difference> later = Find();
            found.RemoveAll(one => !later.Exists(other => (other.Path, other.Kind) == (one.Path, one.Kind)));
        }

        Assert.True(found.Count == 0, $"{what}:\n{string.Join('\n', found)}");

        List<SceneReading.Difference> Find() =>
            saved.Compare(SceneReading.Of(game, isSameMoment))
                .FindAll(one => !isRight(one) && !one.Path.StartsWith(Figure, StringComparison.Ordinal));
    }
}
