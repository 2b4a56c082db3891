/*
 * Checks that characters standing on a rock without a path down still leave it when they have a
 * reason to. Begin builds a small scene with a rock, a player below and one character named
 * Somebody; the tests then give him an enemy or a friend in need and watch his height and what he
 * does.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Somebody on a rock from which no way leads, such as one who got out of a car there, and a player below it.</summary>
public sealed class SteppingDownTests
{
    /// <summary>
    /// Top is the upper face of the rock that Begin builds, 2.3 high around z 6. Below is where the
    /// player starts.
    /// </summary>
    private static readonly Vector3 Top = new(0f, 2.3f, 6f), Below = new(0f, 0f, 10f);

    /// <summary>While her player is beaten.</summary>
    [Fact]
    public void AFriendComesDownAndHelps()
    {
        using TestGame game = Begin("ally", Top);
        game.Run(1);
        SceneObject player = game["Game/Players/Player 1/Character"], friend = game["Somebody"];
        friend.Get<findObjectivesSystem>()!.addPlayerAsPartner(player);
        player.Get<health>()!.invincible = true;
        health raider = game.Scene.Copy(game.Scene.Templates.Find("guard")!, Below + Vector3.UnitX, Quaternion.Identity).Get<health>()!;
        game.Run(0.1);
        raider.Get<findObjectivesSystem>()!.enemyAlert(player);
        game.RunUntil(() => friend.Transform.Position.Y < 0.5f, atMost: 6);
        // The test gives the player no input, so the raider's loss of health has to come from the
        // friend.
        game.RunUntil(() => raider.healthAmount < 90f, atMost: 8);
    }

    [Fact]
    public void AGuardComesDownUnlessHisPostIsThere()
    {
        foreach (bool isPost in (bool[])[true, false])
        {
            using TestGame game = Begin("guard", isPost ? Top : Below + new Vector3(5f, 0f, 0f));
            game.Run(1);
            SceneObject player = game["Game/Players/Player 1/Character"], guard = game["Somebody"];
            // The place given to Begin is where he starts, and so his post. Both guards are then
            // set on the rock, and only the one whose post is below may leave it.
            guard.Transform.Position = Top;
            guard.Get<findObjectivesSystem>()!.enemyAlert(player);
            game.Run(5);
            Assert.Equal(isPost, guard.Transform.Position.Y > 2f);
        }
    }

    /// <summary>
    /// The invariant culture writes 2.3 with a point; a decimal comma would split the number in the
    /// JSON.
    /// </summary>
    private static TestGame Begin(string who, Vector3 where) => TestGame.FromObjects(FormattableString.Invariant($$"""
        { "template": "daylight" }, { "template": "grid-floor" },
        { "name": "Rock", "stand": [0, 0, 6], "solid": { "size": [3, 2.3, 3] } },
        { "template": "{{who}}", "name": "Somebody", "position": [{{where.X}}, {{where.Y}}, {{where.Z}}] },
        { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 10] } } }
        """));
}
