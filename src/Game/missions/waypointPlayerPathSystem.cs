/*
 * Runs a race from its first waypoint to victory or failure, and carries it through saved games.
 * OnCreate collects the waypoints and has each place report to pointReached. resetPath clears what
 * is left of an earlier race and starts a new one through run; from then on OnFrame counts the
 * time, and each report moves the race on. It finishes in pointReached or stopPath, and both call
 * end before they tell the players and raise their event. pathActive decides whether reports,
 * frames and stops have any effect.
 */
using System.Globalization;

namespace Tarnwick.Game;

/// <summary>
/// A race over waypoints: in any order, in theirs, or one by one, perhaps against the clock. Without <see cref="wayPoints"/> it takes
/// those that lie below it. Everybody sees its waypoints and reaches them for it, so everybody sees its time, too.
/// </summary>
public sealed partial class waypointPlayerPathSystem : Component, ISavedProgress
{
    /// <summary>Metres around who begins it anew in which nobody has run off yet.</summary>
    private const float AtStart = 8f;

    private readonly storyScreens screens = new();
    /// <summary>
    /// Never goes back to false here, so a later race that fails doesn't take the victory away.
    /// </summary>
    private bool wasWon;
    private float secondsRun;
    /// <summary>
    /// Set only when a race begins, while currentUser may change at any time. The two are compared
    /// to find out whether somebody else wants to begin.
    /// </summary>
    private SceneObject? runner;

    public List<wayPointInfo> wayPoints = [];

    /// <summary>A wrong waypoint ends the race.</summary>
    public bool inOrder;

    /// <summary>In order, and only the next waypoint is shown.</summary>
    public bool showOneByOne;

    /// <summary>How the waypoints are shown, and how near counts as reached.</summary>
    public float triggerRadius;
    public bool showOffScreenIcon;
    public bool showMapWindowIcon;
    public bool showDistance;
    public AudioClip? pointReachedSound;
    public AudioClip? pathCompleteAudioSound;
    public AudioClip? pathUncompleteAudioSound;
    public SceneEvent eventOnPathComplete = new();
    public SceneEvent eventOnPathIncomplete = new();

    [Part] internal readonly raceClock clock = new();
    [Part] internal readonly raceLine line = new();

    /// <summary>Who began it.</summary>
    [BeginsAnew("who was there last")] public SceneObject? currentUser { get; private set; }

    public bool pathActive { get; private set; }

    /// <summary>
    /// Where the order counts, this is also the index of the next waypoint: after 2 are reached,
    /// wayPoints[2] is due.
    /// </summary>
    [BeginsAnew("of a race that is over, only the victory is kept")] public int pointsReached { get; private set; }

    public int pointsNumber => wayPoints.Count;

    /// <summary>Devices tell who uses them.</summary>
    public void setCurrentUser(SceneObject user) => currentUser = user;

    /// <summary>The race begins, or begins anew.</summary>
    [ActsOnce]
    public void resetPath()
    {
        if (wayPoints.Count == 0)
        {
            Scene.Log.Error($"{Object.Path}: the race has no waypoints");
            return;
        }

        if (isFriendRunning())
        {
            // isFriendRunning has found currentUser alive, so it can't be null here.
            currentUser!.Get<usingDevicesSystem>()?.messages.refuse("Your friend is running");
            // The refused player was already entered by setCurrentUser, so the one who is really
            // running is put back.
            currentUser = runner;
            return;
        }

        // A race that is still on is cleared away without eventOnPathIncomplete, as beginning anew
        // is no failure.
        end();
        runner = currentUser;
        secondsRun = pointsReached = 0;
        wayPoints.ForEach(static point => point.reached = false);
        run(secondsLeft: null);
    }

