/*
 * Runs one small level with a board in the world and checks how a gamepad, the mouse and the
 * camera get on with it. Each of the board's two buttons writes its word into the text Said, which
 * tells the tests what was pressed. The wall and the menu on the screen are off at first, and the
 * tests that need them switch them on. Presses go through the private Press, which lets enough
 * frames run for the key to go down and up again.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Buttons on a panel that stands in the world, with whatever is in the player's hands.</summary>
public sealed class PanelInTheWorldTests : IDisposable
{
    private readonly TestGame game = TestGame.FromText("""
        {
          "objects": [
            { "name": "Camera", "rotation": 10, "Camera": {} },
            { "name": "Wall", "active": false, "position": [0, 0, 2], "BoxCollider": { "size": [9, 9, 0.1] } },
            {
              "name": "Board", "position": [0, 0, 3], "rotation": 20, "scale": 0.01, "Canvas": { "mode": "world", "referenceSize": [300, 200] },
              "children": [
                { "name": "One", "Element": { "offset": [-80, 0], "size": [90, 90] }, "Button": { "clicked": ["Said", "Text.value", "one"] } },
                { "name": "Two", "Element": { "offset": [80, 0], "size": [90, 90] }, "Button": { "clicked": ["Said", "Text.value", "two"] } },
                { "name": "Said", "Element": { "offset": [0, 80] }, "Text": "" },
              ],
            },
            { "name": "Menu", "active": false, "Canvas": {}, "children": [{ "name": "Close", "Element": { "anchor": "top", "size": [90, 60] }, "Button": {} }] },
          ],
        }
        """);

    private string Said => game.Get<Text>("Board/Said").Value;

    public void Dispose() => game.Dispose();

    [Fact]
    public void AGamepadLeadsFromButtonToButton()
    {
        game.Frames(1);
        // With nothing focused yet, the first arrow only brings the focus to a button. It doesn't
        // step past it, or "two" would be said.
        Press(KeyCode.RightArrow);
        Press(KeyCode.GamepadButton0);
        Assert.Equal("one", Said);
        // The stick does the work of an arrow key and leads from the first button to the second.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        game.Frames(2);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 0f);
        Press(KeyCode.GamepadButton0);
        Assert.Equal("two", Said);

        // A menu comes first.
        game["Menu"].SetActive(true);
        game.Frames(2);
        // The menu takes the focus from the board as it opens, without any key.
        Assert.Equal("Close", game.Scene.Interface.Focused?.Name);
        // Close is the only button of the menu, and no arrow may lead from it back to the board
        // behind.
        Press(KeyCode.LeftArrow);
        Press(KeyCode.DownArrow);
        Assert.Equal("Close", game.Scene.Interface.Focused?.Name);
    }

    /// <summary>A driver moves the panels of his vehicle as he likes.</summary>
    [Fact]
    public void WhatHangsBeyondItsEdgeIsSeen()
    {
        (Text said, Canvas board) = (game.Get<Text>("Board/Said"), game.Get<Canvas>("Board"));
        said.Value = "far";
        // The board is 300 wide, so its edge is 150 from the middle and the word stands 250 beyond
        // it.
        said.Element.Offset = new Vector2(400f, 0f);
        game.Frames(1);
        var list = new PaintList();
        game.Scene.Interface.Paint(board, list);
        PaintItem word = list.Items.ToArray().Single(static item => item.Text == "far");
        // The clip must leave the whole width of the word, or its end would be cut off at the
        // edge.
        Assert.Equal(word.Area.Width, word.Area.Intersect(word.Clip).Width, 0.01f);
    }

    [Theory]
    [InlineData(false, false, "one")]
    [InlineData(true, false, "")]
    [InlineData(true, true, "")]
    public void NobodyPressesItThroughAWallOrDoor(bool isHidden, bool isDoor, string expected)
    {
        // The wall stands at 2, between the camera at 0 and the board at 3.
        game["Wall"].SetActive(isHidden);
        if (isDoor)
        {
            // A wall that can move is the door of the third case, and it has to stop the press
            // just as well.
            Mover.Of(game["Wall"]);
        }

        // The pixel at which the camera sees the first button, so that the mouse points straight
        // at it.
        Vector3 seen = game.Get<Camera>("Camera").ToScreen(game["Board/One"].Transform.Position);
        game.Scene.Input.MoveMouse(new Vector2(seen.X, seen.Y));
        game.Frames(1);
        Press(KeyCode.Mouse0);
        Assert.Equal(expected, Said);
    }

    /// <summary>Behind the player's back nobody keeps it in order all the time. His friend may look there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatChangedUnseenStandsInItsPlaceAsSoonAsItIsSeen(bool isSeenByFriend)
    {
        Element said = game.Get<Element>("Board/Said");
        game.Frames(2);
        game["Camera"].Transform.Turn(new Vector3(0f, 180f, 0f));
        game.Frames(1);
        game.Get<Text>("Board/Said").Value = "a long story that takes more room";
        // The friend's camera is a copy of the one that looks away. Only the copy is turned back,
        // so the board is seen by one of two cameras.
        Transform eyes = isSeenByFriend ? game.Scene.Copy(game["Camera"]).Transform : game["Camera"].Transform;
        eyes.Turn(new Vector3(0f, 180f, 0f));
        // No frame runs after the turn. This call alone must notice that the board is in sight
        // again and measure the longer text.
        game.Scene.Interface.Arrange();
        Assert.True(said.ActualSize.X > 100f, $"{said.ActualSize}");
    }

    [Fact, FrameByFrame]
    public void AllPointersAreInOneList()
    {
        InputState input = game.Scene.Input;
        input.Press(KeyCode.Mouse0);
        input.TouchDown(3, new Vector2(5f, 6f));
        game.Frames(1);
        Assert.Equal([(InputState.MouseFinger, TouchPhase.Began), (3, TouchPhase.Began)], Pointers());
        input.TouchUp(3);
        // The mouse button is still down here. Locking the cursor alone has to end the mouse's
        // touch.
        input.Cursor.Lock = CursorLock.Locked;
        game.Frames(1);
        Assert.Equal([(InputState.MouseFinger, TouchPhase.Ended), (3, TouchPhase.Ended)], Pointers());
        // Touches that have ended stay in the list for one frame, so that everyone can see the
        // end, and are then gone.
        game.Frames(1);
        Assert.Empty(Pointers());

        (int, TouchPhase)[] Pointers() => [.. game.Scene.Interface.PointerTouches.Select(static touch => (touch.FingerId, touch.Phase))];
    }

    private void Press(KeyCode key)
    {
        game.Scene.Input.Tap(key);
        game.Frames(2);
    }
}
