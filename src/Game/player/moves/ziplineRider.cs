/*
 * Ties one character to the carriage of a zipline and frees him again. A call to setCurrentPlayer
 * chooses him and must come before attach, which takes over his controls and makes the carriage
 * his parent. While he rides, hang sets his body below the carriage, or on the ground where that
 * is nearer. At the end release undoes all this and either throws him off or moves him aside from
 * a player below.
 */
namespace Tarnwick.Game;

/// <summary>Whoever hangs on the carriage.</summary>
public sealed class ziplineRider : ComponentPart<zipline>
{
    /// <summary>Metres below the end of a cable in which somebody may stand.</summary>
    private const float Drop = 4f;

    private readonly standingRoom room = new();
    private playerController? character;
    /// <summary>
    /// The character stays remembered after a ride, so only this flag tells whether he is hanging
    /// now.
    /// </summary>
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
        // During a ride the rider is kept, and another who asks only raises this flag. If the
        // rider himself asks again, it falls back to false.
        isAskedByOther = isAttached && asking != character;
        character = isAttached ? character : asking;
    }

    internal void attach(Transform carriage)
    {
        // Must be set before hang is called below, which does nothing without it.
        isAttached = true;
        hold(true);
        character!.setPlayerAndCameraParent(carriage);
        character.Transform.LocalRotation = Quaternion.Identity;
        hang();
    }

    /// <summary>Where the cable is low, his feet slide over the ground.</summary>
    internal void hang()
    {
        if (isAttached && character.IsAlive())
        {
            Transform carriage = Owner.movingTransform!;
            // Without a bodyPosition the feet hang 1.15 times his height below the carriage: 2.07
            // m for a height of 1.8 m.
            Vector3 up = carriage.Up, feet = Owner.IKZipline.bodyPosition.IsAlive() ? Owner.IKZipline.bodyPosition.Position
                : carriage.Position - (up * (character.getCharacterHeight() * 1.15f));
            // The ray starts level with the carriage and is just long enough to reach the feet, so
            // a hit means ground above them, and he is put on it.
            float height = Vector3.Dot(carriage.Position - feet, up);
            Vector3 hands = feet + (up * height);
            character.Transform.Position =
                Physics.LookPast(character.Transform, hands, -up, out RayHit ground, height, character.footing.layer) ? ground.Point : feet;
        }
    }

    /// <summary>Lets go, and throws the rider forward if there is a leap.</summary>
    internal void release(Vector3 leap, float speed)
    {
        if (!isAttached)
        {
            return;
        }

        // Cleared first, so that a second release returns at once, even if the character has died
        // meanwhile.
        isAttached = false;
        if (!character.IsAlive())
        {
            return;
        }

        character.setPlayerAndCameraParent(null);
        hold(false);
        // Takes the tilt of the carriage out of his pose: he keeps his heading, but stands upright
        // along currentNormal.
        character.Transform.Rotation = Rotation.Look(character.Transform.Forward.OnPlane(character.currentNormal), character.currentNormal);
        if (leap == Vector3.Zero)
        {
            avoidHeads(character);
        }
        else
        {
            // The speed is taken off along his up: a leap of 8 upwards with a speed of 3 leaves 5.
            character.useJumpPlatform(leap - (character.Transform.Up * speed), ForceMode.Impulse);
        }
    }

    /// <summary>Whoever rode before him may still stand where the cable ends.</summary>
    private void avoidHeads(playerController rider)
    {
        Transform body = rider.Transform;
        Vector3 up = rider.currentNormal;
        // The ray starts half his height above his position, so with a height of 1.8 m it reaches
        // 3.1 m below it. Only another player's character, or one found through what was hit,
        // makes him move.
        if (rider.mainCollider is CapsuleCollider shape
            && Physics.LookPast(body, body.Position + (up * (shape.Height * 0.5f)), -up, out RayHit below, Drop)
            && (applyDamage.getCharacterOrVehicle(below.Object) ?? below.Object) is var other && other.Get<playerController>() != null)
        {
            room.measure(shape);
            if (room.find(rider.Object, other.Transform.Position, up, up, out Vector3 feet))
            {
                // Only the sideways part counts; his height stays as it is.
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
            // If something else interrupts him, the zipline as a whole is switched off through
            // this callback.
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