    /// <summary>Somebody is there. Waypoints tell it themselves.</summary>
    [ActsOnce]
    public void pointReached(Transform point)
    {
        if (!pathActive)
        {
            return;
        }

        if (inOrder || showOneByOne)
        {
            // The index is in range because an active race has at least one waypoint left:
            // reaching the last one calls end.
            if (wayPoints[pointsReached].point != point)
            {
                // He may be told of twice.
                if (pointsReached == 0 || wayPoints[pointsReached - 1].point != point)
                {
                    // With 2 reached, another report from waypoint 1 is ignored, but one from
                    // waypoint 3 ends the race.
                    stopPath();
                }

                return;
            }

            wayPoints[pointsReached++].reached = true;
            if (showOneByOne && pointsReached < pointsNumber)
            {
                show(pointsReached);
            }
        }
        else if (!count(point))
        {
            // A waypoint that was reached before brings neither time nor sound.
            return;
        }

        if (pointsReached < pointsNumber)
        {
            clock.addTime(clock.extraTimePerPoint);
        }

        screens.play(pointReachedSound);
        if (pointsReached >= pointsNumber)
        {
            // The race is over before anything is told or raised, so a listener of
            // eventOnPathComplete can begin a new one without this code ending it afterwards.
            end();
            // Tenths are cut off, not rounded: 83.47 seconds give 834 tenths, which read 1:23.4.
            int tenths = (int)(secondsRun * 10f);
            screens.tell(Object.Name,
                string.Create(CultureInfo.InvariantCulture, $"Done in {tenths / 600}:{tenths / 10 % 60:00}.{tenths % 10}"));
            screens.play(pathCompleteAudioSound);
            // Set before the event, so a listener that writes a saved game finds the victory in
            // it.
            wasWon = true;
            savedDeeds.count(this);
            eventOnPathComplete.Raise();
        }
    }

    /// <summary>The race ends unfinished.</summary>
    [ActsOnce]
    public void stopPath()
    {
        if (pathActive)
        {
            end();
            screens.tell(Object.Name, "Failed");
            screens.play(pathUncompleteAudioSound);
            eventOnPathIncomplete.Raise();
        }
    }

    /// <summary>What a victory opened stays open, and a race that was on goes on.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (wasWon)
        {
            kept.put("won", true);
        }

