/*
 * Runs a table of painters, each a function from a place x, y to a colour, through Easel and
 * writes the results as PNG. The fixed rows come first, then those that Symbols.All and Signs.All
 * supply with their own names. A name becomes the file name, so it must be unique: a later row
 * would overwrite an earlier one.
 */
using Tarnwick.Engine;
using Tarnwick.Pictures;

// Pictures FOLDER: paints every surface of the game anew and writes it there. The same code gives the same files.
if (args is not [var folder])
{
    Console.Error.WriteLine("Pictures FOLDER");
    // 2 tells a calling script that the arguments were wrong, before anything is created.
    return 2;
}

Directory.CreateDirectory(folder);
(string Name, int Size, Func<float, float, Colour> Paint)[] pictures =
[
    ("floor", 512, Surfaces.Floor),
    ("concrete", 512, Surfaces.Concrete),
    ("planks", 256, Surfaces.Planks),
    ("stripes", 128, Surfaces.Stripes),
    ("grass", 512, Turf.Ground),
    ("soft-dot", 64, Surfaces.SoftDot),
    ("hexagon", 128, Surfaces.Hexagon),
    ("ray", 256, Surfaces.Ray),
    ("shaft", 128, Surfaces.Shaft),
    ("streak", 64, Surfaces.Streak),
    ("edge", 128, Surfaces.Edge),
    ("smoke", 64, Surfaces.Smoke),
    ("hole", 64, Traces.Hole),
    ("hole-wood", 64, Traces.WoodHole),
    ("hole-metal", 64, Traces.MetalHole),
    ("hole-earth", 64, Traces.EarthHole),
    ("hole-sand", 64, Traces.SandHole),
    ("hole-turf", 64, Traces.TurfHole),
    ("hole-cloth", 64, Traces.ClothHole),
    ("cracks", 128, Traces.Cracks),
    ("scorch", 128, Traces.Scorch),
    ("footprint", 64, Traces.Sole),
    ("ripple", 128, Traces.Ripple),
    ("wake", 128, Traces.Wake),
    ("icon", 128, Surfaces.Icon),
    ("clouds", 256, Surfaces.Clouds),
    .. Symbols.All.Select(static sign => (sign.Name, 64, sign.Paint)),
    .. Signs.All.Select(static sign => (sign.Name, 96, sign.Paint)),
];

foreach ((string name, int size, Func<float, float, Colour> paint) in pictures)
{
    // Replaces a file of the same name; others in the folder stay.
    File.WriteAllBytes(Path.Combine(folder, name + ".png"), Easel.Paint(size, paint).ToPng());
}

return 0;
