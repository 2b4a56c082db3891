namespace Tarnwick.Game;

/// <summary>
/// A soft cut from one view to another, also when the new one is on the move: what is left of the way is kept as seen from there.
/// </summary>
/// <param name="usualSeconds">How long it takes, unless a cut asks for something else.</param>
internal sealed class viewGlide(float usualSeconds)
{
    /// <summary>Seconds, however near the new view is.</summary>
    private const float Shortest = 0.05f;

    private Vector3 wayLeft;
    private Quaternion turnLeft = Quaternion.Identity;
    private float passed = float.PositiveInfinity;
    private float seconds;
    private float turnSeconds;

    public bool isDone => passed >= MathF.Max(seconds, turnSeconds);

    /// <param name="speed">Metres a second; 0 takes the usual time, and infinity only turns there.</param>
    /// <param name="turnSpeed">Turns a second, whatever their angle; 0 turns along with the way.</param>
    public void begin(
        (Vector3 Position, Quaternion Rotation) from, (Vector3 Position, Quaternion Rotation) to, float speed = 0f, float turnSpeed = 0f)
    {
        passed = 0f;
        seconds = speed > 0f ? MathF.Max(Shortest, Vector3.Distance(from.Position, to.Position) / speed) : usualSeconds;
        turnSeconds = turnSpeed > 0f ? 1f / turnSpeed : seconds;
        wayLeft = float.IsPositiveInfinity(speed) ? Vector3.Zero : to.Rotation.Inverse().Rotate(from.Position - to.Position);
        turnLeft = to.Rotation.Inverse() * from.Rotation;
    }

    public void finish() => passed = float.PositiveInfinity;

    /// <summary>Where the picture is on its way to the new view.</summary>
    public (Vector3 Position, Quaternion Rotation) approach((Vector3 Position, Quaternion Rotation) to, float deltaTime)
    {
        passed += deltaTime;
        if (isDone)
        {
            return to;
        }

        float way = 1f - Maths.Ease(passed / seconds), turn = 1f - Maths.Ease(passed / turnSeconds);
        return (to.Position + to.Rotation.Rotate(wayLeft * way), to.Rotation * Rotation.Slerp(Quaternion.Identity, turnLeft, turn));
    }
}
