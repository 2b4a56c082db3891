using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Red, green, blue and alpha, usually 0..1. Alpha may leave that range; it is clamped only when drawn.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1f)
{
    public Colour(Vector4 channels)
        : this(channels.X, channels.Y, channels.Z, channels.W)
    {
    }

    public static Colour White => new(1f, 1f, 1f);
    public static Colour Black => new(0f, 0f, 0f);
    public static Colour Clear => new(0f, 0f, 0f, 0f);

    /// <summary>From eight bits a channel, red highest: 0xFF8000FF is orange.</summary>
    public static Colour FromBits(uint bits) =>
        new(new Vector4((bits >> 24) & 0xFF, (bits >> 16) & 0xFF, (bits >> 8) & 0xFF, bits & 0xFF) / 255f);

    /// <summary>From amounts of light, as <see cref="ToLinear"/> gives them.</summary>
    public static Colour FromLinear(Vector4 light) => new(MathF.Sqrt(light.X), MathF.Sqrt(light.Y), MathF.Sqrt(light.Z), light.W);

    public Vector4 Channels => new(R, G, B, A);

    /// <summary>As amounts of light, which can be added and multiplied rightly; alpha stays.</summary>
    public Vector4 ToLinear() => new(R * R, G * G, B * B, A);

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Tinted by another colour, channel by channel.</summary>
    public Colour Times(Colour other) => new(Channels * other.Channels);
}
