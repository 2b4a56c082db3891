using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What loading a game does for one component, where a test needs nothing else of it.</summary>
public static class SavedPart
{
    public static void GoOn(this ISavedProgress part, savedValues kept)
    {
        part.read(kept);
        Scene scene = ((Component)part).Scene;
        scene.Frame(0);
        scene.Replay(() => part.tellAgain(kept));
    }
}
