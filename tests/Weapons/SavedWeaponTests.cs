/*
 * Saves and loads a game and checks that weapons, attachments, rounds and what was in the hands
 * come back. Each test sets up a state, saves it by a checkpoint, by SaveAndLoad or by the
 * gameManager, loads, and lets some frames pass before it compares. Weapons are looked up anew
 * after loading, through the indexer or small local functions, so that the comparison reads the
 * loaded weapon and not one from before. CountRounds and Describe turn a weapon into a number and
 * a text that can be compared across the load.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a player finds for the weapons is there after a break, too.</summary>
public sealed class SavedWeaponTests
{
    private const string Player = "Game/Players/Player 1";

    [Fact]
    public void FoundAttachmentsAreKeptAndMountedAsTheyWere()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Long"));
        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Scope"));
        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Red Dot"));
        // The extra rounds make the count differ from what the rifle came with, so a weapon that
        // was merely reset would be noticed.
        armed.Weapons.addAmmoToCurrentWeapon(40f);
        string mounted = Describe(armed["Rifle"]);
        // Without this, two equal descriptions of a rifle with nothing mounted would pass as well.
        Assert.Contains("Red Dot", mounted);
        int rounds = CountRounds(armed["Rifle"]);
        saveGameSystem menu = armed.Game.Get<saveGameSystem>(Player);
        menu.saveGameCheckpoint(null, 1, 4, overwriteThisCheckpoint: false);
        menu.reloadLastCheckpoint();
        armed.Game.Frames(3);

        Assert.Equal(mounted, Describe(armed["Rifle"]));
        Assert.Equal(rounds, CountRounds(armed["Rifle"]));
        Assert.True(armed["Rifle"].getWeaponSystemManager()!.usingSight);
        // Picking up an attachment that is already there returns false, which shows that the scope
        // is still owned.
        Assert.False(armed.Weapons.pickupAttachment("Rifle", "Scope"));
    }

    /// <summary>Who saved in a fight, or while he went by unarmed.</summary>
    [Theory]
    [InlineData("Rifle")]
    [InlineData("Pistol and Twin pistol")]
    [InlineData("")]
    public void WhatWasInTheHandsIsInThemAgain(string weapon)
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Pistol", "Rifle", "Twin pistol");
        armed.Draw("Rifle");
        // The parameter is both the setup and the expected value of InHands: "and" stands for a
        // pair, an empty text for bare hands, anything else for the rifle drawn above.
        if (weapon.Contains("and", StringComparison.Ordinal))
        {
            armed.Weapons.changeDualWeapons("Pistol", "Twin pistol");
            armed.WaitForHands(weapon);
        }
        else if (weapon == "")
        {
            armed.Weapons.checkIfKeepSingleOrDualWeapon();
            armed.WaitForHands("");
        }

        saveGameSystem menu = armed.Game.Get<saveGameSystem>(Player);
        menu.saveGameCheckpoint(null, 1, 4, overwriteThisCheckpoint: false);
        menu.reloadLastCheckpoint();
        armed.Game.Run(2);
        Assert.Equal(weapon, armed.InHands);
    }

    /// <summary>Also where the level gives the first weapon at its start.</summary>
    [Fact]
    public void APairThatSomebodyChoseIsInTheHandsAgain()
    {
        using TestGame game = TestGame.LoadChanged("pair-of-pistols", "levels/rooms/pair-of-pistols.json", static level => level.Replace(
            "\"startGameWithDualWeapons\": true,", "\"startWithFirstWeaponAvailable\": true,", StringComparison.Ordinal));
        game.Run(2);
        // The changed level starts with one weapon. This makes sure that the pair found after
        // loading comes from the choice below and not from the level.
        Assert.False(Weapons().usingDualWeapon);
        Weapons().changeDualWeapons("Pistol", "Twin pistol");
        game.RunUntil(() => Weapons().usingDualWeapon && Weapons().isPlayerCarringWeapon());
        game.SaveAndLoad();
        game.Run(2);
        Assert.True(Weapons().usingDualWeapon && Weapons().isPlayerCarringWeapon());

        // Asks the game at each call, so after loading it gives the manager of the loaded level.
        playerWeaponsManager Weapons() => game.Get<playerWeaponsManager>($"{Player}/Character");
    }

    [Fact]
    public void ARifleInOneHandStaysThere()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        armed.Draw("Rifle");
        armed.Game.Run(1);
        armed.Weapons.inputSetCurrentWeaponAsOneOrTwoHandsWield();
        armed.Game.Run(1);
        Assert.True(armed["Rifle"].usingWeaponAsOneHandWield);
        // The second round saves a game that was itself loaded, so the grip must also survive
        // being restored and written again.
        for (int round = 0; round < 2; round++)
        {
            armed.Game.SaveAndLoad();
            armed.Game.Run(3);
            Assert.True(armed["Rifle"].usingWeaponAsOneHandWield);
        }
    }

    [Fact]
    public void WhatSomebodyThrewAtHisFeetLiesThere()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        armed.Draw("Rifle");
        // Without force the rifle falls where the player stands. It must stay out of his
        // possession there for two seconds, both before saving and after loading.
        armed.Weapons.dropWeaponForceThirdPerson = 0f;
        armed.Weapons.dropWeapon();
        armed.Game.Run(2);
        Assert.False(armed["Rifle"].weaponEnabled);
        armed.Game.SaveAndLoad();
        armed.Game.Run(2);
        Assert.False(armed["Rifle"].weaponEnabled);
    }

    /// <summary>Also for the one that would be there without a saved game.</summary>
    [Fact]
    public void TheNumberOfEachOtherWeaponStillTakesIt()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Pistol", "Rifle", "Twin pistol");
        armed.Draw("Rifle");
        armed.Game.SaveAndLoad(atCheckpoint: true);
        armed.Game.Run(2);
        // The rifle was in the hands when the game was saved; the pistol was merely owned and has
        // to be selectable all the same.
        armed.Weapons.selectWeaponByName("Pistol", true);
        armed.WaitForHands("Pistol");
    }

    /// <summary>A long one holds more than the weapon came with.</summary>
    [Fact]
    public void AFullLongMagazineIsFull()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        // Read before the long magazine is mounted, since that raises the number a clip can hold.
        int usual = Settings().ammoPerClip;
        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Long"));
        armed.Draw("Rifle");
        armed.Weapons.addAmmoToCurrentWeapon(200f);
        armed["Rifle"].getWeaponSystemManager()!.manualReload();
        // Reloading takes time. When the clip holds more than the usual number, the long magazine
        // is really filled, and a load that cuts it back to the usual size would show.
        armed.Game.RunUntil(() => Settings().clipSize > usual);
        (int clip, int spare) = (Settings().clipSize, Settings().remainAmmo);
        armed.Game.SaveAndLoad();
        armed.Game.Run(2);
        // Clip and spare are compared one by one, because their sum would hide rounds that moved
        // from one to the other.
        Assert.Equal((clip, spare), (Settings().clipSize, Settings().remainAmmo));

        playerWeaponSystem.weaponInfo Settings() => armed["Rifle"].getWeaponSystemManager()!.weaponSettings;
    }

    /// <summary>The rifle is on its way back, and the pistol not yet in the hands.</summary>
    [Fact]
    public void WhoSavesWhileHeChangesWeaponsHasTheNewOne()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Pistol", "Rifle");
        armed.Draw("Rifle");
        armed.Weapons.selectWeaponByName("Pistol", true);
        armed.Game.Frames(4);
        // Guards the setup: if the change were already over after four frames, the test would save
        // an ordinary moment.
        Assert.True(armed.Weapons.weaponsAreMoving());
        armed.Game.SaveAndLoad();
        armed.Game.Run(2);
        Assert.Equal("Pistol", armed.InHands);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALauncherUnderTheBarrelHasWhatWasLeft(bool firstPerson)
    {
        using var armed = new ArmedGame("checkpoints");
        if (firstPerson)
        {
            armed.Game.Tap(KeyCode.V);
            armed.Game.Run(1);
        }

        armed.Own("Rifle");
        Assert.True(armed.Weapons.pickupAttachment("Rifle", "Launcher"));
        armed.Draw("Rifle");
        armed.Game.Run(0.5);
        (Launcher().clipSize, Launcher().remainAmmo) = (0, 2);
        // The clip is empty and two are left. A second round shows whether saving a loaded game
        // adds or loses any.
        for (int round = 0; round < 2; round++)
        {
            armed.Game.SaveAndLoad();
            armed.Game.Run(2);
            // The sum is compared, since a reload may move the two into the clip without losing
            // one.
            Assert.Equal(2, Launcher().clipSize + Launcher().remainAmmo);
        }

        playerWeaponSystem.weaponInfo Launcher()
        {
            List<weaponSystem> mounted = [];
            armed["Rifle"].Object.GetInChildren(mounted, includeInactive: true);
            // Single also fails if loading mounted a second launcher beside the first.
            return Assert.Single(mounted).weaponSettings;
        }
    }

    /// <summary>It was shot empty and taken off, and is in the bag when somebody finds grenades for it.</summary>
    [Fact]
    public void ALauncherInTheBagKeepsWhatIsFoundForIt()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        armed.Weapons.pickupAttachment("Rifle", "Launcher");
        armed.Draw("Rifle");
        armed.Game.Run(0.5);
        int size = Launcher().weaponSettings.ammoPerClip;
        (Launcher().weaponSettings.clipSize, Launcher().weaponSettings.remainAmmo) = (0, 2);
        Mount(false);
        // Each round finds three more after loading: 2 + 3 × 3 = 11. If a load forgot what was
        // found before, fewer would be left at the end.
        for (int round = 0; round < 3; round++)
        {
            armed.Game.SaveAndLoad();
            Launcher().getAmmo(3);
            armed.Game.Run(0.5);
        }

        Mount(true);
        armed.Game.Run(0.5);
        playerWeaponSystem.weaponInfo left = Launcher().weaponSettings;
        // All eleven are spare, as nothing loaded them into the clip, and the clip's capacity is
        // what it was before the launcher came off.
        Assert.Equal((0, 11, size), (left.clipSize, left.remainAmmo, left.ammoPerClip));

        weaponSystem Launcher()
        {
            List<weaponSystem> all = [];
            // Inactive objects are included, because the launcher is in the bag for most of the
            // test.
            armed["Rifle"].getWeaponSystemManager()!.Object.GetInChildren(all, includeInactive: true);
            return Assert.Single(all);
        }

        void Mount(bool state)
        {
            weaponAttachmentSystem places = armed["Rifle"].getWeaponSystemManager()!.Get<weaponAttachmentSystem>()!;
            // The place is found by what can be mounted on it, so the test doesn't depend on the
            // order of the places.
            int place = places.attachmentInfoList.FindIndex(
                static one => one.attachmentPlaceInfoList.Exists(static part => part.Name == "Launcher"));
            places.setAttachmentState(state, place, 0, state ? "Launcher" : "");
        }
    }

    [Fact]
    public void WeaponsInTheInventoryComeBackWithTheirRounds()
    {
        using var armed = new ArmedGame("weapon-slots");
        playerWeaponSystem.weaponInfo pistol = armed["Pistol"].getWeaponSystemManager()!.weaponSettings;
        (pistol.clipSize, pistol.remainAmmo) = (3, 0);
        armed.Game.Get<gameManager>("Game").savePlayerWeaponList(armed.Weapons.getPersistanceWeaponInfoList(), 1);
        // The number must be the one under which the list was saved just above, so that the level
        // finds that list when it loads.
        armed.Game.Scene.Settings.Write("saveNumber", 1);
        armed.Game.Scene.LoadLevel("weapon-slots");
        armed.Game.Frames(3);
        Assert.Equal(3, CountRounds(armed["Pistol"]));
    }

    /// <summary>The inventory brings them one after the other, and the last one was never meant.</summary>
    [Theory]
    [InlineData("Pistol")]
    [InlineData("")]
    public void AmongWeaponsInTheInventoryTheSelectedOneIsSelectedAgain(string inHands)
    {
        using var room = new InventoryRoom("weapon-slots");
        room.Open();
        room.Choose("Rifle");
        room.Press("Equip");
        room.Game.Tap(KeyCode.I);
        room.Game.Run(1);
        // The pistol is selected in both cases; the second argument decides whether it is also
        // drawn.
        Weapons().selectWeaponByName("Pistol", inHands != "");
        room.Game.Run(3);
        saveGameSystem menu = room.Game.Get<saveGameSystem>(Player);
        menu.saveGameCheckpoint(null, 1, 4, overwriteThisCheckpoint: false);
        menu.reloadLastCheckpoint();
        room.Game.Run(2);
        Assert.True(Weapons().checkIfWeaponIsAvailable("Rifle"));
        // The name must be the pistol's even with bare hands, although the rifle was equipped
        // through the inventory as well.
        Assert.Equal(("Pistol", inHands != ""), (Weapons().currentWeaponName, Weapons().isPlayerCarringWeapon()));

        playerWeaponsManager Weapons() => room.Game.Get<playerWeaponsManager>(InventoryRoom.Player);
    }

    /// <summary>
    /// Clip and spare together, so a reload between two counts makes no difference.
    /// </summary>
    private static int CountRounds(IKWeaponSystem weapon) =>
        weapon.getWeaponSystemManager()!.weaponSettings is var settings ? settings.clipSize + settings.remainAmmo : 0;

    /// <summary>
    /// Names each place with what is chosen there, so an attachment that is missing, exchanged or
    /// mounted elsewhere changes the text.
    /// </summary>
    private static string Describe(IKWeaponSystem weapon) =>
        string.Join(", ", weapon.getWeaponAttachmentSystem()!.attachmentInfoList.Select(
            static place => $"{place.Name}: {place.chosen?.Name ?? "nothing"}"));
}
