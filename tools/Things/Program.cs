using Tarnwick.Things;

// Things CONTENT    writes the models of all things into a content folder, and the icons that its templates name
if (args is not [var content])
{
    Console.Error.WriteLine("Things CONTENT");
    return 2;
}

string models = Directory.CreateDirectory(Path.Combine(content, "models")).FullName;
string templates = string.Concat(
    Directory.EnumerateFiles(Path.Combine(content, "templates"), "*.json", SearchOption.AllDirectories).Select(File.ReadAllText));
string icons = Directory.CreateDirectory(Path.Combine(content, "pictures")).FullName;
foreach (Thing thing in (IEnumerable<Thing>)[.. Weapons.All(),
    .. Attachments.All(), .. Supplies.All(), .. Furniture.All(), .. Vehicles.All()])
{
    ThingFile.Write(thing, Path.Combine(models, $"{thing.Name}.glb"));
    string icon = $"icon-{thing.Name}";
    if (templates.Contains($"\"{icon}\"", StringComparison.Ordinal))
    {
        File.WriteAllBytes(Path.Combine(icons, $"{icon}.png"), Icon.Draw(thing, 128));
    }
}

return 0;
