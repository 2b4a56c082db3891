/*
 * Follows weapons between the bag, the bar, the hands and saved games. The room's level starts
 * with the pistol in slot 1 and the rifle only in the bag, and Drag works the menu as a pointer
 * does, by press, move and release. Show writes the bar as text: '|' parts the slots, a pair reads
 * right+left, and empty slots at the end are dropped, so "Pistol||Rifle" has nothing in slot 2.
 * Tests that reload a checkpoint fetch the weapons manager afterwards, so that they ask the one in
 * the loaded scene.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class WeaponSlotTests : IDisposable
{
    private const string Bar = $"{InventoryRoom.Panel}/Bar Home/Weapons/Weapon Slot ";

    private readonly InventoryRoom room = new("weapon-slots");

    public void Dispose() => room.Dispose();

    /// <summary>One, then a pair in the same slot, then one again, then none; the player owns what the bar shows.</summary>
    [Fact]
    public void WeaponsAreDraggedOntoTheBarAndOutOfIt()
    {
        playerWeaponsManager weapons = room.Game.Get<playerWeaponsManager>(InventoryRoom.Player);
        Assert.Equal("Pistol", Show());
        room.Open();
        Drag(room.IconOf("Rifle"), Bar + 3);
        Assert.Equal("Pistol||Rifle", Show());
        Assert.True(weapons.checkIfWeaponIsAvailable("Rifle"));
        // The title is no slot, so a drag that ends there takes the weapon off the bar. The player
        // then no longer has it available, but it stays in the bag, as the counts at the end show.
        Drag(Bar + 3, $"{InventoryRoom.Panel}/Title");
        Assert.Equal("Pistol", Show());
        Assert.False(weapons.checkIfWeaponIsAvailable("Rifle"));
        Drag(room.IconOf("Twin pistol"), Bar + 1);
        Assert.Equal("Twin pistol+Pistol", Show());
        Hand.Click(room.Game, Bar + 1);
        Assert.Equal("Twin pistol+Pistol", Show());
        // Dragging a pair out removes only the left weapon, here the pistol.
        Drag(Bar + 1, $"{InventoryRoom.Panel}/Title");
        Assert.Equal("Twin pistol", Show());
        Assert.Equal((1, 1, 1), (room.Count("Pistol"), room.Count("Twin pistol"), room.Count("Rifle")));
    }

    /// <summary>An empty place between two weapons, and two in one.</summary>
    [Fact]
    public void TheBarIsArrangedAsBeforeInASavedGameAndAPressOnItDraws()
    {
        room.Open();
        Drag(room.IconOf("Rifle"), Bar + 3);
        Drag(room.IconOf("Twin pistol"), Bar + 1);
        room.Inventory.openOrCloseInventory(false);
        saveGameSystem menu = room.Game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 10, overwriteThisCheckpoint: false);
        menu.reloadLastCheckpoint();
        room.Game.Run(1);
        Assert.Equal("Twin pistol+Pistol||Rifle", Show());
        playerWeaponsManager weapons = room.Game.Get<playerWeaponsManager>(InventoryRoom.Player);
        // The names are joined in the order of weaponsList, so the pair reads "Pistol, Twin
        // pistol" although the bar puts the twin pistol first.
        foreach ((int place, string drawn) in ((int, string)[])[(1, "Pistol, Twin pistol"), (3, "Rifle")])
        {
            // The button's event is raised directly, so the menu needn't be opened for the press.
            // Places count from 1 and the list from 0.
            room.Inventory.secondaryWeaponSlotInfoList[place - 1].slot!.Get<Button>()!.Clicked.Raise();
            room.Game.RunUntil(() => !weapons.weaponsAreMoving() && drawn == string.Join(
                ", ", weapons.weaponsList.Where(static weapon => weapon.carryingWeapon)
                    .Select(static weapon => weapon.getWeaponSystemName())), 4);
        }
    }

    /// <summary>
    /// The menu's key is pressed with a weapon in the hand: who then opens it again and presses something else holds nothing.
    /// </summary>
    /// <summary>Also where its list names the same one.</summary>
    [Fact]
    public void AWeaponThatTheLevelGivesLiesInTheBagOnce()
    {
        // This goes in front of the player's own entry twice, the second time with Pistol in
        // Rifle's place. The rifle's line is also cut from the inventory list, so the rifle comes
        // from the level's weapon alone, while the pistol covers the case where both name it.
        // Either way the bag must hold one.
        const string Given = "\"Players/Player/Character/Weapons/Rifle\": { \"IKWeaponSystem\": { \"weaponEnabled\": true } }, ";
        using TestGame game = TestGame.LoadChanged("weapon-slots", "levels/rooms/weapon-slots.json", static text => text.Replace(
            "\"Players/Player\": {", $"{Given}{Given.Replace("Rifle", "Pistol", StringComparison.Ordinal)}\"Players/Player\": {{",
            StringComparison.Ordinal).Replace("{ \"inventoryObjectName\": \"Rifle\", \"amount\": 1 }, ", "", StringComparison.Ordinal));
        game.Run(0.5);
        List<inventoryInfo> things = game.Scene.Find<inventoryManager>()!.inventoryList;
        Assert.Equal((1, 1), (things.Count(static thing => thing.Name == "Rifle"), things.Count(static thing => thing.Name == "Pistol")));
    }

    /// <summary>Its own number would be that of a weapon which the bar shows.</summary>
    [Fact]
    public void AWeaponForWhichTheBarHasNoPlaceTakesNobodysKey()
    {
        // Two slots are too few: the pistol and the launcher fill them, so the rifle is equipped
        // without a place.
        using var small = new InventoryRoom(TestGame.LoadChanged("weapon-slots", "templates/player/player.json", static text =>
            text.Replace("\"numberWeaponsSlots\": 7", "\"numberWeaponsSlots\": 2", StringComparison.Ordinal)));
        small.Inventory.tryToPickUpObjectByName("Launcher");
        small.Open();
        foreach (string weapon in new[] { "Launcher", "Rifle" })
        {
            small.Choose(weapon);
            small.Press("Equip");
        }

        small.Inventory.openOrCloseInventory(false);
        small.Game.Run(2);
        saveGameSystem menu = small.Game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 10, overwriteThisCheckpoint: false);
        menu.reloadLastCheckpoint();
        small.Game.Run(1);
        Assert.Equal(["Pistol", "Launcher"], small.Inventory.secondaryWeaponSlotInfoList.Select(static slot => slot.Name));
        playerWeaponsManager weapons = small.Game.Get<playerWeaponsManager>(InventoryRoom.Player);
        Assert.True(weapons.checkIfWeaponIsAvailable("Rifle"));
        // The rifle is still owned after the load, yet key 2 must draw the launcher, which stands
        // in the second slot.
        small.Game.Tap(KeyCode.Alpha2);
        small.Game.RunUntil(() => weapons.isPlayerCarringWeapon() && !weapons.weaponsAreMoving(), 3);
        Assert.Equal("Launcher", weapons.currentWeaponSystem!.getWeaponSystemName());
    }

    [Fact]
    public void AMenuThatClosesEndsTheDragging()
    {
        room.Open();
        Hand.Press(room.Game, Hand.Middle(room.Game, Bar + 1));
        room.Game.Run(0.6);
        // The pointer is still down when the menu closes, so closing has to end the drag; the
        // release comes only afterwards.
        room.Inventory.openOrCloseInventory(false);
        Hand.Release(room.Game);
        room.Open();
        Assert.False(room.Game["Game/Players/Player 1/HUD/Inventory Menu/Dragged/Icon"].IsActive);
        // A drag that had survived could end here, on the title, where weapons are taken off the
        // bar. The pistol must stay.
        Hand.Click(room.Game, $"{InventoryRoom.Panel}/Title");
        Assert.Equal("Pistol", Show());
    }

    /// <summary>From the first moment on, and wherever it lies.</summary>
    [Fact]
    public void ABarThatAlwaysShowsMarksTheWeaponInUse()
    {
        using var game = new TestGame();
        // Births are held back while the level loads, so that the flag is set before the inventory
        // starts and counts from the first moment.
        using (game.Scene.Births.HoldBack())
        {
            game.Scene.LoadLevel("weapon-slots");
            game.Scene.Find<inventoryManager>()!.showWeaponSlotsAlways = true;
        }

        game.Run(1);
        inventoryManager inventory = game.Get<inventoryManager>(InventoryRoom.Player);
        Assert.Same(inventory.weaponSlotsParentOutOfInventory, inventory.inventoryWeaponsSlots!.Transform.Parent);
        Assert.Equal("Pistol",
            Assert.Single(inventory.secondaryWeaponSlotInfoList, static slot => slot.weaponCurrentlySelectedIcon!.IsActive).Name);
    }

    [Fact]
    public void WhatIsDraggedShowsUnderThePointer()
    {
        room.Open();
        // Worked out before the press and set off from the icon by 40 and -90, so that the picture
        // has to follow the pointer and can't pass by lying over the icon.
        Vector2 place = Hand.Middle(room.Game, room.IconOf("Rifle")) + new Vector2(40f, -90f);
        Hand.Press(room.Game, Hand.Middle(room.Game, room.IconOf("Rifle")));
        room.Game.Run(0.3);
        Hand.Move(room.Game, place);
        const string picture = "Game/Players/Player 1/HUD/Inventory Menu/Dragged/Icon";
        Assert.Equal(place, Hand.Middle(room.Game, picture));
        Assert.Same(room.Inventory.inventoryList.Find(static slot => slot.Name == "Rifle")!.icon, room.Game.Get<RawImage>(picture).Texture);
        Hand.Release(room.Game);
        Assert.False(room.Game[picture].IsActive);
    }

    /// <summary>
    /// By the menu it falls at his feet, by the key it flies from his hand, also where weapons found in the world stay out of the
    /// inventory.
    /// </summary>
    [Theory]
    [InlineData("Rifle", true)]
    [InlineData("Pistol", true)]
    [InlineData("Pistol", false)]
    public void ADroppedWeaponStaysAwayAndTheInventoryKnowsIt(string weapon, bool storesFound)
    {
        playerWeaponsManager weapons = room.Game.Get<playerWeaponsManager>(InventoryRoom.Player);
        weapons.storePickedWeaponsOnInventory = storesFound;
        // The rifle is only in the bag, so it is dropped by the menu. The pistol is drawn first,
        // since the key throws what the hand holds, and gets another half second before the throw.
        if (weapon == "Rifle")
        {
            room.Open();
            room.Choose(weapon);
            room.Press("Drop");
            room.Inventory.openOrCloseInventory(false);
        }
        else
        {
            weapons.selectWeaponByName(weapon, drawSelectedWeapon: true);
            room.Game.RunUntil(weapons.isPlayerCarringWeapon, 3);
            room.Game.Run(0.5);
            room.Game.Tap(KeyCode.X);
        }

        // Four seconds give the weapon time to fall and would show it if the player took it up
        // again.
        room.Game.Run(4);
        Assert.Equal((0, false), (room.Count(weapon), weapons.checkIfWeaponIsAvailable(weapon)));
    }

    private string Show() => string.Join('|', room.Inventory.secondaryWeaponSlotInfoList
        .Select(static slot => slot.dualWeaponSlotActive ? $"{slot.rightWeaponName}+{slot.leftWeaponName}" : slot.Name)).TrimEnd('|');

    /// <summary>
    /// A second passes after the release, so that callers see the bar and the weapons once the
    /// change has gone through.
    /// </summary>
    private void Drag(string from, string to)
    {
        Hand.Press(room.Game, Hand.Middle(room.Game, from));
        Hand.Move(room.Game, Hand.Middle(room.Game, to));
        Hand.Release(room.Game);
        room.Game.Run(1);
    }

    [Fact]
    public void AWeaponThatADeviceTookLeavesTheHands()
    {
        inventoryInfo pistol = room.Inventory.inventoryList.Find(static slot => slot.Name == "Pistol")!;
        (bool isInHand, SceneObject kind, pistol.canBeUsed) = (pistol.isEquiped, pistol.inventoryGameObject!, true);
        // Read from isEquiped before the altar is made: losing the pistol proves something only if
        // it was equipped.
        Assert.True(isInHand);
        // The altar asks for one object of the pistol's own kind. Two frames let the new component
        // start before the inventory deals with it.
        useInventoryObject altar = room.Game.Scene.Create("Altar").Add<useInventoryObject>();
        altar.inventoryObjectNeededList.Add(new inventoryObjectNeededInfo { objectNeeded = kind, amountNeeded = 1 });
        room.Game.Frames(2);
        room.Inventory.setCurrenObjectByPrefab(kind);
        room.Inventory.searchForObjectNeed(altar.Object);
        room.Game.Run(1);
        Assert.True(altar.objectUsed);
        Assert.False(room.Game.Get<playerWeaponsManager>(InventoryRoom.Player).checkIfWeaponIsAvailable("Pistol"));
        Assert.DoesNotContain(room.Inventory.secondaryWeaponSlotInfoList, static slot => slot.Name == "Pistol");
    }
}
