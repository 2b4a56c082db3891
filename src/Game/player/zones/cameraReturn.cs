namespace Tarnwick.Game;

/// <summary>Takes a player's camera off its rig, and brings it back.</summary>
[ActsOnce]
public sealed class cameraReturn : ComponentPart<pauseOrResumePlayerControllerAndCameraSystem>
{
    /// <summary>Something else moves the camera while the player is paused.</summary>
    public bool cameraIsMoved;

    /// <summary>Metres a second; 0 is there at once.</summary>
    public float resetCameraPositionSpeed;
    public bool setCameraDirectionAtEnd;
    public Transform? cameraDirection;
    public Transform? pivotDirection;

    private Transform? previousCameraParent;

    /// <summary>The camera was with the player, or below a camera of the level, and goes back to where he sees from by then.</summary>
    private bool wasHome;
    private Vector3 previousCameraPosition;
    private Routine? way;

    /// <summary>Who is paused once more is still away from the place to come back to.</summary>
    private bool isDetached;

    /// <summary>Glides the camera back to its place; then the player goes on. Does nothing for a film that somebody ended before.</summary>
    public void resetCameraPosition()
    {
        if (cameraIsMoved && Owner.playerComponentsPaused)
        {
            StopRoutine(way);
            way = StartRoutine(glideBack());
        }
    }

    public void setCameraDirection()
    {
        if (!setCameraDirectionAtEnd || Owner.findRig() is not { } rig || !cameraDirection.IsAlive())
        {
            return;
        }

        rig.Transform.Rotation = cameraDirection.Rotation;
        if (pivotDirection.IsAlive() && rig.pivotCameraTransform.OrNull() is { } pivot)
        {
            pivot.LocalRotation = pivotDirection.LocalRotation;
            float pitch = pivot.LocalRotation.ToEuler().X;
            rig.setLookAngleValue(new Vector2(0f, pitch > 180f ? pitch - 360f : pitch));
        }
    }

    internal void detach()
    {
        if (!cameraIsMoved || findCamera() is not { } moved)
        {
            return;
        }

        StopRoutine(way);
        if (isDetached)
        {
            return;
        }

        isDetached = true;
        previousCameraParent = moved.Parent;
        wasHome = moved.Parent == Owner.findRig()!.slide.home;
        previousCameraPosition = moved.LocalPosition;
        moved.SetParent(null, keepPose: true);
    }

    internal void attachAtOnce()
    {
        StopRoutine(way);
        findWayBack();
        if (isDetached && findCamera() is { } moved && previousCameraParent.IsAlive())
        {
            isDetached = false;
            moved.SetParent(previousCameraParent, keepPose: true);
            moved.LocalPosition = previousCameraPosition;
            moved.LocalRotation = Quaternion.Identity;
        }
    }

    /// <summary>The camera slows down on its way: long before the last hair's breadth the player sees as usual.</summary>
    private bool isBack(Transform moved) =>
        Vector3.Distance(moved.LocalPosition, previousCameraPosition) < 0.01f
        && Rotation.Angle(moved.LocalRotation, Quaternion.Identity) < 0.2f;

    private void findWayBack()
    {
        if (Owner.findRig()?.slide.home is { } home && home != previousCameraParent

            // A device that he had to leave meanwhile has brought it home.
            && (wasHome || findCamera()?.Parent == home))
        {
            (previousCameraParent, previousCameraPosition) = (home, Vector3.Zero);
        }
    }

    private Transform? findCamera() => Owner.findRig()?.mainCamera.OrNull()?.Transform;

    private IEnumerator<Wait> glideBack()
    {
        setCameraDirection();
        findWayBack();
        if (findCamera() is { } moved && previousCameraParent.IsAlive())
        {
            isDetached = false;
            moved.SetParent(previousCameraParent, keepPose: true);
            float distance = Vector3.Distance(moved.Position, previousCameraParent.Position);
            float part = distance > 0.001f && resetCameraPositionSpeed > 0f ? resetCameraPositionSpeed / distance : float.PositiveInfinity;
            for (float t = 0f; t < 1f && moved.IsAlive() && !isBack(moved);)
            {
                t = Time.Delta > 0f ? MathF.Min(1f, t + (Time.Delta * part)) : t;
                moved.LocalPosition = Vector3.Lerp(moved.LocalPosition, previousCameraPosition, t);
                moved.LocalRotation = Rotation.Slerp(moved.LocalRotation, Quaternion.Identity, t);
                yield return Wait.NextFrame;
            }

            if (moved.IsAlive())
            {
                (moved.LocalPosition, moved.LocalRotation) = (previousCameraPosition, Quaternion.Identity);
            }
        }

        Owner.pauseOrPlayPlayerComponents(false);
    }
}
