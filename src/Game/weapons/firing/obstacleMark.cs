namespace Tarnwick.Game;

/// <summary>
/// In third person the camera can look past a corner that stops the shots of weapons and powers: a mark shows its player where they will
/// end.
/// </summary>
public sealed class obstacleMark : Component
{
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public otherPowers? powersManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>Counts from the middle of the screen.</summary>
    public Element? mark;

    /// <summary>The weapon and the camera have their places in this frame.</summary>
    protected override void OnAfterFrame()
    {
        Vector3 place = default;
        bool isShown = (weaponsManager.IsAlive() && weaponsManager is { aimingInThirdPerson: true, usingDualWeapon: false }
                && weaponsManager.currentWeaponSystem.OrNull()?.aimLine.findObstacle(out place) == true)
            || (powersManager.IsAlive() && powersManager.aimingInThirdPerson && powersManager.gun.findObstacle(out place));
        mark.OrNull()?.Object.SetActive(isShown);
        if (isShown && mark.IsAlive()
            && (weaponsManager?.playerCameraManager ?? powersManager?.playerCameraManager)?.mainCamera.OrNull() is { } camera)
        {
            mark.Offset = overlayPoint.Of(place, camera, pauseManager?.getMainCanvasSizeDelta() ?? Vector2.Zero).Offset;
        }
    }
}
