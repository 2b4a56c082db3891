namespace Tarnwick.Engine;

/// <summary>
/// Makes the objects of one data file below a hidden place, where no callback runs. First all objects and components are made,
/// then their fields are filled, so that every reference finds its object. Mistakes are reported, and building goes on to find the next.
/// </summary>
internal sealed class ObjectBuilder(Scene scene, DataFile file, Transform top)
{
    private const int LongestRow = 1000;

    private readonly List<(Component Component, DataNode Values)> toFill = [];

    /// <summary>Makes all objects of a level.</summary>
    public void BuildLevel(DataNode root)
    {
        Expect(root, DataKind.Record, top.Object, "a level in braces");
        if (root.Find("templates") is { } templates && Expect(templates, DataKind.Record, top.Object, "names with their objects in braces"))
        {
            templates.Members.ForEach(BuildTemplate);
        }

        foreach ((string key, int line, DataNode value) in root.Members)
        {
            if (key == "objects" && Expect(value, DataKind.List, top.Object, "a list of objects"))
            {
                value.Items.ForEach(item => Build(item, top));
            }
            else if (key is not ("objects" or "templates" or "$schema"))
            {
                file.Report(line, "", $"a level has no `{key}`, only `objects` and `templates`");
            }
        }
    }

    /// <summary>A template that only this level has; it may be made from those above it.</summary>
    private void BuildTemplate(DataMember template)
    {
        var holder = new SceneObject(scene, "Templates");
        holder.Transform.SetParent(file.TemplateHolder(scene).Transform, keepPose: false);
        var builder = new ObjectBuilder(scene, file, holder.Transform);
        builder.Build(template.Value, holder.Transform);
        builder.Fill();
        if (holder.Transform.ChildCount == 1)
        {
            SceneObject made = holder.Transform.Child(0).Object;
            made.Name = template.Value.Find("name")?.Text ?? template.Name;
            file.Templates[template.Name] = made;
        }
    }

    /// <summary>Makes an object, or a row of them, from its description.</summary>
    public void Build(DataNode node, Transform parent)
    {
        if (!Expect(node, DataKind.Record, parent.Object, "an object in braces"))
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
        var values = new ValueReader(scene, file, top);
        foreach ((Component component, DataNode node) in toFill)
        {
            values.Fill(component, node);
        }

        toFill.Clear();
    }

    private SceneObject BuildOne(DataNode node, Transform parent)
    {
        SceneObject? made = null;
        if (node.Find("template") is { } template && Expect(template, DataKind.Text, parent.Object, "the name of a template"))
        {
            if (scene.Templates.Load(template.Text, file, template.Line, PlaceOf(parent.Object)) is { } found)
            {
                made = scene.CopyTree(found, parent);
            }
        }

        if (made == null)
        {
            made = new SceneObject(scene, "Object");
            made.Transform.SetParent(parent, keepPose: false);
        }

        if (node.Find("model") is { } model && Expect(model, DataKind.Text, made, "the name of a model"))
        {
            BuildModel(made, model);
        }

        if (node.Find("name") is { Kind: DataKind.Text } name)
        {
            made.Name = name.Text;
        }

        Apply(made, node);
        return made;
    }

    private void BuildModel(SceneObject target, DataNode name)
    {
        if (Model.Find(scene, name.Text) is { } model)
        {
            model.Build(target);
        }
        else
        {
            file.Report(name.Line, PlaceOf(target), $"no model `{name.Text}`{Nearest.Hint(name.Text, Model.Names(scene))}");
        }
    }

    /// <summary>Changes an object as its description says; what the description leaves out stays.</summary>
    private void Apply(SceneObject target, DataNode body)
    {
        var values = new ValueReader(scene, file, top);
        foreach ((string key, int line, DataNode value) in body.Members)
        {
            using SceneLog.ErrorScope _ = scene.Log.ReadErrors(text =>
                file.Report(line, PlaceOf(target), $"`{key}`: {ValueReader.WithoutPath(text, target)}"));
            switch (key)
            {
                case "name" when Expect(value, DataKind.Text, target, "the name as a text"):
                    SetName(target, value);
                    break;
                case "tag" when Expect(value, DataKind.Text, target, "a tag as a text"):
                    SetTag(target, value);
                    break;
                case "layer" when values.Layer(value, target) is { } layer:
                    target.Layer = layer;
                    break;
                case "active" when Expect(value, DataKind.Flag, target, "true or false"):
                    target.SetActive(value.Flag);
                    break;
                case "keepBetweenLevels" when Expect(value, DataKind.Flag, target, "true or false"):
                    target.KeepBetweenLevels = value.Flag;
                    break;
                case "position" when values.Vector(value, target, key) is { } position:
                    target.Transform.LocalPosition = position;
                    break;
                case "rotation" when values.Turn(value, target, key) is { } rotation:
                    target.Transform.LocalRotation = rotation;
                    break;
                case "scale" when values.Scale(value, target, key) is { } scale:
                    target.Transform.LocalScale = scale;
                    break;
                case SolidWord.Word when Expect(value, DataKind.Record, target, "a shape and its size in braces"):
                    SolidWord.Apply(target, value, values);
                    break;
                case "children" when Expect(value, DataKind.List, target, "a list of objects"):
                    value.Items.ForEach(child => Build(child, target.Transform));
                    break;
                case "inside" when Expect(value, DataKind.Record, target, "paths with their changes in braces"):
                    ChangeInside(target, value);
                    break;
                case "template" or "model" or "repeat" or "$schema":
                case "name" or "tag" or "layer" or "active" or "keepBetweenLevels" or "position" or "rotation" or "scale":
                case SolidWord.Word or "children" or "inside":
                    break;
                default:
                    AddComponents(target, key, line, value);
                    break;
            }
        }
    }

