namespace Tarnwick.Game;

/// <summary>Drops when a player stands on it, and comes back some time after it has come to rest.</summary>
[Order(-30)]
public sealed class fallingPlatform : Component, ISavedProgress
{
    /// <summary>Metres a second on the way back.</summary>
    public float movementSpeed;

    /// <summary>The platform drops at once.</summary>
    public bool fallInTouch;

    /// <summary>The platform drops when somebody has stood on it for <see cref="fallDelay"/> seconds.</summary>
    public bool fallInTime;
    public float fallDelay;

    /// <summary>Stepping off makes the time begin anew.</summary>
    public bool resetDelayInExit;

    /// <summary>Seconds at rest before it comes back.</summary>
    public float timeToBackInPosition;
    public float extraForceInFall;

    private const float AtRest = 1f;

    /// <summary>Seconds: it takes a moment until a fall can be told from a rest.</summary>
    private const float LeastRest = 0.3f;

    private Rigidbody mainRigidbody = null!;
    private Mover mover = null!;
    private glidePlan way;
    private Vector3 originalPosition;
    private Quaternion originalRotation;
    private float duration;
    private Vector3 down;
    private bool inside;
    private bool platformFallen;
    private bool movePlatformToPosition;
    private float timeOnPlatform;
    private float fallenTime;

    void ISavedProgress.write(savedValues kept)
    {
        if (platformFallen || movePlatformToPosition)
        {
            kept.put("place", Transform.LocalPosition);
            kept.put("turn", Transform.LocalRotation.ToEuler());
            kept.put("rested", movePlatformToPosition ? timeToBackInPosition : fallenTime);
            if (mainRigidbody.OwnGravity is { } gravity)
            {
                kept.put("gravity", gravity);
            }
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        if (kept.hasPlace("place"))
        {
            Transform.LocalPosition = kept.vector("place");
            Transform.LocalRotation = Rotation.Euler(kept.vector("turn"));
            fallenTime = kept.number("rested");
            Get<Rigidbody>()?.OwnGravity = kept.hasPlace("gravity") ? kept.vector("gravity") : null;
            platformFallen = true;
        }
    }

    /// <summary>At once, for whoever finds it where nothing ever comes to rest.</summary>
    internal void standAgain()
    {
        platformFallen = movePlatformToPosition = false;
        mainRigidbody.IsKinematic = true;
        mover.JumpTo(originalPosition, originalRotation);
    }

    protected override void OnCreate()
    {
        (originalPosition, originalRotation) = (Transform.LocalPosition, Transform.LocalRotation);
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        mover = Mover.Of(Object);
        mainRigidbody = Get<Rigidbody>()!;
        mainRigidbody.IsKinematic &= !platformFallen;
    }

    protected override void OnStep()
    {
        if (movePlatformToPosition)
        {
            movePlatformToPosition = !way.advance(mover, Time.Delta / duration);
        }
        else if (platformFallen)
        {
            fallenTime = mainRigidbody.OwnVelocity.Length() < AtRest ? fallenTime + Time.Delta : fallenTime;
            if (fallenTime > MathF.Max(timeToBackInPosition, LeastRest))
            {
                comeBack();
            }
        }
        else if (inside)
        {
            timeOnPlatform += Time.Delta;
            if (fallInTouch || (fallInTime && timeOnPlatform > fallDelay))
            {
                drop();
            }
        }
    }

    protected override void OnFrame()
    {
        bool stands = isStoodOn();
        if (stands && !inside && resetDelayInExit)
        {
            timeOnPlatform = 0f;
        }

        inside = stands;
    }

    /// <summary>Feet follow the ground without touching it, so the players say themselves where they stand.</summary>
    private bool isStoodOn()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.playerOnGround && player.getCurrentSurfaceBelowPlayer()?.Transform.IsAtOrBelow(Transform) == true)
            {
                down = -player.currentNormal;
                return true;
            }
        }

        return false;
    }

    private void drop()
    {
        mainRigidbody.IsKinematic = false;

        // From under his feet, wherever he has his down.
        mainRigidbody.OwnGravity = Maths.Approximately(-down, Physics.Up) ? null : down * Physics.Gravity.Length();
        mainRigidbody.AddForce(down * extraForceInFall);
        fallenTime = timeOnPlatform = 0f;
        inside = false;
        platformFallen = true;
    }

    private void comeBack()
    {
        platformFallen = false;
        mainRigidbody.IsKinematic = true;
        mover.JumpTo(Transform.LocalPosition, Transform.LocalRotation);
        way = new glidePlan(Transform.LocalPosition, Transform.LocalRotation);
        way.begin(originalPosition, originalRotation);
        duration = MathF.Max(Vector3.Distance(Transform.LocalPosition, originalPosition) / movementSpeed, 0.1f);
        movePlatformToPosition = true;
    }
}
