/*
 * Puts the weapon bar through random play and checks after each act that the bar, the bag, the
 * hands and the keys agree. In the main loop Act does one thing and reports it with the number key
 * it pressed, three seconds pass, and Judge returns the first contradiction it finds, or null. At
 * every twentieth step SaveAndLoad takes the place of an act. The random numbers are drawn from a
 * fixed seed, so a failing run can be repeated. A second test listens to the sounds that dragging
 * makes.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whatever a player does with the weapons, the bar shows what he owns, what is a pair, and how many rounds there are.</summary>
public sealed class WeaponBarTests : IDisposable
{
    private const string Bar = $"{InventoryRoom.Panel}/Bar Home/Weapons/Weapon Slot ";

    private readonly InventoryRoom room = new("weapon-slots");
    private readonly List<pickUpObject> lying = [];

    public void Dispose() => room.Dispose();

    /// <summary>
    /// Looked up at each use, so that after a reload it is the manager of the newly loaded scene.
    /// </summary>
    private playerWeaponsManager Owner => room.Game.Get<playerWeaponsManager>(InventoryRoom.Player);

    private List<secondaryWeaponSlotInfo> Slots => room.Inventory.secondaryWeaponSlotInfoList;

    /// <summary>
    /// Sorted, as in Describe, so that a pair compares equal whichever weapon is in which hand.
    /// </summary>
    private string Held => string.Join(
        '+', Owner.weaponsList.Where(static weapon => weapon.carryingWeapon).Select(static weapon => weapon.getWeaponSystemName()).Order());

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void TheBarTellsTheTruth(int seed)
    {
        Random random = new(seed);
        foreach (string weapon in new[] { "Shotgun", "Launcher", "Blade" })
        {
            room.Inventory.tryToPickUpObjectByName(weapon);
        }

        List<string> done = [];
        for (int step = 1; step <= 60; step++)
        {
            if (step % 20 == 0)
            {
                SaveAndLoad();
                continue;
            }

            (string act, int key) = Act(random);
            room.Game.Run(3);
            done.Add($"{act}: {Show()}");
            string? wrong = Judge(key);
            Assert.True(wrong == null, $"{wrong}\n{string.Join('\n', done.TakeLast(8))}");
        }
    }

    private void SaveAndLoad()
    {
        // The menu is closed and the weapons get time to settle, so that the state before saving
        // is taken at rest, like the one after loading.
        room.Inventory.openOrCloseInventory(false);
        room.Game.Run(3);
        (string, string) before = (Show(), Held);
        saveGameSystem menu = room.Game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 10, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        room.Game.Run(3);
        Assert.Equal(before, (Show(), Held));
    }

    /// <summary>What was done, and the number key that was pressed.</summary>
    private (string Act, int Key) Act(Random random)
    {
        List<inventoryInfo> weapons = room.Inventory.inventoryList.FindAll(static slot => slot.amount > 0 && slot.isWeapon);
        // The upper bound is exclusive, so places run from 1 to 7. Without weapons the choice
        // starts at 5, because cases 0, 1 and 4 pick from the list and would fail on an empty one.
        int place = random.Next(1, 8), other = random.Next(1, 8), choice = random.Next(weapons.Count > 0 ? 0 : 5, 10);
        // Choices below 5 need the menu open and the others need it closed. The comparison with 5
        // binds first, and Open is called to switch in either direction.
        if (room.Inventory.inventoryOpened != choice < 5)
        {
            room.Open();
        }

        switch (choice)
        {
            case 0 or 1:
                string name = weapons[random.Next(weapons.Count)].Name;
                Drag(room.IconOf(name), Bar + place);
                return ($"drag {name} to {place}", 0);
            case 2:
                Drag(Bar + place, Bar + other);
                return ($"drag {place} to {other}", 0);
            case 3:
                Drag(Bar + place, $"{InventoryRoom.Panel}/Title");
                return ($"drag {place} out", 0);
            case 4:
                inventoryInfo chosen = weapons[random.Next(weapons.Count)];
                string action = chosen.isEquiped ? "Unequip" : "Equip";
                room.Choose(chosen.Name);
                room.Press(action);
                return ($"{action} {chosen.Name}", 0);
            case 5:
                room.Game.Tap(KeyCode.Alpha0 + place);
                return ($"key {place}", place);
            case 6:
                room.Game.Tap(KeyCode.X);
                return ("throw away", 0);
            case 7:
                room.Game.Hold(0.5, KeyCode.Mouse0);
                return ("fire", 0);
            case 8:
                room.Game.Tap(random.Next(2) == 0 ? KeyCode.R : KeyCode.H);
                return ("reload, draw or put away", 0);
            default:
                // The list is reused, so what an earlier step found has to go first.
                lying.Clear();
                room.Game.Scene.FindAll(lying);
                room.Stand(lying.Count > 0 ? lying[random.Next(lying.Count)].Transform.Position : Vector3.Zero);
                room.Game.Hold(0.7, KeyCode.E);
                return ("take what lies about", 0);
        }
    }

    /// <summary>What is wrong, or null.</summary>
    private string? Judge(int key)
    {
        foreach (inventoryInfo item in room.Inventory.inventoryList.Where(static slot => slot.isWeapon && slot.amount > 0))
        {
            IKWeaponSystem weapon = Owner.getIKWeaponSystem(item.Name)!;
            // A weapon may stand in a slot as its main one or as the left one of a pair. An
            // equipped weapon must be in exactly one active slot, any other in none.
            List<secondaryWeaponSlotInfo> places = Slots.FindAll(
                slot => slot.slotActive && (slot.Name == item.Name || slot.leftWeaponName == item.Name));
            if (weapon.isWeaponEnabled() != item.isEquiped || places.Count != (item.isEquiped ? 1 : 0))
            {
                return $"{item.Name}: owned {weapon.isWeaponEnabled()}, equipped {item.isEquiped}, in {places.Count} places";
            }

            string mate = Owner.checkIfWeaponIsAvailable(weapon.linkedDualWeaponName) ? weapon.linkedDualWeaponName : "";
            // The mate shown is the other name in the slot: if "Twin pistol" has "Pistol" on its
            // left, each must be linked to the other.
            string shownMate = places.Find(static slot => slot.leftWeaponName.Length > 0) is { } pair
                ? pair.Name == item.Name ? pair.leftWeaponName : pair.Name : "";
            // Keys are one above the index, so the third slot has key 3. places[0] is read only
            // for an equipped weapon, which by now is known to have one place.
            if (item.isEquiped && (weapon.getWeaponSystemKeyNumber(), mate) != (Slots.IndexOf(places[0]) + 1, shownMate))
            {
                return $"{item.Name} has key {weapon.getWeaponSystemKeyNumber()} and the mate \"{mate}\"";
            }
        }

        bool isShown = Slots.Exists(slot => slot.slotActive && Held == Describe(slot));
        // Empty hands are allowed, and the hands are not judged while the menu is open. Otherwise
        // they must match an active slot, and after a number key the slot of that key, if it is
        // active.
        if (!room.Inventory.inventoryOpened && Held.Length > 0
            && (!isShown || (key > 0 && Slots[key - 1].slotActive && Held != Describe(Slots[key - 1]))))
        {
            return $"the hands hold {Held}";
        }

        return Slots.Find(static slot => slot is { slotActive: true, dualWeaponSlotActive: false }
            && slot.weaponAmmoText!.Value != slot.weaponSystem!.getCurrentAmmoText())
            is { } stale ? $"{stale.Name} has other rounds than {stale.weaponAmmoText!.Value}" : null;
    }

    private static string Describe(secondaryWeaponSlotInfo slot) =>
        string.Join('+', new[] { slot.Name, slot.leftWeaponName }.Where(static name => name.Length > 0).Order());

    private string Show() => string.Join(
        '|', Slots.Select(static slot => slot.leftWeaponName.Length > 0 ? $"{slot.Name}+{slot.leftWeaponName}" : slot.Name)).TrimEnd('|');

    /// <summary>As a press of a button is.</summary>
    [Fact]
    public void WhatIsDraggedToItsPlaceIsHeard()
    {
        room.Open();
        // Each row goes on from the one before: the rifle that slot 1 refuses is still in slot 3,
        // from where the next row moves it to 5.
        foreach ((string from, string to, string sound) in new[]
        {
            (room.IconOf("Rifle"), Bar + 3, "click"), (room.IconOf("Twin pistol"), Bar + 1, "click"), (room.IconOf("Rifle"), Bar + 1, "wrong"),
            (Bar + 3, Bar + 5, "click"), (Bar + 5, InventoryRoom.Panel, "click"), (room.IconOf("Medkit"), Bar + 2, ""),
        })
        {
            // Earlier sounds get time to end, otherwise their names would be joined to the new
            // one.
            room.Game.Run(1.5);
            Drag(from, to);
            Assert.Equal(sound, string.Join(' ', room.Game.Scene.Audio.Voices.Select(static voice => voice.Clip.Name)
                .Where(static name => name is "click" or "wrong")));
        }
    }

    /// <summary>
    /// No time is run after the release, so that the sound test can look at the voices at once.
    /// </summary>
    private void Drag(string from, string to)
    {
        Hand.Press(room.Game, Hand.Middle(room.Game, from));
        Hand.Move(room.Game, Hand.Middle(room.Game, to));
        Hand.Release(room.Game);
    }
}
