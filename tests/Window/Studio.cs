using System.Diagnostics;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Lets the real game draw a small scene and gives the picture, 300 by 200, that its <see cref="photographer"/> took.</summary>
internal static class Studio
{
    /// <param name="objects">Level data. The camera stands in the middle and looks along z; where nothing is, all is green.</param>
    /// <param name="photographer">Values of the photographer.</param>
    public static Picture Photograph(string objects, string photographer = "{}")
    {
        Assert.Null(VirtualDisplay.FindMissing());
        using var display = new VirtualDisplay(300, 200);
        using var folder = new TemporaryFolder();
        Directory.CreateDirectory(Path.Combine(folder.Path, "levels"));
        File.WriteAllText(Path.Combine(folder.Path, "levels", "photo.json"), $$"""
            {
              "objects": [
                { "name": "Camera", "Camera": { "enabled": false, "background": "colour", "backgroundColour": "#00ff00" }, "photographer": {{photographer}} },
                {{objects}}
              ],
            }
            """);
        using Process game = Process.Start(new ProcessStartInfo(
            "dotnet", [Path.Combine(AppContext.BaseDirectory, "Tarnwick.Desktop.dll"), "--content", folder.Path, "--level", "photo"])
        {
            Environment = { ["DISPLAY"] = display.Name, [GameFolder.PathVariable] = folder.Path },
        })!;
        if (!game.WaitForExit(60_000))
        {
            game.Kill();
            Assert.Fail("No picture was taken.");
        }

        using FileStream file = File.OpenRead(folder.Find("photo.png"));
        return PngFile.Decode(file).Value!;
    }

    /// <summary>At a place in pixels from the lower left, each part 0..1.</summary>
    public static Vector3 ColourAt(this Picture picture, int x, int y)
    {
        int size = picture.HasAlpha ? 4 : 3, first = (((picture.Height - 1 - y) * picture.Width) + x) * size;
        return new Vector3(picture.Pixels[first], picture.Pixels[first + 1], picture.Pixels[first + 2]) / 255f;
    }
}
