using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Tarnwick.Engine;

/// <summary>
/// Holds a bone to the one above it: it turns about a twist axis and swings about two others, as far as the limits let it. All angles are
/// in degrees and tell how the connected bone is turned as seen from this one: a shin whose twist axis points right bends from 0 to -80.
/// </summary>
public sealed class CharacterJoint : Joint
{
    /// <summary>Degrees; what may swing less is held like a hinge.</summary>
    private const float Stiff = 0.5f;

    /// <summary>
    /// How much a limit gives way, and the part of what it gave that is taken back in each step. Softer knees bend the wrong way.
    /// </summary>
    private const float Softness = 1e-4f;
    private const float Firmness = 0.5f;

    /// <summary>As seen from this object.</summary>
    public Vector3 TwistAxis
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value) && value != Vector3.Zero, "twist axis");
    } = Vector3.UnitX;

    /// <summary>As seen from this object, across the twist axis. The other swing is about the axis that stands on both.</summary>
    public Vector3 SwingAxis
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value) && value != Vector3.Zero, "swing axis");
    } = Vector3.UnitY;

    public float LowestTwist
    {
        get;
        set => Change(ref field, value, value is >= -180f and <= 180f, "lowest twist");
    } = -20f;

    public float HighestTwist
    {
        get;
        set => Change(ref field, value, value is >= -180f and <= 180f, "highest twist");
    } = 70f;

    /// <summary>To either side, about the swing axis.</summary>
    public float Swing
    {
        get;
        set => Change(ref field, value, value is >= 0f and <= 180f, "swing");
    } = 40f;

    /// <summary>To either side, about the third axis.</summary>
    public float OtherSwing
    {
        get;
        set => Change(ref field, value, value is >= 0f and <= 180f, "other swing");
    }

    private protected override void Make(Vector3 anchor, Quaternion rotation)
    {
        Add<BallSocket>().Initialize(anchor);
        Vector3 twist = Vector3.Transform(TwistAxis, rotation).Normalized();
        Vector3 third = Vector3.Cross(twist, Vector3.Transform(SwingAxis, rotation)).Normalized();
        if (third == Vector3.Zero)
        {
            third = Vector3.Cross(twist, MathF.Abs(twist.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX).Normalized();
        }

        AngularLimit limit = AngularLimit.FromDegree(-HighestTwist, -LowestTwist);
        if (Swing < Stiff && OtherSwing < Stiff)
        {
            HingeAngle hinge = Add<HingeAngle>();
            hinge.Initialize(twist, limit);
            (hinge.LimitSoftness, hinge.LimitBias) = (Softness, Firmness);
            return;
        }

        TwistAngle turn = Add<TwistAngle>();
        turn.Initialize(twist, twist, limit);
        (turn.Softness, turn.Bias) = (Softness, Firmness);
        Fence(third, twist, Swing);
        Fence(Vector3.Cross(third, twist), twist, OtherSwing);
    }

    /// <summary>Keeps the twist axis within so many degrees of the plane that stands on <paramref name="side"/>.</summary>
    private void Fence(Vector3 side, Vector3 twist, float degrees)
    {
        if (degrees < 90f)
        {
            ConeLimit fence = Add<ConeLimit>();
            fence.Initialize(side, twist, AngularLimit.FromDegree(90f - degrees, 90f + degrees));
            (fence.Softness, fence.Bias) = (Softness, Firmness);
        }
    }
}
