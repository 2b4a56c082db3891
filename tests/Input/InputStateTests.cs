/*
 * Feeds device reports to a scene's input and checks what game code can read of them afterwards.
 * Reports such as Press, TouchDown or MoveGamepad go in between frames, and the tests read the
 * results only after a frame has taken them up. xUnit makes a new instance for each test case, so
 * no key or finger is left over from another one. The last test loads a whole level instead and
 * reads the report that the level itself writes.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class InputStateTests
{
    private readonly Scene scene = new();

    private InputState Input => scene.Input;

    [Fact]
    public void NoPressIsLostHoweverShort()
    {
        // Twice within one frame: each press and each release shows in a frame of its own.
        Input.Tap(KeyCode.Space);
        // Both taps are in before the first frame runs, so the input has to queue four changes and
        // hand them out one per frame.
        Input.Tap(KeyCode.Space);
        string seen = "";
        // Two presses and two releases fill four frames; the other two show that nothing is left
        // in the queue.
        for (int frame = 0; frame < 6; frame++)
        {
            Frame();
            // A key also counts as held in the frame in which it goes down, so WentDown must be
            // asked first. A "held" in the result would mean that a release came a frame late.
            seen += Input.WentDown("space") ? "down " : Input.WentUp(KeyCode.Space) ? "up " : Input.IsHeld("space") ? "held " : "- ";
        }

        Assert.Equal("down up down up - - ", seen);
    }

    [Fact]
    public void RepeatedReportsOfAHeldKeyChangeNothing()
    {
        Input.Press(KeyCode.W);
        Frame();
        // A second Press with no Release between them: the key stays held, but WentDown must not
        // become true again.
        Input.Press(KeyCode.W);
        Frame();
        Assert.True(Input.IsHeld(KeyCode.W) && !Input.WentDown(KeyCode.W));
        Input.Release(KeyCode.W);
        Frame();
        Assert.True(Input.WentUp(KeyCode.W) && !Input.IsAnythingHeld);
    }

    [Fact]
    public void TheLostFocusLetsEverythingGo()
    {
        Input.PlugGamepad(1, "Pad");
        Input.Press(KeyCode.W);
        Input.TouchDown(3, new Vector2(10f, 10f));
        Input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        Frame();
        // The key, the finger and the stick are all let go by this one call, and game code sees it
        // in the next frame as an ordinary release.
        Input.ReleaseAll();
        Frame();
        Assert.True(Input.WentUp(KeyCode.W));
        Assert.Equal(TouchPhase.Ended, Input.Touches.Single().Phase);
        Assert.Equal(0f, Input.Axis("Horizontal X1"));
        Frame();
        Assert.False(Input.IsAnythingHeld);
    }

    /// <summary>
    /// Gamepad2Button3 stands here twice because it answers to two names, one with the number of
    /// its gamepad and one without.
    /// </summary>
    [Theory]
    [InlineData(KeyCode.Alpha7, "7")]
    [InlineData(KeyCode.A, "a")]
    [InlineData(KeyCode.UpArrow, "up")]
    [InlineData(KeyCode.LeftShift, "left shift")]
    [InlineData(KeyCode.Gamepad2Button3, "joystick 2 button 3")]
    [InlineData(KeyCode.Gamepad2Button3, "joystick button 3")]
    public void KeysAnswerToTheirShortNames(KeyCode key, string name)
    {
        Input.Press(key);
        Frame();
        Assert.True(Input.IsHeld(name));
        // None of the cases presses a key called "10", so this name has to read as not held, and
        // asking must not throw.
        Assert.False(Input.IsHeld("10"));
    }

    [Fact]
    public void KeyAxesBuildUpAndSettleExactly()
    {
        Input.Press(KeyCode.D);
        Frame();
        // The raw axis jumps to 1 in the first frame, while the smoothed one has only started on
        // its way.
        Assert.Equal(1f, Input.RawAxis("Horizontal"));
        Assert.InRange(Input.Axis("Horizontal"), 0.01f, 0.9f);
        // Half a second is enough for the way to 1. The comparison has no tolerance, so the value
        // must stop at exactly 1.
        Frames(30);
        Assert.Equal(1f, Input.Axis("Horizontal"));

        Input.Release(KeyCode.D);
        // D and the left arrow drive the same axis. One frame after the change it is already below
        // zero, so it doesn't sink slowly from the old 1.
        Input.Press(KeyCode.LeftArrow);
        Frame();
        Assert.InRange(Input.Axis("Horizontal"), -0.9f, -0.01f);
        Input.ReleaseAll();
        Frames(30);
        Assert.Equal(0f, Input.Axis("Horizontal"));
        // An axis that nobody defined reads as 0 and throws nothing.
        Assert.Equal(0f, Input.Axis("No such axis"));
    }

    [Fact]
    public void SticksThatHardlyMoveAreAtRest()
    {
        Input.PlugGamepad(2, "Pad");
        // A deflection of 0.08 must read as exactly 0, while the other stick at its full way still
        // gives 1.
        Input.MoveGamepad(2, GamepadAxis.LeftX, 0.08f);
        Input.MoveGamepad(2, GamepadAxis.LeftY, -0.08f);
        Input.MoveGamepad(2, GamepadAxis.RightY, 1f);
        Frame();
        Assert.Equal(0f, Input.Axis("Horizontal X2"));
        Assert.Equal(1f, Input.Axis("Mouse Y2"));
    }

    [Fact]
    public void GamepadsKeepTheirSlots()
    {
        Input.PlugGamepad(1, "First");
        Input.PlugGamepad(3, "Third");
        Input.Press(KeyCode.Gamepad1Button0);
        Frame();
        // The list reaches up to the highest slot in use, and a free slot holds an empty name. The
        // index is therefore the slot less one.
        Assert.Equal(["First", "", "Third"], Input.GamepadNames);

        // Pulling the plug lets go of what was held on that gamepad, under its own key and under
        // the one that stands for no particular gamepad. The third one doesn't move up.
        Input.UnplugGamepad(1);
        Frame();
        Assert.Equal(["", "", "Third"], Input.GamepadNames);
        Assert.True(Input.WentUp(KeyCode.Gamepad1Button0));
        Assert.True(Input.WentUp(KeyCode.GamepadButton0));
    }

    [Fact]
    public void AFingerShowsEachPhaseOnce()
    {
        List<string> seen = [];
        Input.TouchDown(5, new Vector2(1f, 1f));
        Input.TouchMove(5, new Vector2(9f, 1f));
        // The move and the lift share the second frame, which shows "Ended 9". The same finger
        // can't end and begin in one frame, so its next touch waits for the third.
        Input.TouchUp(5);
        Input.TouchDown(5, new Vector2(20f, 1f));
        for (int frame = 0; frame < 4; frame++)
        {
            Frame();
            seen.Add(string.Join(' ', Input.Touches.Select(touch => $"{touch.Phase} {touch.Position.X}")));
        }

        Assert.Equal(["Began 1", "Ended 9", "Began 20", "Stationary 20"], seen);
    }

    [Fact]
    public void TheMouseMovesAsAFinger()
    {
        // This first move only sets a place to measure from. The next one then gives 110 - 100 =
        // 10 and 45 - 50 = -5.
        Input.MoveMouse(new Vector2(100f, 50f));
        Frame();
        Input.MoveMouse(new Vector2(110f, 45f));
        Input.Press(KeyCode.Mouse0);
        Frame();
        Assert.Equal(new Vector2(10f, -5f), Input.MouseMovement);
        Assert.Equal(new Touch(11, new Vector2(110f, 45f), TouchPhase.Began), Input.MouseTouch);
        Frame();
        Assert.Equal(0f, Input.Axis("Mouse X"));
        // The mouse stood still in this frame, and its touch says Moved all the same, so Moved is
        // no proof of movement here.
        Assert.Equal(TouchPhase.Moved, Input.MouseTouch.Phase);
    }

    [Fact]
    public void TheRoomForDevicesTellsWhatTheyDo()
    {
        using TestGame game = TestGame.Load("devices");
        game.Scene.Input.PlugGamepad(2, "Pad");
        game.Scene.Input.MoveGamepad(2, GamepadAxis.LeftTrigger, 1f);
        game.Scene.Input.Press(KeyCode.W);
        // One frame has to do for both steps: the input takes up the reports, and the level writes
        // its text from them.
        game.Frames(1);
        Assert.Equal("Mouse at 0, 0\nHeld: W\nGamepad 2, Pad: LeftTrigger 1.0", game.Get<Text>("Canvas/Report").Value);
    }

    private void Frame() => scene.Frame(1.0 / 60.0);

    private void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            Frame();
        }
    }
}
