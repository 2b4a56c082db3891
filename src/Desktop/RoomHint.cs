using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Tells for a while what to try in a room: the first comment of its file.</summary>
internal static class RoomHint
{
    private const float Seconds = 12f;
    private const int MostLetters = 170;

    /// <summary>Menus lie in front of it.</summary>
    private const int DrawOrder = -10;
    private const float Width = 740f;

    /// <summary>Beside the buttons of a touch screen.</summary>
    private const float NarrowWidth = 540f;

    public static void Show(Scene scene, string level)
    {
        string content = scene.Options.ContentFolder;
        if (ContentFiles.Find(content, "levels", level) is not { } path || !path.Contains("/rooms/", StringComparison.Ordinal)
            || Read(Path.Combine(content, path)) is not { Length: > 0 } words)
        {
            return;
        }

        SceneObject sheet = OverlaySheet.Create(scene, "Room", DrawOrder);
        sheet.Add<PassingNote>(note => note.Seconds = Seconds);
        sheet.Add<RoomHintEnd>();
        SceneObject box = scene.Create("Box", sheet.Transform);
        box.Add<Element>(element =>
        {
            element.Anchor = Anchor.Top;
            element.Offset = new Vector2(0f, -64f);
            element.Size = new Vector2(scene.Options.IsTouchPlatform ? NarrowWidth : Width, -1f);
        });
        box.Add<Image>(image =>
        {
            image.Colour = OverlaySheet.Shade;
            image.Corner = 8f;
            image.IsHitTarget = false;
        });
        box.Add<LayoutList>(list => list.Padding = new Vector2(20f, 14f));
        scene.Create("Words", box.Transform).Add<Text>(text =>
        {
            text.Value = words;
            text.IsHitTarget = false;
        });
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
