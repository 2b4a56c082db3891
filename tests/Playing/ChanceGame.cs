using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Somebody does this and that in three rooms and saves. Twenty seconds later the game stands as it stands twenty seconds after loading.
/// </summary>
/// <param name="Deeds">The seed of each, below zero where a thing is shoved. Any can be left out without changing the others.</param>
/// <param name="Pause">Frames between the last of them and saving: one at least, in which the game hears of a key that was let go.</param>
internal sealed record ChanceGame(string[] Rooms, int[] Deeds, int Pause)
{
    private const double Later = 20;

    /// <summary>Seconds from one look at the game to the next: what stands there only for a moment doesn't count.</summary>
    private const double Between = 2.3;

    /// <summary>Frames.</summary>
    private const int LongestShot = 90;

    /// <summary>Frames.</summary>
    private const int LongestLie = 500;

    /// <summary>Frames.</summary>
    private const int Grip = 10;

    /// <summary>Metres.</summary>
    private const float Depth = -0.5f;

    /// <summary>Metres from below or above where somebody was thrown to where he stands in the loaded game.</summary>
    private const float Near = 1f;

    /// <summary>Metres.</summary>
    private const float Roll = 2.5f;

    /// <summary>Metres.</summary>
    private const float Touch = 0.25f, Car = 5f;

    /// <summary>Metres. Whoever is off by less is where he was.</summary>
    private const float Step = 0.5f;

    /// <summary>Metres.</summary>
    private const float Arm = 0.8f, Foot = 0.2f;

    /// <summary>Frames by which the same game is played later or saved earlier to see what chance does.</summary>
    private static readonly int[] Moments = [2, 5, 13, 1, 3, 8, 21, 34];

    /// <summary>Metres or radians a second that nobody sees.</summary>
    private const float Creeping = 0.1f;

    /// <summary>Metres.</summary>
    private const float Lift = 0.001f;

