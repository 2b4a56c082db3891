/*
 * Takes a player along the weapons that lie under `Armoury` in the training ground, and checks
 * that he gets each one on foot and none from the seat of a car. Both tests set positions directly
 * instead of pressing keys, and then read weaponEnabled of the weapon with the pickup's name.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>The counter of the training ground, where newcomers try each weapon.</summary>
public sealed class ArmouryTests
{
    [Fact]
    public void WhoWalksAlongTheCounterHasEachWeapon()
    {
        using var armed = new ArmedGame("training-ground");
        var lying = new List<pickUpObject>();
        armed.Game["Armoury"].GetInChildren(lying);
        lying.RemoveAll(static thing => thing.pickType != pickUpObject.pickUpType.weapon);
        Assert.Equal(9, lying.Count);
        // ConvertAll copies names and places before the first weapon is taken, so the loop doesn't
        // depend on pickups that may be gone by then.
        foreach ((string name, Vector3 place) in lying.ConvertAll(static thing => (thing.secondaryString, thing.Transform.Position)))
        {
            armed.Player.Transform.Position = place + new Vector3(0f, -0.8f, 0.9f);
            armed.Game.RunUntil(() => armed[name]?.weaponEnabled == true, 2, $"{name} is taken");
        }
    }

    [Fact]
    public void WhoDrivesAlongTheCounterTakesNothing()
    {
        using var armed = new ArmedGame("training-ground");
        SceneObject pistol = armed.Game["Armoury/Pistol"];
        vehicleHUDManager car = armed.Game.Get<vehicleHUDManager>("Buggy");
        car.manualStartOrStopVehicle(true, armed.Player.Object);
        Vector3 place = pistol.Transform.Position;
        Transform seat = car.IKDrivingManager!.IKVehiclePassengersList[0].vehicleSeatInfo.seatTransform!;
        car.mainRigidbody!.IsKinematic = true;
        car.Transform.Rotation = Rotation.AngleAxis(236f, Vector3.UnitY);
        for (float away = 3f; away > -3f && pistol.IsAlive(); away -= 0.1f)
        {
            // Moves the car by what its seat lacks to the wanted place, so it is the driver and
            // not the car's origin that passes the pistol, from 3 on one side to 3 on the other in
            // steps of 0.1.
            car.Transform.Position += place + new Vector3(away, -0.6f, 0.5f) - seat.Position;

            // The car shakes the counter.
            pistol.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0.1f, 0f);
            armed.Game.Frames(2);
        }

        Assert.True(pistol.IsAlive() && armed["Pistol"]?.weaponEnabled != true);
        // On foot the same pistol must be taken, which shows that it was the car that kept him
        // from it.
        car.manualStartOrStopVehicle(false, armed.Player.Object);
        armed.Player.Transform.Position = place + new Vector3(0f, -0.8f, 0.9f);
        armed.Game.RunUntil(() => armed["Pistol"]?.weaponEnabled == true, 2);
    }
}
