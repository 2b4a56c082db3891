namespace Tarnwick.Game;

/// <summary>Slow motion.</summary>
[Outline("slowing time down and back")]
public sealed class timeBullet : Component
{
    public void setBulletTimeState(bool state, float timeScale) { }

    /// <summary>Ends slow motion and remembers that it was on.</summary>
    public void disableTimeBullet() { }

    /// <summary>Brings back what <see cref="disableTimeBullet"/> ended.</summary>
    public void reActivateTime() { }
}
