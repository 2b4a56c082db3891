namespace Tarnwick.Game;

/// <summary>
/// Shows where somebody looks: a fan, cut where something stands in the way. It lies level, whichever way its object tilts, or on the
/// ground.
/// </summary>
public sealed class fieldOfViewMeshSystem : Component
{
    public Colour originalColor = Colour.White;
    public Colour alertColor = new(1f, 0f, 0f);
    public float viewRadius;

    /// <summary>From side to side, in degrees.</summary>
    [Within(0, 360)] public float viewAngle;
    public LayerMask obstacleMask;

    /// <summary>Rays for each degree.</summary>
    [Within(0, 20)] public float meshResolution;

    /// <summary>How often the search for the exact edge of an obstacle halves what is left.</summary>
    [Within(0, 100)] public int edgeResolveIterations;

    /// <summary>Two obstacles whose distances differ by more are told apart.</summary>
    public float edgeDstThreshold;

    /// <summary>The fan reaches this far into obstacles.</summary>
    public float maskCutawayDst = 0.1f;
    public bool useObstacleRaycast;

    /// <summary>Lays the fan on the ground below in so many steps from its middle to its rim; with 1 it stays flat.</summary>
    [Within(0, 100)] public int stepsOnGround = 1;
    public bool fieldOfViewActive = true;

    /// <summary>Shows the fan; that of the same object unless set.</summary>
    public MeshRenderer? mainMeshRenderer;

    /// <summary>Who looks there: the fan takes the alert colour with him, and is gone while he lies dead or asleep.</summary>
    [Partner] public findObjectivesSystem? watcher { get; set; }

    /// <summary>Above the ground, so that its small bumps don't show through.</summary>
    private const float Lift = 0.12f;

    /// <summary>Seconds after which a guard who stands still looks anew: a door may have opened before him.</summary>
    private const float Glance = 0.1f;

    /// <summary>The cosine of the steepest slope on which it lies: pieces on walls and rails would hide more than they show.</summary>
    private const float Steepest = 0.8f;

    /// <summary>The part of the way out at which it begins to fade.</summary>
    private const float FadesFrom = 0.35f;

    /// <summary>Metres, and about as much of a turn, by which he stirs and still stands.</summary>
    private const float Quiver = 0.001f;

    private readonly Mesh viewMesh = new() { Name = "View Mesh" };
    private Vector3 up = Vector3.UnitY;
    private Quaternion ground = Quaternion.Identity;
    private Vector3[] vertices = [];
    private Colour[] colours = [];
    private int[] triangles = [];
    private int vertexCount;
    private bool isAlert;
    private (double Time, Vector3 Place, Vector3 Ahead) lastLook;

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

    private bool liesOnGround => stepsOnGround > 1;

    private int cornersInLine => Math.Max(1, stepsOnGround);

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

    protected override void OnFrame()
    {
        if (!fieldOfViewActive || !watcher.IsAlive() || !mainMeshRenderer.IsAlive())
        {
            return;
        }

        mainMeshRenderer.Enabled = watcher.IsRunning && !watcher.paused;
        if (isAlert != watcher.onSpotted)
        {
            isAlert = watcher.onSpotted;
            setMaterialColor(isAlert ? alertColor : originalColor);
        }
    }

