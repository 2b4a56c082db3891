namespace Tarnwick.Game;

/// <summary>
/// As long as it is active, the moment belongs to the picture: all players watch without their displays, nobody fights, and nothing hurts
/// them until they have found themselves again. Whoever was after them is at his post then.
/// </summary>
public sealed class sharedMoment : Component
{
    private const float SecondsToLookAround = 2f;

    /// <summary>
    /// What happens in the film and ends it. Whoever has seen enough asks for a pause, and the rest happens at once, as it does where this
    /// camera flies over waypoints.
    /// </summary>
    public eventTriggerSystem? sequence;

    /// <summary>Whom one would see. Where nobody of them lives there is no film: what is left of the sequence happens at once.</summary>
    public List<SceneObject> cast = [];

    /// <summary>Comes first then, for other words.</summary>
    public SceneEvent eventWithoutCast = new();

    private readonly List<menuPause> viewers = [];
    private readonly List<cameraWaypointSystem> flights = [];
    private readonly truce peace = new();
    private readonly haltingVehicles vehicles = new();

    protected override void OnEnable()
    {
        if (Scene.IsReplay)
        {
            savedDeeds.endAfterLoading(this, finish);
            return;
        }

        if (cast.Count > 0 && cast.TrueForAll(static one => !one.IsAlive() || applyDamage.checkIfDead(one)))
        {
            eventWithoutCast.Raise();
            finish();
            return;
        }

        flights.Clear();
        Scene.FindAll(flights);
        bool canBeSkipped = sequence.IsAlive() || flights.Exists(flight => flight.currentCameraTransform == Transform);
        Scene.FindAll(viewers);
        foreach (menuPause viewer in viewers)
        {
            viewer.pausing.leaveToPicture();

            // Nobody wants to wait for the end of a film in slow motion.
            viewer.timeManager?.disableTimeBulletTotally();
            vehicles.add(viewer.playerControllerManager);

            viewer.hold(
                this, claims.hud | claims.overlays | claims.touchControls | claims.control | claims.view | claims.devices | claims.menus
                    | claims.hidden | (canBeSkipped ? claims.pauseKey : claims.none),
                canBeSkipped && viewer.useTouchControls ? viewer.hud.skipButton : null,
                close: canBeSkipped ? skip : null);
        }

        peace.begin(Scene);
    }

    /// <summary>Whoever left in the middle of a film has seen it, and nothing else would end it any more.</summary>
    private void finish()
    {
        if (IsRunning)
        {
            sequence.OrNull()?.finishSequence();
            Object.SetActive(false);
        }
    }

    protected override void OnStep() => vehicles.brake();

    /// <summary>The rest happens at once, also what the camera would have seen on its way.</summary>
    private void skip()
    {
        sequence.OrNull()?.finishSequence();
        flights.Clear();
        Scene.FindAll(flights);
        flights.ForEach(static flight => flight.finish());
    }

    protected override void OnDisable()
    {
        foreach (menuPause viewer in viewers)
        {
            if (viewer.IsAlive())
            {
                viewer.letGo(this);
                if (viewer.playerControllerManager is { } player)
                {
                    // Whom he had only knocked over has got up beside him meanwhile.
                    Scene.Find<fightWatch>()?.endFightOf(player.Object);
                }
            }
        }

        peace.end(SecondsToLookAround);
        viewers.Clear();
        vehicles.clear();
    }
}
