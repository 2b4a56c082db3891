using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Tells for a while what to try in a room: the first comment of its file.</summary>
internal static class RoomHint
{
    private const float Seconds = 12f;
    private const int MostLetters = 170;

    /// <summary>Menus lie in front of it.</summary>
    private const int DrawOrder = -10;

    public static void Show(Scene scene, string level)
    {
        string content = scene.Options.ContentFolder;
        if (ContentFiles.Find(content, "levels", level) is not { } path || !path.Contains("/rooms/", StringComparison.Ordinal)
            || Read(Path.Combine(content, path)) is not { Length: > 0 } words)
        {
            return;
        }

        ScreenNote.Show(scene, "Room", words, Seconds, DrawOrder).Add<RoomHintEnd>();
    }

    /// <summary>As many whole sentences as one can read in passing.</summary>
    private static string Read(string file)
    {
        string comment = string.Join(' ', File.ReadLines(file)
            .TakeWhile(static line => line.StartsWith("//", StringComparison.Ordinal)).Select(static line => line.TrimStart('/', ' ')));
        int end = comment.Length <= MostLetters ? comment.Length : comment.LastIndexOf(". ", MostLetters, StringComparison.Ordinal) + 1;
        return comment[..(end > 0 ? end : comment.Length)];
    }
}
