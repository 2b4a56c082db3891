namespace Tarnwick.Game;

/// <summary>Destroys its object after a while: sparks, shells, notes.</summary>
public sealed class destroyGameObject : Component
{
    /// <summary>Seconds. Above 0, being switched off ends it at once.</summary>
    public float timer = 0.6f;
    public bool destroyObjectAtStart = true;

    private Routine? countdown;

    public void setTimer(float timeToDestroy) => timer = timeToDestroy;

    public void destroyObjectInTime()
    {
        cancelDestroy();
        countdown = StartRoutine(end());
    }

    public void cancelDestroy() => countdown?.Stop();

    public void destroy() => Object.Destroy();

    protected override void OnStart()
    {
        if (destroyObjectAtStart)
        {
            destroyObjectInTime();
        }
    }

    protected override void OnDisable()
    {
        if (timer > 0f)
        {
            destroy();
        }
    }

    private IEnumerator<Wait> end()
    {
        yield return Wait.Seconds(timer);
        destroy();
    }
}
