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
        right.OrNull()?.Enabled = area.X + area.Width < Scene.Screen.Width - 1f
            && isParted(new Vector2(area.X + area.Width, area.Centre.Y));
        bottom.OrNull()?.Enabled = area.Y > 1f && isParted(new Vector2(area.Centre.X, area.Y));
    }

    /// <summary>Not while one picture covers both sides of this place: a moment that all watch together.</summary>
    private bool isParted(Vector2 place)
    {
        Camera? one = Scene.Rendering.CameraAt(place - Vector2.One, Scene.Screen.Size);
        return one == null || one != Scene.Rendering.CameraAt(place + Vector2.One, Scene.Screen.Size);
    }
}
