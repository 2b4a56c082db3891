using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard at the origin who looks north, in the room "guard"; the player stands where the test puts him.</summary>
public sealed class GuardTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("guard");
    private readonly findObjectivesSystem guard;
    private readonly SceneObject player;

    public GuardTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        player = game["Game/Players/Player 1/Character"];
    }

    [Fact]
    public void Seen_at_nine_metres_he_wonders_then_comes()
    {
        Place(0f, 9f);
        game.Run(1.5);
        Assert.True(guard.checkingThreat);
        Assert.False(guard.onSpotted);
        game.Run(1.5);
        System.IO.File.WriteAllText("/tmp/g.txt", $"{guard.onSpotted} {guard.enemies.Count} {guard.checkingThreat} {guard.Transform.Position}");
        Assert.True(guard.onSpotted);
        game.Run(3);
        Assert.InRange(Vector3.Distance(guard.Transform.Position, player.Transform.Position), 2f, 3.5f);
    }

    public void Dispose() => game.Dispose();

    private void Place(float x, float z) => player.Transform.Position = new Vector3(x, 0f, z);
}
