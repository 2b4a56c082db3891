namespace Tarnwick.Game;

/// <summary>On a thing that somebody threw: the first character or vehicle that it strikes is hurt by its speed.</summary>
public sealed class launchedObjects : Component
{
    /// <summary>After it has touched something else, it is harmless soon.</summary>
    private const float HarmlessAfterSeconds = 1f;

    /// <summary>Metres a second at which it touches what it would have flown through.</summary>
    private const float LeastImpact = 3f;

    /// <summary>Metres that it keeps from there until the next step, or more if it is longer.</summary>
    private const float Girth = 0.15f;

    /// <summary>Seconds for which it may take to touch what it was braked for.</summary>
    private const float SecondsToTouch = 0.2f;

    private Collider? currentPlayerCollider;
    private Vector3 flown;
    private double brakedAt = double.NegativeInfinity;
    private float timer;

    public SceneObject? currentPlayer { get; private set; }

    public void setCurrentPlayer(SceneObject? player) => currentPlayer = player;

    /// <param name="playerCollider">It doesn't touch the thing until the flight is over.</param>
    public void setCurrentPlayerAndCollider(SceneObject? player, Collider? playerCollider)
    {
        currentPlayer = player;
        currentPlayerCollider = playerCollider;
    }

    /// <summary>With how much it strikes: what was braked only to touch something at all strikes as it flew.</summary>
    internal static Vector3 impactOf(SceneObject thing, Collision collision) =>
        thing.Get<launchedObjects>() is { } flight && flight.Time.Now < flight.brakedAt + SecondsToTouch
            ? flight.flown : collision.OwnVelocity;

    /// <summary>The flight is over.</summary>
    public void activateCollision()
    {
        if (currentPlayerCollider.IsAlive())
        {
            Get<Collider>()?.Ignore(currentPlayerCollider, ignored: false);
        }

        Scene.Destroy(this);
    }

    protected override void OnFrame()
    {
        if (timer > 0f)
        {
            timer -= Time.Delta;
            if (timer <= 0f)
            {
                activateCollision();
            }
        }
    }

    /// <summary>What covers so much in one step would be behind a door before it had touched it.</summary>
    protected override void OnStep()
    {
        if (Get<Rigidbody>() is not { IsKinematic: false } body)
        {
            return;
        }

        float speed = body.Velocity.Length(), way = speed * Time.Delta;
        if (way <= Girth)
        {
            return;
        }

        Vector3 ahead = body.Velocity / speed;
        float girth = MathF.Max(Girth, Get<Collider>()?.Bounds.ReachAlong(ahead) ?? 0f);
        if (Physics.LookPast(Transform, Transform.Position, ahead, out RayHit hit, way + girth, LayerMask.Everything)
            && !applyDamage.isCharacter(hit.Object) && hit.Object != currentPlayer)
        {
            if (Time.Now > brakedAt + SecondsToTouch)
            {
                (flown, brakedAt) = (body.Velocity, Time.Now);
            }

            body.Velocity *= MathF.Max((hit.Distance - girth) / Time.Delta, LeastImpact) / speed;
        }
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        SceneObject struck = collision.Object;
        if (collision.Collider.IsTrigger)
        {
            return;
        }

        vehicleDamageReceiver? vehicle = struck.Get<vehicleDamageReceiver>();
        if (vehicle == null && struck.Get<characterDamageReceiver>() == null && struck.Get<health>() == null)
        {
            timer = HarmlessAfterSeconds;
            return;
        }

        float speed = impactOf(Object, collision).Length();
        speed = speed > 0f ? speed : collision.RelativeVelocity.Length();
        applyDamage.checkHealth(
            Object, struck, speed, -Transform.Forward, Transform.Position,
            currentPlayer, damageConstant: false, searchClosestWeakSpot: true);
        if (vehicle != null && collision.Body is { } body && body.IsAlive() && collision.Points.Count > 0)
        {
            body.AddForce((collision.Points[0] - Transform.Position).Normalized() * speed * body.Mass, ForceMode.Impulse);
        }

        activateCollision();
    }
}
