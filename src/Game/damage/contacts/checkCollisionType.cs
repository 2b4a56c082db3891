namespace Tarnwick.Game;

/// <summary>
/// Passes on what touches this object or its trigger: as events, or as messages with the other object to <see cref="parent"/>.
/// </summary>
public sealed class checkCollisionType : Component, IVisited
{
    private readonly Visits visits = new();

    public bool onCollisionEnter;
    public bool onCollisionExit;
    public bool onTriggerEnter;
    public bool onTriggerExit;
    public bool onTriggerStay;
    public string onCollisionEnterFunctionName = "";
    public string onCollisionExitFunctionName = "";
    public string onTriggerEnterFunctionName = "";
    public string onTriggerExitFunctionName = "";
    public string onTriggerStayFunctionName = "";

    /// <summary>Gets the messages.</summary>
    public SceneObject? parent;

    /// <summary>Whatever begins to touch counts only if it is this; all do when it is empty.</summary>
    public SceneObject? objectToCollide;

    /// <summary>Events instead of messages.</summary>
    public bool useEvents;
    [SwitchedBy(nameof(useEvents))] public SceneEvent onCollisionEnterEvent = new();
    [SwitchedBy(nameof(useEvents))] public SceneEvent onCollisionExitEvent = new();
    [SwitchedBy(nameof(useEvents))] public SceneEvent onTriggerEnterEvent = new();
    [SwitchedBy(nameof(useEvents))] public SceneEvent onTriggerExitEvent = new();
    [SwitchedBy(nameof(useEvents))] public SceneEvent onTriggerStayEvent = new();

    /// <summary>Something has touched it. Whoever looks at it may clear it.</summary>
    [NotLevelData] public bool active;

    Visits IVisited.Visits => visits;

    /// <summary>As if the object had entered the trigger, or left it: for what hits without a collider.</summary>
    public void checkTriggerWithGameObject(SceneObject obj, bool isEnter)
    {
        if (isEnter && onTriggerEnter)
        {
            begin(obj, onTriggerEnterFunctionName, onTriggerEnterEvent, mustAnswer: objectToCollide.IsAlive());
        }
        else if (!isEnter && onTriggerExit)
        {
            end(obj, onTriggerExitFunctionName, onTriggerExitEvent);
        }
    }

    /// <summary>Hits and bumps reach it, too.</summary>
    protected override string? FindGap(NameScope level) => null;

    protected override void OnTriggerEnter(Collider other)
    {
        if (isLimb(other))
        {
            return;
        }

        using Visits.Arrival arrival = visits.Tell(this, other);
        checkTriggerWithGameObject(other.Object, isEnter: true);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (isLimb(other))
        {
            return;
        }

        visits.Remove(other);
        checkTriggerWithGameObject(other.Object, isEnter: false);
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (onTriggerStay && !isLimb(other))
        {
            begin(other.Object, onTriggerStayFunctionName, onTriggerStayEvent, mustAnswer: true);
        }
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        if (onCollisionEnter)
        {
            using Visits.Arrival arrival = visits.Tell(this, collision.Collider);
            begin(collision.Object, onCollisionEnterFunctionName, onCollisionEnterEvent, mustAnswer: true);
        }
    }

    protected override void OnCollisionExit(Collision collision)
    {
        visits.Remove(collision.Collider);
        if (onCollisionExit)
        {
            end(collision.Object, onCollisionExitFunctionName, onCollisionExitEvent);
        }
    }

    /// <summary>Feet listen for the ground while they walk, and fists for what they strike: nobody comes or goes by that.</summary>
    private static bool isLimb(Collider other) =>
        other.IsTrigger && (other.Object.Get<footStep>() != null || other.Object.Get<hitCombat>() != null);

    private void begin(SceneObject other, string message, SceneEvent raised, bool mustAnswer)
    {
        if (objectToCollide.IsAlive())
        {
            if (other == objectToCollide)
            {
                // Named but silent, it only notes the touch.
                if (useEvents || (message.Length > 0 && parent.IsAlive()))
                {
                    tell(other, message, raised, mustAnswer);
                }

                active = true;
            }

            return;
        }

        tell(other, message, raised, mustAnswer);
        active |= !useEvents;
    }

    private void end(SceneObject other, string message, SceneEvent raised)
    {
        active = true;
        tell(other, message, raised, mustAnswer: true);
    }

    private void tell(SceneObject other, string message, SceneEvent raised, bool mustAnswer)
    {
        if (useEvents)
        {
            raised.Raise();
        }
        else if (message.Length > 0 && parent.IsAlive())
        {
            parent.SendForLevel(message, other, Object, mustAnswer);
        }
    }
}
