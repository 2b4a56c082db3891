namespace Tarnwick.Game;

/// <summary>Whoever comes down from the air sees what lies right below him, instead of the place behind which he sinks.</summary>
public sealed class cameraLanding : ComponentPart<vehicleCameraController>
{
    /// <summary>Degrees by which the view looks down then.</summary>
    private const float Steep = 64f;

    /// <summary>Whoever has fired goes on looking where he aims for so many seconds.</summary>
    private const float SecondsToAim = 3f;

    /// <summary>Degrees that are left until the view looks down on the place to land on; 0 for who doesn't land.</summary>
    internal float findDive(float pitch) =>
        Owner.kind is { IsLanding: true } && !(Owner.weaponManager?.trigger.sinceShot < SecondsToAim) ? MathF.Max(0f, Steep - pitch) : 0f;
}
