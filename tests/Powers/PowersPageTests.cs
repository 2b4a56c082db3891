/*
 * Plays the scene from a documentation page and checks its numbers: 0.4 s on the left button
 * leaves 95 energy and one power, and the lever raises that to four or more.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class PowersPageTests
{
    [Fact]
    public void TheExampleGivesWhatThePageSays()
    {
        using TestGame game = TestGame.FromPage("how-to-give-powers.md");
        game.Run(0.3);
        otherPowers powers = game.Get<otherPowers>("Game/Players/Player 1/Character");
        game.Hold(0.4, KeyCode.Mouse0);
        Assert.Equal(95f, powers.getCurrentEnergyAmount());
        Assert.Equal(1, powers.amountPowersEnabled);
        game.Get<simpleEventSystem>("Lever").activateDevice();
        Assert.True(powers.amountPowersEnabled >= 4);
    }
}
