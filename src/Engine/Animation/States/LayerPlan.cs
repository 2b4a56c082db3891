namespace Tarnwick.Engine;

/// <summary>States of which one plays at a time, and the bones they move. Later layers lie over earlier ones.</summary>
internal sealed class LayerPlan
{
    public required string Name { get; init; }

    /// <summary>How much each bone follows this layer, 0..1.</summary>
    public required float[] Mask { get; init; }

    /// <summary>The first is where the layer starts.</summary>
    public required StatePlan[] States { get; init; }

    /// <summary>Ways that are open from every state but the one they lead to.</summary>
    public ExitPlan[] AnytimeExits { get; set; } = [];

    public StatePlan? Find(string state)
    {
        foreach (StatePlan candidate in States)
        {
            if (candidate.Name == state)
            {
                return candidate;
            }
        }

        return null;
    }
}
