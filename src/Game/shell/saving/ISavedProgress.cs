namespace Tarnwick.Game;

/// <summary>
/// A component that goes on in a loaded game where it stood when the game was saved. The save finds it by itself, by the path of its
/// object; it asks for what was saved with <see cref="savedProgress.restore"/> in its OnCreate.
/// </summary>
public interface ISavedProgress
{
    /// <summary>
    /// A player who joins a game that was saved without him has here what the first one has, as both have whatever one of them finds.
    /// </summary>
    bool isForAllPlayers => false;

    /// <summary>Puts down what shall be found again; nothing, if there is nothing to tell.</summary>
    void write(savedValues kept);

    /// <summary>What has to be so before it starts. Only called where something was put down.</summary>
    void read(savedValues kept)
    {
    }

    /// <summary>
    /// Called after that when all others have started, with the same values, for whatever needs them. What its events did to others isn't
    /// its matter: <see cref="lastingCalls"/> tells that, and whoever hears of it knows by <see cref="Scene.IsReplay"/> that it isn't new.
    /// </summary>
    void tellAgain(savedValues kept)
    {
    }
}
