/*
 * Checks many components by one scheme: a table entry holds level objects as JSON, an action and a
 * look that turns the outcome into a value. Play builds a fresh game for an entry, acts if asked,
 * saves and loads as often as told and returns the look as text. ItIsAsItWas compares four such
 * plays: untouched, acted, and acted with one and with three loads. A look may run or change the
 * game itself, because it comes last and does the same in each play. To cover another component,
 * add an entry whose action changes what its look returns.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What components promise to write down by themselves is as it was, also where they slept, hung or waited then.</summary>
public sealed class SavedPromisesTests
{
    /// <summary>
    /// Path in the running game. The level data in the table writes Players/Player where lookups
    /// from code write Players/Player 1.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>What the level has, what somebody did in it, and what must then be the same in each loaded game.</summary>
    private static readonly Dictionary<string, (string Objects, Action<TestGame> Act, Func<TestGame, object?> Look)> Promises = new()
    {
        ["a machine takes batteries"] = ("""
            {
              "template": "needs-things", "name": "Machine", "position": [0, 0, -6],
              "useInventoryObject": {
                "useInventoryType": "automatic", "inventoryObjectNeededList": [{ "objectNeeded": "template:thing-battery", "amountNeeded": 3 }],
                "unlockFunctionCall": ["Shop", "getObject"],
              },
            },
            """, static game => GiveBatteries(game), static game => (CountBatteries(game), CountCoins(game))),
        ["a toll is paid"] = ("""
            {
              "template": "needs-things", "name": "Toll", "position": [0, 0, -6],
              "useInventoryObject": {
                "useInventoryType": "automatic", "canBeReUsed": true,
                "inventoryObjectNeededList": [{ "objectNeeded": "template:thing-battery", "amountNeeded": 1 }], "unlockFunctionCall": ["Shop", "getObject"],
              },
            },
            """, static game => GiveBatteries(game), static game => (CountBatteries(game), CountCoins(game))),
        ["a gear sits"] = ("""
            { "template": "rail-and-gear", "name": "Bench", "position": [0, 0, 2], "inside": { "gear": { "grabObjectParent": {} } } },
            """, static game =>
            {
                // Puts the gear right where putGear is and leaves 2 s for it to be taken in. Until
                // then putGear holds no gear and the look gives null, which differs from either
                // answer of IsActive.
                game["Bench/gear"].Transform.Position = game.Scene.Find<putGear>()!.Transform.Position;
                game.Run(2);
            }, static game => game.Scene.Find<putGear>()!.gear?.IsActive),
        ["a sign is read"] = ("""
            {
              "template": "readable-sign", "name": "Sign", "position": [0, 0, -4],
              "interactionObjectMessage": { "showMessageTime": 3, "callEventOnInteraction": true, "eventOnInteraction": ["Shop", "getObject"] },
            },
            """, static game =>
            {
                // The user is named first, because activateDevice has no argument that would say
                // who reads.
                game.Get<interactionObjectMessage>("Sign").setCurrentUser(game[Character]);
                game.Get<interactionObjectMessage>("Sign").activateDevice();
            }, static game =>
            {
                // Counted before the sign is read again, so the pair shows separately what the
                // first reading gave and what there is after another.
                int given = CountCoins(game);
                // Longer than the showMessageTime of 3, so that the second reading doesn't meet a
                // message that is still up.
                game.Run(4);
                game.Get<interactionObjectMessage>("Sign").setCurrentUser(game[Character]);
                game.Get<interactionObjectMessage>("Sign").activateDevice();
                game.Run(0.1);
                return (given, CountCoins(game));
            }
        ),
        ["a crate fell"] = ("""
            { "template": "crate", "name": "Load", "position": [4, 5, 4], "Rigidbody": { "isKinematic": true } },
            { "name": "Lever", "eventTriggerSystem": { "eventList": [{ "useEventFunction": true, "eventFunction": ["Load", "Rigidbody.isKinematic", false] }] } },
            """, static game =>
            {
                // The event clears isKinematic, and the crate falls from height 5.
                game.Get<eventTriggerSystem>("Lever").activateEvent();
                game.Run(2);
                // Moved away from under its old place. A load that merely let it fall once more
                // would leave it near X 4, Z 4 instead of X -5, Z 8.
                game["Load"].Transform.Position = new Vector3(-5f, 0.1f, 8f);
                game.Run(2);
            }, static game => Round(game["Load"].Transform.Position)),
        ["a pickup rolled away"] = ("""
            { "template": "dropped-battery", "name": "Battery", "position": [4, 0.3, 4] },
            """, static game =>
            {
                // No event is involved here: the pickup's new place is the one thing to be kept,
                // and it must not return to where the level lays it.
                game["Battery"].Transform.Position = new Vector3(-5f, 0.3f, 8f);
                game.Run(2);
            }, static game => Round(game["Battery"].Transform.Position)),
        ["a figure without life was carried off"] = ("""
            { "template": "falling-figure", "name": "Figure", "position": [4, 0.5, 4] },
            """, static game =>
            {
                // The figure collapses first, so that the move below is applied to a body already
                // at rest.
                game.Run(2);
                // Moves the hips and not the figure itself. The object's own position therefore
                // doesn't tell where the body lies; the bones have to be kept.
                game["Figure/Root/Hips"].Transform.Position = new Vector3(-5f, 1f, 8f);
                game.Run(2);
            }, static game =>
            {
                // Gives the limbs time to settle again after a load; the plays without one wait
                // just as long.
                game.Run(2);
                return Round(game["Figure/Root/Hips"].Transform.Position);
            }
        ),
        ["a sign was shoved aside"] = ("""
            { "template": "bend-sign", "name": "Sign", "position": [4, 0.1, 4] },
            """, static game =>
            {
                game["Sign"].Transform.Position = new Vector3(-5f, 0.1f, 8f);
                game.Run(2);
            }, static game => Round(game["Sign"].Transform.Position)),
        ["a ball begins to roll"] = ("""
            {
              "name": "Ball", "tag": "box", "position": [4, 0.35, 4], "solid": { "shape": "sphere", "size": [0.7, 0.7, 0.7] },
              "Rigidbody": { "mass": 3 },
            },
            """, static game =>
            {
                // Speed and spin fit together for rolling without sliding: the ball is 0.7 across,
                // so its radius is 0.35, and 0.9 / 0.35 is about 2.6 radians per second.
                game.Get<Rigidbody>("Ball").Velocity = new Vector3(0f, 0f, 0.9f);
                game.Get<Rigidbody>("Ball").AngularVelocity = new Vector3(0.9f / 0.35f, 0f, 0f);
            }, static game =>
            {
                // It starts at Z 4 and is saved after 0.3 s, at about 4.3. If the load lost its
                // speed it would stay there, below the 5 asked for; rolling on for 4 s takes it
                // well past.
                game.Run(4);
                return game["Ball"].Transform.Position.Z > 5f;
            }
        ),
        ["a beeper has sped up"] = ("""
            {
              "name": "Beeper", "AudioSource": {}, "audioClipBip": { "playTime": 60, "playRate": 1, "increasePlayRateSpeed": 0.2, "soundClip": "click" },
            },
            """, static game => game.Run(5), static game => game.Get<audioClipBip>("Beeper").playRate),
        ["a sleeping door is unlocked"] = ("""
            { "template": "door", "name": "Door", "active": false, "position": [-4, 0, 6], "doorSystem": { "locked": true, "openDoorWhenUnlocked": false } },
            { "name": "Lever", "eventTriggerSystem": { "eventList": [{ "useEventFunction": true, "eventFunction": ["Door", "unlockDoor"] }] } },
            """, static game => game.Get<eventTriggerSystem>("Lever").activateEvent(), static game =>
            {
                // The door was asleep when the lever unlocked it, so it first wakes here. Waking
                // must not bring back the locked state that the level gives it.
                game["Door"].SetActive();
                game.Run(0.2);
                bool isLocked = game.Get<doorSystem>("Door").locked;
                game["Door"].SetActive(false);
                return isLocked;
            }
        ),
        ["a sleeping turntable is turned"] = ("""
            {
              "name": "Table", "active": false, "position": [-4, 0, 6], "solid": { "size": 1 },
              "rotatingPlatform": { "rotationActive": false, "rotationSpeed": 0.1, "rotationAmount": 90, "rotationAxis": [0, 1, 0] },
            },
            { "name": "Lever", "eventTriggerSystem": { "eventList": [{ "useEventFunction": true, "eventFunction": ["Table", "rotatePlatform"] }] } },
            """, static game => game.Get<eventTriggerSystem>("Lever").activateEvent(), static game =>
            {
                // The call reached the turntable while it slept. Once awake it has 0.5 s to show
                // the quarter turn, which moves Forward from one axis to another and so survives
                // rounding to whole numbers.
                game["Table"].SetActive();
                game.Run(0.5);
                return Round(game["Table"].Transform.Forward);
            }
        ),
        ["a lamp is switched on"] = ("""
            { "name": "Lamp", "active": false },
            {
              "name": "Switch", "tag": "device", "position": [0, 1, 9], "BoxCollider": { "isTrigger": true },
              "electronicDevice": {
                "useOnlyForTrigger": true, "useEventOnStartUsingDevice": true, "eventOnStartUsingDevice": ["Lamp", "setActive", true],
                "useEventOnStopUsingDevice": true, "eventOnStopUsingDevice": ["Lamp", "setActive", false],
              },
            },
            """, static game => game.Get<electronicDevice>("Switch").activateDevice(),
            static game => (game["Lamp"].IsActive, game.Get<electronicDevice>("Switch").usingDevice)),
        ["an option is off"] = ("""
            { "name": "Lamp" },
            {
              "name": "Options", "Canvas": {},
              "playerOptionsEditorSystem": { "optionInfoList": [{ "name": "Light", "scrollBar": "Bar", "optionEvent": ["Lamp", "setActive"] }] },
              "children": [{ "name": "Bar", "ScrollBar": { "steps": 2 } }],
            },
            """, static game =>
            {
                // The bar is moved first, since the option is then set from the bar. The look
                // reads both the lamp and the bar, which must still agree after a load.
                game.Get<ScrollBar>("Options/Bar").Value = 0f;
                game.Get<playerOptionsEditorSystem>("Options").setOptionByScrollBar(game.Get<ScrollBar>("Options/Bar"));
            }, static game => (game["Lamp"].IsActive, game.Get<ScrollBar>("Options/Bar").Value)),
        ["a gift is large"] = ("""
            {
              "name": "Barrel", "position": [-4, 0.5, 6],
              "dropPickUpSystem": { "setPickupScale": true, "pickUpScale": 2, "dropPickUpList": [{ "typeIndex": 0, "dropPickUpTypeList": [{ "name": "Coins", "nameIndex": 3, "amount": 1, "quantity": 1 }] }] },
            },
            """, static game => game.Get<dropPickUpSystem>("Barrel").createDropPickUpObjects(),
            static game => game.Scene.Find<pickUpObject>()?.Transform.LocalScale),
        ["a healer is turned round"] = ("", static game =>
            {
                // The level adds nothing; the healer is the one that Play hangs among the player's
                // weapons. Inactive objects are searched too, as a weapon that isn't in hand may
                // be switched off.
                List<healerWeapon> healers = [];
                game.Scene.FindAll(healers, includeInactive: true);
                healers[0].changeMode();
            },
            static game =>
            {
                // Searched for again rather than shared with the action, because loads lie between
                // the two.
                List<healerWeapon> healers = [];
                game.Scene.FindAll(healers, includeInactive: true);
                return healers[0].healModeActive;
            }
        ),
        ["rounds are found for a launcher in the bag"] = ("", static game => FindLauncher(game).getAmmo(3),
            static game =>
            {
                // As many are found again.
                FindLauncher(game).getAmmo(2);
                // The 2 rounds are added in the play without the action as well, so what tells the
                // plays apart is what getAmmo(3) left behind.
                return FindLauncher(game).weaponSettings.remainAmmo;
            }
        ),
        ["somebody is poisoned"] = ("""{ "template": "dummy", "name": "Dummy", "position": [0, 0, 6] },""",
            static game => game.Get<health>("Dummy").setDamageTargetOverTimeState(0f, 6f, 1f, 0.5f, false),
            static game =>
            {
                // The poison was given just 0.3 s before the save, so nearly all of its work falls
                // after the load. The Dummy must end with the same health as one that was never
                // loaded.
                game.Run(8);
                return game.Get<health>("Dummy").healthAmount;
            }
        ),
        ["poison works slowly"] = ("""{ "template": "dummy", "name": "Dummy", "position": [0, 0, 6] },""",
            static game =>
            {
                game.Get<health>("Dummy").setDamageTargetOverTimeState(0f, 60f, 10f, 5f, false);
                // Saves in the middle of the course. The look comes 6.6 s after the dose without a
                // load, 7.1 s with one and 8.1 s with three, and the health must be equal in all.
                // A poison that began anew with a load would have run for just 2.5 s by then.
                game.Run(4.3);
            }, static game =>
            {
                game.Run(2);
                return game.Get<health>("Dummy").healthAmount;
            }
        ),
        ["a dart has met a guard"] = ("""{ "template": "guard", "name": "Guard", "position": [0, 0, 12] },""",
            static game => game.Get<ragdollActivator>("Guard").sedateCharacter(1f, false, 60f),
            static game =>
            {
                // The guard must still be asleep 2 s on, not merely marked so at the moment of
                // loading.
                game.Run(2);
                return game.Get<health>("Guard").sedateActive;
            }
        ),
        ["fuel is given"] = ("", static game =>
            {
                // Switched on directly, as preparation; the fuel that follows is what the look
                // reads.
                game.Get<jetpackSystem>(Character).jetpackEnabled = true;
                Call<jetpackSystem>(game, Character, "getJetpackFuel", 50f);
            }, static game => game.Get<jetpackSystem>(Character).tank.amount),
        ["a statue is turned twice"] = ("""
            { "name": "Statue", "position": [3, 1, 3], "solid": { "size": 1 } },
            { "name": "Wheel", "placeObjectInCameraEditorPositionSystem": { "objectsToMoveList": ["Statue"], "rotationAmount": 60 } },
            """, static game =>
            {
                // Two turns by 60 make 120. Keeping one of the two equal calls would give 60, and
                // playing one too many 180. Forward is multiplied by 10 before rounding, so that
                // parts such as 0.87 and 0.5 come out as 9 and 5.
                Call<placeObjectInCameraEditorPositionSystem>(game, "Wheel", "rotateObject", 1);
                Call<placeObjectInCameraEditorPositionSystem>(game, "Wheel", "rotateObject", 1);
            }, static game => Round(game["Statue"].Transform.Forward * 10f)),
        ["a machine is switched on, off and on"] = ("""
            { "name": "Piston", "simpleObject": {} },
            """, static game => Array.ForEach(["activate", "changeState", "activate", "changeState", "changeState"],
                name => Call<simpleObject>(game, "Piston", name)),
            static game => game.Get<simpleObject>("Piston").working),
        ["a machine is switched off"] = ("""
            { "name": "Piston", "simpleObject": { "working": true } },
            """, static game => Array.ForEach(["activate", "changeState"], name => Call<simpleObject>(game, "Piston", name)),
            static game => game.Get<simpleObject>("Piston").working),
        ["a cable is stretched"] = ("""
            { "template": "zipline", "name": "Cable", "position": [0, 4, 4], "zipline": { "ziplineConnected": false, "connectZiplineSpeed": 4 } },
            """, static game =>
            {
                Call<zipline>(game, "Cable", "setZiplineConnectedState", true);
                // Time for the cable to reach its full length, so that a finished state is saved.
                // The look reads that length from the Z scale of its middle line, rounded to whole
                // units.
                game.Run(20);
            }, static game => MathF.Round(game.Get<zipline>("Cable").middleLinePivot!.LocalScale.Z)),
        ["a rock comes down"] = ("""
            { "name": "Rock", "position": [4, 5, 4], "solid": { "size": 1 }, "Rigidbody": { "isKinematic": true } },
            { "name": "Lever", "setRigidbodyStateSystem": { "rigidbodyList": ["Rock"] } },
            """, static game =>
            {
                // The rock hangs at height 5 until this frees it. After a load it must lie where
                // it fell, not hang there again.
                Call<setRigidbodyStateSystem>(game, "Lever", "setKinematicState", false);
                game.Run(2);
            }, static game => Round(game["Rock"].Transform.Position)),
        ["a wall fades away"] = ("""
            { "name": "Wall", "position": [4, 1, 4], "solid": { "size": 1 }, "fadeObject": {} },
            """, static game =>
            {
                // The fading is under way or over when the game is saved, 1.3 s after this call.
                Call<fadeObject>(game, "Wall", "activeVanish", 0.5f);
                game.Run(1);
            }, static game =>
            {
                // A wall that is gone counts as not there, and its opacity is then not read.
                // Untouched, the result is (True, False); after the action it must be (False,
                // True), whether the wall vanished before the save or in the 2 s below.
                bool isThere = game.Scene.FindPath("Wall") is { } wall && wall.Get<MeshRenderer>()!.Opacity > 0.6f;
                game.Run(2);
                return (isThere, game.Scene.FindPath("Wall") == null);
            }
        ),
        ["a tower lies in ruins"] = ("""
            { "name": "Tower", "position": [4, 0, 4], "destroyableObject": { "destroyObjectAfterFacePieces": false }, "children": [{ "name": "Top", "position": [0, 5, 0], "solid": { "size": 1 } }] },
            """, static game =>
            {
                // The level keeps the pieces through destroyObjectAfterFacePieces, so the look can
                // still find Top. It started 5 units above the Tower and has 3 s to come down.
                Call<destroyableObject>(game, "Tower", "destroyObject");
                game.Run(3);
            }, static game => Round(game["Tower/Top"].Transform.Position)),
        ["a driver gets in"] = ("""
            {
              "template": "car", "name": "Car", "position": [3, 0, -6],
              "vehicleHUDManager": { "useEventsOnStateChanged": true, "eventOnGetOn": ["Shop", "getObject"], "passengerGettingOnOffEvent": ["Shop", "getObject"] },
            },
            """, static game => game["Car"].GetInChildren<IKDrivingSystem>()!.setDriverExternally(game[Character]), static game =>
            {
                // Getting on pays at the Shop, so the coins show whether a load plays those events
                // again. The second value shows that he is still at the wheel; a load has to
                // restore that without paying anew.
                game.Run(1);
                return (CountCoins(game), game.Get<vehicleHUDManager>("Car").isVehicleBeingDriven());
            }
        ),
        ["somebody hides"] = ("""
            { "template": "hiding-locker", "name": "Locker", "position": [0, 0, -4], "hideCharacterFixedPlaceSystem": { "hidenEvent": { "+": ["Shop", "getObject"] } } },
            """, static game =>
            {
                // Goes through the player's own device system, as pressing the key beside the
                // locker would, so that his side of the hiding is set up as well.
                game.Get<usingDevicesSystem>(Character).useCurrentDevice(game.Scene.Find<hideCharacterFixedPlaceSystem>()!.Object);
                game.Run(2);
            }, static game =>
            {
                // Leaves time for a late payment: if the load made him hide afresh, hidenEvent
                // would add coins.
                game.Run(2);
                return (CountCoins(game), game.Scene.Find<hideCharacterFixedPlaceSystem>()!.hidingCharacter);
            }
        ),
        ["somebody stands where he is slow"] = ("""
            {
              "name": "Mud", "position": [0, 1, -6], "active": false, "BoxCollider": { "isTrigger": true, "size": [3, 2, 3] },
              "changePlayerStateOnTriggerSystem": { "setWalkSpeedValue": true, "walkSpeedValue": 0.4 },
              "TriggerEvents": { "entered": [[".", "changePlayerStateOnTriggerSystem.setCurrentPlayer"], [".", "changePlayerStateOnTriggerSystem.changePlayerState"]] },
            },
            """, static game => Call(game["Mud"], "setActive", true),
            static game => game.Get<playerController>(Character).gait.pace),
        ["a piano is ready"] = ("""
            { "template": "piano", "name": "Piano", "position": [3, 0, 4] },
            """, static game => Call<pianoSystem>(game, "Piano", "startOrStopUsingPiano"),
            static game => game.Get<pianoSystem>("Piano").usingPiano),
        ["stones can be pressed"] = ("""
            { "template": "stones-in-order", "name": "Stones", "position": [3, 0, 4] },
            """, static game => Call<pressObjectsInOrderSystem>(game, "Stones", "startOrStopPressedObjectSystem"),
            static game => game.Get<pressObjectsInOrderSystem>("Stones").usingPressedObjectSystem),
        ["somebody steers a camera"] = ("""
            { "name": "Desk", "securityCameraControl": {} },
            """, static game => Call<securityCameraControl>(game, "Desk", "activateSecurityControl"),
            static game => game.Get<securityCameraControl>("Desk").controlEnabled),
        ["all weapons are taken away"] = ("", static game => Call<playerWeaponsManager>(game, Character, "clearWeaponList"),
            static game => game.Get<playerWeaponsManager>(Character).weaponsList.Count),
        ["a beam bounces less often"] = ("""
            { "name": "Desk", "setLaserRefractions": { "objectToChange": "Game/Players/Player/Character" }, "Canvas": {}, "children": [{ "name": "Bar", "Slider": { "max": 10, "value": 10 } }] },
            """, static game =>
            {
                // Setting the slider isn't relied upon to tell the Desk; the next line hands it
                // over by itself.
                game.Get<Slider>("Desk/Bar").Value = 3f;
                game.Get<setLaserRefractions>("Desk").getSliderValue(game.Get<Slider>("Desk/Bar"));
            }, static game =>
            {
                List<laserPlayer> beams = [];
                game.Scene.FindAll(beams, includeInactive: true);
                // The beam may be asleep until now. It is woken before its limit is read, so that
                // a value lost on waking would show.
                beams[0].Object.SetActive();
                return (game.Get<Slider>("Desk/Bar").Value, beams[0].reflactionLimit);
            }
        ),
        ["something is clicked"] = ("""
            { "name": "Thing", "pointAndClickElement": { "deactivateElementEvent": ["Shop", "getObject"] } },
            """, static game => Call<pointAndClickElement>(game, "Thing", "usePointAndClickElement"), static game =>
            {
                // The next click ends it.
                Call<pointAndClickElement>(game, "Thing", "usePointAndClickElement");
                // In the play without the action the click above is the first and opens the
                // element, so no coin comes. After the action it is the second, and
                // deactivateElementEvent pays.
                game.Run(0.2);
                return CountCoins(game);
            }
        ),
        ["something is picked up by a click"] = ("""
            { "name": "Thing", "pointAndClickElement": { "isPickup": true } },
            """, static game => game.Get<pointAndClickElement>("Thing").removeElement(),
            static game => game.Scene.FindPath("Thing") == null),
        ["half the knobs are pressed"] = ("""
            { "template": "strange-box", "name": "Box", "position": [0, 1, 4] },
            """, static game => Array.ForEach(["Teal", "Yellow"],
                knob => game.Get<examineObjectSystem>("Box").checkExaminePlaceInfo(game[$"Box/{knob}"].Transform)),
            static game => game.Get<examineObjectSystem>("Box").currentPlacePressedIndex),
        ["a prompt says the other word"] = ("""
            { "name": "Hatch", "deviceStringAction": { "deviceAction": "Open", "secondaryDeviceAction": "Close" } },
            """, static game =>
            {
                // The third call repeats the first. If a save kept each different call once, in
                // the order of first use, it would end with false and show the wrong word.
                Call<deviceStringAction>(game, "Hatch", "changeActionName", true);
                Call<deviceStringAction>(game, "Hatch", "changeActionName", false);
                Call<deviceStringAction>(game, "Hatch", "changeActionName", true);
            }, static game => game.Get<deviceStringAction>("Hatch").getDeviceAction()),
        ["somebody carries a crate"] = ("""
            {
              "template": "crate", "name": "Crate", "position": [0, 0.5, -4],
              "grabObjectEventSystem": { "eventOnGrab": ["Shop", "getObject"], "useEventOnDrop": true, "eventOnDrop": [["Shop", "getObject"], ["Shop", "getObject"]] },
            },
            """, static game =>
            {
                // Grabbing pays once and dropping twice, so the count tells what happened: one
                // payment for a plain grab, but 1 + 2 + 1 = 4 if a load made him drop the crate
                // and take it up again.
                game.Get<grabObjects>(Character).grabCurrenObject(game["Crate"]);
                game.Run(1);
            }, static game =>
            {
                game.Run(2);
                // The name shows that the crate itself is in his hands again, and not merely that
                // the coins are right; with empty hands it is null.
                return (CountCoins(game), game.Get<grabObjects>(Character).objectHeld.OrNull()?.Name);
            }
        ),
        ["a crate lies on a scale"] = ("""
            { "template": "crate", "name": "Crate", "position": [6, 0.5, -4] },
            { "name": "Scale", "position": [3, 0.1, 3], "solid": { "size": [3, 0.2, 3] }, "checkCollisionType": { "onCollisionEnter": true, "useEvents": true, "onCollisionEnterEvent": ["Shop", "getObject"] } },
            """, static game =>
            {
                // The scale's top is at 0.2, so the crate drops onto it from a little above and
                // the collision pays.
                game["Crate"].Transform.Position = new Vector3(3f, 0.8f, 3f);
                game.Run(2);
            }, static game =>
            {
                // After a load the crate touches the scale afresh. A second payment from that
                // contact would turn up within this second.
                game.Run(1);
                return CountCoins(game);
            }
        ),
        ["the level hides the compass"] = ("""
            { "name": "Fog", "TriggerEvents": { "entered": ["Game/Players/Player/HUD", "mapSystem.enableOrDisableCompass", false] } },
            """, static game => game.Get<TriggerEvents>("Fog").Entered.Raise(game.Get<Collider>(Character)),
            static game => game["Game/Players/Player 1/HUD/Map View/Compass"].IsActiveSelf),
        ["a view runs along a row of places"] = ("""
            { "name": "Way 1", "position": [0, 0, -6] }, { "name": "Way 2", "position": [0, 0, 16] },
            { "name": "Rail", "children": [{ "name": "Axis", "position": [0, 3, -4], "children": [{ "name": "Eye", "rotation": [18, 0, 0] }] }] },
            {
              "name": "Views",
              "lockedCameraSystem": { "lockedCameraList": [{ "name": "Locked", "cameraTransformList": [{
                "name": "Rail", "axis": "Rail/Axis", "cameraPosition": "Rail/Axis/Eye", "lockedCameraPivot": "Rail",
                "smoothCameraTransition": true, "cameraTransitionSpeed": 1, "followPlayerPosition": true, "followPlayerPositionSmoothly": true,
                "followPlayerPositionSpeed": 1, "useWaypoints": true, "useNextWaypointDirection": true, "waypointCameraRotationSpeed": 3,
                "waypointList": ["Way 1", "Way 2"],
              }] }] },
            },
            {
              "name": "Corridor", "position": [0, 1, 12], "BoxCollider": { "isTrigger": true, "size": [4, 2, 4] },
              "TriggerEvents": { "entered": [["Views", "getPlayerGameObject"], ["Views", "setCameraTransform", "Rail/Axis/Eye"]] },
            },
            """, static game =>
            {
                // Into the middle of the Corridor, whose trigger first tells Views who the player
                // is and then sets the camera on the rail.
                game[Character].Transform.Position = new Vector3(0f, 0f, 12f);
                // The view moves smoothly and slowly, so it gets 8 s to arrive. After a load there
                // is just 0.5 s before the look: the camera has to come back where it was and
                // can't make the journey again.
                game.Run(8);
            }, static game => Round(game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!.Transform.Position)),
    };

    /// <summary>
    /// Hands out the keys alone, so a test is named after its promise and the delegates stay in the
    /// table. A new entry becomes a test without further work.
    /// </summary>
    public static TheoryData<string> Names => [.. Promises.Keys];

    /// <summary>
    /// Each play starts from a new game, so the four results don't influence one another.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void ItIsAsItWas(string promise)
    {
        string? before = Play(promise, acts: false, loads: 0), expected = Play(promise, acts: true, loads: 0);
        // Guards the entry itself: if the action changed nothing that the look can see, the
        // comparisons below would hold without proving anything.
        Assert.NotEqual(before, expected);
        Assert.Equal(expected, Play(promise, acts: true, loads: 1));
        // Three loads in a row show what one can't: something added at each load, or something
        // that gets lost when a loaded game is saved in its turn.
        Assert.Equal(expected, Play(promise, acts: true, loads: 3));
    }

    /// <summary>
    /// Returns what the look of one promise sees, as text, after the given number of loads. With
    /// acts false the level is merely left to run, which gives the value to compare against.
    /// </summary>
    private static string? Play(string promise, bool acts, int loads)
    {
        (string objects, Action<TestGame> act, Func<TestGame, object?> look) = Promises[promise];
        // With two dollar signs a single brace is plain JSON and a double one inserts a value.
        // Entries bring their own closing commas, and an entry without objects inserts nothing.
        // The Shop is the common counter: an entry wires getObject to an event to make visible how
        // often it was raised.
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] }, "Players/Player/Character/Weapons": { "children": [{ "template": "weapon-healer" }] } } },
            { "name": "Shop", "position": [12, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            {{objects}}
            """);
        // Lets the level start and settle before anything is done to it.
        game.Run(0.5);
        if (acts)
        {
            act(game);
            // Effects that need a few frames, such as a spawned coin, are there before the first
            // save. The play without loads waits as well, so both look at the same stage.
            game.Run(0.3);
        }

        for (int load = 0; load < loads; load++)
        {
            // With three loads the second one passes atCheckpoint true and the others false, so
            // both kinds are mixed in one chain. A play with a single load uses false.
            game.SaveAndLoad(atCheckpoint: load == 1);
            game.Run(0.5);
        }

        // Text makes numbers, pairs, names and null comparable in one way, whatever type the look
        // returns. It is taken while the game still exists, as using disposes of it on return.
        return $"{look(game)}";
    }

    /// <summary>
    /// Finds the component by its path and type, then goes on as the overload below; T has to be
    /// given, since no argument reveals it.
    /// </summary>
    private static void Call<T>(TestGame game, string path, string operation, object? argument = null)
        where T : Component => Call(game.Get<T>(path), operation, argument);

    /// <summary>As an event of the level does.</summary>
    private static void Call(SceneItem target, string operation, object? argument = null)
    {
        var happening = new SceneEvent();
        // Null means that the operation takes no argument, so null itself can't be passed as one.
        // False and 0 arrive as boxed values and are handed on.
        if (argument == null)
        {
            happening.Wire(target, operation);
        }
        else
        {
            happening.Wire(target, operation, argument);
        }

        happening.Raise();
    }

    /// <summary>
    /// Finds the first weaponSystem in the scene, also while it is inactive in the bag. Call it
    /// anew after a load instead of keeping the result; with no such weapon the index fails.
    /// </summary>
    private static weaponSystem FindLauncher(TestGame game)
    {
        List<weaponSystem> launchers = [];
        game.Scene.FindAll(launchers, includeInactive: true);
        return launchers[0];
    }

    /// <summary>
    /// Offers more batteries than the machines in the table need at once. If all 8 go in, 3 taken
    /// leave 5, and a machine that took them again after a load would leave 2, so a repeat shows in
    /// the count.
    /// </summary>
    private static void GiveBatteries(TestGame game)
    {
        inventoryManager bag = game.Get<inventoryManager>(Character);
        for (int i = 0; i < 8; i++)
        {
            bag.tryToPickUpObjectByName("Battery");
        }
    }

    /// <summary>
    /// Adds up the slots of that name, as the batteries may be spread over several; without any the
    /// sum is 0.
    /// </summary>
    private static int CountBatteries(TestGame game) => game.Get<inventoryManager>(Character)
        .inventoryList.Where(static slot => slot.Name == "Battery").Sum(static slot => slot.amount);

    /// <summary>
    /// Counts pickups of whatever kind, not just coins. An entry that lays out pickups of its own
    /// would find them in this number too.
    /// </summary>
    private static int CountCoins(TestGame game)
    {
        List<pickUpObject> gifts = [];
        game.Scene.FindAll(gifts);
        return gifts.Count;
    }

    /// <summary>
    /// Whole units hide the small differences that physics leaves between plays: 7.8 and 8.2 both
    /// become 8. Smaller changes have to be scaled up by the caller before they show.
    /// </summary>
    private static string Round(Vector3 place) => $"{place.X:0} {place.Y:0} {place.Z:0}";
}
