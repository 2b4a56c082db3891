namespace Tarnwick.Engine;

/// <summary>One wire of an event, as a level gives it: who is called, which operation, and perhaps a fixed argument.</summary>
public sealed class EventListener
{
    /// <summary>An object (any of its components may answer) or one component.</summary>
    public SceneItem? Target { get; set; }

    public string Operation { get; set; } = "";

    /// <summary>The object that is called, or whose component is.</summary>
    internal SceneObject? Thing => Target as SceneObject ?? (Target as Component)?.Object;

    /// <summary>Handed over instead of the raised value when <see cref="HasArgument"/> is set.</summary>
    public object? Argument { get; set; }

    public bool HasArgument { get; set; }

    /// <summary>Whose event it is. Null for a wire that code made.</summary>
    internal SceneObject? Caller { get; set; }

    /// <summary>The operation wants an object while the event raises one of its components, such as a collider.</summary>
    internal bool HandsOverObject { get; set; }

    /// <summary>Leads to something that is still to be made; null once it is there.</summary>
    internal LateWire? Late { get; set; }

    /// <summary>If the operation fails, a player's game goes on with the next listener.</summary>
    internal void Call(object? raised)
    {
        if (!Target.IsAlive())
        {
            return;
        }

        try
        {
            Call(Target, HasArgument ? Argument : HandsOverObject ? ((Component?)raised)?.Object : raised);
        }
        catch (Exception failure) when (Target.Scene.Options.SurvivesFailures)
        {
            Target.Scene.Log.Error($"{Target}: the operation \"{Operation}\" failed: {failure}");
        }
    }

    private void Call(SceneItem target, object? argument)
    {
        if (target is SceneObject item)
        {
            if (SceneObject.OwnOperations.Find(Operation, argument) is { } own)
            {
                own.Call(item, argument, isForLevel: true, Caller);
            }
            else
            {
                item.SendForLevel(Operation, argument, Caller, logMiss: true);
            }
        }
        else if (((Component)target).Kind.Operations.Find(Operation, argument) is { } found)
        {
            found.Call(target, argument, isForLevel: true, Caller);
        }
        else
        {
            target.Scene.Log.Error($"{target.Name}: {target.GetType().Name} has no operation \"{Operation}\"");
        }
    }
}
