namespace Tarnwick.Game;

/// <summary>
/// A thing that slides along a straight rail when somebody pulls it. At its far end it locks in and sets something going; let go before
/// that, it may slide back.
/// </summary>
public sealed class railMechanism : Component, ISavedProgress
{
    private const float OriginalMultiplierValue = 1f;
    private const float Reached = 0.05f;

    private Routine? sliding;
    private (Vector3 Goal, float Speed, bool Engages) slide;
    private float multiplierValue = OriginalMultiplierValue;
    private bool hasLeftEnd;
    private float distanceToFinalPosition;
    private float distanceToPositionToMoveOnFinal;

    public Transform? objectOnRail;
    public Transform? initialPositionTransform;

    /// <summary>The near end: who pulls it there loses it.</summary>
    public Transform? stopPosition;

    /// <summary>Where it rests after that.</summary>
    public Transform? positionToMoveOnStop;

    /// <summary>The far end.</summary>
    public Transform? finalPosition;
    public bool checkIfFinalPositionReached = true;

    /// <summary>The thing goes on by itself to a last place.</summary>
    public bool usePositionToMoveOnFinal;
    public Transform? positionToMoveOnFinal;
    public bool resetToInitialPositionOndrop;

    /// <summary>Metres a second.</summary>
    public float resetToInitialPositionSpeed;

    /// <summary>How fast players pull it, in metres a second.</summary>
    public float displaceRailSpeed = 1f;

    /// <summary>How fast it moves by itself.</summary>
    public float movementSpeed = 2f;
    public SceneEvent eventOnMechanismConnected = new();
    public SceneEvent eventOnMechanismStopped = new();
    public bool useEventOnUsingRail;
    public SceneEvent eventOnUsingRail = new();
    public bool useEventOnDropRail;
    [Ends(nameof(eventOnUsingRail))] public SceneEvent eventOnDropRail = new();

    /// <summary>The own z of the objects below follows the way that was covered.</summary>
    public bool moveObjectsWhileRailIsMoving;
    public List<Transform> objectsToMoveList = [];

    /// <summary>Where players pull it with a pointer.</summary>
    public puzzleSystem? puzzleManager;

    public bool activated { get; private set; }

    public bool usingRail { get; private set; }

    private Transform moved => objectOnRail.OrNull() ?? Transform;

    public float getDisplaceRailSpeed() => displaceRailSpeed;

    /// <summary>Somebody takes it, or lets it go.</summary>
    [ActsOnce]
    public void setUsingRailState(bool state)
    {
        if (usingRail == state)
        {
            return;
        }

        usingRail = state;
        if (state)
        {
            stopMovement();
            hasLeftEnd = false;
            if (useEventOnUsingRail)
            {
                eventOnUsingRail.Raise();
            }

            return;
        }

        if (!activated && resetToInitialPositionOndrop && sliding is not { IsRunning: true })
        {
            resetPosition(initialPositionTransform, resetToInitialPositionSpeed, false);
        }

        if (useEventOnDropRail)
        {
            eventOnDropRail.Raise();
        }
    }

    /// <summary>Pulls it along the rail toward a point of the world, as far as this frame allows.</summary>
    [ActsOnce]
    public void pullToward(Vector3 point)
    {
        if (!finalPosition.IsAlive() || !initialPositionTransform.IsAlive() || activated)
        {
            return;
        }

        Vector3 start = (stopPosition.OrNull() ?? initialPositionTransform).Position, way = finalPosition.Position - start;
        float length = way.Length();
        Vector3 direction = way.Normalized();
        float here = Vector3.Dot(moved.Position - start, direction), there = Maths.Clamp(Vector3.Dot(point - start, direction), 0f, length);
        moved.Position += direction * (Maths.MoveTowards(here, there, displaceRailSpeed * Time.Delta) - here);
    }

    [ActsOnce]
    public void engageRailAutomatically()
    {
        checkToDropObjectOnRail();
        resetPosition(usePositionToMoveOnFinal ? positionToMoveOnFinal : finalPosition, movementSpeed, true);
    }

    /// <summary>Something slows time around it down: what slides back by itself does so now, slowly.</summary>
    public void setReducedVelocity(float newMultiplierValue)
    {
        multiplierValue = newMultiplierValue;
        if (!activated && resetToInitialPositionSpeed > 0f)
        {
            checkToDropObjectOnRail();
            resetPosition(initialPositionTransform, resetToInitialPositionSpeed, false);
        }
    }

    public void setNormalVelocity() => multiplierValue = OriginalMultiplierValue;

    public void engaged()
    {
        if (!activated)
        {
            activated = true;
            savedDeeds.count(this);
            Object.Tag = "Untagged";
            eventOnMechanismConnected.Raise();
        }
    }

