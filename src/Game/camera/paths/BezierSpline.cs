namespace Tarnwick.Game;

/// <summary>
/// A chain of curves in its object's own space. Each third point is a joint that the way goes through; between two joints stand their
/// handles, which bend it. One curve has four points, each further one three more.
/// </summary>
public sealed partial class BezierSpline : Component
{
    public List<Vector3> points = [];

    /// <summary>One for each joint.</summary>
    public List<BezierControlPointMode> modes = [];
    public bool loop;

    /// <summary>One for each curve.</summary>
    public List<Transform> lookDirectionList = [];

    [NotLevelData]
    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (value)
            {
                modes[^1] = modes[0];
                SetControlPoint(0, points[0]);
            }
        }
    }

    public int ControlPointCount => points.Count;

    public int CurveCount => (points.Count - 1) / 3;

    public Vector3 GetControlPoint(int index) => points[index];

    /// <summary>Of the joint that the point belongs to.</summary>
    public BezierControlPointMode GetControlPointMode(int index) => modes[(index + 1) / 3];

    /// <summary>The place in the world at a part of the way, from 0 to 1.</summary>
    public Vector3 GetPoint(float t)
    {
        (int first, float part) = Find(t);
        return Transform.ToWorldPoint(GetPoint(points[first], points[first + 1], points[first + 2], points[first + 3], part));
    }

    /// <summary>Where the way leads, the farther the faster it goes there.</summary>
    public Vector3 GetVelocity(float t)
    {
        (int first, float part) = Find(t);
        return Transform.ToWorldPoint(GetFirstDerivative(points[first], points[first + 1], points[first + 2], points[first + 3], part))
            - Transform.Position;
    }

    public Vector3 GetDirection(float t) => GetVelocity(t).Normalized();

    /// <summary>The curve at a part of the way; one more than there are at its very end.</summary>
    public int getPointIndex(float t) => (int)(Maths.Clamp01(t) * CurveCount);

    public Transform? GetLookTransform(float t) =>
        lookDirectionList.Count > 0 ? lookDirectionList[Math.Min(getPointIndex(t), lookDirectionList.Count - 1)].OrNull() : null;

    public Vector3 GetLookDirection(float t) => GetLookTransform(t)?.LocalEulerAngles ?? Vector3.Zero;

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Maths.Clamp01(t);
        float s = 1f - t;
        return (s * s * s * p0) + (3f * s * s * t * p1) + (3f * s * t * t * p2) + (t * t * t * p3);
    }

    public static Vector3 GetFirstDerivative(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Maths.Clamp01(t);
        float s = 1f - t;
        return (3f * s * s * (p1 - p0)) + (6f * s * t * (p2 - p1)) + (3f * t * t * (p3 - p2));
    }

    protected override void OnCreate()
    {
        if (points.Count < 4 || points.Count % 3 != 1)
        {
            Scene.Log.Error($"{Object.Path}: a BezierSpline needs 4, 7, 10 … points, not {points.Count}; it becomes a short straight line");
            Reset();
        }

        while (modes.Count <= CurveCount)
        {
            modes.Add(BezierControlPointMode.Aligned);
        }

        if (loop)
        {
            Loop = true;
        }
    }

    private (int First, float Part) Find(float t)
    {
        float way = Maths.Clamp01(t) * CurveCount;
        int curve = Math.Min((int)way, CurveCount - 1);
        return (curve * 3, way - curve);
    }
}
