namespace Tarnwick.Game;

/// <summary>
/// What an event of the level calls by name is so from then on: a loaded game calls it again, once, in the order in which it happened. So
/// levers, triggers, riddles and missions remember only how they stand themselves. Left out is what was done and is over, and what a
/// component writes down by itself, see <see cref="Operation.IsCalledAgain"/>.
/// </summary>
public sealed class lastingCalls : ComponentPart<gameManager>, ICallListener
{
    private const string Call = "call ";

    /// <summary>A damaged number must not fill the memory.</summary>
    private const int Most = 10_000;

    /// <summary>In the order in which they happened last.</summary>
    private readonly LinkedList<call> all = [];
    private readonly Dictionary<(SceneItem Target, Operation Operation, object? Argument), LinkedListNode<call>> known = [];

    /// <summary>Before anything in the level lives.</summary>
    internal void begin() => Scene.CallListener = this;

    bool ICallListener.LeavesOut(SceneObject? caller, SceneItem target, Operation operation, object? argument)
    {
        Owner.deeds.catchUp();
        if (operation.ActsOnce)
        {
            return Scene.IsBack && !operation.Senses;
        }

        // What things do when they start they do in each loaded game, and what a player does with his own keys, weapons and screens is no
        // matter of the level.
        SceneObject thing = itemOf(target);
        if (!Owner.deeds.hasBegun || Scene.IsStarting
            || (isOfPlayers(thing) && (caller != null ? isOfPlayers(caller) : thing.GetInParents<Element>() != null)))
        {
            return false;
        }

        if (Owner.deeds.isTelling || (Scene.IsBack && operation.IsCalledAgain))
        {
            return true;
        }

        if (operation.IsCalledAgain)
        {
            remember(target, operation, argument);
        }

        return false;
    }

    bool ICallListener.StoodThere(Component zone, SceneObject who) => Owner.visits.isKnown(zone, who);

    private void remember(SceneItem target, Operation operation, object? argument)
    {
        if (known.TryGetValue(keyOf(target, operation, argument), out LinkedListNode<call>? before))
        {
            all.Remove(before);
            (before.Value.argument, before.Value.deed) = (argument, savedDeeds.count(Scene));
            all.AddLast(before);
            return;
        }

        if (savedArgument.canBeKept(argument, Owner.names) && Owner.names.nameOf(itemOf(target)) is { } name)
        {
            var made = new LinkedListNode<call>(new call(target, operation, name) { argument = argument, deed = savedDeeds.count(Scene) });
            all.AddLast(made);
            known.Add(keyOf(target, operation, argument), made);
        }
    }

    internal void write(savedValues kept)
    {
        int count = 0;
        foreach (call made in all)
        {
            write(made, made.argument);
        }

        // Somebody else may have changed it since.
        foreach (call made in all.Reverse().DistinctBy(static one => (one.target, one.operation)).ToArray())
        {
            if (made.target.IsAlive() && made.findValue() is { } value && !value.Equals(made.argument ?? true))
            {
                write(made, value);
            }
        }

        void write(call made, object? value)
        {
            // Whoever wanted a thing that is gone has nothing to do with it.
            if (savedArgument.write(value, Owner.names) is not { } argument)
            {
                return;
            }

            string name = $"{Call}{count++}";
            kept.put(name, made.thing);
            kept.put($"{name} does", made.operation.Name);
            kept.put(savedDeeds.nameFor(name), value == made.argument ? made.deed : savedDeeds.count(Scene));
            if (value != null)
            {
                kept.put($"{name} with", argument);
            }

            if (made.target is Component component)
            {
                kept.put($"{name} of", component.GetType().Name);
            }
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; i < Most && kept.has($"{Call}{i}"); i++)
        {
            string name = $"{Call}{i}";

            // Some things leave their places later, and others are still to be made.
            SceneItem? target = find(kept, name);
            string? argument = kept.has($"{name} with") ? kept.text($"{name} with") : null;
            savedDeeds.tellInTurn(Owner, kept.whole(savedDeeds.nameFor(name)), () =>
                callAgain(target ?? find(kept, name), kept.text($"{name} does"), argument));
        }
    }

    private SceneItem? find(savedValues kept, string name)
    {
        SceneObject? item = Owner.names.find(kept.text(name));
        return kept.has($"{name} of") ? item?.Components.FirstOrDefault(one => one.GetType().Name == kept.text($"{name} of")) : item;
    }

    private void callAgain(SceneItem? target, string name, string? text)
    {
        if (!target.IsAlive())
        {
            return;
        }

        // Of several of this name, first the one that wants nothing.
        foreach (Operation operation in Operation.Of(target, name).OrderBy(static one => one.ParameterType != null))
        {
            object? argument = text == null || operation.ParameterType == null
                ? null : savedArgument.read(operation.ParameterType, text, Owner.names);
            if (text == null ? operation.IsArgumentOptional || operation.Accepts(null) : argument != null)
            {
                remember(target, operation, argument);
                operation.Call(target, argument);
                return;
            }
        }
    }

    /// <summary>Of values that flow, such as a volume or a place, only the last one counts.</summary>
    private static (SceneItem, Operation, object?) keyOf(SceneItem target, Operation operation, object? argument) =>
        (target, operation, argument is float or Vector3 or Colour ? null : argument);

    /// <summary>Also where he sits in a car or hangs on a cable.</summary>
    private static bool isOfPlayers(SceneObject thing) =>
        thing.GetInParents<gameManager>() != null || thing.GetInParents<playerController>() is { usedByAI: false };

    private static SceneObject itemOf(SceneItem target) => target as SceneObject ?? ((Component)target).Object;

    private sealed class call(SceneItem target, Operation operation, string thing)
    {
        public readonly SceneItem target = target;
        public readonly Operation operation = operation;
        public readonly string thing = thing;
        public object? argument;

        /// <summary>Which of all deeds it was.</summary>
        public int deed;

        /// <summary>How it stands now, if the operation does no more than set it. Null for all others.</summary>
        public object? findValue() =>
            operation.Property is { } set ? set.GetValue(target)
            : target is SceneObject item && operation.Name == nameof(SceneObject.SetActive) ? item.IsActiveSelf : null;
    }
}
