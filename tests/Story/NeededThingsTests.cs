/*
 * Works the inventory through InventoryRoom, which picks things by name, presses the window's
 * buttons and counts what is left. One test tries to get rid of needed things, the other drops one
 * and looks for it after a checkpoint is loaded.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a chapter can't be won without stays within reach, whatever its player does with it.</summary>
[Trait("Length", "Long")]
public sealed class NeededThingsTests
{
    [Theory]
    [InlineData("stolen-light", "Lamp bulb", "Battery")]
    [InlineData("the-lake", "Battery")]
    public void AreNeitherThrownAwayNorUsedUp(string level, params string[] needed)
    {
        using var room = new InventoryRoom(level);
        foreach (string thing in needed)
        {
            room.Inventory.tryToPickUpObjectByName(thing);
        }

        room.Open();
        foreach (string thing in needed)
        {
            room.Choose(thing);
            room.Press("Use");
            room.Press("Discard");
            room.Press("Combine");
        }

        // In "stolen-light" the last Combine was pressed on the battery, so choosing the bulb now
        // would complete a combination that was still waiting for its second thing.
        room.Choose(needed[0]);
        Assert.All(needed, thing => Assert.Equal(1, room.Count(thing)));
    }

    [Fact]
    public void LieWhereTheyWereDroppedAfterLoading()
    {
        using var room = new InventoryRoom("stolen-light");
        room.Inventory.tryToPickUpObjectByName("Battery");
        room.Open();
        room.Choose("Battery");
        room.Press("Drop");
        room.Open();
        room.Game.Run(1);
        // Nothing may be left in the inventory, so that the battery found later is the one on the
        // ground.
        Assert.Equal(0, room.Count("Battery"));

        saveGameSystem menu = room.Game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        room.Game.Run(0.5);
        List<pickUpObject> lying = [];
        room.Game.Scene.FindAll(lying);
        Assert.Contains(lying, static thing => thing.Object.Name == "Battery (inventory)");
    }
}
