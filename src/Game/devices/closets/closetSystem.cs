/*
 * Moves the doors or drawers of a closet between a shut and an open pose, and has contents show or
 * hide what lies behind them. A request goes through change, which sets the direction and calls
 * begin; OnStep then advances each moving door until finish sets its opened and closed flags.
 * Things appear as soon as a door starts to open, but vanish only after it has closed. Saved
 * states are read before OnStart, which notes the shut poses and puts doors that were open
 * straight into place.
 */
namespace Tarnwick.Game;

/// <summary>
/// A closet with doors or drawers. What is in it appears when the first one opens and is out of reach again when the last one has closed.
/// </summary>
[Order(-30)]
public sealed partial class closetSystem : Component, ISavedProgress
{
    /// <summary>
    /// Doors are saved by their index here, so their order must stay the same for older saves to
    /// fit.
    /// </summary>
    public List<closetDoorInfo> closetDoorList = [];
    public doorOpenType openType;
    public bool useSounds;

    [Part] internal readonly closetContents contents = new();

    /// <summary>
    /// Until setCurrentPlayer is called this is null, and removeDeviceFromList does nothing.
    /// </summary>
    private SceneObject? currentPlayer;

    public enum doorOpenType
    {
        translate = 0,
        rotate = 1,
    }

    [ActsOnce]
    public void changeDoorOpenCloseState(Transform currentDoor)
    {
        if (closetDoorList.FindLast(door => door.doorTransform == currentDoor) is { } door)
        {
            // The direction comes from opened, which changes when a move finishes. A press while a
            // closed door is still swinging open therefore asks for open again and doesn't turn it
            // round.
            change(door, opens: !door.opened);
        }
    }

    /// <summary>Whoever uses it: what closes away leaves his reach.</summary>
    public void setCurrentPlayer(SceneObject player) => currentPlayer = player;

    /// <summary>As its doors say it.</summary>
    public void setCurrentUser(SceneObject player) => setCurrentPlayer(player);

    public void removeDeviceFromList(SceneObject objectToRemove) =>
        currentPlayer.OrNull()?.Get<usingDevicesSystem>()?.removeDeviceFromListUsingParent(objectToRemove);

    /// <summary>
    /// Metres to the farthest thing that is there to take. Whoever opened the closet means that, also where a door is nearer to him.
    /// </summary>
    internal float wayPast(SceneObject door, Vector3 from) =>
        isDoor(door) ? contents.measureWay(from) : 0f;

