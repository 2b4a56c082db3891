namespace Tarnwick.Game;

/// <summary>Living characters that are knocked down, or put to sleep.</summary>
public sealed class fallingBody : ComponentPart<ragdollActivator>
{
    private const string Sleep = "sleeps for", UntilHit = "sleeps until hit";

    /// <summary>Seconds after which he gets up even if the body still rolls or floats.</summary>
    private const float LongestWait = 8f;

    private Routine? sedateCoroutine;

    /// <summary>Seconds that a fallen body lies still before it gets up. 0 is never.</summary>
    public float timeToGetUp = 2f;

    /// <summary>Metres a second of the hips on their ground; what is slower rests. 0 never does.</summary>
    public float maxVelocityToGetUp = 0.5f;

    /// <summary>Somebody holds the body: it doesn't get up.</summary>
    [NotLevelData] public bool checkGetUpPaused;
    [NotLevelData] public float currentSedateDuration;
    [NotLevelData] public bool sedateUntilReceiveDamageState;
    [NotLevelData] public double lastTimeSedated;
    [NotLevelData] public bool sedateActive;

    /// <summary>Knocks a living character down.</summary>
    [ActsOnce]
    public void damageToFall()
    {
        if (Owner.playerState != ragdollActivator.healthState.alive || staysUpright() || !Owner.body.ragdollAdded || Scene.IsReplay)
        {
            Owner.limbs.forgetPush();
            return;
        }

        Owner.playerControllerManager?.interrupt(claims.body);
        Owner.goDown(ragdollActivator.healthState.fallen);
        Owner.rise.breakOff();
        Owner.statesManager?.neutral.settle();
        Owner.limbs.beginFall(Owner.body.hipsRigidbody.OrNull()?.Transform.Position ?? Transform.Position);
        Owner.setLimbsState(false);
        Owner.model.enableOrDisableRagdoll(true);
        Owner.waitAnew(timeToGetUp);
    }

    /// <summary>A loaded game finds him knocked down.</summary>
    internal void lieAgain(savedValues kept)
    {
        Owner.goDown(ragdollActivator.healthState.fallen);
        Owner.setLimbsState(false);
        Owner.model.enableOrDisableRagdoll(true);
        Owner.waitAnew(timeToGetUp);
        Owner.lying.read(kept);
        if (kept.has(Sleep))
        {
            sedateActive = true;
            Owner.healthManager?.sedateCharacter(Transform.Position, 0f, false, kept.isTrue(UntilHit), kept.number(Sleep));
        }
    }

    internal void writeSleep(savedValues kept)
    {
        if (sedateActive)
        {
            kept.put(Sleep, secondsAsleep);
            kept.put(UntilHit, sedateUntilReceiveDamageState);
        }
    }

    [ActsOnce]
    public void pushCharacter(Vector3 direction)
    {
        Owner.limbs.feelPush(direction);
        damageToFall();
    }

    /// <summary>Pushes every part of the body alike, as a vehicle does.</summary>
    [ActsOnce]
    public void pushFullCharacter(Vector3 direction)
    {
        Owner.limbs.feelPushAllOver();
        pushCharacter(direction);
    }

    /// <summary>Whoever lies there is thrown on, and gets up later. Others stay as they are.</summary>
    internal void pushOn(Vector3 direction)
    {
        if (Owner.playerState == ragdollActivator.healthState.fallen)
        {
            Owner.limbs.pushOn(direction);
            Owner.waitAnew(timeToGetUp);
        }
    }

    /// <summary>While it is held, a body doesn't get up; its time begins anew when it is let go.</summary>
    public void setCheckGetUpPausedState(bool state)
    {
        checkGetUpPaused = state;
        if (!state)
        {
            Owner.waitAnew(timeToGetUp);
        }
    }

    public void sedateCharacter(float sedateDelay, bool sedateUntilReceiveDamage, float sedateDuration)
    {
        StopRoutine(sedateCoroutine);
        sedateUntilReceiveDamageState = sedateUntilReceiveDamage;
        currentSedateDuration = sedateDuration;
        sedateCoroutine = StartRoutine(sedate(sedateDelay));
    }

    public void stopSedateStateCoroutine()
    {
        StopRoutine(sedateCoroutine);
        sedateUntilReceiveDamageState = false;
        sedateActive = false;
        Owner.healthManager?.setSedateState(false);
    }

    /// <summary>Or about to be, with a dart in him.</summary>
    internal bool isAsleep => sedateActive || sedateCoroutine is { IsRunning: true };

    /// <summary>Of a sleep that ends by itself.</summary>
    internal float secondsAsleep => !isAsleep ? 0f : !sedateActive ? currentSedateDuration
        : Time.Until(lastTimeSedated + currentSedateDuration);

    internal bool isSlow() => !Owner.body.hipsRigidbody.IsAlive() || Owner.body.hipsRigidbody.OwnVelocity.Length() < maxVelocityToGetUp;

    /// <summary>Each frame while the character lies.</summary>
    internal void wait()
    {
        if (sedateActive)
        {
            if (!sedateUntilReceiveDamageState && Time.Now > lastTimeSedated + currentSedateDuration)
            {
                stopSedateStateCoroutine();
            }

            return;
        }

        // Where nothing has weight, a body never comes to rest, and needs none.
        Owner.noticeGround(isSlow());
        bool mayGetUp = Owner.onGround || Owner.playerControllerManager is { zeroGravityModeOn: true }
            || Time.Now > Owner.model.lastTimeRagdolled + LongestWait;
        if (!checkGetUpPaused && mayGetUp && Owner.waitFor(Time.Delta))
        {
            Owner.rise.getUp();
        }
    }

    /// <summary>A fall would take a player's own eyes away, and nobody lies on the bed of a lake and gets up again.</summary>
    private bool staysUpright() => Owner.isInFirstPerson || (!Owner.usedByAI && shallows.Carry(Scene, Transform.Position));

    private IEnumerator<Wait> sedate(float sedateDelay)
    {
        if (!sedateActive)
        {
            yield return Wait.Seconds(sedateDelay);
        }

        damageToFall();
        if (Owner.playerState != ragdollActivator.healthState.fallen)
        {
            // Nobody would wake somebody who stays on his feet.
            yield break;
        }

        lastTimeSedated = Time.Now;
        sedateActive = true;
        Owner.healthManager?.setSedateState(true);
    }
}
