namespace Tarnwick.Game;

/// <summary>Slow motion.</summary>
[Outline("slowing time down and back")]
public sealed class timeBullet : Component
{
    /// <summary>Ends slow motion and remembers that it was on.</summary>
    public void disableTimeBullet() { }

    /// <summary>Brings back what <see cref="disableTimeBullet"/> ended.</summary>
    public void reActivateTime() { }

    /// <summary>Slow motion for so many seconds.</summary>
    public void activateTimeBulletXSeconds(float timeBulletDuration, float timeScale) { }
}
