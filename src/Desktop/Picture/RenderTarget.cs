/*
 * Owns a framebuffer with a colour texture and a depth buffer, all of one fixed size; another size
 * needs a new instance. Begin leaves it bound, so the caller has to unbind it, while Read binds
 * and unbinds by itself.
 */
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>A texture that cameras draw into. Its rows run from the top, as in every other texture.</summary>
internal sealed unsafe class RenderTarget : IDisposable
{
    private readonly uint id;
    private readonly uint depth;

    public RenderTarget(int width, int height)
    {
        Width = width;
        Height = height;
        // Only one level is made, and linear filters need no smaller ones; they also smooth the
        // picture where it is shown in another size.
        TextureId = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.EnableTexture(TextureId);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMinFilter, OpenGl.Linear);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMagFilter, OpenGl.Linear);
        Rlgl.DisableTexture();
        depth = Rlgl.LoadTextureDepth(width, height, true);
        id = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(id, TextureId, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(id, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.DisableFramebuffer();
    }

    public int Width { get; }

    public int Height { get; }

    public uint TextureId { get; }

    public void Begin() => Rlgl.EnableFramebuffer(id);

    /// <summary>
    /// Copies three bytes a pixel in OpenGL's order, lowest row first. That is the top row of a
    /// picture drawn upside down.
    /// </summary>
    public Picture Read()
    {
        byte[] pixels = new byte[Width * Height * 3];
        Begin();
        OpenGl.ReadRgb(Width, Height, pixels);
        Rlgl.DisableFramebuffer();
        return new Picture(Width, Height, pixels);
    }

    public void Dispose()
    {
        // The library removes the attached depth buffer along with it.
        Rlgl.UnloadFramebuffer(id);
        Rlgl.UnloadTexture(TextureId);
    }
}
