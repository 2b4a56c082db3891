using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit;

namespace Tarnwick.Tests;

public sealed class FiringTests : IDisposable
{
    private readonly ArmedGame armed = new();

    [Theory]
    [InlineData("Pistol")]
    [InlineData("Rifle")]
    [InlineData("Shotgun")]
    [InlineData("Launcher")]
    public void AnAimedWeaponHitsWhatTheCameraShows(string name)
    {
        armed.Own(name);
        armed.Draw(name);
        health target = aimAtTarget();
        playerWeaponSystem weapon = armed[name].getWeaponSystemManager()!;
        int rounds = weapon.weaponSettings.clipSize;
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(0.3);
        armed.Game.Scene.Input.Press(KeyCode.Mouse0);
        armed.Game.Frames(2);
        armed.Game.Scene.Input.Release(KeyCode.Mouse0);
        armed.Game.Run(1.5);
        Assert.Equal(rounds - 1, weapon.weaponSettings.clipSize);
        Assert.True(target.healthAmount < 100f, $"{target.healthAmount}");
    }

    [Fact]
    public void TheArcOfAThrowShowsOnlyWhileAiming()
    {
        armed.Own("Launcher");
        armed.Draw("Launcher");
        armed.Game.Run(1);
        aimAtTarget();
        LineRenderer arc = armed["Launcher"].getWeaponSystemManager()!.parable!.Get<LineRenderer>()!;
        Assert.False(arc.Enabled);
        armed.Game.Scene.Input.Press(KeyCode.Mouse1);
        armed.Game.Run(1);
        Vector3[] points = arc.Points;
        Assert.True(arc.Enabled);
        Assert.InRange(points[points.Length / 2].Y - ((points[0].Y + points[^1].Y) / 2f), 1f, 2f);
        armed.Game.Scene.Input.Release(KeyCode.Mouse1);
        armed.Game.Run(1);
        Assert.False(arc.Enabled);
    }

    public void Dispose() => armed.Dispose();

    /// <summary>A wall of health ten metres ahead.</summary>
    private health aimAtTarget()
    {
        SceneObject wall = armed.Game.Scene.Create("Wall of health", armed.Player.Transform.Position + (armed.Player.Transform.Forward * 10f));
        wall.Add<BoxCollider>(static box => box.Size = new Vector3(8f, 8f, 0.5f));
        return wall.Add<health>();
    }
}
