namespace Tarnwick.Game;

/// <summary>
/// How fast the world runs, with all that has to follow. Whoever slows or stops it says so here until he is done, and keeps no speed of his
/// own to bring back.
/// </summary>
internal sealed class worldSpeed
{
    /// <summary>Not zero, which is a pause: what a reader does there still takes its time.</summary>
    internal const float StandStill = 0.01f;

    private readonly List<wish> wishes = [];

    /// <summary>
    /// The world moves slowly: sounds grow deeper, and steps shorter, so that movement stays as smooth as at full speed. The slowest of
    /// those who want it counts.
    /// </summary>
    internal static void slow(Component who, float speed, bool keepsPitch = false) => change(who, new(who, speed, false, keepsPitch));

    /// <summary>
    /// The world waits for a reader, and has the speed that the last page asks for. At 0 it is a pause, silent, and lasts as long as
    /// anybody wants it.
    /// </summary>
    internal static void wait(Component who, float speed) => change(who, new(who, speed, true, false));

    internal static void letGo(Component who) => change(who, null);

    /// <summary>A level begins, whatever the last one left behind.</summary>
    internal static void begin(Scene scene) => scene.SingleOfLevel<worldSpeed>().apply(scene);

    /// <summary>The level ends, with all who would have let go.</summary>
    internal static void end(Scene scene)
    {
        worldSpeed all = scene.SingleOfLevel<worldSpeed>();
        all.wishes.Clear();
        all.apply(scene);
    }

    private static void change(Component who, wish? next)
    {
        worldSpeed all = who.Scene.SingleOfLevel<worldSpeed>();
        int gone = all.wishes.RemoveAll(wish => wish.Who == who || !wish.Who.IsAlive());
        if (next is { } wanted)
        {
            all.wishes.Add(wanted);
        }

        if (next != null || gone > 0)
        {
            all.apply(who.Scene);
        }
    }

    private void apply(Scene scene)
    {
        (float motion, float sound, float? reader, bool isPaused) = (float.PositiveInfinity, float.PositiveInfinity, null, false);
        foreach (wish wish in wishes)
        {
            if (wish.IsWait)
            {
                isPaused |= wish.Speed <= 0f;
                reader = wish.Speed;
            }
            else
            {
                motion = MathF.Min(motion, wish.Speed);
                sound = MathF.Min(sound, wish.KeepsPitch ? 1f : wish.Speed);
            }
        }

        motion = float.IsFinite(motion) ? motion : 1f;
        scene.Time.Scale = isPaused ? 0f : reader ?? motion;
        scene.Time.StepLength = 0.02f * motion;
        scene.Audio.Speed = float.IsFinite(sound) ? sound : 1f;
        scene.Audio.IsPaused = isPaused;
    }

    private readonly record struct wish(Component Who, float Speed, bool IsWait, bool KeepsPitch);
}
