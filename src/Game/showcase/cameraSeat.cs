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

    private IEnumerator<Wait> hold(Transform camera)
    {
        Transform? parent = camera.Parent;
        for (float time = 0f; time < seconds && camera.IsAlive() && camera.Parent == parent; time += Time.Delta)
        {
            float part = 1f - MathF.Pow(LeftAfterSecond, Time.Delta);
            camera.SetPose(Vector3.Lerp(camera.Position, Transform.Position, part),
                Rotation.Slerp(camera.Rotation, Transform.Rotation, part));
            yield return Wait.NextFrame;
        }
    }
}
