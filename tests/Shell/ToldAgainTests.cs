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
    /// What may show: it sets how things stand, and a pickup comes to light, somebody flies, or a turret shoots. The last three take the
    /// player for a thing, whom another call hides then.
    /// </summary>
    private static readonly string[] Exempt =
    [
        "padlockSystem.setCorrectCode", "padlockSystem.setLockedState", "flySystem.enableOrDisableFlyingMode",
        "AITurret.enableOrDisableWeapons",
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
        State? before = null;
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

    private static string? Tell(TestGame game, Type type, MethodInfo operation, object? kind, State before)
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
            return game.Scene.ActiveLevel == level ? Difference(before, Read(game)) : "another level";
        }
        catch (Exception)
        {
            // Many want what only their own callers have. That is no matter of saved games.
            return null;
        }
    }

    private static State Read(TestGame game)
    {
        if (game.Scene.FindPath(Character) is not { IsActive: true } character || character.Get<playerController>() is not { } body)
        {
            return new(Vector3.Zero, ["no player"]);
        }

        List<string> lines = [];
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
        return new(character.Transform.Position, lines);
    }

    private static int Whole(float value) => (int)MathF.Round(value);

    /// <summary>Null if there is none.</summary>
    private static string? Difference(State before, State after)
    {
        List<string> changes = [.. after.Lines.Except(before.Lines).Select(line => $"now {line}")];
        if (Vector3.Distance(before.Place, after.Place) > 0.7f)
        {
            changes.Add($"moved from {before.Place} to {after.Place}");
        }

        return changes.Count == 0 ? null : string.Join("; ", changes);
    }

    /// <summary>What belongs to the player: where he is, and everything else in lines.</summary>
    private sealed record State(Vector3 Place, List<string> Lines);
}
