namespace Tarnwick.Game;

/// <summary>Finds a place for a body that comes from elsewhere: it ends in no wall, under no ground and on nobody's head.</summary>
public sealed class standingRoom
{
    /// <summary>Metres that stay free on all sides.</summary>
    private const float Gap = 0.06f;

    /// <summary>In heights of the body, tried in this order.</summary>
    private static readonly float[] Lifts = [0f, -0.5f, -1f, 0.2f, 0.5f];

    /// <summary>In radii of the body.</summary>
    private static readonly float[] Shifts = [0f, 1.2f, 2.4f, 3.6f];

    /// <summary>In radii of the body: here it has to find ground all round, or it slips off.</summary>
    private const float Footing = 0.7f;

    private readonly List<Collider> touched = [];
    private readonly List<RayHit> passed = [];

    /// <summary>The body itself: it feels things on which no eye rests.</summary>
    private CapsuleCollider? own;

    /// <summary>How much room the body takes. It stands on its own lower end.</summary>
    public float radius { get; private set; } = 0.3f;

    public float height { get; private set; } = 1.8f;

    /// <summary>What can be in the way.</summary>
    public LayerMask layers { get; set; } = LayerMask.Everything;

    /// <summary>
    /// Metres that the body may fall from where it arrives: a place over a deeper one is none. Without this it may float, or be held.
    /// </summary>
    public float deepestFall { get; set; } = float.PositiveInfinity;

    /// <summary>Degrees of the slope on which it still stands.</summary>
    public float steepest { get; set; } = 90f;

    public void measure(CapsuleCollider shape) =>
        (own, radius, height) = (shape, shape.Radius, MathF.Max(shape.Height, shape.Radius * 2f));

    public void measure(float newRadius, float newHeight) =>
        (own, radius, height) = (null, newRadius, MathF.Max(newHeight, newRadius * 2f));

    /// <summary>Whether somebody fits there.</summary>
    /// <param name="who">Doesn't stand in its own way.</param>
    /// <param name="other">Leaves this place.</param>
    public bool fits(SceneObject who, Vector3 feet, Vector3 up, SceneObject? other = null)
    {
        Vector3 low = feet + (up * (radius + Gap)), high = feet + (up * (height - radius + Gap));
        who.Scene.Physics.OverlapCapsule(low, high, radius, touched, layers);
        foreach (Collider part in touched)
        {
            if (!part.IsTrigger && !belongs(part, who, other))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Whoever arrives here stands at once, or lands softly below, and nothing that catches the lost waits there.</summary>
    public bool bears(SceneObject who, Vector3 feet, Vector3 up)
    {
        if (float.IsPositiveInfinity(deepestFall))
        {
            return true;
        }

        Quaternion upright = Rotation.FromTo(Vector3.UnitY, up);
        float deepest = 0f;
        for (int i = 0; i < 5; i++)
        {
            Vector3 side = i < 4 ? upright.Rotate(Rotation.AngleAxis(i * 90f, Vector3.UnitY).Rotate(Vector3.Forward)) : Vector3.Zero;
            Vector3 sole = feet + (up * radius) + (side * (Footing * radius));
            if (!who.Scene.Physics.LookPast(who.Transform, sole, -up, out RayHit ground, deepestFall + radius, layers))
            {
                return floats(who, feet + (up * (height * 0.5f)));
            }

            if (i == 4 && Maths.Angle(ground.Normal, up) > steepest)
            {
                return false;
            }

            deepest = MathF.Max(deepest, ground.Distance - radius);
        }

        return !isHeldUp(who, feet, up, deepest) && (deepest < height || !isCaught(who, feet, feet - (up * deepest)));
    }

    /// <summary>Between two places there is what nobody sees, but what stops whoever walks, such as the end of the world.</summary>
    public bool isShutOff(SceneObject who, Vector3 from, Vector3 to)
    {
        who.Scene.Physics.RayCastAll(from, to - from, passed, Vector3.Distance(from, to), ~layers);
        foreach (RayHit hit in passed)
        {
            if (!hit.Collider.IsTrigger && hit.Collider.Body == null)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The place nearest to a point on a surface where the body fits, on the side from which the surface is seen.</summary>
    public bool find(SceneObject who, Vector3 point, Vector3 normal, Vector3 up, out Vector3 feet, SceneObject? other = null)
    {
        // Along a ceiling the whole body hangs below it; on a slope the round lower end needs some air.
        float steep = Vector3.Dot(normal, up);
        Vector3 side = normal.OnPlane(up).Normalized();
        Vector3 start = steep < -0.5f ? point - (up * (height + (2f * Gap)))
            : steep > 0.5f ? point + (up * ((radius / steep) - radius))
            : point + (side * (radius + (2f * Gap)));
        Vector3 seen = point + (normal * Gap);
        Vector3 ahead = side == Vector3.Zero ? upright.stand(who.Transform.Rotation, up).Rotate(Vector3.Forward) : side;
        foreach (float shift in Shifts)
        {
            foreach (float lift in Lifts)
            {
                for (int turn = 0; turn < (shift > 0f ? 8 : 1); turn++)
                {
                    Vector3 away = Rotation.AngleAxis(turn * 45f, up).Rotate(ahead) * (shift * radius);
                    feet = start + away + (up * (lift * height));
                    if (fits(who, feet, up, other) && isSameSide(who, seen, feet + (up * (height * 0.5f)), other) && bears(who, feet, up))
                    {
                        return true;
                    }
                }
            }
        }

        feet = start;
        return false;
    }

    /// <summary>Nothing pulls anybody down there, or not that way.</summary>
    internal bool floats(SceneObject who, Vector3 middle)
    {
        who.Scene.Physics.OverlapSphere(middle, Gap, touched);
        foreach (Collider part in touched)
        {
            if (part.IsTrigger && part.Object.Get<zeroGravityRoomSystem>() is { roomHasRegularGravity: false })
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>By the edge of a board or a rail, that is, which bodies feel but nobody stands on.</summary>
    private bool isHeldUp(SceneObject who, Vector3 feet, Vector3 up, float depth) =>
        own.IsAlive() && who.Scene.Physics.FeelWide(own, feet + (up * radius), radius * 0.9f, -up, out RayHit hit, depth)
        && !layers.Contains(hit.Object.Layer);

    /// <summary>The way down leads through what brings back whoever falls out of the world.</summary>
    private bool isCaught(SceneObject who, Vector3 from, Vector3 to)
    {
        who.Scene.Physics.RayCastAll(from, to - from, passed, Vector3.Distance(from, to));
        foreach (RayHit hit in passed)
        {
            if (hit.Collider.IsTrigger && hit.Object.Get<wayBack>() != null)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>No wall, floor or ceiling lies between the point and the body.</summary>
    private bool isSameSide(SceneObject who, Vector3 from, Vector3 to, SceneObject? other) =>
        !who.Scene.Physics.LookBetween(from, to, out RayHit hit, layers) || !hit.Collider.IsFirm || belongs(hit.Collider, who, other);

    private static bool belongs(Collider part, SceneObject who, SceneObject? other) =>
        isPartOf(part, who) || (other.IsAlive() && isPartOf(part, other));

    /// <summary>The limbs of whoever lies there have left him.</summary>
    private static bool isPartOf(Collider part, SceneObject who) =>
        part.Transform.IsAtOrBelow(who.Transform) || applyDamage.getCharacterOrVehicle(part.Object) == who;
}
