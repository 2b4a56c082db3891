/*
 * Starts something whose result comes later, saves and loads the game in between, and counts the
 * pick-ups that then lie in the level. Debts joins a piece of level text with the act that starts
 * the wait, Moments combines its names with three points of saving, and ItComesOnce plays each
 * pair. Nearly all the debts are paid by a call to the machine that Level adds, so one heap stands
 * for one result. The other two tests use the death entry again: one saves while the character is
 * dying, the other lengthens the wait and takes the body away.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the game owes comes once, however near before it the game was saved.</summary>
public sealed class SavedDueTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>Each gives one heap of coins a while after somebody did something.</summary>
    private static readonly Dictionary<string, (string Objects, Action<TestGame> Act)> Debts = new()
    {
        ["death"] = ("""
            {
              "template": "guard", "name": "Boss", "position": [0, 0, 12],
              "health": { "useExtraDeadFunctions": true, "delayInExtraDeadFunctions": 1, "extraDeadFunctionCall": ["Machine", "getObject"] },
            },
            """, static game => game.Get<health>("Boss").killCharacter()),
        ["riddle"] = ("""
            {
              "template": "puzzle-table", "name": "Table", "position": [0, 0, 6],
              "puzzleSystem": {
                "disableObjectActionAfterResolve": true, "waitDelayToStopUsePuzzleAfterResolve": 1, "useEventAfterResolveDelay": true,
                "eventAfterResolveDelay": ["Machine", "getObject"],
              },
            },
            """, static game => game.Get<puzzleSystem>("Table").solvePuzzle()),
        ["unlocked door"] = ("""
            {
              "template": "door", "name": "Door", "position": [-4, 0, 6],
              "doorSystem": { "locked": true, "useEventOnLockDoor": true, "eventOnLockDoor": ["Machine", "getObject"] },
            },
            """, static game => game.Get<doorSystem>("Door").unlockDoor()),
        ["locked door"] = ("""
            {
              "template": "door", "name": "Door", "position": [-4, 0, 6],
              "doorSystem": { "useEventOnUnlockDoor": true, "evenOnUnlockDoor": ["Machine", "getObject"] },
            },
            """, static game => game.Get<doorSystem>("Door").lockDoor()),
        ["dispenser"] = ("""
            {
              "template": "dispenser", "name": "Dispenser", "position": [-4, 0, 6],
              "objectDistributorSystem": {
                "objectToSpawn": "template:crate", "useEventOnObjectInstatiated": true, "evenOnObjectInstantiated": ["Machine", "getObject"],
              },
            },
            """, static game => game.Get<objectDistributorSystem>("Dispenser").spawnObject()),
        ["last unit"] = ("""
            {
              "template": "dispenser", "name": "Dispenser", "position": [-4, 0, 6],
              "objectDistributorSystem": { "objectToSpawn": "template:crate", "useSpawnLimit": true, "spawnLimit": 1, "eventOnEmptyUnits": ["Machine", "getObject"] },
            },
            """, static game =>
            {
                // The event for an empty dispenser needs the only crate allowed to be made and
                // then lost. The short run lets it appear, since the search below relies on
                // finding it.
                game.Get<objectDistributorSystem>("Dispenser").spawnObject();
                game.Run(0.3);
                List<Rigidbody> bodies = [];
                game.Scene.FindAll(bodies);
                bodies.Find(static body => body.Object.Template == "crate")!.Object.DestroyNow();
                // One frame passes before the act ends, so the dispenser can notice the loss. In
                // the rows that save after 0 frames there would otherwise be none between the loss
                // and the save.
                game.Frames(1);
            }
        ),
        ["piece on its way"] = ("""
            {
              "template": "puzzle-table", "name": "Table", "position": [0, 0, 6],
              "puzzleSystem": { "resetObjectsWhenStopUse": false },
              "inside": { "Round Place": { "placeObjectSystem": { "objectPlacedEvent": ["Machine", "getObject"] } } },
            },
            """, static game => game.Get<placeObjectSystem>("Table/Round Place").checkIfCanBePlaced()),
        ["barrel with a delay"] = ("""
            {
              "name": "Barrel", "position": [-4, 0.5, 6],
              "dropPickUpSystem": { "dropDelay": 1, "dropPickUpList": [{ "typeIndex": 0, "dropPickUpTypeList": [{ "name": "Coins", "nameIndex": 3, "amount": 1, "quantity": 1 }] }] },
            },
            """, static game => game.Get<dropPickUpSystem>("Barrel").createDropPickUpObjects()),
        ["fuse"] = ("""
            {
              "template": "explosive-barrel", "name": "Barrel", "position": [-4, 0, 12],
              "explosiveBarrel": { "explosionDelay": 1 }, "health": { "deadFuncionCall": [["Barrel", "explosiveBarrel.explodeBarrel"], ["Machine", "getObject"]] },
            },
            """, static game => game.Get<explosiveBarrel>("Barrel").waitToExplode()),
        ["panel of light"] = ("""
            {
              "template": "hologram-door", "name": "Door", "position": [-4, 0, 12],
              "doorSystem": { "useEventOnOpenAndClose": true, "openEvent": ["Machine", "getObject"] },
              "inside": { "Panel": { "hologramDoor": { "openDelay": 1 } } },
            },
            """, static game => game["Door"].GetInChildren<hologramDoor>()!.activateDevice()),
        ["song"] = ("""
            {
              "name": "Piano",
              "pianoSystem": { "songToPlay": "A B", "useEventWhenAutoPlaySongEnds": true, "eventWhenAutoPlaySongEnds": ["Machine", "getObject"] },
            },
            """, static game => game.Get<pianoSystem>("Piano").autoPlaySong()),
        ["gift"] = ("""
            {
              "name": "Giver",
              "getInventoryObjectSystem": {
                "objectToGiveToplayer": "template:dropped-battery", "useEventIfObjectStored": true, "eventIfObjectStored": ["Machine", "getObject"],
              },
            },
            """, static game =>
            {
                // The receiver is set first, because the call that gives the object doesn't say to
                // whom.
                game.Get<getInventoryObjectSystem>("Giver").getCurrentPlayer(game[Character]);
                game.Get<getInventoryObjectSystem>("Giver").giveObjectToPlayer();
            }
        ),
    };

    /// <summary>
    /// Gives three rows for each debt, 36 for the twelve of them, and takes the names from the
    /// dictionary, so a new entry there is tested without any change here.
    /// </summary>
    public static TheoryData<string, int, float> Moments()
    {
        var moments = new TheoryData<string, int, float>();
        foreach (string debt in Debts.Keys)
        {
            // Saving after 0 frames catches a debt that was only just made. One frame at a tenth
            // of the pace lets the scene begin its work while hardly any time passes, and 12
            // frames at full pace save further into the wait.
            moments.Add(debt, 0, 1f);
            moments.Add(debt, 1, 0.1f);
            moments.Add(debt, 12, 1f);
        }

        return moments;
    }

    [Theory]
    [MemberData(nameof(Moments))]
    public void ItComesOnce(string debt, int frames, float pace)
    {
        (string objects, Action<TestGame> act) = Debts[debt];
        using var game = TestGame.FromObjects(Level(objects));
        game.Run(0.5);
        // The pace is set before the act, so the wait runs slowly from its very start and not only
        // from the first frame counted.
        game.Scene.Time.Scale = pace;
        act(game);
        game.Frames(frames);
        // Round 0 shows that the result comes at all after a load, rounds 1 and 2 that it doesn't
        // come again. The 4 seconds are longer than the delays of 1 second set in the debts, so a
        // result that was paid twice would have had time to appear.
        for (int round = 0; round < 3; round++)
        {
            game.SaveAndLoad();
            game.Run(4);
            Assert.Equal(1, CountGifts(game));
        }
    }

    /// <summary>Whoever dies may be a part of a mission, and the next step is saved.</summary>
    [Fact]
    public void WhatSavesTheGameOwesTheRest()
    {
        using var game = TestGame.FromObjects(Level(Debts["death"].Objects));
        game.Run(0.5);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        // The save is made by one of the calls of the death itself, while the gift, with its delay
        // of 1 second, is still to come. What the character owes must therefore be known already
        // when these calls run, or the checkpoint would lack it.
        game.Get<health>("Boss").deadFuncionCall.Add(() => menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true));
        game.Get<health>("Boss").killCharacter();
        // Going back at once drops whatever the running game still had waiting, so the heap
        // counted below can only come from what the checkpoint kept.
        menu.reloadLastCheckpoint();
        game.Run(3);
        Assert.Equal(1, CountGifts(game));
    }

    /// <summary>Whoever saves between a death and the gift waits for it as long as others, and gets it though the body is gone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItComesInItsTimeThoughNobodyIsLeftWhoOwesIt(bool isLoaded)
    {
        // The level text is changed so that the gift takes 5 seconds instead of 1. If the wording
        // in the death entry changes, this finds nothing to replace, the delay stays at 1 and the
        // check for 0 gifts fails.
        using var game = TestGame.FromObjects(Level(Debts["death"].Objects.Replace(
            "\"delayInExtraDeadFunctions\": 1", "\"delayInExtraDeadFunctions\": 5", StringComparison.Ordinal)));
        game.Run(0.5);
        game.Get<health>("Boss").killCharacter();
        game.Run(1);
        if (isLoaded)
        {
            game.SaveAndLoad();
        }

        // With the body gone, nothing on it can pay any more. One second passed before and 3 pass
        // now, which makes 4 and must give nothing; 2 more make 6, past the delay of 5, and the
        // gift must be there. The row that loads must keep to the same times, so the second
        // already waited has to count.
        game["Boss"].Destroy();
        game.Run(3);
        Assert.Equal(0, CountGifts(game));
        game.Run(2);
        Assert.Equal(1, CountGifts(game));
    }

    /// <summary>
    /// The objects are put last, after the machine they call by name. The machine stands at x 12,
    /// away from the player at z -6, so that its coins stay where they can be counted.
    /// </summary>
    private static string Level(string objects) => $$"""
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        { "name": "Machine", "position": [12, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
        {{objects}}
        """;

    /// <summary>
    /// Counts pick-ups of any kind, not only coins, so the objects of a debt must not bring others
    /// that lie about. This also covers the barrel with a delay, which drops its coins itself
    /// without calling the machine.
    /// </summary>
    private static int CountGifts(TestGame game)
    {
        List<pickUpObject> gifts = [];
        game.Scene.FindAll(gifts);
        return gifts.Count;
    }
}