    void ISavedProgress.write(savedValues kept)
    {
        for (int i = 0; i < closetDoorList.Count; i++)
        {
            // A door on its way is saved as if it had arrived: one that is half closed loads as
            // closed.
            kept.put($"open {i}", closetDoorList[i].isMoving ? closetDoorList[i].opens : closetDoorList[i].opened);
        }

        contents.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        for (int i = 0; i < closetDoorList.Count; i++)
        {
            // Stays null where nothing was restored, and OnStart then goes by the level's own
            // opened flag.
            closetDoorList[i].wasOpen = kept.isTrue($"open {i}");
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => contents.tellAgain(kept);

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        foreach (closetDoorInfo door in closetDoorList)
        {
            if (door.doorTransform.OrNull() is { } leaf)
            {
                door.mover = Mover.Of(leaf.Object);
                // The pose that the leaf has now is taken as the shut one, even for a door that
                // begins open, so the level must place its leaves shut.
                door.motion = new glidePlan(leaf.LocalPosition, leaf.LocalRotation);
                (door.originalPosition, door.originalRotation) = (leaf.LocalPosition, leaf.LocalRotation);
                if (door.wasOpen ?? door.opened)
                {
                    standOpen(door);
                }
                else
                {
                    // The level may have it open, and somebody closed it before he saved.
                    (door.opened, door.closed) = (false, true);
                }
            }
        }
    }

    protected override void OnStep()
    {
        foreach (closetDoorInfo door in closetDoorList)
        {
            if (!door.isMoving || door.mover.OrNull() is not { } mover)
            {
                continue;
            }

            // As doors do: it opens against whoever stands before it, and closes on nobody.
            mover.Strength = door.opens ? float.PositiveInfinity : doorLeaves.ClosingStrength;
            // Pace is the share of the whole way per second, so this asks for the share due in one
            // step; true means that the door has arrived.
            if (door.motion.advance(mover, door.pace * Time.Delta))
            {
                door.isMoving = false;
                finish(door);
            }
            else if (door.opens ? mover.IsStuck : mover.Obstacle != null && !mover.IsClearing)
            {
                // An opening door turns back only when it is stuck, a closing one as soon as
                // something is in its way that it isn't already clearing.
                change(door, !door.opens);
            }
        }
    }

    private bool isDoor(SceneObject thing)
    {
        foreach (closetDoorInfo door in closetDoorList)
        {
            // Handles and other children of the leaf count as the door too.
            if (door.doorTransform.OrNull() is { } leaf && thing.Transform.IsAtOrBelow(leaf))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>As when the game was saved.</summary>
    private void standOpen(closetDoorInfo door)
    {
        // Must be set first, since findGoal picks the goal by it.
        door.opens = true;
        (Vector3 place, Quaternion turn) = findGoal(door);
        door.mover!.JumpTo(place, turn);
        // Starts the plan afresh from the open pose, so that a later closing sets out from there
        // and not from the shut pose noted in OnStart.
        door.motion = new glidePlan(place, turn);
        contents.show(door);
        door.doorTransform!.Object.GetInChildren<deviceStringAction>()?.changeActionName(true);
        finish(door);
    }

    private void change(closetDoorInfo door, bool opens)
    {
        if (useSounds && (opens ? door.openSound : door.closeSound) is { } sound && door.doorTransform!.Get<AudioSource>() is { } source)
        {
            Tarnwick_Utils.checkAudioSourcePitch(source);
            source.PlayOnce(sound);
        }

        door.opens = opens;
        if (opens)
        {
            // Shown before the leaf moves, so that nobody looks into an empty closet through the
            // gap.
            contents.show(door);
        }

        if (opens ? door.canBeOpened : door.canBeClosed)
        {
            door.doorTransform!.Object.GetInChildren<deviceStringAction>()?.changeActionName(opens);
            begin(door);
        }
        else if (!opens)
        {
            contents.hideIfShut(door);
        }
    }

    private void begin(closetDoorInfo door)
    {
        Vector3 now = door.doorTransform!.LocalPosition;
        (Vector3 place, Quaternion turn) = findGoal(door);
        door.motion.begin(place, turn);
        // A swing counts as one whole way, so openSpeed is already its pace. A drawer divides its
        // speed by the metres left: 0.8 over 0.4 metres gives 2, which is half a second.
        float way = openType == doorOpenType.translate ? Vector3.Distance(now, place) : 1f;
        // With no way to go, the infinite pace avoids a division by zero and asks for all of it in
        // the next step.
        door.pace = way < 1e-4f ? float.PositiveInfinity : door.openSpeed / way;
        door.isMoving = true;
    }

    /// <summary>Markers stand in the world, doors in the closet.</summary>
    private (Vector3 Place, Quaternion Turn) findGoal(closetDoorInfo door)
    {
        Transform leaf = door.doorTransform!;
        (Vector3 place, Quaternion turn) = (door.originalPosition, door.originalRotation);
        if (openType == doorOpenType.translate && door.opens && door.openedPosition.OrNull() is { } open)
        {
            place = leaf.Parent?.ToLocalPoint(open.Position) ?? open.Position;
        }
        else if (openType == doorOpenType.rotate
            && (door.opens ? door.rotatedPosition
                : door.useCloseRotationTransform ? door.closeRotationTransform : null).OrNull() is { } turned)
        {
            // Takes the parent's turn out of the marker's. With the closet at 90 degrees and the
            // marker at 120, both about the same axis, the leaf gets 30.
            turn = (leaf.Parent?.Rotation.Inverse() ?? Quaternion.Identity) * turned.Rotation;
        }

        return (place, turn);
    }

    private void finish(closetDoorInfo door)
    {
        (door.opened, door.closed) = (door.opens, !door.opens);
        // Runs after both flags are set.
        if (!door.opens)
        {
            contents.hideIfShut(door);
        }
    }
}
