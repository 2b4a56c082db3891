namespace Tarnwick.Game;

/// <summary>
/// The local players of the scene. Each is a complete set below one parent object: character, camera rig and HUD. Finds them among its
/// own children and numbers them.
/// </summary>
[Order(-95)]
public sealed partial class playerCharactersManager : Component
{
    public bool searchPlayersAtStart;

    /// <summary>How many players there shall be, see <see cref="setNumberOfPlayers"/>.</summary>
    public int currentNumberOfPlayers = 1;

    /// <summary>The first player's parent object; further players are copies of it.</summary>
    public SceneObject? mainCharacter;
    public List<playerInfo> playerList = [];

    /// <summary>The parent objects of all players but the first.</summary>
    public List<SceneObject> extraCharacterList = [];
    public Vector3 newPlayerPositionOffset;

    private readonly playersAtStart start = new();
    private Vector3 currentCharacterPosition;

    public playerInfo? currentPlayeraInfoActive { get; private set; }

    /// <summary>Rebuilds the list of players; those just made are placed side by side.</summary>
    public void searchPlayersOnTheLevel(bool creatingNewPlayers)
    {
        playerList.Clear();
        currentCharacterPosition = Vector3.Zero;
        List<playerController> controllers = [];
        Object.GetInChildren(controllers);
        foreach (playerController controller in controllers)
        {
            playerInfo player = describe(controller, playerList.Count + 1);
            playerList.Add(player);
            if (playerList.Count == 1)
            {
                currentCharacterPosition = controller.Transform.Position;
            }

            if (creatingNewPlayers && player.playerParentGameObject != mainCharacter)
            {
                currentCharacterPosition += newPlayerPositionOffset;
                controller.Transform.Position = currentCharacterPosition;
                if (player.playerCameraGameObject.IsAlive())
                {
                    player.playerCameraGameObject.Transform.Position = currentCharacterPosition;
                }
            }
        }
    }

    /// <summary>Pauses or resumes every player that isn't in that state yet.</summary>
    [ActsOnce]
    public void setCharactersManagerPauseState(bool state)
    {
        foreach (playerInfo player in playerList)
        {
            if (player.pauseManager.IsAlive() && player.pauseManager.gamePaused != state)
            {
                player.pauseManager.setMenuPausedState(state);
            }
        }
    }

    /// <summary>
    /// The character of the player who is this body at the moment: his own, or one that he steers from afar. Null for anybody else's.
    /// </summary>
    public SceneObject? findPlayerIn(SceneObject body)
    {
        foreach (playerInfo player in playerList)
        {
            if (player.playerControllerManager.OrNull() is { } character
                && (body.Transform.IsAtOrBelow(character.Transform) || body.Transform.IsAtOrBelow(character.occupation.presence)))
            {
                return character.Object;
            }
        }

        return null;
    }

    /// <summary>None when there is no such player.</summary>
    public menuPause? getPauseManagerFromPlayerByIndex(int index) =>
        index >= 0 && index < playerList.Count ? playerList[index].pauseManager : null;

    /// <summary>Adds or removes players until there are <see cref="currentNumberOfPlayers"/>.</summary>
    [ActsOnce]
    public void setNumberOfPlayers()
    {
        int wanted = Math.Max(currentNumberOfPlayers - 1, 0);
        while (extraCharacterList.Count > wanted)
        {
            Scene.DestroyNow(extraCharacterList[^1]);
            extraCharacterList.RemoveAt(extraCharacterList.Count - 1);
        }

        while (extraCharacterList.Count < wanted && mainCharacter.IsAlive())
        {
            extraCharacterList.Add(copy(mainCharacter, $"Player {extraCharacterList.Count + 2}"));
        }

        searchPlayersOnTheLevel(creatingNewPlayers: true);
    }

    public void setExtraCharacterList()
    {
        extraCharacterList.Clear();
        foreach (playerInfo player in playerList)
        {
            if (player.playerParentGameObject.IsAlive() && player.playerParentGameObject != mainCharacter)
            {
                extraCharacterList.Add(player.playerParentGameObject);
            }
        }
    }

    /// <summary>Hands out the gamepads: players who use only the keyboard don't take one.</summary>
    public void setPlayerID()
    {
        int id = 0;
        foreach (playerInfo player in playerList)
        {
            id += player.playerInput is { useOnlyKeyboard: true } ? 0 : 1;
            player.playerControllerManager.OrNull()?.setPlayerID(id);
        }
    }

