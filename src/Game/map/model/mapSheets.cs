namespace Tarnwick.Game;

/// <summary>
/// Each floor of the map is drawn on a sheet of its own, far below the world, where no other camera sees it. So each player's map
/// can show another floor. North is up on a sheet, x right, and one metre is one metre.
/// </summary>
internal static class mapSheets
{
    /// <summary>How far above its sheet a map's camera stands.</summary>
    public const float Above = 6f;

    private const float First = -3000f;
    private const float Distance = 20f;
    private const float FirstModel = -9000f;
    private const float ModelDistance = 600f;

    /// <param name="sheet">The sheet's number among those of all floors.</param>
    public static float heightOf(int sheet) => First - (sheet * Distance);

    /// <summary>The height of the lowest floor of a building in three dimensions.</summary>
    public static float modelOf(int building) => FirstModel - (building * ModelDistance);

    /// <summary>The place on a map that looks along one of the world's axes.</summary>
    public static Vector2 flatten(Vector3 world, mapSystem.mapCameraMovement plane) => plane switch
    {
        mapSystem.mapCameraMovement.XY => new Vector2(world.X, world.Y),
        mapSystem.mapCameraMovement.YZ => new Vector2(world.Z, world.Y),
        _ => new Vector2(world.X, world.Z),
    };

    /// <summary>The point of the world at a place of the map; what the map leaves out is that of another point.</summary>
    public static Vector3 raise(Vector2 place, mapSystem.mapCameraMovement plane, Vector3 beside) => plane switch
    {
        mapSystem.mapCameraMovement.XY => new Vector3(place, beside.Z),
        mapSystem.mapCameraMovement.YZ => new Vector3(beside.X, place.Y, place.X),
        _ => new Vector3(place.X, beside.Y, place.Y),
    };
}
