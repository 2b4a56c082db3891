using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Goes in a straight line, as seen from above, from floor to floor.</summary>
internal struct FloorWalk
{
    private readonly FloorGrid floors;
    private readonly int sideX;
    private readonly int sideZ;
    private readonly float stepX;
    private readonly float stepZ;
    private float nextX;
    private float nextZ;
    private int left;

    public FloorWalk(FloorGrid floors, int floor, Vector3 from, Vector3 to)
    {
        (this.floors, Floor) = (floors, floor);
        Vector2 start = (new Vector2(from.X, from.Z) - floors.Corner) / floors.Cell,
            end = (new Vector2(to.X, to.Z) - floors.Corner) / floors.Cell;
        Vector2 way = end - start;
        int x = (int)MathF.Floor(start.X), z = (int)MathF.Floor(start.Y);
        left = Math.Abs((int)MathF.Floor(end.X) - x) + Math.Abs((int)MathF.Floor(end.Y) - z);
        (sideX, sideZ) = (way.X > 0f ? 0 : 2, way.Y > 0f ? 1 : 3);
        (stepX, stepZ) = (MathF.Abs(1f / way.X), MathF.Abs(1f / way.Y));
        nextX = stepX * (way.X > 0f ? x + 1 - start.X : start.X - x);
        nextZ = stepZ * (way.Y > 0f ? z + 1 - start.Y : start.Y - z);
    }

    /// <summary>Where it is now; none where the ground ended.</summary>
    public int Floor { get; private set; }

    /// <summary>False at the end of the line, or of the ground.</summary>
    public bool GoOn()
    {
        if (left == 0 || Floor == FloorGrid.None)
        {
            return false;
        }

        left--;
        bool isAlongX = nextX < nextZ;
        Floor = floors.Beside(Floor, isAlongX ? sideX : sideZ);
        nextX += isAlongX ? stepX : 0f;
        nextZ += isAlongX ? 0f : stepZ;
        return Floor != FloorGrid.None;
    }
}
