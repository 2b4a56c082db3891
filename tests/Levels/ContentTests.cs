/*
 * Plants mistakes in small levels and compares what the content checker reports, then loads the
 * game's real levels and watches them run. In the checking tests a `TestGame` supplies the scene,
 * which goes either to `ContentCheck.Run` for the whole content or, once `IsCheckingContent` is
 * set, to `CheckLevel` for one `DataFile`. Where a message is compared with its line, the line
 * breaks inside the JSON text are part of the test. The last three tests take their level names
 * from `Levels` or `Chapters.All` and look at the active level, at allocations and at loose
 * bodies. Each test makes and disposes its own game, so their order doesn't matter.
 */
using System.Text.Json.Nodes;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The game's own levels and templates.</summary>
public sealed class ContentTests
{
    /// <summary>
    /// Feeds `EveryLevelRunsWithoutAnError` through `MemberData`, which needs a public static
    /// member. The names are collected anew on each access from a fresh scene, so a level that the
    /// checker lists is tested without being entered here.
    /// </summary>
    public static TheoryData<string> Levels => [.. ContentCheck.Levels(new Scene())];

    /// <summary>
    /// The other tests here prove that mistakes are found; this one demands that the shipped
    /// content has none. A new rule in the checker that an existing level breaks therefore shows up
    /// here first, with the problems listed in the failure.
    /// </summary>
    [Fact]
    public void AllFilesAreFreeOfMistakes()
    {
        // No files are passed in, so the check runs on the content that the game comes with and
        // not on a level written for the test.
        using var game = new TestGame();
        Assert.Empty(ContentCheck.Run(game.Scene));
    }

    /// <summary>
    /// Tells a direct call from a broadcast. The horn with the `AudioSource` is a child of the
    /// lamp, so a broadcast of "stop" is answered below the lamp, while the same word called on the
    /// lamp itself is not.
    /// </summary>
    [Fact]
    public void AMessageThatNobodyCanAnswerIsFound()
    {
        using var game = TestGame.FromText("""
            { "objects": [
              { "name": "Lamp", "Light": {}, "children": [ { "name": "Horn", "AudioSource": {} } ] },
              { "name": "Gate", "eventTriggerSystem": { "triggerEventAtStart": true, "eventList": [
                { "objectToCall": "Lamp", "functionNameList": ["setActive", "stop"] },
                { "objectToCall": "Lamp", "useBroadcastMessage": true, "broadcastMessageStringList": [
                    "stop",
                    "pley"] } ] } },
              { "name": "Button", "simpleActionButton": { "objectToActive": "Lamp/Horn", "functionName": "play" } } ] }
            """);
        Assert.Equal(
            ["content/levels/test.json:4: Gate: `Lamp` never answers \"stop\"",
                "content/levels/test.json:7: Gate: `Lamp` never answers \"pley\""],
            ContentCheck.Run(game.Scene).Select(problem => problem.ToString()));
    }

    /// <summary>
    /// Some fields do nothing until a second field, a switch, is true. A value given to such a
    /// field while its switch is off is a mistake that the game itself would pass over in silence.
    /// </summary>
    [Fact]
    public void AnEventWhoseSwitchIsOffIsFound()
    {
        // `Key` is the counterpart to `Coin`: the same event, but with `useEventOnTaken` set, so
        // it must stay unreported. `Post` has two events with a switch each and must give two
        // messages for one line. `Hand` shows that the path in the message goes down through
        // nested records and list indexes.
        using var game = TestGame.FromText("""
            { "objects": [
              { "name": "Lamp", "Light": {} },
              { "name": "Key", "pickUpObject": { "useEventOnTaken": true, "eventOnTaken": ["Lamp", "setActive"] } },
              { "name": "Coin", "pickUpObject": { "eventOnTaken": ["Lamp", "setActive"] } },
              { "name": "Door", "doorSystem": { "openEvent": ["Lamp", "setActive"] } },
              { "name": "Sign", "BoxCollider": { "isTrigger": true }, "interactionObjectMessage": { "eventOnEndInteraction": ["Lamp", "setActive"] } },
              { "name": "Post", "BoxCollider": { "isTrigger": true }, "electronicDevice": { "triggerEnterEvent": ["Lamp", "setActive"], "unableToUseDeviceEvent": ["Lamp", "setActive"] } },
              { "name": "Bell", "BoxCollider": { "isTrigger": true }, "eventTriggerSystem": { "tagNeededToTrigger": "Player" } },
              { "name": "Hand", "otherPowers": { "shootsettings": { "powersList": [{ "downButtonAction": ["Lamp", "setActive"] }] } } } ] }
            """);
        Assert.Equal(
            [
                "content/levels/test.json:4: Coin: `pickUpObject.eventOnTaken` calls nobody while `useEventOnTaken` is false",
                "content/levels/test.json:5: Door: `doorSystem.openEvent` calls nobody while `useEventOnOpenAndClose` is false",
                "content/levels/test.json:6: Sign: `interactionObjectMessage.eventOnEndInteraction` calls nobody while `callEventOnInteraction` is false",
                "content/levels/test.json:7: Post: `electronicDevice.triggerEnterEvent` calls nobody while `activateEventOnTriggerEnter` is false",
                "content/levels/test.json:7: Post: `electronicDevice.unableToUseDeviceEvent` calls nobody while `activateEventIfUnableToUseDevice` is false",
                "content/levels/test.json:8: Bell: `eventTriggerSystem.tagNeededToTrigger` has no effect while `useTagToTrigger` is false",
                "content/levels/test.json:9: Hand: `otherPowers.shootsettings.powersList[0].downButtonAction` calls nobody while `useDownButton` is false",
            ],
            ContentCheck.Run(game.Scene).Select(problem => problem.ToString()));
    }

