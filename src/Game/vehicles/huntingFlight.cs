namespace Tarnwick.Game;

/// <summary>How a hunter flies: in rings round its prey, over what stands in its way, and right at him when it attacks.</summary>
public sealed class huntingFlight : ComponentPart<nearestDriver>
{
    /// <summary>Metres. Nobody is hurt by one that is shot there.</summary>
    private const float RingRadius = 17f;
    private const float RingHeight = 6f;

    /// <summary>Metres a second faster than its prey.</summary>
    private const float RingSpeed = 11f;
    private const float AttackSpeed = 14f;

    /// <summary>Metres at which it can't turn any more: whoever does so now gets away.</summary>
    private const float Blindness = 15f;

    /// <summary>From there.</summary>
    private const double SecondsOfBlindness = 1.8;
    private const float LongestAttack = 5f;

    /// <summary>Metres between two of them.</summary>
    private const float Room = 9f;

    /// <summary>How far it looks ahead.</summary>
    private const float SecondsToLook = 1.1f;

    /// <summary>Metres before it: where the point lies toward which it falls.</summary>
    private const float Lead = 10f;

    private double attackEnds;
    private Vector3? course;

    public bool isAttacking => Time.Now < attackEnds;

    internal float secondsOfAttack => Time.Until(attackEnds);

    internal void attack(float seconds = LongestAttack) => (attackEnds, course) = (Time.Now + seconds, null);

    /// <summary>Where it has to fall to fly as it wants to.</summary>
    /// <param name="up">Of its prey. Its own is wherever it turns.</param>
    internal Vector3 lead(Transform hunter, playerController? prey, Vector3 home, Vector3 up, List<nearestDriver> others)
    {
        Vector3 speed = hunter.Object.Get<Rigidbody>()?.Velocity ?? Vector3.Zero;
        if (prey == null)
        {
            attackEnds = 0;
        }

        Vector3 wish = prey != null && isAttacking
            ? dive(hunter.Position, prey)
            : giveWay(hunter, prey, speed, up, circle(hunter.Position, prey, home, up) + keepApart(hunter.Position, others));
        return hunter.Position + ((wish - speed).Normalized() * Lead);
    }

    /// <summary>Only the prey itself may be there.</summary>
    internal static bool isWayFree(Transform hunter, playerController? prey, Vector3 way) =>
        !hunter.Scene.Physics.LookPast(hunter, hunter.Position, way, out RayHit hit, way.Length())
        || (prey != null && aiTarget.isPartOf(hit.Collider, prey.Object));

    private static Vector3 speedOf(playerController? prey) =>
        prey?.getCurrentVehicle()?.Get<Rigidbody>() is { } vehicle ? vehicle.Velocity : Vector3.Zero;

    private Vector3 dive(Vector3 from, playerController prey)
    {
        Vector3 way = prey.Transform.Position - from;
        if (course is { } straight)
        {
            return straight;
        }

        Vector3 wish = speedOf(prey) + (way.Normalized() * AttackSpeed);
        if (way.Length() < Blindness)
        {
            (course, attackEnds) = (wish, Time.Now + SecondsOfBlindness);
        }

        return wish;
    }

    private static Vector3 circle(Vector3 from, playerController? prey, Vector3 home, Vector3 up)
    {
        Vector3 middle = prey != null ? prey.Transform.Position + (up * RingHeight) : home;
        Vector3 away = from - middle, outward = away.OnPlane(up).Normalized();
        Vector3 wish = (Vector3.Cross(up, outward) * RingSpeed) + (outward * (RingRadius - away.OnPlane(up).Length())) - away.Along(up);
        return speedOf(prey) + (wish.Normalized() * MathF.Min(wish.Length(), AttackSpeed));
    }

    private static Vector3 keepApart(Vector3 from, List<nearestDriver> others)
    {
        Vector3 aside = Vector3.Zero;
        foreach (nearestDriver other in others)
        {
            if (other.Transform.Parent.OrNull() is { } hunter)
            {
                Vector3 away = from - hunter.Position;
                aside += away.Normalized() * (MathF.Max(0f, 1f - (away.Length() / Room)) * AttackSpeed);
            }
        }

        return aside;
    }

    /// <summary>Up and away from rocks and trees.</summary>
    private static Vector3 giveWay(Transform hunter, playerController? prey, Vector3 speed, Vector3 up, Vector3 wish) =>
        isWayFree(hunter, null, speed * SecondsToLook)
            ? wish : speedOf(prey).OnPlane(up) + ((up - speed.Normalized()) * AttackSpeed);
}
