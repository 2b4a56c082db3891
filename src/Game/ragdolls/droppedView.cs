namespace Tarnwick.Game;

/// <summary>Who dies in first person sees the floor come near, or the water.</summary>
public sealed class droppedView : ComponentPart<ragdollActivator>
{
    private const float Height = 0.3f;
    private const float Speed = 3f;

    private Routine? dropOrPickCameraMovement;
    private Routine? ridingAlong;

    /// <summary>
    /// What the camera hangs on while the player lies there. Whoever was about to bring it back to its place, such as a device he used,
    /// brings it here.
    /// </summary>
    private SceneObject? floor;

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
            home = dropCamera ? home : camera.Parent;
            dropCamera = true;
            layFloor(findHome() ?? camera);
            move(glide(camera, floor!.Transform));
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
            floor.OrNull()?.Destroy();
        }
    }

    private Transform? findHome() => Owner.cameraManager?.slide.home ?? home.OrNull();

    private void move(IEnumerator<Wait> steps)
    {
        StopRoutine(dropOrPickCameraMovement);
        dropOrPickCameraMovement = StartRoutine(steps);
    }

    /// <summary>Below his eyes, wherever the camera is just now.</summary>
    private void layFloor(Transform eyes)
    {
        Vector3 up = Physics.UpOf(Object), place = eyes.Position;
        floor = floor.OrNull() ?? Scene.Create("View From The Floor");
        StopRoutine(ridingAlong);
        if (Physics.Look(place, -up, out RayHit hit, layers: Owner.layer))
        {
            place = hit.Point + (up * Height);
            if (shallows.FindOverEye(Scene, place, out RayHit surface))
            {
                place = surface.Point + (Vector3.UnitY * Height);
            }

            if (hit.Body.OrNull() is { } ground)
            {
                ridingAlong = StartRoutine(rideAlong(floor.Transform, ground.Transform, ground.Transform.ToLocalPoint(place)));
            }
        }

        floor.Transform.SetPose(place, eyes.Rotation);
    }

    /// <summary>Not as a child of the ground: the camera would perish with it.</summary>
    private static IEnumerator<Wait> rideAlong(Transform floor, Transform ground, Vector3 spot)
    {
        while (floor.IsAlive() && ground.IsAlive())
        {
            floor.Position = ground.ToWorldPoint(spot);
            yield return Wait.NextFrame;
        }
    }

    private IEnumerator<Wait> rise(Transform camera)
    {
        yield return Wait.For(glide(camera, findHome()));

        floor.OrNull()?.Destroy();
        Owner.rise.checkDrawWeaponsWhenResurrect();
    }

    private IEnumerator<Wait> glide(Transform camera, Transform? place)
    {
        camera.Parent = place;
        (Vector3 start, Quaternion turn) = (camera.LocalPosition, camera.LocalRotation);
        for (float part = 0f; part < 1f && camera.IsAlive();)
        {
            part += Time.Delta * Speed;
            camera.LocalPosition = Vector3.Lerp(start, Vector3.Zero, Maths.Clamp01(part));
            camera.LocalRotation = Rotation.Slerp(turn, Quaternion.Identity, Maths.Clamp01(part));
            yield return Wait.NextFrame;
        }
    }
}
