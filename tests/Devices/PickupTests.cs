/*
 * Sets a player down beside pickups, chests and machines in the level "pickups", presses keys or
 * calls the components, and checks what is in his bag, on his screen and left in the level. Most
 * tests use the shared game field and go through the helpers at the end: Stand moves him and lets
 * time run, Count sums what he owns, and Inside lists what lies in the chest. Tests with two
 * players, a phone or weapons load a game of their own, which those helpers don't touch. Positions
 * are tied to the level's layout, so moving a thing there can break a test here.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Takes what lies about, as a player does, and counts that nothing is lost.</summary>
public sealed class PickupTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// xUnit makes a new instance of the class for each test and each row of a theory, so each
    /// starts with an untouched level, and Dispose ends it.
    /// </summary>
    private readonly TestGame game = TestGame.Load("pickups");

    public void Dispose() => game.Dispose();

    private inventoryManager Inventory => game.Get<inventoryManager>($"{Player}/Character");

    /// <summary>
    /// Reads the rows that are switched on, in their order on the screen. Hidden rows among the
    /// children are left out, so an empty result means that nothing is shown, not that there are no
    /// children.
    /// </summary>
    private string[] Lines => [.. game[$"{Player}/HUD/Corner/Received"].Transform.ChildList.Where(line => line.Object.IsActiveSelf)
        .Select(line => line.Object.GetInChildren<Text>()!.Value)];

    [Fact]
    public void AHealthPickupFliesToTheHurtAndHealsWhatIsMissing()
    {
        game.Run(0.2);
        health player = game.Get<health>($"{Player}/Character");
        // He is unhurt here, so first aid must stay in the level and tell him why.
        Stand(-2f, -3f);
        Assert.True(game["First aid"].IsAlive());

        // He reads why, and only once if he comes by again soon.
        SceneObject notice = game[$"{Player}/HUD/Weapon Message"];
        Assert.Equal("Medkit not needed: you aren't hurt", notice.GetInChildren<Text>()!.Value);
        game.RunUntil(() => !notice.IsActive, 5);
        // He has to go away and come back, since it is his coming near that could bring the notice
        // again.
        Stand(-2f, -6f);
        Stand(-2f, -3f);
        Assert.False(notice.IsActive);
        Stand(-2f, -6f);
        player.takeHealth(20f);
        Stand(-2f, -3f);
        // Only the missing 20 are given, and the line names that number.
        Assert.Equal(100f, player.healthAmount);
        Assert.Equal(["+20 health"], Lines);
        Assert.Null(game.Scene.FindPath("First aid"));
        game.Run(2.1);
        Assert.Empty(Lines);
    }

    [Fact]
    public void ItReachesWhoeverIsFasterThanItFlies()
    {
        game.Run(0.2);
        game.Get<health>($"{Player}/Character").takeHealth(20f);
        SceneObject aid = game["First aid"];
        game[$"{Player}/Character"].Transform.Position = aid.Transform.Position + new Vector3(1f, 0f, -1.5f);
        for (int i = 0; i < 30; i++)
        {
            // He is moved 0.9 metres a frame, 27 metres over the 30 frames, so the pickup can't
            // catch up by flying alone. It must be his all the same.
            game[$"{Player}/Character"].Transform.Position += new Vector3(0f, 0f, 0.9f);
            game.Frames(1);
        }

        Assert.False(aid.IsAlive());
    }

    /// <summary>They would stay where they were on his screen, wherever he goes.</summary>
    [Fact]
    public void WhileOneLooksAtAThingHisFriendSeesTheIconsOfTheOthersAsTheyAre()
    {
        using TestGame party = Party.OfTwo("pickups", new Vector3(-2f, 0f, -5f), new Vector3(0f, 0f, -6f));
        Transform icons = party["Game/Players/Player 2"].GetInChildren<playerPickupIconManager>()!.pickupObjectIconParent!;
        // At least one icon has to be visible first, or the last check would pass without showing
        // anything.
        Assert.Contains(icons.ChildList, static icon => icon.Object.IsActiveSelf);
        party.Scene.Find<pickUpManager>()!.setPauseState(true, party["First aid"]);
        // From 400 metres away no icon may be left. One would remain if the pause for the other
        // player also stopped the icons on this screen.
        party["Game/Players/Player 2/Character"].Transform.Position = new Vector3(0f, 0f, 400f);
        party.Run(0.5);
        Assert.DoesNotContain(icons.ChildList, static icon => icon.Object.IsActiveSelf);
    }

    /// <summary>A friend far away doesn't suddenly stand there with a gun.</summary>
    [Fact]
    public void AWeaponComesIntoTheHandsOfWhoFindsItAndToTheBeltOfHisFriend()
    {
        using TestGame party = Party.OfTwo("training-ground", new Vector3(0f, 0f, 0f), new Vector3(3f, 0f, 0f));
        SceneObject gun = party["Gravity Gun"], finder = party["Game/Players/Player 1/Character"];
        finder.Transform.Position = gun.Transform.Position;
        party.RunUntil(() => !gun.IsAlive(), 5, "he takes it");
        party.Run(2);
        playerWeaponsManager friend = party.Get<playerWeaponsManager>("Game/Players/Player 2/Character");
        Assert.True(finder.Get<playerWeaponsManager>()!.isUsingWeapons());
        // The friend owns the gun as well, but his hands stay empty until he draws it himself.
        Assert.Equal((true, false), (friend.checkIfWeaponIsAvailable("Gravity Gun"), friend.isUsingWeapons()));
        friend.inputDrawWeapon();
        party.RunUntil(friend.isUsingWeapons, 3, "he draws it when he likes");
    }

    [Fact]
    public void ThePromptCountsAndTheKeyTakesWhatItNames()
    {
        Stand(-0.3f, -3.6f);
        Assert.Equal("Bolts x 3", game.Get<Text>($"{Player}/HUD/Use Prompt/Name").Value);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.Equal(3, Count("Bolts"));
        Assert.Equal(["Bolts x 3 taken"], Lines);
        // The battery lies within reach too, as a long press shows elsewhere, but a tap takes just
        // the thing the prompt names.
        Assert.NotNull(game.Scene.FindPath("Battery"));
    }

    /// <summary>He is past them before the key comes up again.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.7)]
    public void WhoeverRunsGetsWhatThePromptNamedAsHePressed(double press)
    {
        Stand(-0.6f, -4.6f);
        game.Hold(0.5, KeyCode.W, KeyCode.LeftShift);
        // The key goes down and stays down, so he keeps running while the use key is pressed
        // below.
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => game[$"{Player}/Character"].Transform.Position.Z > -2.6f);
        Assert.Equal("Bolts x 3", game.Get<Text>($"{Player}/HUD/Use Prompt/Name").Value);
        // The row with 0.7 seconds is long enough to count as holding, which elsewhere takes
        // everything around. Even then the bolts named at the start of the press must be among
        // what he gets.
        game.Hold(press, KeyCode.E);
        game.Frames(5);
        // Shows that he really was past the bolts by the end; otherwise the test would say nothing
        // about running.
        Assert.True(game[$"{Player}/Character"].Transform.Position.Z > -2f);
        Assert.Equal(3, Count("Bolts"));
    }

    /// <summary>The level names one, or it is that of the catalogue.</summary>
    [Theory]
    [InlineData("icon-pistol")]
    [InlineData("")]
    public void TheWordsMayCarryAnIcon(string named)
    {
        pickUpObject bolts = game.Get<pickUpObject>("Bolts");
        (bolts.usePickupIconOnTaken, bolts.pickupIcon) = (true, named.Length > 0 ? Texture.Find(game.Scene, named) : null);
        Stand(-0.3f, -3.6f);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        RawImage icon = game[$"{Player}/HUD/Corner/Received"].GetInChildren<RawImage>()!;
        // With an empty name the pickup has no icon of its own, and the one shown must be
        // "icon-bolts".
        Assert.Equal(named.Length > 0 ? named : "icon-bolts", icon.Texture?.Name);
        game.Run(2.1);
        Assert.False(icon.IsAlive());
    }

    /// <summary>And its button leaves the screen with it.</summary>
    [Fact]
    public void AFingerTakesAThingByItsName()
    {
        using TestGame phone = TestGame.LoadOnPhone("pickups");
        phone.Run(0.1);
        // Stand works on the shared game and not on the phone's, so he is placed by hand, with
        // time before and after as there.
        phone[$"{Player}/Character"].Transform.Position = new Vector3(-0.3f, 0f, -3.6f);
        phone.Run(0.5);
        Hand.Touch(phone, $"{Player}/HUD/Use Prompt");
        phone.Run(0.1);
        Assert.Null(phone.Scene.FindPath("Bolts"));
        Assert.NotNull(phone.Scene.FindPath("Battery"));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void HoldingTheKeyTakesEverythingAroundButNothingFromBehindAWall(bool isWalledIn, int keys)
    {
        if (isWalledIn)
        {
            // The wall stands at x = 1.25, just beyond him at 0.8. The two rows differ only in the
            // key, so the bolts and the battery must still be taken on his side of it.
            game.Scene.Wall(new Vector3(1.25f, 1.5f, -3f), new Vector3(0.1f, 3f, 4f));
        }

        Stand(0.8f, -3.5f);
        game.Hold(0.7, KeyCode.E);
        game.Run(0.1);
        Assert.Equal((3, 1, keys), (Count("Bolts"), Count("Battery"), Count("Key")));
    }

    [Fact]
    public void WhatFindsNoRoomStaysInTheLevel()
    {
        game.Run(0.1);
        // The list must be filled before it is cut, hence the short run above: on an empty list
        // the count would be -1 and RemoveRange would throw.
        Inventory.inventoryList.RemoveRange(1, Inventory.inventoryList.Count - 1);
        Inventory.inventorySlotAmount = 1;
        // One slot of two leaves room for two of the three bolts, so one stays in the level as the
        // pickup's amount.
        Inventory.amountPerSlot = 2;
        Stand(0f, -3.6f);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        Assert.Equal(2, Count("Bolts"));
        Assert.Equal(1, game.Get<pickUpObject>("Bolts").amount);
        game.Tap(KeyCode.E);
        game.Run(0.1);
        // A press with a full bag changes neither side: nothing is lost and nothing doubled.
        Assert.Equal((2, 1), (Count("Bolts"), game.Get<pickUpObject>("Bolts").amount));
    }

    [Fact]
    public void AChestLaysOutItsThingsAndRefillsWhenItIsEmpty()
    {
        Stand(0f, 1.35f);
        game.Tap(KeyCode.E);
        game.Run(1);
        List<pickUpObject> things = Inside();
        Assert.Equal(7, things.Count);
        Transform grid = game["Chest/Grid"].Transform;
        // Things with the same height and depth form a row, and the rows come in the order in
        // which they were laid. Seven things give 3 + 3 + 1.
        Assert.Equal(
            [3, 3, 1], things.GroupBy(thing => (MathF.Round(thing.Transform.Position.Y, 2), MathF.Round(thing.Transform.Position.Z, 2)))
                .Select(row => row.Count()));
        // The seventh begins a second layer above the grid, since two rows of three fill the
        // first.
        Assert.True(things[6].Transform.Position.Y > grid.Position.Y + 0.1f);

        // A lever or a second player opens what is open.
        game.Get<chestSystem>("Chest").activateDevice();
        game.Run(0.1);
        // A second call while it is open must not lay out the contents again, which would give 14.
        Assert.Equal(7, Inside().Count);

        game.Hold(0.7, KeyCode.E);
        game.Run(0.2);
        Assert.Empty(Inside());
        Assert.Equal((3, 20), (Count("Medkit"), Count("Bolts")));

        // Not before it is closed and full again.
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.Empty(Inside());
        // The refill needs the chest to close first. The press a moment ago came too soon, and
        // this one finds all seven again.
        game.Run(3);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.Equal(7, Inside().Count);
    }

    /// <summary>Some games let players look at a thing before they take it.</summary>
    [Fact]
    public void WhatIsLookedAtFirstIsTakenOnlyOnPurpose()
    {
        const string look = "Game/Players/Player 1/HUD/Inventory Menu/Closer Look";
        inventoryManager inventory = game.Get<inventoryManager>("Game/Players/Player 1/Character");
        inventory.examineObjectBeforeStoreEnabled = true;
        Stand(0f, -3.6f);
        // The order matters: going back must leave the bolts in the level, so that the second
        // round can still take them.
        foreach ((string answer, int owned) in new[] { ("Corner/Back", 0), ("Answers/Take", 3) })
        {
            game.Tap(KeyCode.E);
            game.Run(0.3);
            Assert.True(inventory.examiningObject && game[$"{look}/Answers/Take"].IsActive);
            Hand.Click(game, $"{look}/{answer}");
            game.Run(0.2);
            // The second half ties the two together: the bolts are in the level exactly when he
            // owns none.
            Assert.Equal((owned, owned == 0), (Count("Bolts"), game.Scene.FindPath("Bolts") != null));
            Assert.False(inventory.inventoryOpened);
        }
    }

    /// <summary>The friend began to look at it later.</summary>
    [Fact]
    public void OfTwoWhoLookAtAThingItIsHisWhoTakesIt()
    {
        using TestGame two = Party.OfTwo("pickups", new(-0.4f, 0f, -3.6f), new(0.4f, 0f, -3.6f));
        inventoryManager[] both = [.. Enumerable.Range(1, 2).Select(i => two.Get<inventoryManager>($"Game/Players/Player {i}/Character"))];
        Array.ForEach(both, static one => one.examineObjectBeforeStoreEnabled = true);
        foreach (inventoryManager one in both)
        {
            // Both begin to look by a direct call, one after the other, so player 2 is the latest
            // when player 1 confirms.
            one.Get<usingDevicesSystem>()!.useCurrentDevice(two["Bolts/Reach"]);
            two.Run(0.3);
            Assert.True(one.examiningObject);
        }

        both[0].confirmToPickCurrentObjectInExaminingPanel();
        two.Run(0.3);
        // Amounts are summed over the slots, so three for the first and none for the second shows
        // that the thing was neither given to the later one nor doubled.
        Assert.Equal([3, 0], both.Select(static one => one.inventoryList.Sum(static slot => slot.Name == "Bolts" ? slot.amount : 0)));
    }

    /// <summary>Its icon is hidden while somebody looks at it, and back when he walks away.</summary>
    [Fact]
    public void WhoeverLooksAtAThingAndWalksAwayLeavesItAsItWas()
    {
        pickUpObject bolts = game.Get<pickUpObject>("Bolts");
        bolts.canBeExamined = true;
        Stand(0f, -3.6f);
        // There are two ways to leave, walking off and cancelling. Each must free both the pickup
        // and its device, or the next press would find it still in use.
        foreach (Action leave in new Action[] { () => Stand(0f, -9f), bolts.cancelPickObject })
        {
            Stand(0f, -3.6f);
            game.Tap(KeyCode.E);
            game.Run(0.2);
            Assert.True(bolts.examiningObject);
            leave();
            Assert.False(bolts.examiningObject);
            Assert.False(bolts.Object.GetInChildren<electronicDevice>()!.usingDevice);
        }

        // After both ways of leaving, the thing works as at first: one press looks at it and the
        // next takes it.
        game.Tap(KeyCode.E);
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.Run(0.2);
        Assert.Equal(3, Count("Bolts"));
    }

    [Fact]
    public void LinesAboutWhatWasTakenLeaveOneByOne()
    {
        pickUpsScreenInfo screen = game.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character");
        game.Frames(2);
        Transform lines = screen.originalText!.Transform.Parent!;
        // The list has children before any line is added, so the lines are counted as the
        // difference from this number.
        int none = lines.ChildCount;
        for (int i = 0; i < 3; i++)
        {
            screen.recieveInfo($"Line {i}");
        }

        List<int> left = [];
        for (int i = 0; i < 4; i++)
        {
            // The first look comes after half a line's time and the others a full one later, at
            // about 0.5, 1.5, 2.5 and 3.5 times the duration. That is well between two departures,
            // so the counts are 3, 2, 1 and 0.
            game.Run(i == 0 ? screen.durationTimerPerText / 2f : screen.durationTimerPerText + 0.02);
            left.Add(lines.ChildCount - none);
        }

        Assert.Equal([3, 2, 1, 0], left);
    }

    /// <summary>Whoever empties a counter of weapons has the last line before him for no longer than he needs to read them.</summary>
    [Fact]
    public void ManyLinesLeaveFaster()
    {
        pickUpsScreenInfo screen = game.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character");
        game.Frames(2);
        Transform lines = screen.originalText!.Transform.Parent!;
        int none = lines.ChildCount;
        for (int i = 0; i < 10; i++)
        {
            screen.recieveInfo($"Line {i}");
        }

        // At one line per duration, ten lines would need ten of them. Here all must be gone after
        // five.
        game.Run(screen.durationTimerPerText * 5f);
        Assert.Equal(none, lines.ChildCount);
    }

    [Fact]
    public void MoreOfTheSameGetsNoLineOfItsOwn()
    {
        pickUpsScreenInfo screen = game.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character");
        game.Frames(2);
        foreach (string info in new[] { "Bolts", "Key", "Bolts x 3", "Bolts", "Nuts x 3 taken", "Nuts x 3 taken", "Nuts taken" })
        {
            screen.recieveInfo(info);
        }

        // An entry without a number counts as one: 1 + 3 + 1 bolts make 5, although the key came
        // between them, and 3 + 3 + 1 nuts make 7. The number goes before "taken", and the rows
        // keep the order of their first entry.
        Assert.Equal(["Bolts x 5", "Key", "Nuts x 7 taken"], Lines);
    }

    /// <summary>They would lie over what he looks at, and he would miss them.</summary>
    [Fact]
    public void LinesAboutWhatWasTakenWaitWhileSomethingIsBeforeTheEyes()
    {
        pickUpsScreenInfo screen = game.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character");
        game.Frames(2);
        screen.recieveInfo("Key");
        menuPause player = game.Get<menuPause>("Game/Players/Player 1/HUD");
        // The screen component itself is the holder, and the same one must be given to letGo
        // below.
        player.hold(screen, claims.overlays);
        int before = screen.lines!.ChildCount;
        game.Run(screen.durationTimerPerText * 3f);
        Element place = screen.lines.Object.Get<Element>()!;
        // Three durations have passed and the line is still there, merely invisible, so its time
        // has stood still.
        Assert.Equal((before, 0f), (screen.lines.ChildCount, place.Opacity));
        player.letGo(screen);
        Assert.Equal(1f, place.Opacity);
        // Once he looks up, the line gets a full duration of its own and then leaves.
        game.Run(screen.durationTimerPerText + 0.1f);
        Assert.Equal(before - 1, screen.lines.ChildCount);
    }

    /// <summary>They stand beside the cross, where the enemy is.</summary>
    [Fact]
    public void LinesAboutWhatWasTakenLeaveTheSightToWhoeverAims()
    {
        using TestGame ground = TestGame.Load("training-ground");
        ground.Run(0.5);
        playerWeaponsManager weapons = ground.Get<playerWeaponsManager>($"{Player}/Character");
        weapons.pickWeapon("Pistol");
        ground.Run(2);
        pickUpsScreenInfo screen = ground.Get<pickUpsScreenInfo>($"{Player}/Character");
        // With a minute for each line, it can't leave by itself during the test, so only aiming
        // can make it vanish.
        screen.durationTimerPerText = 60f;
        screen.recieveInfo("Key");
        Element place = screen.lines!.Object.Get<Element>()!;
        Assert.Equal(1f, place.Opacity);
        ground.Scene.Input.Press(KeyCode.Mouse1);
        ground.RunUntil(weapons.isAimingWeapons, 2);
        ground.Frames(2);
        Assert.Equal(0f, place.Opacity);
        ground.Scene.Input.Release(KeyCode.Mouse1);
        // Releasing the button brings the line back. The wait is the last step, so the test leans
        // on it to fail if that takes longer than two seconds.
        ground.RunUntil(() => place.Opacity == 1f, 2);
    }

    [Fact]
    public void AMedkitHealsWhoIsHurtWhereHeStands()
    {
        Stand(0f, -8f);
        SceneObject medkit = game.Scene.Copy(game.Scene.Templates.Find("health-pickup")!, new Vector3(0f, 0f, -8f), Quaternion.Identity);
        game.Run(1);
        Assert.True(medkit.IsAlive());
        health player = game.Get<health>($"{Player}/Character");
        // He is hurt while already standing on the medkit, so it must notice the change and not
        // only his arrival.
        player.takeHealth(20f);
        game.Run(1.5);
        Assert.False(medkit.IsAlive());
        // The harm leaves him at 80, so more than 81 means that he was healed.
        Assert.True(player.healthAmount > 81f);
    }

    /// <summary>What chance put into it, and what was taken out.</summary>
    [Fact]
    public void ALoadedChestOfSurprisesHoldsWhatItHeld()
    {
        chestSystem chest = game.Get<chestSystem>("Chest");
        chest.randomContent = true;
        // The limits are made wide, so that contents drawn anew would hardly match the saved ones
        // by luck.
        foreach (chestContent.chestPickUpTypeElementInfo content in chest.chestPickUpList.SelectMany(
            static kind => kind.chestPickUpTypeList))
        {
            (content.amountLimits, content.quantityLimits) = (new Vector2(2f, 6f), new Vector2(1f, 90f));
        }

        game.Run(0.2);
        chest.activateDevice();
        game.Run(0.5);
        // One thing is taken out before saving, so the loaded chest must also remember what is
        // gone.
        Inside()[0].Object.Destroy();
        game.Frames(2);
        int[] left = [.. Inside().Select(static thing => thing.amount)];
        var kept = new savedValues();
        ((ISavedProgress)chest).write(kept);
        using var loaded = TestGame.Load("pickups");
        chestSystem same = loaded.Get<chestSystem>("Chest");
        (same.randomContent, same.chestPickUpList) = (true, chest.chestPickUpList);
        ((ISavedProgress)same).GoOn(kept);
        // Nobody opens the loaded chest. The things must be back in it, with the same amounts in
        // the same order, just from the saved values.
        loaded.Run(0.5);
        List<pickUpObject> things = [];
        loaded["Chest/Contents"].GetInChildren(things);
        Assert.Equal(left, things.Select(static thing => thing.amount));
    }

    [Fact]
    public void ChancePutsNothingEmptyIntoAChest()
    {
        chestSystem chest = game.Get<chestSystem>("Chest");
        chest.randomContent = true;
        foreach (chestContent.chestPickUpTypeElementInfo content in chest.chestPickUpList.SelectMany(
            static kind => kind.chestPickUpTypeList))
        {
            (content.amountLimits, content.quantityLimits) = (new Vector2(2f, 2f), new Vector2(0f, 1f));
        }

        game.Run(0.2);
        chest.activateDevice();
        game.Run(0.5);
        // A quantity drawn between 0 and 1 could come out as nothing, but a thing in the chest
        // must hold at least one.
        Assert.All(Inside(), static thing => Assert.Equal(1, thing.amount));
    }

    /// <summary>On its lid, and it still opens; whoever then stands in it gets out again.</summary>
    [Fact]
    public void AClosedChestCarriesWhoeverLandsOnIt()
    {
        Transform chest = game["Chest"].Transform;
        game[$"{Player}/Character"].Transform.Position = chest.Position + (1.5f * Vector3.Up);
        game.Run(1.5);
        // He fell from 1.5 metres above the chest and must come to rest on the lid, about half a
        // metre up, not on the floor inside it.
        Assert.InRange(game[$"{Player}/Character"].Transform.Position.Y - chest.Position.Y, 0.5f, 0.65f);
        Assert.True(game.Get<playerController>($"{Player}/Character").playerOnGround);
        game.Tap(KeyCode.E);
        game.Run(2);
        Assert.True(game.Get<chestSystem>("Chest").opened);
        game.Hold(1, KeyCode.W);
        // Height is taken out, so only his distance along the floor counts: standing on top or
        // inside would give less than 0.8.
        Assert.True((game[$"{Player}/Character"].Transform.Position - chest.Position).OnPlane(Vector3.Up).Length() > 0.8f);
    }

    [Fact]
    public void WhoeverLandsInAnOpenChestWalksOn()
    {
        Transform chest = game["Chest"].Transform;
        Transform character = game[$"{Player}/Character"].Transform;
        game.Run(0.1);
        game.Get<chestSystem>("Chest").activateDevice();
        game.Run(1);
        character.Position = chest.Position + (1.5f * Vector3.Up);
        game.Run(1.5);
        // The things are taken from inside the chest before he walks, so this also checks that the
        // key reaches them from there.
        game.Hold(0.7, KeyCode.E);
        game.RunUntil(() => Inside().Count == 0, 2);
        game.Hold(1, KeyCode.W);
        Assert.True((character.Position - chest.Position).OnPlane(Vector3.Up).Length() > 0.8f);
    }

    [Fact]
    public void ALockedChestOpensOnceItIsUnlocked()
    {
        chestSystem chest = game.Get<chestSystem>("Chest");
        chest.setLockedState(true);
        Stand(0f, 1.35f);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        // A press on a locked chest does nothing, and it mustn't spoil the press that comes after
        // unlocking.
        Assert.False(chest.opened);
        chest.unlockChest();
        game.Run(0.2);
        game.Tap(KeyCode.E);
        Assert.True(chest.opened);
    }

    /// <summary>First aid has no prompt: it waits in the chest for somebody who is hurt.</summary>
    [Fact]
    public void TheKeyOpensTheStrongboxAndFirstAidInItHeals()
    {
        chestSystem chest = game.Get<chestSystem>("Strongbox");
        Stand(2.5f, 1.35f);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.False(chest.opened);

        Inventory.tryToPickUpObjectByName("Key");
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(chest.opened);
        // Opening uses up the key, so it is gone from the bag.
        Assert.Equal(0, Count("Key"));
        // Both things still lie there, because he isn't hurt and first aid isn't taken by someone
        // at full health.
        Assert.Equal(2, game["Strongbox/Contents"].Transform.ChildCount);

        // He is hurt at a distance, so that it is his return to the open strongbox that heals him.
        Stand(2.5f, -2f);
        health player = game.Get<health>($"{Player}/Character");
        player.takeHealth(20f);
        Stand(2.5f, 1.35f);
        Assert.Equal(100f, player.healthAmount);
    }

    [Fact]
    public void WhatAnEnemyCarriedLiesWhereHeFell()
    {
        game.Run(0.2);
        game.Get<health>("Miser").killByButton();
        game.Run(1);
        // The coins must lie free among the scene's roots, as one pickup of 12, and near where he
        // stood.
        Assert.Contains(game.Scene.Roots, thing => thing.Get<inventoryObject>()?.inventoryObjectInfo is { Name: "Coins", amount: 12 }
            && Vector3.Distance(thing.Transform.Position, new Vector3(-2.5f, 0f, 3f)) < 2f);
    }

    [Fact]
    public void RoundsAreOnlyForWhoOwnsTheirWeapon()
    {
        Stand(8f, -6f);
        SceneObject rounds = game.Scene.Copy(game.Scene.Templates.Find("ammo-pickup")!, new Vector3(8f, 0.1f, -6f), Quaternion.Identity);
        game.Run(1);
        // The rounds lie at his feet for a second, but he has no weapon for them, so they stay.
        Assert.True(rounds.IsAlive());
    }

    [Fact]
    public void TheMachineGivesABatteryAtEachPress()
    {
        Stand(5f, 3.2f);
        for (int i = 1; i <= 2; i++)
        {
            game.Tap(KeyCode.E);
            game.Run(0.6);
            List<pickUpObject> things = [];
            game.Scene.FindAll(things);
            // Either name is accepted for a battery. The distance to the outlet then leaves out
            // those that lie elsewhere in the level.
            things.RemoveAll(thing => thing.Object.Name != "dropped-battery" && thing.Object.Name != "Battery");
            Assert.Equal(
                i, things.Count(thing => Vector3.Distance(thing.Transform.Position, game["Machine/Out"].Transform.Position) < 1.2f));
        }
    }

    [Fact]
    public void ABarrelScattersItsCoinsAfterTwoSeconds()
    {
        Stand(-5f, -0.9f);
        game.Tap(KeyCode.E);
        game.Run(1.8);
        // The one pickup counted is in the level from the start. The barrel adds three more
        // between 1.8 and 2.2 seconds after the press.
        Assert.Equal(1, Coins());
        game.Run(0.4);
        Assert.Equal(4, Coins());
        Assert.Null(game.Scene.FindPath("Barrel"));

        int Coins()
        {
            List<pickUpObject> found = [];
            game.Scene.FindAll(found);
            return found.Count(pickup => pickup.Object.Get<inventoryObject>()?.inventoryObjectInfo.Name == "Coins");
        }
    }

    [Fact]
    public void ATiltedSpoutScattersToItsSide()
    {
        SceneObject spout = game["Barrel"];
        // A turn of -90 degrees about z lays the spout on its side, so that its upward direction
        // points along positive x.
        spout.Transform.SetPose(new Vector3(-5f, 3f, -8f), Rotation.Euler(0f, 0f, -90f));
        dropPickUpSystem content = spout.Get<dropPickUpSystem>()!;
        (content.dropDelay, content.extraForceToPickup) = (0f, 6f);
        game.Run(0.1);
        List<pickUpObject> before = [];
        game.Scene.FindAll(before);
        content.createDropPickUpObjects();
        game.Run(0.1);
        List<pickUpObject> coins = [];
        game.Scene.FindAll(coins);
        // The level has pickups of its own, so those present before the call are taken out and
        // only the new ones remain.
        coins.RemoveAll(before.Contains);
        Assert.Equal(3, coins.Count);
        // Sideways speed must exceed 2 and be more than twice the upward speed. Coins thrown
        // straight up, as from an upright barrel, would fail.
        Assert.All(coins, static coin => Assert.True(
            coin.Get<Rigidbody>()!.Velocity is { X: > 2f } way && way.X > way.Y * 2f, $"{coin.Get<Rigidbody>()!.Velocity}"));
    }

    [Fact]
    public void AnIconShowsOverWhatCanBeSeen()
    {
        Stand(5f, -3f);
        Assert.False(IconOf("Coins").IsActive);
        // Only the wall is removed and he stands where he stood, so the icon must have been hidden
        // by the blocked sight and not by the distance.
        game["Low wall"].Destroy();
        Stand(5f, -3f);
        Assert.True(IconOf("Coins").IsActive);
        // Fifteen metres further back the sight is still free, but the coins are too far away for
        // an icon.
        Stand(5f, -18f);
        Assert.False(IconOf("Coins").IsActive);
    }

    /// <summary>The sign of a medkit doesn't lie over his legs.</summary>
    [Fact]
    public void AnIconKeepsBesideTheOwnFigure()
    {
        game["Low wall"].Destroy();
        Stand(5f, -3f);
        playerCamera rig = game.Scene.Find<playerCamera>()!;
        Transform eye = rig.mainCamera!.Transform, body = game[$"{Player}/Character"].Transform;
        // The coins go one metre behind him as seen from the camera, level with his feet, where an
        // icon drawn at its plain place would lie over his figure.
        game["Coins"].Transform.Position = body.Position + ((body.Position - eye.Position) with { Y = 0f }).Normalized();
        game.Run(0.1);
        Element icon = IconOf("Coins").Get<Element>()!;
        Vector2 canvas = game.Scene.Find<menuPause>()!.getMainCanvasSizeDelta();
        float middle = overlayPoint.Of(body.Position, rig.mainCamera, canvas).Offset.X;
        Assert.True(IconOf("Coins").IsActive);
        // The icon's distance from his own place on the canvas must be more than its width, to
        // whichever side it moved.
        Assert.True(MathF.Abs(icon.Offset.X - middle) > icon.ActualSize.X, $"The icon is at {icon.Offset}, he at {middle}");
    }

    /// <summary>An empty frame would hang beside it.</summary>
    [Fact]
    public void APickupWithoutAPictureHasNoIcon()
    {
        game.Run(0.2);
        Transform icons = game[$"{Player}/HUD/Pickup Icons"].Transform;
        int before = icons.ChildList.Count;
        game.Scene.Copy(game.Scene.Templates.Find("power-pickup")!, new Vector3(5f, 0f, -6f), Quaternion.Identity);
        game.Scene.Copy(game.Scene.Templates.Find("health-pickup")!, new Vector3(6f, 0f, -6f), Quaternion.Identity);
        game.Run(0.2);
        // Two pickups were added but only one icon, because the power pickup has no picture to
        // show.
        Assert.Equal(before + 1, icons.ChildList.Count);
    }

    /// <summary>Its trigger is one of its parts.</summary>
    [Fact]
    public void AThingForTheBagCanBeTakenByWalkingOverIt()
    {
        game.Run(0.2);
        SceneObject coins = game.Scene.Copy(game.Scene.Templates.Find("dropped-coins")!, new Vector3(-8f, 0.1f, -6f), Quaternion.Identity);
        // The way of taking is changed while he is still elsewhere, so that his arrival is what
        // sets it off.
        coins.Get<pickUpObject>()!.pickUpOption = pickUpObject.pickUpMode.trigger;
        Stand(-8f, -6f);
        game.Run(1);
        Assert.False(coins.IsAlive());
        Assert.Contains(Inventory.inventoryList, static slot => slot is { Name: "Coins", amount: 1 });
    }

    /// <summary>
    /// Finds the icon by the object it points to. Single throws if there is none or more than one,
    /// so this also checks that the thing has exactly one icon, shown or hidden.
    /// </summary>
    private SceneObject IconOf(string name) => game[$"{Player}/HUD/Pickup Icons"].Transform.ChildList
        .Select(icon => icon.Object).Single(icon => icon.Get<pickUpIcon>()!.pickUpElementInfo.target == game[name]);

    /// <summary>
    /// Reads the chest anew at each call, so what was taken or destroyed since is no longer in the
    /// list.
    /// </summary>
    private List<pickUpObject> Inside()
    {
        List<pickUpObject> things = [];
        game["Chest/Contents"].GetInChildren(things);
        return things;
    }

    /// <summary>
    /// Sums over the slots, since one kind of thing may fill several. It gives 0 when no slot has
    /// the name.
    /// </summary>
    private int Count(string name) => Inventory.inventoryList.Where(slot => slot.Name == name).Sum(slot => slot.amount);

    /// <summary>
    /// Lets the level run for a moment before he is moved, then gives prompts, triggers and icons
    /// half a second to follow. He is set down on the floor without walking, so nothing between the
    /// two places stops him.
    /// </summary>
    private void Stand(float x, float z)
    {
        game.Run(0.1);
        game[$"{Player}/Character"].Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.5);
    }
}
