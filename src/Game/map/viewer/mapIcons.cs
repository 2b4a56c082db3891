namespace Tarnwick.Game;

/// <summary>The icons on a player's map: its own, and one for each thing that is marked there.</summary>
public sealed class mapIcons : ComponentPart<mapSystem>
{
    private readonly List<mapIcon> icons = [];
    private readonly HashSet<string> hiddenKinds = [];
    private int visible;

    /// <summary>Holds all icons; in the middle of the window.</summary>
    public Element? mapIconsParent;

    /// <summary>The usual icon: its image takes the picture and colour of the kind.</summary>
    public SceneObject? mapIconTemplate;

    /// <summary>The player itself; points up when it isn't turned.</summary>
    public Element? playerMapIcon;

    /// <summary>In metres, from where the player is to where it is.</summary>
    public Vector3 playerIconOffset;

    /// <summary>The player is marked like any other thing.</summary>
    public bool playerUseMapObjectInformation;

    /// <summary>All icons out of view stay at the border, not only those whose kind says so.</summary>
    public bool showOffScreenIcons;

    /// <summary>How far inside the border.</summary>
    public float borderOffScreen = 12f;

    /// <summary>The size of icons at the border, and on the large map, against their usual one.</summary>
    public float offScreenIconSize = 0.75f;
    public float openMapIconSizeMultiplier = 1.25f;

    /// <summary>Icons grow and shrink by this share of the way in a second.</summary>
    public float changeIconSizeSpeed = 14f;

    /// <summary>Icons of other floors are hidden.</summary>
    public bool showIconsByFloor;

    /// <summary>In three dimensions, too; and there also those at the border.</summary>
    public bool showIconsOn3dView;
    public bool hideOffscreenIconsOn3dView;

    /// <summary>A map that shows more metres than this from its middle to its top has no icons; 0 always has. Flat, and in depth.</summary>
    public float zoomToActivateIcons;
    public float zoomToActivateIcons3d;

    /// <summary>On the large map, names stand below the icons, if it shows no more metres than this.</summary>
    public bool useTextInIcons;
    public float zoomToActivateTextIcons = 100f;
    public float zoomToActivateTextIcons3d = 100f;

    /// <summary>Among more icons than these, names would only be in the way.</summary>
    public int mostNames = 30;
    public SceneObject? mapObjectTextIcon;

    internal IReadOnlyList<mapIcon> all => icons;

    /// <summary>The player's own icon in the window, from its middle; null while it isn't there.</summary>
    internal Rectangle? playerArea
    {
        get
        {
            if (playerMapIcon.OrNull() is not { Object.IsActive: true } icon)
            {
                return null;
            }

            Vector2 corner = icon.Offset - (icon.ActualSize * 0.5f);
            return new Rectangle(corner.X, corner.Y, icon.ActualSize.X, icon.ActualSize.Y);
        }
    }

    internal bool isHidden(string kind) => hiddenKinds.Contains(kind);

    /// <summary>Shows all icons of a kind, or none.</summary>
    public void enableOrDisableMapIconTypeByName(bool value, string typeName)
    {
        if (value)
        {
            hiddenKinds.Remove(typeName);
        }
        else
        {
            hiddenKinds.Add(typeName);
        }
    }

    public void enableOrDisableTextInIcons(bool state) => useTextInIcons = state;

    internal void follow(mark mark)
    {
        int index = icons.FindIndex(icon => icon.mark == mark);
        if (index >= 0 && icons[index].shown == mark.onMap)
        {
            if (icons[index].hasChangedFloor())
            {
                tellFloor(mark);
            }

            return;
        }

        drop(index);
        if (mark.onMap is not { } wanted || Owner.map is not { } map || !mapIconsParent.IsAlive())
        {
            return;
        }

        mapIconType? kind = map.mapIconTypes.FindLast(kind => kind.typeName == wanted.typeName);
        if (!playerUseMapObjectInformation && mark.isOf(Owner.playerControllerManager))
        {
            // By this colour his friends know him.
            playerMapIcon.OrNull()?.Get<Image>()?.Colour = kind?.colour ?? Colour.White;
            return;
        }

        if (kind?.make(kind.icon, mapIconTemplate, mapIconsParent) is not { } made)
        {
            Scene.Log.Error(
                $"WARNING: the icon type {wanted.typeName} is not configured in the map icon manager, "
                + $"check the configuration in the map system settings ({mark.target.Path})");
            return;
        }

        made.Object.Name = mark.target.Name;
        icons.Add(new mapIcon(mark, kind, made));
        if (index < 0)
        {
            tellFloor(mark);
        }
    }

    /// <summary>Tells the thing whether this map shows its floor.</summary>
    private void tellFloor(mark mark) =>
        mark.target.Get<mapObjectInformation>()?.checkEventOnChangeFloor(Owner.place.currentBuildingIndex, Owner.place.currentFloorIndex);

