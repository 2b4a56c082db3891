namespace Tarnwick.Game;

/// <summary>
/// Who looks through his own eyes has his weapon before them, where nobody else would look for it. His friends see another one like it, in
/// the hands of his body.
/// </summary>
public sealed class weaponForFriends : Component
{
    [Partner] public playerWeaponsManager? weaponsManager { get => field.OrNull(); set; }

    private readonly List<MeshRenderer> parts = [];
    private IKWeaponSystem? weapon;
    private SceneObject? shown;

    protected override void OnFrame()
    {
        IKWeaponSystem? held = weaponsManager is { } hands && hands.isFirstPersonActive()
            ? hands.weaponsList.Find(static one => one.IsAlive() && one.carrying) : null;
        if (held != weapon || (held != null && !shown.IsAlive()))
        {
            shown.OrNull()?.Destroy();
            weapon = held;
            shown = held?.weaponTransform.OrNull() is { } place ? build(held, place) : null;
        }
    }

    protected override void OnDisable()
    {
        shown.OrNull()?.Destroy();
        weapon = null;
    }

    /// <summary>The weapon lies before the chest as in third person, and the hands hold it there.</summary>
    protected override void OnPose(Animator posed)
    {
        if (!shown.IsAlive() || !weapon.IsAlive() || weapon.poses.third.walkPosition.OrNull() is not { } pose
            || posed.Bone(HumanBone.Chest) is not { } chest)
        {
            return;
        }

        Transform root = weapon.Transform, still = weapon.weaponTransform;
        Vector3 place = root.LocalPosition + root.LocalRotation.Rotate(root.ToLocalPoint(pose.Position));
        Quaternion turn = root.LocalRotation * root.Rotation.Inverse() * pose.Rotation;
        shown.Transform.SetPose(chest.Position + Transform.Rotation.Rotate(place), Transform.Rotation * turn);
        foreach (IKWeaponSystem.IKWeaponsPosition hand in weapon.hands.held)
        {
            if (hand.handUsedInWeapon && hand.position.OrNull() is { } grip)
            {
                posed.SetGoal(hand.limb, shown.Transform.ToWorldPoint(still.ToLocalPoint(grip.Position)),
                    shown.Transform.Rotation * still.Rotation.Inverse() * grip.Rotation, 1f);
            }
        }
    }

    private SceneObject? build(IKWeaponSystem held, Transform place)
    {
        if (held.getWeaponSystemManager()?.weaponSettings.weaponMesh.OrNull() is not { } model)
        {
            return null;
        }

        SceneObject copy = Scene.Create($"{held.Object.Name} for friends", Transform);
        parts.Clear();
        model.GetInChildren(parts);
        foreach (MeshRenderer part in parts)
        {
            SceneObject piece = Scene.Create(part.Object.Name, copy.Transform);
            piece.Transform.LocalPosition = place.ToLocalPoint(part.Transform.Position);
            piece.Transform.LocalRotation = place.Rotation.Inverse() * part.Transform.Rotation;
            piece.Transform.LocalScale = part.Transform.Scale;
            piece.Add<MeshRenderer>(seen =>
            {
                (seen.Mesh, seen.Materials, seen.Colour) = (part.Mesh, part.Materials, part.Colour);
                seen.HiddenFrom = weaponsManager?.playerCameraManager?.mainCamera;
            });
        }

        return copy;
    }
}
