namespace Tarnwick.Game;

/// <summary>
/// The places that a locked view is made of: a pivot that follows the player, an axis that turns sideways, and the camera's place, as a
/// level's views have them. Each rig makes its own once it needs them.
/// </summary>
public sealed class lockedStage : ComponentPart<playerCamera>
{
    [BeginsAnew("of the last view of a level")] public Transform? lockedCameraElementsParent { get; private set; }

    [BeginsAnew("of the last view of a level")] public Transform? lockedCameraPivot { get; private set; }

    [BeginsAnew("of the last view of a level")] public Transform? lockedCameraAxis { get; private set; }

    /// <summary>Where the axis belongs below the pivot: as the level has it, or as near as this player's zone brings it.</summary>
    internal Vector3 axisPlace { get; set; }

    /// <summary>The camera is here while the view is locked.</summary>
    [BeginsAnew("of the last view of a level")] public Transform? lockedCameraPosition { get; private set; }

    /// <summary>Whose directions a player's stick follows.</summary>
    [BeginsAnew("of the last view of a level")] public Transform? lockedMainCameraTransform { get; private set; }

    /// <summary>Where things aim at in flat worlds and from above.</summary>
    [BeginsAnew("of the last view of a level")] public Transform? lookCameraParent { get; private set; }

    [BeginsAnew("of the last view of a level")] public Transform? lookCameraPivot { get; private set; }

    [BeginsAnew("of the last view of a level")] public Transform? lookCameraDirection { get; private set; }

    [BeginsAnew("of the last view of a level")] public Transform? clampAimDirectionTransform { get; private set; }

    [BeginsAnew("of the last view of a level")] public Transform? lookDirectionTransform { get; private set; }

    /// <summary>From a level whose up is y to this one.</summary>
    internal Quaternion level => Rotation.FromTo(Vector3.UnitY, Physics.UsualUp);

    internal float yawOf(Transform place) => (level.Inverse() * place.Rotation).ToEuler().Y;

    public Transform? getLockedCameraTransform() => lockedMainCameraTransform;

    public Transform? getCurrentLockedCameraTransform() => lockedCameraPosition;

    internal void build()
    {
        if (lockedCameraElementsParent.IsAlive())
        {
            return;
        }

        // It stays with the player's things, but doesn't move with any of them.
        lockedCameraElementsParent = Scene.Create("Locked View", Object.GetInParents<Family>().OrNull()?.Transform).Transform;
        lockedCameraElementsParent.SetPose(Vector3.Zero, Quaternion.Identity);
        lockedCameraPivot = make("Pivot", lockedCameraElementsParent);
        lockedCameraAxis = make("Axis", lockedCameraPivot);
        lockedCameraPosition = make("Eye", lockedCameraAxis);
        lookCameraParent = make("Aim", lockedCameraPivot);
        lookCameraPivot = make("Pivot", lookCameraParent);
        lookCameraDirection = make("Point", lookCameraPivot);
        clampAimDirectionTransform = make("Clamped Point", lookCameraPivot);
        lookDirectionTransform = make("Direction", lookCameraPivot);
        lockedMainCameraTransform = make("Directions", lockedCameraElementsParent);
    }

    /// <summary>Stands everything where a level has the view.</summary>
    internal void take(lockedCameraSystem.cameraAxis view)
    {
        Transform? pivot = view.lockedCameraPivot.OrNull() ?? view.axis!.Parent;
        lockedCameraPivot!.SetPose(pivot?.Position ?? Vector3.Zero, pivot?.Rotation ?? Quaternion.Identity);
        copy(view.axis, lockedCameraAxis!);
        axisPlace = view.originalCameraAxisLocalPosition;
        copy(view.cameraPosition, lockedCameraPosition!);
        lookCameraParent!.LocalPosition = Vector3.Zero;
        lookCameraParent.LocalRotation = Quaternion.Identity;
        if (view.use2_5dView)
        {
            // One aims along the flat world, from whichever side it is seen.
            lookCameraParent.Rotation = Quaternion.Identity;
        }

        Transform? aim = view.use2_5dView ? view.pivot2_5d : view.useTopDownView ? view.topDownPivot : null,
            point = view.use2_5dView ? view.lookDirection2_5d : view.useTopDownView ? view.topDownLookDirection : null;
        copy(aim, lookCameraPivot!);
        copy(point, lookCameraDirection!);
        if (!aim.IsAlive() && !point.IsAlive())
        {
            // One aims at the height of the chest.
            lookCameraPivot!.LocalPosition = new Vector3(0f, viewAim.ChestHeight, 0f);
            lookCameraDirection!.LocalPosition = Vector3.Zero;
            lookCameraPivot.LocalRotation = lookCameraDirection.LocalRotation = Quaternion.Identity;
        }
    }

    /// <summary>A view that goes along with the player rides on what carries him; any other stays where the level has it.</summary>
    internal void ride()
    {
        if (lockedCameraPivot.IsAlive())
        {
            bool goesAlong = Owner.lockedView.previousLockedCameraAxisInfo is { followPlayerPosition: true };
            lockedCameraPivot.Parent = (goesAlong ? Owner.follow.carrier : null) ?? lockedCameraElementsParent;
        }
    }

    private static void copy(Transform? from, Transform to)
    {
        if (from.IsAlive())
        {
            to.LocalPosition = from.LocalPosition;
            to.LocalRotation = from.LocalRotation;
        }
    }

    private Transform make(string name, Transform parent) => Scene.Create(name, parent).Transform;
}
