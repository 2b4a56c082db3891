/*
 * Keeps one marker for each marked thing that this player should see, and moves them after every
 * frame. Requests to mark or unmark go to the scene's manager and the shared register; the list of
 * markers changes only when the register calls follow or forget. Each frame then measures the
 * distance to each thing, ends marks that were reached, and places and fades the other markers.
 * While a menu pauses the signs, their parent is hidden but reaching is still noticed.
 */
namespace Tarnwick.Game;

/// <summary>The markers on one player's screen: icons on what is in view, arrows at the border toward what isn't.</summary>
[Order(130)]
public sealed class playerScreenObjectivesSystem : Component, IHudPart, IMarkFace
{
    /// <summary>What a sign needs on each side, with the distance below it.</summary>
    private static readonly Vector2 RoomForDistance = new(40f, 48f);

    private readonly List<objectiveMarker> markers = [];
    private markRegister? register;

    public bool showObjectivesActive = true;

    /// <summary>Arrows stand on a rectangle of this share of the screen.</summary>
    public float iconOffset = 0.85f;

    /// <summary>Holds all icons of this player.</summary>
    public Element? objectiveIconParent;

    /// <summary>The scene's own is taken when none is named.</summary>
    public screenObjectivesSystem? screenObjectivesManager;
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>
    /// Stops the placing of markers but not the check for reaching, see OnAfterFrame.
    /// </summary>
    public bool showObjectivesPaused { get; private set; }

    public bool isOverlay => true;

    /// <summary>
    /// The state is turned round: a shown HUD part means that objectives aren't paused.
    /// </summary>
    public void showHudPart(bool state) => pauseOrResumeShowObjectives(!state);

    public void pauseOrResumeShowObjectives(bool state)
    {
        showObjectivesPaused = state;
        objectiveIconParent.OrNull()?.Object.SetActive(!state);
    }

    /// <summary>Whether this player sees a marker on the thing.</summary>
    public bool objectAlreadyOnList(SceneObject target) => markers.Exists(marker => marker.mark.target == target);

    /// <summary>
    /// Marks something on this player's screen alone, such as an enemy that it found, or with <paramref name="addIconOnRestOfPlayers"/> on
    /// all.
    /// </summary>
    public void addElementToPlayerList(
        SceneObject obj, bool addMapIcon, bool useCloseDistance, float radiusDistance, bool showOffScreen, bool showMapWindowIcon,
        bool showDistanceInfo, string objectiveIconName, bool useCustomObjectiveColor,
        Colour objectiveColor, bool removeCustomObjectiveColor,
        int buildingIndex, float iconOffset, bool addIconOnRestOfPlayers)
    {
        // A thing that already has a marker here is left as it is, so a second call can't change
        // its colour or distance.
        if (!screenObjectivesManager.IsAlive() || !obj.IsAlive() || objectAlreadyOnList(obj))
        {
            return;
        }

        // Another player found it before: now both see it.
        if (register.OrNull()?.find(obj) is { onScreen: { players.Count: > 0 } shown } known)
        {
            // The first finder's kind, colour and distances stay; this call's own settings aren't
            // used.
            shown.players.Add(this);
            register!.tell(known);
            return;
        }

        // Null leaves the thing its own colour and outranks a custom one. Otherwise the last kind
        // of that name decides, as it does in the manager.
        Colour? tint = removeCustomObjectiveColor ? null
            : useCustomObjectiveColor ? objectiveColor
            : screenObjectivesManager.objectiveIconList.FindLast(kind => kind.name == objectiveIconName)?.objectiveColor;
        // Null in place of a player leaves the mark's list of players empty, which means
        // everybody.
        bool isAdded = screenObjectivesManager.add(obj, addIconOnRestOfPlayers ? null : this, new(
            useCloseDistance, radiusDistance, showOffScreen, showDistanceInfo, objectiveIconName, tint, iconOffset));
        // The map needs both flags, and a kind that exists: add returns false for an unknown name,
        // and then nothing goes on the map either.
        if (isAdded && addMapIcon && showMapWindowIcon)
        {
            register!.put(obj, new mapMark
            {
                typeName = mark.GoalKind,
                name = obj.Name,
                buildingIndex = buildingIndex,
                visibleInAllBuildings = true,
                visibleInAllFloors = true
            });
        }
    }

    /// <summary>This player no longer sees the marker. Those who share it lose it too.</summary>
    public void removeElementFromListByPlayer(SceneObject objectToRemove)
    {
        if (register.OrNull()?.find(objectToRemove) is not { onScreen: { } shown } mark || !shown.isFor(this))
        {
            return;
        }

        // With several players listed only this one leaves, and the others keep their markers.
        // With one, or with the empty list of a mark for all, the whole mark goes.
        if (shown.players.Count > 1)
        {
            shown.players.Remove(this);
            register!.tell(mark);
        }
        else
        {
            register!.remove(objectToRemove);
        }
    }

