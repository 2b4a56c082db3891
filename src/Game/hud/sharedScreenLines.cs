namespace Tarnwick.Game;

/// <summary>Parts a player's picture from those of the others at the same screen.</summary>
public sealed class sharedScreenLines : Component
{
    public Image? right;
    public Image? bottom;

    private Canvas? canvas;

    protected override void OnStart() => canvas = Object.GetInParents<Canvas>();

    protected override void OnFrame()
    {
        Rectangle area = canvas.IsAlive() ? canvas.PixelArea : default;
        right.OrNull()?.Enabled = area.X + area.Width < Scene.Screen.Width - 1f;
        bottom.OrNull()?.Enabled = area.Y > 1f;
    }
}
