namespace Tarnwick.Engine;

/// <summary>Going on when the code of a component fails, where the options ask for it.</summary>
public sealed partial class Scene
{
    internal void SwitchOff(Component component, Exception failure)
    {
        Log.Error($"{component.Object.Path}: {component.GetType().Name} failed and was switched off: {failure}");
        try
        {
            component.Enabled = false;
        }
        catch (Exception another)
        {
            Log.Error($"{component.Object.Path}: {component.GetType().Name} failed again when switched off: {another.Message}");
        }
    }
}
