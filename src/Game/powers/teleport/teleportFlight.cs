namespace Tarnwick.Game;

/// <summary>The way from here to there: nothing touches the character, and nobody sees it, until it has arrived or is stopped.</summary>
public sealed class teleportFlight : ComponentPart<otherPowers>
{
    private const claims Taken = claims.legs | claims.jumping | claims.climbing | claims.weapons;

    /// <summary>Whoever gets into a car, uses a device or opens a map while he aims has thought better of it.</summary>
    private const claims Needed = claims.legs | claims.powers | claims.body | claims.view | claims.camera;

    /// <summary>Metres from the target at which the flight is over.</summary>
    private const float Near = 0.2f;

    /// <summary>How soon it is quick.</summary>
    private const float Haste = 30f;

    /// <summary>Metres a second.</summary>
    public float teleportSpeed = 10f;

    /// <summary>Who stops on the way flies on a little.</summary>
    public bool addForceIfTeleportStops;
    public float forceIfTeleportStops;
    public bool changeCameraFovOnTeleport;
    public float cameraFovOnTeleport;
    public float cameraFovOnTeleportSpeed;

    /// <summary>Flashes where the character leaves and where it arrives.</summary>
    public SceneObject? teleportFlash;

    /// <summary>Shown instead of the body on the way.</summary>
    public SceneObject? teleportStreak;
    public AudioClip? teleportSound;

    /// <summary>Where the feet will stand, and the same on what that lies on, which may move meanwhile.</summary>
    private Vector3 footing;
    private SceneObject? ground;
    private Vector3 footingOnGround;
    private Vector3 lastFreePlace;

    /// <summary>What he has in his hands, or holds by a power: it comes along, and doesn't fly after him into what he leaps over.</summary>
    private readonly List<heldThing> load = [];
    private float progress;
    private float duration;
    private bool changesView;
    private bool holdsCharacter;

    [NotLevelData]
    public bool teleportInProcess { get; private set; }

    private playerController? character => Owner.playerControllerManager;

    /// <summary>Whoever stands otherwise there turns about his middle, and may still be turning when he leaves.</summary>
    private Vector3 goal => Owner.gravityManager is { Enabled: true } gravity
        ? gravity.turn.placeBefore(footing, Owner.teleport.upThere) : footing;

    private standingRoom room => Owner.teleport.room;

    public bool isTeleportInProcess() => teleportInProcess;

    /// <param name="checkPositionAngle">Below a ceiling the character keeps clear of it.</param>
    /// <param name="changeFov">The view widens on the way.</param>
    public void teleportPlayer(
        SceneObject objectToMove, Vector3 teleportPosition, bool checkPositionAngle, bool changeFov, float teleportSpeed)
    {
        stopTeleporting();
        if (objectToMove != Object)
        {
            objectToMove.Transform.Position = teleportPosition;
            return;
        }

        Vector3 up = Owner.teleport.upThere;
        if (checkPositionAngle && !room.fits(Object, teleportPosition, up)
            && room.find(Object, teleportPosition, Owner.teleport.surfaceNormal, up, out Vector3 free))
        {
            teleportPosition = free;
        }

        Scene.FindAll(load);
        load.RemoveAll(thing => thing.owner.OrNull()?.Object != Object);
        (ground, footing) = (null, teleportPosition);
        lastFreePlace = Transform.Position;
        duration = Vector3.Distance(Transform.Position, goal) / MathF.Max(teleportSpeed, 0.1f);
        (progress, changesView, teleportInProcess) = (0f, changeFov && changeCameraFovOnTeleport, true);
        setPlayerControlState(false);
        character.OrNull()?.activity.occupy(this, Owner, Taken | claims.body | claims.appearance, stopTeleporting);
        flash();
        teleportStreak.OrNull()?.SetActive();
        Owner.Get<AudioSource>()?.PlayOnce(teleportSound);
        if (changesView)
        {
            Owner.playerCameraManager?.setMainCameraFov(cameraFovOnTeleport, cameraFovOnTeleportSpeed);
        }
    }

    /// <summary>Gives the character back to its player, wherever it is by now.</summary>
    public void stopTeleporting()
    {
        if (teleportInProcess)
        {
            teleportInProcess = false;
            carry(lastFreePlace - Transform.Position);
            Transform.Position = lastFreePlace;
            setDown();
            teleportStreak.OrNull()?.SetActive(false);
            flash();
            if (changesView)
            {
                Owner.playerCameraManager?.setOriginalCameraFov();
            }
        }

        setPlayerControlState(true);
    }

