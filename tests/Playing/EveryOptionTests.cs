using System.Collections.Concurrent;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Each value that a level may write is changed once, in the smallest room that has its component, and somebody plays there: no exception,
/// no place that is no number, and nobody falls out of the world. A component may say in the log that it can't work so.
/// </summary>
public sealed class EveryOptionTests
{
    /// <summary>So many are changed in one run; where that fails, each half is tried again.</summary>
    private const int Together = 8;
    private const double SecondsOfPlay = 4;

    /// <summary>Nobody goes so far in that time, unless he jumps with a thousand times the force.</summary>
    private const float Far = 300f;

    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    private static readonly KeyCode[] Keys =
    [
        KeyCode.E, KeyCode.W, KeyCode.Mouse0, KeyCode.Space, KeyCode.Mouse1, KeyCode.D,
        KeyCode.V, KeyCode.S, KeyCode.C, KeyCode.H, KeyCode.Mouse0, KeyCode.E,
    ];

    /// <summary>Only components whose names have this in them, such as "vehicle".</summary>
    private static readonly string Only = Environment.GetEnvironmentVariable("OPTIONS") ?? "";

    /// <summary>Only one kind of <see cref="Option.Change"/>, such as "Large".</summary>
    private static readonly string OnlyChange = Environment.GetEnvironmentVariable("OPTIONS_CHANGE") ?? "";

    /// <summary>
    /// All of them take long: what fails, and how far it is, goes to this file at once, so that a run that was ended early still tells
    /// something.
    /// </summary>
    private static readonly string? Diary = Environment.GetEnvironmentVariable("OPTIONS_DIARY");

    [Fact]
    [Trait("Kind", "Endurance")]
    public void EachOptionMayHaveAnotherValue()
    {
        List<Option> options = FindAll();
        Assert.NotEmpty(options);
        ConcurrentQueue<string> failures = [];
        IEnumerable<Option[]> runs = options.GroupBy(static option => option.Room).SelectMany(static room =>
        {
            // Those of one component lie apart: one of them may switch it off.
            Option[] all = [.. room];
            int count = (all.Length + Together - 1) / Together;
            return Enumerable.Range(0, count).Select(start => all.Where((_, place) => place % count == start).ToArray());
        });
        int tried = 0;
        Write($"{options.Count} values");
        Parallel.ForEach(Partitioner.Create(runs, EnumerablePartitionerOptions.NoBuffering), run =>
        {
            Try(run, failures);
            int before = Interlocked.Add(ref tried, run.Length) - run.Length;
            if (before / 500 != (before + run.Length) / 500)
            {
                Write($"{before + run.Length} tried");
            }
        });
        Assert.True(failures.IsEmpty, $"{failures.Count} of {options.Count}:\n{string.Join("\n\n", failures.Order())}");
    }

    private static List<Option> FindAll()
    {
        ConcurrentDictionary<Type, (int Size, List<Option> Options)> found = [];
        string content = ContentFiles.FindFolder();
        Parallel.ForEach(Directory.EnumerateFiles(Path.Combine(content, "levels/rooms"), "*.json"), file =>
        {
            string room = Path.GetFileNameWithoutExtension(file);
            using var game = new TestGame();
            using Births.Hold hold = game.Scene.Births.HoldBack();
            game.Scene.LoadLevel(room);
            List<Component> components = All(game.Scene);
            foreach (Component component in components.Where(static one => one.GetType().Name.Contains(
                Only, StringComparison.OrdinalIgnoreCase)).DistinctBy(static one => one.GetType()))
            {
                List<Option> options = [.. Option.On(room, component)
                    .Where(static option => option.Becomes.ToString().Contains(OnlyChange, StringComparison.OrdinalIgnoreCase))];
                found.AddOrUpdate(component.GetType(), (components.Count, options),
                    (_, other) => other.Size <= components.Count ? other : (components.Count, options));
            }
        });
        return [.. found.Values.SelectMany(static one => one.Options)
            .OrderBy(static option => $"{option.Room} {option.Component.Name} {option.Field}", StringComparer.Ordinal)];
    }

    private static void Try(Option[] options, ConcurrentQueue<string> failures)
    {
        Task<(string Changes, string? Failure)> play = Task.Factory.StartNew(() => Play(options), TaskCreationOptions.LongRunning);
        (string changes, string? failure) = play.Wait(Patience) ? play.Result : (string.Join(", ", options.AsEnumerable()), "It hangs.");
        if (failure != null && options.Length > 1)
        {
            Try(options[..(options.Length / 2)], failures);
            Try(options[(options.Length / 2)..], failures);
        }
        else if (failure != null)
        {
            failures.Enqueue($"{changes}: {failure}");
            Write($"{options[0].Room}: {changes}: {failure}");
        }
    }

    private static void Write(string line)
    {
        if (Diary != null)
        {
            lock (Diary)
            {
                File.AppendAllText(Diary, $"{DateTime.Now:T} {line}\n");
            }
        }
    }

    private static (string Changes, string? Failure) Play(Option[] options)
    {
        using var folder = new TemporaryFolder();
        var scene = new Scene(new SceneOptions { DataFolder = folder.Path, IsDeterministic = true });
        string changes = "";
        try
        {
            // Components find the other value when they begin, as if the level's file had it.
            using (scene.Births.HoldBack())
            {
                scene.LoadLevel(options[0].Room);
                changes = string.Join(", ", options.Select(option => option.Write(scene)));
            }

            string level = scene.ActiveLevel!;
            Pass(0.6);
            for (int i = 0; i < Keys.Length && scene.ActiveLevel == level; i++)
            {
                scene.Input.Press(Keys[i]);
                Pass(SecondsOfPlay / Keys.Length);
                scene.Input.Release(Keys[i]);
            }

            return (changes, scene.ActiveLevel == level
                ? FindLost(scene, options.Any(static option => option.IsHuge) ? float.MaxValue : Far) : null);
        }
        catch (Exception failure)
        {
            return (changes,
                $"{failure.GetType().Name}: {failure.Message}\n{string.Join('\n', (failure.StackTrace ?? "").Split('\n').Take(4))}");
        }

        void Pass(double seconds)
        {
            for (double passed = 0; passed < seconds; passed += 0.02)
            {
                scene.Frame(0.02);
            }
        }
    }

    private static string? FindLost(Scene scene, float far)
    {
        List<Component> all = All(scene);
        Transform? lost = all.Find(
            static one => !float.IsFinite(one.Transform.Position.LengthSquared() + one.Transform.Rotation.LengthSquared()))?.Transform;
        return lost != null ? $"`{lost.Object.Path}` is at {lost.Position}"
            : all.Find(one => one is playerController { usedByAI: false } && one.Transform.Position.Length() > far) is { } player
                ? $"The player is at {player.Transform.Position}" : null;
    }

    private static List<Component> All(Scene scene)
    {
        List<Component> all = [];
        scene.FindAll(all, includeInactive: true);

        return all;
    }
}
