namespace Tarnwick.Game;

/// <summary>What the driver aims at: the first thing on the line from his eyes that doesn't belong to his own vehicle.</summary>
public sealed class vehicleAim : ComponentPart<vehicleWeaponSystem>
{
    /// <summary>Where nothing is hit.</summary>
    private const float Far = 300f;
    private const float FarthestThrow = 70f;

    private readonly List<RayHit> hits = [];

    /// <summary>The aimed place.</summary>
    [BeginsAnew("whoever aims shows where")] public Vector3 pointTargetPosition { get; private set; }

    /// <summary>What is there, or null.</summary>
    [BeginsAnew("whoever aims shows where")] public Collider? currentDetectedSurface { get; private set; }

    internal void find()
    {
        if (Owner.driver?.rig is not { } rig || !rig.IsAlive() || !rig.mainCamera.IsAlive())
        {
            return;
        }

        Ray line = Owner.cursor.isAiming ? Owner.cursor.findLine(rig.mainCamera) : straightAhead(rig.mainCamera);
        if (!Owner.cursor.isAiming)
        {
            // What stands between the view and the vehicle is no target: the guns would turn back to it. A cursor may well show such a
            // thing.
            line = line with
            {
                Origin = line.Origin
                + (line.Direction * MathF.Max(0f, Vector3.Dot(Transform.Position - line.Origin, line.Direction)))
            };
        }

        currentDetectedSurface = cast(line.Origin, line.Direction, out RayHit hit) ? hit.Collider : null;
        pointTargetPosition = currentDetectedSurface != null ? hit.Point : line.Origin + (line.Direction * Far);
    }

    /// <summary>Where something thrown from there should land: nobody throws farther than that.</summary>
    internal Vector3 findLanding(Vector3 from) => from + (pointTargetPosition - from).ClampLength(FarthestThrow);

    /// <summary>The first thing on a line that is no part of the vehicle.</summary>
    internal bool cast(
        Vector3 origin, Vector3 direction, out RayHit nearest, float length = float.PositiveInfinity, LayerMask? layers = null)
    {
        Physics.RayCastAll(origin, direction, hits, length, layers ?? Owner.layer);
        nearest = default;
        float least = float.PositiveInfinity;
        foreach (RayHit hit in hits)
        {
            if (hit.Distance < least && !hit.Collider.IsTrigger && !Owner.hudManager!.checkIfDetectSurfaceBelongToVehicle(hit.Collider))
            {
                (nearest, least) = (hit, hit.Distance);
            }
        }

        return float.IsFinite(least);
    }

    /// <summary>The eye, not the picture: on its way into the vehicle the picture looks elsewhere for a moment.</summary>
    private Ray straightAhead(Camera picture)
    {
        Transform eye = Owner.vehicleCameraManager?.getCurrentCameraTransform() ?? picture.Transform;
        return new Ray(eye.Position, eye.Forward);
    }
}
