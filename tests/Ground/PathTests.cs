using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Walks the training ground as a newcomer would, past every station.</summary>
[Trait("Length", "Long")]
public sealed class PathTests
{
    [Fact]
    public void ANewcomerGetsPastEveryStationAndHomeAgain()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        var walker = new Newcomer(game);

        // Past the first signs, and up the stairs to the lower terrace.
        walker.WalkTo(-0.5f, -33);
        walker.WalkTo(-5, -33);
        walker.WalkTo(-15, -27);
        walker.WalkTo(-26, -23.5f);
        walker.WalkTo(-26, -16);
        Assert.Equal(3.7f, walker.Place.Y, 0.1f);

        // The steepest ramp throws everybody back; the other two lead up.
        walker.WalkTo(-23, -2);
        game.Hold(2, KeyCode.W);
        Assert.Equal(3.7f, walker.Place.Y, 0.5f);
        walker.WalkTo(-28, -2);
        walker.WalkTo(-28, 4);
        Assert.Equal(6f, walker.Place.Y, 0.1f);
        walker.WalkTo(-28, -2);
        walker.WalkTo(-33, -2.5f);
        walker.WalkTo(-33, 5);
        Assert.Equal(6f, walker.Place.Y, 0.1f);

        // The beacon wants oil. Then into the cloister, and out through the pipe.
        walker.WalkTo(-30.6f, 5.2f);
        game.Tap(KeyCode.E);
        walker.WalkTo(-27, 6);
        walker.WalkTo(-27, 10);
        Assert.NotNull(game.Get<checkpointSystem>("Checkpoints").currentCheckpointElement);
        walker.WalkTo(-26, 17);
        walker.WalkTo(-24, 20);
        walker.WalkTo(-22, 20.45f, 0.3f);
        game.Tap(KeyCode.C);
        walker.WalkTo(-16, 20.45f);
        game.Tap(KeyCode.C);

        // From pillar to pillar. The ferry comes and lifts everybody over.
        walker.LeapTo(-13.4f, 20.7f, -10.6f, 21.4f);
        walker.LeapTo(-10, 21.8f, -6.9f, 23.6f);
        walker.LeapTo(-6.3f, 24f, -3.2f, 26f);
        walker.WalkTo(-2.9f, 26.2f, 0.3f);
        Transform ferry = game["Ferry"].Transform;
        game.RunUntil(() => ferry.Position.Y > 8f);
        game.RunUntil(() => ferry.Position.Y < 7.5f);
        walker.LeapTo(-2.9f, 26.2f, ferry.Position.X, ferry.Position.Z, 0.5f);
        game.RunUntil(() => ferry.Position.Y > 8.85f);

        // On the beacon's hill, the lever lights the lamps.
        walker.WalkTo(4.5f, 29.2f);
        walker.WalkTo(10.2f, 31.6f);
        Assert.Equal(9f, walker.Place.Y, 0.1f);
        game.Tap(KeyCode.E);
        Assert.True(game["Lamps"].IsActive);

        // At the station, the save menu opens; Escape closes it, and the walk goes on.
        walker.WalkTo(17, 30.4f);
        game.Tap(KeyCode.E);
        Assert.True(game["Save Station/Canvas/Save Menu"].IsActive);
        game.Tap(KeyCode.Escape);
        Assert.False(game["Save Station/Canvas/Save Menu"].IsActive);
        Assert.False(game.Get<gameManager>("Game").isGamePaused());

        // Off the jetty: that hurts.
        walker.WalkTo(20, 31.6f);
        float healthy = walker.Body.Get<health>()!.healthAmount;
        walker.WalkTo(27.5f, 32);
        game.Run(2);
        Assert.InRange(walker.Body.Get<health>()!.healthAmount, 1f, healthy - 5f);

