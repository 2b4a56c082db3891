/*
 * Holds the wish to move twice: as the axes asked for, and as horizontalInput and verticalInput.
 * While the player himself steers, read() fills both from his input. Otherwise it leaves the
 * second pair alone, so that follow() or the glide to rest can set it. Within a frame follow() has
 * to come after read(), which would overwrite its axes.
 */
namespace Tarnwick.Game;

/// <summary>What the player does with the stick, or what an AI or point-and-click asks for in its place.</summary>
public sealed class characterStick : characterPart
{
    private Routine? inputReset;

    [BeginsAnew("as the legs go now")] public float horizontalInput { get; private set; }

    [BeginsAnew("as the legs go now")] public float verticalInput { get; private set; }

    [BeginsAnew("as the legs go now")] public Vector2 axisValues { get; private set; }

    [BeginsAnew("as the legs go now")] public Vector2 rawAxisValues { get; private set; }

    public Vector2 getAxisValues() => axisValues;

    public Vector2 getRawAxisValues() => rawAxisValues;

    public float getHorizontalInput() => horizontalInput;

    public float getVerticalInput() => verticalInput;

    public bool isPlayerMoving(float movingTolerance) =>
        isPlayerMovingHorizontal(movingTolerance) || isPlayerMovingVertical(movingTolerance);

    public bool isPlayerMovingHorizontal(float movingTolerance) => MathF.Abs(horizontalInput) > movingTolerance;

    public bool isPlayerMovingVertical(float movingTolerance) => MathF.Abs(verticalInput) > movingTolerance;

    /// <summary>
    /// Asks the raw axes: during a glide to rest this can be false while isPlayerMoving(0f) is
    /// still true.
    /// </summary>
    public bool isPlayerUsingInput() => isPlayerUsingHorizontalInput() || isPlayerUsingVerticalInput();

    public bool isPlayerUsingHorizontalInput() => rawAxisValues.X != 0f;

    public bool isPlayerUsingVerticalInput() => rawAxisValues.Y != 0f;

    public void resetPlayerControllerInput()
    {
        horizontalInput = 0f;
        verticalInput = 0f;
    }

    /// <summary>Lets the stick come to rest within half a second.</summary>
    public void smoothResetPlayerControllerInput()
    {
        // Two glides at once would take off twice the change in each frame.
        keepInput();
        inputReset = StartRoutine(glideToRest());
    }

    internal void keepInput() => StopRoutine(inputReset);

    internal void read()
    {
        if (Owner.control.canMove && !Owner.requests.usedByAI && !Owner.requests.playerNavMeshEnabled)
        {
            axisValues = Owner.playerInput?.getPlayerMovementAxis("keys") ?? Vector2.Zero;
            horizontalInput = axisValues.X;
            verticalInput = axisValues.Y;
        }
        else
        {
            axisValues = Vector2.Zero;
        }

        if (!Owner.control.canMove)
        {
            rawAxisValues = Vector2.Zero;
        }
        else if (Owner.playerInput.IsAlive())
        {
            // Read even while an AI leads, until follow() replaces it; without a living
            // playerInput the last value stays.
            rawAxisValues = Owner.playerInput.getPlayerRawMovementAxis();
        }
    }

    /// <summary>Moves the stick as somebody would who wants to go that way.</summary>
    /// <param name="ahead">Looks to where "up" on the stick leads.</param>
    internal void follow(Vector3 request, Vector3 move, Transform ahead)
    {
        (Vector3 push, Vector3 way) = (ahead.ToLocalDirection(request), ahead.ToLocalDirection(move));
        // Height is dropped and local Z becomes the stick's Y: a request of 0.5 along Z gives axes
        // (0, 0.5), raw axes (0, 1).
        axisValues = new Vector2(push.X, push.Z);
        rawAxisValues = axisValues.Normalized();
        (horizontalInput, verticalInput) = (way.X, way.Z);
    }

    private IEnumerator<Wait> glideToRest()
    {
        while (horizontalInput != 0f || verticalInput != 0f)
        {
            // Two units a second: an axis at 1 rests after 0.5 s, one at 0.5 after 0.25 s.
            // MoveTowards ends exactly on zero, which the loop waits for.
            float change = 2f * Owner.getCurrentDeltaTime();
            horizontalInput = Maths.MoveTowards(horizontalInput, 0f, change);
            verticalInput = Maths.MoveTowards(verticalInput, 0f, change);
            yield return Wait.NextFrame;
        }
    }
}
