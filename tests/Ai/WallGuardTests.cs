/*
 * Tests guards whose own up isn't the world's: on a wall, on a ceiling and on a small planet. The
 * constructor loads the room and finds the player; Place then puts him on a chosen surface by
 * changing his gravity as well as his position. The tests watch whether guards patrol, attack,
 * wait and chase without losing their footing. The planet test loads a level of its own beside the
 * shared one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Guards who stand on a wall or hang from the ceiling, in the room "guards-on-walls".</summary>
public sealed class WallGuardTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("guards-on-walls");
    private readonly SceneObject player;

    public WallGuardTests()
    {
        game.Frames(2);
        player = game["Game/Players/Player 1/Character"];
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void HeWalksHisRoundOnTheWall()
    {
        AIPatrolSystem patrol = game.Get<AIPatrolSystem>("Wall Guard");
        foreach (string post in (string[])["Post 1", "Post 2", "Post 3", "Post 1"])
        {
            // Both conditions are needed: the name tells which post he is heading for, and the
            // flag tells that he has got there. Post 1 comes twice to show that the round closes.
            game.RunUntil(() => patrol.settingNextPoint && patrol.currentWayPoint!.Name == post, atMost: 20);
            Assert.True(Vector3.Distance(patrol.Transform.Position, patrol.currentWayPoint!.Position) < 0.6f);
        }
    }

    /// <summary>On his own wall and on others, as far as his fists and shots reach.</summary>
    [Theory]
    [InlineData("Wall Guard", 11.9f, 5f, 0f, -1f, 0f, 0f)]
    [InlineData("Ceiling Guard", -6f, 11.9f, 10f, 0f, -1f, 0f)]
    [InlineData("Ceiling Guard", -6f, 7f, 11.9f, 0f, 0f, -1f)]
    public void HeSeesAndHurtsWhoeverComesNear(string guard, float x, float y, float z, float upX, float upY, float upZ)
    {
        Vector3 ownUp = game[guard].Transform.Up;
        if (game[guard].GetInChildren<playerWeaponSystem>() is { } pistol)
        {
            // Luck would decide how many of his shots miss.
            pistol.weaponSettings.spreadAmount = 0f;
        }

        Place(new Vector3(x, y, z), new Vector3(upX, upY, upZ));
        game.RunUntil(() => player.Get<health>()!.healthAmount < 70f, atMost: 15);
        // He may reach the player only from his own surface, so his up must not have changed by a
        // degree.
        Assert.True(Maths.Angle(game[guard].Transform.Up, ownUp) < 1f);
    }

    [Fact]
    public void HeComesDownToTheFootOfHisWallAndWaitsThere()
    {
        Transform guard = game["Wall Guard"].Transform;
        Place(new Vector3(8f, 0.1f, 0f), Vector3.UnitY);
        // The player is on the floor, which the guard can't enter, so the nearest he can come is
        // low on the wall and level with him in z.
        game.RunUntil(() => guard.Position.Y < 0.8f && MathF.Abs(guard.Position.Z) < 0.5f, atMost: 6);
        game.Run(1);
        Vector3 place = guard.Position;
        game.Run(3);
        Assert.True(Vector3.Distance(place, guard.Position) < 0.05f, "he fidgets");
    }

    /// <summary>Nowhere on a planet is up what it was a few steps before.</summary>
    [Fact]
    public void HeChasesRoundAPlanet()
    {
        using TestGame planet = TestGame.Load("small-planet");
        planet.Frames(2);
        SceneObject hunted = planet["Game/Players/Player 1/Character"];
        SceneObject guard = planet.Scene.Copy(
            planet.Scene.Templates.Find("guard")!, new Vector3(1f, -10f, 0f), Rotation.Euler(180f, 0f, 0f));
        // His gravity has to match the half turn he was placed with, since he starts at the
        // planet's underside, where down is the world's up.
        guard.Get<gravitySystem>()!.setNormal(-Vector3.UnitY);
        // His own search for enemies is off, so the chase depends on nothing but the target given
        // below.
        guard.Get<findObjectivesSystem>()!.Enabled = false;
        guard.Get<AINavMesh>()!.setTarget(hunted.Transform);
        planet.RunUntil(() => Vector3.Distance(guard.Transform.Position, hunted.Transform.Position) < 1.5f, atMost: 15);
    }

    private void Place(Vector3 position, Vector3 up)
    {
        // The gravity is set along with the position; otherwise the player would fall away from a
        // wall or ceiling.
        player.Get<gravitySystem>()!.setNormal(up);
        player.Get<Rigidbody>()!.MoveTo(position);
    }
}
