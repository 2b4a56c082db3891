namespace Tarnwick.Game;

/// <summary>Moves a camera from place to place, or along a curve, and tells of each place it reaches.</summary>
public sealed class cameraWaypointSystem : Component, ISavedProgress
{
    private const float NearEnough = 0.01f;

    /// <summary>Where nobody says how quickly it turns.</summary>
    private const float UsualTurn = 2f;

    /// <summary>The camera that goes there. Pause its rig, if it has one, before the path begins.</summary>
    public Transform? currentCameraTransform;
    public List<cameraWaypointInfo> waypointList = [];
    public float waitTimeBetweenPoints;

    /// <summary>Metres a second. On a curve more is slower: it multiplies the time that the way takes.</summary>
    public float movementSpeed;

    /// <summary>The part of a turn that it makes in a second; left out, it turns softly.</summary>
    public float rotationSpeed;
    public bool useEventOnEnd;
    public SceneEvent eventOnEnd = new();
    public bool useBezierCurve;
    public BezierSpline? spline;

    /// <summary>Seconds that the whole curve takes at speed 1.</summary>
    public float bezierDuration = 10f;

    private readonly List<menuPause> audience = [];
    private Routine? path;
    private Vector3 targetDirection;

    /// <summary>So many places have told that the camera was there.</summary>
    private int reached;

    /// <summary>The film borrows it from a player, who gets it back.</summary>
    private playerCamera? rig;

    public void setCurrentCameraTransform(SceneObject? cameraGameObject) => currentCameraTransform = cameraGameObject.OrNull()?.Transform;

    /// <summary>Starts the path from its beginning (true), or leaves the camera where it is.</summary>
    [ActsOnce]
    public void checkMovementCoroutine(bool play)
    {
        StopRoutine(path);
        path = null;
        release();
        if (!play || waypointList.Count == 0)
        {
            return;
        }

        if (savedDeeds.isFilmOver(Scene))
        {
            // Who has seen the film needn't see it again.
            reached = 0;
            tellRest();
            return;
        }

        string? missing = !currentCameraTransform.IsAlive() ? "a camera"
            : waypointList.Exists(static point => !point.waypointTransform.IsAlive()) ? "a place for each waypoint"
            : useBezierCurve && !spline.IsAlive() ? "a spline"
            : waypointList.Exists(needsSpeed) ? "a movementSpeed above 0"
            : null;
        if (missing != null)
        {
            Scene.Log.Error($"{Object.Path}: cameraWaypointSystem needs {missing}");
            return;
        }

        targetDirection = Vector3.Zero;
        reached = 0;
        hold();
        path = StartRoutine(useBezierCurve ? followCurve(spline!) : visitPoints());
    }

    /// <summary>Nobody watches the film any more: whatever it still had to tell happens now, and the camera is where it leads.</summary>
    internal void finish()
    {
        if (path is not { IsRunning: true } || audience.Count == 0)
        {
            return;
        }

        StopRoutine(path);
        if (currentCameraTransform.IsAlive() && waypointList[^1].waypointTransform.IsAlive())
        {
            jump(currentCameraTransform, waypointList.Count - 1);
        }

        tellRest();
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (path is { IsRunning: true })
        {
            kept.put("reached", reached);
        }
    }

