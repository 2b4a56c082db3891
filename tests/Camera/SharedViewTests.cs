using Tarnwick.Engine;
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

    /// <summary>A friend right before the eye would fill the other half; in his own he stays whole.</summary>
    [Fact]
    public void AFriendBeforeTheEyeFadesForTheOtherAlone()
    {
        using TestGame game = TestGame.Load("two-players");
        game.Run(1);
        playerController host = game.Get<playerController>("Game/Players/Player 1/Character"), guest = game.Get<playerController>("Game/Players/Player 2/Character");
        Camera one = host.getPlayerCameraManager()!.mainCamera!, two = guest.getPlayerCameraManager()!.mainCamera!;
        Vector3 before = two.Transform.Position + two.Transform.Forward.OnPlane(Vector3.UnitY).Normalized();
        host.Transform.Position = before with { Y = guest.Transform.Position.Y };
        game.Run(0.5);
        Assert.All(Figures(host), figure => Assert.InRange(figure.OpacityIn(two), 0.1f, 0.2f));
        Assert.All(Figures(host), figure => Assert.Equal(1f, figure.OpacityIn(one)));
        Assert.All(Figures(guest), figure => Assert.Equal(1f, figure.OpacityIn(two)));
        host.Transform.Position += 3f * two.Transform.Right;
        game.Run(0.5);
        Assert.All(Figures(host), figure => Assert.Equal(1f, figure.OpacityIn(two)));
    }

    private static List<SkinnedRenderer> Figures(playerController whose)
    {
        List<SkinnedRenderer> found = [];
        whose.Object.GetInChildren(found);
        Assert.NotEmpty(found);
        return found;
    }
}