    /// <summary>Slips that a player would meet as a lock without a key, an empty chest, or a mission without an end.</summary>
    [Fact]
    public void WhatWouldNeverHappenIsFound()
    {
        using var game = TestGame.FromObjects("""
            { "template": "game" },
            { "template": "access-terminal", "name": "Keypad", "position": [0, 0, 6], "accessTerminal": { "code": "12b4" } },
            { "template": "push-button", "name": "Button", "inside": { "Use": { "simpleSwitch": { "turnOnEvent": [".", "setActive", false] } } } },
            { "template": "loot-chest", "name": "Chest", "chestSystem": { "chestPickUpList": [{ "chestPickUpTypeList": [{ "name": "Pearl", "nameIndex": 90, "amount": 1 }] }] } },
            { "name": "Raft", "solid": {}, "footStepSurfaceSystem": { "surfaceName": "Wodo" } },
            { "name": "Bell", "BoxCollider": { "isTrigger": true }, "TriggerEvents": { "entered": ["Task", "addSubObjectiveComplete", "Ring"] } },
            { "name": "Task", "objectiveEventSystem": { "objectiveInfoList": [{ "name": "Rung" }] } },
            { "name": "Ada", "dialogContentSystem": { "completeDialogInfoList": [{ "dialogInfoList": [{ "dialogLineInfoList": [{ "dialogLineContent": "Why?", "dialogInfoIDToActivate": 4 }] }] }] } },
            { "name": "Doorway", "BoxCollider": { "isTrigger": true }, "TriggerEvents": { "entered": ["Views", "setCameraTransform", "Axis"] } },
            { "name": "Axis", "children": [{ "name": "Eye" }] },
            { "name": "Horn", "eventTriggerSystem": { "triggerEventAtStart": true, "eventList": [{ "objectToCall": ".", "functionNameList": ["setActive"], "useEventFunction": true, "eventFunction": [".", "setActive", true] }] } },
            { "name": "Views", "lockedCameraSystem": { "lockedCameraList": [{ "cameraTransformList": [{ "axis": "Axis", "cameraPosition": "Axis/Eye" }] }] } },
            """);
        // Has to be set before `CheckLevel` is called. The tests in this class that check a single
        // level turn it on themselves, while those that go through `ContentCheck.Run` leave it
        // alone.
        game.Scene.IsCheckingContent = true;
        // Only this one level is checked, so nothing in the shipped levels can add to the count.
        // The empty collection passed last isn't kept, so the test judges by what `CheckLevel`
        // returns and by nothing else.
        List<DataProblem> problems = game.Scene.CheckLevel(DataFile.Read(game.Scene.Options.ContentFolder, "levels/page.json", []));
        // Only the beginnings of the messages, up to the part that tells one mistake from another.
        // The rest of each sentence may be reworded without touching this list, but the entries
        // must stay sorted by line, because they are paired by position.
        string[] expected =
        [
            "2: Keypad: `accessTerminal.code` is `12b4`",
            "3: Button/Use: `simpleSwitch.turnOnEvent` calls nobody",
            "4: Chest: `chestSystem.chestPickUpList` asks for `Pearl`",
            "5: Raft: `footStepSurfaceSystem.surfaceName` is `Wodo`",
            "6: Bell: `TriggerEvents.entered`: the mission has no step `Ring`, only `Rung`",
            "7: Task: `objectiveEventSystem` is begun by nobody",
            "8: Ada: `dialogContentSystem.completeDialogInfoList` leads from line 0 to line 4",
            "9: Doorway: `TriggerEvents.entered`: no view has its `cameraPosition` at `Axis`",
            "11: Horn: `eventTriggerSystem.functionNameList` isn't called beside `useEventFunction`",
            "12: Views: `lockedCameraSystem` changes nobody's view",
        ];
        // Sorting by line frees the test from the order in which the checks run. As the pairs are
        // made by position, one missing problem shifts all later pairs, so the first mismatch in a
        // failure is the one to look at.
        Assert.All(problems.OrderBy(static problem => problem.Line).Zip(expected),
            static pair => Assert.StartsWith($"content/levels/page.json:{pair.Second}", $"{pair.First}"));
        // `Zip` stops at the end of the shorter list. With nine problems it would make nine pairs
        // and could pass without the last entry, and with eleven it would ignore the extra one;
        // only the count rules out both.
        Assert.Equal(expected.Length, problems.Count);
    }