        // Through the court; in the moon garden a jump goes over everybody's head.
        walker.WalkTo(31, 20);
        walker.WalkTo(34, 9);
        walker.WalkTo(31, 1);
        walker.WalkTo(28, -11.5f);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => walker.Place.Y > 4f, 3);

        walker.WalkTo(22, -21);
        walker.WalkTo(12, -30);
        walker.WalkTo(0, -36);
        Assert.InRange(game.Scene.Time.Now, 60, 180);
    }

    [Fact]
    public void ThePathBesideTheJettyLeadsDownUnharmed()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        var walker = new Newcomer(game);
        walker.Body.Transform.Position = new Vector3(16f, 9.1f, 28f);
        game.Run(0.5);
        walker.WalkTo(22, 24);
        walker.WalkTo(27, 25);
        walker.WalkTo(31, 22);
        walker.WalkTo(31, 14);
        Assert.Equal(100f, walker.Body.Get<health>()!.healthAmount);
    }

    /// <summary>Nobody walks along its very middle. Whoever slips off walks round the hill once more.</summary>
    [Theory]
    [InlineData(-1.3f)]
    [InlineData(1.3f)]
    public void ThePathUpTheHillForgivesAStepAside(float aside)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        var walker = new Newcomer(game);
        walker.Body.Transform.Position = new Vector3(31f, 1.2f, 14f);
        game.Run(0.5);
        Vector2[] path = [new(31f, 16f), new(31f, 22f), new(27f, 25f), new(22f, 24f), new(16f, 28f), new(10f, 31f)];
        for (int i = 1; i + 1 < path.Length; i++)
        {
            Vector2 ahead = Vector2.Normalize(path[i + 1] - path[i - 1]);
            Vector2 place = path[i] + (new Vector2(ahead.Y, -ahead.X) * aside);
            walker.WalkTo(place.X, place.Y);
        }

        Assert.Equal(9f, walker.Place.Y, 0.3f);
    }

    /// <summary>Beside the path, over the grass, at either end of the lowest step.</summary>
    [Theory]
    [InlineData(-28.3f)]
    [InlineData(-27.8f)]
    [InlineData(-24.2f)]
    [InlineData(-23.7f)]
    public void NoCornerHoldsWhoeverComesToTheFirstStairsFromAside(float across)
    {
        using TestGame game = TestGame.Load("training-ground");
        var player = new Adventurer(game);
        player.Body.Transform.Position = new Vector3(across, 2f, -23.2f);
        player.Pass(0.5);
        player.GoStraightTo(new(-26f + ((across + 26f) / 2f), 3.7f, -17.5f), atMost: 4);
        Assert.InRange(player.Place.Y, 3.5f, 4f);
    }

    [Fact]
    public void WhoFallsOutOfTheWorldComesBack()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(1.5);
        var walker = new Newcomer(game);
        Vector3 start = walker.Place;
        Transform ball = game["Court/Ball 1"].Transform;
        Vector3 ballStart = ball.Position;
        // Beside the valley, whose ground nobody gets below.
        walker.Body.Transform.Position = new Vector3(100f, -20f, 0f);
        ball.Position = new Vector3(110f, -20f, 0f);
        game.Run(3);
        Assert.True(Vector3.Distance(start, walker.Place) < 0.5f, $"{walker.Place}");
        Assert.True(Vector3.Distance(ballStart, ball.Position) < 1f, $"{ball.Position}");

        // After a checkpoint, one goes on there.
        walker.Body.Transform.Position = new Vector3(-27f, 6.1f, 4f);
        walker.WalkTo(-27, 9);
        walker.Body.Transform.Position = new Vector3(100f, -20f, 0f);
        game.Run(3);
        Assert.True(walker.Away(-27, 5.4f) < 1f, $"{walker.Place}");
    }

    [Fact]
    public void ContinueOnTheHomeScreenLeadsBackToTheLastCheckpoint()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(1.5);
        var walker = new Newcomer(game);
        walker.Body.Transform.Position = new Vector3(-27f, 6.1f, 4f);
        walker.WalkTo(-27, 9);
        game.Scene.LoadLevel("home");
        game.Run(0.5);
        Hand.Click(game, "Home Menu/Main/Buttons/Continue");
        game.RunUntil(() => game.Scene.ActiveLevel == "training-ground");
        game.Run(0.5);
        walker = new Newcomer(game);
        Assert.True(walker.Away(-27, 6.5f) < 3f, $"{walker.Place}");
        Assert.Equal(6f, walker.Place.Y, 0.2f);
    }
}
