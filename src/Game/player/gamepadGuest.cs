namespace Tarnwick.Game;

/// <summary>A second player who plays with a gamepad only: until one is connected it stands still and asks for it.</summary>
[Order(-66)]
public sealed class gamepadGuest : Component
{
    /// <summary>Shown while there is no gamepad.</summary>
    public SceneObject? hint;

    private playerInputManager? hands;
    private bool? isReady;

    protected override void OnStart() => hands = Get<playerInputManager>();

    protected override void OnFrame()
    {
        if (hands.IsAlive() && !hands.hasGamepad && hands.input.OrNull()?.gamepads.findFree(hands, onlyUsed: false) is > 0 and var free)
        {
            hands.takeGamepad(free);
        }

        bool ready = hands.IsAlive() && hands.hasGamepad;
        if (ready != isReady)
        {
            isReady = ready;
            hands.OrNull()?.setPlayerInputEnabledState(ready);
            hint.OrNull()?.SetActive(!ready);
        }
    }
}
