using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>Soft random hills that fit together at the picture's edges.</summary>
internal static class Noise
{
    /// <summary>0..1, with this many hills from edge to edge and finer ones on top.</summary>
    public static float Hills(float x, float y, int count, int layers, int seed = 0)
    {
        float sum = 0f, weight = 1f, weights = 0f;
        for (int i = 0; i < layers; i++)
        {
            sum += Layer(x * count, y * count, count, seed + (i * 71)) * weight;
            weights += weight;
            weight *= 0.5f;
            count *= 2;
        }

        return sum / weights;
    }

    /// <summary>A number 0..1 that belongs to two whole numbers.</summary>
    public static float At(int x, int y, int seed)
    {
        uint mixed = ((uint)x * 374761393u) + ((uint)y * 668265263u) + ((uint)seed * 2246822519u);
        mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
        mixed ^= mixed >> 16;
        return (mixed & 0xFFFFFF) / (float)0xFFFFFF;
    }

    private static float Layer(float x, float y, int count, int seed)
    {
        int left = (int)MathF.Floor(x), bottom = (int)MathF.Floor(y);
        float u = Maths.Ease(x - left), v = Maths.Ease(y - bottom);
        float low = Mix(Corner(left, bottom), Corner(left + 1, bottom), u);
        float high = Mix(Corner(left, bottom + 1), Corner(left + 1, bottom + 1), u);
        return Mix(low, high, v);

        float Corner(int a, int b) => At(((a % count) + count) % count, ((b % count) + count) % count, seed);
    }

    private static float Mix(float a, float b, float t) => a + ((b - a) * t);
}
