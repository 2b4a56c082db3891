/*
 * Keeps one marker for each pickup announced through setPickUpIcon and, in OnAfterFrame, moves it
 * to where that pickup appears on this player's canvas or hides it. Entries are found again by
 * objectID, for pausing as well as for removal. An entry goes either because removeAtTargetByID is
 * called, or because OnAfterFrame finds its target gone; only the second way also reports to the
 * pickUpManager. OnCreate signs this player up there.
 */
namespace Tarnwick.Game;

/// <summary>Icons on one player's screen over the things that can be picked up.</summary>
public sealed class playerPickupIconManager : Component, IHudPart
{
    public bool showIconsActive = true;

    /// <summary>Carries a <see cref="pickUpIcon"/>.</summary>
    public SceneObject? pickUpIconObject;
    public Transform? pickupObjectIconParent;

    /// <summary>What hides pickups from the player.</summary>
    public LayerMask layer;
    public LayerMask layerForFirstPerson;
    public checkIconType checkIcontype;
    public float maxDistanceIconEnabled;
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }

    /// <summary>The scene's own is taken when none is named.</summary>
    public pickUpManager? mainPickupManager;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    private readonly List<pickUpIconInfo> pickUpIconList = [];
    private bool showIconsPaused;

    /// <summary>When an icon shows.</summary>
    public enum checkIconType
    {
        /// <summary>Near enough, with nothing between.</summary>
        raycast = 0,
        distance = 1,
        /// <summary>
        /// Distance and obstacles don't count, but the pickup must still be active, on the screen
        /// and not paused.
        /// </summary>
        always_visible = 2,

        /// <summary>This player has none.</summary>
        nothing = 3,
    }

    public bool isOverlay => true;

    public void showHudPart(bool state) => pauseOrResumeShowIcons(!state);

    public void pauseOrResumeShowIcons(bool state)
    {
        showIconsPaused = state;
        // The parent is switched as a whole, since OnAfterFrame stops while paused and would leave
        // each icon as it last stood.
        pickupObjectIconParent.OrNull()?.Object.SetActive(!state);
    }

    public void setPickUpIcon(SceneObject target, Texture? texture, int objectID)
    {
        if (checkIcontype == checkIconType.nothing || !pickUpIconObject.IsAlive())
        {
            return;
        }

        SceneObject made = Scene.Copy(pickUpIconObject, pickupObjectIconParent.OrNull());
        if (made.Get<pickUpIcon>() is not { } template)
        {
            Scene.Log.Error($"{Object.Path}: the template of pickup icons has no pickUpIcon");
            made.Destroy();
            return;
        }

        pickUpIconInfo icon = template.pickUpElementInfo;
        RawImage? picture = icon.texture.OrNull()?.GetOrAdd<RawImage>();
        // The given texture wins over the template's own picture; only when both are missing is
        // the copy thrown away.
        if (picture != null && (picture.Texture = texture ?? picture.Texture) == null)
        {
            // An empty frame tells nobody anything.
            made.Destroy();
            return;
        }

        // A template may name one of its parts as the icon; otherwise the whole copy is switched
        // and moved.
        icon.iconObject = icon.iconObject.OrNull() ?? made;
        icon.iconRectTransform = icon.iconRectTransform.OrNull() ?? icon.iconObject.GetOrAdd<Element>();
        (icon.ID, icon.target) = (objectID, target);
        // Hidden until OnAfterFrame has found its place, or it would show where the template
        // stands.
        icon.iconObject.SetActive(false);
        pickUpIconList.Add(icon);
    }

    /// <summary>
    /// The flag takes effect in the next OnAfterFrame; an unknown ID changes nothing.
    /// </summary>
    public void setPauseState(bool state, int objectID) => pickUpIconList.Find(icon => icon.ID == objectID)?.paused = state;

    public void removeAtTargetByID(int objectID)
    {
        int index = pickUpIconList.FindIndex(icon => icon.ID == objectID);
        if (index >= 0)
        {
            drop(index);
        }
    }

    /// <summary>
    /// The index must be a valid one. The ID is read before the entry is dropped, because
    /// afterwards the index means the next entry.
    /// </summary>
    public void removeAtTarget(int index)
    {
        mainPickupManager.OrNull()?.removeElementFromPickupListCalledByPlayer(pickUpIconList[index].ID);
        drop(index);
    }

    protected override void OnCreate()
    {
        mainPickupManager = mainPickupManager.OrNull() ?? Scene.Find<pickUpManager>();
        mainPickupManager.OrNull()?.addNewPlayer(this);
    }

    protected override void OnAfterFrame()
    {
        if (!showIconsActive || showIconsPaused || !pauseManager.IsAlive() || playerCameraManager?.mainCamera.OrNull() is not { } camera)
        {
            return;
        }

        Vector2 canvas = pauseManager.getMainCanvasSizeDelta();
        for (int i = 0; i < pickUpIconList.Count; i++)
        {
            pickUpIconInfo icon = pickUpIconList[i];
            if (!icon.target.IsAlive())
            {
                removeAtTarget(i);
                // The list has just shrunk under the loop, so the rest waits for the next frame:
                // three vanished pickups take three frames to clear.
                return;
            }

            // Somebody looks at it from near. A friend still sees the others.
            if (icon.paused)
            {
                show(icon, false);
                continue;
            }

            Vector3 place = icon.target.Transform.Position;
            var point = overlayPoint.Of(place, camera, canvas);
            // The ray of isSeen comes last, so it is spent only on active pickups within the
            // screen.
            bool isShown = icon.target.IsActive && point.IsOnScreen && isSeen(place, camera.Transform.Position);
            if (isShown && icon.iconRectTransform.OrNull() is { } sign)
            {
                sign.Offset = playerCameraManager.seesFigure
                    ? icon.figure.place(point.Offset, sign.ActualSize, playerCameraManager, canvas) : point.Offset;
            }

            show(icon, isShown);
        }
    }

    private static void show(pickUpIconInfo icon, bool state)
    {
        if (icon.iconObject.IsAlive() && icon.iconObject.IsActiveSelf != state)
        {
            icon.iconObject.SetActive(state);
        }
    }

    private bool isSeen(Vector3 place, Vector3 eye)
    {
        if (checkIcontype is checkIconType.always_visible or checkIconType.nothing)
        {
            return true;
        }

        // From the pickup to the eye, so its length serves as distance and as reach of the ray.
        // For a pickup at (0, 0, 0) and an eye at (0, 3, 4) it is 5, with direction (0, 0.6, 0.8);
        // a limit of 4 gives false before any ray is cast.
        Vector3 way = eye - place;
        float distance = way.Length();
        LayerMask obstacles = playerControllerManager?.firstPersonActive == true ? layerForFirstPerson : layer;
        return distance <= maxDistanceIconEnabled
            && (checkIcontype == checkIconType.distance || !Physics.Look(place, way / distance, out _, distance, obstacles));
    }

    private void drop(int index)
    {
        pickUpIconList[index].iconObject.OrNull()?.Destroy();
        pickUpIconList.RemoveAt(index);
    }
}
