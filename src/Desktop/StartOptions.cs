using System.Globalization;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>What was asked for on the command line.</summary>
internal sealed class StartOptions
{
    public const string Usage = """
        ./play                        the first level
        ./play --level NAME           another level or room; starts anew when you save a file of it
               --content FOLDER       a game of your own: levels, models and all else from another folder, with saved games of its own
               --size WIDTHxHEIGHT    the window's size
               --picture FILE         save a PNG picture of the window and quit,
               --after SECONDS        this long after the level has faded in (1)
               --touch                play with fingers; the mouse is one
               --statistics           print frames a second and draw calls
               --ways                 show where others can walk
        ./play --check                look for mistakes in all levels and templates
        ./play --components           write docs/components.md: what a level can set and call on each component
        ./play --build-player FILE    make a player of another humanoid model (.glb)
               --bones "Head=NODE, Chest=NODE"  where the names of its nodes don't tell
        ./play --draw-map LEVEL       draw the level's map from its ground and walls, and write it into the level
                                      all three also with --content FOLDER

        F11 fills the screen with the game and back.
        """;

    public string? Level { get; private set; }

    /// <summary>The game's own content, unless another folder was named.</summary>
    public string Content { get; private set; } = ContentFiles.FindFolder();

    /// <summary>Null for the usual size, or as much of it as the screen has room for.</summary>
    public (int Width, int Height)? Size { get; private set; }

    public string? Picture { get; private set; }

    public double After { get; private set; } = 1.0;

    public bool Statistics { get; private set; }

    /// <summary>Draws the navigation mesh over the level.</summary>
    public bool Ways { get; private set; }

    /// <summary>The game takes the screen for one that is touched.</summary>
    public bool Touch { get; private set; }

    public bool Help { get; private set; }

    /// <summary>Looks for mistakes instead of playing.</summary>
    public bool Check { get; private set; }

    /// <summary>Writes the page that lists what components offer.</summary>
    public bool Components { get; private set; }

    /// <summary>The model to make a player of, instead of playing.</summary>
    public string? ModelToBuild { get; private set; }

    /// <summary>Which nodes of it are which bones.</summary>
    public string Bones { get; private set; } = "";

    /// <summary>The level to draw a map of, instead of playing.</summary>
    public string? LevelToDraw { get; private set; }

    /// <summary>Null, with the mistake told on the console, when the arguments make no sense.</summary>
    public static StartOptions? Parse(string[] arguments)
    {
        var options = new StartOptions();
        for (int i = 0; i < arguments.Length; i++)
        {
            string name = arguments[i];
            string? value = i + 1 < arguments.Length ? arguments[i + 1] : null;
            if (options.TrySwitch(name))
            {
                continue;
            }

            if (value == null || !options.TrySet(name, value))
            {
                Console.Error.WriteLine(
                    name != "--content" ? $"`{name}{(value == null ? "" : $" {value}")}` is not understood.\n{Usage}"
                    : value == null ? "`--content` needs the folder of a game: ./play --content FOLDER"
                    : $"{Path.GetFullPath(value)} is no content folder: it has no folder \"levels\".");
                return null;
            }

            i++;
        }

        return options;
    }

    private bool TrySwitch(string name)
    {
        Statistics |= name == "--statistics";
        Touch |= name == "--touch";
        Ways |= name == "--ways";
        Check |= name == "--check";
        Help |= name == "--help";
        Components |= name == "--components";
        return name is "--statistics" or "--touch" or "--ways" or "--check" or "--help" or "--components";
    }

    private bool TrySet(string name, string value)
    {
        switch (name)
        {
            case "--level":
                Level = value;
                return true;
            case "--content":
                Content = Path.TrimEndingDirectorySeparator(Path.GetFullPath(value));
                return Directory.Exists(Path.Combine(value, "levels"));
            case "--build-player":
                ModelToBuild = value;
                return true;
            case "--bones":
                Bones = value;
                return true;
            case "--draw-map":
                LevelToDraw = value;
                return true;
            case "--picture":
                Picture = value;
                return true;
            case "--after":
                After = double.TryParse(value, CultureInfo.InvariantCulture, out double seconds) ? seconds : -1.0;
                return After >= 0.0;
            case "--size" when value.Split('x') is [var width, var height]
                && int.TryParse(width, out int w) && int.TryParse(height, out int h)
                && w is >= 160 and <= 16384 && h is >= 120 and <= 16384:
                Size = (w, h);
                return true;
            default:
                return false;
        }
    }
}
