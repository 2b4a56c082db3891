namespace Tarnwick.Game;

/// <summary>Takes a camera that is handed to it, and lets it look from its own place, until somebody hangs it elsewhere.</summary>
public sealed class cameraSeat : Component
{
    /// <summary>How much of the way is left after a second.</summary>
    private const float LeftAfterSecond = 0.02f;

    /// <summary>Seconds for which it keeps the camera.</summary>
    public float seconds = 3f;

    [ActsOnce]
    public void take(SceneObject camera) => StartRoutine(hold(camera.Transform));

    /// <summary>The camera stays when the seat goes.</summary>
    protected override void OnDisable()
    {
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
        {
            if (Transform.Child(i).Object.Get<Camera>() != null)
            {
                Transform.Child(i).SetParent(null, keepPose: true);
            }
        }
    }

    private IEnumerator<Wait> hold(Transform camera)
    {
        // On board of whatever carries the seat.
        camera.SetParent(Transform, keepPose: true);
        for (float time = 0f; time < seconds && camera.IsAlive() && camera.Parent == Transform; time += Time.Delta)
        {
            float part = 1f - MathF.Pow(LeftAfterSecond, Time.Delta);
            camera.SetPose(Vector3.Lerp(camera.Position, Transform.Position, part),
                Rotation.Slerp(camera.Rotation, Transform.Rotation, part));
            yield return Wait.NextFrame;
        }
    }
}
