namespace Tarnwick.Engine;

/// <summary>A way out of a state: where it leads, when it is taken, and how long the change takes.</summary>
internal sealed record ExitPlan(StatePlan To, Condition[] When, float Seconds)
{
    public bool IsOpen(float[] parameters, float time)
    {
        foreach (Condition condition in When)
        {
            if (!condition.Holds(parameters, time))
            {
                return false;
            }
        }

        return true;
    }
}
