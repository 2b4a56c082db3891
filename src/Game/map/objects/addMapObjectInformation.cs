/*
 * Collects icon and marker settings and applies them when activateMapObject is called, from
 * OnStart if activateAtStart is set, else from outside. With addMapIcon it adds a
 * mapObjectInformation, which describe fills from these fields and which then shows the icon. With
 * addIconOnScreen alone it hands the object straight to the screen objectives, and no such
 * component is made.
 */
namespace Tarnwick.Game;

/// <summary>Puts its object on the map, on the players' screens, or both, when somebody asks for it.</summary>
public sealed class addMapObjectInformation : Component
{
    public bool addMapIcon;
    /// <summary>
    /// Left empty, the icon bears the object's own name.
    /// </summary>
    public string mapObjectName = "";

    /// <summary>The kind of icon.</summary>
    public string mapObjectTypeName = "";
    public string description = "";
    public bool visibleInAllBuildings;
    public bool visibleInAllFloors;
    public bool calculateFloorAtStart;

    /// <summary>The thing belongs to this building and floor.</summary>
    public bool setFloorNumber;
    public int buildingIndex;
    /// <summary>
    /// With calculateFloorAtStart the floor nearest in height replaces this, even if setFloorNumber
    /// is set.
    /// </summary>
    public int floorNumber;
    public bool activateAtStart;
    public bool addIconOnScreen;
    public float triggerRadius;
    public bool showOffScreenIcon;
    public bool useCloseDistance;
    public bool showMapWindowIcon;
    public bool showDistance;
    public string objectiveIconName = "";
    public float objectiveOffset;
    public bool useCustomObjectiveColor;
    public Colour objectiveColor;
    public bool removeCustomObjectiveColor;

    public void activateMapObject()
    {
        if (addMapIcon)
        {
            // An empty mapObjectTypeName ends in a printed message, with neither icon nor marker.
            Object.Add<mapObjectInformation>(describe).createMapIconInfo();
        }
        else if (addIconOnScreen)
        {
            Scene.Find<screenObjectivesSystem>()?.addElementToScreenObjectiveList(
                Object, useCloseDistance, triggerRadius, showOffScreenIcon,
                showDistance, objectiveIconName, useCustomObjectiveColor, objectiveColor,
                removeCustomObjectiveColor, objectiveOffset);
        }
    }

    protected override void OnStart()
    {
        if (activateAtStart)
        {
            activateMapObject();
        }
    }

    private void describe(mapObjectInformation added)
    {
        // Its own OnStart would otherwise show it a second time.
        added.activateAtStart = false;
        added.name = mapObjectName;
        added.typeName = mapObjectTypeName;
        added.description = description;
        // Without a map it stays 0, which mapObjectInformation takes as unnumbered and replaces
        // once it finds a map.
        added.ID = Scene.Find<mapCreator>()?.getAndIncreaselastMapObjectInformationIDAssigned() ?? 0;
        (added.buildingIndex, added.floorIndex) = setFloorNumber ? (buildingIndex, floorNumber) : (-1, -1);
        added.visibleInAllBuildings = visibleInAllBuildings;
        added.visibleInAllFloors = visibleInAllFloors;
        added.calculateFloorAtStart = calculateFloorAtStart;
        // With both switches on, the marker comes from createMapIconInfo, which adds one of the
        // kind objectiveIconName beside the icon.
        added.useCustomValues = addIconOnScreen;
        added.useCloseDistance = useCloseDistance;
        added.triggerRadius = triggerRadius;
        added.showOffScreenIcon = showOffScreenIcon;
        added.showMapWindowIcon = showMapWindowIcon;
        added.showDistance = showDistance;
        added.objectiveIconName = objectiveIconName;
        added.useCustomObjectiveColor = useCustomObjectiveColor;
        added.objectiveColor = objectiveColor;
        added.removeCustomObjectiveColor = removeCustomObjectiveColor;
    }
}
