namespace Tarnwick.Game;

/// <summary>Two floors between which guards and allies take a lift. Every lift makes its own when the level starts.</summary>
public sealed class elevatorPassage : Component
{
    /// <summary>Metres before the door of a floor at which somebody waits.</summary>
    private const float WaitingDistance = 1.1f;

    private int lower;
    private int upper;

    [NotLevelData]
    public elevatorSystem? elevator { get; private set; }

    /// <summary>From which floor to which a way through this passage leads.</summary>
    public (int from, int to) floorsOf(in LinkPassage way) =>
        Vector3.Distance(way.Start, Transform.Position) < Vector3.Distance(way.End, Transform.Position) ? (lower, upper) : (upper, lower);

    /// <summary>Joins all floors of a lift that have a door.</summary>
    internal static void Join(elevatorSystem lift)
    {
        Transform?[] places = [.. lift.floors.Select(floor =>
            findPlaceBefore(lift, floor) is { } place ? lift.Scene.Create("Waiting place", place).Transform : null)];
        for (int i = 0; i < places.Length; i++)
        {
            for (int j = i + 1; j < places.Length; j++)
            {
                if (places[i] is { } low && places[j] is { } high)
                {
                    SceneObject made = lift.Scene.Create("Way by lift", low);
                    elevatorPassage passage = made.Add<elevatorPassage>();
                    (passage.elevator, passage.lower, passage.upper) = (lift, i, j);
                    made.Add<NavigationLink>(link => (link.End, link.IsTwoWay, link.IsRide) = (high, true, true));
                }
            }
        }
    }

    /// <summary>Where one waits for the lift; null for a floor without a door.</summary>
    internal static Vector3? findPlaceBefore(elevatorSystem lift, elevatorSystem.floorInfo floor)
    {
        if (floor.outsideElevatorDoor.OrNull() is not { } door || floor.floorPosition.OrNull() is not { } stop)
        {
            return null;
        }

        Vector3 way = (door.Transform.Position - stop.Position).OnPlane(stop.Up);
        return stop.Position + way + (way.Normalized() * WaitingDistance);
    }
}
