/*
 * Sweeps a capsule from the eye to the player after each frame and reports what it touches to the
 * scene's setTransparentSurfacesSystem, which does the fading. Two lists carry the state: what
 * this sweep hit, and what is registered under this player's number. Newcomers are registered, and
 * whatever is no longer hit is given back. Switching the check off or disabling the component
 * gives everything back.
 */
namespace Tarnwick.Game;

/// <summary>Finds what stands between a player and the camera, so that it turns see-through.</summary>
[Order(120)]
public sealed class setTransparentSurfaces : Component, IViewFollower
{
    public bool checkSurfaceEnabled = true;

    /// <summary>What can turn see-through.</summary>
    public LayerMask layer;
    public Transform? rayOriginPosition;
    public Transform? rayTargetPosition;
    public float capsuleCastRadius = 0.3f;
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    private readonly List<Collider> hits = [];
    private readonly List<SceneObject> surfaces = [];
    /// <summary>
    /// Kept from frame to frame, so that the system hears only of changes.
    /// </summary>
    private readonly List<SceneObject> currentSurfaceGameObjectFoundList = [];
    private setTransparentSurfacesSystem? setTransparentSurfacesManager;

    public int playerID { get; private set; }

    void IViewFollower.seeThrough(bool state) => setCheckSurfaceEnabled(state);

    public void setCheckSurfaceEnabled(bool state)
    {
        checkSurfaceEnabled = state;
        if (!state)
        {
            checkSurfacesToRemove();
        }
    }

    /// <summary>This player needs none of them any longer.</summary>
    public void checkSurfacesToRemove()
    {
        // With no hits listed, forgetOthers gives back all that is held.
        surfaces.Clear();
        forgetOthers();
    }

    protected override void OnStart()
    {
        setTransparentSurfacesManager = Scene.Find<setTransparentSurfacesSystem>();
        playerID = playerControllerManager?.playerID ?? 0;
    }

    protected override void OnAfterFrame()
    {
        if (!checkSurfaceEnabled || !setTransparentSurfacesManager.IsAlive())
        {
            return;
        }

        if (!rayOriginPosition.IsAlive() || !rayTargetPosition.IsAlive())
        {
            Print("WARNING: Ray Origin Position or Ray Target Position hasn't been assigned in the Set Transparent Surfaces settings");
            // Otherwise the warning would be printed every frame.
            checkSurfaceEnabled = false;
            return;
        }

        surfaces.Clear();
        findSurfaces(rayOriginPosition.Position, rayTargetPosition.Position);
        foreach (SceneObject surface in surfaces)
        {
            if (!currentSurfaceGameObjectFoundList.Contains(surface))
            {
                currentSurfaceGameObjectFoundList.Add(surface);
                // The entry must exist first: addPlayerIDToSurface does nothing for a surface it
                // can't find.
                setTransparentSurfacesManager.addNewSurface(surface);
                setTransparentSurfacesManager.addPlayerIDToSurface(playerID, surface);
            }
        }

        forgetOthers();
    }

    protected override void OnDisable() => checkSurfacesToRemove();

    private void findSurfaces(Vector3 eye, Vector3 player)
    {
        // The ends are drawn in so that the round caps stop at eye and player: 4 m apart with
        // radius 0.3, the axis runs from 0.3 to 3.7. At 0.4 m half the distance counts, and both
        // ends meet in the middle instead of crossing.
        Vector3 inward = (player - eye).Normalized() * MathF.Min(capsuleCastRadius, Vector3.Distance(eye, player) * 0.5f);
        Physics.OverlapCapsule(eye + inward, player - inward, capsuleCastRadius, hits, layer);
        foreach (Collider hit in hits)
        {
            // An object with several colliders counts once, and the player's own never.
            if (!surfaces.Contains(hit.Object) && hit.Object != playerControllerManager?.Object)
            {
                surfaces.Add(hit.Object);
            }
        }
    }

    private void forgetOthers()
    {
        // Backwards, because RemoveAt shifts what comes after.
        for (int i = currentSurfaceGameObjectFoundList.Count - 1; i >= 0; i--)
        {
            SceneObject surface = currentSurfaceGameObjectFoundList[i];
            if (!surfaces.Contains(surface))
            {
                currentSurfaceGameObjectFoundList.RemoveAt(i);
                setTransparentSurfacesManager.OrNull()?.removePlayerIDToSurface(playerID, surface);
            }
        }
    }
}
