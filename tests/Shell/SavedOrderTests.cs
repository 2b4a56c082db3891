/*
 * Checks that a loaded game agrees with what happened last in the saved one, where events follow,
 * undo or contain one another. A test builds a small level from a list of objects or loads a
 * prepared one, runs it briefly, sets events off by calling the components directly, and compares
 * the state around SaveAndLoad. Objects are looked up by path again after a load, so the
 * assertions concern the loaded game. Where a loop asserts first and loads afterwards, its first
 * round checks the running game and the later rounds check games saved from loaded ones.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>In a loaded game the last word holds, what was under way goes on, and what was called off doesn't.</summary>
public sealed class SavedOrderTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Goes first in the object lists and ends with a comma so that more objects can follow. Both
    /// lamps begin inactive, so a lit lamp proves that some event has run.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        { "name": "Lamp", "active": false, "Light": {} }, { "name": "Second lamp", "active": false, "Light": {} },
        """;

    /// <summary>A lever switches the lamp off, and somebody's end or a riddle on.</summary>
    [Theory]
    [InlineData("Dummy")]
    [InlineData("Lock")]
    [InlineData("Barrel")]
    [InlineData("Stones")]
    public void TheLastWordHolds(string who)
    {
        // The lever's event says false and the four others say true, so the order of the calls
        // alone decides how the lamp ends. The barrel destroys itself before it lights the lamp,
        // so its word has to outlast the object that spoke it.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Lamp", "setActive", false] } },
            { "template": "dummy", "name": "Dummy", "position": [0, 0, 8], "health": { "deadFuncionCall": { "+": ["Lamp", "setActive", true] } } },
            { "name": "Lock", "position": [0, 1, 6], "solid": { "size": 1 }, "health": { "healthAmount": 10, "deadFuncionCall": ["Lamp", "setActive", true] } },
            {
              "name": "Barrel", "position": [5, 1, 8], "solid": { "size": 1 }, "destroyableObject": {},
              "health": { "healthAmount": 10, "deadFuncionCall": [["Barrel", "destroyObject"], ["Lamp", "setActive", true]] },
            },
            { "template": "stones-in-order", "name": "Stones", "position": [0, 0, 2], "pressObjectsInOrderSystem": { "allPositionsPressedEvent": ["Lamp", "setActive", true] } },
            """);
        game.Run(0.3);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(1);
        // The stones have no health component, and for them the call is skipped.
        game[who].Get<health>()?.killByButton();
        // The three positions are pressed in all four cases, but the system is switched on for the
        // stones' own case only. Otherwise the stones could light the lamp in the name of the
        // dummy, the lock or the barrel.
        game.Get<pressObjectsInOrderSystem>("Stones").setUsingPressedObjectSystemState(who == "Stones");
        Array.ForEach(["A", "B", "C"], game.Get<pressObjectsInOrderSystem>("Stones").checkPressedPosition);
        game.Run(1);
        // Asserting before loading makes round 0 a check of the live game. Rounds 1 and 2 see the
        // first and the second loaded game, which catches an order that is kept once and lost when
        // it is saved again.
        for (int round = 0; round < 3; round++)
        {
            Assert.True(game["Lamp"].IsActive);
            game.SaveAndLoad();
        }
    }

    /// <summary>He had opened the gate, and it shuts while he is in the air: the loaded game begins with him on the plate.</summary>
    [Fact]
    public void WhoeverComesDownOnAPlateOpensItsGate()
    {
        using var game = TestGame.LoadToSave("gate-plate");
        game[Character].Transform.Position = new Vector3(0f, 0.1f, 0f);
        game.Run(0.5);
        // Lifting him off the plate lets the gate begin to shut. Three frames are too short for
        // him to come down again, so the save finds him in the air.
        game[Character].Transform.Position = new Vector3(0f, 3.5f, 0f);
        game.Frames(3);
        game.SaveAndLoad();
        // Nobody moves him after the load. The doors sink below -2 only if the plate notices the
        // character by itself.
        game.RunUntil(() => game["Gate/Doors"].Transform.Position.Y < -2f, atMost: 5);
    }

    /// <summary>A trap that works once shuts it, and a plate that works often opens it: nothing happens between the two games.</summary>
    [Fact]
    public void AnOpenGateIsOpenInEachGameThatFollows()
    {
        // An active gate is a shut one. Only the plate may call its function more than once, so
        // the two triggers differ in how their work is remembered, and the order between them must
        // still hold.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Gate", "active": false },
            { "name": "Trap", "eventTriggerSystem": { "triggeredByButton": true, "dontUseDelay": true, "eventList": [{ "useEventFunction": true, "eventFunction": ["Gate", "setActive", true] }] } },
            {
              "name": "Plate",
              "eventTriggerSystem": {
                "triggeredByButton": true, "dontUseDelay": true, "callFunctionEveryTimeTriggered": true,
                "eventList": [{ "useEventFunction": true, "eventFunction": ["Gate", "setActive", false] }],
              },
            },
            """);
        game.Run(0.3);
        // No time runs between the two calls, so a clock can't tell which came first: only the
        // order of the calls can. The assertion follows without a run as well, so both events must
        // act within the call itself.
        game.Get<eventTriggerSystem>("Trap").activateEvent();
        game.Get<eventTriggerSystem>("Plate").activateEvent();
        for (int round = 0; round < 3; round++)
        {
            Assert.False(game["Gate"].IsActive);
            game.SaveAndLoad();
        }
    }

    /// <summary>Between two of its steps somebody else changed what the first had done.</summary>
    [Fact]
    public void EachStepOfAMissionIsToldInItsTurn()
    {
        // The second step has no event of its own, and the third is never reported, so the mission
        // is still under way when the game is saved.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Lamp", "setActive", false] } },
            {
              "name": "Mission",
              "objectiveEventSystem": {
                "objectiveInfoList": [{ "name": "First", "useEventOnSubObjectiveComplete": true, "eventOnSubObjectiveComplete": ["Lamp", "setActive", true] }, { "name": "Second" }, { "name": "Third" }],
              },
            },
            """);
        game.Run(0.3);
        game.Get<objectiveEventSystem>("Mission").startObjective();
        game.Get<objectiveEventSystem>("Mission").addSubObjectiveComplete("First");
        // Shows that the first step really lit the lamp. Without this, a dark lamp at the end
        // would prove nothing.
        Assert.True(game["Lamp"].IsActive);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        // The order is now: first step on, lever off, second step. If a loaded game told both
        // steps together at the time of the later one, the lamp would be lit after the lever and
        // stay so.
        game.Get<objectiveEventSystem>("Mission").addSubObjectiveComplete("Second");
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            Assert.False(game["Lamp"].IsActive);
        }
    }

    /// <summary>One step reports the other as done, and has the last word.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatHappenedInTheMiddleOfSomethingIsToldThere(bool byTrigger)
    {
        // A piece of the object list that becomes the first call in the second step's event. It
        // lights the lamp either through another object or through the first step of the same
        // mission, which is then reported while the second is still being worked on.
        string other = byTrigger ? "[\"Trigger\", \"eventTriggerSystem.activateEvent\"]"
            : "[\"Mission\", \"addSubObjectiveComplete\", \"First\"]";
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Trigger", "eventTriggerSystem": { "triggeredByButton": true, "dontUseDelay": true, "eventList": [{ "useEventFunction": true, "eventFunction": ["Lamp", "setActive", true] }] } },
            {
              "name": "Mission",
              "objectiveEventSystem": {
                "objectiveInfoList": [
                  { "name": "First", "useEventOnSubObjectiveComplete": true, "eventOnSubObjectiveComplete": ["Lamp", "setActive", true] },
                  { "name": "Second", "useEventOnSubObjectiveComplete": true, "eventOnSubObjectiveComplete": [{{other}}, ["Lamp", "setActive", false]] },
                  { "name": "Third" },
                ],
              },
            },
            """);
        game.Run(0.3);
        game.Get<objectiveEventSystem>("Mission").startObjective();
        // This one call lights the lamp from within and then switches it off. An order noted by
        // when things end, or one that puts the inner event behind the outer, would leave it lit
        // in the loaded game.
        game.Get<objectiveEventSystem>("Mission").addSubObjectiveComplete("Second");
        for (int round = 0; round < 3; round++)
        {
            Assert.False(game["Lamp"].IsActive);
            game.SaveAndLoad();
        }
    }

    /// <summary>Whoever used it once more and left too soon would make the turret blind.</summary>
    [Fact]
    public void AHackedTurretHasNoPanel()
    {
        using var game = TestGame.FromObjects($$"""{{Ground}} { "template": "turret", "position": [0, 0, 9] }""");
        game.Run(0.3);
        game.Get<eventTriggerSystem>("Turret/Hack Panel").activateEvent();
        // The hack takes time, so the test waits for its result, the changed tag, before it looks
        // at the panel.
        game.RunUntil(() => game["Turret"].Tag == "friend");
        Assert.False(game["Turret/Hack Panel"].IsActive);
        game.SaveAndLoad();
        Assert.False(game["Turret/Hack Panel"].IsActive);
    }

    /// <summary>
    /// What a stopped chain has already done stays done, and what it had still to do is not taken
    /// up again by the loaded game.
    /// </summary>
    [Fact]
    public void AChainThatWasStoppedStaysStopped()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "name": "Bomb",
              "eventTriggerSystem": {
                "triggeredByButton": true,
                "eventList": [
                  { "useEventFunction": true, "eventFunction": ["Lamp", "setActive", true] },
                  { "secondsDelay": 1, "useEventFunction": true, "eventFunction": ["Second lamp", "setActive", true] },
                ],
              },
            },
            """);
        game.Run(0.3);
        game.Get<eventTriggerSystem>("Bomb").activateEvent();
        game.Run(0.5);
        // The second lamp is due 1 second after the start, and this comes after 0.5. The 1.5
        // seconds that run after the load are more than the whole delay, so a chain that went on
        // or began anew would light it.
        game.Get<eventTriggerSystem>("Bomb").stopEventCoroutine();
        game.SaveAndLoad();
        game.Run(1.5);
        Assert.Equal((true, false), (game["Lamp"].IsActive, game["Second lamp"].IsActive));
    }

    /// <summary>Both tell of it again, and it was pulled once.</summary>
    [Fact]
    public void ALeverThatAnEventPulledStaysPulled()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Lamp", "setActive", true], "eventToCallOnDisable": ["Lamp", "setActive", false] } },
            { "name": "Trigger", "eventTriggerSystem": { "triggeredByButton": true, "eventList": [{ "objectToCall": "Lever/Use", "functionNameList": ["activateDevice"] }] } },
            """);
        game.Run(0.3);
        game.Get<eventTriggerSystem>("Trigger").activateEvent();
        game.Run(1);
        game.SaveAndLoad();
        // The lever also has an event for being switched off, which darkens the lamp. If loading
        // pulled it once for the lever and once for the trigger, the second pull could be seen
        // here.
        Assert.Equal((true, true), (game["Lamp"].IsActive, game.Get<simpleSwitch>("Lever/Use").switchTurnedOn));
    }

    /// <summary>
    /// The trigger removes itself in the same event that lights the lamp. Its effect must survive
    /// without it, and it must not come back in a loaded game to do its work again.
    /// </summary>
    [Fact]
    public void ATriggerThatDestroyedItselfHasDoneItsWork()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Trigger", "eventTriggerSystem": { "triggeredByButton": true, "eventList": [{ "useEventFunction": true, "eventFunction": [["Lamp", "setActive", true], ["Trigger", "destroy"]] }] } },
            """);
        game.Run(0.3);
        game.Get<eventTriggerSystem>("Trigger").activateEvent();
        game.Run(0.5);
        for (int round = 0; round < 3; round++)
        {
            Assert.True(game["Lamp"].IsActive);
            Assert.Null(game.Scene.FindPath("Trigger"));
            game.SaveAndLoad();
        }
    }

    /// <summary>
    /// Timers that have run out stay so, and one that is still running goes on from where it was.
    /// </summary>
    [Fact]
    public void WhatWasToGoInTimeIsGone()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Note", "destroyGameObject": { "timer": 1 } }, { "name": "Second note", "destroyGameObject": { "timer": 3 } },
            {
              "name": "Lock", "position": [0, 1, 6], "solid": { "size": 1 }, "destroyGameObject": { "destroyObjectAtStart": false, "timer": 0.5 },
              "health": { "healthAmount": 10, "deadFuncionCall": [["Lamp", "setActive", true], ["Lock", "destroyObjectInTime"]] },
            },
            """);
        game.Run(0.3);
        game.Get<health>("Lock").killByButton();
        // The save comes 2 seconds after the start. The note went at 1, the lock half a second
        // after it was killed at 0.3, and the second note has 1 second left.
        game.Run(1.7);
        game.SaveAndLoad();
        Assert.Equal((null, null, true), (game.Scene.FindPath("Note"), game.Scene.FindPath("Lock"), game["Lamp"].IsActive));
        Assert.NotNull(game.Scene.FindPath("Second note"));
        // Brings the time to 3.5, past the second note's 3. If its timer had begun again with the
        // load, only 1.5 of the 3 seconds would be over and the note would still be there.
        game.Run(1.5);
        Assert.Null(game.Scene.FindPath("Second note"));
    }

    /// <summary>
    /// The gate isn't part of the rail but is moved by it, so its place has to be kept along with
    /// the crate's.
    /// </summary>
    [Fact]
    public void WhatARailTookAlongIsThere()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Gate" }, { "name": "Start", "position": [0, 1, 0] }, { "name": "End", "position": [2, 1, 0] },
            {
              "name": "Crate", "position": [0, 1, 0],
              "railMechanism": { "initialPositionTransform": "Start", "finalPosition": "End", "moveObjectsWhileRailIsMoving": true, "objectsToMoveList": ["Gate"] },
            },
            """);
        game.Run(0.3);
        game.Get<railMechanism>("Crate").engageRailAutomatically();
        game.Run(1.5);
        // The rail is 2 long, and the gate, which began at 0, has gone just as far along its Z
        // axis.
        Assert.Equal(2f, game["Gate"].Transform.Position.Z, 0.01f);
        game.SaveAndLoad();
        // Looked at without a run in between, so the gate has to be in its place at once and not
        // travel there again.
        Assert.Equal(2f, game["Gate"].Transform.Position.Z, 0.01f);
    }

    /// <summary>What he was told last he says when he appears, also after one more game.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoSleepsHearsWhatToSay(bool isSavedAgain)
    {
        using var game = TestGame.FromObjects(
            $$"""{{Ground}} { "name": "Ada", "active": false, "dialogContentSystem": { "completeDialogInfoList": [{}, {}, {}] } }""");
        game.Run(0.3);
        game.Get<dialogContentSystem>("Ada").setCompleteDialogIndex(1);
        game.SaveAndLoad();
        // She is still asleep and hasn't used the loaded 1 yet. If that were applied only when she
        // wakes, it would write over this 2.
        game.Get<dialogContentSystem>("Ada").setCompleteDialogIndex(2);
        if (isSavedAgain)
        {
            game.SaveAndLoad();
        }

        game["Ada"].SetActive();
        Assert.Equal(2, game.Get<dialogContentSystem>("Ada").currentDialogIndex);
    }

    [Fact]
    public void ARaceGoesOn()
    {
        using TestGame game = TestGame.LoadToSave("timed-path");
        // Starts the race. Of its three flags one is reached before the save and two after it.
        game.Get<waypointPlayerPathSystem>("Flags").resetPath();
        GoTo(-6f, 12f);
        game.Run(2);
        float left = game.Get<waypointPlayerPathSystem>("Flags").totalSecondsTimer;
        game.SaveAndLoad();
        // Fetched anew, because the component from before the load belongs to the game that was
        // left.
        waypointPlayerPathSystem race = game.Get<waypointPlayerPathSystem>("Flags");
        Assert.Equal((true, 1), (race.pathActive, race.pointsReached));
        Assert.Equal(left, race.totalSecondsTimer, 0.1f);
        GoTo(8f, 22f);
        GoTo(0f, 34f);
        Assert.True(game["Lamp"].IsActive);

        // Puts him at the flag instead of walking there, then lets the game run so that the flag
        // can notice him.
        void GoTo(float x, float z)
        {
            game[Character].Transform.Position = new Vector3(x, 0.1f, z);
            game.Run(0.3);
        }
    }

    /// <summary>Somebody rolled through a checkpoint while all looked at the picture.</summary>
    [Fact]
    public void ALevelThatWasOverEndsAgain()
    {
        using TestGame game = TestGame.LoadToSave("level-end");
        game.Get<levelEnd>("End").finish();
        game.Run(0.5);
        // Nobody calls finish again after this, so the loaded game has to bring the last page by
        // itself.
        game.SaveAndLoad(atCheckpoint: true);
        game.RunUntil(() => game["End/Last Page"].IsActive, 5);
    }

    [Fact]
    public void WhoJoinsInAFixedViewSeesAsHisFriend()
    {
        // The view names only the one player whom the object list holds. Whoever joins later must
        // get it without being named.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Eye", "position": [0, 3, -14] },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "cameraTransformList": [{ "axis": "Eye", "cameraPosition": "Eye", "startGameWithThisView": true, "playerForView": "Game/Players/Player/Character" }] }] },
            },
            """);
        game.Run(0.3);
        game.Get<saveGameSystem>("Game/Players/Player 1")
            .saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        SceneObject party = game.Scene.Create("Party");
        // Reloading the checkpoint loads the level again. The party has to outlast that, or its
        // count of two would be gone when the players are set up.
        party.KeepBetweenLevels = true;
        party.Add<localParty>().count = 2;
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        game.Run(0.3);
        Assert.All([1, 2], number => Assert.False(game.Get<playerCamera>($"Game/Players/Player {number}/Camera Rig").isCameraTypeFree()));
    }
}
