using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Past the last wall there is nothing to fall on: what falls there by a gravity of its own would do so for ever. The gravity of the world
/// takes it back, and leads to the ground, or to whatever catches those who fall.
/// </summary>
internal sealed class Abyss(PhysicsWorld world)
{
    /// <summary>Metres in which something firm is looked for, metres a second, and seconds without any.</summary>
    private const float Sight = 400f;
    private const float Falling = 3f;
    private const float Patience = 0.7f;

    private readonly List<RayHit> hits = [];

    /// <summary>In each step, for each body that is awake. Answers for how long it has had nothing to fall on.</summary>
    public float Watch(SimBody body, float hopeless, float step)
    {
        Rigidbody owner = body.Owner!;
        if (owner.OwnGravity is not { } own || own == Vector3.Zero || owner.FindsItsGround || owner.IsBorne || owner.PresentGravity != own)
        {
            return 0f;
        }

        Vector3 down = own.Normalized();
        float speed = Vector3.Dot(body.Velocity, down);
        if (speed < Falling || Maths.Approximately(-down, world.Up) || HasGround(body, down))
        {
            return 0f;
        }

        hopeless += step;
        if (hopeless > Patience)
        {
            // It comes down where it is, and not as far away again.
            body.Velocity -= down * speed;
            owner.OwnGravity = null;
        }

        return hopeless;
    }

    public void ForgetFound() => hits.Clear();

    private bool HasGround(SimBody body, Vector3 down)
    {
        Vector3 place = body.Inner.Data.Position;
        world.Caster.FindAll(new CastQuery(place, down, 0f, Sight, null) { PassesTriggers = true }, hits);
        foreach (RayHit hit in hits)
        {
            if (hit.Collider.Sim is { IsFree: false })
            {
                return true;
            }
        }

        return false;
    }
}