    /// <summary>No template can give it, so the mistake is nowhere in what the level says, but in what it doesn't.</summary>
    [Theory]
    [InlineData("""{ "template": "jump-plate" }""", "`jumpPlatform` throws nobody without a `targetPosition`")]
    [InlineData("""{ "template": "teleport-pad" }""", "`teleportationPlatform` sends nobody anywhere without a `platformToMove`")]
    [InlineData("""{ "BoxCollider": {}, "TriggerEvents": {} }""", "`TriggerEvents` notices nobody")]
    [InlineData("""{ "eventTriggerSystem": { "eventList": [{ "objectToCall": ".", "functionNameList": ["setActive"] }] } }""", "`eventTriggerSystem` never fires")]
    [InlineData("""{ "lowGravityZone": {} }""", "`lowGravityZone` notices nobody")]
    [InlineData("""{ "BoxCollider": {}, "damageOrHealTrigger": {} }""", "`damageOrHealTrigger` notices nobody")]
    [InlineData("""{ "BoxCollider": { "isTrigger": true }, "deviceStringAction": { "deviceAction": "Ring", "showIcon": true } }""", "`deviceStringAction` has no prompt")]
    [InlineData("""{ "template": "power-pickup", "pickUpObject": { "secondaryString": "Pusch" } }""", "`pickUpObject` gives nothing: no `powersAndAbilitiesSystem` has a power `Pusch`")]
    [InlineData("""{ "TriggerEvents": { "entered": ["Game/Players/Player/Character", "otherPowers.enableRegularPowerListElement", "Pusch"] }, "BoxCollider": { "isTrigger": true } }""", "`TriggerEvents.entered`: there is no power `Pusch`")]
    [InlineData("""{ "BoxCollider": { "isTrigger": true }, "headTrackTarget": {} }""", "`headTrackTarget` is looked at by nobody without `tagsToLocate`")]
    [InlineData("""{ "template": "needs-things", "useInventoryObject": { "inventoryObjectNeededList": [{ "objectNeeded": "template:dropped-battery" }] } }""", "`useInventoryObject` waits in vain for `Battery`")]
    [InlineData("""{ "template": "lock", "useInventoryObject": { "inventoryObjectNeededList": [{ "objectNeeded": "template:thing-key" }] } }""", "`useInventoryObject` waits in vain for `Key`: nobody finds")]
    [InlineData("""{ "BoxCollider": { "isTrigger": true }, "putObjectSystem": { "objectNameToPlace": "Parcel" } }, { "objectToPlaceSystem": { "objectName": "Packet" } }""", "`putObjectSystem` waits in vain for `Parcel`")]
    [InlineData("""{ "template": "loot-chest", "chestSystem": { "chestPickUpList": [{ "chestPickUpTypeList": [{ "name": "Key", "nameIndex": 3, "amount": 1 }] }] } }""", "`nameIndex` 3, where the pickup catalogue has `Coins`")]
    [InlineData("""{ "template": "loot-chest", "chestSystem": { "chestPickUpList": [{ "chestPickUpTypeList": [{ "name": "Medkit", "amount": 1 }] }] } }""", "gives nothing of `Medkit`")]
    [InlineData("""{ "template": "ammo-pickup", "pickUpObject": { "secondaryString": "Rifel" } }""", "`pickUpObject` gives nothing: there is no weapon `Rifel`")]
    [InlineData("""{ "name": "Lamp" }, { "template": "guard", "health": { "deadFuncionCall": ["Lamp", "setActive", false] } }""", "`health.deadFuncionCall` leaves out what the template does")]
    [InlineData("""{ "template": "lift", "inside": { "Cabin": { "children": [{ "template": "pressure-plate" }] } } }""", "`elevatorSystem` leaves `Plate` behind, whose `SlideJoint`")]
    [InlineData("""{ "sceneLoadSystem": { "sceneInfoList": [{ "name": "A", "sceneNumber": 90, "addSceneToList": true }, { "name": "B", "sceneNumber": 91, "addSceneToList": true }] } }""", "offers `A`, `B` to nobody")]
    [InlineData("""{ "template": "level-end" }""", "`levelEnd` is reached by nobody: no event calls its `finish`")]
    [InlineData("""{ "template": "checkpoint" }""", "`checkpointElement` lets nobody begin again here without a `checkpointSystem`")]
    [InlineData("""{ "checkpointSystem": { "checkpointSceneID": 100, "checkPointList": ["One"], "checkPoinElementtList": ["One"] } }, { "name": "One", "BoxCollider": { "isTrigger": true }, "checkpointElement": {} }, { "BoxCollider": { "isTrigger": true }, "checkpointElement": {} }""", "`One` has the same `checkpointID`, 0")]
    [InlineData("""{ "name": "All", "checkpointSystem": { "checkpointSceneID": 100, "checkPointList": ["."] }, "BoxCollider": { "isTrigger": true }, "checkpointElement": { "checkpointManager": "." } }""", "`checkpointElement` lets nobody begin again here")]
    [InlineData("""{ "name": "Task", "objectiveEventSystem": { "objectiveInfoList": [{ "name": "Key" }, { "name": "Gate" }] }, "BoxCollider": { "isTrigger": true }, "TriggerEvents": { "entered": [["Task", "startObjective"], ["Task", "addSubObjectiveComplete", "Gate"]] } }""", "`objectiveEventSystem` never ends: no event reports its step `Key`")]
    [InlineData("""{ "name": "Round", "AIWayPointPatrol": { "patrolList": [{}] }, "AIPatrolSystem": { "patrolPath": "." } }""", "`AIPatrolSystem` walks nowhere")]
    [InlineData("""{ "template": "ferry", "position": [20, 1, 20], "solid": { "size": [6, 0.3, 6] } }, { "template": "turret", "position": [21, 1.15, 21] }""", "`Shuttle` leaves `Turret` behind")]
    [InlineData("""{ "name": "A" }, { "template": "way-platform", "position": [20, 1, 20], "waypointPlatform": { "wayPoints": ["A"] } }, { "template": "lever", "position": [21, 1.15, 21] }""", "`waypointPlatform` leaves `Lever` behind")]
    [InlineData("""{ "name": "A" }, { "template": "way-platform", "waypointPlatform": { "wayPoints": ["A"] }, "solid": { "size": [9, 0.3, 9] } }""", "`solid`: nobody could stand on it")]
    [InlineData("""{ "name": "Wave", "health": { "healthAmount": 3 }, "children": [{ "template": "guard", "position": [9, 0, 9], "repeat": { "count": 2, "step": [2, 0, 0] }, "health": { "deadFuncionCall": { "+": ["Wave", "health.takeConstantDamage", 1] } } }] }""", "`health` has a `healthAmount` of 3, but the deaths that call its `takeConstantDamage` take 2")]
    [InlineData("""{ "name": "Wave", "active": false, "health": {}, "children": [{ "template": "guard", "position": [9, 0, 9], "health": { "deadFuncionCall": { "+": ["Wave", "health.takeConstantDamage", 100] } } }] }""", "`active` is false, and nothing ever switches it on")]
    [InlineData("""{ "template": "needs-things", "position": [9, 0, 9], "useInventoryObject": { "inventoryObjectNeededList": [{ "objectNeeded": "template:thing-coins" }] } }, { "template": "dropped-coins", "position": [7, 0.1, 9] }""", "`useInventoryObject` costs nothing")]
    [InlineData("""{ "commonWay": {} }""", "`commonWay` leads nowhere")]
    [InlineData("""{ "position": [0, 1, 0], "stand": [0, 0, 0], "solid": {} }""", "`position` and `stand` both say where it is")]
    [InlineData("""{ "tutorialActivatorSystem": { "pages": ["One"] } }, { "tutorialActivatorSystem": { "pages": ["Two"] } }""", "`tutorialActivatorSystem` is read by nobody")]
    [InlineData("""{ "name": "House", "stand": [0, 0, 0], "solid": { "size": [6, 3, 5] } }""", "`playerController` stands inside `House`")]
    [InlineData("""{ "name": "His", "AIWayPointPatrol": {}, "children": [{ "name": "1" }] }, { "AIWayPointPatrol": { "patrolList": [{ "wayPoints": ["His/1"] }] } }""", "`AIWayPointPatrol` leads to `1` of `His`")]
    [InlineData("""{ "inputActionManager": { "multiAxesList": [{ "axesName": "Movement", "axes": [{ "name": "Fire" }] }] } }""", "`inputActionManager` never hears `Fire`: it stands in the group")]
    [InlineData("""{ "name": "Ada", "remoteEventSystem": { "eventInfoList": [{ "name": "Sing" }] }, "dialogContentSystem": { "completeDialogInfoList": [{ "dialogInfoList": [{ "activateRemoteTriggerSystem": true, "remoteTriggerName": "Sing" }] }] } }""", "tells nobody of `Sing`: the `remoteEventSystem` of `Ada`")]
    [InlineData("""{ "template": "computer", "computerDevice": { "code": "Tür" } }""", "`computerDevice.code` is `Tür`, but no key of `allowedKeysList` types `ü`")]
    [InlineData("""{ "template": "piano", "TriggerEvents": { "entered": [".", "checkPressedKey", "c3"] } }""", "`TriggerEvents.entered`: no key is called `c3`")]
    [InlineData("""{ "template": "stones-in-order", "pressObjectsInOrderSystem": { "positionInfoList": { "C": { "positionName": "D" } } } }""", "`pressObjectsInOrderSystem` is never solved: no event calls its `checkPressedPosition` with `D`")]
    [InlineData("""{ "changePlayerStateOnTriggerSystem": { "setPlayerInputActionState": true, "multiAxesInputName": "Movment", "axesInputName": "Jump" } }""", "`changePlayerStateOnTriggerSystem` switches no key")]
    public void WhatALevelForgotToGiveIsFound(string item, string expected)
    {
        using var game = TestGame.FromObjects($$"""{ "template": "game" }, {{item}}""");
        game.Scene.IsCheckingContent = true;
        // Exactly one problem is allowed, so an item must be right in everything but the one thing
        // it leaves out. In the case of the wave, for example, two guards take 1 each from a
        // `healthAmount` of 3, which leaves 1 over, and that shortfall has to be the only
        // complaint.
        string problem = $"{Assert.Single(game.Scene.CheckLevel(DataFile.Read(game.Scene.Options.ContentFolder, "levels/page.json", [])))}";
        // The place is tested apart from the text, since the name of the object stands between
        // them and differs from item to item.
        Assert.StartsWith("content/levels/page.json:1: ", problem);
        // A part of the message is enough here. It is chosen to hold the component and the reason,
        // so that a different complaint about the same object doesn't pass.
        Assert.Contains(expected, problem);
    }

