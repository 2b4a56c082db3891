/*
 * Plays through the behaviour of doors in simulated time: a test puts the player or another object
 * somewhere, presses keys or calls the door directly, lets the game run and then reads the door's
 * state, its parts, its prompt or its mark on the map. xUnit makes a new instance of the class for
 * each test case, so the level in the shared field starts afresh every time and is disposed of
 * afterwards. Tests that need another level or a saved game load one of their own. Waits matter as
 * much as actions here, because doors, panels and prompts are given frames to react before they
 * are checked.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The room of doors: walk through, press, lock, stand in the way.</summary>
public sealed class DoorTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("doors");
    private readonly playerController player;

    /// <summary>
    /// The half second lets the level settle before a test begins, so times measured in the tests
    /// start after it.
    /// </summary>
    public DoorTests()
    {
        player = game.Scene.Find<playerController>()!;
        game.Run(0.5);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TwoLeavesOpenForWhoeverComesAndStopTogether()
    {
        doorSystem door = game.Get<doorSystem>("Sliding Door");
        Transform left = game["Sliding Door/Left"].Transform, right = game["Sliding Door/Right"].Transform;
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => door.moving);
        // The leaves are compared in every frame of the movement, not just at its end: the left
        // one at X = -0.7 needs the right one at 0.7, so a leaf that lags or stops early fails.
        while (door.moving)
        {
            game.Frames(1);
            Assert.Equal(-left.LocalPosition.X, right.LocalPosition.X, 1e-4f);
        }

        Assert.True(door.isDoorOpened());
        // W stays pressed until the player is 3 past the origin, out on the far side. Only then is
        // the door expected to close behind him.
        game.RunUntil(() => player.Transform.Position.Z > 3f);
        game.Scene.Input.Release(KeyCode.W);
        game.RunUntil(() => door.isDoorClosed());
        // One more frame passes after the door reports itself closed, and then the left leaf has
        // to be back at its closed place, X = -0.455.
        game.Frames(1);
        Assert.Equal(-0.455f, left.LocalPosition.X, 1e-4f);
    }

    [Fact]
    public void ALockedDoorIsHeardByWhoeverComes()
    {
        doorSystem door = game.Get<doorSystem>("Sliding Door");
        door.lockDoor();
        // The listener has to exist before the player walks, since the sound is made when he
        // reaches the locked door.
        HashSet<string> heard = game.Scene.Create("Ears").Add<ears>().Heard;
        game.Hold(2, KeyCode.W);
        Assert.Contains("weapon-empty", heard);
        Assert.True(door.isDoorClosed());
    }

    /// <summary>It swings away from the player on either side, and closes three seconds after it stood open.</summary>
    [Theory]
    [InlineData(-1.2f)]
    [InlineData(1.2f)]
    public void ADoorForTheKeySwingsAwayAndClosesAfterItsTime(float side)
    {
        // Heading 0 looks along +Z and 180 along -Z, so from either side the player faces the
        // door.
        Place(new Vector3(-2f, 0f, side), side < 0f ? 0f : 180f);
        doorSystem door = game.Get<doorSystem>("Door");
        game.Tap(KeyCode.E);
        game.RunUntil(() => door.isDoorOpened(), 2);
        // The product is negative only if handle and player are on opposite sides: for a player at
        // Z = -1.2 the handle must have a positive Z, for one at 1.2 a negative one.
        Assert.True(game["Door/Hinge/Handle 1"].Transform.Position.Z * side < 0f, "swings at the player");
        Assert.Equal("Close", game.Get<deviceStringAction>("Door").getDeviceAction());
        // The clock is read once the door stands open, so the time it took to swing open doesn't
        // count towards the three seconds.
        double opened = game.Scene.Time.Now;
        game.RunUntil(() => door.moving, 5);
        Assert.Equal(3f, game.Scene.Time.Since(opened), 0.1f);
        game.RunUntil(() => door.isDoorClosed());
        game.Frames(1);
        Assert.Equal(0f, Rotation.Angle(Quaternion.Identity, game["Door/Hinge"].Transform.LocalRotation), 0.02f);
    }

    [Fact]
    public void ALockedDoorStaysShutAndTheMapSaysSo()
    {
        doorSystem door = game.Get<doorSystem>("Cellar");
        door.openDoors();
        // The door is opened first, so the bolt is used on an open door, which must end up both
        // closed and locked.
        game.RunUntil(() => door.isDoorOpened());
        game.Get<simpleSwitch>("Bolt/Use").activateDevice();
        game.RunUntil(() => door.isDoorClosed() && door.locked);
        Place(new Vector3(2f, 0f, -1.2f), 0f);
        Assert.Equal("Locked", game.Get<deviceStringAction>("Cellar").getDeviceAction());
        game.Tap(KeyCode.E);
        // A door that gave way to the key would have left its closed state in this half second.
        game.Run(0.5);
        Assert.True(door.isDoorClosed());
        Assert.Equal("Locked Door", markRegister.Of(game.Scene).find(door.Object)!.onMap!.typeName);
        // The same switch that locked the door now unlocks it. The prompt has to change from
        // Locked to Open before the key is tried again.
        game.Get<simpleSwitch>("Bolt/Use").activateDevice();
        game.Run(0.1);
        Assert.Equal("Open", game.Get<deviceStringAction>("Cellar").getDeviceAction());
        game.Tap(KeyCode.E);
        game.RunUntil(() => door.isDoorOpened(), 2);
        Assert.Equal("Unlocked Door", markRegister.Of(game.Scene).find(door.Object)!.onMap!.typeName);
    }

    [Theory]
    [InlineData("Sliding Door", -6f)]
    [InlineData("Door", -2f)]
    public void ADoorThatMeetsSomebodyOpensAgainAndClosesLater(string name, float place)
    {
        doorSystem door = game.Get<doorSystem>(name);
        // With no tags left in the list, the door has no tag by which to open for the player who
        // is about to stand in it.
        door.tagListToOpen.Clear();
        door.openDoors();
        game.RunUntil(() => door.isDoorOpened());
        Place(new Vector3(place + 0.1f, 0f, name == "Door" ? 0.3f : 0f), 0f);
        door.closeDoors();
        bool reopened = false;
        for (int i = 0; i < 400; i++)
        {
            game.Frames(1);
            reopened |= door.isDoorClosing() || door.isDoorOpened();
            // Whatever the door does in these 400 frames, it may not push him: he has to stay
            // within 0.06 of where he was put.
            Assert.Equal(place + 0.1f, player.Transform.Position.X, 0.06f);
        }

        Assert.True(reopened);
        // Nobody calls closeDoors again. Once the player is out of the way, the door has to close
        // by itself.
        Place(new Vector3(place, 0f, -6f), 0f);
        game.RunUntil(() => door.isDoorClosed());
    }

    /// <summary>The root of a car has the tag, its doors and wheels have the colliders.</summary>
    [Fact]
    public void AGateForVehiclesOpensForAnyPartOfACar()
    {
        using var yard = TestGame.FromText("""
            {
              "objects": [
                {
                  "name": "Gate", "BoxCollider": { "isTrigger": true, "size": 6 },
                  "doorSystem": { "tagListToOpen": ["vehicle"], "openSpeed": 2, "doorsInfo": [{ "doorMesh": "Leaf", "openedPosition": "Up" }] },
                  "children": [{ "name": "Leaf", "solid": {} }, { "name": "Up", "position": [0, 3, 0] }],
                },
                { "name": "Car", "tag": "vehicle", "position": [20, 0, 0], "Rigidbody": { "useGravity": false }, "children": [{ "name": "Door", "solid": {} }] },
              ],
            }
            """);
        doorSystem gate = yard.Get<doorSystem>("Gate");
        // The gate is seen closed while the car is still at X = 20, so the opening later on is due
        // to the car's arrival. At X = 3 the car stands at the edge of the trigger, which is 6
        // wide.
        yard.Run(0.5);
        Assert.True(gate.isDoorClosed());
        yard["Car"].Transform.Position = new Vector3(3f, 0f, 0f);
        yard.RunUntil(() => gate.isDoorOpened(), 3);
    }

    /// <summary>The lock that hangs on it is used, not the door, until its key was in it: from both sides.</summary>
    [Theory]
    [InlineData(-2.5f)]
    [InlineData(2.5f)]
    public void AKeyOpensADoorWithALock(float side)
    {
        doorSystem door = game.Get<doorSystem>("Store");
        Place(new Vector3(12.2f, 0f, side), side < 0f ? 0f : 180f);
        game.Hold(1, KeyCode.W);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // The key press without the key in the inventory has to leave the lock as it was.
        Assert.True(door.locked);

        player.Get<inventoryManager>()!.tryToPickUpObjectByName("Key");
        game.Tap(KeyCode.E);
        game.RunUntil(() => !door.locked, 1);
        // Unlocking and opening are two separate uses: the press before this pause turns the lock,
        // the one after it opens the door.
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.RunUntil(() => door.isDoorOpened(), 2);
    }

    /// <summary>Its lock wants nothing more: from whoever comes back, from a friend, and in a loaded game.</summary>
    [Fact]
    public void ADoorWhoseLockIsOpenOpensToWhoeverComesLater()
    {
        using var later = TestGame.LoadToSave("doors");
        later["Game/Players/Player 1/Character"].Get<inventoryManager>()!.tryToPickUpObjectByName("Key");
        Use();
        later.RunUntil(() => !later.Get<doorSystem>("Store").locked, 1);
        // The first round uses the door in the game where the lock was opened, the second in the
        // game loaded from its save. Door and player are looked up by name each time instead of
        // being kept, so the checks reach the objects of the scene as it is after loading.
        for (int round = 0; round < 2; round++)
        {
            Use();
            later.RunUntil(() => later.Get<doorSystem>("Store").isDoorOpened(), 2);
            Use();
            later.RunUntil(() => later.Get<doorSystem>("Store").isDoorClosed(), 3);
            later.SaveAndLoad();
        }

        // Goes far away first and then comes back, so that each use is a new arrival at the door
        // and not a second press from the same spot.
        void Use()
        {
            later["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -9f);
            later.Run(0.3);
            later["Game/Players/Player 1/Character"].Transform.Position = new Vector3(11.7f, 0f, -1.3f);
            later.Run(0.3);
            later.Tap(KeyCode.E);
            later.Run(0.3);
        }
    }

    /// <summary>It doesn't turn round and go through the first one.</summary>
    [Fact]
    public void ADoorSwingsOnThoughSomebodyComesFromTheOtherSide()
    {
        doorSystem door = game.Get<doorSystem>("Door");
        door.doorTypeInfo = doorSystem.doorType.trigger;
        (door.useEventOnOpenAndClose, int opened) = (true, 0);
        door.openEvent.Add(() => opened++);
        Place(new Vector3(-2f, 0f, -1.3f), 0f);
        // Together with the wait inside Place this gives the door 0.6 seconds, enough to be on its
        // way but not yet done when the second one appears.
        game.Run(0.2);
        Assert.True(door.moving);
        SceneObject other = game.Scene.Create("Other", new Vector3(-2.6f, 1f, 1.2f));
        other.Tag = "friend";
        other.Add<SphereCollider>();
        other.Add<Rigidbody>(static body => body.IsKinematic = true);
        game.Run(0.2);
        // The player stands at negative Z, so the handle belongs on the positive side and must
        // still be there after the other has arrived. One count of the event shows that his
        // arrival didn't start a second opening.
        Assert.True(game["Door/Hinge/Handle 1"].Transform.Position.Z > 0.3f);
        Assert.Equal(1, opened);
    }

    [Fact]
    public void ADoorThatIsLockedFromTheStartSaysSoOnTheMap()
    {
        // The test never calls lockDoor: the mark has to follow from the state in which the level
        // was loaded.
        using var yard = TestGame.Load("old-station");
        yard.Run(0.2);
        Assert.Equal("Locked Door", markRegister.Of(yard.Scene).find(yard["Hall door"])!.onMap!.typeName);
    }

    [Fact]
    public void APanelOfLightGoesOutOpensAfterItsTimeAndIsBackWhenTheDoorHasClosed()
    {
        Place(new Vector3(8f, 0f, -1.4f), 0f);
        doorSystem door = game.Get<doorSystem>("Hologram Door");
        Text words = game.Get<Text>("Hologram Door/Panel/Front/Words");
        Image halo = game.Get<Image>("Hologram Door/Panel/Front/Halo");
        // The halo's own alpha is kept, since that is what it must return to. The words are
        // expected back at 1.
        float alpha = halo.Colour.A;
        game.Run(0.2);
        Assert.Equal("OPEN", words.Value);

        // Nobody sees this part of the level for a moment.
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // This interrupts the first key press half a second after it was made. Had its wait gone
        // on, the door would already be moving when it is checked below, more than three seconds
        // after that press.
        door.Object.SetActive(false);
        game.Run(0.1);
        door.Object.SetActive(true);
        game.Run(0.8);
        game.Tap(KeyCode.E);
        game.Run(0.36);
        Assert.Equal(0f, words.Colour.A, 0.01f);
        Assert.Equal(0f, halo.Colour.A, 0.01f);
        // Counted from the second press, the door still rests after 0.36 + 1.5 = 1.86 seconds and
        // moves after 2.11, so its wait ends between the two. The panel has faded out long before,
        // within the first 0.36.
        game.Run(1.5);
        Assert.False(door.moving);
        game.Run(0.25);
        Assert.True(door.moving);
        game.RunUntil(() => door.isDoorOpened());
        // He walks on through the doorway, so that the door can close and the panel come back.
        game.Hold(1.5, KeyCode.W);
        game.RunUntil(() => door.isDoorClosed());
        game.Run(0.5);
        Assert.Equal(1f, words.Colour.A, 0.01f);
        Assert.Equal(alpha, halo.Colour.A, 0.01f);
        Assert.Equal("CLOSED", words.Value);

        // Also for who presses twice.
        Place(new Vector3(8f, 0f, 1.4f), 180f);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The second press comes after one second, when the panel has faded but the door hasn't
        // started. If the panel took its alpha of that moment for the normal one, the halo would
        // come back at 0.
        game.Tap(KeyCode.E);
        game.RunUntil(() => door.isDoorOpened());
        game.RunUntil(() => door.isDoorClosed());
        game.Run(0.5);
        Assert.Equal(alpha, halo.Colour.A, 0.01f);
    }

    /// <summary>It takes its time and tells others, as when somebody presses the key.</summary>
    /// <summary>Nothing else would open it for him.</summary>
    [Theory]
    [InlineData("Sliding Door", -6f)]
    [InlineData("Hologram Door", 8f)]
    public void ADoorThatClosesByTimeStaysOpenForWhoeverItOpenedFor(string name, float place)
    {
        doorSystem door = game.Get<doorSystem>(name);
        (door.closeAfterTime, door.timeToClose) = (true, 1f);
        // Only a door with a panel has this component. For the sliding door the lookup gives null
        // and nothing is set.
        door.Object.GetInChildren<hologramDoor>()?.openOnTrigger = true;
        game.Run(0.3);
        // This local hides the field of the same name and is a Transform, not the controller.
        Transform player = game.Scene.Find<playerController>()!.Transform;
        player.Position = new Vector3(place, 0f, -1.4f);
        game.RunUntil(() => door.isDoorOpened(), 6);
        // The door is checked in each frame, so one that closed for a moment and opened again
        // would fail too.
        for (int i = 0; i < 200; i++)
        {
            game.Frames(1);
            Assert.True(door.isDoorOpened());
        }

        player.Position = new Vector3(place, 0f, -6f);
        game.RunUntil(() => door.isDoorClosed(), 4);
    }

    [Fact]
    public void APanelOfLightMayOpenForWhoeverComes()
    {
        doorSystem door = game.Get<doorSystem>("Hologram Door");
        hologramDoor panel = game.Get<hologramDoor>("Hologram Door/Panel");
        int told = 0;
        (panel.openOnTrigger, panel.useEventOnOpen) = (true, true);
        panel.eventOnOpen.Add(() => told++);
        Place(new Vector3(8f, 0f, -4f), 0f);
        game.Scene.Input.Press(KeyCode.W);
        // Waiting for either of the two shows which came first: if the door moved before the
        // event, the check below would find it moving.
        game.RunUntil(() => told > 0 || door.moving);
        game.Scene.Input.Release(KeyCode.W);
        // The event has been raised once, yet 1.2 seconds later the door still rests, because the
        // panel announces the opening ahead of it.
        game.Run(1.2);
        Assert.Equal((false, 1), (door.moving, told));
        game.RunUntil(() => door.isDoorOpened(), 3);
    }

    [Fact]
    public void APanelOfLightAtADoorWithAButtonKnowsWhenItIsUnlocked()
    {
        doorSystem door = game.Get<doorSystem>("Hologram Door");
        door.doorTypeInfo = doorSystem.doorType.button;
        door.lockDoor();
        // The player is still where the level put him, away from this door, so after unlocking the
        // panel says CLOSED. It says OPEN only to somebody near.
        game.Run(0.3);
        Text words = game.Get<Text>("Hologram Door/Panel/Front/Words");
        Assert.Equal("LOCKED", words.Value);
        door.unlockDoor();
        game.Run(0.3);
        Assert.Equal("CLOSED", words.Value);
    }

    /// <summary>A lever in one part of a level may unlock what sleeps in another.</summary>
    [Fact]
    public void ADoorThatSleepsIsLockedAndUnlocked()
    {
        doorSystem door = game.Get<doorSystem>("Hologram Door");
        game.Run(0.2);
        foreach ((bool isLocked, string words) in ((bool, string)[])[(true, "LOCKED"), (false, "CLOSED")])
        {
            // The lock changes while the door is inactive, and the words are read only after it
            // has woken. The order of the pairs matters, as the second pass unlocks what the first
            // has locked.
            door.Object.SetActive(false);
            (isLocked ? (Action)door.lockDoor : door.unlockDoor)();
            door.Object.SetActive();
            game.Run(0.2);
            Assert.Equal((isLocked, words), (door.locked, game.Get<Text>("Hologram Door/Panel/Front/Words").Value));
        }
    }

    /// <summary>And its words are those for whoever stands there, also when it is unlocked before him.</summary>
    [Fact]
    public void APanelOfLightOffersOnlyWhatItCanDo()
    {
        doorSystem door = game.Get<doorSystem>("Hologram Door");
        Text words = game.Get<Text>("Hologram Door/Panel/Front/Words");
        SceneObject prompt = game["Game/Players/Player 1/HUD/Use Prompt"];
        game.Run(0.2);
        // He stays on this spot until the end, so words and prompt can change only through the
        // lock and, at last, through the opened door.
        game.Scene.Find<playerController>()!.Transform.Position = new Vector3(8f, 0f, -1.2f);
        game.Run(0.5);
        Assert.Equal(("OPEN", true), (words.Value, prompt.IsActive));
        door.lockDoor();
        game.Run(0.3);
        Assert.Equal(("LOCKED", false), (words.Value, prompt.IsActive));
        door.unlockDoor();
        game.Run(0.3);
        Assert.Equal(("OPEN", true), (words.Value, prompt.IsActive));
        game.Tap(KeyCode.E);
        game.RunUntil(() => door.isDoorOpened());
        Assert.False(prompt.IsActive);
    }

    /// <summary>Each shot keeps it open for as long again.</summary>
    [Fact]
    public void ATargetOpensItsDoorToShotsOnly()
    {
        using var range = TestGame.Load("shot-door");
        doorSystem door = range.Get<doorSystem>("Shot Door");
        Transform view = range.Scene.Find<playerController>()!.getPlayerCameraManager()!.getMainCamera()!.Transform;
        range.Run(0.5);
        range.Tap(KeyCode.H);
        range.Run(1.2);
        range.Scene.Input.Press(KeyCode.Mouse1);
        Gaze.Rest(range, view, range["Shot Door/Target"].Transform.Position);
        // Standing there and aiming at the target must not open the door. Only the shot that
        // follows may.
        Assert.True(door.isDoorClosed());
        range.Tap(KeyCode.Mouse0);
        range.RunUntil(() => door.isDoorOpened(), 3);
        range.Run(4);
        range.Tap(KeyCode.Mouse0);
        // By now about eight seconds have passed since the door opened, four of them after the
        // second shot. With no third shot it has to close.
        range.Run(4);
        Assert.True(door.isDoorOpened());
        range.RunUntil(() => door.isDoorClosed(), 5);
    }

    [Fact]
    public void GuardsOpenDoorsAndFindAnotherWayWhenOneIsLocked()
    {
        using var watch = TestGame.Load("guarded-doors");
        doorSystem near = watch.Get<doorSystem>("Near door"), far = watch.Get<doorSystem>("Far door");
        Transform guard = watch["Guard"].Transform;
        watch.RunUntil(() => guard.Position.Z < -2.5f);
        watch.RunUntil(() => guard.Position.Z > 4f, 15);
        // An X within 1 of 0 shows which way the guard took while both doors were unlocked.
        Assert.Equal(0f, guard.Position.X, 1f);
        // The lock is set only once the door is shut. That way the check further down, that it is
        // still closed, means the guard didn't pass through it.
        watch.RunUntil(() => near.isDoorClosed());
        near.lockDoor();
        watch.RunUntil(() => far.moving, 25);
        watch.RunUntil(() => guard.Position.Z < -2.5f, 25);
        Assert.True(near.isDoorClosed());
        near.unlockDoor();
        // After unlocking, the guard has to come back to the near door by himself. Nothing in the
        // test sends him there.
        watch.RunUntil(() => near.moving, 20);
        watch.RunUntil(() => guard.Position.Z > 4f, 15);
    }

    /// <summary>
    /// Puts the player somewhere at rest and looking straight ahead: the camera is turned with him,
    /// and his velocity is cleared so that earlier walking doesn't carry him off the spot. It also
    /// lets 0.4 seconds pass, in which doors may already react, so a test that measures time has to
    /// count them.
    /// </summary>
    private void Place(Vector3 place, float heading)
    {
        player.Transform.SetPose(place, Rotation.Euler(0f, heading, 0f));
        player.playerCameraManager!.Transform.Rotation = player.Transform.Rotation;
        player.mainRigidbody!.Velocity = Vector3.Zero;
        game.Run(0.4);
    }
}