    [ActsOnce]
    public void setPlayerControlState(bool state)
    {
        if (character.OrNull() is not { } walker || state != holdsCharacter)
        {
            return;
        }

        holdsCharacter = !state;
        if (state)
        {
            walker.activity.release(this);
        }
        else
        {
            walker.activity.occupy(this, Owner, Taken, Owner.teleport.cancel, Needed);
            walker.setZeroFrictionMaterial();
        }

        walker.setGravityForcePuase(!state);
        walker.setPhysicMaterialAssigmentPausedState(!state);
        walker.setPlayerVelocityToZero();
    }

    /// <summary>The key is held. Nothing is taken from the character yet, and something else may take him.</summary>
    internal void plan() => character.OrNull()?.activity.occupy(this, Owner, claims.none, Owner.teleport.cancel, Needed);

    internal void forgetPlan()
    {
        if (!teleportInProcess && !holdsCharacter)
        {
            character.OrNull()?.activity.release(this);
        }
    }

    /// <summary>What the character leaps to may be a lift, or somebody's car: it arrives where that is by then.</summary>
    internal void follow(SceneObject? surface)
    {
        ground = surface;
        footingOnGround = surface.OrNull()?.Transform.ToLocalPoint(footing) ?? footing;
    }

    internal void begin() => teleportStreak.OrNull()?.SetActive(false);

    /// <summary>
    /// Fast at first and softly at the end. What it passes through can't hold it: whoever is stopped stands where there was room.
    /// </summary>
    internal void advance()
    {
        if (Owner.teleport.stopTeleportIfMoving && Owner.teleport.isPlayerWalking)
        {
            Vector3 way = (goal - Transform.Position).Normalized();
            stopTeleporting();
            if (addForceIfTeleportStops)
            {
                character.OrNull()?.addExternalForce(way * forceIfTeleportStops);
            }

            return;
        }

        footing = ground.OrNull()?.Transform.ToWorldPoint(footingOnGround) ?? footing;
        float before = progress;
        progress += duration > 0f ? Time.Delta / duration : 1f;

        // As long at any frame rate.
        float share = 1f - MathF.Exp(-Haste * duration * ((progress * progress) - (before * before)));
        Vector3 start = Transform.Position;
        Transform.Position = Vector3.Lerp(start, goal, progress < 1f ? share : 1f);
        carry(Transform.Position - start);
        bool isThere = progress >= 1f || Vector3.Distance(Transform.Position, goal) < Near;
        lastFreePlace = isThere ? goal : findFreePlace();

        if (isThere)
        {
            stopTeleporting();
            Owner.gravityManager?.walk.leapTo(Owner.teleport.surface, Owner.teleport.surfaceNormal, Owner.teleport.zoneUp);
        }
    }

    /// <summary>Here, or on the floor through which he goes down.</summary>
    private Vector3 findFreePlace()
    {
        Vector3 up = Physics.UpOf(Object), here = Transform.Position;
        Vector3 above = here + (up * MathF.Max(0f, Vector3.Dot(lastFreePlace - here, up)));
        return room.fits(Object, here, up) ? here : room.fits(Object, above, up) ? above : lastFreePlace;
    }

    private void carry(Vector3 way)
    {
        foreach (heldThing thing in load)
        {
            if (thing.IsAlive() && thing.owner != null)
            {
                thing.Transform.Position += way;
            }
        }
    }

    /// <summary>On his side of whatever he stands before now.</summary>
    private void setDown()
    {
        Vector3 chest = Transform.Position + Physics.UpOf(Object);
        foreach (heldThing thing in load)
        {
            if (thing.IsAlive() && thing.owner != null)
            {
                thing.Transform.Position += clearPlace.Towards(Scene, chest, thing.middle) - thing.middle;
                thing.Get<Rigidbody>()?.Velocity = Vector3.Zero;
            }
        }

        load.Clear();
    }

    private void flash()
    {
        if (teleportFlash.IsAlive())
        {
            Vector3 middle = Transform.Position + (Physics.UpOf(Object) * (room.height * 0.5f));
            Scene.Destroy(Scene.Copy(teleportFlash, middle, Transform.Rotation), 2f);
        }
    }
}
