/*
 * Lets events of a level call methods and set values, then checks that a loaded game ends in the
 * state that those calls led to. Most tests raise a trigger or work a device, read or state the
 * result, and compare it after one or more loads; one writes the progress into a store instead and
 * counts the calls kept there. Calls that add or toggle are used on purpose in several levels,
 * since repeating or dropping one shows at once. Films and shakes that are saved halfway must be
 * found at their end, with the events of that end carried out. Each test has its own game.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Of what the events of a level called, a loaded game knows the order, whom they meant, and what was still to come.</summary>
public sealed class SavedCallsTests
{
    /// <summary>
    /// For lookups in the running scene. The level texts below write Players/Player without the
    /// number when an event is to reach the same character.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Each letter is a place where somebody comes by: A turns the lamp round, b switches it off, c on.</summary>
    [Theory]
    [InlineData("A")]
    [InlineData("AA")]
    [InlineData("AAA")]
    [InlineData("AbA")]
    [InlineData("AcA")]
    [InlineData("cAb")]
    [InlineData("bcb")]
    [InlineData("cbc")]
    public void WhatWasDoneTwiceIsAsItWasAtLast(string places)
    {
        // The lamp starts dark. AbA goes on, off, on and ends lit; cAb goes on, off, off and ends
        // dark. With AA the lamp ends dark too, so keeping only the last A would wrongly light it.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} },
            { "name": "Hand", "setGameObjectActiveState": { "objectToActive": "Lamp" } },
            { "name": "A", "TriggerEvents": { "entered": ["Hand", "changeActiveState"] } },
            { "name": "b", "TriggerEvents": { "entered": ["Hand", "setActiveState", false] } },
            { "name": "c", "TriggerEvents": { "entered": ["Hand", "setActiveState", true] } },
            """);
        game.Run(0.3);
        // The letters are the objects' names, raised in the order of the text.
        foreach (char place in places)
        {
            game.Get<TriggerEvents>($"{place}").Entered.Raise(game.Get<Collider>(Character));
        }

        // Taken from play and not worked out from the letters, so the test asks only that loading
        // agrees with playing.
        bool isOn = game["Lamp"].IsActive;
        for (int round = 0; round < 3; round++)
        {
            game.SaveAndLoad();
            Assert.Equal(isOn, game["Lamp"].IsActive);
        }
    }

    /// <summary>A sign blinks for hours.</summary>
    [Fact]
    public void WhatHappensAgainAndAgainFillsNoSavedGame()
    {
        // One pass turns the lamp round twice and sets two values between, so toggles and plain
        // settings are mixed and neighbouring calls are never alike.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} }, { "name": "Hand", "setGameObjectActiveState": { "objectToActive": "Lamp" } },
            {
              "name": "Sign",
              "TriggerEvents": { "entered": [["Hand", "changeActiveState"], ["Lamp", "Light.intensity", 2], ["Hand", "changeActiveState"], ["Lamp", "Light.enabled", true]] },
            },
            """);
        game.Run(0.3);
        // The second pass goes on in the same game, after 203 raises in all. The number of calls
        // kept must not have grown since the third.
        int first = Pass(3);
        Assert.Equal(first, Pass(200));

        int Pass(int times)
        {
            for (int i = 0; i < times; i++)
            {
                game.Get<TriggerEvents>("Sign").Entered.Raise(game.Get<Collider>(Character));
            }

            // A fresh store for each count, so nothing from the earlier pass is left in it. The
            // cast reaches write through the interface that saving uses.
            var kept = new savedValues();
            ((ISavedProgress)game.Scene.Find<gameManager>()!).write(kept);
            // Calls are numbered from 0 without gaps, so the first missing number is their count:
            // with call 0, call 1 and call 2 there, the result is 3.
            return Enumerable.Range(0, int.MaxValue).First(number => !kept.has($"call {number}"));
        }
    }

    /// <summary>Many things of a level share their names, such as lanterns.</summary>
    [Fact]
    public void OfSeveralTwinsTheRightOneIsDark()
    {
        // The dot stands for the object that bears the event, so a lantern switches off its own
        // light. By name alone the three couldn't be told apart.
        const string Lantern = """
            { "name": "Lantern", "Light": {}, "TriggerEvents": { "entered": [".", "Light.enabled", false] } },
            """;
        using var game = TestGame.FromObjects($$"""{{Ground}} {{Lantern}} {{Lantern}} {{Lantern}}""");
        game.Run(0.3);
        // The middle one is chosen, so mistaking it for the first or the last twin shows.
        Find()[1].Get<TriggerEvents>()!.Entered.Raise(game.Get<Collider>(Character));
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            // Compared as a row: this fails if the wrong lantern is dark, if all are, or if none
            // is.
            Assert.Equal([true, false, true], Find().Select(static one => one.Get<Light>()!.Enabled));
        }

        // Reads the roots anew and keeps their order, which is what ties index 1 to the same
        // lantern before and after a load.
        SceneObject[] Find() => [.. game.Scene.Roots.Select(static root => root.Object).Where(static one => one.Name == "Lantern")];
    }

    /// <summary>A mission began it, and its end is the end of the level.</summary>
    [Theory]
    [InlineData(0.5)]
    [InlineData(20)]
    public void AFilmThatSomebodyLeftHasReachedItsEnd(double seconds)
    {
        // Completing the errand shows the film and starts the flight; only the end of the flight
        // hides the film and finishes the level. If that last step were lost in a load, the level
        // could not end.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "level-end" },
            { "name": "Film", "active": false, "Camera": { "drawOrder": 20 }, "sharedMoment": {} },
            { "name": "By the pond", "position": [-14, 6, 6] }, { "name": "On the hill", "position": [16, 12, 0] },
            {
              "name": "Flight",
              "cameraWaypointSystem": {
                "currentCameraTransform": "Film", "movementSpeed": 4, "rotationSpeed": 3,
                "waypointList": [{ "waypointTransform": "By the pond" }, { "waypointTransform": "On the hill", "smoothTransitionToNextPoint": true }],
                "useEventOnEnd": true, "eventOnEnd": [["Film", "setActive", false], ["End", "levelEnd.finish"]],
              },
            },
            {
              "name": "Errand",
              "objectiveEventSystem": {
                "objectiveInfoList": [{ "name": "Run" }],
                "eventWhenObjectiveComplete": [["Film", "setActive", true], ["Flight", "checkMovementCoroutine", true]],
              },
            },
            """);
        game.Run(0.3);
        game.Get<objectiveEventSystem>("Errand").startObjective();
        // Run is the only objective in the list, so this completes the whole errand and calls its
        // event. It has to be started first.
        game.Get<objectiveEventSystem>("Errand").addSubObjectiveComplete("Run");
        game.Run(seconds);
        // From the pond to the hill is about 31 units, nearly 8 seconds at speed 4. So the film
        // still runs after 0.5 seconds and is over after 20; the 5 merely tells the two cases
        // apart.
        Assert.Equal(seconds < 5, game["Film"].IsActive);
        game.SaveAndLoad();
        // Holds for both cases: a film that was under way isn't resumed but counts as seen.
        Assert.False(game["Film"].IsActive);
        game.RunUntil(() => game["End/Last Page"].IsActive, 5);
    }

    [Fact]
    public void AFilmThatBeginsWhereAnotherEndsIsOverWithIt()
    {
        // Both flights share the film and the way, and differ only in what follows. The text ends
        // with a comma, because eventOnEnd is put right behind it.
        const string Way = """
            "currentCameraTransform": "Film", "movementSpeed": 4, "rotationSpeed": 3, "useEventOnEnd": true,
            "waypointList": [{ "waypointTransform": "By the pond" }, { "waypointTransform": "On the hill", "smoothTransitionToNextPoint": true }],
            """;
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Film", "active": false, "Camera": { "drawOrder": 20 }, "sharedMoment": {} }, { "name": "Lamp", "active": false, "Light": {} },
            { "name": "By the pond", "position": [-14, 6, 6] }, { "name": "On the hill", "position": [16, 12, 0] },
            { "name": "First", "cameraWaypointSystem": { {{Way}} "eventOnEnd": ["Second", "checkMovementCoroutine", true] } },
            { "name": "Second", "cameraWaypointSystem": { {{Way}} "eventOnEnd": [["Film", "setActive", false], ["Lamp", "setActive", true]] } },
            { "name": "Hill", "TriggerEvents": { "entered": [["Film", "setActive", true], ["First", "checkMovementCoroutine", true]] } },
            """);
        game.Run(0.3);
        game.Get<TriggerEvents>("Hill").Entered.Raise(game.Get<Collider>(Character));
        // One second is short of the end of the first flight, so the second hasn't begun when the
        // game is saved.
        game.Run(1);
        Assert.Equal((true, false), (game["Film"].IsActive, game["Lamp"].IsActive));
        for (int round = 0; round < 2; round++)
        {
            // The load has to follow the whole chain: the end of First starts Second, and only the
            // end of Second hides the film and lights the lamp. Stopping after the first link
            // would leave the film on.
            game.SaveAndLoad();
            Assert.Equal((false, true), (game["Film"].IsActive, game["Lamp"].IsActive));
            // The film being gone isn't enough; the player must not still be held by it.
            Assert.True(game.Get<playerController>(Character).isFree(claims.menus));
        }
    }

    /// <summary>A solved lock gave room in the bag, and a code gives a terminal back to everybody.</summary>
    [Fact]
    public void WhatWasGivenOnceIsThereOnce()
    {
        // The two events differ in kind: one adds to a number, so calling it again changes the
        // result, while the other sets a state and may be repeated without harm.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Terminal", "position": [0, 1, 9], "BoxCollider": { "isTrigger": true }, "electronicDevice": { "deviceCanBeUsed": false } },
            {
              "template": "stones-in-order", "name": "Stones", "position": [0, 0, 2],
              "pressObjectsInOrderSystem": { "allPositionsPressedEvent": [
                ["Game/Players/Player/Character", "inventoryManager.addInventoryExtraSpace", 3], ["Terminal", "electronicDevice.setDeviceCanBeUsedState", true],
              ] },
            },
            """);
        game.Run(0.3);
        inventoryManager bag = game.Get<inventoryManager>(Character);
        bag.infiniteSlots = false;
        // Read before the puzzle is solved, so that the difference is what the event gave.
        int slots = bag.inventorySlotAmount;
        game.Get<pressObjectsInOrderSystem>("Stones").setUsingPressedObjectSystemState(true);
        // The stones count only in this order, and the puzzle was put into use just before.
        Array.ForEach(["A", "B", "C"], game.Get<pressObjectsInOrderSystem>("Stones").checkPressedPosition);
        for (int round = 0; round < 3; round++)
        {
            // Were the sum saved and the call repeated as well, 3 more would come with each load:
            // from 5 slots to 8, then 11, then 14.
            Assert.Equal(slots + 3, game.Get<inventoryManager>(Character).inventorySlotAmount);
            Assert.True(game.Get<electronicDevice>("Terminal").deviceCanBeUsed);
            game.SaveAndLoad();
        }
    }

    /// <summary>The weapon hangs on a back or in a hand by now, and what it shoots is a template.</summary>
    [Fact]
    public void AWeaponShootsWhatAnEventGaveIt()
    {
        // The event names the gun by its path under the character, and gives it a template, which
        // isn't an object of the scene that could be found again by path.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "name": "Bench",
              "TriggerEvents": { "entered": ["Game/Players/Player/Character/Weapons/Rifle/Gun", "playerWeaponSystem.setNewWeaponProjectile", "template:black-hole"] },
            },
            """);
        game.Run(0.3);
        game.Get<TriggerEvents>("Bench").Entered.Raise(game.Get<Collider>(Character));
        for (int round = 0; round < 3; round++)
        {
            List<playerWeaponSystem> weapons = [];
            // Searches all that the character carries, inactive things too, since the weapon may
            // be put away or hang elsewhere than on the path in the event.
            game[Character].GetInChildren(weapons, includeInactive: true);
            // Exactly one: none would mean that the gift was lost, two that another weapon got it
            // as well.
            Assert.Single(weapons, static weapon => weapon.weaponProjectile?.Get<blackHoleProjectile>() != null);
            game.SaveAndLoad();
        }
    }

    /// <summary>The rocks have come down when the ground is still, and it is still in a loaded game.</summary>
    [Fact]
    public void AShakeThatWasUnderWayHasEnded()
    {
        // Slope lies at the place where the player is set, well within the distance of 20 at which
        // the shake is felt.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Dust", "active": false }, { "name": "Rocks", "active": false },
            {
              "name": "Slope", "position": [0, 0, -6],
              "externalCameraShakeSystem": {
                "externalShakeName": "Explosion", "minDistanceToShake": 20, "layer": "Everything", "useShakeEvent": true,
                "eventAtStart": ["Dust", "setActive", true], "eventAtEnd": [["Dust", "setActive", false], ["Rocks", "setActive", true]],
              },
            },
            """);
        game.Run(0.3);
        game.Get<externalCameraShakeSystem>("Slope").setCameraShake();
        // Three frames are enough for the start event but not for the end, so the game is saved
        // between the two.
        game.Frames(3);
        Assert.Equal((true, false), (game["Dust"].IsActive, game["Rocks"].IsActive));
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            // Dust and rocks must both have changed: the end event hides the one and wakes the
            // other, though it never came in play.
            Assert.Equal((false, true), (game["Dust"].IsActive, game["Rocks"].IsActive));
        }
    }

    /// <summary>The riddle is solved in a loaded game, too, and says nothing again: the lamp that it turned round stays so.</summary>
    [Fact]
    public void WhoeverIsStillSolvedIsSilent()
    {
        // The solved event toggles the lamp, so a puzzle that announced its solution again on
        // loading, on top of the kept call, would turn it dark.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} },
            { "name": "Hand", "setGameObjectActiveState": { "objectToActive": "Lamp" } },
            { "name": "Table", "position": [0, 0, 9], "puzzleSystem": { "puzzleSolvedEvent": ["Hand", "changeActiveState"] } },
            """);
        game.Run(0.3);
        game.Get<puzzleSystem>("Table").solvePuzzle();
        for (int round = 0; round < 3; round++)
        {
            // Round 0 sees the lamp lit by the solution itself. Later rounds would each catch one
            // toggle too many.
            Assert.True(game["Lamp"].IsActive);
            game.SaveAndLoad();
        }
    }
}