    private void SetName(SceneObject target, DataNode name)
    {
        if (name.Text.Length == 0 || name.Text.Contains('/') || name.Text == ".")
        {
            file.Report(name.Line, PlaceOf(target), $"a name can't be \"{name.Text}\", since paths are made of names and `/`");
        }
        else
        {
            target.Name = name.Text;
        }
    }

    private void SetTag(SceneObject target, DataNode tag)
    {
        target.Tag = tag.Text;
        if (!scene.Project.Tags.Contains(tag.Text))
        {
            file.Report(tag.Line, PlaceOf(target), $"content/project.json lists no tag `{tag.Text}`{Nearest.Hint(tag.Text, scene.Project.Tags)}");
        }
    }

    private void ChangeInside(SceneObject target, DataNode changes)
    {
        foreach ((string path, int line, DataNode change) in changes.Members)
        {
            if (target.Find(path) is not { } inner)
            {
                IEnumerable<string> paths = ReferenceFinder.PathsBelow(target.Transform);
                file.Report(line, PlaceOf(target), $"no object `{path}` inside{Nearest.Hint(path, paths)}");
            }
            else if (change.Kind == DataKind.Nothing)
            {
                scene.DestroyNow(inner);
            }
            else if (Expect(change, DataKind.Record, inner, "its changes in braces, or null to leave the object out"))
            {
                Apply(inner, change);
            }
        }
    }

    private void AddComponents(SceneObject target, string className, int line, DataNode value)
    {
        Type[] types = [.. ComponentCatalogue.Find(className)];
        if (types.Length != 1)
        {
            file.Report(line, PlaceOf(target), types.Length > 1
                ? $"there are {types.Length} component classes called `{className}`"
                : $"an object has no `{className}`, nor is there a component of that name{Nearest.Hint(className, ObjectWords.All.Keys.Concat(ComponentCatalogue.Names))}");
            return;
        }

        List<Component> present = [.. target.Components.Where(component => component.GetType() == types[0])];
        if (value.Kind == DataKind.Nothing)
        {
            present.ForEach(scene.DestroyNow);
            return;
        }

        List<DataNode> bodies = value.Kind == DataKind.List ? value.Items : [value];
        for (int i = 0; i < bodies.Count; i++)
        {
            if (DataType.Of(types[0]).Main != null || Expect(bodies[i], DataKind.Record, target, $"the values of `{className}` in braces"))
            {
                toFill.Add((i < present.Count ? present[i] : target.Add(types[0]), bodies[i]));
            }
        }
    }

    private void Repeat(DataNode node, DataNode repeat, Transform parent)
    {
        var row = new RepeatedRow();
        new ValueReader(scene, file, top).Fill(row, repeat, parent.Object, "repeat");
        if (row.count is < 1 or > LongestRow)
        {
            file.Report(repeat.Line, PlaceOf(parent.Object), $"`repeat.count` expects 1 to {LongestRow}, not {row.count}");
            return;
        }

        for (int i = 0; i < row.count; i++)
        {
            SceneObject made = BuildOne(node, parent);
            made.Name += $" {i + 1}";
            row.Place(made.Transform, i);
        }
    }

    private bool Expect(DataNode node, DataKind kind, SceneObject place, string expected)
    {
        if (node.Kind != kind)
        {
            file.Report(node.Line, PlaceOf(place), $"expected {expected}, not {node.Describe()}");
        }

        return node.Kind == kind;
    }

    private string PlaceOf(SceneObject place) => ReferenceFinder.PathBelow(top, place);
}
