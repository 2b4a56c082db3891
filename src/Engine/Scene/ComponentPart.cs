namespace Tarnwick.Engine;

/// <summary>
/// One duty of a component, with state of its own. The component holds it in a field marked <see cref="PartAttribute"/> and shows its
/// public members as its own, so that levels, events, messages and other code never see the division. What is internal stays between
/// the parts. The component calls a part when its turn comes.
/// </summary>
public abstract class ComponentPart<TOwner>
    where TOwner : Component
{
    /// <summary>The component. It is there from the start, also in the constructor of the component.</summary>
    protected TOwner Owner { get; private set; } = null!;

    protected SceneObject Object => Owner.Object;

    protected Transform Transform => Owner.Transform;

    protected Scene Scene => Owner.Scene;

    protected SceneTime Time => Owner.Scene.Time;

    protected PhysicsWorld Physics => Owner.Scene.Physics;

    public void Join(TOwner owner) => Owner = owner;

    /// <summary>Runs a routine of the component.</summary>
    protected Routine? StartRoutine(IEnumerator<Wait> steps) => Owner.StartRoutine(steps);

    protected static void StopRoutine(Routine? routine) => Component.StopRoutine(routine);
}
