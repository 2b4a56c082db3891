namespace Tarnwick.Game;

/// <summary>Seen from the side the world is flat, for whoever drives as for whoever walks: he would never reach it again.</summary>
public sealed class vehiclePlane : ComponentPart<vehicleHUDManager>
{
    /// <summary>The part of what is missing that is made up in a second.</summary>
    private const float Return = 5f;

    /// <summary>In each step, once all have pushed and steered.</summary>
    internal void keep()
    {
        playerController? driver = Owner.boarding.driver.OrNull()?.Get<playerController>();
        if (Owner.mainRigidbody is not { IsKinematic: false } body
            || driver?.playerCameraManager is not { flatWorld.using2_5ViewActive: true } rig)
        {
            return;
        }

        Vector3 depth = rig.flatWorld.depth, missing = characterPlane.findOnPlane(Transform.Position, rig) - Transform.Position;
        body.Velocity = body.Velocity.OnPlane(depth) + (missing * Return);

        // It faces one of the two ends, and only tips in the plane.
        Vector3 up = Transform.Up, ahead = Transform.Forward.OnPlane(depth);
        float aside = Maths.SignedAngleOnPlane(Transform.Forward, ahead, up) * Maths.DegreesToRadians;
        body.AngularVelocity = (depth * Vector3.Dot(body.AngularVelocity, depth)) + (up * (aside * Return));
    }
}
