namespace Tarnwick.Game;

/// <summary>
/// What a saved game keeps of the events of its level: which things they switched, coloured, played or took away. A loaded game does so
/// again in its turn, so that none of them needs a memory of its own.
/// </summary>
public sealed class lastingCalls : ComponentPart<gameManager>, ICallListener
{
    private const string Call = "call ";

    /// <summary>A damaged number must not fill the memory.</summary>
    private const int Most = 10_000;

    private readonly Dictionary<(SceneItem Target, Operation Operation), call> all = [];

    /// <summary>Before anything in the level lives.</summary>
    internal void begin() => Scene.CallListener = this;

    void ICallListener.Hear(SceneItem target, Operation operation, object? argument)
    {
        if (all.TryGetValue((target, operation), out call? known))
        {
            (known.argument, known.deed) = (argument, savedDeeds.count(Scene));
        }
        else if (canBeKept(target, operation) && savedArgument.canBeKept(argument))
        {
            string thing = savedProgress.pathOf(itemOf(target));
            all.Add((target, operation), new call(thing) { argument = argument, deed = savedDeeds.count(Scene) });
        }
    }

    internal void write(savedValues kept)
    {
        int count = 0;
        foreach (((SceneItem target, Operation operation), call made) in all)
        {
            if (target.IsAlive() || operation.Name.StartsWith(nameof(SceneObject.Destroy), StringComparison.Ordinal))
            {
                // Somebody else may have changed it since.
                object? value = operation.Property is { } set ? set.GetValue(target)
                    : operation.Name == nameof(SceneObject.SetActive) ? ((SceneObject)target).IsActiveSelf : made.argument;
                string name = $"{Call}{count++}";
                kept.put(name, made.thing);
                kept.put($"{name} does", operation.Property?.Name ?? operation.Name);
                kept.put(savedDeeds.nameFor(name), made.deed);
                if (operation.ParameterType != null)
                {
                    kept.put($"{name} with", savedArgument.write(value));
                }

                if (target is Component component)
                {
                    kept.put($"{name} of", component.GetType().Name);
                }
            }
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; i < Most && kept.has($"{Call}{i}"); i++)
        {
            string name = $"{Call}{i}";

            // Some things leave their places later, and players get other names.
            SceneItem? target = find(kept, name);
            savedDeeds.tellInTurn(Owner, savedDeeds.numberOf(name, kept), () =>
                repeat(target ?? find(kept, name), kept.text($"{name} does"), kept.text($"{name} with")));
        }
    }

    private SceneItem? find(savedValues kept, string name)
    {
        SceneObject? item = Scene.FindPath(kept.text(name));
        return kept.has($"{name} of") ? item?.Components.FirstOrDefault(one => one.GetType().Name == kept.text($"{name} of")) : item;
    }

    private static void repeat(SceneItem? target, string operation, string text)
    {
        if (!target.IsAlive() || (operation == nameof(SceneObject.SetActive) && itemOf(target).Get<sharedMoment>() != null))
        {
            // Whoever left in the middle of a film has seen it: nothing would end it any more.
            return;
        }

        Type? wanted = target.GetType().GetProperty(operation)?.PropertyType
            ?? target.GetType().GetMethods().Where(method => method.Name == operation).SelectMany(static method => method.GetParameters())
                .FirstOrDefault()?.ParameterType;
        object? argument = text.Length == 0 || wanted == null ? null : savedArgument.read(wanted, text);
        if (text.Length == 0 || argument != null)
        {
            var again = new SceneEvent();
            again.Wire(target, operation, argument);
            again.Raise();
        }
    }

    /// <summary>
    /// What players carry and see changes with all that they do, and is kept by those who know about it; so is what came to the level
    /// later.
    /// </summary>
    private bool canBeKept(SceneItem target, Operation operation)
    {
        SceneObject item = itemOf(target);
        if (item.GetInParents<Element>() != null
            || (item.GetInParents<gameManager>() != null && (operation.Property != null || target is SceneObject)))
        {
            return false;
        }

        // One of several that can't be told apart by their names.
        if (Scene.FindPath(item.Path) != item)
        {
            return false;
        }

        for (Transform? above = item.Transform; above != null; above = above.Parent)
        {
            if (above.Object.Template != null)
            {
                return false;
            }
        }

        return true;
    }

    private static SceneObject itemOf(SceneItem target) => target as SceneObject ?? ((Component)target).Object;

    private sealed class call(string thing)
    {
        public readonly string thing = thing;
        public object? argument;

        /// <summary>Which of all deeds it was.</summary>
        public int deed;
    }
}
