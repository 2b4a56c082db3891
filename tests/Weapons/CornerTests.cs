/*
 * Checks what a second camera draws once walls press the player so closely that his own figure
 * drops out of the picture. StandInCorner builds the walls, and Shown lists the renderers kept for
 * that camera, which must hold weapon or arms in the corner and nothing outside it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>In third person with the back in a corner, where the own figure has no room in the picture.</summary>
public sealed class CornerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no walls are left over from another one.
    /// </summary>
    private readonly ArmedGame armed = new();

    private Camera Eyes => armed.Weapons.weaponsCamera!;

    private playerCamera Rig => armed.Weapons.playerCameraManager!;

    /// <summary>Fire and smoke don't hang in the air over the floor with nobody there who shoots.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverIsGoneFromHisPictureSeesHisWeaponFire(bool isAiming)
    {
        armed.TakeUp("Rifle");
        StandInCorner(armed);
        if (isAiming)
        {
            armed.Game.Scene.Input.Press(KeyCode.Mouse1);
            armed.Game.Run(1);
        }

        // Were his figure still visible, the checks below would prove nothing.
        Assert.False(armed.Player.SeesHimself());
        Assert.True(Eyes.IsRunning);
        Assert.NotEmpty(Shown<MeshRenderer>(Eyes));
        Assert.NotEmpty(Shown<SkinnedRenderer>(Eyes));

        // Down from the middle of the picture, to the right, where the barrel is.
        armed.Game.Hold(0.6, KeyCode.Mouse0);
        armed.Game.Frames(2);
        // X and Y run from 0 to 1 and Z is the depth, so (0.6, 0.4, 1) passes: right of the
        // middle, below it and in front of the camera.
        Vector3 fire = Rig.mainCamera!.ToViewport(armed.Game.Scene.FindObject("muzzle-flash")!.Transform.Position);
        Assert.InRange(fire.X, 0.5f, 0.7f);
        Assert.InRange(fire.Y, 0.25f, 0.5f);
        Assert.InRange(fire.Z, 0.2f, 1.5f);
    }

    [Fact]
    public void WhoeverIsGoneFromHisPictureSeesHisFists()
    {
        armed.Own();
        StandInCorner(armed);
        // Nothing shows before the blow, so whatever is found four frames after the click comes
        // from it.
        Assert.Empty(Shown<Renderer>(Eyes));
        armed.Game.Tap(KeyCode.Mouse0);
        armed.Game.Frames(4);
        Assert.False(armed.Player.SeesHimself());
        Assert.NotEmpty(Shown<SkinnedRenderer>(Eyes));
    }

    [Fact]
    public void WhoeverIsGoneFromHisPictureSeesHisHandCast()
    {
        using var powers = new ArmedGame("powers");
        powers.Game.Get<simpleEventSystem>("Lever").activateDevice();
        StandInCorner(powers);
        powers.Game.Scene.Input.Press(KeyCode.Mouse1);
        powers.Game.Run(1);
        Assert.False(powers.Player.SeesHimself());
        Assert.NotEmpty(Shown<SkinnedRenderer>(powers.Weapons.weaponsCamera!));
    }

    [Fact]
    public void OutOfTheCornerHeHasOneWeaponAgain()
    {
        armed.TakeUp("Rifle");
        StandInCorner(armed);
        armed.Game.Hold(1, KeyCode.W);
        armed.Game.Run(1);
        Assert.True(armed.Player.SeesHimself());
        Assert.False(Eyes.IsRunning);
        Assert.Empty(Shown<Renderer>(Eyes));
    }

    public void Dispose() => armed.Dispose();

    /// <summary>What only his own eyes see.</summary>
    private static List<T> Shown<T>(Camera eyes)
        where T : Renderer
    {
        List<T> parts = [];
        eyes.Transform.Parent!.Object.GetInChildren(parts);
        // Being switched on is not enough: the part must be reserved for this camera, and its
        // layer must be among those the camera draws.
        return parts.FindAll(part => part.IsRunning && part.SeenOnlyBy == eyes && eyes.Layers.Contains(part.Object.Layer));
    }

    private static void StandInCorner(ArmedGame game)
    {
        // The walls are 1 thick with their middles 0.9 away, so 0.4 is left behind him and on
        // either side. The front stays open, which lets him walk out.
        Transform body = game.Player.Transform;
        Vector3 back = body.Position - (body.Forward * 0.9f), side = body.Right * 0.9f;
        game.Game.Scene.Wall(back, new Vector3(6f, 5f, 1f));
        game.Game.Scene.Wall(body.Position - side, new Vector3(1f, 5f, 6f));
        game.Game.Scene.Wall(body.Position + side, new Vector3(1f, 5f, 1.2f));
        game.Game.Scene.Wall(body.Position + (body.Up * 2.7f), new Vector3(4f, 0.5f, 4f));
        game.Game.Run(1.5);
    }
}
