namespace Tarnwick.Game;

/// <summary>A strip that shows what lies in which direction: what is straight ahead stands in its middle.</summary>
public sealed class mapCompass : ComponentPart<mapSystem>
{
    private const float LeastScale = 0.6f;
    private const float RoomAtEnd = 26f;
    private const float Beside = 1.2f;

    private readonly List<(Element element, float angle)> ticks = [];
    private readonly List<(mark mark, mapMark shown, mapSystem.compassIconInfo icon)> marked = [];
    private bool isWanted = true;

    public bool showIntermediateDirections;
    [BeginsAnew("shows where he looks", Reach = AnewReach.All)] public Element? compassWindow;

    /// <summary>Holds the icons of things.</summary>
    public Element? compassElementsParent;

    /// <summary>The usual icon: its image takes the picture and colour of the kind.</summary>
    public SceneObject? compassIconTemplate;
    public Element? north;
    public Element? south;
    public Element? east;
    public Element? west;
    public Element? northEast;
    public Element? southEast;
    public Element? southWest;
    public Element? northWest;

    /// <summary>Goes along with the player, and holds what lies in each direction: z is north, and x is east.</summary>
    [BeginsAnew("stays with him", Reach = AnewReach.All)] public Transform? compassDirections;
    public SceneObject? northGameObject;
    public SceneObject? southGameObject;
    public SceneObject? eastGameObject;
    public SceneObject? westGameObject;
    public SceneObject? northEastGameObject;
    public SceneObject? southEastGameObject;
    public SceneObject? southWestGameObject;
    public SceneObject? northwestGameObject;

    /// <summary>Copied for every fifteen degrees between the directions.</summary>
    public Element? compassTick;

    /// <summary>Canvas units of one degree.</summary>
    public float compassScale = 1f;

    /// <summary>How high on the strip the directions stand.</summary>
    public float compassOffset;

    /// <summary>Where the signs of things that lie further round stay: from the strip's middle, the left one below 0.</summary>
    public float maximumLeftDistance;
    public float maximumRightDistance;

    /// <summary>All signs on the strip, in the order in which they came.</summary>
    [BeginsAnew("things are marked anew")] public List<mapSystem.compassIconInfo> compassIconList { get; } = [];

    internal bool hasBegun { get; private set; }

    /// <summary>Steps aside for others, such as a camera that looks elsewhere.</summary>
    public void enableOrDisableCompass(bool state)
    {
        isWanted = state;
        showWindow();
    }

    /// <summary>Puts something of one's own on the strip. The icon hangs there already.</summary>
    public mapSystem.compassIconInfo addCompassIcon(
        SceneObject objectToFollow, SceneObject icon, float verticalOffset, bool useCompassClamp)
    {
        var added = new mapSystem.compassIconInfo
        {
            Name = objectToFollow.Name,
            iconGameObject = icon,
            iconRectTransform = icon.GetOrAdd<Element>(),
            iconTargetTransform = objectToFollow.Transform,
            verticalOffset = verticalOffset,
            useCompassClamp = useCompassClamp,
        };
        compassIconList.Add(added);
        return added;
    }

    /// <summary>The directions take their places.</summary>
    public void setCompassInitialState()
    {
        showWindow();
        if (!Owner.compassEnabled || hasBegun)
        {
            return;
        }

        hasBegun = true;
        addDirection(north, northGameObject, isBetween: false);
        addDirection(south, southGameObject, isBetween: false);
        addDirection(east, eastGameObject, isBetween: false);
        addDirection(west, westGameObject, isBetween: false);
        addDirection(northEast, northEastGameObject, isBetween: true);
        addDirection(southWest, southWestGameObject, isBetween: true);
        addDirection(southEast, southEastGameObject, isBetween: true);
        addDirection(northWest, northwestGameObject, isBetween: true);
        if (compassTick.IsAlive())
        {
            for (int angle = 0; angle < 360; angle += 15)
            {
                if (angle % 45 != 0)
                {
                    ticks.Add((Scene.Copy(compassTick.Object, compassTick.Transform.Parent).Get<Element>()!, angle));
                }
            }

            compassTick.Object.SetActive(false);
        }
    }

