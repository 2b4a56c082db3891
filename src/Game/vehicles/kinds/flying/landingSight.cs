namespace Tarnwick.Game;

/// <summary>What its pilot sees of the place below him.</summary>
public sealed class landingSight : ComponentPart<flyingController>
{
    /// <summary>Metres down to the farthest ground that is marked.</summary>
    private const float Reach = 130f;

    /// <summary>Metres a second ahead at which somebody who sinks is still on his way.</summary>
    private const float OnTheWay = 9f;

    /// <summary>How quickly it shows that somebody wants to land, and how slowly it is forgotten while he corrects his place.</summary>
    private const float Begins = 3f;
    private const float Ends = 0.35f;

    /// <summary>Metres over the ground from which on he needs the mark, and keeps it: it would blink while he hovers.</summary>
    private const float High = 3.2f;
    private const float Low = 2.6f;

    /// <summary>Lies on the ground below while it flies.</summary>
    public SceneObject? landMark;

    /// <summary>From 0, under way, to 1, on the way down.</summary>
    internal float descent { get; set; }

    internal bool isLanding => descent > 0.5f;

    internal void look()
    {
        bool flies = Owner.IsHeldUp && !Owner.groundFound;
        bool isOver = Physics.LookPast(Transform, Transform.Position, -Owner.normal, out RayHit ground, Reach, Owner.settings.layer);
        bool isShown = landMark.OrNull()?.IsActiveSelf == true;
        markBelow.show(Owner, landMark, Owner.IsHeldUp && isOver && ground.Distance > (isShown ? Low : High), ground);
        float speed = Owner.mainRigidbody!.Velocity.OnPlane(Owner.normal).Length();
        bool mayLand = flies && isOver && speed < OnTheWay && Owner.heightInput <= 0f;
        bool sinks = Owner.heightInput < 0f;
        descent = mayLand ? Maths.MoveTowards(descent, sinks ? 1f : 0f, Time.Delta * (sinks ? Begins : Ends)) : 0f;
    }
}
