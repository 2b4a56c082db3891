using System.Numerics;
using System.Reflection;

namespace Tarnwick.Engine;

/// <summary>
/// Makes the objects of one data file below a hidden place, where no callback runs. First all objects and components are made,
/// then their fields are filled, so that every reference finds its object. Mistakes are reported, and building goes on to find the next.
/// </summary>
internal sealed class ObjectBuilder(Scene scene, DataFile file, Transform top)
{
    private const int LongestRow = 1000;

    /// <summary>More would fill the memory before anybody saw the level.</summary>
    private const int MostObjects = 100_000;

    private readonly int objectsBefore = scene.ObjectsMade;
    private bool isFull;

    private readonly List<(Component Component, DataNode Values)> toFill = [];
    private readonly List<SceneObject> toLift = [];

    /// <summary>Only while somebody checks: where each object is written.</summary>
    private readonly Dictionary<SceneObject, int> lines = [];

    /// <summary>Reads values that refer to nothing else in the file.</summary>
    public ValueReader Values { get; } = new(scene, file, top);

    /// <summary>
    /// Makes the one object of a template, which has the name of its holder unless it says another; null if there is none.
    /// </summary>
    public static SceneObject? BuildTemplate(Scene scene, DataFile file, DataNode node, Transform holder)
    {
        var builder = new ObjectBuilder(scene, file, holder);
        builder.Build(node, holder);
        builder.Fill();
        if (holder.ChildCount != 1)
        {
            return null;
        }

        SceneObject made = holder.Child(0).Object;
        made.Name = node.Find("name")?.Text ?? holder.Name;
        return made;
    }

    /// <summary>Makes an object, or a row of them, from its description.</summary>
    public void Build(DataNode node, Transform parent)
    {
        if (!Expect(node, DataKind.Record, parent.Object, "an object in braces") || !HasRoom(node, parent))
        {
            return;
        }

        if (node.Find("repeat") is { } repeat)
        {
            Repeat(node, repeat, parent);
        }
        else
        {
            BuildOne(node, parent);
        }
    }

    /// <summary>Writes all values into the components. Call it once, when all objects of the file stand.</summary>
    public void Fill()
    {
        foreach ((Component component, DataNode node) in toFill)
        {
            Values.Fill(component, node);
        }

        foreach ((Component component, DataNode node) in toFill)
        {
            if (component.IsAlive() && component.FindMistake() is { } mistake)
            {
                Report(component, node, mistake);
            }
            else
            {
                scene.NamesToCheck?.AskLater(() => AskForOversight(component, node));
            }
        }

        if (scene.IsCheckingContent)
        {
            toFill.ForEach(CheckMessages);
            Values.CheckArguments();
        }

        toFill.Clear();
        toLift.ForEach(Lift);
        toLift.Clear();
    }

    /// <summary>Call it once the whole level is filled. Where a model or template is missing, nobody knows what else is.</summary>
    public void CheckGaps()
    {
        List<Component> all = [];
        top.Object.GetInChildren(all, includeInactive: true);
        var level = new NameScope(scene, top);
        foreach (Component component in file.LacksParts ? [] : all)
        {
            if (component.FindGap(level) is { } text)
            {
                Transform written = component.Transform;
                while (!lines.ContainsKey(written.Object) && written.Parent is { } parent && parent != top)
                {
                    written = parent;
                }

                Report(lines.GetValueOrDefault(written.Object), component.Object, $"`{component.GetType().Name}` {text}");
            }
        }

        foreach ((SceneObject thing, int line) in lines)
        {
            if (!file.LacksParts && thing.IsAlive() && !thing.IsActiveSelf && !level.LeadsTo(thing.Transform))
            {
                Report(line, thing, "`active` is false, and nothing ever switches it on");
            }
        }
    }

    /// <summary>Puts the object's underside where its middle is now, once its size is known.</summary>
    public void LiftLater(SceneObject item) => toLift.Add(item);

    /// <summary>Changes an object as its description says; what the description leaves out stays.</summary>
    public void Apply(SceneObject item, DataNode body)
    {
        if (scene.IsCheckingContent && body.Find("position") is { } place && body.Find("stand") != null)
        {
            Report(place.Line, item, "`position` and `stand` both say where it is: keep one of them");
        }

        foreach ((string key, int line, DataNode value) in body.Members)
        {
            using SceneLog.ErrorScope _ = scene.Log.ReadErrors(
                text => Report(line, item, $"`{key}`: {ValueReader.WithoutPath(text, item)}"));
            if (ObjectWords.All.TryGetValue(key, out ObjectWord? word))
            {
                word.Apply?.Invoke(this, item, value);
            }
            else
            {
                AddComponents(item, key, line, value);
            }
        }
    }

    public bool Expect(DataNode node, DataKind kind, SceneObject item, string expected)
    {
        if (node.Kind != kind)
        {
            Report(node.Line, item, $"expected {expected}, not {node.Describe()}");
        }

        return node.Kind == kind;
    }

    public void Report(int line, SceneObject item, string text) => file.Report(line, ReferenceFinder.PathBelow(top, item), text);

    /// <inheritdoc cref="DataFile.ReportMissing"/>
    public void ReportMissing(int line, SceneObject item, string text, string written, IEnumerable<string> names) =>
        file.ReportMissing(line, ReferenceFinder.PathBelow(top, item), text, written, names);

    private void AskForOversight(Component component, DataNode node)
    {
        if (component.IsAlive() && component.FindOversight() is { } oversight)
        {
            Report(component, node, oversight);
        }
    }

