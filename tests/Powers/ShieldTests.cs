using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ShieldTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Fact]
    public void AShieldCatchesWhatAGuardFiresAndThrowsItBackAtHim()
    {
        using TestGame game = TestGame.Load("shield");
        SceneObject hero = game[Hero], guard = game["Guard"];
        health own = game.Get<health>(Hero), his = game.Get<health>("Guard");
        game.Run(0.2);
        hero.Transform.Position = guard.Transform.Position + (guard.Transform.Forward * 7f);
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = Rotation.Look(-guard.Transform.Forward);
        game.Tap(KeyCode.F);
        float before = own.healthAmount;
        game.Run(4);
        Assert.Equal(before, own.healthAmount);
        Assert.Equal(his.maxhealthAmount, his.healthAmount);

        game.Tap(KeyCode.R);
        game.Run(1);
        Assert.True(his.healthAmount < his.maxhealthAmount, "nothing flew back");
        Assert.Equal(before, own.healthAmount);
    }
}
