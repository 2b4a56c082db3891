namespace Tarnwick.Game;

/// <summary>Moving, adding and removing points, so that the way stays smooth where it shall.</summary>
public sealed partial class BezierSpline
{
    /// <summary>Metres between the points of a new curve.</summary>
    public float newPointOffset = 0.2f;

    /// <summary>A joint takes its handles along.</summary>
    public void SetControlPoint(int index, Vector3 point)
    {
        int last = points.Count - 1;
        if (index % 3 == 0)
        {
            Vector3 way = point - points[index];
            if (loop && (index == 0 || index == last))
            {
                points[1] += way;
                points[last - 1] += way;
                points[0] = points[last] = point;
            }
            else
            {
                move(index - 1, way);
                move(index + 1, way);
            }
        }

        points[index] = point;
        EnforceMode(index);
    }

    public void SetControlPointMode(int index, BezierControlPointMode mode)
    {
        int joint = (index + 1) / 3;
        modes[joint] = mode;
        if (loop && (joint == 0 || joint == modes.Count - 1))
        {
            modes[0] = modes[^1] = mode;
        }

        EnforceMode(index);
    }

    /// <summary>Begins the way somewhere else, and leaves all other points alone.</summary>
    public void setInitialSplinePoint(Vector3 position) => points[0] = Transform.ToLocalPoint(position);

    /// <summary>Adds a curve that goes on from the point before the index.</summary>
    [ActsOnce]
    public void AddCurve(int index)
    {
        Vector3 start = points[index - 1];
        for (int i = 0; i < 3; i++)
        {
            points.Insert(index + i, start + new Vector3(0f, 0f, newPointOffset * (i + 1)));
        }

        modes.Add(modes[^1]);
        EnforceMode(index - 4);
        if (loop)
        {
            Loop = true;
        }
    }

    /// <summary>Only joints can go, and one curve stays.</summary>
    public void removeCurve(int index)
    {
        if (index % 3 != 0)
        {
            Print("This point can't be removed");
            return;
        }

        if (points.Count <= 4)
        {
            Print("At least two points must be configured for the spline");
            return;
        }

        points.RemoveRange(index == 0 ? 0 : index == points.Count - 1 ? index - 2 : index - 1, 3);
        modes.RemoveAt(index / 3);
        loop &= points.Count > 4;
    }

    private void Reset()
    {
        points = [new(0f, 0f, newPointOffset), new(0f, 0f, newPointOffset * 2f),
            new(0f, 0f, newPointOffset * 3f), new(0f, 0f, newPointOffset * 4f)];
        modes = [BezierControlPointMode.Aligned, BezierControlPointMode.Aligned];
    }

    private void move(int index, Vector3 way)
    {
        if (index >= 0 && index < points.Count)
        {
            points[index] += way;
        }
    }

    /// <summary>The handle that was moved leads, the other one of its joint follows.</summary>
    private void EnforceMode(int index)
    {
        int joint = (index + 1) / 3;
        if (index < 0 || modes[joint] == BezierControlPointMode.Free || (!loop && (joint == 0 || joint == modes.Count - 1)))
        {
            return;
        }

        int middle = joint * 3, before = middle == 0 ? points.Count - 2 : middle - 1, after = middle == points.Count - 1 ? 1 : middle + 1;
        (int leading, int following) = index <= middle ? (before, after) : (after, before);
        Vector3 tangent = points[middle] - points[leading];
        if (modes[joint] == BezierControlPointMode.Aligned)
        {
            tangent = tangent.Normalized() * Vector3.Distance(points[middle], points[following]);
        }

        points[following] = points[middle] + tangent;
    }
}
