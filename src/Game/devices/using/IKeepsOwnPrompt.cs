namespace Tarnwick.Game;

/// <summary>A usable thing that writes its prompt itself, also after each use.</summary>
public interface IKeepsOwnPrompt
{
    /// <summary>
    /// What the use key does for this character, where several stand at the thing and it offers each something else; null for what it says
    /// to all.
    /// </summary>
    string? offer(SceneObject character);
}
