namespace Tarnwick.Game;

/// <summary>
/// Whoever goes to his friend comes with what he drives, as on the map: else it would be missing where both want to go on.
/// </summary>
internal static class vehicleToFriend
{
    /// <summary>Metres around a vehicle that stay free, and those up and down to the ground on which it comes to stand.</summary>
    private const float Room = 0.5f;
    private const float Reach = 2.5f;

    /// <summary>Degrees on which it stays where it is.</summary>
    private const float Steepest = 20f;

    /// <summary>Of its size: so much air lies below its round outline on a slope.</summary>
    private const float Air = 0.15f;

    /// <summary>In metres from what is his to what is hers.</summary>
    private static readonly float[] Distances = [0.5f, 3f, 6f, 10f];

    /// <summary>False where there is no room for it, or where it would fall, sink or stand on a wall.</summary>
    internal static bool bring(playerController driver, playerController friend) =>
        driver.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() is { } vehicle
        && vehicle.IKDrivingManager?.handover.driver is { passengerPhysicallyOnVehicle: true } atTheWheel
        && atTheWheel.currentPassenger == driver.Object && stand(vehicle, friend, friend.Transform.Rotation);

    /// <summary>The same for any vehicle, empty or not.</summary>
    /// <param name="vehicle">Comes to stand near him.</param>
    /// <param name="friend">On his feet, or in a vehicle of his own.</param>
    /// <param name="ahead">Where it points. He is on its left, if there is room.</param>
    internal static bool stand(vehicleHUDManager vehicle, playerController friend, Quaternion ahead)
    {
        Quaternion turn = upright.stand(ahead, vehicle.currentUp);
        if (vehicle is not { hasMotor: true, mainRigidbody: { } body }
            || Maths.Angle(friend.lastingNormal, vehicle.currentUp) > upright.Slope
            || findPlace(vehicle, friend, turn) is not { } found)
        {
            return false;
        }

        vehicle.Transform.SetPose(found.Place, upright.stand(turn, found.Normal));
        body.Velocity = body.AngularVelocity = Vector3.Zero;
        journey.tell(vehicle.Object, friend);
        return true;
    }

    private static (Vector3 Place, Vector3 Normal)? findPlace(vehicleHUDManager vehicle, playerController friend, Quaternion turn)
    {
        SceneObject there = (friend.occupation.isInVehicle ? friend.getCurrentVehicle().OrNull() : null) ?? friend.Object;
        Vector3 up = vehicle.currentUp, middle = there.Transform.Position + up;
        vehicleKind? kind = vehicle.Get<vehicleKind>();
        bool flies = kind is flyingController { IsHeldUp: true };
        PhysicsWorld physics = vehicle.Scene.Physics;
        var room = new standingRoom();
        room.measure(vehicle.vehicleRadius + Room, 0f);
        foreach (float distance in Distances)
        {
            for (int i = 0; i < 8; i++)
            {
                Vector3 way = (turn * Rotation.AngleAxis(90f + (i * 45f), Vector3.UnitY)).Rotate(Vector3.UnitZ);
                Vector3 place = middle + (way * (vehicle.vehicleRadius + room.radius + distance));
                if (physics.LookPast(there.Transform, middle, way, out _, Vector3.Distance(middle, place))
                    || room.isShutOff(vehicle.Object, middle, place))
                {
                    continue;
                }

                bool isBorne = physics.Look(place + (up * Reach), -up, out RayHit ground, Reach * 2f, kind!.Bearing);
                Vector3 stand = isBorne ? ground.Point + (up * (Air * room.radius)) : place;
                if ((isBorne ? Maths.Angle(ground.Normal, up) < Steepest : flies) && room.fits(vehicle.Object, stand, up))
                {
                    return isBorne ? (ground.Point, ground.Normal) : (place, up);
                }
            }
        }

        return null;
    }
}
