namespace Tarnwick.Game;

/// <summary>A second player who plays with a gamepad only: until one is connected it stands still and asks for it.</summary>
[Order(-66)]
public sealed class gamepadGuest : Component
{
    /// <summary>Shown while there is no gamepad.</summary>
    public SceneObject? hint;

    /// <summary>A level that begins hasn't found the gamepads yet.</summary>
    private const float SecondsToLook = 1f;

    private playerInputManager? hands;
    private bool? isReady;
    private float missing;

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
        }

        missing = ready ? 0f : missing + Time.Delta;
        if (hint.IsAlive() && hint.IsActiveSelf != missing > SecondsToLook)
        {
            hint.SetActive(!hint.IsActiveSelf);
        }
    }
}
