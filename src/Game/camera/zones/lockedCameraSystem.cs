/*
 * Switches players' cameras between the fixed views of a level and the free view. It takes two
 * steps in a fixed order: getPlayerGameObject remembers a player and his camera, then
 * setCameraTransform looks for the view whose cameraPosition is the given place and hands it to
 * that camera. show takes both steps for the views to start with, which OnStart and then OnFrame
 * try until a player is there, and for those that tellAgain brings back from a save. Views are
 * told apart by their cameraPosition alone, in the save by its path.
 */
namespace Tarnwick.Game;

/// <summary>
/// The fixed views of a level. What a player walks into tells first who it is, then whose place the camera takes.
/// </summary>
[Order(90)]
public sealed partial class lockedCameraSystem : Component, ISavedProgress
{
    public List<cameraElement> lockedCameraList = [];

    /// <summary>
    /// True once no view to start with is waited for: none is set, one has found its player, or a
    /// saved game goes on. OnFrame does nothing from then on.
    /// </summary>
    private bool checkCamerasConfiguration;

    [NotLevelData]
    [BeginsAnew("who was there last")] public playerCamera? playerCameraManager { get; private set; }

    [NotLevelData]
    [BeginsAnew("who was there last")] public playerController? playerControlerManager { get; private set; }

    [NotLevelData]
    [BeginsAnew("who was there last")] public SceneObject? currentPlayer { get; private set; }

    /// <summary>Crates and empty vehicles change nobody's view.</summary>
    [ActsOnce]
    public void getPlayerGameObject(SceneObject? objectToCheck)
    {
        // All three are replaced together, and whoever sits at a wheel counts as the character. If
        // nobody is found they become null, so that the next setCameraTransform changes nothing.
        playerControlerManager = zoneVisitor.find(objectToCheck);
        currentPlayer = playerControlerManager.OrNull()?.Object;
        playerCameraManager = zoneVisitor.findCamera(playerControlerManager);
    }

    /// <summary>Gives the last player the view that has its camera there.</summary>
    [ActsOnce]
    public void setCameraTransform(SceneObject? cameraTransform)
    {
        // A camera that already stands there is left alone, so walking into the same place twice
        // doesn't begin the view anew.
        if (!playerCameraManager.IsAlive() || !cameraTransform.IsAlive()
            || playerCameraManager.lockedCameraPosition == cameraTransform.Transform)
        {
            return;
        }

        foreach (cameraElement zone in lockedCameraList)
        {
            // Cleared in each zone before its views are searched, so only a zone that has the
            // wanted view keeps the mark. A place that no view has leaves them all unmarked and
            // the camera as it was.
            zone.isCurrentCameraTransform = false;
            foreach (cameraAxis view in zone.cameraTransformList)
            {
                if (view.cameraPosition == cameraTransform.Transform)
                {
                    // The zone decides between free and locked for all its views; the view itself
                    // is handed over in both cases.
                    playerCameraManager.setCameraToFreeOrLocked(
                        zone.setCameraToFree ? playerCamera.typeOfCamera.free : playerCamera.typeOfCamera.locked, view);
                    zone.isCurrentCameraTransform = true;
                }
            }
        }
    }

    /// <summary>Which of these views each player has.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            Transform? eye = player.playerCameraManager?.previousLockedCameraAxisInfo?.cameraPosition.OrNull();
            bool isHere = eye != null
                && lockedCameraList.Exists(zone => zone.cameraTransformList.Exists(view => view.cameraPosition == eye));
            // A view that isn't in this list is written as an empty path, so each system speaks
            // only for its own views.
            kept.put($"view of {player.getPlayerSaveID()}", isHere ? eye!.Object.Path : "");
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            // Who wasn't there when the game was saved sees as the friend beside whom he stands.
            string own = $"view of {player.getPlayerSaveID()}";
            // Only a missing entry falls back on that of player 1. One that is there counts as it
            // stands, even if it is empty.
            SceneObject? eye = Scene.FindPath(kept.text(kept.has(own) ? own : "view of 1"));
            foreach (cameraAxis view in lockedCameraList.SelectMany(static zone => zone.cameraTransformList))
            {
                if (eye != null && view.cameraPosition == eye.Transform)
                {
                    // The player is put straight into his view, even if it slides when somebody
                    // walks in.
                    show(view, player.Object, maySlide: false);
                    if (player.currentNormal != Vector3.UnitY)
                    {
                        // He stands on a wall of a flat world.
                        player.playerCameraManager?.setLockedMainCameraTransformRotation(player.currentNormal);
                    }
                }
            }
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    /// <summary>
    /// Speaks up only when setCameraTransform is called with a place at which none of the views has
    /// its camera; otherwise the answer is null.
    /// </summary>
    protected override string? FindOversight(string operation, object? argument) =>
        operation == nameof(setCameraTransform) && argument is SceneObject place && !lockedCameraList.Exists(
            zone => zone.cameraTransformList.Exists(view => view.cameraPosition == place.Transform))
            ? $"no view has its `cameraPosition` at `{place.Name}`" : null;

