/*
 * Copies a transform's local position and rotation into a value, and blends two such values.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Where a mover stands, as its parent sees it.</summary>
internal readonly record struct MoverPose(Vector3 Position, Quaternion Rotation)
{
    public static MoverPose Of(Transform transform) => new(transform.LocalPosition, transform.LocalRotation);

    /// <summary>
    /// Slerp takes the shorter arc: a turn of 270 degrees blends as 90 the other way.
    /// </summary>
    public static MoverPose Lerp(in MoverPose from, in MoverPose to, float factor) =>
        new(Vector3.Lerp(from.Position, to.Position, factor), Quaternion.Slerp(from.Rotation, to.Rotation, factor));
}
