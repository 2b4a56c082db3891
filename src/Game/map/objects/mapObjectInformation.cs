namespace Tarnwick.Game;

/// <summary>
/// Shows its object on the maps and compasses of all players, and as a place to reach also on their screens.
/// </summary>
public sealed class mapObjectInformation : Component, ISavedProgress
{
    internal const string WaypointKind = "Path Element";

    private markRegister? register;

    /// <summary>Of the level's file.</summary>
    private string firstKind = "";

    /// <summary>And nobody has shown it since.</summary>
    private bool wasReached;

    /// <summary>What players read who select the icon.</summary>
    public string name { get; set => tell(field = value, description); } = "";

    public string description { get; set => tell(name, field = value); } = "";

    /// <summary>
    /// The kind of icon, one of <see cref="mapCreator.mapIconTypes"/>. As a place to reach it is also the kind of marker.
    /// </summary>
    [BeginsAnew("doors say by their marks whether they are locked"), NameOf<mapIconType>] public string typeName = "";

    /// <summary>Several things with one number are shown together by it. Left out, it gets one of its own.</summary>
    [BeginsAnew("counted anew in each game")] public int ID;

    /// <summary>Where it belongs. Left out, the map finds that by the object's place.</summary>
    [BeginsAnew("found when a map shows it")] public int buildingIndex = -1;
    [BeginsAnew("found when a map shows it")] public int floorIndex = -1;

    /// <summary>Shown only when that part of the map is discovered.</summary>
    public bool belongToMapPart;
    public int mapPartIndex;
    public bool visibleInAllBuildings;
    public bool visibleInAllFloors;

    /// <summary>The thing belongs to the floor nearest in height, whatever <see cref="floorIndex"/> says.</summary>
    public bool calculateFloorAtStart;
    public Vector3 offset;
    public float extraIconSizeOnMap;
    public bool followCameraRotation;

    /// <summary>Decides here about the compass, not by the kind.</summary>
    public bool setCustomCompassSettings;
    public bool useCompassIcon;
    public SceneObject? compassIconPrefab;
    public float verticalOffset;

    /// <summary>Else it is shown when somebody calls <see cref="createMapIconInfo"/>.</summary>
    public bool activateAtStart = true;

    /// <summary>A place to reach: a marker leads there, too, and both go when a player is there.</summary>
    public bool disableWhenPlayerHasReached;

    /// <summary>Places to reach also stand on the map.</summary>
    public bool showMapWindowIcon = true;
    public bool showOffScreenIcon = true;
    public bool showDistance = true;
    public bool useCloseDistance = true;

    /// <summary>How near is there.</summary>
    public float triggerRadius = 5f;
    public bool useCustomObjectiveColor;
    public Colour objectiveColor;
    public bool removeCustomObjectiveColor;

    /// <summary>How far above a place to reach its marker stands.</summary>
    public float objectiveOffset;

    /// <summary>What is no place to reach gets a marker too, of the kind <see cref="objectiveIconName"/>.</summary>
    public bool useCustomValues;
    public string objectiveIconName = "";

    /// <summary>A place that was reached can't be shown again. Waypoints always can: races are run again.</summary>
    public bool removeComponentWhenObjectiveReached = true;
    public bool callEventWhenPointReached;
    [SwitchedBy(nameof(callEventWhenPointReached))] public SceneEvent pointReachedEvent = new();

    /// <summary>Tells when the floor on a player's map becomes that of this object, and when it no longer is.</summary>
    public bool useEventsOnChangeFloor;
    public bool useEventOnEnabledFloor;
    [SwitchedBy(nameof(useEventOnEnabledFloor))] public SceneEvent evenOnEnabledFloor = new();
    public bool useEventOnDisabledFloor;
    [SwitchedBy(nameof(useEventOnDisabledFloor))] public SceneEvent evenOnDisabledFloor = new();

    /// <summary>The thing may be moved to another building and floor.</summary>
    public bool canChangeBuildingAndFloor;

    /// <summary>The thing was reached, and is none of the map's things any more.</summary>
    private bool isOver => wasReached && removeComponentWhenObjectiveReached && typeName != WaypointKind;

