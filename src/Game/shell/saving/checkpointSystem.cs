namespace Tarnwick.Game;

/// <summary>The scene's checkpoints: knows the last one reached, in loaded games too, and puts a dead player back there.</summary>
public sealed class checkpointSystem : Component, ISavedProgress
{
    /// <summary>Metres.</summary>
    private const float BodyWidth = 0.7f;

    public int checkpointSceneID;
    public deathLoadCheckpoint deathLoackCheckpointType;
    public LayerMask layerToRespawn;
    public List<Transform> checkPointList = [];

    /// <summary>The components of <see cref="checkPointList"/>, at the same places.</summary>
    public List<checkpointElement> checkPoinElementtList = [];
    public SceneObject? checkPointPrefab;
    public Vector3 triggerScale;

    public checkpointElement? currentCheckpointElement { get; private set; }

    /// <summary>What a death does once a checkpoint was reached.</summary>
    public enum deathLoadCheckpoint
    {
        reloadScene = 0,
        respawn = 1,
        none = 2,
    }

    /// <summary>Puts the player and its camera rig on the ground at the current checkpoint.</summary>
    [ActsOnce]
    public void respawnPlayer(SceneObject player)
    {
        if (findPlace(player) is { } found)
        {
            gravitySystem.bring(player, found.place, found.turn);
        }
    }

    /// <summary>Where a dead player begins again; null before the first checkpoint.</summary>
    internal (Vector3 place, Quaternion turn)? findPlace(SceneObject player)
    {
        if (!currentCheckpointElement.IsAlive())
        {
            return null;
        }

        Transform place = currentCheckpointElement.placeToReturn;
        Quaternion turn = upright.standAt(place, player.Get<gravitySystem>()?.regularGravity ?? Physics.UsualUp);
        Vector3 up = turn.Rotate(Vector3.UnitY);
        Vector3 position = Physics.Look(place.Position + up, -up, out RayHit hit, layers: layerToRespawn)
            ? hit.Point
            : place.Position;
        if (isTaken(position, player) && Scene.Find<gameManager>() is { } game)
        {
            position = game.place.findPlaceBeside(position, turn);
        }

        return (position, turn);
    }

    /// <summary>
    /// For what was done after the last checkpoint, and that nobody wants to do again: saves once more, with the players back at the
    /// checkpoint that is nearest to it, of those that they have reached.
    /// </summary>
    [ActsOnce]
    public void saveAgain() => StartRoutine(saveSoon());

    protected override string? FindGap(NameScope level)
    {
        IReadOnlyList<string> levels = Scene.Project.Levels;
        return level.Level is not { } name ? null
            : !levels.Contains(name) ? "saves nothing: the `levels` of project.json don't list this one"
            : levels.ElementAtOrDefault(checkpointSceneID) is { } other && other != name
            ? $"has the `checkpointSceneID` of `{other}`: take this level's own place among the `levels` of project.json, counted from 0" : null;
    }

    /// <summary>With all that follows from it.</summary>
    private IEnumerator<Wait> saveSoon()
    {
        yield return Wait.NextFrame;
        SceneObject? player = Scene.Find<gameManager>()?.mainPlayerGameObject;
        while (player.IsAlive() && applyDamage.checkIfDead(player))
        {
            yield return Wait.NextFrame;
        }

        checkpointElement? last = player.IsAlive() ? currentCheckpointElement = findNearest(player.Transform.Position) : null;
        player.OrNull()?.Get<playerController>()?.getPlayerManagersParentGameObject()?.Get<saveGameSystem>()?.saveGameCheckpoint(
            last?.placeToReturn, last?.checkpointID ?? 0, checkpointSceneID, overwriteThisCheckpoint: true);
    }

    /// <summary>Whoever came by others since may have to go far to be here again.</summary>
    private checkpointElement? findNearest(Vector3 place) => checkPoinElementtList
        .Where(one => one.IsAlive() && (one.checkpointAlreadyFound || one == currentCheckpointElement))
        .MinBy(one => Vector3.DistanceSquared(one.Transform.Position, place));

