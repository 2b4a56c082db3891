using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>What is kept of a contact until its colliders can be told.</summary>
internal struct ContactNotice
{
    public Collider One;
    public Collider Other;
    public bool IsEnd;

    /// <summary>The shapes that met.</summary>
    public ArbiterKey Pair;

    /// <summary>From the one toward the other.</summary>
    public Vector3 Normal;
    public Vector3 VelocityOfOne;
    public Vector3 VelocityOfOther;
    public Vector3 RelativeVelocity;
    public ContactPoints Points;

    /// <summary>
    /// The simulation tells of contacts in the order in which its threads came to them, and whoever breaks at the first is no longer hit by
    /// the second. The same game shall go the same way each time.
    /// </summary>
    public static int Compare(ContactNotice one, ContactNotice other)
    {
        int order = one.Pair.Key1.CompareTo(other.Pair.Key1);
        order = order != 0 ? order : one.Pair.Key2.CompareTo(other.Pair.Key2);
        return order != 0 ? order : one.IsEnd.CompareTo(other.IsEnd);
    }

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
