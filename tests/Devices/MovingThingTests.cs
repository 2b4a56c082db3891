/*
 * Runs small levels for a set span of game time and checks where blocks, doors, drawers and fading
 * walls stand afterwards, and what they hide. Most tests here load the levels "moving-things" or
 * "closets"; the others write their scene as text, so that distances can be read beside the
 * checks. A test acts by a key press, by activateDevice on a switch or by a direct call, and then
 * has to let time run, because doors and fades need frames to finish. The tests share no state: a
 * game is made at the start of a test and disposed at its end.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What moves and changes by itself in a level, and a closet.</summary>
public sealed class MovingThingTests
{
    [Fact]
    public void TheBlockSwingsAMetreToEachSideAndTheClockGoesOn()
    {
        using var game = TestGame.Load("moving-things");
        // The block is looked up once and its transform read after each frame. The extremes start
        // on the wrong sides, 0 for the least and -20 for the most, so that the first position
        // replaces both.
        Transform block = game["Block"].Transform;
        (float least, float most) = (0f, -20f);
        int before = game.Get<clock>("Clock").seconds;
        for (int i = 0; i < 501; i++)
        {
            game.Frames(1);
            (least, most) = (MathF.Min(least, block.Position.X), MathF.Max(most, block.Position.X));
        }

        // The swing is centred on x = -6: one metre to each side gives -7 and -5.
        Assert.Equal(-7f, least, 0.01f);
        Assert.Equal(-5f, most, 0.01f);
        // Only the seconds within the minute are compared, so the level's clock must start early
        // enough for ten more to fit: from 49 it reaches 59, from 50 it would run into the next
        // minute.
        Assert.Equal(before + 10, game.Get<clock>("Clock").seconds);
    }

    /// <summary>Whoever saved on it still stands on it.</summary>
    [Fact]
    public void TheBlockIsWhereItWasInALoadedGame()
    {
        using var game = TestGame.LoadToSave("moving-things");
        // The block has to be well away from where the level puts it, or a game that forgot its
        // place would pass too.
        game.Run(1.2);
        float before = game["Block"].Transform.Position.X;
        game.SaveAndLoad();
        Assert.Equal(before, game["Block"].Transform.Position.X, 0.1f);
    }

    [Fact]
    public void AClockThatRacesLosesNoTime()
    {
        using var game = TestGame.Load("moving-things");
        clock clock = game.Get<clock>("Clock");
        int before = Seconds();
        // At 600 times the pace, ten seconds must give 6000, with ten to spare either way. A clock
        // that went on by at most one second a frame would fall far short.
        clock.speed = 600f;
        game.Run(10);
        Assert.InRange(Seconds() - before, 5990, 6010);

        // Folds hours and minutes into seconds, so that a carry doesn't disturb the difference:
        // 1:02:03 gives (1 * 60 + 2) * 60 + 3 = 3723. Days aren't counted, so the run mustn't
        // cross midnight.
        int Seconds() => (((clock.hours * 60) + clock.minutes) * 60) + clock.seconds;
    }

    [Fact]
    public void TheFanPushesSteadily()
    {
        using var game = TestGame.Load("moving-things");
        Transform player = game.Scene.Find<playerController>()!.Transform;
        player.Position = new Vector3(-1.5f, 0f, 1.5f);
        float last = player.Position.Z;
        game.Run(0.3);
        for (int i = 0; i < 4; i++)
        {
            // Each quarter of a second is measured by itself. The lower limit catches a push that
            // dies down after the first shove, the upper one a push that throws him.
            game.Run(0.25);
            Assert.InRange(last - player.Position.Z, 0.05f, 1.5f);
            last = player.Position.Z;
        }

        // Away from the fan he must stay where he is, so the push has to end somewhere.
        player.Position = new Vector3(-5f, 0f, -5f);
        game.Run(1);
        Assert.Equal(-5f, player.Position.Z, 0.1f);
    }

    [Fact]
    public void TheSignIsReadNearbyTheSparkGoesOutAndTheCrateGoesAndComes()
    {
        using var game = TestGame.Load("moving-things");
        Transform player = game.Scene.Find<playerController>()!.Transform;
        TextLabel hint = game.Get<TextLabel>("Hint");
        game.Run(0.3);
        Assert.False(hint.Enabled);
        player.Position = new Vector3(6f, 0f, -2f);
        game.Run(0.3);
        Assert.True(hint.Enabled);
        Assert.Contains("\n", hint.Value, StringComparison.Ordinal);
        // Both are looked up while they exist, since the spark is asked after its end whether it
        // is alive.
        SceneObject crate = game["Crate"], spark = game["Spark"];
        simpleSwitch button = game.Get<simpleSwitch>("Button/Use");
        button.activateDevice();
        Assert.False(crate.IsActive);
        // The spark is still there half a second after the press and gone at 0.7, so its end must
        // fall between the two.
        game.Run(0.5);
        Assert.True(spark.IsAlive());
        game.Run(0.2);
        Assert.False(spark.IsAlive());
        button.activateDevice();
        Assert.True(crate.IsActive);
    }

    [Fact]
    public void WhatLiesInAClosetIsThereWhileADoorIsOpen()
    {
        using var game = TestGame.Load("closets");
        closetSystem closet = game.Get<closetSystem>("Closet");
        SceneObject key = game["Closet/Key"];
        simpleSwitch left = game.Get<simpleSwitch>("Closet/Left/Use"), right = game.Get<simpleSwitch>("Closet/Right/Use");
        game.Run(0.5);
        Assert.False(key.IsActive);
        // One open door is enough to show the key. Closing the left one in the third step changes
        // nothing, because the right one is still open; only the fourth step shuts both and hides
        // it.
        foreach ((simpleSwitch door, bool isThere) in ((simpleSwitch, bool)[])[(left, true), (right, true), (left, true), (right, false)])
        {
            door.activateDevice();
            game.Run(1.5);
            Assert.Equal(isThere, key.IsActive);
        }

        Assert.True(closet.closetDoorList.TrueForAll(door => door.closed));
        // The flags alone could be set too early, so the leaf itself must also be back at its
        // unturned pose.
        Assert.Equal(0f, Rotation.Angle(Quaternion.Identity, game["Closet/Left"].Transform.LocalRotation), 0.02f);
        left.activateDevice();
        game.Run(1);
        game.Scene.Find<playerController>()!.Transform.Position = new Vector3(0f, 0f, -0.9f);
        game.Run(0.5);
        // No assertion follows. Taking the key while the closet is open only has to run through
        // without an exception.
        key.GetInChildren<pickUpObject>()!.Object.Send("activateDevice");
        game.Run(0.5);
    }

    /// <summary>The leaf stands before him, and nearer than the key.</summary>
    [Theory]
    [InlineData(0f, -0.9f)]
    [InlineData(0.3f, -1f)]
    [InlineData(-0.3f, -1.3f)]
    [InlineData(0f, -1.5f)]
    public void WhoOpensAClosetTakesWhatIsInIt(float x, float z)
    {
        using var game = TestGame.Load("closets");
        game.Run(0.3);
        game.Scene.Find<playerController>()!.Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.5);
        // The first press is for the door and the second for the key, with 1.5 seconds between
        // them for the leaf to swing aside. If the leaf still took the second press, the bag would
        // hold no key.
        game.Tap(KeyCode.E);
        game.Run(1.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal(1, game.Scene.Find<inventoryManager>()!.inventoryList.Count(static slot => slot.Name == "Key"));
    }

    /// <summary>However near he stands, each press opens one of its doors or closes it, and the prompt says which.</summary>
    [Theory]
    [InlineData(-0.4f, -0.7f)]
    [InlineData(0f, -0.9f)]
    [InlineData(-0.4f, -1.1f)]
    [InlineData(0.5f, -0.8f)]
    public void AClosetsDoorPushesWhoeverStandsBeforeIt(float x, float z)
    {
        using var game = TestGame.Load("closets");
        game.Run(0.3);
        game.Scene.Find<playerController>()!.Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.5);
        // Without the key, a press has nothing to take and can only go to a door.
        game["Closet/Key"].Destroy();
        List<closetDoorInfo> doors = game.Get<closetSystem>("Closet").closetDoorList;
        for (int press = 0; press < 4; press++)
        {
            bool[] before = [.. doors.Select(static door => door.opened)];
            game.Tap(KeyCode.E);
            game.Run(2);
            // A door at rest is either opened or closed. One that is stopped halfway is neither,
            // so both flags are false and this fails.
            Assert.True(doors.TrueForAll(static door => door.opened != door.closed), $"a door sticks after press {press + 1}");
            // Compared with the flags from before the press, exactly one door has changed: a press
            // that does nothing fails, and so does one that moves both.
            Assert.Single(doors.Where((door, i) => door.opened != before[i]));
        }
    }

    /// <summary>It opens again, and the next press closes it once he has gone.</summary>
    [Fact]
    public void AClosetsDoorClosesOnNobody()
    {
        using var game = TestGame.Load("closets");
        closetDoorInfo left = game.Get<closetSystem>("Closet").closetDoorList[0];
        simpleSwitch use = game.Get<simpleSwitch>("Closet/Left/Use");
        game.Run(0.3);
        use.activateDevice();
        game.Run(1.5);
        Transform player = game.Scene.Find<playerController>()!.Transform;
        // He now stands in the way of the open left leaf, so the next use can't bring it home.
        player.Position = new Vector3(-0.65f, 0f, -0.75f);
        game.Run(0.3);
        use.activateDevice();
        game.Run(2.5);
        Assert.True(left.opened && !left.closed);
        player.Position = new Vector3(0f, 0f, -3f);
        game.Run(0.3);
        use.activateDevice();
        // The same call closes the door now that the way is free. The test leans on this wait to
        // fail if it isn't closed within three seconds.
        game.RunUntil(() => left.closed, 3);
    }

    /// <summary>From where one opens a door one can close it.</summary>
    [Fact]
    public void AnOpenDoorOfAClosetIsAsNearAsAClosedOne()
    {
        using var game = TestGame.Load("closets");
        game.Run(0.5);
        List<closetDoorInfo> doors = game.Get<closetSystem>("Closet").closetDoorList;
        // He isn't moved between the two presses, so the open leaf must be within reach from the
        // very spot where the closed one was.
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Contains(doors, static door => door.opened);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.All(doors, static door => Assert.True(door.closed));
    }

    /// <summary>It doesn't vanish when the closet is closed, nor in a loaded game.</summary>
    [Fact]
    public void WhatSomebodyCarriedOutOfAClosetStaysWithHim()
    {
        using var game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game" },
            {
              "template": "closet", "position": [0, 0, 6], "closetSystem": { "closetDoorList": { "0": { "objectsInDoor": ["Ball", "Rest"] } } },
              "children": [{ "template": "carried-ball", "name": "Ball", "active": false, "position": [0, 1.3, 0] }, { "name": "Rest", "active": false }],
            },
            """);
        game.Run(0.3);
        Use();
        SceneObject ball = game["Closet/Ball"];
        // The ball is taken into the hands and let go at once. That marks the difference from
        // Rest, which is listed for the same door but nobody touches.
        heldThing.take(ball, game.Get<grabObjects>("Game/Players/Player 1/Character"), new holdWay(), static () => { })!.letGo();
        ball.Transform.Position = new Vector3(4f, 0.2f, 2f);
        Use();
        Assert.Equal((true, false), (ball.IsActive, game["Closet/Rest"].IsActive));
        game.SaveAndLoad();
        // The second save is written by a game that was itself loaded, so what is known about the
        // ball must survive being read and written again.
        game.SaveAndLoad(frames: 10);
        Assert.Equal((true, false), (game["Closet/Ball"].IsActive, game["Closet/Rest"].IsActive));
        Assert.Equal(4f, game["Closet/Ball"].Transform.Position.X, 0.1f);

        void Use()
        {
            game.Get<simpleSwitch>("Closet/Left/Use").activateDevice();
            game.Run(1.5);
        }
    }

    /// <summary>A drawer carries what was put in, and keeps nothing that was taken out.</summary>
    [Fact]
    public void WhatIsPutIntoADrawerGoesWithIt()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                {
                  "name": "Cupboard", "position": [5, 0, 3], "rotation": 90,
                  "closetSystem": { "openType": "translate", "closetDoorList": [{ "openSpeed": 1, "doorTransform": "Drawer", "openedPosition": "Opened", "closed": true, "onlyOneDoor": true }] },
                  "children": [{ "name": "Drawer", "solid": { "size": [1, 0.1, 0.6] } }, { "name": "Opened", "position": [0, 0, -0.5] }],
                },
                { "name": "Coin", "position": [5, 0.2, 3] },
                { "name": "Put", "simpleActionButton": { "objectToActive": "Coin" } },
              ],
            }
            """);
        closetSystem cupboard = game.Get<closetSystem>("Cupboard");
        Transform drawer = game["Cupboard/Drawer"].Transform;
        SceneObject coin = game["Coin"], button = game["Put"];
        game.Run(0.1);
        cupboard.setObjectToAddToCloset(button);
        cupboard.setObjectToRemoveFromCloset(button);
        cupboard.addObjectToCloset(drawer);
        // The drawer is still closed, so adding the coin had no effect and it has no parent.
        Assert.Null(coin.Transform.Parent);

        Use();
        // The cupboard is turned by 90 degrees, which turns the opened place's local z of -0.5
        // into world x: 5 - 0.5 = 4.5.
        Assert.Equal(4.5f, drawer.Position.X, 0.001f);
        cupboard.addObjectToCloset(drawer);
        Use();
        Assert.False(coin.IsActive);
        // The coin was put in at x = 5 while the drawer stood at 4.5. Closing takes the drawer
        // back by 0.5, and the coin with it, to 5.5.
        Assert.Equal(5.5f, coin.Transform.Position.X, 0.01f);
        Use();
        Assert.True(coin.IsActive);
        // Taken out while the drawer is open, the coin no longer belongs to it, so the next
        // closing must leave it visible.
        cupboard.removeObjectFromCloset(drawer);
        Use();
        Assert.True(coin.IsActive);

        void Use()
        {
            cupboard.changeDoorOpenCloseState(drawer);
            game.Run(1);
        }
    }

    [Fact]
    public void ADrawerHidesOnlyWhatLiesInIt()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Spoon" }, { "name": "Fork" },
                {
                  "name": "Chest",
                  "closetSystem": { "closetDoorList": [
                    { "openSpeed": 5, "doorTransform": "Upper", "openedPosition": "Opened", "objectsInDoor": ["Spoon"] },
                    { "openSpeed": 5, "doorTransform": "Lower", "openedPosition": "Opened", "objectsInDoor": ["Fork"] },
                  ] },
                  "children": [{ "name": "Upper" }, { "name": "Lower" }, { "name": "Opened", "position": [0, 0, -0.5] }],
                },
              ],
            }
            """);
        closetSystem chest = game.Get<closetSystem>("Chest");
        game.Run(0.1);
        // Both are opened, then the upper one is closed again. Only the spoon may vanish, because
        // the fork's drawer is still open.
        foreach (string drawer in (string[])["Upper", "Lower", "Upper"])
        {
            chest.changeDoorOpenCloseState(game[$"Chest/{drawer}"].Transform);
            game.Run(0.5);
        }

        Assert.Equal((false, true), (game["Spoon"].IsActive, game["Fork"].IsActive));
    }

    [Fact]
    public void AWallFadesAwayInTwoSecondsAndIsSolidWhenItIsBack()
    {
        using var game = TestGame.FromText("""
            { "objects": [{ "name": "Switch", "openStructure": { "objectsToFade": ["Wall"] } }, { "name": "Wall", "solid": {} }] }
            """);
        openStructure structure = game.Get<openStructure>("Switch");
        Collider wall = game.Get<Collider>("Wall");
        // The material is fetched once, before the fade, so the checks below rely on the fade
        // changing this material's shader and not giving the wall another material.
        Material look = game.Get<MeshRenderer>("Wall").Material;
        structure.changeStructureState();
        game.Run(1);
        // Halfway through, the wall is already drawn as transparent but still stops whoever walks
        // into it. It lets him through only at the end of the two seconds.
        Assert.True(wall.Enabled);
        Assert.Equal(Shader.Transparent, look.Shader);
        game.Run(1.1);
        Assert.False(wall.Enabled);
        structure.changeStructureState();
        game.Run(2.1);
        Assert.True(wall.Enabled);
        Assert.Equal(Shader.Lit, look.Shader);
    }
}
