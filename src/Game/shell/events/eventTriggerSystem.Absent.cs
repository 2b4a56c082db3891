namespace Tarnwick.Game;

/// <summary>Who is knocked over or hides can't be touched, but he is still there: he leaves when he goes, or dies.</summary>
public sealed partial class eventTriggerSystem : IVisited
{
    /// <summary>Metres round his middle, and seconds until whoever can be touched again has been.</summary>
    private const float Near = 0.2f;
    private const float SecondsToReturn = 0.1f;

    private readonly List<Collider> untouchable = [];
    private readonly List<Collider> found = [];
    private readonly Visits visits = new();
    private Routine? lookout;

    Visits IVisited.Visits => visits;

    /// <summary>Others may call it, too.</summary>
    protected override string? FindGap(NameScope level) =>
        triggerEventAtStart || (!triggeredByButton && (useTagToTrigger || useObjectToTrigger || justCallOnTrigger))
            || eventList.Count + enterEventList.Count + exitEventList.Count == 0
            || level.Calls(this, nameof(activateEvent)) || level.Calls(this, nameof(checkTriggerEventTypeByFunction))
            || level.FindAll<sharedMoment>().Exists(film => film.sequence == this)
            ? null : "never fires: it has no `triggerEventAtStart`, nobody sets it off by coming, and no event calls its `activateEvent`";

    protected override void OnTriggerEnter(Collider other)
    {
        if (untouchable.Remove(other))
        {
            return;
        }

        using Visits.Arrival arrival = visits.Tell(this, other);
        checkContact(other.Object, triggerType.enter);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.OrNull()?.Enabled != false || !isStillHere(other))
        {
            visits.Remove(other);
            checkContact(other.Object, triggerType.exit);
            return;
        }

        untouchable.Add(other);
        if (lookout is not { IsRunning: true })
        {
            lookout = StartRoutine(awaitThem());
        }
    }

    /// <summary>Who is still there when it is switched on again enters anew.</summary>
    protected override void OnDisable() => untouchable.Clear();

    private IEnumerator<Wait> awaitThem()
    {
        while (untouchable.Count > 0)
        {
            yield return Wait.Seconds(SecondsToReturn);
            for (int i = untouchable.Count - 1; i >= 0; i--)
            {
                Collider one = untouchable[i];
                if (!isStillHere(one))
                {
                    untouchable.RemoveAt(i);
                    visits.Remove(one);
                    if (one.IsAlive())
                    {
                        checkContact(one.Object, triggerType.exit);
                    }
                }
            }
        }
    }

    /// <summary>Lying or sitting in here; once he can be touched again, he enters.</summary>
    private bool isStillHere(Collider who)
    {
        if (!who.IsAlive() || !who.Object.IsActive || who.Get<playerController>() is not { } character || character.mainCollider != who
            || applyDamage.checkIfDead(who.Object))
        {
            return false;
        }

        found.Clear();
        Physics.OverlapSphere(who.Transform.Position + (who.Transform.Up * Near), Near, found);
        return found.Exists(part => part.Object == Object);
    }
}
