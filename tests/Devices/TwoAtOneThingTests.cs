/*
 * Sets two players before one device, pickup or weapon and checks who gets it, what the other is
 * told, and that he can have it later. Each test starts from Party.OfTwo, which takes a scene and
 * both positions, then taps the host's or the guest's key and lets time run. The small helpers at
 * the end read the outcome from each player's own character and screen. The order of taps carries
 * the meaning: a first press takes a thing, a press by the other must leave it alone, and a second
 * one by its user gives it up.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Two players reach for the same thing: one has it, and nothing is lost or doubled.</summary>
public sealed class TwoAtOneThingTests
{
    /// <summary>
    /// Takes the first weapon marked as carried, and gives an empty text if there is none, so that
    /// callers can compare names without a check for null.
    /// </summary>
    private static string InHands(playerWeaponsManager whose) =>
        whose.weaponsList.Find(static weapon => weapon.carryingWeapon)?.getWeaponSystemName() ?? "";

    /// <summary>
    /// The host plays on the keyboard and the guest on a gamepad, so a tap belongs to just one of
    /// them, and both can be given in one call.
    /// </summary>
    private static readonly KeyCode HostKey = KeyCode.E;
    private static readonly KeyCode GuestKey = InputState.GamepadButton(1, 3);

    [Fact]
    public void WhoComesSecondDoesNotThrowTheFirstOut()
    {
        using TestGame game = Party.OfTwo("devices-in-reach", new(4.6f, 0f, -0.2f), new(5.4f, 0f, -0.2f));
        game.Tap(HostKey);
        game.Run(1);
        usingDevicesSystem guest = Player(game, 2).Get<usingDevicesSystem>()!;
        // While the host sits there, the guest is offered nothing and has no device to use. His
        // press is still answered, with the message checked below.
        Assert.False(guest.getCurrentIconButtonState());
        Assert.Null(guest.currentDeviceToUseFound);
        game.Tap(GuestKey);
        game.Run(1);
        Assert.Equal((true, false), (IsBusy(game, 1), IsBusy(game, 2)));
        Assert.EndsWith(" is busy", ToldTo(game, 2));

        // Each reads of the keys or buttons in the own hands.
        Assert.Equal("Leave  E", HintOf(1));
        game.Tap(HostKey);
        game.Run(1);
        // The offer comes back to the guest without a step of his, as soon as the host has left.
        // His next press then takes the device.
        Assert.True(guest.getCurrentIconButtonState());
        game.Tap(GuestKey);
        game.Run(1);
        Assert.Equal((false, true), (IsBusy(game, 1), IsBusy(game, 2)));
        Assert.Equal("Leave  Y", HintOf(2));

        string HintOf(int player) => game.Get<Text>($"Game/Players/Player {player}/HUD/Device Keys/Words").Value;
    }

    [Fact]
    public void WhatAFriendDragsIsBusy()
    {
        using TestGame game = Party.OfTwo("dragging", new(0f, 0f, -3.6f), new(1.1f, 0f, -2.4f));
        dragObjectSystem crate = game.Get<dragObjectSystem>("Heavy Crate");
        // The guest stands to the side, at x = 1.1, so his view is turned a quarter round before
        // he tries the crate.
        game["Game/Players/Player 2/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, -90f, 0f);
        game.Tap(HostKey);
        game.Run(1);
        Assert.True(crate.objectGrabbed);
        Assert.False(Player(game, 2).Get<usingDevicesSystem>()!.getCurrentIconButtonState());
        game.Tap(GuestKey);
        game.Run(0.3);
        // The guest's press must not make the host let go. It brings him a message and the sound
        // of a refusal instead.
        Assert.True(crate.objectGrabbed);
        Assert.Equal("Heavy crate is busy", ToldTo(game, 2));
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "wrong");
        game.Tap(HostKey);
        game.Run(0.3);
        game.Tap(GuestKey);
        game.Run(0.3);
        Assert.True(crate.objectGrabbed);
        // objectGrabbed would also be true if the host still held the crate. That the guest is no
        // longer free for a load shows that it has passed to him.
        Assert.False(Player(game, 2).Get<playerController>()!.isFree(claims.load));
    }

    [Theory]
    [InlineData(1, "One seat")]
    [InlineData(2, "Cart has no free seat")]
    public void WhoeverFindsNoFreeSeatReadsSo(int seats, string words)
    {
        using TestGame game = Party.OfTwo("getting-in", new(-1.6f, 0f, 0f), new(1.6f, 0f, 0f));
        List<IKDrivingSystem.IKDrivingInformation> all = game.Get<IKDrivingSystem>("Cart/Seats").IKVehiclePassengersList;
        // The cart itself is set as passenger of the second seat, so that seat counts as taken.
        // The list is then cut to the wanted length. With 1 only the host's seat remains and the
        // guest reads "One seat"; with 2 the other is there but taken, and he reads that none is
        // free. The seat must be filled before the cut, since with 1 it is gone afterwards.
        all[1].vehicleSeatInfo.currentPassenger = game["Cart"];
        all.RemoveRange(seats, all.Count - seats);
        game["Game/Players/Player 2/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, -90f, 0f);
        game.Tap(HostKey);
        game.Run(1);
        game.Tap(GuestKey);
        game.Run(0.2);
        Assert.Equal(words, ToldTo(game, 2));
    }

    /// <summary>
    /// The friend has the box before it is back, by a power that reaches so far. The first one still sees the prompts of other things.
    /// </summary>
    [Fact]
    public void WhoeverPutsAThingBackCanUseOthersThoughAFriendHasItAtOnce()
    {
        using TestGame game = Party.OfTwo("examining", new(0.4f, 0f, -0.4f), new(-0.4f, 0f, -0.4f));
        electronicDevice box = game.Get<electronicDevice>("Box");
        game.Run(0.5);
        game.Tap(HostKey);
        game.Run(1);
        game.Tap(KeyCode.Escape);
        game.Frames(4);
        // Four frames after Escape the host still counts as examining, because the box is on its
        // way back. This is the moment in which the friend must take it.
        Assert.Equal((true, false), Examine());
        // The guest is made the user by direct calls, since no press of his is part of this case.
        // The host's flag must still end, although the box no longer belongs to him.
        box.setCurrentUser(Player(game, 2));
        box.activateDevice();
        game.Run(1);
        Assert.Equal((false, true), Examine());

        (bool Host, bool Guest) Examine() =>
            (Player(game, 1).Get<usingDevicesSystem>()!.examiningObject, Player(game, 2).Get<usingDevicesSystem>()!.examiningObject);
    }

    /// <summary>What lies in a level arms both. This is a gift.</summary>
    [Fact]
    public void AWeaponThatOneThrowsToHisFriendIsNoLongerHis()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(6f, 0f, -9f));
        playerWeaponsManager giver = Player(game, 1).Get<playerWeaponsManager>()!, taker = Player(game, 2).Get<playerWeaponsManager>()!;
        // The taker starts with no weapon enabled and the giver with the pistol alone. A pistol
        // that the taker has at the end can thus only be the one thrown.
        taker.weaponsList.ForEach(static weapon => weapon.setWeaponEnabledState(false));
        giver.weaponsList.ForEach(static weapon => weapon.setWeaponEnabledState(weapon.getWeaponSystemName() == "Pistol"));
        giver.selectWeaponByName("Pistol", true);
        // The throw waits until the pistol is in the hand and no weapon is moving.
        game.RunUntil(() => InHands(giver) == "Pistol" && !giver.weaponsAreMoving());
        List<pickUpObject> before = [], after = [];
        game.Scene.FindAll(before);
        game.Tap(KeyCode.X);
        game.Run(2);
        game.Scene.FindAll(after);
        // The thrown pistol is the one pickup that was not in the scene before the key was
        // pressed. Assert.Single also makes sure that the throw leaves exactly one. The taker is
        // then put on the floor at that spot.
        taker.Transform.Position = Assert.Single(after.Except(before)).Transform.Position with { Y = 0f };
        game.RunUntil(() => taker.checkIfWeaponIsAvailable("Pistol"), 3);
        Assert.False(giver.checkIfWeaponIsAvailable("Pistol"));
    }

    /// <summary>They may be in the middle of a fight: what each aims with stays in his hands.</summary>
    [Fact]
    public void WhatOneOfTwoFindsTakesTheWeaponOutOfNobodysHands()
    {
        using TestGame game = Party.OfTwo("weapons", new(-1f, 0f, -9f), new(6f, 0f, -9f));
        playerWeaponsManager[] arms = [.. new[] { 1, 2 }.Select(number => Player(game, number).Get<playerWeaponsManager>()!)];
        foreach (playerWeaponsManager one in arms)
        {
            one.weaponsList.ForEach(static weapon => weapon.setWeaponEnabledState(weapon.getWeaponSystemName() == "Pistol"));
            one.selectWeaponByName("Pistol", true);
        }

        game.RunUntil(() => Array.TrueForAll(arms, static one => InHands(one) == "Pistol" && !one.weaponsAreMoving()));
        // The rifle is dropped at the second player's feet, seven units from the first. Both must
        // read of it and have it enabled, though only one can have touched it.
        game.Scene.Copy(game.Scene.Templates.Find("dropped-rifle")!, new Vector3(6f, 0.3f, -9f), Quaternion.Identity);
        List<Text> words = [];
        game.RunUntil(() => CountReaders() == arms.Length, atMost: 2, what: "the same words for both");
        // Three more seconds pass, so that a change of weapon that starts late would still be
        // seen.
        game.Run(3);
        Assert.Equal(["Pistol", "Pistol"], arms.Select(InHands));
        Assert.All(arms, static one => Assert.True(one.getIKWeaponSystem("Rifle")!.isWeaponEnabled()));

        int CountReaders()
        {
            // The list is used again at each poll and emptied first, so that it holds only the
            // lines of this moment.
            words.Clear();
            game.Scene.FindAll(words);
            return words.Count(static line => line.Object.IsActive && line.Value == "Rifle taken");
        }
    }

    [Fact]
    public void BothReadWhichPowerOneOfThemFound()
    {
        using TestGame game = Party.OfTwo("general-powers", new(-1f, 0f, -9f), new(6f, 0f, -9f));
        SceneObject find = game.Scene.Copy(game.Scene.Templates.Find("power-pickup")!, new Vector3(6f, 0.3f, -9f), Quaternion.Identity);
        // The power is named before any time runs, as the pickup lies where the second player
        // stands and may be taken at once.
        find.Get<pickUpObject>()!.secondaryString = "Light";
        List<Text> words = [];
        game.RunUntil(() => CountReaders() == 2, atMost: 2, what: "the same words for both");

        int CountReaders()
        {
            words.Clear();
            game.Scene.FindAll(words);
            return words.Count(static line => line.Object.IsActive && line.Value == "New power: Light");
        }
    }

    /// <summary>One of them solves it, and the other only reaches it with his hands.</summary>
    [Fact]
    public void WhatIsDoneForGoodIsOfferedToNobody()
    {
        using TestGame game = Party.OfTwo("access-terminal", new(0f, 0f, -6f), new(0f, 0f, -5f));
        // The copy stands 12 units away from the first terminal, so that only this one is near the
        // two players.
        SceneObject old = game["Terminal"],
            terminal = game.Scene.Copy(old, old.Transform.Position + new Vector3(12f, 0f, 0f), old.Transform.Rotation);
        usingDevicesSystem guest = Player(game, 2).Get<usingDevicesSystem>()!;
        electronicDevice device = terminal.Get<electronicDevice>()!;
        Player(game, 1).Transform.Position = new Vector3(12.4f, 0f, 0.6f);
        // The guest creeps nearer by 0.05 at a time, with three frames for the game to notice, and
        // stops at the first place from which the terminal is in his list. He then reaches it
        // without standing inside it, which the count of 1 below confirms: only the host is
        // inside.
        for (float z = -4f; !guest.existInDeviceList(terminal); z += 0.05f)
        {
            guest.Transform.Position = new Vector3(11.6f, 0f, z);
            game.Frames(3);
        }

        Assert.Equal(1, device.Inside.Length);
        device.unlockObject();
        game.Run(0.2);
        // The guest has not moved, so the terminal leaves his list because it is unlocked, not
        // because he is out of reach.
        Assert.False(guest.existInDeviceList(terminal));
    }

    [Fact]
    public void ALockerOpensForOneOfThem()
    {
        using TestGame game = Party.OfTwo("inventory", new(-3.3f, 0f, -0.4f), new(-2.7f, 0f, -0.4f));
        inventoryBankManager bank = game.Get<inventoryBankManager>("Game/Catalogue/Storage");
        // Both press at once, and the test leaves open who wins. The next two taps are chosen by
        // the bank's current player: the other one's key must not close the window, his own must.
        game.Tap(HostKey, GuestKey);
        game.Run(1);
        Assert.True(bank.menuOpened);
        game.Tap(bank.currentPlayer == Player(game, 1) ? GuestKey : HostKey);
        game.Run(1);
        Assert.True(bank.menuOpened);
        game.Tap(bank.currentPlayer == Player(game, 1) ? HostKey : GuestKey);
        game.Run(1);
        Assert.Equal((false, false, false), (bank.menuOpened, IsBusy(game, 1), IsBusy(game, 2)));
    }

    /// <summary>Their window exists once. Whoever comes second, or at the same moment, reads that it is busy.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void TheLockerBesideIsBusyToo(double later)
    {
        using TestGame game = Party.OfTwo("inventory", new(-3.3f, 0f, -0.4f), new(-11.3f, 0f, -0.4f));
        SceneObject locker = game.Scene.Find<inventoryBankSystem>()!.Object;
        // The second locker stands 8 units to the side, just as the guest does: -3.3 - 8 = -11.3.
        // Each player thus has a locker of his own in the same relative place.
        game.Scene.Copy(locker, locker.Transform.Position + new Vector3(-8f, 0f, 0f), locker.Transform.Rotation);
        game.Run(0.3);
        game.Tap(HostKey);
        // With 0 no time is added between the two taps, with 1 the window has long been open. The
        // host must win in both cases.
        game.Run(later);
        game.Tap(GuestKey);
        game.Run(1);
        Assert.Equal((true, false), (IsBusy(game, 1), IsBusy(game, 2)));
        Assert.EndsWith(" is busy", ToldTo(game, 2));
        game.Tap(HostKey);
        game.Run(1);
        game.Tap(GuestKey);
        game.Run(1);
        // Once the host has closed the window, the guest's own locker opens for him, so the
        // refusal has left nothing locked.
        Assert.Equal((false, true), (IsBusy(game, 1), IsBusy(game, 2)));
    }

    /// <summary>The middle of each half is where its player looks.</summary>
    [Fact]
    public void BothFindWhatLiesInTheMiddleOfTheirPicture()
    {
        using TestGame game = Party.OfTwo("devices-in-reach", new(4.6f, 0f, -0.2f), new(5.4f, 0f, -0.2f));
        foreach (int number in (int[])[1, 2])
        {
            // The rule is switched on for both players alike, so that each needs a device near the
            // centre of his own picture to have one to use.
            usingDevicesSystem reach = Player(game, number).Get<usingDevicesSystem>()!;
            (reach.getClosestDeviceToCameraCenter, reach.useMaxDistanceToCameraCenter,
                reach.maxDistanceToCameraCenter) = (true, true, 250f);
        }

        game.Run(0.3);
        Assert.All((int[])[1, 2], number => Assert.True(Player(game, number).Get<usingDevicesSystem>()!.hasDeviceToUse()));
    }

    [Fact]
    public void AMatWorksUntilTheLastOneHasLeft()
    {
        using TestGame game = Party.OfTwo("inventory", new(0f, 0f, -9f), new(0f, 0f, -10f));
        SceneObject mat = game.Scene.Create("Mat", new Vector3(0f, 1f, -5f));
        // The trigger is 3 wide around z = -5 and so reaches from -6.5 to -3.5. The places -5 and
        // -4.4 used below are on the mat, -9 and -10 are off it.
        mat.Add<BoxCollider>(box => (box.IsTrigger, box.Size) = (true, new Vector3(3f)));
        electronicDevice device = mat.Add<electronicDevice>(made => made.useFreeInteraction = true);
        // The steps are: the first comes, the second comes, the first leaves, the second leaves.
        // The mat must stay on in the third, as one is still there, and go off only in the fourth.
        foreach ((int number, float z, bool isOn) in ((int, float, bool)[])[(1, -5f, true),
            (2, -4.4f, true), (1, -9f, true), (2, -10f, false)])
        {
            Player(game, number).Transform.Position = new Vector3(0f, 0f, z);
            game.Run(0.3);
            Assert.Equal(isOn, device.usingDevice);
        }
    }

    [Fact]
    public void AChestIsSharedOutWhole()
    {
        using TestGame game = Party.OfTwo("pickups", new(-0.4f, 0f, 1.3f), new(0.4f, 0f, 1.3f));
        game.Tap(HostKey, GuestKey);
        game.Run(1);
        for (int i = 0; i < 8; i++)
        {
            game.Tap(HostKey, GuestKey);
            game.Run(0.2);
        }

        // Who gets which share is left open, but the sums are fixed: 3 medkits and 20 bolts. A
        // thing given to both would raise a sum, and a lost one would lower it.
        Assert.Equal((3, 20), (Count(game, 1, "Medkit") + Count(game, 2, "Medkit"), Count(game, 1, "Bolts") + Count(game, 2, "Bolts")));
        // Bolts must reach both bags, so neither player may take the whole heap while the other
        // presses in vain.
        Assert.True(Count(game, 1, "Bolts") > 0 && Count(game, 2, "Bolts") > 0);
    }

    [Fact]
    public void WhatOneHasNoRoomForTheOtherTakes()
    {
        using TestGame game = Party.OfTwo("pickups", new(0.2f, 0f, -3.6f), new(0.2f, 0f, -2.4f));
        inventoryManager full = Player(game, 1).Get<inventoryManager>()!;
        // The amount of 10000 is set before the pick-up, so that the ammunition leaves the host no
        // room. His press must then leave the 3 bolts where they are for the guest.
        full.setCustomAmountToUse(10000f);
        full.tryToPickUpObjectByName("Rifle ammo");
        game.Tap(HostKey);
        game.Run(0.2);
        game.Tap(GuestKey);
        game.Run(0.2);
        Assert.Equal((0, 3), (Count(game, 1, "Bolts"), Count(game, 2, "Bolts")));
    }

    /// <summary>One has the battery, the other nothing, and then the lamp: nobody reads what is meant for his friend.</summary>
    [Fact]
    public void EachReadsWhatTheMachineWantsOfHim()
    {
        using TestGame game = Party.OfTwo("stolen-light", new(16.8f, 9f, 65.2f), new(16.8f, 9f, 66.8f));
        inventoryManager host = Player(game, 1).Get<inventoryManager>()!, guest = Player(game, 2).Get<inventoryManager>()!;
        Assert.Equal(("Lamp or battery missing", "Lamp or battery missing"), Read());
        host.tryToPickUpObjectByName("Battery");
        // Only the host has got something, so only his words may change. The guest's change with
        // the bulb.
        Assert.Equal(("Put it in", "Lamp or battery missing"), Read());
        guest.tryToPickUpObjectByName("Lamp bulb");
        Assert.Equal(("Put it in", "Put it in"), Read());
        game.Tap(HostKey);
        // The host's battery is in, so the machine wants only the lamp, which he doesn't have. The
        // guest does, and his words stay as they were.
        Assert.Equal(("Lamp missing", "Put it in"), Read());

        (string Host, string Guest) Read()
        {
            // The prompts get a moment to follow the last pick-up or press before both are read
            // together.
            game.Run(0.2);
            return (WordsOf(1), WordsOf(2));
        }

        string WordsOf(int player) => game.Get<Text>($"Game/Players/Player {player}/HUD/Use Prompt/Row/Action").Value;
    }

    private static SceneObject Player(TestGame game, int number) => game[$"Game/Players/Player {number}/Character"];

    private static string ToldTo(TestGame game, int number) =>
        game.Get<Text>($"Game/Players/Player {number}/HUD/Device Message/Words").Value;

    /// <summary>
    /// Busy means that his own controller counts him as using a device, so the answer is separate
    /// for each player even when both stand at the same thing.
    /// </summary>
    private static bool IsBusy(TestGame game, int number) => Player(game, number).Get<playerController>()!.usingDevice;

    /// <summary>
    /// Adds up all slots with this name, and gives 0 when there is none, so a player who got
    /// nothing needs no special case.
    /// </summary>
    private static int Count(TestGame game, int number, string thing) =>
        Player(game, number).Get<inventoryManager>()!.inventoryList.Where(slot => slot.Name == thing).Sum(static slot => slot.amount);
}
