/*
 * Drives a vehicle by pressing and releasing keys on the device, guided by the position and
 * velocity that it reads back from the vehicle. DriveTo is the loop: in each frame it either
 * steers towards the place or backs away from an obstacle, then lets one frame pass. GetIn has to
 * come first. DriveTo returns with keys still held, so that places can follow each other without a
 * halt; Stop lets go and brakes.
 */
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>Drives any vehicle from place to place with the keys that a player has.</summary>
internal sealed class Chauffeur(TestGame game, PlayedDevice device, string vehicle)
{
    private readonly vehicleHUDManager hub = game.Get<vehicleHUDManager>(vehicle);

    public Vector3 Place => hub.Transform.Position;

    /// <summary>Gets in after the driver, and out after him.</summary>
    public Adventurer? Passenger { get; init; }

    /// <summary>The keys that turn it.</summary>
    public (KeyCode Left, KeyCode Right) Turns { get; init; } = (KeyCode.A, KeyCode.D);

    /// <summary>
    /// Leaves out the height, so a place counts as reached even if its Y is well above or below the
    /// vehicle.
    /// </summary>
    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);

    /// <summary>
    /// The driver must already stand within reach of the vehicle, for only the passenger is walked
    /// to it.
    /// </summary>
    public void GetIn()
    {
        game.Run(0.3);
        device.Tap(KeyCode.E);
        game.RunUntil(() => hub.getCurrentDriver() != null, atMost: 4);
        game.Run(0.5);
        if (Passenger is { } friend)
        {
            Vector3 door = hub.Transform.ToWorldPoint(new Vector3(1.65f, 0f, 0f));
            friend.GoTo(door, near: 1f);

            // A motorbike is reached from 1.9 m, no further.
            friend.GoStraightTo(door, near: 0.25f);
            game.Run(0.3);
            friend.Tap(KeyCode.E);
            game.RunUntil(friend.Body.isPlayerDriving, atMost: 4,
                $"a seat for the second in the {vehicle}, who stands at {friend.Place} beside {hub.Transform.Position}");
            game.Run(0.5);
        }
    }

    public void GetOut()
    {
        // The wait is for a change from this driver, so somebody has to sit at the wheel before
        // the tap.
        SceneObject? driver = hub.getCurrentDriver();
        device.Tap(KeyCode.E);
        game.RunUntil(() => hub.getCurrentDriver() != driver, atMost: 4);
        game.Run(0.5);
        if (Passenger is { } friend)
        {
            friend.Tap(KeyCode.E);
            game.RunUntil(() => !friend.Body.driving, atMost: 4);
        }
    }

    /// <summary>Passes all these places, no quicker than that many metres a second, and stops at the last one.</summary>
    public void DriveAlong(float speed, params ReadOnlySpan<Vector3> places)
    {
        foreach (Vector3 place in places)
        {
            DriveTo(place, speed);
        }

        Stop();
    }

    public void DriveTo(Vector3 place, float speed, float near = 5f, double atMost = 60)
    {
        double passed = 0, lastProgress = 0;
        Vector3 lastPlace = Place;
        while (Vector2.Distance(Flat(Place), Flat(place)) > near)
        {
            if (passed > atMost)
            {
                throw new XunitException($"After {atMost} s of driving to {place} the {vehicle} is at {Place}.");
            }

            // Whoever stands before a wall goes back a little.
            bool isStuck = passed > lastProgress + 2.5;
            // Progress means more than 1 m from lastPlace. If the count began at 10 s, it backs up
            // from 12.5 s on, until it has moved 1 m or 14.5 s have passed, and then steers again.
            // Without that second limit, a vehicle that can't back out either would keep reversing
            // until the time is up.
            if (Vector3.Distance(Place, lastPlace) > 1f || passed > lastProgress + 4.5)
            {
                (lastPlace, lastProgress) = (Place, passed);
            }

            if (isStuck)
            {
                Reverse();
            }
            else
            {
                Steer(place, speed);
            }

            game.Frames(1);
            passed += game.FrameLength;
        }
    }

    public void Stop()
    {
        device.LetGo();
        for (double passed = 0; hub.mainRigidbody!.Velocity.Length() > 0.7f && passed < 8; passed += game.FrameLength)
        {
            // S brakes while it rolls forward but would then drive it backwards, so the key is let
            // go at 0.5 m/s.
            Hold(KeyCode.S, Vector3.Dot(hub.mainRigidbody.Velocity, hub.Transform.Forward) > 0.5f);
            game.Frames(1);
        }

        device.LetGo();
        game.Run(0.3);
    }

    /// <summary>
    /// The turning keys stay as the last Steer left them.
    /// </summary>
    private void Reverse()
    {
        Hold(KeyCode.W, false);
        Hold(KeyCode.S, true);
    }

    /// <summary>
    /// A place 10 m ahead and 10 m to the right gives 45°, so the right key is held and a speed of
    /// 20 is cut to 7. W is then held below 7 m/s and S above 10, and in between it rolls. Within
    /// 3° of straight ahead neither turning key is held, which keeps it from swinging left and
    /// right.
    /// </summary>
    private void Steer(Vector3 place, float speed)
    {
        Vector3 way = hub.Transform.ToLocalPoint(place);
        float turn = MathF.Atan2(way.X, way.Z) * Maths.RadiansToDegrees;
        float now = Vector3.Dot(hub.mainRigidbody!.Velocity, hub.Transform.Forward);
        float wanted = MathF.Abs(turn) > 35f ? MathF.Min(speed, 7f) : speed;
        Hold(Turns.Right, turn > 3f);
        Hold(Turns.Left, turn < -3f);
        Hold(KeyCode.W, now < wanted);
        Hold(KeyCode.S, now > wanted + 3f);
    }

    private void Hold(KeyCode key, bool state)
    {
        if (state)
        {
            device.Press(key);
        }
        else
        {
            device.Release(key);
        }
    }
}
