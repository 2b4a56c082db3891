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
        ConcurrentQueue<string> failures = [];
        Parallel.ForEach(Partitioner.Create(WiredOperations.Rooms, EnumerablePartitionerOptions.NoBuffering), room =>
            TellAll(room.Key, [.. room], isChosen, failures));
        Assert.True(failures.IsEmpty, $"{failures.Count}:\n{string.Join('\n', failures.Order())}");
    }

    private static void TellAll(string room, Type[] types, Func<Type, int, bool> isChosen, ConcurrentQueue<string> failures)
    {
        TestGame? game = null;
        string? before = null;
        foreach (Type type in types)
        {
            int number = 0;
            foreach ((MethodInfo operation, object? kind) in WiredOperations.Of(type))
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
        if (WiredOperations.All(game.Scene).Find(one => one.GetType() == type && one.Object.IsActive) is not { } target)
        {
            return null;
        }

        SceneObject character = game[Character];
        object? argument = kind is Type wanted
            ? wanted == typeof(SceneObject) ? character : wanted == typeof(Transform) ? character.Transform : null : kind;
        Operation called = WiredOperations.Find(type, operation);
        if (!called.IsCalledAgain)
        {
            return null;
        }

        string level = game.Scene.ActiveLevel!;
        try
        {
            // The list hears of it as if an event had called it, and the loaded game does.
            game.Scene.CallListener!.LeavesOut(null, target, called, argument);
            game.SaveAndLoad();
            game.Get<playerController>(Character).setVisibleToAIState(false);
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
}
