/*
 * Fires three rifle shots at a plate in the room "armour", checks that they stick there without
 * hurting the dummy or the player, then pulls the lever and checks that they hit the player
 * instead.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ArmourTests
{
    private const string Player = "Game/Players/Player 1/Character";

    [Fact]
    public void ThreeShotsStickInThePlateHurtNobodyAndFlyBackAtTheShooter()
    {
        using var game = TestGame.Load("armour");
        game.Run(1);
        game.Tap(KeyCode.H);
        game.Run(2);
        SceneObject player = game[Player];
        IKWeaponSystem rifle = game.Get<playerWeaponsManager>(Player).getIKWeaponSystem("Rifle")!;
        // Puts the weapon at a known height, 1.4 above his feet, so the shots go where the plate
        // is.
        rifle.getWeaponSystemManager()!.Transform.Position = player.Transform.Position + new Vector3(0f, 1.4f, 0f);
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        for (int i = 0; i < 3; i++)
        {
            // Short holds with pauses between them, so that three presses give three projectiles.
            game.Hold(0.06, KeyCode.Mouse0);
            game.Run(0.5);
        }

        // He stands behind the plate: his bar doesn't show.
        Assert.DoesNotContain(game["Game/Players/Player 1/HUD/Floating Bars"].Transform.ChildList, static bar => bar.Object.IsActive);
        List<projectileSystem> shots = [];
        game.Scene.FindAll(shots);
        Assert.Equal(3, shots.Count);
        Assert.All(shots, static shot => Assert.Equal(3.85f, shot.Transform.Position.Z, 0.2f));
        Assert.Equal((100f, 100f), (game.Get<health>("dummy").healthAmount, player.Get<health>()!.healthAmount));

        game.Get<simpleEventSystem>("Lever").activateDevice();
        game.Run(1.5);
        Assert.Equal(100f, game.Get<health>("dummy").healthAmount);
        // With a projectile damage of 10 he would be left with 70: all three must hit him, once
        // each.
        Assert.Equal(100f - (3f * rifle.getWeaponSystemManager()!.weaponSettings.projectileDamage), player.Get<health>()!.healthAmount);
    }
}
