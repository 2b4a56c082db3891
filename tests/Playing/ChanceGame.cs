using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Somebody does this and that in three rooms and saves. Twenty seconds later the game stands as it stands twenty seconds after loading.
/// </summary>
/// <param name="Deeds">The seed of each. Any of them can be left out without changing the others.</param>
/// <param name="Pause">Frames between the last of them and saving: one at least, in which the game hears of a key that was let go.</param>
internal sealed record ChanceGame(string[] Rooms, int[] Deeds, int Pause)
{
    private const double Later = 20;

    private const string HackedByChance = "whoever works at its panel may solve it on his way out";

    /// <summary>Whoever dies later lies as he fell.</summary>
    private const string Lying = "Body/";

    /// <summary>Of a car that nobody drives any more.</summary>
    private const float SecondsToStand = 3f;
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>Frames.</summary>
    private const int LongestShot = 90;

    /// <summary>Metres.</summary>
    private const float Depth = -0.5f;

    /// <summary>Frames by which the same game is played later to see what chance does.</summary>
    private static readonly int[] Moments = [2, 5, 13];

    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.E, KeyCode.F, KeyCode.G, KeyCode.Space, KeyCode.C, KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse1,
        KeyCode.H, KeyCode.Q, KeyCode.R, KeyCode.T, KeyCode.V, KeyCode.Z, KeyCode.X, KeyCode.P, KeyCode.Y, KeyCode.L, KeyCode.Alpha2,
    ];

    /// <summary>
    /// Whoever rolls about as a ball is on his feet in a loaded game, two crates that fly through the air when their level begins come down
    /// elsewhere, and a guard comes to his lift a little later.
    /// </summary>
    private static readonly string[] Unlike = ["ball", "gravity-zones", "guarded-lift"];

    /// <summary>What may differ, and why.</summary>
    private static readonly (string What, string Why)[] Excuses =
    [
        ("Game/", "a player's own"),
        ("Map Sheets/", "follows the player"),
        (" findObjectivesSystem.", "a guard's mind begins anew"),
        (" characterFactionManager.currentDetectedEnemyList", "a guard's mind begins anew"),
        (" active: viewCone", "a guard's mind begins anew"),
        ("Checkpoints/", "the last one listens to nobody"),
        ("Turret manageAITarget.", HackedByChance),
        ("Turret characterFactionManager.", HackedByChance),
        ("Turret CapsuleCollider.Tag", HackedByChance),
        ("/Feeler ", "it feels ahead of whoever drags something"),
        ("useInventoryObject.playerInventoryManager", "it remembers who stood there"),
        ("/Typed ", "half a password"),
        ("/Screen/Code Text.Value", "half a code"),
        ("Wheel turn", "a car stood a hand's breadth further on"),
        (" artificialObjectGravity.normal", "on a planet it follows from the place"),
        (" Rigidbody.OwnGravity", "on a planet it follows from the place"),
        (" Rigidbody.Gravity", "on a planet it follows from the place"),
        (".Opacity", "the camera looks through what is before it"),
        (".FadedFor", "the camera looks through what is before it"),
        ("/Halo Element.Size", "it swells and shrinks"),
        ("Lift/Landing", "the doors open for whoever was saved in the cabin"),
        ("Lift/Cabin/Cabin door", "the doors open for whoever was saved in the cabin"),
        ("ModelInstance", "a body that he carries off lies there"),
        ("ParticleSystem", "it flickers"),
    ];

    public static ChanceGame From(int seed)
    {
        var random = new Random(seed);
        return new ChanceGame(
            [.. random.GetItems(JoinedRooms.Enterable, 3).Distinct().Except(Unlike)],
            [.. Enumerable.Range(0, random.Next(1, 9)).Select(_ => random.Next())], random.Next(4) == 0 ? 1 : random.Next(1, 100));
    }

    /// <summary>
    /// What is different, and what was done. Null where nobody can save, since he is dead; or where he falls into a gap over which he was
    /// put, and has no edge from which he leapt.
    /// </summary>
    public (List<SceneReading.Difference> Found, string Story)? Play()
    {
        using TestGame game = JoinedRooms.Load(Rooms);
        string story = Act(game);
        playerController who = Find(game);
        if (who.isDead || ((who.driving || !who.playerOnGround) && who.Transform.Position.Y < Depth))
        {
            return null;
        }

        bool isThrown = who.isDown || (!who.playerOnGround && !game.Scene.Physics.Look(who.Transform.Position, -Vector3.UnitY));
        float coasting = (who.getCurrentVehicle()?.Get<Rigidbody>()?.Velocity.Length() ?? 0f) * SecondsToStand;
        saveGameSystem menu = game.Scene.Find<saveGameSystem>()!;
        menu.saveCurrentGame(0, false, false, -1, -1);
        SceneReading expected = Wait(game, out Walks walked);
        List<SceneReading.Difference> found;
        try
        {
            game.Scene.Find<gameManager>()!.storeSaveHandOver(menu.loadFile().Single(static one => !one.isCheckpointSave));
            game.Frames(2);
            Hide(game);
            found = Compare(expected, walked, game);
        }
        catch (Exception problem)
        {
            // The other game had nothing to complain about.
            return ([new SceneReading.Difference("The loaded game", problem.Message, null, null)], story);
        }

        // A blow throws him on, a car rolls, and below an edge comes nothing. In the loaded game he stands where he was then.
        found.RemoveAll(one => (isThrown && one.Path == Hero) || (one is { Before: Vector3 before, After: Vector3 after }
            && (one.Path == Hero || one.Kind.Contains(nameof(Family), StringComparison.Ordinal))
            && Vector3.Distance(before, after) < coasting));
        for (int i = 0; i < Moments.Length && found.Count > 0; i++)
        {
            // Heaps and fights end in another way when they begin a moment later, also where nobody loads a game.
            using TestGame other = JoinedRooms.Load(Rooms);
            Act(other);
            other.Frames(Moments[i]);
            List<SceneReading.Difference> chance = Compare(expected, walked, other);
            found.RemoveAll(one => chance.Exists(same => (same.Path, same.Kind) == (one.Path, one.Kind)));
        }

        return (found, story);
    }

    private static List<SceneReading.Difference> Compare(SceneReading expected, Walks walked, TestGame game)
    {
        List<SceneReading.Difference> found = expected.Compare(Wait(game, out Walks walkedThen));
        for (int i = 0; i < 2 && found.Count > 0; i++)
        {
            game.Run(2.3);
            List<SceneReading.Difference> later = expected.Compare(SceneReading.Of(game));
            found.RemoveAll(one => !later.Exists(other => (other.Path, other.Kind) == (one.Path, one.Kind)));
        }

        found.AddRange(walked.Compare(walkedThen));
        found.RemoveAll(static one => !IsMeant(one));
        return found;
    }

    /// <summary>
    /// How a player stands himself is the matter of other tests: here it counts where he is and what he has. Whatever fell or rolled comes
    /// to rest a little further on.
    /// </summary>
    private static bool IsMeant(SceneReading.Difference one)
    {
        if (one.Path.StartsWith(Lying, StringComparison.Ordinal))
        {
            return false;
        }

        return one is { Before: Vector3 before, After: Vector3 after } && one.Kind.Contains("Rigidbody", StringComparison.Ordinal)
            ? Vector3.Distance(before, after) > (one.Kind.Contains("CapsuleCollider", StringComparison.Ordinal) ? 3f : 2f)
            : one.Kind == "inventoryManager.inventoryList"
                || !(one.Path is "Game" || IsExcused($"{one.Path} {one.Kind}"));
    }

    private static bool IsExcused(string place) =>
        Array.Exists(Excuses, excuse => place.Contains(excuse.What, StringComparison.Ordinal));

    /// <summary>Whoever reads, rides or holds something lets go of it, as he has in a loaded game.</summary>
    private static SceneReading Wait(TestGame game, out Walks walked)
    {
        // The key that ends it may throw it.
        Find(game).Get<otherPowers>()?.dropObjects();
        new WayOut(game, static _ => { }).ReturnToTheGame();
        Hide(game);
        walked = Walks.Of(game, Later);
        return SceneReading.Of(game);
    }

    private string Act(TestGame game)
    {
        game.Run(0.5);
        Hide(game);
        string story = string.Join(", ", Deeds.Select(deed =>
        {
            string told = Act(game, new Random(deed));

            // Grass that he left has shown him to everybody.
            Hide(game);
            return told;
        }).ToArray());

        // A shot under way meets nothing any more in a loaded game.
        for (int i = 0; i < LongestShot && game.Scene.Find<projectileSystem>() != null; i++)
        {
            game.Frames(1);
        }

        game.Frames(Pause);
        return story;
    }

    /// <summary>Guards who hunt somebody are somewhere else each time.</summary>
    private static void Hide(TestGame game) => Find(game).setVisibleToAIState(false);

    /// <summary>Wherever he hangs or sits.</summary>
    private static playerController Find(TestGame game) => game.Scene.Find<menuPause>()!.playerControllerManager!;

    private static string Act(TestGame game, Random random)
    {
        switch (random.Next(8))
        {
            case < 4 when Pick<Collider>(game, random, static one => one.IsTrigger) is { } reach
                && game.Scene.Physics.RayCast(reach.Transform.Position + (Vector3.UnitY * 1.5f), -Vector3.UnitY, out RayHit ground, 6f):
                Find(game).Transform.Position = ground.Point + (Vector3.UnitY * 0.05f);
                game.Run(0.4);
                game.Tap(KeyCode.E);
                game.Run(random.NextDouble() * 2);
                return $"use {reach.Object.Path}";
            case 4 when Pick<ragdollActivator>(game, random, static _ => true) is { } body:
                body.pushCharacter(new Vector3(random.Next(-3, 4), 0f, random.Next(-3, 4)));
                return $"knock over {body.Object.Path}";
            case 5 when Pick<health>(game, random, static one => one.Object.GetInParents<gameManager>() == null) is { } victim:
                victim.takeConstantDamage(random.Next(10, 200));
                game.Run(0.2);
                return $"hurt {victim.Object.Path}";
            default:
                KeyCode key = Keys[random.Next(Keys.Length)], way = random.Next(2) == 0 ? KeyCode.W : KeyCode.S;
                double held = random.Next(2) == 0 ? 0.02 : random.NextDouble();
                game.Hold(held, key, way);
                return FormattableString.Invariant($"{key} and {way} for {held:0.00} s");
        }
    }

    private static T? Pick<T>(TestGame game, Random random, Predicate<T> isMeant)
        where T : Component
    {
        List<T> all = [];
        game.Scene.FindAll(all);
        all.RemoveAll(one => !isMeant(one) || (one is Collider && one.Object.GetInParents<playerController>() != null));
        return all.Count == 0 ? null : all[random.Next(all.Count)];
    }
}
