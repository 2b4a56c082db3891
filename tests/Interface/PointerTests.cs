/*
 * Plays a person at one level full of widgets and checks which of them react. Controls on the
 * panel write to the object Log when they are used, and the panel's own pointerLog keeps the
 * enters, presses, exits, releases and clicks that reach it, with the number of the finger. The
 * constructor stops the game's time and lets the layout settle, so that Middle finds the right
 * pixels. Input is reported first and takes effect in the frames after it, which Drag and Tap let
 * run themselves. Some tests load other levels for a board, a switch or a pause menu.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>People at the widgets: with a mouse, fingers, keys and a gamepad, all in a paused game.</summary>
public sealed class PointerTests : IDisposable
{
    private const string Menu = """
        {
          "objects": [
            { "name": "Canvas", "Canvas": {}, "children": [
              { "name": "Panel", "Element": { "anchor": "left", "size": [400, 600] }, "Image": {}, "pointerLog": {}, "children": [
                { "name": "Play", "Element": { "anchor": "top", "offset": [0, -20], "size": [300, 50] }, "Button": { "clicked": [["Log", "pointerLog.note", "play"]] },
                  "children": [ { "name": "Label", "Text": { "value": "Play" } } ] },
                { "name": "Volume", "Element": { "anchor": "top", "offset": [0, -90], "size": [326, 40] }, "Slider": { "max": 10, "changed": [["Log", "pointerLog.noteNumber"]] } },
                { "name": "Music", "Element": { "anchor": "top", "offset": [0, -150], "size": [300, 40] }, "Toggle": { "changed": [["Log", "pointerLog.noteFlag"]] } },
                { "name": "Locked", "Element": { "anchor": "top", "offset": [0, -210], "size": [300, 40] }, "Button": { "isInteractable": false, "clicked": [["Log", "pointerLog.note", "locked"]] } },
              ] },
              { "name": "List", "Element": { "anchor": "right", "size": [300, 400] }, "ScrollView": { "verticalBar": "Bar" }, "children": [
                { "name": "Rows", "LayoutList": {}, "children": [
                  { "name": "Row", "repeat": { "count": 20 }, "Element": { "size": [-1, 50] }, "Button": { "clicked": [["Log", "pointerLog.note", "row"]] } },
                ] },
              ] },
              { "name": "Bar", "Element": { "anchor": "right", "offset": [-310, 0], "size": [20, 400] }, "ScrollBar": {} },
            ] },
            { "name": "Log", "pointerLog": {} },
          ],
        }
        """;

    private readonly TestGame game = TestGame.FromText(Menu);

    public PointerTests()
    {
        // Everything here runs with the game's time standing still, so a widget that waited for
        // game time would never react.
        game.Scene.Time.Scale = 0f;
        game.Frames(2);
    }

    private InputState Input => game.Scene.Input;

    /// <summary>
    /// The notes in the order in which they came. An empty text means that no control has reported
    /// anything.
    /// </summary>
    private string Log => string.Join(' ', game.Get<pointerLog>("Log").lines);

    public void Dispose() => game.Dispose();

    [Fact]
    public void AClickReachesTheButtonBelowItsLabelBeforeAnyFrameCode()
    {
        // The label lies over the middle of the button and is hit first, so the press has to be
        // passed up to the button.
        Input.MoveMouse(Middle("Canvas/Panel/Play"));
        Input.Press(KeyCode.Mouse0);
        game.Frames(1);
        Assert.True(game.Get<Button>("Canvas/Panel/Play").IsPressed);
        Input.Release(KeyCode.Mouse0);
        game.Frames(1);
        Assert.Equal("play", Log);
        // Only one frame has run since the release. The log's own frame code has already seen the
        // note, so the click was raised before that code ran.
        Assert.Equal("play", game.Get<pointerLog>("Log").seenInFrame);
    }

    [Fact]
    public void AReleaseElsewhereIsNoClick()
    {
        // Pressed on one control and let go on another, which counts for neither. The second drag
        // stays on a button that isn't interactable.
        Drag(Middle("Canvas/Panel/Play"), Middle("Canvas/Panel/Music"));
        Drag(Middle("Canvas/Panel/Locked"), Middle("Canvas/Panel/Locked"));
        Assert.Equal("", Log);
    }

    [Fact]
    public void TheObjectThatGotThePressGetsTheRelease()
    {
        // A free spot: the panel is 600 high and its last control ends 250 below the top, while
        // this is 500 below it. The panel itself gets the events.
        Vector2 panel = Middle("Canvas/Panel") - new Vector2(0f, 200f);
        Drag(panel, new Vector2(1000f, 5f));
        List<string> lines = game.Get<pointerLog>("Canvas/Panel").lines;
        // The release goes to the panel although the pointer has left it, but without a click.
        Assert.Equal(["enter 11", "down 11", "exit 11", "up 11"], lines);
        lines.Clear();
        Drag(panel, panel);
        // The pointer had left, so it enters again. This time it stays, and a click follows the
        // release.
        Assert.Equal(["enter 11", "down 11", "up 11", "click 11"], lines);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHeldElementThatIsHiddenIsLetGo(bool withMouse)
    {
        SceneObject panel = game["Canvas/Panel"];
        Vector2 place = Middle("Canvas/Panel") - new Vector2(0f, 200f);
        if (withMouse)
        {
            Input.MoveMouse(place);
            Input.Press(KeyCode.Mouse0);
        }
        else
        {
            Input.TouchDown(1, place);
        }

        game.Frames(1);
        panel.SetActive(false);
        game.Frames(1);
        string finger = withMouse ? "11" : "1";
        // Hiding the panel is enough for it to get its release, with no click, though the finger
        // is still down.
        Assert.Equal([$"enter {finger}", $"down {finger}", $"up {finger}"], panel.Get<pointerLog>()!.lines);
        panel.SetActive(true);
        // The real release comes when the panel is back. It must not bring a second "up", or code
        // that counts presses would go wrong. Both devices are let go in both cases, so one of the
        // two calls has nothing to release.
        Input.Release(KeyCode.Mouse0);
        Input.TouchUp(1);
        game.Frames(2);
        Assert.Equal(1, panel.Get<pointerLog>()!.lines.Count(line => line.StartsWith("up")));
    }

    /// <summary>Whoever has touched the wrong button draws the finger off it.</summary>
    [Fact]
    public void AFingerThatLeavesAButtonDoesNotPressIt()
    {
        Vector2 play = Middle("Canvas/Panel/Play");
        Input.TouchDown(1, play);
        game.Frames(1);
        Input.TouchMove(1, Middle("Canvas/Panel/Music"));
        game.Frames(1);
        // The finger is over the switch Music now. Neither the button it left nor the control it
        // ended on may react.
        Input.TouchUp(1);
        game.Frames(1);
        Assert.Equal("", Log);
        // Down and up come before the same frame, so they are spread over two, and both must run
        // before the click is there.
        Input.TouchDown(1, play);
        Input.TouchUp(1);
        game.Frames(2);
        Assert.Equal("play", Log);
    }

    [Fact]
    public void EveryFingerWorksForItself()
    {
        // The press on the middle gives 5 of 10, and 60 pixels to the right make 7. The second
        // finger switches Music only when it is lifted, with the first still down. At 900 pixels
        // the first is far past the end, and the value stops at 10.
        Vector2 volume = Middle("Canvas/Panel/Volume");
        Input.TouchDown(1, volume);
        game.Frames(1);
        Input.TouchDown(2, Middle("Canvas/Panel/Music"));
        Input.TouchMove(1, volume + new Vector2(60f, 0f));
        game.Frames(1);
        Input.TouchUp(2);
        game.Frames(1);
        Input.TouchMove(1, volume + new Vector2(900f, 0f));
        game.Frames(1);
        Assert.Equal("5 7 True 10", Log);
    }

    [Fact]
    public void ValuesWrittenByCodeRaiseNothing()
    {
        // A changed event is for what the player does. If code raised it too, a handler that
        // writes a value could call itself.
        game.Get<Slider>("Canvas/Panel/Volume").Value = 3f;
        game.Get<Toggle>("Canvas/Panel/Music").IsOn = true;
        game.Get<ScrollBar>("Canvas/Bar").Value = 0f;
        game.Frames(3);
        Assert.Equal("", Log);
        // Written by code or not, the bar's value still moves the list that is tied to it.
        Assert.Equal(0f, game.Get<ScrollView>("Canvas/List").ScrollPosition.Y);
    }

    [Fact]
    public void AFingerThatMovesAListPressesNothingInIt()
    {
        Vector2 start = Middle("Canvas/List");
        Input.TouchDown(1, start);
        game.Frames(1);
        // The finger goes up by 100 and takes the rows with it. The position is 1 at the top, and
        // 1152 - 400 = 752 are hidden, so it falls by 100 / 752 to about 0.867.
        Input.TouchMove(1, start + new Vector2(0f, 100f));
        game.Frames(1);
        Input.TouchUp(1);
        game.Frames(2);

        // 20 rows of 50 with gaps of 8 are 1152 high and show through a window of 400.
        Assert.Equal(1f - (100f / 752f), game.Get<ScrollView>("Canvas/List").ScrollPosition.Y, 0.001f);
        Assert.Equal(1f - (100f / 752f), game.Get<ScrollBar>("Canvas/Bar").Value, 0.001f);
        Input.MoveMouse(start);
        // Far more than the list has left, so it must stop at exactly 0.
        Input.TurnWheel(-50f);
        game.Frames(2);
        Assert.Equal(0f, game.Get<ScrollBar>("Canvas/Bar").Value);
        Assert.Equal("", Log);
    }

    /// <summary>Whoever presses the volume means to leave it, and not to have it at half.</summary>
    [Fact]
    public void AKeyThatPressesASliderOrBarMovesNothing()
    {
        Slider volume = game.Get<Slider>("Canvas/Panel/Volume");
        ScrollBar bar = game.Get<ScrollBar>("Canvas/Bar");
        volume.Value = 3f;
        foreach (Control control in (Control[])[volume, bar])
        {
            game.Scene.Interface.Focus(control, isSeen: true);
            Tap(KeyCode.Return);
        }

        // The bar is still at 1 because the list stands at its top. By mouse, a press on the
        // middle of the slider would have made it 5.
        Assert.Equal((3f, 1f, ""), (volume.Value, bar.Value, Log));

        // A switch goes to its other side each time, also after a finger that let go beside it.
        bar.Steps = 2;
        // Pressed on the bar and let go elsewhere. Nothing of that press may be left over to
        // disturb the keys that follow.
        Drag(Middle("Canvas/Bar"), new Vector2(5f, 5f));
        // Read only after the drag, which may have moved the switch itself. With two steps the
        // values are 0 and 1, so the other side is 1 less this one.
        float before = bar.Value;
        game.Scene.Interface.Focus(bar, isSeen: true);
        Tap(KeyCode.Return);
        Assert.Equal(1f - before, bar.Value);
        Tap(KeyCode.Return);
        Assert.Equal(before, bar.Value);
    }

    [Fact]
    public void KeysAndGamepadsReachEveryControl()
    {
        Input.PlugGamepad(1, "Pad");
        // The first arrow brings the focus to Play, and Return presses it. One down is the slider,
        // where the right arrow doesn't move the focus but adds 0.5. One more down is Music, which
        // the gamepad switches on.
        Tap(KeyCode.DownArrow);
        Assert.Same(game.Get<Button>("Canvas/Panel/Play"), game.Scene.Interface.Focused);
        Tap(KeyCode.Return);
        Tap(KeyCode.DownArrow);
        Tap(KeyCode.RightArrow);
        Tap(KeyCode.DownArrow);
        Tap(KeyCode.Gamepad1Button0);
        Assert.Equal("play 0.5 True", Log);

        // To the right stands the bar, behind it the rows; the list follows the focus down.
        Tap(KeyCode.RightArrow);
        // The bar is upright, so an arrow to the side isn't used up for its value and leads on to
        // the rows.
        Tap(KeyCode.RightArrow);
        for (int i = 0; i < 20; i++)
        {
            // Out for one frame and back for one, so that each round is a new push of the stick
            // and not one long hold.
            Input.MoveGamepad(1, GamepadAxis.LeftY, -1f);
            game.Frames(1);
            Input.MoveGamepad(1, GamepadAxis.LeftY, 0f);
            game.Frames(1);
        }

        Assert.Equal("Row 20", game.Scene.Interface.Focused!.Name);
        // The focus alone has moved the list to its lower end; nobody scrolled. The small
        // tolerance is for a list that stops once the last row is in sight.
        Assert.Equal(0f, game.Get<ScrollView>("Canvas/List").ScrollPosition.Y, 0.02f);
    }

    /// <summary>Who runs there with the key held down stops at the last one.</summary>
    [Fact]
    public void FromTheLastButtonOneStepLeadsToTheFirst()
    {
        using TestGame paused = TestGame.Load("pause");
        paused.Run(0.3);
        // Escape opens the menu, and one arrow up then stands on its last button.
        foreach (KeyCode key in (KeyCode[])[KeyCode.Escape, KeyCode.UpArrow])
        {
            paused.Tap(key);
            paused.Run(0.2);
        }

        Assert.Equal("Quit", paused.Scene.Interface.Focused!.Name);
        paused.Tap(KeyCode.DownArrow);
        paused.Run(0.2);
        Assert.Equal("Resume", paused.Scene.Interface.Focused!.Name);
        // The same key held down steps on by itself but must not go round: it ends at the last
        // button instead of running through the menu again.
        paused.Hold(3, KeyCode.DownArrow);
        Assert.Equal("Quit", paused.Scene.Interface.Focused!.Name);
    }

    /// <summary>On its knob, in the middle or beside it, by mouse or gamepad: a press is a press.</summary>
    [Fact]
    public void ASwitchGoesToTheOtherSideWhereverItIsPressed()
    {
        using TestGame room = TestGame.Load("interface");
        room.Frames(2);
        const string path = "Canvas/Buttons/Switch";
        ScrollBar bar = room.Get<ScrollBar>(path);
        Vector2 middle = Hand.Middle(room, path);
        // Each place is pressed twice, so each is tried with the switch on either side. A press on
        // the side where the knob already is must switch as well.
        foreach (float aside in new[] { 100f, 100f, -100f, -100f, 0f, 0f })
        {
            float before = bar.Value;
            Hand.Press(room, middle + new Vector2(aside, 0f));
            Hand.Release(room);
            Assert.Equal(1f - before, bar.Value);
        }

        room.Scene.Input.PlugGamepad(1, "Pad");
        room.Scene.Interface.Focus(bar);
        room.Frames(2);
        room.Tap(KeyCode.Gamepad1Button0);
        room.Frames(2);
        // Six presses have brought the switch back to where it began, so this seventh one ends at
        // 0 only if it began at 1.
        Assert.Equal(0f, bar.Value);
    }

    [Fact]
    public void AButtonThatIsGoneLeavesNoFocusBehind()
    {
        Tap(KeyCode.DownArrow);
        // The focused button is destroyed at once and no frame follows, so the focus must be empty
        // straight away.
        game["Canvas/Panel/Play"].DestroyNow();
        Assert.Null(game.Scene.Interface.Focused);
    }

    [Fact]
    public void WhatAPanelCoversCannotBeReached()
    {
        // The cover is added last and stretches over the canvas, so it lies above everything that
        // was there.
        SceneObject cover = game.Scene.Create("Cover", game["Canvas"].Transform);
        cover.Add<Element>(element => element.Anchor = Anchor.Stretch);
        cover.Add<Image>();
        SceneObject close = game.Scene.Create("Close", cover.Transform);
        close.Add<Element>(element => element.Size = new Vector2(100f, 40f));
        close.Add<Button>();
        // The arrows find only what isn't covered. After two of them the focus has to be on Close
        // and not on a button below.
        Tap(KeyCode.UpArrow);
        Tap(KeyCode.UpArrow);
        Assert.Equal("Close", game.Scene.Interface.Focused!.Name);

        List<SceneObject> hits = [];
        // RayCast, unlike the focus, lists covered objects too, with the topmost first. Close is
        // missing because it doesn't lie over this point.
        game.Scene.Interface.RayCast(Middle("Canvas/Panel/Play"), hits);
        Assert.Equal(["Cover", "Label", "Play", "Panel"], hits.Select(hit => hit.Name));
    }

    /// <summary>A menu may open under the thumb that looks around: the next swipe, out and back, chooses nothing.</summary>
    [Theory]
    [InlineData(20f, "play")]
    [InlineData(110f, "")]
    public void AFingerThatSwipesOverAButtonDoesntMeanIt(float way, string expected)
    {
        // The button is 300 wide, so a finger 110 from its middle is still on it, and in both
        // cases it is let go only 10 from where it began. What decides is the farthest way it
        // went.
        Vector2 play = Middle("Canvas/Panel/Play");
        Input.TouchDown(1, play);
        game.Frames(1);
        Input.TouchMove(1, play + new Vector2(way, 0f));
        game.Frames(1);
        Input.TouchMove(1, play + new Vector2(10f, 0f));
        game.Frames(1);
        Input.TouchUp(1);
        game.Frames(1);
        Assert.Equal(expected, Log);
    }

    [Fact]
    public void ALockedCursorTouchesNothing()
    {
        Input.MoveMouse(Middle("Canvas/Panel/Play"));
        Input.Cursor.Lock = CursorLock.Locked;
        // Only reported here. The frames in which it goes down and up run inside the next Tap.
        Input.Tap(KeyCode.Mouse0);
        Tap(KeyCode.DownArrow);
        // With a free cursor the same two keys focus Play and press it. While it is locked they
        // must do nothing either, as the player is using them for the game.
        Tap(KeyCode.Return);
        Assert.Equal("", Log);
        Assert.False(game.Scene.Interface.IsPointerOver());
    }

    [Fact]
    public void AButtonOnABoardInTheWorldIsClickedThroughTheCamera()
    {
        using TestGame room = TestGame.Load("board");
        room.Frames(2);
        // The board stands in the world, so the button's position goes through the camera to find
        // the pixel for the mouse.
        Vector3 pixel = room.Get<Camera>("Camera").ToScreen(room["Board/Panel/Call"].Transform.Position);
        room.Scene.Input.MoveMouse(new Vector2(pixel.X, pixel.Y));
        room.Scene.Input.Tap(KeyCode.Mouse0);
        room.Frames(3);
        Assert.Equal("On its way", room.Get<Text>("Board/Panel/State").Value);
        // Exactly one voice sounds, so the click was raised once.
        Assert.Equal("click", Assert.Single(room.Scene.Audio.Voices).Clip.Name);
    }

    private Vector2 Middle(string path) => Hand.Middle(game, path);

    /// <summary>
    /// The first frame sees the press at one place. The move and the release then share the second,
    /// so the pointer is already at the other place when it is let go.
    /// </summary>
    private void Drag(Vector2 from, Vector2 to)
    {
        Input.MoveMouse(from);
        Input.Press(KeyCode.Mouse0);
        game.Frames(1);
        Input.MoveMouse(to);
        Input.Release(KeyCode.Mouse0);
        game.Frames(1);
    }

    /// <summary>
    /// The key goes down in the first frame and up in the second, and the third leaves time for
    /// what follows from it, such as a list that moves.
    /// </summary>
    private void Tap(KeyCode key)
    {
        Input.Tap(key);
        game.Frames(3);
    }
}
