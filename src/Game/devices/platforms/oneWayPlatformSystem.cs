namespace Tarnwick.Game;

/// <summary>
/// A platform through which characters can jump up from below, and drop down again by pulling back. It needs a trigger that reaches below
/// and above it.
/// </summary>
public sealed class oneWayPlatformSystem : Zone<playerController>
{
    public Collider? platformCollider;
    public Transform? platformTransform;
    [NameOf<TagName>] public List<string> tagToCheck = [];

    /// <summary>Who comes from below passes.</summary>
    public bool ignoreCollisionOnBottom;

    /// <summary>Who stands on it and pulls back drops through.</summary>
    public bool ignoreCollisionOnTop;
    public bool playerNeedsToCrouchToIgnore;

    /// <summary>Metres that feet may be inside it and still stand on it.</summary>
    private const float Sunk = 0.06f;

    /// <summary>Metres above the feet from which the ground is looked for, and what a leap covers in a step.</summary>
    private const float Reach = 1.35f;

    private readonly List<playerController> passing = [];

    protected override void OnEntered(playerController who)
    {
        if (ignoreCollisionOnBottom && heightOf(who) < -Sunk)
        {
            setPassing(who, true);
        }
    }

    protected override void OnLeft(playerController who) => setPassing(who, false);

    protected override void OnStep()
    {
        foreach (playerController who in Inside)
        {
            if (!who.IsAlive())
            {
                continue;
            }

            float height = heightOf(who);
            bool drops = ignoreCollisionOnTop && who.verticalInput < 0f && (!playerNeedsToCrouchToIgnore || who.crouching);
            bool passes = (drops && height > -Sunk) || (height < -Sunk && (ignoreCollisionOnBottom || passing.Contains(who)));
            if (passes != passing.Contains(who))
            {
                setPassing(who, passes);
            }

            // While the feet are just below it, they would find it and climb onto it.
            who.setcheckOnGroundStatePausedState(passes && height > -Reach);
        }
    }

    protected override playerController? Identify(Collider other) => tagToCheck.Contains(other.Tag) ? other.Get<playerController>() : null;

    /// <summary>How high the feet are over the platform.</summary>
    private float heightOf(playerController who)
    {
        Vector3 up = Physics.UpOf(who.Object), place = (platformTransform.OrNull() ?? Transform).Position;
        if (platformCollider.OrNull()?.Bounds is { } bounds)
        {
            place = bounds.Centre + (up * bounds.ReachAlong(up));
        }

        return Vector3.Dot(who.Transform.Position - place, up);
    }

    private void setPassing(playerController who, bool state)
    {
        if (state)
        {
            passing.Add(who);
        }
        else if (passing.Remove(who) && who.IsAlive())
        {
            who.setcheckOnGroundStatePausedState(false);
        }

        if (who.IsAlive() && who.capsule is { } shape && platformCollider.IsAlive())
        {
            platformCollider.Ignore(shape, state);
        }
    }
}
