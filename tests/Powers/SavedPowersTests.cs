/*
 * Checks that learned powers outlast a saved game and reach a friend who joins later. The first
 * test saves twice, once before it enables anything and once after, and loads the later save and
 * then the earlier one. Loading replaces the components, so they have to be fetched again after
 * it. The second test lets the host learn two powers and then brings in a second player.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SavedPowersTests
{
    private const string Player = "Game/Players/Player 1";

    [Fact]
    public void ASavedGameKnowsWhatWasLearnedAndWhatIsLeft()
    {
        using var game = TestGame.Load("checkpoints");
        game.Run(0.2);
        // Saved before the test enables a power, so that the last part can go back to a state
        // without any.
        game.Get<saveGameSystem>(Player).saveCurrentGame(0, false, false, -1, -1);
        otherPowers powers = game.Get<otherPowers>($"{Player}/Character");
        powers.enableRegularPowerListElement("Charge");
        powers.enableRegularPowerListElement("Bolt");
        powers.setShieldEnabledState(true);
        powers.setTeleportingEnabledState(true);
        game.Get<gravitySystem>($"{Player}/Character").setGravityPowerEnabledState(true);
        // Gravity now pulls along Z, while the character's own normal stays UnitY. Both have to
        // come back, each with its own value.
        game.Scene.Physics.Turn(new Vector3(0f, 0f, 9.8f));
        powers.setPowersModeState(true);
        powers.removeEnergy(40f);
        game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 1, 4, overwriteThisCheckpoint: false);
        // The reload needs the frames that follow; only then does the path lead to the new
        // character.
        game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
        game.Frames(3);

        otherPowers loaded = game.Get<otherPowers>($"{Player}/Character");
        Assert.NotSame(powers, loaded);
        // The names come in the order of powersList. Charge was enabled first and still stands
        // second.
        Assert.Equal(["Bolt", "Charge"],
            loaded.shootsettings.powersList.Where(static power => power.powerEnabled).Select(static power => power.Name));
        // Bolt is current because it was enabled last.
        Assert.Equal(("Bolt", true, true), (loaded.currentPower!.Name, loaded.powersModeActive, loaded.settings.shieldEnabled));
        // A full store of 100 less the 40 removed above.
        Assert.Equal(60f, loaded.getCurrentEnergyAmount());
        Assert.True(loaded.teleportingEnabled && loaded.gravityManager!.gravityPowerEnabled);

        // The world still falls to that wall, and people don't.
        Assert.Equal((9.8f, Vector3.UnitY), (game.Scene.Physics.Gravity.Z, loaded.gravityManager.currentNormal));

        // The save from before knows nothing of that.
        game.Get<gameManager>("Game").storeSaveHandOver(game.Get<saveGameSystem>(Player).loadFile()[0]);
        game.Frames(3);
        Assert.DoesNotContain(game.Get<otherPowers>($"{Player}/Character").shootsettings.powersList, static power => power.powerEnabled);
    }

    /// <summary>Both learn what one of them finds, and it lies there only once.</summary>
    [Fact]
    public void WhoeverJoinsAFriendLaterHasLearnedTheSame()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player/Character": { "powersAndAbilitiesSystem": { "powerInfoList": [
                { "name": "Leap", "eventToEnable": [".", "otherPowers.setTeleportingEnabledState", true] },
                { "name": "Push", "eventToEnable": [".", "otherPowers.enableRegularPowerListElement", "Push"] } ] } } } }
            """);
        game.Run(0.5);
        powersAndAbilitiesSystem host = game.Get<powersAndAbilitiesSystem>($"{Player}/Character");
        // Leap leads to teleporting and Push to an entry in the list of powers, so the two cover
        // both ways of storing what was learned.
        host.enableGeneralPower("Leap");
        host.enableGeneralPower("Push");
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        game.Scene.Input.PlugGamepad(1, "Pad");
        // The host has learned both and the pad is plugged in by now, so whatever the friend can
        // do came to him by joining.
        menu.continueTogether();
        game.Run(0.5);
        otherPowers friend = game.Get<otherPowers>("Game/Players/Player 2/Character");
        // A friend without a current power fails the comparison here instead of ending in a null
        // reference.
        Assert.Equal((true, "Push"), (friend.teleportingEnabled, friend.currentPower?.Name));
    }
}
