using System.Collections.Concurrent;
using System.Reflection;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whatever an event of a level called before the game was saved, the loaded game may tell again. A table of every operation of every
/// component, each called so in the smallest room that has it: the player isn't moved, seated, hurt, given, robbed or told anything.
/// </summary>
public sealed class ToldAgainTests
{
    private const string Player = "Game/Players/Player 1", Character = $"{Player}/Character";

    /// <summary>Only components whose names have this in them, such as "vehicle".</summary>
    private static readonly string Only = Environment.GetEnvironmentVariable("TOLD") ?? "";

    /// <summary>
    /// What may show: it sets how things stand, and a pickup comes to light or somebody flies. The last three take the player for a thing,
    /// whom another call hides then.
    /// </summary>
    private static readonly string[] Exempt =
    [
        "padlockSystem.setCorrectCode", "padlockSystem.setLockedState", "flySystem.enableOrDisableFlyingMode",
        "mechanismPart.gearRotated", "gravitySystem.setGravityArrow", "playerController.setCharacterMeshGameObject",
    ];

    /// <summary>
    /// All of them take long: what fails goes to this file at once, so that a run that was ended early still tells something.
    /// </summary>
    private static readonly string? Diary = Environment.GetEnvironmentVariable("TOLD_DIARY");

    [Fact]
    [Trait("Kind", "Endurance")]
    public void NothingHappensToThePlayerTwice() => Check(static (_, _) => true);

    /// <summary>A choice of them, another one for each component.</summary>
    [Fact]
    [Trait("Length", "Long")]
    public void AChoiceOfAllHappensOnce() => Check(static (type, number) => (type.Name.Length + number) % 16 == 0);

    private static void Check(Func<Type, int, bool> isChosen)
    {
        ConcurrentDictionary<Type, (int Size, string Room)> found = [];
        Parallel.ForEach(Directory.EnumerateFiles(Path.Combine(ContentFiles.FindFolder(), "levels/rooms"), "*.json"), file =>
        {
            string room = Path.GetFileNameWithoutExtension(file);
            using var game = new TestGame();
            using Births.Hold hold = game.Scene.Births.HoldBack();
            game.Scene.LoadLevel(room);
            List<Component> all = All(game.Scene);
            if (game.Scene.FindPath("Game/Players") != null && all.Exists(static one => one is playerController { usedByAI: false }))
            {
                foreach (Type type in all.Select(static one => one.GetType()).Distinct().Where(
                    static type => type.Name.Contains(Only, StringComparison.OrdinalIgnoreCase)))
                {
                    found.AddOrUpdate(type, (all.Count, room), (_, other) => other.Size <= all.Count ? other : (all.Count, room));
                }
            }
        });
        Assert.NotEmpty(found);
        ConcurrentQueue<string> failures = [];
        Parallel.ForEach(Partitioner.Create(found.GroupBy(static one => one.Value.Room), EnumerablePartitionerOptions.NoBuffering), room =>
            TellAll(room.Key, [.. room.Select(static one => one.Key).OrderBy(static type => type.Name)], isChosen, failures));
        Assert.True(failures.IsEmpty, $"{failures.Count}:\n{string.Join('\n', failures.Order())}");
    }

    private static void TellAll(string room, Type[] types, Func<Type, int, bool> isChosen, ConcurrentQueue<string> failures)
    {
        TestGame? game = null;
        string? before = null;
        foreach (Type type in types)
        {
            int number = 0;
            foreach ((MethodInfo operation, object? kind) in OperationsOf(type))
            {
                if (!isChosen(type, number++) || Exempt.Contains($"{type.Name}.{operation.Name}"))
                {
                    continue;
                }

                game ??= Begin(room);
                string? failure = Tell(game, type, operation, kind, before ??= Read(game));
                if (failure != null)
                {
                    // Alone, in a game of its own: a guard who learned of an enemy some calls ago hunts him still.
                    game.Dispose();
                    game = Begin(room);
                    failure = Tell(game, type, operation, kind, before = Read(game));
                }

                if (failure != null)
                {
                    string line = $"{type.Name}.{operation.Name}({kind}) in {room}: {failure}";
                    failures.Enqueue(line);
                    if (Diary != null)
                    {
                        lock (Diary)
                        {
                            File.AppendAllText(Diary, $"{line}\n");
                        }
                    }

                    game.Dispose();
                    (game, before) = (null, null);
                }
            }
        }

        game?.Dispose();
    }

    private static TestGame Begin(string room)
    {
        TestGame game = TestGame.LoadToSave(room);
        game.Run(1);
        game.SaveAndLoad();
        game.Get<playerController>(Character).setVisibleToAIState(false);
        game.Run(1);
        return game;
    }

