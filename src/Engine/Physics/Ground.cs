using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// On what somebody or something stands, lies, floats or hangs, and how that moves: a floor, a lift, a crate, the vehicle in which he sits.
/// Rest, speed and place are measured against it, not against the world. In the air it is what he still has of his last one's speed.
/// </summary>
public readonly struct Ground
{
    /// <summary>Metres in which feet come down on something.</summary>
    private const float Depth = 1f;

    private readonly SimBody? sim;
    private readonly Vector3 left;

    internal Ground(SimBody? sim, Vector3 left = default)
    {
        this.sim = sim;
        this.left = left;
    }

    /// <summary>Null in the air.</summary>
    public SceneObject? Object => sim is { IsGone: false } ? sim.Home.Transform.Object : null;

    /// <summary>A crate, a raft or a car, and no part of the level.</summary>
    public bool IsLoose => sim is { IsGone: false, IsFree: true };

    /// <summary>A ferry, a lift or another part of the level that moves; null elsewhere.</summary>
    public SceneObject? Deck => !IsLoose && Object is { } thing && LevelSurvey.Moves(thing) ? thing : null;

    /// <summary>Whether this is a part of it.</summary>
    internal bool Bears(Collider part) => sim != null && part.Sim == sim;

    /// <summary>What bears something now, or that to which it is fixed.</summary>
    public static Ground Of(SceneObject thing) => thing.Scene.Physics.FindGround(thing);

    /// <summary>
    /// For whoever has only just begun and hasn't felt his ground yet, or isn't there: what he would stand on at this place.
    /// </summary>
    public static Ground Below(Transform who, Vector3 feet)
    {
        PhysicsWorld physics = who.Object.Scene.Physics;
        Vector3 up = physics.UpOf(who.Object);
        return physics.LookPast(who, feet + up, -up, out RayHit hit, 1f + Depth) ? new Ground(hit.Collider.Sim) : default;
    }

    /// <summary>Metres a second at which it takes along what is at this place of the world.</summary>
    public Vector3 VelocityAt(Vector3 place) => Object is { } thing ? sim!.WayInStep(place, thing.Scene.Time.StepLength) : left;

    /// <summary>Where something is on this ground: it goes with that from now on.</summary>
    public GroundPlace Mark(Vector3 position, Quaternion rotation) => new(sim is { IsFixed: false } ? Object : null, position, rotation);

    /// <inheritdoc cref="Mark(Vector3, Quaternion)"/>
    public GroundPlace Mark(Transform place) => Mark(place.Position, place.Rotation);
}