    private void Report(Component component, DataNode node, (string Field, string Text) found) => Report(
        node.Find(found.Field)?.Line ?? node.Line, component.Object, $"`{component.GetType().Name}.{found.Field}` {found.Text}");

    private static void Lift(SceneObject item)
    {
        if (item.IsAlive() && item.Get<MeshRenderer>()?.Mesh is { } mesh)
        {
            Transform transform = item.Transform;
            transform.LocalPosition += transform.LocalRotation.Rotate(new Vector3(0f, -mesh.Bounds.Min.Y * transform.LocalScale.Y, 0f));
        }
    }

    private bool HasRoom(DataNode node, Transform parent)
    {
        if (!isFull && scene.ObjectsMade - objectsBefore > MostObjects)
        {
            isFull = true;
            Report(node.Line, parent.Object,
                $"here the level passes {MostObjects} objects, more than it can have; look for a `repeat` inside another");
        }

        return !isFull;
    }

    private SceneObject BuildOne(DataNode node, Transform parent)
    {
        SceneObject? made = null;
        if (node.Find("template") is { } template && Expect(template, DataKind.Text, parent.Object, "the name of a template"))
        {
            made = scene.Templates.Make(template.Text, file, template.Line, ReferenceFinder.PathBelow(top, parent.Object), parent);
        }

        if (made == null)
        {
            made = new SceneObject(scene, "Object");
            made.Transform.SetParent(parent, keepPose: false);
        }

        if (node.Find("name") is { Kind: DataKind.Text } name)
        {
            made.Name = name.Text;
        }

        if (node.Find("model") is { } model && Expect(model, DataKind.Text, made, "the name of a model"))
        {
            Model? found = Values.Model(model, made);
            file.LacksParts |= found == null || found == Model.Block;
            found?.Build(made);
        }

        if (scene.IsCheckingContent)
        {
            lines[made] = node.Line;
        }

        Apply(made, node);
        return made;
    }

    private void AddComponents(SceneObject target, string className, int line, DataNode value)
    {
        Type[] types = [.. ComponentCatalogue.Find(className)];
        if (types.Length != 1)
        {
            file.LacksParts = true;
            Report(line, target, types.Length > 1
                ? $"there are {types.Length} component classes called `{className}`"
                : $"an object has no `{className}`, nor is there a component of that name{HintFor(className, target)}");
            return;
        }

        List<Component> present = [.. target.Components.Where(component => component.GetType() == types[0])];
        if (value.Kind == DataKind.Nothing)
        {
            present.ForEach(scene.DestroyNow);
            return;
        }

        // A list of records is several components; any other list may be the one value that stands alone.
        bool isSeveral = value.Items.Count > 0 && value.Items.TrueForAll(static item => item.Kind == DataKind.Record);
        List<DataNode> bodies = isSeveral ? value.Items : [value];
        for (int i = 0; i < bodies.Count; i++)
        {
            if (DataType.Of(types[0]).Main != null || Expect(bodies[i], DataKind.Record, target, $"the values of `{className}` in braces"))
            {
                Component? component = i < present.Count ? present[i] : TryAdd(target, types[0], line);
                if (component != null)
                {
                    toFill.Add((component, bodies[i]));
                }
            }
        }
    }

    /// <summary>Mostly a name was mistyped, or a value belongs into the braces of a component that the template has.</summary>
    private static string HintFor(string word, SceneObject target) =>
        target.Components.FirstOrDefault(component => DataType.Of(component.GetType()).Find(word) != null) is { } owner
            ? $"; its `{owner.GetType().Name}` has: write `\"{owner.GetType().Name}\": {{ \"{word}\": … }}`"
            : Nearest.Hint(word, ObjectWords.All.Keys.Concat(ComponentCatalogue.Names));

    /// <summary>A message without receiver is no mistake during play, but one that can never have any is a wrong name.</summary>
    private void CheckMessages((Component Component, DataNode Values) filled)
    {
        if (filled.Component is not IMessageSender sender || !filled.Component.IsAlive())
        {
            return;
        }

        List<Message> messages = [];
        sender.ListMessages(messages);
        foreach (Message message in messages.Where(static message => message is { Target: not null, Operation: not "", IsAnswered: false }))
        {
            DataNode? written = filled.Values.FindText(message.Operation);
            IEnumerable<string> names = message.Target!.Components.SelectMany(static component => component.Kind.Operations.Names)
                .Select(DataField.NameOf);
            ReportMissing((written ?? filled.Values).Line, filled.Component.Object,
                $"`{message.Target.Name}` never answers \"{message.Operation}\"", message.Operation, names);
        }
    }

    private Component? TryAdd(SceneObject item, Type type, int line)
    {
        try
        {
            return item.Add(type);
        }
        catch (TargetInvocationException failure)
        {
            Report(line, item, $"`{type.Name}` can't be made: {failure.InnerException?.Message}");
            return null;
        }
    }

    private void Repeat(DataNode node, DataNode repeat, Transform parent)
    {
        var row = new RepeatedRow();
        Values.Fill(row, repeat, parent.Object, "repeat");
        if (row.count is < 1 or > LongestRow)
        {
            Report(repeat.Line, parent.Object, $"`repeat.count` expects 1 to {LongestRow}, not {row.count}");
            return;
        }

        for (int i = 0; i < row.count && HasRoom(repeat, parent); i++)
        {
            SceneObject made = BuildOne(node, parent);
            made.Name += $" {i + 1}";
            row.Place(made.Transform, i);
        }
    }
}
