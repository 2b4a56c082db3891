namespace Tarnwick.Engine;

/// <summary>Hears whatever events and messages set for good, see <see cref="LastsAttribute"/>.</summary>
public interface ICallListener
{
    /// <summary>Called before it happens, also when a loaded game tells it again.</summary>
    void Hear(SceneItem target, Operation operation, object? argument);
}
