using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Shows live what a camera sees, on the renderer or the raw image beside it. That camera then no longer draws on the screen. Several
/// screens may show one camera; while nobody sees any of them, it costs nothing.
/// </summary>
public sealed class CameraScreen : Component
{
    private Camera? served;

    /// <summary>Switch it off to save its work: the last picture stays.</summary>
    public Camera? Camera { get; set; }

    /// <summary>In pixels.</summary>
    [Within(1, 8192)] public int Width { get; set; } = 512;

    [Within(1, 8192)] public int Height { get; set; } = 288;

    /// <summary>Pictures a second, such as 10 for an old monitor; 0 shows one in each frame.</summary>
    public float Rate { get; set; }

    /// <summary>A player has it in view right now.</summary>
    public bool IsSeen
    {
        get
        {
            if (Get<RawImage>() is { IsRunning: true } image)
            {
                return image.Element.Canvas is { IsRunning: true } canvas
                    && (canvas.Mode != CanvasMode.World || Scene.Rendering.IsInView(BoundsOf(image.Element), canvas.Object.Layer));
            }

            return Get<Renderer>() is { IsRunning: true } renderer && Scene.Rendering.IsInView(renderer.Bounds, Object.Layer);
        }
    }

    protected internal override void OnStart()
    {
        if (Camera.OrNull() is not { } camera)
        {
            Scene.Log.Error($"{Object.Path}: `CameraScreen` needs a camera");
            Enabled = false;
            return;
        }

        served = camera;
        Texture picture = camera.Serve(Math.Max(1, Width), Math.Max(1, Height));
        if (Get<Renderer>() is { } renderer)
        {
            renderer.Material.Texture = picture;
        }

        if (Get<RawImage>() is { } image)
        {
            image.Texture = picture;
        }
    }

    protected internal override void OnAfterFrame()
    {
        if (served is { IsRunning: true } && IsSeen)
        {
            served.AskForPicture(Rate);
        }
    }

    protected internal override void OnDestroy()
    {
        if (served.IsAlive())
        {
            served.StopServing();
        }
    }

    private static Bounds BoundsOf(Element element)
    {
        Rectangle area = element.Area;
        return Bounds.Of(
        [
            element.Transform.ToWorldPoint(new Vector3(area.X, area.Y, 0f)),
            element.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y, 0f)),
            element.Transform.ToWorldPoint(new Vector3(area.X, area.Y + area.Height, 0f)),
            element.Transform.ToWorldPoint(new Vector3(area.X + area.Width, area.Y + area.Height, 0f)),
        ]);
    }
}
