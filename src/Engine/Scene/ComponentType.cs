/*
 * Reflects over a component class once and keeps the answers, so that callback rounds test a flag
 * instead of calling empty methods. Of is the way in: the first request for a type runs the
 * private constructor, later ones get the stored instance. Listeners filters an object's
 * components by these flags, and the scene reads them when it creates a component.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>What the frame needs to know of a component class, read once: its order and which callbacks it overrides.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> Known = new();

    private ComponentType(Type type)
    {
        Operations = OperationTable.Of(type);
        Partners = new Partners(type);
        // The attribute is inherited: a subclass without its own keeps its base's number, and 0
        // stands where no class in the chain has one.
        Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
        HasFrame = Overrides(type, nameof(Component.OnFrame));
        HasStep = Overrides(type, nameof(Component.OnStep));
        HasAfterFrame = Overrides(type, nameof(Component.OnAfterFrame));
        HasTrigger = Overrides(type, nameof(Component.OnTriggerEnter)) || Overrides(type, nameof(Component.OnTriggerExit));
        HasCollision = Overrides(type, nameof(Component.OnCollisionEnter)) || Overrides(type, nameof(Component.OnCollisionExit));
        HasTriggerStay = Overrides(type, nameof(Component.OnTriggerStay));
        HasCollisionStay = Overrides(type, nameof(Component.OnCollisionStay));
        // Must precede the next line: a class that overrides only OnTriggerStay would otherwise
        // get AdmitsTriggers false.
        HasTrigger |= HasTriggerStay;
        AdmitsTriggers = HasTrigger && type.GetCustomAttribute<IgnoresTriggersAttribute>() == null;
        HasRootMotion = Overrides(type, nameof(Component.OnRootMotion));
        HasPose = Overrides(type, nameof(Component.OnPose));
        HasPointer = Overrides(type, nameof(Component.OnPointerDown)) || Overrides(type, nameof(Component.OnPointerUp))
            || Overrides(type, nameof(Component.OnPointerClick)) || Overrides(type, nameof(Component.OnPointerEnter))
            || Overrides(type, nameof(Component.OnPointerExit));
    }

    public int Order { get; }

    public OperationTable Operations { get; }

    public Partners Partners { get; }

    public bool HasFrame { get; }

    public bool HasStep { get; }

    public bool HasAfterFrame { get; }

    public bool HasTrigger { get; }

    /// <summary>Whether it may care for other triggers too.</summary>
    public bool AdmitsTriggers { get; }

    public bool HasCollision { get; }

    public bool HasTriggerStay { get; }

    public bool HasCollisionStay { get; }

    public bool HasRootMotion { get; }

    public bool HasPose { get; }

    public bool HasPointer { get; }

    /// <summary>
    /// Threads racing on a new type may each build an instance, but all receive the one that was
    /// stored.
    /// </summary>
    public static ComponentType Of(Type type) => Known.GetOrAdd(type, static t => new ComponentType(t));

    /// <summary>
    /// Reflection finds the most derived version, so an override in an intermediate base class
    /// counts too. The name must exist on Component, or the lookup yields null and this throws.
    /// </summary>
    private static bool Overrides(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component);
}
