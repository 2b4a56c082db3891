namespace Tarnwick.Game;

/// <summary>Two that touch in the air spring apart: their arms would hook into each other, and turn both off their course.</summary>
public sealed class midAirTouch : ComponentPart<flyingController>
{
    /// <summary>Metres a second by which each of them flies aside, and how hard that sounds at least.</summary>
    private const float Spring = 7f;

    /// <summary>It costs each of them so much.</summary>
    private const float Scratch = 6f;
    private const float SecondsBetween = 0.4f;

    private double next;

    internal void feel(Collision collision)
    {
        if (Time.Now < next || !Owner.IsHeldUp || collision.Points.Count == 0
            || collision.Body.OrNull()?.Get<flyingController>() is not { IsHeldUp: true } other)
        {
            return;
        }

        next = Time.Now + SecondsBetween;
        Vector3 away = (Transform.Position - other.Transform.Position).OnPlane(Owner.normal).Normalized();
        Rigidbody body = Owner.mainRigidbody!;
        body.Velocity += away * MathF.Max(0f, Spring - Vector3.Dot(body.Velocity - other.mainRigidbody!.Velocity, away));
        Owner.voices.crash(collision, MathF.Max(Spring, collision.Impact));
        Owner.hudManager?.hull.setDamage(
            Scratch, away, collision.Points[0], other.Object, other.Object, damageConstant: false, searchClosestWeakSpot: false);
    }
}
