namespace Tarnwick.Engine;

/// <summary>
/// A component that is off for a while, and then as it was before. What somebody else switches meanwhile stays as he left it: a lock that
/// was opened in somebody's hands isn't offered again when he puts it back.
/// </summary>
public readonly struct SwitchedOff
{
    private readonly Component? component;
    private readonly int switchings;

    private SwitchedOff(Component component) => (this.component, switchings) = (component, component.Switchings);

    /// <summary>Switches it off. What is off already stays so.</summary>
    public static SwitchedOff Of(Component? component)
    {
        if (!component.IsAlive() || !component.Enabled)
        {
            return default;
        }

        component.Enabled = false;
        return new SwitchedOff(component);
    }

    /// <summary>Call it once.</summary>
    public void End()
    {
        if (component.IsAlive() && component.Switchings == switchings)
        {
            component.Enabled = true;
        }
    }
}
