namespace Tarnwick.Engine;

/// <summary>Calls by name. Inactive objects and disabled components receive them too.</summary>
public sealed partial class SceneObject
{
    /// <summary>
    /// Runs the operation of this name at once on every component of this object that has it.
    /// Having no receiver is silent unless <paramref name="logMiss"/> is set. Returns whether anyone answered.
    /// </summary>
    public bool Send(string operation, object? argument = null, bool logMiss = false)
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
                found.Call(receiver, argument);
                answered = true;
                if (i < components.Count && components[i] != receiver)
                {
                    // One was destroyed inside the call, and the next moved up.
                    i--;
                }
            }
        }

        if (!answered && logMiss)
        {
            Scene.Log.Error($"{Path}: nothing here answers \"{operation}\"");
        }

        return answered;
    }

    /// <summary>Sends to this object and everything below it.</summary>
    public void Broadcast(string operation, object? argument = null)
    {
        if (IsDestroyed)
        {
            return;
        }

        // Receivers may leave the tree, so all are noted before the first is called.
        List<Component> receivers = Scene.RentList();
        Scene.AddAll(this, receivers);
        for (int i = 0; i < receivers.Count; i++)
        {
            if (receivers[i].IsAlive() && receivers[i].Kind.Operations.Find(operation, argument) is { } found)
            {
                found.Call(receivers[i], argument);
            }
        }

        Scene.ReturnList(receivers);
    }
}