    private static string? Tell(TestGame game, Type type, MethodInfo operation, object? kind, string before)
    {
        if (All(game.Scene).Find(one => one.GetType() == type && one.Object.IsActive) is not { } target)
        {
            return null;
        }

        SceneObject character = game[Character];
        object? argument = kind is Type wanted
            ? wanted == typeof(SceneObject) ? character : wanted == typeof(Transform) ? character.Transform : null : kind;
        var happened = new SceneEvent();
        if (operation.GetParameters().Length == 0)
        {
            happened.Wire(target, operation.Name);
        }
        else
        {
            happened.Wire(target, operation.Name, argument);
        }

        string level = game.Scene.ActiveLevel!;
        try
        {
            game.Scene.Replay(happened.Raise);
            game.Run(0.6);
            string after = game.Scene.ActiveLevel == level ? Read(game) : "another level";
            return after == before ? null : $"{Difference(before, after)}";
        }
        catch (Exception)
        {
            // Many want what only their own callers have. That is no matter of saved games.
            return null;
        }
    }

    /// <summary>With the arguments that events can hand over: true and false, numbers, the player.</summary>
    private static IEnumerable<(MethodInfo Operation, object? Argument)> OperationsOf(Type type)
    {
        foreach (MethodInfo operation in type.GetMethods(BindingFlags.Public | BindingFlags.Instance)
            .OrderBy(static one => one.Name, StringComparer.Ordinal))
        {
            if (operation.IsSpecialName || operation.IsGenericMethod
                || operation.DeclaringType!.Assembly != typeof(gameManager).Assembly || operation.GetParameters().Length > 1)
            {
                continue;
            }

            Type? wanted = operation.GetParameters() is [var only] ? only.ParameterType : null;
            object?[] arguments = wanted == null
                ? [null] : wanted == typeof(bool) ? [true, false] : wanted == typeof(float) ? [5f] : wanted == typeof(int) ? [1]
                : wanted == typeof(Vector3) ? [new Vector3(0f, 30f, 0f)]
                    : wanted == typeof(SceneObject) || wanted == typeof(Transform) ? [wanted] : [];
            foreach (object? argument in arguments)
            {
                yield return (operation, argument);
            }
        }
    }

    /// <summary>What belongs to the player, in lines.</summary>
    private static string Read(TestGame game)
    {
        if (game.Scene.FindPath(Character) is not { IsActive: true } character || character.Get<playerController>() is not { } body)
        {
            return "no player";
        }

        List<string> lines = [];
        Vector3 place = character.Transform.Position;
        lines.Add($"place {Whole(place.X)} {Whole(place.Y)} {Whole(place.Z)}");
        Vector3 up = character.Transform.Up;
        lines.Add($"up {Whole(up.X)} {Whole(up.Y)} {Whole(up.Z)}");
        lines.Add(
            $"drives {body.driving}, at a device {body.usingDevice}, crouches {body.crouching}, first person {body.firstPersonActive}");
        lines.Add($"free {body.isFree(claims.legs)} {body.isFree(claims.hands)} {body.isFree(claims.view)} {body.isFree(claims.menus)}");
        lines.Add(
            $"health {character.Get<health>()?.healthAmount:0}, energy {character.Get<otherPowers>()?.getCurrentEnergyAmount():0}, stands {character.Get<ragdollActivator>()?.playerState}");
        lines.Add(
            $"weapons {string.Join(' ', character.Get<playerWeaponsManager>()?.weaponsList.Where(static one => one.IsAlive() && one.weaponEnabled)
            .Select(static one => $"{one.getWeaponSystemName()} {one.getWeaponSystemManager()?.weaponSettings.remainAmmo}") ?? [])}");
        lines.Add($"armed {character.Get<playerWeaponsManager>()?.isUsingWeapons()}");
        lines.Add(
            $"carries {string.Join(' ', character.Get<inventoryManager>()?.inventoryList.Where(static one => one.amount > 0).Select(static one => $"{one.Name} {one.amount}") ?? [])}");
        lines.Add(
            $"window {game.Get<menuPause>($"{Player}/HUD").playerMenuActive}, page {game.Get<playerTutorialSystem>($"{Player}/HUD").tutorialOpened}");
        List<pickUpObject> pickups = [];
        game.Scene.FindAll(pickups);
        lines.Add($"things {pickups.Count}");
        return string.Join('\n', lines);
    }

    private static int Whole(float value) => (int)MathF.Round(value);

    private static string Difference(string before, string after)
    {
        string[] old = before.Split('\n');
        return string.Join(
            "; ",
            after.Split('\n').Select((line, i) => i < old.Length && old[i] == line ? "" : $"{(i < old.Length ? old[i] : "")} -> {line}")
                .Where(static line => line.Length > 0));
    }

    private static List<Component> All(Scene scene)
    {
        List<Component> all = [];
        foreach (Transform root in scene.Roots)
        {
            root.Object.GetInChildren(all, includeInactive: true);
        }

        return all;
    }
}
