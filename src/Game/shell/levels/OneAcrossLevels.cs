namespace Tarnwick.Game;

/// <summary>Lets the first component of a class live on across levels and removes the objects of all that follow.</summary>
internal sealed class OneAcrossLevels<T>
    where T : Component
{
    private T? first;

    public T? Component => first.OrNull();

    /// <summary>True for the one that stays.</summary>
    public bool Claim(T component)
    {
        if (first.IsAlive())
        {
            component.Object.Destroy();
            return false;
        }

        first = component;
        component.Object.KeepBetweenLevels = true;
        return true;
    }
}
