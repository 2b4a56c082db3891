using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What components promise to write down by themselves is as it was, also where they slept, hung or waited then.</summary>
public sealed class SavedPromisesTests
{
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
                game.Get<interactionObjectMessage>("Sign").setCurrentUser(game[Character]);
                game.Get<interactionObjectMessage>("Sign").activateDevice();
            }, static game =>
            {
                int given = CountCoins(game);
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
                game.Get<eventTriggerSystem>("Lever").activateEvent();
                game.Run(2);
                game["Load"].Transform.Position = new Vector3(-5f, 0.1f, 8f);
                game.Run(2);
            }, static game => Round(game["Load"].Transform.Position)),
        ["a pickup rolled away"] = ("""
            { "template": "dropped-battery", "name": "Battery", "position": [4, 0.3, 4] },
            """, static game =>
            {
                game["Battery"].Transform.Position = new Vector3(-5f, 0.3f, 8f);
                game.Run(2);
            }, static game => Round(game["Battery"].Transform.Position)),
        ["a figure without life was carried off"] = ("""
            { "template": "falling-figure", "name": "Figure", "position": [4, 0.5, 4] },
            """, static game =>
            {
                game.Run(2);
                game["Figure/Root/Hips"].Transform.Position = new Vector3(-5f, 1f, 8f);
                game.Run(2);
            }, static game =>
            {
                game.Run(2);
                return Round(game["Figure/Root/Hips"].Transform.Position);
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
                List<healerWeapon> healers = [];
                game.Scene.FindAll(healers, includeInactive: true);
                healers[0].changeMode();
            },
            static game =>
            {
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
                return FindLauncher(game).weaponSettings.remainAmmo;
            }
        ),
        ["somebody is poisoned"] = ("""{ "template": "dummy", "name": "Dummy", "position": [0, 0, 6] },""",
            static game => game.Get<health>("Dummy").setDamageTargetOverTimeState(0f, 6f, 1f, 0.5f, false),
            static game =>
            {
                game.Run(8);
                return game.Get<health>("Dummy").healthAmount;
            }
        ),
        ["poison works slowly"] = ("""{ "template": "dummy", "name": "Dummy", "position": [0, 0, 6] },""",
            static game =>
            {
                game.Get<health>("Dummy").setDamageTargetOverTimeState(0f, 60f, 10f, 5f, false);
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
                game.Run(2);
                return game.Get<health>("Guard").sedateActive;
            }
        ),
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
                game[Character].Transform.Position = new Vector3(0f, 0f, 12f);
                game.Run(8);
            }, static game => Round(game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").mainCamera!.Transform.Position)),
    };

    public static TheoryData<string> Names => [.. Promises.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItIsAsItWas(string promise)
    {
        string? before = Play(promise, acts: false, loads: 0), expected = Play(promise, acts: true, loads: 0);
        Assert.NotEqual(before, expected);
        Assert.Equal(expected, Play(promise, acts: true, loads: 1));
        Assert.Equal(expected, Play(promise, acts: true, loads: 3));
    }

    private static string? Play(string promise, bool acts, int loads)
    {
        (string objects, Action<TestGame> act, Func<TestGame, object?> look) = Promises[promise];
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] }, "Players/Player/Character/Weapons": { "children": [{ "template": "weapon-healer" }] } } },
            { "name": "Shop", "position": [12, 0.5, 0], "vendingMachine": { "objectToSpawn": "template:dropped-coins" } },
            {{objects}}
            """);
        game.Run(0.5);
        if (acts)
        {
            act(game);
            game.Run(0.3);
        }

        for (int load = 0; load < loads; load++)
        {
            game.SaveAndLoad(atCheckpoint: load == 1);
            game.Run(0.5);
        }

        return $"{look(game)}";
    }

    private static weaponSystem FindLauncher(TestGame game)
    {
        List<weaponSystem> launchers = [];
        game.Scene.FindAll(launchers, includeInactive: true);
        return launchers[0];
    }

    private static void GiveBatteries(TestGame game)
    {
        inventoryManager bag = game.Get<inventoryManager>(Character);
        for (int i = 0; i < 8; i++)
        {
            bag.tryToPickUpObjectByName("Battery");
        }
    }

    private static int CountBatteries(TestGame game) => game.Get<inventoryManager>(Character)
        .inventoryList.Where(static slot => slot.Name == "Battery").Sum(static slot => slot.amount);

    private static int CountCoins(TestGame game)
    {
        List<pickUpObject> gifts = [];
        game.Scene.FindAll(gifts);
        return gifts.Count;
    }

    private static string Round(Vector3 place) => $"{place.X:0} {place.Y:0} {place.Z:0}";
}
