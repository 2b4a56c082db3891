namespace Tarnwick.Game;

/// <summary>A soft cut from one view to another, also when the new one is on the move: what is left of the way is kept as seen from there.</summary>
internal sealed class viewGlide(float seconds)
{
    private Vector3 wayLeft;
    private Quaternion turnLeft = Quaternion.Identity;
    private float part = 1f;

    public bool isDone => part >= 1f;

    public void begin((Vector3 Position, Quaternion Rotation) from, (Vector3 Position, Quaternion Rotation) to)
    {
        part = 0f;
        wayLeft = to.Rotation.Inverse().Rotate(from.Position - to.Position);
        turnLeft = to.Rotation.Inverse() * from.Rotation;
    }

    public void finish() => part = 1f;

    /// <summary>Where the picture is on its way to the new view.</summary>
    public (Vector3 Position, Quaternion Rotation) approach((Vector3 Position, Quaternion Rotation) to, float deltaTime)
    {
        part = MathF.Min(1f, part + (deltaTime / seconds));
        float left = 1f - Maths.Ease(part);
        return left == 0f ? to
            : (to.Position + to.Rotation.Rotate(wayLeft * left), to.Rotation * Rotation.Slerp(Quaternion.Identity, turnLeft, left));
    }
}
