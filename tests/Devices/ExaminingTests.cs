/*
 * Plays the examining of a box in a loaded scene: its knobs, turning, zooming and the way back to
 * the table. xUnit builds a fresh instance per test case, so the constructor's tap of E has
 * already brought the box before the camera when a test body starts. Knobs are pressed through a
 * helper that turns a knob's place in the world into a pixel and clicks there. The steps are timed
 * in simulated seconds, so an assertion depends on the run before it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The box with three knobs.</summary>
public sealed class ExaminingTests : IDisposable
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// The initialiser runs before the constructor's body, which needs the loaded scene to look up
    /// the box.
    /// </summary>
    private readonly TestGame game = TestGame.Load("examining");

    /// <summary>It hangs below the camera while it is looked at.</summary>
    private readonly Transform box;

    public ExaminingTests()
    {
        box = game["Box"].Transform;
        // Half a second passes before E, and 0.7 s after it for the box to come up to the camera.
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(0.7);
    }

    /// <summary>
    /// Looked up anew at each use; without a camera manager or a main camera the test breaks here.
    /// </summary>
    private Camera Eyes => game.Get<playerController>($"{Player}/Character").getPlayerCameraManager()!.getMainCamera()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void ItOpensWhenItsKnobsArePressedInTheirOrder()
    {
        Press("Teal");
        Press("Orange");
        // The right order is Teal, Yellow, Orange, so Orange in second place is already the
        // mistake.
        Assert.Equal("The knobs spring back.", game.Get<Text>($"{Player}/HUD/Device Message/Words").Value);
        Assert.False(game["Prize"].IsActive);

        // Whoever ends a wrong try with the first knob may begin anew all the same.
        Press("Teal");
        // This second Teal is wrong as a second knob, yet it counts as the first of a new try:
        // Teal, Yellow and Orange then open the box without another Teal.
        Press("Teal");
        Press("Yellow");
        Press("Orange");
        Assert.True(game["Prize"].IsActive);
        Assert.Equal("A key falls out.", game.Get<Text>($"{Player}/HUD/Device Message/Words").Value);

        // It lies on the table again, and is of no more use.
        game.Run(1);
        // The world position is compared, so the result doesn't depend on which parent the box has
        // by now.
        Assert.Equal(new Vector3(0f, 1.02f, 0.5f), box.Position, static (a, b) => Vector3.Distance(a, b) < 0.001f);
        Assert.False(game.Get<playerController>($"{Player}/Character").usingDevice);
        // An opened box must ignore the use key, so this tap may not start another examination.
        game.Tap(KeyCode.E);
        game.Run(0.7);
        Assert.False(box.Object.Get<examineObjectSystem>()!.usingDevice);
    }

    /// <summary>Their prompts are there again.</summary>
    [Fact]
    public void WhatIsTakenAwayOnItsWayBackLetsThePlayerUseOtherThings()
    {
        usingDevicesSystem devices = game.Get<usingDevicesSystem>($"{Player}/Character");
        game.Tap(KeyCode.Escape);
        game.Run(0.1);
        // After 0.1 s the box is still on its way back and keeps the player occupied, which is the
        // state this test needs.
        Assert.True(devices.examiningObject);
        box.Object.SetActive(false);
        // No frame runs after the switching off, so the flag has to be cleared and the box set
        // back on the table at once.
        Assert.False(devices.examiningObject);
        Assert.Equal(0f, Vector3.Distance(new Vector3(0f, 1.02f, 0.5f), box.Position), 0.001f);
    }

    /// <summary>What can't be turned has its knobs all the same.</summary>
    [Fact]
    public void PlacesArePressedOnWhatHangsStill()
    {
        // Turning is forbidden while the box already hangs there. The message after Teal and
        // Orange then proves that both clicks reached the knobs.
        box.Object.Get<examineObjectSystem>()!.objectCanBeRotated = false;
        Press("Teal");
        Press("Orange");
        Assert.Equal("The knobs spring back.", game.Get<Text>($"{Player}/HUD/Device Message/Words").Value);
    }

    /// <summary>A place may keep the use key for itself, but not after the player has put the thing back.</summary>
    [Fact]
    public void AfterEscapeTheUseKeyWorksAgain()
    {
        examineObjectSystem thing = box.Object.Get<examineObjectSystem>()!;
        // With the use key paused, E must leave the box in hand; Escape still puts it back, and
        // the next E takes it up again.
        thing.pauseOrResumePlayerInteractionButton(true);
        game.Tap(KeyCode.E);
        game.Run(0.7);
        Assert.True(thing.usingDevice);
        game.Tap(KeyCode.Escape);
        game.Run(0.7);
        Assert.False(thing.usingDevice);
        game.Tap(KeyCode.E);
        game.Run(0.7);
        Assert.True(thing.usingDevice);
        // The character must still stand where he began, within 0.1, after taking the box, leaving
        // it and taking it again.
        Assert.Equal(-0.4f, game[$"{Player}/Character"].Transform.Position.Z, 0.1f);
    }

    /// <summary>A wheel of a padlock, say, which doesn't let the whole lock turn along.</summary>
    [Fact]
    public void WhoHoldsAPartOfItCanPutItBackAllTheSame()
    {
        examineObjectSystem thing = box.Object.Get<examineObjectSystem>()!;
        // A pass begins with the box in hand, so after testing one key the loop taps E to take it
        // up for the next.
        foreach (KeyCode end in (KeyCode[])[KeyCode.Escape, KeyCode.E])
        {
            Assert.True(thing.usingDevice);
            // Stands for a held part: turning the whole is switched off when the key is tapped.
            // Putting it back and taking it up again must work from that state.
            thing.setExamineDeviceState(false);
            game.Tap(end);
            game.Run(0.7);
            Assert.False(thing.usingDevice);
            game.Tap(KeyCode.E);
            game.Run(0.7);
        }
    }

    [Fact]
    public void TwoFingersBringItCloser()
    {
        // The box hangs below the camera, so its local Z is its distance ahead and a smaller value
        // means closer.
        float far = box.LocalPosition.Z;
        InputState input = game.Scene.Input;
        input.TouchDown(1, new Vector2(500f, 300f));
        input.TouchDown(2, new Vector2(700f, 300f));
        for (int i = 0; i < 20; i++)
        {
            // The first finger rests at 500 while the second goes from 700 to 890, so the gap
            // grows from 200 to 390 pixels in 20 frames.
            input.TouchMove(2, new Vector2(700f + (i * 10f), 300f));
            game.Frames(1);
        }

        input.TouchUp(1);
        input.TouchUp(2);
        game.Run(0.5);
        Assert.True(box.LocalPosition.Z < far - 0.02f);
    }

    [Fact]
    public void DraggingTurnsItAndTheWheelBringsItCloser()
    {
        Assert.True(game[$"{Player}/HUD/Examine Keys"].IsActive);
        Hand.Press(game, new Vector2(200f, 200f));
        for (int i = 1; i <= 10; i++)
        {
            // Ten steps of 40 pixels lead the pressed mouse from x = 200 to x = 600.
            Hand.Move(game, new Vector2(200f + (40f * i), 200f));
        }

        Hand.Release(game);
        // The dot product of two unit vectors is the cosine of their angle; below 0.9 they are
        // more than about 26 degrees apart.
        Assert.True(Vector3.Dot(box.Forward, Eyes.Transform.Forward) < 0.9f);
        game.Hold(2, KeyCode.Z);
        game.Run(0.6);
        // Z is held for longer than the zoom needs, so the box has come to rest at its nearest
        // distance, 0.4 from the eye.
        Assert.Equal(0.4f, Vector3.Distance(box.Position, Eyes.Transform.Position), 0.001f);
        game.Tap(KeyCode.T);
        Assert.True(game[$"{Player}/HUD/Device Message"].IsActive);
        game.Tap(KeyCode.E);
        game.Run(0.7);
        Assert.False(game[$"{Player}/HUD/Device Message"].IsActive || game[$"{Player}/HUD/Examine Keys"].IsActive);
        // Putting it back must also undo the turn made by dragging, not just the movement.
        Assert.True(Rotation.Angle(Quaternion.Identity, box.Rotation) < 0.1f);
    }

    /// <summary>
    /// The knob has to be a direct child of the box, else First throws. Its pixel is computed at
    /// the moment of the click, so it fits a box that has been turned or moved; three frames then
    /// let the press take effect.
    /// </summary>
    private void Press(string knob)
    {
        Vector3 pixel = Eyes.ToScreen(box.Children.First(part => part.Object.Name == knob).Position);
        Hand.Press(game, new Vector2(pixel.X, pixel.Y));
        Hand.Release(game);
        game.Frames(3);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void ANotchOfTheWheelMovesItEquallyFarAtAnyFrameRate(int framesPerSecond)
    {
        // Set after the constructor has run, so the box is taken up at the usual frame length and
        // just the zoom is measured at 30 or 144 frames a second.
        game.FrameLength = 1.0 / framesPerSecond;
        float before = box.LocalPosition.Z;
        // A notch of -1 moves the box away, which makes the difference positive: 0.15, give or
        // take 0.01.
        game.Scene.Input.TurnWheel(-1f);
        game.Run(1);
        Assert.Equal(0.15f, box.LocalPosition.Z - before, 0.01f);
    }

    /// <summary>What is held before the eyes may be another thing than the device.</summary>
    [Fact]
    public void ZoomingKeepsTheTurnOfWhatADeviceShows()
    {
        // The box goes back first, so that the camera is free for the vase.
        game.Tap(KeyCode.E);
        game.Run(0.7);
        SceneObject shown = game.Scene.Create("Vase", new Vector3(2f, 1f, 0f));
        moveDeviceToCamera device = game.Scene.Create("Shelf", new Vector3(3f, 1f, 0f)).Add<moveDeviceToCamera>(made =>
            (made.deviceGameObject, made.distanceFromCamera, made.minZoomDistance,
                made.maxZoomDistance, made.zoomSpeed) = (shown, 0.7f, 0.3f, 1f, 1f));
        // The device has to know its player before it moves anything, as the vase is brought to
        // that player's camera.
        device.setCurrentPlayer(game[$"{Player}/Character"]);
        device.moveCamera(true);
        game.Run(1);
        // The turn is set directly, as if the player had made it. A zoom that wrote the rotation
        // anew would lose the 40 degrees.
        shown.Transform.LocalRotation = Rotation.Euler(0f, 40f, 0f);
        device.changeDeviceZoom(true);
        game.Run(1);
        Assert.Equal(40f, shown.Transform.LocalEulerAngles.Y, 0.1f);
        device.resetRotation();
        game.Run(1);
        // After the reset the vase hangs straight ahead, with no sideways offset, at the device's
        // distance.
        Assert.Equal(0f, Vector3.Distance(new Vector3(0f, 0f, device.distanceFromCamera), shown.Transform.LocalPosition), 0.01f);
        device.moveCamera(false);
        game.Run(1);
        Assert.Equal(0f, Vector3.Distance(new Vector3(2f, 1f, 0f), shown.Transform.Position), 0.01f);
    }
}
