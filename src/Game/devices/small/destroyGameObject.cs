namespace Tarnwick.Game;

/// <summary>Destroys its object after a while: sparks, shells, notes.</summary>
public sealed class destroyGameObject : Component, IUsedUp
{
    /// <summary>Seconds. Above 0, being switched off ends it at once.</summary>
    public float timer = 0.6f;
    public bool destroyObjectAtStart = true;

    private Routine? countdown;
    private double endsAt;
    private float? loaded;

    /// <summary>Until it ends; below 0 it was called off, and null before anybody asks for it.</summary>
    internal float? secondsLeft => countdown == null ? null : countdown.IsRunning ? Time.Until(endsAt) : -1f;

    bool IUsedUp.isUsedUp => secondsLeft >= 0f && applyDamage.checkIfDead(Object);

    public void setTimer(float timeToDestroy) => timer = timeToDestroy;

    [ActsOnce]
    public void destroyObjectInTime() => begin(timer);

    public void cancelDestroy() => countdown?.Stop();

    public void destroy() => Object.Destroy();

    /// <summary>In a loaded game, before it starts.</summary>
    internal void goOnWith(float seconds) => loaded = seconds;

    protected override void OnStart()
    {
        if (loaded is { } seconds ? seconds >= 0f : destroyObjectAtStart)
        {
            begin(loaded ?? timer);
        }
    }

    protected override void OnDisable()
    {
        if (timer > 0f)
        {
            destroy();
        }
    }

    private void begin(float seconds)
    {
        cancelDestroy();
        endsAt = Time.Now + seconds;
        countdown = StartRoutine(end(seconds));
    }

    private IEnumerator<Wait> end(float seconds)
    {
        yield return Wait.Seconds(seconds);
        destroy();
    }
}
