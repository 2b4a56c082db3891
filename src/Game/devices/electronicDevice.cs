namespace Tarnwick.Game;

/// <summary>Makes an object usable by characters.</summary>
[Outline("being used by characters")]
public sealed class electronicDevice : Component
{
    private SceneObject? currentPlayer;

    /// <summary>Whoever uses a thing tells it first who that is.</summary>
    public void setCurrentUser(SceneObject? player) => currentPlayer = player;

    public void setUsingDeviceState(bool state) { }

    /// <summary>Who uses it, or used it last.</summary>
    public SceneObject? getCurrentPlayer() => currentPlayer.OrNull();
}