    /// <summary>It is on the map as what it is, whoever else leads players there.</summary>
    internal bool isLandmark => activateAtStart && !disableWhenPlayerHasReached && typeName != mark.GoalKind;

    private markRegister marks => register.OrNull() ?? (register = markRegister.Of(Scene));

    /// <summary>Shows the object everywhere it belongs; again after it was reached or removed.</summary>
    [ActsOnce]
    public void createMapIconInfo()
    {
        if (isOver)
        {
            return;
        }

        wasReached = false;
        if (typeName.Length == 0)
        {
            Print($"Object without map object information configurated {Object.Path}");
            return;
        }

        if (!disableWhenPlayerHasReached || showMapWindowIcon)
        {
            addMapObject(typeName);
        }

        if (disableWhenPlayerHasReached || useCustomValues)
        {
            Scene.Find<screenObjectivesSystem>()?.addElementToScreenObjectiveList(
                Object, useCloseDistance, triggerRadius, showOffScreenIcon,
                showDistance, disableWhenPlayerHasReached ? typeName : objectiveIconName,
                useCustomObjectiveColor, objectiveColor, removeCustomObjectiveColor, disableWhenPlayerHasReached ? objectiveOffset : 0f);
        }
    }

    /// <summary>
    /// Shows the object on the map with this kind of icon, in place of the one it had: doors and chests show whether they are locked.
    /// </summary>
    public void addMapObject([NameOf<mapIconType>] string mapIconType)
    {
        if (!isOver)
        {
            findPlace();
            marks.put(Object, describe(mapIconType));
        }
    }

    /// <summary>From now on it has this kind of icon, at once if it is on the map already.</summary>
    internal void changeKind(string mapIconType)
    {
        typeName = mapIconType;
        if (marks.find(Object)?.onMap != null)
        {
            addMapObject(mapIconType);
        }
    }

    /// <summary>Takes the object off maps, compasses and screens.</summary>
    public void removeMapObject() => marks.remove(Object);

    /// <summary>Makes it a waypoint, which is then shown by <see cref="createMapIconInfo"/>.</summary>
    public void setPathElementInfo(bool showOffScreenIconInfo, bool showMapWindowIconInfo, bool showDistanceInfo)
    {
        typeName = WaypointKind;
        showOffScreenIcon = showOffScreenIconInfo;
        showMapWindowIcon = showMapWindowIconInfo;
        showDistance = showDistanceInfo;
    }

    public void checkPointReachedEvent()
    {
        if (callEventWhenPointReached)
        {
            pointReachedEvent.Raise();
        }
    }

    /// <summary>Shows it though its part of the map is not discovered, with all that have the same number.</summary>
    public void enableSingleMapIconByID() => Scene.Find<mapCreator>()?.enableOrDisableSingleMapIconByID(ID, true);

    /// <summary>A player's map now shows this floor.</summary>
    public void checkEventOnChangeFloor(int currentBuildingIndex, int currentFloorIndex)
    {
        if (!useEventsOnChangeFloor)
        {
            return;
        }

        if (currentBuildingIndex == buildingIndex && currentFloorIndex == floorIndex)
        {
            raiseIf(useEventOnEnabledFloor, evenOnEnabledFloor);
        }
        else
        {
            raiseIf(useEventOnDisabledFloor, evenOnDisabledFloor);
        }
    }

    /// <summary>The thing is elsewhere now. Only for those that may change their place.</summary>
    public void setNewBuildingAndFloorIndex(int newBuildingIndex, int newFloorIndex)
    {
        if (canChangeBuildingAndFloor)
        {
            buildingIndex = newBuildingIndex;
            moveToFloor(newFloorIndex);
        }
    }

    /// <inheritdoc cref="setNewBuildingAndFloorIndex"/>
    public void setNewBuildingIndex(int newBuildingIndex) => setNewBuildingAndFloorIndex(newBuildingIndex, floorIndex);

    /// <inheritdoc cref="setNewBuildingAndFloorIndex"/>
    public void setNewFloorIndex(int newFloorIndex) => setNewBuildingAndFloorIndex(buildingIndex, newFloorIndex);

