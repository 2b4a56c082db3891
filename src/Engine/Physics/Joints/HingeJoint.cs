using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Tarnwick.Engine;

/// <summary>Lets a body turn about one axis only. An object that has one is a door to those who grab it.</summary>
public sealed class HingeJoint : Joint
{
    /// <summary>As seen from this object.</summary>
    public Vector3 Axis
    {
        get;
        set => Change(ref field, value, Maths.IsFinite(value) && value != Vector3.Zero, "axis");
    } = Vector3.UnitY;

    /// <summary>In degrees from its rest. A full turn or more between the two limits lets it spin.</summary>
    public float LowestAngle
    {
        get;
        set => Change(ref field, value, float.IsFinite(value), "lowest angle");
    } = -180f;

    public float HighestAngle
    {
        get;
        set => Change(ref field, value, float.IsFinite(value), "highest angle");
    } = 180f;

    private protected override void Make(Vector3 anchor, Quaternion rotation)
    {
        Add<BallSocket>().Initialize(anchor);
        Add<HingeAngle>().Initialize(
            Vector3.Transform(Axis, rotation),
            HighestAngle - LowestAngle >= 360f ? AngularLimit.Full : AngularLimit.FromDegree(LowestAngle, HighestAngle));
    }
}
