namespace Tarnwick.Game;

/// <summary>What only those need who play on the screen itself, and what only the others do.</summary>
public sealed class onlyForFingers : Component
{
    public List<SceneObject> shown = [];
    public List<SceneObject> hidden = [];

    /// <summary>Lead to the touch controls: of two players, only the first one can have them.</summary>
    public List<SceneObject> waysThere = [];
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }

    protected override void OnEnable() => choose();

    protected override void OnFrame() => choose();

    private void choose()
    {
        bool hasFingers = playerInput is { usingTouchControls: true };
        set(shown, hasFingers);
        set(hidden, !hasFingers);
        set(waysThere, playerInput is not { hasFingers: false });
    }

    private static void set(List<SceneObject> things, bool state)
    {
        for (int i = 0; i < things.Count; i++)
        {
            things[i].OrNull()?.SetActive(state);
        }
    }
}
