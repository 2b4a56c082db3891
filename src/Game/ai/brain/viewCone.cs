namespace Tarnwick.Game;

/// <summary>A trigger in the shape of what somebody sees: a fan that opens along the object's forward direction.</summary>
public sealed class viewCone : Component
{
    private const int Steps = 6;

    /// <summary>From side to side, in degrees, up to 170.</summary>
    public float angle = 90f;
    public float reach = 12f;

    /// <summary>At its far end.</summary>
    public float height = 4f;

    protected override void OnCreate()
    {
        List<Vector3> corners = [Vector3.Zero];
        for (int i = 0; i <= Steps; i++)
        {
            (float sin, float cos) = MathF.SinCos(((i / (float)Steps) - 0.5f) * MathF.Min(angle, 170f) * Maths.DegreesToRadians);
            corners.Add(new Vector3(sin * reach, height * 0.5f, cos * reach));
            corners.Add(new Vector3(sin * reach, height * -0.5f, cos * reach));
        }

        Object.GetOrAdd<MeshCollider>().IsTrigger = true;
        Get<MeshCollider>()!.Mesh = new Mesh { Name = nameof(viewCone), Vertices = [.. corners], Triangles = [0, 1, 2] };
    }
}
