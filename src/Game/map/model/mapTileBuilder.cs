namespace Tarnwick.Game;

/// <summary>
/// One piece of a floor on the map: a room, a yard, a valley. Its outline is drawn once; it is shown when somebody has been there.
/// </summary>
public sealed partial class mapTileBuilder : Component, ISavedProgress
{
    [Part] internal readonly mapPartShape shape = new();
    [Part] internal readonly mapPartBlock block = new();
    [Part] internal readonly mapPartWaters waters = new();

    /// <summary>Shown at its middle.</summary>
    public string mapPartName = "";

    /// <summary>Somebody has been there. While nobody has, it appears as soon as a player walks in.</summary>
    public bool mapPartEnabled = true;

    /// <summary>Before that it is not hidden, but drawn blank in <see cref="colorIfMapPartDisabled"/>.</summary>
    public bool useOtherColorIfMapPartDisabled;
    public Colour colorIfMapPartDisabled = mapPalette.blank;

    /// <summary>Shown only when it is discovered.</summary>
    public List<SceneObject> textMeshList = [];

    /// <summary>Triggers that send "enableMapPart" here; they are switched off afterwards.</summary>
    public List<SceneObject> eventTriggerList = [];

    /// <summary>Other parts that are discovered along with it.</summary>
    public List<SceneObject> extraMapPartsToActive = [];

    private bool wasKnown;

    [NotLevelData] public mapCreator? mapManager;
    [NotLevelData] public int mapPartBuildingIndex;
    [NotLevelData] public int mapPartFloorIndex;
    [NotLevelData] public int mapPartIndex;

    /// <summary>Discovers the part, and all that are discovered along with it.</summary>
    public void enableMapPart()
    {
        if (mapPartEnabled)
        {
            return;
        }

        mapPartEnabled = true;
        showState();
        endTriggers();
        foreach (SceneObject other in extraMapPartsToActive)
        {
            other.OrNull()?.Get<mapTileBuilder>()?.enableMapPart();
        }
    }

    public void setMapPartEnabledState(bool state)
    {
        mapPartEnabled = state;
        showState();
    }

    public void disableMapPart() => setMapPartEnabledState(false);

    internal void build(mapCreator map, int building, int floor, int part)
    {
        (mapManager, mapPartBuildingIndex, mapPartFloorIndex, mapPartIndex) = (map, building, floor, part);
        wasKnown = mapPartEnabled;
        savedProgress.restore(this);
        waters.build();
        shape.build();
        showState();
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (mapPartEnabled && !wasKnown)
        {
            kept.put("found", true);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        mapPartEnabled |= kept.isTrue("found");
        endTriggers();
    }

    internal void showPrints()
    {
        shape.show(mapPartEnabled);
        block.show(mapPartEnabled);
    }

    private void endTriggers()
    {
        foreach (SceneObject trigger in eventTriggerList)
        {
            trigger.OrNull()?.SetActive(false);
        }
    }

    private void showState()
    {
        showPrints();
        foreach (SceneObject text in textMeshList)
        {
            text.OrNull()?.SetActive(mapPartEnabled);
        }

        mapManager.OrNull()?.visitors.tellDiscovery();
    }
}