    /// <summary>Lets it slide by itself; with a speed of 0 it is there at once.</summary>
    public void resetPosition(Transform? target, float speed, bool engageAtEnd)
    {
        stopMovement();
        if (target.IsAlive())
        {
            slide = (target.Position, speed, engageAtEnd);
            sliding = StartRoutine(slideOn());
        }
    }

    public void stopMovement() => StopRoutine(sliding);

    /// <summary>Whoever pulls it loses it.</summary>
    public void checkToDropObjectOnRail()
    {
        puzzleSystem.takeFromHands(moved.Object, puzzleManager);
        usingRail = false;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (activated)
        {
            kept.put("at its end", true);
            if (sliding is not { IsRunning: true })
            {
                // Somebody may have locked it in on its way.
                kept.put("rests", moved.Position);
            }
        }
        else if (initialPositionTransform.IsAlive() && moved.Position != initialPositionTransform.Position)
        {
            kept.put("on its way", moved.Position);
            if (sliding is { IsRunning: true })
            {
                kept.put("goal", slide.Goal);
                kept.put("speed", slide.Speed);
                kept.put("engages", slide.Engages);
            }
        }
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.hasPlace("on its way"))
        {
            moved.Position = kept.vector("on its way");
            takeAlong();
            if (kept.hasPlace("goal"))
            {
                slide = (kept.vector("goal"), kept.number("speed"), kept.isTrue("engages"));
                sliding = StartRoutine(slideOn());
            }
            else if (resetToInitialPositionOndrop)
            {
                // Somebody held it, and has other things in his hands now.
                resetPosition(initialPositionTransform, resetToInitialPositionSpeed, false);
            }

            return;
        }

        Transform? end = usePositionToMoveOnFinal ? positionToMoveOnFinal.OrNull() ?? finalPosition : finalPosition;
        moved.Position = kept.hasPlace("rests") ? kept.vector("rests") : end.OrNull()?.Position ?? moved.Position;
        engaged();
        takeAlong();
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        if (!initialPositionTransform.IsAlive() || !finalPosition.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: railMechanism needs `initialPositionTransform` and `finalPosition`");
            Enabled = false;
            return;
        }

        distanceToFinalPosition = Vector3.Distance(initialPositionTransform.Position, finalPosition.Position);
        distanceToPositionToMoveOnFinal = positionToMoveOnFinal.IsAlive()
            ? Vector3.Distance(positionToMoveOnFinal.Position, finalPosition.Position) : 0f;
    }

    protected override void OnFrame()
    {
        if (usingRail || sliding is { IsRunning: true })
        {
            takeAlong();
        }

        if (!usingRail || activated)
        {
            return;
        }

        bool isAtStop = distanceTo(stopPosition) < Reached,
            isAtEnd = distanceTo(finalPosition) < Reached || distanceTo(positionToMoveOnFinal) < distanceToPositionToMoveOnFinal;
        if (!hasLeftEnd)
        {
            // Whoever takes it there wants to pull it away.
            hasLeftEnd = !isAtStop && !isAtEnd;
        }
        else if (isAtStop)
        {
            resetPosition(positionToMoveOnStop, movementSpeed, false);
            checkToDropObjectOnRail();
            eventOnMechanismStopped.Raise();
        }
        else if (isAtEnd)
        {
            if (checkIfFinalPositionReached)
            {
                engaged();
            }

            checkToDropObjectOnRail();
            if (usePositionToMoveOnFinal)
            {
                resetPosition(positionToMoveOnFinal, movementSpeed, false);
            }
        }
    }

    private void takeAlong()
    {
        float covered = measureWay();
        for (int i = 0; i < objectsToMoveList.Count && moveObjectsWhileRailIsMoving; i++)
        {
            objectsToMoveList[i].OrNull()?.LocalPosition = objectsToMoveList[i].LocalPosition with { Z = covered };
        }
    }

    /// <summary>Also from where it rests in the end, which may lie beyond the rail, or beside it.</summary>
    private float measureWay()
    {
        if (activated || !initialPositionTransform.IsAlive() || !finalPosition.IsAlive())
        {
            return distanceToFinalPosition;
        }

        Vector3 start = initialPositionTransform.Position;
        return Maths.Clamp(Vector3.Dot(moved.Position - start, (finalPosition.Position - start).Normalized()), 0f, distanceToFinalPosition);
    }

    private float distanceTo(Transform? place) =>
        place.IsAlive() ? Vector3.Distance(moved.Position, place.Position) : float.PositiveInfinity;

    private IEnumerator<Wait> slideOn()
    {
        (Vector3 target, float speed, bool engageAtEnd) = slide;
        while (speed > 0f && moved.IsAlive() && moved.Position != target)
        {
            yield return Wait.NextFrame;
            moved.Position = Maths.MoveTowards(moved.Position, target, speed * multiplierValue * Time.Delta);
        }

        moved.Position = target;
        takeAlong();
        if (engageAtEnd)
        {
            engaged();
        }
    }
}
