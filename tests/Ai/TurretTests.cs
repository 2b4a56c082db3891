using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A turret that looks south, and a player whom the test puts somewhere.</summary>
public sealed class TurretTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("turret");
    private readonly manageAITarget turret;
    private readonly health player;

    public TurretTests()
    {
        turret = game.Get<manageAITarget>("Turret");
        player = game.Get<health>("Game/Players/Player 1/Character");
        game.Run(0.1);
    }

    /// <summary>A second in the beam costs 12 of 100 hit points; without sight of the player it puts the weapon away.</summary>
    [Fact]
    public void ItsBeamHurtsWhomItSees()
    {
        Place(0f, -3f);
        game.RunUntil(() => player.getCurrentHealthAmount() < 99f, atMost: 4);
        float before = player.getCurrentHealthAmount();
        game.Run(1);
        Assert.Equal(12f, before - player.getCurrentHealthAmount(), 1f);
        Assert.True(game["Turret/Base/Head/Laser"].IsActive);

        Place(0f, -20f);
        game.RunUntil(() => !turret.onSpotted, atMost: 2);
        Assert.False(game["Turret/Base/Head/Laser"].IsActive);
    }

    [Theory]
    [InlineData(0f, 9f, false)] // behind it
    [InlineData(0f, 5.5f, true)] // too near
    [InlineData(-4f, -6f, false)] // behind a wall
    [InlineData(0f, -9f, true)] // far, but in view for long enough
    public void PlacesToHide(float x, float z, bool isNoticed)
    {
        Place(x, z);
        game.Run(4);
        Assert.Equal(isNoticed, turret.onSpotted);
    }

    [Fact]
    public void HackedItChangesSides()
    {
        Place(0f, -3f);
        game.RunUntil(() => turret.onSpotted, atMost: 4);
        turret.activateHack();
        turret.setCorrectlyHackedState();
        game.Run(3);
        Assert.False(turret.onSpotted);
        SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(2f, 0f, -1f), Quaternion.Identity);
        game.RunUntil(() => turret.enemyToShoot == guard, atMost: 4);
    }

    [Fact]
    public void DestroyedItFliesApartAndIsGone()
    {
        turret.Get<health>()!.killCharacter();
        game.Run(1);
        Assert.True(game.Get<AITurret>("Turret").dead);
        Assert.True(turret.Object.IsAlive());
        game.Run(4.5);
        Assert.False(turret.Object.IsAlive());
    }

    public void Dispose() => game.Dispose();

    private void Place(float x, float z) => player.Transform.Position = new Vector3(x, 0f, z);
}
