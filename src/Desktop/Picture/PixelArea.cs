using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>A part of the picture in whole pixels from its lower left corner.</summary>
internal readonly record struct PixelArea(int X, int Y, int Width, int Height);

internal static class PixelAreas
{
    /// <summary>The pixels of a viewport. Neighbours share an edge and never overlap.</summary>
    public static PixelArea In(this Rectangle viewport, int width, int height)
    {
        int left = (int)MathF.Round(viewport.X * width), bottom = (int)MathF.Round(viewport.Y * height);
        int right = (int)MathF.Round((viewport.X + viewport.Width) * width);
        int top = (int)MathF.Round((viewport.Y + viewport.Height) * height);
        return new PixelArea(left, bottom, right - left, top - bottom);
    }
}
