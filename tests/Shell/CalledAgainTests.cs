using System.Collections.Concurrent;
using System.Reflection;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// What an event of a level calls by name is so from then on. Two tables of every operation of every component, so that no new one can be
/// forgotten: called by an event, saved, loaded and compared; and called twice, which must be as called once. What acts once isn't called
/// again: there the component's own record has to say what it did.
/// </summary>
public sealed class CalledAgainTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>What may differ, and why.</summary>
    private static readonly Dictionary<string, string> Excuses = new()
    {
        ["findObjectivesSystem.aimWeapon"] = Mind,
        ["findObjectivesSystem.checkShootOrigin"] = Mind,
        ["findObjectivesSystem.checkSuspect"] = Mind,
        ["findObjectivesSystem.drawWeapon"] = Mind,
        ["findObjectivesSystem.targetAdquired"] = Mind,
        ["AITurret.overrideTurretControlState"] = Steered,
        ["AITurret.setOnSpottedState"] = Moment,
        ["AITurret.startOverride"] = Steered,
        ["bystander.goBack"] = Moment,
        ["objectiveEventSystem.stopObjective"] = Failed,
        ["waypointPlayerPathSystem.stopPath"] = Failed,
        ["computerDevice.activateComputer"] = Used,
        ["enemyHackPanel.activateHackPanel"] = Used,
        ["examineObjectSystem.examineDevice"] = Used,
        ["examineObjectSystem.setExamineDeviceState"] = Used,
        ["examineObjectSystem.setRotationState"] = Used,
        ["examineObjectSystem.showExamineMessage"] = Used,
        ["examineObjectSystem.stopExamineDevice"] = Used,
        ["hackTerminal.activeHack"] = Used,
        ["inventoryBankSystem.setUsingInventoryBankState"] = Used,
        ["manageAITarget.activateHack"] = Used,
        ["padlockSystem.activatePadlock"] = Used,
        ["puzzleSystem.startOrStopPuzzle"] = Used,
        ["railMechanism.setUsingRailState"] = Used,
        ["elevatorFloorsPanel.activateElevatorFloorPanel"] = Used,
        ["dragObjectSystem.grabObject"] = Used,
        ["cameraSeat.take"] = Moment,
        ["complaints.speak"] = Moment,
        ["playSoundOnTriggerEnter.playSound"] = Moment,
        ["tutorialActivatorSystem.activateTutorial"] = Moment,
        ["hologramDoor.openHologramDoorByExternalInput"] = "nobody stands before it, and it opened for a lift",
        ["placeObjectSystem.checkIfCanBePlaced"] = Emptied,
        ["placeObjectSystem.moveObjectToPlace"] = Emptied,
        ["zeroGravityRoomSystem.addObjectToRoom"] = Felt,
        ["zeroGravityRoomSystem.addObjectsToRoom"] = Felt,
        ["zeroGravityRoomSystem.checkObjectToAdd"] = Felt,
        ["zeroGravityRoomSystem.setObjectInsideState"] = Felt,
        ["levelEnd.playAgain"] = Elsewhere,
        ["checkpointSystem.saveAgain"] = Elsewhere,
        ["accessTerminal.setLockedState"] = "one that stands open shows its code",
        ["AITurret.death"] = "who was dead when the level began is on nobody's side",
        ["BezierSpline.setInitialSplinePoint"] = "a place in the world, on something that moves",
        ["airCraftController.useJumpPlatformParable"] = Flies,
        ["airCraftController.useVehicleJumpPlatform"] = Flies,
        ["flyingController.useJumpPlatformParable"] = Flies,
        ["flyingController.useVehicleJumpPlatform"] = Flies,
        ["hoverBoardController.disableVehicle"] = "it lies as it leant",
        ["hoverBoardController.enterOrExitFromWayPoint"] = "a board that a rail holds doesn't feel for the ground",
        ["IKWeaponSystem.drawOrKeepWeaponFirstPerson"] = Carried,
        ["IKWeaponSystem.enableOrDisableWeaponMesh"] = Carried,
        ["electronicDevice.activateDevice"] = "whoever had it in his hands has let go",
        ["electronicDevice.setDeviceState"] = "whoever had it in his hands has let go",
        ["flySystem.enableOrDisableFlyingMode"] = "he had just left the ground",
        ["enemyHackPanel.setCorrectlyHackedState"] = HackedPanel,
        ["enemyHackPanel.setHackResult"] = HackedPanel,
        ["explosiveBarrel.explodeBarrel"] = Thrown,
        ["explosiveBarrel.waitToExplode"] = Thrown,
        ["health.killByButton"] = Dead,
        ["health.killCharacter"] = Dead,
        ["inventoryManager.setInventorySlotAmountValue"] = "slots that are too many are gone, if they are empty",
        ["manageAITarget.setCorrectlyHackedState"] = HackedPanel,
        ["manageAITarget.setHackResult"] = HackedPanel,
        ["playerStatesManager.setAllControllerComponentsState"] = "his feet listen while he walks, which only their switched-off component says",
        ["teleportationPlatform.sendObject"] = "who came to a pad that slept may stay when it wakes; in a loaded game it sends him on",
        ["puzzleSystem.solvePuzzle"] = "a loaded game lays the pieces of a solved table into their places",
        ["ragdollBuilder.buildRagdollComponents"] = Joints,
        ["vehicleHUDManager.activateSelfDestruction"] = Wreck,
        ["vehicleHUDManager.destroyVehicle"] = Wreck,
        ["vehicleHUDManager.killByButton"] = Wreck,
        ["vehicleAINavMesh.SetTarget"] = "a car that drives itself drives on, also into others",
        ["setGravity.reverseGravityDirection"] = "what falls to a point needs no direction of its own",
    };

    /// <summary>What isn't as if it had been called once, though it doesn't turn round.</summary>
    private static readonly Dictionary<string, string> Adds = new()
    {
        ["dropPickUpSystem.createDropPickUpObjects"] = "one for each call; a loaded game makes none, and has them already",
    };

    /// <summary>What nobody tells a thing that sleeps, and why.</summary>
    private static readonly Dictionary<string, string> OnlyAwake = new()
    {
        ["levelEnd.finish"] = "its page would never come",
        ["carController.useJumpPlatformParable"] = Touches,
        ["hoverCraftController.useJumpPlatformParable"] = Touches,
        ["motorBikeController.useJumpPlatformParable"] = Touches,
        ["sphereController.useJumpPlatformParable"] = Touches,
    };

    private const string Flies = "no platform throws an aircraft";
    private const string Touches = "a platform throws what touches it";
    private const string Moment = "over by the time somebody loads the game";
    private const string Felt = "the room feels for itself who is in it";
    private const string Emptied = "a socket that was emptied since holds its piece no longer";
    private const string Used = "whoever used it stands before it";
    private const string Steered = "nobody steers it in a loaded game";
    private const string Elsewhere = "leads out of this moment";
    private const string HackedPanel = "the panel of a friend is gone, also if nobody had used it";
    private const string Wreck = "its pieces lie about for a while, and in a loaded game it is gone";
    private const string Failed = "the screen says for a moment that it failed";
    private const string Thrown = "whom it threw is on his feet again";
    private const string Mind = "a guard's mind begins anew";
    private const string Joints = "they turn as the limbs are held by then";
    private const string Carried = "a weapon is seen as its bearer carries it";
    private const string Dead = "nobody goes on with a game in which he is dead";

    /// <summary>What fails goes to this file at once, so that a run that was ended early still tells something.</summary>
    private static readonly string? Diary = Environment.GetEnvironmentVariable("TOLD_DIARY");

    /// <summary>For hours: each operation in games of its own, also in the slowest table.</summary>
    private static readonly bool IsPatient = Environment.GetEnvironmentVariable("TOLD_ALONE") != null;

    /// <summary>Tries what is excused, and nothing else: what passes needs its excuse no more.</summary>
    private static readonly bool AreExcusesTried = Environment.GetEnvironmentVariable("TOLD_EXCUSED") != null;

    [Fact]
    [Trait("Length", "Long")]
    public void WhatAnEventCalledIsSoInALoadedGame() => Check(CompareLoaded, static _ => true);

    /// <summary>What one operation of a component leaves out, another may put right in the quick test.</summary>
    [Fact]
    [Trait("Kind", "Endurance")]
    public void WhatAnEventCalledAloneIsSoInALoadedGame() => Check(CompareLoaded, static _ => true, areAlone: true);

    /// <summary>A loaded game calls it once, however often somebody came by. What turns something round says so.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void CalledTwiceIsAsCalledOnce() => Check(static (game, calls) =>
    {
        using TestGame other = Begin(game.Scene.ActiveLevel!);
        CallAll(other, calls, times: 2);
        return Compare(SceneReading.Of(game), other);
    }, static call => call.IsCalledAgain && !Adds.ContainsKey(call.Name));

    /// <summary>
    /// Saved in the next short frame, and beside the game that wasn't loaded: 20 s later the same people have moved, followed and answered.
    /// </summary>
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData("at once")]
    [InlineData("in slow motion")]
    [InlineData("asleep")]
    public void ALoadedGameGoesOnAsTheOtherOne(string saved) => Check(
        (game, calls) => CompareLater(game.Scene.ActiveLevel!, calls, saved),
        call => saved != "asleep" || !OnlyAwake.ContainsKey(call.Name), IsPatient);

    private static List<SceneReading.Difference> CompareLater(string room, Call[] calls, string saved)
    {
        using TestGame stays = Begin(room), loaded = Begin(room);
        List<string> sleepers = [];
        foreach (TestGame game in (TestGame[])[stays, loaded])
        {
            Dictionary<Type, Component> targets = [];
            if (saved == "asleep")
            {
                foreach (Type type in calls.Select(static call => call.Type).Distinct())
                {
                    if (Find(game, type) is { } target && target.Object.GetInParents<gameManager>() == null)
                    {
                        targets.Add(type, target);
                    }
                }
            }

            foreach (SceneObject sleeper in targets.Values.Select(static one => one.Object).Distinct())
            {
                sleepers.Add(sleeper.Path);
                Switch(sleeper, false);
            }

            game.Scene.Time.Scale = saved == "in slow motion" ? 0.1f : 1f;
            CallAll(game, calls, times: 1, targets);
            game.Scene.Frame(0.002);
        }

        LoadHidden(loaded);
        foreach (TestGame game in (TestGame[])[stays, loaded])
        {
            game.Scene.Time.Scale = 1f;
            game.Run(1);
            sleepers.ForEach(path => Switch(game.Scene.FindPath(path), true));
        }

        Walks walked = Walks.Of(stays, 20), walkedThen = Walks.Of(loaded, 20);

        // What is offered to him depends on the centimetre where he stands, and where crates float on when they woke. While their room or
        // planet sleeps they fall, and tumble over another edge: a millimetre at first is metres in the end. Their up is their own.
        List<SceneReading.Difference> found = Compare(SceneReading.Of(stays), loaded);
        found.RemoveAll(one => one.Path.Contains("/Use Prompt", StringComparison.Ordinal)
            || one.Kind == "zeroGravityRoomSystem.objectsInsideList"
            || (room is "gravity-room" or "small-planet" && saved == "asleep" && (one.Kind.StartsWith("place", StringComparison.Ordinal)
                || one.Kind.StartsWith("Rigidbody.", StringComparison.Ordinal) || one.Kind == "artificialObjectGravity.normal")));
        return [.. found, .. walked.Compare(walkedThen)];
    }

    /// <summary>As an event of the level does.</summary>
    private static void Switch(SceneObject? thing, bool isOn)
    {
        if (thing.IsAlive())
        {
            var happening = new SceneEvent();
            happening.Wire(thing, "setActive", isOn);
            happening.Raise();
        }
    }

    private static List<SceneReading.Difference> CompareLoaded(TestGame game, Call[] calls)
    {
        SceneReading before = SceneReading.Of(game);
        LoadHidden(game);
        game.Run(1);

        // Who is in the air when a loaded game begins hasn't taken off: his camera hears of it when he lands.
        List<SceneReading.Difference> found = Compare(before, game);
        found.RemoveAll(static one => one.Kind == "playerCamera.onGround");
        return found;
    }

    /// <param name="areAlone">Each operation in a game of its own, and not with all others of its component.</param>
    private static void Check(
        Func<TestGame, Call[], List<SceneReading.Difference>> compare, Func<Call, bool> isTried, bool areAlone = false)
    {
        ConcurrentQueue<string> failures = [];
        ConcurrentDictionary<string, Lazy<HashSet<(string, string)>>> usual = [];
        var all = WiredOperations.Rooms.SelectMany(static room => room.Select(type => (Room: room.Key, Type: type))).SelectMany(one =>
        {
            Call[] calls = [.. FindCalls(one.Type).Where(isTried)];
            Call[][] games = areAlone ? [.. calls.Select(static call => new[] { call })] : [calls];
            return games.Select(some => (one.Room, Calls: some));
        });

        // Those who wait for a room's usual differences must not make room for ever more games.
        var cores = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering), cores, one => Try(one.Room, one.Calls));
        Assert.True(failures.IsEmpty, $"{failures.Count}:\n{string.Join('\n', failures.Order())}");

        // Returns whether they failed.
        bool Try(string room, Call[] calls)
        {
            if (calls.Length == 0 || FindFailure(room, calls) is not { } failure)
            {
                return false;
            }

            // Which of them was it?
            int half = calls.Length / 2;
            bool isKnown = half > 0 && (Try(room, calls[..half]) | Try(room, calls[half..]));
            if (!isKnown && failure.Length > 0)
            {
                Tell($"{room}: {string.Join(", ", calls.Select(static call => $"{call}"))}: {failure}");
            }

            return isKnown || failure.Length > 0;
        }

        void Tell(string failure)
        {
            failures.Enqueue(failure);
            if (Diary != null)
            {
                lock (Diary)
                {
                    File.AppendAllText(Diary, $"{failure}\n");
                }
            }
        }

        // Empty where the game complained: many want what only their own callers have. That is no matter of saved games.
        string? FindFailure(string room, Call[] calls)
        {
            List<SceneReading.Difference> found;
            try
            {
                found = Find(room, calls);
            }
            catch (Exception)
            {
                return "";
            }

            if (found.Count > 0)
            {
                // What is different without any call is no matter of theirs.
                HashSet<(string, string)> known = usual.GetOrAdd(room, room => new(() =>
                    [.. Find(room, []).Select(static one => (one.Path, one.Kind))])).Value;
                found.RemoveAll(one => known.Contains((one.Path, one.Kind)));
            }

            return found.Count == 0 ? null : string.Join("; ", found.Take(4));
        }

        List<SceneReading.Difference> Find(string room, Call[] calls)
        {
            using TestGame game = Begin(room);
            Call[] possible = CallAll(game, calls, times: 1);
            return possible.Length < calls.Length ? Find(room, possible) : compare(game, calls);
        }
    }

    private static IEnumerable<Call> FindCalls(Type type)
    {
        foreach ((MethodInfo operation, object? argument) in WiredOperations.Of(type))
        {
            Operation known = WiredOperations.Find(type, operation);
            bool isKept = known.ActsOnce && !operation.Name.StartsWith("input", StringComparison.Ordinal);
            if ((known.IsCalledAgain || isKept) && Excuses.ContainsKey($"{type.Name}.{operation.Name}") == AreExcusesTried)
            {
                yield return new Call(type, operation, argument, known.IsCalledAgain);
            }
        }
    }

    /// <summary>No guard may have met him before this test hides him.</summary>
    private static void LoadHidden(TestGame game)
    {
        game.SaveAndLoad(frames: 0);
        game.Get<playerController>(Character).setVisibleToAIState(false);
    }

    private static TestGame Begin(string room)
    {
        TestGame game = TestGame.LoadToSave(room, seconds: 0);
        game.Get<playerController>(Character).setVisibleToAIState(false);
        game.Run(1.3);
        return game;
    }

    /// <summary>Those that could be called.</summary>
    /// <param name="targets">Called without any time between; left out, each has its effect first.</param>
    private static Call[] CallAll(TestGame game, Call[] calls, int times, IReadOnlyDictionary<Type, Component>? targets = null)
    {
        List<Call> possible = [];

        // Beside another game.
        game.Scene.MakeCurrent();
        foreach (Call call in calls)
        {
            Component? target = targets?.GetValueOrDefault(call.Type) ?? Find(game, call.Type);
            SceneObject character = game[Character];
            try
            {
                // What is a player's own he has in his own saved things.
                bool isTried = call.IsCalledAgain || target.OrNull()?.Object.GetInParents<gameManager>() == null;
                for (int i = 0; i < times && isTried && target.IsAlive(); i++)
                {
                    var happening = new SceneEvent();
                    happening.Wire(new EventListener
                    {
                        Target = target,
                        Operation = call.Operation.Name,
                        HasArgument = call.Operation.GetParameters().Length > 0,
                        Argument = call.Argument is not Type wanted ? call.Argument
                            : wanted == typeof(Transform) ? character.Transform : character,
                        Caller = game.Scene.Roots.First(static root => root.Object.Get<gameManager>() == null).Object,
                    });
                    happening.Raise();
                }

                game.Frames(targets == null ? 1 : 0);
                possible.Add(call);
            }
            catch (Exception)
            {
                // It wants what only its own callers have.
            }
        }

        game.Run(targets == null ? 1 : 0);
        return [.. possible];
    }

    private static List<SceneReading.Difference> Compare(SceneReading before, TestGame game)
    {
        List<SceneReading.Difference> found = before.Compare(SceneReading.Of(game));
        for (int i = 0; i < 2 && found.Count > 0; i++)
        {
            game.Run(2.3);
            List<SceneReading.Difference> later = before.Compare(SceneReading.Of(game));
            found.RemoveAll(one => !later.Exists(other => (other.Path, other.Kind) == (one.Path, one.Kind)));
        }

        return found;
    }

    private static Component? Find(TestGame game, Type type) =>
        WiredOperations.All(game.Scene).Find(one => one.GetType() == type && one.Object.IsActive);

    private sealed record Call(Type Type, MethodInfo Operation, object? Argument, bool IsCalledAgain)
    {
        public string Name => $"{Type.Name}.{Operation.Name}";

        public override string ToString() => $"{Name}({(Argument as Type)?.Name ?? Argument})";
    }
}
