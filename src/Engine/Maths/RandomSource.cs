using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The scene's random numbers; a test gives the seed.</summary>
public sealed class RandomSource(int seed)
{
    private readonly Random random = new(seed);

    /// <summary>A real number, both ends included.</summary>
    public float Range(float min, float max) => min + ((max - min) * (float)(random.Next() / (double)(int.MaxValue - 1)));

    /// <summary>A whole number, the upper end excluded; an empty range gives <paramref name="min"/>.</summary>
    public int Range(int min, int max) => max <= min ? min : random.Next(min, max);

    public T Pick<T>(IReadOnlyList<T> list) => list[random.Next(list.Count)];

    /// <summary>Anywhere in a circle around the origin, with equal chances for equal areas.</summary>
    public Vector2 InCircle(float radius)
    {
        (float sin, float cos) = MathF.SinCos(Range(0f, MathF.Tau));
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(Range(0f, 1f)));
    }

    public Vector3 InSphere(float radius)
    {
        Vector3 point;
        do
        {
            point = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
        }
        while (point.LengthSquared() > 1f);
        return point * radius;
    }
}
