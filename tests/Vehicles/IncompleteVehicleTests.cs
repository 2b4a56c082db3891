/*
 * Takes away a seat's place, a seat, a chassis or the braking strength, and checks that play goes
 * on. Each test loads its own room, does one piece of damage to it and then lets time and keys run
 * as a player would. Where an error is expected, the damage comes first and the run that should
 * report it goes inside ExpectError.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What an author left out is named, and the game goes on without it.</summary>
public sealed class IncompleteVehicleTests
{
    [Fact]
    public void NobodyGetsOntoASeatWithoutAPlace()
    {
        using var game = TestGame.Load("car");
        IKDrivingSystem seats = game.Get<IKDrivingSystem>("Car/Seats");
        // All seats lose their place, so none is left that E could put the player on.
        seats.IKVehiclePassengersList.ForEach(static seat => seat.vehicleSeatInfo.seatTransform = null);
        game.ExpectError("has no `vehicleSeatInfo.seatTransform`", () => game.Run(0.5));
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(seats.passengersOnVehicle);
        Assert.False(game.Get<playerController>("Game/Players/Player 1/Character").driving);
    }

    [Fact]
    public void OneGetsOutOfASeatThatBrokeOff()
    {
        using var game = TestGame.Load("car");
        game.GetIn<carController>("Car");
        // The driver is already seated here, so the game has to run on with him on a seat that no
        // longer exists until E asks to get out.
        game["Car/Seats/Driver"].Destroy();
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.False(game.Get<playerController>("Game/Players/Player 1/Character").driving);
    }

    [Fact]
    public void AGunSeatWithoutAnythingToTurnLetsItsGunnerGo()
    {
        using var game = TestGame.Load("ball");
        // He is set down 1.2 m to the side of the gun seat, and the keys do the rest.
        game["Game/Players/Player 1/Character"].Transform.Position = game["Gun Seat"].Transform.Position + new Vector3(-1.2f, 0f, 0f);
        game.Get<turretController>("Gun Seat").vehicleParts.chassis = null;
        game.ExpectError("turretController has no chassis", () => game.Run(0.5));
        game.Tap(KeyCode.E);
        game.Run(1);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.False(game.Get<playerController>("Game/Players/Player 1/Character").driving);
    }

    [Fact]
    public void AHovercraftWithoutBrakesRollsOut()
    {
        using var game = TestGame.Load("hovercraft");
        hoverCraftController craft = game.GetIn<hoverCraftController>("Hovercraft");
        craft.maxBrakingDeceleration = 0f;
        game.Hold(1, KeyCode.W);
        game.Run(1);
        Assert.InRange(craft.currentSpeed, 1f, 20f);
    }
}
