namespace Tarnwick.Engine;

/// <summary>A call by name that level data sets up.</summary>
/// <param name="Target">Who receives it; null when that is known only during play.</param>
/// <param name="ReachesBelow">It is a broadcast, which everything below the target hears too.</param>
public sealed record Message(SceneObject? Target, string Operation, object? Argument = null, bool ReachesBelow = false)
{
    /// <summary>Whether anybody there has such an operation.</summary>
    internal bool IsAnswered => SceneObject.OwnOperations.Find(Operation, Argument) != null || IsAnsweredBy(Target!);

    private bool IsAnsweredBy(SceneObject receiver)
    {
        foreach (Component component in receiver.Components)
        {
            if (component.Kind.Operations.Find(Operation, Argument) != null)
            {
                return true;
            }
        }

        return ReachesBelow && receiver.Transform.Children.Exists(child => IsAnsweredBy(child.Object));
    }
}
