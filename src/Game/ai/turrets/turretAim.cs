namespace Tarnwick.Game;

/// <summary>Turns base and head.</summary>
public sealed class turretAim : ComponentPart<AITurret>
{
    private const float SweepSpeed = 3f;
    private const float RestSpeed = 3f;
    private const string LooksAround = "it looks around";

    /// <summary>The share of what is left that it turns in a second.</summary>
    public float rotationSpeed = 10f;

    /// <summary>Turns about the upright axis.</summary>
    [BeginsAnew(LooksAround, Reach = AnewReach.Place)] public SceneObject? rotatingBase;

    /// <summary>Turns to the target itself.</summary>
    [BeginsAnew(LooksAround, Reach = AnewReach.Place)] public SceneObject? head;

    /// <summary>The eye.</summary>
    [BeginsAnew(LooksAround, Reach = AnewReach.Place)] public SceneObject? rayCastPosition;

    private Routine? resting;
    private float? slowed;

    /// <summary>While somebody else decides it.</summary>
    private float? steeringSpeed;

    /// <summary>1, and less in slow motion.</summary>
    public float speedMultiplier => slowed ?? 1f;

    public float currentRotationSpeed => slowed ?? steeringSpeed ?? rotationSpeed;

    internal void write(savedValues kept)
    {
        kept.put("heading", rotatingBase.OrNull()?.Transform.LocalRotation ?? Quaternion.Identity);
        kept.put("gaze", head.OrNull()?.Transform.LocalRotation ?? Quaternion.Identity);
        kept.put("eye", rayCastPosition.OrNull()?.Transform.LocalRotation ?? Quaternion.Identity);
    }

    /// <summary>A game that saved itself gives whoever stands there time to see it first.</summary>
    internal void read(savedValues kept)
    {
        if (savedProgress.isSameMoment(Scene) && kept.hasPlace("heading"))
        {
            rotatingBase.OrNull()?.Transform.LocalRotation = kept.turn("heading");
            head.OrNull()?.Transform.LocalRotation = kept.turn("gaze");
            rayCastPosition.OrNull()?.Transform.LocalRotation = kept.turn("eye");
        }
    }

    public void setReducedVelocity(float multiplier) => slowed = multiplier;

    public void setNormalVelocity() => slowed = null;

    [ActsOnce]
    public void lootAtTurretTarget(Transform? target)
    {
        if (target.IsAlive())
        {
            StopRoutine(resting);
            turn(rotatingBase!.Transform, (target.Position - rotatingBase.Transform.Position).OnPlane(Transform.Up));
            turn(head!.Transform, target.Position - head.Transform.Position);
        }
    }

    /// <summary>Somebody else decides how quickly it turns; null gives it its own speed back.</summary>
    internal void setSpeed(float? speed) => steeringSpeed = speed;

    /// <summary>Looks around: the eye goes with the head, so that one sees where it looks.</summary>
    internal void sweep()
    {
        rotatingBase!.Transform.Turn(Vector3.UnitY, currentRotationSpeed * Time.Delta * SweepSpeed);
        turn(rayCastPosition!.Transform, rotatingBase.Transform.Forward);
    }

    internal void turn(Transform element, Vector3 way) =>
        element.Rotation = Rotation.Slerp(element.Rotation, Rotation.Look(way, Transform.Up), currentRotationSpeed * Time.Delta);

    /// <summary>The head looks ahead again.</summary>
    internal void rest()
    {
        StopRoutine(resting);
        resting = StartRoutine(settle(head!.Transform, Quaternion.Identity));
    }

    internal IEnumerator<Wait> settle(Transform element, Quaternion ahead)
    {
        Quaternion start = element.LocalRotation;
        for (float part = 0f; part < 1f && element.IsAlive();)
        {
            part += Time.Delta * RestSpeed * speedMultiplier;
            element.LocalRotation = Rotation.Slerp(start, ahead, part);
            yield return Wait.NextFrame;
        }
    }
}
