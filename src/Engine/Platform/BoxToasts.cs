using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Toasts drawn by the game itself, for platforms that have none of their own. A new one takes the place of the last.</summary>
internal sealed class BoxToasts(Scene scene) : IToasts
{
    private const double ShortSeconds = 2.0;
    private const double LongSeconds = 3.5;

    /// <summary>From the corner that games leave free: they write along the other edges, and play in the middle.</summary>
    private static readonly Vector2 Margin = new(20f, 66f);

    /// <summary>Where people play with fingers, buttons stand there, and the toast below them.</summary>
    private static readonly Vector2 TouchMargin = new(20f, 276f);

    private SceneObject? sheet;

    public void Show(string text, bool isLong)
    {
        scene.Destroy(sheet);
        SceneObject shown = sheet = OverlaySheet.Create(scene, "Toast", BoxAdverts.DrawOrder + 2);
        SceneObject box = OverlaySheet.AddBox(shown, text, element =>
        {
            element.Anchor = Anchor.TopRight;
            element.Offset = scene.Options.IsTouchPlatform ? -TouchMargin : -Margin;
        });
        box.Add<LayoutList>(list => list.Padding = new Vector2(18f, 10f));
        Countdown.Start(scene, isLong ? LongSeconds : ShortSeconds, () => shown.Destroy());
    }
}
