/*
 * Moves things between the player and the bank through the menu that lockers open, and checks that
 * both sides agree afterwards. Open stands the player before a locker, presses the key and waits
 * for the menu; Drag then carries a thing from one list to the other. Show reads what the bank
 * holds, room.Count what the player carries. At x -3 stands a locker that takes and gives, at -5
 * one with contents of its own that only gives. Other tests interrupt the opening, or save and
 * load.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class BankTests : IDisposable
{
    private const string Panel = "Game/Players/Player 1/HUD/Inventory Menu/Bank Menu/Panel";

    /// <summary>
    /// Creates the game that the tests use, so Dispose ends the room and not the game itself.
    /// </summary>
    private readonly InventoryRoom room = new();
    private readonly TestGame game;
    private readonly inventoryBankManager bank;

    public BankTests()
    {
        game = room.Game;
        bank = game.Get<inventoryBankManager>("Game/Catalogue/Storage");
    }

    public void Dispose() => room.Dispose();

    [Fact]
    public void ThingsGoThereAndComeBack()
    {
        Open(-3f);
        Drag($"{Panel}/Player/Slots/List/Inventory Object-1", $"{Panel}/Bank");
        Assert.Equal("Medkit 3", Show());
        // Dropped on a filled slot, the two stacks change places: Battery 4 goes in and Medkit 3
        // comes back, as the counts (3, 0) confirm.
        Drag($"{Panel}/Player/Slots/List/Inventory Object-3", $"{Panel}/Bank/Slots/List/Inventory Object-1");
        Assert.Equal("Battery 4", Show());
        Assert.Equal((3, 0), (room.Count("Medkit"), room.Count("Battery")));
        Assert.Equal(["Battery"], bank.getPersistanceInventoryList().inventoryObjectList.Select(static item => item.name));
        // The same exchange the other way: Battery returns, and the ammo that is in the player's
        // first slot by now goes in.
        Drag($"{Panel}/Bank/Slots/List/Inventory Object-1", $"{Panel}/Player/Slots/List/Inventory Object-1");
        Assert.Equal("Pistol ammo 20", Show());
        Assert.Equal((3, 4), (room.Count("Medkit"), room.Count("Battery")));

        Hand.Click(game, $"{Panel}/Close");
        Assert.False(bank.menuOpened);
        Assert.False(game.Get<playerController>(InventoryRoom.Player).usingDevice);
    }

    /// <summary>He walks on while the door opens, and reads in one locker as he stands before the next.</summary>
    [Fact]
    public void TheKeyClosesTheLockerThatHeReads()
    {
        playerController who = game.Get<playerController>(InventoryRoom.Player);
        who.Transform.SetPose(new Vector3(-4.4f, 0f, 0.2f), Quaternion.Identity);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        // He is moved after the key but before the menu is up, so the second press comes from
        // another place than the first. It must close the open menu rather than open another
        // locker.
        who.Transform.Position = new Vector3(-3.6f, 0f, 0.2f);
        game.RunUntil(() => bank.menuOpened);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(bank.menuOpened);
        Assert.False(game.Get<inventoryBankSystem>("Old Locker").usingInventoryBank);
        Assert.False(who.usingDevice);
    }

    /// <summary>Nobody takes the same things twice out of a locker with contents of its own.</summary>
    [Fact]
    public void WhatWasTakenIsNotThereAgainInALoadedGame()
    {
        using var saved = TestGame.LoadToSave("inventory");
        // The locker begins with two things and keeps only Scope. If loading filled it from the
        // level again, both would be back.
        saved.Get<inventoryBankSystem>("Old Locker").getBankInventoryList().RemoveAt(0);
        saved.SaveAndLoad(frames: 10);
        Assert.Equal(["Scope"], saved.Get<inventoryBankSystem>("Old Locker").getBankInventoryList().Select(static thing => thing.Name));
    }

    /// <summary>Pressing a stack asks how many; whoever drags something instead isn't held up.</summary>
    [Fact]
    public void APartOfAStackGoesThere()
    {
        Open(-3f);
        Hand.Click(game, $"{Panel}/Player/Slots/List/Inventory Object-1");
        // The question starts at 1, so one press on More makes it 2 of the 3.
        Hand.Click(game, $"{Panel}/Thing/How Many/More");
        Hand.Click(game, $"{Panel}/Thing/How Many/OK");
        Assert.Equal("Medkit 2", Show());
        Assert.Equal(1, room.Count("Medkit"));
        Hand.Click(game, $"{Panel}/Bank/Slots/List/Inventory Object-1");
        // The click has just asked again how many, and the drag goes past the question: all 2
        // return, 1 + 2 = 3, and the question closes.
        Drag($"{Panel}/Bank/Slots/List/Inventory Object-1", $"{Panel}/Player");
        Assert.Equal(3, room.Count("Medkit"));
        Assert.False(game[$"{Panel}/Thing/How Many"].IsActive);
    }

    /// <summary>The second press answers the question how many of it shall go, and ends it.</summary>
    [Fact]
    public void KeysPressAStackTwiceAndItGoesThereWhole()
    {
        Open(-3f);
        for (int i = 0; i < 2; i++)
        {
            game.Scene.Interface.Focus(game.Get<Button>($"{Panel}/Player/Slots/List/Inventory Object-1"), isSeen: true);
            game.Tap(KeyCode.Return);
            game.Frames(2);
            Assert.Equal(i == 0, game[$"{Panel}/Thing/How Many"].IsActive);
        }

        Assert.Equal("Medkit 3", Show());
    }

    /// <summary>Along the list it scrolls, across it takes a thing out.</summary>
    [Fact]
    public void AFingerScrollsTheLists()
    {
        Open(-3f);
        ScrollView list = game.Get<ScrollView>($"{Panel}/Player/Slots");
        Vector2 from = Hand.Middle(game, $"{Panel}/Player/Slots/List/Inventory Object-4");
        // 150 along the list and only 10 across counts as scrolling, so nothing may reach the bank
        // and no question may open.
        Hand.Swipe(game, from, new Vector2(10f, 150f));
        Assert.True(list.ScrollPosition.Y < 0.9f);
        Assert.Equal("", Show());
        Assert.False(game[$"{Panel}/Thing/How Many"].IsActive);
        // The start point was measured before the list scrolled, so another thing may lie under it
        // now. The check therefore asks only that something arrived.
        Hand.Swipe(game, from, new Vector2(Hand.Middle(game, $"{Panel}/Bank").X - from.X, 60f));
        Assert.NotEqual("", Show());
    }

    [Fact]
    public void AFullPlayerLeavesThingsInTheBank()
    {
        bank.bankInventoryList.Add(
            new inventoryInfo(game.Get<inventoryListManager>("Game/Catalogue").getInventoryInfoFromName("Coins")!) { amount = 9 });
        // Sets the amount for the pick-up by name that follows, far more than he can carry, so
        // that no room is left for the coins.
        room.Inventory.setCustomAmountToUse(10000f);
        room.Inventory.tryToPickUpObjectByName("Rifle ammo");
        Open(-3f);
        Drag($"{Panel}/Bank/Slots/List/Inventory Object-1", $"{Panel}/Player/Bar");
        Assert.Equal("Coins 9", Show());
    }

    [Fact]
    public void ALockerOfItsOwnOnlyGives()
    {
        Open(-5f);
        // The locker must refuse this: the player keeps his 3 and a message says why. Taking out
        // still works afterwards.
        Drag($"{Panel}/Player/Slots/List/Inventory Object-1", $"{Panel}/Bank");
        Assert.Equal(3, room.Count("Medkit"));
        SceneObject answer = game["Game/Players/Player 1/HUD/Inventory Menu/Message"];
        Assert.True(answer.IsActive);
        Assert.Equal("Nothing can be put in here", answer.GetInChildren<Text>()!.Value);
        Drag($"{Panel}/Bank/Slots/List/Inventory Object-1", $"{Panel}/Player");
        Assert.Equal(7, room.Count("Coins"));
    }

    [Fact]
    public void WhatWasStoredIsThereAfterLoading()
    {
        Open(-3f);
        Drag($"{Panel}/Player/Slots/List/Inventory Object-1", $"{Panel}/Bank");
        saveGameSystem saves = game.Get<saveGameSystem>("Game/Players/Player 1");
        saves.saveInfo.saveStationScene = 0;
        saves.openSaveGameMenu();
        // saveGame writes to the slot chosen here, so the menu has to be opened and a slot picked
        // before it.
        saves.getSaveButtonSelected(game.Get<Button>("Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List/Slot 1"));
        saves.saveGame();
        game.Scene.Settings.Write("saveNumber", 0);
        game.Scene.ReloadLevel();
        game.Run(0.5);
        // Fetched anew, because the field bank still refers to the level before the reload. Single
        // also fails if loading doubles the entry.
        inventoryInfo entry = Assert.Single(game.Get<inventoryBankManager>("Game/Catalogue/Storage").bankInventoryList);
        Assert.Equal(("Medkit", 3), (entry.Name, entry.amount));
    }

    [Fact]
    public void WhoWalksAwaySeesNoMenu()
    {
        room.Stand(new Vector3(-3f, 0f, -0.4f));
        game.Tap(KeyCode.E);
        // Moved 7.6 units off before the menu can come up. The opening must be given up, and he
        // must not stay marked as using a device.
        room.Stand(new Vector3(-3f, 0f, -8f));
        game.Run(1);
        Assert.False(bank.menuOpened);
        Assert.False(game.Get<playerController>(InventoryRoom.Player).usingDevice);
    }

    /// <summary>Two menus never lie over each other, and whoever is knocked down doesn't look into the locker.</summary>
    [Theory]
    [InlineData("bag")]
    [InlineData("blow")]
    public void WhoDoesSomethingElseMeanwhileSeesNoMenu(string meanwhile)
    {
        room.Stand(new Vector3(-3f, 0f, -0.4f));
        game.Tap(KeyCode.E);
        // Four frames after the key the opening has begun but the menu is not up yet; the
        // interruption has to fall into this gap.
        game.Frames(4);
        if (meanwhile == "bag")
        {
            game.Tap(KeyCode.I);
        }
        else
        {
            game.Get<ragdollActivator>(InventoryRoom.Player).pushCharacter(new Vector3(0f, 1f, -1f));
        }

        game.Run(1);
        Assert.False(bank.menuOpened || game.Scene.Find<inventoryBankSystem>()!.usingInventoryBank);
        Assert.Equal(meanwhile == "bag", room.Inventory.inventoryOpened);
    }

    /// <summary>
    /// Entries come in the order of the bank's list, as in "Medkit 3, Coins 9"; an empty bank gives
    /// an empty string.
    /// </summary>
    private string Show() => string.Join(", ", bank.bankInventoryList.Select(static entry => $"{entry.Name} {entry.amount}"));

    private void Open(float x)
    {
        room.Stand(new Vector3(x, 0f, -0.4f));
        game.Tap(KeyCode.E);
        // The wait is bounded by 2, so a menu that doesn't open can't hang the test.
        game.RunUntil(() => bank.menuOpened, 2);
        game.Frames(2);
    }

    private void Drag(string from, string to)
    {
        Hand.Press(game, Hand.Middle(game, from));
        // The target is measured only after the press, so it is taken where it lies at that
        // moment.
        Hand.Move(game, Hand.Middle(game, to));
        Hand.Release(game);
        game.Frames(2);
    }
}
