/*
 * Plays two people on one screen, the second with gamepad 1, and checks that input reaches just
 * the windows of whoever gave it. A scene is loaded for two with both places given; a helper can
 * also have the guest open the device before him. Another helper steers his pointer with the right
 * stick until it lies near a goal, and a third taps a gamepad button. The pointer counts its
 * height from the top of the screen, projected points count theirs from the bottom, so the helpers
 * turn one into the other.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The second player has a gamepad and no mouse: one stick leads a pointer of his own, a button presses what it lies on.</summary>
public sealed class GuestPointerTests
{
    /// <summary>Half the pixels that the pointer goes in a frame at a full push.</summary>
    private const float Near = 6.5f;
    /// <summary>
    /// The guest's character, from which the helpers reach his camera, while his pointer is found
    /// below the player object above it.
    /// </summary>
    private const string Guest = "Game/Players/Player 2/Character";

    [Fact]
    public void HeTypesACodeInHisPartOfTheScreen()
    {
        using TestGame game = Use("access-terminal", new(-0.8f, 0f, 0.6f));
        playerController guest = game.Get<playerController>(Guest);
        // In a split screen one character is visible to two cameras: it must be hidden from its
        // own and shown to the friend's.
        Assert.False(guest.SeesHimself(), "he stands in his own picture");
        Assert.True(
            guest.IsSeenBy(game.Get<playerController>("Game/Players/Player 1/Character").getPlayerCameraManager()!.getMainCamera()!),
            "his friend doesn't see him");
        foreach (char key in "1234")
        {
            Element element = game.Get<Element>($"Terminal/Screen/Keys/{key}");
            // The middle of the key is in the key's own plane, so it becomes a world point first
            // and then a pixel of the guest's camera.
            PointAt(game, element.Transform.ToWorldPoint(new Vector3(element.Area.Centre, 0f)));
            Press(game, 0);
        }

        Assert.True(game.Get<accessTerminal>("Terminal").unlocked);
    }

    /// <summary>
    /// One looks for the code with the camera while the other stands ready to type it, or looks over his friend's shoulder.
    /// </summary>
    [Theory]
    [InlineData(2.9f, 13.6f, -2.9f, 9.6f, "0000")]
    [InlineData(-2.9f, 9.6f, 2.9f, 13.6f, "5")]
    [InlineData(1.5f, 10f, 2.9f, 13.6f, "5")]
    public void HisButtonsTypeOnlyWhereHeStands(float hostX, float hostZ, float guestX, float guestZ, string expected)
    {
        using TestGame game = Party.OfTwo("old-station", new(hostX, 0f, hostZ), new(guestX, 0f, guestZ));
        // The host's key and the guest's button go down together, so both begin to use what they
        // stand before.
        game.Tap(KeyCode.E, InputState.GamepadButton(1, 3));
        game.Run(1.5);
        Assert.True(game.Get<accessTerminal>("Hall terminal").usingDevice && game.Get<playerController>(Guest).usingDevice);

        // From the main button in the corner to the digit in the middle.
        foreach ((GamepadAxis axis, float way) in ((GamepadAxis, float)[])[(GamepadAxis.LeftX, 1f),
            (GamepadAxis.LeftY, 1f), (GamepadAxis.LeftY, 1f)])
        {
            // A push and a return to the middle make one step. One to the right and two up lead to
            // the digit 5.
            game.Scene.Input.MoveGamepad(1, axis, way);
            game.Run(0.1);
            game.Scene.Input.MoveGamepad(1, axis, 0f);
            game.Run(0.1);
        }

        Press(game, 0);
        // "0000" is the display with nothing typed, expected where the host has the terminal and
        // the guest stands elsewhere. With the guest at the terminal, the same moves give "5",
        // even when the host looks on.
        Assert.Equal(expected, game.Get<accessTerminal>("Hall terminal").currectCode!.Value);
    }

    [Fact]
    public void HisPointerIsGoneWhileAButtonIsLit()
    {
        using TestGame game = Use("access-terminal", new(-0.8f, 0f, 0.6f));
        // Inactive objects must be reachable through this reference, as the pointer is switched
        // off and on during the test.
        SceneObject pointer = game["Game/Players/Player 2"].GetInChildren<mouseCursorController>()!.ownPointer!.Object;
        foreach ((GamepadAxis stick, bool isSeen) in ((GamepadAxis, bool)[])[(GamepadAxis.LeftX, false),
            (GamepadAxis.RightX, true), (GamepadAxis.LeftX, false)])
        {
            game.Scene.Input.MoveGamepad(1, stick, 1f);
            game.Run(0.1);
            game.Scene.Input.MoveGamepad(1, stick, 0f);
            game.Run(0.1);
            // Read after the stick is back in the middle: the choice between lit button and
            // pointer lasts until the other stick is moved.
            Assert.Equal(isSeen, pointer.IsActive);
        }
    }

    /// <summary>Below it, 0, 6, 8 and 9 would look alike.</summary>
    [Fact]
    public void HisPointerBeginsBesideTheDigits()
    {
        using TestGame game = Use("padlock", new(0f, 0f, 0.6f));
        // Nobody has moved the stick yet, so this is the place where the pointer starts.
        mouseCursorController pointer = game["Game/Players/Player 2"].GetInChildren<mouseCursorController>()!;
        Camera eye = game.Get<playerController>(Guest).getPlayerCameraManager()!.getMainCamera()!;
        Assert.True(pointer.ownPointer!.Object.IsActive);
        foreach (padlockSystem.wheelInfo wheel in game.Scene.Find<padlockSystem>()!.wheels)
        {
            Vector3 seen = eye.ToScreen(wheel.wheelTransform!.Position);
            // The projected height is turned over to match the pointer's: on a screen 720 high,
            // 200 from below becomes 520 from above.
            var place = new Vector2(seen.X, game.Scene.Screen.Height - seen.Y);
            // The gap is at least 15 percent of the screen's height, 108 pixels of 720, and at
            // most the whole height.
            Assert.InRange(Vector2.Distance(place, pointer.cursorPosition), game.Scene.Screen.Height * 0.15f, game.Scene.Screen.Height);
        }
    }

    [Fact]
    public void WhatHeExaminesTurnsWithTheOtherStick()
    {
        using TestGame game = Use("examining", new(0f, 0f, -0.4f));
        Transform box = game.Scene.Find<examineObjectSystem>()!.Transform;
        // The reference for the angles below, taken while the box already hangs before the guest.
        Quaternion turn = box.LocalRotation;
        foreach (string knob in (string[])["Teal", "Yellow"])
        {
            PointAt(game, box.Children.First(part => part.Object.Name == knob).Position);
            // Leading the pointer with the right stick must leave the box unturned, or the next
            // knob would slip away from under it.
            Assert.Equal(0f, Rotation.Angle(turn, box.LocalRotation), 0.01f);
            Press(game, 0);
        }

        // The mouse is in somebody else's hand.
        Hand.Press(game, new Vector2(game.Scene.Screen.Width * 0.25f, game.Scene.Screen.Height * 0.5f));
        // A drag across a twentieth of the screen's width, inside the range where the guest's own
        // stick would have turned the box.
        Hand.Move(game, new Vector2(game.Scene.Screen.Width * 0.3f, game.Scene.Screen.Height * 0.5f));
        Hand.Release(game);
        Assert.Equal(0f, Rotation.Angle(turn, box.LocalRotation), 0.01f);

        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        game.Run(0.3);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        game.Run(0.3);
        // An angle between two rotations can't exceed 180, so the lower bound is what counts: 0.3
        // s of the left stick turn the box by 20 degrees or more.
        Assert.InRange(Rotation.Angle(turn, box.LocalRotation), 20f, 180f);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, -1f);
        // The box is turned back to within 8 degrees, so that Orange faces the guest again before
        // he points at it.
        game.RunUntil(() => Rotation.Angle(turn, box.LocalRotation) < 8f, 3);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        PointAt(game, box.Children.First(static part => part.Object.Name == "Orange").Position);
        Press(game, 0);
        // The prize shows that Teal and Yellow still counted after the mouse drag and the turning.
        Assert.True(game["Prize"].IsActive);
    }

    /// <summary>His friend needs it, too, and he himself shall read that he needs a gamepad. New batteries take less.</summary>
    [Theory]
    [InlineData("conversation")]
    [InlineData("computer")]
    [InlineData("cameras")]
    [InlineData("storage")]
    [InlineData("map")]
    public void WhoHasLostHisGamepadLeavesWhatHeUses(string window)
    {
        (TestGame game, Grip grip) = Windows.OpenFor(window, PlayedDevice.Gamepad, "Player 2");
        using TestGame played = game;
        game.Scene.Input.UnplugGamepad(1);
        // Five seconds without a gamepad change nothing; after 13 in total he must have been let
        // go. The wait in between may end anywhere in that span.
        game.Run(5);
        Assert.False(IsFree());
        game.Run(8);
        Assert.True(IsFree());

        // A window can hold him by a claim on his character or by an open player menu, so both
        // have to be gone.
        bool IsFree() => grip.Character.isFree(claims.atDevice) && !grip.Menus.playerMenuActive;
    }

    /// <summary>The host's cursor is hidden while he walks and shoots, and may lie over his friend's part of the screen.</summary>
    [Fact]
    public void NobodyElsesShotsChooseInHisLocker()
    {
        using TestGame game = Party.OfTwo("inventory", new(6f, 0f, -6f), new(-5f, 0f, -0.4f));
        inventoryBankManager bank = game.Get<inventoryBankManager>("Game/Catalogue/Storage");
        Press(game, 3);
        game.RunUntil(() => bank.menuOpened, 2);
        game.Run(0.3);
        Vector2 coins = Hand.Middle(game, "Game/Players/Player 2/HUD/Inventory Menu/Bank Menu/Panel/Bank/Slots/List/Inventory Object-1");
        // A precondition: the host's cursor is locked, so his click below is a shot and not a
        // choice.
        Assert.Equal(CursorLock.Locked, game.Scene.Input.Cursor.Lock);
        Hand.Press(game, coins);
        Hand.Release(game);
        game.Frames(2);
        // The host's mouse was pressed right over the coins in the guest's locker, and nothing may
        // be chosen there.
        Assert.Null(bank.currentInventoryObject);

        // The same place with the guest's own pointer does choose, which proves that the spot was
        // the right one.
        PointAt(game, coins);
        Press(game, 0);
        Assert.Equal("Coins", bank.currentInventoryObject?.Name);
    }

    /// <summary>Both have their things open. Whoever touches the glass in a part of it is the one who plays there.</summary>
    [Fact]
    public void EachChoosesInHisOwnPages()
    {
        using TestGame game = Party.OfTwo("inventory", new(6f, 0f, -6f), new(-5f, 0f, -6f));
        Vector2[] things = new Vector2[2];
        for (int i = 0; i < 2; i++)
        {
            // The first pass opens the host's pages, the second the guest's; the place of a thing
            // is read after half a second, when the window has settled.
            game.Get<inventoryManager>($"Game/Players/Player {i + 1}/Character").openOrCloseInventory(true);
            game.Run(0.5);
            things[i] = Hand.Middle(game, Slot(i));
        }

        // The mouse belongs to the host, so a click in the guest's half chooses for neither of
        // them.
        Click(things[1]);
        Assert.Equal((false, false), (IsChosen(0), IsChosen(1)));
        Click(things[0]);
        Assert.Equal((true, false), (IsChosen(0), IsChosen(1)));
        // A finger has no owner: it counts for the player in whose part of the screen it lands,
        // and the host's earlier choice remains.
        Hand.Touch(game, things[1]);
        Assert.Equal((true, true), (IsChosen(0), IsChosen(1)));

        static string Slot(int player) =>
            $"Game/Players/Player {player + 1}/HUD/Inventory Menu/Window/Panel/Slots/List/Inventory Object-1";

        bool IsChosen(int player) =>
            game.Get<inventoryManager>($"Game/Players/Player {player + 1}/Character").currentInventoryObject != null;

        void Click(Vector2 place)
        {
            Hand.Press(game, place);
            Hand.Release(game);
            game.Frames(2);
        }
    }

    /// <summary>He drags it, chooses a thing on it and looks closer, while his friend aims and shoots.</summary>
    [Fact]
    public void TheMapIsInHisHandsAlone()
    {
        using TestGame game = Party.OfTwo("map", new(-4f, 0f, -6f), new(-5f, 0f, -5f));
        mapSystem map = game.Get<mapSystem>("Game/Players/Player 2/HUD");
        map.openOrCloseMap(true);
        game.Run(1);
        // The host's right button stays down from here on, so he aims while the guest works on the
        // map.
        game.Scene.Input.Press(KeyCode.Mouse1);
        Vector2 middle = Hand.Middle(game, "Game/Players/Player 2/HUD/Map View/Window/Picture");
        Vector2 before = map.playerMapIcon!.Offset;
        Hand.Press(game, middle);
        Hand.Move(game, middle + new Vector2(40f, 40f));
        Hand.Release(game);
        game.Run(0.3);
        // The player's icon moves along when the map is dragged, so an unchanged offset means that
        // the host's drag didn't reach it.
        Assert.Equal(0f, Vector2.Distance(before, map.playerMapIcon.Offset), 0.5f);

        PointAt(game, middle + new Vector2(0f, 60f));
        // With the button held, the right stick drags the map; it is let go after the stick has
        // come to rest.
        game.Scene.Input.Press(InputState.GamepadButton(1, 0));
        game.Frames(2);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 1f);
        game.Run(0.3);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, 0f);
        game.Run(0.5);
        game.Scene.Input.Release(InputState.GamepadButton(1, 0));
        game.Run(0.3);
        // More than 20 to the right shows that the same gesture works from the guest's hands.
        Assert.True(map.playerMapIcon.Offset.X > before.X + 20f, $"{before} -> {map.playerMapIcon.Offset}");

        PointAt(game, Hand.Middle(game, "Game/Players/Player 2/HUD/Map View/Window/Icons/Parcel"));
        Press(game, 0);
        Assert.Equal((true, "Parcel"), (map.currenMapIconPressed!.Object.IsActive, map.mapObjectNameField!.Value));

        // The size is the height of what the map's camera takes in, so a smaller value means a
        // closer look; the trigger must take off more than a tenth.
        float zoom = map.currentOrthographicSize;
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 1f);
        game.Run(0.4);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.RightTrigger, 0f);
        Assert.True(map.currentOrthographicSize < zoom * 0.9f, $"{zoom} -> {map.currentOrthographicSize}");

        // What lies under his pointer stays there.
        game.Run(0.8);
        const string Chosen = "Game/Players/Player 2/HUD/Map View/Window/Icons/Parcel";
        // Read again, because dragging and zooming have moved the icon since it was pressed.
        Vector2 parcel = Hand.Middle(game, Chosen);
        PointAt(game, parcel);
        map.inputZoomIn();
        game.Run(0.8);
        // Zooming around the pointer keeps the parcel within 4 pixels of its place; zooming around
        // the middle of the window would carry it off.
        Assert.Equal(0f, Vector2.Distance(parcel, Hand.Middle(game, Chosen)), 4f);
    }

    [Fact]
    public void HisPressTurnsNoPageThatHisFriendReads()
    {
        using TestGame game = Party.OfTwo("tutorials", new(-6f, 0f, -6f), new(6f, 0f, -6f));
        playerTutorialSystem pages = game.Get<playerTutorialSystem>("Game/Players/Player 1/HUD");
        // The tutorial opens for the host alone, while the guest opens his inventory.
        game.Get<tutorialActivatorSystem>("Jumping").activateTutorial(game["Game/Players/Player 1/Character"]);
        game.Get<inventoryManager>(Guest).openOrCloseInventory(true);
        game.Run(1.3);
        Assert.True(pages.tutorialOpened);

        // On no button, which would keep the press for itself.
        Vector2 place = Hand.Middle(game, "Game/Players/Player 2/HUD/Inventory Menu/Window/Panel");
        // The pointer may stop up to Near away from its goal, so the points that far above and
        // below are tested too. The place moves on in steps of 10 pixels until neither has a
        // button in front; a point with nothing in front counts as free.
        while (new[] { -Near, Near }.Any(
            aside => game.Scene.Interface.FrontMost(place + new Vector2(0f, aside))?.GetInParents<Button>() != null))
        {
            place.Y += 10f;
        }

        PointAt(game, place);
        Press(game, 0);
        Assert.Equal((true, 0), (pages.tutorialOpened, pages.currentTutorialPanelIndex));
        game.Tap(KeyCode.Space);
        game.Frames(2);
        // The host's own key does turn the page, so the page stayed at 0 before because the press
        // was the guest's.
        Assert.Equal(1, pages.currentTutorialPanelIndex);
    }

    /// <summary>
    /// Puts the host out of the way, the guest at the given place, and lets him use what is there.
    /// It fails at once if he doesn't get hold of it, so that a test doesn't go on with a closed
    /// device. The caller has to dispose of the game.
    /// </summary>
    private static TestGame Use(string room, Vector3 place)
    {
        TestGame game = Party.OfTwo(room, new(6f, 0f, -6f), place);
        Press(game, 3);
        game.Run(1);
        Assert.True(game.Get<playerController>(Guest).usingDevice);
        return game;
    }

    /// <summary>
    /// Goes through the guest's camera, since the same point lies elsewhere in the host's picture.
    /// </summary>
    private static void PointAt(TestGame game, Vector3 place)
    {
        Vector3 seen = game.Get<playerController>(Guest).getPlayerCameraManager()!.getMainCamera()!.ToScreen(place);
        PointAt(game, new Vector2(seen.X, seen.Y));
    }

    /// <summary>
    /// Works like a hand on the stick: look, push, look again, with a limit of 5 for the wait. The
    /// pixel is counted from the bottom of the screen.
    /// </summary>
    private static void PointAt(TestGame game, Vector2 pixel)
    {
        mouseCursorController pointer = game["Game/Players/Player 2"].GetInChildren<mouseCursorController>()!;
        var goal = new Vector2(pixel.X, game.Scene.Screen.Height - pixel.Y);
        game.RunUntil(
            () =>
            {
                Vector2 way = goal - pointer.cursorPosition;
                // A full push goes 13 pixels a frame, twice Near, so it can't jump to and fro for
                // ever: from 20 pixels away it gets to 7, then to -6, and stops.
                game.Scene.Input.MoveGamepad(1, GamepadAxis.RightX, MathF.Abs(way.X) <= Near ? 0f : MathF.Sign(way.X));
                // The sign is turned because the stick's up is positive, while the pointer's
                // height grows downwards.
                game.Scene.Input.MoveGamepad(1, GamepadAxis.RightY, MathF.Abs(way.Y) <= Near ? 0f : -MathF.Sign(way.Y));
                // Both axes have to be near. They have just been set to 0 then, so the stick is at
                // rest when the wait ends.
                return MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)) <= Near;
            },
            5);
        game.Run(0.6);
    }

    /// <summary>
    /// Button 3 uses a device and button 0 chooses; three frames pass so that callers can read the
    /// result at once.
    /// </summary>
    private static void Press(TestGame game, int button)
    {
        game.Tap(InputState.GamepadButton(1, button));
        game.Frames(3);
    }
}
