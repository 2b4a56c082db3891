using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SharedViewTests
{
    /// <summary>Both start below the same camera; then one leaves it.</summary>
    [Fact]
    public void EachOfTwoPlayersHasAView()
    {
        using TestGame game = TestGame.Load("shared-view");
        game.Frames(2);
        playerController[] players = [game.Get<playerController>("Game/Players/Player 1/Character"), game.Get<playerController>("Game/Players/Player 2/Character")];
        playerCamera one = players[0].getPlayerCameraManager()!, two = players[1].getPlayerCameraManager()!;
        Assert.Equal(new Vector3(0f, 4f, -9f), one.mainCamera!.Transform.Position);
        Assert.Equal(one.mainCamera.Transform.Position, two.mainCamera!.Transform.Position);
        players[1].Transform.Position = new Vector3(2f, 0f, 4f);
        game.Run(1);
        Assert.False(one.isCameraTypeFree());
        Assert.True(two.isCameraTypeFree());
    }
}
