using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What is kept of a contact until its colliders can be told.</summary>
internal struct ContactNotice
{
    public Collider One;
    public Collider Other;
    public bool IsEnd;

    /// <summary>From the one toward the other.</summary>
    public Vector3 Normal;
    public Vector3 VelocityOfOne;
    public Vector3 VelocityOfOther;
    public Vector3 RelativeVelocity;
    public Vector3[] Points;

    public readonly Collision SeenBy(Collider receiver)
    {
        bool isOne = receiver == One;
        return new Collision
        {
            Collider = isOne ? Other : One,
            OwnCollider = receiver,
            Points = Points,
            Normal = isOne ? -Normal : Normal,
            RelativeVelocity = isOne ? RelativeVelocity : -RelativeVelocity,
            OwnVelocity = isOne ? VelocityOfOne : VelocityOfOther,
        };
    }
}
