namespace Tarnwick.Game;

/// <summary>
/// Against a wall, and behind a heavy crate, the legs go only as fast as the body gets ahead: nobody runs on the spot. The body still
/// pushes with all its speed, so that it slides along walls and round corners.
/// </summary>
public sealed partial class playerController
{
    /// <summary>Seconds after which the legs have caught up with a body that is free again.</summary>
    private const float TimeToCatchUp = 0.25f;

    private bool isHeldUp;

    /// <summary>The part of its speed with which the body gets ahead; 1 where nothing is in the way.</summary>
    private float paceAhead = 1f;
    private float lastTimeHeldUp;
    private Vector3 directionHeldUp;

    /// <summary>What the legs asked of the body in the last step.</summary>
    private Vector3 legVelocity;

    private void checkWayAhead()
    {
        float speed = ownVelocity.Length(), wanted = legVelocity.Length();
        bool isBlocked = speed < wanted * 0.8f;
        Vector3 direction = moveInput.Normalized();
        if (isBlocked)
        {
            lastTimeHeldUp = Time.Now;
            directionHeldUp = isHeldUp ? directionHeldUp : direction;
        }

        isHeldUp = (isHeldUp || isBlocked) && Time.Now < lastTimeHeldUp + TimeToCatchUp && isMoving && playerOnGround
            && usingAnimator && useRootMotionActive && Vector3.Dot(direction, directionHeldUp) > 0.8f;
        paceAhead = isHeldUp ? MathF.Min(speed / wanted, 1f) : 1f;
        showSprint();
    }

    /// <summary>The legs are too slow to say how fast the body wants to go.</summary>
    private Vector3 pushAhead(Vector3 velocity)
    {
        float speed = noRootSpeed();
        return isHeldUp && speed * moveInput.Length() > velocity.Length() ? moveInput * speed : velocity;
    }
}
