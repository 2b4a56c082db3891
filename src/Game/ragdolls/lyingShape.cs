namespace Tarnwick.Game;

/// <summary>Whoever died by the animation is hit and stepped over where his body lies, not where he stood.</summary>
public sealed class lyingShape : ComponentPart<ragdollActivator>
{
    /// <summary>Of a trunk that lies, as a part of the standing shape's height.</summary>
    private const float Thickness = 0.16f;

    private bool lies;
    private CapsuleDirection direction;
    private Vector3 centre;
    private float radius;
    private float height;

    /// <summary>In each step.</summary>
    internal void follow()
    {
        if (Owner.mainCollider.OrNull() is not CapsuleCollider shape)
        {
            return;
        }

        bool isDown = Owner.playerState == ragdollActivator.healthState.dead
            && Owner.currentState == ragdollActivator.ragdollState.animated;
        if (isDown && Owner.body.headTransform.IsAlive()
            && Owner.body.leftFootTransform.IsAlive() && Owner.body.rightFootTransform.IsAlive())
        {
            lie(shape, Transform.ToLocalPoint(Owner.body.headTransform.Position),
                Transform.ToLocalPoint((Owner.body.leftFootTransform.Position + Owner.body.rightFootTransform.Position) * 0.5f));
        }
        else if (!isDown && lies)
        {
            lies = false;
            (shape.Direction, shape.Centre, shape.Radius, shape.Height) = (direction, centre, radius, height);
        }
    }

    /// <summary>Until he is more down than up he keeps the shape he stood in.</summary>
    private void lie(CapsuleCollider shape, Vector3 head, Vector3 feet)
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
        }

        shape.Direction = length.X > length.Z ? CapsuleDirection.X : CapsuleDirection.Z;
        shape.Height = MathF.Max(length.X, length.Z) + (shape.Radius * 2f);
        shape.Centre = ((head + feet) * 0.5f) with { Y = shape.Radius };
    }
}
