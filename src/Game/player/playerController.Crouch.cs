/*
 * Switches the character between standing and crouching by resizing its collision capsule, and
 * tells the camera and the health manager. Player input and the automatic ray check both end in
 * crouch(), which does nothing off the ground, under gravity power or where checkWeaponsState()
 * refuses. findGround() runs the automatic check each time it finds the character standing.
 */
namespace Tarnwick.Game;

/// <summary>Making oneself small.</summary>
public sealed partial class playerController
{
    public float capsuleHeightOnCrouch = 1f;

    /// <summary>Crouch by itself in front of something low: the first ray passes over it, the second one hits.</summary>
    public bool useAutoCrouch;
    public Transform? autoCrouchRayPosition;
    public Vector3 secondRaycastOffset;
    public float raycastDistanceToAutoCrouch;
    public LayerMask layerToCrouch;

    public bool crouching { get; private set; }

    public bool isCrouching() => crouching;

    public void inputCrouch()
    {
        if (canAnswerInput())
        {
            crouch();
        }
    }

    /// <summary>Crouches, or stands up again where there is room.</summary>
    public void crouch()
    {
        if (gravityPowerActive || !checkWeaponsState() || !playerOnGround)
        {
            return;
        }

        // Under a low ceiling this stays true, so the calls below repeat the crouched state
        // instead of pushing the capsule into the ceiling.
        crouching = !crouching || !playerCanGetUpFromCrouch();
        playerCameraManager.OrNull()?.crouch(crouching);
        healthManager.OrNull()?.changePlaceToShootPosition(crouching);
        scaleCapsule(crouching);
        setLastTimeMoved();
    }

    /// <summary>With a weapon in hand, third person lets the character only stand up.</summary>
    public bool checkWeaponsState()
    {
        bool isArmed = (powersManager.OrNull()?.isAimingPower() ?? false) || (weaponsManager.OrNull()?.isUsingWeapons() ?? false)
            || (IKSystemManager.OrNull()?.usingWeapons ?? false);
        return crouching || !isArmed || (playerCameraManager.OrNull()?.isFirstPersonActive() ?? false);
    }

    public bool playerCanGetUpFromCrouch()
    {
        // Half the radius keeps walls close beside the body from counting as a ceiling. With
        // height 2 and radius 0.5, a sphere of 0.25 starts 0.25 above the feet and travels 1.5, so
        // its top ends at 2.
        float radius = originalRadius * 0.5f;
        Vector3 up = Transform.Up;
        return !Physics.SphereCast(Transform.Position + (up * radius), radius, up, out _, originalHeight - (radius * 2f), layer);
    }

    public void scaleCapsule(bool state)
    {
        float height = state ? capsuleHeightOnCrouch : originalHeight;
        shape.Height = height;
        // Half the height as centre keeps the capsule's lower end at the feet for both sizes.
        shape.Centre = new Vector3(0f, height * 0.5f, 0f);
    }

    private void checkAutoCrouch()
    {
        // crouch() is a toggle, so calling it while already crouching would stand the character
        // up.
        if (!useAutoCrouch || crouching || !autoCrouchRayPosition.IsAlive())
        {
            return;
        }

        Vector3 origin = autoCrouchRayPosition.Position, forward = Transform.Forward;
        if (!Physics.RayCast(origin, forward, raycastDistanceToAutoCrouch, layerToCrouch)
            && Physics.RayCast(origin + secondRaycastOffset, forward, raycastDistanceToAutoCrouch, layerToCrouch))
        {
            crouch();
        }
    }
}
