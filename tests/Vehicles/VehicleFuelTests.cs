/*
 * Plays the "cockpit" level in simulated time and checks what a car's fuel, boost, health and
 * pickups do. The constructor loads the level and seats the player in "Car", so a test begins with
 * a driver at the wheel, and one that needs him on foot taps E again. The test runner makes a new
 * instance for each test and theory row, so changes to the tank or the car don't carry over, and
 * Dispose ends that instance's game. A test changes the car through hub, lets time pass by Run,
 * Hold or Frames, and then reads the same hub or the texts on the screen.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What driving and boosting take from a vehicle, and how it comes back.</summary>
public sealed class VehicleFuelTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("cockpit");
    private readonly vehicleHUDManager hub;

    /// <summary>
    /// The second after the tap gives the player time to be seated; a test that pressed W sooner
    /// could find nobody at the wheel.
    /// </summary>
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
        // removeFuel takes an amount and not a target, so this leaves 3 units however much the
        // tank held.
        hub.removeFuel(hub.fuelAmount - 3f);
        game.Hold(2.5, KeyCode.W);
        float moving = Speed;
        Assert.True(moving > 5f, $"It only drives at {moving} m/s.");
        // The first 2.5 seconds still had fuel; these two use up the rest. The speed read
        // afterwards is that of a rolling car, which may only fall from here on.
        game.Hold(2, KeyCode.W);
        float dry = Speed;
        Text message = game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words");
        Assert.Equal("The tank is empty", message.Value);
        // The words go away within three seconds, so their return below comes from the new press
        // of W.
        game.Run(3);
        Assert.Equal("", message.Value);
        game.Hold(0.5, KeyCode.W);
        Assert.Equal("The tank is empty", message.Value);
        Assert.Equal(0f, hub.fuelAmount);
        Assert.True(Speed < dry, "It speeds up without fuel.");

        // Far more than fits: the surplus is dropped at maxFuelAmount.
        hub.getFuel(1000f);
        Assert.Equal(hub.maxFuelAmount, hub.fuelAmount);
        game.Run(0.1);
        Assert.Equal("Fuel again: start the engine", message.Value);
        game.Run(0.5);
        game.Hold(0.3, KeyCode.W);
        Assert.Equal("The engine is off: start it with K", message.Value);
        // Fuel alone doesn't restart the engine. The words last as long as W is held, also beyond
        // the three seconds in which the earlier message vanished.
        game.Hold(5, KeyCode.W);
        Assert.Equal("The engine is off: start it with K", message.Value);
        game.Tap(KeyCode.K);
        // Taken anew, because the car has slowed since the tank ran dry.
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
        // No key is pressed: standing three metres from the pump is enough. From about 10 to 100
        // within 6 seconds takes at least 15 units a second.
        hub.Transform.Position = game["Fuel Pump"].Transform.Position + new Vector3(-3f, 0.1f, 0f);
        game.RunUntil(() => hub.fuelAmount == hub.maxFuelAmount, atMost: 6);
    }

    /// <summary>It comes flying, and weighs nothing until it is there.</summary>
    [Fact]
    public void WhatACarFindsDoesntPushIt()
    {
        // The car must lack health first, or the pickup could not raise it.
        hub.setDamage(60f, Vector3.UnitZ, hub.Transform.Position, null, null, damageConstant: true, searchClosestWeakSpot: false);
        Vector3 place = hub.Transform.Position;
        float before = hub.getCurrentHealthAmount(), farthest = 0f, fastest = 0f;
        LayDown("health-pickup", new Vector3(0f, 0.3f, 2.6f));
        // At 0.02 seconds a frame this is 1.2 seconds. It looks after each frame, so a short push
        // shows even if the car rolls back.
        for (int i = 0; i < 60; i++)
        {
            game.Frames(1);
            farthest = MathF.Max(farthest, Vector3.Distance(place, hub.Transform.Position));
            fastest = MathF.Max(fastest, Speed);
        }

        Assert.True(hub.getCurrentHealthAmount() > before, "Nobody took it.");
        Assert.True(farthest < 0.1f && fastest < 0.3f, $"The car was moved by {farthest} m, at {fastest} m/s.");
    }

    /// <summary>Also whom the vehicle hides from guards.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheDriverIsToldWhatHisCarFound(bool isHidden)
    {
        hub.getIKDrivingSystem()!.hidePlayerFromNPCs = isHidden;
        hub.setDamage(60f, Vector3.UnitZ, hub.Transform.Position, null, null, damageConstant: true, searchClosestWeakSpot: false);
        Transform lines = game.Get<pickUpsScreenInfo>("Game/Players/Player 1/Character").originalText!.Transform.Parent!;
        // A message is a new child beside originalText, so the count before the pickup is what a
        // later one is compared with.
        int none = lines.ChildCount;
        LayDown("health-pickup", new Vector3(0f, 0.3f, 2.6f));
        game.RunUntil(() => lines.ChildCount > none, atMost: 2);
    }

    /// <summary>In his seat nothing reaches him, so he is hurt before.</summary>
    [Fact]
    public void AHurtDriverWhoPassesAMedkitStaysOnTheRoad()
    {
        health driver = game.Get<health>("Game/Players/Player 1/Character");
        game.Tap(KeyCode.E);
        game.Run(1);
        driver.takeHealth(60f);
        game.Tap(KeyCode.E);
        game.Run(1);
        // The car itself may not take this one, so it has to reach the driver in his seat.
        LayDown("health-pickup", new Vector3(-0.4f, 0f, 7f)).Get<pickUpObject>()!.usableByVehicles = false;
        float start = hub.Transform.Position.Y, highest = 0f;
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, hub.Transform.Position.Y - start);
        }

        Assert.True(driver.healthAmount > 80f, "He passed it.");
        Assert.True(highest < 0.3f, $"The car was {highest} m up in the air.");
    }

    [Fact]
    public void ACanisterInTheRoadFillsTheTank()
    {
        hub.removeFuel(60f);
        float before = hub.fuelAmount;
        // The copy becomes a fuel pickup of 30 before any frame runs, so the car never meets it as
        // the template made it.
        SceneObject canister = LayDown("dropped-thing", new Vector3(0f, 0f, 8f));
        (canister.Get<pickUpObject>()!.pickType, canister.Get<pickUpObject>()!.amount) = (pickUpObject.pickUpType.vehicleFuel, 30);
        game.Hold(2.5, KeyCode.W);
        Assert.False(canister.IsAlive());
        // The gain is 30 less what the drive burns. With about 40 in the tank the cap of 100 plays
        // no part.
        Assert.InRange(hub.fuelAmount, before + 15f, before + 30f);
    }

    /// <summary>Each holds 40 of the 100 that the tank takes.</summary>
    [Fact]
    public void CansFromTheBagFillTheTankAtItsCap()
    {
        SceneObject player = game["Game/Players/Player 1/Character"];
        inventoryManager bag = player.Get<inventoryManager>()!;
        List<Text> answer = [];
        // Inactive ones are included, as the message may be hidden until a can is used.
        bag.usedObjectMessage!.GetInChildren(answer, includeInactive: true);
        hub.removeFuel(70f);
        game.Tap(KeyCode.E);
        game.Run(1);
        // About 30. The first can brings it to 70, and the second would make 110 but stops at 100,
        // which is why the two answers differ.
        float left = hub.fuelAmount;
        foreach (string can in (string[])["Fuel can 1", "Fuel can 2"])
        {
            player.Transform.Position = game[can].Transform.Position + new Vector3(0f, 0f, -0.7f);
            game.Run(0.5);
            game.Tap(KeyCode.E);
            game.Run(0.5);
        }

        foreach ((float fuel, string words) in ((float, string)[])
            [(left + 40f, "You pour it in."), (hub.maxFuelAmount, "You pour it in.\nThe tank is full.")])
        {
            // Y is set to 0 so that he stands on the ground and not at the height of the tank.
            player.Transform.Position = game["Car/Fuel Tank"].Transform.Position with { Y = 0f } - new Vector3(0f, 0f, 0.7f);
            game.Run(0.5);
            game.Tap(KeyCode.E);
            game.Run(0.3);
            Assert.Equal((fuel, words), (hub.fuelAmount, answer[0].Value));
            // The same key gets him into the car; here it has to go to the tank.
            Assert.False(player.Get<playerController>()!.driving);
            game.Run(1);
        }

        Assert.DoesNotContain(bag.inventoryList, static slot => slot.Name == "Fuel can" && slot.amount > 0);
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

        // At 1.7 seconds nothing may have come back. At 3 seconds, one second past the delay, 10
        // to 20 units have.
        game.Run(1.7);
        Assert.Equal(left, hub.boostAmount);
        game.Run(1.3);
        Assert.InRange(hub.boostAmount, left + 10f, left + 20f);
        game.Run(3);
        Assert.Equal(hub.maxBoostAmount, hub.boostAmount);
    }

    /// <param name="place">As the car sees it.</param>
    private SceneObject LayDown(string template, Vector3 place) =>
        game.Scene.Copy(game.Scene.Templates.Find(template)!, hub.Transform.ToWorldPoint(place), Quaternion.Identity);
}
