/*
 * Holds the table that ties each word of an object's description to its explanation and, where
 * there is one, to the action that carries it out on a live object. An action gets the builder,
 * the object and the value. It has the builder check or convert the value, then writes to the
 * object. Children and changes inside a template go back to the builder, so descriptions nest as
 * deep as the data does.
 */
namespace Tarnwick.Engine;

/// <summary>All that an object's description can say besides its components.</summary>
internal static class ObjectWords
{
    /// <summary>
    /// Words without an action, such as `template` or `repeat`, decide how the object is made. When
    /// a value can't be read, `layer` and `active` keep what the object had, `keepBetweenLevels`
    /// becomes false and `position` the parent's origin. Entries are set by key, so a word entered
    /// twice would silently replace the first one.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, ObjectWord> All = new Dictionary<string, ObjectWord>
    {
        ["$schema"] = new("Tells an editor which names are known."),
        ["name"] = new("How others refer to the object. Left out, it is that of the template.", SetName),
        ["template"] = new("Starts from a copy of this template, which the other values then change."),
        ["model"] = new("Builds the parts of this model below the object."),
        ["repeat"] = new("A row of equal objects."),
        ["tag"] = new("What the object is to others.", SetTag),
        ["layer"] = new("What sees and touches the object; by name or number.", static (builder, item, value) =>
            item.Layer = builder.Values.Layer(value, item) ?? item.Layer),
        ["active"] = new("False hides the object and all below it.", static (builder, item, value) =>
            item.SetActive(builder.Expect(value, DataKind.Flag, item, "true or false") ? value.Flag : item.IsActiveSelf)),
        ["keepBetweenLevels"] = new("The object survives when another level is loaded.", static (builder, item, value) =>
            item.KeepBetweenLevels = builder.Expect(value, DataKind.Flag, item, "true or false") && value.Flag),
        ["position"] = new("Metres from the parent: x right, y up, z forward.", static (builder, item, value) =>
            item.Transform.LocalPosition = builder.Values.Vector(value, item, "position") ?? default),
        ["stand"] = new("Like position, but for the underside: a solid stands there, however high it is.", static (builder, item, value) =>
        {
            item.Transform.LocalPosition = builder.Values.Vector(value, item, "stand") ?? default;
            // Only the given point is set here; raising the object by its underside is left to the
            // builder.
            builder.LiftLater(item);
        }),
        ["rotation"] = new("Degrees against the parent, or one number to turn about the upright axis.", static (builder, item, value) =>
            item.Transform.LocalRotation = builder.Values.Turn(value, item, "rotation") ?? default),
        ["scale"] = new("A factor for each axis, or one for all.", static (builder, item, value) =>
            item.Transform.LocalScale = builder.Values.Scale(value, item, "scale") ?? default),
        [SolidWord.Word] = new("A simple shape to see and to touch.", SolidWord.Apply),
        ["children"] = new("Objects that move with this one.", AddChildren),
        ["inside"] = new("Changes to what the template contains, by path; null leaves an object out.", ChangeInside),
    };

    private static void SetName(ObjectBuilder builder, SceneObject item, DataNode name)
    {
        if (!builder.Expect(name, DataKind.Text, item, "the name as a text"))
        {
            return;
        }

        item.Name = name.Text;
        // A slash separates the steps of a path and "." means the object itself, so an object
        // named "a/b" would read as b below a. The name is set even when it is reported.
        if (name.Text.Length == 0 || name.Text.Contains('/') || name.Text == ".")
        {
            builder.Report(name.Line, item, $"a name can't be \"{name.Text}\", since paths are made of names and `/`");
        }
    }

    private static void SetTag(ObjectBuilder builder, SceneObject item, DataNode tag)
    {
        if (!builder.Expect(tag, DataKind.Text, item, "a tag as a text"))
        {
            return;
        }

        item.Tag = tag.Text;
        IReadOnlyList<string> known = item.Scene.Project.Tags;
        // An unknown tag stays on the object too; the report adds the nearest known tag as a hint.
        if (!known.Contains(tag.Text))
        {
            builder.Report(tag.Line, item, $"{item.Scene.Project.FileName} lists no tag `{tag.Text}`{Nearest.Hint(tag.Text, known)}");
        }
    }

    private static void AddChildren(ObjectBuilder builder, SceneObject item, DataNode children)
    {
        if (builder.Expect(children, DataKind.List, item, "a list of objects"))
        {
            // The object's own transform is handed on as the parent, so the children's places
            // count from it.
            children.Items.ForEach(child => builder.Build(child, item.Transform));
        }
    }

    private static void ChangeInside(ObjectBuilder builder, SceneObject item, DataNode changes)
    {
        builder.Expect(changes, DataKind.Record, item, "paths with their changes in braces");
        // Entries run one by one on the live tree: a path is looked up after earlier entries have
        // changed or removed objects.
        foreach ((string path, int line, DataNode change) in changes.Members)
        {
            if (item.Find(path) is not { } inner)
            {
                // The paths that do exist below the object go along, for a hint.
                builder.ReportMissing(line, item, $"no object `{path}` inside", path, ReferenceFinder.PathsBelow(item.Transform));
            }
            else if (change.Kind == DataKind.Nothing)
            {
                item.Scene.DestroyNow(inner);
            }
            else if (builder.Expect(change, DataKind.Record, inner, "its changes in braces, or null to leave the object out"))
            {
                // The inner object exists by now, so words that decide how one is made come too
                // late. They are reported at their own line, and the other changes are still
                // applied.
                foreach (DataMember member in change.Members.Where(static member => member.Name is "template" or "model" or "repeat"))
                {
                    builder.Report(member.Line, inner, $"`{member.Name}` can't change what a template contains already");
                }

                builder.Apply(inner, change);
            }
        }
    }
}
