namespace Tarnwick.Engine;

/// <summary>Where the state machine stands. Layer 0 is the whole body.</summary>
public sealed partial class Animator
{
    private AnimatorPlan? plan;
    private AnimatorLayer[] layers = [];
    private bool hasLoaded;
    private bool hasPose;

    /// <summary>The state machine, read when it is first needed: others may set parameters before this component is created.</summary>
    private AnimatorPlan? Plan
    {
        get
        {
            if (!hasLoaded)
            {
                hasLoaded = true;
                Use(Scene.Animation.FindPlan(Controller));
            }

            return plan;
        }
    }

    /// <summary>In a transition, the old state is the current one.</summary>
    public bool IsInState(string state, int layer = 0) => State(layer) == state;

    private bool IsCut => Scene.Animation.IsSettling && !hasPose;

    /// <summary>The name of the current state.</summary>
    public string State(int layer = 0) => Layer(layer)?.Current.Plan.Name ?? "";

    /// <summary>How often the current state was played through; its fraction is the place in the loop.</summary>
    public float NormalizedTime(int layer = 0) => Layer(layer)?.Current.Time ?? 0f;

    public bool IsInTransition(int layer = 0) => Layer(layer)?.IsChanging ?? false;

    /// <summary>Goes over to a state within so many seconds. It begins at its start, or at a part of it from 0 to 1.</summary>
    public void CrossFade(string state, float seconds, int layer = 0, float from = 0f)
    {
        seconds = IsCut ? 0f : seconds;
        if (Layer(layer) is { } found && !found.Go(state, seconds, parameters, from) && reported.Add(state))
        {
            Scene.Log.Error($"{Object.Path}: the animator \"{Controller}\" has no state \"{state}\" in layer {layer}");
        }
    }

    /// <summary>As somebody left it, in the middle of a state: what follows takes its time, also while others settle.</summary>
    public void GoOn(string state, float from)
    {
        CrossFade(state, 0f, from: from);
        hasPose = true;
    }

    public void CrossFade(string state) => CrossFade(state, 0.25f);

    /// <summary>The names of a layer's states.</summary>
    public IEnumerable<string> GetStates(int layer = 0) =>
        Plan != null && (uint)layer < layers.Length ? plan!.Layers[layer].States.Select(static state => state.Name) : [];

    /// <summary>The current state plays something that doesn't loop, and came to its end.</summary>
    public bool HasEnded(int layer = 0) => Layer(layer)?.Current is { Time: >= 1f, Plan.Clips: [{ Loops: false }] };

    /// <summary>The current state plays something that doesn't loop, and is in the middle of it.</summary>
    public bool IsPassing(int layer = 0) => Layer(layer)?.Current is { Time: < 1f, Plan.Clips: [{ Loops: false }] };

    /// <summary>Adds the clips that a layer plays now, the strongest last; none while it leaves the body to the layers below.</summary>
    public void GetClips(int layer, List<HumanClip> found) => Layer(layer)?.Current.GetClips(found);

    internal void Use(AnimatorPlan? newPlan)
    {
        hasLoaded = true;
        plan = newPlan;
        StartParameters(newPlan?.ParameterCount ?? 0);
        layers = newPlan == null ? [] : [.. newPlan.Layers.Select(layer => new AnimatorLayer(layer, newPlan.MostClips, parameters))];
    }

    /// <summary>Another controller was named; it is read when it is first needed.</summary>
    private void Forget() => hasLoaded = false;

    private AnimatorLayer? Layer(int number) => Plan != null && (uint)number < layers.Length ? layers[number] : null;
}
