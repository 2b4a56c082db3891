using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A guard with a pistol at the origin who looks north, in the room "armed-guard".</summary>
public sealed class ArmedGuardTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("armed-guard");
    private readonly findObjectivesSystem guard;
    private readonly SceneObject player;
    private readonly health body;

    public ArmedGuardTests()
    {
        guard = game.Get<findObjectivesSystem>("Guard");
        game.Frames(1);
        player = game["Game/Players/Player 1/Character"];
        body = player.Get<health>()!;
    }

    private float LastShot => guard.weaponsManager!.getPlayerWeaponList()[0].getWeaponSystemManager()!.lastShoot;

    /// <summary>Straight ahead, to the side, and on a crate above him.</summary>
    [Theory]
    [InlineData(0f, 0f, 9f)]
    [InlineData(-6f, 0f, 6.5f)]
    [InlineData(0f, 2f, 8f)]
    public void HeShootsWhomHeSees(float x, float y, float z)
    {
        if (y > 0f)
        {
            SceneObject crate = game.Scene.Create("Crate", new Vector3(x, y / 2f, z));
            crate.Add<BoxCollider>(box => box.Size = new Vector3(1.5f, y, 1.5f));
        }

        Place(x, y, z);
        game.Run(9);
        Assert.True(guard.weaponsManager!.isAimingWeapons());
        Assert.InRange(body.getCurrentHealthAmount(), 50f, 90f);
    }

    [Fact]
    public void HeHoldsHisFireWhileAWallIsBetween()
    {
        Place(0f, 0f, 9f);
        game.RunUntil(() => body.getCurrentHealthAmount() < 100f, atMost: 10);
        float lastShot = LastShot;
        Place(6f, 0f, 7f);
        game.Run(1.5);
        Assert.Equal(lastShot, LastShot);
    }

    [Fact]
    public void TheDeadLeaveTheirPistol()
    {
        Place(0f, 0f, 9f);
        game.RunUntil(() => body.getCurrentHealthAmount() < 100f, atMost: 10);
        guard.Get<health>()!.killCharacter();
        float lastShot = LastShot;
        game.Run(4);
        Assert.Equal(lastShot, LastShot);
        Assert.False(guard.weaponsManager!.checkIfWeaponsAvailable());
        pickUpObject pistol = game.Scene.Find<pickUpObject>()!;
        Assert.Equal("Pistol", pistol.secondaryString);
        Assert.InRange(Vector3.Distance(pistol.Transform.Position, guard.Transform.Position), 0f, 3f);
    }

    public void Dispose() => game.Dispose();

    private void Place(float x, float y, float z) => player.Transform.Position = new Vector3(x, y, z);
}
