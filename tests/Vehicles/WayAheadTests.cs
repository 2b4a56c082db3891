/*
 * Drives the car of the "cockpit" scene against walls or out on the free road and reads the words
 * its display shows. xUnit builds the class anew for each test, so the constructor gives each one
 * a fresh game in which the driver already sits in the car. The tests hold keys or a stick, let
 * game time pass, and compare the words with the two warnings.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What holds a vehicle is often hidden behind it: its driver is told, but only if he gets no further.</summary>
public sealed class WayAheadTests : IDisposable
{
    private const string Turn = "No way ahead: drive back and turn";
    private const string Jump = "No way ahead or back: jump!";

    private readonly TestGame game = TestGame.Load("cockpit");
    private readonly Transform car;
    private readonly Text message;

    public WayAheadTests()
    {
        car = game.Get<vehicleHUDManager>("Car").Transform;
        message = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void WhoStandsBeforeAWallHearsOfTheWayBack()
    {
        game.Scene.Wall(car.Position + (car.Forward * 10f), new Vector3(12f, 4f, 12f), "Wall");
        // A second and a half at the wall is still too short for the warning; it must come within
        // the next four seconds, while the key is down.
        game.Hold(1.5, KeyCode.W);
        Assert.NotEqual(Turn, message.Value);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => message.Value == Turn, atMost: 4);
        game.Scene.Input.Release(KeyCode.W);

        Vector3 stuck = car.Position;
        game.Hold(3, KeyCode.S);
        Assert.True(Vector3.Distance(stuck, car.Position) > 3f);
        Assert.Equal("", message.Value);
    }

    [Fact]
    public void WhoGetsOffIsNoLongerTold()
    {
        game.Scene.Wall(car.Position + (car.Forward * 4f), new Vector3(12f, 4f, 2f), "Wall");
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => message.Value == Turn, atMost: 5);
        game.Scene.Input.Release(KeyCode.W);
        game.Tap(KeyCode.E);
        game.Run(0.3);
        Assert.NotEqual(Turn, message.Value);
    }

    [Fact]
    public void WhoIsWedgedInIsNotSentToAndFro()
    {
        game.Scene.Wall(car.Position + (car.Forward * 4f), new Vector3(12f, 4f, 2f), "Before");
        game.Scene.Wall(car.Position - (car.Forward * 4f), new Vector3(12f, 4f, 2f), "Behind");
        game.Hold(3, KeyCode.W);
        game.Scene.Input.Press(KeyCode.S);
        // No assertion follows, since the wait itself is the check.
        game.RunUntil(() => message.Value == Jump, atMost: 4);
    }

    /// <summary>The car rolls on backwards for a while, stands, and sets off slowly.</summary>
    [Theory]
    [InlineData(0.25f)]
    [InlineData(0.5f)]
    public void WhoGoesForwardsOutOfFastReverseHearsNothing(float push)
    {
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Hold(0.1, InputState.GamepadButton(1, 0));
        game.Hold(4, KeyCode.S);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, push);
        for (int i = 0; i < 300; i++)
        {
            // Looking after each frame catches a warning that shows only briefly.
            game.Frames(1);
            Assert.NotEqual(Turn, message.Value);
        }

        // Speed along the car's nose proves that it did set off; a car left standing would make
        // the silence worthless.
        Assert.True(Vector3.Dot(car.Get<Rigidbody>()!.Velocity, car.Forward) > 1f);
    }

    [Fact]
    public void WhoDrivesOrBrakesHearsNothing()
    {
        game.Hold(2.5, KeyCode.W, KeyCode.Space);
        Assert.NotEqual(Turn, message.Value);
        game.Hold(2.5, KeyCode.W);
        Assert.NotEqual(Turn, message.Value);
    }
}