    void IMarkFace.follow(mark mark)
    {
        int index = markers.FindIndex(marker => marker.mark == mark);
        // A marker keeps the screenMark it was made with. If the thing was marked anew, that is
        // another object, so the old marker is dropped and a new one is built below.
        if (index >= 0 && markers[index].shown == mark.onScreen && mark.onScreen.isFor(this))
        {
            return;
        }

        if (index >= 0)
        {
            drop(index);
        }

        // The marker copies the kind's template under the parent as it is made, so both must be
        // alive by now.
        if (mark.onScreen?.isFor(this) == true && !mark.isOf(playerControllerManager)
            && objectiveIconParent.IsAlive() && mark.onScreen.kind.iconInfoElement.IsAlive())
        {
            markers.Add(new objectiveMarker(mark, objectiveIconParent));
        }
    }

    void IMarkFace.forget(mark mark)
    {
        int index = markers.FindIndex(marker => marker.mark == mark);
        if (index >= 0)
        {
            drop(index);
        }
    }

    protected override void OnCreate()
    {
        screenObjectivesManager = screenObjectivesManager.OrNull() ?? Scene.Find<screenObjectivesSystem>();
        register = markRegister.Of(Scene);
        register.join(this);
    }

    protected override void OnDestroy() => register.OrNull()?.leave(this);

    protected override void OnAfterFrame()
    {
        if (!showObjectivesActive || markers.Count == 0 || !playerControllerManager.IsAlive() || !pauseManager.IsAlive()
            || playerCameraManager?.mainCamera.OrNull() is not { } camera)
        {
            return;
        }

        Vector2 canvas = pauseManager.getMainCanvasSizeDelta();
        Vector3 player = playerControllerManager.occupation.presence.Position;
        // Backwards, because reaching a mark can drop markers from the list while it is being
        // walked.
        for (int i = markers.Count - 1; i >= 0; i--)
        {
            // What follows from reaching one may end others.
            if (i >= markers.Count || !markers[i].mark.target.IsAlive())
            {
                continue;
            }

            objectiveMarker marker = markers[i];
            Vector3 target = marker.target;
            float distance = Vector3.Distance(player, target);
            // Asked before the pause is looked at, because the marker remembers a yes. Who passes
            // at 8 m of a closeDistance of 10 with his map open has reached it once the map
            // closes, even if he is 30 m away by then.
            bool isReached = marker.isReached(player);
            if (showObjectivesPaused)
            {
                continue;
            }

            if (isReached)
            {
                screenObjectivesManager.OrNull()?.reach(marker.mark);
            }
            else if (marker.shown.showIconPaused || !marker.mark.target.IsActive)
            {
                // The marker stays in the list, and follow shows it again once the reason is gone.
                marker.hide();
            }
            else
            {
                Vector2 edge = (canvas * 0.5f) - RoomForDistance;
                Vector2 bearing = borderPoint.Bearing(
                    target - camera.Transform.Position, camera.Transform.Right, playerControllerManager.occupation.upThere);
                // On a canvas of 1920 by 1080 with an iconOffset of 0.85, arrows stand up to 816
                // and 459 from the middle, and signs in view up to 920 and 492.
                marker.follow(overlayPoint.Of(target, camera, canvas), bearing, canvas * (0.5f * iconOffset), edge, distance);
                marker.settle();
                // Comes after follow, which decides whether the icon in view is shown; isNeeded
                // reads that.
                marker.fade(isNeeded(marker, distance, camera.Transform.Position), Scene.Interface.FrameSeconds);
            }
        }
    }

    /// <summary>Nobody is led to somebody beside him, nor to a friend whom he sees.</summary>
    private bool isNeeded(objectiveMarker marker, float distance, Vector3 eye)
    {
        Transform place = marker.mark.place;
        // With a besideDistance of 5 and a plainSightDistance of 30, a sign fades at 3 m, and at
        // 20 m if the thing is in view and sight reaches it. At 40 m it stays. The ray is the last
        // test, so it is cast only for near things in view.
        return distance >= marker.shown.kind.besideDistance
            && (!marker.isInView || distance >= marker.shown.kind.plainSightDistance
                || !plainSight.reaches(playerControllerManager, eye, place, place.Position + place.Up, LayerMask.Of(0)));
    }

    private void drop(int index)
    {
        // The icon goes first, since the list holds the marker through which it is destroyed.
        markers[index].remove();
        markers.RemoveAt(index);
    }
}
