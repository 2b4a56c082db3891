/*
 * Takes six planes out of a matrix that leads into clip space and tests boxes against one plane at
 * a time, so a box just beyond a corner of the view can still pass.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The space that a view shows, by the planes around it.</summary>
public readonly struct Frustum
{
    private readonly Vector4 left, right, bottom, top, near, far;

    public Frustum(in Matrix4x4 m)
    {
        // Points multiply from the left, so each column gives one clip coordinate. Inside means -w
        // <= x, y, z <= w; the left plane is w + x >= 0.
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    /// <summary>False only for a box that is surely out of sight.</summary>
    public bool MaySee(in Bounds box)
    {
        var centre = new Vector4(box.Centre, 1f);
        // W is 0 so that a plane's offset counts only once, with the centre.
        var extents = new Vector4(box.Extents, 0f);
        return Reaches(left, centre, extents) && Reaches(right, centre, extents) && Reaches(near, centre, extents)
            && Reaches(bottom, centre, extents) && Reaches(top, centre, extents) && Reaches(far, centre, extents);
    }

    /// <summary>
    /// Tests the box's furthest corner along the plane's normal: plane (1, 0, 0, 1), centre x -1.5
    /// and extent 0.6 give -0.5 + 0.6 = 0.1, which reaches. Only the sign matters, so planes need
    /// no unit length.
    /// </summary>
    private static bool Reaches(Vector4 plane, Vector4 centre, Vector4 extents) =>
        Vector4.Dot(plane, centre) + Vector4.Dot(Vector4.Abs(plane), extents) >= 0f;
}
