using System.Collections.Frozen;

namespace Tarnwick.Engine;

/// <summary>A state machine ready to run: names are resolved to numbers and clips. It never changes.</summary>
internal sealed class AnimatorPlan
{
    /// <summary>Asked some twenty times a step for each character.</summary>
    private readonly FrozenDictionary<string, int> numbers;

    public AnimatorPlan(HumanClips clips, IEnumerable<string> parameters, LayerPlan[] layers)
    {
        Clips = clips;
        Layers = layers;
        numbers = parameters.Index()
            .ToFrozenDictionary(static pair => pair.Item, static pair => pair.Index, StringComparer.Ordinal);
        MostClips = layers.SelectMany(static layer => layer.States).Select(static state => state.Clips.Length).DefaultIfEmpty().Max();
    }

    public HumanClips Clips { get; }

    public LayerPlan[] Layers { get; }

    public int ParameterCount => numbers.Count;

    /// <summary>The most clips that any state mixes.</summary>
    public int MostClips { get; }

    /// <summary>The number of a parameter, or -1.</summary>
    public int Find(string parameter) => numbers.GetValueOrDefault(parameter, -1);
}
