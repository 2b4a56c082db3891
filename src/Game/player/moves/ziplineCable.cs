namespace Tarnwick.Game;

/// <summary>The cable, which may have to be stretched to the other end first.</summary>
public sealed class ziplineCable : ComponentPart<zipline>
{
    public Transform? middleLine;

    /// <summary>The length of this object along z stretches the cable.</summary>
    public Transform? middleLinePivot;

    /// <summary>The part of its length by which the cable reaches beyond the end.</summary>
    public float extraDistance;
    public bool ziplineConnected = true;
    public float connectZiplineSpeed = 5f;

    /// <summary>Whoever stands where it is used from needn't wait for the carriage: it is there at once.</summary>
    internal bool isUsedFromItsStart =>
        trigger.IsAlive() && Owner.movingTransform is { } carriage && carriage.IsAlive() && !trigger.Transform.IsAtOrBelow(carriage);

    private Routine? growth;
    private Collider? trigger;
    private SwitchedOff closed;

    public void setZiplineConnectedState(bool state)
    {
        ziplineConnected = state;
        setUsable(state);
        if (state)
        {
            connectZipine();
        }
    }

    public void connectZipine()
    {
        StopRoutine(growth);
        growth = Owner.missing == null ? StartRoutine(grow()) : null;
    }

    internal void start()
    {
        trigger = findReach();
        Vector3 way = Owner.finalPosition!.Position - Owner.initialPosition!.Position;
        if (middleLinePivot.IsAlive())
        {
            middleLinePivot.Rotation = Rotation.Look(way, Transform.Up);
            stretch(way.Length());
        }

        if (!ziplineConnected)
        {
            stretch(middleLine.IsAlive() ? Vector3.Distance(Owner.initialPosition!.Position, middleLine.Position) : 0f);
            setUsable(false);
        }
    }

    internal void setUsable(bool state)
    {
        closed.End();
        closed = state && ziplineConnected ? default : SwitchedOff.Of(trigger);
    }

    /// <summary>Within it, people can use the carriage; it may ride along.</summary>
    private Collider? findReach()
    {
        var parts = new List<Collider>();
        Object.GetInChildren(parts);
        return Object.Get<Collider>() ?? parts.Find(static part => part.IsTrigger);
    }

    private IEnumerator<Wait> grow()
    {
        float distance = middleLine.IsAlive() ? Vector3.Distance(middleLine.Position, Owner.finalPosition!.Position) : 0f;
        float target = distance + (distance * extraDistance) + 0.5f;
        for (float length = Scene.IsReplay ? target : 1f; ; length = Maths.MoveTowards(length, target, Time.Delta * connectZiplineSpeed))
        {
            stretch(length);
            if (length >= target)
            {
                yield break;
            }

            yield return Wait.NextFrame;
        }
    }

    private void stretch(float length)
    {
        if (middleLinePivot.IsAlive())
        {
            middleLinePivot.LocalScale = new Vector3(1f, 1f, length);
        }
    }
}
