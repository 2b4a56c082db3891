using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>
/// The way through the chapter "long-road": by car over the broken bridge and through the gate, by motorbike past the slide.
/// </summary>
internal static class LongRoadWay
{
    /// <param name="friend">Rides along, opens the gate and drives the bike; without one, the driver does it all.</param>
    public static void Play(TestGame game, Adventurer driver, Adventurer? friend = null)
    {
        DriveToGate(game, driver, friend);
        OpenGate(game, friend ?? driver);
        DriveToSlide(game, driver, friend);
        RideToLake(game, driver, friend);
    }

    public static void DriveToGate(TestGame game, Adventurer driver, Adventurer? friend = null)
    {
        driver.GoTo(new(-1.8f, 24f, -340f), near: 0.6f);
        var car = new Chauffeur(game, driver.Device, "Buggy") { Passenger = friend };
        car.GetIn();
        car.DriveAlong(15f, new(10f, 23f, -304f), new(42f, 22f, -274f), new(66f, 20f, -240f),
            new(68f, 18f, -204f), new(50f, 16f, -168f), new(12f, 15f, -148f), new(-32f, 14f, -138f),
            new(-62f, 13f, -112f), new(-66f, 15f, -80f), new(-46f, 17f, -54f),
            new(-14f, 17f, -38f), new(16f, 14f, -22f), new(34f, 11f, 2f));
        car.DriveTo(new(38f, 9f, 20f), 14f);
        car.DriveTo(new(38f, 8f, 80f), 30f);
        Assert.True(car.Place.Y > 6f, $"The jump ended at {car.Place}.");
        car.DriveAlong(12f, new(30f, 8f, 104f), new(10f, 6f, 128f), new(4f, 6f, 139f));
        car.GetOut();
    }

    public static void OpenGate(TestGame game, Adventurer player)
    {
        WalkRound(player, game["Buggy"].Transform);
        player.StandAt(new(7f, 6f, 146f));
        player.Enter("Gate terminal", "4719");
    }

    /// <summary>Through the barrier, and past whoever stands there.</summary>
    public static void DriveToSlide(TestGame game, Adventurer driver, Adventurer? friend = null)
    {
        var car = new Chauffeur(game, driver.Device, "Buggy") { Passenger = friend };
        driver.GoTo(new(0.6f, 6f, 146f));
        driver.GoTo(car.Place with { X = car.Place.X - 2.2f }, near: 1f);
        car.GetIn();
        car.DriveAlong(16f, new(2f, 6f, 152f), new(-4f, 6f, 172f), new(-20f, 6f, 196f), new(-31f, 6f, 214f), new(-33f, 6f, 227f));
        car.GetOut();
    }

    public static void RideToLake(TestGame game, Adventurer driver, Adventurer? friend = null)
    {
        Adventurer rider = friend ?? driver;
        rider.StandAt(new(-44.2f, 6f, 232.4f));
        var bike = new Chauffeur(game, rider.Device, "Motorbike") { Passenger = friend == null ? null : driver };
        bike.GetIn();
        bike.DriveAlong(9f, new(-54f, 8f, 236f), new(-76f, 13f, 250f), new(-89f, 17f, 270f), new(-76f, 18f, 293f),
            new(-46f, 12f, 308f), new(-16f, 5f, 314f), new(8f, 2f, 324f), new(12f, 2f, 350f));
    }

    /// <summary>Behind the car to its right side, however it came to a stop.</summary>
    private static void WalkRound(Adventurer walker, Transform car)
    {
        if (car.ToLocalPoint(walker.Place).X < 0f)
        {
            walker.GoTo(car.ToWorldPoint(new(-2f, 0f, -3.4f)));
        }

        walker.GoTo(car.ToWorldPoint(new(2f, 0f, -3.4f)));
    }
}
