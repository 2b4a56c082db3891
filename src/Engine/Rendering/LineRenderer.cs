using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A ribbon through a row of points that always faces the camera.</summary>
public sealed class LineRenderer : Renderer
{
    private Vector3[] points = [];

    /// <summary>Set it first; fewer drops the rest.</summary>
    [Within(0, 100000)]
    public int PointCount
    {
        get;
        set
        {
            if (points.Length < value)
            {
                Array.Resize(ref points, Math.Max(value, points.Length * 2));
            }

            for (int i = field; i < value; i++)
            {
                points[i] = Vector3.Zero;
            }

            field = Math.Max(0, value);
        }
    }

    /// <summary>All points at once.</summary>
    public Vector3[] Points
    {
        get => points[..PointCount];
        set
        {
            PointCount = value.Length;
            value.CopyTo(points, 0);
        }
    }

    /// <summary>Points are places in the world; else they move with the object.</summary>
    public bool UsesWorldSpace { get; set; } = true;

    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = Colour.White;

    public override Bounds Bounds
    {
        get
        {
            Bounds own = Bounds.Of(points.AsSpan(0, PointCount));
            var reach = new Vector3(MathF.Max(StartWidth, EndWidth));
            own = new Bounds(own.Min - reach, own.Max + reach);
            return UsesWorldSpace ? own : own.At(Transform.Position, Transform.Rotation, Transform.Scale);
        }
    }

    internal ReadOnlySpan<Vector3> PointSpan => points.AsSpan(0, PointCount);

    private protected override Material DefaultMaterial => Ribbon;

    public Vector3 GetPoint(int index) => points[index];

    /// <summary>A number beyond <see cref="PointCount"/> is ignored.</summary>
    public void SetPoint(int index, Vector3 point)
    {
        if (index >= 0 && index < PointCount)
        {
            points[index] = point;
        }
    }
}
