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

    private float descent;

    /// <summary>Lies on the ground below while it flies.</summary>
    public SceneObject? landMark;

    internal bool isLanding => descent > 0.5f;

    internal void look()
    {
        bool flies = Owner.IsHeldUp && !Owner.groundFound;
        bool isOver = Physics.LookPast(Transform, Transform.Position, -Owner.normal, out RayHit ground, Reach, Owner.settings.layer);
        markBelow.show(Owner, landMark, flies && isOver, ground);
        float speed = Owner.mainRigidbody!.Velocity.OnPlane(Owner.normal).Length();
        bool mayLand = flies && isOver && speed < OnTheWay && Owner.heightInput <= 0f;
        bool sinks = Owner.heightInput < 0f;
        descent = mayLand ? Maths.MoveTowards(descent, sinks ? 1f : 0f, Time.Delta * (sinks ? Begins : Ends)) : 0f;
    }
}