        if (pathActive)
        {
            kept.put("seconds run", secondsRun);
            kept.put("seconds left", clock.totalSecondsTimer);
            // Keeps indices, not names: with the first and third reached it is "0 2". They fit
            // only a list in the same order.
            kept.put("reached", string.Join(' ', Enumerable.Range(0, wayPoints.Count).Where(i => wayPoints[i].reached)));
        }
    }

    void ISavedProgress.read(savedValues kept) => wasWon = kept.isTrue("won");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.has("reached"))
        {
            // Whole numbers are compared, so "12" doesn't mark waypoint 1 or 2 as reached.
            string[] reached = kept.text("reached").Split(' ');
            for (int i = 0; i < wayPoints.Count; i++)
            {
                wayPoints[i].reached = reached.Contains($"{i}");
                // Adds to the count that is there, so it has to be 0 before this loop.
                pointsReached += wayPoints[i].reached ? 1 : 0;
            }

            secondsRun = kept.number("seconds run");
            // run needs a waypoint that is still to be reached. If the list has none, the race
            // stays inactive.
            if (pointsReached < pointsNumber)
            {
                run(kept.number("seconds left"));
            }
        }
    }

    protected override void OnCreate()
    {
        savedProgress.restore(this);
        if (wayPoints.Count == 0)
        {
            List<mapObjectInformation> found = [];
            Object.GetInChildren(found);
            // The race's own object is left out, as are places of another kind. The others keep
            // the order in which they were found and are named from "1".
            found.RemoveAll(place => place.Object == Object || place.typeName != mapObjectInformation.WaypointKind);
            wayPoints.AddRange(found.Select((place, i) =>
                new wayPointInfo { Name = $"{i + 1}", point = place.Transform, triggerRadius = triggerRadius }));
        }

        // Each tells once, however often the race leads there.
        foreach (wayPointInfo one in wayPoints.DistinctBy(static one => one.point))
        {
            listen(one);
        }
    }

    protected override void OnStart() => line.prepare();

    /// <summary>Nobody has failed: the race is gone.</summary>
    protected override void OnDisable()
    {
        if (pathActive)
        {
            end();
        }

        screens.hideTexts();
    }

    protected override void OnFrame()
    {
        // Comes before the check for an active race, because the result still has to be shown, and
        // hidden in time, after the race is over.
        screens.keep(Time.Delta);
        if (!pathActive)
        {
            return;
        }

        if (screens.areOutdated)
        {
            // The clock has to let go of the old screens before findScreens replaces them. It then
            // goes on with the seconds in totalSecondsTimer, which must outlast this call.
            clock.end(screens);
            findScreens(clock.totalSecondsTimer);
        }

        secondsRun += Time.Delta;
        line.draw(wayPoints, pointsReached);
        // run returns false when the time is up. Without useTimer the race has no limit, but
        // secondsRun still counts for the result.
        if (clock.useTimer && !clock.run(screens))
        {
            stopPath();
        }
    }

    /// <summary>Who waits at the start doesn't take the race from another player who is on his way against the clock.</summary>
    private bool isFriendRunning() => pathActive && clock.useTimer && runner.IsAlive() && currentUser.IsAlive() && runner != currentUser
        && runner.Get<playerController>() is { usedByAI: false } && currentUser.Get<playerController>() is { usedByAI: false }
        && Vector3.Distance(runner.Transform.Position, currentUser.Transform.Position) > AtStart;

    /// <summary>
    /// Null starts the time limit afresh, and a number goes on with what a saved race had left.
    /// Callers make sure that a waypoint is left, else the loop would reach past the list where
    /// they are shown one by one.
    /// </summary>
    private void run(float? secondsLeft)
    {
        findScreens(secondsLeft);
        // One by one, only the next index is visited; otherwise all are, and those a loaded race
        // has already reached are passed over.
        for (int i = showOneByOne ? pointsReached : 0; i < (showOneByOne ? pointsReached + 1 : wayPoints.Count); i++)
        {
            if (!wayPoints[i].reached)
            {
                show(i);
            }
        }

        pathActive = true;
        line.show(true);
    }

    private void findScreens(float? secondsLeft)
    {
        screens.find(this, player: null, new(clock.screenTimerText));
        if (clock.useTimer)
        {
            // Follows find, so that the clock gets the new screens.
            clock.begin(screens, secondsLeft);
        }
    }

    private void listen(wayPointInfo one)
    {
        // A point that is gone or carries no mapObjectInformation is passed over and gets no
        // listener.
        if (one.point.OrNull() is { } point && point.Get<mapObjectInformation>() is { } place)
        {
            place.setPathElementInfo(showOffScreenIcon, showMapWindowIcon, showDistance);
            // A waypoint's own radius goes first: 0 with a race radius of 3 gives 3. For a point
            // listed twice, the first entry's radius counts.
            place.triggerRadius = one.triggerRadius > 0f ? one.triggerRadius : triggerRadius;
            place.useCloseDistance = place.disableWhenPlayerHasReached = place.callEventWhenPointReached = true;
            // The component has to stay, because show asks for it again when the race begins anew.
            place.removeComponentWhenObjectiveReached = false;
            place.pointReachedEvent.Add(() => pointReached(point));
        }
    }

    private void show(int index) => wayPoints[index].point.OrNull()?.Object.Get<mapObjectInformation>()?.createMapIconInfo();

    /// <summary>
    /// Marks every entry with this point, so in a list A, B, A reaching A counts 2 at once. False
    /// means that nothing new was reached.
    /// </summary>
    private bool count(Transform point)
    {
        int before = pointsReached;
        foreach (wayPointInfo one in wayPoints)
        {
            if (one.point == point && !one.reached)
            {
                one.reached = true;
                pointsReached++;
            }
        }

        return pointsReached > before;
    }

    /// <summary>Nothing of it stays on screens and maps.</summary>
    private void end()
    {
        // Raises no event and tells nothing; that is left to the callers. It also runs when no
        // race is on, as resetPath calls it each time.
        pathActive = false;
        clock.end(screens);
        line.show(false);
        screenObjectivesSystem? signs = Scene.Find<screenObjectivesSystem>();
        foreach (wayPointInfo one in wayPoints)
        {
            if (one.point.OrNull() is { } place)
            {
                // Goes through all waypoints, reached or not, so no sign depends on how far the
                // race came.
                signs?.removeGameObjectFromList(place.Object);
            }
        }
    }
}
