namespace Tarnwick.Game;

/// <summary>A thing that somebody threw: it hurts the first one it strikes.</summary>
[Outline("damage by thrown objects")]
public sealed class launchedObjects : Component
{
    public SceneObject? currentPlayer { get; private set; }

    public void setCurrentPlayer(SceneObject player) => currentPlayer = player;
}
