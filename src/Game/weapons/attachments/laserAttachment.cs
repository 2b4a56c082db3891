/*
 * Turns the laser towards what the camera sees and draws its beam, once a frame after the weapon
 * has moved. follow finds the camera's target and turns the laser if the last frame's check
 * succeeded; touch then casts along the beam, and a second ray along direction checks whether the
 * laser can reach the same object. That result, sameObjectFound, decides whether this frame's beam
 * ends at the hit and whether the next frame may turn.
 */
namespace Tarnwick.Game;

/// <summary>
/// A laser sight: its dot lies where the shot will go. It turns to that point only while it can see what the camera sees there; else, and
/// whenever the weapon isn't aimed, it rests.
/// </summary>
public sealed class laserAttachment : laser
{
    public LayerMask layer;
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponSystem? weaponManager { get => field.OrNull(); set; }
    [Partner] public IKWeaponSystem? IkWeaponManager { get => field.OrNull(); set; }
    public bool sendMessageOnContact;

    /// <summary>Raised when the beam begins to touch another object.</summary>
    public SceneEvent contantFunctions = new();
    public bool laserEnabled = true;
    public float laserRotationSpeed = 20f;

    /// <summary>Follows the camera during the recoil too.</summary>
    public bool alwaysLookInCameraDirection;

    private SceneObject? lastObjectDetected;
    private SceneObject? objectDetectedByCamera;

    /// <summary>To where the camera looks.</summary>
    private Vector3 direction;
    private bool sameObjectFound;

    public void setLaserEnabledState(bool state)
    {
        laserEnabled = state;
        if (lRenderer.IsAlive())
        {
            lRenderer.Enabled = state;
        }

        // Back to rest at once, so that the next turn starts from the weapon's own direction.
        Transform.LocalRotation = Quaternion.Identity;
    }

    protected override void OnStart()
    {
        if (!weaponManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: laserAttachment has no weapon");
            Enabled = false;
        }
    }

    /// <summary>After the weapon has its place in this frame.</summary>
    protected override void OnAfterFrame()
    {
        bool isOn = laserEnabled && weaponManager!.carryState.isInUse;
        lRenderer.OrNull()?.Enabled = isOn;
        if (!isOn)
        {
            return;
        }

        if (weaponManager!.getMainCameraTransform() is { } eye && isAimed())
        {
            follow(eye);
        }
        else
        {
            // With no target the check below succeeds only if its ray meets nothing. rest is
            // therefore called here after a success and further down after a failure.
            objectDetectedByCamera = null;
            if (sameObjectFound)
            {
                rest();
            }
        }

        bool isHit = touch(out Vector3 end);
        Physics.Look(Transform.Position, direction, out RayHit seen, float.PositiveInfinity, layer);
        // If the camera sees a crate but a wall hides it from the laser, the objects differ and
        // the laser rests. If both see only sky, null equals null and it may turn.
        sameObjectFound = objectDetectedByCamera == seen.Collider?.Object;
        if (!sameObjectFound)
        {
            rest();
        }

        // A beam that is off target is drawn at full length, even if touch hit something.
        isHit &= sameObjectFound;
        laserDistance = isHit ? Vector3.Distance(Transform.Position, end) : Endless;
        draw(weaponManager!.companions.findSeenPlace(Transform.Position), isHit ? end : Transform.Position + (Transform.Forward * Endless));
    }

    /// <summary>
    /// In first person carrying the weapon is enough; in third person it has to be aimed.
    /// </summary>
    private bool isAimed() =>
        (weaponManager!.aimingInThirdPerson || weaponManager.carryingWeaponInFirstPerson) && !weaponManager.weaponIsMoving()
        && !(weaponsManager?.editingWeaponAttachments ?? false)
        && (alwaysLookInCameraDirection || !weaponManager.isWeaponOnRecoil())
        && !(IkWeaponManager.IsAlive()
            && (IkWeaponManager.surfaceDetected || IkWeaponManager.weaponInRunPosition || IkWeaponManager.meleeAtacking));

    /// <summary>
    /// Covers a share of the remaining angle: at speed 20 and 0.02 s that is 0.4, so 10 degrees
    /// become 6.
    /// </summary>
    private void rest() =>
        Transform.LocalRotation = Rotation.Slerp(Transform.LocalRotation, Quaternion.Identity, Time.Delta * laserRotationSpeed);

    private void follow(Transform view)
    {
        // Set even while the laser may not turn, because the check in OnAfterFrame needs it to
        // find the target again.
        direction = view.Forward;
        objectDetectedByCamera = null;
        if (weaponManager!.companions.look(out RayHit hit, layer))
        {
            direction = hit.Point - Transform.Position;
            objectDetectedByCamera = hit.Object;
        }

        if (sameObjectFound)
        {
            Transform.Rotation = Rotation.Slerp(Transform.Rotation, Rotation.Look(direction), Time.Delta * laserRotationSpeed);
        }
    }

    private bool touch(out Vector3 end)
    {
        bool isHit = Physics.Look(Transform.Position, Transform.Forward, out RayHit hit, float.PositiveInfinity, layer);
        end = hit.Point;
        // A miss doesn't clear the last object: from a crate to the sky and back raises nothing,
        // from crate to wall to crate raises twice more.
        if (isHit && hit.Object != lastObjectDetected)
        {
            lastObjectDetected = hit.Object;
            if (sendMessageOnContact)
            {
                contantFunctions.Raise();
            }
        }

        return isHit;
    }
}
