using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Windows that cover the view: whoever reads there sees nothing of the world.</summary>
public sealed class ReadingTests
{
    /// <summary>Nobody is beaten while he reads, and his car rolls into no wall.</summary>
    [Theory]
    [InlineData("bag")]
    [InlineData("map")]
    [InlineData("missions")]
    [InlineData("radio")]
    [InlineData("friends")]
    [InlineData("list of powers")]
    [InlineData("storage")]
    [InlineData("album")]
    [InlineData("keys of a vehicle")]
    public void TheWorldWaitsForWhoPlaysAlone(string name)
    {
        (TestGame game, Grip grip) = Windows.OpenFor(name, PlayedDevice.Keys, "Player 1");
        using TestGame played = game;
        Assert.InRange(Passes(game, 2), 0f, 0.1f);
        grip.GoBack();
        game.Run(0.3);
        Assert.InRange(Passes(game, 1), 0.95f, 1.05f);
    }

    [Fact]
    public void TheWorldWaitsForWhoReadsAPage()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        Happenings.Tell(game, game.Get<playerController>("Game/Players/Player 1/Character"));
        Assert.InRange(Passes(game, 2), 0f, 0.1f);
        game.Tap(KeyCode.Return);
        game.Run(0.3);
        Assert.InRange(Passes(game, 1), 0.95f, 1.05f);
    }

    /// <summary>The game's own players are made so that it waits for whoever is alone.</summary>
    [Theory]
    [InlineData("Player 1", true, true, true)]
    [InlineData("Player 1", false, false, false)]
    [InlineData("Player 2", true, true, false)]
    [InlineData("Player 2", true, false, true)]
    public void ALevelDecidesForWhomTheWorldWaits(string player, bool waitForReader, bool slowDownOnlyAlone, bool waits)
    {
        (TestGame game, Grip grip) = Windows.OpenFor("map", PlayedDevice.Gamepad, player);
        using TestGame played = game;
        grip.GoBack();
        game.Run(0.5);
        menuPause menus = game.Get<menuPause>(grip.Hud);
        (menus.waitForReader, menus.slowDownOnlyAlone) = (waitForReader, slowDownOnlyAlone);
        game.Get<mapSystem>(grip.Hud).openOrCloseMap(true);
        Assert.Equal(waits ? 0f : 1f, Passes(game, 1), 0.1f);
    }

    /// <summary>For a friend the world goes on, so the reader has to see that somebody strikes him.</summary>
    [Theory]
    [InlineData("bag", "Inventory Menu")]
    [InlineData("map", "Map View")]
    [InlineData("missions", "Mission Log")]
    public void WhoReadsBesideAFriendSeesThatHeIsHit(string name, string window)
    {
        (TestGame game, Grip grip) = Windows.OpenFor(name, PlayedDevice.Gamepad, "Player 2");
        using TestGame played = game;
        Assert.InRange(Passes(game, 1), 0.95f, 1.05f);
        Transform wounds = game[$"{grip.Hud}/Wounds"].Transform;
        int place = wounds.SiblingIndex;
        grip.Character.Get<health>()!.setDamage(
            30f, Vector3.UnitZ, grip.Character.Transform.Position, null, null, damageConstant: false, searchClosestWeakSpot: false);
        game.Run(0.4);
        Assert.True(wounds.Object.IsActive && wounds.SiblingIndex > game[$"{grip.Hud}/{window}"].Transform.SiblingIndex);
        Assert.True(game[$"{grip.Hud}/Wounds/Tint"].Get<Image>()!.Colour.A > 0.1f);
        grip.GoBack();
        game.Run(0.3);
        Assert.Equal(place, wounds.SiblingIndex);
    }

    /// <summary>Seconds of the world in so many real ones.</summary>
    private static float Passes(TestGame game, double seconds)
    {
        double before = game.Scene.Time.Now;
        game.Run(seconds);
        return (float)(game.Scene.Time.Now - before);
    }
}
