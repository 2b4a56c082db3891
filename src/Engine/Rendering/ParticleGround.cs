using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What clouds rest on: a landscape with its ups and downs, or else a level face. Nothing, unless it was looked for.</summary>
internal readonly struct ParticleGround
{
    /// <summary>So far below the place where particles begin, the ground still matters to them.</summary>
    private const float Reach = 3f;

    /// <summary>An impact lies in the very surface.</summary>
    private const float Above = 0.2f;

    private readonly Landscape? land;
    private readonly Plane face;

    private ParticleGround(in RayHit hit)
    {
        land = Landscape.Of(hit.Object);
        face = new Plane(hit.Normal, -Vector3.Dot(hit.Normal, hit.Point));
    }

    /// <summary>What lies or stands about, such as a bursting barrel, is no ground.</summary>
    public static ParticleGround Below(Vector3 place, Vector3 up, PhysicsWorld physics)
    {
        Vector3 above = place + (up * Above);
        bool isThere = physics.Look(above, -up, out RayHit hit, Reach)
            && (hit.Body == null || physics.LookPast(hit.Transform, above, -up, out hit, Reach));
        return isThere ? new ParticleGround(hit) : default;
    }

    /// <summary>Raises the middle of a cloud until so much of it has room below.</summary>
    public void Lift(ref Vector3 middle, float room)
    {
        if (face.Normal == Vector3.Zero)
        {
            return;
        }

        if (land == null || !land.FindHeight(middle, out float height, out Vector3 normal))
        {
            (height, normal) = (Plane.DotCoordinate(face, middle), face.Normal);
        }

        middle += normal * MathF.Max(room - height, 0f);
    }
}
