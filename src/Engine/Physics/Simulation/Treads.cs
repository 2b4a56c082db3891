using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// What somebody touches with his feet or his head. Feet follow the ground without pushing it, and what comes down waits over a head: to
/// the simulation neither is a contact. The thing hears of it all the same.
/// </summary>
internal sealed class Treads(PhysicsWorld world)
{
    /// <summary>Seconds: feet on stairs leave the ground for a moment.</summary>
    private const float Patience = 0.1f;

    private readonly List<(Collider Body, Collider Thing, double At)> kept = [];

    /// <summary>In each step in which it lasts.</summary>
    /// <param name="normal">From the thing toward the body.</param>
    public void Note(Collider body, Collider thing, Vector3 place, Vector3 normal)
    {
        for (int i = 0; i < kept.Count; i++)
        {
            if (kept[i].Body == body && kept[i].Thing == thing)
            {
                kept[i] = (body, thing, world.Time.Elapsed);
                return;
            }
        }

        if (!ContactWatch.HasListener(thing) || thing.Sim is not { IsFree: false } sim)
        {
            return;
        }

        kept.Add((body, thing, world.Time.Elapsed));
        Vector3 own = body.Body?.Velocity ?? Vector3.Zero, others = sim.VelocityAt(place);
        world.Contacts.BeginTread(new ContactNotice
        {
            One = body,
            Other = thing,
            IsOneSided = true,
            Normal = -normal,
            VelocityOfOne = own,
            VelocityOfOther = others,
            RelativeVelocity = others - own,
            Points = new ContactPoints(place),
        });
    }

    public bool Last(Collider one, Collider other)
    {
        foreach ((Collider body, Collider thing, _) in kept)
        {
            if ((body == one && thing == other) || (body == other && thing == one))
            {
                return true;
            }
        }

        return false;
    }

    public void EndOld()
    {
        for (int i = kept.Count - 1; i >= 0; i--)
        {
            (Collider body, Collider thing, double at) = kept[i];
            if (world.Time.Elapsed > at + Patience || body.Home == null || thing.Home == null)
            {
                kept.RemoveAt(i);
                world.Contacts.EndTread(body, thing);
            }
        }
    }

    public void ForgetFound() => kept.Clear();
}
