namespace Tarnwick.Game;

/// <summary>
/// Leads a character along the walkable ground towards its target or away from it, as a player's stick would. Who the target is
/// others decide.
/// </summary>
[BeginsAnew("a guard goes his ways anew", Reach = AnewReach.Place)]
public sealed partial class AINavMesh : Component
{
    [Partner] public NavigationAgent? agent { get => field.OrNull(); set; }
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }

    [Partner] public gravitySystem? gravityManager { get => field.OrNull(); set; }

    /// <summary>Where the character looks while it keeps its eyes on the target.</summary>
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }

    [Partner] public flinching? reflexes { get => field.OrNull(); set; }

    /// <summary>The eyes.</summary>
    public Transform? rayCastPosition;

    [Part] internal readonly targetSelection choice = new();
    [Part] internal readonly walkingPlan plan = new();
    [Part] internal readonly pathKeeping way = new();
    [Part] internal readonly wayDown down = new();
    [Part] internal readonly liftRide lift = new();
    [Part] internal readonly navigationPause pause = new();
    [Part] internal readonly obstacleSteering steering = new();
    [Part] internal readonly obstaclePush shoulder = new();
    [Part] internal readonly wayOfWheels wheels = new();
    [Part] internal readonly allyOrders orders = new();
    [Part] internal readonly pathLine line = new();
    [Part] internal readonly movementRequest request = new();

    public bool onGround { get; private set; }

    /// <summary>Too busy with a hit to go on.</summary>
    public bool isStaggering => reflexes?.isStaggering ?? false;

    /// <summary>The brain tells it every frame.</summary>
    public void setOnGroundState(bool state) => onGround = state;

    protected override void OnStart()
    {
        if (!agent.IsAlive() || !playerControllerManager.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: AINavMesh needs a NavigationAgent and a playerController");
            Enabled = false;
        }
    }

    protected override void OnDisable() => request.rest();

    protected override void OnFrame()
    {
        orders.followPost();
        if (pause.holds())
        {
            way.rest();
            return;
        }

        if (isStaggering || !choice.currentTarget.IsAlive() || !agent.IsAlive() || !agent.Enabled)
        {
            request.moveNavMesh(Vector3.Zero, crouch: false, jump: false);
            way.rest();
            return;
        }

        if (plan.choose(choice.currentTarget))
        {
            way.walk();
        }
    }
}
