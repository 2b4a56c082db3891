/*
 * Turns the trigger and collision callbacks of one object into text, in the order in which they
 * arrive, so that a test can compare a whole sequence of entries and exits at once.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Writes down what it is told of contacts, as "+Crate" and "-Crate".</summary>
internal sealed class Witness : Component
{
    public List<string> Triggers { get; } = [];

    public List<string> Contacts { get; } = [];

    public List<Collision> Collisions { get; } = [];

    protected internal override void OnTriggerEnter(Collider other) => Triggers.Add("+" + other.Name);

    protected internal override void OnTriggerExit(Collider other) => Triggers.Add("-" + other.Name);

    protected internal override void OnCollisionEnter(Collision collision)
    {
        Contacts.Add("+" + collision.Collider.Name);

        // The engine uses its own again.
        var kept = new Collision
        {
            Collider = collision.Collider,
            OwnCollider = collision.OwnCollider,
            Normal = collision.Normal,
            RelativeVelocity = collision.RelativeVelocity,
            OwnVelocity = collision.OwnVelocity,
        };
        // The points go into a list of the copy's own, so later contacts that refill the engine's
        // object do not alter what a test reads from Collisions afterwards.
        kept.PointList.AddRange(collision.Points);
        Collisions.Add(kept);
    }

    protected internal override void OnCollisionExit(Collision collision) => Contacts.Add("-" + collision.Collider.Name);
}
