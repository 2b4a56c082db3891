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
    [ActsOnce]
    public int currentNumberOfPlayers { get; set; } = 1;

    /// <summary>
    /// The first player's parent object. Where the level names it, further players can come during play: copies of what the level made it,
    /// whatever the first player does by then.
    /// </summary>
    public SceneObject? mainCharacter;
    public List<playerInfo> playerList = [];

    /// <summary>The parent objects of all players but the first.</summary>
    public List<SceneObject> extraCharacterList = [];

    /// <summary>From each to the next who comes during play. Without one they find a place themselves.</summary>
    public Vector3 newPlayerPositionOffset;

    private Vector3 currentCharacterPosition;

    /// <summary>Of <see cref="mainCharacter"/>, before it began to live.</summary>
    private SceneObject? newcomer;

    public playerInfo? currentPlayeraInfoActive { get; private set; }

    /// <summary>Another number whenever others are on the stage: who tells players something tells it those.</summary>
    internal int cast { get; private set; }

    /// <summary>Several play at this moment. Whose place another took is no company.</summary>
    internal bool isShared
    {
        get
        {
            int present = 0;
            for (int i = 0; i < playerList.Count; i++)
            {
                present += playerList[i].isOnStage ? 1 : 0;
            }

            return present > 1;
        }
    }

    /// <summary>He himself, or whoever plays in the place that he left.</summary>
    internal SceneObject findSuccessor(SceneObject character)
    {
        SceneObject? now = currentPlayeraInfoActive?.playerControllerGameObject.OrNull();
        for (int i = 0; i < playerList.Count && now is { IsActive: true } && !character.IsActive; i++)
        {
            if (playerList[i].playerControllerGameObject == character)
            {
                return now;
            }
        }

        return character;
    }

    /// <summary>Rebuilds the list of players; those just made are placed side by side.</summary>
    [ActsOnce]
    public void searchPlayersOnTheLevel(bool creatingNewPlayers)
    {
        cast++;
        List<playerController> controllers = findCharacters();
        playerList.Clear();
        currentCharacterPosition = Vector3.Zero;
        foreach (playerController controller in controllers)
        {
            playerInfo player = describe(controller, playerList.Count + 1);
            playerList.Add(player);
            if (playerList.Count == 1)
            {
                currentCharacterPosition = controller.Transform.Position;
            }

            // Whoever is carried, drives or hangs somewhere stays there.
            if (creatingNewPlayers && player.playerParentGameObject != mainCharacter && controller.isFree(claims.body))
            {
                currentCharacterPosition = newPlayerPositionOffset != Vector3.Zero ? currentCharacterPosition + newPlayerPositionOffset
                    : findPlaceBeside(controllers[0], currentCharacterPosition);
                controller.Transform.Position = currentCharacterPosition;
                if (player.playerCameraGameObject.IsAlive())
                {
                    player.playerCameraGameObject.Transform.Position = currentCharacterPosition;
                }

                journey.tell(controller.Object, controllers[0]);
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
            remove(extraCharacterList[^1]);
            extraCharacterList.RemoveAt(extraCharacterList.Count - 1);
        }

        if (extraCharacterList.Count < wanted && !newcomer.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: nobody can join: the level must name the `mainCharacter` of whom further players are copies");
            return;
        }

        while (extraCharacterList.Count < wanted)
        {
            extraCharacterList.Add(add(newcomer!, extraCharacterList.Count + 2));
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

        playerInfo next = playerList.FindLast(player => player.Name == playerName) ?? previous;

        // Nobody else sits there who would play him.
        bool isSamePerson = !next.isOnStage && next.playerInput.IsAlive() && previous.playerInput.IsAlive();
        if (isSamePerson)
        {
            previous.playerInput!.getInputManager()?.handOver(previous.playerInput, next.playerInput!);
        }

        // He lets go of what he uses, or a car would drive on with nobody in sight.
        previous.playerControllerManager.OrNull()?.interrupt(~claims.none);

        // Whatever carries them, character and camera rig leave the stage with their player.
        Transform? place = previous.playerParentGameObject.OrNull()?.Transform;
        Transform character = previous.playerControllerGameObject!.Transform;
        character.Parent = place;
        if (previous.playerCameraGameObject.IsAlive())
        {
            previous.playerCameraGameObject.Transform.Parent = place;
        }

        previous.playerParentGameObject.OrNull()?.SetActive(false);
        Quaternion view = previous.playerCameraGameObject.OrNull()?.Transform.Rotation ?? character.Rotation;
        currentPlayeraInfoActive = next;
        next.playerControllerGameObject.OrNull()?.Transform.SetPose(character.Position, character.Rotation);
        if (next.playerCameraGameObject.IsAlive())
        {
            next.playerCameraGameObject.Transform.Rotation = view;
        }

        next.playerParentGameObject.OrNull()?.SetActive(true);
        next.playerControllerGameObject.OrNull()?.Get<gravitySystem>()?.setNormal(character.Up);
        if (next != previous && next.playerControllerGameObject.IsAlive())
        {
            journey.tell(next.playerControllerGameObject, previous.playerControllerManager);
        }

        cast++;
        if (isSamePerson)
        {
            next.pauseManager.OrNull()?.editControlPositionManager?.takeUpLayout();
            next.pauseManager.OrNull()?.Get<gameOptions>()?.goOnFrom(previous.pauseManager.OrNull()?.Get<gameOptions>());
        }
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
        newcomer = mainCharacter.IsAlive() ? Scene.MakeTemplate("Another Player", mainCharacter) : null;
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

    /// <summary>Whoever rides on something hangs below that, and is a player all the same.</summary>
    private List<playerController> findCharacters()
    {
        List<playerController> found = [], below = [];
        foreach (playerInfo player in playerList)
        {
            if (player.playerControllerManager.OrNull() is { Object.IsActive: true } known && player.playerParentGameObject.IsAlive())
            {
                found.Add(known);
            }
        }

        Object.GetInChildren(below);
        found.AddRange(below.Where(character => !found.Contains(character)));
        return found;
    }

    /// <summary>For a level that doesn't say where. They would stand in each other.</summary>
    private Vector3 findPlaceBeside(playerController first, Vector3 place) =>
        Scene.Find<gameManager>()?.place.findPlaceBeside(place, upright.stand(first.Transform.Rotation, Physics.Up)) ?? place;

    private SceneObject add(SceneObject template, int number)
    {
        // It begins to live only when it knows whose saved things are its own.
        SceneObject waiting = Scene.Create("Waiting", Transform);
        waiting.SetActive(false);
        SceneObject made = Scene.Copy(template, waiting.Transform);
        made.Name = $"Player {number}";
        List<playerController> characters = [];
        made.GetInChildren(characters, includeInactive: true);
        foreach (playerController character in characters)
        {
            character.playerID = number;
            character.playerSaveID = number;
        }

        made.Transform.SetParent(Transform, keepPose: true);
        waiting.DestroyNow();
        return made;
    }

    /// <summary>With his character and cameras, whatever carries them, once he has let go of all that he used.</summary>
    private void remove(SceneObject player)
    {
        if (playerList.Find(info => info.playerParentGameObject == player) is { } leaving)
        {
            if (currentPlayeraInfoActive?.playerParentGameObject == player)
            {
                setAsCurrentPlayerActive(playerList[0].Name);
            }

            leaving.playerControllerManager.OrNull()?.interrupt(~claims.none);
            Scene.DestroyNow(leaving.playerControllerGameObject);
            Scene.DestroyNow(leaving.playerCameraGameObject);
        }

        Scene.DestroyNow(player);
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

        internal bool isOnStage => playerControllerGameObject.OrNull() is { IsActive: true };
    }
}
