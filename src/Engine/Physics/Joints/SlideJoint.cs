using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Tarnwick.Engine;

/// <summary>Lets a body slide along one axis between two stops, without turning; a spring may draw it to its place.</summary>
public sealed class SlideJoint : Joint
{
    private LinearAxisServo? servo;

    /// <summary>As seen from this object at rest.</summary>
    public Vector3 Axis
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value) && value != Vector3.Zero, "axis");
    } = Vector3.UnitY;

    /// <summary>Metres along the axis, from its rest.</summary>
    public float LowestPlace
    {
        get;
        set => Change(ref field, value, !float.IsNaN(value), "lowest place");
    } = float.NegativeInfinity;

    public float HighestPlace
    {
        get;
        set => Change(ref field, value, !float.IsNaN(value), "highest place");
    } = float.PositiveInfinity;

    /// <summary>Newtons for each metre away from <see cref="SpringPlace"/>; 0 is no spring.</summary>
    public float Spring
    {
        get;
        set => Change(ref field, value, value is >= 0f and < float.PositiveInfinity, "spring");
    }

    /// <summary>Newtons against each metre a second, while there is a spring.</summary>
    public float SpringDamping
    {
        get;
        set => Change(ref field, value, value is >= 0f and < float.PositiveInfinity, "spring damping");
    }

    /// <summary>Metres along the axis, from its rest.</summary>
    public float SpringPlace
    {
        get;
        set => Change(ref field, value, float.IsFinite(value), "spring place");
    }

    private protected override bool HasSocket => false;

    private protected override void Make(Vector3 anchor, Quaternion rotation)
    {
        Vector3 axis = Vector3.Transform(Axis, rotation).Normalized();
        Add<PointOnLine>().Initialize(axis, anchor, anchor, new LinearLimit(LowestPlace, HighestPlace));
        Add<FixedAngle>().Initialize();
        if (Spring > 0f)
        {
            servo = Add<LinearAxisServo>();
            servo.Initialize(axis, anchor, anchor, SpringPlace);
            servo.MaximumForce = float.PositiveInfinity;
            StepChanged();
        }
    }

    /// <summary>As soft as a spring of this strength is for steps of this length.</summary>
    internal override void StepChanged()
    {
        if (servo is { IsValid: true })
        {
            float pull = Spring * Time.StepLength;
            servo.Softness = 1f / (pull + SpringDamping);
            servo.Bias = pull / (pull + SpringDamping);
        }
    }
}
