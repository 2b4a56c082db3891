namespace Tarnwick.Game;

/// <summary>
/// Where a player's stick leads in a locked view. Whoever walks on into another view keeps the old directions until the stick was let go
/// once: no view turns anybody round.
/// </summary>
public sealed class lockedDirections : ComponentPart<playerCamera>
{
    /// <summary>The stick is held since an earlier view.</summary>
    private bool isStickHeld;

    /// <summary>A view waits for the stick to be let go.</summary>
    [BeginsAnew("nobody holds a stick as a loaded game begins")] public bool lockedCameraChanged { get; private set; }

    /// <summary>The directions turn with the view.</summary>
    public bool lockedCameraCanFollow { get; private set; }

    public bool inputNotPressed { get; private set; }

    /// <summary>Takes over a place and its turn about the upright axis.</summary>
    public void setCurrentAxisTransformValues(Transform newValues)
    {
        Transform directions = Owner.stage.lockedMainCameraTransform!;
        directions.Position = newValues.Position;
        directions.Rotation = Owner.stage.level * Rotation.Euler(0f, Owner.stage.yawOf(newValues), 0f);
        if (Owner.playerControllerManager is { } character && character.currentNormal != Vector3.UnitY)
        {
            Owner.lockedRoll.leadAlong(character.currentNormal);
        }
    }

    /// <summary>The stick goes on as it did.</summary>
    internal void keep()
    {
        if (Owner.showsCharacter && !isStickHeld)
        {
            setCurrentAxisTransformValues(Owner.mainCameraTransform!);
        }

        isStickHeld = false;
        lockedCameraChanged = false;
        lockedCameraCanFollow = false;
        inputNotPressed = false;
    }

    internal void offerNewView() => lockedCameraChanged = true;

    internal void leave()
    {
        isStickHeld = true;
        lockedCameraChanged = false;
        lockedCameraCanFollow = false;
    }

    internal void noticeRelease() => isStickHeld = isStickHeld && isInUse();

    internal void handOver()
    {
        if (!lockedCameraChanged || !Owner.playerControllerManager.IsAlive())
        {
            return;
        }

        inputNotPressed |= !isInUse();
        if (inputNotPressed && (Owner.playerControllerManager.isPlayerUsingInput() || !Owner.playerControllerManager.isPlayerMoving(0f)))
        {
            setCurrentAxisTransformValues(Owner.stage.lockedCameraAxis!);
            lockedCameraChanged = false;
            lockedCameraCanFollow = true;
            inputNotPressed = false;
        }
    }

    private bool isInUse() =>
        Owner.playerControllerManager.IsAlive()
        && (Owner.playerControllerManager.isPlayerMoving(0.6f) || Owner.playerControllerManager.isPlayerUsingInput());
}
