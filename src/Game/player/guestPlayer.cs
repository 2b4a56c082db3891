namespace Tarnwick.Game;

/// <summary>
/// Brings a second player into the level when two came to play (<see cref="localParty"/>): a copy of the first one, with all that the level
/// gave it, in other clothes. Each gets half of the screen, the first one the keyboard, the second one a gamepad. With a gamepad for each,
/// the first one goes on with that with which he began the game.
/// </summary>
[Order(-96)]
public sealed class guestPlayer : Component, ISavedProgress
{
    internal const string SavedCount = "players";

    /// <summary>Before anything on it asks for its saved values: by that name others find it.</summary>
    private const string SecondPlayer = "Player 2";
    private const string OfFirst = "/Players/Player 1/";
    private const string TwoPlayers = "2 Players";

    /// <summary>What is different: its "Body", and the "Gamepad Hint" for its screen.</summary>
    public SceneObject? guest;

    /// <summary>From the first player, as it looks.</summary>
    public Vector3 offset = new(1.5f, 0f, 0f);
    public playerCharactersManager? charactersManager;

    private playerInputManager? hostsHands;
    private bool hasGuest;

    /// <summary>The level itself has two, who need nobody to join them.</summary>
    private bool isForTwo;

    internal static bool isOfFirst(string path) => path.Contains(OfFirst, StringComparison.Ordinal);

    /// <summary>What lies there on the first player lies here on the second one.</summary>
    internal static string nameOfFirst(string path) => path.Replace($"/Players/{SecondPlayer}/", OfFirst, StringComparison.Ordinal);

    /// <summary>Also one whom an event of the level brought.</summary>
    void ISavedProgress.write(savedValues kept) =>
        kept.put(SavedCount, hasGuest || (!isForTwo && charactersManager.OrNull() is { isShared: true }) ? 2 : 1);

    /// <summary>Who saved together goes on together, if there is something for the second one to play with.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        if (kept.whole(SavedCount) > 1)
        {
            localParty.Of(Scene).comeAgain();
        }
    }

    protected override void OnCreate()
    {
        isForTwo = charactersManager.OrNull() is { currentNumberOfPlayers: > 1 };
        savedProgress.restore(this);
        if (isForTwo || Scene.Find<localParty>() is not { count: > 1 } || !guest.IsAlive() || !charactersManager.IsAlive()
            || Object.GetInChildren<playerController>() is not { } host)
        {
            return;
        }

        hasGuest = true;
        makeGuest(host, guest);
        hostsHands = host.Get<playerInputManager>();
        hostsHands.OrNull()?.useOnlyKeyboard = true;
        host.Object.Add<spareGamepad>();
        charactersManager.currentNumberOfPlayers = 2;
        charactersManager.cameraStateNameToUse = TwoPlayers;
    }

    private void makeGuest(playerController host, SceneObject differences)
    {
        Transform hostPlayer = host.Transform;
        while (hostPlayer.Parent != Transform)
        {
            hostPlayer = hostPlayer.Parent!;
        }

        // It begins to live only when it knows whose saved things are its own.
        SceneObject waiting = Scene.Create("Waiting", Transform);
        waiting.SetActive(false);
        SceneObject made = Scene.Copy(hostPlayer.Object, waiting.Transform);
        made.Name = SecondPlayer;
        made.Transform.SetPose(hostPlayer.Position + host.Transform.Rotation.Rotate(offset), hostPlayer.Rotation);
        List<playerController> found = [];
        made.GetInChildren(found, includeInactive: true);
        playerController character = found[0];
        character.playerID = 2;
        character.playerSaveID = 2;
        dress(character, differences);
        made.Transform.SetParent(Transform, keepPose: true);
        waiting.Destroy();
    }

    private void dress(playerController character, SceneObject differences)
    {
        if (differences.Find("Body") is { } clothes)
        {
            Scene.DestroyNow(findFigure(character));
            SceneObject body = Scene.Copy(clothes, character.Transform);
            if (buildPlayer.findChestUp(body) is { } chestUp)
            {
                character.Get<upperBodyRotationSystem>()?.setNewChestUpVectorValue(chestUp);
            }

            // The figure, not the bones beside it: it is hidden from eyes that are too near.
            List<SkinnedRenderer> figures = [];
            body.GetInChildren(figures, includeInactive: true);
            character.characterMeshGameObject = figures.Count > 0 ? figures[0].Object : body;
            character.extraCharacterMeshGameObject.RemoveAll(static part => !part.IsAlive());
            character.extraCharacterMeshGameObject.AddRange(figures.Skip(1).Select(static figure => figure.Object));
        }

        List<menuPause> hud = [];
        character.Transform.Parent!.Object.GetInChildren(hud, includeInactive: true);
        if (hud.Count > 0 && differences.Find("Gamepad Hint") is { } hint)
        {
            SceneObject shown = Scene.Copy(hint, hud[0].Transform);
            character.Object.Add<gamepadGuest>().hint = shown;

            // Behind all menus.
            shown.Transform.SetAsFirst();
        }
    }

    /// <summary>All of it, whatever the level calls it: the mesh is only a part.</summary>
    private static SceneObject? findFigure(playerController character)
    {
        Transform? part = character.characterMeshGameObject.OrNull()?.Transform;
        while (part != null && part.Parent != character.Transform)
        {
            part = part.Parent;
        }

        return part?.Object;
    }

    protected override void OnStart()
    {
        if (hasGuest)
        {
            Scene.Find<inputManager>()?.allowKeyboardAndGamepad = false;
            charactersManager!.setCameraConfiguration();
            giveHostHisGamepad();
        }
    }

    private void giveHostHisGamepad()
    {
        int own = Scene.Find<localParty>()?.hostGamepad ?? 0;
        bool isOneLeft = Enumerable.Range(1, InputState.GamepadSlots).Any(slot => slot != own && Scene.Input.HasGamepad(slot));
        if (Scene.Input.HasGamepad(own) && isOneLeft && hostsHands.IsAlive())
        {
            hostsHands.useOnlyKeyboard = false;
            hostsHands.playerControllerManager?.setPlayerID(own);
        }
    }
}
