namespace Tarnwick.Game;

/// <summary>A usable thing that writes its prompt itself, also after each use.</summary>
public interface IKeepsOwnPrompt;
