using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Tarnwick.Engine;

/// <summary>Holds a body to another as if the two were one.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Make(Vector3 anchor, Quaternion rotation)
    {
        Add<BallSocket>().Initialize(anchor);
        Add<FixedAngle>().Initialize();
    }
}
