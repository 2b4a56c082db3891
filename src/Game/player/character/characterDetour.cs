namespace Tarnwick.Game;

/// <summary>
/// Whoever walks straight against a sign, a lamp post or another thin thing wants to get past it: he goes round it, on the nearer side that
/// has room and ground. Whoever aims, crouches, or could use something stays where he is.
/// </summary>
public sealed class characterDetour : characterPart
{
    /// <summary>Metres: how far it leads aside, how thick a thing may be, and how much room must be behind it.</summary>
    private const float Farthest = 1.7f;
    private const float Thickest = 0.4f;
    private const float Beyond = 1f;

    private const float Stride = 0.2f;
    private const float DeepestStep = 0.6f;
    private const float LongestTime = 1.5f;

    /// <summary>Whoever pushes on against a long fence needs no new answer in each step.</summary>
    private const float SecondsBetweenLooks = 0.2f;

    /// <summary>Metres over the feet at which something may stand in the way: a low lamp, a post, a board.</summary>
    private static readonly float[] Heights = [0.5f, 1.1f, 1.6f];

    private Vector3 goal;
    private Vector3 aside;
    private double end = double.NegativeInfinity;
    private double nextLook = double.NegativeInfinity;

    /// <summary>Where the legs go for somebody who wants to go this way.</summary>
    internal Vector3 lead(Vector3 wanted)
    {
        Vector3 ahead = wanted.OnPlane(Transform.Up).Normalized();
        if (wanted.Length() < 0.5f || !mayLead)
        {
            end = double.NegativeInfinity;
        }
        else if (Time.Now < end)
        {
            if (Vector3.Dot(ahead, goal) < 0.9f || isFree(Transform.Position, ahead, Beyond))
            {
                end = double.NegativeInfinity;
            }
        }
        else if (Owner.wayAhead.paceAhead < 0.3f && Time.Now > nextLook)
        {
            nextLook = Time.Now + SecondsBetweenLooks;
            if (isBeforeThinThing(ahead) && findSide(ahead))
            {
                goal = ahead;
                end = Time.Now + LongestTime;
            }
        }

        return Time.Now < end ? aside * wanted.Length() : wanted;
    }

    private bool mayLead => Owner.footing.playerOnGround && !Owner.posture.crouching && !Owner.aim.isPlayerAiming()
        && Owner.plane.isPlayerMovingOn3dWorld() && Owner.Get<usingDevicesSystem>()?.hasDeviceToUse() != true;

    private bool isBeforeThinThing(Vector3 ahead)
    {
        // From behind, a line meets the back of a thin thing. In a thick one it would begin inside and find nothing.
        return meet(Transform.Position, ahead, shape.Radius, out RayHit front) && front.Collider.IsFirm
            && Physics.Feel(shape, front.Point - (front.Normal * 0.01f) + (ahead * Thickest), -ahead, out _, Thickest);
    }

    private bool findSide(Vector3 ahead)
    {
        Vector3 right = Vector3.Cross(Transform.Up, ahead), start = Transform.Position - (ahead * 0.1f);
        for (float way = Stride; way <= Farthest; way += Stride)
        {
            for (int side = 1; side >= -1; side -= 2)
            {
                aside = right * side;
                Vector3 corner = start + (aside * way);
                if (isFree(start, aside, way) && isFree(corner, ahead, Beyond) && isGround(corner) && isGround(corner + (ahead * Beyond)))
                {
                    return true;
                }
            }
        }

        return false;
    }

    private bool isFree(Vector3 feet, Vector3 way, float distance) => !meet(feet, way, distance, out _);

    /// <summary>The first thing that a body would bump into at one of the heights.</summary>
    private bool meet(Vector3 feet, Vector3 way, float distance, out RayHit hit)
    {
        foreach (float height in Heights)
        {
            if (Physics.FeelWide(shape, feet + (Transform.Up * height), shape.Radius * 0.9f, way, out hit, distance))
            {
                return true;
            }
        }

        hit = default;
        return false;
    }

    private bool isGround(Vector3 feet) =>
        Physics.Feel(
            shape, feet + (Transform.Up * DeepestStep), -Transform.Up, out RayHit ground, DeepestStep * 2f, Owner.footing.layer)
        && !Owner.footing.isTooSteep(Maths.Angle(ground.Normal, Transform.Up));
}
