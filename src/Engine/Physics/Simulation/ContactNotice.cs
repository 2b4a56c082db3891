using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What is kept of a contact until its colliders can be told.</summary>
internal struct ContactNotice
{
    public Collider One;
    public Collider Other;
    public bool IsEnd;

    /// <summary>Only the other one hears of it.</summary>
    public bool IsOneSided;

    /// <summary>From the one toward the other.</summary>
    public Vector3 Normal;
    public Vector3 VelocityOfOne;
    public Vector3 VelocityOfOther;
    public Vector3 RelativeVelocity;
    public ContactPoints Points;

    public readonly void Fill(Collision collision, Collider receiver)
    {
        bool isOne = receiver == One;
        collision.Collider = isOne ? Other : One;
        collision.OwnCollider = receiver;
        collision.Normal = isOne ? -Normal : Normal;
        collision.RelativeVelocity = isOne ? RelativeVelocity : -RelativeVelocity;
        collision.OwnVelocity = isOne ? VelocityOfOne : VelocityOfOther;
        Points.CopyTo(collision.PointList);
    }
}
