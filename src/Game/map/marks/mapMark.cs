namespace Tarnwick.Game;

/// <summary>How a marked thing stands on the maps and compasses of all players.</summary>
public sealed class mapMark
{
    /// <summary>The kind of its icon, one of <see cref="mapCreator.mapIconTypes"/>.</summary>
    public required string typeName { get; init; }

    public string name { get; internal set; } = "";

    public string description { get; internal set; } = "";

    /// <summary>By which it can be shown; several may share one.</summary>
    public int ID { get; init; } = -1;

    public int buildingIndex { get; internal set; }

    public int floorIndex { get; internal set; }

    /// <summary>The part of the floor that must be discovered first; -1 for none.</summary>
    public int mapPartIndex { get; init; } = -1;

    public bool visibleInAllBuildings { get; init; }

    public bool visibleInAllFloors { get; init; }

    public Vector3 offset { get; init; }

    public float extraIconSizeOnMap { get; init; }

    public bool followCameraRotation { get; init; }

    /// <summary>Decides about the compass instead of the icon's kind.</summary>
    public bool setCustomCompassSettings { get; init; }

    public bool useCompassIcon { get; init; }

    public SceneObject? compassIconPrefab { get; init; }

    public float verticalOffset { get; init; }

    /// <summary>Shown though its part of the map is not discovered yet.</summary>
    internal bool isRevealed { get; set; }
}