    /// <summary>Whoever began in one of these views is the last player until somebody else comes.</summary>
    protected override string? FindGap(NameScope level) =>
        level.Calls(this, nameof(setCameraTransform)) && !level.Calls(this, nameof(getPlayerGameObject))
            && !lockedCameraList.Exists(static zone => zone.cameraTransformList.Exists(static view => view.startGameWithThisView))
            ? "changes nobody's view: whatever calls its `setCameraTransform` has to call `getPlayerGameObject` before" : null;

    protected override void OnStart()
    {
        foreach (cameraElement zone in lockedCameraList)
        {
            foreach (cameraAxis view in zone.cameraTransformList)
            {
                // Has to be done before a view is shown, so that the values kept are those of the
                // level and not of a camera already at work.
                rememberPlaces(zone, view);
            }
        }

        // A game that goes on does so in the view that it had.
        checkCamerasConfiguration = savedProgress.goesOn(Scene);
        if (!checkCamerasConfiguration)
        {
            showFirstView();
        }
    }

    protected override void OnFrame()
    {
        if (!checkCamerasConfiguration)
        {
            showFirstView();
        }
    }

    /// <summary>
    /// A missing axis or camera is only reported: the values that depend on it keep their defaults,
    /// and the other views are still prepared.
    /// </summary>
    private void rememberPlaces(cameraElement zone, cameraAxis view)
    {
        if (view.axis.IsAlive())
        {
            view.originalPivotRotationY = view.axis.LocalEulerAngles.Y;
            view.originalCameraAxisLocalPosition = view.axis.LocalPosition;
        }
        else
        {
            Print($"WARNING: camera axis on {zone.name} {view.name} not found, check the locked camerasystem settings");
        }

        // With the camera tilted by 20 degrees and its axis by 10, 30 are kept; without an axis,
        // the camera's own 20.
        if (view.cameraPosition.IsAlive())
        {
            // What the level has tilted at the axis stays, too, when a hand turns the view.
            view.originalCameraRotationX = view.cameraPosition.LocalEulerAngles.X + (view.axis.OrNull()?.LocalEulerAngles.X ?? 0f);
        }
        else
        {
            Print($"WARNING: camera position on {zone.name} {view.name} not found, check the locked camerasystem settings");
        }

        if (view.lockedCameraPivot.IsAlive())
        {
            // Taken in the world, whereas the place of the axis above is relative to its parent.
            view.originalLockedCameraPivotPosition = view.lockedCameraPivot.Position;
        }
    }

    /// <summary>A view to start with waits until its player is there.</summary>
    private void showFirstView()
    {
        // Begins as true only if no view is to start with. Otherwise it is false, and a show that
        // finds its player below makes it true.
        checkCamerasConfiguration =
            !lockedCameraList.Exists(static zone => zone.cameraTransformList.Exists(static view => view.startGameWithThisView));
        foreach (cameraElement zone in lockedCameraList)
        {
            foreach (cameraAxis view in zone.cameraTransformList)
            {
                if (!view.startGameWithThisView)
                {
                    continue;
                }

                if (view.useMultiplePlayers)
                {
                    foreach (SceneObject player in view.playerForViewList)
                    {
                        // With |= show runs for each player in the list, even after one was found;
                        // a || would skip the rest. One player who is there is enough to end the
                        // waiting.
                        checkCamerasConfiguration |= show(view, player, view.smoothTransitionAtStart);
                    }
                }
                else
                {
                    // Whoever plays along begins as the first player does.
                    if (view.playerForView.IsAlive())
                    {
                        foreach (playerController other in localPlayers.In(Scene))
                        {
                            // The first player is left out here, since his turn comes below. The
                            // result is dropped: those who play along don't end the waiting for
                            // him.
                            _ = other.Object != view.playerForView && show(view, other.Object, view.smoothTransitionAtStart);
                        }
                    }

                    // Comes after the others, so that he is the last player remembered.
                    checkCamerasConfiguration |= show(view, view.playerForView, view.smoothTransitionAtStart);
                }
            }
        }
    }

    /// <summary>
    /// False only if the player isn't there. True doesn't say that the view has changed: he may
    /// have had it already.
    /// </summary>
    private bool show(cameraAxis view, SceneObject? player, bool maySlide)
    {
        if (!player.IsAlive())
        {
            return false;
        }

        bool slides = view.smoothCameraTransition;
        // Can only take the sliding away: a view that cuts still cuts when maySlide is true. The
        // view is shared by all who enter, so its own setting is put back after the call.
        view.smoothCameraTransition &= maySlide;
        getPlayerGameObject(player);
        setCameraTransform(view.cameraPosition.OrNull()?.Object);
        view.smoothCameraTransition = slides;
        return true;
    }
}