    /// <summary>Whoever left in the middle of a film has seen it, and the rest of it happens at once.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        reached = Math.Max(kept.whole("reached"), 0);
        savedDeeds.endAfterLoading(this, tellRest);
    }

    protected override (string Field, string Text)? FindOversight() =>
        !useBezierCurve && waypointList.Count > 1 && waypointList.TrueForAll(takesNoTime)
            ? ("waypointList",
                "is over at once: let the camera stay somewhere by `timeOnFixedPosition`, or glide there by `smoothTransitionToNextPoint`")
            : null;

    protected override string? FindGap(NameScope level) =>
        waypointList.Exists(static point => point.usePointToLook && point.smoothTransitionToNextPoint
            && point.useCustomRotationSpeed && point.rotationSpeed == 0f)
            ? "never turns to a `pointToLook`: its own `rotationSpeed` is 0" : null;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnDisable() => release();

    /// <summary>Nobody opens his bag in front of a film. A picture on a screen in the level is none.</summary>
    private void hold()
    {
        // A player's camera may hang in the level, as before a flat world.
        List<playerCamera> rigs = [];
        Scene.FindAll(rigs);
        rig = rigs.Find(one => one.mainCamera.OrNull()?.Transform == currentCameraTransform);
        if (currentCameraTransform!.Object.GetInChildren<Camera>() is { Target: null })
        {
            Scene.FindAll(audience);
            audience.ForEach(player => player.hold(this, claims.menus));
        }
    }

    private void release()
    {
        audience.ForEach(player => player.OrNull()?.letGo(this));
        audience.Clear();
        if (rig.OrNull() is { } owner && owner.mainCamera.OrNull()?.Transform is { } own
            && own == currentCameraTransform && own.Parent == owner.slide.home)
        {
            (own.LocalPosition, own.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }

        rig = null;
    }

    private bool needsSpeed(cameraWaypointInfo point) => (useBezierCurve || point.smoothTransitionToNextPoint) && speedTo(point) <= 0f;

    private bool takesNoTime(cameraWaypointInfo point) =>
        !point.smoothTransitionToNextPoint && point.timeOnFixedPosition <= 0f && secondsBefore(point) <= 0f;

    private float speedTo(cameraWaypointInfo point) => point.useCustomMovementSpeed ? point.movementSpeed : movementSpeed;

    private float secondsBefore(cameraWaypointInfo point) =>
        point.useCustomWaitTimeBetweenPoint ? point.waitTimeBetweenPoints : waitTimeBetweenPoints;

    private Wait waitBefore(cameraWaypointInfo point) => Wait.Seconds(secondsBefore(point));

    private IEnumerator<Wait> visitPoints()
    {
        for (int i = 0; i < waypointList.Count; i++)
        {
            cameraWaypointInfo point = waypointList[i];
            yield return waitBefore(point);
            if (point.smoothTransitionToNextPoint)
            {
                while (currentCameraTransform.IsAlive()
                    && Vector3.Distance(currentCameraTransform.Position, point.waypointTransform!.Position) > NearEnough)
                {
                    Vector3 before = currentCameraTransform.Position;
                    currentCameraTransform.Position = Maths.MoveTowards(
                        before, point.waypointTransform.Position, Time.Delta * speedTo(point));
                    turn(currentCameraTransform, point, before);
                    yield return Wait.NextFrame;
                }
            }
            else if (currentCameraTransform.IsAlive())
            {
                jump(currentCameraTransform, i);
                yield return Wait.Seconds(point.timeOnFixedPosition);
            }

            tellReached(i);
        }

        end();
    }

    private IEnumerator<Wait> followCurve(BezierSpline curve)
    {
        curve.setInitialSplinePoint(currentCameraTransform!.Position);
        int leg = -1;
        for (float progress = 0f; progress <= 1f && currentCameraTransform.IsAlive() && curve.IsAlive();)
        {
            int next = Math.Min(curve.getPointIndex(progress), waypointList.Count - 1);
            if (next != leg)
            {
                if (leg >= 0)
                {
                    tellReached(leg);
                }

                leg = next;
                yield return waitBefore(waypointList[next]);
            }

            progress += Time.Delta / (bezierDuration * speedTo(waypointList[next]));
            Vector3 before = currentCameraTransform.Position;
            currentCameraTransform.Position = curve.GetPoint(progress);
            turn(currentCameraTransform, waypointList[next], before);
            yield return Wait.NextFrame;
        }

        end();
    }

    /// <summary>What it has just passed it doesn't look back to.</summary>
    private void turn(Transform camera, cameraWaypointInfo point, Vector3 before)
    {
        if (point.usePointToLook && point.pointToLook.IsAlive())
        {
            targetDirection = point.pointToLook.Position - camera.Position;
        }
        else if (point.rotateCameraToNextWaypoint
            && point.waypointTransform!.Position - camera.Position is var way && Vector3.Dot(way, camera.Position - before) > 0f)
        {
            targetDirection = way;
        }

        if (targetDirection.Length() > NearEnough)
        {
            float speed = point.useCustomRotationSpeed ? point.rotationSpeed : rotationSpeed > 0f ? rotationSpeed : UsualTurn;
            camera.Rotation = Rotation.Lerp(camera.Rotation, Rotation.Look(targetDirection), Time.Delta * speed);
        }
    }

    private void jump(Transform camera, int place)
    {
        cameraWaypointInfo point = waypointList[place];
        camera.Position = point.waypointTransform!.Position;
        if (point.usePointToLook && point.pointToLook.IsAlive())
        {
            camera.LookAt(point.pointToLook.Position);
        }
        else if (point.rotateCameraToNextWaypoint && place + 1 < waypointList.Count)
        {
            camera.LookAt(waypointList[place + 1].waypointTransform!.Position);
        }
        else
        {
            camera.Rotation = point.waypointTransform.Rotation;
        }
    }

    /// <summary>The end of a curve tells of itself only.</summary>
    private void tellRest()
    {
        for (int i = reached; i < waypointList.Count - (useBezierCurve ? 1 : 0); i++)
        {
            tellReached(i);
        }

        end();
    }

    private void tellReached(int place)
    {
        reached = place + 1;
        cameraWaypointInfo point = waypointList[place];
        if (point.useEventOnPointReached)
        {
            point.eventOnPointReached.Raise();
        }
    }

    private void end()
    {
        path = null;
        release();
        if (useEventOnEnd)
        {
            eventOnEnd.Raise();
        }
    }

    /// <summary>One place on the way, and how the camera gets there.</summary>
    public sealed class cameraWaypointInfo
    {
        public string Name = "";
        public Transform? waypointTransform;

        /// <summary>Looks where it goes: gliding to this place, standing there to the next one.</summary>
        public bool rotateCameraToNextWaypoint;

        /// <summary>Looks there instead.</summary>
        public bool usePointToLook;
        public Transform? pointToLook;

        /// <summary>Glides there; otherwise it is there at once, and stays a while.</summary>
        public bool smoothTransitionToNextPoint;
        public bool useCustomMovementSpeed;
        public float movementSpeed;
        public bool useCustomRotationSpeed;
        public float rotationSpeed;
        public float timeOnFixedPosition;
        public bool useCustomWaitTimeBetweenPoint;
        public float waitTimeBetweenPoints;
        public bool useEventOnPointReached;
        public SceneEvent eventOnPointReached = new();
    }
}
