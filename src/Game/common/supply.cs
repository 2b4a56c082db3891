namespace Tarnwick.Game;

/// <summary>
/// An amount with a limit: hit points, energy, fuel, boost, a shield. It comes back by itself after a rest, shows itself in a bar, and
/// counts the gifts that are on their way, so that none is wasted. A component holds it as a part and lends it the names by which levels
/// and other code know it.
/// </summary>
/// <param name="full">What there is until the level says otherwise.</param>
public sealed class supply(float full) : ComponentPart<Component>
{
    /// <summary>Seconds. A gift that hasn't come by then was lost on its way.</summary>
    private const float Patience = 3f;

    private float promised;
    private double promisedAt;

    /// <summary>Something other than the bar wants to know; the amount or its limit is new.</summary>
    internal event Action? changed;

    internal float amount { get; private set; } = full;

    internal float limit { get; private set; } = full;

    internal bool isEmpty => amount <= 0f;

    internal bool isFull => amount >= limit;

    /// <summary>What there is and what gifts on their way will add.</summary>
    internal float expected => amount + (Time.Now <= promisedAt + Patience ? promised : 0f);

    /// <summary>How much of the next gift would not be wasted.</summary>
    internal float room => limit - expected;

    /// <summary>Game time from which on the rest counts, after which it comes back.</summary>
    internal double lastUsed { get; private set; }

    /// <summary>Use costs nothing; only others can take something away.</summary>
    internal bool isEndless { get; set; }

    internal bool recovers { get; set; }

    /// <summary>
    /// The supply flows back by <see cref="recoveryPerSecond"/>; else <see cref="recoveryStep"/> comes back after each rest.
    /// </summary>
    internal bool recoversSteadily { get; set; }

    internal float recoveryPerSecond { get; set; }

    internal float recoveryStep { get; set; }

    /// <summary>Seconds.</summary>
    internal float restBeforeRecovery { get; set; }

    /// <summary>The bar of a HUD that shows it from now on, or none.</summary>
    internal Slider? bar
    {
        get => field.OrNull();
        set
        {
            field = value;
            show();
        }
    }

    /// <summary>What a level sets is the size, and full; what an event sets later is only what is left.</summary>
    internal void assign(float value)
    {
        if (Owner.IsRunning)
        {
            set(value);
        }
        else
        {
            begin(value);
        }
    }

    /// <summary>A new size, and full.</summary>
    internal void begin(float size)
    {
        limit = size;
        set(size);
    }

    internal void fill() => set(limit);

    /// <summary>Up to the limit.</summary>
    internal void add(float gift)
    {
        if (gift > 0f && !Scene.IsReplay)
        {
            promised = MathF.Max(promised - gift, 0f);
            set(MathF.Min(amount + gift, limit));
        }
    }

    /// <summary>Reserves room for a gift that will come in a moment.</summary>
    internal void promise(float gift)
    {
        if (float.IsFinite(gift))
        {
            promised = expected - amount + gift;
            promisedAt = Time.Now;
        }
    }

    /// <summary>Spends it, and recovery has to wait. Returns how much was really there.</summary>
    internal float use(float cost)
    {
        rest();
        if (isEndless)
        {
            fill();
            return cost;
        }

        return lose(cost);
    }

    /// <summary>Spends what this frame or step costs. False if nothing was left for it.</summary>
    internal bool burn(float perSecond)
    {
        if (isEmpty && !isEndless)
        {
            return false;
        }

        use(perSecond * Time.Delta);
        return true;
    }

    /// <summary>Somebody else takes it away, which doesn't delay recovery. Returns how much was really there.</summary>
    internal float lose(float loss)
    {
        float taken = Scene.IsReplay ? 0f : MathF.Min(loss, amount);
        if (taken > 0f)
        {
            set(amount - taken);
        }

        return MathF.Max(taken, 0f);
    }

    /// <summary>A loaded game goes on with what was left.</summary>
    internal void goOnWithout(float missing) => set(Maths.Clamp(limit - missing, 0f, limit));

    /// <summary>Recovery has to wait from now on.</summary>
    internal void rest() => lastUsed = Time.Now;

    /// <summary>Called in each frame in which it may come back.</summary>
    internal void recover() => add(takeRecovery());

    /// <summary>What comes back in this frame, for owners who tell others when they hand it to <see cref="add"/>.</summary>
    internal float takeRecovery()
    {
        if (!recovers || isFull || Time.Now <= lastUsed + restBeforeRecovery)
        {
            return 0f;
        }

        if (recoversSteadily)
        {
            return recoveryPerSecond * Time.Delta;
        }

        rest();
        return recoveryStep;
    }

    private void set(float value)
    {
        amount = value;
        show();
        changed?.Invoke();
    }

    private void show()
    {
        if (bar is { } shown)
        {
            shown.Max = limit;
            shown.Value = amount;
        }
    }
}
