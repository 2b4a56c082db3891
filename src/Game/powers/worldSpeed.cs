namespace Tarnwick.Game;

/// <summary>How fast the world runs, with all that has to follow.</summary>
internal static class worldSpeed
{
    /// <summary>A paused game stays paused.</summary>
    public static void set(Scene scene, float speed)
    {
        if (!scene.SingleOfLevel<readersTime>().keep(speed) && scene.Time.Scale > 0f)
        {
            scene.Time.Scale = speed;
        }

        // Sounds grow deeper.
        scene.Audio.Speed = speed;

        // Shorter steps, so that movement stays as smooth as at full speed.
        scene.Time.StepLength = 0.02f * speed;
    }
}
