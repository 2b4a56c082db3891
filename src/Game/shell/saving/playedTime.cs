namespace Tarnwick.Game;

/// <summary>
/// How long this game has been played, over all its levels and saves: what lies in a slot never seems to be older than what came before it.
/// </summary>
public sealed class playedTime : ComponentPart<gameManager>
{
    private const string Stored = "played";

    /// <summary>Seconds until the last save, or until this level began.</summary>
    private float before;

    internal float total => before + Owner.playTime;

    /// <summary>Tells the next level.</summary>
    internal static void hand(Scene scene, float seconds) => scene.Settings.Write(Stored, seconds);

    /// <summary>For the level after a finished one: a game that was only tried meanwhile has left its own time.</summary>
    internal static void handAtLeast(Scene scene, float seconds) => hand(scene, MathF.Max(seconds, scene.Settings.ReadFloat(Stored)));

    /// <summary>Hears what the last level has told.</summary>
    internal void begin() => before = Scene.Settings.ReadFloat(Stored);

    /// <summary>Whoever restarts this level hears it again.</summary>
    internal void keep() => hand(Scene, before);

    /// <summary>The game has been saved.</summary>
    internal void beginAnew()
    {
        before = total;
        Owner.playTime = 0f;
        keep();
    }
}
