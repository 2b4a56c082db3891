using System.Runtime.CompilerServices;

namespace Tarnwick.Engine;

/// <summary>
/// A piece of behaviour or data on a scene object. Override the callbacks you need; those you don't override cost nothing.
/// Public fields and settable properties are what a level sets; public operations are what events and messages call.
/// </summary>
public abstract class Component : SceneItem
{
    private bool enabled = true;

    protected Component() => JoinParts();

    /// <summary>The object this component sits on.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    public sealed override Scene Scene => Object.Scene;

    /// <summary>The name of the object.</summary>
    [NotLevelData]
    public override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    /// <summary>
    /// A disabled component gets no first-frame, frame, step, after-frame, animation or pointer callback.
    /// Direct calls, messages, routines and contact notices go on.
    /// </summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            Switchings++;
            if (enabled != value)
            {
                enabled = value;
                RefreshRunning();
            }
        }
    }

    /// <summary>How often somebody has said whether it is on, for <see cref="SwitchedOff"/>.</summary>
    internal int Switchings { get; private set; }

    /// <summary>Enabled, on an active object, and created.</summary>
    public bool IsRunning { get; private set; }

    protected SceneTime Time => Scene.Time;

    protected PhysicsWorld Physics => Scene.Physics;

    /// <summary>What the frame needs to know of this component's class.</summary>
    internal ComponentType Kind => field ??= ComponentType.Of(GetType());

    /// <summary>Counts up with each component of the scene: the order between equals. Written by the <see cref="Census"/> alone.</summary>
    internal int Birth { get; set; }

    /// <summary>Written by the <see cref="Census"/> alone.</summary>
    internal int CensusPlace { get; set; } = -1;

    internal bool IsCreated { get; set; }

    internal bool IsStarted { get; set; }

    /// <summary>Running and past its first-frame callback: the one flag the frame loops test.</summary>
    internal bool IsTicking { get; private set; }

    public override string ToString() => Object == null ? GetType().Name : $"{Object.Path} ({GetType().Name})";

    /// <summary>Finds a component on the same object.</summary>
    public T? Get<T>()
        where T : class => Object.Get<T>();

    /// <summary>
    /// Runs the routine at once up to its first wait. Ends with the object's deactivation or this component's destruction.
    /// </summary>
    public Routine? StartRoutine(IEnumerator<Wait> steps) => Scene.Routines.Start(this, steps);

    /// <summary>Stops a routine; a missing or ended one is no error.</summary>
    public static void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Writes a line to the scene's log.</summary>
    protected void Print(string text) => Scene.Log.Info(text);

    /// <summary>Called once, before any first frame, when the object is first active. All fields and references are filled.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Called whenever the component begins to run, right after creation for the first time.</summary>
    protected internal virtual void OnEnable() { }

    /// <summary>Called once before the component's first frame, step or contact.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFrame() { }

    /// <summary>Called in every physics step, before the simulation.</summary>
    protected internal virtual void OnStep() { }

    /// <summary>Called after the poses are written and before drawing.</summary>
    protected internal virtual void OnAfterFrame() { }

    /// <summary>Called at once when the component or its object is switched off or destroyed.</summary>
    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>A collider entered a trigger of this object.</summary>
    protected internal virtual void OnTriggerEnter(Collider other) { }

    protected internal virtual void OnTriggerExit(Collider other) { }

    /// <summary>Called in every step for each collider that is in a trigger of this object, also if it sleeps.</summary>
    protected internal virtual void OnTriggerStay(Collider other) { }

    /// <summary>
    /// Another collider begins to touch this object or body. The collision is used again: keep what you need of it, not itself.
    /// </summary>
    protected internal virtual void OnCollisionEnter(Collision collision) { }

    protected internal virtual void OnCollisionExit(Collision collision) { }

    /// <summary>
    /// Called in every step for each collider that touches this object or body, also if it sleeps. The collision is used again.
    /// </summary>
    protected internal virtual void OnCollisionStay(Collision collision) { }

    /// <summary>The animator on this object moved by this much in this step; it moves nothing itself.</summary>
    protected internal virtual void OnRootMotion(RootMotion motion) { }

    /// <summary>The freshly sampled pose can be read, and goals set, for the animator on this object.</summary>
    protected internal virtual void OnPose(Animator animator) { }

    /// <summary>A pointer came over this object or what is below it: an element of the interface, or a collider in the world.</summary>
    protected internal virtual void OnPointerEnter(PointerEvent pointer) { }

    protected internal virtual void OnPointerExit(PointerEvent pointer) { }

    protected internal virtual void OnPointerDown(PointerEvent pointer) { }

    protected internal virtual void OnPointerUp(PointerEvent pointer) { }

    protected internal virtual void OnPointerClick(PointerEvent pointer) { }

    /// <summary>
    /// For the engine's own components: the item leaves the scene now, though it is destroyed only at the end of the frame.
    /// </summary>
    internal virtual void OnLeaving() { }

    /// <summary>
    /// For the engine's own components: it lives on after all, since its object was taken out of the one that is destroyed.
    /// </summary>
    internal virtual void OnStaying() { }

    /// <summary>
    /// For the engine's own components: this is a copy whose public values are filled. Takes over what those can't carry.
    /// </summary>
    internal virtual void OnCopied(Component original) { }

    /// <summary>
    /// Which value makes no sense beside the others that a level gave, and why: such a level doesn't begin. Null if all do.
    /// </summary>
    protected internal virtual (string Field, string Text)? FindMistake() => null;

    /// <summary>
    /// What its author forgot, so that it would never have an effect: the field, and what is the matter with it. Asked when levels are
    /// checked, not when they are played, since events may still set it then.
    /// </summary>
    protected internal virtual (string Field, string Text)? FindOversight() => null;

    /// <summary>
    /// Why an event that calls this operation with this argument would have no effect; null if it has. Asked when levels are checked.
    /// </summary>
    protected internal virtual string? FindOversight(string operation, object? argument) => null;

    /// <summary>
    /// What only a level can give and this one didn't, so that it has no effect there: "throws nobody without a `targetPosition`". Asked
    /// of everything in a level when it is checked, also of what came with templates. Whoever waits for somebody to enter needs a trigger.
    /// </summary>
    protected internal virtual string? FindGap(NameScope level)
    {
        List<Collider> colliders = [];
        Object.GetInChildren(colliders, includeInactive: true);
        return !Kind.HasTrigger || colliders.Exists(static collider => collider.IsTrigger)
            ? null : "notices nobody without a collider that has `\"isTrigger\": true`";
    }

    /// <summary>
    /// For the engine's own components: the last moment to add what they can't be without, so that it stands before them.
    /// </summary>
    internal virtual void OnAttaching() { }

    /// <summary>Written by the build for components made of parts: gives each part its owner.</summary>
    protected virtual void JoinParts() { }

    /// <summary>For the engine's own components, so that those who build on them need not call them from their callbacks.</summary>
    internal virtual void BeginRunning() => OnEnable();

    internal virtual void EndRunning() => OnDisable();

    internal void RefreshRunning()
    {
        bool runs = enabled && IsCreated && !IsDestroyed && Object.IsActive;
        if (runs == IsRunning)
        {
            return;
        }

        IsRunning = runs;
        IsTicking = runs && IsStarted;
        if (runs)
        {
            if (!IsStarted)
            {
                Scene.Callbacks.AwaitStart(this);
            }

            BeginRunning();
        }
        else
        {
            EndRunning();
        }
    }

    /// <summary>Runs the first-frame callback if it is still due.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void EnsureStarted()
    {
        if (!IsStarted && IsRunning)
        {
            Begin();
        }
    }

    /// <summary>The component is being destroyed. Until <see cref="Retire"/> its object may still be taken out of the dying tree.</summary>
    internal void Halt()
    {
        if (IsRunning)
        {
            IsRunning = false;
            IsTicking = false;
            EndRunning();
        }
    }

    /// <summary>The last callbacks, before the component reads as missing.</summary>
    internal void Retire()
    {
        Halt();
        if (IsCreated)
        {
            IsCreated = false;
            OnDestroy();
        }
    }

    internal sealed override void AddComponentsTo(List<Component> components) => components.Add(this);

    private void Begin()
    {
        IsStarted = true;
        IsTicking = true;
        Scene.Callbacks.Register(this);
        OnStart();
    }
}
