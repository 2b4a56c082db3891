/*
 * Brings doors, closets, platforms, zones and things made by machines into a certain state, saves,
 * loads, and compares. The state is reached through the game's own ways, such as a key press, a
 * switch or a step onto a platform, and is often checked before saving. Many tests go through two
 * rounds, where the second saves a game that was itself loaded, so a state that survives only one
 * load is found too. Several then use the thing once more, because it must not only look right but
 * still work. Turn, Describe and FindAll read the state from the present scene, so they can be
 * called again after a load.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Doors, closets, platforms and what buttons did stand in a loaded game as somebody left them.</summary>
public sealed class SavedDoorsTests
{
    private const string Character = "Game/Players/Player 1/Character";

    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>From either side, and also one that was opened and closed again; it still closes after its time.</summary>
    [Fact]
    public void DoorsStandAsTheyWereLeft()
    {
        // Back is turned by 180, so he opens it from its other side. Shut is opened and closed
        // again, Slow closes by itself after 8 seconds, and Own is never touched. Front lights the
        // lamp when it opens, which shows whether the event's result is kept too.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false, "Light": {} },
            { "template": "door", "name": "Front", "position": [0, 0, -4.6], "doorSystem": { "useEventOnOpenAndClose": true, "openEvent": ["Lamp", "setActive", true] } },
            { "template": "door", "name": "Back", "position": [6, 0, 0], "rotation": 180 },
            { "template": "door", "name": "Shut", "position": [12, 0, 0] },
            { "template": "door", "name": "Slow", "position": [18, 0, 0], "doorSystem": { "closeAfterTime": true, "timeToClose": 8 } },
            { "template": "sliding-door", "name": "Own", "position": [24, 0, 0] },
            """);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        foreach (string door in (string[])["Back", "Shut", "Slow"])
        {
            // He is put 1.2 before the door, and the short run lets the door become the thing that
            // his key press uses.
            game[Character].Transform.Position = game[door].Transform.Position + new Vector3(0f, 0f, -1.2f);
            game.Run(0.3);
            game.Tap(KeyCode.E);
            game.RunUntil(() => game.Get<doorSystem>(door).isDoorOpened());
            if (door == "Shut")
            {
                game.Tap(KeyCode.E);
                game.RunUntil(() => game.Get<doorSystem>(door).isDoorClosed());
            }
        }

        game.Run(0.1);
        string before = Describe();
        // At least the first door must be open here. Otherwise doors that never moved would give
        // equal texts before and after.
        Assert.StartsWith("Front: open", before);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(before, Describe());
            Assert.True(game["Lamp"].IsActive);
        }

        // And they still work.
        game.RunUntil(() => game.Get<doorSystem>("Slow").isDoorClosed());
        // Back was left open, so the same button call that would open a shut door has to close it.
        // This fails if the loaded door looks open but takes itself for shut.
        game.Get<doorSystem>("Back").changeDoorsStateByButton();
        game.RunUntil(() => game.Get<doorSystem>("Back").isDoorClosed());
        game.Run(0.1);
        Assert.Equal(0f, game["Back/Hinge"].Transform.LocalEulerAngles.Y, 0.1f);

        // Joins what the door says of itself with the angle of its hinge, rounded to whole
        // numbers, so a door whose state and looks disagree is noticed. A door without a hinge
        // leaves the angle empty.
        string Describe() => string.Join("; ", ((string[])["Front", "Back", "Shut", "Slow", "Own"]).Select(name =>
            $"{name}: {(game.Get<doorSystem>(name).isDoorOpened() ? "open" : "shut")} {game[name].Find("Hinge")?.Transform.LocalEulerAngles.Y:F0}"));
    }

    /// <summary>It isn't shut in a loaded game, where somebody stands in its way, nor open again for whoever came too late.</summary>
    [Fact]
    public void ADoorThatWasClosingClosesOn()
    {
        using var game = TestGame.FromObjects($$"""{{Ground}} { "template": "door", "name": "Door", "position": [0, 0, -4.6] }""");
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.RunUntil(() => game.Get<doorSystem>("Door").isDoorOpened());
        game.Tap(KeyCode.E);
        // The door is saved in the middle of closing, as soon as its angle falls under 50. It must
        // first have been fully open, so that the second press closes it.
        game.RunUntil(() => Turn() < 50f);
        game.SaveAndLoad();
        // The lower bound rules out a door that was simply shut by loading, the upper one a door
        // that was opened again. The short limit for closing then shows that it went on by itself,
        // without another press.
        Assert.InRange(Turn(), 30f, 50f);
        game.RunUntil(() => game.Get<doorSystem>("Door").isDoorClosed(), atMost: 1);
        game.Run(0.1);
        Assert.Equal(0f, Turn(), 0.1f);

        // Measures the turn away from the shut position without a sign, so it is 0 for a shut door
        // whichever way it swings.
        float Turn() => Rotation.Angle(game["Door/Hinge"].Transform.LocalRotation, Quaternion.Identity);
    }

    /// <summary>Whoever stood in a door that opens by itself may go on elsewhere.</summary>
    [Fact]
    public void ADoorThatOpenedForSomebodyClosesBehindHim()
    {
        // Player and door share the same place at z -6, so the sliding door opens without a key
        // press.
        using var game = TestGame.FromObjects($$"""{{Ground}} { "template": "sliding-door", "name": "Door", "position": [0, 0, -6] }""");
        game.RunUntil(() => game.Get<doorSystem>("Door").isDoorOpened());
        game.SaveAndLoad();
        // He still stands in the door after loading, so it must stay open for 3 seconds. When he
        // is then put at z 6 it must close, which it can do only if the loaded door notices that
        // he has left.
        game.Run(3);
        Assert.True(game.Get<doorSystem>("Door").isDoorOpened());
        game[Character].Transform.Position = new Vector3(0f, 0f, 6f);
        game.RunUntil(() => game.Get<doorSystem>("Door").isDoorClosed());
    }

    /// <summary>Who pressed it last counts, in whatever order they stand in the level; and who pressed twice changed it twice.</summary>
    [Fact]
    public void WhatButtonsDidIsDone()
    {
        // Three buttons act on the same lamp, and in the level they stand in the order Off, On,
        // Off again. They are pressed in the order Off, Off again, On, so the lamp must end up
        // lit. If their effects were repeated in the order of the level, "Off again" would come
        // last and the lamp would be dark.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "gate", "name": "Gate", "position": [20, 0, 0] },
            { "template": "door", "name": "Store", "position": [6, 0, 0], "doorSystem": { "locked": true, "openDoorWhenUnlocked": true } },
            { "name": "Lamp", "active": false, "Light": {} }, { "name": "Other Lamp", "active": false, "Light": {}, "setGameObjectActiveState": {} },
            { "template": "push-button", "name": "Off", "position": [8, 0, 0], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": ["Lamp", "setActive", false] } } } },
            { "template": "push-button", "name": "On", "position": [10, 0, 0], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": [["Lamp", "setActive", true], ["Gate", "playForward"], ["Store", "unlockDoor"]] } } } },
            { "template": "push-button", "name": "Off again", "position": [12, 0, 0], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": ["Lamp", "setActive", false] } } } },
            { "template": "push-button", "name": "Change", "position": [14, 0, 0], "inside": { "Use": { "simpleSwitch": { "objectToCallFunctions": ["Other Lamp", "changeActiveState"] } } } },
            { "template": "signal-tower", "name": "Tower", "position": [16, 0, 0] },
            """);
        game.Run(0.5);
        // Change is pressed four times on a lamp that starts dark: lit, dark, lit, dark. It must
        // therefore be dark after loading, while a single repeated change would leave it lit.
        foreach (string button in (string[])["Off", "Off again", "On", "Change", "Change", "Change", "Change", "Tower"])
        {
            game.Get<simpleSwitch>($"{button}/Use").activateDevice();
            game.Run(2);
        }

        float open = game["Gate/Doors"].Transform.LocalPosition.Y;
        // The gate must have sunk by more than 0.5, so that the height kept for comparison is that
        // of an open gate.
        Assert.True(open < -0.5f);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(open, game["Gate/Doors"].Transform.LocalPosition.Y, 0.01f);
            Assert.Equal(
                (true, false, true, true),
                (game["Lamp"].IsActive, game["Other Lamp"].IsActive,
                    game["Tower/Fire"].IsActive, game.Get<doorSystem>("Store").isDoorOpened()));
        }
    }

    /// <summary>Somebody lights them, and the mission goes on by putting them out.</summary>
    [Fact]
    public void FiresThatTheMothDrankAreOut()
    {
        using TestGame game = TestGame.LoadToSave("homeward");
        game.Run(1);
        // Lighting all three fires moves the mission on, and the mission then puts them out. The
        // game is saved only when the first fire is seen to be out, so the switches were used but
        // their fires must not burn again.
        foreach (string fire in (string[])["Gorge fire", "Needle/Fire tower", "Hill fire"])
        {
            game.Get<simpleSwitch>($"{fire}/Use").activateDevice();
            game.Run(1);
        }

        game.RunUntil(() => !game["Gorge fire/Fire"].IsActive);
        game.SaveAndLoad();
        Assert.False(game["Gorge fire/Fire"].IsActive || game["Needle/Fire tower/Fire"].IsActive || game["Hill fire/Fire"].IsActive);
    }

    /// <summary>A level may begin with it open. Then it is as somebody left it.</summary>
    [Fact]
    public void AClosetThatBeganOpenStaysClosed()
    {
        using TestGame game = TestGame.LoadChanged("closets", "levels/rooms/closets.json",
            static level => level.Replace("\"Left\": {", "\"Left\": { \"opened\": true,", StringComparison.Ordinal));
        // The changed level begins with the left door open. The angle of 110 and the visible key
        // confirm that the replaced text was found, as an unchanged level would start otherwise.
        game.Run(0.3);
        Assert.Equal(110f, game["Closet/Left"].Transform.LocalEulerAngles.Y, 1f);
        Assert.True(game["Closet/Key"].IsActive);
        game.Get<closetSystem>("Closet").changeDoorOpenCloseState(game["Closet/Left"].Transform);
        game.Run(1.5);
        // Pass 0 looks at the door that has just been closed, pass 1 at the loaded game. There the
        // level's own text still says open, and what was saved has to win over it.
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(0f, game["Closet/Left"].Transform.LocalEulerAngles.Y, 0.1f);
            Assert.False(game["Closet/Key"].IsActive);
            game.SaveAndLoad();
            game.Run(0.3);
        }
    }

    [Fact]
    public void AClosetStandsOpenAndShowsWhatIsLeftInIt()
    {
        using TestGame game = TestGame.LoadToSave("closets");
        game.Get<closetSystem>("Closet").changeDoorOpenCloseState(game["Closet/Left"].Transform);
        game.Run(1.5);
        float open = game["Closet/Left"].Transform.LocalEulerAngles.Y;
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            Assert.Equal(open, game["Closet/Left"].Transform.LocalEulerAngles.Y, 0.1f);
            Assert.True(game["Closet/Key"].IsActive);
            // The text offered to the player must fit the open door. A door that was only turned
            // to its angle, without its state, would still offer the other action.
            Assert.Equal("Close", game.Get<deviceStringAction>("Closet/Left/Use").getDeviceAction());
        }

        // The same call that opened the door now closes it, which works only if the loaded closet
        // knows that it stands open. The key is hidden again with it.
        game.Get<closetSystem>("Closet").changeDoorOpenCloseState(game["Closet/Left"].Transform);
        game.Run(1.5);
        Assert.Equal(0f, game["Closet/Left"].Transform.LocalEulerAngles.Y, 0.1f);
        Assert.False(game["Closet/Key"].IsActive);
    }

    /// <summary>Whoever lies below with it isn't dropped from above once more.</summary>
    [Fact]
    public void APlatformThatFellLiesThereAndComesBack()
    {
        using TestGame game = TestGame.LoadToSave("platforms");
        // The starting place is kept to tell later whether the platform has come back. He is put
        // just above it, as his weight on it makes it fall, and is taken away once it lies below
        // 0.3.
        Vector3 place = game["Trap"].Transform.Position;
        game[Character].Transform.Position = place + new Vector3(0f, 0.2f, 0f);
        game.RunUntil(() => game["Trap"].Transform.Position.Y < 0.3f);
        game[Character].Transform.Position = new Vector3(0f, 0f, -9f);
        game.SaveAndLoad();
        // Loading must leave the platform near the floor and not put it back up at once. It still
        // has to return within 0.01 of its starting place, so the way back has to go on in the
        // loaded game.
        Assert.InRange(game["Trap"].Transform.Position.Y, 0f, 0.4f);
        game.RunUntil(() => Vector3.Distance(place, game["Trap"].Transform.Position) < 0.01f);
    }

    /// <summary>But who goes on outside of a place that slows him down is as quick as before it.</summary>
    [Theory]
    [InlineData(2f, 0.5f)]
    [InlineData(-1f, 1f)]
    public void ThePaceOfAPlaceLastsWhenHeHasLeftIt(float saved, float pace)
    {
        using TestGame game = TestGame.LoadToSave("player-zones");
        // At z -1 he is slowed to 0.5. Saved from z 2, that pace is expected to last, while saved
        // from z -1, still inside the place, it is expected to be 1 once he goes on elsewhere.
        game[Character].Transform.Position = new Vector3(0f, 0f, -1f);
        game.RunUntil(() => game.Get<playerController>(Character).walkSpeed == 0.5f);
        game[Character].Transform.Position = new Vector3(0f, 0f, saved);
        game.Run(0.3);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        Transform elsewhere = game.Scene.Create("Elsewhere").Transform;
        elsewhere.Position = new Vector3(0f, 0f, -8f);
        for (int round = 0; round < 2; round++)
        {
            // The component is looked up again in each round, so that the second save is made by
            // the player of the loaded game and not by one from before the load.
            menu = game.Get<saveGameSystem>("Game/Players/Player 1");
            menu.saveGameCheckpoint(elsewhere.OrNull(), 1, 1, overwriteThisCheckpoint: true);
            menu.reloadLastCheckpoint();
            game.Run(0.5);
            Assert.Equal(pace, game.Get<playerController>(Character).walkSpeed);
        }
    }

    /// <summary>A guard goes on as he was, a crate lies where it was pushed, and the machine doesn't give them again.</summary>
    [Fact]
    public void WhatAMachineMadeIsThereOnce()
    {
        // The level has a guard of its own at x 12, and the machine at x 4 makes another, with a
        // crate and a car. Both guards come from the same template, so only their places tell them
        // apart.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "template": "guard", "name": "guard", "position": [12, 0, 12] },
            { "name": "Machine", "position": [4, 0.1, 8], "vendingMachine": { "spawnObjectList": true, "objectListToSpawn": ["template:guard", "template:crate", "template:car"] } },
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": ["Machine", "getObject"] } },
            """);
        game.Run(0.5);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(0.3);
        // The guard with the smallest x is the one the machine made. He is later put at x -12, so
        // the same search finds him again after a load.
        findObjectivesSystem guard = FindAll<findObjectivesSystem>(game).MinBy(static one => one.Transform.Position.X)!;
        guard.Get<health>()!.takeConstantDamage(99.7f);
        // The remaining life is read and not worked out, so the comparison holds whatever he had
        // at first. The sleep of 60 seconds is far longer than both rounds, so he must still be
        // asleep in each.
        float life = guard.Get<health>()!.healthAmount;
        guard.Transform.Position = new Vector3(-12f, 0f, 8f);
        guard.Get<health>()!.fallAsleep(60f);
        Transform crate = game["crate"].Transform, car = Assert.Single(FindAll<vehicleHUDManager>(game)).Transform;
        crate.Position = new Vector3(-10f, 0.5f, 0f);
        car.Position = new Vector3(12f, 0.5f, -8f);
        game.Run(2);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(1);
            // Two guards are the one of the level and the one of the machine. A third would mean
            // that the machine had given its things again, and a single one that the made guard
            // was lost.
            Assert.Equal(2, FindAll<findObjectivesSystem>(game).Count);
            guard = FindAll<findObjectivesSystem>(game).MinBy(static one => one.Transform.Position.X)!;
            Assert.InRange(guard.Transform.Position.X, -14f, -10f);
            Assert.Equal((life, true), (guard.Get<health>()!.healthAmount, guard.Get<health>()!.sedateActive));
            Assert.Equal(-10f, Assert.Single(game.Scene.Roots, static one => one.Object.Name == "crate").Position.X, 0.2f);
            Assert.Equal(12f, Assert.Single(FindAll<vehicleHUDManager>(game)).Transform.Position.X, 0.2f);
        }

        // The variable was set again in the last round, so this kills the guard of the loaded
        // game.
        guard.Get<health>()!.killByButton();
        game.Run(1);
        game.SaveAndLoad();
        // One living guard must be left, under the name the level gave its own, and one dead.
        // Together they show that the dead one was neither dropped nor replaced.
        Assert.Equal("guard", Assert.Single(FindAll<findObjectivesSystem>(game), static one => !applyDamage.checkIfDead(one.Object)).Name);

        // The dead one lies where he fell, and isn't made anew.
        Assert.Single(FindAll<findObjectivesSystem>(game), static one => applyDamage.checkIfDead(one.Object));
    }

    /// <summary>
    /// Searches the scene as it is at the moment of the call, so lists from before a load must not
    /// be used after it.
    /// </summary>
    private static List<T> FindAll<T>(TestGame game)
        where T : Component
    {
        List<T> all = [];
        game.Scene.FindAll(all);
        return all;
    }
}
