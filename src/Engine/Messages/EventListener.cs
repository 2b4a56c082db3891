namespace Tarnwick.Engine;

/// <summary>One wire of an event, as a level gives it: who is called, which operation, and perhaps a fixed argument.</summary>
public sealed class EventListener
{
    /// <summary>An object (any of its components may answer) or one component.</summary>
    public SceneItem? Target { get; set; }

    public string Operation { get; set; } = "";

    /// <summary>Handed over instead of the raised value when <see cref="HasArgument"/> is set.</summary>
    public object? Argument { get; set; }

    public bool HasArgument { get; set; }

    /// <summary>The operation wants an object while the event raises one of its components, such as a collider.</summary>
    internal bool HandsOverObject { get; set; }

    internal void Call(object? raised)
    {
        if (!Target.IsAlive())
        {
            return;
        }

        object? argument = HasArgument ? Argument : HandsOverObject ? ((Component?)raised)?.Object : raised;
        if (Target is SceneObject place)
        {
            if (OperationTable.Of(typeof(SceneObject)).Find(Operation, argument) is { } own)
            {
                own.Call(place, argument);
            }
            else
            {
                place.Send(Operation, argument, logMiss: true);
            }
        }
        else if (((Component)Target).Kind.Operations.Find(Operation, argument) is { } found)
        {
            found.Call(Target, argument);
        }
        else
        {
            ((Component)Target).Scene.Log.Error($"{Target.Name}: {Target.GetType().Name} has no operation \"{Operation}\"");
        }
    }
}
