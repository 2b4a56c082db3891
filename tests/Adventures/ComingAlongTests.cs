/*
 * Puts the player's character straight at places along a chapter, lets the game run, and measures
 * where Ada is. The first test asks whether she has caught up with him at each stop, the second
 * whether she stays put while the closing picture is shown.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Ada comes along through a whole chapter: no slide, gate, stream or full car parts her from her friends for long.</summary>
public sealed class ComingAlongTests
{
    /// <summary>
    /// The stops are names of objects in the level. They are visited in this order in one running
    /// game, so she sets out for each from wherever the last one left her.
    /// </summary>
    [Theory]
    [InlineData("long-road", "Checkpoints/After the bridge", "Checkpoints/Before the gate", "Checkpoints/Behind the barrier",
        "Spare buggies/Ridge")]
    [InlineData("homeward", "Checkpoints/Road", "Beacon pad", "Checkpoints/Hill", "Beacon goal")]
    public void AdaIsWhereverHerFriendStops(string level, params string[] stops)
    {
        using var game = TestGame.Load(level);
        game.Run(1);
        SceneObject player = game["Game/Players/Player 1/Character"], ada = game["Ada"];
        List<string> alone = [];

        // The world waits while somebody reads.
        game.Get<playerTutorialSystem>("Game/Players/Player 1/HUD").tutorialsEnabled = false;
        if (level == "homeward")
        {
            // This chapter is first taken past its "Heart" objective, with him beside her for a
            // second, before the stops begin.
            game.Get<objectiveEventSystem>("Home before night").addSubObjectiveComplete("Heart");
            player.Transform.Position = ada.Transform.Position + new Vector3(2f, 0.3f, 0f);
            game.Run(1);
        }

        foreach (string stop in stops)
        {
            player.Transform.Position = game[stop].Transform.Position + new Vector3(1f, 1f, 1f);
            // A new position doesn't end a fall, so the speed from the stop before would carry on
            // here.
            player.Get<Rigidbody>()!.Velocity = Vector3.Zero;
            game.Run(14);
            float distance = Vector3.Distance(ada.Transform.Position, player.Transform.Position);
            // Distances are gathered and not asserted at once, so a failure names all the stops
            // where she was missing. Height counts too: she may not wait right below him.
            if (distance > 9f)
            {
                alone.Add($"{stop}: {distance:0} m, she at {ada.Transform.Position}, he at {player.Transform.Position}");
            }
        }

        Assert.Empty(alone);
    }

    /// <summary>It is seen from the lake, by a camera that belongs to nobody.</summary>
    [Fact]
    public void NobodyAppearsInAChaptersLastPicture()
    {
        using var game = TestGame.Load("long-road");
        game.Run(1);
        Transform ada = game["Ada"].Transform;
        game["Game/Players/Player 1/Character"].Transform.Position = game["At the landing"].Transform.Position + new Vector3(1f, 1f, 1f);
        game.RunUntil(() => game["Last look"].IsActive, atMost: 3);
        float farthest = 0f;
        for (int i = 0; i < 250; i++)
        {
            Vector3 before = ada.Position;
            game.Frames(1);
            // Keeps the longest way within a single frame, not the sum. Walking covers only
            // centimetres in a frame, so what exceeds 1 m is a jump to another place.
            farthest = MathF.Max(farthest, Vector3.Distance(before, ada.Position));
        }

        Assert.InRange(farthest, 0f, 1f);
    }
}
