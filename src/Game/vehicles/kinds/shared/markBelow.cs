namespace Tarnwick.Game;

/// <summary>The mark on the ground right below what flies, in its pilot's picture alone.</summary>
internal static class markBelow
{
    private const float TurnSpeed = 100f;
    private const float Height = 0.2f;

    /// <summary>Metres down to it at which it has its own size: from higher up it would be a dot.</summary>
    private const float FullSizeUpTo = 12f;
    private const float Largest = 4f;

    internal static void show(motorVehicle aircraft, SceneObject? mark, bool isShown, in RayHit ground)
    {
        if (!mark.IsAlive())
        {
            return;
        }

        if (isShown && !mark.IsActiveSelf)
        {
            ownMark.give(mark, aircraft.hudManager?.IKDrivingManager?.handover.driver?.rig);
        }

        mark.SetActive(isShown);
        if (isShown)
        {
            float turn = (float)(aircraft.Scene.Time.Now * TurnSpeed % 360.0);
            mark.Transform.SetPose(
                ground.Point + (ground.Normal * Height),
                bodyTurn.upright(aircraft.Transform.Forward, ground.Normal, aircraft.Transform.Up) * Rotation.Euler(0f, turn, 0f));
            mark.Transform.LocalScale = Vector3.One * Maths.Clamp(ground.Distance / FullSizeUpTo, 1f, Largest);
        }
    }
}
