namespace Tarnwick.Game;

/// <summary>
/// What leads players to places and things: icons over them, arrows at the border of the screen. Each player sees them from where it is.
/// </summary>
public sealed class screenObjectivesSystem : Component, IMarkFace
{
    private readonly List<objectiveTint> tints = [];
    private int currentID;
    private markRegister? register;

    public List<objectiveIconElement> objectiveIconList = [];

    private markRegister marks => register.OrNull() ?? (register = markRegister.Of(Scene));

    public int getCurrentID() => currentID;

    public void increaseCurrentID() => currentID++;

    /// <summary>Marks something on every player's screen.</summary>
    /// <param name="radiusDistance">Below 0: as the kind says.</param>
    /// <param name="objectiveIconName">One of <see cref="objectiveIconList"/>.</param>
    /// <param name="removeCustomObjectiveColor">The thing keeps its own colour.</param>
    /// <param name="iconOffset">How far above the object the icon stands.</param>
    public void addElementToScreenObjectiveList(
        SceneObject obj, bool useCloseDistance, float radiusDistance, bool showOffScreen, bool showDistanceInfo, string objectiveIconName,
        bool useCustomObjectiveColor, Colour objectiveColor, bool removeCustomObjectiveColor, float iconOffset) =>
        add(obj, null,
            new request(useCloseDistance, radiusDistance, showOffScreen, showDistanceInfo, objectiveIconName, removeCustomObjectiveColor
            ? null : useCustomObjectiveColor ? objectiveColor : findKind(objectiveIconName)?.objectiveColor, iconOffset));

    /// <summary>Takes a thing off all screens, maps and compasses, without anybody having reached it.</summary>
    public void removeGameObjectFromList(SceneObject objectToRemove) => marks.remove(objectToRemove);

    /// <inheritdoc cref="removeGameObjectFromList"/>
    public void removeGameObjectListFromList(List<SceneObject> list)
    {
        foreach (SceneObject item in list.ToArray())
        {
            marks.remove(item);
        }
    }

    /// <summary>Shows a marked thing's icons again, or hides them for a while.</summary>
    public void setScreenObjectiveVisibleState(bool state, SceneObject mapObject) =>
        marks.find(mapObject)?.onScreen?.showIconPaused = !state;

    void IMarkFace.follow(mark mark)
    {
        if (mark.onScreen == null)
        {
            fadeTint(mark.target);
        }
    }

    void IMarkFace.forget(mark mark) => fadeTint(mark.target);

    /// <summary>False if there is no such kind.</summary>
    internal bool add(SceneObject target, playerScreenObjectivesSystem? player, in request wanted)
    {
        int id = currentID++;
        if (findKind(wanted.objectiveIconName) is not { } kind)
        {
            Print($"{target.Path}: Element not found in objective icon list: \"{wanted.objectiveIconName}\"");
            return false;
        }

        var shown = new screenMark
        {
            ID = id,
            kind = kind,
            useCloseDistance = wanted.useCloseDistance,
            closeDistance = wanted.radiusDistance < 0f ? kind.minDefaultDistance : wanted.radiusDistance,
            showOffScreenIcon = wanted.showOffScreen,
            showDistance = wanted.showDistanceInfo,
            iconOffset = wanted.iconOffset,
        };
        if (player != null)
        {
            shown.players.Add(player);
        }

        marks.put(target, shown);
        if (kind.changeObjectiveColors && wanted.tint is { } colour)
        {
            tint(target, colour);
        }
        else
        {
            fadeTint(target);
        }

        return true;
    }

    /// <summary>A player came close enough: the mark ends for all, and the place tells whom it concerns, once.</summary>
    internal void reach(mark reached)
    {
        SceneObject target = reached.target;
        mapObjectInformation? place = target.Get<mapObjectInformation>();
        marks.remove(target);
        place.OrNull()?.reach();
    }

    protected override void OnCreate() => marks.join(this);

    protected override void OnDestroy() => register.OrNull()?.leave(this);

    protected override void OnFrame()
    {
        for (int i = tints.Count - 1; i >= 0; i--)
        {
            if (!tints[i].step(Time.Delta))
            {
                tints.RemoveAt(i);
            }
        }
    }

    /// <summary>Of several kinds with one name the last one counts.</summary>
    private objectiveIconElement? findKind(string name) => objectiveIconList.FindLast(kind => kind.name == name);

    private void tint(SceneObject target, Colour colour)
    {
        objectiveTint? known = tints.Find(one => one.target == target);
        if (known == null)
        {
            tints.Add(known = new objectiveTint(target));
        }

        known.show(colour);
    }

    private void fadeTint(SceneObject target)
    {
        foreach (objectiveTint tint in tints)
        {
            if (tint.target == target)
            {
                tint.fade();
            }
        }
    }

    /// <summary>A kind of icon, chosen by its name.</summary>
    public sealed class objectiveIconElement
    {
        public string name = "";

        /// <summary>The icon's template.</summary>
        public objectiveIconInfo? iconInfoElement;

        /// <summary>What is marked takes <see cref="objectiveColor"/> as long as it is.</summary>
        public bool changeObjectiveColors = true;
        public Colour objectiveColor = Colour.White;

        /// <summary>How near counts as reached where nothing else is said.</summary>
        public float minDefaultDistance = 10f;

        /// <summary>Signs fade nearer than this …</summary>
        public float besideDistance;

        /// <summary>… and nearer than this while the player sees what they lead to.</summary>
        public float plainSightDistance;
    }

    internal readonly record struct request(
        bool useCloseDistance, float radiusDistance, bool showOffScreen,
        bool showDistanceInfo, string objectiveIconName, Colour? tint, float iconOffset);
}