    /// <summary>What only a machine makes goes by the same catalogue, and calls the same level.</summary>
    [Theory]
    [InlineData("""{ "template": "guard", "dropPickUpSystem": { "dropPickUpList": [{ "dropPickUpTypeList": [{ "name": "Coins", "nameIndex": 1, "amount": 1, "quantity": 1 }] }] } }""", "thief: `dropPickUpSystem.dropPickUpList` asks for `Coins`")]
    [InlineData("""{ "template": "guard", "health": { "deadFuncionCall": { "+": ["Laamp", "setActive", false] } } }""", "thief: `health.deadFuncionCall`: no object `Laamp`; did you mean `Lamp`?")]
    public void AMistakeInATemplateOfTheLevelIsFound(string thief, string expected)
    {
        // This game only lends its scene and its content folder. The level under test is never
        // written to disk, but handed over as text below.
        using var game = TestGame.FromObjects("");
        game.Scene.IsCheckingContent = true;
        // `FromText` takes the path only as the name to report. The template is defined in the
        // level itself and used once, and the message must name `thief`, the template where the
        // mistake was written. The second case also needs the objects of the level: `Lamp` exists
        // only there, and it has to be offered as the likely meaning of `Laamp`.
        string problem = $"{Assert.Single(game.Scene.CheckLevel(DataFile.FromText("content/levels/page.json", $$"""
            { "templates": { "thief": {{thief}} }, "objects": [{ "template": "game" }, { "name": "Lamp" }, { "template": "thief" }] }
            """, [])))}";
        Assert.StartsWith($"content/levels/page.json:1: {expected}", problem);
    }

    /// <summary>
    /// The counterpart to the `level-end` case above, where the lack of an event that calls
    /// `finish` is a mistake. An end that is reached by `goOn` needs no `finish`, and the check
    /// must accept either way.
    /// </summary>
    [Fact]
    public void AnEndThatOnlyGoesOnIsNoMistake()
    {
        // The level names itself, `page`, as the next one, so `nextLevel` points at a level that
        // exists and can't cause a complaint of its own. The door calls `End`, which is the object
        // that the template makes.
        using var game = TestGame.FromObjects("""
            { "template": "level-end", "levelEnd": { "nextLevel": "page" } },
            { "name": "Door", "BoxCollider": { "isTrigger": true }, "TriggerEvents": { "entered": ["End", "levelEnd.goOn"] } }
            """);
        game.Scene.IsCheckingContent = true;
        Assert.Empty(game.Scene.CheckLevel(DataFile.Read(game.Scene.Options.ContentFolder, "levels/page.json", [])));
    }

    /// <summary>Whatever a component takes by name is known by where that says so. What is named right below is fine.</summary>
    [Theory]
    [InlineData("""{ "levelEnd": { "nextLevel": "homewards" } }""", "`levelEnd.nextLevel`: there is no level `homewards`; did you mean `homeward`?")]
    [InlineData("""{ "Animator": { "controller": "../animators/idle" } }""", "`Animator.controller`: there is no animator `../animators/idle`")]
    [InlineData("""{ "characterFactionManager": { "factionName": "Freind" } }""", "`characterFactionManager.factionName`: there is no faction `Freind`; did you mean `Friend`?")]
    [InlineData("""{ "playerWeaponsManager": { "weaponToStartName": "Rifel" } }""", "`playerWeaponsManager.weaponToStartName`: there is no weapon `Rifel`; did you mean `Rifle`?")]
    [InlineData("""{ "BoxCollider": { "isTrigger": true }, "TriggerEvents": { "entered": ["Game/Players/Player/Character", "pickWeapon", "Rifel"] } }""", "`TriggerEvents.entered`: there is no weapon `Rifel`; did you mean `Rifle`?")]
    [InlineData("""{ "keySign": { "action": "Jumpp" } }""", "`keySign.action`: there is no action to show the key for `Jumpp`; did you mean `Jump`?")]
    [InlineData("""{ "tutorialActivatorSystem": { "pages": ["{Jump} jumps.", "{Dnace} dances."] } }""", "`tutorialActivatorSystem.pages`: there is no action to show the key for `Dnace`")]
    [InlineData("""{ "BoxCollider": { "isTrigger": true }, "TriggerEvents": { "onlyTag": "Plyer" } }""", "`TriggerEvents.onlyTag`: there is no tag `Plyer`; did you mean `Player`?")]
    [InlineData("""{ "BoxCollider": { "isTrigger": true }, "damageOrHealTrigger": { "tagToAffectList": ["enemy", "freind"] } }""", "`damageOrHealTrigger.tagToAffectList`: there is no tag `freind`; did you mean `friend`?")]
    [InlineData("""{ "mapObjectInformation": { "typeName": "Chst" } }, { "name": "Map", "mapCreator": { "mapIconTypes": [{ "typeName": "Chest" }] } }""", "`mapObjectInformation.typeName`: there is no kind of sign on the map `Chst`; did you mean `Chest`?")]
    public void ANameThatNobodyHasIsFound(string item, string expected)
    {
        // Creates the content folder and a first `page.json`. That file is replaced below with one
        // that holds the item, once the second level is in place.
        using var game = TestGame.FromObjects("""{ "template": "game" }""");
        string content = game.Scene.Options.ContentFolder;
        // Every name in this level is right: the next level is itself, and `Look` is an action. It
        // also has to exist before `page.json` is checked, because the first case expects
        // `homeward` as the suggestion for `homewards`.
        File.WriteAllText(Path.Combine(content, "levels/homeward.json"),
            """{ "objects": [{ "levelEnd": { "nextLevel": "homeward" } }, { "keySign": { "action": "Look" } }] }""");
        File.WriteAllText(Path.Combine(content, "levels/page.json"), $$"""{ "objects": [{ "template": "game" }, {{item}}] }""");
        game.Scene.IsCheckingContent = true;
        // Without this, a checker that rejects each name it is given would pass the cases below as
        // well.
        Assert.Empty(game.Scene.CheckLevel(DataFile.Read(content, "levels/homeward.json", [])));
        // The objects at fault carry no `name`, so they are reported as `Object`. `Assert.Single`
        // also makes sure that the right names beside the wrong one, such as `enemy` beside
        // `freind`, aren't complained about.
        Assert.StartsWith($"content/levels/page.json:1: Object: {expected}",
            $"{Assert.Single(game.Scene.CheckLevel(DataFile.Read(content, "levels/page.json", [])))}");
    }

    /// <summary>Each level would miss each material of a file that can't be read.</summary>
    [Theory]
    [InlineData("""{ "stone": { "color": "#ffffff" } }""", "no field `color` on `stone`")]
    [InlineData("""{ "stone": """, "")]
    public void AMistakeInTheMaterialsIsFound(string materials, string expected)
    {
        // The level uses `stone`, so a materials file that fails to load would also leave the
        // level with an unknown material. The second text breaks off in the middle to bring that
        // about.
        using var game = new TestGame(
            ("levels/test.json", """{ "objects": [{ "solid": { "material": "stone" } }] }"""), ("materials.json", materials));
        // One problem and not two: the level's own complaint about `stone` must be held back when
        // the cause lies in the materials file.
        DataProblem problem = Assert.Single(ContentCheck.Run(game.Scene));
        // The place must be the materials file. A report against `levels/test.json` would send the
        // author to a level that has no mistake in it.
        Assert.StartsWith("content/materials.json:1: ", $"{problem}");
        Assert.Contains(expected, $"{problem}");
    }

    /// <summary>Values that no default can know.</summary>
    [Theory]
    [InlineData("carController", "settings")]
    [InlineData("motorBikeController", "settings")]
    [InlineData("sphereController", "settings")]
    [InlineData("hoverBoardController", "settings")]
    [InlineData("hoverCraftController", "accelerationCurve")]
    [InlineData("airCraftController", "accelerationSpeed")]
    [InlineData("vehicleAINavMesh", "maxSpeed")]
    [InlineData("hoverBoardWayPoints", "movementSpeed")]
    [InlineData("playerWeaponSystem", "weaponSettings", "\"weaponSettings\": { \"useBurst\": true }")]
    [InlineData("playerWeaponSystem", "weaponSettings", "\"weaponSettings\": { \"isSeeker\": true }")]
    [InlineData("AITurret", "regularProjectile", "\"regularProjectile\": \".\" }, \"BoxCollider\": { \"isTrigger\": true }, \"projectileSystem\": {")]
    public void WhatWouldNeverMoveOrFireIsFound(string component, string field, string values = "")
    {
        // What stands in `values` goes between the braces of the component. The last case uses
        // this to close the component early and open two more on the same object: the final text
        // leaves `projectileSystem` open, and the brace that was meant for `AITurret` closes it.
        using var game = TestGame.FromText($$"""{ "objects": [ { "name": "It", "{{component}}": { {{values}} } } ] }""");
        DataProblem problem = Assert.Single(ContentCheck.Run(game.Scene));
        // The backtick and the space after the field make sure that the message is about this
        // field as a whole, and not about one inside it or one with a longer name.
        Assert.Contains($"It: `{component}.{field}` ", $"{problem}");
    }

    /// <summary>The second would never be found, whatever folder it is in.</summary>
    [Theory]
    [InlineData("levels")]
    [InlineData("templates")]
    public void TwoFilesOfOneNameAreFound(string part)
    {
        // `lane` is the control: it lies in the subfolder too, but its name is used once, so a
        // subfolder by itself is no mistake. Only `yard` occurs twice, since the folder isn't part
        // of the name.
        using var game = new TestGame(($"{part}/yard.json", "{}"), ($"{part}/old/yard.json", "{}"), ($"{part}/old/lane.json", "{}"));
        // One message for the pair, not one for each file. It has to name both paths, because the
        // author must decide which of the two to rename.
        string problem = $"{Assert.Single(ContentCheck.Run(game.Scene))}";
        Assert.Contains($"content/{part}/yard.json", problem);
        Assert.Contains($"content/{part}/old/yard.json", problem);
    }

    /// <summary>
    /// A zone needs both somebody to act on and a collider that is a trigger. Each of the first two
    /// objects lacks one of these.
    /// </summary>
    [Fact]
    public void AGravityZoneThatChangesNothingIsFound()
    {
        // `Choosy` leaves `useWithPlayer` out just as `Forgotten` does, but sets
        // `checkOnlyForArtificialGravitySystem`, and that is enough for it to count as a zone with
        // a purpose. `Fine` has all it needs.
        using var game = TestGame.FromText("""
            { "objects": [
              { "name": "Forgotten", "BoxCollider": { "isTrigger": true }, "setGravity": {} },
              { "name": "Solid", "BoxCollider": {}, "setGravity": { "useWithPlayer": true } },
              { "name": "Choosy", "BoxCollider": { "isTrigger": true }, "setGravity": { "checkOnlyForArtificialGravitySystem": true } },
              { "name": "Fine", "BoxCollider": { "isTrigger": true }, "setGravity": { "useWithPlayer": true } } ] }
            """);
        // `Assert.Collection` wants exactly as many problems as there are checks, in this order. A
        // third message, about `Choosy` or `Fine`, would fail the test.
        Assert.Collection(
            ContentCheck.Run(game.Scene),
            static problem => Assert.Contains("Forgotten: `setGravity.useWithPlayer` is false", problem.ToString()),
            static problem => Assert.Contains("Solid: `setGravity` notices nobody without a collider", problem.ToString()));
    }

    /// <summary>
    /// Covers two things that leave no trace on the screen: a size given to a renderer without a
    /// shape, and a camera ride that takes no time.
    /// </summary>
    [Fact]
    public void WhatNobodyWouldSeeIsFound()
    {
        // The three rides use the same two points and differ only at the second. `Blink` gives it
        // neither a stay nor a smooth way there, so the ride takes no time. `Cut` stays for 2 and
        // `Flight` moves smoothly, and either one is enough.
        using var game = TestGame.FromText("""
            { "objects": [
              { "name": "Sail", "MeshRenderer": { "size": [1, 9, 0.1] } },
              { "name": "Sign", "MeshRenderer": { "shape": "box", "size": 2 } },
              { "name": "Blink", "cameraWaypointSystem": { "waypointList": [{ "waypointTransform": "Sail" }, { "waypointTransform": "Sign" }] } },
              { "name": "Cut", "cameraWaypointSystem": { "waypointList": [{ "waypointTransform": "Sail" }, { "waypointTransform": "Sign", "timeOnFixedPosition": 2 }] } },
              { "name": "Flight", "cameraWaypointSystem": { "waypointList": [{ "waypointTransform": "Sail" }, { "waypointTransform": "Sign", "smoothTransitionToNextPoint": true }] } } ] }
            """);
        // Two checks for five objects: `Sign`, `Cut` and `Flight` have to stay silent. `Sail` is
        // reported for its size alone and not for being used as a waypoint.
        Assert.Collection(
            ContentCheck.Run(game.Scene),
            static problem => Assert.Contains("Sail: `MeshRenderer.size` has no effect without a `shape`", problem.ToString()),
            static problem => Assert.Contains("Blink: `cameraWaypointSystem.waypointList` is over at once", problem.ToString()));
    }

    /// <summary>A model that isn't there takes many things with it: only the cause is worth a line, whoever uses the template.</summary>
    [Fact]
    public void WhatFollowsFromAMissingModelIsNotListed()
    {
        // `Muzzle` isn't written as an object anywhere; it could only come with the missing model.
        // Four places rely on it: the hinge in the template, `inside` in the yard, the button's
        // hinge, and the armoury, which wants to remove it. The button's event also calls a
        // component that the template doesn't list. Each of these would be a mistake of its own if
        // the model were there and lacked the part.
        using var game = TestGame.FromText("{}", ("levels/yard.json", """
            { "objects": [ { "template": "gun", "inside": { "Barrel/Muzzle": { "Light": {} } } },
              { "name": "Button", "sampleDoor": { "hinge": "Gun/Barrel/Muzzle", "onOpen": ["Gun", "eventTriggerSystem.activateEvent"] } } ] }
            """),
            ("templates/gun.json", """
                { "name": "Gun", "children": [ { "name": "Barrel",
                  "model": "no-such-gun", "sampleDoor": { "hinge": "Muzzle" } } ] }
                """),
            ("templates/armoury.json", """{ "children": [ { "template": "gun", "inside": { "Barrel/Muzzle": null } } ] }"""));
        Assert.Equal(
            ["content/templates/gun.json:2: Gun/Barrel: `model`: no model `no-such-gun`"],
            ContentCheck.Run(game.Scene).Select(problem => problem.ToString()));
    }

    /// <summary>
    /// The schema is what gives an editor its completion and its help texts, so this test looks for
    /// one sample of each kind: a component, a template, a field and a class.
    /// </summary>
    [Fact]
    public void EditorsLearnTheNamesOfComponentsAndFields()
    {
        // The template only has to exist. Its name is looked for in the schema below, which shows
        // that the names are gathered from the content and not from a fixed list.
        using var game = TestGame.FromText("{}", ("templates/door.json", "{}"));
        // `Write` returns the path of the file it wrote, and the test reads that file back, so
        // what is judged is the JSON that an editor would load.
        JsonNode definitions = JsonNode.Parse(File.ReadAllText(LevelSchema.Write(game.Scene)))!["definitions"]!;

        // The words that an object in a level may use. Components and `template` stand side by
        // side here, as they do in a level file.
        JsonNode words = definitions["object"]!["properties"]!;
        Assert.NotNull(words["timedLamp"]);
        Assert.Contains("door", words["template"]!.ToJsonString());
        // The type is looked up by its full name, with the namespace, while components are found
        // above by the word used in levels. The sentence is compared in full, so whoever rewords
        // the description of `range` has to change it here too.
        Assert.Equal("How far a point or spot light reaches, in metres.",
            (string?)definitions["Tarnwick.Engine.Light"]!["properties"]!["range"]!["description"]);

        // Of a class with many files, the summary of its first one counts.
        Assert.StartsWith("One player's pause menu.", (string?)words["menuPause"]!["description"]);
    }

    /// <summary>
    /// Reading a level without a complaint doesn't prove that it runs, so each one is also loaded
    /// and played for a short while.
    /// </summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void EveryLevelRunsWithoutAnError(string level)
    {
        using var game = TestGame.Load(level);
        game.Run(1);
        // Guards against a level that ends or leads on to another by itself right after the start,
        // with nobody touching a key.
        Assert.Equal(level, game.Scene.ActiveLevel);
    }

    /// <summary>What is allocated in each frame comes back as a hitch, in the middle of a jump.</summary>
    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    public void PlayingAllocatesNothing(string level)
    {
        using TestGame game = TestGame.Load(level);
        // The key is never released, so the player is walking both during the run-up and while the
        // measuring goes on. The run-up comes first so that what is allocated once, on first use,
        // isn't counted.
        game.Scene.Input.Press(KeyCode.W);
        game.Run(2);
        // The largest value there is, so that the loop begins and the first measurement replaces
        // it.
        long least = long.MaxValue;

        // Shorter than a step, which may make a sound. Somebody else may be busy for a few seconds.
        for (int i = 0; i < 50 && least > 0; i++)
        {
            // Counts what this thread has allocated since it began, so only the difference between
            // two readings means anything. Work on other threads isn't in it.
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Frames(10);
            // The least of up to 50 tries of 10 frames counts, and the first try without an
            // allocation ends the loop. A single allocation now and then is forgiven, but one in
            // each frame can't hide: at 24 bytes a frame, every try gives at least 240.
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        Assert.Equal(0, least);
    }

    /// <summary>Nobody sees why it can't be lifted.</summary>
    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    public void NothingLooseStandsInAnUnseenWall(string level)
    {
        using TestGame game = TestGame.Load(level);
        // The game is advanced by one frame before the bodies are gathered, so they are tested
        // where they stand at the start of play and not after minutes of falling or being pushed.
        game.Frames(1);
        List<Rigidbody> bodies = [];
        game.Scene.FindAll(bodies);
        List<Collider> around = [];
        List<string> stuck = [];
        // Kinematic bodies are left out, because forces don't move them and they may well be set
        // into a wall on purpose.
        foreach (Rigidbody body in bodies.Where(static body => !body.IsKinematic))
        {
            // One list serves all bodies. What was found around the last one must not count for
            // the next.
            around.Clear();
            // A ball of radius 0.1 around the centre of mass, and not the whole shape, so a body
            // that merely touches a wall or leans on it isn't caught. The mask holds only the
            // layer `Ignore Rays`; if the project had no layer of that name, `.Value` would throw
            // and the test would fail instead of finding nothing.
            game.Scene.Physics.OverlapSphere(
                body.WorldCentreOfMass, 0.1f, around, LayerMask.Of(game.Scene.Project.FindLayer("Ignore Rays")!.Value));
            // A collider without a body belongs to the fixed surroundings. The condition thereby
            // skips the colliders of the loose body itself and of other bodies nearby, and
            // triggers, which hold nothing back.
            if (around.Exists(part => !part.IsTrigger && part.Body == null))
            {
                // Gathered instead of failing at once, so that one run names all the stuck bodies
                // of a level with their positions.
                stuck.Add($"{body.Object.Name} at {body.Transform.Position}");
            }
        }

        Assert.Empty(stuck);
    }
}
