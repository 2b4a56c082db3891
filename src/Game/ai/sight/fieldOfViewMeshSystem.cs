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

    /// <summary>
    /// Who looks there: the fan takes the alert colour when he sees somebody, and is gone while he attacks, or lies dead or asleep.
    /// </summary>
    [Partner] public findObjectivesSystem? watcher { get; set; }

    /// <summary>Above the ground, so that its small bumps don't show through.</summary>
    private const float Lift = 0.12f;

    /// <summary>Seconds after which a guard who stands still looks anew: a door may have opened before him.</summary>
    private const float Glance = 0.1f;

    /// <summary>The cosine of the steepest slope that counts as ground, and over which it goes on.</summary>
    private const float Steepest = 0.45f;

    /// <summary>How well a piece follows the ground at one of its corners, as a cosine, where it fades out and where it is whole.</summary>
    private const float Loose = 0.85f, Tight = 0.95f;

    /// <summary>How often it bends upwards on its way out, as at the foot of a hill.</summary>
    private const int MostBends = 3;

    /// <summary>On the ground it is bright at this part of the way out, and faint before and behind that.</summary>
    private const float Rim = 0.9f, Faint = 0.3f;

    /// <summary>Seconds for which it tells that he saw somebody. Then he comes, and it would only cover the ground of the fight.</summary>
    private const float AlarmLasts = 1.5f;

    /// <summary>Metres, and about as much of a turn, by which he stirs and still stands.</summary>
    private const float Quiver = 0.001f;

    private readonly Mesh viewMesh = new() { Name = "View Mesh" };

    /// <summary>The latest look's way out over the ground: how far from the middle it bends, and how high above that it is there.</summary>
    private readonly Vector2[] way = new Vector2[MostBends + 2];
    private int wayLength;
    private Vector3 up = Vector3.UnitY;
    private Quaternion level = Quaternion.Identity;

    /// <summary>The face of the ground below the middle, and how high that is above it.</summary>
    private (Vector3 Normal, float Distance) feet;
    private Vector3[] vertices = [];
    private Vector3[] normals = [];
    private Colour[] colours = [];
    private int[] triangles = [];
    private int vertexCount;
    private double? alarmedAt;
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

    /// <summary>One look along the ground, in degrees from north. It follows a rising slope, and ends at what stands in the way.</summary>
    public viewCastInfo ViewCast(float globalAngle)
    {
        (float sin, float cos) = MathF.SinCos(globalAngle * Maths.DegreesToRadians);
        Vector3 ahead = level.Rotate(new Vector3(sin, 0f, cos)), face = feet.Normal;
        Vector2 place = default;
        for (wayLength = 0; ; place.Y += feet.Distance)
        {
            way[wayLength++] = place;
            float left = viewRadius - place.X, rise = -Vector3.Dot(face, ahead) / Vector3.Dot(face, up);
            float slant = MathF.Sqrt(1f + (rise * rise));
            RayHit hit = default;
            bool isBlocked = useObstacleRaycast
                && Physics.Look(onWay(ahead, place), (ahead + (up * rise)) / slant, out hit, left * slant, obstacleMask);
            float length = isBlocked ? hit.Distance / slant : left;
            place += new Vector2(length, length * rise);
            if (!isBlocked || !liesOnGround || wayLength > MostBends || Vector3.Dot(hit.Normal, up) < Steepest)
            {
                way[wayLength++] = place;
                return new viewCastInfo(isBlocked, onWay(ahead, place), place.X, globalAngle);
            }

            face = hit.Normal;
        }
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

        if (!watcher.onSpotted && alarmedAt != null)
        {
            setRegularColor();
        }

        alarmedAt = watcher.onSpotted ? alarmedAt ?? Time.Now : null;
        float left = alarmedAt is { } start ? 1f - ((float)(Time.Now - start) / AlarmLasts) : 1f;
        mainMeshRenderer.Enabled = watcher.IsRunning && !watcher.paused && left > 0f;
        if (watcher.onSpotted)
        {
            setMaterialColor(alertColor with { A = alertColor.A * MathF.Max(left, 0f) });
        }
    }

    protected override void OnAfterFrame()
    {
        if (!fieldOfViewActive || !mainMeshRenderer.IsAlive() || !isInView() || isShownAlready())
        {
            return;
        }

        up = Physics.UpOf(Object);
        level = Rotation.FromTo(Vector3.UnitY, up);
        feet = liesOnGround && Physics.Look(Transform.Position, -up, out RayHit below, viewRadius, obstacleMask)
            && Vector3.Dot(below.Normal, up) > Steepest ? (below.Normal, below.Distance) : (up, 0f);
        Vector3 ahead = level.Inverse().Rotate(Transform.Forward);
        float middle = MathF.Atan2(ahead.X, ahead.Z) * Maths.RadiansToDegrees;
        int stepCount = Math.Max(1, (int)MathF.Round(viewAngle * meshResolution));
        vertexCount = 0;
        append(Transform.Position, 0f);
        viewCastInfo old = default;
        for (int i = 0; i <= stepCount; i++)
        {
            viewCastInfo seen = ViewCast(middle + (viewAngle * (((float)i / stepCount) - 0.5f)));
            if (i > 0 && isEdgeBetween(old, seen))
            {
                edgeInfo edge = FindEdge(old, seen);
                add(edge.pointA);
                add(edge.pointB);
                seen = ViewCast(seen.angle);
            }

            add(seen.point);
            old = seen;
        }

        if (liesOnGround)
        {
            // Towards both sides it fades, too.
            colours.AsSpan(1, cornersInLine).Fill(Colour.Clear);
            colours.AsSpan(vertexCount - cornersInLine, cornersInLine).Fill(Colour.Clear);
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

    private Vector3 onWay(Vector3 ahead, Vector2 place) => Transform.Position + (ahead * place.X) + (up * place.Y);

    /// <summary>How high the latest look went, at a distance from the middle.</summary>
    private float heightAt(float distance)
    {
        int next = 1;
        while (next < wayLength - 1 && way[next].X < distance)
        {
            next++;
        }

        Vector2 from = way[next - 1], step = way[next] - from;
        return from.Y + (step.Y * (distance - from.X) / MathF.Max(step.X, 0.01f));
    }

    /// <summary>A line of corners from the middle to where a look ends, along the way of the latest one.</summary>
    private void add(Vector3? point)
    {
        if (point is not { } place)
        {
            return;
        }

        // On the ground it ends just before the wall it met, where there is still ground below, and all lines have their corners at the
        // same distances, so that no two differ in height.
        Vector3 away = place - Transform.Position;
        away -= up * Vector3.Dot(away, up);
        float length = away.Length() + (liesOnGround ? -Lift : maskCutawayDst);
        Vector3 ahead = away.Normalized();
        for (int i = 1; i <= cornersInLine; i++)
        {
            float distance = i == cornersInLine ? length : MathF.Min(length, viewRadius * i / cornersInLine);
            append(onWay(ahead, new Vector2(distance, heightAt(distance))), distance);
        }
    }

    private void append(Vector3 corner, float distance)
    {
        if (vertexCount == vertices.Length)
        {
            Array.Resize(ref vertices, 1 + (cornersInLine * Math.Max(64, vertexCount / cornersInLine * 2)));
            Array.Resize(ref normals, vertices.Length);
            Array.Resize(ref colours, vertices.Length);
        }

        Vector3 normal = up;
        if (liesOnGround && Physics.Look(corner, -up, out RayHit below, viewRadius, obstacleMask))
        {
            (corner, normal) = (below.Point + (up * Lift), below.Normal);
        }

        float share = distance / viewRadius;
        float strength = !liesOnGround ? 1f : share > Rim ? (1f - share) / (1f - Rim) : Faint + ((1f - Faint) * MathF.Pow(share / Rim, 4f));
        colours[vertexCount] = Colour.White with { A = strength };
        normals[vertexCount] = Transform.ToLocalDirection(normal);
        vertices[vertexCount++] = Transform.ToLocalPoint(corner);
    }

    /// <summary>The arrays only ever grow; what is left over of them collapses into the last line.</summary>
    private void show()
    {
        for (int i = vertexCount; i < vertices.Length; i++)
        {
            (vertices[i], normals[i], colours[i]) = (vertices[i - cornersInLine], normals[i - cornersInLine], colours[i - cornersInLine]);
        }

        if (viewMesh.Vertices != vertices)
        {
            (viewMesh.Vertices, viewMesh.Normals, viewMesh.Colours) = (vertices, normals, colours);
            triangles = trianglesBetweenLines();
            viewMesh.Triangles = [.. triangles];
        }

        triangles.CopyTo(viewMesh.Triangles, 0);
        if (liesOnGround)
        {
            leaveLooseOut();
        }

        viewMesh.MeasureBounds();
        viewMesh.MarkChanged();
    }

    /// <summary>Pieces that hang from a wall or a rail would hide more than they show. Towards them it fades.</summary>
    private void leaveLooseOut()
    {
        for (int i = 0; i < triangles.Length; i += 3)
        {
            ReadOnlySpan<int> corners = triangles.AsSpan(i, 3);
            Vector3 first = vertices[corners[0]];
            Vector3 face = Vector3.Cross(vertices[corners[1]] - first, vertices[corners[2]] - first).Normalized();
            float follows = 0f;
            foreach (int corner in corners)
            {
                follows = MathF.Max(follows, MathF.Abs(Vector3.Dot(face, normals[corner])));
            }

            if (face != Vector3.Zero && follows < Tight)
            {
                float left = MathF.Max(0f, (follows - Loose) / (Tight - Loose));
                foreach (int corner in corners)
                {
                    colours[corner] = colours[corner] with { A = MathF.Min(colours[corner].A, left) };
                }

                if (left == 0f)
                {
                    Array.Clear(viewMesh.Triangles, i, 3);
                }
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
