namespace Tarnwick.Game;

/// <summary>
/// What a beam of a puzzle meets first. Whoever has just sent it on stands in its way without breaking it, until having left it once.
/// </summary>
internal sealed class beamSight
{
    /// <summary>Metres beside the beam; a turning body touches it again and again before.</summary>
    private const float Clear = 0.8f;

    private SceneObject? sender;

    public void excuse(SceneObject? who) => sender = who;

    public bool find(Transform from, float distance, LayerMask layers, out RayHit nearest) =>
        find(from.Scene.Physics, from.Position, from.Forward, distance, layers, out nearest);

    public bool find(PhysicsWorld physics, Vector3 from, Vector3 way, float distance, LayerMask layers, out RayHit nearest)
    {
        bool isFound = physics.Look(from, way, out nearest, distance, layers);
        if (isFound && sender.IsAlive() && nearest.Transform.IsAtOrBelow(sender.Transform))
        {
            return physics.LookPast(sender.Transform, from, way, out nearest, distance, layers);
        }

        sender = hasLeft(from, way, distance) ? null : sender;
        return isFound;
    }

    private bool hasLeft(Vector3 from, Vector3 way, float distance)
    {
        if (!sender.IsAlive())
        {
            return true;
        }

        Vector3 there = sender.Transform.Position - from;
        float along = Math.Clamp(Vector3.Dot(there, way), 0f, distance);
        return (there - (way * along)).OnPlane(sender.Transform.Up).Length() > Clear;
    }
}
