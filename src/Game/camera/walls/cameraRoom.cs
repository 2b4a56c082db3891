namespace Tarnwick.Game;

/// <summary>How far the camera can go from the character's head before it meets a wall.</summary>
public sealed class cameraRoom : ComponentPart<playerCamera>
{
    /// <summary>Metres to all sides by which the camera gives way before it has to.</summary>
    internal const float Margin = 0.1f;

    /// <summary>
    /// The camera looks so many seconds ahead of the character, and a little to all sides, and gives way before it has to. So it glides
    /// along hedges and down stairs, and only jumps when something comes between all of a sudden.
    /// </summary>
    internal const float Foresight = 0.35f;

    /// <summary>Things may come otherwise than foreseen: it keeps this part of its distance as long as it can.</summary>
    internal const float NearestByChoice = 0.4f;

    /// <summary>Metres: whoever flies to a wall is there before the camera could give way.</summary>
    private const float FarthestForesight = 2.5f;

    /// <summary>Metres: in a pipe, the head is so near the wall that a thicker cast starts in it, and misses it.</summary>
    private const float WidthInPipes = 0.11f;

    private readonly List<RayHit> obstacles = [];

    /// <summary>Metres: a cast that starts at a wall doesn't see it.</summary>
    private float BesideWalls => Owner.maxCheckDist + (Margin * 1.1f);

    /// <summary>
    /// Whoever floats beside a wall and leans towards it has his neck in it. From there no cast sees that wall, and the camera would go out
    /// through it.
    /// </summary>
    internal Vector3 keepInside(Vector3 head)
    {
        if (!Owner.modes.zeroGravityModeOn || Owner.mainCollider.OrNull() is not { } body)
        {
            return head;
        }

        Vector3 middle = body.Bounds.Centre, way = head - middle;
        float length = way.Length();
        return length < 0.01f ? head : middle + (way * (findObstacle(middle, way / length, BesideWalls, length) / length));
    }

    /// <summary>The part of the way from the head to a place near it that is free.</summary>
    /// <param name="head">From where the way leads.</param>
    /// <param name="place">As seen from the head, along the view.</param>
    internal float find(Vector3 head, Vector3 place, float margin = 0f, float turn = 0f)
    {
        float length = place.Length();
        if (length < 0.001f)
        {
            return 1f;
        }

        Vector3 direction = Rotation.AngleAxis(turn, Transform.Up).Rotate(Owner.orbit.toWorld(place / length));
        return Maths.Clamp01(measure(head, direction, length, margin) / length);
    }

    /// <summary>
    /// The part of the way that will be free so many seconds later, if the character and the player's hand go on as they do. It is never
    /// less than <see cref="NearestByChoice"/>.
    /// </summary>
    internal float foresee(Vector3 head, Vector3 place, float seconds = Foresight) => MathF.Max(NearestByChoice,
        find(foreseeHead(head, seconds), place, Margin, Maths.Clamp(Owner.turning.turnSpeed * seconds, -45f, 45f)));

    /// <summary>Where his head will be among the walls of his ground, which go along with him on a ferry.</summary>
    internal Vector3 foreseeHead(Vector3 head, float seconds = Foresight)
    {
        Vector3 ride = Owner.playerControllerGameObject.OrNull() is { } who ? Ground.Of(who).VelocityAt(head) : Vector3.Zero;
        Vector3 way = ((Owner.follow.targetVelocity - ride) * seconds).ClampLength(FarthestForesight);
        float length = way.Length();
        if (length > 0.05f)
        {
            head += way * (findObstacle(head, way, BesideWalls, length) / length);
        }

        return head;
    }

    /// <summary>Metres in this direction, if there are no more than that.</summary>
    internal float measure(Vector3 head, Vector3 direction, float most, float margin = 0f)
    {
        bool isThin = Owner.views.crouching || Owner.orbit.isLedByHand;
        float radius = isThin ? MathF.Min(Owner.maxCheckDist, WidthInPipes) : Owner.maxCheckDist + margin;
        return findObstacle(head, direction, radius, most + Owner.extraCameraCollisionDistance) - Owner.extraCameraCollisionDistance;
    }

    /// <summary>Another one who stands there would be right before the camera.</summary>
    internal bool hasSomebody(Vector3 from, Vector3 direction, float length, float radius)
    {
        SceneObject? self = Owner.playerControllerManager.OrNull()?.Object;
        return self is not null && Physics.LookWide(from, radius, direction, out RayHit hit, length, LayerMask.Of(self.Layer))
            && hit.Object != self && applyDamage.isCharacter(hit.Object) && !applyDamage.checkIfDead(hit.Object);
    }

    internal float findObstacle(Vector3 origin, Vector3 direction, float radius, float length)
    {
        if (!Physics.LookWide(origin, radius, direction, out RayHit hit, length, Owner.settings.layer))
        {
            return length;
        }

        if (isWall(hit.Collider))
        {
            return hit.Distance;
        }

        Physics.LookWideAll(origin, radius, direction, obstacles, length, Owner.settings.layer);
        float nearest = length;
        foreach (RayHit obstacle in obstacles)
        {
            nearest = isWall(obstacle.Collider) ? MathF.Min(nearest, obstacle.Distance) : nearest;
        }

        return nearest;
    }

    /// <summary>Zones are none, whatever layer they are on, and what gives way fades.</summary>
    private bool isWall(Collider collider) =>
        !collider.IsTrigger && !Owner.sight.givesWay(collider) && cameraSight.vehicleOf(collider.Object) == null;
}
