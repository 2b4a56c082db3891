namespace Tarnwick.Game;

/// <summary>
/// In first person nobody sees the own body, and its limbs hit nothing: fists and feet strike into the middle of the picture, one after the
/// other, and the arms before the camera show it.
/// </summary>
public sealed class blowsInView : ComponentPart<closeCombatSystem>
{
    /// <summary>After which the next one may begin.</summary>
    private const float Seconds = 0.36f;

    /// <summary>The part of that time after which the blow lands.</summary>
    private const float Landing = 0.35f;

    /// <summary>Until the limb is back. A blow that is seen more briefly nobody knows for one.</summary>
    private const float SecondsInView = 0.5f;

    /// <summary>Whoever has struck keeps his fists up for a while, and then lets them sink.</summary>
    private const float SecondsOnGuard = 2f;
    private const float SecondsToRaise = 0.1f;
    private const float SecondsToSink = 0.35f;
    private const float Reach = 1.9f;
    private const float Width = 0.15f;

    /// <summary>Eyes look at eyes; what strikes comes from below, and breaks no neck.</summary>
    private const float Below = 0.4f;

    private readonly List<RayHit> hits = [];
    private double begun = double.NegativeInfinity;
    private double raised = double.NegativeInfinity;
    private bool isLanded = true;

    /// <summary>Who strikes, or did last.</summary>
    internal IkGoal limb { get; private set; }

    internal bool isStriking => isActive && Time.Now < begun + Seconds;

    internal bool isActive => Owner.playerCameraManager?.firstPersonActive ?? false;

    /// <summary>In a corner the body strikes, and only these arms show it.</summary>
    internal bool isShown => isActive || Owner.playerCameraManager is { hasLostFigure: true };

    private Transform eye => Owner.playerCameraManager!.aiming.eye;

    /// <summary>Both fists are to be seen.</summary>
    internal bool isOnGuard => isShown && Time.Now < begun + SecondsOnGuard + SecondsToSink;

    internal bool isInView => isShown && Time.Now < begun + SecondsInView;

    /// <summary>Out fast, a moment there, and back again.</summary>
    private float stretch
    {
        get
        {
            float part = Maths.Clamp01(Time.Since(begun) / SecondsInView);
            return Maths.Ease(Maths.Clamp01(part < 0.5f ? part / 0.2f : (1f - part) / 0.5f));
        }
    }

    /// <summary>0 below the picture, 1 before the chest.</summary>
    private float height => Maths.Ease(MathF.Min(
        Maths.Clamp01(Time.Since(raised) / SecondsToRaise), Maths.Clamp01(1f - ((Time.Since(begun) - SecondsOnGuard) / SecondsToSink))));

    internal Vector3 placeOf(IkGoal one)
    {
        float side = one is IkGoal.LeftHand or IkGoal.LeftFoot ? -1f : 1f, part = one == limb ? stretch : 0f;
        Vector3 place = one is IkGoal.LeftFoot or IkGoal.RightFoot
            ? Maths.Lerp(new Vector3(0.2f * side, -0.9f, 0.4f), new Vector3(0f, -0.33f, 0.92f), part)
            : Maths.Lerp(new Vector3(0.17f * side, -0.18f - (0.4f * (1f - height)), 0.42f), new Vector3(0.02f * side, -0.1f, 0.6f), part);
        return eye.ToWorldPoint(place);
    }

    /// <summary>One sees the fingers of a fist, and that a boot is one: from behind, both would be lumps.</summary>
    internal Quaternion rotationOf(IkGoal one)
    {
        float side = one is IkGoal.LeftHand or IkGoal.LeftFoot ? -1f : 1f, part = one == limb ? stretch : 0f;
        return eye.Rotation * (one is IkGoal.LeftFoot or IkGoal.RightFoot
            ? Rotation.Euler(-60f, 50f * side, 0f)
            : Rotation.Euler(Maths.Lerp(-50f, -45f, part), -30f * side * part, Maths.Lerp(-60f, -40f, part) * side));
    }

    internal void begin(bool kicks)
    {
        bool isLeft = limb is IkGoal.LeftHand or IkGoal.LeftFoot;
        limb = kicks ? (isLeft ? IkGoal.RightFoot : IkGoal.LeftFoot) : isLeft ? IkGoal.RightHand : IkGoal.LeftHand;
        raised = isOnGuard ? raised : Time.Now;
        begun = Time.Now;
        isLanded = false;
    }

    internal void strike()
    {
        if (isLanded || Time.Now < begun + (Seconds * Landing))
        {
            return;
        }

        isLanded = true;
        if (isActive && findTarget() is { } target)
        {
            Owner.limbs.land(limb, target.Collider, target.Point - (Transform.Up * Below));
        }
    }

    private RayHit? findTarget()
    {
        RayHit? nearest = null;
        Physics.LookWideAll(eye.Position, Width, eye.Forward, hits, Reach, Owner.limbs.layerMaskToDamage);
        foreach (RayHit hit in hits)
        {
            if (!hit.Collider.Transform.IsAtOrBelow(Transform) && !(hit.Distance >= nearest?.Distance)
                && !Owner.aim.passes(applyDamage.getCharacterOrVehicle(hit.Object) ?? hit.Object))
            {
                nearest = hit;
            }
        }

        return nearest;
    }
}
