namespace Tarnwick.Game;

/// <summary>A second player who plays with a gamepad only: until one is connected it stands still and asks for it.</summary>
public sealed class gamepadGuest : Component
{
    /// <summary>Shown while there is no gamepad.</summary>
    public SceneObject? hint;

    private inputManager? table;
    private bool? isReady;

    protected override void OnStart() => table = Scene.Find<inputManager>();

    protected override void OnFrame()
    {
        bool ready = table.IsAlive() && table.isUsingGamepad();
        if (ready != isReady)
        {
            isReady = ready;
            Get<playerInputManager>()?.setPlayerInputEnabledState(ready);
            hint.OrNull()?.SetActive(!ready);
        }
    }
}
