using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What driving and boosting take from a vehicle, and how it comes back.</summary>
public sealed class VehicleFuelTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("cockpit");
    private readonly vehicleHUDManager hub;

    public VehicleFuelTests()
    {
        hub = game.Get<vehicleHUDManager>("Car");
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Run(1);
    }

    private float Speed => hub.mainRigidbody!.Velocity.Length();

    public void Dispose() => game.Dispose();

    [Fact]
    public void AnEmptyTankStopsTheEngine()
    {
        hub.removeFuel(hub.fuelAmount - 3f);
        game.Hold(2.5, KeyCode.W);
        float moving = Speed;
        Assert.True(moving > 5f, $"It only drives at {moving} m/s.");
        game.Hold(2, KeyCode.W);
        float dry = Speed;
        Text message = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        Assert.Equal("The tank is empty", message.Value);
        game.Hold(2, KeyCode.W);
        Assert.Equal(0f, hub.fuelAmount);
        Assert.True(Speed < dry, "It speeds up without fuel.");

        hub.getFuel(1000f);
        Assert.Equal(hub.maxFuelAmount, hub.fuelAmount);
        game.Run(0.1);
        Assert.Equal("Fuel again: start the engine", message.Value);
        game.Tap(KeyCode.K);
        dry = Speed;
        game.Hold(2, KeyCode.W);
        Assert.True(Speed > dry + 2f, $"It stays at {dry} m/s, now {Speed}, at {hub.Transform.Position}.");
    }

    [Fact]
    public void BesideAPumpTheTankFills()
    {
        hub.removeFuel(90f);
        game.Run(1);
        Assert.Equal(10f, hub.fuelAmount, 2f);
        hub.Transform.Position = game["Fuel Pump"].Transform.Position + new Vector3(-3f, 0.1f, 0f);
        game.RunUntil(() => hub.fuelAmount == hub.maxFuelAmount, atMost: 6);
    }

    /// <summary>It comes flying, and weighs nothing until it is there: neither for the car nor for whoever sits in it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatADriverFindsDoesntPushHisCar(bool isForTheCar)
    {
        health driver = game.Get<health>("Game/Players/Player 1/Character");
        SceneObject patient = isForTheCar ? hub.Object : driver.Object;
        if (isForTheCar)
        {
            hub.setDamage(60f, Vector3.UnitZ, hub.Transform.Position, null, null, damageConstant: true, searchClosestWeakSpot: false);
        }
        else
        {
            // In his seat nothing reaches him.
            game.Tap(KeyCode.E);
            game.Run(1);
            driver.takeHealth(60f);
            game.Tap(KeyCode.E);
            game.Run(1);
        }

        Vector3 place = hub.Transform.Position;
        float before = applyDamage.getCurrentHealthAmount(patient);
        SceneObject medkit = game.Scene.Copy(
            game.Scene.Templates.Find("health-pickup")!, hub.Transform.ToWorldPoint(isForTheCar ? new Vector3(0f, 0.3f, 2.6f) : new Vector3(-0.9f, 1.2f, -0.24f)), Quaternion.Identity);
        medkit.Get<pickUpObject>()!.usableByVehicles = isForTheCar;
        medkit.Get<Rigidbody>()!.IsKinematic = !isForTheCar;
        float farthest = 0f, fastest = 0f;
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            farthest = MathF.Max(farthest, Vector3.Distance(place, hub.Transform.Position));
            fastest = MathF.Max(fastest, Speed);
        }

        Assert.True(applyDamage.getCurrentHealthAmount(patient) > before, "Nobody took it.");
        Assert.True(farthest < 0.1f && fastest < 0.3f, $"The car was moved by {farthest} m, at {fastest} m/s.");
    }

    [Fact]
    public void ACanisterInTheRoadFillsTheTank()
    {
        hub.removeFuel(60f);
        float before = hub.fuelAmount;
        SceneObject canister = game.Scene.Copy(game.Scene.Templates.Find("dropped-thing")!, new Vector3(0f, 0f, 8f), Quaternion.Identity);
        (canister.Get<pickUpObject>()!.pickType, canister.Get<pickUpObject>()!.amount) = (pickUpObject.pickUpType.vehicleFuel, 30);
        game.Hold(2.5, KeyCode.W);
        Assert.False(canister.IsAlive());
        Assert.InRange(hub.fuelAmount, before + 15f, before + 30f);
    }

    /// <summary>Boost is spent while the car moves, and comes back two seconds later.</summary>
    [Fact]
    public void BoostRunsOutAndComesBack()
    {
        Camera camera = game.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera");

        // From the driver's eyes to behind the car.
        game.Tap(KeyCode.V);
        game.Run(0.5);
        game.Hold(1, KeyCode.W);
        float usual = Vector3.Distance(camera.Transform.Position, hub.Transform.Position);
        game.Hold(2, KeyCode.W, KeyCode.LeftShift);
        float left = hub.boostAmount;
        Assert.InRange(left, hub.maxBoostAmount - 45f, hub.maxBoostAmount - 25f);
        float far = Vector3.Distance(camera.Transform.Position, hub.Transform.Position);
        Assert.True(far > usual + 0.3f, $"The view stays at {far} m, as before at {usual} m.");

        game.Run(1.7);
        Assert.Equal(left, hub.boostAmount);
        game.Run(1.3);
        Assert.InRange(hub.boostAmount, left + 10f, left + 20f);
        game.Run(3);
        Assert.Equal(hub.maxBoostAmount, hub.boostAmount);
    }
}
