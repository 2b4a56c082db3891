/*
 * Loads the rooms whose files mention a goal, waypoint or guard, and looks for something solid
 * beneath each such object. Rooms are handled in parallel, each in its own TestGame, and what
 * floats is gathered in one locked list, so that a single failure names all of it.
 */
using System.Text.RegularExpressions;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A floor ends somewhere, and whoever adds a flag or a guard to a room easily puts it beyond the end.</summary>
public sealed partial class RoomGroundTests
{
    [Fact]
    public void WhereverARoomSendsSomebodyOrPutsAGuardIsGround()
    {
        List<string> floating = [];
        string[] rooms =
        [
            .. Directory.EnumerateFiles(Path.Combine(ContentFiles.FindFolder(), "levels", "rooms"), "*.json")
                .Where(static file => Peopled().IsMatch(File.ReadAllText(file))),
        ];
        // Were the pattern to stop matching, no room would be loaded and the test would pass
        // without looking at anything.
        Assert.Contains(rooms, static room => room.EndsWith("timed-path.json", StringComparison.Ordinal));
        Parallel.ForEach(rooms, file =>
        {
            string room = Path.GetFileNameWithoutExtension(file);
            using TestGame game = TestGame.Load(room);
            game.Frames(1);
            List<mapObjectInformation> goals = [];
            List<AINavMesh> guards = [];
            game.Scene.FindAll(goals);
            game.Scene.FindAll(guards);
            foreach (SceneObject place in goals.Select(static goal => goal.Object).Concat(guards.Select(static guard => guard.Object)))
            {
                Transform at = place.Transform;
                // The look starts half a metre above the object and goes 4 m against its own up
                // direction, so ground may lie up to 3.5 m below it.
                if (!game.Scene.Physics.LookPast(at, at.Position + (at.Up * 0.5f), -at.Up, out _, 4f))
                {
                    lock (floating)
                    {
                        floating.Add($"{room}: {place.Name} at {at.Position}");
                    }
                }
            }
        });
        Assert.Empty(floating);
    }

    /// <summary>
    /// Matches the raw text, so the files must keep exactly one space after the colon.
    /// </summary>
    [GeneratedRegex("\"template\": \"(goal|waypoint|guard|armed-guard)\"")]
    private static partial Regex Peopled();
}
