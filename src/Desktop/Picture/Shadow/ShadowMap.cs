/*
 * Keeps a depth texture together with a framebuffer that draws into it. Drawing goes between Begin
 * and End, and Bind then offers the texture to a shader. Clear and Copy switch framebuffers
 * themselves and leave none bound, so they must not be called between Begin and End.
 */
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>Depths as seen from the sun. Reading it answers, softly, how much of a place is lit.</summary>
internal sealed class ShadowMap : IDisposable
{
    private readonly uint texture;
    private readonly uint target;

    public ShadowMap(int width, int height)
    {
        texture = Rlgl.LoadTextureDepth(width, height, false);
        Rlgl.EnableTexture(texture);
        OpenGl.AllocateDepths(width, height);
        // A read now compares a reference depth with the texels instead of returning their depth.
        // With linear filtering the results are typically blended: three lit neighbours out of
        // four, equally weighted, give 0.75.
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureCompareMode, OpenGl.CompareRefToTexture);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMinFilter, OpenGl.Linear);
        OpenGl.TexParameter(OpenGl.Texture2D, OpenGl.TextureMagFilter, OpenGl.Linear);
        Rlgl.DisableTexture();
        target = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(target, texture, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Clear(new PixelArea(0, 0, width, height));
    }

    /// <summary>From here on everything is drawn into a part of the map.</summary>
    public void Begin(in PixelArea area)
    {
        Rlgl.EnableFramebuffer(target);
        Rlgl.Viewport(area.X, area.Y, area.Width, area.Height);
        OpenGl.Enable(OpenGl.PolygonOffsetFill);
        // Pushes the drawn depths back, more so on slopes, so that a surface doesn't shade itself.
        OpenGl.PolygonOffset(2.5f, 2f);
    }

    public static void End()
    {
        // Left on, it would shift later drawing too. The viewport stays as Begin set it.
        OpenGl.Disable(OpenGl.PolygonOffsetFill);
        Rlgl.DisableFramebuffer();
    }

    public void Clear(in PixelArea area)
    {
        Rlgl.EnableFramebuffer(target);
        Rlgl.EnableScissorTest();
        // Clearing ignores the viewport; only the scissor keeps the rest of the map intact.
        Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
        OpenGl.Clear(OpenGl.DepthBuffer);
        Rlgl.DisableScissorTest();
        Rlgl.DisableFramebuffer();
    }

    /// <summary>Takes over a part of another map, at the same place.</summary>
    public void Copy(ShadowMap other, in PixelArea area)
    {
        Rlgl.EnableFramebuffer(other.target);
        Rlgl.EnableTexture(texture);
        // Reads from the bound framebuffer, the other map's, and writes to the bound texture, this
        // map's.
        OpenGl.CopyToTexture(OpenGl.Texture2D, 0, area.X, area.Y, area.X, area.Y, area.Width, area.Height);
        Rlgl.DisableFramebuffer();
    }

    public void Bind(int slot)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(target);
        Rlgl.UnloadTexture(texture);
    }
}
