using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FallTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("falls");

    private ragdollActivator Guard => game.Get<ragdollActivator>("Guard");

    private ragdollActivator Player => game.Get<ragdollActivator>("Game/Players/Player 1/Character");

    public void Dispose() => game.Dispose();

    [Fact]
    public void APushedGuardTumblesRestsGetsUpAndStands()
    {
        game.Run(1);
        Transform hips = Guard.getRootMotion()!;
        float standing = hips.Position.Y;
        Assert.Equal(11, Guard.rigidbodyBodyParts.Count);
        Guard.pushCharacter(new Vector3(0f, 0.2f, -1f));
        Assert.False(Guard.canMove);
        game.RunUntil(() => Guard.onGround, atMost: 6);
        Assert.InRange(hips.Position.Y, 0f, 0.5f);
        Assert.InRange(hips.Position.Z, -3f, 2f);
        Vector3 place = hips.Position;

        // No jerk: whatever moves it, no bone jumps while it gets up.
        Vector3 last = hips.Position, head = Guard.headTransform!.Position;
        while (!Guard.canMove)
        {
            game.Frames(1);
            Assert.InRange(Vector3.Distance(last, hips.Position), 0f, 0.12f);
            Assert.InRange(Vector3.Distance(head, Guard.headTransform!.Position), 0f, 0.25f);
            (last, head) = (hips.Position, Guard.headTransform!.Position);
            Assert.InRange(game.Scene.Time.Now, 0f, 20f);
        }

        Assert.Equal(standing - 1f, hips.Position.Y, 0.1f);
        Assert.InRange(Vector3.Distance(place, Guard.Transform.Position), 0f, 1f);
        Assert.Equal(ragdollActivator.healthState.alive, Guard.playerState);
        Assert.True(Guard.Transform.Up.Y > 0.999f);
    }

    [Fact]
    public void ADeadPlayerFallsSeesTheMenuAndGoesOn()
    {
        game.Run(1);
        health points = Player.Get<health>()!;
        points.killByButton();
        Assert.True(points.isDead());
        game.Run(0.2);
        Assert.Equal(ragdollActivator.ragdollState.ragdolled, Player.currentState);
        menuPause menu = Player.pauseManager!;
        Assert.False(menu.dead);
        game.RunUntil(() => menu.dead, atMost: 8);
        Assert.InRange(Player.getRootMotion()!.Position.Y, 0f, 0.5f);
        menu.getUp();
        Player.checkLastCheckpoint();
        game.RunUntil(() => Player.canMove, atMost: 10);
        Assert.Equal(100f, points.getCurrentHealthAmount());
        Vector3 place = Player.Transform.Position;
        Assert.Equal(0f, place.Y, 0.05f);
        game.Hold(1, KeyCode.W);
        Assert.InRange(Vector3.Distance(place, Player.Transform.Position), 0.8f, 6f);
        Assert.Equal(0.95f, Player.getRootMotion()!.Position.Y, 0.15f);
    }
}
