namespace Tarnwick.Game;

/// <summary>
/// What tells somebody from others while he stands: a habit, how he talks and shifts his weight meanwhile, and that he waves and cheers
/// when asked to.
/// </summary>
public sealed class manners : Component
{
    /// <summary>The layer of the animator in which all of this happens, but for leaps of joy.</summary>
    internal const int Gestures = 2;

    private const float Blend = 0.35f;

    /// <summary>Degrees to the side on which he stands.</summary>
    private const float Lean = 4f;
    private const float SecondsToLean = 1f;

    /// <summary>From one time that he shows his own habit to the next.</summary>
    private const float SecondsBetweenOwn = 30f;

    /// <summary>States of the animator's layer "Gestures".</summary>
    public string habit = "";
    public string talk = "Talk";

    /// <summary>Shown in turn between his own. Who has none of his own gets one of these, by his name.</summary>
    public List<string> habits = [];

    /// <summary>From one time to the next, on average.</summary>
    public float secondsBetweenHabits = 7f;

    [Partner] public playerController? character { get => field.OrNull(); set; }
    [Partner] public Animator? animator { get => field.OrNull(); set; }

    private Random chance = new(0);
    private double next;
    private double nextOwn;
    private List<string> others = [];
    private int turn;
    private float phase;
    private float ease;

    /// <summary>In a conversation, also while he only listens.</summary>
    internal bool isTalking { get; set; }

    /// <summary>Leaps and waves until he is told to calm down.</summary>
    public bool isCheering { get; private set; }

    private bool isIdle => animator is { } body && body.IsInState("Grounded") && !body.IsInTransition()
        && body.IsInState("None", Gestures) && !body.IsInTransition(Gestures)
        && (isCheering || character?.isFree(claims.hands | claims.legs) != false) && !isTalking && Get<livingBody>()?.isStartled != true;

    [ActsOnce] public void wave() => animator?.CrossFade("Wave", Blend, Gestures);

    public void cheer()
    {
        isCheering = true;
        next = Time.Now + (0.7 * chance.NextDouble());
    }

    public void calmDown() => isCheering = false;

    protected override void OnStart()
    {
        chance = new Random(nameSeed.of(Object.Name));
        phase = 7f * chance.NextSingle();
        habit = habit.Length == 0 && habits.Count > 0 ? habits[chance.Next(habits.Count)] : habit;
        next = Math.Max(next, Time.Now + (secondsBetweenHabits * chance.NextDouble()));
        others = habits.FindAll(one => one != habit);
        turn = chance.Next(habits.Count + 1);
    }

    protected override void OnFrame()
    {
        if (Time.Now < next || (!isCheering && habit.Length == 0) || !isIdle)
        {
            return;
        }

        if (!isCheering)
        {
            if (chooseHabit() is { } shown)
            {
                animator!.CrossFade(shown, Blend, Gestures);
            }

            next = Time.Now + (secondsBetweenHabits * (0.6 + (0.8 * chance.NextDouble())));
        }
        else if (chance.NextDouble() < 0.7)
        {
            animator!.CrossFade("Cheer", Blend);
        }
        else
        {
            wave();
        }
    }

    private string? chooseHabit()
    {
        if (Time.Now >= nextOwn)
        {
            nextOwn = Time.Now + SecondsBetweenOwn;
            return habit;
        }

        return others.Count > 0 ? others[turn++ % others.Count] : null;
    }

    /// <summary>From one leg to the other, for as long as a talk lasts.</summary>
    protected override void OnAfterFrame()
    {
        ease = character?.isDown == true ? 0f : Maths.MoveTowards(ease, isTalking ? 1f : 0f, Time.Delta / SecondsToLean);
        if (ease > 0f && animator is { } body && body.Bone(HumanBone.Spine) is { } spine && body.Bone(HumanBone.Head) is { } head)
        {
            float side = Maths.Clamp(MathF.Sin(((float)Time.Now + phase) * 0.9f) * 1.8f, -1f, 1f), angle = side * Maths.Ease(ease) * Lean;
            spine.TurnInWorld(Transform.Forward, angle);
            head.TurnInWorld(Transform.Forward, angle * -1.6f);
        }
    }
}