    /// <summary>Moves the icon to the floor of its building that has this index.</summary>
    public void changeMapObjectIconFloor(int newFloorIndex) => moveToFloor(newFloorIndex);

    /// <summary>Moves the icon to the floor nearest in height, as after a ride in a lift.</summary>
    public void changeMapObjectIconFloorByPosition()
    {
        if (Scene.Find<mapCreator>() is { } map && map.findNearestFloor(buildingIndex, Transform.Position.Y) is >= 0 and var floor)
        {
            moveToFloor(floor);
        }
    }

    public int getBuildingIndex() => buildingIndex;

    public int getFloorIndex() => floorIndex;

    public bool removeComponentWhenObjectiveReachedEnabled() => removeComponentWhenObjectiveReached;

    /// <summary>A player is there. The mark is gone already, so that what follows may show the place anew.</summary>
    internal void reach()
    {
        savedDeeds.count(this);
        checkPointReachedEvent();
        wasReached = marks.find(Object) == null;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (wasReached && (activateAtStart || typeName != WaypointKind))
        {
            kept.put("reached", true);
        }

        // Races show and hide their waypoints themselves.
        if (typeName == WaypointKind)
        {
            return;
        }

        mark? mark = marks.find(Object);
        if (!activateAtStart && !wasReached && mark != null)
        {
            kept.put("shown", true);
        }

        // Doors show whether they are locked.
        string kind = mark?.onMap?.typeName ?? typeName;
        if (kind != firstKind)
        {
            kept.put("kind", kind);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        wasReached = kept.isTrue("reached");
        typeName = kept.has("kind") ? kept.text("kind") : typeName;
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (wasReached)
        {
            checkPointReachedEvent();
        }
        else if (kept.isTrue("shown"))
        {
            createMapIconInfo();
        }
    }

    protected override void OnCreate()
    {
        firstKind = typeName;
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        if (activateAtStart && !wasReached)
        {
            createMapIconInfo();
        }
    }

    private string nameOnMap(string wanted) => wanted.Length > 0 ? wanted : Object.Name;

    /// <summary>It may stand on maps already.</summary>
    private void tell(string newName, string newDescription)
    {
        if (register.OrNull()?.find(Object)?.onMap is { } shown)
        {
            (shown.name, shown.description) = (nameOnMap(newName), newDescription);
        }
    }

    private mapMark describe(string mapIconType) => new()
    {
        typeName = mapIconType,
        name = nameOnMap(name),
        description = description,
        ID = disableWhenPlayerHasReached ? -1 : ID,
        buildingIndex = buildingIndex,
        floorIndex = floorIndex,
        mapPartIndex = belongToMapPart && !disableWhenPlayerHasReached ? mapPartIndex : -1,
        visibleInAllBuildings = visibleInAllBuildings,
        visibleInAllFloors = visibleInAllFloors,
        offset = offset,
        extraIconSizeOnMap = extraIconSizeOnMap,
        followCameraRotation = followCameraRotation,
        setCustomCompassSettings = setCustomCompassSettings,
        useCompassIcon = useCompassIcon,
        compassIconPrefab = compassIconPrefab.OrNull(),
        verticalOffset = verticalOffset,
        isRevealed = marks.find(Object)?.onMap?.isRevealed == true,
    };

    private void findPlace()
    {
        if (marks.map is { } map)
        {
            ID = ID != 0 ? ID : map.getAndIncreaselastMapObjectInformationIDAssigned();
            buildingIndex = buildingIndex >= 0 ? buildingIndex : map.findBuilding(Transform.Position);
            floorIndex = floorIndex >= 0 && !calculateFloorAtStart ? floorIndex : map.findNearestFloor(buildingIndex, Transform.Position.Y);
        }
    }

    private void moveToFloor(int newFloorIndex)
    {
        floorIndex = newFloorIndex;
        if (marks.find(Object) is { onMap: { } shown } mark)
        {
            shown.buildingIndex = buildingIndex;
            shown.floorIndex = newFloorIndex;
            marks.tell(mark);
        }
    }

    private static void raiseIf(bool state, SceneEvent wanted)
    {
        if (state)
        {
            wanted.Raise();
        }
    }
}
