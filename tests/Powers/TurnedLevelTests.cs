/*
 * Plays a room twice with the same keys, once upright and once rolled 90 degrees about Z, and
 * compares where the player and his camera are at every tenth of a second. TurnedLevels hangs the
 * room on one root object, and Play records positions in that root's own space, so the roll drops
 * out and the two lists can be compared entry by entry.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Everybody goes by his own up: a whole level that lies on its side, gravity and all, plays as it does upright.</summary>
public sealed class TurnedLevelTests
{
    [Theory]
    [InlineData("on-foot")]
    [InlineData("jump-and-crouch")]
    [InlineData("examining")]
    [InlineData("uneven-ground")]
    [InlineData("ledges")]
    [InlineData("zipline")]
    [InlineData("jump-platforms")]
    [InlineData("jetpack")]
    [InlineData("flight")]
    [InlineData("falls")]
    [InlineData("hazards")]
    [InlineData("hits")]
    [InlineData("scripted-shot")]
    [InlineData("weapons")]
    [InlineData("weightless")]
    [InlineData("car")]
    [InlineData("save-station")]
    [InlineData("lifts")]
    [InlineData("doors")]
    [InlineData("corridor")]
    [InlineData("fixed-views")]
    [InlineData("see-through")]
    [InlineData("patrol")]
    [InlineData("guard")]
    [InlineData("wall-walk")]
    [InlineData("teleport")]
    [InlineData("carrying")]
    [InlineData("dragging")]
    [InlineData("head-bob")]
    [InlineData("pointing")]
    [InlineData("ball")]
    [InlineData("motorbike")]
    public void PlaysTheSameOnItsSide(string room)
    {
        using var levels = new TurnedLevels();
        // The upright scene is loaded and played to its end before the second Load overwrites the
        // level they share.
        List<(Vector3 Player, Vector3 Eye)> upright = Play(levels.Load(room, Vector3.Zero)),
            turned = Play(levels.Load(room, new Vector3(0f, 0f, 90f)));
        for (int i = 0; i < upright.Count; i++)
        {
            // Entry 0 is taken after five frames of 0.02 s, so entry i stands for (i + 1) * 0.1 s.
            // The eye may stray twice as far as the body.
            Assert.True(
                Vector3.Distance(upright[i].Player, turned[i].Player) < 0.1f && Vector3.Distance(upright[i].Eye, turned[i].Eye) < 0.2f,
                $"after {(i + 1) * 0.1:0.0} s: {upright[i]} and on its side {turned[i]}");
        }
    }

    /// <summary>Walks, jumps, turns and crouches; where the player and its picture are, as the level has it.</summary>
    private static List<(Vector3 Player, Vector3 Eye)> Play(Scene scene)
    {
        List<(Vector3, Vector3)> places = [];
        Transform root = scene.FindPath(TurnedLevels.Root)!.Transform;
        List<playerController> characters = [];
        scene.FindAll(characters);
        playerController player = characters.Find(static character => character.Object.Tag == "Player")!;
        Transform eye = player.getPlayerCameraManager()!.getCameraTransform()!;
        Hold(0.5);
        Hold(1.2, KeyCode.W);
        Hold(0.1, KeyCode.W, KeyCode.Space);
        Hold(0.8, KeyCode.W);
        Hold(0.8, KeyCode.W, KeyCode.D);
        Hold(0.1, KeyCode.C);
        Hold(0.8);
        return places;

        void Hold(double seconds, params KeyCode[] keys)
        {
            Array.ForEach(keys, key => scene.Input.Press(key));
            // Rounding keeps a product a hair above a whole number from adding a frame.
            for (int i = 0; i < Math.Round(seconds * 50); i++)
            {
                scene.Frame(0.02);
                // The count starts anew with each Hold, so samples stay evenly spaced because the
                // holds are multiples of five frames, such as 1.2 s with 60 frames and 12 samples.
                if (i % 5 == 4)
                {
                    places.Add((root.ToLocalPoint(player.Transform.Position), root.ToLocalPoint(eye.Position)));
                }
            }

            Array.ForEach(keys, key => scene.Input.Release(key));
        }
    }
}
