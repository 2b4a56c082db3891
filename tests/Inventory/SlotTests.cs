/*
 * Checks how many things an inventory takes, how it spreads them over its slots and what a save
 * keeps. The level text gives the player three slots of five, so 15 things at most, and a
 * catalogue of bolts and nuts. Settings and starting contents are changed before the first frame,
 * so that the inventory sets itself up from them. After that Store offers things and returns how
 * many were taken, and Show gives the amounts in slot order, with 0 for an empty slot.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What an inventory takes, where it puts it, and that nothing is ever lost or made from nothing.</summary>
public sealed class SlotTests
{
    private const string Level = """
        {
          "templates": { "bolt": { "name": "Bolt" }, "nut": { "name": "Nut" } },
          "objects": [
            { "name": "Game", "gameManager": { "loadEnabled": true } },
            {
              "name": "Catalogue",
              "inventoryListManager": {
                "inventoryList": [{ "name": "Bolt", "inventoryGameObject": "template:bolt" }, { "name": "Nut", "inventoryGameObject": "template:nut" }],
              },
            },
            {
              "name": "Player",
              "inventoryManager": {
                "inventoryEnabled": true, "inventorySlotAmount": 3, "amountPerSlot": 5, "loadCurrentPlayerInventoryFromSaveFile": true,
              },
            },
          ],
        }
        """;

    private static string Show(inventoryManager inventory) => string.Join(' ', inventory.inventoryList.Select(static slot => slot.amount));

    /// <summary>
    /// The amount is written on the info before it is offered. The name may differ in case from the
    /// catalogue's, as "BOLT" does below.
    /// </summary>
    private static int Store(TestGame game, string name, int amount)
    {
        inventoryInfo thing = game.Get<inventoryListManager>("Catalogue").getInventoryInfoFromName(name)!;
        thing.amount = amount;
        return game.Get<inventoryManager>("Player").tryToPickUpObject(thing);
    }

    /// <summary>
    /// The last stack is filled first, then free slots, and an earlier stack only when no slot is
    /// free: 4 more turn "5 3" into "5 5 2" but "3 5" into "3 5 4", while "3 5 5" has room for just
    /// 2.
    /// </summary>
    [Theory]
    [InlineData("", 12, 12, "5 5 2")]
    [InlineData("5 5 2", 10, 3, "5 5 5")]
    [InlineData("5 5 5", 1, 0, "5 5 5")]
    [InlineData("5 3", 4, 4, "5 5 2")]
    [InlineData("3 5", 4, 4, "3 5 4")]
    [InlineData("3 5 5", 4, 2, "5 5 5")]
    public void WhatHasRoomIsTaken(string before, int offered, int taken, string after)
    {
        using var game = TestGame.FromText(Level);
        inventoryManager inventory = game.Get<inventoryManager>("Player");
        inventory.inventoryListManagerList = [.. before.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static amount => new inventoryListElement { inventoryObjectName = "Bolt", amount = int.Parse(amount) })];
        game.Frames(1);
        // This must be asked before Store changes the amounts. It is true only if the whole offer
        // fits: 10 bolts with room for 3 give false, though 3 are then taken.
        Assert.Equal(offered == taken,
            inventory.checkIfObjectCanBeStored(game.Get<inventoryListManager>("Catalogue").inventoryList[0].inventoryGameObject, offered));
        Assert.Equal(taken, Store(game, "BOLT", offered));
        Assert.Equal(after, Show(inventory));
        Assert.Equal(after == "5 5 5", inventory.isInventoryFull());
    }

    [Fact]
    public void ThingsOfAnotherKindNeedAFreeSlot()
    {
        using var game = TestGame.FromText(Level);
        game.Frames(1);
        Assert.Equal(11, Store(game, "Bolt", 11));
        // The third slot has room for 4 more bolts, but a nut can't share it, so none is taken
        // until a slot is added.
        Assert.Equal(0, Store(game, "Nut", 1));
        game.Get<inventoryManager>("Player").addInventoryExtraSpace(1);
        Assert.Equal(1, Store(game, "Nut", 1));
        Assert.Equal("5 5 1 1", Show(game.Get<inventoryManager>("Player")));
    }

    /// <summary>Also slots that were gained on the way, and things that have got another place in the catalogue since.</summary>
    [Fact]
    public void ASavedInventoryComesBackWhole()
    {
        using var game = TestGame.FromText(Level);
        game.Frames(1);
        inventoryManager inventory = game.Get<inventoryManager>("Player");
        inventory.addInventoryExtraSpace(2);
        Store(game, "Nut", 7);
        Store(game, "Bolt", 2);
        persistanceInventoryListByPlayerInfo record = inventory.getPersistanceInventoryList();
        Assert.Equal([1, 1, 0], record.inventoryObjectList.Select(static item => item.elementIndex));
        // The bolts' record now points at the nuts' place in the catalogue. They must still come
        // back as bolts, so the index alone can't decide what is loaded.
        record.inventoryObjectList[2].elementIndex = 1;
        game.Get<gameManager>("Game").savePlayerInventoryList(record, 0);

        game.Scene.Settings.Write("saveNumber", 0);
        game.Scene.LoadLevel("test");
        game.Frames(1);
        // Fetched again, since loading the level builds new objects. Five slots are expected,
        // three from the level and two gained.
        inventory = game.Get<inventoryManager>("Player");
        Assert.Equal("5 2 2 0 0", Show(inventory));
        Assert.Equal(["Nut", "Nut", "Bolt"], inventory.inventoryList.Take(3).Select(static slot => slot.Name));
    }

    /// <summary>A later version of the game may allow less in a slot than the saved one did. Taking one more costs none of it.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(1, false)]
    [InlineData(1, true)]
    public void WhatIsTooMuchForASlotStaysInIt(int slots, bool infiniteSlots)
    {
        using var game = TestGame.FromText(Level);
        inventoryManager inventory = game.Get<inventoryManager>("Player");
        // 40 is more than three slots may hold together. Only the sum is checked, not how it is
        // spread.
        inventory.inventoryListManagerList = [new() { inventoryObjectName = "Bolt", amount = 40 }];
        (inventory.inventorySlotAmount, inventory.infiniteSlots) = (slots, infiniteSlots);
        game.Frames(1);
        Assert.Equal(40, inventory.inventoryList.Sum(static slot => slot.amount));
        Assert.Equal(0, Store(game, "Bolt", 1));
        Assert.Equal(40, inventory.inventoryList.Sum(static slot => slot.amount));
    }

    [Fact]
    public void AnInventoryThatIsOffTakesNothing()
    {
        using var game = TestGame.FromText(Level);
        game.Get<inventoryManager>("Player").inventoryEnabled = false;
        game.Frames(1);
        Assert.Equal((0, 0), (Store(game, "Bolt", 1), Store(game, "Bolt", 1)));
    }
}
