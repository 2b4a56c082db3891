/*
 * Rides a lift in several scenes with players and guards and checks its doors, panel, prompts,
 * calls and timing. A test places somebody by position, orders a trip by a landing's switch, the
 * panel or a direct call, and runs until doors or heights have changed. Floors are numbered from 0
 * in the lift's code, while landings are named from 1; in the scene with three floors they lie at
 * heights 0, 4 and 7. A shared helper follows a trip frame by frame.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Riding, calling, standing in the door, and guards who do the same.</summary>
public sealed class LiftTests
{
    /// <summary>Her eyes are over the panel, and its prompt would hang above the picture.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(25f)]
    [InlineData(50f)]
    public void WhoLooksDownOnAPanelReadsItsPrompt(float pitch)
    {
        using TestGame game = TestGame.Load("lifts");
        game.Run(0.5);
        playerController hero = game.Scene.Find<playerController>()!;
        playerCamera rig = hero.playerCameraManager!;
        hero.Transform.Position = new Vector3(0.3f, 0.1f, 1.8f);
        rig.changeCameraToThirdOrFirstView(true);
        // The panel is on the side of positive X, so a heading of 90 faces it; the pitch is added
        // separately below.
        rig.Transform.EulerAngles = new Vector3(0f, 90f, 0f);
        rig.setLookAngleValue(new Vector2(0f, pitch));
        game.Run(1);
        Element prompt = game.Get<Element>("Game/Players/Player 1/HUD/Use Prompt");
        Assert.True(prompt.Object.IsActive, "there is none");
        // The offset is counted from the middle of the canvas, so the offset plus half the
        // prompt's height may reach at most half the canvas. On one 1080 high, an offset of 480
        // and a height of 100 give 530 and fit into 540.
        Assert.InRange(MathF.Abs(prompt.Offset.Y) + (prompt.ActualSize.Y * 0.5f), 0f, prompt.Canvas!.Size.Y * 0.5f);
    }

    /// <summary>One sees him through the panes anyway: posts, rails and the panel with its words stay.</summary>
    [Fact]
    public void TheCabinIsThereWhileOneRidesInIt()
    {
        using TestGame game = TestGame.Load("lifts");
        game.Run(0.5);
        playerController hero = game.Scene.Find<playerController>()!;
        hero.Transform.Position = new Vector3(0.2f, 0.1f, 1.8f);
        game.Run(0.5);
        Element words = game.Get<Element>("Lift/Cabin/Panel/Board");
        Renderer panel = game.Get<Renderer>("Lift/Cabin/Panel/Case");
        List<MeshRenderer> cabin = [];
        game["Lift/Cabin"].GetInChildren(cabin);
        // Eight headings, 45 degrees apart, bring the camera behind him on different sides of the
        // cabin; 0.8 s let the fading come to rest.
        for (int heading = 0; heading < 360; heading += 45)
        {
            hero.playerCameraManager!.Transform.EulerAngles = new Vector3(0f, heading, 0f);
            game.Run(0.8);
            float rest = panel.OpacityInTheWay;
            // Case and words must fade by the same amount, or the text would hang in the air
            // without its panel.
            Assert.True(rest == words.Opacity, $"looking to {heading}, the panel is {rest}, its words {words.Opacity}");
            int gone = cabin.Count(static part => part.OpacityInTheWay < 1f);
            // Up to four faded parts are allowed, so the panes in the camera's way may go while
            // the frame of the cabin remains.
            Assert.True(gone < 5, $"looking to {heading}, {gone} parts of the cabin are gone");
        }
    }

    /// <summary>He has his back to it, and what else lies behind isn't used.</summary>
    [Fact]
    public void WhoeverTheLiftBearsCanUseItsPanel()
    {
        using TestGame game = TestGame.Load("lifts");
        game.Run(0.5);
        playerController hero = game.Scene.Find<playerController>()!;
        // He faces away from the panel, at a heading of -90 where 90 would look at it.
        hero.Transform.SetPose(new Vector3(0.3f, 0.1f, 1.8f), Rotation.Euler(0f, -90f, 0f));
        hero.playerCameraManager!.changeCameraToThirdOrFirstView(true);
        hero.playerCameraManager.Transform.EulerAngles = new Vector3(0f, -90f, 0f);
        game.Run(1);
        // A device behind him would normally not be offered; standing in the cabin has to be
        // enough for this one.
        Assert.True(hero.Get<usingDevicesSystem>()!.hasDeviceToUse());
    }

    /// <summary>Eight floors: each has a button on the board.</summary>
    [Fact]
    public void AllFloorsOfATallHouseAreOnThePanel()
    {
        using TestGame game = TestGame.Load("lifts");
        elevatorSystem lift = game.Get<elevatorSystem>("Lift/Cabin");
        // The floors are added before the first frame, so that the list on the board is built with
        // them. Five new ones join the three of the scene.
        for (int i = 4; i <= 8; i++)
        {
            // The new floors share the third one's place, since nobody rides here and just the
            // number of buttons matters.
            lift.floors.Add(new() { floorNumber = i, floorPosition = lift.floors[2].floorPosition });
        }

        game.Run(0.5);
        Rectangle board = game.Get<Element>("Lift/Cabin/Panel/Board/List").Area;
        var buttons = new List<Button>();
        game["Lift/Cabin/Panel/Board/List"].GetInChildren(buttons);
        Assert.Equal(8, buttons.Count);
        Assert.All(buttons, button =>
        {
            Rectangle place = button.Get<Element>()!.Area;
            // A button may stand out by one unit, which forgives rounding in the layout.
            Assert.True(place.X >= board.X - 1f && place.Y >= board.Y - 1f && place.X + place.Width <= board.X + board.Width + 1f,
                $"{button.Name} lies at {place}, the board at {board}");
        });
    }

    /// <summary>From so near, the line around it would be a frame around the picture.</summary>
    [Fact]
    public void ThePanelHasItsLineAgainWhenThePictureIsBack()
    {
        using TestGame game = TestGame.Load("lifts");
        game.Run(0.5);
        game.Scene.Find<playerController>()!.Transform.Position = new Vector3(0.3f, 0.1f, 1.8f);
        game.Run(0.5);
        moveCameraToDevice view = game.Get<moveCameraToDevice>("Lift/Cabin/Panel");
        outlineObjectSystem line = view.Get<outlineObjectSystem>()!;
        // The line must be there first, else its absence during the camera's move would prove
        // nothing.
        Assert.True(line.isOutlineActive());
        game.Tap(KeyCode.E);
        game.Run(1.5);
        game.Tap(KeyCode.E);
        // Three frames let the way back begin before the first look at isCameraMoving; the line is
        // then checked once per frame until the camera has arrived.
        for (game.Frames(3); view.isCameraMoving(); game.Frames(1))
        {
            Assert.False(line.isOutlineActive());
        }

        game.Run(0.2);
        Assert.True(line.isOutlineActive());
    }

    [Fact]
    public void EveryTripTakesFourSecondsWithClosedDoorsAndNobodySlides()
    {
        using var game = TestGame.Load("lifts");
        // The frame length is fixed at a sixtieth of a second, as the helper compares place and
        // time from frame to frame.
        game.FrameLength = 1 / 60.0;
        playerController player = game.Scene.Find<playerController>()!;
        elevatorSystem lift = game.Get<elevatorSystem>("Lift/Cabin");
        game.Run(0.5);
        // The button of the landing where the cabin already waits opens its doors, so the player
        // is put into an open lift.
        game.Get<simpleSwitch>("Lift/Landing 1/Call/Use").activateDevice();
        game.RunUntil(() => game.Get<doorSystem>("Lift/Cabin/Cabin door").isDoorOpened());
        player.Transform.Position = new Vector3(0.3f, 0.02f, 2.2f);
        game.Run(1);
        // One floor up, one down and two floors up: 4, 4 and 7 metres have to take the same time.
        foreach (int floor in (int[])[1, 0, 2])
        {
            // The call returns whether the trip was accepted, and with the player inside the
            // doorway this could be refused.
            Assert.True(lift.goToNumberFloor(floor));
            Ride(game, lift, player);
            Assert.Equal(floor == 0 ? 0f : floor == 1 ? 4f : 7f, player.Transform.Position.Y, 0.05f);
            // The cabin's door and the floor's own door both have to open before the next trip is
            // ordered. Floor 2, for instance, belongs to Landing 3.
            game.RunUntil(() => game.Get<doorSystem>("Lift/Cabin/Cabin door").isDoorOpened()
                && game.Get<doorSystem>($"Lift/Landing {floor + 1}/Door").isDoorOpened());
        }
    }

    /// <summary>And not on its roof, while it waits below.</summary>
    [Fact]
    public void WhoIsSavedOnTheWayUpArrives()
    {
        using var game = TestGame.Load("the-lake");
        game.Run(0.2);
        elevatorSystem lift = game.Get<elevatorSystem>("Pump Station/Lift/Cabin");
        game["Game/Players/Player 1/Character"].Transform.Position = lift.Transform.Position + new Vector3(0f, 0.05f, 0.2f);
        game.Run(0.5);
        // The cabin is sent to the upper floor, and the game is saved two seconds later, while it
        // is under way.
        Assert.True(lift.goToNumberFloor(1));
        game.Run(2);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 7, overwriteThisCheckpoint: true);
        // The checkpoint is loaded right after saving, so the player and the cabin have to be
        // brought together again from what was saved.
        menu.reloadLastCheckpoint();
        game.Run(5);
        // He must stand at the height of the upper landing with the door open. Left behind by the
        // cabin, he would be far below; put on its roof, too high.
        Assert.Equal(game["Pump Station/Lift/Landing 2"].Transform.Position.Y,
            game["Game/Players/Player 1/Character"].Transform.Position.Y, 0.05f);
        Assert.True(game.Get<doorSystem>("Pump Station/Lift/Cabin/Cabin door").isDoorOpened());
    }

    [Fact]
    public void ACallFetchesTheCabinWithWhoeverIsInIt()
    {
        using var game = TestGame.Load("lifts");
        playerController player = game.Scene.Find<playerController>()!;
        elevatorSystem lift = game.Get<elevatorSystem>("Lift/Cabin");
        player.Transform.Position = new Vector3(0f, 0.02f, 2f);
        game.Run(0.5);
        // The call comes from the third floor while the player stands in the cabin on the first,
        // so he is taken along to height 7.
        game.Get<simpleSwitch>("Lift/Landing 3/Call/Use").activateDevice();
        game.RunUntil(() => lift.moving);
        Ride(game, lift, player);
        Assert.Equal(7f, player.Transform.Position.Y, 0.05f);
    }

    /// <summary>Keys begin at a floor that isn't this one.</summary>
    [Theory]
    [InlineData(KeyCode.Alpha2)]
    [InlineData(KeyCode.Return)]
    [InlineData(KeyCode.DownArrow, KeyCode.UpArrow, KeyCode.Return)]
    public void APlayerChoosesAFloorAtThePanel(params KeyCode[] keys)
    {
        using var game = TestGame.Load("lifts");
        playerController player = game.Scene.Find<playerController>()!;
        // Turned to a heading of 90, he has the panel before him when E is tapped.
        player.Transform.SetPose(new Vector3(0.3f, 0.02f, 2f), Rotation.Euler(0f, 90f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.True(player.usingDevice);
        Assert.Equal(3, game["Lift/Cabin/Panel/Board/List"].Transform.Children.Count);
        // The digit chooses its floor directly. Return alone takes the button that is marked at
        // the start, and Down then Up leads back to that same one, so all three ways end on the
        // second floor.
        foreach (KeyCode key in keys)
        {
            game.Tap(key);
            game.Frames(2);
        }

        game.RunUntil(() => player.Transform.Position.Y > 3.9f);
        game.Run(1);
        // Arriving has to give the player his hands back without another key.
        Assert.False(player.usingDevice);
    }

    /// <summary>Wherever the player looked before: the buttons come into sight one after the other.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0f, 0.3f)]
    [InlineData(-0.3f, -0.3f)]
    [InlineData(-0.8f, 0f)]
    public void AGamepadBeginsAtAnotherFloor(float aside, float up)
    {
        using TestGame game = Party.OfTwo("lifts", host: new Vector3(-4f, 0.02f, -3f), guest: new Vector3(0.3f, 0.02f, 2f));
        Transform guest = game["Game/Players/Player 2/Character"].Transform;
        guest.Rotation = Rotation.Euler(0f, 90f, 0f);
        // The guest's view is turned a little before he uses the panel, so the buttons appear on
        // his screen from different sides. The marked floor may not depend on which came into
        // sight first.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, aside);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, up);
        game.Run(0.5);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, 0f);
        game.Run(0.5);
        game.Tap(KeyCode.Gamepad1Button3);
        game.Run(1.5);
        game.Tap(KeyCode.Gamepad1Button0);
        // No stick is moved after the panel opens, so button 0 takes the floor that is marked by
        // itself, the second one.
        game.RunUntil(() => guest.Position.Y > 3.9f, 8);
    }

    /// <summary>Else its doors would push at him, and the lift would wait without a word.</summary>
    [Fact]
    public void WhoJustReachesThePanelIsOutOfTheDoorsWay()
    {
        using var game = TestGame.Load("lifts");
        playerController player = game.Scene.Find<playerController>()!;
        Text offer = game.Get<Text>("Game/Players/Player 1/HUD/Use Prompt/Row/Action");
        game.Run(0.3);
        game.Get<simpleSwitch>("Lift/Landing 1/Call/Use").activateDevice();
        game.RunUntil(() => game.Get<doorSystem>("Lift/Cabin/Cabin door").isDoorOpened());
        player.Transform.SetPose(new Vector3(0f, 0.05f, 0.3f), Quaternion.Identity);
        // He creeps in from the doorway by 5 cm at a time, with three frames for the prompt to
        // follow, and stops where the floor choice is first offered. The bound at 3 ends the loop
        // if the prompt doesn't appear.
        while (offer.Value != "Choose a floor" && player.Transform.Position.Z < 3f)
        {
            player.Transform.Position += new Vector3(0f, 0f, 0.05f);
            game.Frames(3);
        }

        game.Tap(KeyCode.E);
        game.Run(1.5);
        game.Tap(KeyCode.Alpha2);
        // If that first spot were still in the doors' way, the lift couldn't leave, and he
        // wouldn't reach the second floor in time.
        game.RunUntil(() => player.Transform.Position.Y > 3.9f, 8);
    }

    [Fact]
    public void AFloorMayNameThePanelOfLightBeforeItsDoor()
    {
        using var game = TestGame.Load("lifts");
        game.Run(0.3);
        elevatorSystem lift = game.Get<elevatorSystem>("Lift/Cabin");
        SceneObject door = game["Lift/Landing 2/Door"];
        // The floor now names a hologram panel as its outside door, and the panel in turn names
        // the real door. The lift has to follow that link for opening and closing.
        lift.floors[1].outsideElevatorDoor = game.Scene.Create("Panel");
        lift.floors[1].outsideElevatorDoor!.Add<hologramDoor>(panel => panel.doorToOpen = door);
        game.Frames(2);
        game.Get<simpleSwitch>("Lift/Landing 2/Call/Use").activateDevice();
        game.RunUntil(() => door.Get<doorSystem>()!.isDoorOpened(), 12);
        // The door may open just because the cabin has come, so the lift must also count itself as
        // being on the second floor, index 1.
        Assert.Equal(1, lift.currentFloor);
        // Calling the cabin away must close the real door through the panel as well.
        game.Get<simpleSwitch>("Lift/Landing 1/Call/Use").activateDevice();
        game.RunUntil(() => door.Get<doorSystem>()!.isDoorClosed(), 4);
    }

    /// <summary>He calls it, waits, rides and walks on, up and down.</summary>
    [Fact]
    public void GuardsTakeTheLift()
    {
        using var game = TestGame.Load("guarded-lift");
        Transform guard = game["Guard"].Transform;
        Vector3 above = game["Round/Post 2"].Transform.Position, below = game["Round/Post 1"].Transform.Position;
        // Up, down and up again: the third leg shows that the first two left the lift and the
        // guard fit for another ride.
        game.RunUntil(() => Vector3.Distance(guard.Position, above) < 0.7f, 60);
        game.RunUntil(() => Vector3.Distance(guard.Position, below) < 0.7f, 60);
        game.RunUntil(() => Vector3.Distance(guard.Position, above) < 0.7f, 60);
    }

    /// <summary>He opens the floor's door where only the cabin's is open, and a player's button does the same.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyWaitsBeforeALiftThatIsHalfOpen(bool isGuard)
    {
        using var game = TestGame.Load("guarded-lift");
        // Opening the cabin's door alone makes the half-open state; the landing's door stays shut.
        game.Get<doorSystem>("Lift/Cabin/Cabin door").openDoors();
        if (!isGuard)
        {
            // Without the guard, nobody but the button can open the landing's door.
            game["Guard"].SetActive(false);
            game.Run(1.5);
            game.Get<simpleSwitch>("Lift/Landing 1/Call/Use").activateDevice();
        }

        // The guard gets 15 because he has to walk there first; the button has to work within 2.
        game.RunUntil(() => game.Get<doorSystem>("Lift/Landing 1/Door").isDoorOpened(), isGuard ? 15 : 2);
    }

    /// <summary>He waits until whoever flees from him has got out above.</summary>
    [Fact]
    public void NoGuardCallsALiftBackWithSomebodyInIt()
    {
        using var game = TestGame.Load("guarded-lift");
        Transform guard = game["Guard"].Transform;
        elevatorSystem lift = game.Get<elevatorSystem>("Lift/Cabin");
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = lift.Transform.Position + new Vector3(0f, 0.05f, 0f);
        game.Run(0.2);
        Assert.True(lift.goToNumberFloor(1));
        game.RunUntil(() => player.Position.Y > 3.9f && !lift.moving, 10);
        // Twelve seconds are time enough for the guard to come to the lift, and the player's
        // height must not change meanwhile.
        game.Run(12);
        Assert.Equal(4f, player.Position.Y, 0.1f);
        // With the player taken far from the cabin, the guard has to call the lift and get to his
        // upper post after all, so his waiting wasn't for good.
        player.Position = new Vector3(-12f, 0.05f, -13f);
        game.RunUntil(() => Vector3.Distance(guard.Position, game["Round/Post 2"].Transform.Position) < 0.7f, 40);
    }

    /// <summary>He followed the player into the cabin, and the doors close behind whoever gets out first.</summary>
    [Fact]
    public void NoGuardIsLeftInAClosedCabin()
    {
        using var game = TestGame.Load("guarded-lift");
        Transform guard = game["Guard"].Transform;
        elevatorSystem lift = game.Get<elevatorSystem>("Lift/Cabin");
        Transform player = game["Game/Players/Player 1/Character"].Transform;
        player.Position = lift.Transform.Position + new Vector3(0.4f, 0.05f, 0f);
        // Both are in the cabin, a little apart, before it is sent up.
        guard.Position = lift.Transform.Position + new Vector3(-0.4f, 0.05f, 0.3f);
        game.Run(0.2);
        Assert.True(lift.goToNumberFloor(1));
        game.RunUntil(() => player.Position.Y > 3.9f && !lift.moving, 10);
        // The player is set outside on the upper floor, which lets the doors close behind him with
        // the guard still inside.
        player.Position = new Vector3(3f, 4.05f, -3.5f);
        // The guard gets within 2 metres if he can open the cabin again from inside; shut in, he
        // would run out of time.
        game.RunUntil(() => Vector3.Distance(guard.Position, player.Position) < 2f, 15);
    }

    /// <summary>A guard's eyes end there, too: he goes round instead of firing at the glass.</summary>
    [Fact]
    public void NoShotGoesThroughTheGlassOfTheCabin()
    {
        using var game = TestGame.Load("guarded-lift");
        game.Run(0.5);
        // Two points one metre above the cabin's floor, four metres apart, with the glass wall
        // between them.
        Vector3 inside = game["Lift/Cabin"].Transform.Position + Vector3.UnitY, aside = inside + (Vector3.UnitX * 4f);
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        foreach (SceneObject shooter in new[] { game["Guard"], player.Object })
        {
            // Guard and player carry their own masks of what a shot can hit, so the glass has to
            // be in both.
            LayerMask shot = shooter.Get<playerWeaponsManager>()!.targetToDamageLayer;
            Assert.True(game.Scene.Physics.LookBetween(aside, inside, out RayHit hit, shot));
            // The first thing struck on the way in must be a side of the cabin, not something
            // behind it.
            Assert.StartsWith("Side", hit.Object.Name);
        }

        player.Transform.Position = inside - Vector3.UnitY;
        // He stands outside and looks along negative X, straight at the player, so the glass is
        // what keeps him from being spotted.
        game["Guard"].Transform.SetPose(aside - Vector3.UnitY, Rotation.Euler(0f, -90f, 0f));
        game.Run(1.5);
        Assert.False(game.Get<findObjectivesSystem>("Guard").onSpotted);
    }

    /// <summary>
    /// Follows a trip that has just been ordered, with the player already inside, and returns when
    /// the lift stands still. It watches the doors, the player's place and the time it takes.
    /// </summary>
    private static void Ride(TestGame game, elevatorSystem lift, playerController player)
    {
        doorSystem door = game.Get<doorSystem>("Lift/Cabin/Cabin door");
        game.RunUntil(() => lift.moving);
        double began = game.Scene.Time.Now;
        // The place is kept in the cabin's own coordinates, so the climb itself doesn't count and
        // a slip of more than about a centimetre on the floor does.
        Vector3 place = lift.Transform.ToLocalPoint(player.Transform.Position);
        while (lift.moving)
        {
            Assert.True(door.isDoorClosed());
            Assert.Equal(0f, Vector3.Distance(place, lift.Transform.ToLocalPoint(player.Transform.Position)), 0.01f);
            game.Frames(1);
        }

        // The clock starts at the first moment the lift is seen moving, so the time for closing
        // the doors isn't part of the four seconds.
        Assert.Equal(4f, game.Scene.Time.Since(began), 0.1f);
    }
}
