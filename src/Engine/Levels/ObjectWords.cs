namespace Tarnwick.Engine;

/// <summary>All that an object's description can say besides its components.</summary>
internal static class ObjectWords
{
    public static readonly IReadOnlyDictionary<string, ObjectWord> All = new Dictionary<string, ObjectWord>
    {
        ["$schema"] = new("Tells an editor which names are known."),
        ["name"] = new("How others refer to the object. Left out, it is that of the template.", SetName),
        ["template"] = new("Starts from a copy of this template, which the other values then change."),
        ["model"] = new("Builds the parts of this model below the object."),
        ["repeat"] = new("A row of equal objects."),
        ["tag"] = new("What the object is to others.", SetTag),
        ["layer"] = new("What sees and touches the object; by name or number.", static (builder, target, value) =>
            target.Layer = builder.Values.Layer(value, target) ?? target.Layer),
        ["active"] = new("False hides the object and all below it.", static (builder, target, value) =>
            target.SetActive(builder.Expect(value, DataKind.Flag, target, "true or false") ? value.Flag : target.IsActiveSelf)),
        ["keepBetweenLevels"] = new("The object survives when another level is loaded.", static (builder, target, value) =>
            target.KeepBetweenLevels = builder.Expect(value, DataKind.Flag, target, "true or false") && value.Flag),
        ["position"] = new("Metres from the parent: x right, y up, z forward.", static (builder, target, value) =>
            target.Transform.LocalPosition = builder.Values.Vector(value, target, "position") ?? default),
        ["stand"] = new("Like position, but for the underside: a solid stands there, however high it is.", static (builder, target, value) =>
        {
            target.Transform.LocalPosition = builder.Values.Vector(value, target, "stand") ?? default;
            builder.LiftLater(target);
        }),
        ["rotation"] = new("Degrees against the parent, or one number to turn about the upright axis.", static (builder, target, value) =>
            target.Transform.LocalRotation = builder.Values.Turn(value, target, "rotation") ?? default),
        ["scale"] = new("A factor for each axis, or one for all.", static (builder, target, value) =>
            target.Transform.LocalScale = builder.Values.Scale(value, target, "scale") ?? default),
        [SolidWord.Word] = new("A simple shape to see and to touch.", SolidWord.Apply),
        ["children"] = new("Objects that move with this one.", AddChildren),
        ["inside"] = new("Changes to what the template contains, by path; null leaves an object out.", ChangeInside),
    };

    private static void SetName(ObjectBuilder builder, SceneObject target, DataNode name)
    {
        if (!builder.Expect(name, DataKind.Text, target, "the name as a text"))
        {
            return;
        }

        target.Name = name.Text;
        if (name.Text.Length == 0 || name.Text.Contains('/') || name.Text == ".")
        {
            builder.Report(name.Line, target, $"a name can't be \"{name.Text}\", since paths are made of names and `/`");
        }
    }

    private static void SetTag(ObjectBuilder builder, SceneObject target, DataNode tag)
    {
        if (!builder.Expect(tag, DataKind.Text, target, "a tag as a text"))
        {
            return;
        }

        target.Tag = tag.Text;
        IReadOnlyList<string> known = target.Scene.Project.Tags;
        if (!known.Contains(tag.Text))
        {
            builder.Report(tag.Line, target, $"content/project.json lists no tag `{tag.Text}`{Nearest.Hint(tag.Text, known)}");
        }
    }

    private static void AddChildren(ObjectBuilder builder, SceneObject target, DataNode children)
    {
        if (builder.Expect(children, DataKind.List, target, "a list of objects"))
        {
            children.Items.ForEach(child => builder.Build(child, target.Transform));
        }
    }

    private static void ChangeInside(ObjectBuilder builder, SceneObject target, DataNode changes)
    {
        builder.Expect(changes, DataKind.Record, target, "paths with their changes in braces");
        foreach ((string path, int line, DataNode change) in changes.Members)
        {
            if (target.Find(path) is not { } inner)
            {
                builder.Report(line, target, $"no object `{path}` inside{Nearest.Hint(path, ReferenceFinder.PathsBelow(target.Transform))}");
            }
            else if (change.Kind == DataKind.Nothing)
            {
                target.Scene.DestroyNow(inner);
            }
            else if (builder.Expect(change, DataKind.Record, inner, "its changes in braces, or null to leave the object out"))
            {
                foreach (DataMember member in change.Members.Where(static member => member.Name is "template" or "model" or "repeat"))
                {
                    builder.Report(member.Line, inner, $"`{member.Name}` can't change what a template contains already");
                }

                builder.Apply(inner, change);
            }
        }
    }
}
