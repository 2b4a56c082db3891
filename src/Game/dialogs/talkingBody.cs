namespace Tarnwick.Game;

/// <summary>
/// Whoever speaks moves a hand and his head, and who listens nods now and then. A conversation puts it on both and takes it off.
/// </summary>
public sealed class talkingBody : Component
{
    /// <summary>Seconds to begin or end a gesture.</summary>
    private const float Ease = 0.5f;

    private const float NodAngle = 5f;
    private const float ForearmAngle = 62f;
    private const float ElbowAngle = 14f;

    /// <summary>The same close before somebody, whose chest the hand would go into: the elbow stays back, and the hand goes up.</summary>
    private const float CloseForearmAngle = 112f;
    private const float CloseElbowAngle = -22f;
    private const float CloseDistance = 0.7f;
    private const float FreeDistance = 1.1f;

    private Animator? animator;
    private float effort;
    private double began;

    [NotLevelData] public bool speaks;

    /// <summary>Metres to whom it speaks with.</summary>
    internal float distance { get; set; } = FreeDistance;

    protected override void OnStart()
    {
        animator = Get<Animator>();
        began = Time.Now;
    }

    protected override void OnAfterFrame()
    {
        if (!animator.IsAlive())
        {
            return;
        }

        effort = Maths.MoveTowards(effort, speaks ? 1f : 0f, Time.Delta / Ease);
        float time = (float)(Time.Now - began), listening = 1f - effort;

        // Two rhythms that never meet: nobody sees a loop.
        float nod = (effort * MathF.Sin(time * 2.3f) * MathF.Sin(time * 0.9f))
            + (listening * MathF.Max(0f, MathF.Sin(time * 5.5f)) * pulse(time * 0.8f));
        turn(HumanBone.Head, Transform.Right, nod * NodAngle);
        float hand = effort * pulse(time * 1.1f), beat = 1f + (0.18f * MathF.Sin(time * 4.7f));
        float room = Maths.Clamp01((distance - CloseDistance) / (FreeDistance - CloseDistance));
        turn(HumanBone.RightUpperArm, Transform.Right, -hand * Maths.Lerp(CloseElbowAngle, ElbowAngle, room));
        turn(HumanBone.RightLowerArm, Transform.Right, -hand * beat * Maths.Lerp(CloseForearmAngle, ForearmAngle, room));
    }

    /// <summary>Up, for a while, and down again; then a rest.</summary>
    private static float pulse(float time)
    {
        float share = Maths.Clamp01((MathF.Sin(time) * 1.6f) + 0.3f);
        return share * share * (3f - (2f * share));
    }

    private void turn(HumanBone bone, Vector3 axis, float degrees)
    {
        if (degrees != 0f && animator!.Bone(bone) is { } limb)
        {
            limb.Rotation = Rotation.AngleAxis(degrees, axis) * limb.Rotation;
        }
    }
}