    /// <summary>Two friends who come back one after the other would stand in each other.</summary>
    private bool isTaken(Vector3 place, SceneObject by)
    {
        List<playerController> characters = [];
        Scene.FindAll(characters);
        return characters.Exists(
            other => !other.usedByAI && other.Object != by && Vector3.Distance(other.Transform.Position, place) < BodyWidth);
    }

    public bool thereIsLasCheckpoint() => currentCheckpointElement.IsAlive();

    [ActsOnce]
    public void setCurrentCheckpointElement(Transform checkpoint)
    {
        if (findElement(checkpoint) is { } element)
        {
            // Whoever loaded a game elsewhere needn't have passed the one before.
            currentCheckpointElement.OrNull()?.markFound();
            currentCheckpointElement = element;
        }
    }

    internal bool lists(checkpointElement element) => findElement(element.Transform) == element;

    void ISavedProgress.write(savedValues kept)
    {
        if (currentCheckpointElement.IsAlive())
        {
            kept.put("reached", currentCheckpointElement.checkpointID);
            kept.put("found", string.Join(
                ' ', checkPoinElementtList.Where(static one => one.OrNull()?.checkpointAlreadyFound == true)
                    .Select(static one => one.checkpointID)));
        }
    }

    /// <summary>Whoever walks back past an earlier one must not start from there after his next death.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        if (kept.text("reached").Length > 0)
        {
            int reached = kept.whole("reached");
            currentCheckpointElement = checkPoinElementtList.Find(element => element.OrNull()?.checkpointID == reached);
            string[] found = kept.text("found").Split(' ');
            foreach (checkpointElement element in checkPoinElementtList.Where(one =>
                one.IsAlive() && one != currentCheckpointElement && found.Contains($"{one.checkpointID}")))
            {
                element.markFound();
            }
        }
    }

    /// <summary>The checkpoints of this number notice nobody, and all others do. Their gates stay where they are.</summary>
    public void disableCheckPoint(int checkpointID)
    {
        foreach (checkpointElement element in checkPoinElementtList)
        {
            element.OrNull()?.listen(element.checkpointID != checkpointID);
        }
    }

    /// <summary>For level tools: the new one stands a step ahead of the last.</summary>
    public void addNewCheckpoint()
    {
        if (!checkPointPrefab.IsAlive() || checkPointPrefab.Get<checkpointElement>() == null)
        {
            Scene.Log.Error($"{Object.Path}: checkpointSystem has no checkPointPrefab with a checkpointElement");
            return;
        }

        int number = checkPointList.Count + 1;
        Vector3 position = checkPointList.Count > 0 ? checkPointList[^1].Position + checkPointList[^1].Forward : Transform.Position;
        SceneObject made = Scene.Copy(checkPointPrefab, position, Transform.Rotation, Transform);
        made.Name = $"Checkpoint {number}";
        made.Get<BoxCollider>()?.Size = triggerScale;
        checkpointElement element = made.Get<checkpointElement>()!;
        element.setCheckPointManager(this);
        element.checkpointID = number;
        checkPointList.Add(made.Transform);
        checkPoinElementtList.Add(element);
    }

    public void removeCheckpoint(int index)
    {
        if (index >= 0 && index < checkPointList.Count && index < checkPoinElementtList.Count)
        {
            Scene.DestroyNow(checkPointList[index].Object);
            checkPointList.RemoveAt(index);
            checkPoinElementtList.RemoveAt(index);
        }
    }

    public void removeAllCheckpoints()
    {
        for (int i = checkPointList.Count - 1; i >= 0; i--)
        {
            removeCheckpoint(i);
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    private checkpointElement? findElement(Transform checkpoint)
    {
        int index = checkPointList.LastIndexOf(checkpoint);
        return index >= 0 && index < checkPoinElementtList.Count ? checkPoinElementtList[index] : null;
    }
}
