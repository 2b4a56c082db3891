namespace Tarnwick.Game;

/// <summary>
/// Whoever leaps or changes places is elsewhere before a zone feels him. His down there is that of whoever walks the same way: the last
/// zone on it says so.
/// </summary>
public sealed class zonesPassed : ComponentPart<gravitySystem>
{
    private readonly List<RayHit> passed = [];

    /// <summary>The up that the character would have after the straight way; null where no zone lies on it.</summary>
    internal Vector3? findUp(Vector3 from, Vector3 to)
    {
        Physics.RayCastAll(from, to - from, passed, Vector3.Distance(from, to));
        setGravity? last = null;
        float farthest = 0f;
        foreach (RayHit hit in passed)
        {
            if (hit.Distance > farthest && hit.Collider.IsTrigger && hit.Object.Get<setGravity>() is { Enabled: true } zone
                && zone.turnsWhoEnters(Object))
            {
                (last, farthest) = (zone, hit.Distance);
            }
        }

        return last == null ? null
            : last.setRegularGravity ? Owner.ownUp.regularGravity : -last.direction.getGravityDirection(to).Normalized();
    }
}
