namespace Tarnwick.Game;

/// <summary>How the camera swings, dips and comes to rest.</summary>
[ActsOnce]
public sealed class bobMotion : ComponentPart<headBob>
{
    /// <summary>How fast it returns to rest: 2 takes half a second.</summary>
    public float resetSpeed;

    /// <summary>Degrees by which a jump lifts the view, and a landing dips it; the speeds as above.</summary>
    public Vector3 jumpStartMaxIncrease;
    public float jumpStartSpeed;
    public Vector3 jumpEndMaxDecrease;
    public float jumpEndSpeed;
    public float jumpResetSpeed;

    /// <summary>The dip or return that has the camera; the next one takes over from it.</summary>
    private Routine? motion;
    private Routine? pause;
    private bool stopHeadMovementsActive;

    /// <summary>The camera was already sent to rest for a state that moves nothing.</summary>
    private bool isSentToRest;

    /// <summary>A jump or a landing has the camera.</summary>
    public bool headBobPaused { get; private set; }

    /// <summary>
    /// What moves the head moves the camera against what it hangs on. One that lies on the floor beside a dead player, or flies through a
    /// film, hangs on nothing, and would end in the middle of the world. One that is lent to a vehicle shows what that sees, and whoever
    /// asks it for the way that the player looks, as his compass does, would get an answer between the two.
    /// </summary>
    private bool isOnHead => Transform.Parent != null && Owner.playerCameraManager is not { isViewLent: true };

    public void jumpStarted()
    {
        if (!stopHeadMovementsActive)
        {
            begin(lift());
        }
    }

    public void jumpEnded()
    {
        if (!stopHeadMovementsActive && Owner.headBobEnabled && !Owner.dead && Owner.firstPersonMode)
        {
            begin(dip());
        }
    }

    public void stopBobTransform()
    {
        if (Owner.firstPersonMode || Owner.shownState.bobTransformStyle == headBob.bobTransformType.none)
        {
            returnToRest();
        }
    }

    public void stopBobRotation() => returnToRest();

    /// <summary>Leaves the camera where it is.</summary>
    public void stopAllHeadbobMovements()
    {
        release();
        Owner.shakes.end();
    }

    public void pauseHeadBodWithDelay(float delayAmount)
    {
        stopAllHeadbobMovements();
        StopRoutine(pause);
        pause = StartRoutine(holdStill(delayAmount));
    }

    internal void endPause()
    {
        StopRoutine(pause);
        stopHeadMovementsActive = false;
    }

    internal void returnToRest() => begin(rest());

    /// <summary>Whoever moved the camera brings it to rest as well.</summary>
    internal void leaveRestToOthers() => isSentToRest = true;

    /// <summary>Ends the dip or return that has the camera.</summary>
    internal void release()
    {
        StopRoutine(motion);
        headBobPaused = false;
    }

    /// <summary>Lets steps move the camera again while a dip still ends.</summary>
    internal void resume() => headBobPaused = false;

    internal void move(headBob.bobStates state)
    {
        if (!isOnHead)
        {
            return;
        }

        if (state.bobTransformStyle != headBob.bobTransformType.none)
        {
            if (Owner.canBeUsed())
            {
                swing(state);
                isSentToRest = false;
            }
        }
        else if (!isSentToRest && !headBobPaused)
        {
            isSentToRest = true;
            returnToRest();
        }
    }

    private void begin(IEnumerator<Wait> next)
    {
        if (!isOnHead || Owner.playerCameraManager is { lockedCameraMoving: true })
        {
            return;
        }

        release();
        motion = StartRoutine(next);
    }

    private IEnumerator<Wait> lift()
    {
        headBobPaused = true;
        foreach (Wait wait in turnTo(Transform.LocalRotation * Rotation.Euler(-jumpStartMaxIncrease), jumpStartSpeed))
        {
            yield return wait;
        }

        headBobPaused = false;
    }

    private IEnumerator<Wait> dip()
    {
        headBobPaused = true;
        foreach (Wait wait in turnTo(Transform.LocalRotation * Rotation.Euler(jumpEndMaxDecrease), jumpEndSpeed))
        {
            yield return wait;
        }

        foreach (Wait wait in turnTo(Quaternion.Identity, jumpResetSpeed))
        {
            yield return wait;
        }

        headBobPaused = false;
    }

    private IEnumerator<Wait> rest()
    {
        Vector3 start = Transform.LocalPosition;
        float passed = 0f;
        foreach (Wait wait in turnTo(Quaternion.Identity, resetSpeed))
        {
            passed += Time.Delta * resetSpeed;
            Transform.LocalPosition = Maths.Lerp(start, Vector3.Zero, soften(passed));
            yield return wait;
        }

        if (isOnHead)
        {
            Transform.LocalPosition = Vector3.Zero;
        }
    }

    private IEnumerable<Wait> turnTo(Quaternion goal, float speed)
    {
        Quaternion start = Transform.LocalRotation;
        float passed = 0f;
        while (passed < 1f && speed > 0f && isOnHead)
        {
            passed += Time.Delta * speed;
            Transform.LocalRotation = Rotation.Lerp(start, goal, soften(passed));
            yield return Wait.NextFrame;
        }
    }

    private IEnumerator<Wait> holdStill(float seconds)
    {
        stopHeadMovementsActive = true;
        yield return Wait.Seconds(seconds);
        stopHeadMovementsActive = false;
    }

    /// <summary>Starts and ends softly.</summary>
    private static float soften(float passed)
    {
        passed = Maths.Clamp01(passed);
        return passed * passed * (3f - (2f * passed));
    }

    private void swing(headBob.bobStates state)
    {
        if (!Owner.cameraLockedAllowsShake() || stopHeadMovementsActive)
        {
            return;
        }

        if (!headBobPaused)
        {
            // It was still on its way to rest: whoever fires just after he stopped feels that too.
            release();
        }

        if (state.bobTransformStyle != headBob.bobTransformType.onlyRotation)
        {
            Transform.LocalPosition = Maths.Lerp(
                Transform.LocalPosition, wave(state.posSpeed, state.posAmount), pace.glide(state.posSmooth, Time.Delta));
        }

        if (state.bobTransformStyle != headBob.bobTransformType.onlyPosition)
        {
            Transform.LocalRotation = Rotation.Lerp(
                Transform.LocalRotation, Rotation.Euler(wave(state.eulSpeed, state.eulAmount)), pace.glide(state.eulSmooth, Time.Delta));
        }
    }

    private Vector3 wave(Vector3 speed, Vector3 amount) =>
        amount * new Vector3(Time.Wave(speed.X), Time.Wave(speed.Y), Time.Wave(speed.Z, MathF.PI / 2f));
}