    internal void follow(mark mark)
    {
        int index = marked.FindIndex(one => one.mark == mark);
        if (index >= 0 && marked[index].shown == mark.onMap)
        {
            return;
        }

        drop(index);
        if (!Owner.compassEnabled || !compassElementsParent.IsAlive() || mark.onMap is not { } wanted
            || mark.isOf(Owner.playerControllerManager))
        {
            return;
        }

        mapIconType? kind = Owner.mapCreatorManager.OrNull()?.mapIconTypes.FindLast(kind => kind.typeName == wanted.typeName);
        if (kind == null || !(wanted.setCustomCompassSettings ? wanted.useCompassIcon : kind.useCompassIcon))
        {
            return;
        }

        if (kind.make(wanted.compassIconPrefab ?? kind.compassIconPrefab, compassIconTemplate, compassElementsParent) is { } made)
        {
            made.Object.Name = mark.target.Name;
            float height = wanted.setCustomCompassSettings ? wanted.verticalOffset : kind.verticalOffset;
            marked.Add((mark, wanted, addCompassIcon(mark.target, made.Object, height, useCompassClamp: true)));
        }
    }

    internal void forget(mark mark) => drop(marked.FindIndex(one => one.mark == mark));

    /// <summary>Everything on the strip moves to where it lies for whoever looks ahead.</summary>
    public void updateCompassIcons()
    {
        showWindow();
        if (Owner.window.mapOpened || !compassWindow.IsAlive() || !compassWindow.Object.IsActive)
        {
            return;
        }

        Vector3 look = Owner.eye.look, up = Owner.eye.playerUp, player = Owner.player!.Position;
        float half = compassWindow.ActualSize.X * 0.5f;
        foreach ((Element element, float angle) in ticks)
        {
            pass(element, Owner.eye.rose.findAngle(angle, look) * compassScale, 0f, half);
        }

        compassDirections.OrNull()?.Position = player;
        compassDirections.OrNull()?.Rotation = Owner.eye.rose.turn;
        int left = 0, right = 0;
        for (int i = compassIconList.Count - 1; i >= 0; i--)
        {
            if (!compassIconList[i].iconGameObject.IsAlive())
            {
                compassIconList.RemoveAt(i);
            }
        }

        // A goal may lead to what somebody has dropped on his way there.
        foreach ((mark mark, _, mapSystem.compassIconInfo icon) in marked)
        {
            icon.iconTargetTransform = mark.target.IsAlive() ? mark.place : null;
        }

        foreach (mapSystem.compassIconInfo icon in compassIconList)
        {
            if (!icon.iconRectTransform.IsAlive() || !icon.iconTargetTransform.IsAlive())
            {
                continue;
            }

            Transform target = icon.iconTargetTransform;
            Vector3 way = (target.Object.IsActive ? target.Position - player : Vector3.Zero).OnPlane(up);
            float x = Maths.SignedAngleOnPlane(look, way, up) * compassScale;
            if (!icon.useCompassClamp)
            {
                pass(icon.iconRectTransform, x, icon.verticalOffset, half);
                continue;
            }

            // Whoever sits in the same car lies in no direction.
            bool isThere = way.LengthSquared() > Beside * Beside;
            icon.iconRectTransform.Object.SetActive(isThere);
            if (isThere)
            {
                // Beyond the ends one stands beside the other.
                (float from, float to) = maximumLeftDistance < maximumRightDistance
                    ? (maximumLeftDistance, maximumRightDistance) : (-half, half);
                x = x <= from ? from + (RoomAtEnd * left++) : x >= to ? to - (RoomAtEnd * right++) : x;
                icon.iconRectTransform.Offset = new Vector2(x, icon.verticalOffset);
            }
        }
    }

    /// <summary>It leaves the strip at its ends, pale there so that nothing appears all at once.</summary>
    private static void pass(Element element, float x, float height, float half)
    {
        bool isSeen = MathF.Abs(x) < half;
        element.Object.SetActive(isSeen);
        if (isSeen)
        {
            element.Opacity = Maths.Clamp01((half - MathF.Abs(x)) / 30f);
            element.Offset = new Vector2(x, height);
        }
    }

    private void addDirection(Element? sign, SceneObject? target, bool isBetween)
    {
        sign.OrNull()?.Object.SetActive(false);
        if (sign.IsAlive() && target.IsAlive() && (showIntermediateDirections || !isBetween))
        {
            addCompassIcon(target, sign.Object, compassOffset, useCompassClamp: false);
        }
    }

    private void showWindow() => compassWindow.OrNull()?.Object.SetActive(Owner.compassEnabled && isWanted && hasRoom());

    /// <summary>On a small part of a shared screen nobody could read it, and beside a friend touch buttons lie there.</summary>
    private bool hasRoom() => Owner.pauseManager is not { } menus || menus.mainCanvas.OrNull() is not { } canvas
        || (canvas.Scale >= LeastScale && !(menus.useTouchControls && canvas.Size.X < placeForFingers.NarrowScreen));

    private void drop(int index)
    {
        if (index >= 0)
        {
            compassIconList.Remove(marked[index].icon);
            marked[index].icon.iconGameObject.OrNull()?.Destroy();
            marked.RemoveAt(index);
        }
    }
}