    protected override void OnAfterFrame()
    {
        if (!fieldOfViewActive || !mainMeshRenderer.IsAlive() || !isInView() || isShownAlready())
        {
            return;
        }

        up = Physics.UpOf(Object);
        ground = Rotation.FromTo(Vector3.UnitY, upOfGround());
        Vector3 ahead = ground.Inverse().Rotate(Transform.Forward);
        float middle = MathF.Atan2(ahead.X, ahead.Z) * Maths.RadiansToDegrees;
        int stepCount = Math.Max(1, (int)MathF.Round(viewAngle * meshResolution));
        vertexCount = 0;
        append(onGround(Vector3.Zero));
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

    private bool isInView()
    {
        var reach = new Vector3(viewRadius);
        return Scene.Rendering.IsInView(new Bounds(Transform.Position - reach, Transform.Position + reach), Object.Layer);
    }

    /// <summary>Hundreds of rays lay one fan on the ground.</summary>
    private bool isShownAlready()
    {
        Vector3 place = Transform.Position, ahead = Transform.Forward;
        if (watcher.IsAlive() && Time.Now < lastLook.Time + Glance
            && Vector3.Distance(place, lastLook.Place) < Quiver && Vector3.Distance(ahead, lastLook.Ahead) < Quiver)
        {
            return true;
        }

        lastLook = (Time.Now, place, ahead);
        return false;
    }

    private bool isEdgeBetween(viewCastInfo one, viewCastInfo other) =>
        one.hit != other.hit || (one.hit && MathF.Abs(one.dst - other.dst) > edgeDstThreshold);

    /// <summary>Whoever stands on a wall looks along that, and whoever stands on a slope along the slope.</summary>
    private Vector3 upOfGround() =>
        liesOnGround && Physics.Look(Transform.Position, -up, out RayHit below, viewRadius, obstacleMask) ? below.Normal : up;

    /// <summary>A line of corners from the middle to where a look ends.</summary>
    private void add(Vector3? point)
    {
        if (point is not { } place)
        {
            return;
        }

        // Along the look: lines that bend aside would cross their neighbours. On the ground it ends just before the slope or wall it met,
        // where there is still ground below, and all lines have their corners at the same distances, so that no two differ in height.
        Vector3 end = Transform.ToLocalPoint(place), direction = end.Normalized();
        float length = end.Length() + (liesOnGround ? -Lift : maskCutawayDst);
        for (int i = 1; i <= cornersInLine; i++)
        {
            append(onGround(direction * (i == cornersInLine ? length : MathF.Min(length, viewRadius * i / cornersInLine))));
        }
    }

    private Vector3 onGround(Vector3 corner) =>
        liesOnGround && Physics.Look(Transform.ToWorldPoint(corner), -up, out RayHit below, viewRadius, obstacleMask)
            ? Transform.ToLocalPoint(below.Point + (up * Lift))
            : corner;

    private void append(Vector3 corner)
    {
        if (vertexCount == vertices.Length)
        {
            Array.Resize(ref vertices, 1 + (cornersInLine * Math.Max(64, vertexCount / cornersInLine * 2)));
            Array.Resize(ref colours, vertices.Length);
        }

        float faded = liesOnGround ? Math.Clamp(((corner.Length() / viewRadius) - FadesFrom) / (1f - FadesFrom), 0f, 1f) : 0f;
        colours[vertexCount] = Colour.White with { A = 1f - faded };
        vertices[vertexCount++] = corner;
    }

    /// <summary>The arrays only ever grow; what is left over of them collapses into the last line.</summary>
    private void show()
    {
        for (int i = vertexCount; i < vertices.Length; i++)
        {
            (vertices[i], colours[i]) = (vertices[i - cornersInLine], colours[i - cornersInLine]);
        }

        if (viewMesh.Vertices != vertices)
        {
            (viewMesh.Vertices, viewMesh.Colours) = (vertices, colours);
            viewMesh.Normals = [.. Enumerable.Repeat(Vector3.UnitY, vertices.Length)];
            triangles = trianglesBetweenLines();
            viewMesh.Triangles = [.. triangles];
        }

        triangles.CopyTo(viewMesh.Triangles, 0);
        if (liesOnGround)
        {
            leaveSteepOut();
        }

        viewMesh.MeasureBounds();
        viewMesh.MarkChanged();
    }

    private void leaveSteepOut()
    {
        Vector3 flat = Transform.ToLocalDirection(ground.Rotate(Vector3.UnitY));
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector3 corner = vertices[triangles[i]];
            Vector3 normal = Vector3.Cross(vertices[triangles[i + 1]] - corner, vertices[triangles[i + 2]] - corner);
            if (MathF.Abs(Vector3.Dot(normal, flat)) < Steepest * normal.Length())
            {
                Array.Clear(viewMesh.Triangles, i, 3);
            }
        }
    }

    private int[] trianglesBetweenLines()
    {
        List<int> corners = [];
        for (int first = 1; first + cornersInLine < vertices.Length; first += cornersInLine)
        {
            int second = first + cornersInLine;
            corners.AddRange([0, first, second]);
            for (int i = 0; i < cornersInLine - 1; i++)
            {
                corners.AddRange([first + i, first + i + 1, second + i + 1, first + i, second + i + 1, second + i]);
            }
        }

        return [.. corners];
    }

    /// <param name="hit">Something stands in the way.</param>
    /// <param name="point">Where the look ends.</param>
    /// <param name="dst">How far that is.</param>
    /// <param name="angle">Degrees from north.</param>
    public readonly record struct viewCastInfo(bool hit, Vector3 point, float dst, float angle);

    public readonly record struct edgeInfo(Vector3? pointA, Vector3? pointB);
}
