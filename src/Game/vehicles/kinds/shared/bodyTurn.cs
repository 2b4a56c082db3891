namespace Tarnwick.Game;

/// <summary>Turns a free body to how it is to stand, by its own speed: it still gives way to what it meets.</summary>
internal static class bodyTurn
{
    /// <param name="rate">The part of what is missing that is made up in a second.</param>
    /// <param name="most">Radians a second.</param>
    public static void towards(Rigidbody body, Quaternion wanted, float rate, float most)
    {
        Vector3 turn = Rotation.Between(body.Transform.Rotation, wanted);
        body.AngularVelocity = (turn * MathF.Min(rate, 0.8f / body.Scene.Time.StepLength)).ClampLength(most);
    }

    /// <summary>Upright, looking where this looks.</summary>
    public static Quaternion upright(Vector3 forward, Vector3 up, Vector3 instead)
    {
        forward = forward.OnPlane(up);
        return Rotation.Look(forward.LengthSquared() > 1e-4f ? forward : instead, up);
    }
}
