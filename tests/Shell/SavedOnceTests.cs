/*
 * Brings about a lasting effect in a small game, saves and loads it, and checks that the effect is
 * still there and did not happen twice. A test builds its level from object text or loads a named
 * one, runs it so that its start is over, sets off a trigger, a death, a riddle or a pickup, and
 * then compares the state before and after loading. Gifts are mostly measured in dropped coins,
 * which CountCoins finds in the scene, and switched things by a lamp. Components are fetched from
 * the game again after a load, because a reference taken earlier belongs to the scene before it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Loading a game gives nothing a second time, and takes nothing away.</summary>
public sealed class SavedOnceTests
{
    /// <summary>
    /// Lookups from the tests go by this path with "Player 1", while event targets inside the level
    /// texts are written with "Player", so the two spellings are not interchangeable by search and
    /// replace.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// A piece of an object list, with a comma at its end so that more objects can follow. The
    /// player starts at z = -6. A zone at the origin that is 3 deep reaches from z = -1.5 to 1.5,
    /// so he begins outside it and has to be moved in.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Whatever sets the machine off, and however often somebody loads.</summary>
    [Theory]
    [InlineData("\"triggerEventAtStart\": true, \"dontUseDelay\": true")]
    [InlineData("\"triggerEventAtStart\": true, \"callFunctionEveryTimeTriggered\": true")]
    [InlineData("\"useTagToTrigger\": true, \"tagNeededToTrigger\": \"Player\"")]
    public void AGiftIsGivenOnce(string trigger)
    {
        // With two dollar signs only double braces are filled in, and single braces stay part of
        // the level text. The trigger box reaches from z = -7.5 to -4.5, so the player at z = -6
        // stands in it from the beginning; the case that goes by tag needs that.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Lamp", "active": false, "Light": {} },
            {
              "name": "Trigger", "position": [0, 1, -6], "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              "eventTriggerSystem": { {{trigger}}, "eventList": [{ "useEventFunction": true, "eventFunction": [["Machine", "getObject"], ["Lamp", "setActive", true]] }] },
            },
            """);
        game.Run(1);
        // The first round checks before anything was loaded, the others after one and two loads. A
        // load that fired the event again would show as a second coin, one that forgot it as a
        // dark lamp.
        for (int round = 0; round < 3; round++)
        {
            Assert.Equal(1, CountCoins(game));
            Assert.True(game["Lamp"].IsActive);
            game.SaveAndLoad();
            game.Run(1);
        }
    }

    /// <summary>
    /// He stands where he stood, in a zone that acts each time: it gives nothing more, and the lamp that it turned round stays so, also
    /// where a lever woke the zone round him. When he really comes again, it acts again.
    /// </summary>
    [Theory]
    [InlineData("\"TriggerEvents\": { \"onlyTag\": \"Player\", \"entered\": CALLS }")]
    [InlineData("\"TriggerEvents\": { \"onlyTag\": \"Player\", \"entered\": CALLS }", true)]
    [InlineData("""
        "eventTriggerSystem": {
          "useTagToTrigger": true, "tagNeededToTrigger": "Player", "callFunctionEveryTimeTriggered": true,
          "eventList": [{ "useEventFunction": true, "eventFunction": CALLS }],
        }
        """)]
    [InlineData("\"checkCollisionType\": { \"onTriggerEnter\": true, \"useEvents\": true, \"objectToCollide\": \"Game/Players/Player/Character\", \"onTriggerEnterEvent\": CALLS }")]
    public void WhoeverIsSavedInAZoneHasComeOnce(string trigger, bool isWokenLater = false)
    {
        // The second call turns the lamp round instead of switching it on, so a repeated event is
        // visible there too: twice would leave it off. The text takes the place of CALLS in the
        // trigger of each case.
        const string Calls = """[["Machine", "getObject"], ["Hand", "changeActiveState"]]""";
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Lamp", "active": false, "Light": {} }, { "name": "Hand", "setGameObjectActiveState": { "objectToActive": "Lamp" } },
            { "name": "Lever", "TriggerEvents": { "entered": ["Zone", "setActive", true] } },
            {
              "name": "Zone", "active": {{(isWokenLater ? "false" : "true")}}, "position": [0, 1, 0],
              "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] }, {{trigger.Replace("CALLS", Calls, StringComparison.Ordinal)}},
            },
            """);
        game.Run(0.3);
        // Puts him in the middle of the zone, which is still switched off in the case that wakes
        // it later.
        game[Character].Transform.Position = Vector3.Zero;
        game.Run(0.3);
        // Switches the zone on round him for that case. In the others it is on already, and the
        // count of one coin below shows that this adds no second visit.
        game.Get<TriggerEvents>("Lever").Entered.Raise(game.Get<Collider>(Character));
        game.Run(0.5);
        for (int round = 0; round < 3; round++)
        {
            Assert.Equal((1, true), (CountCoins(game), game["Lamp"].IsActive));
            // The second round saves through a checkpoint and the others the ordinary way, so both
            // ways have to remember who stands in the zone.
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(0.5);
        }

        // At z = -6 he is well outside the zone, which ends at z = -1.5. The run that follows
        // gives the zone time to notice that he left; without it, his return would not count as a
        // new visit.
        game[Character].Transform.Position = new Vector3(0f, 0f, -6f);
        game.Run(0.3);
        game[Character].Transform.Position = Vector3.Zero;
        game.Run(0.5);
        // The second true visit adds one coin to the first and turns the lamp off again. This also
        // proves that the zone was not simply dead after loading.
        Assert.Equal((2, false), (CountCoins(game), game["Lamp"].IsActive));
    }

    /// <summary>
    /// Neither those that a lever switched off nor one that did so itself. Whoever stands there when they are on again comes anew.
    /// </summary>
    [Fact]
    public void ZonesThatAreOffGiveNothingToWhoeverIsSavedInThem()
    {
        // All four zones share this place and size, so one step to the origin enters them
        // together. Whatever differs in the result comes from the component that watches, not from
        // where it lies.
        const string Zone = "\"position\": [0, 1, 0], \"BoxCollider\": { \"isTrigger\": true, \"size\": [3, 2, 3] }", Gift = "[\"Machine\", \"getObject\"]";
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Lever", "TriggerEvents": { "entered": ["Zones", "setActive", true], "left": ["Zones", "setActive", false] } },
            {
              "name": "Zones",
              "children": [
                { "name": "Once", {{Zone}}, "TriggerEvents": { "onlyTag": "Player", "entered": [{{Gift}}, ["Zones/Once", "setActive", false]] } },
                { {{Zone}}, "TriggerEvents": { "onlyTag": "Player", "entered": {{Gift}} } },
                { {{Zone}}, "checkCollisionType": { "onTriggerEnter": true, "useEvents": true, "objectToCollide": "Game/Players/Player/Character", "onTriggerEnterEvent": {{Gift}} } },
                {
                  {{Zone}},
                  "eventTriggerSystem": {
                    "useTagToTrigger": true, "tagNeededToTrigger": "Player", "callFunctionEveryTimeTriggered": true,
                    "eventList": [{ "useEventFunction": true, "eventFunction": {{Gift}} }],
                  },
                },
              ],
            },
            """);
        game.Run(0.3);
        game[Character].Transform.Position = Vector3.Zero;
        game.Run(0.5);
        // Switches off the parent, and the three zones that are still on go off with it. The one
        // called Once had already switched off itself.
        game.Get<TriggerEvents>("Lever").Left.Raise(game.Get<Collider>(Character));
        game.Run(0.3);
        for (int round = 0; round < 3; round++)
        {
            // One coin for each of the four zones. He still stands in them while the game is saved
            // and loaded, but as they are off, the number must not grow.
            Assert.Equal(4, CountCoins(game));
            game.SaveAndLoad();
            game.Run(0.5);
        }

        game.Get<TriggerEvents>("Lever").Entered.Raise(game.Get<Collider>(Character));
        game.Run(0.5);
        // Four from before and three new ones. Switching the parent on wakes only the children
        // that are on themselves; Once keeps its own state of being off, also over the loads, and
        // gives nothing.
        Assert.Equal(7, CountCoins(game));
    }

    /// <summary>Whatever destroyed the cart: an event of the level, or somebody who broke it.</summary>
    [Theory]
    [InlineData("destroy")]
    [InlineData("destroyObjectInTime")]
    public void WhatHungOnSomethingThatIsGoneIsGoneWithIt(string end)
    {
        // Rope hangs both things on the cart, and Knife, which names no parent, takes the flag off
        // again. The cart does not go at the start, and its timer of 0.1 seconds matters for the
        // end that takes time.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Cart", "position": [4, 0, 0], "destroyGameObject": { "destroyObjectAtStart": false, "timer": 0.1 } },
            { "name": "Bell", "position": [4, 1, 0] }, { "name": "Flag", "position": [4, 2, 0] },
            { "name": "Rope", "setObjectParentSystem": { "parentTransform": "Cart", "childList": ["Bell", "Flag"] } },
            { "name": "Knife", "setObjectParentSystem": { "childList": ["Flag"] } },
            { "name": "Lever", "TriggerEvents": { "entered": [["Rope", "setObjectsParent"], ["Knife", "setObjectsParent"]], "left": ["Cart", "{{end}}"] } },
            """);
        game.Run(0.3);
        // The two calls run in the order of the list, Rope before Knife. The other way round the
        // flag would end up on the cart and be destroyed with it.
        game.Get<TriggerEvents>("Lever").Entered.Raise(game.Get<Collider>(Character));
        // The cart is turned before the bell gets its angle in the world. The bell's local angle
        // is then 30 - 90 = -60, that is 300 degrees.
        game["Cart"].Transform.Rotation = Rotation.Euler(0f, 90f, 0f);
        game["Cart/Bell"].Transform.EulerAngles = new Vector3(0f, 30f, 0f);
        game.SaveAndLoad();
        // Asks for the local angle, which comes out as 300 only if the bell hangs on the cart
        // again and both have kept their turns. A bell that came back loose would not be found at
        // this path at all.
        Assert.Equal(300f, game["Cart/Bell"].Transform.LocalEulerAngles.Y, 0.1f);
        game.Get<TriggerEvents>("Lever").Left.Raise(game.Get<Collider>(Character));
        game.Run(0.5);
        for (int round = 0; round < 3; round++)
        {
            // The bell is looked for at the top level, where the level text puts it. A load that
            // only remembered the end of the cart would bring the bell back there.
            Assert.Equal((null, null), (game.Scene.FindPath("Cart"), game.Scene.FindPath("Bell")));
            // The flag had been taken off in time, so it has to outlive the cart. This keeps a
            // load from passing by clearing away too much.
            Assert.NotNull(game.Scene.FindPath("Flag"));
            game.SaveAndLoad();
            game.Run(0.3);
        }
    }

    /// <summary>He walks into three zones at once, and one of them saves the game: the events of another are still to come.</summary>
    [Fact]
    public void WhatFollowsASaveInTheSameMomentStillHappens()
    {
        const string Zone = "\"position\": [0, 1, 0], \"BoxCollider\": { \"isTrigger\": true, \"size\": [3, 2, 3] }, \"TriggerEvents\":";
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} }, { "name": "Second lamp", "active": false, "Light": {} },
            { "name": "Before", {{Zone}} { "onlyTag": "Player", "entered": ["Lamp", "setActive", true] } },
            { "name": "Checkpoint", {{Zone}} { "onlyTag": "Player" } },
            { "name": "Behind", {{Zone}} { "onlyTag": "Player", "entered": ["Second lamp", "setActive", true] } },
            """);
        game.Run(0.3);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        int lit = 0;
        // Saves from inside the event, while the same step into the zones is still being dealt
        // with. The lamps are counted first, so the test knows what had happened at the moment of
        // saving.
        game.Get<TriggerEvents>("Checkpoint").Entered.Add(_ =>
        {
            lit = (game["Lamp"].IsActive ? 1 : 0) + (game["Second lamp"].IsActive ? 1 : 0);
            menu.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        });
        game[Character].Transform.Position = Vector3.Zero;
        game.RunUntil(() => game["Lamp"].IsActive && game["Second lamp"].IsActive);
        // Exactly one lamp was lit, so the save really fell between the events of the two other
        // zones. With 0 or 2 the rest of the test would prove nothing about events still to come.
        Assert.Equal(1, lit);
        // Goes back to the save made in the middle. There one lamp was on and the other still
        // dark, so that one can only be lit afterwards by its own event coming late.
        menu.reloadLastCheckpoint();
        game.Run(0.5);
        Assert.True(game["Lamp"].IsActive && game["Second lamp"].IsActive);
    }

    /// <summary>The dead and the solved tell of themselves again, too: for the lamp, not for the machine.</summary>
    [Fact]
    public void WhatADeathOrARiddleGaveIsGivenOnce()
    {
        // The dummy's death leads to the machine and the lamp, and the solved stones lead to the
        // barrel. Each way gives one pile of coins, so both can be checked with one count.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Barrel", "position": [-4, 0.5, 0], "dropPickUpSystem": { "dropPickUpList": [{ "typeIndex": 0, "dropPickUpTypeList": [{ "name": "Coins", "nameIndex": 3, "amount": 1, "quantity": 1 }] }] } },
            { "name": "Lamp", "active": false, "Light": {} },
            { "template": "dummy", "name": "Dummy", "position": [0, 0, 8], "health": { "deadFuncionCall": { "+": [["Machine", "getObject"], ["Lamp", "setActive", true]] } } },
            { "template": "stones-in-order", "name": "Stones", "position": [0, 0, 2], "pressObjectsInOrderSystem": { "allPositionsPressedEvent": ["Barrel", "createDropPickUpObjects"] } },
            """);
        game.Run(0.3);
        game.Get<health>("Dummy").killByButton();
        // The riddle is switched on before its stones are pressed. They are then pressed in the
        // order A, B, C, which solves it.
        game.Get<pressObjectsInOrderSystem>("Stones").setUsingPressedObjectSystemState(true);
        Array.ForEach(["A", "B", "C"], game.Get<pressObjectsInOrderSystem>("Stones").checkPressedPosition);
        game.Run(1);
        for (int round = 0; round < 3; round++)
        {
            // One pile from the machine and one from the barrel. More would mean that a death or a
            // solution told again after loading had reached the giver too.
            Assert.Equal(2, CountCoins(game));
            // These are the effects that may be repeated without harm: switching on what is
            // already on changes nothing, so they have to be right after every load.
            Assert.True(game["Lamp"].IsActive && game["Stones/C/Light"].IsActive);
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(1);
        }
    }

    /// <summary>What was still to come when the game was saved comes, and what had come doesn't again.</summary>
    [Fact]
    public void AChainOfEventsGoesOnWhereItWas()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            {
              "name": "Chain",
              "eventTriggerSystem": {
                "triggerEventAtStart": true,
                "eventList": [
                  { "secondsDelay": 0.5, "useEventFunction": true, "eventFunction": ["Machine", "getObject"] },
                  { "secondsDelay": 2, "useEventFunction": true, "eventFunction": ["Machine", "getObject"] },
                ],
              },
            },
            """);
        // After one second the first entry, due at 0.5, has fired and the second has not. The save
        // falls into the gap between them.
        game.Run(1);
        game.SaveAndLoad();
        Assert.Equal(1, CountCoins(game));
        // Together with the second before the save this makes 3.5 seconds, more than both delays
        // added up (2.5). The second coin must be there by then; a chain begun anew would have
        // given a third.
        game.Run(2.5);
        Assert.Equal(2, CountCoins(game));
    }

    /// <summary>Also where the way from the riddle to the gift takes its time: over a chain that can fire again, and over a lock.</summary>
    [Fact]
    public void WhatComesAMomentAfterARiddleIsGivenOnce()
    {
        // The solved stones start two ways at once. The chain gives a coin and lights the lamp
        // after 0.4 seconds and gives another coin 2 seconds later, and the door gives one when it
        // is unlocked, which makes three in all.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Lamp", "active": false, "Light": {} },
            {
              "name": "Chain",
              "eventTriggerSystem": {
                "triggeredByButton": true, "callFunctionEveryTimeTriggered": true,
                "eventList": [
                  { "secondsDelay": 0.4, "useEventFunction": true, "eventFunction": [["Machine", "getObject"], ["Lamp", "setActive", true]] },
                  { "secondsDelay": 2, "useEventFunction": true, "eventFunction": ["Machine", "getObject"] },
                ],
              },
            },
            {
              "template": "door", "name": "Door", "position": [-4, 0, 0],
              "doorSystem": { "locked": true, "openDoorWhenUnlocked": true, "useEventOnLockDoor": true, "eventOnLockDoor": ["Machine", "getObject"] },
            },
            {
              "template": "stones-in-order", "name": "Stones", "position": [0, 0, 2],
              "pressObjectsInOrderSystem": { "allPositionsPressedEvent": [["Chain", "activateEvent"], ["Door", "unlockDoor"]] },
            },
            """);
        game.Run(0.3);
        game.Get<pressObjectsInOrderSystem>("Stones").setUsingPressedObjectSystemState(true);
        Array.ForEach(["A", "B", "C"], game.Get<pressObjectsInOrderSystem>("Stones").checkPressedPosition);
        // Waits for the door instead of a fixed time. By then the first entry of the chain and the
        // lock have given their coins, but the last entry is still on its way.
        game.RunUntil(() => game.Get<doorSystem>("Door").isDoorOpened());
        for (int round = 0; round < 3; round++)
        {
            // The chain was in the middle of it when the game was saved first.
            Assert.Equal(round == 0 ? 2 : 3, CountCoins(game));
            game.SaveAndLoad();
            // Checked directly after the load, with no time run, so lamp and door must come back
            // as they were and not only get there later.
            Assert.True(game["Lamp"].IsActive && game.Get<doorSystem>("Door").isDoorOpened());
            // Longer than the last delay of the chain, so the missing coin comes in the first of
            // these runs. The later runs would give time to a chain that wrongly started again,
            // and the count must stay at three.
            game.Run(3);
        }
    }

    /// <summary>Saved in its middle or long after it.</summary>
    [Theory]
    [InlineData(1.5)]
    [InlineData(8)]
    public void AFilmIsNotShownAgain(double seconds)
    {
        using var game = TestGame.LoadToSave("scripted-shot");
        // Places him a little below and in front of the lever's handle, within reach, so that the
        // key press below works it and starts the film.
        game[Character].Transform.Position = game["Lever/Use"].Transform.Position + new Vector3(0f, -0.6f, -1.1f);
        game.Run(0.4);
        game.Tap(KeyCode.E);
        game.Run(seconds);
        game.SaveAndLoad();
        // Looks ten times over five seconds, first right after the load. A film that began again
        // some moments later would take his movement away and be caught as well.
        for (int i = 0; i < 10; i++)
        {
            Assert.True(game.Get<playerController>(Character).canMove);
            game.Run(0.5);
        }
    }

    /// <summary>Whoever leaves during the film doesn't come back to its last picture.</summary>
    [Theory]
    [InlineData("training-ground", "Film", "Beacon lever")]
    [InlineData("stolen-light", "Yard film", "Lullaby")]
    [InlineData("the-lake", "Last look", "Sluice opens")]
    [InlineData("homeward", "Awakening", "Second lit")]
    public void WhoContinuesAfterLeavingAFilmPlaysOn(string level, string film, string begins)
    {
        using var game = TestGame.LoadToSave(level);
        game.Run(0.5);
        // What starts the film is one kind of component in some levels and another kind in others.
        // The null checks let the same two lines serve all cases: whichever component is there is
        // set off.
        game[begins].Get<simpleEventSystem>()?.activateDevice();
        game[begins].Get<eventTriggerSystem>()?.activateEvent();
        // Waits until the film is really running, and half a second more, so that the save is made
        // during it and not before.
        game.RunUntil(() => game[film].IsActive, atMost: 8);
        game.Run(0.5);
        game.SaveAndLoad();
        game.RunUntil(() => !game[film].IsActive, atMost: 15, what: "the film's end");
        game.Run(0.5);
        // The film's object going off is not enough: the claim that hides the player must be given
        // back too, or he would go on playing unseen.
        Assert.True(game.Get<playerController>(Character).isFree(claims.hidden));
    }

    /// <summary>What its event opened is open, and nobody is led there again.</summary>
    [Fact]
    public void APlaceThatWasReachedIsNoGoalAnyMore()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            { "name": "Lamp", "active": false, "Light": {} },
            {
              "name": "Hill", "position": [0, 0, 8],
              "mapObjectInformation": {
                "typeName": "Objective", "disableWhenPlayerHasReached": true, "triggerRadius": 3,
                "callEventWhenPointReached": true, "pointReachedEvent": [["Machine", "getObject"], ["Lamp", "setActive", true]],
              },
            },
            """);
        game.Run(0.5);
        // The mark has to exist before he gets there. Otherwise finding none after the load would
        // say nothing.
        Assert.NotNull(markRegister.Of(game.Scene).find(game["Hill"]));
        // One metre from the hill and so inside its radius of 3; from his start he was 14 away.
        game[Character].Transform.Position = new Vector3(0f, 0f, 7f);
        game.RunUntil(() => game["Lamp"].IsActive);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            // Asked before any time runs, so the mark must not even be set up for a moment and
            // then taken away.
            Assert.Null(markRegister.Of(game.Scene).find(game["Hill"]));
            game.Run(1);
            Assert.True(game["Lamp"].IsActive);
            Assert.Equal(1, CountCoins(game));
        }
    }

    /// <summary>
    /// Offers more coins than the inventory can hold, so that a rest stays lying, and checks that
    /// loading neither refills the pile nor removes it.
    /// </summary>
    [Fact]
    public void WhoTookAPartOfAStackFindsTheRest()
    {
        using var game = TestGame.LoadToSave("pickups");
        inventoryManager inventory = game.Get<inventoryManager>(Character);
        // Both limits must be on, otherwise the whole pile would fit and no rest would be left to
        // remember.
        inventory.infiniteSlots = false;
        inventory.infiniteAmountPerSlot = false;
        pickUpObject coins = game.Get<pickUpObject>("Coins");
        int limit = inventory.amountPerSlot, slots = inventory.inventoryList.Count;
        // Five more than all slots could take even if they were empty. With 4 slots of 10, for
        // example, that is 45 coins.
        coins.setPickUpAmount((limit * slots) + 5);
        // Tells the pickup who is standing at it; only then does the button press have somebody to
        // give to.
        coins.checkTriggerInfo(game[Character].Get<Collider>()!);
        coins.pickObjectByButton();
        game.Run(1.5);
        int left = game.Get<pickUpObject>("Coins").amount;
        // At least one coin is left and at least one was taken, as the upper end is one below the
        // whole pile. Both are needed for a real rest.
        Assert.InRange(left, 1, (limit * slots) + 4);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            Assert.Equal(left, game.Get<pickUpObject>("Coins").amount);
        }
    }

    /// <summary>A death goes back to the checkpoint that was saved last, with everything that belongs to it.</summary>
    [Fact]
    public void WithTwoSlotsForCheckpointsADeathLosesNothing()
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6], "saveGameSystem": { "checkpointSlotsAmount": 2 } } } },
            """);
        game.Run(0.3);
        // Taken up just before the checkpoint, so the bolts are in the inventory after loading
        // only if that very save is the one that is read, and not an earlier state.
        game.Get<inventoryManager>(Character).tryToPickUpObjectByName("Bolts");
        game.SaveAndLoad(atCheckpoint: true);
        Assert.True(game.Get<inventoryManager>(Character).inventoryList.Exists(static slot => slot is { Name: "Bolts", amount: > 0 }));
    }

    /// <summary>In the middle of a ride on a cable he is no child of his player.</summary>
    [Fact]
    public void TheMissionOfOnePlayerStaysHisWhereverHeHangs()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Carriage", "position": [0, 0, -6] },
            { "name": "Errand", "objectiveEventSystem": { "objectiveInfoList": [{ "name": "Run" }] } },
            """);
        game.Run(0.3);
        // The player is set before the objective starts, so that the mission is his from its first
        // moment.
        game.Get<objectiveEventSystem>("Errand").setCurrentPlayer(game[Character]);
        game.Get<objectiveEventSystem>("Errand").startObjective();
        // Hangs him on the carriage, away from his player, with his place in the world kept.
        // Whoever looked for the mission's owner only among the children of a player would miss
        // him while saving.
        game[Character].Transform.SetParent(game["Carriage"].Transform, keepPose: true);
        game.SaveAndLoad();
        Assert.Equal(game[Character], game.Get<objectiveEventSystem>("Errand").currentPlayer);
    }

    /// <summary>Whatever gives something may save the game in the same moment: a talk, a barrel, a pistol beside a checkpoint.</summary>
    [Fact]
    public void WhatIsOnItsWayArrives()
    {
        // Three gifts that take time: an object given by a talk, coins that a barrel drops a
        // second after it is called, and a pistol picked up from the ground.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "dropped-pistol", "name": "Pistol", "position": [0, 0.2, 6] },
            { "name": "Giver", "getInventoryObjectSystem": { "objectToGiveToplayer": "template:dropped-battery" } },
            { "template": "push-button", "name": "Burst", "position": [8, 0, 0], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": ["Barrel", "createDropPickUpObjects"] } } } },
            {
              "name": "Barrel", "position": [-4, 0.5, 0],
              "dropPickUpSystem": { "dropDelay": 1, "destroyAfterDropping": true, "dropPickUpList": [{ "typeIndex": 0, "dropPickUpTypeList": [{ "name": "Coins", "nameIndex": 3, "amount": 1, "quantity": 1 }] }] },
            },
            """);
        game.Run(2);
        game.Get<getInventoryObjectSystem>("Giver").getCurrentPlayer(game[Character]);
        game.Get<getInventoryObjectSystem>("Giver").giveObjectToPlayer();
        game.Get<simpleSwitch>("Burst/Use").activateDevice();
        pickUpObject pistol = game.Get<pickUpObject>("Pistol");
        pistol.checkTriggerInfo(game[Character].Get<Collider>()!);
        pistol.pickObjectByButton();
        game.Frames(2);
        // Two frames after the press the pistol is not yet his. This makes sure that the first
        // save catches the gifts on their way.
        Assert.False(game.Get<playerWeaponsManager>(Character).checkIfWeaponIsAvailable("Pistol"));
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            // After the first load the pistol lies there again, since he did not have it when the
            // game was saved. In the second round he already owns it, so nothing is asked about
            // the one on the ground.
            Assert.True(round == 1 || game["Pistol"].IsActive);
            if (round == 0)
            {
                game[Character].Transform.Position = game["Pistol"].Transform.Position;
                game.RunUntil(() => game.Get<playerWeaponsManager>(Character).checkIfWeaponIsAvailable("Pistol"));
            }

            // Longer than the barrel's delay of one second, so coins still to come have time to
            // fall, and so has a wrong second portion.
            game.Run(2);
            Assert.Equal(1, CountCoins(game));
            Assert.Null(game.Scene.FindPath("Barrel"));
            // Adds up the amounts over all slots with that name, so a second battery is noticed
            // whether it was stacked on the first or put in a slot of its own.
            Assert.Equal(1, game.Get<inventoryManager>(Character).inventoryList.Where(static slot => slot.Name == "Battery")
                .Sum(static slot => slot.amount));
            Assert.True(game.Get<playerWeaponsManager>(Character).checkIfWeaponIsAvailable("Pistol"));
        }
    }

    /// <summary>
    /// Counts piles lying in the scene, not the coins in them. A pickup counts if an inventory
    /// object among its children is named Coins, and one without such an object is passed over. The
    /// number only stands for gifts given as long as nobody picks them up; the machine stands at x
    /// = 4, beside the zones the player is moved to.
    /// </summary>
    private static int CountCoins(TestGame game)
    {
        List<pickUpObject> all = [];
        game.Scene.FindAll(all);
        return all.Count(static pickup => pickup.Object.GetInChildren<inventoryObject>()?.inventoryObjectInfo.Name == "Coins");
    }

    /// <summary>What nothing else remembers stays destroyed, and its end is told at once.</summary>
    [Fact]
    public void ALockThatWasShotOffStaysOff()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} }, { "name": "Other Lamp", "active": false, "Light": {} },
            {
              "name": "Lock", "position": [0, 1, 6], "solid": { "size": 1 },
              "health": {
                "healthAmount": 10, "deadFuncionCall": ["Lamp", "setActive", true],
                "useExtraDeadFunctions": true, "delayInExtraDeadFunctions": 1, "extraDeadFunctionCall": ["Other Lamp", "setActive", true],
              },
            },
            """);
        game.Run(0.3);
        // Twice the health of the lock, so one hit destroys it. Its second event comes a second
        // later, and the 1.5 seconds after this leave room for it.
        game.Get<health>("Lock").takeHealth(20f);
        game.Run(1.5);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            // No time runs between load and check. The lamp of the delayed event must therefore be
            // on at once as well, without waiting its second again.
            Assert.Equal((true, true, true), (game.Get<health>("Lock").dead, game["Lamp"].IsActive, game["Other Lamp"].IsActive));
        }
    }

    /// <summary>Nobody comes to look at a bell that rang long ago.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ABellIsHeardOnce(int times)
    {
        using TestGame game = TestGame.LoadToSave("noise");
        for (int i = 0; i < times; i++)
        {
            game.Get<simpleSwitch>("Dinner bell/Use").activateDevice();
            // The guard must first have heard the bell and then given up, before it rings again or
            // the game is saved. Otherwise he could have a target for good reason.
            game.RunUntil(() => game.Get<AINavMesh>("Guard").currentTarget != null);
            game.RunUntil(() => game.Get<AINavMesh>("Guard").currentTarget == null, atMost: 60);
        }

        game.SaveAndLoad();
        Assert.Null(game.Get<AINavMesh>("Guard").currentTarget);
        // If the parent object does not exist, the comparison with null is false and the check
        // passes; it fails only if noises are still hanging there.
        Assert.False(game.Scene.FindObject("Noise Mesh Parent")?.Transform.ChildCount > 0);
    }

    /// <summary>Nor what an event destroyed, which is told again.</summary>
    [Theory]
    [InlineData("turret", "health", false)]
    [InlineData("turret", "health", true)]
    [InlineData("breakable-crate", "health", true)]
    [InlineData("explosive-barrel", "health", true)]
    [InlineData("car", "vehicleHUDManager", true)]
    [InlineData("guard", "health", true)]
    public void WhatWasDestroyedMakesNoNoiseInALoadedGame(string template, string body, bool isByEvent)
    {
        using TestGame game = TestGame.FromObjects($$"""
            {{Ground}} { "template": "{{template}}", "name": "Victim", "position": [0, 0.3, 12] },
            {
              "name": "Fate",
              "eventTriggerSystem": {
                "triggeredByButton": true, "eventList": [{ "useEventFunction": true, "eventFunction": ["Victim", "{{body}}.killByButton"] }],
              },
            }
            """);
        // What the level sounds like with nothing happening. These clips are later taken out, so
        // that only the noise of the destruction counts.
        HashSet<string> usual = Listen(game), loud;
        if (isByEvent)
        {
            game.Get<eventTriggerSystem>("Fate").activateEvent();
        }
        else
        {
            // Only the turret comes this way, and it has a health component. The other victims are
            // destroyed through the event, which names the component to call.
            game.Get<health>("Victim").killByButton();
        }

        loud = Listen(game);
        loud.ExceptWith(usual);
        // A destruction that made no sound of its own would let the last check pass without
        // proving anything.
        Assert.NotEmpty(loud);
        game.Run(2);
        // Loads without running frames afterwards, so that Listen hears the loaded game from its
        // first frame; a short sound at the very start would slip by otherwise.
        game.SaveAndLoad(frames: 0);
        Assert.Empty(Listen(game).Intersect(loud));

        static HashSet<string> Listen(TestGame game)
        {
            HashSet<string> heard = [];
            // Collects the names of the playing clips after every single frame, because a voice
            // may be gone again before the 50 frames are over.
            for (int i = 0; i < 50; i++)
            {
                game.Frames(1);
                heard.UnionWith(game.Scene.Audio.Voices.Select(static voice => voice.Clip.Name));
            }

            return heard;
        }
    }

    /// <summary>
    /// Pushes a guard over, makes sure that he really fell, and checks that he is in his normal
    /// state right after loading, with no time run in which he could get up.
    /// </summary>
    [Fact]
    public void WhoeverWasPushedOverStands()
    {
        using TestGame game = TestGame.LoadToSave("falls");
        ragdollActivator guard = game.Get<ragdollActivator>("Guard");
        game.Get<simpleSwitch>("Push/Use").activateDevice();
        game.RunUntil(() => guard.playerState == ragdollActivator.healthState.fallen, 2);
        game.Run(8);
        game.SaveAndLoad();
        Assert.Equal(ragdollActivator.healthState.alive, game.Get<ragdollActivator>("Guard").playerState);
    }

    /// <summary>Where it brought him he was saved.</summary>
    [Fact]
    public void AWindThatPushedAPlayerIsOver()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Game/Players/Player/Character", "playerController.externalForce", [0, 3, 14]] } },
            """);
        game.Run(0.3);
        float start = game[Character].Transform.Position.Z;
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(2);
        float end = game[Character].Transform.Position.Z;
        // The push has to have moved him by more than a metre. A force applied again after the
        // load would then carry him far beyond the tolerance of 0.2 used below.
        Assert.True(end > start + 1f);
        game.SaveAndLoad();
        game.Run(2);
        Assert.Equal(end, game[Character].Transform.Position.Z, 0.2f);
    }

    /// <summary>
    /// The zone lies round the player's start, so the blow and its slow motion begin by themselves.
    /// He still stands there when the game is saved, and the loaded game must run at normal speed
    /// and not set off the blow again.
    /// </summary>
    [Fact]
    public void AMomentInSlowMotionIsOver()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Blow", "headExplodeExample": {} },
            {
              "name": "Trigger", "position": [0, 1, -6], "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              "eventTriggerSystem": { "useTagToTrigger": true, "tagNeededToTrigger": "Player", "eventList": [{ "useEventFunction": true, "eventFunction": ["Blow", "explode"] }] },
            },
            """);
        game.Run(0.5);
        // Proves that time was slowed at all, without which the normal speed at the end would mean
        // nothing.
        Assert.Equal(0.2f, game.Scene.Time.Scale);
        game.Run(5);
        game.SaveAndLoad();
        game.Run(0.3);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>A zone that works once chose for his hands. He chose again since.</summary>
    [Theory]
    [InlineData("otherPowers.setPowersModeState", true)]
    [InlineData("otherPowers.setPowersModeState", false)]
    [InlineData("playerWeaponsManager.drawOrKeepWeapon", true)]
    [InlineData("playerWeaponsManager.drawOrKeepWeapon", false)]
    public void WhatHandsHoldIsTheirPlayersLastChoice(string operation, bool state)
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "name": "Zone", "position": [0, 1, 0], "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              "eventTriggerSystem": {
                "useTagToTrigger": true, "tagNeededToTrigger": "Player", "dontUseDelay": true,
                "eventList": [{ "useEventFunction": true, "eventFunction": ["Game/Players/Player/Character", "{{operation}}", {{(state ? "true" : "false")}}] }],
              },
            },
            """);
        game.Run(0.3);
        bool isWeapon = operation.StartsWith("playerWeapons", StringComparison.Ordinal);
        // He gets a power and a weapon in every case, so that there is something to take in hand
        // whichever of the two is tested.
        game.Get<otherPowers>(Character).enableRegularPowerListElement("Bolt");
        game.Get<playerWeaponsManager>(Character).pickWeapon("Pistol");
        game.Run(3);
        // Begins with the opposite of what the zone will set, so that its effect can be seen when
        // he steps in.
        Choose(!state);
        game[Character].Transform.Position = Vector3.Zero;
        game.RunUntil(() => IsInHand() == state);
        game.Run(1);
        // His own choice against that of the zone. He still stands in it while the game is saved,
        // so an event told again after loading would turn his hands back.
        Choose(!state);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1.5);
            Assert.Equal(!state, IsInHand());
        }

        void Choose(bool wanted)
        {
            // The key switches between the two states, so it is pressed only when the wanted one
            // is not there yet; a needless press would bring about the opposite.
            if (IsInHand() != wanted)
            {
                game.Tap(isWeapon ? KeyCode.H : KeyCode.P);
                game.RunUntil(() => IsInHand() == wanted);
                game.Run(1);
            }
        }

        bool IsInHand() => isWeapon
            ? game.Get<playerWeaponsManager>(Character).isUsingWeapons() : game.Get<otherPowers>(Character).powersModeActive;
    }

    /// <summary>What a level shows to those who look through their own eyes.</summary>
    [Fact]
    public void TheViewThatWasChosenIsToldAgain()
    {
        // Writes out the ground instead of using the shared piece, because the camera inside the
        // game template needs its own events here. The lamp is off in the level and goes on only
        // with the view through his own eyes.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "name": "Lamp", "active": false, "Light": {} },
            {
              "template": "game",
              "inside": { "Players/Player/Camera Rig": { "playerCamera": {
                "useEventOnThirdFirstPersonViewChange": true, "setFirstPersonEvent": ["Lamp", "setActive", true], "setThirdPersonEvent": ["Lamp", "setActive", false],
              } } },
            },
            """);
        game.Run(0.3);
        game.Tap(KeyCode.V);
        game.Run(0.3);
        Assert.True(game["Lamp"].IsActive);
        game.SaveAndLoad();
        // Directly after the load the lamp must agree with the view that was saved; nothing is
        // pressed again and no time runs.
        Assert.True(game["Lamp"].IsActive);
    }
}
