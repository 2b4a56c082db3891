/*
 * Checks the ray along which a player aims and how quickly a stick turns his view. The rooms are
 * loaded as levels, and input goes through the same devices a player uses. The aim comes from the
 * camera rig's getAim, whose place and direction are compared with the character, the enemy or the
 * way the character faces.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>From where, which way and at what a player aims, in views that stand in the level.</summary>
public sealed class AimTests
{
    /// <summary>A thumb has no finer push for somebody far away.</summary>
    [Fact]
    public void AStickTurnsSlowerForWhoeverAimsAWeapon()
    {
        using TestGame game = TestGame.Load("attachments");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        game.Scene.Find<playerWeaponsManager>()!.drawOrKeepWeapon(true);
        game.Run(1.5);
        Transform rig = game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform;
        // Measured with the weapon drawn but not yet aimed, so that the trigger is the only
        // difference to the second turn.
        float usual = Turn();
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftTrigger, 1f);
        game.Run(1);
        // The margin is a tenth of the usual turn, so a turn that stayed as quick would fail.
        Assert.Equal(usual * 0.55f, Turn(), usual * 0.1f);

        // Returns the degrees that a push of 0.4 s turns the rig. The stick is then let go for
        // another 0.4 s, so that a turn that is still running out counts too and doesn't reach
        // into the next measurement.
        float Turn()
        {
            float before = rig.EulerAngles.Y;
            game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
            game.Run(0.4);
            game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
            game.Run(0.4);
            return Maths.AngleDifference(before, rig.EulerAngles.Y);
        }
    }

    /// <summary>The picture shows somebody's head or shoulder; a line from the player's chest meets his.</summary>
    [Theory]
    [InlineData("corridor", 28f, 9f, 1f)]
    [InlineData("look-around", 0f, 0f, 1.5f)]
    [InlineData("side-view", 0f, 0f, 0f)]
    public void TheAimLeadsFromTheChestToWhoeverTheMarkLiesOn(string room, float x, float z, float aside)
    {
        using TestGame game = TestGame.Load(room);
        playerCamera rig = Begin(game, new Vector3(x, 0f, z));
        SceneObject enemy = game.Scene.Create("Enemy");
        enemy.Tag = "enemy";
        // The capsule is 1.8 high and its centre lies at 0.9, so the enemy stands on the ground, 3
        // m to the side of the player.
        enemy.Transform.Position = new Vector3(x + 3f, 0.9f, z + aside);
        enemy.Add<CapsuleCollider>().Height = 1.8f;
        health life = enemy.Add<health>();
        life.placeToShoot = game.Scene.Create("Chest", enemy.Transform).Transform;
        game.Run(0.1);
        game.Get<playerController>("Player/Character").enableOrDisableAiminig(true);
        rig.setCurrentLockedCameraCursor(game.Get<Element>("Player/HUD/Aim Mark"));
        game.RunUntil(() => rig.setLookDirection);
        // Leads the mark to a point 0.6 above the enemy's centre, by a fifth of the remaining way
        // in each frame, as the view may move along with it. The side view is left out: there the
        // enemy stands straight beside the player.
        for (int i = 0; i < 60 && room != "side-view"; i++)
        {
            Vector2 way = rig.getIconPosition(enemy.Transform.Position + (Vector3.UnitY * 0.6f)) - rig.currentLockedCameraCursor!.Offset;
            game.Scene.Input.MoveMouseBy(way * 0.2f);
            game.Frames(1);
        }

        Transform aim = rig.getAim(), character = game["Player/Character"].Transform;
        // LookPast is given the character, so that the ray, which begins at his chest, isn't
        // stopped by his own body.
        Assert.True(game.Scene.Physics.LookPast(character, aim.Position, aim.Forward, out RayHit hit), "there is nothing ahead");
        Assert.Same(enemy, hit.Object);
        // The ray has to begin at the player and not at the camera, though the mark was placed in
        // the camera's picture.
        Assert.Equal(character.Position.X, aim.Position.X, 0.1f);
    }

    /// <summary>Who doesn't aim, means what is before him; in a flat world, what is to his side.</summary>
    [Theory]
    [InlineData("look-around", 40f, 40f)]
    [InlineData("side-view", 40f, 90f)]
    [InlineData("side-view", -20f, -90f)]
    public void WithoutAMarkTheAimLeadsAhead(string room, float facing, float expected)
    {
        using TestGame game = TestGame.Load(room);
        playerCamera rig = Begin(game, Vector3.Zero);
        game["Player/Character"].Transform.Rotation = Rotation.Euler(0f, facing, 0f);
        // Turns the rig well away from the expected direction, so that an aim taken from the
        // camera instead of the character would fail. In the side view only the side counts:
        // facing 40 gives 90 and facing -20 gives -90.
        rig.Transform.Rotation = Rotation.Euler(0f, 170f, 0f);
        Assert.True(Maths.Angle(rig.getAim().Forward, Rotation.Euler(0f, expected, 0f).Rotate(Vector3.UnitZ)) < 1f,
            $"{rig.getAim().Forward}");
    }

    /// <summary>
    /// Lets the game run for 1.5 s after the move, so that character and rig have come to rest at
    /// the new place before a test uses them.
    /// </summary>
    private static playerCamera Begin(TestGame game, Vector3 place)
    {
        game["Player/Character"].Transform.Position = place;
        game.Run(1.5);
        return game.Scene.Find<playerCamera>()!;
    }
}
