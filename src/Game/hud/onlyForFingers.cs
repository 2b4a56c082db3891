namespace Tarnwick.Game;

/// <summary>What only those need who play on the screen itself, and what only the others do.</summary>
public sealed class onlyForFingers : Component
{
    public SceneObject? shown;
    public SceneObject? hidden;
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    protected override void OnFrame()
    {
        bool hasFingers = playerInput is { usingTouchControls: true };
        shown.OrNull()?.SetActive(hasFingers);
        hidden.OrNull()?.SetActive(!hasFingers);
    }
}
