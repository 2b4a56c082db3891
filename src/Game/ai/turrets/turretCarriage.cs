namespace Tarnwick.Game;

/// <summary>A turret in somebody's hands, and how it lands on its feet.</summary>
public sealed class turretCarriage : ComponentPart<AITurret>
{
    private const float GroundReach = 1.2f;
    private const float LandingSpeed = 3f;

    /// <summary>What it can stand on.</summary>
    public LayerMask layerForGravity;

    /// <summary>Metres a second: what still flies or rolls doesn't stand up yet.</summary>
    private const float Calm = 1.5f;

    private bool kinematicActive;
    private bool isHeld;

    /// <summary>The turret isn't where the level put it any more.</summary>
    private bool wasMoved;

    /// <summary>Let go by a power, or thrown out by whatever had drawn it in.</summary>
    [ActsOnce]
    public void dropCharacter(bool state)
    {
        kinematicActive = state;
        wasMoved |= state;
    }

    internal void carry()
    {
        if (Object.Get<Rigidbody>() is not { } body)
        {
            return;
        }

        bool held = heldThing.Of(Object) != null;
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
        wasMoved |= held;
        if (kinematicActive && !held && !body.IsKinematic && body.Velocity.Length() < Calm
            && Physics.Look(body.WorldCentreOfMass, -body.Up, out RayHit hit, GroundReach, layerForGravity))
        {
            kinematicActive = false;
            body.IsKinematic = true;
            StartRoutine(land(hit));
        }
    }

    internal void write(savedValues kept)
    {
        if (wasMoved)
        {
            movedThings.writePlace(kept, "moved", Owner);
        }
    }

    /// <summary>The turret may have been in somebody's hands: it lands there once more.</summary>
    internal void read(savedValues kept)
    {
        if (kept.hasPlace("moved place"))
        {
            wasMoved = kinematicActive = true;
            Transform.SetPose(kept.vector("moved place"), Rotation.Euler(kept.vector("moved turn")));
            movedThings.readMotion(kept, "moved", Object);
            Object.Get<Rigidbody>()?.IsKinematic = false;
        }
    }

    private IEnumerator<Wait> land(RayHit ground)
    {
        Quaternion turn = upright.stand(Transform.Rotation, ground.Normal);
        float height = Object.Get<CapsuleCollider>() is { } shape ? (shape.Height * 0.5f) - shape.Centre.Y : 0f;
        Ground floor = Ground.Below(Transform, ground.Point);
        GroundPlace start = floor.Mark(Transform), end = floor.Mark(ground.Point + (turn.Rotate(Vector3.UnitY) * height), turn);
        for (float part = 0f; part < 1f;)
        {
            part += Time.Delta * LandingSpeed;
            Transform.SetPose(
                Maths.MoveTowards(start.Position, end.Position, part), Rotation.Slerp(start.Rotation, end.Rotation, Maths.Clamp01(part)));
            yield return Wait.NextFrame;
        }

        if (!kinematicActive && !isHeld)
        {
            fixedThing.fix(Object, end);
        }
    }
}
