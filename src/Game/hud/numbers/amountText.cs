using System.Globalization;

namespace Tarnwick.Game;

/// <summary>How lost and healed hit points are written.</summary>
internal static class amountText
{
    /// <summary>Whole numbers from 1 on, one decimal below, and never less than 0.1 unless nothing was taken.</summary>
    public static string Of(float amount, bool isDamage, bool withSign)
    {
        string number = amount >= 1f
            ? amount.ToString("0", CultureInfo.InvariantCulture)
            : (amount > 0f ? MathF.Max(amount, 0.1f) : amount).ToString("F1", CultureInfo.InvariantCulture);
        return withSign ? (isDamage ? "-" : "+") + number : number;
    }

    /// <summary>A colour for each number of its own.</summary>
    public static Colour RandomColour(RandomSource random, float alpha) =>
        new(random.Range(0f, 1f), random.Range(0f, 1f), random.Range(0f, 1f), alpha);
}
