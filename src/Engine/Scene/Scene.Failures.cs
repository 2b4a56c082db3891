namespace Tarnwick.Engine;

/// <summary>Going on when the code of a component fails, where the options ask for it.</summary>
public sealed partial class Scene
{
    /// <summary>Calls a component back. If that fails, a player's game goes on without the component.</summary>
    internal void Call<T>(Component component, T value, Action<Component, T> callback)
    {
        try
        {
            callback(component, value);
        }
        catch (Exception failure) when (Options.SurvivesFailures)
        {
            SwitchOff(component, failure);
        }
    }

    /// <inheritdoc cref="Call{T}"/>
    internal void Call(Component component, Action<Component> callback) =>
        Call(component, callback, static (called, inner) => inner(called));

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
