using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Words for the maker of a level, at the top of the picture. They go by themselves, or once somebody plays on.</summary>
internal static class ScreenNote
{
    private const float Width = 740f;

    /// <summary>Beside the buttons of a touch screen.</summary>
    private const float NarrowWidth = 540f;

    public static SceneObject Show(Scene scene, string name, string words, float seconds, int drawOrder)
    {
        SceneObject sheet = OverlaySheet.Create(scene, name, drawOrder);
        sheet.Add<PassingNote>(note => note.Seconds = seconds);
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
        return sheet;
    }
}
