namespace Tarnwick.Game;

/// <summary>The floor of a room as a line from corner to corner, and its height. Measured by the room's own up, so that it may lean or move.</summary>
public sealed class roomShape : ComponentPart<zeroGravityRoomSystem>
{
    /// <summary>The corners of the floor, one after the other.</summary>
    public List<Transform> roomPointsList = [];
    public Transform? highestPointPoisition;
    public Transform? lowestPointPosition;

    private readonly List<Vector2> roomPoints2DList = [];
    private float lowest = float.NegativeInfinity;
    private float highest = float.PositiveInfinity;

    /// <summary>Whether a place lies over the floor. As seen from the room: x right, y ahead.</summary>
    public bool ContainsPoint(Vector2 point)
    {
        bool isInside = false;
        for (int i = 0, before = roomPoints2DList.Count - 1; i < roomPoints2DList.Count; before = i++)
        {
            Vector2 one = roomPoints2DList[i], other = roomPoints2DList[before];
            if (one.Y > point.Y != other.Y > point.Y
                && point.X < ((other.X - one.X) * (point.Y - one.Y) / (other.Y - one.Y)) + one.X)
            {
                isInside = !isInside;
            }
        }

        return isInside;
    }

    /// <summary>Whether a place lies between floor and ceiling.</summary>
    public bool checkInsideFarthestPosition(Vector3 position) => Transform.ToLocalPoint(position).Y is var height && lowest < height && height < highest;

    internal bool contains(Vector3 middle, Vector3 place) => ContainsPoint(flat(middle)) && checkInsideFarthestPosition(place);

    internal void measure()
    {
        foreach (Transform corner in roomPointsList)
        {
            if (corner.IsAlive())
            {
                roomPoints2DList.Add(flat(corner.Position));
            }
        }

        lowest = lowestPointPosition.IsAlive() ? Transform.ToLocalPoint(lowestPointPosition.Position).Y : lowest;
        highest = highestPointPoisition.IsAlive() ? Transform.ToLocalPoint(highestPointPoisition.Position).Y : highest;
    }

    private Vector2 flat(Vector3 position) => Transform.ToLocalPoint(position) is var place ? new Vector2(place.X, place.Z) : default;
}
