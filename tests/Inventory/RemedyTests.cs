/*
 * Plays out using a medkit, a silencer and a box of rounds through the inventory menu, and checks
 * that only what has an effect is spent. xUnit builds the class anew for each test, so every test
 * has its own room, which Dispose ends. Use opens the menu, chooses a thing and presses the
 * button, so the menu must be closed before it is called.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What players use on themselves.</summary>
public sealed class RemedyTests : IDisposable
{
    private readonly InventoryRoom room = new();
    private readonly TestGame game;

    public RemedyTests() => game = room.Game;

    public void Dispose() => room.Dispose();

    [Fact]
    public void AMedkitHealsTheHurtAndIsKeptByTheHealthy()
    {
        health body = game.Get<health>(InventoryRoom.Player);
        Use("Medkit");
        Assert.Equal(3, room.Count("Medkit"));
        Assert.True(room.Inventory.inventoryOpened);
        game.Tap(KeyCode.I);
        game.Frames(2);

        float before = body.healthAmount;
        body.takeHealth(60f);
        // The medkit gives back 50 of the 60 lost, which leaves the body 10 below where it was.
        Use("Medkit");
        Assert.Equal((2, before - 10f), (room.Count("Medkit"), body.healthAmount));
        Assert.True(room.Inventory.inventoryOpened);
    }

    /// <summary>Two are asked for, and one finds its place on the rifle.</summary>
    [Fact]
    public void OnlyWhatFitsIsSpent()
    {
        room.Inventory.tryToPickUpObjectByName("Silencer");
        room.Open();
        room.Choose("Silencer");
        room.Press("Use");
        Hand.Click(game, $"{InventoryRoom.Panel}/How Many/All");
        room.Press("Use");
        Assert.Equal(1, room.Count("Silencer"));
    }

    [Fact]
    public void ABoxOfRoundsLoadsItsWeapon()
    {
        using var armed = new InventoryRoom("weapon-slots");
        playerWeaponSystem pistol =
            armed.Game.Get<playerWeaponsManager>(InventoryRoom.Player).getIKWeaponSystem("Pistol")!.getWeaponSystemManager()!;
        int before = pistol.weaponSettings.remainAmmo;
        armed.Inventory.tryToPickUpObjectByName("Pistol ammo");
        armed.Open();
        armed.Choose("Pistol ammo");
        // Use is pressed twice; after that the box is gone and its 12 rounds are in remainAmmo.
        armed.Press("Use");
        armed.Press("Use");
        Assert.Equal((0, before + 12), (armed.Count("Pistol ammo"), pistol.weaponSettings.remainAmmo));
    }

    private void Use(string thing)
    {
        room.Open();
        room.Choose(thing);
        room.Press("Use");
    }
}
