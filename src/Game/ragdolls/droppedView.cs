namespace Tarnwick.Game;

/// <summary>Who dies in first person sees the floor come near.</summary>
public sealed class droppedView : ComponentPart<ragdollActivator>
{
    private const float Height = 0.3f;
    private const float Speed = 3f;

    private Routine? dropOrPickCameraMovement;

    /// <summary>What the camera hangs on, at its middle, while nobody lies on the floor.</summary>
    private Transform? home;

    /// <summary>The camera of the player; else that of its rig.</summary>
    public Transform? mainCameraTransform;

    /// <summary>The camera lies on the floor.</summary>
    [NotLevelData] public bool dropCamera;

    private Transform? eye => mainCameraTransform.OrNull() ?? Owner.cameraManager?.mainCamera.OrNull()?.Transform;

    internal void drop()
    {
        if (eye is { } camera)
        {
            home = camera.Parent;
            dropCamera = true;
            move(sink(camera));
        }
    }

    internal void pickUp()
    {
        dropCamera = false;
        if (eye is { } camera)
        {
            move(rise(camera));
        }
    }

    /// <summary>At once.</summary>
    internal void reset()
    {
        bool isAway = dropCamera || dropOrPickCameraMovement is { IsRunning: true };
        StopRoutine(dropOrPickCameraMovement);
        if (isAway && eye is { } camera)
        {
            dropCamera = false;
            camera.Parent = findHome();
            camera.LocalPosition = Vector3.Zero;
            camera.LocalRotation = Quaternion.Identity;
        }
    }

    private Transform? findHome() => Owner.cameraManager?.slide.home ?? home.OrNull();

    private void move(IEnumerator<Wait> steps)
    {
        StopRoutine(dropOrPickCameraMovement);
        dropOrPickCameraMovement = StartRoutine(steps);
    }

    private IEnumerator<Wait> sink(Transform camera)
    {
        camera.Parent = null;
        Vector3 start = camera.Position, target = start;
        if (Physics.Look(start, -Physics.UpOf(Object), out RayHit hit, layers: Owner.layer))
        {
            target = hit.Point + (Physics.UpOf(Object) * Height);
        }

        for (float part = 0f; part < 1f;)
        {
            part += Time.Delta * Speed;
            camera.Position = Vector3.Lerp(start, target, Maths.Clamp01(part));
            yield return Wait.NextFrame;
        }
    }

    private IEnumerator<Wait> rise(Transform camera)
    {
        camera.Parent = findHome();
        Vector3 start = camera.LocalPosition;
        for (float part = 0f; part < 1f;)
        {
            part += Time.Delta * Speed;
            camera.LocalPosition = Vector3.Lerp(start, Vector3.Zero, Maths.Clamp01(part));
            camera.LocalRotation = Rotation.Slerp(camera.LocalRotation, Quaternion.Identity, Maths.Clamp01(part));
            yield return Wait.NextFrame;
        }

        Owner.rise.checkDrawWeaponsWhenResurrect();
    }
}
