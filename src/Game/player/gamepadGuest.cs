namespace Tarnwick.Game;

/// <summary>A second player who plays with a gamepad only: until one is connected it stands still and asks for it.</summary>
[Order(-66)]
public sealed class gamepadGuest : Component
{
    /// <summary>Shown while there is no gamepad.</summary>
    public SceneObject? hint;

    /// <summary>A level that begins hasn't found the gamepads yet.</summary>
    private const float SecondsToLook = 1f;

    /// <summary>New batteries take less.</summary>
    private const float SecondsToReturn = 10f;

    private playerInputManager? hands;
    private localParty? party;
    private bool isFriendAtKeyboard;
    private bool hasLooked;
    private bool? isReady;
    private float missing;

    protected override void OnStart()
    {
        hands = Get<playerInputManager>();
        party = Scene.Find<localParty>();
        isFriendAtKeyboard = !Scene.Input.IsGamepadInHand;
    }

    protected override void OnFrame()
    {
        if (hands.IsAlive())
        {
            findGamepad(hands);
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

        if (missing > SecondsToReturn)
        {
            hands.OrNull()?.pauseManager.OrNull()?.pausing.leaveToOthers();
        }
    }

    /// <summary>
    /// Of several that lie there, his is the one that he picks up: his friend sits at the keyboard. It stays his in the next level.
    /// </summary>
    private void findGamepad(playerInputManager player)
    {
        int own = party.OrNull()?.guestGamepad ?? player.playerID;
        if (!hasLooked && own != player.playerID && Scene.Input.HasGamepad(own))
        {
            player.takeGamepad(own);
        }

        hasLooked = true;
        bool mayChoose = isFriendAtKeyboard && own == 0;
        bool hasOwn = player.hasGamepad && player.input.OrNull()?.gamepads.isOfAnother(player, player.playerID) == false;
        if ((mayChoose || !hasOwn) && player.input.OrNull()?.gamepads.findFree(player, onlyUsed: hasOwn) is > 0 and var free)
        {
            player.takeGamepad(free);
        }

        if (Scene.Input.IsGamepadUsed(player.playerID))
        {
            party.OrNull()?.guestGamepad = player.playerID;
        }

        isFriendAtKeyboard = !Scene.Input.IsGamepadInHand;
    }
}
