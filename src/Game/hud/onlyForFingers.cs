namespace Tarnwick.Game;

/// <summary>Words that only those need who play on the screen itself.</summary>
public sealed class onlyForFingers : Component
{
    public SceneObject? shown;
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    protected override void OnFrame() => shown.OrNull()?.SetActive(playerInput is { usingTouchControls: true });
}
