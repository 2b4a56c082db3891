namespace Tarnwick.Game;

/// <summary>Whoever hangs on the carriage.</summary>
public sealed class ziplineRider : ComponentPart<zipline>
{
    /// <summary>Metres below the end of a cable in which somebody may stand.</summary>
    private const float Drop = 4f;

    /// <summary>Metres between two looks for the ground.</summary>
    private const float Step = 0.4f;

    private readonly standingRoom room = new();
    private playerController? character;
    private bool isAttached;

    internal bool isThere => character.IsAlive();

    /// <summary>Of a player; 0 for others.</summary>
    internal int saveID => character.OrNull() is { usedByAI: false } player ? player.getPlayerSaveID() : 0;

    /// <summary>Somebody else reaches for the carriage as it passes.</summary>
    internal bool isAskedByOther { get; private set; }

    /// <summary>Forward makes the carriage faster, back slower.</summary>
    internal float push => character.OrNull()?.playerInput?.getPlayerMovementAxis("keys").Y ?? 0f;

    /// <summary>Whoever uses a device is told to it under this name.</summary>
    public void setCurrentUser(SceneObject player) => setCurrentPlayer(player);

    public void setCurrentPlayer(SceneObject player)
    {
        playerController? asking = player.Get<playerController>();
        isAskedByOther = isAttached && asking != character;
        character = isAttached ? character : asking;
    }

    internal void attach(Transform carriage)
    {
        isAttached = true;
        hold(true);
        character!.setPlayerAndCameraParent(carriage);
        character.Transform.LocalRotation = Quaternion.Identity;
        character.Transform.LocalPosition = Owner.IKZipline.bodyPosition.IsAlive()
            ? carriage.ToLocalPoint(Owner.IKZipline.bodyPosition.Position)
            : new Vector3(0f, -character.getCharacterHeight() * 1.15f, 0f);
    }

    /// <summary>
    /// The part of the cable after which he stands: his feet touch the ground there, and the rest would take him into it.
    /// </summary>
    internal float findLanding(Vector3 start, Vector3 end)
    {
        float step = Step / MathF.Max(Vector3.Distance(start, end), Step), part = 1f;
        while (part > 0f && findGround(Vector3.Lerp(start, end, part), out _))
        {
            part -= step;
        }

        return part > 0f ? MathF.Min(part + step, 1f) : 1f;
    }

    /// <summary>Lets go, and throws the rider forward if there is a leap.</summary>
    internal void release(Vector3 leap, float speed)
    {
        if (!isAttached)
        {
            return;
        }

        isAttached = false;
        if (!character.IsAlive())
        {
            return;
        }

        Vector3 feet = findGround(character.Transform.Parent!.Position, out RayHit ground) ? ground.Point : character.Transform.Position;
        character.setPlayerAndCameraParent(null);
        character.Transform.Position = feet;
        hold(false);
        character.Transform.Rotation = Rotation.Look(character.Transform.Forward.OnPlane(character.currentNormal), character.currentNormal);
        if (leap == Vector3.Zero)
        {
            avoidHeads(character);
        }
        else
        {
            character.useJumpPlatform(leap - (character.Transform.Up * speed), ForceMode.Impulse);
        }
    }

    /// <summary>Between the carriage, if it were here, and his feet.</summary>
    private bool findGround(Vector3 place, out RayHit ground)
    {
        Transform carriage = character!.Transform.Parent!;
        Vector3 down = character.Transform.Position - carriage.Position;
        return Physics.LookPast(carriage, place, down, out ground, down.Length()) && surfaceProbes.isFirm(ground.Collider);
    }

    /// <summary>Whoever rode before him may still stand where the cable ends.</summary>
    private void avoidHeads(playerController rider)
    {
        Transform body = rider.Transform;
        Vector3 up = rider.currentNormal;
        if (rider.mainCollider is CapsuleCollider shape
            && Physics.LookPast(body, body.Position + (up * (shape.Height * 0.5f)), -up, out RayHit below, Drop)
            && (applyDamage.getCharacterOrVehicle(below.Object) ?? below.Object) is var other && other.Get<playerController>() != null)
        {
            room.measure(shape);
            if (room.find(rider.Object, other.Transform.Position, up, up, out Vector3 feet))
            {
                body.Position += (feet - body.Position).OnPlane(up);
            }
        }
    }

    private void hold(bool state)
    {
        playerController rider = character!;
        rider.IKSystemManager?.ziplineState(state, Owner.IKZipline);
        if (state)
        {
            rider.occupy(Owner, claims.control | claims.use | claims.body, interrupt: () => Owner.changeZiplineState(false));
        }
        else
        {
            rider.release(Owner);
        }

        rider.enableOrDisablePlayerControllerScript(!state);
        Object.GetInChildren<deviceStringAction>()?.changeActionName(state);
        if (!state)
        {
            usingDevicesSystem? devices = rider.Get<usingDevicesSystem>();
            devices?.disableIcon();
            devices?.removeDeviceFromListUsingParent(Object);
            Object.Get<electronicDevice>()?.setUsingDeviceState(false);
        }
    }
}
