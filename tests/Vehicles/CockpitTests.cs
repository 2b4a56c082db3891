/*
 * Drives a car's instruments and its panel by scene paths, and reads back offsets, texts and
 * lamps. The constructor brings the shared game to the point where the player sits in the car;
 * xUnit makes a new instance for each test, so nothing carries over. Tests with fingers, a gamepad
 * or a saved game start a second game of their own and work only on that. In the keyboard tests N
 * frees the cursor and takes it back, so a call of click has to come after a tap of N that frees
 * it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The instruments before the driver's eyes, and the panel that he works with the free cursor.</summary>
public sealed class CockpitTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("cockpit");

    public CockpitTests()
    {
        // The glass must be dark before anyone sits there, or the later checks that it goes off
        // again would prove little.
        game.Run(0.3);
        Assert.False(game["Car/Cockpit/Glass"].IsActive);
        game.Tap(KeyCode.E);
        game.Run(1.5);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void InstrumentsFollowTheVehicle()
    {
        Rigidbody car = game.Get<Rigidbody>("Car");
        Assert.Equal(0f, letter("North").X, 1f);

        // East, climbing by 20 degrees, 40 m up, at 10 m/s.
        car.Transform.Position = new Vector3(0f, 40f, 0f);
        car.Transform.Rotation = Rotation.Euler(-20f, 90f, 0f);
        car.AngularVelocity = Vector3.Zero;
        // Gravity and drag would change speed and course between frames, so both velocities are
        // set anew before each step while the instruments catch up.
        for (int i = 0; i < 30; i++)
        {
            car.Velocity = car.Transform.Forward * 10f;
            car.AngularVelocity = Vector3.Zero;
            game.Frames(1);
        }

        Assert.Equal(0f, letter("East").X, 2f);
        // The tape moves 2 units for a degree: with the nose at 90°, North lies 90° to the left,
        // so 90 × -2 = -180, and East is in the middle.
        Assert.Equal(-180f, letter("North").X, 2f);
        // 10 m/s × 3.6 = 36 km/h.
        Assert.Equal("36 km/h", text("Speed"));
        // At 10 m/s and 20° the car climbs about 3.4 m in a second of the loop, so the expected
        // height is read from where it is now and not from the 40 m it began at.
        Assert.Equal($"{MathF.Round(car.Transform.Position.Y)} m", text("Height"));
        // The ladder has the same scale as the compass: 20° of climb × 2 units, downwards.
        Assert.Equal(-40f, game.Get<Element>("Car/Cockpit/Glass/Ladder/Marks").Offset.Y, 3f);
    }

    /// <summary>Each control tells once a change; what goes with the driver is off when he has left.</summary>
    [Fact]
    public void TheDriverWorksThePanel()
    {
        game.Tap(KeyCode.N);
        game.Run(0.2);
        click("Lights");
        Assert.True(game["Car/Lamp"].IsActive);
        Assert.Equal("Lights on", game.Get<Text>("Car/Panel/Glass/Lights Say").Value);
        click("Heating");
        Assert.Equal("15", game.Get<Text>("Car/Panel/Glass/Degrees").Value);

        // The cursor is given back before E, so that he leaves as a driver and not as someone at
        // the panel.
        game.Tap(KeyCode.N);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.Null(game.Get<vehicleHUDManager>("Car").getCurrentDriver());
        Assert.False(game["Car/Lamp"].IsActive);
        Assert.False(game["Car/Panel/Glass"].IsActive);
        Assert.False(game["Car/Cockpit/Glass"].IsActive);
    }

    /// <summary>A level may hide it with somebody in it.</summary>
    [Fact]
    public void SwitchedOffAndOnItKnowsThatItsDriverIsGone()
    {
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
        int left = 0;
        // The counter shows that the ride's end is told once, and not again when the car comes
        // back on.
        car.eventOnGetOff.Add(() => left++);
        Assert.True(game["Car/Panel/Glass"].IsActive);
        car.Object.SetActive(false);
        game.Run(0.3);
        car.Object.SetActive(true);
        game.Run(0.3);
        Assert.Null(car.getCurrentDriver());
        Assert.Equal(1, left);
        Assert.False(game["Car/Panel/Glass"].IsActive || game["Car/Cockpit/Glass"].IsActive);
    }

    private Vector2 letter(string name) => game.Get<Element>("Car/Cockpit/Glass/Compass/" + name).Offset;

    private string text(string name) => game.Get<Text>("Car/Cockpit/Glass/" + name).Value;

    private void click(string name)
    {
        SceneObject control = game["Car/Panel/Glass/" + name];
        // The centre of the control's area is in its own space; it goes through world space to the
        // pixel that the player's camera shows it at, so a control outside the picture can't be
        // hit.
        Vector3 middle = control.Transform.ToWorldPoint(new Vector3(control.Get<Element>()!.Area.Centre, 0f));
        Vector3 pixel = game.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera").ToScreen(middle);
        game.Scene.Input.MoveMouse(new Vector2(pixel.X, pixel.Y));
        game.Scene.Input.Press(KeyCode.Mouse0);
        // Press and release lie two frames apart, so that the input is seen in both states.
        game.Frames(2);
        game.Scene.Input.Release(KeyCode.Mouse0);
        game.Frames(2);
    }

    /// <summary>A finger takes hold of the panel, and the next swipe moves it.</summary>
    [Fact]
    public void FingersMoveAPanelToo()
    {
        (TestGame phone, Grip grip) = Grip.Begin("cockpit", PlayedDevice.Fingers, "Player 1");
        using TestGame played = phone;
        vehicleInterface panel = phone.Get<vehicleInterface>("Car/Panel");
        Transform glass = phone["Car/Panel/Glass"].Transform;
        grip.Tap("Activate Device");
        phone.Run(1.5);
        grip.Tap("Panels");
        // This call stands for the finger's touch on the handle. The place is noted after it, so
        // that only the swipe counts.
        panel.setMoveInterfacePanelPressed(glass);
        Vector3 before = glass.LocalPosition;
        Hand.Swipe(phone, new Vector2(640f, 420f), 120f);
        Assert.True(Vector3.Distance(before, glass.LocalPosition) > 1f, "the panel stays where it is");
    }

    [Fact]
    public void TheDriverPutsThePanelElsewhereAndBack()
    {
        Transform glass = game["Car/Panel/Glass"].Transform;
        (Vector3 place, Quaternion turn) = (glass.LocalPosition, glass.LocalRotation);
        game.Tap(KeyCode.N);
        game.Run(0.2);
        // The first click takes hold, and the second one lets go.
        click("Place/Move");
        look();
        Vector3 moved = glass.LocalPosition;
        // The mouse went 60 to the left, so the panel must have gone left too, by a bounded
        // amount.
        Assert.InRange(moved.X - place.X, -120f, -20f);
        click("Place/Move");
        // The place is read again because click moves the mouse to the handle while the panel
        // still follows it.
        moved = glass.LocalPosition;
        look();
        Assert.Equal(moved, glass.LocalPosition);
        click("Place/Turn");
        look();
        // Comparing the two forward directions gives the turn as one angle, whatever axis it went
        // about.
        Assert.True(Maths.Angle(turn.Rotate(Vector3.UnitZ), glass.LocalRotation.Rotate(Vector3.UnitZ)) > 3f);

        // His hand has left it.
        game.Tap(KeyCode.N);
        // Closing and reopening the cursor must end the turning. Otherwise the way to the Back
        // control would turn the panel further.
        game.Tap(KeyCode.N);
        game.Run(0.2);
        click("Place/Back");
        Assert.Equal((place, turn), (glass.LocalPosition, glass.LocalRotation));
    }

    private void look()
    {
        game.Scene.Input.MoveMouseBy(new Vector2(-60f, 0f));
        game.Frames(3);
    }

    /// <summary>From outside one gets to see the panels first, and afterwards what one saw before.</summary>
    [Fact]
    public void ThePanelsAreInReachFromEachView()
    {
        vehicleCameraController views = game.Get<vehicleCameraController>("Car/Views");
        // The test has to begin outside, whichever view the car starts with.
        if (views.isFirstPerson)
        {
            game.Tap(KeyCode.V);
        }

        Assert.False(views.canUnlockCursor);
        // N can't free the cursor out there, so it first brings the inside view, which takes a
        // moment. The second N must undo both.
        game.Tap(KeyCode.N);
        game.Run(0.6);
        Assert.True(views.isFirstPerson);
        click("Lights");
        Assert.True(game["Car/Lamp"].IsActive);
        game.Tap(KeyCode.N);
        game.Run(0.1);
        Assert.False(views.isFirstPerson);
    }

    /// <summary>Whoever held one of them has let go.</summary>
    [Fact]
    public void NoButtonLiesOverThePanels()
    {
        (TestGame phone, Grip grip) = Grip.Begin("cockpit", PlayedDevice.Fingers, "Player 1");
        using TestGame played = phone;
        grip.Tap("Activate Device");
        phone.Run(1.5);
        Assert.True(grip.Has("Horn"));
        grip.Press("Brake");
        Assert.True(phone.Get<carController>("Car").braking);
        // The finger stays on Brake while the buttons vanish beneath it, so the brake has to let
        // go without a release. Panels alone must remain, since it is the way back.
        phone.Get<vehicleHUDManager>("Car").setUnlockCursorState(true);
        phone.Run(0.2);
        Assert.Equal((false, false, true), (grip.Has("Horn"), phone.Get<carController>("Car").braking, grip.Has("Panels")));
        grip.Release("Brake");
        grip.Tap("Panels");
        phone.Run(0.2);
        Assert.True(grip.Has("Horn"));
    }

    /// <summary>The button that points is the one that lets a car jump.</summary>
    [Fact]
    public void AGamepadPressesTheSwitchAndNothingElse()
    {
        (TestGame played, Grip grip) = Grip.Begin("cockpit", PlayedDevice.Gamepad, "Player 1");
        using TestGame owned = played;
        grip.Tap("Activate Device");
        played.Run(1.5);
        grip.Tap("Panels");
        played.Run(0.3);
        SceneObject control = played["Car/Panel/Glass/Lights"];
        Vector3 middle = control.Transform.ToWorldPoint(new Vector3(control.Get<Element>()!.Area.Centre, 0f));
        Vector3 pixel = played.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera").ToScreen(middle);
        // A jump would lift the car by more than the 5 cm allowed below, so the height is noted
        // before the button that points is pressed.
        float height = played["Car"].Transform.Position.Y;
        grip.Point(new Vector2(pixel.X, pixel.Y));
        Assert.True(played["Car/Lamp"].IsActive);
        played.Run(0.2);
        Assert.Equal(height, played["Car"].Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void InALoadedGameItsSwitchesSayWhatIsOn()
    {
        using TestGame saving = TestGame.LoadToSave("cockpit");
        saving.Tap(KeyCode.E);
        saving.Run(1.5);
        vehicleInterface panel = saving.Get<vehicleInterface>("Car/Panel");
        Toggle lights = saving.Get<Toggle>("Car/Panel/Glass/Lights");
        lights.IsOn = true;
        // Switching by code takes both steps here: the state is set, and the listeners are told,
        // as a click would do.
        lights.Changed.Raise(true);
        saving.Run(0.2);
        Assert.True(saving["Car/Lamp"].IsActive);
        SavedDriverTests.SaveAndLoad(saving);
        saving.Run(1);
        // Lamp, text and switch are looked up by path again after loading, so the check is on what
        // the scene holds then.
        Assert.Equal(
            (true, "Lights on", true),
            (saving["Car/Lamp"].IsActive, saving.Get<Text>("Car/Panel/Glass/Lights Say").Value,
                saving.Get<Toggle>("Car/Panel/Glass/Lights").IsOn));
    }
}
