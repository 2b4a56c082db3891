namespace Tarnwick.Game;

/// <summary>Deep falls: the picture shakes, and under another gravity the body turns to whatever it falls on.</summary>
public sealed class gravityFall : ComponentPart<gravitySystem>
{
    public bool searchNewSurfaceOnHighFallSpeed = true;
    public float minSpeedToSearchNewSurface = 15f;
    public bool shakeCameraOnHighFallSpeed = true;
    public float minSpeedToShakeCamera = 15f;

    /// <summary>Metres and seconds: whoever sees no ground so far below for so long falls out of the level.</summary>
    private const float Sight = 400f;
    private const float Patience = 1.5f;

    private bool isShaking;
    private double lastTimeSafe;

    internal void check()
    {
        Owner.ownUp.returnWithoutGiver();
        returnFromVoid();
        playerController character = Owner.character;
        if (character.isPlayerOnFFOrZeroGravityModeOn() || !character.isFree(claims.flight | claims.dead))
        {
            // Whoever lost his weight on the way, or spread wings, falls no more.
            land();
        }

        if (character.playerOnGround || character.isPlayerOnFFOrZeroGravityModeOn()
            || Owner.power.choosingDirection || Owner.flight.searchingSurface
            || !character.isFree(claims.flight | claims.dead))
        {
            return;
        }

        float speed = -Vector3.Dot(Owner.body.Velocity, Transform.Up);
        if (shakeCameraOnHighFallSpeed && !isShaking && speed > minSpeedToShakeCamera)
        {
            isShaking = true;
            Owner.playerCameraManager?.shakeCamera();
            if (Owner.weaponsManager?.isPlayerCarringWeapon() != true)
            {
                Owner.model.rotateMeshPlayer();
            }
        }

        if (searchNewSurfaceOnHighFallSpeed && speed > minSpeedToSearchNewSurface && !Owner.ownUp.isUsingRegularGravity())
        {
            Owner.walk.forgetSurface();
            Owner.flight.searchBelow();
        }
    }

    internal void land()
    {
        if (isShaking)
        {
            isShaking = false;
            Owner.playerCameraManager?.stopShakeCamera();
        }
    }

    /// <summary>
    /// Past the last wall there is nothing to fall on: the usual gravity leads back to the ground, or to whatever catches those who fall.
    /// </summary>
    private void returnFromVoid()
    {
        if (Owner.ownUp.isUsingRegularGravity() ? !Owner.flight.searchingSurface
            : Owner.character.playerOnGround || Owner.power.choosingDirection
            || Owner.character.isPlayerOnFFOrZeroGravityModeOn() || !Owner.character.isFree(claims.flight | claims.body))
        {
            // Wings, a seat or a rope hold him.
            lastTimeSafe = Time.Now;
        }
        else if (Time.Now > lastTimeSafe + Patience)
        {
            lastTimeSafe = Time.Now;
            if (!Owner.probes.findSurface(
                Owner.middle, Owner.flight.searchingSurface ? Owner.flight.gravityDirection : -Transform.Up, Sight, out _))
            {
                Owner.power.deactivateGravityPower();
            }
        }
    }
}
