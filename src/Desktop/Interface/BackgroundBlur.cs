using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>
/// Makes a soft copy of what has been drawn so far: halved again and again, then drawn back up, each smaller picture over the next larger
/// one.
/// </summary>
internal sealed partial class BackgroundBlur : IDisposable
{
    private const int MostHalvings = 5;
    private const int ColourPixels = 0x4000;

    /// <summary>The first is half as wide and high as the screen, each further one half as large as the one before.</summary>
    private readonly RenderTexture2D[] levels = new RenderTexture2D[MostHalvings];

    /// <summary>
    /// The softened picture, stretched over the whole screen, its rows from bottom to top. How much of it counts is
    /// <paramref name="share"/>.
    /// </summary>
    /// <param name="size">0 is sharp; 4 leaves only colours and large shapes.</param>
    public uint Take(int width, int height, float size, out float share)
    {
        float halvings = Math.Clamp(MathF.Log2(1f + (size * 4f)), 0f, MostHalvings);
        int last = (int)MathF.Ceiling(halvings) - 1;
        share = MathF.Min(halvings, 1f);
        Prepare(width, height);
        Rlgl.DrawRenderBatchActive();
        uint screen = Rlgl.GetActiveFramebuffer();
        CopyScreen(screen, width, height);
        for (int level = 1; level <= last; level++)
        {
            Draw(levels[level - 1], levels[level], 1f);
        }

        for (int level = last; level > 0; level--)
        {
            Draw(levels[level], levels[level - 1], MathF.Min(halvings - level, 1f));
        }

        Rlgl.EnableFramebuffer(screen);
        return levels[0].Texture.Id;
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
        if (levels[0].Texture.Width == Math.Max(1, width / 2) && levels[0].Texture.Height == Math.Max(1, height / 2))
        {
            return;
        }

        Dispose();
        for (int level = 0; level < levels.Length; level++)
        {
            levels[level] = Raylib.LoadRenderTexture(Math.Max(1, width >> (level + 1)), Math.Max(1, height >> (level + 1)));
            Raylib.SetTextureFilter(levels[level].Texture, TextureFilter.Bilinear);
            Raylib.SetTextureWrap(levels[level].Texture, TextureWrap.Clamp);
        }
    }

    private void CopyScreen(uint screen, int width, int height)
    {
        const uint ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;
        Rlgl.BindFramebuffer(ReadTarget, screen);
        Rlgl.BindFramebuffer(DrawTarget, levels[0].Id);
        Blit(0, 0, width, height, 0, 0, levels[0].Texture.Width, levels[0].Texture.Height, ColourPixels);

        // Transparent widgets leave holes in the screen's alpha, through which the sharp picture would show.
        Rlgl.EnableFramebuffer(levels[0].Id);
        Rlgl.ColorMask(false, false, false, true);
        Rlgl.ClearColor(0, 0, 0, byte.MaxValue);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
    }

    private static void Draw(RenderTexture2D from, RenderTexture2D to, float alpha)
    {
        Raylib.BeginTextureMode(to);

        // The pictures stay opaque whatever is mixed into them.
        Rlgl.ColorMask(true, true, true, alpha >= 1f);
        Raylib.DrawTexturePro(
            from.Texture, new Rectangle(0f, 0f, from.Texture.Width, -from.Texture.Height),
            new Rectangle(0f, 0f, to.Texture.Width, to.Texture.Height),
            Vector2.Zero, 0f, Raylib.Fade(Color.White, alpha));
        Rlgl.DrawRenderBatchActive();
        Rlgl.ColorMask(true, true, true, true);
        Raylib.EndTextureMode();
    }
}
