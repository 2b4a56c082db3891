/*
 * Drops 64 planks, eight rows of eight, and checks that no stretch of seven frames brings more
 * than eight new sounds, but at least one does bring a sound.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FallSoundTests
{
    /// <summary>Of a wall of crates that breaks, one hears some planks: all at once would be noise.</summary>
    [Fact]
    public void AHeapThatFallsIsNoNoise()
    {
        using var game = TestGame.FromObjects("""
            { "template": "surfaces" }, { "template": "grid-floor" },
            { "name": "Row", "repeat": { "count": 8, "step": [0.5, 0, 0] }, "children": [
              { "name": "Plank", "position": [0, 6, 0], "repeat": { "count": 8, "step": [0, 0.06, 0.5] }, "BoxCollider": { "size": 0.3 }, "Rigidbody": {} },
            ] },
            """);
        Queue<(int Frame, long Number)> heard = [];
        int most = 0;
        for (int frame = 0; frame < 130; frame++)
        {
            game.Frames(1);
            foreach (AudioVoice voice in game.Scene.Audio.Voices)
            {
                // Noted only with the frame in which it is first heard, however long it plays.
                if (!heard.Any(known => known.Number == voice.Number))
                {
                    heard.Enqueue((frame, voice.Number));
                }
            }

            // Counts what began in the last seven frames: at frame 20, those from 14 to 20.
            most = Math.Max(most, heard.Count(known => known.Frame > frame - 7));
        }

        Assert.InRange(most, 1, 8);
    }
}
