namespace Tarnwick.Game;

/// <summary>
/// The floor of a room as a line from corner to corner, and its height. Measured by the room's own up, so that it may lean or move.
/// </summary>
public sealed class roomOutline : ComponentPart<zeroGravityRoomSystem>
{
    /// <summary>The corners of the floor, one after the other.</summary>
    public List<Transform> roomPointsList = [];
    public Transform? highestPointPoisition;
    public Transform? lowestPointPosition;

    private Vector2[] corners = [];
    private float lowest = float.NegativeInfinity;
    private float highest = float.PositiveInfinity;

    internal bool hasFloor => corners.Length > 2;

    /// <summary>Whether a place lies over the floor. As seen from the room: x right, y ahead.</summary>
    public bool ContainsPoint(Vector2 point) => Polygon.Contains(corners, point);

    /// <summary>Whether a place lies between floor and ceiling.</summary>
    public bool checkInsideFarthestPosition(Vector3 position) =>
        Transform.ToLocalPoint(position).Y is var height && lowest < height && height < highest;

    internal bool contains(Vector3 middle, Vector3 place) => ContainsPoint(flat(middle)) && checkInsideFarthestPosition(place);

    internal void measure()
    {
        corners = [.. roomPointsList.Where(static corner => corner.IsAlive()).Select(corner => flat(corner.Position))];
        lowest = lowestPointPosition.IsAlive() ? Transform.ToLocalPoint(lowestPointPosition.Position).Y : lowest;
        highest = highestPointPoisition.IsAlive() ? Transform.ToLocalPoint(highestPointPoisition.Position).Y : highest;
    }

    private Vector2 flat(Vector3 position) => Transform.ToLocalPoint(position) is var place ? new Vector2(place.X, place.Z) : default;
}
