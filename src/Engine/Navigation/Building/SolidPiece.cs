using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A solid thing as it stood when the level began.</summary>
/// <param name="Size">Stretches the mesh before the object's own scale does.</param>
/// <param name="Area">The area of what is flat enough on it, or <see cref="Forbidden"/>.</param>
internal readonly record struct SolidPiece(Mesh Mesh, Vector3 Size, Vector3 Centre, RigidPose Pose, Vector3 Scale, sbyte Area)
{
    public const sbyte Forbidden = -1;

    public Vector3 ToWorld(Vector3 corner) => Pose.ToWorld(((corner * Size) + Centre) * Scale);
}
