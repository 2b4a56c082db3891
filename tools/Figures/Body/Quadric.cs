/*
 * Adds up weighted squared distances to planes as the ten distinct entries of a symmetric 4x4
 * matrix. The size stays fixed however many planes go in, and adding two sums joins their planes.
 * From the sum, At gives the cost of a point and Lowest the point where that cost is least.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Sum of squared distances to planes.</summary>
internal struct Quadric
{
    private double xx, xy, xz, xw, yy, yz, yw, zz, zw, ww;

    public void Add(Vector3 normal, Vector3 point, float weight)
    {
        // The plane is normal · p + w = 0, so the normal must have length 1 for the result to be a
        // distance.
        double w = -Vector3.Dot(normal, point);
        xx += weight * normal.X * normal.X;
        xy += weight * normal.X * normal.Y;
        xz += weight * normal.X * normal.Z;
        xw += weight * normal.X * w;
        yy += weight * normal.Y * normal.Y;
        yz += weight * normal.Y * normal.Z;
        yw += weight * normal.Y * w;
        zz += weight * normal.Z * normal.Z;
        zw += weight * normal.Z * w;
        ww += weight * w * w;
    }

    public void Add(in Quadric q)
    {
        (xx, xy, xz, xw, yy) = (xx + q.xx, xy + q.xy, xz + q.xz, xw + q.xw, yy + q.yy);
        (yz, yw, zz, zw, ww) = (yz + q.yz, yw + q.yw, zz + q.zz, zw + q.zw, ww + q.ww);
    }

    public readonly float At(Vector3 p) => (float)Math.Max(0,
        (xx * p.X * p.X) + (yy * p.Y * p.Y) + (zz * p.Z * p.Z) + ww
        + (2 * ((xy * p.X * p.Y) + (xz * p.X * p.Z) + (yz * p.Y * p.Z) + (xw * p.X) + (yw * p.Y) + (zw * p.Z))));

    /// <summary>The best point, or the fallback where the planes leave it open.</summary>
    public readonly Vector3 Lowest(Vector3 fallback)
    {
        double a = (yy * zz) - (yz * yz), b = (xz * yz) - (xy * zz), c = (xy * yz) - (xz * yy);
        double determinant = (xx * a) + (xy * b) + (xz * c);
        // The determinant grows as the cube of the weights, and so does this limit. Three
        // perpendicular planes of weight 1 give 1 against 0.027 and are solved; parallel planes
        // give 0 and take the fallback.
        if (Math.Abs(determinant) < 1e-3 * Math.Pow(xx + yy + zz, 3))
        {
            return fallback;
        }

        double e = (xx * zz) - (xz * xz), f = (xy * xz) - (xx * yz), g = (xx * yy) - (xy * xy);
        return new Vector3(
            (float)(-((a * xw) + (b * yw) + (c * zw)) / determinant),
            (float)(-((b * xw) + (e * yw) + (f * zw)) / determinant),
            (float)(-((c * xw) + (f * yw) + (g * zw)) / determinant));
    }
}