    /// <summary>How often it is played anew at most, while a difference is left.</summary>
    private const int Replays = 40;

    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.E, KeyCode.F, KeyCode.G, KeyCode.Space, KeyCode.C, KeyCode.Mouse0, KeyCode.Mouse0, KeyCode.Mouse1,
        KeyCode.H, KeyCode.Q, KeyCode.R, KeyCode.T, KeyCode.V, KeyCode.Z, KeyCode.X, KeyCode.P, KeyCode.Y, KeyCode.L, KeyCode.Alpha2,
    ];

    /// <summary>Whoever rolls about as a ball is on his feet in a loaded game, and leaves no ball behind.</summary>
    private const string Ball = "ball";

    /// <summary>Few rooms have any, and few of all that one can use is a door.</summary>
    private static readonly string[] WithDoors = ["doors", "guarded-doors", "shot-door", "what-shots-hit"];

    /// <summary>
    /// How a player stands, looks and holds his weapons is the matter of other tests. Here it counts how he is and what he has.
    /// </summary>
    private static readonly string[] Bearing =
    [
        "/Camera Rig", "/HUD/", "/Casting Hand", " for friends", " playerController.", " playerWeaponsManager.", " IKWeaponSystem.", " IKSystem.",
        " playerWeaponSystem.usingRight", " playerWeaponSystem.carrying", " playerWeaponSystem.aiming", " upperBodyRotationSystem.",
        " scannerSystem.", " footStepManager.", " gravitySystem.gravityDirection", " usingDevicesSystem.current",
        " grabObjects.objectFocus", " grabObjects.currentPhysicalObjectToGrabFound", " CapsuleCollider.", " Rigidbody.CentreOfMass",
        " closeCombatSystem.combatCanBeUsed",
    ];

    /// <summary>What else may differ, and why.</summary>
    private static readonly (string What, string Why)[] Excuses =
    [
        ("Checkpoints/", "the last one listens to nobody"),
        (" factionSystem.characterFactionManagerList", "the dead of a loaded game take no side; whether the living do is looked at"),
        (" dialogSystem.current", "a talk begins anew"),
        (" CameraScreen.IsSeen", "a player looks there or elsewhere"),
        ("/Typed ", "half a password"),
        ("/Screen/Code Text.Value", "half a password"),
        ("Wheel turn", "a car stood a hand's breadth further on"),
        (" carController.resetTimer", "it counts while a car lies on its side"),
        ("/Halo Element.Size", "it stops swelling when somebody comes"),
        (".OpacityInTheWay", "the camera looks through what is before it"),
        (".FadedFor", "the camera looks through what is before it"),
    ];

    public static ChanceGame From(int seed)
    {
        var random = new Random(seed);
        string[] rooms = random.GetItems(JoinedRooms.Enterable, 3);
        if (random.Next(4) == 0)
        {
            rooms[0] = random.GetItems(WithDoors, 1)[0];
        }

        var game = new ChanceGame(
            [.. rooms.Distinct().Where(static room => room != Ball)],
            [.. Enumerable.Range(0, random.Next(1, 9)).Select(_ => random.Next())], random.Next(4) == 0 ? 1 : random.Next(1, 100));
        return game with { Deeds = [.. Enumerable.Range(0, random.Next(4)).Select(_ => ~random.Next()), .. game.Deeds] };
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
        if (who.isDead || ((who.driving || !who.playerOnGround) && (who.Transform.Position.Y < Depth || IsOverAbyss(game, who))))
        {
            return null;
        }

        bool isThrown = who.isDown || IsInSomething(game, who) || (!who.playerOnGround && who.isFree(claims.body | claims.flight));
        Vector3 place = who.Transform.Position;
        string[] waysOut = FindLiftDoors(game), flying = FindFlying(game);
        saveGameSystem menu = game.Scene.Find<saveGameSystem>()!;
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);
        Dictionary<string, Vector3> loose = FindLoose(game);
        Outcome expected = Wait(game), loaded;
        if (Find(game).isDead)
        {
            // A loaded game spares whoever was in a fight.
            return null;
        }

        string[] moved = FindMoved(game, loose);
        List<SceneReading.Difference> found;
        try
        {
            // In the same moment somebody would see him before he hides. Fights are the matter of SavedInTheMidstTests.
            game.Scene.Find<gameManager>()!.place.handOver(
                menu.loadFile().Single(static one => !one.isCheckpointSave), inSameMoment: false);
            game.Frames(2);
            Hide(game);
            isThrown &= (place - Find(game).Transform.Position).OnPlane(Vector3.UnitY).Length() < Near;

            // What he held is in his hands again.
            game.Frames(Grip);
            loaded = Wait(game, expected.Seconds);
            found = expected.Compare(loaded);
        }
        catch (Exception problem)
        {
            // The other game had nothing to complain about.
            return ([new SceneReading.Difference("The loaded game", problem.Message, null, null)], story);
        }

        // They open for whoever was saved in the cabin.
        found.RemoveAll(one => Array.Exists(waysOut, path => $"{one.Path}/".StartsWith($"{path}/", StringComparison.Ordinal)));

        // What lies in the way of something that moves may be touched by it.
        Vector3[] movers = [.. flying.Where(loose.ContainsKey).Select(path => loose[path])];
        found.RemoveAll(one => one is { Kind: Rests.Kind, Before: Vector3 before, After: Vector3 after }
            && Vector3.Distance(before, after) < Touch && Array.Exists(movers, mover => Vector3.Distance(mover, before) < Car));

        // Whatever fell or rolled comes to rest a little further on, also if it did so only later, in both games.
        flying = [.. flying, .. moved.Intersect(FindMoved(game, loose))];
        found.RemoveAll(one => one is { Before: Vector3 before, After: Vector3 after }
            && Vector3.Distance(before, after) < Roll && flying.Contains(one.Path));

        // What comes and goes by itself is no difference.
        Forget(found, expected.FindAll(expected));

        // Half a step further on a pickup is in reach. Whoever slips or is pushed may stand anywhere, if he does without loading, too.
        float gap = Vector3.Distance(expected.Stand, loaded.Stand);
        Vector3? stand = isThrown || gap < Step ? loaded.Stand : null;
        for (int i = 0; i < Replays && found.Count > 0; i++)
        {
            try
            {
                Outcome other = PlayAgain(i, expected.Seconds, stand);
                Forget(found, expected.FindAll(other));
                stand ??= Vector3.Distance(expected.Stand, other.Stand) > gap / 2f ? loaded.Stand : null;
            }
            catch (Exception)
            {
                // That one explains nothing.
            }
        }

        return (found, story);
    }

    /// <summary>Without saving, and a little different each time: every second one as if it had been loaded.</summary>
    private Outcome PlayAgain(int time, double seconds, Vector3? stand)
    {
        var random = new Random(time);
        using TestGame game = JoinedRooms.Load(Rooms);
        int moment = Moments[time % Moments.Length] * (1 + (time / Moments.Length));
        if (time % 2 == 0)
        {
            Act(game);
            game.Frames(moment);
            Stir(game, time);
        }
        else
        {
            (this with { Pause = Math.Max(1, Pause - Math.Min(moment, Grip)) }).Act(game);
            Stir(game, time);
            stand += NextStep(random) / 2f;
            BeginAnew(game, stand, random);
        }

        return Wait(game, seconds, stand, time < Moments.Length ? null : () => Jostle(game, random));
    }

    /// <summary>He got up in the frame of a car, which pushes him out when the game is loaded.</summary>
    private static bool IsInSomething(TestGame game, playerController who)
    {
        List<Collider> around = [];
        game.Scene.Physics.OverlapSphere(who.Transform.Position + Vector3.UnitY, Foot, around);
        return around.Exists(one => !one.IsTrigger && !one.Transform.IsAtOrBelow(who.Transform));
    }

    /// <summary>Over it he is lost in one game, and back at its edge in the other.</summary>
    private static bool IsOverAbyss(TestGame game, playerController who) => !game.Scene.Physics.RayCast(
        who.Transform.Position - (Vector3.UnitY * Foot), -Vector3.UnitY, out _, who.Transform.Position.Y - Depth);

    /// <summary>To any side.</summary>
    private static Vector3 NextStep(Random random) => new Vector3(random.NextSingle() - 0.5f, 0f, random.NextSingle() - 0.5f) * Step;

    /// <summary>Whoever walks goes round a crate, or against it.</summary>
    private static void Jostle(TestGame game, Random random)
    {
        List<AINavMesh> people = [];
        game.Scene.FindAll(people);
        foreach (AINavMesh one in people.Where(static one => one.Get<Rigidbody>()?.Velocity.Length() > Step))
        {
            one.Transform.Position += one.Transform.Right * ((random.NextSingle() - 0.5f) * Step);
        }
    }

    private static Dictionary<string, Vector3> FindLoose(TestGame game)
    {
        List<Rigidbody> bodies = [];
        game.Scene.FindAll(bodies);
        return bodies.Where(static one => !one.IsKinematic || IsDown(one)).GroupBy(static one => one.Object.Path)
            .ToDictionary(static one => one.Key, static one => one.First().Transform.Position);
    }

    private static string[] FindMoved(TestGame game, Dictionary<string, Vector3> before) =>
    [
        .. FindLoose(game).Where(one => !before.TryGetValue(one.Key, out Vector3 place) || Vector3.Distance(place, one.Value) > Step
            || IsDown(game[one.Key].Get<Rigidbody>()!)).Select(static one => one.Key),
    ];

    private static bool IsDown(Rigidbody one) => one.Get<ragdollActivator>() is { playerState: not ragdollActivator.healthState.alive };

    private static string[] FindFlying(TestGame game)
    {
        List<Rigidbody> bodies = [];
        game.Scene.FindAll(bodies);
        return
        [
            .. bodies.Where(static one => (!one.IsKinematic && one.Velocity.Length() > Creeping) || IsDown(one))
                .Select(static one => one.Object.Path),
        ];
    }

    /// <summary>Of the lift in which he is.</summary>
    private static string[] FindLiftDoors(TestGame game)
    {
        List<elevatorSystem> lifts = [];
        game.Scene.FindAll(lifts);
        return
        [
            .. lifts.Where(one => one.hasInside(Find(game).Object))
                .SelectMany(static one => one.floors.Select(static floor => floor.outsideElevatorDoor).Append(one.insideElevatorDoor))
                .Select(static door => door.OrNull()?.Path).OfType<string>(),
        ];
    }

    /// <summary>What differs as much between two games of which none was loaded is chance.</summary>
    private static void Forget(List<SceneReading.Difference> found, List<SceneReading.Difference> chance) =>
        found.RemoveAll(one => chance.Exists(other => Explains(other, one)));

    private static bool Explains(SceneReading.Difference chance, SceneReading.Difference one) =>
        chance.Path == one.Path && chance.Kind == one.Kind && SizeOf(chance) >= SizeOf(one) * 0.5f;

    /// <summary>Endless where it can't be measured.</summary>
    private static double SizeOf(SceneReading.Difference one) => (one.Before, one.After) switch
    {
        (double before, double after) => Math.Abs(before - after),
        (Vector3 before, Vector3 after) => Vector3.Distance(before, after),
        (Vector4 before, Vector4 after) => (before - after).Length(),
        _ => double.PositiveInfinity,
    };

    /// <summary>
    /// As in a loaded game: whoever fell is up again, whoever fought somebody is at his post and has forgotten him, what crept stands, and
    /// what leans somewhere may slip.
    /// </summary>
    /// <param name="stand">Of a player on foot.</param>
    private static void BeginAnew(TestGame game, Vector3? stand, Random random)
    {
        List<ragdollActivator> bodies = [];
        game.Scene.FindAll(bodies);
        bodies.RemoveAll(static one => one.playerState != ragdollActivator.healthState.fallen || one.fall.isAsleep);
        bodies.ForEach(static one => one.quickGetUp());
        LetGo(game);
        if (Find(game) is { driving: false } slider)
        {
            slider.mainRigidbody?.Velocity = Vector3.Zero;
        }

        // Whoever was thrown or ran goes on for a while.
        for (int i = 0; i < LongestShot && stand is { } place && Find(game) is { driving: false } hero; i++)
        {
            hero.Transform.Position = place;
            hero.mainRigidbody?.Velocity = Vector3.Zero;
            game.Frames(1);
        }

        fightWatch.Of(game.Scene).endFightOf(Find(game).Object);
        List<Rigidbody> things = [];
        game.Scene.FindAll(things);
        things.RemoveAll(static one => one.IsKinematic || one.Velocity.Length() > Creeping || one.AngularVelocity.Length() > Creeping);
        foreach (Rigidbody one in things)
        {
            // Put down anew, what leans has to find its hold again.
            one.Transform.Position += Vector3.UnitY * Lift;
            (one.Velocity, one.AngularVelocity) = (NextStep(random) * Creeping, Vector3.Zero);
        }
    }

    /// <summary>
    /// Heaps and fights end in another way when a shot strays or somebody stands a step further on, also where nobody loads a game.
    /// </summary>
    private static void Stir(TestGame game, int seed)
    {
        var random = new Random(seed);
        for (int i = 0; i <= seed; i++)
        {
            game.Scene.Random.Range(0f, 1f);
        }

        List<AINavMesh> people = [];
        game.Scene.FindAll(people);
        people.ForEach(one => one.Transform.Position += NextStep(random));

        List<Rigidbody> bodies = [];
        game.Scene.FindAll(bodies);

        // Also what leans, creeps or is about to be struck.
        foreach (Rigidbody one in bodies.Where(static one => !one.IsKinematic && one.Velocity != Vector3.Zero))
        {
            one.Velocity += NextStep(random) * (one.OwnVelocity.Length() > Step ? 1f : 0.5f);
        }
    }

    private static bool IsMeant(SceneReading.Difference one)
    {
        string what = $"{one.Path} {one.Kind}";
        return !Array.Exists(Excuses, excuse => what.Contains(excuse.What, StringComparison.Ordinal))
            && !(what.StartsWith("Game/", StringComparison.Ordinal)
                && Array.Exists(Bearing, part => what.Contains(part, StringComparison.Ordinal)));
    }

    /// <summary>Whoever reads, rides or holds something lets go of it, as he has in a loaded game.</summary>
    /// <param name="seconds">For which the other game waited until he was free. What goes round went on meanwhile.</param>
    /// <param name="stand">Where he stands in the other game.</param>
    /// <param name="between">Called each half second.</param>
    private static Outcome Wait(TestGame game, double seconds = 0, Vector3? stand = null, Action? between = null)
    {
        double start = game.Passed;
        var rests = Rests.Of(game, Ground.Of(Find(game).Object).Object);
        LetGo(game);
        game.Run(Math.Max(0, seconds - (game.Passed - start)));
        seconds = game.Passed - start;
        Find(game).Transform.Position = stand ??= Find(game).Transform.Position;
        Hide(game);
        var walked = Walks.Of(game, Later, between);
        SceneReading first = SceneReading.Of(game);
        game.Run(Between);
        SceneReading second = SceneReading.Of(game);
        game.Run(Between);
        rests.Follow();
        return new Outcome([first, second, SceneReading.Of(game)], walked, rests, FindForgotten(game), seconds, stand.Value);
    }

    /// <summary>Whoever lives and takes no side: the level's list of all fighters doesn't have him.</summary>
    private static string[] FindForgotten(TestGame game)
    {
        List<characterFactionManager> all = [];
        game.Scene.FindAll(all);
        return
        [
            .. all.Where(static one => one.factionManager?.characterFactionManagerList.Contains(one) == false
                && !applyDamage.checkIfDead(one.Object)).Select(static one => one.Object.Path),
        ];
    }

    private static void LetGo(TestGame game)
    {
        // What he holds by a power falls, as it has in a loaded game. The key that ends it may throw it.
        List<Rigidbody> held = [];
        game.Scene.FindAll(held);
        held.RemoveAll(static one => heldThing.Of(one.Object) == null);
        Find(game).Get<otherPowers>()?.dropObjects();
        held.ForEach(static one => heldThing.Of(one.Object)?.lose());
        held.ForEach(static one => one.Velocity = Vector3.Zero);

        // What he works at would be done before he has left it.
        Find(game).interrupt(claims.atDevice);
        new WayOut(game, static _ => { }).ReturnToTheGame();
    }

    private string Act(TestGame game)
    {
        game.Run(0.5);
        Hide(game);
        string story = string.Join(", ", Deeds.Select(deed =>
        {
            string told = deed < 0 ? Shove(game, new Random(~deed)) : Act(game, new Random(deed));

            // Grass that he left has shown him to everybody.
            Hide(game);
            return told;
        }).ToArray());

        game.Frames(Pause);

        // A shot under way meets nothing any more in a loaded game, and a magazine that is half in its weapon is out of it again.
        for (int i = 0; i < LongestShot && (game.Scene.Find<projectileSystem>() != null || IsReloading(game)); i++)
        {
            game.Frames(1);
        }

        // Whoever lies beside a zone gets up in it, or half a step before it.
        for (int i = 0; i < LongestLie && Find(game) is { isDown: true, isDead: false } hero && IsBesideZone(game, hero); i++)
        {
            game.Frames(1);
        }

        return story;
    }

    private static bool IsBesideZone(TestGame game, playerController hero)
    {
        List<Collider> all = [];
        game.Scene.FindAll(all);
        Vector3 place = hero.Transform.Position;
        return all.Exists(one => one.IsTrigger && one.Object.GetInParents<gameManager>() == null
            && Vector3.Distance(Vector3.Clamp(place, one.Bounds.Min, one.Bounds.Max), place) < Near);
    }

    private static bool IsReloading(TestGame game)
    {
        List<playerWeaponSystem> weapons = [];
        game.Scene.FindAll(weapons);
        return weapons.Exists(static one => one.reload.reloading);
    }

    /// <summary>Guards who hunt somebody are somewhere else each time.</summary>
    private static void Hide(TestGame game) => Find(game).setVisibleToAIState(false);

    /// <summary>Wherever he hangs or sits.</summary>
    private static playerController Find(TestGame game) => game.Scene.Find<menuPause>()!.playerControllerManager!;

    /// <summary>As a blow or a car does it to a crate, a ball or a parked car.</summary>
    private static string Shove(TestGame game, Random random)
    {
        if (Pick<Rigidbody>(game, random, static one => !one.IsKinematic && one.Get<playerController>() == null
            && one.Object.GetInParents<gameManager>() == null) is not { } thing)
        {
            return "nothing to shove";
        }

        thing.Velocity += new Vector3(random.Next(-5, 6), random.Next(4), random.Next(-5, 6));
        game.Run(random.NextDouble() * 2);
        return $"shove {thing.Object.Path}";
    }

    private static string Act(TestGame game, Random random)
    {
        int kind = random.Next(9);
        switch (kind)
        {
            case < 4 when Pick<Collider>(game, random, one => one.IsTrigger && (kind < 2 || one.Object.Tag == "device")) is { } reach
                && FindStand(game, reach.Object) is { } stand:
                Find(game).Transform.Position = stand + (Vector3.UnitY * 0.05f);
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
            case 6 when Pick<doorSystem>(game, random, static _ => true) is { } door:
                // As a button or a lever does it.
                door.changeDoorsStateByButton();
                game.Run(random.NextDouble() * 2);
                return $"open or close {door.Object.Path}";
            default:
                KeyCode key = Keys[random.Next(Keys.Length)], way = random.Next(2) == 0 ? KeyCode.W : KeyCode.S;
                double held = random.Next(2) == 0 ? 0.02 : random.NextDouble();
                game.Hold(held, key, way);

                // A blow, a leap or a cast is over by then. A loaded game has forgotten it, like a shot under way.
                game.Run(0.5);
                return FormattableString.Invariant($"{key} and {way} for {held:0.00} s");
        }
    }

    /// <summary>Beside somebody, not in him. Nobody gets onto the edge of a door or a fence, from which one slips.</summary>
    private static Vector3? FindStand(TestGame game, SceneObject thing)
    {
        Vector3 place = thing.Transform.Position + (thing.GetInParents<ragdollActivator>() == null ? Vector3.Zero : Vector3.UnitX * Arm);
        Vector3[] sole = [Vector3.Zero, Vector3.UnitX * Foot, Vector3.UnitX * -Foot, Vector3.UnitZ * Foot, Vector3.UnitZ * -Foot];
        List<Vector3> ground = [];
        foreach (Vector3 side in sole)
        {
            if (game.Scene.Physics.RayCast(place + side + (Vector3.UnitY * 1.5f), -Vector3.UnitY, out RayHit hit, 6f))
            {
                ground.Add(hit.Point);
            }
        }

        return ground.Count == sole.Length && ground.Max(static one => one.Y) - ground.Min(static one => one.Y) < Foot ? ground[0] : null;
    }

    private static T? Pick<T>(TestGame game, Random random, Predicate<T> isMeant)
        where T : Component
    {
        List<T> all = [];
        game.Scene.FindAll(all);
        all.RemoveAll(one => !isMeant(one) || (one is Collider && one.Object.GetInParents<playerController>() != null));
        return all.Count == 0 ? null : all[random.Next(all.Count)];
    }

    /// <summary>How a game stands at three moments.</summary>
    /// <param name="Forgotten">By their factions.</param>
    /// <param name="Seconds">Until he was free.</param>
    /// <param name="Stand">Where he was then.</param>
    private sealed record Outcome(
        SceneReading[] Readings, Walks Walked, Rests Rested, string[] Forgotten, double Seconds, Vector3 Stand)
    {
        /// <summary>What differs each time.</summary>
        public List<SceneReading.Difference> Compare(Outcome other)
        {
            List<SceneReading.Difference> found = Readings[0].Compare(other.Readings[0]);
            foreach (SceneReading later in other.Readings[1..])
            {
                HashSet<(string, string)> still = [.. Readings[0].Compare(later).Select(static one => (one.Path, one.Kind))];
                found.RemoveAll(one => !still.Contains((one.Path, one.Kind)));
            }

            found.AddRange(Walked.Compare(other.Walked));
            found.AddRange(Rested.Compare(other.Rested));
            found.AddRange(other.Forgotten.Except(Forgotten).Select(static one => new SceneReading.Difference(one, "side", null, null)));
            found.RemoveAll(static one => !IsMeant(one));
            return found;
        }

        /// <summary>Also what differs only once.</summary>
        public List<SceneReading.Difference> FindAll(Outcome other) =>
        [
            .. other.Readings.SelectMany(Readings[0].Compare), .. Walked.Compare(other.Walked),
            .. Rested.Compare(other.Rested, isChance: true),
        ];
    }
}
