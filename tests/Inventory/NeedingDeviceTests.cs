/*
 * Checks the devices of the room, a lock, a machine and a socket, and the givers that put things
 * into the bag. A test usually changes the settings of a device first, then has the player stand
 * before it, and then presses a key or calls the device. The outcome is read from the number of
 * things left, the lamp of the device and the message or prompt on the HUD. The order matters,
 * since a device may take its things as soon as the player stands there. The numbers rest on what
 * he carries at the start: one key, two bulbs, three medkits and four batteries.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Devices that take things from the inventory, and that give some.</summary>
public sealed class NeedingDeviceTests : IDisposable
{
    private readonly InventoryRoom room = new();

    public void Dispose() => room.Dispose();

    [Fact]
    public void ALockTakesItsKeyOnce()
    {
        room.Stand(new Vector3(0f, 0f, -0.6f));
        Assert.Equal("Use the key", room.Game.Get<deviceStringAction>("Lock").getDeviceAction());
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        Assert.Equal(0, room.Count("Key"));
        Assert.True(room.Game.Get<Light>("Lock/Lamp").Enabled);
        // The words for the key come first and those for the whole device after them, in one
        // message.
        Assert.Equal("It fits.\nThe lock opens.", room.Game.Get<Text>("Game/Players/Player 1/HUD/Inventory Menu/Message/Words").Value);
    }

    /// <summary>Of two friends, one carries the key and the other stands at the lock.</summary>
    [Theory]
    [InlineData(false, true, "The other player has it.")]
    [InlineData(false, false, "You have nothing for this.")]
    [InlineData(true, true, "The other player has it.")]
    [InlineData(true, false, "You don't have enough of it.")]
    public void WhoLacksAThingHearsWhetherHisFriendHasIt(bool isShop, bool friendHasIt, string told)
    {
        Party.Invite(room.Game);
        room.Game.Run(0.5);
        // The case sets two things at once: a shop can be used again and takes its whole price at
        // one press, while the lock works once and takes one thing at each press.
        useInventoryObject device = room.Game.Get<useInventoryObject>("Lock");
        (device.canBeReUsed, device.useObjectsOneByOneUsingButton) = (isShop, !isShop);
        // The first player loses his key in each case, the second when friendHasIt is false. Both
        // start with one, so it has to be taken away and not given.
        foreach ((int player, bool keeps) in new[] { (1, false), (2, friendHasIt) })
        {
            inventoryManager bag = room.Game.Get<inventoryManager>($"Game/Players/Player {player}/Character");
            if (!keeps)
            {
                bag.inventoryList.Where(static slot => slot.Name == "Key").ToList().ForEach(static slot => slot.resetInventoryInfo());
            }
        }

        room.Stand(new Vector3(0f, 0f, -0.6f));
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        Assert.Equal(told, room.Game.Get<Text>("Game/Players/Player 1/HUD/Inventory Menu/Message/Words").Value);
        // The refusal can be heard as well as read; the sound must still be playing two frames
        // after the press.
        Assert.Contains(room.Game.Scene.Audio.Voices, static voice => voice.Clip.Name == "wrong");
    }

    /// <summary>Hands reach a device before its zone does: who has the key reads "Use the key", and not "Locked" before it.</summary>
    [Fact]
    public void WhoComesWithTheKeyIsNeverToldThatItIsMissing()
    {
        usingDevicesSystem reach = room.Game.Get<usingDevicesSystem>(InventoryRoom.Player);
        // A set keeps each prompt once, however many steps show it.
        HashSet<string> read = [];
        for (float z = -4f; z < -0.6f; z += 0.05f)
        {
            // Moved directly and not with Stand, whose 0.3 seconds would let the zone catch up and
            // hide a wrong prompt. He comes about 3.4 nearer in steps of 0.05, with two frames for
            // each.
            room.Game[InventoryRoom.Player].Transform.Position = new Vector3(0f, 0f, z);
            room.Game.Frames(2);
            // Steps at which the hands hold something else, or nothing, count as an empty prompt.
            read.Add(reach.objectToUse == room.Game["Lock"] ? reach.actionText!.Value : "");
        }

        // A single frame with "Locked" would add a third entry and fail here.
        Assert.Equal(["", "Use the key"], read);
    }

    /// <summary>Nobody could read the first message if the second one took its place.</summary>
    [Fact]
    public void WhatGoesInWithOnePressIsToldTogether()
    {
        useInventoryObject device = room.Game.Get<useInventoryObject>("Lock");
        device.useObjectsOneByOneUsingButton = false;
        // The lock now needs the socket's bulb as well as its key, and with one-by-one switched
        // off a single press gives both.
        device.inventoryObjectNeededList.Add(room.Game.Get<useInventoryObject>("Socket").inventoryObjectNeededList[0]);
        room.Inventory.tryToPickUpObjectByName("Lamp bulb");
        room.Stand(new Vector3(0f, 0f, -0.6f));
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        // The words follow the list of needs, key before bulb, and end with those of the device.
        Assert.Equal("It fits.\nThe bulb is in.\nThe lock opens.",
            room.Game.Get<Text>("Game/Players/Player 1/HUD/Inventory Menu/Message/Words").Value);
    }

    /// <summary>Their zones overlap, and he entered the machine's last.</summary>
    [Fact]
    public void OfTwoDevicesSideBySideEachTakesItsOwn()
    {
        room.Game["Socket"].Transform.Position = room.Game["Lock"].Transform.Position + new Vector3(0.5f, 0f, 0f);
        room.Stand(new Vector3(-0.2f, 0f, -0.6f));
        // Comes after Stand, in whose time the zones could still set the device themselves. The
        // bag now points at the socket while the hands are at the lock, and the press has to
        // follow the hands.
        room.Inventory.setCurrentUseInventoryGameObject(room.Game["Socket"]);
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        Assert.Equal(0, room.Count("Key"));
        Assert.True(room.Game.Get<Light>("Lock/Lamp").Enabled);
    }

    /// <summary>Who gives a part of it isn't told that all is there.</summary>
    [Fact]
    public void WhatIsStillMissingIsTold()
    {
        room.Game.Get<useInventoryObject>("Lock").inventoryObjectNeededList[0].amountNeeded = 3;
        room.Stand(new Vector3(0f, 0f, -0.6f));
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        // He gives the one key he has, and 3 - 1 = 2 are left to bring. The words for the solved
        // lock don't appear yet.
        Assert.Equal("It fits.\n2 missing", room.Game.Get<Text>("Game/Players/Player 1/HUD/Inventory Menu/Message/Words").Value);
    }

    [Fact]
    public void WithoutWordsASolvedDeviceShowsNoPanel()
    {
        useInventoryObject device = room.Game.Get<useInventoryObject>("Lock");
        // Both texts have to go, that of the device and that of its need, as either would be a
        // reason to show the panel.
        device.objectUsedMessage = device.inventoryObjectNeededList[0].objectUsedMessage = "";
        room.Stand(new Vector3(0f, 0f, -0.6f));
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        // The key is gone, so the device did its work, and the hidden panel below doesn't come
        // from a press that did nothing.
        Assert.Equal(0, room.Count("Key"));
        Assert.False(room.Game["Game/Players/Player 1/HUD/Inventory Menu/Message"].IsActive);
    }

    /// <summary>Some games spend only what solves the device, out of one slot or several.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(1)]
    public void WhoHasTooFewIsToldSoEachTimeAndUsesAllOfThemLater(int amountPerSlot)
    {
        (room.Inventory.amountPerSlot, room.Inventory.inventorySlotAmount) = (amountPerSlot, 100);
        room.Inventory.useOnlyWhenNeededAmountToUseObject = true;
        // He has one key, so the lock asks for one more than he can give, and with the setting
        // above it must not take the first.
        room.Game.Get<useInventoryObject>("Lock").inventoryObjectNeededList[0].amountNeeded = 2;
        room.Stand(new Vector3(0f, 0f, -0.6f));
        // Pressed twice because a first refusal could leave something behind that changes the
        // answer to the second.
        for (int press = 0; press < 2; press++)
        {
            room.Game.Tap(KeyCode.E);
            room.Game.Frames(2);
            Assert.Equal("You don't have enough of it.",
                room.Game.Get<Text>("Game/Players/Player 1/HUD/Inventory Menu/Message/Words").Value);
        }

        // With 20 to a slot this key joins the first. With 1 it needs a slot of its own, and the
        // lock must take from both.
        room.Inventory.tryToPickUpObjectByName("Key");
        room.Game.Tap(KeyCode.E);
        room.Game.Frames(2);
        Assert.Equal(0, room.Count("Key"));
        Assert.True(room.Game.Get<Light>("Lock/Lamp").Enabled);
    }

    [Fact]
    public void ThePromptNamesTheKeyOnlyToWhoHasIt()
    {
        deviceStringAction prompt = room.Game.Get<deviceStringAction>("Lock");
        room.Inventory.inventoryList.Find(static slot => slot.Name == "Key")!.resetInventoryInfo();
        room.Stand(new Vector3(0f, 0f, -0.6f));
        Assert.Equal("Locked", prompt.getDeviceAction());
        room.Inventory.tryToPickUpObjectByName("Key");
        // He hasn't moved since "Locked" was read: the prompt follows the bag, not the moment at
        // which he came.
        Assert.Equal("Use the key", prompt.getDeviceAction());
    }

    [Fact]
    public void AMachineTakesWhatThereIsAndWaitsForTheRest()
    {
        // Standing there is enough, no key is pressed: the machine takes his four batteries at
        // once and stays dark.
        room.Stand(new Vector3(3f, 0f, -0.6f));
        Assert.Equal(0, room.Count("Battery"));
        Assert.False(room.Game.Get<Light>("Machine/Lamp").Enabled);
        Assert.Equal("Needs batteries", room.Game.Get<deviceStringAction>("Machine").getDeviceAction());
        // The fifth battery completes it. It goes straight from the pickup into the machine,
        // without a step or a frame between.
        room.Inventory.tryToPickUpObjectByName("Battery");
        Assert.Equal(0, room.Count("Battery"));
        Assert.True(room.Game.Get<Light>("Machine/Lamp").Enabled);
        room.Inventory.tryToPickUpObjectByName("Battery");
        // A solved machine takes no more, so the sixth stays with him.
        Assert.Equal(1, room.Count("Battery"));
    }

    /// <summary>
    /// The prompt says what is missing. Only a machine that takes one thing at each press takes a part of its price. One thing may be worth
    /// several.
    /// </summary>
    [Theory]
    [InlineData(false, 4, 0, "Battery", "Costs 7: 3 missing")]
    [InlineData(false, 0, 0, "Battery", "Costs 7: 7 missing")]
    [InlineData(false, 7, 7, "Pay 7 batteries", "Pay 7 batteries")]
    [InlineData(false, 2, 0, "Battery", "Costs 7: 1 missing", 3)]
    [InlineData(false, 4, 3, "Battery", "Battery x 7", 3)]
    [InlineData(true, 4, 1, "Battery", "Battery x 7")]
    public void WhoeverCannotPayAShopKeepsWhatHeHas(bool inInstalments, int had, int paid, string action, string prompt, int worth = 1)
    {
        // Turns the machine, which takes things by itself, into a shop that waits for a press;
        // otherwise Stand would already make him pay.
        useInventoryObject shop = room.Game.Get<useInventoryObject>("Machine");
        (shop.canBeReUsed, shop.useInventoryType) = (true, useInventoryObjectType.button);
        shop.useObjectsOneByOneUsingButton = inInstalments;
        (shop.Object.Tag, shop.inventoryObjectNeededList[0].amountNeeded, shop.inventoryObjectAction) = ("device", 7, "Pay");
        shop.inventoryObjectNeededList[0].objectAction = action;
        shop.askFor("Costs 7");
        // Starts from none and adds batteries one at a time up to the wanted number; for 0 the
        // loop doesn't run.
        room.Inventory.inventoryList.FindAll(static slot => slot.Name == "Battery").ForEach(static slot => slot.resetInventoryInfo());
        while (room.Count("Battery") < had)
        {
            room.Inventory.tryToPickUpObjectByName("Battery");
        }

        // Set after the bag is filled, because it is kept in the slot. Two batteries worth 3 make
        // 6, so 1 of 7 is missing. Of four, three are paid, as 2 x 3 = 6 is too little and 3 x 3 =
        // 9 is enough.
        room.Inventory.inventoryList.FindAll(static slot => slot.Name == "Battery").ForEach(slot => slot.amountPerUnit = worth);
        room.Stand(new Vector3(3f, 0f, -0.6f));
        // When he can pay, "Battery" gets the number added as "Battery x 7", while "Pay 7
        // batteries" stays as it is. In instalments that prompt shows even with 4 of 7.
        Assert.Equal(prompt, shop.Get<deviceStringAction>()!.getDeviceAction());
        shop.activateDevice();
        // With 4 of 7 a shop that wants its price at once takes nothing, while one that takes
        // instalments takes 1 and leaves 3.
        Assert.Equal(had - paid, room.Count("Battery"));
    }

    /// <summary>Whoever of them came last.</summary>
    [Fact]
    public void EitherOfTwoFriendsMayBringWhatAMachineLacks()
    {
        Party.Invite(room.Game);
        room.Game.Run(0.5);
        SceneObject friend = room.Game["Game/Players/Player 2/Character"];
        // Without this the friend's own batteries could complete the machine, and nobody would
        // have to bring one.
        friend.Get<inventoryManager>()!.inventoryList.FindAll(static slot => slot.Name == "Battery")
            .ForEach(static slot => slot.resetInventoryInfo());
        // The player goes in first and the friend after him, so the friend is the last to come,
        // and yet the battery that lights the lamp is the other one's.
        room.Stand(new Vector3(2.7f, 0f, -0.6f));
        friend.Transform.Position = new Vector3(3.4f, 0f, -0.6f);
        room.Game.Run(0.3);
        // The player's four are not enough for the five that it needs.
        Assert.False(room.Game.Get<Light>("Machine/Lamp").Enabled);
        room.Inventory.tryToPickUpObjectByName("Battery");
        Assert.True(room.Game.Get<Light>("Machine/Lamp").Enabled);
    }

    /// <summary>It takes its things by itself, as soon as it may.</summary>
    [Fact]
    public void ADeviceThatIsSwitchedOnNoticesWhoStandsThere()
    {
        useInventoryObject machine = room.Game.Get<useInventoryObject>("Machine");
        // Switched off before he gets there, or it would take his batteries on arrival.
        machine.setCanBeUsedState(false);
        room.Inventory.tryToPickUpObjectByName("Battery");
        room.Stand(new Vector3(3f, 0f, -0.6f));
        int before = room.Count("Battery");
        // Shows that the machine left him alone while it was off; with an empty bag the last check
        // could not tell anything.
        Assert.True(before > 0);
        machine.setCanBeUsedState(true);
        // No frame passes after the switch, so the machine must look for whoever stands there
        // within that very call.
        Assert.True(room.Count("Battery") < before);
    }

    /// <summary>It is solved once for each press, or for each visit, however much the player has.</summary>
    [Theory]
    [InlineData(useInventoryObjectType.automatic)]
    [InlineData(useInventoryObjectType.button)]
    public void ADeviceForManyUsesTakesWhatOneOfThemNeeds(useInventoryObjectType way)
    {
        useInventoryObject machine = room.Game.Get<useInventoryObject>("Machine");
        (machine.canBeReUsed, machine.useInventoryType, machine.useObjectsOneByOneUsingButton) = (true, way, false);
        machine.Object.Tag = "device";
        int solved = 0, needed = machine.inventoryObjectNeededList[0].amountNeeded;
        machine.unlockFunctionCall.Add(_ => solved++);
        // Fills the bag for two uses and one battery over: with 5 needed that is 11. A machine
        // that went on for as long as it could would be solved twice on the first visit.
        for (int i = room.Count("Battery"); i < (2 * needed) + 1; i++)
        {
            room.Inventory.tryToPickUpObjectByName("Battery");
        }

        for (int visit = 1; visit <= 2; visit++)
        {
            room.Stand(new Vector3(3f, 0f, -0.6f));
            if (way == useInventoryObjectType.button)
            {
                machine.activateDevice();
            }

            room.Game.Run(0.2);
            // With 5 needed, the first visit leaves 1 + 5 = 6 and the second 1, with one more
            // solving counted each time.
            Assert.Equal((visit, 1 + ((2 - visit) * needed)), (solved, room.Count("Battery")));
            // He has to leave, since an automatic device is solved once for each visit and staying
            // would not start a new one.
            room.Stand(new Vector3(-3f, 0f, -3f));
        }
    }

    /// <summary>The key of the inventory opens that, and so does the one that the socket shows.</summary>
    [Theory]
    [InlineData(KeyCode.I)]
    [InlineData(KeyCode.E)]
    public void ASocketTakesWhatIsChosen(KeyCode key)
    {
        room.Stand(new Vector3(6f, 0f, -0.6f));
        room.Game.Tap(key);
        room.Game.Frames(2);
        room.Choose("Medkit");
        room.Press("Use");
        room.Press("Use");
        // The socket has no use for a medkit, so the three are still there after two presses, and
        // he can choose again.
        Assert.Equal(3, room.Count("Medkit"));
        room.Choose("Lamp bulb");
        room.Press("Use");
        room.Press("Use");
        // One of the two bulbs goes in. The menu then closes by itself, without a key.
        Assert.Equal(1, room.Count("Lamp bulb"));
        Assert.True(room.Game.Get<Light>("Socket/Lamp").Enabled);
        Assert.False(room.Inventory.inventoryOpened);
    }

    [Fact]
    public void AGiftIsTakenAtOnceOrNotAtAll()
    {
        getInventoryObjectSystem giver = room.Game["Lock"].Add<getInventoryObjectSystem>();
        giver.objectToGiveToplayer = room.Game.Scene.Templates.Find("dropped-medkit");
        // The giver has to know whom to give to before it is told to give.
        giver.getCurrentPlayer(room.Game[InventoryRoom.Player]);
        giver.giveObjectToPlayer();
        room.Game.Run(0.4);
        // Three at the start and one given make 4; a gift of two then makes 6.
        Assert.Equal(4, room.Count("Medkit"));
        giver.objectAmount = 2;
        giver.giveObjectToPlayer();
        room.Game.Run(0.4);
        Assert.Equal(6, room.Count("Medkit"));
        giver.objectAmount = 1000;
        giver.giveObjectToPlayer();
        // Read before more time passes: the refusal is told at once. The wait below would show a
        // part of the 1000 that arrived late, and the count must still be 6.
        Assert.True(room.Game["Game/Players/Player 1/HUD/Inventory Menu/Full"].IsActive);
        room.Game.Run(0.4);
        Assert.Equal(6, room.Count("Medkit"));
    }

    /// <summary>Health goes to the body and rounds to the weapon, however full the bag is.</summary>
    [Fact]
    public void AFullBagDoesntKeepAGiftFromWhoeverNeedsNoRoomForIt()
    {
        health life = room.Game.Get<health>(InventoryRoom.Player);
        // Something must be lacking, or the body would have no need of the gift.
        life.takeHealth(40f);
        // The highest number an int can hold in each slot, so there is no room for even one thing
        // more.
        room.Inventory.inventoryList.ForEach(static slot => slot.amount = int.MaxValue);
        getInventoryObjectSystem giver = room.Game["Lock"].Add<getInventoryObjectSystem>();
        giver.objectToGiveToplayer = room.Game.Scene.Templates.Find("health-pickup");
        giver.getCurrentPlayer(room.Game[InventoryRoom.Player]);
        giver.giveObjectToPlayer();
        room.Game.Run(0.5);
        Assert.Equal(100f, life.healthAmount);
        // The gift went past the bag, so he must not be told that the bag is full.
        Assert.False(room.Game["Game/Players/Player 1/HUD/Inventory Menu/Full"].IsActive);
    }

    /// <summary>
    /// Whoever looks at things before he takes them has a gift once he wants it; with another window open he has no eyes for it, and takes
    /// it.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGiftThatIsLookedAtFirstIsGivenWhenItIsTaken(bool isReading)
    {
        int told = 0;
        // From here on a thing is shown to him before it is stored, and the gift has to wait for
        // his answer.
        room.Inventory.examineObjectBeforeStoreEnabled = true;
        getInventoryObjectSystem giver = room.Game["Lock"].Add<getInventoryObjectSystem>();
        (giver.objectToGiveToplayer, giver.useEventIfObjectStored) = (room.Game.Scene.Templates.Find("dropped-medkit"), true);
        giver.eventIfObjectStored.Add(() => told++);
        if (isReading)
        {
            room.Game.Get<objectiveLogSystem>("Game/Players/Player 1/HUD").openOrCloseObjectiveMenu(true);

            // As beside a friend, for whom the world goes on.
            room.Game.Scene.Time.Scale = 1f;
        }

        giver.getCurrentPlayer(room.Game[InventoryRoom.Player]);
        giver.giveObjectToPlayer();
        room.Game.Run(0.5);
        // Without another window he is looking at the medkit, and the event hasn't fired. With one
        // open there is no look, and the gift has already been counted.
        Assert.Equal((!isReading, isReading ? 1 : 0), (room.Inventory.examiningObject, told));
        if (!isReading)
        {
            room.Inventory.confirmToPickCurrentObjectInExaminingPanel();
            room.Game.Run(0.1);
        }

        // Both ways end alike: 3 + 1 = 4 medkits, and the event fired exactly once.
        Assert.Equal((4, 1), (room.Count("Medkit"), told));
    }
}
