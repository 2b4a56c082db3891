/*
 * Finds the state machines a scene can use by listing the names in its content folder's animators
 * directory.
 */
namespace Tarnwick.Engine;

/// <summary>The state machines in content/animators.</summary>
public sealed class AnimatorName : INames
{
    private AnimatorName() { }

    public static string Kind => "animator";

    public static IEnumerable<string> In(NameScope place) => ContentFiles.Names(place.Scene.Options.ContentFolder, "animators");
}
