namespace Tarnwick.Engine;

/// <summary>Along which of its object's axes a capsule lies.</summary>
public enum CapsuleDirection
{
    X,
    Y,
    Z,
}
