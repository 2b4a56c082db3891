namespace Tarnwick.Game;

/// <summary>Brings something from where it is to another pose below the same parent.</summary>
internal sealed class poseGlide(Transform moved)
{
    private readonly Vector3 startPosition = moved.LocalPosition;
    private readonly Quaternion startRotation = moved.LocalRotation;
    private float progress;

    /// <summary>Goes on by this share of the way. True while there is more of it.</summary>
    /// <param name="up">For a camera: keeps its horizon level.</param>
    public bool advance(float share, Vector3 position, Quaternion rotation, Vector3? up = null)
    {
        if (!moved.IsAlive())
        {
            return false;
        }

        progress += share;
        moved.LocalPosition = Vector3.Lerp(startPosition, position, Maths.Clamp01(progress));
        moved.LocalRotation = up is { } upright
            ? Rotation.Slerp(startRotation, rotation, progress, moved.Parent?.Rotation.Inverse().Rotate(upright) ?? upright)
            : Rotation.Slerp(startRotation, rotation, progress);
        return progress < 1f;
    }
}
