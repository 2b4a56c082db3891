/*
 * Holds the character who uses the place and applies to him what getting in or out means. The
 * place calls setCurrentPlayer before it lets anybody in, then hide with true, and hide with false
 * when he comes out or the place is disabled. The other members reach his camera, input and
 * faction through the same reference and give null or false when he is gone.
 */
namespace Tarnwick.Game;

/// <summary>The character in a hiding place: gone for everybody else, until it comes out.</summary>
public sealed class hidingCharacterHold : ComponentPart<hideCharacterFixedPlaceSystem>
{
    public bool useCharacterStateIcon = true;
    public string visibleCharacterStateName = "Visible";
    public string notVisibleCharacterStateName = "Not Visible";

    /// <summary>A hint on the player's screen tells the keys.</summary>
    public bool activateActionScreen = true;
    public string actionScreenName = "Use Hide System";

    /// <summary>For whoever goes on seeing himself from a fixed camera: he can only get out.</summary>
    public string actionScreenBelowFixedCamera = "Hide Below Fixed Camera";

    private readonly List<Renderer> shades = [];
    private playerController? character;
    private hideCharacterFixedPlaceSystemPlayerManagement? keys;

    [BeginsAnew("who was there last")] public SceneObject? currentPlayer => character.OrNull()?.Object;

    internal playerCamera? rig => character.OrNull()?.playerCameraManager.OrNull();

    internal playerInputManager? input => character.OrNull()?.playerInput.OrNull();

    /// <summary>
    /// The comparison with true turns a missing faction manager into "not detected".
    /// </summary>
    internal bool isDetected =>
        character.IsAlive() && character.Get<characterFactionManager>()?.isCharacterDetectedAsEnemyByOtherFaction(character.Object) == true;

    public void setCurrentPlayer(SceneObject player)
    {
        character = player.Get<playerController>();
        keys = player.GetInChildren<hideCharacterFixedPlaceSystemPlayerManagement>();
        // Gives his keys their target before hide reports the new state to them.
        keys.OrNull()?.setcurrentFixedHideSystem(Owner);
    }

    [ActsOnce]
    public void setCharacterState()
    {
        if (useCharacterStateIcon)
        {
            character.OrNull()?.setCharacterStateIcon(Owner.hidingCharacter ? notVisibleCharacterStateName : visibleCharacterStateName);
        }
    }

    internal void hide(bool state)
    {
        if (!character.IsAlive())
        {
            return;
        }

        if (state)
        {
            character.Get<playerStatesManager>()?.neutral.settle();
            // The claims are made in the name of the place, and release must name the same owner
            // to end them.
            character.occupy(Owner, claims.hidden | claims.appearance | claims.touch | claims.emptyHands);
            showOnlyToHim();
        }
        else
        {
            character.release(Owner);
        }

        // The icon follows Owner.hidingCharacter rather than the state passed in, so the place has
        // to change that flag before it calls hide.
        setCharacterState();
        keys.OrNull()?.setPlayerHidingState(state);
        if (activateActionScreen)
        {
            bool isFree = rig.OrNull()?.isCameraTypeFree() == true;
            // Both hints are set each time: getting in turns on just the one that fits the camera,
            // and getting out turns off both. Without a camera rig the fixed hint is used.
            input.OrNull()?.explain(Owner, actionScreenName, state && isFree);
            input.OrNull()?.explain(Owner, actionScreenBelowFixedCamera, state && !isFree);
        }
    }

    internal void tell(string message, float seconds) =>
        character.OrNull()?.Get<usingDevicesSystem>()?.checkShowObjectMessage(message, seconds);

    private void showOnlyToHim()
    {
        // Filled anew at each entry, because the next user looks through another camera.
        shades.Clear();
        Owner.beforeTheEyes.OrNull()?.GetInChildren(shades, includeInactive: true);
        Camera? eyes = rig.OrNull()?.mainCamera.OrNull();
        shades.ForEach(shade => shade.SeenOnlyBy = eyes);
    }
}
