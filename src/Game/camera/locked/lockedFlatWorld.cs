namespace Tarnwick.Game;

/// <summary>Worlds that are seen from the side or from above.</summary>
public sealed class lockedFlatWorld : ComponentPart<playerCamera>
{
    private Routine? moveOntoPlane;

    public bool using2_5ViewActive { get; private set; }

    /// <summary>The flat world runs along x; otherwise along z.</summary>
    public bool moveInXAxisOn2_5d { get; private set; }

    /// <summary>Where the flat world lies that a 2.5D view shows.</summary>
    [BeginsAnew("of the last view of a level")] public Vector3 originalLockedCameraPivotPosition { get; private set; }

    public bool useTopDownView { get; private set; }

    public bool is2_5ViewActive() => using2_5ViewActive;

    public bool isMoveInXAxisOn2_5d() => moveInXAxisOn2_5d;

    public Vector3 getOriginalLockedCameraPivotPosition() => originalLockedCameraPivotPosition;

    /// <summary>Leads the character into the flat world, if it isn't there.</summary>
    public void movePlayerToDefaultHorizontalValue2_5d()
    {
        if (Owner.playerControllerManager.IsAlive())
        {
            Vector3 start = Owner.playerControllerManager.Transform.Position;
            Vector3 end = moveInXAxisOn2_5d
                ? start with { Z = originalLockedCameraPivotPosition.Z } : start with { X = originalLockedCameraPivotPosition.X };
            if (start != end)
            {
                StopRoutine(moveOntoPlane);
                moveOntoPlane = StartRoutine(move(Owner.playerControllerManager, start, end));
            }
        }
    }

    /// <summary>Directions of the world that lead along the flat world.</summary>
    internal Vector3 along => moveInXAxisOn2_5d ? Vector3.UnitX : Vector3.UnitZ;

    /// <summary>The direction that it doesn't have.</summary>
    internal Vector3 depth => moveInXAxisOn2_5d ? Vector3.UnitZ : Vector3.UnitX;

    /// <summary>
    /// The part of a direction that leads along the ground of the flat world, or up the wall on which somebody stands there.
    /// </summary>
    internal Vector3 flatten(Vector3 direction, Vector3 up)
    {
        Vector3 ground = Vector3.Cross(up, depth).Normalized();
        return ground * Vector3.Dot(direction, ground);
    }

    internal void take(lockedCameraSystem.cameraAxis view)
    {
        using2_5ViewActive = view.use2_5dView;
        useTopDownView = view.useTopDownView;
        if (view.use2_5dView)
        {
            moveInXAxisOn2_5d = view.moveInXAxisOn2_5d;
            originalLockedCameraPivotPosition = view.originalLockedCameraPivotPosition;
            if (view.useDefaultZValue2_5d)
            {
                movePlayerToDefaultHorizontalValue2_5d();
            }
        }
    }

    internal void leave()
    {
        using2_5ViewActive = false;
        useTopDownView = false;
    }

    private IEnumerator<Wait> move(playerController character, Vector3 start, Vector3 end)
    {
        character.activity.occupy(this, Owner, claims.control);
        try
        {
            for (float part = 0f; part < 1f && character.IsAlive();)
            {
                part += 5f * Owner.follow.getCurrentDeltaTime();
                character.Transform.Position = Maths.Lerp(start, end, part);
                yield return Wait.NextFrame;
            }
        }
        finally
        {
            if (character.IsAlive())
            {
                character.activity.release(this);
            }
        }
    }
}
