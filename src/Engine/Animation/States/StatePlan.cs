using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One state: clips laid out on a line or plane, and where the parameters stand on it decides how they mix.</summary>
internal sealed class StatePlan
{
    private readonly Vector2[] places;

    /// <summary>For each pair of clips, the way from one to the other divided by its squared length.</summary>
    private readonly Vector2[] ways;

    public StatePlan(string name, HumanClip[] clips, Vector2[] places, BlendAxis across, BlendAxis along)
    {
        Name = name;
        Clips = clips;
        this.places = places;
        Across = across;
        Along = along;
        HasGaits = clips.Any(static clip => clip.IsGait);
        ways = new Vector2[clips.Length * clips.Length];
        for (int i = 0; i < clips.Length; i++)
        {
            for (int j = 0; j < clips.Length; j++)
            {
                Vector2 way = places[j] - places[i];
                ways[(i * clips.Length) + j] = i == j ? Vector2.Zero : way / way.LengthSquared();
            }
        }
    }

    public string Name { get; }

    /// <summary>Empty for a state that leaves the body to the layers below.</summary>
    public HumanClip[] Clips { get; }

    public BlendAxis Across { get; }

    public BlendAxis Along { get; }

    /// <summary>Some clips take steps; they then run at equal places in their loops, and the others by the clock.</summary>
    public bool HasGaits { get; }

    public float Speed { get; init; } = 1f;

    /// <summary>The legs don't carry the body in this state.</summary>
    public bool IsAirborne { get; init; }

    public ExitPlan[] Exits { get; set; } = [];

    /// <summary>
    /// How much of each clip plays where the parameters stand; together 1. A clip has all of it at its own place, and none where another
    /// clip stands. In between the shares change without a jump.
    /// </summary>
    public void Weigh(Vector2 position, Span<float> weights)
    {
        float sum = 0f;
        for (int i = 0; i < places.Length; i++)
        {
            float weight = 1f;
            for (int j = 0; j < places.Length; j++)
            {
                weight = MathF.Min(weight, 1f - Vector2.Dot(position - places[i], ways[(i * places.Length) + j]));
            }

            weights[i] = weight = MathF.Max(0f, weight);
            sum += weight;
        }

        for (int i = 0; i < places.Length; i++)
        {
            weights[i] = sum > 0f ? weights[i] / sum : 1f / places.Length;
        }
    }
}
