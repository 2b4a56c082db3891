namespace Tarnwick.Engine;

/// <summary>Makes all that a level's file describes: its own templates, then its objects.</summary>
internal static class LevelBuilder
{
    /// <summary>The objects hang below <paramref name="top"/>, where no callback runs.</summary>
    public static void Build(Scene scene, DataFile file, Transform top)
    {
        var builder = new ObjectBuilder(scene, file, top);
        builder.Expect(file.Root, DataKind.Record, top.Object, "a level in braces");
        if (file.Root.Find("templates") is { } templates
            && builder.Expect(templates, DataKind.Record, top.Object, "names with their objects in braces"))
        {
            templates.Members.ForEach(template => BuildTemplate(scene, file, template));
        }

        foreach ((string key, int line, DataNode value) in file.Root.Members)
        {
            if (key == "objects" && builder.Expect(value, DataKind.List, top.Object, "a list of objects"))
            {
                value.Items.ForEach(item => builder.Build(item, top));
            }
            else if (key is not ("objects" or "templates" or "$schema"))
            {
                file.Report(line, "", $"a level has no `{key}`, only `objects` and `templates`");
            }
        }

        file.LateWires.ForEach(wire => wire.Connect(builder.Values));
        builder.Fill();
        if (scene.IsCheckingContent)
        {
            builder.CheckGaps();
        }
    }

    /// <summary>A template that only this level has; it may be made from those above it.</summary>
    private static void BuildTemplate(Scene scene, DataFile file, DataMember template)
    {
        var holder = new SceneObject(scene, template.Name);
        holder.Transform.SetParent(file.TemplateHolder(scene).Transform, keepPose: false);
        if (ObjectBuilder.BuildTemplate(scene, file, template.Value, holder.Transform) is { } made)
        {
            file.Templates[template.Name] = made;
        }
    }
}
