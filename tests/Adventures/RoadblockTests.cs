/*
 * Sets a car with the player at its wheel before a barrier, waits until its three guards spot it,
 * then moves it 29 metres on and checks that they stay alert and that one comes after it. The car
 * is placed by its pose, so no steering is needed.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class RoadblockTests
{
    /// <summary>He stops thirty metres behind it, in full view.</summary>
    [Fact]
    public void WhoCrashesThroughItIsFollowed()
    {
        using var game = TestGame.Load("long-road");
        game.Run(0.5);
        game["Ada"].SetActive(false);
        Transform car = game["Buggy"].Transform;
        game.Get<IKDrivingSystem>("Buggy/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        var guards = new findObjectivesSystem[3];
        for (int i = 0; i < guards.Length; i++)
        {
            guards[i] = game.Get<findObjectivesSystem>($"Barrier guard {i + 1}");
        }

        car.SetPose(new Vector3(-35f, 6.3f, 212f), Quaternion.Identity);
        game.RunUntil(() => Array.TrueForAll(guards, static guard => guard.onSpotted), atMost: 3);
        car.SetPose(new Vector3(-36f, 6.5f, 241f), Quaternion.Identity);
        // Asked after each frame, because a guard who loses him and finds him again would pass a
        // check at the end.
        for (int i = 0; i < 540; i++)
        {
            game.Frames(1);
            Assert.All(guards, static guard => Assert.True(guard.onSpotted));
        }

        Assert.Contains(guards, guard => Vector3.Distance(guard.Transform.Position, car.Position) < 12f);
    }
}
