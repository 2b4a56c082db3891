namespace Tarnwick.Game;

/// <summary>The body of a weapon that was thrown away: how hard it flies, and whom it spares.</summary>
public sealed class weaponsThrowing : ComponentPart<playerWeaponsManager>
{
    /// <summary>Newtons during one physics step of 0.02 s.</summary>
    public float dropWeaponForceThirdPerson = 150f;
    public float dropWeaponForceFirstPerson = 150f;

    /// <summary>Newtons for each second that the button is held.</summary>
    public float dropIncreaseForceSpeed = 700f;
    public float maxDropForce = 1400f;

    private double lastTimeHoldDropButton;

    /// <summary>The last frame in which the hand was heard to hold it.</summary>
    private long lastHeld;

    public bool holdingDropButtonToIncreaseForce { get; private set; }

    public float currentDropForce { get; private set; }

    /// <summary>Makes the weapon's likeness that lies in the world, where the weapon is now, and throws it.</summary>
    public void launchWeaponRigidbodyWhenDropWeapon(IKWeaponSystem weaponToDrop, bool ignoreRagdollCollision)
    {
        if (findLikeness(weaponToDrop) is not { } template)
        {
            Scene.Log.Error($"{weaponToDrop.Object.Path}: IKWeaponSystem has nothing to leave behind when it is dropped");
            return;
        }

        if (savedThings.isBack(template))
        {
            return;
        }

        Transform place = weaponToDrop.weaponTransform.OrNull() ?? weaponToDrop.Transform;
        Vector3 start = clearPlace.Towards(Scene, Transform.Position + Transform.Up, place.Position);
        SceneObject body = Scene.Copy(template, start, place.Rotation);
        body.SetActive();
        body.Get<pickUpObject>()?.throwAway(Object);
        keepBefore(body, Transform.Forward);
        spare(body, ignoreRagdollCollision);
        if (holdingDropButtonToIncreaseForce)
        {
            body.Add<launchedObjects>().setCurrentPlayer(Object);
        }

        if (body.Get<Rigidbody>() is { } falling)
        {
            falling.ComeOff(Object);
            falling.AddPush(findPush(place, ignoreRagdollCollision));
        }
    }

    /// <summary>What can't lie in the world stays in the hands, or it would be gone for good.</summary>
    internal bool canLeave(IKWeaponSystem weapon) => weapon.canBeDropped && findLikeness(weapon) != null;

    internal void windUp()
    {
        holdingDropButtonToIncreaseForce = true;
        lastTimeHoldDropButton = Time.RealNow;
        lastHeld = Time.FrameCount;
        currentDropForce = 0f;
    }

    /// <summary>Whoever lets go behind a menu is heard when it has closed, and throws nothing any more.</summary>
    internal bool isReleasedInTime => Time.FrameCount <= lastHeld + 2;

    internal void gather()
    {
        lastHeld = Time.FrameCount;
        currentDropForce = Math.Clamp(
            currentDropForce + (holdingDropButtonToIncreaseForce ? dropIncreaseForceSpeed * Time.Delta : 0f), 0f, maxDropForce);
    }

    /// <summary>A tap drops the weapon as if there were no winding up.</summary>
    internal void forgetTap() => holdingDropButtonToIncreaseForce &= Time.RealNow >= lastTimeHoldDropButton + 0.2f;

    internal void relax() => holdingDropButtonToIncreaseForce = false;

    private SceneObject? findLikeness(IKWeaponSystem weapon) =>
        (Owner.picking.storePickedWeaponsOnInventory ? weapon.inventoryWeaponPrefabObject.OrNull() : null)
        ?? weapon.weaponPrefabModel.OrNull();

    private Vector3 findPush(Transform place, bool isDying)
    {
        if (!Owner.view.isThirdPersonView && Owner.playerCameraManager is { } view)
        {
            return view.aiming.eye.Forward * (holdingDropButtonToIncreaseForce ? currentDropForce : dropWeaponForceFirstPerson);
        }

        return isDying ? (place.Position - Transform.Position).Normalized()
            : Transform.Forward * (holdingDropButtonToIncreaseForce ? currentDropForce : dropWeaponForceThirdPerson);
    }

    /// <summary>All of it, and not only its grip, begins on this side of the door that he stands at.</summary>
    private void keepBefore(SceneObject body, Vector3 ahead)
    {
        if (body.GetInChildren<Collider>() is { } shape)
        {
            Vector3 place = body.Transform.Position, beside = place - (place - Transform.Position).Along(ahead);
            Vector3 front = place + ((shape.Bounds.Centre - place).Along(ahead) + (ahead * shape.Bounds.ReachAlong(ahead)));
            body.Transform.Position += clearPlace.Towards(Scene, beside, front) - front;
        }
    }

    private void spare(SceneObject body, bool ignoreRagdollCollision)
    {
        if (body.GetInChildren<Collider>() is not { } shape)
        {
            return;
        }

        if (Owner.mainCollider.IsAlive())
        {
            shape.Ignore(Owner.mainCollider);
        }

        if (ignoreRagdollCollision && Owner.ragdollManager.IsAlive())
        {
            foreach (Collider limb in Owner.ragdollManager.colliderBodyParts)
            {
                if (limb.IsAlive())
                {
                    shape.Ignore(limb);
                }
            }
        }
    }
}
