namespace Tarnwick.Game;

/// <summary>
/// Lets one component of a class live on across levels. That of the next level takes its place, since the buttons there call that one.
/// </summary>
internal sealed class OneAcrossLevels<T>
    where T : Component
{
    private T? now;

    public T? Component => now.OrNull();

    /// <summary>True for the first one: what it began goes on.</summary>
    public bool Claim(T component)
    {
        bool isFirst = !now.IsAlive();
        now.OrNull()?.Object.Destroy();
        now = component;
        component.Object.KeepBetweenLevels = true;
        return isFirst;
    }
}
