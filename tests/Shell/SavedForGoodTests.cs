/*
 * Changes something in a running game for good, saves and loads, and asserts that the change still
 * holds. A test takes a named room or builds a scene from inline objects, brings the change about
 * by calling components or pressing keys, and checks that it happened or lets it settle. Then most
 * tests go through two rounds: the first saves by hand, the second at a checkpoint and from the
 * game that the first one loaded, so a state that outlives only a single load is caught. Objects
 * and components are looked up again by path after a load, because references fetched earlier
 * belong to the scene before it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Where somebody left a thing, and what he had by then, is so in a loaded game, and in the one that is saved from it.</summary>
public sealed class SavedForGoodTests
{
    /// <summary>
    /// Leads to the object that carries the first player's own components. The saveGameSystem and
    /// the HUD are found one level higher, at Player 1.
    /// </summary>
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Ends in a comma, so that a test can write its own objects straight after it. The player
    /// starts at z = -6, and places in the tests count on that: the rocks that shake stand right
    /// there.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Who was saved can fall over, and be hit on each of his limbs.</summary>
    [Fact]
    public void EverybodyCanStillFall()
    {
        using TestGame game = TestGame.LoadToSave("gravity-power");
        // The second round starts from a loaded game, so limbs that were put together by loading
        // have to stand being saved and loaded as well.
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(0.5);
            game.Get<ragdollActivator>(Character).pushCharacter(new Vector3(0f, 0f, 3f));
            // Without this the wait below could end at once, although the push had done nothing.
            Assert.False(game.Get<playerController>(Character).canMove);
            // This wait is the real check: he has to get up and move again within 15 seconds.
            game.RunUntil(() => game.Get<playerController>(Character).canMove, atMost: 15);
        }
    }

    /// <summary>"Continue" finds it, with all that belongs to it, and leaves the others alone.</summary>
    [Fact]
    public void WithoutASlotForCheckpointsNothingIsLost()
    {
        // Ground can't serve here, since the player's own entry has to set checkpointSlotsAmount
        // to 0.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6], "saveGameSystem": { "checkpointSlotsAmount": 0 } } } },
            """);
        game.Run(0.3);
        // Leaves one save made by hand, which has to be there still at the end.
        game.SaveAndLoad();
        // Picked up after the save by hand, so only the checkpoint below knows of the bolts. If
        // "Continue" took the older save, they would be missing.
        game.Get<inventoryManager>(Character).tryToPickUpObjectByName("Bolts");
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: false);
        menu.continueGame();
        game.Frames(2);
        Assert.True(game.Get<inventoryManager>(Character).inventoryList.Exists(static slot => slot is { Name: "Bolts", amount: > 0 }));
        // One save by hand and one checkpoint make two. A count of 1 would mean that the
        // checkpoint had taken the place of the other.
        Assert.Equal(2, game.Get<saveGameSystem>("Game/Players/Player 1").loadFile().Count);
    }

    /// <summary>From wherever it is by then.</summary>
    [Fact]
    public void WhatFallsToAPlanetFallsThere()
    {
        // The planet's centre is at a height of 12 and the crate starts at 4, below it, so the
        // crate has to rise to get there.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Planet", "position": [0, 12, 8], "solid": { "shape": "sphere", "size": [6, 6, 6] } },
            { "name": "Zone", "position": [20, 0, 0], "setGravity": { "useWithAnyRigidbody": true, "useCenterPoint": true, "useCenterPointForRigidbodies": true, "centerPoint": "Planet" } },
            { "template": "crate", "name": "Crate", "position": [0, 4, 8] },
            """);
        game.Run(0.1);
        // The zone stands far off at x = 20, so the crate is handed to it by a call instead of
        // being moved into it.
        game.Get<setGravity>("Zone").checkTriggerType(game.Get<Collider>("Crate"), isEnter: true);
        game.Run(2);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            // Once to the right of the planet and once to the left, about 6.3 from its centre. The
            // crate has to fall anew in each round; one that merely stayed where it was saved
            // would prove nothing.
            game["Crate"].Transform.Position = new Vector3(round == 0 ? 6f : -6f, 14f, 8f);
            game.Run(3);
            // A sphere of size 6 has a radius of 3, so the crate's middle can't come nearer than
            // that. The rest, up to 4.2, is room for the crate itself.
            Assert.InRange(Vector3.Distance(game["Crate"].Transform.Position, game["Planet"].Transform.Position), 3f, 4.2f);
        }
    }

    /// <summary>Nobody is at the wheel.</summary>
    [Fact]
    public void ACarThatAZoneHoldsToAWallStaysThere()
    {
        // The wall is 1 thick and stands at x = 12, so its near face is at 11.5. Turned by 90
        // degrees about z, the car at x = 10.9 has its underside towards that face, and the zone
        // pulls along +x.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Wall", "stand": [12, 0, 4], "solid": { "size": [1, 16, 20] } },
            { "name": "Zone", "position": [30, 0, 0], "setGravity": { "useWithAnyRigidbody": true, "useCustomGravityDirection": true, "customGravityDirection": [1, 0, 0] } },
            { "template": "car", "name": "Car", "position": [10.9, 8, 4], "rotation": [0, 0, 90] },
            """);
        game.Frames(2);
        game.Get<setGravity>("Zone").checkTriggerType(game["Car"].GetInChildren<BoxCollider>()!, isEnter: true);
        game.Run(3);
        Vector3 place = game["Car"].Transform.Position;
        // It started at a height of 8. This shows that it holds to the wall before anything is
        // saved; a car lying on the floor would stay in its place just as well.
        Assert.InRange(place.Y, 6f, 9f);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(2);
            // Measured from the place before the first save, so what it slips in both rounds
            // counts together.
            Assert.True(Vector3.Distance(place, game["Car"].Transform.Position) < 0.5f,
                $"from {place} to {game["Car"].Transform.Position}");
        }
    }

    /// <summary>The ground is still, but what it brought down lies there.</summary>
    [Fact]
    public void WhatAShakeBroughtAboutIsSo()
    {
        // First hangs on the shake that is called below, Never on the list's entry for the action
        // "Start", which the test doesn't set off.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "First", "active": false }, { "name": "Last", "active": false }, { "name": "Never", "active": false },
            {
              "name": "Rocks", "position": [0, 0, -6],
              "externalCameraShakeSystem": {
                "externalShakeName": "Explosion", "minDistanceToShake": 20, "layer": "Everything", "useShakeEvent": true, "eventAtStart": ["First", "setActive", true],
                "shakeTriggeredByActionList": [{ "actionName": "Start", "shakeName": "Machine", "useShakeEvent": true, "eventAtStart": ["Never", "setActive", true] }],
              },
            },
            { "name": "Call", "simpleEventSystem": { "eventToCallOnActivate": ["Rocks", "externalCameraShakeSystem.setCameraShake"] } },
            """);
        game.Run(0.3);
        game.Get<simpleEventSystem>("Call").activateDevice();
        game.Run(3);
        // The event has to have run before the save, or the rounds would have nothing to keep.
        Assert.True(game["First"].IsActive);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.True(game["First"].IsActive);
            // It would be on if loading had set off the shake for "Start".
            Assert.False(game["Never"].IsActive);
        }
    }

    [Fact]
    public void ABarOnAScreenStandsWhereSomebodyMovedIt()
    {
        // With two steps the bar stands at 0 or 1. Unlocking switches the gate on and locking
        // switches it off, so the gate tells what the terminal made of the bar.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Gate", "active": false },
            {
              "name": "Terminal", "BoxCollider": { "isTrigger": true }, "accessTerminal": { "code": "12" },
              "electronicDevice": { "unlockFunctionCall": ["Gate", "setActive", true], "lockFunctionCall": ["Gate", "setActive", false] },
              "children": [{ "name": "Screen", "Canvas": { "mode": "world" }, "children": [{ "name": "Bar", "ScrollBar": { "steps": 2 } }] }],
            },
            """);
        game.Run(0.3);
        for (int round = 0; round < 2; round++)
        {
            ScrollBar bar = game.Get<ScrollBar>("Terminal/Screen/Bar");
            // 1 in the first round and 0 in the second, so the gate is saved open by hand and shut
            // at a checkpoint. The second round also shows that a loaded terminal still obeys its
            // bar.
            bar.Value = 1f - round;
            game.Get<accessTerminal>("Terminal").setLockState(bar);
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(round == 0, game["Gate"].IsActive);
            Assert.Equal(1f - round, game.Get<ScrollBar>("Terminal/Screen/Bar").Value);
        }
    }

    /// <summary>
    /// The save falls into the movement of the weapon, and the loaded game has to bring that
    /// movement to its end.
    /// </summary>
    [Fact]
    public void AWeaponOnItsWayIntoTheHandsArrivesThere()
    {
        using TestGame game = TestGame.LoadToSave("shooting-range");
        game.Run(0.5);
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Character);
        weapons.enableWeaponByName("Rifle");
        weapons.selectWeaponByName("Rifle", true);
        game.Run(3);
        game.Tap(KeyCode.Alpha1);
        // Waits for the movement to begin, not to end, so that the first save comes in the middle
        // of it.
        game.RunUntil(weapons.weaponsAreMoving, atMost: 2);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            // Time enough for the weapon to arrive. Asked directly after the load, it might still
            // be on its way.
            game.Run(2.5);
            Assert.True(game.Get<playerWeaponsManager>(Character).isPlayerCarringWeapon());
        }
    }

    [Fact]
    public void ARuinStaysARuin()
    {
        // Death leads to destruction through deadFuncionCall, so killing the tower is enough. With
        // destroyObjectAfterFacePieces off, the tower remains and can be asked after a load.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "name": "Tower", "position": [4, 1, 4], "solid": { "size": [1, 2, 1] }, "health": { "healthAmount": 10, "deadFuncionCall": [".", "destroyableObject.destroyObject"] },
              "destroyableObject": { "destroyObjectAfterFacePieces": false }, "children": [{ "name": "Foot" }],
            },
            """);
        game.Run(0.3);
        game.Get<health>("Tower").killCharacter();
        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            // Its child, its destruction and its death are kept by different objects and
            // components, so each is asked for itself.
            Assert.True(game["Tower/Foot"].IsActive);
            Assert.True(game.Get<destroyableObject>("Tower").destroyed);
            Assert.True(game.Get<health>("Tower").dead);
        }
    }

    /// <summary>It goes with its drawer, and vanishes when that shuts.</summary>
    [Fact]
    public void WhatWasPutIntoADrawerIsInIt()
    {
        // The drawer travels 0.5 to its open place, where the coin lies close by. The button "Put"
        // is what names the coin as its objectToActive.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "name": "Cupboard", "position": [5, 1, 3], "rotation": 90,
              "closetSystem": { "openType": "translate", "closetDoorList": [{ "openSpeed": 1, "doorTransform": "Drawer", "openedPosition": "Opened", "closed": true, "onlyOneDoor": true }] },
              "children": [{ "name": "Drawer", "solid": { "size": [1, 0.1, 0.6] } }, { "name": "Opened", "position": [0, 0, -0.5] }],
            },
            { "name": "Coin", "position": [4.6, 1.2, 3] }, { "name": "Put", "simpleActionButton": { "objectToActive": "Coin" } },
            """);
        game.Run(0.3);
        Use();
        // The closet is told first what is to be added, then to which drawer. Afterwards the coin
        // is found below the drawer, as the paths from here on require.
        game.Get<closetSystem>("Cupboard").setObjectToAddToCloset(game["Put"]);
        game.Get<closetSystem>("Cupboard").addObjectToCloset(game["Cupboard/Drawer"].Transform);
        for (int round = 0; round < 2; round++)
        {
            // A round begins with the drawer open, is saved so, shuts it, is saved again and opens
            // it. That leaves it open for the next round.
            Vector3 place = game["Cupboard/Drawer/Coin"].Transform.Position;
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.True(Vector3.Distance(place, game["Cupboard/Drawer/Coin"].Transform.Position) < 0.01f);
            Use();
            Assert.False(game["Cupboard/Drawer/Coin"].IsActive);
            game.SaveAndLoad(atCheckpoint: round == 1);
            // The coin has to be found although it is switched off: hidden in the shut drawer, not
            // lost.
            Assert.False(game["Cupboard/Drawer/Coin"].IsActive);
            Use();
            Assert.True(game["Cupboard/Drawer/Coin"].IsActive);
        }

        void Use()
        {
            // Toggles the drawer, so what a call does depends on the state it finds. The time that
            // runs afterwards lets the drawer reach its end.
            game.Get<closetSystem>("Cupboard").changeDoorOpenCloseState(game["Cupboard/Drawer"].Transform);
            game.Run(1.2);
        }
    }

    /// <summary>Its last place stays pressed, although it says of itself that it could be pressed again.</summary>
    [Fact]
    public void AnOrderThatWasFoundIsFound()
    {
        // Places are counted from 0, so "2" is the third and last one, which the third knob below
        // presses. Pressing it neither ends the use nor switches the object off.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Prize", "active": false },
            {
              "template": "strange-box", "name": "Box", "position": [0, 1, 4],
              "examineObjectSystem": { "examinePlaceList": { "2": { "eventOnPress": ["Prize", "setActive", true], "stopUseObjectOnPress": false, "disableObjectInteractionOnPress": false } } },
            },
            """);
        game.Run(0.3);
        // The order of the names is the solution; another order wouldn't bring the prize.
        foreach (string knob in (string[])["Teal", "Yellow", "Orange"])
        {
            game.Get<examineObjectSystem>("Box").checkExaminePlaceInfo(game[$"Box/{knob}"].Transform);
        }

        Assert.True(game["Prize"].IsActive);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.True(game["Prize"].IsActive);
            // Three places were pressed, so the count stands at 3. If it came back as 0, the order
            // would have to be found again.
            Assert.Equal(3, game.Get<examineObjectSystem>("Box").currentPlacePressedIndex);
        }
    }

    /// <summary>An event switched them on.</summary>
    [Fact]
    public void WingsAreStillSpread()
    {
        using TestGame game = TestGame.LoadToSave("flight");
        game.Run(0.3);
        game.Get<flySystem>(Character).enableOrDisableFlyingMode(true);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            // Lets the loaded game run a little, so that wings folded by its first frames would be
            // noticed.
            game.Run(0.3);
            // Switched on at the flySystem but asked at the playerController, so both have to
            // agree after a load.
            Assert.True(game.Get<playerController>(Character).flyModeActive);
        }
    }

    /// <summary>It fills up to its new size, not to what the level gave.</summary>
    [Fact]
    public void ATankThatGrewStaysLarge()
    {
        using TestGame game = TestGame.LoadToSave("jetpack");
        game.Run(0.3);
        game.Tap(KeyCode.G);
        game.Get<jetpackSystem>(Character).getJetpackFuel(50f);
        // Burns some fuel, so that the tank isn't full when it is saved and has to fill up
        // afterwards.
        game.Hold(2, KeyCode.Space);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(12);
            // The left number shows that it filled up, the right one that the 50 taken in above
            // still count towards its size.
            Assert.Equal("150 / 150", game.Get<Text>("Game/Players/Player 1/HUD/Fuel/Amount").Value);
        }
    }
}
