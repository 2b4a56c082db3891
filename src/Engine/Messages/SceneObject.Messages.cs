namespace Tarnwick.Engine;

/// <summary>
/// Calls by name, spelled as in the events of a level. Inactive objects and disabled components receive them too.
/// What no component answers may be an operation of the object itself, such as "setActive".
/// </summary>
public sealed partial class SceneObject
{
    internal static OperationTable OwnOperations { get; } = OperationTable.Of(typeof(SceneObject));

    /// <summary>
    /// Runs the operation of this name at once on every component of this object that has it.
    /// Having no receiver is silent unless <paramref name="logMiss"/> is set. Returns whether anyone answered.
    /// </summary>
    public bool Send(string operation, object? argument = null, bool logMiss = false) =>
        Send(operation, argument, logMiss, isForLevel: false, caller: null);

    /// <summary>For a component whose messages a level writes down: they count as calls of an event.</summary>
    /// <param name="caller">The object with that component.</param>
    public bool SendForLevel(string operation, object? argument, SceneObject? caller, bool logMiss = false) =>
        Send(operation, argument, logMiss, isForLevel: true, caller);

    /// <summary>Sends to this object and everything below it. Returns whether anyone answered.</summary>
    public bool Broadcast(string operation, object? argument = null) => Broadcast(operation, argument, isForLevel: false, caller: null);

    /// <inheritdoc cref="SendForLevel"/>
    public bool BroadcastForLevel(string operation, SceneObject? caller) => Broadcast(operation, null, isForLevel: true, caller);

    private bool Send(string operation, object? argument, bool logMiss, bool isForLevel, SceneObject? caller)
    {
        if (IsDestroyed)
        {
            return false;
        }

        bool answered = false;
        for (int i = 0; i < components.Count; i++)
        {
            Component receiver = components[i];
            if (receiver.Kind.Operations.Find(operation, argument) is { } found)
            {
                found.Call(receiver, argument, isForLevel, caller);
                answered = true;
                if (i < components.Count && components[i] != receiver)
                {
                    // One was destroyed inside the call, and the next moved up.
                    i--;
                }
            }
        }

        if (!answered && OwnOperations.Find(operation, argument) is { } own)
        {
            own.Call(this, argument, isForLevel, caller);
            return true;
        }

        if (!answered && logMiss)
        {
            Scene.Log.Error($"{Path}: nothing here answers \"{operation}\"");
        }

        return answered;
    }

    private bool Broadcast(string operation, object? argument, bool isForLevel, SceneObject? caller)
    {
        if (IsDestroyed)
        {
            return false;
        }

        // Receivers may leave the tree, so all are noted before the first is called.
        List<Component> receivers = Scene.Lists.Rent();
        AddComponentsTo(receivers);
        bool answered = false;
        for (int i = 0; i < receivers.Count; i++)
        {
            if (receivers[i].IsAlive() && receivers[i].Kind.Operations.Find(operation, argument) is { } found)
            {
                found.Call(receivers[i], argument, isForLevel, caller);
                answered = true;
            }
        }

        Scene.Lists.Return(receivers);
        return answered || Send(operation, argument, logMiss: false, isForLevel, caller);
    }
}
