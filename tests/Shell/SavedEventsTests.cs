/*
 * Checks that lasting changes survive saving and loading: what events switched, recoloured or
 * destroyed, what was picked up or shot through, and whose mission was begun. The tests build a
 * small level from text, check or bring about a known state, cause the change, and then look at
 * the loaded game. Objects are looked up by path again after each load, so that the loaded ones
 * are examined and not those from before. Some tests go round twice, which also covers a game
 * saved from a loaded one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What something did for good is so in a loaded game, and in the one that is saved from it.</summary>
public sealed class SavedEventsTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Ends in a comma, so further objects follow it directly; one test passes it alone. The player
    /// starts six units back, outside the zone that the first test lays around the origin.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>By a plain trigger, which remembers nothing itself.</summary>
    [Fact]
    public void WhateverAnEventSetStaysSo()
    {
        // Entering sets the intensity of "Twice" to 3 and leaving sets it to 0.5, so two events
        // write the same value and their order counts.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} }, { "name": "Lit", "Light": {} }, { "name": "Gone" }, { "name": "Twice", "Light": {} },
            { "name": "Painted", "position": [4, 0.5, 0], "solid": { "size": 1 } },
            {
              "name": "Zone", "position": [0, 1, 0], "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              "TriggerEvents": {
                "onlyTag": "Player",
                "entered": [
                  ["Lamp", "setActive", true], ["Lit", "Light.enabled", false], ["Gone", "destroy"], ["Painted", "MeshRenderer.colour", "#ff0000"],
                  ["Twice", "Light.intensity", 3], ["Game/Players/Player/Character", "otherPowers.setGrabObjectsEnabledState", false],
                ],
                "left": ["Twice", "Light.intensity", 0.5],
              },
            },
            """);
        game.Run(0.3);
        // Grabbing must be allowed at first, or its being forbidden later would say nothing about
        // the event.
        Assert.True(game.Get<otherPowers>(Character).settings.grabObjectsEnabled);
        // The zone is three units deep around the origin, from -1.5 to 1.5, so this spot lies
        // within it and -6 well outside.
        game[Character].Transform.Position = Vector3.Zero;
        game.RunUntil(() => game["Lamp"].IsActive);
        game[Character].Transform.Position = new Vector3(0f, 0f, -6f);
        game.Run(0.5);
        for (int round = 0; round < 2; round++)
        {
            // The first round saves in the ordinary way and the second as a checkpoint, from a
            // game that was already loaded once.
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.True(game["Lamp"].IsActive);
            Assert.False(game.Get<Light>("Lit").Enabled);
            Assert.Null(game.Scene.FindPath("Gone"));
            Assert.Equal(new Colour(1f, 0f, 0f), game.Get<MeshRenderer>("Painted").Colour);
            // A loaded game that repeated the entering alone, or both events in the wrong order,
            // would give 3.
            Assert.Equal(0.5f, game.Get<Light>("Twice").Intensity);
            Assert.False(game.Get<otherPowers>(Character).settings.grabObjectsEnabled);
        }
    }

    /// <summary>Somebody else had the last word.</summary>
    [Fact]
    public void WhatWasChangedSinceIsAsItWasAtLast()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}} { "name": "Lamp", "active": false, "Light": {} },
            { "name": "Call", "simpleEventSystem": { "eventToCallOnActivate": ["Lamp", "setActive", true] } },
            """);
        game.Run(0.3);
        game.Get<simpleEventSystem>("Call").activateDevice();
        // This change comes straight from code and not from an event. Repeating the remembered
        // event on loading would light the lamp again.
        game["Lamp"].SetActive(false);
        game.SaveAndLoad();
        Assert.False(game["Lamp"].IsActive);
    }

    /// <summary>Also one that isn't shown before somebody asks for it.</summary>
    [Fact]
    public void APlaceThatAnEventShowedIsReachedForGood()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Call", "simpleEventSystem": { "eventToCallOnActivate": ["Hill", "createMapIconInfo"] } },
            { "name": "Hill", "position": [0, 0, 8], "mapObjectInformation": { "typeName": "Objective", "activateAtStart": false, "disableWhenPlayerHasReached": true, "triggerRadius": 3 } },
            """);
        game.Run(0.5);
        game.Get<simpleEventSystem>("Call").activateDevice();
        // The mark has to be there first, or its absence at the end would be no proof that the
        // place was reached.
        Assert.NotNull(markRegister.Of(game.Scene).find(game["Hill"]));
        // One unit from the hill, and so within its radius of 3.
        game[Character].Transform.Position = new Vector3(0f, 0f, 7f);
        game.RunUntil(() => markRegister.Of(game.Scene).find(game["Hill"]) == null);
        // Now 14 units from the hill, so the loaded game can't lose the mark merely because the
        // player is standing there.
        game[Character].Transform.Position = new Vector3(0f, 0f, -6f);
        game.SaveAndLoad();
        // Gives a mark that came back wrongly the time to appear.
        game.Run(0.5);
        Assert.Null(markRegister.Of(game.Scene).find(game["Hill"]));
    }

    [Fact]
    public void WhatIsWorthFiveIsWorthFive()
    {
        using var game = TestGame.FromObjects(Ground);
        game.Run(0.3);
        inventoryManager inventory = game.Get<inventoryManager>(Character);
        inventoryInfo coins = game.Scene.Find<inventoryListManager>()!.getInventoryInfoFromName("Coins")!;
        // Amount and worth are set on a new entry made from the level's own, and differ from each
        // other, so that mixing them up would show.
        inventory.tryToPickUpObject(new inventoryInfo(coins) { amount = 2, amountPerUnit = 5 });
        game.SaveAndLoad();
        // Single also fails if the coins are missing or come back spread over several slots.
        Assert.Equal((2, 5),
            game.Get<inventoryManager>(Character).inventoryList.Where(static slot => slot.Name == "Coins")
                .Select(static slot => (slot.amount, slot.amountPerUnit)).Single());
    }

    /// <summary>By a weapon that leaves nothing of it; and a guard's death is told at once.</summary>
    [Fact]
    public void WhatWasDissolvedDoesNotComeBack()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "crate", "name": "Crate", "position": [4, 0.5, 0] }, { "template": "car", "name": "Car", "position": [10, 0.5, 8] },
            { "name": "Lamp", "active": false, "Light": {} },
            { "template": "dummy", "name": "Guard", "position": [-4, 0, 0], "health": { "deadFuncionCall": ["Lamp", "setActive", true] } },
            """);
        game.Run(0.3);
        // Three ways of vanishing are tried: a plain Destroy, and the calls that do away with a
        // vehicle and a character at once.
        game["Crate"].Destroy();
        game.Get<vehicleHUDManager>("Car").destroyVehicleAtOnce();
        game.Get<playerController>("Guard").destroyCharacterAtOnce();
        game.Run(0.1);
        // The guard's death event must have run within this tenth of a second, before anything is
        // saved.
        Assert.True(game["Lamp"].IsActive);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            Assert.All((string[])["Crate", "Car", "Guard"], name => Assert.Null(game.Scene.FindPath(name)));
            Assert.True(game["Lamp"].IsActive);
        }
    }

    [Fact]
    public void ASpotThatWasShotThroughStaysSo()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}} { "name": "Lamp", "active": false, "Light": {} },
            {
              "name": "Tower", "position": [0, 1, 6], "solid": { "size": 1 },
              "health": {
                "healthAmount": 100,
                "advancedSettings": { "useWeakSpots": true, "useHealthAmountOnSpotEnabled": true, "weakSpots": [
                  { "spotTransform": ".", "damageMultiplier": 1, "useHealthAmountOnSpot": true, "healhtAmountOnSpot": 30, "eventOnEmtpyHealthAmountOnSpot": ["Lamp", "setActive", true] },
                ] },
              },
            },
            """);
        game.Run(0.3);
        // The spot has 30 of its own. This takes 20 and leaves 10, so its event must not have come
        // yet.
        game.Get<health>("Tower").damageSpot(0, 20f);
        game.SaveAndLoad();
        Assert.False(game["Lamp"].IsActive);
        // 15 more make 35 and empty the spot, but only if the loaded game remembers the first 20;
        // a spot restored to 30 would still have 15.
        game.Get<health>("Tower").damageSpot(0, 15f);
        Assert.True(game["Lamp"].IsActive);
        game.SaveAndLoad();
        // The lamp shows that the event's effect was kept, the flag that the spot itself knows it
        // is empty.
        Assert.True(game["Lamp"].IsActive && game.Get<health>("Tower").advancedSettings.weakSpots[0].healthAmountOnSpotEmtpy);
    }

    /// <summary>Many things of a level share their names, such as mines.</summary>
    [Fact]
    public void WhatOneOfSeveralTwinsDidIsNotToldOfTheNext()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "First", "active": false, "Light": {} }, { "name": "Second", "active": false, "Light": {} },
            {
              "template": "crate", "name": "Crate", "position": [4, 0.5, 0],
              "eventTriggerSystem": { "triggeredByButton": true, "eventList": [{ "useEventFunction": true, "eventFunction": ["First", "setActive", true] }] },
            },
            {
              "template": "crate", "name": "Crate", "position": [8, 0.5, 0],
              "eventTriggerSystem": { "triggeredByButton": true, "eventList": [{ "useEventFunction": true, "eventFunction": ["Second", "setActive", true] }] },
            },
            """);
        game.Run(0.3);
        // Both crates answer to this name. The first one, at 4, is found and lights "First"; once
        // it is destroyed, the same name leads to the one at 8.
        game.Get<eventTriggerSystem>("Crate").activateEvent();
        game.Run(0.1);
        game["Crate"].Destroy();
        game.Run(0.1);
        game.SaveAndLoad();
        // Shows that the crate still there is the second one, give or take half a unit, before it
        // is asked what it did.
        Assert.Equal(8f, game["Crate"].Transform.Position.X, 0.5f);
        Assert.True(game["First"].IsActive);
        // Were the first crate's memory kept under the shared name alone, the second would count
        // as triggered already.
        Assert.False(game["Second"].IsActive || game.Get<eventTriggerSystem>("Crate").eventTriggered);
    }

    /// <summary>Each of two players has his own errands and friends.</summary>
    [Fact]
    public void TheSecondPlayersMissionStaysHis()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            const string Guest = "Game/Players/Player 2/Character";
            objectiveEventSystem mission = game.Scene.Find<objectiveEventSystem>()!;
            // The path is taken before saving, so that the mission can be found again in the
            // loaded game.
            string path = mission.Object.Path;
            // The guest is set before the mission starts, so that it starts as his and not the
            // first player's.
            mission.setCurrentPlayer(game[Guest]);
            mission.startObjective();
            game.SaveAndLoad();
            // The guest is looked up after loading as well, so the mission must point to his new
            // character.
            Assert.Equal(game[Guest], game.Get<objectiveEventSystem>(path).currentPlayer);
        }
    }
}
