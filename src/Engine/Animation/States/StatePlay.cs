using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// A state that plays, perhaps while others fade. It advances in steps and remembers the last one, so that frames in between show what
/// lies between: the body is smoothed in the same way, and the feet stay where they are.
/// </summary>
internal sealed class StatePlay(int mostClips)
{
    /// <summary>Where a loop of steps waits while the figure stands: the right foot is about to leave the ground.</summary>
    private const float FirstStep = 0.1f;

    private readonly float[] weights = new float[mostClips];
    private readonly float[] lastWeights = new float[mostClips];
    private Vector2 position;
    private float lastTime;
    private float clock;
    private float lastClock;
    private float fade;
    private float lastFade;
    private float fadeSpeed;

    public StatePlan Plan { get; private set; } = null!;

    /// <summary>How often the state was played through.</summary>
    public float Time { get; private set; }

    public bool IsFadedIn => fade >= 1f;

    public void Begin(StatePlan plan, float[] parameters, float time, float fadeSeconds)
    {
        Plan = plan;
        Time = lastTime = time;
        clock = lastClock = 0f;
        fade = lastFade = fadeSeconds > 0f ? 0f : 1f;
        fadeSpeed = fadeSeconds > 0f ? 1f / fadeSeconds : 0f;
        position = PlaceFor(parameters);
        plan.Weigh(position, weights);
        weights.CopyTo(lastWeights, 0);
    }

    public void Advance(float[] parameters, float seconds)
    {
        lastTime = Time;
        lastClock = clock;
        lastFade = fade;
        fade = MathF.Min(1f, fade + (fadeSpeed * seconds));
        weights.CopyTo(lastWeights, 0);
        Vector2 wanted = PlaceFor(parameters);
        if (wanted != position)
        {
            position = wanted;
            Plan.Weigh(position, weights);
        }

        seconds *= Plan.Speed;
        clock += seconds;
        float length = Length();
        if (Plan.HasGaits && length <= 0f)
        {
            Time = lastTime = FirstStep;
        }
        else
        {
            Time += length > 0f ? seconds / length : seconds;
        }
    }

    /// <summary>Adds all clips to a pose, at a point between the last step and this one.</summary>
    public void AddTo(HumanPose pose, float between, float share)
    {
        float time = Maths.Lerp(lastTime, Time, between), ownClock = Maths.Lerp(lastClock, clock, between);
        for (int i = 0; i < Plan.Clips.Length; i++)
        {
            float weight = Maths.Lerp(lastWeights[i], weights[i], between) * share;
            if (weight > 0f)
            {
                HumanClip clip = Plan.Clips[i];
                clip.AddTo(pose, Part(clip, time, ownClock), weight);
            }
        }
    }

    /// <summary>How much the state shows through the ones below it, eased at both ends.</summary>
    public float Cover(float between) => Maths.Ease(Maths.Lerp(lastFade, fade, between));

    /// <summary>What the clips moved the root by in the last step, mixed like their poses.</summary>
    public (Vector3 Move, Vector3 Turn) RootMotion()
    {
        Vector3 move = Vector3.Zero, turn = Vector3.Zero;
        for (int i = 0; i < Plan.Clips.Length; i++)
        {
            if (weights[i] > 0f)
            {
                HumanClip clip = Plan.Clips[i];
                (Vector3 clipMove, Quaternion clipTurn) = RootBetween(clip, Part(clip, lastTime, lastClock), Part(clip, Time, clock));
                move += clipMove * weights[i];
                // Turns of one step are small: their vectors mix like ways.
                turn += new Vector3(clipTurn.X, clipTurn.Y, clipTurn.Z) * (2f * weights[i] * Maths.Sign(clipTurn.W));
            }
        }

        return (move, turn);
    }

    /// <summary>Adds the pose of a later time, and says how the root gets there from now. For states that play their clips once.</summary>
    public (Vector3 Move, Quaternion Turn) LookAhead(HumanPose pose, float now, float time)
    {
        Vector3 move = Vector3.Zero;
        Quaternion turn = Quaternion.Identity;
        for (int i = 0; i < Plan.Clips.Length; i++)
        {
            if (weights[i] > 0f)
            {
                Plan.Clips[i].AddTo(pose, time, weights[i]);
                (Vector3 clipMove, turn) = Plan.Clips[i].RootBetween(now, time);
                move += clipMove * weights[i];
            }
        }

        return (move, turn);
    }

    public void GetClips(List<HumanClip> found)
    {
        int first = found.Count;
        float strongest = 0f;
        for (int i = 0; i < Plan.Clips.Length; i++)
        {
            if (weights[i] >= strongest && weights[i] > 0f)
            {
                found.Add(Plan.Clips[i]);
                strongest = weights[i];
            }
            else if (weights[i] > 0f)
            {
                found.Insert(first, Plan.Clips[i]);
            }
        }
    }

    private static (Vector3 Move, Quaternion Turn) RootBetween(HumanClip clip, float from, float to)
    {
        if (to >= from)
        {
            return clip.RootBetween(from, to);
        }

        (Vector3 move, Quaternion turn) = clip.RootBetween(from, 1f);
        (Vector3 nextMove, Quaternion nextTurn) = clip.RootBetween(0f, to);
        return (move + Vector3.Transform(nextMove, turn), turn * nextTurn);
    }

    private Vector2 PlaceFor(float[] parameters) => new(Plan.Across.Read(parameters), Plan.Along.Read(parameters));

    /// <summary>The length of one loop: that of the clips that run together, as they are mixed. 0 while none of them plays.</summary>
    private float Length()
    {
        float length = 0f, weight = 0f;
        for (int i = 0; i < Plan.Clips.Length; i++)
        {
            HumanClip clip = Plan.Clips[i];
            if (clip.IsGait || !Plan.HasGaits)
            {
                length += clip.Length * weights[i];
                weight += weights[i];
            }
        }

        return weight > 1e-4f ? length / weight : 0f;
    }

    private float Part(HumanClip clip, float time, float ownClock)
    {
        float part = clip.IsGait || !Plan.HasGaits ? time : ownClock / clip.Length;
        return clip.Loops ? part - MathF.Floor(part) : MathF.Min(part, 1f);
    }
}
