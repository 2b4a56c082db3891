/*
 * Finds out which operations tests can call on which components, and in which room. The first use
 * of Rooms loads the rooms side by side and keeps, for each component type, the smallest room with
 * a player in it; later uses share that result. Of lists the methods of a type with arguments to
 * try, and Find looks up the engine's entry for such a method by name and parameter type.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.RegularExpressions;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Every operation that an event of a level can call, and where: in the smallest room that has its component.</summary>
public static class WiredOperations
{
    /// <summary>Only components whose names have this in them, such as "vehicle", or "^[a-d]" for a part of all.</summary>
    private static readonly Regex Only = new(Environment.GetEnvironmentVariable("TOLD") ?? "", RegexOptions.IgnoreCase);

    private static readonly Lazy<ILookup<string, Type>> ByRoom = new(FindRooms);

    /// <summary>The components that each room shows best.</summary>
    public static ILookup<string, Type> Rooms => ByRoom.Value;

    /// <summary>With the arguments that events can hand over: true and false, numbers, the player.</summary>
    public static IEnumerable<(MethodInfo Operation, object? Argument)> Of(Type type)
    {
        // Reflection promises no order of methods, so they are sorted by name.
        foreach (MethodInfo operation in type.GetMethods(BindingFlags.Public | BindingFlags.Instance)
            .OrderBy(static one => one.Name, StringComparer.Ordinal))
        {
            if (operation.IsSpecialName || operation.IsGenericMethod
                || operation.DeclaringType!.Assembly != typeof(gameManager).Assembly || operation.GetParameters().Length > 1)
            {
                continue;
            }

            Type? wanted = operation.GetParameters() is [var only] ? only.ParameterType : null;
            // A single null stands for a method without a parameter, and an empty list leaves out
            // one whose parameter is of another type, such as a string. For SceneObject and
            // Transform the type itself is handed out as a mark, as there is no scene here: the
            // caller has to put a real object in its place.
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

    /// <summary>What the engine knows of it.</summary>
    public static Operation Find(Type type, MethodInfo operation) => OperationTable.Of(type).All(operation.Name)
        .First(one => one.ParameterType == operation.GetParameters().FirstOrDefault()?.ParameterType);

    public static List<Component> All(Scene scene)
    {
        List<Component> all = [];
        scene.FindAll(all, includeInactive: true);

        return all;
    }

    private static ILookup<string, Type> FindRooms()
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
                    static type => Only.IsMatch(type.Name)))
                {
                    // Size is compared first, then the name: of two rooms with 40 components each,
                    // "a" wins over "b". So it doesn't matter which thread comes first.
                    found.AddOrUpdate(type, (all.Count, room), (_, other) =>
                        (other.Size, other.Room).CompareTo((all.Count, room)) <= 0 ? other : (all.Count, room));
                }
            }
        });
        // A TOLD that matches no component fails here rather than giving an empty lookup. Lazy
        // keeps the exception and throws it again at each later use.
        Assert.NotEmpty(found);
        return found.OrderBy(static one => one.Key.Name, StringComparer.Ordinal)
            .ToLookup(static one => one.Value.Room, static one => one.Key);
    }
}
