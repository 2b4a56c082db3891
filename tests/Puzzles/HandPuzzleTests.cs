/*
 * Works puzzles the way a player does, with pointer, keys and stick, and checks what their
 * components, sounds and gates make of it. Seen gives the place of an object on the screen, Drag
 * moves the pressed hand there and leaves it pressed, and Hand.Release ends the grip; game time
 * must then run before pieces have settled. Use leaves a puzzle that is in use and takes up one
 * that isn't. Each test makes its own game, from a puzzle room, a whole level or a small scene in
 * text, and disposes of it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Puzzles that are solved by touching things.</summary>
public sealed class HandPuzzleTests
{
    /// <summary>Where the padlock is while the player looks at it.</summary>
    private const string Held = "Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera/Padlock";

    /// <summary>
    /// Three ways to the same code, 205, from wheels that all start at 0.
    /// </summary>
    [Theory]
    [InlineData("digits")]
    [InlineData("swipes")]
    [InlineData("stick")]
    public void ThePadlockOpensOnItsCode(string way)
    {
        using var puzzle = new PuzzleGame("padlock");
        TestGame game = puzzle.Game;
        padlockSystem padlock = game.Get<padlockSystem>(Held);
        switch (way)
        {
            case "digits":
                // A typed digit sets the marked wheel and passes the mark on, so three keys fill
                // the wheels from left to right.
                foreach (KeyCode key in new[] { KeyCode.Alpha2, KeyCode.Alpha0, KeyCode.Alpha5 })
                {
                    game.Tap(key);
                    game.Frames(2);
                }

                break;
            case "swipes":
                // A swipe turns a wheel by one. Two downward ones count up, 0, 1, 2; five upward
                // ones count down past zero, 0, 9, 8, 7, 6, 5. The middle wheel stays at its 0.
                Swipe(game, puzzle, $"{Held}/Left/Touch", -60f, 2);
                Swipe(game, puzzle, $"{Held}/Right/Touch", 60f, 5);
                break;
            default:
                Turn(KeyCode.W, 0, 2);
                // From the first wheel, one step to the left goes round to the last, index 2.
                game.Tap(KeyCode.A);
                game.Run(0.2);
                Turn(KeyCode.W, 2, 5);
                break;
        }

        Assert.Equal("205", padlock.getCurrentCodeOnWheels());
        Assert.True(padlock.unlocked && puzzle.Heard("solved"));
        // The camera, the chest and the turning wheels need this time before the checks below
        // hold.
        game.Run(3);

        // Each wheel shows its number: that digit looks to the front.
        Assert.True(Vector3.Dot((game["Padlock/Right/5/Digit"].Transform.Position - game["Padlock/Right"].Transform.Position).Normalized(),
            -Vector3.UnitZ) > 0.99f);
        Assert.False(puzzle.Character.usingDevice);
        Assert.True(game.Get<chestSystem>("Chest").opened);

        // It isn't offered again.
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // With its collider off the padlock can no longer be found as something to use.
        Assert.False(puzzle.Character.usingDevice || game.Get<Collider>("Padlock").Enabled);

        // Holds the key, which turns the wheel on and on, and lets go as soon as the number is
        // there. The pause afterwards keeps the next key from meeting a wheel that is still
        // turning.
        void Turn(KeyCode key, int wheel, int number)
        {
            game.Scene.Input.Press(key);
            game.RunUntil(() => padlock.wheels[wheel].currentNumber == number, 5);
            game.Scene.Input.Release(key);
            game.Run(0.4);
        }
    }

    /// <summary>For buttons beside the wheels, and for events.</summary>
    [Fact]
    public void WithoutAPointerTheMarkedWheelTurns()
    {
        using var puzzle = new PuzzleGame("padlock");
        padlockSystem padlock = puzzle.Game.Get<padlockSystem>(Held);
        padlock.setPreviousNumber();
        // From 000 the previous number is 1 and not 9, and it lands on the first wheel, which is
        // marked at the start.
        Assert.Equal("100", padlock.getCurrentCodeOnWheels());
    }

    /// <summary>Each wheel counts, also when all others are right.</summary>
    [Theory]
    [InlineData(1, 0, 5)]
    [InlineData(2, 1, 5)]
    [InlineData(2, 0, 4)]
    public void OneWrongWheelKeepsThePadlockShut(int left, int middle, int right)
    {
        using var puzzle = new PuzzleGame("padlock");
        foreach (int number in new[] { left, middle, right })
        {
            // Relies on the digit keys following one another in KeyCode: 4 gives Alpha4.
            puzzle.Game.Tap(KeyCode.Alpha0 + number);
            puzzle.Game.Run(0.3);
        }

        // Shows that the digits did arrive. Without this, a padlock that ignored the keys would
        // pass as well.
        Assert.Equal($"{left}{middle}{right}", puzzle.Game.Get<padlockSystem>(Held).getCurrentCodeOnWheels());
        Assert.False(puzzle.Game.Get<padlockSystem>(Held).unlocked || puzzle.Game.Get<chestSystem>("Chest").opened);
    }

    [Fact]
    public void TheChestOnTheIslandOpensToWhoReadTheSignOnTheHill()
    {
        using TestGame game = TestGame.Load("training-ground");
        game.Run(0.5);
        Transform player = game[PuzzleGame.Player].Transform;
        // Put straight in front of the chest, so that the key for using finds it.
        player.Position = new Vector3(4.9f, 0.5f, -2.5f);
        game.Run(0.8);
        game.Tap(KeyCode.E);
        game.Run(0.8);
        // The code is taken from the sign's own words, so the test follows if sign and chest get
        // another one. Letters and spaces are skipped, and '7' - '0' gives 7.
        foreach (char number in game.Get<Text>("Sign island/Board/Words").Value.Where(char.IsDigit))
        {
            game.Tap(KeyCode.Alpha0 + (number - '0'));
            game.Run(0.3);
        }

        game.Run(2);
        Assert.True(game.Get<chestSystem>("Island chest").opened);
        Assert.False(player.Object.Get<playerController>()!.usingDevice);
    }

    [Fact]
    public void ALostPieceComesBackAndTheSecondFitSolvesThePuzzleOnce()
    {
        using var puzzle = new PuzzleGame("puzzle-table");
        TestGame game = puzzle.Game;
        // A count and not a flag, so that a puzzle solved twice would be noticed.
        int solved = 0;
        game.Get<puzzleSystem>("Table").puzzleSolvedEvent.Add(() => solved++);
        Vector3 home = game["Table/Round"].Transform.Position;

        // Over the rim.
        puzzle.Drag(0.5, puzzle.Seen("Table/Round"), puzzle.Seen(new Vector3(-1f, 0.96f, 1.8f)));
        Assert.True(game["Table/Round"].Transform.Position.X < -0.75f);
        Hand.Release(game);
        game.Run(1.5);
        Assert.True(Vector3.Distance(home, game["Table/Round"].Transform.Position) < 0.05f);
        // It must also lie still: a piece that kept the speed of its fall would leave its place
        // again.
        Assert.True(game.Get<Rigidbody>("Table/Round").Velocity.Length() < 0.05f);

        Place("Round");
        // One piece of two in its place must not solve anything.
        Assert.Equal(0, solved);
        Place("Square");
        Assert.Equal(1, solved);
        game.Run(2.5);
        Assert.True(puzzle.IsGateOpen());
        Assert.False(puzzle.Character.usingDevice);

        // Both ends are looked up at the moment of the call, since an earlier step may have moved
        // the piece.
        void Place(string piece)
        {
            Vector2 from = puzzle.Seen($"Table/{piece}");
            puzzle.Drag(0.6, from, puzzle.Seen($"Table/{piece} Place"));
            // The piece follows the hand with some delay; it has to arrive before it is let go.
            game.Run(0.5);
            Hand.Release(game);
            game.Run(0.6);
            // So near only if the piece was set exactly into its place, not merely dropped beside
            // it.
            Assert.True(
                Vector3.Distance(game[$"Table/{piece}"].Transform.Position, game[$"Table/{piece} Place"].Transform.Position) < 0.001f);
        }
    }

    /// <summary>They fell where the table had stood when the level began.</summary>
    [Fact]
    public void OnAFerryPiecesComeBackToTheTable()
    {
        using var puzzle = new PuzzleGame("puzzle-table");
        Transform piece = puzzle.Game["Table/Round"].Transform;
        Vector2 from = puzzle.Seen("Table/Round");
        // Read before there is a ship. As that is then set at the origin, this is also the piece's
        // place as seen from the ship.
        Vector3 home = piece.Position;
        puzzle.Drag(0.3, from, from + new Vector2(0f, 120f));
        SceneObject ship = Voyage.Board(puzzle.Game, Vector3.Zero);
        // The ship gathers speed: its x is the time squared, so 1 after one second and 4 after
        // two.
        ship.Get<Voyage>()!.Course = static time => (new Vector3(time * time, 0f, 0f), Quaternion.Identity);
        puzzle.Game.Run(1.5);
        // Left with the piece still in hand, so it has to be put back while the ship is under way.
        puzzle.Use();
        Hand.Release(puzzle.Game);
        puzzle.Game.Run(0.5);
        // Compared in the ship's own space, in which the table hasn't moved. In world space the
        // whole voyage would be counted as an error.
        Assert.InRange(Vector3.Distance(home, ship.Transform.ToLocalPoint(piece.Position)), 0f, 0.1f);
    }

    [Fact]
    public void WhoLeavesWithAPieceInHandLetsItGo()
    {
        using var puzzle = new PuzzleGame("puzzle-table");
        TestGame game = puzzle.Game;
        Vector3 home = game["Table/Square"].Transform.Position;
        Vector2 from = puzzle.Seen("Table/Square");
        puzzle.Drag(0.3, from, from + new Vector2(0f, 120f));
        // A held piece can't rotate. This constraint shows first that the piece was really taken,
        // and its absence further down that it was let go.
        Assert.Equal(BodyConstraints.FreezeRotation, game.Get<Rigidbody>("Table/Square").Constraints);
        // He leaves before the hand opens, so letting go has to come from leaving the puzzle.
        puzzle.Use();
        Hand.Release(game);
        game.Run(0.5);
        Assert.Equal(BodyConstraints.None, game.Get<Rigidbody>("Table/Square").Constraints);
        Assert.True(Vector3.Distance(home, game["Table/Square"].Transform.Position) < 0.05f);

        puzzle.Use();
        // The hand moves without being pressed. A grip left over from before would now carry the
        // piece along.
        Hand.Move(game, game.Scene.Screen.Size * 0.2f);
        game.Run(0.5);
        Assert.True(Vector3.Distance(home, game["Table/Square"].Transform.Position) < 0.05f);
    }

    [Fact]
    public void APieceIsNeverPulledBehindTheEyes()
    {
        using var puzzle = new PuzzleGame("puzzle-table");
        TestGame game = puzzle.Game;
        Vector2 from = puzzle.Seen("Table/Square");
        puzzle.Drag(0.3, from, from + new Vector2(0f, 120f));
        // Draws the held piece nearer for much longer than the short way to the eyes takes.
        game.Hold(3, KeyCode.Z);
        Transform eyes = puzzle.Character.getPlayerCameraManager()!.getMainCamera()!.Transform;
        // The product is the distance along the line of sight. It would be negative for a piece
        // behind the camera.
        Assert.True(Vector3.Dot(game["Table/Square"].Transform.Position - eyes.Position, eyes.Forward) > 0.2f);
    }

    [Fact]
    public void ThePianoPlaysSeveralNotesAndASongWithPauses()
    {
        using var puzzle = new PuzzleGame("piano");
        TestGame game = puzzle.Game;
        // Two notes come from the pointer and the third from the keyboard, where 5 plays g4.
        foreach (string key in new[] { "c4", "e4" })
        {
            Hand.Press(game, puzzle.Seen($"Piano/{key}/Wood"));
            Hand.Release(game);
        }

        game.Tap(KeyCode.Alpha5);
        Assert.True(puzzle.Heard("piano-c4") && puzzle.Heard("piano-e4") && puzzle.Heard("piano-g4"));
        game.Run(0.1);
        // The key is still down shortly after the stroke, and below it is back at exactly its
        // rest.
        Assert.True(game["Piano/e4"].Transform.LocalRotation != Quaternion.Identity);
        game.Run(1);
        Assert.Equal(Quaternion.Identity, game["Piano/e4"].Transform.LocalRotation);

        int ends = 0;
        List<double> notes = [];
        pianoSystem piano = game.Get<pianoSystem>("Piano");
        piano.eventWhenAutoPlaySongEnds.Add(() => ends++);
        // Lets the notes from above fade before the song is listened to.
        game.Run(2);
        puzzle.Click("Piano/Sheet/Play");
        int sounding = 0;
        // Stops with the song's end, or after 12 seconds if the end is never reported.
        for (double time = 0; ends == 0 && time < 12; time += 0.02)
        {
            game.Frames(1);
            // Counts only voices in their first 0.03 seconds. A note can be that young in two
            // frames running, at 0 and at 0.02, so it is noted only when the count rises;
            // otherwise it would be taken for two.
            int now = game.Scene.Audio.Voices.Count(
                voice => voice.Clip.Name.StartsWith("piano", StringComparison.Ordinal) && voice.Time < 0.03f);
            if (now > sounding)
            {
                notes.Add(time);
            }

            sounding = now;
        }

        Assert.Equal((12, 1), (notes.Count, ends));
        // Neighbouring notes are 0.35 apart, and the fourth and fifth twice that, which is the
        // pause. The tolerance covers the steps of 0.02 in which the loop listens.
        Assert.Equal(0.35, notes[1] - notes[0], 0.05);
        Assert.Equal(0.7, notes[4] - notes[3], 0.05);
    }

    [Fact]
    public void AfterAWrongOneTheOrderBeginsAnew()
    {
        using var game = TestGame.FromText("""
            { "objects": [{ "name": "Stones", "pressObjectsInOrderSystem": {
              "usingPressedObjectSystem": true, "positionInfoList": [{ "positionName": "A" }, { "positionName": "B" }, { "positionName": "C" }] } }] }
            """);
        pressObjectsInOrderSystem stones = game.Get<pressObjectsInOrderSystem>("Stones");
        // C comes too early and clears the A. B and C then can't complete the order, though they
        // would if the A had been kept.
        foreach (string stone in (string[])["A", "C", "B", "C"])
        {
            stones.checkPressedPosition(stone);
        }

        Assert.False(stones.allPositionsPressed);
        // The wrong ones leave nothing behind: the full order, begun at A, is accepted at once.
        foreach (string stone in (string[])["A", "B", "C"])
        {
            stones.checkPressedPosition(stone);
        }

        Assert.True(stones.allPositionsPressed);
    }

    [Fact]
    public void AWrongStoneDarkensAllAndOneStrokeOverAllOpensTheGate()
    {
        using var puzzle = new PuzzleGame("stones-in-order");
        TestGame game = puzzle.Game;
        puzzle.Click("Stones/A");
        Assert.True(game["Stones/A/Light"].IsActive);
        puzzle.Click("Stones/C");
        // The wrong stone puts out the light of the right one before it.
        Assert.False(game["Stones/A/Light"].IsActive);
        Assert.True(puzzle.Heard("wrong"));

        // The hand slips off the first one for a moment, and the second has two parts.
        SceneObject knob = game.Scene.Create("Knob", game["Stones/B"].Transform);
        knob.Transform.LocalPosition = new Vector3(0f, -0.1f, 0f);
        knob.Add<SphereCollider>(static ball => ball.Radius = 0.06f);
        game.Run(0.1);
        Vector2 first = puzzle.Seen("Stones/A"), aside = puzzle.Seen(game["Stones/A"].Transform.Position + new Vector3(0f, 0.3f, 0f));
        // Runs over A, off it, over A again and on to B and C. The return to A must not be taken
        // for a wrong second stone, or the order would be lost.
        puzzle.Drag(0.4, first, aside, first, puzzle.Seen("Stones/B"), puzzle.Seen("Stones/C"));
        Hand.Release(game);
        Assert.True(game["Stones/C/Light"].IsActive && game.Get<pressObjectsInOrderSystem>("Stones").allPositionsPressed);
        game.Run(2);
        Assert.True(puzzle.IsGateOpen());

        // Nothing is left to do there.
        Assert.False(game.Get<electronicDevice>("Stones").usingDevice);
        // The puzzle ended by itself, and using it once more must not begin it again.
        puzzle.Use();
        Assert.False(game.Get<electronicDevice>("Stones").usingDevice);
    }

    /// <summary>Whoever tried some, went to read the order and comes back presses it from its beginning.</summary>
    [Fact]
    public void EachUseBeginsTheOrderAnew()
    {
        using var puzzle = new PuzzleGame("stones-in-order");
        puzzle.Click("Stones/A");
        puzzle.Click("Stones/B");
        // The first use leaves the stones with A and B pressed, the second comes back to them.
        puzzle.Use();
        Assert.False(puzzle.Character.usingDevice);
        puzzle.Use();
        Assert.False(puzzle.Game["Stones/A/Light"].IsActive);
        // Starting at A works only if the two presses from before are forgotten; otherwise C would
        // be expected here.
        foreach (string stone in (string[])["A", "B", "C"])
        {
            puzzle.Click($"Stones/{stone}");
        }

        Assert.True(puzzle.Game.Get<pressObjectsInOrderSystem>("Stones").allPositionsPressed);
    }

    /// <summary>Nobody can work at it yet, but strike its gear to the floor.</summary>
    [Fact]
    public void WhatWasStruckFromASleepingBenchIsThereWhenItWakes()
    {
        using TestGame game = TestGame.Load("the-lake");
        game.Run(0.5);
        Transform gear = game["Sluice/gear"].Transform;
        Vector3 home = gear.Position;
        // Off the bench by the body itself, as a blow would send it, with nobody using the puzzle.
        gear.Object.Get<Rigidbody>()!.MoveTo(home + new Vector3(-1.6f, 0f, -1.5f));
        game.Run(2);
        // While the bench sleeps the gear stays on the floor and isn't fetched back.
        Assert.True(gear.Position.Y < home.Y - 0.5f);
        // Enabling the collider is what wakes the bench.
        game.Get<Collider>("Sluice").Enabled = true;
        game.Run(1);
        // Half a unit is left for the gear to settle, far less than the way it was thrown.
        Assert.InRange(Vector3.Distance(gear.Position, home), 0f, 0.5f);
    }

    /// <summary>The stones fill his picture: he would neither see who strikes him nor how much life is left.</summary>
    [Fact]
    public void ABlowBringsBackWhoSeesNothingButAPuzzle()
    {
        using var puzzle = new PuzzleGame("stones-in-order");
        // The room starts with the puzzle in use. Without this check the one after the blow would
        // prove nothing.
        Assert.True(puzzle.Game.Get<electronicDevice>("Stones").usingDevice);
        puzzle.Character.Get<health>()!.takeHealth(10f);
        puzzle.Game.Run(0.7);
        Assert.False(puzzle.Game.Get<electronicDevice>("Stones").usingDevice);
        // Legs and display must both be free again, so that he can walk and sees his life.
        Assert.True(puzzle.Character.isFree(claims.legs | claims.hud));
    }

    [Fact]
    public void TheSecurityCameraTurnsToItsLimitsZoomsAndGoesOffWithItsUser()
    {
        using var puzzle = new PuzzleGame("security-cameras");
        TestGame game = puzzle.Game;
        Camera eye = game.Get<Camera>("Watcher/Post/Neck/Head/Eye");
        Transform neck = game["Watcher/Post/Neck"].Transform;
        Assert.True(eye.Enabled);
        Vector2 stick = puzzle.Seen("Console/Stick/Sideways/Ahead/Knob");
        // The stick stays held to the side after the drag, so the camera goes on turning during
        // the following seconds.
        puzzle.Drag(0.3, stick, stick + new Vector2(90f, 0f));
        game.Run(4);
        // Four seconds would carry it further, but it stops at its limit of 60 degrees.
        Assert.Equal(60f, neck.LocalRotation.ToEuler().Y, 0.5f);
        Hand.Release(game);
        game.Run(0.6);
        // Released, the stick swings back to its middle while the camera keeps its direction.
        Assert.Equal(60f, neck.LocalRotation.ToEuler().Y, 0.5f);
        Assert.True(Rotation.Angle(game["Console/Stick/Sideways"].Transform.LocalRotation, Quaternion.Identity) < 3f);

        Hand.Press(game, puzzle.Seen("Console/Closer"));
        game.Run(2);
        // The button zooms for as long as it is pressed, down to a field of view of 15 and no
        // further.
        Assert.Equal(15f, eye.FieldOfView, 0.1f);
        Hand.Release(game);
        // The keys turn the camera too, here back from its limit.
        game.Hold(0.5, KeyCode.A);
        Assert.True(neck.LocalRotation.ToEuler().Y < 50f);

        puzzle.Use();
        Assert.False(eye.Enabled);
        // Leaving also undoes the zoom, from 15 back to 50.
        Assert.Equal(50f, eye.FieldOfView);

        // An event that switches the desk on begins it, and whoever then uses it goes on.
        game["Console"].SetActive(false);
        game.Run(0.1);
        game["Console"].SetActive(true);
        game.Run(0.1);
        Assert.True(eye.Enabled);
        // The console is running already, so this first use takes it over instead of switching it
        // off. The second one leaves it.
        puzzle.Use();
        Assert.True(eye.Enabled);
        puzzle.Use();
        Assert.False(eye.Enabled);
    }

    /// <summary>About its own axle, whichever way that points.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(90f)]
    public void AGearCountsItsTurnHoweverItLies(float pitch)
    {
        using var game = TestGame.FromText("""
            { "objects": [{ "name": "Machine", "mechanismPart": { "enableRotation": true, "mechanimType": 1 }, "children": [{ "name": "gear" }] }] }
            """);
        mechanismPart machine = game.Get<mechanismPart>("Machine");
        Transform gear = game["Machine/gear"].Transform;
        // With a pitch of 90 the Euler angles of a rotation are no longer unique, so a turn
        // counted from one of them would go wrong in this case.
        gear.LocalRotation = Rotation.Euler(pitch, 30f, 0f);
        machine.gearRotated(gear.Object);
        for (int step = 1; step <= 35; step++)
        {
            // Checked before each step, so the gear isn't engaged yet after 34 steps, 340 degrees.
            // The 35th makes it 350, which is enough without a full circle.
            Assert.False(machine.rotatoryGearEngaged);
            // Multiplied from the right, the step turns the gear about its own z axis, whatever
            // its pitch.
            gear.LocalRotation *= Rotation.Euler(0f, 0f, 10f);
            game.Frames(1);
        }

        Assert.True(machine.rotatoryGearEngaged);
    }

    /// <summary>He would turn it from across the room.</summary>
    [Fact]
    public void NobodyTakesAPieceFromAFriendWhoWorksWithIt()
    {
        using TestGame game = Party.OfTwo("rail-and-gear", new(0f, 0f, 0.7f), new(1.5f, 0f, 0.7f));
        SceneObject gear = game["Workbench/gear"];
        grabObjects friend = game.Get<grabObjects>("Game/Players/Player 2/Character");
        // The gear is handed to the machine first, and as nobody works at the bench the friend may
        // still take it.
        game.Get<mechanismPart>("Workbench/Machine").gearRotated(gear);
        Assert.True(friend.checkTypeObject(gear));
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // As soon as the first player uses the bench the same question is answered with no, and
        // with yes again after he has left.
        Assert.Equal((true, false), (game.Get<puzzleSystem>("Workbench").usingPuzzle, friend.checkTypeObject(gear)));
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(friend.checkTypeObject(gear));
    }

    [Theory]
    [InlineData("rail-and-gear", "Workbench/gear")]
    [InlineData("rail-and-gear", "Workbench/Crate")]
    [InlineData("puzzle-table", "Table/Round")]
    public void APieceIsHeardWhenItIsTakenAndLetGo(string room, string piece)
    {
        using var puzzle = new PuzzleGame(room);
        TestGame game = puzzle.Game;
        Hand.Press(game, puzzle.Seen(piece));
        // Looked for directly after the press, without further time, because the sound belongs to
        // the grip itself and not to a later movement.
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "weapon-keep");
        Hand.Release(game);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "click");
    }

    /// <summary>
    /// Whoever leaves an unsolved puzzle finds its pieces at their start, also if a checkpoint leads him away from it. In a game that was
    /// saved by hand he is still at it.
    /// </summary>
    [Fact]
    public void APuzzleLeftByLoadingBeginsAnew()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "puzzle-table", "name": "Table" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -1.2] } } },
            """);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Vector3 start = game["Table/Round"].Transform.Position;
        // Shifted by about 0.32, well over the 0.05 that count as being at the start. Both rounds
        // of the loop depend on this shift.
        game["Table/Round"].Transform.Position += new Vector3(0.3f, 0f, -0.1f);
        game.Run(0.5);
        // Saving by hand comes first: it must keep both the shift and the player at the puzzle,
        // because the second round needs them for the checkpoint.
        foreach (bool isLeft in new[] { false, true })
        {
            Assert.True(game.Get<puzzleSystem>("Table").usingPuzzle);
            game.SaveAndLoad(atCheckpoint: isLeft);
            game.Run(0.5);
            // Near its start is expected only after the checkpoint; after the save by hand the
            // piece must still be shifted.
            Assert.Equal(isLeft, Vector3.Distance(start, game["Table/Round"].Transform.Position) < 0.05f);
        }
    }

    [Fact]
    public void TheMachineRunsByItselfAfterOneTurnOfItsGear()
    {
        using var puzzle = new PuzzleGame("rail-and-gear");
        TestGame game = puzzle.Game;
        railMechanism rail = game.Get<railMechanism>("Workbench/Crate");
        mechanismPart machine = game.Get<mechanismPart>("Workbench/Machine");
        Vector3 start = rail.Transform.Position;

        // Let go halfway, it slides back.
        puzzle.Drag(0.5, puzzle.Seen("Workbench/Crate"), puzzle.Seen("Workbench/Rail"));
        Assert.True(rail.Transform.Position.X > start.X + 0.2f);
        Hand.Release(game);
        game.Run(1);
        Assert.Equal(start.X, rail.Transform.Position.X, 0.01f);

        puzzle.Drag(0.8, puzzle.Seen("Workbench/Crate"), puzzle.Seen("Workbench/Catch"));
        // Held at the catch for a moment, so that the crate, which trails the hand, gets there
        // before it is let go.
        game.Run(0.3);
        Hand.Release(game);
        game.Run(1);
        // The crate at its end is what allows the machine to turn, so the gear can only be tried
        // after it.
        Assert.True(rail.activated && machine.enableRotation);
        Assert.Equal(game["Workbench/Rail End"].Transform.Position.X, rail.Transform.Position.X, 0.06f);

        SceneObject gear = game["Workbench/gear"];
        puzzle.Drag(0.8, puzzle.Seen("Workbench/gear"), puzzle.Seen("Workbench/Machine/Axle"));
        game.Run(0.5);
        Hand.Release(game);
        game.Run(1.5);
        Assert.True(machine.gearActivated);
        // The gear sits exactly on its place inside, not just near the axle.
        Assert.True(Vector3.Distance(gear.Transform.Position, game["Workbench/Machine/Inside"].Transform.Position) < 0.001f);

        // Once round.
        Vector2 middle = puzzle.Seen(gear.Transform.Position);
        // Seventeen points, 22.5 degrees apart, on a circle of 35 pixels round the gear. The last
        // is the first again, so the path closes.
        Vector2[] circle = [.. Enumerable.Range(0, 17)
            .Select(i => middle + (35f * new Vector2(MathF.Cos(i * MathF.PI / 8f), MathF.Sin(i * MathF.PI / 8f))))];
        Quaternion fan = game["Workbench/Machine/Rotor"].Transform.Rotation;
        // Points 0 to 8, half a circle. The second stroke takes 8 to 16 and so goes on where this
        // one ended.
        puzzle.Drag(0.1, circle[..9]);
        Hand.Release(game);
        game.Run(0.2);
        // Half a turn isn't enough, and letting go in between must not lose it.
        Assert.False(machine.rotatoryGearEngaged);
        Assert.True(Rotation.Angle(fan, game["Workbench/Machine/Rotor"].Transform.Rotation) > 90f, "the fan turns along");
        puzzle.Drag(0.1, circle[8..]);
        Hand.Release(game);
        Assert.True(machine.rotatoryGearEngaged);
        Quaternion before = gear.Transform.Rotation, rotor = game["Workbench/Machine/Rotor"].Transform.Rotation;
        game.Run(0.5);
        // The hand is off, and the gear still makes 60 degrees in half a second, 120 a second. The
        // rotor keeps the same pace.
        Assert.Equal(60f, Rotation.Angle(before, gear.Transform.Rotation), 4f);
        Assert.Equal(60f, Rotation.Angle(rotor, game["Workbench/Machine/Rotor"].Transform.Rotation), 4f);
        game.Run(1.5);
        Assert.True(puzzle.IsGateOpen());
    }

    /// <summary>A bridge that a rail pushes out stays there when the handle falls into its notch.</summary>
    [Fact]
    public void WhatARailMovesStaysAtItsEnd()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Start" }, { "name": "End", "position": [2, 0, 0] }, { "name": "Notch", "position": [2.8, -0.3, 0] }, { "name": "Bridge" },
                {
                  "name": "Handle",
                  "railMechanism": {
                    "initialPositionTransform": "Start", "finalPosition": "End", "usePositionToMoveOnFinal": true, "positionToMoveOnFinal": "Notch",
                    "moveObjectsWhileRailIsMoving": true, "objectsToMoveList": ["Bridge"],
                  },
                },
              ],
            }
            """);
        railMechanism rail = game.Get<railMechanism>("Handle");
        game.Run(0.1);
        // Moves the handle without a hand, through the same rail and into the notch.
        rail.engageRailAutomatically();
        game.RunUntil(() => rail.activated);
        game.Run(0.5);
        // The rail is 2 long, and the bridge goes as far along its z. The handle ends in the notch
        // at 2.8, and that last bit must not push the bridge on or pull it back.
        Assert.Equal(2f, game["Bridge"].Transform.LocalPosition.Z, 0.01f);
    }

    /// <summary>A shutter that locks nowhere: at either end it slips out of the hands, which pull it back as often as they like.</summary>
    [Fact]
    public void WhatLocksNowhereIsPulledThereAndBack()
    {
        using var game = TestGame.FromText("""
            {
              "objects": [
                { "name": "Start" }, { "name": "End", "position": [1, 0, 0] },
                {
                  "name": "Shutter",
                  "railMechanism": {
                    "initialPositionTransform": "Start", "stopPosition": "Start", "finalPosition": "End", "checkIfFinalPositionReached": false,
                  },
                },
              ],
            }
            """);
        railMechanism rail = game.Get<railMechanism>("Shutter");
        game.Run(0.1);
        foreach (float end in new[] { 1f, 0f, 1f })
        {
            // The rail let go at the end before, so it has to be taken anew for each way.
            rail.setUsingRailState(true);
            // Pulls until the rail slips out of the hands by itself. The limit of 100 frames keeps
            // a rail that never does from running for ever.
            for (int i = 0; i < 100 && rail.usingRail; i++)
            {
                rail.pullToward(new Vector3(end, 0f, 0f));
                game.Frames(1);
            }

            // Rounded, because it may let go a little before the end: 0.97 counts as 1.
            Assert.Equal((false, end), (rail.usingRail, MathF.Round(rail.Transform.Position.X)));
        }
    }

    [Fact]
    public void ThePlateAnswersTheCrateButNotThePlayer()
    {
        using TestGame game = TestGame.Load("pressure-plate");
        int pressed = 0, released = 0;
        pressurePlate plate = game.Get<pressurePlate>("Plate");
        plate.unlockFunctionCall.Add(() => pressed++);
        plate.lockFunctionCall.Add(() => released++);
        game.Run(0.5);
        Rigidbody player = game.Get<Rigidbody>(PuzzleGame.Player), crate = game.Get<Rigidbody>("Crate");
        // He stands on the plate for two seconds and nothing is reported. Then he is moved off, so
        // that only the crate is weighed.
        player.Transform.Position = new Vector3(0f, 0.3f, 0f);
        game.Run(2);
        Assert.Equal((0, 0), (pressed, released));
        player.Transform.Position = new Vector3(4f, 0.1f, 0f);

        // In the middle, and half on the frame.
        for (int time = 1; time <= 2; time++)
        {
            // The first time at x = 0, the second at 0.9.
            crate.Transform.Position = new Vector3((time - 1) * 0.9f, 0.6f, 0f);
            game.Run(2);
            // One press more than releases while the crate lies there, and equal again once it is
            // gone: (1, 0), (1, 1), (2, 1), (2, 2).
            Assert.Equal((time, time - 1), (pressed, released));
            crate.Transform.Position = new Vector3(-4f, 0.5f, 0f);
            game.Run(2);
            Assert.Equal((time, time), (pressed, released));
        }
    }

    /// <summary>Its springs make the plate tremble.</summary>
    [Fact]
    public void AParkedMotorbikePressesThePlateOnce()
    {
        using TestGame game = TestGame.Load("pressure-plate");
        int pressed = 0, released = 0;
        pressurePlate plate = game.Get<pressurePlate>("Plate");
        plate.unlockFunctionCall.Add(() => pressed++);
        plate.lockFunctionCall.Add(() => released++);
        game.Run(0.3);
        SceneObject bike = game.Scene.Copy(game.Scene.Templates.Find("motorbike")!, new Vector3(0f, 0.6f, 0f), Quaternion.Identity);
        // Long enough for the springs to come to rest. Each tremble that was taken for a release
        // would raise one of the counts.
        game.Run(6);
        Assert.Equal((1, 0), (pressed, released));
        // The bike vanishes instead of rolling off, and the plate must notice that as well.
        bike.Destroy();
        game.Run(2);
        Assert.Equal((1, 1), (pressed, released));
    }

    /// <summary>A player is as light when he lies; a guard isn't.</summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void ThePlateKnowsWhoseLimbsLieOnIt(bool isPlayer, int presses)
    {
        using TestGame game = TestGame.Load("pressure-plate");
        int pressed = 0;
        game.Get<pressurePlate>("Plate").unlockFunctionCall.Add(() => pressed++);
        game.Run(0.3);
        // The guard is made off the plate, so that he reaches it in the same way as the player.
        SceneObject who = isPlayer ? game[PuzzleGame.Player]
            : game.Scene.Copy(game.Scene.Templates.Find("guard")!, new Vector3(6f, 0f, 0f), Quaternion.Identity);
        game.Frames(2);
        who.Transform.Position = new Vector3(0f, 0.2f, 0f);
        game.Frames(2);
        // Killed while on the plate, so that the body falls there and its limbs come to lie on it.
        who.Get<health>()!.killByButton();
        game.Run(4);
        // Falling limbs may press more than once, so it matters only whether the plate was pressed
        // at all.
        Assert.Equal(presses, Math.Min(1, pressed));
    }

    private static void Swipe(TestGame game, PuzzleGame puzzle, string path, float way, int times)
    {
        for (int i = 0; i < times; i++)
        {
            // The start is looked up for each swipe. The pause at the end lets the wheel finish
            // its step before the next one.
            Vector2 start = puzzle.Seen(path);
            puzzle.Drag(0.1, start, start + new Vector2(0f, way));
            Hand.Release(game);
            game.Run(0.3);
        }
    }
}
