namespace Tarnwick.Game;

/// <summary>Without weight: across to a surface in front, with the feet to it.</summary>
public sealed class surfaceJump : ComponentPart<gravitySystem>
{
    /// <summary>Metres between the feet and the surface.</summary>
    private const float Gap = 0.6f;
    private const float Near = 0.2f;

    /// <summary>Seconds after which it gives up if something is in the way.</summary>
    private const float Patience = 5f;

    public bool canAdjustToForwardSurface;

    /// <summary>Where the surface is looked for, along its forward. Left out, it is where the player looks.</summary>
    public Transform? forwardSurfaceRayPosition;
    public float maxDistanceToAdjust;

    /// <summary>Metres a second.</summary>
    public float adjustToForwardSurfaceSpeed;

    private Vector3 target;
    private float speed;
    private float timeLeft;

    internal bool isJumping { get; private set; }

    public void inputAdjustToSurfaceOnZeroGravity()
    {
        Transform origin = forwardSurfaceRayPosition.OrNull() ?? Owner.eye;
        if (canAdjustToForwardSurface && Owner.floating.canAnswerInput()
            && Owner.probes.findSurface(origin.Position, origin.Forward, maxDistanceToAdjust, out RayHit surface))
        {
            teleportPlayer(surface.Point + (surface.Normal * Gap), adjustToForwardSurfaceSpeed,
                surface.Normal, Owner.floating.resetRotationZeroGravitySpeed);
        }
    }

    /// <param name="position">Where the feet arrive.</param>
    /// <param name="normal">The character's up at that place.</param>
    public void teleportPlayer(Vector3 position, float teleportSpeed, Vector3 normal, float rotSpeed)
    {
        stopTeleporting();
        if (!(teleportSpeed > 0f))
        {
            Scene.Log.Info(
                $"{Object.Path}: nobody arrives with a speed of {teleportSpeed}; adjustToForwardSurfaceSpeed must be more than 0");
            return;
        }

        target = position + (normal * Owner.shape.Centre.Y);
        speed = teleportSpeed;
        timeLeft = (Vector3.Distance(Owner.middle, target) / speed) + Patience;
        isJumping = true;
        setPlayerControlState(false);
        Owner.turn.checkRotateToSurface(normal, rotSpeed);
    }

    public void stopTeleporting()
    {
        if (isJumping)
        {
            isJumping = false;
            setPlayerControlState(true);
        }
    }

    [ActsOnce]
    public void setPlayerControlState(bool state)
    {
        playerController character = Owner.character;
        if (state)
        {
            character.release(Owner);
        }
        else
        {
            character.occupy(Owner, claims.legs | claims.jumping | claims.weapons | claims.powers, interrupt: stopTeleporting);
            character.setZeroFrictionMaterial();
        }

        character.setGravityForcePuase(!state);
        character.setRigidbodyVelocityToZero();
        character.setPhysicMaterialAssigmentPausedState(!state);
    }

    /// <summary>In each step: fast at first, and softly at the end.</summary>
    internal void advance()
    {
        if (!isJumping)
        {
            return;
        }

        timeLeft -= Time.Delta;
        Vector3 way = target - Owner.middle;
        if ((way.Length() < Near && !Owner.turn.rotating) || timeLeft <= 0f)
        {
            stopTeleporting();
            return;
        }

        Owner.body.Velocity = (way * 4f).ClampLength(speed);
    }
}
