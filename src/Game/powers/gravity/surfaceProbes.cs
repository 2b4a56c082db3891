namespace Tarnwick.Game;

/// <summary>
/// Looks for the ground that the character's up shall follow: below the feet, round an edge, and up a wall in front.
/// </summary>
public sealed class surfaceProbes : ComponentPart<gravitySystem>
{
    public float circumnavigateRotationSpeed = 10f;

    /// <summary>What carries the two feelers below; it turns to where the player walks.</summary>
    public Transform? gravityAdherenceRaycastParent;

    /// <summary>Goes over an edge onto the face below it.</summary>
    public bool checkSurfaceBelowLedge;
    public Transform? surfaceBelowRaycastTransform;
    public float surfaceBelowLedgeRaycastDistance = 3f;
    public float belowLedgeRotationSpeed = 10f;

    /// <summary>Goes up a wall.</summary>
    public bool checkSurfaceInFront;
    public Transform? surfaceInFrontRaycastTransform;
    public float surfaceInFrontRaycastDistance = 0.5f;
    public float surfaceInFrontRotationSpeed = 10f;

    /// <summary>Metres over a planet at which wings still lead round it.</summary>
    private const float FlightReach = 25f;

    private readonly List<RayHit> hits = [];

    /// <summary>How quickly the character's up follows what was found last.</summary>
    internal float rotationSpeed { get; private set; }

    /// <summary>Ground, walls and whatever code moves; nothing that a push would move, and no trigger.</summary>
    internal static bool isFirm(Collider collider) => !collider.IsTrigger && collider.Body is not { IsKinematic: false };

    internal bool findSurface(Vector3 origin, Vector3 direction, float distance, out RayHit nearest)
    {
        if (!Physics.Look(origin, direction, out nearest, distance, Owner.layer))
        {
            return false;
        }

        if (isFirm(nearest.Collider))
        {
            return true;
        }

        Physics.RayCastAll(origin, direction, hits, distance, Owner.layer);
        bool isFound = false;
        foreach (RayHit hit in hits)
        {
            if (isFirm(hit.Collider) && (!isFound || hit.Distance < nearest.Distance))
            {
                nearest = hit;
                isFound = true;
            }
        }

        return isFound;
    }

    internal bool find(out RayHit surface)
    {
        // On wings the body lies.
        bool flies = Owner.character.flyModeActive;
        Vector3 up = flies ? Owner.ownUp.currentNormal : Transform.Up;
        Vector3 feet = (flies ? Owner.character.getUprightPosition() : Transform.Position) + (up * 0.1f);
        float depth = flies
            ? FlightReach : Owner.character.playerOnGround || Owner.character.isPlayerOnFFOrZeroGravityModeOn() ? 0.5f : 10f;
        bool isFound = findSurface(feet, -up, depth, out surface);
        rotationSpeed = circumnavigateRotationSpeed;
        if (!checkSurfaceBelowLedge && !checkSurfaceInFront)
        {
            return isFound;
        }

        Vector3 ahead = turnFeelers();
        if (checkSurfaceBelowLedge && surfaceBelowRaycastTransform.IsAlive() && !findSurface(feet + (ahead * 0.2f), -up, 1f, out _)
            && findSurface(surfaceBelowRaycastTransform.Position, surfaceBelowRaycastTransform.Forward,
                surfaceBelowLedgeRaycastDistance, out RayHit below))
        {
            (surface, rotationSpeed, isFound) = (below, belowLedgeRotationSpeed, true);
        }

        if (checkSurfaceInFront && surfaceInFrontRaycastTransform.IsAlive()
            && findSurface(surfaceInFrontRaycastTransform.Position,
                surfaceInFrontRaycastTransform.Forward, surfaceInFrontRaycastDistance, out RayHit wall))
        {
            (surface, rotationSpeed, isFound) = (wall, surfaceInFrontRotationSpeed, true);
        }

        return isFound;
    }

    /// <summary>Who strafes may walk elsewhere than ahead.</summary>
    private Vector3 turnFeelers()
    {
        float angle = 0f;
        Vector3 ahead = Transform.Forward;
        if (Owner.character.isLookingInCameraDirection())
        {
            Vector2 stick = Owner.playerInput?.getPlayerRawMovementAxis() ?? Vector2.Zero;
            ahead = (Transform.Forward * stick.Y) + (Transform.Right * stick.X);
            angle = stick == Vector2.Zero ? 0f : MathF.Atan2(stick.X, stick.Y) * Maths.RadiansToDegrees;
        }

        gravityAdherenceRaycastParent.OrNull()?.LocalRotation = Rotation.Euler(0f, angle, 0f);
        return ahead;
    }
}
