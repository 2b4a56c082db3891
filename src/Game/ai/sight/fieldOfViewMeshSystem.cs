namespace Tarnwick.Game;

/// <summary>
/// Shows where somebody looks: a flat fan, cut where something stands in the way. It lies level, whichever way its object tilts.
/// </summary>
public sealed class fieldOfViewMeshSystem : Component
{
    public Colour originalColor = Colour.White;
    public Colour alertColor = new(1f, 0f, 0f);
    public float viewRadius;

    /// <summary>From side to side, in degrees.</summary>
    public float viewAngle;
    public LayerMask obstacleMask;

    /// <summary>Rays for each degree.</summary>
    public float meshResolution;

    /// <summary>How often the search for the exact edge of an obstacle halves what is left.</summary>
    public int edgeResolveIterations;

    /// <summary>Two obstacles whose distances differ by more are told apart.</summary>
    public float edgeDstThreshold;

    /// <summary>The fan reaches this far into obstacles.</summary>
    public float maskCutawayDst = 0.1f;
    public bool useObstacleRaycast;
    public bool fieldOfViewActive = true;

    /// <summary>Shows the fan; that of the same object unless set.</summary>
    public MeshRenderer? mainMeshRenderer;

    private readonly Mesh viewMesh = new() { Name = "View Mesh" };
    private Vector3[] vertices = [];
    private int vertexCount;

    public void setActiveState(bool state)
    {
        if (fieldOfViewActive)
        {
            Object.SetActive(state);
        }
    }

    public void setRegularColor() => setMaterialColor(originalColor);

    public void setAlertColor() => setMaterialColor(alertColor);

    public void setMaterialColor(Colour newColor)
    {
        if (mainMeshRenderer.IsAlive())
        {
            mainMeshRenderer.Material.Colour = newColor;
        }
    }

    /// <summary>Whoever stands on a wall looks along that.</summary>
    private Quaternion ground => Rotation.FromTo(Vector3.UnitY, Physics.UpOf(Object));

    /// <summary>One look along the ground, in degrees from north.</summary>
    public viewCastInfo ViewCast(float globalAngle)
    {
        (float sin, float cos) = MathF.SinCos(globalAngle * Maths.DegreesToRadians);
        Vector3 direction = ground.Rotate(new Vector3(sin, 0f, cos));
        return useObstacleRaycast && Physics.Look(Transform.Position, direction, out RayHit hit, viewRadius, obstacleMask)
            ? new viewCastInfo(true, hit.Point, hit.Distance, globalAngle)
            : new viewCastInfo(false, Transform.Position + (direction * viewRadius), viewRadius, globalAngle);
    }

    /// <summary>The last point on either side of an obstacle's edge that lies between two looks; none without iterations.</summary>
    public edgeInfo FindEdge(viewCastInfo minViewCast, viewCastInfo maxViewCast)
    {
        Vector3? near = null, far = null;
        float min = minViewCast.angle, max = maxViewCast.angle;
        for (int i = 0; i < edgeResolveIterations; i++)
        {
            viewCastInfo middle = ViewCast((min + max) * 0.5f);
            if (isEdgeBetween(minViewCast, middle))
            {
                (max, far) = (middle.angle, middle.point);
            }
            else
            {
                (min, near) = (middle.angle, middle.point);
            }
        }

        return new edgeInfo(near, far);
    }

    protected override void OnStart()
    {
        mainMeshRenderer = mainMeshRenderer.OrNull() ?? Get<MeshRenderer>();
        if (fieldOfViewActive && mainMeshRenderer.IsAlive())
        {
            mainMeshRenderer.Mesh = viewMesh;
            setRegularColor();
        }
    }

    protected override void OnAfterFrame()
    {
        if (!fieldOfViewActive || !mainMeshRenderer.IsAlive())
        {
            return;
        }

        Vector3 ahead = ground.Inverse().Rotate(Transform.Forward);
        float middle = MathF.Atan2(ahead.X, ahead.Z) * Maths.RadiansToDegrees;
        int stepCount = Math.Max(1, (int)MathF.Round(viewAngle * meshResolution));
        vertexCount = 0;
        add(Transform.Position, 0f);
        viewCastInfo old = default;
        for (int i = 0; i <= stepCount; i++)
        {
            viewCastInfo seen = ViewCast(middle + (viewAngle * (((float)i / stepCount) - 0.5f)));
            if (i > 0 && isEdgeBetween(old, seen))
            {
                edgeInfo edge = FindEdge(old, seen);
                add(edge.pointA);
                add(edge.pointB);
            }

            add(seen.point);
            old = seen;
        }

        show();
    }

    private bool isEdgeBetween(viewCastInfo one, viewCastInfo other) =>
        one.hit != other.hit || (one.hit && MathF.Abs(one.dst - other.dst) > edgeDstThreshold);

    private void add(Vector3? point)
    {
        if (point is { } place)
        {
            add(place, maskCutawayDst);
        }
    }

    private void add(Vector3 place, float ahead)
    {
        if (vertexCount == vertices.Length)
        {
            Array.Resize(ref vertices, Math.Max(64, vertexCount * 2));
        }

        vertices[vertexCount++] = Transform.ToLocalPoint(place) + new Vector3(0f, 0f, ahead);
    }

    /// <summary>The arrays only ever grow; what is left over of them collapses into the last corner.</summary>
    private void show()
    {
        vertices.AsSpan(vertexCount).Fill(vertices[vertexCount - 1]);
        if (viewMesh.Vertices != vertices)
        {
            int[] triangles = new int[(vertices.Length - 2) * 3];
            for (int i = 0; i < vertices.Length - 2; i++)
            {
                (triangles[(i * 3) + 1], triangles[(i * 3) + 2]) = (i + 1, i + 2);
            }

            viewMesh.Vertices = vertices;
            viewMesh.Normals = [.. Enumerable.Repeat(Vector3.UnitY, vertices.Length)];
            viewMesh.Triangles = triangles;
        }

        viewMesh.MeasureBounds();
        viewMesh.MarkChanged();
    }

    /// <param name="hit">Something stands in the way.</param>
    /// <param name="point">Where the look ends.</param>
    /// <param name="dst">How far that is.</param>
    /// <param name="angle">Degrees from north.</param>
    public readonly record struct viewCastInfo(bool hit, Vector3 point, float dst, float angle);

    public readonly record struct edgeInfo(Vector3? pointA, Vector3? pointB);
}
