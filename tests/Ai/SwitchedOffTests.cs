/*
 * Switches a guard off and on again at awkward moments and checks that he can still walk to the
 * player. The first test does it while he is held or at set times after a fall, the second at the
 * moment his navigation resumes. Success means that he comes within 2 of a player who was moved
 * away.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Levels hide guards and bring them back, whatever happens to them at that moment.</summary>
public sealed class SwitchedOffTests
{
    /// <summary>In somebody's hold, and so many seconds after he was knocked over.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(0.5)]
    [InlineData(3.0)]
    [InlineData(5.0)]
    [InlineData(6.0)]
    public void AGuardWhoWasSwitchedOffWalksOn(double? secondsAfterFall)
    {
        using TestGame game = TestGame.Load("guard");
        SceneObject guard = game["Guard"], player = game["Game/Players/Player 1/Character"];
        game.Run(0.5);
        // Null stands for the case of being held; a number is the time between the push and the
        // switching off.
        if (secondsAfterFall is { } seconds)
        {
            guard.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.1f));
            game.Run(seconds);
        }
        else
        {
            // The hold is never released by the test, so switching the guard off has to end it.
            Assert.NotNull(heldThing.take(guard, player.Get<playerController>()!, new holdWay(), static () => { }));
            game.Run(0.3);
        }

        guard.SetActive(false);
        game.Run(0.5);
        guard.SetActive(true);
        player.Transform.Position = new Vector3(0f, 0f, 5f);
        game.RunUntil(() => Vector3.Distance(guard.Transform.Position, player.Transform.Position) < 2f, 25);
    }

    /// <summary>Just as his fall ends.</summary>
    [Fact]
    public void AGuardWhoWasSwitchedOffAsHeGotUpWalksOn()
    {
        using TestGame game = TestGame.Load("guard");
        SceneObject guard = game["Guard"], player = game["Game/Players/Player 1/Character"];
        game.Run(0.5);
        guard.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.1f));
        // The fall needs a moment to pause his navigation. Without these frames the wait below
        // could end at once, before he fell.
        game.Frames(2);
        game.RunUntil(() => !guard.Get<AINavMesh>()!.navMeshPaused, 15);
        guard.SetActive(false);
        game.Run(0.5);
        guard.SetActive(true);
        player.Transform.Position = new Vector3(0f, 0f, 5f);
        game.RunUntil(() => Vector3.Distance(guard.Transform.Position, player.Transform.Position) < 2f, 10);
    }
}
