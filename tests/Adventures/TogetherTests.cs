using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends at one machine, one with keyboard and mouse, one with a gamepad, play chapters from the first step to the last page.</summary>
public sealed class TogetherTests : IDisposable
{
    private TestGame game = null!;
    private Adventurer host = null!;
    private Adventurer guest = null!;

    public void Dispose() => game.Dispose();

    /// <summary>Each of them crouches, leaps and rides; one lights the lamps, and the other opens the next chapter for both.</summary>
    [Fact]
    public void TheTrainingGroundHasRoomForBoth()
    {
        Begin("training-ground");
        host.GoTo(new(-27f, 6f, 8f));
        host.GoTo(new(-24f, 6f, 20f));
        Transform ferry = game["Ferry"].Transform;
        foreach (Adventurer player in (Adventurer[])[host, guest])
        {
            (host.Waits, guest.Waits) = (true, true);
            player.GoStraightTo(new(-22f, 6f, 20.45f), near: 0.3f);
            player.Tap(KeyCode.C);
            player.GoStraightTo(new(-16f, 6f, 20.45f));
            player.Tap(KeyCode.C);
            player.GoStraightTo(new(-13.4f, 6f, 20.7f), near: 0.35f);
            player.LeapTo(new(-10.6f, 7f, 21.4f));
            player.GoStraightTo(new(-10f, 7f, 21.8f), near: 0.35f);
            player.LeapTo(new(-6.9f, 7f, 23.6f));
            player.GoStraightTo(new(-6.3f, 7f, 24f), near: 0.35f);
            player.LeapTo(new(-3.2f, 7f, 26f));
            player.GoStraightTo(new(-2.9f, 7f, 26.2f), near: 0.3f);
            game.RunUntil(() => ferry.Position.Y > 8f);
            game.RunUntil(() => ferry.Position.Y < 7.5f);
            player.LeapTo(ferry.Position);
            game.RunUntil(() => ferry.Position.Y > 8.85f);
            player.GoStraightTo(new(4.5f, 9f, 29.2f));
            Assert.Equal(9f, player.Place.Y, 0.3f);
        }

        (host.Waits, guest.Waits) = (false, false);
        host.StandAt(new(10.2f, 9f, 31.4f));
        host.Tap(KeyCode.E);
        Assert.True(game["Lamps"].IsActive);
        guest.GoTo(new(0f, 1.5f, -41.4f), atMost: 120);
        guest.Tap(KeyCode.E);
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
        game.Run(0.5);
        Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2"));
    }

    private void Begin(string level) => (game, host, guest) = Party.OfFriends(level);
}
