namespace Tarnwick.Game;

/// <summary>
/// Who looks through his own eyes has his weapon before them, where nobody else would look for it. His friends see another one like it, in
/// the hands of his body.
/// </summary>
public sealed class weaponForFriends : Component
{
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }

    private IKWeaponSystem? weapon;
    private weaponLikeness? shown;

    protected override void OnFrame()
    {
        IKWeaponSystem? held = weaponsManager is { } hands && hands.isFirstPersonActive()
            ? hands.weaponsList.Find(static one => one.IsAlive() && one.carrying) : null;
        if (held != weapon || (held != null && shown?.Transform.IsAlive() != true))
        {
            shown?.destroy();
            weapon = held;
            shown = held?.mesh.IsAlive() == true ? new weaponLikeness(held, $"{held.Object.Name} for friends", Transform, hide) : null;
        }
    }

    protected override void OnDisable()
    {
        shown?.destroy();
        weapon = null;
    }

    /// <summary>The weapon lies before the chest as in third person, and the hands hold it there.</summary>
    protected override void OnPose(Animator posed)
    {
        if (shown?.Transform.OrNull() is not { } copy || !weapon.IsAlive() || weapon.poses.third.walkPosition.OrNull() is not { } pose
            || posed.Bone(HumanBone.Chest) is not { } chest)
        {
            return;
        }

        Transform still = weapon.weaponTransform;
        (Vector3 place, Quaternion turn) = weapon.poses.placeOf(pose);
        copy.SetPose(chest.Position + Transform.Rotation.Rotate(place), Transform.Rotation * turn);
        foreach (IKWeaponSystem.IKWeaponsPosition hand in weapon.hands.held)
        {
            if (hand.handUsedInWeapon && hand.position.OrNull() is { } grip)
            {
                posed.SetGoal(hand.limb, copy.ToWorldPoint(still.ToLocalPoint(grip.Position)),
                    copy.Rotation * still.Rotation.Inverse() * grip.Rotation, 1f);
            }
        }
    }

    /// <summary>From who holds the real one before his eyes.</summary>
    private void hide(MeshRenderer part) => part.HiddenFrom = weaponsManager?.playerCameraManager?.mainCamera;
}
