/*
 * Runs a whole game scene to see what equipWeapon and unequipWeapon do to ownership and to the
 * hands, and what a thrown weapon does to the inventory. xUnit makes a new instance for each case,
 * so the armed field gives each test a game of its own, which Dispose ends. A test sets the
 * switches of the weapons manager, lets armed own and draw weapons, makes the call, and then lets
 * game time pass before it looks at the hands. The last two tests load scenes of their own.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the inventory asks of the weapons.</summary>
public sealed class EquippingTests : IDisposable
{
    private readonly ArmedGame armed = new();

    private playerWeaponsManager Weapons => armed.Weapons;

    public void Dispose() => armed.Dispose();

    [Fact]
    public void ANewWeaponTakesThePocketAndTheHandsOfItsMate()
    {
        Weapons.changeToNextWeaponWhenEquipped = true;
        armed.Own("Pistol", "Shotgun");
        armed.Draw("Shotgun");
        Assert.NotNull(Weapons.equipWeapon("Rifle", false, false, "", ""));
        // Checked before any time passes: the Shotgun is lost within the call itself, and only the
        // drawing of the Rifle takes time.
        Assert.False(armed["Shotgun"].isWeaponEnabled());
        armed.WaitForHands("Rifle");
    }

    [Fact]
    public void WhatTheInventoryRestoresIsOwnedAndNotDrawn()
    {
        // Both switches that could bring a new weapon into the hands are on, so only the second
        // argument of equipWeapon, true here, keeps them empty.
        Weapons.changeToNextWeaponWhenEquipped = Weapons.drawWeaponWhenPicked = true;
        armed.Own("Pistol");
        Weapons.equipWeapon("Rifle", true, false, "", "");
        armed.Game.Run(1);
        Assert.True(armed["Rifle"].isWeaponEnabled());
        Assert.Equal("", armed.InHands);
    }

    [Theory]
    [InlineData("Twin pistol", "Pistol")]
    [InlineData("Pistol", "Twin pistol")]
    public void WhoLosesOneOfAPairKeepsTheOtherInHand(string lost, string kept)
    {
        Weapons.drawWeaponWhenPicked = true;
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        Weapons.equipWeapon("Twin pistol", false, true, "Pistol", "Twin pistol");
        armed.WaitForHands("Pistol and Twin pistol");
        Weapons.unequipWeapon(lost, true);
        armed.WaitForHands(kept);
        Assert.False(Weapons.usingDualWeapon);
        Assert.False(armed[kept].weaponConfiguredAsDualWepaon);
    }

    [Fact]
    public void TheLastWeaponLeavesEmptyHands()
    {
        armed.Own("Rifle");
        armed.Draw("Rifle");
        Weapons.unequipWeapon("Rifle", false);
        armed.Game.Run(1);
        Assert.Equal("", armed.InHands);
        Assert.False(Weapons.anyWeaponAvailable);
        // The key that draws a weapon must find nothing to draw.
        armed.Game.Tap(KeyCode.H);
        armed.Game.Run(1);
        Assert.Equal("", armed.InHands);
    }

    [Fact]
    public void ALevelCanStartWithAPairWhichASavedGameKeeps()
    {
        using TestGame game = TestGame.LoadToSave("pair-of-pistols");
        // The first round sees the pair as the level starts it, the second sees it after saving
        // and loading.
        for (int round = 0; round < 2; round++)
        {
            game.Run(2);
            Assert.True(game.Get<playerWeaponsManager>("Game/Players/Player 1/Character").usingDualWeapon);
            Assert.Equal("12/48", game.Get<Text>("Game/Players/Player 1/HUD/Weapon/Pair/Left").Value);
            game.SaveAndLoad();
        }
    }

    /// <summary>Drawn from the inventory, thrown away, and found again.</summary>
    [Fact]
    public void AWeaponThatIsThrownOutOfTheInventoryCanBePickedUpIntoItAgain()
    {
        using var other = new ArmedGame("weapon-slots");
        inventoryManager inventory = other.Player.Get<inventoryManager>()!;
        other.Draw("Pistol");
        other.Game.Tap(KeyCode.X);
        other.Game.Run(2);
        Assert.Equal((0, false), (Count(), other["Pistol"].isWeaponEnabled()));
        SceneObject pistol = other.Game.Scene.Roots.Single(static root => root.Name == "Pistol").Object;
        // The player goes elsewhere for a moment, so that he comes to the pistol anew.
        other.Player.Transform.Position = new(5f, 0f, -8f);
        other.Game.Run(0.3);
        other.Player.Transform.Position = pistol.Transform.Position with { Y = 0f };
        other.Game.Run(0.5);
        Assert.Equal(1, Count());

        // A sum gives 0 where no entry is left, and would also count a second entry of the same
        // name.
        int Count() => inventory.inventoryList.Where(static thing => thing.Name == "Pistol").Sum(static thing => thing.amount);
    }
}
