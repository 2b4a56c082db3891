namespace Tarnwick.Game;

/// <summary>A thing that can be used up: taken, broken, killed. A loaded game goes on without it, see <see cref="savedThings"/>.</summary>
public interface IUsedUp
{
    /// <summary>Also true where it is still seen for a while, such as a body. What was destroyed needs no answer.</summary>
    bool isUsedUp { get; }

    static bool isGone(SceneObject thing) => thing.Components.Any(static part => part is IUsedUp { isUsedUp: true });
}
