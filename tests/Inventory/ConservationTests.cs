/*
 * Plays at random in the level weapon-slots and checks after each step that the sum of each kind
 * of thing is unchanged. NothingIsLostOrDoubled hands out some things, takes a first count, then
 * lets Act do one random thing at a time and compares a new Count with the first. Act returns a
 * description of what it did, which the failure message shows with the step. The seed fixes the
 * random choices, so a failing run can be repeated.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever a player does with the things, there are as many as before: carried, stored, or on the ground.</summary>
public sealed class ConservationTests : IDisposable
{
    private readonly InventoryRoom room = new("weapon-slots");
    private readonly TestGame game;
    private readonly inventoryManager inventory;
    private readonly inventoryBankManager bank;
    private readonly List<pickUpObject> lying = [];

    public ConservationTests()
    {
        game = room.Game;
        inventory = room.Inventory;
        bank = game.Get<inventoryBankManager>("Game/Catalogue/Storage");
    }

    public void Dispose() => room.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingIsLostOrDoubled(int seed)
    {
        Random random = new(seed);
        foreach (string thing in new[] { "Bolts", "Coins", "Battery", "Shotgun" })
        {
            // From 1 to 29, as the upper bound is excluded.
            inventory.setCustomAmountToUse(random.Next(1, 30));
            inventory.tryToPickUpObjectByName(thing);
        }

        // Few slots, so that there is no room now and then.
        inventory.inventoryList.RemoveAll(static slot => slot.amount == 0);
        // Leaves one slot more than there are kinds carried; this works only because the empty
        // slots were removed first.
        inventory.setInventorySlotAmountValue(inventory.inventoryList.Count + 1);
        game.Frames(2);
        string before = Count();
        for (int step = 0; step < 250; step++)
        {
            string done = Act(random);
            game.Frames(random.Next(1, 12));
            string now = Count();
            Assert.True(now == before, $"step {step}, {done}:\n{before}\n{now}");
        }
    }

    private string Act(Random random)
    {
        List<inventoryInfo> slots = inventory.inventoryList;
        inventoryInfo slot = slots[random.Next(slots.Count)];
        // Draws 0 to 8. 8 means walking, and so does 5 while the bank is empty.
        switch (random.Next(9))
        {
            case 0 or 1:
                // Pressing the button chooses the slot that the next calls work on; up to three
                // further units are then added.
                inventory.getPressedButton(slot.button!.Object);
                for (int i = random.Next(4); i > 0; i--)
                {
                    inventory.addObjectToUse();
                }

                // Put into words before the drop, which may change the number and the slot.
                string dropped = $"drop {inventory.numberOfObjectsToUse} of {slot.Name}";
                inventory.dropCurrentObject(true);
                return dropped;
            case 2:
                game.Hold(0.7, KeyCode.E);
                return "take all around";
            case 3:
                game.Tap(KeyCode.E);
                return "take";
            case 4:
                bank.setCurrentPlayer(inventory.Object);
                // Up to one more than the slot holds, so that asking for too much is tried too; an
                // empty slot gives 1.
                int units = random.Next(1, slot.amount + 2);
                // Copied before the move, which may change or empty the slot. The test itself
                // enters the moved units in the bank, and only as many as moveObjectToBank
                // reports.
                inventoryInfo copy = new(slot);
                if (inventory.moveObjectToBank(slots.IndexOf(slot), units) is var moved and > 0 && copy.amount > 0)
                {
                    bank.bankInventoryList.Add(new inventoryInfo(copy) { amount = moved });
                }

                return $"store {units} {copy.Name}";
            case 5 when bank.bankInventoryList.Count > 0:
                inventoryInfo stored = bank.bankInventoryList[random.Next(bank.bankInventoryList.Count)];
                // Only what the player had room for leaves the bank. An entry may stay behind with
                // 0, which Count leaves out.
                stored.amount -= inventory.tryToPickUpObject(stored);
                return $"fetch {stored.Name}";
            case 6:
                inventory.getPressedButton(slot.button!.Object);
                if (slot.isEquiped)
                {
                    inventory.unEquipCurrentObject();
                }
                else
                {
                    inventory.equipCurrentObject();
                }

                return $"equip or unequip {slot.Name}";
            case 7:
                game.Tap(KeyCode.H);
                game.Run(0.6);
                game.Tap(KeyCode.X);
                game.Run(0.5);
                return "drop the weapon in the hands";
            default:
                game[InventoryRoom.Player].Transform.Position = new Vector3(random.Next(-3, 4), 0f, random.Next(-3, 4));
                return "walk";
        }
    }

    private string Count()
    {
        // The list is reused for each count, so finds of the previous one must go first.
        lying.Clear();
        game.Scene.FindAll(lying);
        // Adds up carried, stored and lying units by name and sorts the names, so moving things
        // about doesn't alter the text: 5 Coins carried, 2 stored and 3 lying give "Coins 10".
        // Inactive pick-ups don't count as lying on the ground, and empty slots are left out, or a
        // kind with 0 would appear and vanish.
        return string.Join(", ", inventory.inventoryList.Concat(bank.bankInventoryList).Select(static slot => (slot.Name, slot.amount))
            .Concat(lying.Where(static thing => thing.Object.IsActive)
            .Select(static thing => (thing.Object.GetInChildren<inventoryObject>()!.inventoryObjectInfo.Name, thing.amount)))
            .Where(static thing => thing.amount > 0).GroupBy(static thing => thing.Item1, static thing => thing.amount)
            .OrderBy(static kind => kind.Key).Select(static kind => $"{kind.Key} {kind.Sum()}"));
    }
}
