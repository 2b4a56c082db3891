namespace Tarnwick.Engine;

/// <summary>
/// Hears all that the data of a level calls by name, for saved games. What code calls or sends is its own matter.
/// </summary>
public interface ICallListener
{
    /// <summary>
    /// Asked before it happens. True while a loaded game is told what had happened, and knows this by itself: then nothing happens.
    /// </summary>
    /// <param name="caller">Whose event or message it is, if that is known.</param>
    bool LeavesOut(SceneObject? caller, SceneItem target, Operation operation, object? argument);

    /// <summary>The loaded game begins with him in this zone, whose events had heard of him before it was saved.</summary>
    bool StoodThere(Component zone, SceneObject who);
}
