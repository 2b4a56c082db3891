/*
 * Builds small levels from text, plays them until something has been moved, hurt, emptied or made,
 * then saves and loads and compares the scene with what was read before. Reading comes before
 * saving, because the expected value is mostly what play produced and not a fixed number. Many
 * tests load in a loop, so that the second save is taken from a game that was itself loaded, which
 * shows what survives one load but not two. Objects are looked up again by path or type after
 * loading instead of being kept in variables. The tests share no state but constant text, and each
 * starts its own game.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What was used twice, carried off, or made later, in a loaded game.</summary>
public sealed class SavedAgainTests
{
    /// <summary>
    /// The character's collider is handed to triggers and its grabObjects takes things up, so this
    /// path has to match what the game template makes.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Ends with a comma, because the tests put it in front of their own objects in one list. They
    /// use strings with two dollar signs, where only double braces insert text and the single ones
    /// stay part of the level.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Nothing shuts the gate when the lever is pulled back, and whoever went through isn't shut in there.</summary>
    [Fact]
    public void WhatAPulledBackLeverLeavesOpenStaysOpen()
    {
        // Only the activating pull has an event here. Pulling back calls nothing, so the doors
        // should keep the place that the first pull gave them.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "gate", "position": [20, 0, 0] },
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Gate", "playForward"] } },
            """);
        game.Run(0.3);
        // The first pull opens the gate and the second turns the lever back. Three seconds after
        // each let the doors come to rest before they are measured.
        for (int pull = 0; pull < 2; pull++)
        {
            game.Get<simpleSwitch>("Lever/Use").activateDevice();
            game.Run(3);
        }

        // The doors open downwards. Without the check against -0.5 a gate that never moved would
        // pass too, since closed would equal closed.
        float open = game["Gate/Doors"].Transform.LocalPosition.Y;
        Assert.True(open < -0.5f);
        for (int round = 0; round < 2; round++)
        {
            // Round 0 saves in the ordinary way and round 1 at a checkpoint, so both ways must
            // keep the doors. No time is run before the comparison: the doors have to be in place
            // already, not on their way.
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(open, game["Gate/Doors"].Transform.LocalPosition.Y, 0.01f);
            Assert.False(game.Get<simpleEventSystem>("Lever").activated);
        }
    }

    /// <summary>
    /// One is in the goal, whose lamp burns as long as it lies there. One rolled into a pond, which gives it back. And rocks that came down
    /// don't fall on whoever loads the game.
    /// </summary>
    [Fact]
    public void WhatRolledAndFellLiesWhereItCameToRest()
    {
        // The rocks are inactive until Slope's event wakes them, and the rock has its speed from
        // the start. Made anew by a load, it would be back at height 5 and z 20 and come down
        // again.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "court", "position": [20, 0, 0] },
            { "name": "Pond", "position": [-9, 0, 0], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [8, 4, 8] }, "wayBack": { "onlyTag": "sphere", "patience": 8 } },
            { "name": "Rocks", "active": false, "position": [0, 5, 20], "children": [{ "name": "Rock", "solid": { "size": 1 }, "Rigidbody": { "mass": 900, "velocity": [0, 0, -6] } }] },
            { "name": "Slope", "TriggerEvents": { "entered": ["Rocks", "setActive", true] } },
            """);
        game.Run(0.3);
        // Read before the ball is moved, since this is where the pond has to return it.
        Vector3 court = game["Court/Ball 2"].Transform.Position;
        game["Court/Ball 1"].Transform.Position = game["Court/Goal"].Transform.Position + new Vector3(0f, 0.6f, -0.3f);
        game["Court/Ball 2"].Transform.Position = game["Pond"].Transform.Position + Vector3.UnitY;
        // Raised by hand, so nobody has to walk there; Slope has no collider in the level's text.
        game.Get<TriggerEvents>("Slope").Entered.Raise(game.Get<Collider>(Character));
        // Long enough for the rock to come to rest. Ball 2 isn't checked yet, as the pond's
        // patience is 8 and only 4 seconds are run; its place is first compared after a load.
        game.Run(4);
        Vector3 rock = game["Rocks/Rock"].Transform.Position;
        for (int round = 0; round < 2; round++)
        {
            // Stands before the save, so round 0 checks the lamp in play and round 1 checks it
            // after the first load.
            Assert.True(game["Court/Goal/Lamp"].IsActive);
            game.SaveAndLoad();
            // Measured at once and again after 0.7 seconds: the first finds a rock put back at its
            // start, the second one that begins to move after loading.
            Assert.InRange(Vector3.Distance(game["Rocks/Rock"].Transform.Position, rock), 0f, 0.5f);
            game.Run(0.7);
            Assert.InRange(Vector3.Distance(game["Rocks/Rock"].Transform.Position, rock), 0f, 0.5f);
            Assert.InRange(Vector3.Distance(game["Court/Ball 1"].Transform.Position, game["Court/Goal"].Transform.Position), 0f, 1f);
            Assert.InRange(Vector3.Distance(game["Court/Ball 2"].Transform.Position, court), 0f, 1f);
        }

        // Taking the ball out must put the lamp out. That shows the loaded lamp still follows the
        // ball and wasn't merely left burning.
        game["Court/Ball 1"].Transform.Position = court + new Vector3(0f, 1.5f, 0f);
        game.Run(0.5);
        Assert.False(game["Court/Goal/Lamp"].IsActive);
    }

    /// <summary>A block that no hand can lift, pushed aside by a foot, and a door on hinges that was left ajar.</summary>
    [Fact]
    public void WhatWasPushedAsideStaysThere()
    {
        // The door is 1.1 wide and its anchor lies at -0.55, which is its edge. Swinging therefore
        // moves its centre, and so a position is enough to tell how far it stands open.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Block", "position": [6, 0.5, 8], "solid": { "size": 1 }, "Rigidbody": { "mass": 40 } },
            {
              "name": "Door", "position": [10, 1.1, 8], "solid": { "size": [1.1, 2, 0.08] }, "Rigidbody": { "mass": 12 },
              "HingeJoint": { "anchor": [-0.55, 0, 0], "lowestAngle": -100, "highestAngle": 100 },
            },
            """);
        game.Run(0.3);
        // Moved by 0.2, four times the tolerance of 0.05 below, so a block set back to its first
        // place would fail.
        game["Block"].Transform.Position += new Vector3(0.2f, 0f, 0f);
        Rigidbody hinged = game.Get<Rigidbody>("Door");
        hinged.Velocity = new Vector3(0f, 0f, 2f);
        game.Run(0.3);
        // Both speeds are cleared, or the door would swing on and there would be no resting place
        // to compare with.
        hinged.Velocity = hinged.AngularVelocity = Vector3.Zero;
        game.Run(1);
        Vector3 block = game["Block"].Transform.Position, door = game["Door"].Transform.Position;
        // The centre began at z 8, so this proves that the door did open.
        Assert.True(door.Z > 8.2f);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            // A second of play after loading lets a leftover speed or a wrongly set hinge carry
            // things off before they are measured.
            game.Run(1);
            Assert.InRange(Vector3.Distance(game["Block"].Transform.Position, block), 0f, 0.05f);
            Assert.InRange(Vector3.Distance(game["Door"].Transform.Position, door), 0f, 0.05f);
        }
    }

    /// <summary>Else it would come back to that place in the air, and fall again for ever.</summary>
    [Fact]
    public void WhatFallsWhileTheGameIsSavedComesBackToWhereItLay()
    {
        // The pit reaches 450 to either side and its top is at -25, so a block let go at x 400
        // falls into it.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Pit", "position": [0, -30, 0], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [900, 10, 900] }, "wayBack": {} },
            { "name": "Block", "position": [6, 0.5, 8], "solid": { "size": 1 }, "Rigidbody": { "mass": 40 } },
            """);
        game.Run(2);
        // Taken once the block has settled on the ground, and before it is moved away.
        Vector3 place = game["Block"].Transform.Position;
        game["Block"].Transform.Position = new Vector3(400f, 5f, 0f);
        // After half a second the block is still in the air, far above the pit. The five seconds
        // after loading leave time for the rest of the fall and the way back.
        game.Run(0.5);
        game.SaveAndLoad();
        game.Run(5);
        // The place on the ground counts, not the one near x 400 where the save caught the block.
        Assert.InRange(Vector3.Distance(game["Block"].Transform.Position, place), 0f, 0.1f);
    }

    /// <summary>Neither is a friend well again, nor an enemy.</summary>
    [Fact]
    public void WhoWasHurtIsHurt()
    {
        using var game = TestGame.FromObjects($$"""{{Ground}} { "template": "dummy", "name": "Dummy", "position": [0, 0, 8] }""");
        game.Run(0.3);
        game.Get<health>("Dummy").takeConstantDamage(60f);
        float left = game.Get<health>("Dummy").healthAmount;
        // The lower bound makes sure that the dummy lives, so what is carried over is a wound and
        // not a death. The upper one makes sure that the blow told.
        Assert.InRange(left, 1f, 50f);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(left, game.Get<health>("Dummy").healthAmount, 0.1f);
        }
    }

    /// <summary>The level chose it before he came.</summary>
    [Fact]
    public void WhoComesLaterStillSaysWhatHeWasToldTo()
    {
        // The order matters: Tam is told his dialog while he is still inactive, and only then
        // appears. Index 1 is "Well done"; a lost call would leave him with "Hello" at index 0.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "template": "lever", "position": [8, 0, 0],
              "simpleEventSystem": { "eventToCallOnActivate": [["Tam", "dialogContentSystem.setCompleteDialogIndex", 1], ["Tam", "setActive", true]] },
            },
            { "name": "Tam", "active": false, "dialogContentSystem": { "completeDialogInfoList": [{ "dialogInfoList": [{ "dialogContent": "Hello" }] }, { "dialogInfoList": [{ "dialogContent": "Well done" }] }] } },
            """);
        game.Run(0.3);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(0.3);
        for (int round = 0; round < 3; round++)
        {
            // Checked before saving, so round 0 looks at play and rounds 1 and 2 at one and two
            // loads.
            Assert.Equal(1, game.Get<dialogContentSystem>("Tam").currentDialogIndex);
            game.SaveAndLoad();
        }
    }

    /// <summary>It lies where it was put down, and not in the chest as well.</summary>
    [Fact]
    public void WhatWasLiftedOutOfAChestIsThereOnce()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "template": "loot-chest", "name": "Chest", "position": [4, 0, 0],
              "chestSystem": { "chestPickUpList": [{ "typeIndex": 0, "chestPickUpTypeList": [{ "name": "Coins", "nameIndex": 3, "amount": 1, "quantity": 3 }] }] },
            },
            """);
        game.Run(0.3);
        game.Get<chestSystem>("Chest").activateDevice();
        game.Run(0.5);
        // Single both demands that the chest gave exactly one pickup and returns it.
        pickUpObject coins = Assert.Single(FindPickups(game));
        heldThing held = heldThing.take(coins.Object, game.Get<grabObjects>(Character), new holdWay(), static () => { })!;
        // The object and the place where it is held are set together before letting go, so that it
        // is put down at x -2, well away from the chest at x 4.
        coins.Transform.Position = held.place = new Vector3(-2f, 0.5f, 0f);
        held.letGo();
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            // Single rules out a second heap in the chest, and the range of 2 around x -2 rules
            // out that the only one is back there.
            Assert.InRange(Assert.Single(FindPickups(game)).Transform.Position.X, -4f, 0f);
        }
    }

    /// <summary>Or each load would be another harvest.</summary>
    [Fact]
    public void AnEmptyChestFillsUpNoSoonerInALoadedGame()
    {
        // The chest stays open for 1 and refills in 5, so 6 seconds in all are needed before it
        // has coins again.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "template": "loot-chest", "name": "Chest", "position": [4, 0, 0],
              "chestSystem": {
                "rachargeable": true, "timeOpenedAfterEmtpy": 1, "refilledTime": 5,
                "chestPickUpList": [{ "typeIndex": 0, "chestPickUpTypeList": [{ "name": "Coins", "nameIndex": 3, "amount": 1, "quantity": 3 }] }],
              },
            },
            """);
        game.Run(0.3);
        game.Get<chestSystem>("Chest").activateDevice();
        game.Run(0.5);
        // Destroying the only pickup is what empties the chest.
        Assert.Single(FindPickups(game)).Object.Destroy();
        // A round runs 3.7 seconds, less than 6. Both together make 7.4, yet the chest is still
        // expected to be empty, so don't take the wait to run straight on through loads and
        // openings.
        for (int round = 0; round < 2; round++)
        {
            game.Run(0.5);
            game.SaveAndLoad();
            game.Run(3);
            game.Get<chestSystem>("Chest").activateDevice();
            game.Run(0.2);
            Assert.Empty(FindPickups(game));
        }

        // Six seconds without a load between cover the whole wait, which shows that the chest does
        // refill and wasn't just empty for good.
        game.Run(6);
        game.Get<chestSystem>("Chest").activateDevice();
        game.Run(0.2);
        Assert.Single(FindPickups(game));
    }

    /// <summary>The last word counts, wherever it stands in the list.</summary>
    [Fact]
    public void DrawersTellInTheOrderInWhichTheyWereOpened()
    {
        // Off stands before On in the list, but On is pressed first. Whoever repeated the presses
        // in the order of the list would end with On and leave the lamp burning.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} },
            {
              "name": "Box", "position": [0, 1, 9],
              "examineObjectSystem": { "examinePlaceList": [
                { "examinePlaceTransform": "Box/Off", "disableElementPlaceAfterPress": true, "useEventOnPress": true, "eventOnPress": ["Lamp", "setActive", false] },
                { "examinePlaceTransform": "Box/On", "disableElementPlaceAfterPress": true, "useEventOnPress": true, "eventOnPress": ["Lamp", "setActive", true] },
              ] },
              "children": [{ "name": "Off" }, { "name": "On" }],
            },
            """);
        game.Run(0.3);
        game.Get<examineObjectSystem>("Box").checkExaminePlaceInfo(game["Box/On"].Transform);
        game.Get<examineObjectSystem>("Box").checkExaminePlaceInfo(game["Box/Off"].Transform);
        for (int round = 0; round < 2; round++)
        {
            Assert.False(game["Lamp"].IsActive);
            game.SaveAndLoad();
        }
    }

    /// <summary>It bears the name of one that was shot, but it is another.</summary>
    [Fact]
    public void AMachineGivesNoDeadTargetsInALoadedGame()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:shooting-target" } },
            """);
        game.Run(0.3);
        // The first target is killed before saving, so its death is in the saved game under the
        // name that the next one will bear too.
        Make().killByButton();
        game.Run(0.5);
        game.SaveAndLoad();
        Assert.False(Make().dead);

        // Finds the target by its template's name, which is the same for all that the machine
        // makes. The short run comes first so that the new one is ready when it is looked up.
        health Make()
        {
            game.Get<vendingMachine>("Machine").getObject();
            game.Run(0.3);
            return game.Get<health>("shooting-target");
        }
    }

    /// <summary>Most of what was ever made is gone.</summary>
    [Fact]
    public void AfterHoursTheLastTargetOfAMachineIsStillThere()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Machine", "position": [4, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:shooting-target" } },
            """);
        game.Run(0.3);
        vendingMachine machine = game.Get<vendingMachine>("Machine");
        // The previous target is removed before the next is made, so they don't pile up. The first
        // turn finds none, hence the question mark, and the target of the last turn is left
        // standing.
        for (int i = 0; i < 1001; i++)
        {
            game.Scene.FindPath("shooting-target")?.DestroyNow();
            machine.getObject();
        }

        game.Run(0.3);
        game.SaveAndLoad();
        Assert.NotNull(game["shooting-target"]);
    }

    /// <summary>It stood on a cart of the level's until somebody took it down, with the ball in it.</summary>
    [Fact]
    public void ABallStaysInASocketThatWasCarriedOff()
    {
        // The socket is a child of the machine, and the machine a child of the cart, so lifting
        // the machine takes the socket along.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "carried-ball", "name": "Ball", "stand": [0, 0, -4] },
            { "name": "Cart", "position": [4, 0, 0], "children": [{ "name": "Machine", "tag": "box", "solid": { "size": 0.5 }, "Rigidbody": {}, "children": [{ "template": "ball-socket", "name": "Pedestal", "position": [0, 0.3, 0] }] }] },
            """);
        game.Run(0.3);
        heldThing held = heldThing.take(game["Cart/Machine"], game.Get<grabObjects>(Character), new holdWay(), static () => { })!;
        held.letGo();
        game.Run(1);
        // Searched by type, as its path through the cart needn't hold once the machine was carried
        // off.
        putObjectSystem socket = Assert.Single(FindAll<putObjectSystem>(game));
        game["Ball"].Transform.Position = socket.Transform.Position;
        // The ball is only laid at the socket; the socket has to take it by itself before anything
        // is saved.
        game.RunUntil(() => socket.currentObjectPlaced != null);
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1);
            // An empty socket gives null here, so the comparison fails plainly instead of
            // throwing.
            Assert.Equal("Ball", Assert.Single(FindAll<putObjectSystem>(game)).currentObjectPlaced.OrNull()?.Name);
        }
    }

    /// <summary>
    /// Fills a new list at each call. It shows the scene as it is at that moment, so call it again
    /// after a load.
    /// </summary>
    private static List<T> FindAll<T>(TestGame game)
        where T : Component
    {
        List<T> all = [];
        game.Scene.FindAll(all);
        return all;
    }

    private static List<pickUpObject> FindPickups(TestGame game) => FindAll<pickUpObject>(game);
}
