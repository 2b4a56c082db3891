using System.Numerics;

namespace Tarnwick.Engine;

public sealed class SphereCollider : Collider
{
    public Vector3 Centre { get; set; }

    public float Radius { get; set; } = 0.5f;
}
