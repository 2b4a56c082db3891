using Tarnwick.Things;

// Things CONTENT    writes the models of all things and their icons into a content folder
if (args is not [var content])
{
    Console.Error.WriteLine("Things CONTENT");
    return 2;
}

string models = Directory.CreateDirectory(Path.Combine(content, "models")).FullName;
string icons = Directory.CreateDirectory(Path.Combine(content, "pictures")).FullName;
foreach (Thing thing in (IEnumerable<Thing>)[.. Weapons.All(), .. Attachments.All(), .. Supplies.All(), .. Furniture.All(), .. Vehicles.All()])
{
    ThingFile.Write(thing, Path.Combine(models, $"{thing.Name}.glb"));
    File.WriteAllBytes(Path.Combine(icons, $"icon-{thing.Name}.png"), Icon.Draw(thing, 128));
}

return 0;
