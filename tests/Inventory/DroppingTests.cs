/*
 * Has the player drop the key, or meet a thing that his full bag can't take, and checks where that
 * thing then lies in the scene and which way it falls. The fields hold one room and its game, made
 * anew for each test and disposed of after it. The two tests about a full bag build a second room
 * of their own under the same name, and so leave the field alone. DropKey does the clicks for the
 * tests that judge by the place where the key comes to rest.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What players drop, they can find again.</summary>
public sealed class DroppingTests : IDisposable
{
    private readonly InventoryRoom room = new();
    private readonly TestGame game;

    public DroppingTests() => game = room.Game;

    public void Dispose() => room.Dispose();

    [Fact]
    public void NothingIsDroppedIntoAWall()
    {
        // Close before a locker, whose front is at 0.6.
        room.Stand(new Vector3(-3f, 0f, 0.2f));
        // He stands 0.4 before the locker's front at 0.6; the bound of 0.65 leaves 0.05 of play,
        // and a key thrown further would be inside it.
        Assert.True(DropKey().Z < 0.65f);
    }

    [Fact]
    public void WhatFallsOutOfTheWorldLiesWhereThePlayersBegan()
    {
        // Stand already runs 0.3 seconds before the half second below, so he has been out there
        // for 0.8 when he drops the key.
        room.Stand(new Vector3(0f, 0f, 14.7f));
        game.Run(0.5);
        Vector3 place = DropKey();
        Assert.True(Vector3.Distance(place, new Vector3(0f, 0f, -4f)) < 1f, $"{place}");
    }

    /// <summary>Such as a key that opens the way on: it isn't lost, and he is told.</summary>
    [Fact]
    public void WhatAnEventGivesToAFullBagLiesBeforeThePlayer()
    {
        using var room = new InventoryRoom();
        room.Inventory.setCustomAmountToUse(10000f);
        room.Inventory.tryToPickUpObjectByName("Rifle ammo");
        // A full bag isn't enough, since one more key could still join the keys he has. With this
        // slot at its limit too, neither an old slot nor a new one can take it.
        room.Inventory.inventoryList.Find(static slot => slot.Name == "Key")!.amount = room.Inventory.amountPerSlot;
        Assert.Equal(0, room.Inventory.tryToPickUpObjectByName("Key"));
        Assert.Equal(1, room.Game.Get<pickUpObject>("Key (inventory)").amount);
        Assert.True(room.Game["Game/Players/Player 1/HUD/Inventory Menu/Full"].IsActive);
    }

    /// <summary>Else the key would go on reaching for it, wherever he is by then.</summary>
    [Fact]
    public void WhoeverPassesAThingWithAFullBagLeavesItThere()
    {
        using var room = new InventoryRoom();
        room.Inventory.setCustomAmountToUse(10000f);
        room.Inventory.tryToPickUpObjectByName("Rifle ammo");
        SceneObject rounds = room.Game["Rifle ammo (inventory)"];
        // Near enough for the hands to find the rounds that didn't fit; the check on objectToUse
        // below makes sure of that, or the rest would prove nothing.
        room.Stand(rounds.Transform.Position - new Vector3(0f, 0f, 0.8f));
        usingDevicesSystem hands = room.Game.Get<usingDevicesSystem>(InventoryRoom.Player);
        Assert.Equal(rounds, hands.objectToUse?.Transform.Parent?.Object);
        // The key is held, not tapped, so that he is carried off to z = 12 in the middle of taking
        // the rounds.
        room.Game.Scene.Input.Press(KeyCode.E);
        room.Game.Frames(2);
        room.Stand(new Vector3(0f, 0f, 12f));
        room.Game.Scene.Input.Release(KeyCode.E);
        // Time in which rounds that still followed him could arrive and be gone.
        room.Game.Run(0.3);
        Assert.Equal((true, false), (rounds.IsAlive(), hands.hasDeviceToUse()));
    }

    /// <summary>Whoever walks on a wall finds it there.</summary>
    [Fact]
    public void WhatIsDroppedFallsAsItsOwnerDoes()
    {
        game[InventoryRoom.Player].Get<Rigidbody>()!.OwnGravity = new Vector3(0f, 9.81f, 0f);
        room.Open();
        room.Choose("Key");
        room.Press("Drop");
        // Two frames are enough, as the test asks for the gravity of the key and not for its
        // place.
        game.Frames(2);
        List<pickUpObject> lying = [];
        game.Scene.FindAll(lying);
        Assert.Equal(9.81f,
            Assert.Single(lying, static thing => thing.Object.Name == "Key (inventory)").Get<Rigidbody>()!.Gravity.Y, 0.01f);

        // And in a loaded game.
        var kept = new savedValues();
        ((ISavedProgress)game.Get<gameManager>("Game")).write(kept);
        // Nothing but the saved values links this game to the first, so the key and its upward
        // pull must both come out of them.
        using var loaded = TestGame.Load("inventory");
        ((ISavedProgress)loaded.Get<gameManager>("Game")).GoOn(kept);
        loaded.Frames(3);
        lying.Clear();
        loaded.Scene.FindAll(lying);
        Assert.Equal(9.81f,
            Assert.Single(lying, static thing => thing.Object.Name == "Key (inventory)").Get<Rigidbody>()!.Gravity.Y, 0.01f);
    }

    /// <summary>
    /// Expects a closed menu, because Open taps a key that would also close it, and a player who
    /// already stands in his place. Fails unless exactly one key lies in the scene afterwards.
    /// </summary>
    private Vector3 DropKey()
    {
        room.Open();
        room.Choose("Key");
        room.Press("Drop");

        // It hangs there until he looks.
        game.Tap(KeyCode.I);
        // Long enough for the key to come to rest, or to fall out of the world and be brought
        // back.
        game.Run(4);
        List<pickUpObject> lying = [];
        game.Scene.FindAll(lying);
        return Assert.Single(lying, static thing => thing.Object.Name == "Key (inventory)").Transform.Position;
    }
}
