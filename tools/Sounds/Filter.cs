namespace Tarnwick.Sounds;

/// <summary>A filter of the second order whose pitch may move while it sounds.</summary>
internal sealed class Filter
{
    private float low;
    private float band;

    public static Func<float, float> Low(float hertz, float sharpness = 0.7f)
    {
        var filter = new Filter();
        return x => filter.Next(x, hertz, sharpness).Low;
    }

    public static Func<float, float> High(float hertz, float sharpness = 0.7f)
    {
        var filter = new Filter();
        return x => filter.Next(x, hertz, sharpness).High;
    }

    /// <summary>Passes what lies around a pitch, at full strength in its middle.</summary>
    public static Func<float, float> Band(float hertz, float sharpness)
    {
        var filter = new Filter();
        return x => filter.Next(x, hertz, sharpness).Band;
    }

    public (float Low, float Band, float High) Next(float input, float hertz, float sharpness = 0.7f)
    {
        // Solved for the end of the step, which stays stable at every pitch.
        float g = MathF.Tan(MathF.PI * MathF.Min(hertz, Wave.Rate * 0.45f) / Wave.Rate);
        float k = 1 / sharpness;
        float high = (input - ((g + k) * band) - low) / (1 + (g * (g + k)));
        float middle = (g * high) + band;
        float bottom = (g * middle) + low;
        band = (g * high) + middle;
        low = (g * middle) + bottom;
        return (bottom, middle * k, high);
    }
}
