using System.Reflection;

namespace Tarnwick.Game;

/// <summary>
/// What the game owes: what comes a while after something else, such as a gate that opens two seconds after a death. A saved game keeps it
/// with the time that remains, and it comes in the loaded one. What one merely sees happening is a routine.
/// </summary>
public sealed class due
{
    private const string Due = "due ";

    /// <summary>A damaged number must not fill the memory.</summary>
    private const int Most = 1000;

    private readonly List<debt> all = [];

    /// <summary>Of the loaded game. They wait until all that happened before is told.</summary>
    private readonly List<debt> loaded = [];

    /// <summary>What comes just now while a loaded game is told what had happened.</summary>
    private readonly List<debt> coming = [];

    /// <summary>
    /// Raises an event of this component, or calls a method, after so many seconds of game time, and at least a frame later. It comes
    /// although the component sleeps by then; of one that is gone only events come. When a loaded game tells again what had happened, it
    /// comes at once, unless it is still due, or causes itself: a song whose end begins it anew goes on.
    /// </summary>
    /// <param name="what">By <c>nameof</c>. The method may be private, and either may belong to a part of the component.</param>
    /// <param name="argument">What events of a level can hand over: a number, a text, a thing.</param>
    public static void after(Component who, float seconds, string what, object? argument = null)
    {
        gameManager? game = who.Scene.Find<gameManager>();
        var made = new debt(what) { who = who, argument = argument, thing = game?.names.nameOf(who.Object) };
        if (made.find().Count != 1)
        {
            throw new ArgumentException($"{who.GetType().Name} has no single event or method `{what}` for this argument");
        }

        due list = who.Scene.SingleOfLevel<due>();
        if (list.loaded.Exists(one => one.isSame(made, game!.names)))
        {
            return;
        }

        if (who.Scene.IsReplay && !list.coming.Exists(one => one.who == who && one.what == what))
        {
            list.coming.Add(made);
            made.settle();
            list.coming.Remove(made);
        }
        else
        {
            list.begin(made, seconds, game ?? who);
        }
    }

    /// <summary>It doesn't come any more.</summary>
    public static void forget(Component who, string what) =>
        who.Scene.SingleOfLevel<due>().all.RemoveAll(one => one.who == who && one.what == what);

    /// <summary>It comes now, for whoever is about to vanish.</summary>
    public static void settleNow(Component who, string what)
    {
        List<debt> all = who.Scene.SingleOfLevel<due>().all;
        while (all.Find(one => one.who == who && one.what == what) is { } one)
        {
            all.Remove(one);
            one.settle();
        }
    }

    internal void write(gameManager game, savedValues kept)
    {
        int count = 0;
        foreach (debt one in all)
        {
            if (one.thing != null && savedArgument.canBeKept(one.argument, game.names))
            {
                string name = $"{Due}{count++}";
                kept.put(name, one.thing);
                kept.put($"{name} of", one.who!.GetType().Name);
                kept.put($"{name} does", one.what);
                kept.put($"{name} in", (float)(one.time - game.Scene.Time.Now));
                if (one.argument != null)
                {
                    kept.put($"{name} with", savedArgument.write(one.argument, game.names)!);
                }
            }
        }
    }

    /// <summary>Before the things themselves come to life, and before those go that are gone: what their events owe still comes.</summary>
    internal void read(gameManager game, savedValues kept)
    {
        for (int i = 0; i < Most && kept.has($"{Due}{i}"); i++)
        {
            string name = $"{Due}{i}";
            var one = new debt(kept.text($"{name} does"))
            {
                thing = kept.text(name),
                kind = kept.text($"{name} of"),
                text = kept.has($"{name} with") ? kept.text($"{name} with") : null,
            };
            one.look(game.names);
            loaded.Add(one);
            float seconds = kept.number($"{name} in");
            savedDeeds.endAfterLoading(game, () => goOn(one, seconds, game));
        }
    }

    private void goOn(debt one, float seconds, gameManager game)
    {
        loaded.Remove(one);
        one.look(game.names);
        if (one.find() is [(_, var method)])
        {
            one.argument = one.text == null ? null : savedArgument.read(method.GetParameters()[0].ParameterType, one.text, game.names);
            if (one.text == null || one.argument != null)
            {
                begin(one, seconds, game);
            }
        }
    }

    private void begin(debt one, float seconds, Component clock)
    {
        one.time = clock.Scene.Time.Now + seconds;
        all.Add(one);
        clock.StartRoutine(settle(one, seconds));
    }

    private IEnumerator<Wait> settle(debt one, float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (all.Remove(one))
        {
            one.settle();
        }
    }

    private sealed class debt(string what)
    {
        private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

        public readonly string what = what;
        public Component? who;
        public object? argument;
        public double time;

        /// <summary>What the saved game calls the object. Null for one that no loaded game would find again.</summary>
        public string? thing;

        /// <summary>In the loaded game: of which class the component is, and the argument.</summary>
        public string? kind;

        /// <inheritdoc cref="kind"/>
        public string? text;

        /// <summary>What was made again, or moved, is found only later.</summary>
        public void look(thingNames names) =>
            who ??= names.find(thing!)?.Components.FirstOrDefault(component => component.GetType().Name == kind);

        public bool isSame(debt made, thingNames names)
        {
            look(names);
            return who == made.who && what == made.what
                && text == (made.argument == null ? null : savedArgument.write(made.argument, names));
        }

        public void settle()
        {
            if (find() is [var (on, method)] && (on is SceneEventBase || who.IsAlive())
                && !(argument is SceneItem item && !item.IsAlive()))
            {
                method.Invoke(on, BindingFlags.DoNotWrapExceptions, null, argument == null ? null : [argument], null);
            }
        }

        /// <summary>The event or method, and whose it is. One, unless a programmer or a damaged game names what isn't there.</summary>
        public List<(object On, MethodInfo Method)> find()
        {
            List<(object, MethodInfo)> found = [];
            if (who != null)
            {
                add(who, found);
            }

            return found;
        }

        private void add(object owner, List<(object, MethodInfo)> found)
        {
            int before = found.Count;
            for (Type? type = owner.GetType(); type != null && found.Count == before; type = type.BaseType)
            {
                if (type.GetField(what, Any)?.GetValue(owner) is SceneEventBase told)
                {
                    addFitting(told, told.GetType().GetMethods(), nameof(SceneEvent.Raise), found);
                }

                addFitting(owner, type.GetMethods(Any), what, found);
                foreach (FieldInfo part in type.GetFields(Any).Where(static field => field.IsDefined(typeof(PartAttribute))))
                {
                    add(part.GetValue(owner)!, found);
                }
            }
        }

        private void addFitting(object on, MethodInfo[] methods, string name, List<(object, MethodInfo)> found)
        {
            int count = argument == null && text == null ? 0 : 1;
            found.AddRange(methods.Where(one => one.Name == name && one.GetParameters().Length == count).Select(one => (on, one)));
        }
    }
}