    /// <summary>Puts another player's character in the current one's place. Without a player of that name the current one stays.</summary>
    public void setAsCurrentPlayerActive(string playerName)
    {
        if (currentPlayeraInfoActive is not { } previous)
        {
            return;
        }

        // Whatever carries them, character and camera rig leave the stage with their player.
        Transform? place = previous.pauseManager.OrNull()?.Transform;
        Transform character = previous.playerControllerGameObject!.Transform;
        character.Parent = place;
        if (previous.playerCameraGameObject.IsAlive())
        {
            previous.playerCameraGameObject.Transform.Parent = place;
        }

        previous.playerParentGameObject.OrNull()?.SetActive(false);
        Quaternion view = previous.playerCameraGameObject.OrNull()?.Transform.Rotation ?? character.Rotation;
        playerInfo next = playerList.FindLast(player => player.Name == playerName) ?? previous;
        currentPlayeraInfoActive = next;
        next.playerControllerGameObject.OrNull()?.Transform.SetPose(character.Position, character.Rotation);
        if (next.playerCameraGameObject.IsAlive())
        {
            next.playerCameraGameObject.Transform.Rotation = view;
        }

        next.playerParentGameObject.OrNull()?.SetActive(true);
        next.playerControllerGameObject.OrNull()?.Get<gravitySystem>()?.setNormal(character.Up);
    }

    /// <summary>Makes every player known to the level map.</summary>
    public void assignMapSystem()
    {
        mapCreator? map = Scene.Find<mapCreator>();
        foreach (playerInfo player in playerList)
        {
            if (map != null && player.playerControllerGameObject.IsAlive())
            {
                map.addNewPlayer(player.pauseManager.OrNull()?.Get<mapSystem>(), player.playerControllerGameObject);
            }
            else
            {
                Print("WARNING: There is no map creator in the scene");
            }
        }
    }

    protected override void OnCreate()
    {
        start.note(Transform);
        if (searchPlayersAtStart)
        {
            searchPlayersOnTheLevel(creatingNewPlayers: false);
            setPlayerID();
        }

        for (int i = 0; i < playerList.Count; i++)
        {
            if (playerList[i].playerControllerManager.IsAlive())
            {
                playerList[i].playerControllerManager!.playerSaveID = i + 1;
            }
        }

        currentPlayeraInfoActive = playerList.FirstOrDefault();
    }

    private SceneObject copy(SceneObject player, string name)
    {
        SceneObject waiting = Scene.Create("Waiting", Transform);
        waiting.SetActive(false);
        SceneObject made = Scene.Copy(player, player.Transform.Position, player.Transform.Rotation, waiting.Transform);
        made.Name = name;
        start.strip(made.Transform, player.Transform);
        made.Transform.SetParent(Transform, keepPose: true);
        waiting.DestroyNow();
        return made;
    }

    private static playerInfo describe(playerController controller, int number)
    {
        playerInputManager? input = controller.Get<playerInputManager>();
        menuPause? pause = input?.pauseManager;
        SceneObject? parent = (pause ?? (Component)controller).Transform.Parent?.Object;
        string name = $"Player {number}";
        if (parent != null)
        {
            parent.Name = name;
        }

        controller.playerID = number;
        controller.playerSaveID = number;
        return new playerInfo
        {
            Name = name,
            playerParentGameObject = parent,
            playerControllerGameObject = controller.Object,
            playerCameraGameObject = controller.playerCameraGameObject,
            playerControllerManager = controller,
            playerCameraManager = controller.playerCameraGameObject.OrNull()?.Get<playerCamera>(),
            playerInput = input,
            pauseManager = pause,
        };
    }

    /// <summary>One player with everything that belongs to it.</summary>
    public sealed class playerInfo
    {
        public string Name = "";

        /// <summary>The top object, named like the player.</summary>
        public SceneObject? playerParentGameObject;
        public SceneObject? playerControllerGameObject;
        public SceneObject? playerCameraGameObject;
        public playerController? playerControllerManager;
        public playerCamera? playerCameraManager;
        public playerInputManager? playerInput;
        public menuPause? pauseManager;
    }
}
