namespace Tarnwick.Engine;

/// <summary>On a camera: what it has drawn goes to the screen through a material.</summary>
public class ImageEffect : Component
{
    /// <summary>The material's shader finds the picture as "_MainTex".</summary>
    public Material? Material { get; set; }

    /// <summary>Called once a frame when the picture is finished: the time to set the material's values.</summary>
    protected internal virtual void OnPicture(Material material) { }
}
