namespace Tarnwick.Game;

/// <summary>
/// How long this game has been played, over all its levels and saves: what lies in a slot never seems to be older than what came before it.
/// </summary>
public sealed class playedTime : ComponentPart<gameManager>
{
    private const string Stored = "played", StoredOrigin = "origin";

    /// <summary>Seconds until the last save, or until this level began.</summary>
    private float before;

    internal float total => before + Owner.playTime;

    /// <inheritdoc cref="saveGameSystem.saveStationInfo.origin"/>
    internal int origin { get; private set; }

    /// <summary>Tells the next level.</summary>
    internal static void hand(Scene scene, float seconds, int origin)
    {
        scene.Settings.Write(Stored, seconds);
        scene.Settings.Write(StoredOrigin, origin);
    }

    /// <summary>For the level after a finished one: a game that was only tried meanwhile has left its own time.</summary>
    internal static void handAtLeast(Scene scene, float seconds) =>
        hand(scene, MathF.Max(seconds, scene.Settings.ReadFloat(Stored)), scene.Settings.ReadInt(StoredOrigin));

    /// <summary>Hears what the last level has told.</summary>
    internal void begin() => (before, origin) = (Scene.Settings.ReadFloat(Stored), Scene.Settings.ReadInt(StoredOrigin));

    /// <summary>This level is over.</summary>
    internal void handOn() => hand(Scene, total, origin);

    /// <summary>Whoever restarts this level hears it again.</summary>
    internal void keep() => hand(Scene, before, origin);

    /// <summary>The game has been saved.</summary>
    internal void beginAnew(saveGameSystem.saveStationInfo made)
    {
        origin = made.isCheckpointSave ? origin : made.saveOrder;
        before = total;
        Owner.playTime = 0f;
        keep();
    }
}
