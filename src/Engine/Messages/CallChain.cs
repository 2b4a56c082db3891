namespace Tarnwick.Engine;

/// <summary>
/// The calls by name that are under way, each made by the one before. Two triggers that set each other off would go on until the program
/// ends: such a ring is broken, and told.
/// </summary>
internal sealed class CallChain(SceneLog log)
{
    /// <summary>Nobody wires so many things in a row on purpose.</summary>
    private const int Longest = 150;

    private readonly (SceneItem Target, string Operation)[] calls = new (SceneItem, string)[Longest];
    private int count;
    private bool isBroken;

    /// <summary>False when the call must not happen. Otherwise <see cref="Leave"/> has to follow.</summary>
    public bool Enter(SceneItem target, string operation)
    {
        if (isBroken)
        {
            return false;
        }

        if (count == Longest)
        {
            isBroken = true;
            log.Error($"These events set each other off without end, and are stopped: {Describe(target, operation)}");
            return false;
        }

        calls[count++] = (target, operation);
        return true;
    }

    public void Leave()
    {
        // Kept, it would hold the whole level after its end.
        calls[--count] = default;

        // Whoever else stands on the way back must not begin anew.
        isBroken &= count > 0;
    }

    private string Describe(SceneItem target, string operation)
    {
        int start = Array.FindLastIndex(calls, call => call.Target == target && call.Operation == operation);
        IEnumerable<(SceneItem Target, string Operation)> ring = start < 0 ? calls.TakeLast(10) : calls.Skip(start);
        return string.Join(" → ", ring.Append((Target: target, Operation: operation))
            .Select(static call => $"{PathOf(call.Target)}: {DataField.NameOf(call.Operation)}"));
    }

    private static string PathOf(SceneItem target) => target is SceneObject item ? item.Path : ((Component)target).Object.Path;
}
