using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SlowMotionTests
{
    private const string Player = "Game/Players/Player 1";

    [Fact]
    public void TheWorldSlowsToATenthAndComesBackToItAfterAPauseAndAWheel()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        timeBullet time = game.Get<timeBullet>($"{Player}/Character");
        SceneObject picture = game[$"{Player}/HUD/Slow Motion/Picture"];

        game.Tap(KeyCode.Slash);
        game.Frames(1);
        float speed = game.Get<Rigidbody>("Ball").Velocity.Y;
        game.Run(1);
        Assert.Equal(-0.981f, game.Get<Rigidbody>("Ball").Velocity.Y - speed, 0.05f);
        Assert.Equal(0.002f, game.Scene.Time.StepLength, 1e-6f);
        Assert.True(picture.IsActive);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Slash);
        time.setBulletTimeState(false, 1f);
        Assert.Equal(0f, game.Scene.Time.Scale);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.Equal(0.1f, game.Scene.Time.Scale);

        time.setBulletTimeState(true, 0.5f);
        Assert.Equal(0.5f, game.Scene.Time.Scale);
        time.setBulletTimeState(false, 1f);
        Assert.Equal(0.1f, game.Scene.Time.Scale);

        game.Tap(KeyCode.Slash);
        game.Frames(1);
        Assert.Equal((1f, 0.02f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
        Assert.False(picture.IsActive);
    }

    [Fact]
    public void AMomentLastsItsRealSecondsAndTimeNeverStandsStill()
    {
        using TestGame game = TestGame.Load("slow-power");
        game.Run(0.2);
        timeBullet time = game.Get<timeBullet>($"{Player}/Character");
        time.setBulletTimeState(true, 0f);
        time.activateTimeBulletXSeconds(1f, 0f);
        Assert.Equal(1f, game.Scene.Time.Scale);

        time.activateTimeBulletXSeconds(1f, 0.2f);
        game.Run(0.9);
        Assert.Equal(0.2f, game.Scene.Time.Scale);
        game.Run(0.2);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }
}
