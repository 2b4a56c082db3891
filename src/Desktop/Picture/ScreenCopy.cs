using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>A texture that takes over what the screen shows so far, for effects that read their surroundings.</summary>
internal sealed unsafe class ScreenCopy : IDisposable
{
    private uint id;
    private int width;
    private int height;

    /// <summary>The library's number of a texture with exactly this part of the screen, from its bottom row up.</summary>
    public uint Take(in PixelArea area)
    {
        if (id == 0 || width != area.Width || height != area.Height)
        {
            Dispose();
            (width, height) = (area.Width, area.Height);
            id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
            Rlgl.EnableTexture(id);
            OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMinFilter, OpenGl.Linear);
            OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMagFilter, OpenGl.Linear);
        }

        Rlgl.EnableTexture(id);
        OpenGl.CopyToTexture(OpenGl.Texture2D, 0, 0, 0, area.X, area.Y, area.Width, area.Height);
        return id;
    }

    public void Dispose()
    {
        if (id != 0)
        {
            Rlgl.UnloadTexture(id);
            id = 0;
        }
    }
}
