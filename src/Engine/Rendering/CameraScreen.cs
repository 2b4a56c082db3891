namespace Tarnwick.Engine;

/// <summary>Shows live what a camera sees, on the renderer or the raw image beside it. That camera then no longer draws on the screen.</summary>
public sealed class CameraScreen : Component
{
    /// <summary>Switch it off to save its work: the last picture stays.</summary>
    public Camera? Camera { get; set; }

    /// <summary>In pixels.</summary>
    public int Width { get; set; } = 512;

    public int Height { get; set; } = 288;

    protected internal override void OnStart()
    {
        if (Camera.OrNull() is not { } camera)
        {
            Scene.Log.Error($"{Object.Path}: `CameraScreen` needs a camera");
            Enabled = false;
            return;
        }

        var picture = new Texture(Math.Max(1, Width), Math.Max(1, Height)) { Name = $"view of {camera.Name}" };
        camera.Target = picture;
        if (Get<Renderer>() is { } renderer)
        {
            renderer.Material.Texture = picture;
        }

        if (Get<RawImage>() is { } image)
        {
            image.Texture = picture;
        }
    }
}
