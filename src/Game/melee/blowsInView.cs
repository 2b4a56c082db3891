namespace Tarnwick.Game;

/// <summary>
/// In first person nobody sees the own body, and its limbs hit nothing: fists and feet strike into the middle of the picture, one after the
/// other, and the arms before the camera show it.
/// </summary>
public sealed class blowsInView : ComponentPart<closeCombatSystem>
{
    private const float Seconds = 0.36f;

    /// <summary>The part of that time after which the blow lands.</summary>
    private const float Landing = 0.35f;
    private const float Reach = 1.9f;
    private const float Width = 0.15f;

    /// <summary>Eyes look at eyes; what strikes comes from below, and breaks no neck.</summary>
    private const float Below = 0.4f;

    private readonly List<RayHit> hits = [];
    private double begun = double.NegativeInfinity;
    private bool isLanded = true;

    /// <summary>Who strikes now.</summary>
    internal IkGoal limb { get; private set; }

    internal bool isStriking => isActive && Time.Now < begun + Seconds;

    internal bool isActive => Owner.playerCameraManager?.firstPersonActive ?? false;

    private Transform eye => Owner.playerCameraManager!.mainCameraTransform!;

    /// <summary>Out and back again.</summary>
    internal Vector3 place
    {
        get
        {
            float part = Time.Since(begun) / Seconds, stretch = MathF.Sin(Maths.Clamp01(part) * MathF.PI);
            float side = limb is IkGoal.LeftHand or IkGoal.LeftFoot ? -0.22f : 0.22f;
            float height = isKick ? -0.6f + (0.36f * stretch) : -0.16f;
            return eye.ToWorldPoint(new Vector3(side * (1f - (0.6f * stretch)), height, 0.3f + (0.45f * stretch)));
        }
    }

    /// <summary>A kick shows its sole to whom it hits.</summary>
    internal Quaternion rotation => eye.Rotation * Rotation.Euler(isKick ? -70f : 0f, 0f, 0f);

    private bool isKick => limb is IkGoal.LeftFoot or IkGoal.RightFoot;

    internal void begin(bool kicks)
    {
        bool isLeft = limb is IkGoal.LeftHand or IkGoal.LeftFoot;
        limb = kicks ? (isLeft ? IkGoal.RightFoot : IkGoal.LeftFoot) : isLeft ? IkGoal.RightHand : IkGoal.LeftHand;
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
            if (!hit.Collider.Transform.IsAtOrBelow(Transform) && !(hit.Distance >= nearest?.Distance))
            {
                nearest = hit;
            }
        }

        return nearest;
    }
}