    internal void forget(mark mark) => drop(icons.FindIndex(icon => icon.mark == mark));

    internal void place()
    {
        mapCreator map = Owner.map!;
        Camera? depth = Owner.orbit.isFlat ? null : Owner.eye.view;
        float larger = Maths.Lerp(1f, openMapIconSizeMultiplier, Owner.window.openness);
        Vector2 half = (Owner.window.size * 0.5f) - new Vector2(borderOffScreen);
        (float widest, float widestForNames) = depth == null
            ? (zoomToActivateIcons, zoomToActivateTextIcons) : (zoomToActivateIcons3d, zoomToActivateTextIcons3d);
        bool isBare = (widest > 0f && Owner.zoom.currentOrthographicSize > widest) || (depth != null && !showIconsOn3dView);
        bool hasBorder = depth == null || !hideOffscreenIconsOn3dView;
        bool hasNames = useTextInIcons && Owner.window.openness >= 1f && Owner.zoom.currentOrthographicSize <= widestForNames
            && visible <= mostNames;
        float growth = pace.glide(changeIconSizeSpeed, Owner.seconds);
        visible = 0;
        for (int i = 0; i < icons.Count; i++)
        {
            mapIcon icon = icons[i];
            if (!icon.mark.target.IsAlive())
            {
                continue;
            }

            if (isBare || !icon.mark.target.IsActive || !isOnMap(icon, map, depth != null))
            {
                icon.hide();
                continue;
            }

            Vector3 world = icon.worldPosition;
            Vector2 wanted = depth == null
                ? Owner.eye.toWindow(Owner.eye.placeOf(world)) : Owner.orbit.toWindow(world, depth);
            borderPoint point = Owner.window.isRound ? borderPoint.InCircle(wanted, half.Y) : borderPoint.InRectangle(wanted, half);
            if (point.isAtBorder && !(hasBorder && (icon.kind.staysAtBorder || showOffScreenIcons)))
            {
                icon.hide();
                continue;
            }

            visible++;
            icon.show(point.place, point.isAtBorder ? larger * offScreenIconSize : larger, growth, Owner.eye);
            icon.name(hasNames && !point.isAtBorder && isAlone(i), mapObjectTextIcon);
        }

        placePlayer(depth, half);
    }

    /// <summary>Of things that lie on each other, one says its name.</summary>
    private bool isAlone(int index)
    {
        for (int i = 0; i < index; i++)
        {
            Vector2 way = Vector2.Abs(icons[index].position - icons[i].position);
            if (icons[i].isVisible && way is { X: < 44f, Y: < 30f })
            {
                return false;
            }
        }

        return true;
    }

    private void placePlayer(Camera? depth, Vector2 half)
    {
        if (!playerMapIcon.IsAlive())
        {
            return;
        }

        bool isHere = !playerUseMapObjectInformation && Owner.place.isPlayersBuilding && !(depth != null && Owner.orbit.hasFigure);
        playerMapIcon.Object.SetActive(isHere);
        if (isHere)
        {
            Transform player = Owner.player!;
            Vector3 here = player.Position + playerIconOffset;
            Vector2 wanted = depth == null
                ? Owner.eye.toWindow(Owner.eye.placeOf(here)) : Owner.orbit.toWindow(here, depth);
            playerMapIcon.Offset = Owner.window.isRound
                ? borderPoint.InCircle(wanted, half.Y).place : borderPoint.InRectangle(wanted, half).place;

            // On a map from the side, whoever looks away from its reader looks up.
            float away = Owner.eye.mapCameraMovementType == mapSystem.mapCameraMovement.YZ ? -90f : 0f;
            playerMapIcon.Transform.LocalEulerAngles = new Vector3(0f, 0f, Owner.eye.turnOf(player) + away);
        }
    }

    /// <summary>In three dimensions, one sees all floors.</summary>
    private bool isOnMap(mapIcon icon, mapCreator map, bool allFloors)
    {
        mapMark shown = icon.shown;
        return (shown.visibleInAllBuildings || shown.buildingIndex == Owner.place.currentBuildingIndex)
            && (allFloors || !showIconsByFloor || shown.visibleInAllFloors || shown.floorIndex == Owner.place.currentFloorIndex)
            && (hiddenKinds.Count == 0 || !hiddenKinds.Contains(icon.kind.typeName))
            && (shown.mapPartIndex < 0 || shown.isRevealed
                || map.findPart(shown.buildingIndex, shown.floorIndex, shown.mapPartIndex) is not { mapPartEnabled: false });
    }

    private void drop(int index)
    {
        if (index >= 0)
        {
            Owner.selection.forget(icons[index]);
            icons[index].remove();
            icons.RemoveAt(index);
        }
    }
}
