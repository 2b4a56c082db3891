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

    private readonly List<Collider> touched = [];
    private readonly List<RayHit> passed = [];

    /// <summary>How much room the body takes. It stands on its own lower end.</summary>
    public float radius { get; private set; } = 0.3f;

    public float height { get; private set; } = 1.8f;

    /// <summary>What can be in the way.</summary>
    public LayerMask layers { get; set; } = LayerMask.Everything;

    public void measure(CapsuleCollider shape) => (radius, height) = (shape.Radius, MathF.Max(shape.Height, shape.Radius * 2f));

    public void measure(float newRadius, float newHeight) => (radius, height) = (newRadius, MathF.Max(newHeight, newRadius * 2f));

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
                    if (fits(who, feet, up, other) && isSameSide(who, seen, feet + (up * (height * 0.5f)), other))
                    {
                        return true;
                    }
                }
            }
        }

        feet = start;
        return false;
    }

    /// <summary>No wall, floor or ceiling lies between the point and the body.</summary>
    private bool isSameSide(SceneObject who, Vector3 from, Vector3 to, SceneObject? other) =>
        !who.Scene.Physics.LookBetween(from, to, out RayHit hit, layers) || !hit.Collider.IsFirm || belongs(hit.Collider, who, other);

    private static bool belongs(Collider part, SceneObject who, SceneObject? other) =>
        part.Transform.IsAtOrBelow(who.Transform) || (other.IsAlive() && part.Transform.IsAtOrBelow(other.Transform));
}
