namespace Tarnwick.Game;

/// <summary>Brings something from where it is to another pose below the same parent.</summary>
internal sealed class poseGlide(Transform moved)
{
    private readonly Vector3 startPosition = moved.LocalPosition;
    private readonly Quaternion startRotation = moved.LocalRotation;
    private float progress;

    /// <summary>Goes on by this share of the way. True while there is more of it.</summary>
    public bool advance(float share, Vector3 position, Quaternion rotation)
    {
        if (!moved.IsAlive())
        {
            return false;
        }

        progress += share;
        moved.LocalPosition = Vector3.Lerp(startPosition, position, Maths.Clamp01(progress));
        moved.LocalRotation = Rotation.Slerp(startRotation, rotation, progress);
        return progress < 1f;
    }
}
