namespace Tarnwick.Game;

/// <summary>
/// Brings a second player into the level when two came to play (<see cref="localParty"/>): each gets half of the screen, the first one
/// the keyboard, the second one a gamepad.
/// </summary>
[Order(-96)]
public sealed class guestPlayer : Component
{
    private const string TwoPlayers = "2 Players";

    /// <summary>A complete player to copy.</summary>
    public SceneObject? guest;

    /// <summary>From the first player, as it looks.</summary>
    public Vector3 offset = new(1.5f, 0f, 0f);
    public playerCharactersManager? charactersManager;

    private bool hasGuest;

    protected override void OnCreate()
    {
        if (Scene.Find<localParty>() is not { count: > 1 } || !guest.IsAlive() || !charactersManager.IsAlive()
            || Object.GetInChildren<playerController>() is not { } host)
        {
            return;
        }

        hasGuest = true;
        Transform place = host.Transform;
        Scene.Copy(guest, place.Position + place.Rotation.Rotate(offset), place.Rotation, Transform);
        host.Get<playerInputManager>()?.useOnlyKeyboard = true;
        charactersManager.currentNumberOfPlayers = 2;
        charactersManager.cameraStateNameToUse = TwoPlayers;
    }

    protected override void OnStart()
    {
        if (hasGuest)
        {
            Scene.Find<inputManager>()?.allowKeyboardAndGamepad = false;
            charactersManager!.setCameraConfiguration();
        }
    }
}
