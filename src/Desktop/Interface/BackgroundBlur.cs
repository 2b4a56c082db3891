using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>
/// Makes a soft copy of what has been drawn so far: halved again and again, then drawn back up, each smaller picture over the next larger one.
/// </summary>
internal sealed partial class BackgroundBlur : IDisposable
{
    private const int MostHalvings = 5;
    private const int ColourPixels = 0x4000;

    private readonly RenderTexture2D[] levels = new RenderTexture2D[MostHalvings + 1];

    /// <summary>The softened picture: as wide as the screen, its rows from bottom to top. How much of it counts is <paramref name="share"/>.</summary>
    /// <param name="size">0 is sharp; 4 leaves only colours and large shapes.</param>
    public uint Take(int width, int height, float size, out float share)
    {
        float halvings = MathF.Min(MathF.Log2(1f + (size * 4f)), MostHalvings);
        int count = (int)MathF.Ceiling(halvings);
        share = MathF.Min(halvings, 1f);
        Prepare(width, height);
        Rlgl.DrawRenderBatchActive();
        uint screen = Rlgl.GetActiveFramebuffer();
        CopyScreen(screen, width, height);
        for (int level = 1; level <= count; level++)
        {
            Draw(levels[level - 1], levels[level], 1f);
        }

        for (int level = count; level > 1; level--)
        {
            Draw(levels[level], levels[level - 1], MathF.Min(halvings - level + 1f, 1f));
        }

        if (screen != 0)
        {
            Rlgl.EnableFramebuffer(screen);
        }

        return levels[1].Texture.Id;
    }

    public void Dispose()
    {
        foreach (RenderTexture2D level in levels)
        {
            if (level.Id != 0)
            {
                Raylib.UnloadRenderTexture(level);
            }
        }
    }

    // The wrapper of the library declares this one without its arguments.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(
        int fromX, int fromY, int fromRight, int fromTop, int toX, int toY, int toRight, int toTop, int mask);

    private void Prepare(int width, int height)
    {
        if (levels[0].Texture.Width == width && levels[0].Texture.Height == height)
        {
            return;
        }

        Dispose();
        for (int level = 0; level < levels.Length; level++)
        {
            levels[level] = Raylib.LoadRenderTexture(Math.Max(1, width >> level), Math.Max(1, height >> level));
            Raylib.SetTextureFilter(levels[level].Texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(levels[level].Texture, TextureWrap.Clamp);
        }
    }

    private void CopyScreen(uint screen, int width, int height)
    {
        const uint ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;
        Rlgl.BindFramebuffer(ReadTarget, screen);
        Rlgl.BindFramebuffer(DrawTarget, levels[0].Id);
        Blit(0, 0, width, height, 0, 0, width, height, ColourPixels);
        Rlgl.EnableFramebuffer(screen);

        // Transparent widgets leave holes in the screen's alpha, through which the sharp picture would show.
        Raylib.BeginTextureMode(levels[0]);
        Rlgl.ColorMask(false, false, false, true);
        Raylib.DrawRectangle(0, 0, width, height, Color.White);
        Rlgl.DrawRenderBatchActive();
        Rlgl.ColorMask(true, true, true, true);
        Raylib.EndTextureMode();
    }

    private static void Draw(RenderTexture2D from, RenderTexture2D to, float alpha)
    {
        Raylib.BeginTextureMode(to);

        // The pictures stay opaque whatever is mixed into them.
        Rlgl.ColorMask(true, true, true, alpha >= 1f);
        Raylib.DrawTexturePro(
            from.Texture, new Rectangle(0f, 0f, from.Texture.Width, -from.Texture.Height), new Rectangle(0f, 0f, to.Texture.Width, to.Texture.Height),
            Vector2.Zero, 0f, Raylib.Fade(Color.White, alpha));
        Rlgl.DrawRenderBatchActive();
        Rlgl.ColorMask(true, true, true, true);
        Raylib.EndTextureMode();
    }
}
