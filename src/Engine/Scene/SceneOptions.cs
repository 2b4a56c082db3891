namespace Tarnwick.Engine;

/// <summary>What a scene is told when it is made.</summary>
public sealed class SceneOptions
{
    /// <summary>Where levels, templates, models and sounds lie.</summary>
    public string ContentFolder { get; init; } = ContentFiles.FindFolder();

    /// <summary>Where saved games and settings go; null is the player's own data folder, where each game has its place.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Seeds <see cref="Scene.Random"/>; the same seed and input give the same run.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>The device is held in the hand: touch controls come up by themselves.</summary>
    public bool IsTouchPlatform { get; init; }

    /// <summary>
    /// A component whose callback fails is switched off and the failure logged, and the game goes on: for players.
    /// Else the exception ends the frame, where a test or debugger sees it.
    /// </summary>
    public bool SurvivesFailures { get; init; }

    /// <summary>The same input gives the same run: what is worked out beside the frames is waited for.</summary>
    public bool IsDeterministic { get; init; }
}
