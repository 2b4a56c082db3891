/*
 * Puts two players in one room and checks what they share: a power found by one reaches both, and
 * what one holds isn't taken by the other's power. Player 1 does the finding, by being moved onto
 * the thing, and Player 2 answers with the pad through Press. Each step is followed by some
 * frames, because the game reacts only as it runs.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two friends in the old station, where powers are found.</summary>
public sealed class SharedPowerTests
{
    private const string Guest = "Game/Players/Player 2";

    /// <summary>One finds it, both can do it, and both read how. The button that closes a page presses nothing behind it.</summary>
    [Fact]
    public void BothReadHowItWorksAndOnceMoreInThePause()
    {
        using TestGame game = Party.OfTwo("old-station", new(0f, 0f, -2f), new(2f, 0f, -2f));
        playerTutorialSystem page = game.Get<playerTutorialSystem>($"{Guest}/HUD");
        // Player 1 is put on the find, yet the page that is watched belongs to the guest.
        game["Game/Players/Player 1/Character"].Transform.Position = game["Push"].Transform.Position;
        game.RunUntil(() => page.tutorialOpened, 5);
        game.Run(2);
        Press(game, 0);
        Assert.False(page.tutorialOpened);

        Press(game, 7);
        page.openAgain();
        game.Frames(10);
        Assert.True(page.tutorialOpened);
        Press(game, 0);
        // The press closed the page and nothing more: the pause menu behind it is still open, and
        // its options weren't entered.
        Assert.Equal((false, true, false),
            (page.tutorialOpened, game[$"{Guest}/HUD/Pause Menu"].IsActive, game[$"{Guest}/HUD/Options"].IsActive));
    }

    /// <summary>His next click does what he means, wherever he is.</summary>
    [Fact]
    public void WhoeverGetsWhatAFriendFoundGoesOnWithThePowerInHisHand()
    {
        using TestGame game = Party.OfTwo("old-station", new(0f, 0f, -2f), new(2f, 0f, -2f));
        SceneObject finder = game["Game/Players/Player 1/Character"];
        // Index 0 is the finder and index 1 the guest; take moves only the finder.
        otherPowers[] powers = [finder.Get<otherPowers>()!, game.Get<otherPowers>($"{Guest}/Character")];
        take("Push");
        Assert.Equal(("Push", true), (powers[1].currentPower?.Name, powers[1].powersModeActive));

        // The guest puts his powers away first. The next find must then neither raise them nor
        // change his choice from Push, although his count goes up to 2.
        powers[1].setPowersModeState(false);
        take("Swap");
        Assert.Equal(("Swap", true), (powers[0].currentPower?.Name, powers[0].powersModeActive));
        Assert.Equal(("Push", false), (powers[1].currentPower?.Name, powers[1].powersModeActive));
        Assert.Equal(2, powers[1].amountPowersEnabled);

        void take(string name)
        {
            SceneObject found = game[name];
            finder.Transform.Position = found.Transform.Position;
            // The find vanishes once it is taken, which is the sign to wait for. The pad and E
            // then answer for both players, so that no open page stands in the way of the next
            // find.
            game.RunUntil(() => !found.IsAlive(), 5, name);
            game.Run(0.3);
            Press(game, 0);
            game.Tap(KeyCode.E);
            game.Frames(10);
        }
    }

    private static void Press(TestGame game, int button)
    {
        // The first argument is the pad, here the guest's; the frames let the press take effect
        // before anything is checked.
        game.Tap(InputState.GamepadButton(1, button));
        game.Frames(10);
    }

    /// <summary>It lifts what is loose, and no friend's crate.</summary>
    [Fact]
    public void WhatAFriendHoldsStaysInHisHands()
    {
        using TestGame room = Party.OfTwo("carrying", new(0f, 0f, -4f), new(1.5f, 0f, -5f));
        grabObjects friend = room.Get<grabObjects>("Game/Players/Player 2/Character");
        friend.grabCurrenObject(room["Third Crate"]);
        room.Run(1);
        otherPowers powers = room.Get<otherPowers>("Game/Players/Player 1/Character");
        powers.grabCloseObjects();
        room.Run(1);
        // That something is carried shows the power did work; otherwise the friend would keep his
        // crate even if nothing had been lifted.
        Assert.Equal((true, true), (powers.carryingObjects, friend.isCarryingPhysicalObject()));
    }
}
