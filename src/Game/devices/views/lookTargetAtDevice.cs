namespace Tarnwick.Game;

/// <summary>What the player's head looks at goes to the device with the camera, and comes back with it.</summary>
public sealed class lookTargetAtDevice : ComponentPart<moveCameraToDevice>
{
    private Transform? target;
    private Vector3 place;
    private Routine? glide;

    /// <param name="device">Where it goes; null sends it back.</param>
    internal void move(headTrack? head, Transform? device)
    {
        target = head is { useHeadTrackTarget: true } ? head.getHeadTrackTargetTransform() : null;
        if (target != null)
        {
            target.Parent = device.OrNull() ?? head!.getHeadTrackTargetParent();
            place = device.IsAlive() ? Vector3.Zero : head!.getOriginalHeadTrackTargetPosition();
            StopRoutine(glide);
            glide = StartRoutine(go(target));
        }
    }

    internal void finishAtOnce()
    {
        StopRoutine(glide);
        if (target.IsAlive())
        {
            target.LocalPosition = place;
            target.LocalRotation = Quaternion.Identity;
        }
    }

    private IEnumerator<Wait> go(Transform moved)
    {
        var way = new poseGlide(moved);
        do
        {
            yield return Wait.NextFrame;
        }
        while (way.advance(Time.Delta * Owner.cameraMovementSpeed, place, Quaternion.Identity));
    }
}
