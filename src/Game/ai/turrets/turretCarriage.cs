namespace Tarnwick.Game;

/// <summary>A turret in somebody's hands, and how it lands on its feet.</summary>
public sealed class turretCarriage : ComponentPart<AITurret>
{
    private const float GroundReach = 1.2f;
    private const float StandingHeight = 0.5f;
    private const float LandingSpeed = 3f;

    /// <summary>What it can stand on.</summary>
    public LayerMask layerForGravity;

    private bool kinematicActive;
    private bool isHeld;

    /// <summary>Let go by a power.</summary>
    public void dropCharacter(bool state) => kinematicActive = state;

    internal void carry()
    {
        if (Object.Get<Rigidbody>() is not { } body)
        {
            return;
        }

        // Who carries something takes its tag away.
        bool held = Object.Tag == "Untagged" && !body.IsKinematic;
        if (held && !isHeld)
        {
            body.Constraints |= BodyConstraints.FreezeRotation;
            StartRoutine(Owner.aim.settle(Transform, upright.stand(Transform.Rotation, body.Up)));
        }
        else if (isHeld && !held)
        {
            body.Constraints &= ~BodyConstraints.FreezeRotation;
            kinematicActive = true;
        }

        isHeld = held;
        if (kinematicActive && !body.IsKinematic
            && Physics.Look(Transform.Position, -body.Up, out RayHit hit, GroundReach, layerForGravity))
        {
            kinematicActive = false;
            body.IsKinematic = true;
            StartRoutine(land(hit));
        }
    }

    private IEnumerator<Wait> land(RayHit ground)
    {
        Quaternion start = Transform.Rotation, end = upright.stand(start, ground.Normal);
        for (float part = 0f; part < 1f;)
        {
            part += Time.Delta * LandingSpeed;
            Transform.Rotation = Rotation.Slerp(start, end, part);
            Transform.Position = Maths.MoveTowards(Transform.Position, ground.Point + (Transform.Up * StandingHeight), part);
            yield return Wait.NextFrame;
        }

        Object.Layer = 0;
    }
}
