namespace Tarnwick.Game;

/// <summary>Whoever died by the animation is hit and stepped over where his body lies, not where he stood.</summary>
public sealed class lyingShape : ComponentPart<ragdollActivator>
{
    /// <summary>Of a trunk that lies, as a part of the standing shape's height.</summary>
    private const float Thickness = 0.16f;

    /// <summary>Of somebody who lies there, in kilograms: whoever steps over him doesn't push him along.</summary>
    private const float Weight = 80f;

    private bool lies;
    private CapsuleDirection direction;
    private Vector3 centre;
    private float radius;
    private float height;
    private float mass;

    /// <summary>In each step.</summary>
    internal void follow()
    {
        if (Owner.mainCollider.OrNull() is not CapsuleCollider shape || Owner.mainRigidbody.OrNull() is not { } body)
        {
            return;
        }

        bool isDown = Owner.playerState == ragdollActivator.healthState.dead
            && Owner.currentState == ragdollActivator.ragdollState.animated;
        if (isDown && Owner.body.headTransform.IsAlive()
            && Owner.body.leftFootTransform.IsAlive() && Owner.body.rightFootTransform.IsAlive())
        {
            lie(shape, body, Transform.ToLocalPoint(Owner.body.headTransform.Position),
                Transform.ToLocalPoint((Owner.body.leftFootTransform.Position + Owner.body.rightFootTransform.Position) * 0.5f));
        }
        else if (!isDown && lies)
        {
            lies = false;
            (shape.Direction, shape.Centre, shape.Radius, shape.Height) = (direction, centre, radius, height);
            body.Mass = mass;
        }
    }

    /// <summary>Until he is more down than up he keeps the shape he stood in.</summary>
    private void lie(CapsuleCollider shape, Rigidbody body, Vector3 head, Vector3 feet)
    {
        Vector3 length = Vector3.Abs(head - feet);
        if (length.Y > MathF.Max(length.X, length.Z))
        {
            return;
        }

        if (!lies)
        {
            lies = true;
            (direction, centre, radius, height) = (shape.Direction, shape.Centre, shape.Radius, shape.Height);
            shape.Radius = height * Thickness * 0.5f;
            (mass, body.Mass) = (body.Mass, Weight);
        }

        bool isAcross = length.X > length.Z;
        Vector3 way = isAcross ? Vector3.UnitX : Vector3.UnitZ, middle = ((head + feet) * 0.5f) with { Y = shape.Radius };
        float half = (Vector3.Dot(length, way) * 0.5f) + shape.Radius, at = Vector3.Dot(middle, way);
        float start = -findRoom(-way, half - at, shape.Radius), end = findRoom(way, half + at, shape.Radius);
        shape.Direction = isAcross ? CapsuleDirection.X : CapsuleDirection.Z;
        shape.Height = MathF.Max(end - start, shape.Radius * 2f);
        shape.Centre = middle + (way * (((start + end) * 0.5f) - at));
    }

    /// <summary>Metres from where he stood. A wall ends his shape, or it would push him away; what is loose gives way.</summary>
    private float findRoom(Vector3 way, float wanted, float above)
    {
        Vector3 from = Transform.ToWorldPoint(Vector3.UnitY * above);
        return wanted > 0f && Physics.LookPast(Transform, from, Transform.ToWorldDirection(way), out RayHit wall, wanted)
            && wall.Body.OrNull() is not { IsKinematic: false } ? wall.Distance : wanted;
    }
}
